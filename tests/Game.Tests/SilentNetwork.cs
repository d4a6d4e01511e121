/*
 * Lets tests run the game against services that hang instead of failing. The listener is started
 * but accepts no connection, so a request to it gets no reply, and SilentCloud drops the callbacks
 * it is given. Create it before the game starts its services; Dispose closes the listener but
 * leaves SilentCloud in place.
 */
using System.Net;
using System.Net.Sockets;
using System.Text.Json.Nodes;

namespace LanternTiles.Tests;

/// <summary>Every service takes what it is asked and never answers.</summary>
internal sealed class SilentNetwork : IDisposable
{
    private readonly TcpListener server = new(IPAddress.Loopback, 0);

    public SilentNetwork()
    {
        server.Start();
        // Port 0 lets the system pick a free port, which is known only after Start.
        IPConfig.LoadConfig(new JsonObject { ["TimeEx"] = $"http://{server.LocalEndpoint}/" });
        FirebaseManager.Cloud = new SilentCloud();
    }

    public void Dispose() => server.Dispose();
}

internal sealed class SilentCloud : ICloudBackend
{
    public void CheckDependencies(Action<string?> answer) { }
    public void SetDefaults(IReadOnlyDictionary<string, string> defaults, Action done) { }
    public void Fetch(Action<string?> answer) { }
    public void Activate(Action done) { }
    public string GetValue(string key) => "";
    public void Listen(Action registered, Action<string> received) { }
    public void SetTopic(string topic, bool isWanted, Action done) { }
    public void SignIn(Action<string?> answer) { }
    public void Download(string bucket, string path, Action<int, int>? progress, CancellationToken cancel, Action<byte[]?> answer) { }
}
