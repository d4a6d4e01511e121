namespace LanternTiles;

/// <summary>Somebody who has logged in.</summary>
/// <param name="UserId">What the service calls him, for ever.</param>
/// <param name="Name">Empty when it isn't known.</param>
/// <param name="Picture">The address of his picture, empty when it isn't known.</param>
/// <param name="IdentityToken">Proves to other services who he is.</param>
/// <param name="TokenStart">When it came.</param>
/// <param name="TokenEnd">From then on it proves nothing.</param>
/// <param name="IsKept">The login can be renewed at the next start.</param>
public sealed record Account(string UserId, string Name, string Picture, string IdentityToken, DateTime TokenStart, DateTime TokenEnd, bool IsKept);

public enum LoginResult
{
    Success,

    /// <summary>The player didn't want to.</summary>
    Cancelled,

    /// <summary>The login has ended, or never was: only the player can begin a new one.</summary>
    Refused,

    /// <summary>The service can't be reached, or answers nonsense.</summary>
    Error,
}

/// <param name="Account">Only after a success.</param>
public sealed record LoginReply(LoginResult Result, Account? Account = null);

/// <summary>Knows who the player is. It gives one reply to each call, on the main thread in a later frame.</summary>
public interface ILoginService
{
    /// <summary>Lets the player log in, which takes as long as he likes.</summary>
    /// <param name="opened">Called when he sees the page where he logs in.</param>
    void Login(Action opened, Action<LoginReply> answer);

    /// <summary>Ends the login that waits for the player.</summary>
    void Cancel();

    /// <summary>Goes on with the latest login without asking the player.</summary>
    void Renew(Action<LoginReply> answer);
}

/// <summary>There is nobody to log in with.</summary>
public sealed class NoLogin : ILoginService
{
    public void Login(Action opened, Action<LoginReply> answer) => MainThread.Post(() => answer(new(LoginResult.Error)));
    public void Cancel() { }
    public void Renew(Action<LoginReply> answer) => MainThread.Post(() => answer(new(LoginResult.Refused)));
}
