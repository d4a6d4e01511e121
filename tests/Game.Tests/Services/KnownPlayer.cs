namespace LanternTiles.Tests;

/// <summary>A login that needs no provider.</summary>
internal sealed class KnownPlayer(string token, string user = "") : ILoginService
{
    public void Login(Action opened, Action<LoginReply> answer) => Renew(answer);
    public void Cancel() { }
    public void Renew(Action<LoginReply> answer) => MainThread.Post(() =>
        answer(new(LoginResult.Success, new(user, "", "", token, DateTime.MaxValue, IsKept: user != ""))));
}
