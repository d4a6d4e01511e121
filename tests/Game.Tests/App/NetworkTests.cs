/*
 * Sends real requests through NetworkManager to a small HTTP server in the same process and looks
 * at what comes back. Serve answers in the background, while WaitForReply runs frames until a
 * reply has reached the list, by event or by callback. The constructor registers the listener and
 * starts the server before a test sends anything, and Dispose undoes both. The last test needs no
 * server: it checks which address IPConfig prefers.
 */
using System.Net;
using System.Net.Sockets;
using System.Text.Json.Nodes;

namespace LanternTiles.Tests;

/// <summary>
/// Tests of one collection don't run at the same time, which matters because the event manager, the
/// loop and the log are shared.
/// </summary>
[Collection("Game")]
public sealed class NetworkTests : IDisposable
{
    private readonly Node node = new("NetworkManager");
    private readonly NetworkManager network;
    private readonly HttpListener server = new();
    private readonly string address;
    private readonly List<NetworkManager.HttpRespData> replies = [];

    public NetworkTests()
    {
        network = node.Add<NetworkManager>();
        EventManager.GetInstance().AddEventListener<NetworkManager.HttpRespData>(EventConfig.HTTP.HTTP_SYSTEM_TIME, this, resp => replies.Add(resp!));
        address = $"http://localhost:{FreePort()}/";
        server.Prefixes.Add(address);
        server.Start();
        _ = Serve();
    }

    public void Dispose()
    {
        EventManager.GetInstance().RemoveEventListener(this);
        server.Close();
        node.Destroy();
    }

    /// <summary>
    /// Port 0 lets the system pick a free port; the probe releases it on return, so that the server
    /// can take it.
    /// </summary>
    internal static int FreePort()
    {
        using var probe = new TcpListener(IPAddress.Loopback, 0);
        probe.Start();
        return ((IPEndPoint)probe.LocalEndpoint).Port;
    }

    /// <summary>Answers with the status that the path names, and with what it was sent.</summary>
    private async Task Serve()
    {
        // The loop ends when Dispose closes the server and the pending wait throws; the task is
        // discarded, so that doesn't reach a test.
        while (true)
        {
            var context = await server.GetContextAsync();
            var sent = await new StreamReader(context.Request.InputStream).ReadToEndAsync();
            // The path without its slash is the status: "/404" answers with 404.
            context.Response.StatusCode = int.Parse(context.Request.Url!.AbsolutePath[1..]);
            context.Response.OutputStream.Write(System.Text.Encoding.UTF8.GetBytes($"{context.Request.HttpMethod} {sent}"));
            context.Response.Close();
        }
    }

    private void WaitForReply()
    {
        // Waits at most about five seconds of real time, 500 times 10 ms. Frames have to run
        // meanwhile, because replies are handed over in them.
        for (var i = 0; i < 500 && replies.Count == 0; i++)
        {
            Thread.Sleep(10);
            Loop.BeginFrame(0.5f);
            Loop.EndFrame();
        }
        Assert.Single(replies);
    }

    /// <summary>
    /// The server sends a body with 201 and 404 as well, yet the reply must have no text then. The
    /// "ä" shows that the body travels as UTF-8.
    /// </summary>
    [Theory]
    [InlineData("200", true, "POST version=1&name=ä")]
    [InlineData("201", false, "")]
    [InlineData("404", false, "")]
    public void A_request_succeeds_only_with_status_200(string path, bool isSuccess, string text)
    {
        network.HttpsPostAsyn(address + path, "HTTP_SYSTEM_TIME", "version=1&name=ä");
        // No frame has run yet, so nothing may have arrived, however quick the server is.
        Assert.Empty(replies);
        WaitForReply();
        Assert.Equal((isSuccess, text, "version=1&name=ä"), (replies[0].isSuccess, replies[0].text, replies[0].strPostData));
    }

    [Theory]
    [InlineData("")]
    [InlineData("http://localhost:1/nobody")]
    public void An_empty_or_dead_address_fails_at_once(string url)
    {
        var watch = System.Diagnostics.Stopwatch.StartNew();
        network.HttpsGetAsyn(url, "HTTP_SYSTEM_TIME", "");
        WaitForReply();
        Assert.False(replies[0].isSuccess);
        // Staying below the timeout proves that the failure was noticed and not merely waited out.
        Assert.True(watch.ElapsedMilliseconds < NetworkManager.CONNECT_TIMEOUT);
    }

    [Fact]
    public void A_callback_runs_in_a_later_frame()
    {
        network.HttpsGetAsyn(address + "200", "", replies.Add);
        WaitForReply();
        Assert.Equal("GET ", replies[0].text);
    }

    [Fact]
    public void The_log_names_neither_query_nor_body()
    {
        var logged = new List<string>();
        void Note(LogEntry entry) => logged.Add(entry.Message);
        // Output has to be on for the messages to be written. Switch and event are static, so both
        // are put back even when an assertion fails.
        Util.isLogOutput = 1;
        Log.Written += Note;
        try
        {
            network.HttpsPostAsyn(address + "404?id=secret", "HTTP_SYSTEM_TIME", "data=secret");
            WaitForReply();
        }
        finally
        {
            Log.Written -= Note;
            Util.isLogOutput = 0;
        }
        // An empty log would pass the next check without proving anything.
        Assert.NotEmpty(logged);
        Assert.DoesNotContain(logged, line => line.Contains("secret"));
    }

    [Fact]
    public void A_remote_address_goes_before_the_packaged_one()
    {
        IPConfig.InitConfig(new JsonObject { ["One"] = "http://a", ["Two"] = "http://b" });
        // The number 5 is no address, so "Two" keeps its packaged value.
        IPConfig.LoadConfig(new JsonObject { ["One"] = "http://new", ["Two"] = 5 });
        Assert.Equal(("http://new", "http://b", ""), (IPConfig.GetString("One"), IPConfig.GetString("Two"), IPConfig.GetString("Three")));
        // The packaged address at the start of the URL is exchanged for the remote one, and the
        // rest stays.
        Assert.Equal("http://new/x", IPConfig.ReplaceString("http://a/x", "One"));
    }
}
