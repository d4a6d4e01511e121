/*
 * Lets ghosts aim at two tiles with different faces and swap them when they strike. Aim picks the
 * tiles for each prepared ghost, Apply exchanges the ids on the board without touching the
 * sprites, and ShowStrikes redraws the tiles in its callback. GhostAim is the pulsing mark that
 * shows the remaining turns.
 */
using System.Numerics;

namespace LanternTiles;

/// <summary>Swaps the faces of two tiles.</summary>
public class GhostUnit2D : AimingUnit2D
{
    protected override string SoundName => "ghost";
    protected override Vector2 BlowScale => id == (int)GameConfig.GHOST.GhostSmall ? new(0.5f) : Vector2.One;
}

/// <summary>The mark on a tile that a ghost aims at: comes and goes, and counts the turns.</summary>
public class GhostAim : UnitAttachment
{
    private const float MAX_ALPHA = 1, stayTime = 0.7f, fadeTime = 0.5f;

    public float MIN_ALPHA = 0.6f;
    public Text txtCountDown = null!;

    private Tween? fadeAnim;

    protected override void Enabled() => Restart();

    public override void Restart()
    {
        // Without this, a second call would leave two endless loops pulling at the same alpha.
        fadeAnim?.Kill();
        Node.Alpha = MIN_ALPHA;
        // One round takes 0.5 + 0.7 + 0.5 + 0.7 = 2.4 seconds.
        fadeAnim = Play(new Sequence()
            .Append(Node.FadeTo(MAX_ALPHA, fadeTime))
            .AppendInterval(stayTime)
            .Append(Node.FadeTo(MIN_ALPHA, fadeTime))
            .AppendInterval(stayTime)
            .Repeat(Tween.Forever));
    }

    public override void UpdateCountDown(int turns) => txtCountDown.Value = $"{turns}";
}

/// <summary>The ghosts of a board.</summary>
public class Ghosts(GameScene2D board) : AimingUnits(board, GameConfig.COLOR.GHOST)
{
    protected override int SCORE_BREAK => 200;

    /// <summary>Each takes a tile, rather a blocked one, and a free one that doesn't match it.</summary>
    protected override List<AimingUnit2D> Aim(List<AimingUnit2D> prepared, List<MahjongUnit2D> candidates)
    {
        var aiming = new List<AimingUnit2D>();
        CollectHelper.Shuffle(candidates);
        // False sorts first, so fixed tiles lead; the sort is stable and keeps the shuffled order
        // within both groups.
        candidates = [.. candidates.OrderBy(mj => !mj.isFixed())];
        // Shared by all ghosts: a tile passed over for one isn't tried again as first tile for the
        // next.
        var next = 0;
        foreach (var ghost in prepared)
        {
            for (; next < candidates.Count; next++)
            {
                var first = candidates[next];
                if (IsAimed(first) || candidates.Find(mj => mj != first && !IsAimed(mj) && !mj.isFixed() && !MahjongUnit2D.isCouple(mj, first)) is not { } partner)
                    continue;
                Take(ghost, first, partner);
                aiming.Add(ghost);
                break;
            }
        }
        return aiming;
    }

    protected override void Apply(MahjongUnit2D[] tiles)
    {
        var (first, partner) = (tiles[0], tiles[1]);
        // Kept because the next call overwrites it: ids 3 and 7 end as 7 and 3.
        var id = first.id;
        Board.SetMJID(first, partner.id, ignoreSprite: true);
        Board.SetMJID(partner, id, ignoreSprite: true);
    }

    protected override void ShowStrikes(Sequence? sequence, List<Strike> strikes) => Show(sequence, strikes.ConvertAll(strike => strike.unit), () =>
    {
        foreach (var (ghost, tiles) in strikes)
        {
            ghost.PlaySwap();
            // Tiles can be gone by the time the callback runs.
            foreach (var mj in tiles.Where(mj => mj.Exists()))
            {
                mj.playFlashAnim();
                mj.setId(mj.id);
            }
        }
    });
}

public partial class GameScene2D
{
    public IReadOnlyDictionary<Int3, GhostUnit2D> mjGhosts => layoutInfo.UnitsOf<GhostUnit2D>();
}
