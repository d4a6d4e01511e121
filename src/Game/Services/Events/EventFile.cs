/*
 * Turns events and player properties into lines of JSON and appends them to one file, without
 * making the sender wait for the disk. Log and SetUser both go through Add, which builds the line
 * on the calling thread and puts it in a channel; the task started by the constructor drains that
 * channel in batches. Close ends the channel and gives the task a limited time to write what is
 * left.
 */
using System.Text;
using System.Text.Encodings.Web;
using System.Text.Json;
using System.Threading.Channels;

namespace LanternTiles;

/// <summary>
/// Writes each event as a line of JSON: when, for which service, its name and what it tells. A line without a name tells of
/// the player. All is written in the background; the file may be moved away or deleted at any time.
/// </summary>
public class EventFile : IEventSink
{
    private static readonly JsonWriterOptions Plain = new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    private readonly Channel<string> lines = Channel.CreateUnbounded<string>(new() { SingleReader = true });
    private readonly string path;
    private readonly Task writing;

    public EventFile(string path)
    {
        this.path = path;
        writing = Task.Run(WriteAll);
    }

    public void Log(EventService service, string name, Parameter[] parameters) => Add(service, name, parameters);

    public void SetUser(EventService service, Parameter[] properties) => Add(service, null, properties);

    public void Close()
    {
        // Completing the channel lets WriteAll leave its loop once the rest is read, so the wait
        // below can end before LastWait. Lines added later are dropped.
        lines.Writer.TryComplete();
        writing.Wait(EventServices.LastWait);
    }

    private void Add(EventService service, string? name, Parameter[] parameters) =>
        lines.Writer.TryWrite(ToLine(service, name, parameters));

    private static string ToLine(EventService service, string? name, Parameter[] parameters)
    {
        using var text = new MemoryStream();
        // The writer holds output back until it is disposed, so this block has to end before the
        // bytes are taken from the stream.
        using (var writer = new Utf8JsonWriter(text, Plain))
        {
            writer.WriteStartObject();
            writer.WriteString("time", Time.UtcNow);
            writer.WriteString("service", service.ToString());
            if (name is not null)
                writer.WriteString("event", name);
            writer.WriteStartObject(name is null ? "player" : "with");
            foreach (var (key, value) in parameters)
            {
                writer.WritePropertyName(key);
                JsonSerializer.Serialize(writer, value);
            }
            writer.WriteEndObject();
            writer.WriteEndObject();
        }
        return Encoding.UTF8.GetString(text.ToArray());
    }

    private async Task WriteAll()
    {
        while (await lines.Reader.WaitToReadAsync())
        {
            List<string> due = [];
            while (lines.Reader.TryRead(out var line))
                due.Add(line);
            try
            {
                // The file is opened anew for each batch and created if it is missing. A batch
                // that fails isn't kept for another try.
                await File.AppendAllLinesAsync(path, due);
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException)
            {
                ServiceSettings.Fail(EventServices.SETTING, error.Message);
            }
        }
    }
}
