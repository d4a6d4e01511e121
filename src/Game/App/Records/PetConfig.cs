namespace LanternTiles;

/// <summary>"pet.json.txt".</summary>
public class PetConfig
{
    /// <summary>Pets come with this level.</summary>
    public int UnlockLevel;

    /// <summary>The tip on using the pet shows up to this level, and this many times.</summary>
    public int GuideGamePetLevel;
    public int GuideTimes;

    /// <summary>Level and place of the tile that a tip points at.</summary>
    public int GuidePointMjLevel;
    public string GuidePointMjPos = "";

    /// <summary>The weights of the items that tiles are turned into.</summary>
    public int[] ChangeToItemRate = [];
}

/// <summary>The pet chosen for a level; a petId of 0 or less is none.</summary>
public class PetInfo
{
    public int petId;
    public int currentPetEnergy;
    public int needEnergy;
    public int skillId;
}

/// <summary>The player's pet with the rewards of its streak, as the scripts describe it.</summary>
public class PetStreakConfig
{
    /// <summary>"3_107|2": from three wins on, two of item 107.</summary>
    public string[] StreakNum = [];
    public string Name = "";
    public int SkillId;
    public int Energy;
    public string PosInfo = "";
    public int PetID;
    public bool showStreak;
    public int streakNum;
    public bool hasDoPetSkillGuide;
    public string RunT = "";
}

/// <summary>"buffPool.json.txt": what may be drawn as help before a level.</summary>
public class BuffPoolConfig
{
    public BuffPoolUnit[] data = [];
}

public class BuffPoolUnit
{
    public int id;

    /// <summary>When it works, and what it does.</summary>
    public GameBuffSys.BuffTrigger buffTrigger;
    public GameBuffSys.Buff buff;
    public string buffParam = "";
}
