/*
 * Answers HTTP requests from a dictionary of files and can spoil its answers in several ways,
 * which is why it writes to bare TCP connections. The constructor starts Serve, which accepts
 * connections until Dispose and hands each to Answer on a task of its own. Answer notes the
 * request, picks the fault and sends header and body. Tests fill and read the collections from
 * another thread meanwhile, so these are concurrent ones.
 */
using System.Collections.Concurrent;
using System.Net;
using System.Net.Sockets;
using System.Text;

namespace LanternTiles.Tests;

/// <summary>A small web server on this machine.</summary>
internal sealed class ContentServer : IDisposable
{
    /// <summary>
    /// Port 0 lets the system choose a free port, so several servers can run side by side. Address
    /// tells which one it became.
    /// </summary>
    private readonly TcpListener listener = new(IPAddress.Loopback, 0);
    /// <summary>
    /// The silent faults leave their connections open; Dispose closes them through this bag.
    /// </summary>
    private readonly ConcurrentBag<TcpClient> clients = [];

    public enum Fault { None, SilentAtOnce, SilentWithin, Drips, Rests, HangsUp, AnnouncesTooMuch, SendsTooMuch }

    public ContentServer()
    {
        listener.Start();
        // Not awaited. Disposing of the listener makes the waiting accept throw, and that ends the
        // loop.
        _ = Serve();
    }

    /// <summary>By path: "/ANDROID/1.24.1/package/version.json".</summary>
    public ConcurrentDictionary<string, byte[]> Files { get; } = [];

    /// <summary>The paths in the order in which they were asked for.</summary>
    public ConcurrentQueue<string> Asked { get; } = [];

    /// <summary>The rest of each request, a byte a letter.</summary>
    public ConcurrentQueue<string> Requests { get; } = [];

    /// <summary>
    /// Read for each request, and again and again while an answer rests, so a change reaches an
    /// answer already under way.
    /// </summary>
    public Fault Behaviour { get; set; }

    /// <summary>Only paths with this text in them suffer from it.</summary>
    public string Faulty { get; set; } = "";

    public string Address => $"http://{listener.LocalEndpoint}";

    public void Dispose()
    {
        listener.Dispose();
        foreach (var client in clients)
            client.Dispose();
    }

    private async Task Serve()
    {
        while (true)
        {
            var client = await listener.AcceptTcpClientAsync();
            clients.Add(client);
            _ = Task.Run(() => Answer(client));
        }
    }

    private void Answer(TcpClient client)
    {
        var stream = client.GetStream();
        var request = new StreamReader(stream, Encoding.Latin1);
        var path = request.ReadLine()!.Split(' ')[1];
        // Queued before the path: a test that has seen the path in Asked finds the rest of that
        // request here.
        Requests.Enqueue(ReadRest(request));
        Asked.Enqueue(path);
        // Every path contains the empty text, so by default a fault strikes all of them.
        var fault = path.Contains(Faulty) ? Behaviour : Fault.None;
        if (fault == Fault.SilentAtOnce)
            return;

        // The query is cut off for the lookup only; Asked keeps it.
        var found = Files.TryGetValue(path.Split('?')[0], out var bytes);
        bytes ??= [];
        // 5 << 20 is 5,242,880 bytes. The header states this size truthfully, unlike that of
        // AnnouncesTooMuch.
        if (fault == Fault.SendsTooMuch)
            bytes = new byte[5 << 20];
        var length = fault == Fault.AnnouncesTooMuch ? long.MaxValue : bytes.Length;
        stream.Write(Encoding.ASCII.GetBytes($"HTTP/1.1 {(found ? "200 OK" : "404 Not Found")}\r\nContent-Length: {length}\r\nConnection: close\r\n\r\n"));
        // With 300 ms a byte, a file of 10 bytes takes 3 seconds, though the connection is never
        // silent for long.
        for (var i = 0; fault == Fault.Drips && i < bytes.Length; i++, Thread.Sleep(300))
            stream.WriteByte(bytes[i]);
        // The header is out, the body waits until a test sets another Behaviour, and then all of
        // it is sent.
        while (fault == Fault.Rests && Behaviour == Fault.Rests)
            Thread.Sleep(10);
        // HangsUp, SilentWithin and AnnouncesTooMuch send half the body, 5 of 10 bytes. They
        // differ in the length announced and in whether the connection is closed afterwards.
        if (fault != Fault.Drips)
            stream.Write(fault is Fault.None or Fault.Rests or Fault.SendsTooMuch ? bytes : bytes.AsSpan(0, bytes.Length / 2));
        if (fault != Fault.SilentWithin)
            client.Close();
    }

    private static string ReadRest(StreamReader request)
    {
        var (text, length) = (new StringBuilder(), 0);
        // Stops at the empty line that ends the headers, or at the end of the stream. Latin-1
        // makes each byte one letter, so Content-Length, whose value starts at index 16, also
        // counts the letters to read.
        while (request.ReadLine() is { Length: > 0 } line)
        {
            text.AppendLine(line);
            if (line.StartsWith("Content-Length: "))
                length = int.Parse(line[16..]);
        }
        var body = new char[length];
        return text.Append(body, 0, request.ReadBlock(body)).ToString();
    }
}
