using System.Numerics;

namespace LanternTiles.Engine;

/// <summary>The lasting parts of a puppet, as joints that carry each other. Every skin has the same joints.</summary>
internal sealed class Body
{
    /// <summary>The whole, about the point on the ground; and inside it the whole about its middle, for somersaults.</summary>
    public const int All = 0, Air = 1;

    private readonly Dictionary<string, string[]> looks = [];

    public Body(IEnumerable<(string Name, string Path)> skins)
    {
        Skins = [.. skins.Select(skin => new Skin(skin.Name, skin.Path))];
        if (Skins.Length == 0)
            return;
        var art = Skins[0].Art;
        Pivot = art.Pivot;
        var parts = art.Parts.Where(part => part.LookOf is null).ToArray();
        string[] names = ["all", "air", .. parts.Select(part => part.Name)];
        Joints =
        [
            new Joint("all", art.Pivot, -1),
            new Joint("air", art.Size / 2, All),
            .. parts.Select(part => new Joint(part.Name, part.Joint, part.Parent is null ? Air : Array.IndexOf(names, part.Parent))),
        ];
        Order = [.. Enumerable.Range(0, Joints.Length).OrderBy(DepthOf)];
        foreach (var part in parts)
            looks[part.Name] = [part.Name, .. art.Parts.Where(look => look.LookOf == part.Name).Select(look => look.Name)];
        foreach (var skin in Skins)
            skin.Looks = [.. Joints.Select(joint => looks.GetValueOrDefault(joint.Name, []).Select(look => skin.Art.Find(look)?.Picture).ToArray())];
    }

    public Vector2 Pivot { get; }
    public Skin[] Skins { get; }

    /// <summary>In the order they are drawn.</summary>
    public Joint[] Joints { get; } = [];

    /// <summary>Places in <see cref="Joints"/>, those that carry others first.</summary>
    public int[] Order { get; } = [];

    public int Find(string joint) => Array.FindIndex(Joints, known => known.Name == joint);

    /// <summary>The number of a look of a joint; null when it has none of that name.</summary>
    public int? FindLook(int joint, string look) =>
        look == "none" ? -1 : Array.IndexOf(looks.GetValueOrDefault(Joints[joint].Name, []), look) is >= 0 and var found ? found : null;

    private int DepthOf(int joint) => Joints[joint].Parent is var parent and >= 0 ? DepthOf(parent) + 1 : 0;
}

internal readonly record struct Joint(string Name, Vector2 Pivot, int Parent);

internal sealed record Skin(string Name, string Path)
{
    public PuppetArt Art { get; } = Assets.Load<PuppetArt>(Path) ?? throw new InvalidDataException($"no picture {Path}");

    /// <summary>The pictures of each joint: at rest, then its other looks.</summary>
    public ArtPicture?[][] Looks { get; set; } = [];
}
