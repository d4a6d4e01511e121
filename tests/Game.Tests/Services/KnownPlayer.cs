namespace LanternTiles.Tests;

/// <summary>A login that needs no provider.</summary>
internal sealed class KnownPlayer(string token, string user = "") : ILoginService
{
    /// <summary>From then on the login is renewed before each request.</summary>
    public DateTime TokenEnd { get; init; } = DateTime.MaxValue;

    public void Login(Action opened, Action<LoginReply> answer) => Renew(answer);
    public void Cancel() { }
    public void Renew(Action<LoginReply> answer) => MainThread.Post(() =>
        answer(new(LoginResult.Success, new(user, "", "", token, default, TokenEnd, IsKept: user != ""))));
}
