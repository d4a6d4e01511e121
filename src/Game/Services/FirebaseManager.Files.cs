using System.Text;
using static LanternTiles.EventConfig;

namespace LanternTiles;

// Files that scripts ask for: texts of their own, and the pictures of players.
public partial class FirebaseManager
{
    /// <summary>Seconds for a whole text.</summary>
    private const float timeoutSecs = 60;

    /// <summary>The pictures that are on their way, by the id of who asked.</summary>
    private readonly Dictionary<int, CancellationTokenSource> dicCancelTokenSource = [];

    public delegate void downloadedFinished(string file, bool isSuccess, string content);

    public delegate void downloadProgress(string name, long transferredBytes, long totalBytes);

    /// <summary>Gets a text. Each download ends with one report, in a later frame.</summary>
    /// <param name="saveFileName">Where to keep it; nowhere when empty.</param>
    public void downloadInLua(string fileName, string saveFileName, downloadedFinished? cb, downloadProgress? progressCb)
    {
        if (!bRemoteFinished) // its place may not be known yet
        {
            MainThread.Post(() => cb?.Invoke(fileName, false, ""));
            return;
        }
        var cancel = new CancellationTokenSource();
        var limit = After(timeoutSecs, () =>
        {
            Util.Log($"downLoadInLuaCo {timeoutSecs}s timeout begin to cancel");
            cancel.Cancel();
        });
        limit.IsUnscaled = true;
        Cloud.Download(FileBucket.Scripts, fileName, (current, total) => progressCb?.Invoke(fileName, current, total), cancel.Token, bytes =>
        {
            limit.Kill();
            var isSuccess = bytes is not null && (saveFileName == "" || Util.writeFileBytes(saveFileName, bytes));
            cb?.Invoke(fileName, isSuccess, isSuccess ? Encoding.UTF8.GetString(bytes!) : "");
        });
    }

    /// <summary>
    /// Gets a picture; FIREBASE_AVATAR_DOWNLOAD_FINISHED tells that it is there, and from then on an <see cref="Avatar"/>
    /// shows it at once.
    /// </summary>
    /// <param name="id">Who asks: his earlier download is given up.</param>
    /// <param name="avatarStr">"avatar…", its path.</param>
    public void downloadAvatar(int id, string avatarStr)
    {
        cancelAvatar(id);
        if (!bRemoteFinished)
            return;
        var cancel = dicCancelTokenSource[id] = new CancellationTokenSource();
        Cloud.Download(FileBucket.Avatars, avatarStr, null, cancel.Token, bytes =>
        {
            if (dicCancelTokenSource.GetValueOrDefault(id) != cancel)
                return;
            dicCancelTokenSource.Remove(id);
            if (bytes is null)
                return;
            Avatar.keep(avatarStr, bytes);
            var evt = new EvtFirebaseAvatarDone { id = id, data = bytes, avatarStr = avatarStr };
            EventManager.GetInstance().DispachEvent(GAME.FIREBASE_AVATAR_DOWNLOAD_FINISHED, evt);
            EventManager.GetInstance().DispachLuaEvent(GAME.FIREBASE_AVATAR_DOWNLOAD_FINISHED, Json.Write(new EvtFirebaseAvatarDone { id = id, avatarStr = avatarStr }));
        });
    }

    private void cancelAvatar(int id)
    {
        if (dicCancelTokenSource.Remove(id, out var running))
            running.Cancel();
    }
}
