namespace LanternTiles;

/// <summary>The social account that the player has connected.</summary>
public class FaceBookManager
{
    public static FaceBookManager Instance { get; } = new(); // TODO: a surviving behaviour of the scene "Logo"

    /// <summary>There is a service to log in to.</summary>
    public static bool IsAvailable => false; // TODO

    /// <summary>An account was connected on this device.</summary>
    public bool isUserIdStorage;
    public string userId = "";

    /// <summary>Empty without an account.</summary>
    public string userName = "", headUrl = "";

    /// <summary>Logs the player in; FACEBOOK_LOGIN_FINISED tells that it is done.</summary>
    /// <param name="failCb">Called, in a later frame, when it could not be done or the player didn't want to.</param>
    public void login(Action? failCb) // TODO: asks the service
    {
        if (failCb is not null)
            MainThread.Post(failCb);
    }

    /// <summary>
    /// Gives what proves to other services who the player is, renewed in time; empty without a login. It answers in a
    /// later frame, on the main thread.
    /// </summary>
    public void getIdentityToken(Action<string> answer) => MainThread.Post(() => answer("")); // TODO: asks the service
}
