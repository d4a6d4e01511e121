using System.Numerics;

namespace LanternTiles;

/// <summary>A lock on a unit.</summary>
public class LockUnit2D : AttachedUnit2D
{
    /// <summary>Seconds until what it held may go on.</summary>
    public const float OpenDur = 1.15f;

    public Puppet animGraphic = null!;

    /// <summary>What the board's model knows of it, wherever its unit has gone.</summary>
    public LockDepInfo Info { get; set; } = null!;

    /// <summary>It is going to spring open, or has done so.</summary>
    public bool IsOpening;

    public override void init(Tile t)
    {
        base.init(t);
        animGraphic.Skin = $"t{GameConfig.getColorAndValue(id).value}";
    }

    public void PlayOpenAnim() => animGraphic.Play("animation", loops: false);
}

/// <summary>A key on a unit, for the lock with the same sign.</summary>
public class KeyUnit2D : AttachedUnit2D
{
    public Image imgContent = null!;

    /// <summary>By the number of the key.</summary>
    public List<Picture> sprites = [];

    /// <summary>What the board's model knows of it, wherever its unit has gone.</summary>
    public KeyInfo Info { get; set; } = null!;

    public override void init(Tile t)
    {
        base.init(t);
        imgContent.Picture = sprites[(GameConfig.getColorAndValue(id).value - 1) % sprites.Count];
    }
}

/// <summary>The keys of a board fly to their locks. Which lock a key opens is up to the model.</summary>
public sealed class LocksAndKeys(GameScene2D board)
{
    /// <summary>From the place of a key on a tile down to where its tip is in the lock.</summary>
    private static readonly Vector2 keyhole = new(-5, -24);

    private static AudioManager Audio => Game.getInstance().audioManager;

    /// <summary>Keys that the model has used and that still hang on the board.</summary>
    public List<KeyUnit2D> GetNewReleases() => [.. board.mjKeys.Values.Where(key => key.Info.IsUsed)];

    /// <summary>Locks that the model has opened, by a key or because their tile has moved.</summary>
    public List<LockUnit2D> GetNewOpens() => [.. board.mjLocks.Values.Where(itsLock => itsLock.Info.IsOpened && !itsLock.IsOpening)];

    /// <summary>The key leaves the board. Its lock holds nothing any more, though it is still to be seen.</summary>
    public void Release(KeyUnit2D key)
    {
        board.layoutInfo.TakeKey(key);
        board.layout.ForceUpdateLockDeps(key.Info.SelfTile.pos);
    }

    public void AddRelease(Sequence s, List<KeyUnit2D> keys) => s
        .AppendCallback(() =>
        {
            Audio.PlayEffect("key_fly");
            keys.FindAll(key => key.Exists()).ForEach(Fly);
        })
        .AppendInterval(board.sceneConfig.keyFlyDur);

    /// <summary>The key flies to its lock. The tile that it hung on flies off without it.</summary>
    private void Fly(KeyUnit2D key)
    {
        key.Node.SetParent(board.getCurrentCanvas());
        (key.Node.Scale, key.Node.Rotation) = (UnitGenerator.DefaultScale, 0);
        var target = board.mjLocks.Values.FirstOrDefault(itsLock => itsLock.Info.SelfTile == key.Info.TargetTile);
        if (target is null)
        {
            key.Play(key.Node.FadeTo(0, 0.2f)).OnCompleted(key.Node.Destroy); // nothing is left for it to open
            return;
        }
        var config = board.sceneConfig;
        var angle = float.Lerp(config.minKeyFlyAngle, config.maxKeyFlyAngle, Util.DefaultRandom.NextSingle());
        var path = Util.CreateShootPath(key.Node.WorldPosition, target.Node.ToWorld(keyhole), Util.Random(0, 2) == 0 ? angle : -angle);
        key.Play(key.Node.MoveAlong(path, config.keyFlyDur, inWorld: true)).OnCompleted(key.Node.Destroy);
    }

    /// <summary>While a key is on its way, whatever lies above the lock lets it shine through.</summary>
    /// <param name="flight">Seconds until the key is there.</param>
    public void AddOpening(Sequence s, List<LockUnit2D> locks, float flight)
    {
        List<BaseUnit2D> covers = [];
        s.AppendCallback(() =>
            {
                locks.RemoveAll(itsLock => !board.mjLocks.Values.Contains(itsLock)); // a lock may have gone with its tile meanwhile
                board.onEffectMJFree([.. locks.Select(itsLock => itsLock.goAttached).OfType<BaseUnit2D>()]);
                covers = FindCovers(locks);
                covers.ForEach(unit => Fade(unit, board.sceneConfig.lockTopAlpha));
            })
            .AppendInterval(flight)
            .AppendCallback(() =>
            {
                locks.FindAll(itsLock => itsLock.Exists()).ForEach(itsLock => itsLock.PlayOpenAnim());
                if (locks.Count > 0)
                    Audio.PlayEffect("mjUnlock");
            })
            .AppendInterval(LockUnit2D.OpenDur)
            .AppendCallback(() => covers
                .FindAll(unit => board.GetRealbody(unit.Pos) == unit && board.isRealbodyAlive(unit.Pos) && !Tweens.IsMoving(unit.Node.AlphaTarget()))
                .ForEach(unit => Fade(unit, 1)));
    }

    private List<BaseUnit2D> FindCovers(List<LockUnit2D> locks)
    {
        HashSet<Int3>? above = null;
        board.getTopPoss(ref above, locks.ConvertAll(itsLock => itsLock.Pos), isRecursion: true);
        return board.GetRealbodys(above ?? []);
    }

    private void Fade(BaseUnit2D unit, float alpha)
    {
        Tweens.Kill(unit.Node.AlphaTarget());
        unit.Play(unit.Node.FadeTo(alpha, board.sceneConfig.keyFlyDur));
    }
}

public partial class GameScene2D
{
    private LocksAndKeys locksAndKeys => field ??= new(this);

    private List<KeyUnit2D> getKeyNewReleases() => locksAndKeys.GetNewReleases();
    private void AddKeyReleaseAnim(Sequence s, List<KeyUnit2D> keys) => locksAndKeys.AddRelease(s, keys);
    private List<LockUnit2D> getLockNewOpens() => locksAndKeys.GetNewOpens();
}
