using System.Text;
using SkiaSharp;
using SkiaSharp.HarfBuzz;

namespace LanternTiles.Engine;

/// <summary>What an asset is made from: one file of a bundle.</summary>
public readonly record struct AssetFile(Bundle Bundle, string Name)
{
    public byte[] Bytes => Bundle.Read(Name);
    public string Text => Encoding.UTF8.GetString(Bytes).TrimStart('\uFEFF');
}

/// <summary>The types that can be asked for, the endings of their files and how they are made. Every asset type has its line here.</summary>
internal static class AssetTypes
{
    private static readonly Dictionary<Type, (string Endings, Func<AssetFile, object> Make)> types = new()
    {
        [typeof(byte[])] = ("", file => file.Bytes),
        [typeof(string)] = ("", file => file.Text),
        [typeof(Template)] = (".xml", file => new Template(file.Name, file.Text)),
        [typeof(TemplateText)] = (".xml", file => new TemplateText(file.Name, file.Text)),
        [typeof(SoundClip)] = (".ogg", file => new SoundClip(file.Name, () => file.Bytes)),
        [typeof(Picture)] = (".skp .svg .png .jpg .jpeg .webp", file => Picture.From(file.Bytes)),
        [typeof(PuppetArt)] = (".parts .svg", file => new PuppetArt(file.Text)),
        [typeof(PuppetData)] = (".puppet", file => PuppetReader.Read(file.Name, file.Text)),
        [typeof(SKTypeface)] = (".ttf .otf .ttc", file => SKTypeface.FromData(SKData.CreateCopy(file.Bytes))),
        [typeof(SKShaper)] = (".ttf .otf .ttc", file => new SKShaper(file.Bundle.Load<SKTypeface>(file.Name)!)),
    };

    public static bool IsKnown(Type type) => types.ContainsKey(type);

    public static bool CanMake(Type type, string file) =>
        types.TryGetValue(type, out var made) && (made.Endings == "" || made.Endings.Split(' ').Contains(Path.GetExtension(file)));

    public static object Make(Type type, AssetFile file) => types[type].Make(file);
}
