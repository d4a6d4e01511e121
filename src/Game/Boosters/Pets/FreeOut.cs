using System.Numerics;

namespace LanternTiles;

/// <summary>For some turns every tile on which nothing lies can be taken, whatever holds it from the sides. Only armour still does.</summary>
public sealed class FreeOut(GameScene2D board)
{
    private const string Jumping = "free out";
    private const float freeoutWaitDurPerDis = 0.05f, freeoutJumpDur = 0.15f, freeoutFallDur = 0.5f;
    private static readonly Int3 s_freeoutJumpOff = new(0, 2, 0);

    private readonly Dictionary<Int3, MahjongUnit2D> targets = [];
    private int turnsLeft;

    private bool IsOn => turnsLeft > 0;

    /// <summary>Turns it on, or lets it last longer.</summary>
    public void Begin(int turns, Action finishCb)
    {
        turnsLeft += turns;
        board.layout.CustomDep = new CustomDepInfo(
            (param, _) => IsOn && targets.ContainsKey(param.Src.pos) && !board.isRealbodyTopCover(param.Src.pos), // a rule may lay new tiles
            (param, _) => board.layout.IsTileArmourDep(param.Src));
        UpdateTargets();
        PlayWave(finishCb);
    }

    private void UpdateTargets()
    {
        var found = board.getSurfaceMjExcept(board.mjRockList, board.mjList)
            .FindAll(mj => board.layout.IsDefaultDepInfo(mj.Pos) || board.layout.HasArmour(mj.Pos));
        found.ForEach(mj => targets[mj.Pos] = mj);
        board.onEffectMJFree(found);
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
            UpdateTargets();
    }

    private void End()
    {
        board.layout.CustomDep = null;
        board.onEffectMJFree([.. targets.Values]);
        targets.Clear();
        HideEffect();
    }

    public void HideEffect() => board.petPanel.goFreeOutEffect.IsActive = false;

    /// <summary>The tiles jump, beginning in the middle.</summary>
    private void PlayWave(Action finishCb)
    {
        var jumping = targets.Values.Where(mj => mj.Exists()).ToArray();
        if (jumping.Length == 0)
        {
            finishCb();
            return;
        }
        var (x, z) = ((jumping.Min(mj => mj.Pos.x) + jumping.Max(mj => mj.Pos.x)) / 2, (jumping.Min(mj => mj.Pos.z) + jumping.Max(mj => mj.Pos.z)) / 2);
        int DistanceOf(MahjongUnit2D mj) => Math.Abs(mj.Pos.x - x) + Math.Abs(mj.Pos.z - z);
        var nearest = jumping.Min(DistanceOf);
        board.StopClocks(Jumping);
        board.petPanel.goFreeOutEffect.IsActive = true;
        foreach (var mj in jumping)
        {
            mj.Play(new Sequence()
                .AppendInterval(freeoutWaitDurPerDis * (DistanceOf(mj) - nearest))
                .Append(mj.Node.MoveTo(MahjongUnit2D.getPos(mj.Pos + s_freeoutJumpOff), freeoutJumpDur))
                .Append(mj.Node.MoveTo(MahjongUnit2D.getPos(mj.Pos), freeoutFallDur)));
        }
        var length = freeoutJumpDur + freeoutFallDur + freeoutWaitDurPerDis * (jumping.Max(DistanceOf) - nearest);
        board.After(2 * length, () =>
        {
            board.RunClocks(Jumping);
            finishCb();
        });
    }
}
