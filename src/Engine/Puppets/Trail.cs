namespace LanternTiles.Engine;

/// <summary>A tail of light behind a node that moves.</summary>
public sealed class Trail : Visual, ILateUpdate
{
    /// <summary>How long a place that was passed goes on glowing.</summary>
    public float Seconds { get; set; } = 0.25f;

    /// <summary>Width at the head; it runs out to nothing.</summary>
    public float Width { get; set; } = 40;

    /// <summary>Forgets the way so far, for a node that is used again elsewhere.</summary>
    public void Clear() { }

    public void LateUpdate()
    {
        // TODO: remembers the way
    }

    public override void Draw(Painter painter)
    {
        // TODO: the tail
    }
}
