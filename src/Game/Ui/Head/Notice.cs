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
            words.Node.Size = words.Node.Size with { X = MathF.Ceiling(words.WrittenSize.X) };
        var place = Node.Position;
        Node.Position += above;
        Play(Node.MoveTo(place, 0.35f).With(Ease.OutBack));
    }

    public void Leave() => Play(Node.MoveTo(Node.Position + above, 0.25f).With(Ease.InQuad)).OnCompleted(Node.Destroy);
}
