using System.Numerics;

namespace LanternTiles.Engine;

/// <summary>A node of a view that a movement moves about the place, size and alpha that the view gives it.</summary>
internal sealed class MovedNode(string name, Node? node)
{
    private Own<Vector2> position = new(node?.Position ?? default);
    private Own<Vector2> scale = new(node?.Scale ?? default);
    private Own<float> rotation = new(node?.Rotation ?? default);
    private Own<float> alpha = new(node?.Alpha ?? default);

    public string Name => name;
    public Pose Pose { get; set; } = Pose.Rest;

    /// <summary>The point that it is turned and scaled about, with the picture that carries it; null: its own.</summary>
    public Vector2? Pivot { get; set; }

    public void Place()
    {
        if (!node.Exists())
            return;
        var place = position.Of(node.Position) * new Vector2(1, -1);
        node.Position = position.Write(Vector2.Transform(place, Pose.About(Pivot ?? place)) * new Vector2(1, -1));
        node.Scale = scale.Write(scale.Of(node.Scale) * Pose.Scale);
        node.Rotation = rotation.Write(rotation.Of(node.Rotation) - Pose.Turn);
        node.Alpha = alpha.Write(alpha.Of(node.Alpha) * Pose.Alpha);
    }

    /// <summary>What the view itself wants. A value that was not written here is its newest wish.</summary>
    private struct Own<T>(T value) where T : IEquatable<T>
    {
        private T own = value;
        private T written = value;

        public T Of(T now)
        {
            if (!now.Equals(written))
                own = now;
            return own;
        }

        public T Write(T value) => written = value;
    }
}
