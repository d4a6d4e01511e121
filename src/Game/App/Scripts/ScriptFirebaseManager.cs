using Lua;

namespace LanternTiles;

[LuaObject]
public sealed partial class ScriptFirebaseManager
{
    [LuaMember("getConfigValue")]
    public static string GetConfigValue(string key, string defaultValue) => FirebaseManager.getConfigValue(key, defaultValue);

    /// <param name="saveFileName">Where <see cref="ScriptAWS3Manager"/> lets downloads go; empty when the text isn't kept.</param>
    /// <param name="cb">Gets the name, whether it was a success, and the text.</param>
    /// <param name="progressCb">Gets the name, the bytes that have arrived, and all bytes.</param>
    [LuaMember("downloadInLua")]
    public static void DownloadInLua(string fileName, string saveFileName, LuaFunction cb, LuaFunction? progressCb = null)
    {
        if (ScriptAWS3Manager.FindPlace(saveFileName) is not { } place)
        {
            ScriptAWS3Manager.Refuse(fileName, cb, saveFileName);
            return;
        }
        FirebaseManager.GetInstance()!.downloadInLua(fileName, place,
            (file, isSuccess, content) => ScriptHost.Call(cb, file, isSuccess, content),
            progressCb is null ? null : (name, current, total) => ScriptHost.Call(progressCb, name, current, total));
    }

    /// <summary>FIREBASE_AVATAR_DOWNLOAD_FINISHED tells that it is there; then Util.setAvatar shows it.</summary>
    [LuaMember("downloadAvatar")]
    public static void DownloadAvatar(int id, string avatarStr) => FirebaseManager.GetInstance()!.downloadAvatar(id, avatarStr);

    /// <summary>Tells analytics what a video has paid for: coins, and other items as "201,1|202,2".</summary>
    [LuaMember("LogAdsDoneEvent")]
    public static void LogAdsDoneEvent(string typ, string coin, string item) => FirebaseManager.LogAdsDoneEvent(Enum.Parse<EventVideoType>(typ), coin, item);
}
