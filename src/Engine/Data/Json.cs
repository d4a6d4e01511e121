using System.Buffers;
using System.Text;
using System.Text.Encodings.Web;
using System.Text.Json;

namespace LanternTiles.Engine;

/// <summary>
/// Plain records to JSON and back: public fields by their exact names in declared order, those of the base class
/// first. Enumerations are numbers, vectors {"x","y","z"}, absent text "", an absent list [], an absent inner record
/// has its defaults. Left out: maps and fields marked [NonSerialized]. Unknown members are ignored, missing ones and
/// null keep their defaults, also within lists. Numbers are culture-invariant.
/// </summary>
public static class Json
{
    internal static readonly JsonWriterOptions Plain = new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    private static readonly JsonWriterOptions Indented = Plain with { Indented = true, IndentSize = 4, NewLine = "\n" };

    /// <param name="isIndented">For people who read it: one field a line, four spaces deeper for each level, on every system alike.</param>
    public static string Write(object record, bool isIndented = false)
    {
        var text = new ArrayBufferWriter<byte>(1024);
        using (var writer = new Utf8JsonWriter(text, isIndented ? Indented : Plain))
            JsonForm.Of(record.GetType()).Write(writer, record);
        return Encoding.UTF8.GetString(text.WrittenSpan);
    }

    /// <summary>Reads a record. Throws <see cref="FormatException"/> when the text is no JSON of that shape.</summary>
    public static T Read<T>(string text) where T : new() => (T)Read(text, typeof(T), null);

    /// <summary>Lays the members that a text has over an existing record, inner records likewise; a list is replaced.</summary>
    public static void Overlay(string text, object record)
    {
        Read(text, record.GetType(), null); // a text that fails must not leave half of itself in the record
        Read(text, record.GetType(), record);
    }

    private static object Read(string text, Type type, object? record)
    {
        var reader = new Utf8JsonReader(Encoding.UTF8.GetBytes(text));
        try
        {
            reader.Read();
            record = JsonForm.Of(type).Read(ref reader, record);
            reader.Read(); // only the end may follow
            return record;
        }
        catch (Exception error) when (error is JsonException or JsonShapeException or InvalidOperationException) // the last one of half a sign, such as \ud800
        {
            throw new FormatException($"Not the JSON of {type.Name} at byte {reader.TokenStartIndex}: {error.Message}", error);
        }
    }
}

/// <summary>A record that prepares itself before it is written and after it was read.</summary>
public interface IJsonHooks
{
    void BeforeWrite() { }
    void AfterRead() { }
}
