/*
 * Converts between JSON text and script values by walking the tree recursively in either
 * direction. ScriptHost offers the two public methods to scripts as json.decode and json.encode.
 * Tables are the one kind that needs a choice, since a script has a single type for lists and
 * objects: WriteTable decides by the keys.
 */
using System.Buffers;
using System.Text;
using System.Text.Json;
using Lua;

namespace LanternTiles.Engine;

/// <summary>JSON text to values of scripts and back. A table whose keys are exactly 1 to n is a list; null is nil.</summary>
public static class ScriptJson
{
    public static LuaValue Read(string text)
    {
        // The document may be disposed on return because the walk has by then turned everything
        // into script values. Malformed text raises a JsonException here.
        using var whole = JsonDocument.Parse(text);
        return Read(whole.RootElement);
    }

    public static string Write(LuaValue value)
    {
        var text = new ArrayBufferWriter<byte>();
        using (var writer = new Utf8JsonWriter(text, Json.Plain))
            Write(writer, value);
        // Read only after the writer is disposed, which flushes its last bytes into the buffer.
        return Encoding.UTF8.GetString(text.WrittenSpan);
    }

    private static LuaValue Read(JsonElement element)
    {
        switch (element.ValueKind)
        {
            case JsonValueKind.Object:
                var members = new LuaTable();
                // When a name occurs twice, the later value replaces the earlier one.
                foreach (var member in element.EnumerateObject())
                    members[member.Name] = Read(member.Value);
                return members;
            case JsonValueKind.Array:
                var list = new LuaTable(element.GetArrayLength(), 0);
                // Places in a script's list begin at 1, hence the step before use. A null leaves
                // its place nil and the items after it keep theirs.
                var index = 0;
                foreach (var item in element.EnumerateArray())
                    list[++index] = Read(item);
                return list;
            case JsonValueKind.String:
                return element.GetString()!;
            case JsonValueKind.Number:
                // Every number becomes a double, so whole numbers beyond 2^53 can lose their last
                // digits.
                return element.GetDouble();
            case JsonValueKind.True or JsonValueKind.False:
                return element.GetBoolean();
            default:
                return LuaValue.Nil;
        }
    }

    private static void Write(Utf8JsonWriter to, LuaValue value)
    {
        switch (value.Type)
        {
            case LuaValueType.Nil:
                to.WriteNullValue();
                break;
            case LuaValueType.Boolean:
                to.WriteBooleanValue(value.Read<bool>());
                break;
            case LuaValueType.Number:
                to.WriteNumberValue(value.Read<double>());
                break;
            case LuaValueType.String:
                to.WriteStringValue(value.Read<string>());
                break;
            case LuaValueType.Table:
                WriteTable(to, value.Read<LuaTable>());
                break;
            default:
                throw new ScriptException($"a {value.TypeToString()} has no JSON form");
        }
    }

    private static void WriteTable(Utf8JsonWriter to, LuaTable table)
    {
        var members = new List<KeyValuePair<LuaValue, LuaValue>>();
        foreach (var member in table)
            members.Add(member);
        // Keys are distinct, so if 1 to n are all there among n members, there are no others. Keys
        // 1, 2 and 4 make three members but lack 3, so they become an object. An empty table is
        // written as {}, even if it was read from [].
        if (members.Count > 0 && Enumerable.Range(1, members.Count).All(place => table.ContainsKey(place)))
        {
            to.WriteStartArray();
            for (var place = 1; place <= members.Count; place++)
                Write(to, table[place]);
            to.WriteEndArray();
            return;
        }
        to.WriteStartObject();
        foreach (var (key, member) in members)
        {
            to.WritePropertyName(key.ToString());
            Write(to, member);
        }
        to.WriteEndObject();
    }
}
