namespace LanternTiles;

/// <summary>"bossConfig.json.txt": the levels with a witch.</summary>
public class BossConfig : IInitable
{
    public BossConfigUnit[] data = [];

    public void init()
    {
        foreach (var unit in data)
            unit.init();
    }

    public BossConfigUnit? GetUnit(int level) => GetUnit((int)LevelType.Normal, level);

    public BossConfigUnit? GetUnit(int levelType, int level) =>
        data.FirstOrDefault(unit => unit.levelType == levelType && unit.level == level);
}

public class BossConfigUnit
{
    /// <summary>1 is the first kind of battle, anything else the second.</summary>
    public int mode;

    /// <summary>A <see cref="LevelType"/>.</summary>
    public int levelType;
    public int level;
    public int damageLevel;
    public int witchHp;

    /// <summary>Boss time: its damage pairs, and its length in seconds.</summary>
    public int damagePairNum;
    public int damageTime;
    public int witchSkill;
    public string skillSelectParam = "";
    public string witchSkillParam = "";
    public int[] skillRound = [];
    public int witchSkillCD;

    /// <summary>How well hidden boss and magic tiles are: wanted at the start, wanted later, and accepted.</summary>
    public int bossTileComplexity;
    public int bossTileAddComplexity;
    public int[] bossTileComplexityRange = [];

    /// <summary>Magic energy for one hit.</summary>
    public int damageMagicEnergy;

    /// <summary>Magic pairs: at the start, added at once, and the most at a time as "from-to-number" texts.</summary>
    public int initMagicNum;
    public int addMagicNum;
    public string maxMagicNum = "";

    /// <summary>The final attack: taps, and seconds for them.</summary>
    public int winClickTimes;
    public float winClickTime;

    public List<SectionInt> maxMagicNumSections { get; private set; } = [];

    public void init() => maxMagicNumSections = parseSections(maxMagicNum);

    /// <summary>Reads threes of whole numbers, such as "1-10-3,11-20-5". A rest of one or two is left out.</summary>
    public static List<SectionInt> parseSections(string text) =>
    [
        .. text.Split([',', '|', '-'])
            .Chunk(3)
            .Where(numbers => numbers.Length == 3)
            .Select(numbers => numbers.Select(int.Parse).ToArray())
            .Select(numbers => new SectionInt(numbers[0], numbers[1], numbers[2])),
    ];

    public static SectionInt? FindSection(List<SectionInt> sections, int value) =>
        sections.Find(section => section.Min <= value && value <= section.Max);

    public int GetMaxMagicNum(int value) => FindSection(maxMagicNumSections, value)?.Num ?? initMagicNum;
}

/// <summary>The number that holds for the values from Min to Max, both included.</summary>
public record SectionInt(int Min, int Max, int Num);

/// <summary>"bossComboConfig.json.txt": damage by combo.</summary>
public class BossComboConfig
{
    public BossComboConfigUnit[] data = [];

    public BossComboConfigUnit? GetUnit(int combo) => data.FirstOrDefault(unit => unit.combo == combo);
}

public class BossComboConfigUnit
{
    public int combo;
    public int damage;
}
