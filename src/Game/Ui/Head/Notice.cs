using System.Numerics;

namespace LanternTiles;

/// <summary>A slip of paper with news that hangs over the wooden sign of the board. It comes from above, and goes there.</summary>
public class Notice : Behaviour
{
    private static readonly Vector2 above = new(0, 220);

    /// <summary>What it tells. Few words take little room, so that the picture beside them stays close.</summary>
    public Text? words;

    protected override void Started()
    {
        if (words is not null)
            Fit(words);
        var place = Node.Position;
        Node.Position += above;
        Play(Node.MoveTo(place, 0.35f).With(Ease.OutBack));
    }

    /// <summary>The words take the room that the pictures in their row leave, but no more than they need.</summary>
    private static void Fit(Text words)
    {
        var row = words.Node.Parent!;
        var gap = row.Get<Row>()!.Spacing.X;
        var pictures = row.Children.Where(child => child != words.Node && child is { IsActive: true, Fills: false }).Sum(child => child.Size.X + gap);
        var size = words.Node.Size;
        words.Node.Size = size with { X = Math.Min(size.X, row.Size.X - pictures) };
        words.Node.Size = size with { X = MathF.Ceiling(words.WrittenSize.X) };
    }

    public void Leave() => Play(Node.MoveTo(Node.Position + above, 0.25f).With(Ease.InQuad)).OnCompleted(Node.Destroy);
}
