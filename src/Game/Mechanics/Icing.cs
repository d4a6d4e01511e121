using DIR = LanternTiles.MahjongLayout.DIR;

namespace LanternTiles;

/// <summary>Ice on a unit, with crystals on each side where a neighbour holds it.</summary>
public class IcingUnit2D : AttachedUnit2D
{
    private static readonly DIR[] sides = [DIR.LEFT, DIR.RIGHT, DIR.UP, DIR.DOWN];

    public Image goSeal = null!;

    /// <summary>The panes of the kinds of icing.</summary>
    public List<Picture> seals = [];

    /// <summary>The crystals at the left, right, upper and lower side.</summary>
    public List<Image> goDeps = [];
    public PuppetData pbBreak = null!;

    /// <summary>Some neighbour still holds it.</summary>
    public bool HasDep { get; private set; }

    public override void init(Tile t)
    {
        base.init(t);
        goSeal.Picture = seals[GameConfig.getColorAndValue(id).value - 1];
        foreach (var (dir, mark) in sides.Zip(goDeps))
            Show(mark, IsSide(dir), useAnim: false);
    }

    /// <summary>Shows which neighbours are left. When the last one is gone, the ice is: tells whether it breaks now.</summary>
    public bool UpdateDep(MahjongLayout layout, bool useAnim)
    {
        if (!goAttached.Exists())
            return false;
        var held = layout.GetTileDepDirs(Pos).Where(dir => sides.Contains(dir) && IsSide(dir)).ToArray();
        foreach (var (dir, mark) in sides.Zip(goDeps))
            Show(mark, held.Contains(dir), useAnim);
        HasDep = held.Length > 0;
        var breaks = useAnim && !HasDep && goSeal.Alpha == 1;
        if (breaks)
        {
            var shards = new Node("break", Node).Add(new Particles { Data = pbBreak });
            shards.Node.Destroy(shards.Length);
        }
        Show(goSeal, HasDep, useAnim);
        return breaks;
    }

    /// <summary>Neighbours on that side count for this kind of icing.</summary>
    private bool IsSide(DIR dir) => id switch
    {
        (int)GameConfig.ICING.IcingHalf => dir is DIR.LEFT or DIR.RIGHT,
        (int)GameConfig.ICING.IcingHalfVertical => dir is DIR.UP or DIR.DOWN,
        _ => true,
    };

    private void Show(Image part, bool isShown, bool useAnim)
    {
        var alpha = isShown ? 1 : 0;
        Tweens.Kill(part);
        if (useAnim && part.Alpha != alpha)
            Play(part.FadeTo(alpha, 0.5f));
        else
            part.Alpha = alpha;
    }
}

public partial class GameScene2D
{
    private void updateIcingDeps()
    {
        foreach (var icing in mjIcings.Values)
            icing.UpdateDep(layout, useAnim: false);
    }

    /// <summary>Neighbours have gone.</summary>
    public void updateIcingsDepAt(params ReadOnlySpan<Int3> positions)
    {
        var anyBreaks = false;
        foreach (var pos in positions)
        {
            if (mjIcings.TryGetValue(pos, out var icing))
                anyBreaks |= icing.UpdateDep(layout, useAnim: true);
        }
        if (anyBreaks)
            game.audioManager.PlayEffect("ice_break");
    }
}
