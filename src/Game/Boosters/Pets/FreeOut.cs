using System.Numerics;
using DIR = LanternTiles.MahjongLayout.DIR;

namespace LanternTiles;

/// <summary>For some turns every tile on which nothing lies can be taken, whatever holds it from the sides. Only armour still does.</summary>
public sealed class FreeOut(GameScene2D board)
{
    private const string Jumping = "free out";
    private const float freeoutWaitDurPerDis = 0.05f, freeoutJumpDur = 0.15f, freeoutFallDur = 0.5f;
    private static readonly Vector2 s_freeoutJumpOff = MahjongUnit2D.getLayerOff(2);

    private int turnsLeft;

    private bool IsOn => turnsLeft > 0;

    /// <summary>Turns it on, or lets it last longer.</summary>
    public void Begin(int turns, Action finishCb)
    {
        turnsLeft += turns;
        board.layout.CustomDep = RuleOf(board.layout);
        Refresh();
        PlayWave(finishCb);
    }

    /// <summary>What holds the tiles of a board meanwhile.</summary>
    public static CustomDepInfo RuleOf(MahjongLayout layout) => new(
        (param, rule) => IsTarget(layout, param.Src) && !rule.IsDirDep(param, DIR.TOP),
        (param, _) => layout.IsTileArmourDep(param.Src));

    /// <summary>No rule of its own holds the tile, except armour. Creatures and the like would leave by themselves, so they stay held.</summary>
    private static bool IsTarget(MahjongLayout layout, Tile tile) =>
        LayoutInfo.isMovedByShuffle(tile) && (layout.IsDefaultDepInfo(tile.pos) || layout.HasArmour(tile.pos));

    /// <summary>All tiles look again whether they are free, and the board answers to that.</summary>
    private void Refresh()
    {
        board.onEffectMJFree(board.mjList);
        board.handleDispelCheck(useBubble: false, null);
    }

    /// <param name="isItem">An item tile was taken, which counts no turn.</param>
    public void DoTurn(bool isItem)
    {
        if (!IsOn)
            return;
        if (!isItem && --turnsLeft == 0)
            End();
        else
            Refresh();
    }

    private void End()
    {
        board.layout.CustomDep = null;
        board.onEffectMJFree(board.mjList);
        HideEffect();
    }

    public void HideEffect() => board.petPanel.goFreeOutEffect.IsActive = false;

    /// <summary>The tiles jump, beginning in the middle.</summary>
    private void PlayWave(Action finishCb)
    {
        var jumping = board.getSurfaceMjExcept(board.mjRockList).FindAll(mj => IsTarget(board.layout, mj.tile));
        if (jumping.Count == 0)
        {
            finishCb();
            return;
        }
        var (x, z) = ((jumping.Min(mj => mj.Pos.x) + jumping.Max(mj => mj.Pos.x)) / 2, (jumping.Min(mj => mj.Pos.z) + jumping.Max(mj => mj.Pos.z)) / 2);
        int DistanceOf(MahjongUnit2D mj) => Math.Abs(mj.Pos.x - x) + Math.Abs(mj.Pos.z - z);
        var nearest = jumping.Min(DistanceOf);
        board.StopClocks(Jumping);
        board.petPanel.goFreeOutEffect.IsActive = true;
        var length = freeoutJumpDur + freeoutFallDur + freeoutWaitDurPerDis * (jumping.Max(DistanceOf) - nearest);
        jumping.ForEach(mj => mj.Play(Jump(mj, freeoutWaitDurPerDis * (DistanceOf(mj) - nearest))));
        board.After(2 * length, () =>
        {
            board.RunClocks(Jumping);
            finishCb();
        });
    }

    /// <summary>Up, and down to where the tile lies then: it may get another place on the way.</summary>
    private Sequence Jump(MahjongUnit2D mj, float delay)
    {
        var height = Vector2.Zero;
        return new Sequence().AppendInterval(delay)
            .AppendCallback(() => board.playEffect(board.petPanel.mothTakes, mj.Node.WorldPosition))
            .Append(To(s_freeoutJumpOff, freeoutJumpDur)).Append(To(Vector2.Zero, freeoutFallDur));

        Tween<Vector2> To(Vector2 end, float seconds) =>
            new(() => height, value => mj.Node.Position = MahjongUnit2D.getPos(mj.Pos, height = value), end, seconds, Vector2.Lerp, mj.Node);
    }
}
