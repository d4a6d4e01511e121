namespace LanternTiles;

/// <summary>The copy of the profile in the cloud.</summary>
public class CloudStorage
{
    public static CloudStorage Instance { get; } = new(); // TODO: a surviving behaviour of the scene "Logo"

    public enum Platform { NONE, Facebook, IOS }

    /// <summary>A login was accepted.</summary>
    public bool isLogin;

    /// <summary>What the cloud calls the player; empty before a login.</summary>
    public string cloudID = "";

    /// <summary>Gets the copy of an account's profile; HTTP_THIRD_LOGIN_FAILED tells that there is none to be had.</summary>
    public void httpLogin(Platform platform, string uuid) => // TODO: asks the service
        MainThread.Post(() => EventManager.GetInstance().DispachEvent(EventConfig.HTTP.HTTP_THIRD_LOGIN_FAILED));

    /// <summary>Sends changed values; the reply comes under the event name, if any.</summary>
    public void setHttpUserInfo(IReadOnlyDictionary<string, string> values, string evtName) { } // TODO: post them
}
