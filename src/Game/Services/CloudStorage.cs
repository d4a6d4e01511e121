namespace LanternTiles;

/// <summary>The copy of the profile in the cloud.</summary>
public class CloudStorage
{
    public static CloudStorage Instance { get; } = new(); // TODO: a surviving behaviour of the scene "Logo"

    /// <summary>A login was accepted.</summary>
    public bool isLogin;

    /// <summary>Sends changed values; the reply comes under the event name, if any.</summary>
    public void setHttpUserInfo(IReadOnlyDictionary<string, string> values, string evtName) { } // TODO: post them
}
