using System.Numerics;
using SkiaSharp;

namespace LanternTiles.Engine;

/// <summary>A movement of a puppet file.</summary>
internal sealed record Movement(string Name, float Length, bool Loops)
{
    /// <summary>Runs beside all others from the first moment on.</summary>
    public bool IsAlways { get; init; }

    /// <summary>What plays after it when nothing else is queued.</summary>
    public string? Then { get; init; }

    public BodyMove[] Body { get; init; } = [];
    public Piece[] Pieces { get; init; } = [];
}

/// <summary>What a movement does with one joint of the body.</summary>
internal readonly record struct BodyMove(int Joint, Timeline[] Timelines);

/// <summary>
/// Something that a movement brings along: copies of a picture, or a node of the view that it moves. It appears with its
/// first key. Points count from the place of the puppet, y down.
/// </summary>
internal sealed record Piece(Timeline[] Timelines, float Start)
{
    public PuppetPicture? Art { get; init; }
    public Picture? Picture => Art?.Now;

    /// <summary>Its place in the movement: chance falls differently for each piece.</summary>
    public int Number { get; init; }

    /// <summary>The point that it is turned and scaled about.</summary>
    public Vector2 Pivot { get; init; }

    public int Copies { get; init; } = 1;

    /// <summary>Seconds from one copy to the next. In a loop they are spread over its length.</summary>
    public float Each { get; init; }

    /// <summary>Where it stands; each copy somewhere between the two.</summary>
    public Vector2 AtMin { get; init; }
    public Vector2 AtMax { get; init; }

    public SKColor Tint { get; init; } = SKColors.White;

    /// <summary>Path of the node that it moves, "" the node of the puppet itself.</summary>
    public string? Node { get; init; }

    /// <param name="seed">Of this copy in this round.</param>
    /// <param name="start">Of all copies, which stand around the place in even distances.</param>
    public Pose PoseOf(int copy, float time, uint seed, uint start)
    {
        var pose = Pose.Rest;
        pose.Take(Timelines, time, seed);
        pose.Move += AtMin + (AtMax - AtMin) * new Vector2(Chance.Of(seed, -1), Chance.Of(seed, -2));
        if (pose.Away != 0)
        {
            var direction = (copy + 0.6f * Chance.Of(seed, -3)) / Copies + Chance.Of(start, Number);
            pose.Move += pose.Away * new Vector2(MathF.Cos(direction * MathF.Tau), MathF.Sin(direction * MathF.Tau));
        }
        return pose;
    }
}
