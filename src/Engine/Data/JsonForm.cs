/*
 * Turns objects into JSON values and back by reflection, for the static class Json. Json asks
 * JsonForm.Of for the form of a type; Make picks a plain, vector, list or record form, and list
 * and record forms call the forms of their items and fields in turn. Reading shares one
 * forward-only reader: a form starts on the first token of its value and must leave the reader on
 * the last one, since the loop around it then steps on by itself. Forms are shared by all callers,
 * so nothing about a single read or write may be stored in them.
 */
using System.Collections;
using System.Collections.Concurrent;
using System.Globalization;
using System.Numerics;
using System.Reflection;
using System.Runtime.CompilerServices;
using System.Text;
using System.Text.Json;

namespace LanternTiles.Engine;

/// <summary>A JSON value of the wrong kind for its field.</summary>
sealed class JsonShapeException(string message) : Exception(message);

/// <summary>How the values of one type stand in JSON. Worked out once for each type.</summary>
abstract class JsonForm
{
    /// <summary>
    /// Null is kept as well, so a type without a form is examined no more than one with a form.
    /// </summary>
    private static readonly ConcurrentDictionary<Type, JsonForm?> known = [];

    /// <summary>
    /// For callers that can't do without a form; FieldsOf asks Find first, so that it can leave the
    /// field out instead.
    /// </summary>
    public static JsonForm Of(Type type) =>
        Find(type) ?? throw new NotSupportedException($"{type} has no JSON form");

    /// <summary>Null for what records leave out: maps, callbacks, interfaces.</summary>
    public static JsonForm? Find(Type type) => known.GetOrAdd(type, Make);

    public abstract void Write(Utf8JsonWriter to, object? value);

    /// <summary>Reads the value at which the reader stands. A record is laid over the old value, all else replaces it.</summary>
    public abstract object Read(ref Utf8JsonReader from, object? old);

    /// <summary>What stands for null in a list.</summary>
    public abstract object Default();

    /// <summary>
    /// The order of the tests matters: string is also an IEnumerable, and the vectors would
    /// otherwise pass as records.
    /// </summary>
    private static JsonForm? Make(Type type)
    {
        if (type.IsPrimitive || type.IsEnum || type == typeof(string))
            return new PlainForm(type);
        // As records, Vector2 and Vector3 would get the member names X and Y, not x and y.
        if (type == typeof(Vector2) || type == typeof(Vector3) || type == typeof(Int3))
            return new VectorForm(type);

        var item = type.IsArray ? type.GetElementType()
            : type.IsGenericType && type.GetGenericTypeDefinition() == typeof(List<>) ? type.GetGenericArguments()[0]
            : null;
        // A list is only as good as its items: List<Action> gets null here, because Action has no
        // form, and so is left out of records.
        if (item != null)
            return Find(item) is { } form
                ? (JsonForm)Activator.CreateInstance(typeof(ListForm<>).MakeGenericType(item), form, type.IsArray)!
                : null;

        var isRecord = !type.IsAbstract && !type.IsSubclassOf(typeof(Delegate)) && !typeof(IEnumerable).IsAssignableFrom(type)
            && type != typeof(object);
        return isRecord ? new RecordForm(type) : null;
    }

    /// <summary>
    /// Only looks at the current token and doesn't move the reader.
    /// </summary>
    protected static void Expect(ref Utf8JsonReader from, JsonTokenType kind, string what)
    {
        if (from.TokenType != kind)
            throw new JsonShapeException($"{what} expected, not {from.TokenType}");
    }
}

/// <summary>Numbers, flags, texts and enumerations.</summary>
sealed class PlainForm(Type type) : JsonForm
{
    /// <summary>
    /// For an enumeration this is the code of its underlying type, so Read must also ask IsEnum
    /// before it returns a bare int.
    /// </summary>
    private readonly TypeCode code = Type.GetTypeCode(type);

    public override void Write(Utf8JsonWriter to, object? value)
    {
        switch (value)
        {
            case null: to.WriteStringValue(""); break;
            case string text: to.WriteStringValue(text); break;
            case int number: to.WriteNumberValue(number); break;
            case bool flag: to.WriteBooleanValue(flag); break;
            case float number: to.WriteNumberValue(number); break;
            case double number: to.WriteNumberValue(number); break;
            case ulong number: to.WriteNumberValue(number); break;
            // Enumerations and the remaining whole numbers. ulong has its own case above, because
            // values over long.MaxValue would overflow here.
            default: to.WriteNumberValue(Convert.ToInt64(value, CultureInfo.InvariantCulture)); break;
        }
    }

    public override object Read(ref Utf8JsonReader from, object? old)
    {
        if (code == TypeCode.String)
        {
            Expect(ref from, JsonTokenType.String, "text");
            return from.GetString()!;
        }
        if (code == TypeCode.Boolean)
        {
            // Expect is reached only with a token that is neither, so here it always throws.
            if (from.TokenType is not (JsonTokenType.True or JsonTokenType.False))
                Expect(ref from, JsonTokenType.True, "true or false");
            return from.GetBoolean();
        }
        Expect(ref from, JsonTokenType.Number, "a number");
        // What doesn't fit falls through to Whole, which makes the error: 3000000000 overflows in
        // ChangeType, 1.5 already fails in GetInt64.
        if (code == TypeCode.Int32 && !type.IsEnum && from.TryGetInt32(out int whole))
            return whole;
        if (code == TypeCode.Single)
            return from.GetSingle();
        if (code == TypeCode.Double)
            return from.GetDouble();
        return Whole(ref from);
    }

    public override object Default() => code == TypeCode.String ? "" : Activator.CreateInstance(type)!;

    private object Whole(ref Utf8JsonReader from)
    {
        try
        {
            if (type == typeof(ulong))
                return from.GetUInt64();
            var number = from.GetInt64();
            // The result must be boxed as exactly this type, as lists unbox it with a cast. An
            // enumeration also takes numbers that have no name.
            return type.IsEnum ? Enum.ToObject(type, number) : Convert.ChangeType(number, type, CultureInfo.InvariantCulture);
        }
        catch (Exception error) when (error is FormatException or OverflowException)
        {
            throw new JsonShapeException($"{Encoding.UTF8.GetString(from.ValueSpan)} is no {type.Name}");
        }
    }
}

sealed class VectorForm(Type type) : JsonForm
{
    public override void Write(Utf8JsonWriter to, object? value)
    {
        to.WriteStartObject();
        switch (value)
        {
            case Int3 v:
                to.WriteNumber("x", v.x);
                to.WriteNumber("y", v.y);
                to.WriteNumber("z", v.z);
                break;
            case Vector3 v:
                to.WriteNumber("x", v.X);
                to.WriteNumber("y", v.Y);
                to.WriteNumber("z", v.Z);
                break;
            case Vector2 v:
                to.WriteNumber("x", v.X);
                to.WriteNumber("y", v.Y);
                break;
        }
        to.WriteEndObject();
    }

    public override object Default() => Activator.CreateInstance(type)!;

    /// <summary>
    /// The old vector is not looked at: an axis that the text lacks becomes 0, so {"y":2} over
    /// (5,5,5) gives (0,2,0).
    /// </summary>
    public override object Read(ref Utf8JsonReader from, object? old)
    {
        Expect(ref from, JsonTokenType.StartObject, "a vector");
        double x = 0, y = 0, z = 0;
        while (from.Read() && from.TokenType != JsonTokenType.EndObject)
        {
            var axis = from.GetString()!;
            from.Read();
            if (axis is not ("x" or "y" or "z"))
            {
                // Passes over a whole inner object or list, so that the loop goes on at the next
                // member name.
                from.Skip();
                continue;
            }
            Expect(ref from, JsonTokenType.Number, "a number");
            var number = from.GetDouble();
            if (axis == "x") x = number;
            else if (axis == "y") y = number;
            else z = number;
        }
        // The casts to int cut towards zero: 2.9 becomes 2 and -2.9 becomes -2.
        return type == typeof(Int3) ? new Int3((int)x, (int)y, (int)z)
            : type == typeof(Vector3) ? new Vector3((float)x, (float)y, (float)z)
            : new Vector2((float)x, (float)y);
    }
}

/// <summary>Arrays and lists.</summary>
sealed class ListForm<T>(JsonForm item, bool isArray) : JsonForm
{
    public override void Write(Utf8JsonWriter to, object? value)
    {
        to.WriteStartArray();
        foreach (T element in (IEnumerable<T>?)value ?? [])
            item.Write(to, element);
        to.WriteEndArray();
    }

    public override object Read(ref Utf8JsonReader from, object? old)
    {
        // Only an empty object passes as a list. In {"a":1} the item form meets a member name and
        // throws.
        var isTable = from.TokenType == JsonTokenType.StartObject; // scripts write an empty list as {}
        if (!isTable)
            Expect(ref from, JsonTokenType.StartArray, "a list");
        var list = new List<T>();
        // Items get no old value, so records in a list start from their own defaults, not from the
        // item that stood there before.
        while (from.Read() && from.TokenType != (isTable ? JsonTokenType.EndObject : JsonTokenType.EndArray))
            list.Add((T)(from.TokenType == JsonTokenType.Null ? item.Default() : item.Read(ref from, null)));
        return isArray ? list.ToArray() : list;
    }

    public override object Default() => isArray ? Array.Empty<T>() : new List<T>();
}

sealed class RecordForm(Type type) : JsonForm
{
    /// <summary>
    /// The name is encoded once, to be written as it is and compared with the bytes of the text.
    /// </summary>
    private sealed record Field(FieldInfo Info, JsonEncodedText Name, JsonForm Form);

    // Only made when first used: a record may hold a list of its own kind.
    private Field[] Fields => field ??= [.. FieldsOf(type)];

    private static IEnumerable<Field> FieldsOf(Type type)
    {
        var inherited = type.BaseType is { } parent && parent != typeof(object) ? FieldsOf(parent) : [];
        // Reflection promises no order of fields, so they are sorted by token. DeclaredOnly keeps
        // inherited fields from coming twice, as the recursion has already brought them.
        var own = type.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.DeclaredOnly)
            .Where(f => !f.IsInitOnly && !f.IsDefined(typeof(NonSerializedAttribute)) && Find(f.FieldType) != null)
            .OrderBy(f => f.MetadataToken)
            .Select(f => new Field(f, JsonEncodedText.Encode(f.Name), Of(f.FieldType)));
        return inherited.Concat(own);
    }

    public override void Write(Utf8JsonWriter to, object? value)
    {
        // An absent record is written as its defaults. The hook runs before any field is fetched,
        // so what it changes is written too.
        value ??= Default();
        (value as IJsonHooks)?.BeforeWrite();
        to.WriteStartObject();
        foreach (var field in Fields)
        {
            to.WritePropertyName(field.Name);
            field.Form.Write(to, field.Info.GetValue(value));
        }
        to.WriteEndObject();
    }

    public override object Read(ref Utf8JsonReader from, object? old)
    {
        Expect(ref from, JsonTokenType.StartObject, "a record");
        // Not Default(), as Complete follows at the end and AfterRead would run twice.
        var record = old ?? New();
        var next = 0;
        while (from.Read() && from.TokenType != JsonTokenType.EndObject)
        {
            var field = Named(ref from, ref next);
            from.Read();
            // Null leaves the field as it is. Only records get their old value to build on;
            // SetValue is still needed for structs, because GetValue hands out a boxed copy.
            if (field == null)
                from.Skip();
            else if (from.TokenType != JsonTokenType.Null)
                field.Info.SetValue(record, field.Form.Read(ref from, field.Form is RecordForm ? field.Info.GetValue(record) : null));
        }
        Complete(record);
        return record;
    }

    /// <summary>The field of the member name at which the reader stands; most texts keep the declared order.</summary>
    private Field? Named(ref Utf8JsonReader from, ref int next)
    {
        // The search starts after the last match and goes round. With fields a, b, c and the text
        // a, c, the second search tries b, then finds c. An unknown name costs one full round and
        // leaves next where it was.
        for (var tried = 0; tried < Fields.Length; tried++)
        {
            var field = Fields[next];
            next = (next + 1) % Fields.Length;
            if (from.ValueTextEquals(field.Name.EncodedUtf8Bytes))
                return field;
        }
        return null;
    }

    private object New()
    {
        RuntimeHelpers.EnsureSufficientExecutionStack(); // a record that holds itself has no end
        // A class without a parameterless constructor is made without running any, so its field
        // initialisers don't run and its fields start as zero or null.
        return type.IsValueType || type.GetConstructor(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic, []) != null
            ? Activator.CreateInstance(type, nonPublic: true)!
            : RuntimeHelpers.GetUninitializedObject(type);
    }

    public override object Default()
    {
        var record = New();
        Complete(record);
        return record;
    }

    /// <summary>Inner records are never absent after reading.</summary>
    private void Complete(object record)
    {
        // Inner records are filled in first, so AfterRead can rely on them. A text or list that is
        // null stays null.
        foreach (var field in Fields)
            if (field.Form is RecordForm form && field.Info.GetValue(record) == null)
                field.Info.SetValue(record, form.Default());
        (record as IJsonHooks)?.AfterRead();
    }
}
