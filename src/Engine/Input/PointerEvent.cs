using System.Numerics;

namespace LanternTiles.Engine;

public enum PointerButton
{
    Left,
    Middle,
    Right,
    Back,
    Forward,
}

/// <summary>What the pointer did. Places are design pixels from the lower left corner of the screen.</summary>
public sealed record PointerEvent
{
    public PointerButton Button { get; init; }
    public Vector2 Position { get; init; }

    /// <summary>Since the event before this one.</summary>
    public Vector2 Movement { get; init; }

    /// <summary>The front-most node hit when the button went down, whoever handles the event.</summary>
    public Node? Pressed { get; init; }

    /// <summary>Who was told of the press; in a double click, of the first one.</summary>
    public Node? PressedFirst { get; init; }

    /// <summary>The front-most node under the pointer now.</summary>
    public Node? Over { get; init; }

    /// <summary>Notches of the wheel; up is positive.</summary>
    public float Wheel { get; init; }
}
