/*
 * Stands in for the real event services in tests and turns each call into a line of text. Start
 * puts a new recorder into the static EventServices.Sink, so from then on events go to that one; a
 * test reads them by service through the indexer.
 */
using System.Globalization;

namespace LanternTiles.Tests;

/// <summary>Keeps what each service was told, as lines that a test can read.</summary>
public class RecordedEvents : IEventSink
{
    private readonly List<(EventService Service, string Line)> lines = [];

    public bool IsClosed { get; private set; }

    /// <summary>
    /// Filtered anew whenever it is enumerated, in the order of arrival.
    /// </summary>
    public IEnumerable<string> this[EventService service] => lines.Where(line => line.Service == service).Select(line => line.Line);

    public static RecordedEvents Start()
    {
        var events = new RecordedEvents();
        EventServices.Sink = events;
        return events;
    }

    public void Log(EventService service, string name, Parameter[] parameters) => Add(service, name, parameters);

    /// <summary>Begins with "player".</summary>
    public void SetUser(EventService service, Parameter[] properties) => Add(service, "player", properties);

    public void Close() => IsClosed = true;

    public void Clear() => lines.Clear();

    private void Add(EventService service, string name, Parameter[] parameters)
    {
        // The invariant culture writes 1.5 with a point on any machine.
        var texts = parameters.Select(parameter => string.Create(CultureInfo.InvariantCulture, $"{parameter.Name}={parameter.Value}"));
        // Without parameters only the name is left, as Trim takes off the space after it.
        lock (lines)
            lines.Add((service, $"{name} {string.Join(", ", texts)}".Trim()));
    }
}
