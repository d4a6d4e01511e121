namespace LanternTiles;

/// <summary>"gameplay.json.txt": rules of their own that levels can have.</summary>
public class GameplayConfig
{
    public bool Enable;

    /// <summary>Each rule holds in its own levels; otherwise all hold everywhere.</summary>
    public bool NeedReload;
    public List<GameplayOperatorParamUnit> DefaultOperatorParams = [];

    /// <summary>In the order in which they act.</summary>
    public GameplayConfigUnit[] Gameplays = [];

    /// <param name="levelId">0 for a level that is no normal one.</param>
    public IEnumerable<GameplayConfigUnit> GetGameplays(int levelId) =>
        Gameplays.Where(unit => Enable && unit.Enable && (!NeedReload || unit.EnableLevels is [] || unit.EnableLevels.Contains(levelId)));

    public string GetDefaultParam(int operatorId) => DefaultOperatorParams.FindLast(unit => unit.ID == operatorId)?.Param ?? "";
}

/// <summary>What an operator goes by where the rule says nothing.</summary>
public class GameplayOperatorParamUnit
{
    public int ID;
    public string Param = "";
}

/// <summary>One rule: operators that work together, and what is shown of them.</summary>
public class GameplayConfigUnit
{
    public bool Enable;

    /// <summary>All levels when empty.</summary>
    public int[] EnableLevels = [];

    /// <summary>How many units act side by side, at least one.</summary>
    public int UnitNum;

    /// <summary>Above 0, each tile of that colour is a unit, and acts while nothing lies on it.</summary>
    public int UnitColor;

    /// <summary>In the order in which they act.</summary>
    public GameplayOperatorConfigUnit[] GameplayOperators = [];
    public GameplayAnimatorConfigUnit[] GameplayAnimators = [];
}

public class GameplayOperatorConfigUnit
{
    /// <summary>An <see cref="OperateTiming"/>.</summary>
    public int Timing;

    /// <summary>An <see cref="EGameplayOperator"/>.</summary>
    public int ID;

    /// <summary>Fields between bars. Those left out have the operator's own defaults.</summary>
    public string Param = "";
}

public class GameplayAnimatorConfigUnit
{
    /// <summary>An <see cref="AnimationTiming"/>.</summary>
    public int Timing;

    /// <summary>An <see cref="EGameplayAnimator"/>.</summary>
    public int ID;
}

public enum OperateTiming
{
    /// <summary>A tile was chosen, or an item tile used.</summary>
    Selected = 1,
    Unselected,

    /// <summary>A step of a removal has changed the board. What leaves now leaves with it.</summary>
    Disposing,

    /// <summary>At the end of a turn, after all others.</summary>
    Turn,

    /// <summary>All that a removal or a move sets free has gone.</summary>
    Disposed,
}

public enum AnimationTiming
{
    Selected = 1,
    Unselected,

    /// <summary>With the steps of a removal that <see cref="OperateTiming.Disposing"/> adds.</summary>
    Disposed,
    Turn,
    Break,
}

public enum EGameplayOperator { Debug, Dessert, SurfaceMJSelect, Ink, Flop, MJAdd, MJDel, MJMov, SurfaceOnlyMJSelect, Alchemy }

/// <summary>Both light up the tiles that the rule has changed, and show their new faces.</summary>
public enum EGameplayAnimator { Debug, MJTileChange }
