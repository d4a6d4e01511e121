/*
 * Puts find, match, gmatch, gsub and rep into the string table: the first four search with the
 * time-limited Regex of a ScriptPattern, the last checks the length before it builds. Open wraps
 * each so that it works on plain arrays of values, which TextAt and NumberAt read and check.
 * Results of a search pass through Captures and Capture, which turn places counted from 0 into
 * places counted from 1. Bad arguments and patterns throw a ScriptException.
 */
using System.Text;
using System.Text.RegularExpressions;
using Lua;

namespace LanternTiles.Engine;

/// <summary>
/// The functions for texts whose work can grow without end. A script is ended only between its own steps, so these watch
/// the time and the size themselves.
/// </summary>
internal static class ScriptStrings
{
    private const int LongestText = 1_000_000;

    /// <summary>Puts them in place of those of the library.</summary>
    public static void Open(LuaTable strings)
    {
        Set("find", values => Find(values, isFind: true));
        Set("match", values => Find(values, isFind: false));
        Set("gmatch", values => [All(TextAt(values, 0), TextAt(values, 1))]);
        Set("gsub", Replace);
        Set("rep", values => [Repeat(TextAt(values, 0), NumberAt(values, 1), values.Length > 2 ? TextAt(values, 2) : "")]);

        void Set(string name, Func<LuaValue[], LuaValue[]> call) =>
            strings[name] = new LuaFunction(name, (context, _) => new(context.Return(call(context.Arguments.ToArray()))));
    }

    private static LuaValue[] Find(LuaValue[] values, bool isFind)
    {
        var (text, pattern) = (TextAt(values, 0), TextAt(values, 1));
        var begin = values.Length > 2 && values[2].Type != LuaValueType.Nil ? NumberAt(values, 2) : 1;
        // From places counted from 1 to an index: 2 gives 1, and -2 in "hello" gives 5 - 2 = 3,
        // the "l" before the "o". Zero, or going back too far, means the start.
        var start = Math.Max(begin > 0 ? begin - 1 : begin < 0 ? text.Length + begin : 0, 0);
        // A start right at the end goes on, since an empty pattern still fits there.
        if (start > text.Length)
            return [LuaValue.Nil];
        // The fourth argument asks for plain text, so "%" and the like have no meaning here. The
        // end is inclusive: "ll" in "hello" gives 3 and 4.
        if (isFind && values.Length > 3 && values[3].ToBoolean())
        {
            var place = text.IndexOf(pattern, start, StringComparison.Ordinal);
            return place < 0 ? [LuaValue.Nil] : [place + 1, place + pattern.Length];
        }
        var search = ScriptPattern.Of(pattern);
        // Searches the whole text from start instead of a cut one, so that Index needs no
        // correction and "%f" can see the sign before start.
        var match = search.Regex.Match(text, start);
        if (!match.Success)
            return [LuaValue.Nil];
        return isFind
            ? [match.Index + 1, match.Index + match.Length, .. Enumerable.Range(1, search.Captures).Select(i => Capture(search, match, i))]
            : Captures(search, match);
    }

    /// <summary>A function that gives the next find at each call.</summary>
    private static LuaFunction All(string text, string pattern)
    {
        // Built outside the function, so a malformed pattern throws at gmatch itself and not at
        // the first step of the loop.
        var search = ScriptPattern.Of(pattern, canAnchor: false);
        Match? match = null;
        return new LuaFunction("gmatch", (context, _) =>
        {
            // The last find is kept between calls. NextMatch moves on even after an empty find,
            // and after a failed one it fails again, so the function goes on giving nil.
            match = match is null ? search.Regex.Match(text) : match.NextMatch();
            return new(context.Return(match.Success ? Captures(search, match) : [LuaValue.Nil]));
        });
    }

    private static LuaValue[] Replace(LuaValue[] values)
    {
        var (text, search) = (TextAt(values, 0), ScriptPattern.Of(TextAt(values, 1)));
        var with = values.Length > 2 ? values[2] : throw Bad(2, "string/function/table", LuaValue.Nil);
        var most = values.Length > 3 && values[3].Type != LuaValueType.Nil ? NumberAt(values, 3) : int.MaxValue;
        // \G also holds where the last find ended, so without this "^a" would replace all of "aaa"
        // and not just the first sign.
        if (search.IsAnchored)
            most = Math.Min(most, 1);
        var result = new StringBuilder();
        var (count, copied) = (0, 0);
        // copied is the end of the last find. With "o" to "0" in "hello world": "hell" and "0",
        // then " w" and "0", and "rld" is added after the loop. A most of zero or less leaves the
        // text as it is.
        for (var match = search.Regex.Match(text); count < most && match.Success; match = match.NextMatch())
        {
            count++;
            result.Append(text, copied, match.Index - copied).Append(Replacement(search, match, with));
            copied = match.Index + match.Length;
        }
        return [result.Append(text, copied, text.Length - copied).ToString(), count];
    }

    private static string Replacement(ScriptPattern search, Match match, LuaValue with)
    {
        // A table is asked for the first capture, a function gets them all; without captures both
        // get the whole find.
        var value = with.Type switch
        {
            LuaValueType.String or LuaValueType.Number => Fill(with.ToString(), search, match),
            LuaValueType.Table => with.Read<LuaTable>()[Captures(search, match)[0]],
            LuaValueType.Function => ScriptHost.Call(with.Read<LuaFunction>(), Captures(search, match)),
            _ => throw Bad(2, "string/function/table", with),
        };
        // nil or false from a table or function keeps the found text.
        return value.Type switch
        {
            LuaValueType.String or LuaValueType.Number => value.ToString(),
            _ when !value.ToBoolean() => match.Value,
            _ => throw new ScriptException($"invalid replacement value (a {value.TypeToString()})"),
        };
    }

    /// <summary>"%1" stands for the first capture, "%0" for the whole find.</summary>
    private static string Fill(string with, ScriptPattern search, Match match)
    {
        if (!with.Contains('%'))
            return with;
        var filled = new StringBuilder();
        for (var i = 0; i < with.Length; i++)
        {
            // The second branch moves i past the "%" even when it does not apply, and the third
            // relies on that. A "%" at the very end fits neither and throws.
            if (with[i] != '%')
                filled.Append(with[i]);
            else if (++i < with.Length && with[i] == '%')
                filled.Append('%');
            else if (i < with.Length && char.IsAsciiDigit(with[i]))
                filled.Append(Capture(search, match, with[i] - '0'));
            else
                throw new ScriptException("invalid use of '%' in replacement string");
        }
        return filled.ToString();
    }

    /// <summary>
    /// Never empty, which Replacement relies on when it takes the first one.
    /// </summary>
    private static LuaValue[] Captures(ScriptPattern search, Match match) => search.Captures == 0
        ? [match.Value]
        : [.. Enumerable.Range(1, search.Captures).Select(i => Capture(search, match, i))];

    private static LuaValue Capture(ScriptPattern search, Match match, int number)
    {
        // "%1" is allowed without captures and then means the whole find.
        if (number == 0 || (number == 1 && search.Captures == 0))
            return match.Value;
        // Groups gives an empty group for an unknown number, so a wrong index would otherwise go
        // unnoticed.
        if (number > search.Captures)
            throw new ScriptException($"invalid capture index %{number}");
        return search.IsPosition(number) ? match.Groups[number].Index + 1 : match.Groups[number].Value;
    }

    private static string Repeat(string text, int times, string between)
    {
        if (times <= 0)
            return "";
        // Reckoned as long, since the product can exceed an int, and checked before anything is
        // built. It counts one separator more than the result has.
        if ((text.Length + (long)between.Length) * times > LongestText)
            throw new ScriptException("resulting string too large");
        // "ab" three times with "," is "ab," twice and then "ab", so no separator trails.
        return new StringBuilder().Insert(0, text + between, times - 1).Append(text).ToString();
    }

    /// <summary>
    /// place counts from 0, the message of Bad from 1. A missing argument is treated as nil, and a
    /// number is taken as its text.
    /// </summary>
    private static string TextAt(LuaValue[] values, int place)
    {
        var value = place < values.Length ? values[place] : LuaValue.Nil;
        return value.Type is LuaValueType.String or LuaValueType.Number ? value.ToString() : throw Bad(place, "string", value);
    }

    private static int NumberAt(LuaValue[] values, int place)
    {
        var value = place < values.Length ? values[place] : LuaValue.Nil;
        // Clamped first, so that a huge number, even infinity, becomes the nearest int; a fraction
        // is cut off.
        return value.TryRead<double>(out var number) ? (int)Math.Clamp(number, int.MinValue, int.MaxValue) : throw Bad(place, "number", value);
    }

    private static ScriptException Bad(int place, string expected, LuaValue value) =>
        new($"bad argument #{place + 1} ({expected} expected, got {value.TypeToString()})");
}
