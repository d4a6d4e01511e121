using System.Xml.Linq;
using SkiaSharp;
using Svg.Skia;

namespace LanternTiles.Engine;

/// <summary>
/// From SVG to what is to be drawn. The packer does this ahead, with this same file: packed art opens a hundred times as
/// fast, and the game starts without a reader of SVG.
/// </summary>
internal static class SvgArt
{
    // The readers are not disposed: they would take what they have read with them.
    public static SKPicture Read(Stream svg) => new SKSvg().Load(svg) ?? throw new InvalidDataException("This is no picture");

    /// <summary>The groups that can move on their own: those at the top that have an id. Without any, the whole is one.</summary>
    public static XElement[] PartsOf(XElement svg)
    {
        var group = svg.Name.Namespace + "g";
        var parts = svg.Elements(group).Where(part => part.Attribute("id") is not null).ToArray();
        return parts.Length > 0 ? parts : [new XElement(group, new XAttribute("id", "picture"), svg.Elements())];
    }

    /// <summary>A part alone, on the canvas of the whole; null when there is nothing in it.</summary>
    public static SKPicture? ReadPart(XElement svg, XElement part)
    {
        if (!part.HasElements)
            return part.Value == "" ? null : SKPicture.Deserialize(Convert.FromBase64String(part.Value)); // packed
        var alone = new XElement(part);
        alone.Attribute("display")?.Remove();
        var file = new XElement(svg.Name, svg.Attributes(), svg.Elements(svg.Name.Namespace + "defs"), alone);
        return new SKSvg().FromSvg(file.ToString(SaveOptions.DisableFormatting));
    }

    /// <summary>The same SVG with its parts alone, each as what is to be drawn.</summary>
    public static string PackParts(string text)
    {
        var svg = XDocument.Parse(text).Root!;
        var parts = PartsOf(svg).Select(part =>
            new XElement(part.Name, part.Attributes(), ReadPart(svg, part) is { } art ? Convert.ToBase64String(art.Serialize().AsSpan()) : ""));
        return new XElement(svg.Name, svg.Attributes(), parts).ToString(SaveOptions.DisableFormatting);
    }
}
