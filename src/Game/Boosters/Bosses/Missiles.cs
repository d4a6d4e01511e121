using System.Numerics;

namespace LanternTiles;

/// <summary>Things of one look that fly over the board in a bow. Those that have arrived are used again.</summary>
public sealed class Missiles(PuppetData look, Node parent)
{
    private readonly ObjectPool<Particles> pool = new(() => new Node("missile", parent) { IsActive = false }.Add(new Particles { Data = look }));

    /// <summary>Places are those of the screen.</summary>
    /// <param name="angle">Degrees by which it leaves the straight line.</param>
    public void Fly(Vector2 from, Vector2 to, float angle, float seconds, Action? arrived)
    {
        var missile = pool.Get()!;
        var (node, way) = (missile.Node, to - from);
        node.WorldPosition = from;
        node.Rotation = Util.AngleOf(way);
        node.IsActive = true;
        node.ToFront();
        missile.Play(node.MoveAlong(Util.CreateShootPath(from, to, angle), seconds, inWorld: true).With(Ease.Linear)).OnCompleted(() =>
        {
            node.IsActive = false;
            pool.Put(missile);
            arrived?.Invoke();
        });
    }
}
