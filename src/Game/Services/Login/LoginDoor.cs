using System.Net;
using System.Net.Sockets;
using System.Text;
using System.Web;

namespace LanternTiles;

/// <summary>
/// Where the player's browser comes back to: a port of this machine that hears one short GET at a time. A plain socket needs no
/// rights and no service of the system.
/// </summary>
internal sealed class LoginDoor : IDisposable
{
    private const int LongestRequest = 32 * 1024;

    /// <summary>For one caller. Browsers also open connections that they never use, and the next caller waits behind them.</summary>
    private static readonly TimeSpan patience = TimeSpan.FromSeconds(2);

    private readonly TcpListener listener = new(IPAddress.Loopback, 0);

    public LoginDoor() => listener.Start();

    public string Address => $"http://{listener.LocalEndpoint}/";

    public void Dispose() => listener.Dispose();

    /// <summary>
    /// Waits for the caller who knows the state, a word made for this one login. Any program on this machine can call: all others
    /// are sent away.
    /// </summary>
    public async Task<LoginVisit> Hear(string state, CancellationToken cancel)
    {
        while (true)
        {
            var caller = await listener.AcceptTcpClientAsync(cancel);
            var visit = new LoginVisit(caller, await ReadQuery(caller.GetStream(), cancel));
            if (HttpUtility.ParseQueryString(visit.Query)["state"] == state)
                return visit;
            await visit.Answer("404 Not Found", "");
        }
    }

    /// <summary>What follows the address in a whole request; else nothing.</summary>
    private static async Task<string> ReadQuery(NetworkStream stream, CancellationToken cancel)
    {
        using var limit = CancellationTokenSource.CreateLinkedTokenSource(cancel);
        limit.CancelAfter(patience);
        var request = new byte[LongestRequest];
        var length = 0;
        try
        {
            while (request.AsSpan(0, length).IndexOf("\r\n\r\n"u8) < 0)
            {
                var count = await stream.ReadAsync(request.AsMemory(length), limit.Token);
                if (count == 0) // the caller has hung up, or his request is longer than any browser's
                    return "";
                length += count;
            }
        }
        catch (Exception error) when (error is IOException or OperationCanceledException)
        {
            return "";
        }
        var line = Encoding.ASCII.GetString(request, 0, request.AsSpan().IndexOf((byte)'\r')).Split(' ');
        return line is ["GET", var address, _] && address.StartsWith("/?", StringComparison.Ordinal) ? address[1..] : "";
    }
}

/// <param name="caller">Waits for one answer.</param>
/// <param name="query">Begins with its question mark; empty when nothing was asked that makes sense.</param>
internal sealed class LoginVisit(TcpClient caller, string query)
{
    private static readonly TimeSpan patience = TimeSpan.FromSeconds(2);

    public string Query => query;

    public async Task Answer(string status, string page)
    {
        var body = Encoding.UTF8.GetBytes(page);
        var head = $"HTTP/1.1 {status}\r\nContent-Type: text/html; charset=utf-8\r\nContent-Length: {body.Length}\r\nCache-Control: no-store\r\nConnection: close\r\n\r\n";
        using (caller)
        {
            try
            {
                using var limit = new CancellationTokenSource(patience);
                await caller.GetStream().WriteAsync((byte[])[.. Encoding.ASCII.GetBytes(head), .. body], limit.Token);
            }
            catch (Exception error) when (error is IOException or OperationCanceledException)
            {
                // The browser has been closed already; the login counts all the same.
            }
        }
    }
}
