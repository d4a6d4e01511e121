namespace LanternTiles;

/// <summary>A lock on a unit.</summary>
public class LockUnit2D : AttachedUnit2D
{
    public Puppet animGraphic = null!;

    /// <summary>Its key is on the way.</summary>
    public bool IsOpening;

    public override void init(Tile t)
    {
        base.init(t);
        animGraphic.Skin = $"t{GameConfig.getColorAndValue(id).value}";
    }

    // TODO: it springs open when its key arrives
}

/// <summary>A key on a unit, for the lock with the same sign.</summary>
public class KeyUnit2D : AttachedUnit2D
{
    public Image imgContent = null!;

    /// <summary>Its unit has gone: it is to fly to its lock.</summary>
    public bool IsReleasing;

    /// <summary>By the number of the key.</summary>
    public List<Picture> sprites = [];

    public override void init(Tile t)
    {
        base.init(t);
        imgContent.Picture = sprites[GameConfig.getColorAndValue(id).value - 1];
    }

    // TODO: it flies to its lock when its unit goes
}

public partial class GameScene2D
{
    // TODO: all of this
    private List<KeyUnit2D> getKeyNewReleases() => [];
    private void AddKeyReleaseAnim(Sequence s, List<KeyUnit2D> keys) { }
    private List<LockUnit2D> getLockNewOpens() => [];
    private void AddLockOpenAnim(Sequence s, List<LockUnit2D> locks) { }
}
