namespace LanternTiles;

/// <summary>"DTConfig.json.txt": the tile pairs of dessert time.</summary>
public class DTConfig : IInitable
{
    public DTConfigUnit[] data = [];

    public void init()
    {
        foreach (var unit in data)
            unit.init();
    }

    /// <summary>The entries serve in turn, again and again.</summary>
    public DTConfigUnit? GetUnit(int id) => data.Length == 0 ? null : data[id % data.Length];
}

public class DTConfigUnit
{
    public int ID;
    public int[] dessertPairNum1 = [], dessertPairNum2 = [];

    public int[][] dessertPairNums { get; private set; } = [];

    public void init() => dessertPairNums = [dessertPairNum1, dessertPairNum2];

    /// <param name="pairNum">The row, from 1.</param>
    public int[] getPair(int pairNum) => dessertPairNums[pairNum - 1];
}

/// <summary>"dt2Config.json.txt": the second kind of dessert time.</summary>
public class DT2Config() : OverallTable<DT2ConfigUnit>(nameof(DT2Config))
{
    public DT2ConfigUnit? info => Unit;
}

public class DT2ConfigUnit
{
    public float[] timesProbability = [];
    public float[] failProbability = [];
    public float[] complexInterval = [];
    public int[] diffi2Complex = [];
    public float animIntervals;

    /// <summary>In seconds.</summary>
    public float DT2Time;
    public int DT2Times;
}

/// <summary>"DynamicItem.json.txt": items given to a player who keeps failing the newest level.</summary>
public class DynamicItemConfig() : ConfigTable<DynamicItemConfigUnit>(nameof(DynamicItemConfig))
{
    public int UnlockLevel => data[0].unlockLevel;

    public override void init()
    {
        base.init();
        foreach (var unit in data)
            unit.init();
    }

    public DynamicItemConfigUnit? GetUnit(int times) => data.LastOrDefault(unit => unit.Times <= times);
}

/// <summary>The table rises by Times.</summary>
public class DynamicItemConfigUnit
{
    /// <summary>Fails in a row from which on this entry serves.</summary>
    public int Times;

    /// <summary>The weight of each item list.</summary>
    public int[] weight = [];

    /// <summary>Lists of item ids, such as "101|203".</summary>
    public string[] item = [];
    public int unlockLevel;

    public List<int[]> m_items { get; private set; } = [];

    public void init()
    {
        if (weight.Length != item.Length)
            throw new ArgumentException("unexpect weight & item");
        m_items = [.. item.Select(ids => Util.parseInts(ids, '|'))];
    }

    public int[]? getItems(int idx) => CollectHelper.GetItemWrap(m_items, idx, null);
}

/// <summary>"SnowFlake.json.txt": when and where snow appears.</summary>
public class SnowConfig
{
    public SnowConfigUnit[] data = [];

    /// <summary>The entry in use.</summary>
    public SnowConfigUnit Config { get; private set; } = new();

    public void init(string json)
    {
        var units = Json.Read<SnowConfig>(json).data;
        foreach (var unit in units)
            unit.init();
        (data, Config) = (units, units[0]);
    }
}

public class SnowConfigUnit
{
    public const char split = '|';

    /// <summary>Snow ends when a smaller share of the tiles is left.</summary>
    public float termination;

    /// <summary>Bounds for the places where snow may appear.</summary>
    public int Complexity1, Complexity2, ComplexitySum;

    /// <summary>All times count in steps.</summary>
    public int CD;
    public int SnowStep;

    /// <summary>Fewest and most steps until the next flake, "5|9".</summary>
    public string SnowCycle = "";

    /// <summary>The first flakes, each as two numbers.</summary>
    public string[] SnowShowUp = [];

    public (int, int) RegenerateTiming { get; private set; }
    public List<(int, int)> GenerateTimings { get; private set; } = [];

    public void init()
    {
        GenerateTimings = [.. SnowShowUp.Select(ParsePair)];
        RegenerateTiming = ParsePair(SnowCycle);
    }

    private static (int, int) ParsePair(string text) =>
        Util.parseInts(text, split) is [var first, var second, ..]
            ? (first, second)
            : throw new FormatException($"Snow needs two numbers, not \"{text}\"");
}

/// <summary>The quality of jewels by the number of attempts at the newest level.</summary>
public class JewelConfig() : ConfigTable<JewelConfigUnit>(nameof(JewelConfig))
{
    public void init(string json)
    {
        Json.Overlay(json, this);
        init();
    }

    public JewelConfigUnit? GetUnitByChallengeTimes(int times) => data.LastOrDefault(unit => unit.ChallengeTimes <= times);
}

/// <summary>The table rises by ChallengeTimes.</summary>
public class JewelConfigUnit
{
    public int ChallengeTimes;
    public int Quality;
}
