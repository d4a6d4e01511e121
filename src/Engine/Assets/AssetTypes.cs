using System.Runtime.InteropServices;
using System.Text;
using SkiaSharp;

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
        [typeof(SKTypeface)] = (".ttf .otf", file => SKTypeface.FromData(SKData.CreateCopy(file.Bytes))),
        [typeof(HarfBuzzSharp.Font)] = (".ttf .otf", file => MakeShaper(file.Bytes)),
    };

    public static bool IsKnown(Type type) => types.ContainsKey(type);

    public static bool CanMake(Type type, string file) =>
        types.TryGetValue(type, out var made) && (made.Endings == "" || made.Endings.Split(' ').Contains(Path.GetExtension(file)));

    /// <summary>What knows how the letters of a font stand beside each other. It reads the file as long as it lives.</summary>
    private static HarfBuzzSharp.Font MakeShaper(byte[] file)
    {
        var memory = Marshal.AllocHGlobal(file.Length);
        Marshal.Copy(file, 0, memory, file.Length);
        using var blob = new HarfBuzzSharp.Blob(memory, file.Length, HarfBuzzSharp.MemoryMode.ReadOnly, () => Marshal.FreeHGlobal(memory));
        using var face = new HarfBuzzSharp.Face(blob, 0);
        var font = new HarfBuzzSharp.Font(face);
        font.SetFunctionsOpenType();
        return font;
    }

    public static object Make(Type type, AssetFile file) => types[type].Make(file);
}
