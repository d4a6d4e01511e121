namespace LanternTiles;

/// <summary>The game modes. The numbers are stored and sent.</summary>
public enum LevelType
{
    Normal = 0,
    Adventure = 1,
    Stage = 2,
    Trail = 3,
    ClimbTower = 4,
    Festival = 5,
    FestivalAdventure = 6,
    Magic = 7,
}

public static class LevelInfoName
{
    public const string Issue = "issue", Level = "level_id", Page = "page", ActivityID = "activity_id";
}

/// <summary>
/// Names one level of any mode. Only the part of its own mode means anything; modes without a part of their own
/// (the festivals and magic) are told apart by named infos.
/// </summary>
public class LevelInfo : IJsonHooks
{
    public LevelType LevelType;
    public LevelInfoNormal Normal = new();
    public LevelInfoAdventure Adventure = new();
    public LevelInfoStage Stage = new();
    public LevelInfoTrail Trail = new();
    public LevelInfoClimbTower ClimbTower = new();

    // The named infos as they are written: a map has no written form.
    public List<int> _serializableInfos = [];
    public List<string> _serializableInfoNames = [];

    private Dictionary<string, int> m_Infos = [];

    public LevelInfo() { }

    public LevelInfo(LevelType levelType, LevelInfoNormal? normal = null, LevelInfoAdventure? adventure = null,
        LevelInfoStage? stage = null, IReadOnlyDictionary<string, int>? infos = null)
    {
        LevelType = levelType;
        Normal = normal ?? Normal;
        Adventure = adventure ?? Adventure;
        Stage = stage ?? Stage;
        if (infos is not null)
            m_Infos = new(infos);
    }

    /// <summary>How the named infos of this mode are to be read, or null when the mode has a part of its own.</summary>
    public ISubLevelInfo? GetSubLevelInfo() => LevelType switch
    {
        LevelType.Festival or LevelType.FestivalAdventure or LevelType.Magic => LevelInfoActivityDefault.Instance,
        _ => null,
    };

    public string[]? InfoNames => GetSubLevelInfo()?.InfoNames;

    /// <summary>The number to show for a level that is told by named infos.</summary>
    public int DisplayLevel => GetInfo(GetSubLevelInfo()?.DisplayInfoName, 0);

    /// <summary>The global level id of a normal level, 0 in every other mode.</summary>
    public int getLevelId() => LevelType == LevelType.Normal ? Player.getLevelID(Normal.Chapter, Normal.Mission) : 0;

    public int GetInfo(string? key, int defaultValue)
    {
        if (key is null)
            return defaultValue;
        return m_Infos.TryGetValue(key, out var value) ? value : IssuePart?.GetInfo(key, defaultValue) ?? defaultValue;
    }

    public void SetInfo(string key, int v)
    {
        m_Infos[key] = v;
        IssuePart?.SetInfo(key, v);
        if (key == LevelInfoName.Page)
            Trail.Page = v;
    }

    private LevelInfoIssue? IssuePart => LevelType switch
    {
        LevelType.Stage => Stage,
        LevelType.Trail => Trail,
        LevelType.ClimbTower => ClimbTower,
        _ => null,
    };

    public LevelInfo Clone()
    {
        var copy = (LevelInfo)MemberwiseClone();
        copy.Normal = Normal.Clone();
        copy.Adventure = Adventure.Clone();
        copy.Stage = Stage.Clone();
        copy.Trail = Trail.Clone();
        copy.ClimbTower = ClimbTower.Clone();
        copy._serializableInfos = [];
        copy._serializableInfoNames = [];
        copy.m_Infos = new(m_Infos);
        return copy;
    }

    /// <summary>Only the infos that make up the identity travel.</summary>
    public void BeforeWrite()
    {
        _serializableInfoNames = [.. InfoNames ?? []];
        _serializableInfos = [.. _serializableInfoNames.Select(name => GetInfo(name, 0))];
    }

    public void AfterRead()
    {
        foreach (var (name, value) in _serializableInfoNames.Zip(_serializableInfos))
            SetInfo(name, value);
    }
}

public class LevelInfoNormal
{
    public int Chapter;
    public int Mission;

    public LevelInfoNormal() { }
    public LevelInfoNormal(int c, int m) => (Chapter, Mission) = (c, m);

    public LevelInfoNormal Clone() => (LevelInfoNormal)MemberwiseClone();
}

public class LevelInfoAdventure
{
    /// <summary>The dungeon.</summary>
    public int ID;
    /// <summary>How often the dungeon was won; picks its entry of the level map.</summary>
    public int Times;
    public int LevelIndex;
    /// <summary>Index of the level within the entry.</summary>
    public int MapIndex;

    public LevelInfoAdventure() { }
    public LevelInfoAdventure(int id, int times, int level, int mapIdx) =>
        (ID, Times, LevelIndex, MapIndex) = (id, times, level, mapIdx);

    public LevelInfoAdventure Clone() => (LevelInfoAdventure)MemberwiseClone();
}

/// <summary>A level of an activity that comes in numbered issues.</summary>
public abstract class LevelInfoIssue
{
    public int Issue;
    public int Level;

    public int GetInfo(string key, int defaultValue) => key switch
    {
        LevelInfoName.Level => Level,
        LevelInfoName.Issue => Issue,
        _ => defaultValue,
    };

    public void SetInfo(string key, int v)
    {
        if (key == LevelInfoName.Level)
            Level = v;
        else if (key == LevelInfoName.Issue)
            Issue = v;
    }
}

public class LevelInfoStage : LevelInfoIssue
{
    public LevelInfoStage() { }
    public LevelInfoStage(int issue, int level) => (Issue, Level) = (issue, level);

    public LevelInfoStage Clone() => (LevelInfoStage)MemberwiseClone();
}

public class LevelInfoTrail : LevelInfoIssue
{
    public int Page;

    public LevelInfoTrail() { }
    public LevelInfoTrail(int issue, int level) => (Issue, Level) = (issue, level);

    public LevelInfoTrail Clone() => (LevelInfoTrail)MemberwiseClone();
}

public class LevelInfoClimbTower : LevelInfoIssue
{
    public string ActivityId = "";

    public LevelInfoClimbTower() { }
    public LevelInfoClimbTower(int issue, int level, string activityId) =>
        (Issue, Level, ActivityId) = (issue, level, activityId);

    public LevelInfoClimbTower Clone() => (LevelInfoClimbTower)MemberwiseClone();
}

/// <summary>Says which named infos identify a level and which one is shown to the player.</summary>
public interface ISubLevelInfo
{
    string[] InfoNames { get; }
    string DisplayInfoName { get; }
}

public class LevelInfoActivityDefault : ISubLevelInfo
{
    public static readonly LevelInfoActivityDefault Instance = new();

    public string[] InfoNames { get; } = [LevelInfoName.Issue, LevelInfoName.Level];
    public string DisplayInfoName => LevelInfoName.Level;
}
