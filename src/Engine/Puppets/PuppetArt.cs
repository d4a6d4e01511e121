using System.Globalization;
using System.Numerics;
using System.Xml.Linq;

namespace LanternTiles.Engine;

/// <summary>
/// An SVG picture taken apart: each top-level group that has an id is a picture of its own. The groups say how they hang
/// together: data-pivot is the joint, data-parent the group that carries it, data-swap the group it is another look of.
/// </summary>
internal sealed class PuppetArt : IDisposable
{
    private readonly OrderedDictionary<string, ArtPart> byName = [];

    public PuppetArt(string svg)
    {
        var root = XDocument.Parse(svg).Root!;
        var box = Numbers(root, "viewBox") ?? [0, 0, (float)root.Attribute("width")!, (float)root.Attribute("height")!];
        var corner = new Vector2(box[0], box[1]);
        Size = new Vector2(box[2], box[3]);
        Pivot = Point(root, "data-pivot") - corner ?? Size / 2;
        foreach (var group in SvgArt.PartsOf(root))
        {
            var part = new ArtPart(
                (string)group.Attribute("id")!,
                Point(group, "data-pivot") - corner ?? Size / 2,
                (string?)group.Attribute("data-parent"),
                (string?)group.Attribute("data-swap"),
                SvgArt.ReadPart(root, group) is { } art ? new Picture(art, Size) : null);
            byName.Add(part.Name, part);
        }
    }

    public Vector2 Size { get; }

    /// <summary>The point that is placed: the ground under a creature's feet, else the middle.</summary>
    public Vector2 Pivot { get; }

    /// <summary>In the order they are drawn.</summary>
    public IReadOnlyCollection<ArtPart> Parts => byName.Values;

    public ArtPart? Find(string name) => byName.GetValueOrDefault(name);

    public static PuppetPicture PictureOf(string path, string part) =>
        new(() => ((PuppetArt?)Assets.Find(typeof(PuppetArt), path))?.Find(part)?.Picture);

    public void Dispose()
    {
        foreach (var part in Parts)
            part.Picture?.Dispose();
    }

    private static Vector2? Point(XElement element, string name) =>
        Numbers(element, name) is [var x, var y] ? new Vector2(x, y) : null;

    private static float[]? Numbers(XElement element, string name) =>
        ((string?)element.Attribute(name))?.Split([' ', ','], StringSplitOptions.RemoveEmptyEntries)
            .Select(number => float.Parse(number, CultureInfo.InvariantCulture)).ToArray();
}

/// <summary>A group of the art. Points count from the upper left corner of the whole, which every picture has as its canvas.</summary>
internal sealed record ArtPart(string Name, Vector2 Joint, string? Parent, string? LookOf, Picture? Picture);
