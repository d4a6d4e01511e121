using System.Collections.Concurrent;
using System.Diagnostics.Tracing;

namespace LanternTiles.Tests;

/// <summary>Notes each name that this process looks up and each connection that it opens, from now on.</summary>
internal sealed class Connections : EventListener
{
    public ConcurrentQueue<string> Opened { get; } = [];

    protected override void OnEventSourceCreated(EventSource source)
    {
        if (source.Name is "System.Net.Sockets" or "System.Net.NameResolution")
            EnableEvents(source, EventLevel.Informational);
    }

    protected override void OnEventWritten(EventWrittenEventArgs written)
    {
        if (written.EventName is "ConnectStart" or "ResolutionStart")
            Opened.Enqueue($"{written.EventName} {string.Join(' ', written.Payload ?? new([]))}");
    }
}
