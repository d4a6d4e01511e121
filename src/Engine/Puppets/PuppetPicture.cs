namespace LanternTiles.Engine;

/// <summary>A picture that a puppet file names. When its bundle was closed and opened again, it is found anew.</summary>
internal sealed class PuppetPicture(Func<Picture?> find)
{
    private Picture? picture = find();
    private int foundIn = Assets.Version;

    public Picture? Now
    {
        get
        {
            if (picture is { IsDisposed: true } && foundIn != Assets.Version)
            {
                foundIn = Assets.Version;
                picture = find() ?? picture;
            }
            return picture;
        }
    }
}
