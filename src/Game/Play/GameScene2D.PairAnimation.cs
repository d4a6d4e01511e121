using System.Numerics;

namespace LanternTiles;

// The two tiles of a pair fly together and vanish.
public partial class GameScene2D
{
    public enum DisposeAnimType
    {
        /// <summary>A match of the player; counts as a turn.</summary>
        NORMAL,
        HAMMER,
        SKILL,
    }

    /// <summary>Pairs that are flying.</summary>
    public int actNum;

    /// <summary>Tiles matched in this level.</summary>
    public int totalMatchCardNum;

    /// <summary>Shows how a pair goes that the model has lost already.</summary>
    /// <param name="cb">Called when the tiles have parted; the consequences begin.</param>
    /// <param name="completeCb">Called at the end.</param>
    public void playDispelActionExtNew(
        MahjongUnit2D tile1, MahjongUnit2D tile2, int score, int damage, Action? cb, DisposeAnimType animType, float delay, Action? completeCb)
    {
        // TODO: the flight
        actNum++;
        unblockMj(tile1, tile2);
        Play(new Sequence()
            .AppendInterval(delay)
            .AppendCallback(() =>
            {
                tile1.Node.IsActive = tile2.Node.IsActive = false;
                cb?.Invoke();
            })
            .AppendInterval(0.4f)
            .AppendCallback(() =>
            {
                tile1.Node.Destroy(MJ_DESTROY_DELAY);
                tile2.Node.Destroy(MJ_DESTROY_DELAY);
                actNum--;
                totalMatchCardNum += 2;
                completeCb?.Invoke();
            }));
    }

    /// <summary>The tiles take no more taps.</summary>
    public void unblockMj(params ReadOnlySpan<MahjongUnit2D> tiles)
    {
        foreach (var mj in tiles)
            mj.setColliderEnable(false);
    }

    /// <summary>A spark flies in from outside and strikes the tile.</summary>
    public void AddBoomAnim(Sequence sequence, MahjongUnit2D tile) => sequence.AppendInterval(1.22f); // TODO

    /// <summary>A light with a tail flies from one place of the screen to another.</summary>
    public Tween addTrailing(Vector2 from, Vector2 to, float duration, Ease ease) => new Sequence().AppendInterval(duration); // TODO

    /// <summary>Lightning strikes a place of the screen. Gives its length.</summary>
    /// <param name="skipBE">Without its sound.</param>
    public float playThunder(Vector2 position, bool skipBE) => 0; // TODO

    public float playRockBreak(BaseUnit2D target) => 0; // TODO

    /// <summary>A flash at a place of the board.</summary>
    public void addBoom(Vector2 pos, Action? callback) => After(0.5f, () => callback?.Invoke()); // TODO
}
