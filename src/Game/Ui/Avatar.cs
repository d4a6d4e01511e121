namespace LanternTiles;

/// <summary>The picture of a player: one that ships with the game, or one from the web.</summary>
public class Avatar : Behaviour
{
    private const string Unknown = "img_txwh.png";
    private const float LongestDownload = 3;

    /// <summary>What was downloaded since the program started, by address.</summary>
    private static readonly Dictionary<string, Picture> dic = [];

    /// <summary>Shows who plays here.</summary>
    public bool showsPlayer;

    private CancellationTokenSource? download;

    /// <param name="avatarStr">"tx…" is a packaged picture, "https…" an address, "avatar…" a path in the content storage.</param>
    public void setAvatar(string avatarStr)
    {
        if (avatarStr.StartsWith("tx"))
            handleLocalAvatar(avatarStr);
        else if (avatarStr.StartsWith("https"))
            handleHttpAvatar(avatarStr);
        else if (avatarStr.StartsWith("avatar"))
        {
            handleLocalAvatar(Unknown);
            handleHttpAvatar($"{AWS3Manager.DefaultURLRoot}/{avatarStr}");
        }
    }

    protected override void Started()
    {
        if (showsPlayer)
            setAvatar(Game.getInstance().player.getAvatar());
    }

    protected override void Destroyed() => stopDownload();

    private void handleLocalAvatar(string name)
    {
        stopDownload();
        if (Game.loadAssetS<Picture>("Assets/Update/Game/Common/Textures/" + name, "common") is { } picture)
            show(picture);
    }

    private void handleHttpAvatar(string url)
    {
        stopDownload();
        if (dic.TryGetValue(url, out var known))
        {
            show(known);
            return;
        }
        var running = download = new CancellationTokenSource();
        PictureDownload.Start(url, picture =>
        {
            if (picture is null)
                handleLocalAvatar(Unknown);
            else
                show(dic[url] = picture);
        }, this, running.Token);
        After(LongestDownload, () =>
        {
            if (download == running && !dic.ContainsKey(url))
                handleLocalAvatar(Unknown);
        });
    }

    /// <summary>Else it would show the face of someone who is no longer meant.</summary>
    private void stopDownload()
    {
        download?.Cancel();
        download = null;
    }

    private void show(Picture picture) => Get<Image>()!.Picture = picture;
}
