using System.Buffers.Text;
using System.Collections.Concurrent;
using System.Net;
using System.Net.Sockets;
using System.Security.Cryptography;
using System.Text;
using System.Text.Json.Nodes;

namespace LanternTiles.Tests;

/// <summary>
/// A small OpenID Connect provider on this machine. Whoever visits it is logged in as <see cref="Player"/> at once. A login can
/// be renewed only when the player was asked for that, and what renews it counts only once.
/// </summary>
internal sealed class LoginProvider : IDisposable
{
    private readonly HttpListener listener = new();
    private readonly ConcurrentDictionary<string, JsonObject> codes = [], renewals = [];
    private readonly ConcurrentDictionary<string, string> proofs = [];

    public LoginProvider()
    {
        using (var free = new TcpListener(IPAddress.Loopback, 0))
        {
            free.Start();
            Address = $"http://{free.LocalEndpoint}";
        }
        listener.Prefixes.Add(Address + "/");
        listener.Start();
        _ = Serve();
    }

    public string Address { get; }

    /// <summary>What the next login tells of the player: "sub", "name", "picture".</summary>
    public JsonObject Player { get; set; } = new() { ["sub"] = "hazel-7", ["name"] = "Hazel", ["picture"] = "https://pictures.test/hazel.png" };

    /// <summary>The provider's clock. An identity token lasts for an hour.</summary>
    public Func<DateTime> Now { get; set; } = () => Time.UtcNow;

    /// <summary>Why nobody may log in.</summary>
    public string? Refusal { get; set; }

    /// <summary>Where tokens are to be had, when that is not here.</summary>
    public string? TokenAddress { get; set; }

    /// <summary>Paths in the order in which they were asked for.</summary>
    public ConcurrentQueue<string> Asked { get; } = [];

    /// <summary>The user that an identity token was given to; null for one that never was.</summary>
    public string? WhoHas(string identityToken) => proofs.GetValueOrDefault(identityToken);

    /// <summary>No login can be renewed any more.</summary>
    public void EndLogins() => renewals.Clear();

    public void Dispose() => listener.Close();

    private async Task Serve()
    {
        while (listener.IsListening)
        {
            var visit = await listener.GetContextAsync();
            var path = visit.Request.Url!.AbsolutePath;
            Asked.Enqueue(path);
            var reply = path switch
            {
                "/.well-known/openid-configuration" => Describe(),
                "/keys" => new() { ["keys"] = new JsonArray() },
                "/login" => LogIn(visit),
                "/token" => GiveTokens(new StreamReader(visit.Request.InputStream).ReadToEnd()),
                "/me" => Player.DeepClone().AsObject(),
                _ => new() { ["error"] = "not_found" },
            };
            if (reply.ContainsKey("error"))
                visit.Response.StatusCode = 400;
            visit.Response.ContentType = "application/json";
            visit.Response.Close(Encoding.UTF8.GetBytes(reply.ToJsonString()), willBlock: true);
        }
    }

    private JsonObject Describe() => new()
    {
        ["issuer"] = Address,
        ["authorization_endpoint"] = Address + "/login",
        ["token_endpoint"] = TokenAddress ?? Address + "/token",
        ["userinfo_endpoint"] = Address + "/me",
        ["jwks_uri"] = Address + "/keys",
    };

    private JsonObject LogIn(HttpListenerContext visit)
    {
        var query = visit.Request.QueryString;
        var code = Draw();
        var renews = query["scope"]!.Split(' ').Contains("offline_access") && query["prompt"] == "consent";
        codes[code] = new() { ["challenge"] = query["code_challenge"], ["user"] = Player.DeepClone(), ["renews"] = renews };
        var answer = Refusal is null ? $"code={code}" : $"error=access_denied&error_description={Uri.EscapeDataString(Refusal)}";
        visit.Response.Redirect($"{query["redirect_uri"]}?{answer}&state={query["state"]}");
        return [];
    }

    private JsonObject GiveTokens(string body)
    {
        var form = body.Split('&').Select(pair => pair.Split('=')).ToDictionary(pair => pair[0], pair => Uri.UnescapeDataString(pair[1]));
        var isKnown = form["grant_type"] == "refresh_token"
            ? renewals.TryRemove(form["refresh_token"], out var login)
            : codes.TryRemove(form["code"], out login)
                && login["challenge"]!.ToString() == Base64Url.EncodeToString(SHA256.HashData(Encoding.ASCII.GetBytes(form["code_verifier"])));
        if (!isKnown)
            return new() { ["error"] = "invalid_grant", ["error_description"] = "This login is over" };

        var tokens = new JsonObject
        {
            ["token_type"] = "Bearer",
            ["access_token"] = Draw(),
            ["expires_in"] = 3600,
            ["id_token"] = Prove(login!["user"]!["sub"]!.ToString(), form["client_id"]),
        };
        if (login["renews"]!.GetValue<bool>())
        {
            var renewal = Draw();
            renewals[renewal] = login;
            tokens["refresh_token"] = renewal;
        }
        return tokens;
    }

    private string Prove(string user, string client)
    {
        var claims = new JsonObject
        {
            ["iss"] = Address,
            ["aud"] = client,
            ["sub"] = user,
            ["iat"] = new DateTimeOffset(Now()).ToUnixTimeSeconds() + 0.5, // some providers give fractions
            ["exp"] = new DateTimeOffset(Now()).AddHours(1).ToUnixTimeSeconds(),
        };
        var token = $"{Encode("""{"alg":"RS256"}""")}.{Encode(claims.ToJsonString())}.{Draw()}";
        proofs[token] = user;
        return token;
    }

    private static string Encode(string text) => Base64Url.EncodeToString(Encoding.UTF8.GetBytes(text));

    private static string Draw() => Guid.NewGuid().ToString("N");
}
