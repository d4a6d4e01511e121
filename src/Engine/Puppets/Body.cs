using System.Numerics;

namespace LanternTiles.Engine;

/// <summary>The lasting parts of a puppet, as joints that carry each other.</summary>
internal sealed class Body
{
    /// <summary>The first two joints carry all others: the whole about the point on the ground, and inside it about its middle.</summary>
    public const int All = 0, Air = 1;

    private readonly string[][] looks = []; // of each joint, by name: at rest, then the others

    public Body(IReadOnlyCollection<(string Name, string Path)> skins)
    {
        if (skins.Count == 0)
            return;
        var art = ArtOf(skins.First().Path); // the other skins differ only in their pictures
        var parts = art.Parts.Where(part => part.LookOf is null).ToList();
        Pivot = art.Pivot;
        Joints =
        [
            new Joint("all", art.Pivot, -1),
            new Joint("air", art.Size / 2, All),
            .. parts.Select(part => new Joint(part.Name, part.Joint, Air + 1 + parts.FindIndex(other => other.Name == part.Parent))),
        ];
        Order = [.. Enumerable.Range(0, Joints.Length).OrderBy(DepthOf)];
        looks = [.. Joints.Select(joint => art.Parts.Where(part => (part.LookOf ?? part.Name) == joint.Name).Select(part => part.Name).ToArray())];
        Skins = [.. skins.Select(skin => new Skin(skin.Name, skin.Path, PicturesOf(skin.Path)))];
    }

    /// <summary>The point that stands at the place of the puppet.</summary>
    public Vector2 Pivot { get; }

    /// <summary>In the order they are drawn.</summary>
    public Joint[] Joints { get; } = [];

    /// <summary>Places in <see cref="Joints"/>, those that carry others first.</summary>
    public int[] Order { get; } = [];

    public Skin[] Skins { get; } = [];

    public int Find(string joint) => Array.FindIndex(Joints, known => known.Name == joint);

    /// <summary>The number of a look of a joint, -1 for "none"; null when it has none of that name.</summary>
    public int? FindLook(int joint, string look) =>
        look == "none" ? -1 : Array.IndexOf(looks[joint], look) is >= 0 and var found ? found : null;

    private static PuppetArt ArtOf(string path) =>
        Assets.Load<PuppetArt>(path) ?? throw new InvalidDataException($"there is no picture {path}");

    private PuppetPicture[][] PicturesOf(string path)
    {
        ArtOf(path); // an error when there is none
        return [.. looks.Select(names => names.Select(name => PuppetArt.PictureOf(path, name)).ToArray())];
    }

    private int DepthOf(int joint) => Joints[joint].Parent is var parent and >= 0 ? DepthOf(parent) + 1 : 0;
}

/// <param name="Parent">The joint that carries it; -1 for none.</param>
internal readonly record struct Joint(string Name, Vector2 Pivot, int Parent);

/// <summary>The pictures of a body.</summary>
/// <param name="Looks">For each joint, by the number of the look.</param>
internal sealed record Skin(string Name, string Path, PuppetPicture[][] Looks)
{
    private Picture? whole;
    private int? askedIn;

    /// <summary>The body at rest in one picture: shows a board scene much faster than its layers. Null until a worker has drawn it.</summary>
    public Picture? Whole
    {
        get
        {
            if (whole is not { IsDisposed: false } && askedIn != Assets.Version)
            {
                askedIn = Assets.Version;
                Worker.Start(() => whole = Assets.Load<Picture>(Path));
            }
            return whole is not null && Rasters.IsReady(whole) ? whole : null;
        }
    }

    /// <summary>Can the parts be shown without holding up the frame? If not, workers draw them now.</summary>
    public bool AreLooksReady() => Looks.Sum(looks => looks.Count(look => look.Now is { } picture && !Rasters.IsReady(picture))) == 0;
}
