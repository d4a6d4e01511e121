/*
 * Splits a text into fields once, in Parse, and converts a field only when it is asked for. The
 * Get methods take an index and go through TryGetValue; the GetNext methods move CurrentIndex on
 * and call them. Parsing again replaces the fields and starts the iteration over, so one parser
 * can serve several texts in turn.
 */
using System.Globalization;

namespace LanternTiles;

/// <summary>
/// Reads the fields of a parameter text such as "3|0.5|true", by index or one after the other.
/// The default stands for a missing field; a field that is there but can't be read counts as zero or false.
/// </summary>
public sealed class StringParser
{
    public const string DEFAULT_SPLIT = "|";
    public const char DEFAULT_ARRAY_SPLIT = ' ';

    /// <param name="split">Each of its characters separates fields.</param>
    public StringParser(string? text, string split = DEFAULT_SPLIT) => Parse(text, split);

    public StringParser(string[]? words) => Parse(words);

    public static StringParser CreateParser(string? text, string split = DEFAULT_SPLIT) => new(text, split);

    public string OriginString { get; private set; } = "";
    public string[]? Words { get; private set; }
    public string Split { get; private set; } = DEFAULT_SPLIT;

    public int Length => Words?.Length ?? 0;

    /// <summary>The field that was read last by a GetNext method; −1 before the first.</summary>
    public int CurrentIndex { get; private set; } = -1;

    public void Parse(string? text, string? split = null)
    {
        // Without a new split, the one from the last call stays in force.
        Split = split ?? Split;
        OriginString = text ?? "";
        // An empty text has no fields, where Split would give one empty field. Empty fields inside
        // a text do count: in "3||true" field 1 exists, so GetInt(1, 5) gives 0 and not 5.
        Words = OriginString == "" ? null : OriginString.Split(Split.ToCharArray());
        ResetIterator();
    }

    public void Parse(string[]? words, string? split = null)
    {
        Split = split ?? Split;
        OriginString = "";
        // The array is kept, not copied. Split is only recorded here, as the words are separate
        // already.
        Words = words;
        ResetIterator();
    }

    public void ResetIterator() => CurrentIndex = -1;

    public void NextIterator() => CurrentIndex++;

    /// <summary>
    /// With two fields this is false at −1, 0 and 1, and true at 2. Having read the last field
    /// isn't enough; the index must have moved past it.
    /// </summary>
    public bool IsIterateFinished() => CurrentIndex >= Length;

    public bool TryGetValue(int index, out string value)
    {
        var exists = index >= 0 && index < Length;
        value = exists ? Words![index] : "";
        return exists;
    }

    public string GetValue(int index, string defaultValue = "") =>
        TryGetValue(index, out var value) ? value : defaultValue;

    public string GetString(int index, string defaultValue = "") => GetValue(index, defaultValue);

    public int GetInt(int index, int defaultValue = 0)
    {
        if (!TryGetValue(index, out var text))
            return defaultValue;
        // A failed TryParse leaves value at 0, which is then returned after the log entry.
        if (!TryParseInt(text, out var value))
            Log.Info($"parse int failed at: {index}");
        return value;
    }

    public float GetFloat(int index, float defaultValue = 0)
    {
        if (!TryGetValue(index, out var text))
            return defaultValue;
        // The invariant culture makes "0.5" read the same on a device whose language writes a
        // decimal comma.
        if (!float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out var value))
            Log.Info($"parse float failed at: {index}");
        return value;
    }

    public bool GetBool(int index, bool defaultValue = false)
    {
        if (!TryGetValue(index, out var text))
            return defaultValue;
        if (!bool.TryParse(text, out var value))
            Log.Info($"parse bool failed at: {index}");
        return value;
    }

    /// <summary>
    /// Repeated separators are skipped and an unreadable piece becomes 0 without a log entry: "1 x
    /// 3" gives 1, 0, 3.
    /// </summary>
    public int[] GetIntArray(int index, int[]? defaultValue = null, char split = DEFAULT_ARRAY_SPLIT) =>
        TryGetValue(index, out var text)
            ? [.. text.Split(split, StringSplitOptions.RemoveEmptyEntries).Select(piece => TryParseInt(piece, out var value) ? value : 0)]
            : defaultValue ?? [];

    /// <summary>
    /// Empty pieces stay here, unlike in GetIntArray: "a  b" gives three strings.
    /// </summary>
    public string[] GetStringArray(int index, string[]? defaultValue = null, char split = DEFAULT_ARRAY_SPLIT) =>
        TryGetValue(index, out var text) ? text.Split(split) : defaultValue ?? [];

    /// <summary>
    /// The index moves on even when the field is missing, so later reads keep their places.
    /// </summary>
    public string GetNextString(string defaultValue = "") => GetString(++CurrentIndex, defaultValue);

    public int GetNextInt(int defaultValue = 0) => GetInt(++CurrentIndex, defaultValue);

    public float GetNextFloat(float defaultValue = 0) => GetFloat(++CurrentIndex, defaultValue);

    public bool GetNextBool(bool defaultValue = false) => GetBool(++CurrentIndex, defaultValue);

    public int[] GetNextIntArray(int[]? defaultValue = null, char split = DEFAULT_ARRAY_SPLIT) =>
        GetIntArray(++CurrentIndex, defaultValue, split);

    public string[] GetNextStringArray(string[]? defaultValue = null, char split = DEFAULT_ARRAY_SPLIT) =>
        GetStringArray(++CurrentIndex, defaultValue, split);

    /// <summary>
    /// Allows a sign and surrounding spaces; "0.5" or a number beyond the range of int fails and
    /// gives 0.
    /// </summary>
    private static bool TryParseInt(string text, out int value) =>
        int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out value);
}
