/*
 * Speaks just enough HTTP over a loopback TCP listener to let a profile be fetched and uploaded.
 * Serve takes one connection at a time, the first Answer parses its single request, and the second
 * checks the token and passes the request to Tell or Store. The copies live in memory apart from
 * the listener, so they outlast its death, and Start can be called again to serve them at the same
 * address.
 */
using System.Collections.Concurrent;
using System.Net;
using System.Net.Sockets;
using System.Text;
using System.Text.Json.Nodes;
using System.Web;

namespace LanternTiles.Tests;

/// <summary>A small server that keeps the copies of profiles, each for its owner alone.</summary>
internal sealed class ProfileServer : IDisposable
{
    /// <summary>
    /// Chosen once and kept, so that Address stays valid when the server is started again.
    /// </summary>
    private readonly int port = NetworkTests.FreePort();
    private readonly ConcurrentDictionary<string, ConcurrentDictionary<string, string>> copies = [];
    private TcpListener listener = null!;

    public ProfileServer() => Start();

    public string Address => $"http://localhost:{port}";

    /// <summary>Tells whose token it is; null for one that proves nothing.</summary>
    public Func<string, string?> OwnerOf { get; init; } = token => token.StartsWith("token of ") ? token[9..] : null;

    /// <summary>The bodies of the uploads that were stored, in their order.</summary>
    public ConcurrentQueue<string> Uploads { get; } = [];

    /// <summary>The server is killed while the next upload arrives.</summary>
    public bool DiesWithinUpload { get; set; }

    /// <summary>The copy of an account; empty when there is none.</summary>
    public ConcurrentDictionary<string, string> this[string account] => copies.GetValueOrDefault(account, []);

    /// <summary>No account has a copy any more.</summary>
    public void Forget() => copies.Clear();

    public void Start()
    {
        listener = new TcpListener(IPAddress.Loopback, port);
        listener.Start();
        _ = Serve(listener);
    }

    public void Dispose() => listener.Dispose();

    /// <summary>
    /// Works on the listener it was given, not on the field, so a later Start does not hand this
    /// loop the new one. Disposing the listener makes the accept throw, which ends the loop; nobody
    /// awaits the task.
    /// </summary>
    private async Task Serve(TcpListener running)
    {
        while (true)
        {
            using var client = await running.AcceptTcpClientAsync();
            Answer(client.GetStream());
        }
    }

    private void Answer(NetworkStream stream)
    {
        // Latin1 makes one char of each byte, so Content-Length, which counts bytes, can be used
        // as a number of chars. The body is turned back into bytes and read as UTF-8 afterwards:
        // "é" comes as two chars and ends as one.
        using var reader = new StreamReader(stream, Encoding.Latin1);
        var url = new Uri(Address + reader.ReadLine()!.Split(' ')[1]);
        var headers = new Dictionary<string, string>(StringComparer.OrdinalIgnoreCase);
        while (reader.ReadLine() is { Length: > 0 } line)
            headers[line.Split(": ")[0]] = line.Split(": ")[1];
        // Leaves before the body is read: nothing is stored and the client gets no reply. The flag
        // is cleared, so the server survives uploads after the next Start.
        if (DiesWithinUpload && url.AbsolutePath == "/setUserInfo")
        {
            listener.Dispose();
            DiesWithinUpload = false;
            return;
        }
        var bytes = new char[int.Parse(headers["Content-Length"])];
        reader.ReadBlock(bytes);
        var body = Encoding.UTF8.GetString(Encoding.Latin1.GetBytes(bytes));

        var reply = Answer(url, headers.GetValueOrDefault("Authorization", "").Replace("Bearer ", ""), body);
        // Null becomes 403, while the empty string that Store returns is a 200 without a body.
        var text = Encoding.UTF8.GetBytes(reply ?? "");
        stream.Write(Encoding.ASCII.GetBytes($"HTTP/1.1 {(reply is null ? "403 Forbidden" : "200 OK")}\r\nContent-Length: {text.Length}\r\nConnection: close\r\n\r\n"));
        stream.Write(text);
    }

    /// <returns>Null for strangers.</returns>
    private string? Answer(Uri url, string token, string body)
    {
        // The account comes from the token, and the query must name the same one: login by uuid,
        // upload by id. Another account or an unknown path gives null.
        var query = HttpUtility.ParseQueryString(url.Query);
        return OwnerOf(token) is not { } account ? null : url.AbsolutePath switch
        {
            "/login" when query["uuid"] == account => Tell(account),
            "/setUserInfo" when query["id"] == IdOf(account) => Store(account, body),
            _ => null,
        };
    }

    private static string IdOf(string account) => "id of " + account;

    private string Tell(string account)
    {
        // Reading through the indexer adds no copy for an unknown account, so isNew stays true
        // until the first upload.
        var user = new JsonObject(this[account].Select(pair => KeyValuePair.Create(pair.Key, (JsonNode?)pair.Value)))
        {
            ["id"] = IdOf(account), ["isNew"] = !copies.ContainsKey(account),
        };
        return new JsonObject { ["userInfo"] = user }.ToJsonString();
    }

    /// <summary>
    /// Merges the upload into the copy: keys that the body leaves out keep their old values.
    /// </summary>
    private string Store(string account, string body)
    {
        var pairs = HttpUtility.ParseQueryString(body);
        var copy = copies.GetOrAdd(account, _ => []);
        foreach (var key in pairs.AllKeys.OfType<string>())
            copy[key] = pairs[key]!;
        // Queued after the copy has changed, so whoever sees the upload here also finds its
        // values.
        Uploads.Enqueue(body);
        return "";
    }
}
