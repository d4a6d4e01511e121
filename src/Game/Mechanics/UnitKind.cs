namespace LanternTiles;

/// <summary>
/// A kind of unit that stands among the tiles and covers several cells. It answers for itself what its units do when the level
/// begins, when the board lets go of them, and how they leave. A new kind is one file, like that of the ghosts, and its name
/// in <see cref="GameScene2D.UnitKinds"/>.
/// </summary>
/// <param name="board">Where its units stand.</param>
/// <param name="colour">The class of their tile ids.</param>
public abstract class UnitKind(GameScene2D board, GameConfig.COLOR colour)
{
    protected GameScene2D Board => board;

    public GameConfig.COLOR Colour => colour;

    /// <summary>Called when the level is laid out.</summary>
    public virtual void Begin() { }

    /// <summary>Looks what the board lets go of, now that a step has changed it.</summary>
    public abstract void AddFollowing(DisposeMjResultNew cascade, OnceResult parent);

    /// <summary>Whether a unit can still leave, as others have left since it was found free.</summary>
    public virtual bool CanLeave(BaseUnit2D unit) => true;

    /// <summary>Called when a unit has left the board, though it is still to be seen.</summary>
    public virtual void OnLeft(BaseUnit2D unit) { }
}

/// <typeparam name="T">The view of its units.</typeparam>
public abstract class UnitKind<T>(GameScene2D board, GameConfig.COLOR colour) : UnitKind(board, colour) where T : BaseUnit2D
{
    /// <summary>What follows when a unit leaves begins so much later.</summary>
    protected const float LeaveTime = 0.5f;

    /// <summary>Seconds until a unit that is free begins to leave.</summary>
    protected virtual float LeaveDelay => 0;

    /// <summary>Those that stand on the board in play.</summary>
    public IReadOnlyCollection<T> Units => [.. Board.layoutInfo.BigUnits.Where(unit => GameConfig.isMJColor(unit.id, Colour)).Cast<T>()];

    /// <summary>Those that the board lets go of now.</summary>
    public abstract IEnumerable<T> GetReleased();

    /// <summary>Appends how they leave.</summary>
    protected abstract void AddLeaving(Sequence s, List<T> units);

    public override void AddFollowing(DisposeMjResultNew cascade, OnceResult parent)
    {
        foreach (var unit in GetReleased())
            cascade.Follow(parent, EOnceResultType.RealBodyDispose, [unit], LeaveDelay, LeaveTime, AddLeaving);
    }
}

public partial class GameScene2D
{
    /// <summary>All kinds that cover several cells, in the order in which they are made and take their turns.</summary>
    public IReadOnlyList<UnitKind> UnitKinds => field ??= [new Jars(this), new Elements(this), new Collections(this), new Ghosts(this), new Armourers(this)];

    /// <summary>Null for tiles and for what sits on them.</summary>
    private UnitKind? kindOf(BaseUnit2D unit) => UnitKinds.Find(kind => GameConfig.isMJColor(unit.id, kind.Colour));
}
