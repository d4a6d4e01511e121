using SkiaSharp;

namespace LanternTiles;

/// <summary>The picture of a player: one that ships with the game, or one from the web.</summary>
public class Avatar : Behaviour
{
    private const string Unknown = "img_txwh.png";
    private const float LongestDownload = 3;

    /// <summary>Pixels of a face, for the largest windows.</summary>
    private const int Side = 256;

    /// <summary>What was downloaded since the program started, by address.</summary>
    private static readonly Dictionary<string, Picture> dic = [];

    /// <summary>Shows the player himself.</summary>
    public bool showsPlayer;

    private CancellationTokenSource? download;

    /// <summary>Keeps a picture that was downloaded from the content storage.</summary>
    public static void keep(string avatarStr, byte[] file)
    {
        try
        {
            dic.TryAdd(addressOf(avatarStr), cutOut(PictureDownload.Read(file)));
        }
        catch (InvalidDataException error)
        {
            Util.Log($"{avatarStr} can't be shown: {error.Message}", LogLevel.Warning);
        }
    }

    /// <param name="avatarStr">"tx…" is a packaged picture, "https…" an address, "avatar…" a path in the content storage.</param>
    public void setAvatar(string avatarStr)
    {
        stopDownload(); // else an earlier download could still bring another face
        if (avatarStr.StartsWith("tx"))
            handleLocalAvatar(avatarStr);
        else if (avatarStr.StartsWith("https"))
            handleHttpAvatar(avatarStr);
        else if (avatarStr.StartsWith("avatar"))
        {
            handleLocalAvatar(Unknown);
            handleHttpAvatar(addressOf(avatarStr));
        }
    }

    protected override void Started()
    {
        if (showsPlayer)
            setAvatar(Game.getInstance().player.getAvatar());
    }

    protected override void Destroyed() => stopDownload();

    private static string addressOf(string avatarStr) => $"{AWS3Manager.DefaultURLRoot}/{avatarStr}";

    private void handleLocalAvatar(string name)
    {
        if (Game.loadAssetS<Picture>("Assets/Update/Game/Common/Textures/" + name, "common") is { } picture)
            show(picture);
    }

    private void handleHttpAvatar(string url)
    {
        if (dic.TryGetValue(url, out var known))
        {
            show(known);
            return;
        }
        var running = download = new CancellationTokenSource();
        PictureDownload.Start(url, picture =>
        {
            download = null;
            if (picture is null)
                handleLocalAvatar(Unknown);
            else
                show(dic[url] = cutOut(picture));
        }, this, running.Token);
        After(LongestDownload, () =>
        {
            if (download != running)
                return;
            stopDownload();
            handleLocalAvatar(Unknown);
        }).IsUnscaled = true;
    }

    /// <summary>Faces stand in round frames, and a photo can have any shape.</summary>
    private static Picture cutOut(Picture photo)
    {
        using var pixels = photo.ToBitmap();
        using var image = SKImage.FromBitmap(pixels);
        using var face = new SKBitmap(Side, Side);
        using var canvas = new SKCanvas(face);
        canvas.Clear();
        using var round = new SKRoundRect(SKRect.Create(Side, Side), Side / 2f);
        canvas.ClipRoundRect(round, antialias: true);
        var scale = Side / (float)Math.Min(image.Width, image.Height);
        var (width, height) = (scale * image.Width, scale * image.Height);
        canvas.DrawImage(image, SKRect.Create((Side - width) / 2, (Side - height) / 2, width, height),
            new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
        return new Picture(face);
    }

    private void stopDownload()
    {
        download?.Cancel();
        download = null;
    }

    private void show(Picture picture) => Get<Image>()!.Picture = picture;
}
