using System.Numerics;

namespace LanternTiles.Engine;

/// <summary>A tail of light behind a node that moves.</summary>
public sealed class Trail : Visual, ILateUpdate
{
    private readonly Queue<(Vector2 Place, float Age)> way = [];

    /// <summary>A spot of light; the tail is made of many.</summary>
    public Picture? Picture { get; set; }

    /// <summary>How long a place that was passed goes on glowing.</summary>
    public float Seconds { get; set; } = 0.25f;

    /// <summary>Width at the head; it runs out to nothing.</summary>
    public float Width { get; set; } = 40;

    /// <summary>Forgets the way so far, for a node that is used again elsewhere.</summary>
    public void Clear() => way.Clear();

    protected override void Disabled() => Clear();

    public void LateUpdate()
    {
        for (var i = way.Count; i > 0; i--)
        {
            var (place, age) = way.Dequeue();
            if (age + Delta < Seconds)
                way.Enqueue((place, age + Delta));
        }
        way.Enqueue((Node.WorldPosition, 0));
        if (way.Peek().Place != Node.WorldPosition)
            Redraw.Request(Node);
    }

    public override void Draw(Painter painter)
    {
        if (Picture is null || way.Count == 0)
            return;
        var (from, fromAge) = way.Peek();
        foreach (var (to, toAge) in way)
        {
            // Spots so close that they melt into one tail.
            var spots = MathF.Ceiling(Vector2.Distance(from, to) / (Width * 0.1f));
            for (var i = 1; i <= spots; i++)
                DrawSpot(painter, Vector2.Lerp(from, to, i / spots), 1 - float.Lerp(fromAge, toAge, i / spots) / Seconds);
            (from, fromAge) = (to, toAge);
        }
    }

    private void DrawSpot(Painter painter, Vector2 world, float strength)
    {
        var place = Node.ToLocal(world) * new Vector2(1, -1);
        var size = Width * (0.2f + 0.8f * strength);
        var at = Matrix3x2.CreateTranslation(-Picture!.Size / 2) * Matrix3x2.CreateScale(size / Picture.Size.X) * Matrix3x2.CreateTranslation(place);
        painter.Draw(Picture, at, Colour.WithAlpha((byte)(Colour.Alpha * strength * 0.4f)));
    }
}
