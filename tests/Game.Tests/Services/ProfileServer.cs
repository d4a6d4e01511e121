using System.Collections.Concurrent;
using System.Net;
using System.Text.Json.Nodes;
using System.Web;

namespace LanternTiles.Tests;

/// <summary>A small server that keeps the copies of profiles, each for its owner alone.</summary>
internal sealed class ProfileServer : IDisposable
{
    private readonly ConcurrentDictionary<string, ConcurrentDictionary<string, string>> copies = [];
    private HttpListener listener = new();

    public ProfileServer() => Start();

    public string Address { get; } = $"http://localhost:{NetworkTests.FreePort()}";

    /// <summary>Tells whose token it is; null for one that proves nothing.</summary>
    public Func<string, string?> OwnerOf { get; init; } = token => token.StartsWith("token of ") ? token[9..] : null;

    /// <summary>The bodies of the uploads that were stored, in their order.</summary>
    public ConcurrentQueue<string> Uploads { get; } = [];

    /// <summary>The server is killed while the next upload arrives.</summary>
    public bool DiesWithinUpload { get; set; }

    /// <summary>The copy of an account; empty when there is none.</summary>
    public IReadOnlyDictionary<string, string> this[string account] => copies.GetValueOrDefault(account, []);

    public void Start()
    {
        listener = new HttpListener { Prefixes = { Address + "/" } };
        listener.Start();
        _ = Serve(listener);
    }

    public void Dispose() => listener.Abort();

    private async Task Serve(HttpListener running)
    {
        while (running.IsListening)
            Answer(await running.GetContextAsync());
    }

    private void Answer(HttpListenerContext context)
    {
        var (request, response) = (context.Request, context.Response);
        var account = OwnerOf(request.Headers["Authorization"]?.Replace("Bearer ", "") ?? "");
        var reply = (request.HttpMethod, request.Url!.AbsolutePath) switch
        {
            _ when account is null => null,
            ("POST", "/login") when request.QueryString["uuid"] == account => Tell(account),
            ("POST", "/setUserInfo") when request.QueryString["id"] == IdOf(account) => Store(account, request),
            _ => null,
        };
        if (!listener.IsListening)
            return;
        response.StatusCode = reply is null ? 403 : 200;
        response.Close(System.Text.Encoding.UTF8.GetBytes(reply ?? ""), willBlock: true);
    }

    private static string IdOf(string account) => "id of " + account;

    private string Tell(string account)
    {
        var user = new JsonObject(this[account].Select(pair => KeyValuePair.Create(pair.Key, (JsonNode?)pair.Value)))
        {
            ["id"] = IdOf(account), ["isNew"] = !copies.ContainsKey(account),
        };
        return new JsonObject { ["userInfo"] = user }.ToJsonString();
    }

    /// <summary>All of it or nothing: half an upload would mix two games.</summary>
    private string? Store(string account, HttpListenerRequest request)
    {
        if (DiesWithinUpload)
        {
            request.InputStream.ReadByte();
            DiesWithinUpload = false;
            listener.Abort();
            return null;
        }
        var body = new StreamReader(request.InputStream).ReadToEnd();
        var pairs = HttpUtility.ParseQueryString(body);
        var copy = copies.GetOrAdd(account, _ => []);
        foreach (var key in pairs.AllKeys.OfType<string>())
            copy[key] = pairs[key]!;
        Uploads.Enqueue(body);
        return "";
    }
}
