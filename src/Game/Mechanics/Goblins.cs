using System.Numerics;

namespace LanternTiles;

/// <summary>
/// Sits hidden on a tile. When the tile goes, a small goblin is caught, others jump to a neighbour as long as there is one.
/// </summary>
public class GoblinUnit2D : BaseUnit2D
{
    private const float MAX_ALPHA = 0.7f;

    /// <summary>From the start of the effect until he lands.</summary>
    private const float TIME_IN = 0.23333335f;
    private const float TIME_DIE = 0.5f;

    /// <summary>When he comes out of the tile at the start of a level.</summary>
    private const float TIME_OUT = 0.2f;

    /// <summary>The length of the streak as drawn.</summary>
    private const float StreakLength = 150;

    /// <summary>One for each kind.</summary>
    public List<PuppetData> lstAnim = [];
    public Node goGoblin = null!, goCover = null!;
    public PuppetData goMoveEffectPb = null!, goJumpPS = null!, goDiePS = null!;

    private Tween? tOutEffect;

    /// <summary>The tile before the one that he sits on now.</summary>
    public MahjongUnit2D? goPrevAttached { get; private set; }
    public MahjongUnit2D? goAttached { get; private set; }

    /// <summary>He is caught.</summary>
    public bool free { get; private set; }

    private Puppet anim => goGoblin.Get<Puppet>()!;

    public override void init(Tile t)
    {
        base.init(t);
        anim.Data = lstAnim[GameConfig.getColorAndValue(id).value - 1];
    }

    public void attach(MahjongUnit2D? tile)
    {
        (goPrevAttached, goAttached) = (goAttached, tile);
        follow();
    }

    /// <summary>His tile has moved.</summary>
    public void follow() => Pos = goAttached?.Pos ?? Pos;

    /// <summary>Takes his place on the tile.</summary>
    public void updateAttach()
    {
        if (!goAttached.Exists())
            return;
        Node.SetParent(goAttached.Node, keepPlace: false);
        (Node.Position, Node.Rotation, Node.Scale) = (Vector2.Zero, 0, Vector2.One);
    }

    /// <summary>At the start of the level he jumps onto his tile and hides.</summary>
    public void playJump()
    {
        After(TIME_OUT, () => Burst(goJumpPS));
        anim.Play("jump", loops: false).Completed += () =>
        {
            updateAttach();
            playOut();
            SetCoverEnable(true);
        };
    }

    /// <summary>Looks out, and is gone again.</summary>
    private void playOut()
    {
        Game.getInstance().audioManager.PlayEffect("goblinin");
        anim.Play("stay", loops: true);
        tOutEffect?.Kill();
        goGoblin.Alpha = 0;
        tOutEffect = Play(new Sequence()
            .Append(goGoblin.FadeTo(MAX_ALPHA, 1))
            .AppendCallback(() => goAttached?.playMahjongFixAnim())
            .AppendInterval(1)
            .Append(goGoblin.FadeTo(0, 1)));
    }

    /// <summary>Jumps to the tile that he has chosen.</summary>
    public void playMove()
    {
        if (free)
            return;
        var jump = new Sequence();
        if (goPrevAttached.Exists() && goAttached.Exists())
            jump.AppendCallback(ShowStreak).AppendInterval(TIME_IN);
        Play(jump.AppendCallback(() =>
        {
            updateAttach();
            playOut();
        }));
    }

    private void ShowStreak()
    {
        if (!goPrevAttached.Exists() || goAttached is not { Node.Parent: { } layer })
            return;
        var end = goAttached.Node.Position;
        var way = end - MahjongUnit2D.getPos(goPrevAttached.Pos);
        var streak = new Node("streak", layer)
        {
            Position = end - way,
            Rotation = MathF.Atan2(way.Y, way.X) * 180 / MathF.PI,
            Scale = new Vector2(way.Length() / StreakLength, 1),
        }.Add(new Particles { Data = goMoveEffectPb });
        streak.Node.Destroy(streak.Length);
    }

    public void playCatch()
    {
        if (free)
            return;
        free = true;
        EndFade();
        After(TIME_DIE, () =>
        {
            Game.getInstance().audioManager.PlayEffect("goblincatch");
            Burst(goDiePS);
        });
        anim.Play("die", loops: false).Completed += () => Node.IsActive = false;
    }

    private void EndFade()
    {
        SetCoverEnable(false);
        tOutEffect?.Kill();
        goGoblin.Alpha = MAX_ALPHA;
        goAttached?.stopFixAnim();
    }

    public void SetCoverEnable(bool enable) => goCover.IsActive = enable;

    private void Burst(PuppetData effect)
    {
        var burst = new Node("burst", Node.Parent) { WorldPosition = Node.WorldPosition, Scale = Node.Scale }.Add(new Particles { Data = effect });
        burst.Node.Destroy(burst.Length);
    }
}

/// <summary>Where goblins go when their tiles do.</summary>
public class GoblinSeats(IEnumerable<GoblinUnit2D> seated, Func<int, IReadOnlyList<MahjongUnit2D>?> getLayer)
{
    private readonly List<GoblinUnit2D> goblins = [.. seated];

    /// <summary>Those that rode one of the removed tiles jump on or are caught. Gives the caught ones.</summary>
    public List<GoblinUnit2D> Leave(IEnumerable<BaseUnit2D> removed)
    {
        var caught = new List<GoblinUnit2D>();
        foreach (var tile in removed)
        {
            if (goblins.Find(goblin => goblin.goAttached == tile) is not { } goblin)
                continue;
            if (FindSeat(goblin) is { } seat)
            {
                goblin.attach(seat);
                Util.LogF("goblin moves {0} -> {1}", tile.Pos, seat.Pos);
                continue;
            }
            goblins.Remove(goblin);
            caught.Add(goblin);
        }
        return caught;
    }

    private MahjongUnit2D? FindSeat(GoblinUnit2D goblin)
    {
        MahjongUnit2D[] free =
        [
            .. ((int[])[goblin.Pos.y, goblin.Pos.y - 1]).SelectMany(layer => getLayer(layer) ?? [])
                .Where(tile => !goblins.Exists(other => other.goAttached == tile)),
        ];
        return CollectHelper.Rand(MahjongLayout.FindGoblinSeats(goblin.id, new Tile(goblin.Pos, goblin.goAttached!.id), free, tile => tile.Pos));
    }
}

public partial class GameScene2D
{
    private void addGoblins(List<EditorMJUnit> units)
    {
        foreach (var mj in mjList)
        {
            if (units.Find(unit => unit.pos == mj.Pos) is not { } unit || unitGenerator.InstantiateUnit2D<GoblinUnit2D>(new Tile(unit.pos, unit.v)) is not { } goblin)
                continue;
            layoutInfo.Add(goblin);
            goblin.attach(mj);
            goblin.updateAttach();
        }
    }

    /// <summary>The level has goblins, also when all of them are caught.</summary>
    public bool hasGoblins => levelData.units.Any(unit => GameConfig.isGoblin(unit.v));

    /// <summary>After the board was laid out anew, the goblins ride what now stands at their places.</summary>
    private void updateGoblinsPos()
    {
        foreach (var goblin in mjGoblinList)
        {
            goblin.attach(null); // he hasn't jumped
            goblin.attach(mjList.Find(mj => mj.Pos == goblin.Pos));
            goblin.updateAttach();
        }
    }

    /// <summary>Their tiles have moved, and they with them.</summary>
    private void moveGoblins() => mjGoblinList.ForEach(goblin => goblin.follow());

    /// <summary>Goblins whose tiles have gone jump on. Gives those that are caught.</summary>
    private List<GoblinUnit2D> updateGoblinDep(List<BaseUnit2D> gos)
    {
        var caught = new GoblinSeats(mjGoblinList, getLayerMj).Leave(gos);
        caught.ForEach(goblin => layoutInfo.TakeOff(goblin));
        return caught;
    }

    /// <summary>Caught goblins stay where they are when their tiles go.</summary>
    private void releaseGoblin(List<GoblinUnit2D> goblins)
    {
        foreach (var goblin in goblins)
        {
            goblin.Node.SetParent(mjScaleRoot);
            goblin.SetCoverEnable(false);
        }
    }

    /// <summary>The tile fades. A goblin that is about to be caught must not fade with it.</summary>
    public void setDownGoblin(MahjongUnit2D mj)
    {
        if (mj.Node.GetBelow<GoblinUnit2D>() is { } goblin)
            goblin.Node.SetParent(mjScaleRoot);
    }

    private void playGoblinCatch(List<GoblinUnit2D> goblins)
    {
        foreach (var goblin in goblins)
        {
            goblin.playCatch();
            takenUnits.Count(goblin);
            game.guide.dealGoblinCatch(GuideView, guideRoot);
        }
    }

    /// <summary>Those that have left these tiles for others land there.</summary>
    private void playGoblinMove(List<BaseUnit2D> gos)
    {
        foreach (var goblin in mjGoblinList.Where(goblin => goblin.goPrevAttached is { } tile && gos.Contains(tile)))
            goblin.playMove();
    }
}
