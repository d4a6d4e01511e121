namespace LanternTiles;

/// <summary>The charms that a player collects in some modes: what there are, and which he has.</summary>
public static class GameBuffSys
{
    /// <summary>When a buff works. Those of Attr only change something else.</summary>
    public enum BuffTrigger { Attr, GameStart, UseItem, UsePetSkill, CreateItem, NegativeDispose, FailGames, NegativeDispose1 }

    public enum Buff
    {
        RandomItem, NegativeDispose, ReducePetSkillEnergy, CreateSameItem, TipsNumAdd, HammerNumAdd, RandomLevelItem, RandomDessert,
        GameStartUseTorch, AddPetSkillEnergy, ReChallengeCurrentTimes, ChangeRockToBubble,
    }

    private static Game game => Game.getInstance();

    public static BuffPoolUnit? getUnitById(int id) => Array.Find(game.buffPoolConfig.data, unit => unit.id == id);

    /// <summary>What the player has collected, in that order and each once. Other modes have no buffs.</summary>
    public static IEnumerable<BuffPoolUnit> GetBuffs(LevelInfo levelInfo) => Player.isRoguelike(levelInfo.LevelType)
        ? Util.parseInts(game.poolString, '|').Distinct().Select(getUnitById).OfType<BuffPoolUnit>()
        : [];

    /// <summary>The player has such a buff in this level.</summary>
    public static bool isBuffUnitExist(LevelInfo levelInfo, Buff buff) => GetBuffs(levelInfo).Any(unit => unit.buff == buff);
}
