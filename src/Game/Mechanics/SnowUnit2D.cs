using System.Numerics;

namespace LanternTiles;

/// <summary>A snowflake on a tile. Each one that falls has a view of its own, which goes with its tile.</summary>
public class SnowUnit2D : Behaviour
{
    private static readonly Vector2 sky = new(50, 130);

    /// <summary>Where the flake lies on its tile.</summary>
    private static readonly Vector2 corner = new(-26.75f, -41);

    public Image imgContent = null!;
    public PuppetData pbCatch = null!, pbMelt = null!;

    public void attach(MahjongUnit2D tile)
    {
        Node.SetParent(tile.Node, keepPlace: false);
        (Node.Position, Node.Rotation, Node.Scale) = (Vector2.Zero, 0, Vector2.One);
    }

    public void Fall()
    {
        Node.Position = sky;
        imgContent.Alpha = 0;
        Play(Node.MoveAlong(Curve.Through(Util.getShootPath(sky, Vector2.Zero, 15), Vector2.Zero), 1));
        Play(imgContent.FadeTo(1, 0.5f).With(Ease.OutCubic));
    }

    public void PlayCatch() => End(pbCatch);
    public void PlayMelt() => End(pbMelt);

    private void End(PuppetData effect)
    {
        if (!this.Exists())
            return;
        var end = new Node("end", Node.Parent!.Parent) { WorldPosition = Node.ToWorld(corner), Scale = Node.Parent.Scale }.Add(new Particles { Data = effect });
        end.Node.Destroy(end.Length);
        Node.Destroy();
    }
}
