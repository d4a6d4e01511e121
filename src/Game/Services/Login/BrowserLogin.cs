using System.Buffers.Text;
using System.Text.Json.Nodes;
using Duende.IdentityModel.Client;
using Duende.IdentityModel.OidcClient;
using Duende.IdentityModel.OidcClient.Results;

namespace LanternTiles;

/// <summary>
/// Logs in with any OpenID Connect provider, in the system's browser: the game never sees a password. Tokens travel only
/// by https or within this machine, and none goes to the log.
/// </summary>
/// <param name="provider">The provider's address.</param>
/// <param name="client">What he calls this game.</param>
/// <param name="secret">Some providers want one of each program, empty for the others.</param>
/// <param name="scope">What is asked of the provider.</param>
public sealed class BrowserLogin(string provider, string client, string secret, string scope) : ILoginService
{
    public const string DefaultScope = "openid profile offline_access";

    /// <summary>For each question to the provider.</summary>
    private static readonly TimeSpan patience = TimeSpan.FromSeconds(10);

    /// <summary>Providers that keep to the standard let a login be renewed only when the player has agreed to it.</summary>
    private static readonly Parameters withConsent = new() { { "prompt", "consent" } };

    private readonly LoginSecret kept = new(provider, client);

    /// <summary>Renews the login; empty when nobody has logged in.</summary>
    private string renewal = "";
    private bool isKept;
    private CancellationTokenSource waiting = new();

    public void Login(Action opened, Action<LoginReply> answer)
    {
        waiting.Cancel();
        waiting = new();
        var cancel = waiting.Token;
        var page = LoginPage.Read();
        Answer(() => AskPlayer(page, opened, cancel), answer, cancel);
    }

    public void Cancel() => waiting.Cancel();

    public void Renew(Action<LoginReply> answer) => Answer(Renew, answer);

    private static void Answer(Func<Task<LoginReply>> ask, Action<LoginReply> answer, CancellationToken cancel = default) => Task.Run(async () =>
    {
        LoginReply reply;
        try
        {
            reply = await ask();
        }
        catch (OperationCanceledException) when (cancel.IsCancellationRequested)
        {
            reply = new(LoginResult.Cancelled);
        }
        catch (Exception error) // its message could hold an address with a token
        {
            reply = Fail(error.GetType().Name);
        }
        MainThread.Post(() => answer(reply));
    });

    /// <summary>The provider sends the browser back to an address of this machine, with a word that only he gives.</summary>
    private async Task<LoginReply> AskPlayer(LoginPage page, Action opened, CancellationToken cancel)
    {
        using var door = new LoginDoor();
        var oidc = MakeClient(door.Address);
        var state = await oidc.PrepareLoginAsync(scope.Split(' ').Contains("offline_access") ? withConsent : null, cancel);
        if (state.IsError)
            return Fail(state.Error);
        if (!await Show(state.StartUrl, opened))
            return Fail("no browser can be started");

        var visit = await door.Hear(state.State, cancel);
        var reply = await Finish(oidc, visit.Query, state);
        await visit.Answer("200 OK", page.Write(reply.Result == LoginResult.Success));
        return reply;
    }

    /// <returns>A browser was started.</returns>
    private static Task<bool> Show(string page, Action opened)
    {
        var isShown = new TaskCompletionSource<bool>(TaskCreationOptions.RunContinuationsAsynchronously);
        MainThread.Post(() =>
        {
            var hasBrowser = Browser.Open(page);
            if (hasBrowser)
                opened();
            isShown.SetResult(hasBrowser);
        });
        return isShown.Task;
    }

    private async Task<LoginReply> Finish(OidcClient oidc, string query, AuthorizeState state)
    {
        var result = await oidc.ProcessResponseAsync(query, state);
        if (result.Error == "access_denied")
        {
            Log.Warning($"The provider has refused a login: {result.ErrorDescription}"); // the player has said no, or may not come in
            return new(LoginResult.Cancelled);
        }
        return result.IsError ? Fail(result.Error) : await Take(oidc, result.IdentityToken, result.AccessToken, result.RefreshToken);
    }

    private async Task<LoginReply> Renew()
    {
        if (renewal == "")
            (renewal, isKept) = (kept.Read(), true);
        if (renewal == "")
            return new(LoginResult.Refused);
        var oidc = MakeClient("");
        var result = await oidc.RefreshTokenAsync(renewal);
        if (result.Error == "invalid_grant")
        {
            Keep("");
            return new(LoginResult.Refused);
        }
        return result.IsError ? Fail(result.Error) : await Take(oidc, result.IdentityToken, result.AccessToken, result.RefreshToken);
    }

    /// <param name="next">The token that renews the login the next time; none when the one before still does.</param>
    private async Task<LoginReply> Take(OidcClient oidc, string? identityToken, string accessToken, string? next)
    {
        if (!string.IsNullOrEmpty(next) && next != renewal)
            Keep(next);
        if (string.IsNullOrEmpty(identityToken))
            return new(LoginResult.Refused); // some providers give an identity token only when the player himself logs in

        var received = Time.UtcNow;
        var claims = JsonNode.Parse(Base64Url.DecodeFromChars(identityToken.Split('.')[1]))!;
        var userId = claims["sub"]!.ToString();
        var (name, picture) = (claims["name"]?.ToString(), claims["picture"]?.ToString());
        if (name is null || picture is null)
        {
            var more = await oidc.GetUserInfoAsync(accessToken);
            if (more.IsError)
                Util.Log($"facebook getUserInfo failed: {more.Error}", LogLevel.Error);
            else if (more.Claims.Any(claim => claim.Type == "sub" && claim.Value == userId))
                (name, picture) = (name ?? Find(more, "name"), picture ?? Find(more, "picture"));
        }
        var end = ReadDate("exp")!.Value;
        if (ReadDate("iat") is { } start)
            end = received + (end - start); // the clock of this computer can be hours off
        return new(LoginResult.Success, new(userId, name ?? "", picture ?? "", identityToken, received, end, isKept));

        DateTime? ReadDate(string name) => claims[name] is { } date ? DateTime.UnixEpoch.AddSeconds(date.GetValue<double>()) : null;

        static string? Find(UserInfoResult info, string type) => info.Claims.FirstOrDefault(claim => claim.Type == type)?.Value;
    }

    private void Keep(string text)
    {
        renewal = text;
        isKept = kept.Write(text);
    }

    private OidcClient MakeClient(string address) => new(new OidcClientOptions
    {
        Authority = provider,
        ClientId = client,
        ClientSecret = secret == "" ? null : secret,
        Scope = scope,
        RedirectUri = address,
        LoadProfile = false,
        BackchannelTimeout = patience,
        BackchannelHandler = new RefusalReader(),
        // All addresses of a provider must have https, but some providers have them on several hosts.
        Policy = new Policy { Discovery = new DiscoveryPolicy { ValidateEndpoints = false } },
    });

    private static LoginReply Fail(string error)
    {
        ServiceSettings.Fail(FaceBookManager.SETTING, error);
        return new(LoginResult.Error);
    }
}
