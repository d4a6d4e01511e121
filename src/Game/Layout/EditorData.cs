namespace LanternTiles;

/// <summary>The settings of a level, without its units.</summary>
public class BaseEditorData : IJsonHooks
{
    /// <summary>The main goal, a <see cref="MissionMode"/>.</summary>
    public int mode;

    /// <summary>All goals.</summary>
    public int[] modes = [];

    /// <summary>The level keeps its placement: no deal is searched for it.</summary>
    public bool fix;

    /// <summary>Difficulty of the deal, 0 to 5.</summary>
    public int difficulty;
    public int difficultyArithmetic;

    /// <summary>How many different suit and honour faces the deal uses.</summary>
    public int pairsCount;

    /// <summary>The most pairs that one face may have.</summary>
    public int samePairMaxCount;

    /// <summary>Whether flowers and seasons are dealt, a <see cref="MahjongLayout.SpecialType"/>.</summary>
    public int specialType;

    /// <summary>How many tiles of each flower and season are dealt.</summary>
    public int specialCount;

    /// <summary>The score for each star.</summary>
    public int[] star = [];

    /// <summary>The full score bar is the last star's score times this; 1 or less counts as 1.1.</summary>
    public float maxScoreRate;
    public int dessertComboXNum;
    public int dessertPairNum;

    /// <summary>In seconds.</summary>
    public float dessertTime;
    public int[] dessertTasks = [];
    public float[] dessertTaskRewards = [];

    /// <summary>In seconds; 0 or less: no limit.</summary>
    public int limitTime;
    public int maxPrebuildNum;

    /// <summary>Older files name only the main goal.</summary>
    public void init()
    {
        if (modes.Length == 0)
            modes = [mode];
    }

    void IJsonHooks.AfterRead() => init();
}

/// <summary>The record that a level file holds.</summary>
public class EditorData : BaseEditorData
{
    /// <summary>Elements go only to jars of their own size.</summary>
    public bool isStrictSprite;
    public EditorMJUnit[] units = [];
    public string guid = "";

    /// <summary>The designer's note.</summary>
    public string comment = "";

    /// <summary>Share of won runs in the editor's last test, in percent.</summary>
    public float passRate;

    /// <summary>Share of successful deals in that test, 0 to 1.</summary>
    public float genRate;
    public PrebuildInfo? prebuildInfo;

    public EditorData ShallowCopy() => (EditorData)MemberwiseClone();
}

/// <summary>
/// One placed unit. Icing, armour, locks, keys and creatures share the position of the tile they belong to.
/// </summary>
public class EditorMJUnit
{
    public int x, y, z;

    /// <summary>The tile id; 0 or below: the deal chooses the face.</summary>
    public int v;

    /// <summary>Size in tiles; h stays 0.</summary>
    public int w, h, l;
    public string param = "";
    public bool flopBackForver;

    public EditorMJUnit()
    {
    }

    public EditorMJUnit(Int3 pos, int v, string param = "", bool flopBackForver = false)
    {
        this.pos = pos;
        this.v = v;
        this.param = param;
        this.flopBackForver = flopBackForver;
    }

    public Int3 pos
    {
        get => new(x, y, z);
        set => (x, y, z) = value;
    }

    public EditorMJUnit Clone() => (EditorMJUnit)MemberwiseClone();
}

/// <summary>Deals that were made ahead for a level.</summary>
public class PrebuildInfo
{
    public PrebuildInfoUnit[] units = [];
}

/// <summary>One complete deal with every face set.</summary>
public class PrebuildInfoUnit
{
    public Tile[] tiles = [];
}

/// <summary>The goals of a level.</summary>
public enum MissionMode
{
    Normal = 0,
    Rune = 1,
    Sprite = 2,
    Goblin = 3,
    Element = 5,
    Collect = 6,
}

public static class CopyHelper
{
    /// <summary>Copies what the parent type declares, such as a level's settings without its units.</summary>
    public static void CopyParent<TParent>(TParent child, TParent parent) where TParent : class
    {
        foreach (var field in typeof(TParent).GetFields())
            field.SetValue(child, field.GetValue(parent));
    }
}
