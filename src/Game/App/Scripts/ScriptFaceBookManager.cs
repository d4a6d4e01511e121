using Lua;

namespace LanternTiles;

[LuaObject]
public sealed partial class ScriptFaceBookManager
{
    private static FaceBookManager Manager => FaceBookManager.Instance;

    /// <summary>There is a service to log in to.</summary>
    [LuaMember("isAvailable")]
    public static bool IsAvailable() => FaceBookManager.IsAvailable;

    /// <summary>The player has logged in, today or before.</summary>
    [LuaMember("isConnected")]
    public static bool IsConnected() => Manager.isLogin || Manager.isUserIdStorage;

    [LuaMember("getUserName")]
    public static string GetUserName() => Manager.userName;

    /// <summary>FACEBOOK_LOGIN_FINISED tells that it is done.</summary>
    [LuaMember("login")]
    public static void Login() => Manager.login(null);

    /// <summary>Gets the copy of the profile that belongs to the account.</summary>
    [LuaMember("loginToCloud")]
    public static void LoginToCloud() => CloudStorage.Instance.httpLogin(CloudStorage.Platform.Facebook, Manager.userId);
}
