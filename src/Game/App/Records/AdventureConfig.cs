namespace LanternTiles;

/// <summary>The dungeons of the adventure mode, filled by the scripts.</summary>
public class AdventureConfig
{
    public AdventureDungeonUnit[] Dungeon = [];
    public AdventureLevelMapUnit[] LevelMap = [];
    public AdventureRewardUnit[] Reward = [];
    public AdventureOverall Overall = new();

    private readonly Dictionary<int, List<AdventureLevelMapUnit>> dictUnits = [];
    private readonly Dictionary<int, AdventureRewardUnit> dictRewards = [];
    private readonly Dictionary<int, AdventureDungeonUnit> dictDungeons = [];

    public void init(string jsonStr)
    {
        Clear();
        Util.LogF("init adventure: {0}", jsonStr);
        Json.Overlay(jsonStr, this);
        Array.ForEach(Dungeon, AddDungeonUnit);
        Array.ForEach(LevelMap, AddLevelUnit);
        Array.ForEach(Reward, AddRewardUnit);
    }

    public void Clear()
    {
        dictUnits.Clear();
        dictRewards.Clear();
        dictDungeons.Clear();
    }

    public void AddDungeonUnit(AdventureDungeonUnit unit) => dictDungeons[unit.id] = unit;

    public void AddRewardUnit(AdventureRewardUnit unit) => dictRewards[unit.RewardID] = unit;

    public void AddLevelUnit(AdventureLevelMapUnit unit)
    {
        if (!dictUnits.TryGetValue(unit.LevelMap, out var units))
            dictUnits[unit.LevelMap] = units = [];
        units.Add(unit);
    }

    public AdventureDungeonUnit? GetDungeonUnit(int id) => dictDungeons.GetValueOrDefault(id);

    public AdventureRewardUnit? GetRewardUnit(int id) => dictRewards.GetValueOrDefault(id);

    /// <summary>
    /// Which entry a dungeon offers after so many wins: first its guided ones in their order, then the others in turn.
    /// −1 when it has none.
    /// </summary>
    public int GetLevelIndex(int map, int times)
    {
        var count = dictUnits.GetValueOrDefault(map)?.Count ?? 0;
        if (count == 0)
            return -1;
        times = Math.Max(times, 0);
        var guided = GetDungeonUnit(map)?.GuideLevelNum ?? 0;
        return times <= guided || count <= guided
            ? times % count
            : guided + (times - guided) % (count - guided);
    }

    public AdventureLevelMapUnit? GetUnit(int map, int times) =>
        GetLevelIndex(map, times) is >= 0 and var index ? dictUnits[map][index] : null;

    public int getMapId(int map, int times, int mapIdx)
    {
        if (GetUnit(map, times) is { } unit)
            return unit.getLevel(mapIdx);
        Log.Error($"unexist adventure: {map}, {times}");
        return 0;
    }
}

public class AdventureOverall
{
    public int UnlockLevel;

    /// <summary>Challenges a day: free ones, and extra ones that may be bought.</summary>
    public int ChallengeTimes = 2;
    public int ExtraTimes;
    public int BoxCost1st, BoxCost2nd, BoxCost3rd;
    public int[] ExtraCost1 = [], ExtraCost2 = [];

    /// <summary>The music of its levels, and the bundle it lies in.</summary>
    public string BGMabName = "", BGMPath = "";

    /// <summary>The prices of the three boxes.</summary>
    public int[] BoxCost => [BoxCost1st, BoxCost2nd, BoxCost3rd];
}

public class AdventureDungeonUnit
{
    public int id;
    public int TileSets;
    public int Reward1, Reward2, Reward3;

    /// <summary>So many entries are played once, in order, before the others take turns.</summary>
    public int GuideLevelNum;

    /// <summary>The rewards of the three boxes.</summary>
    public int[] rewards => [Reward1, Reward2, Reward3];
}

public class AdventureLevelMapUnit
{
    /// <summary>The dungeon that it belongs to.</summary>
    public int LevelMap;
    public int times;
    public int difficult;
    public int time;

    /// <summary>The score for each star.</summary>
    public int star1, star2, star3;

    /// <summary>The level files of the first and second part; 0 or less is none.</summary>
    public int level1, level2;

    public int[] star => [star1, star2, star3];
    public int[] level => [.. new[] { level1, level2 }.TakeWhile(map => map > 0)];
    public int[] Levels => level;

    public bool hasLevel(int mapIdx) => mapIdx >= 0 && mapIdx < level.Length;

    public int getLevel(int mapIdx)
    {
        if (hasLevel(mapIdx))
            return level[mapIdx];
        Log.Error($"unexist adventure: {LevelMap}, {times}, {mapIdx}");
        return 0;
    }
}

/// <summary>What a box holds.</summary>
public class AdventureRewardUnit
{
    public int RewardID;
    public int MinCoin, MaxCoin;
    public int[] TileNum = [];
    public int[] ExtraItem = [];
    public int[] RewardChance = [];
}
