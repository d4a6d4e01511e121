using System.Globalization;

namespace LanternTiles.Engine;

/// <summary>A text broken into lines.</summary>
internal static class TextLines
{
    private const string NeverFirst = "，。！？、：；）」』”’…,.!?:;)";

    /// <summary>In heights of the letters: a Chinese sign with a full stop is too short for a line.</summary>
    private const float ShortestLast = 2.2f;

    /// <summary>Breaks at line ends, and where a line gets too wide: at a space, or between two Chinese signs.</summary>
    public static List<string> Break(string text, Letters letters, float widest) => Break(text, letters, widest, CanBreakBefore);

    private static List<string> Break(string text, Letters letters, float widest, Func<string, int, bool> canBreakBefore)
    {
        var lines = new List<string>();
        foreach (var paragraph in text.Split('\n'))
        {
            var rest = paragraph;
            while (FirstLine(rest, letters, widest, canBreakBefore) is var length && length < rest.Length)
            {
                lines.Add(rest[..length].TrimEnd());
                rest = rest[length..].TrimStart();
            }
            lines.Add(rest);
        }
        return lines;
    }

    /// <summary>
    /// As many lines as these, but of about the same length: no word stands alone below the others. Chinese, which doesn't
    /// show where words end, rather breaks after a stop.
    /// </summary>
    public static List<string> Even(List<string> lines, string text, Letters letters, float widest)
    {
        if (lines.Count > 1 && Break(text, letters, widest, IsAfterStop) is var clauses && clauses.Count == lines.Count && clauses.TrueForAll(Fits))
            return clauses;
        for (var narrowest = widest / 2; lines.Count > 1 && widest - narrowest > letters.Size / 2;)
        {
            var width = (narrowest + widest) / 2;
            var narrower = Break(text, letters, width);
            if (narrower.Count > lines.Count)
                narrowest = width;
            else
                (lines, widest) = (narrower, width);
        }
        return lines;

        bool Fits(string line) => letters.Measure(line) <= widest;
    }

    /// <summary>As many lines as these, but no single sign stands alone on the last one.</summary>
    public static List<string> FillLast(List<string> lines, string text, Letters letters, float widest)
    {
        for (var width = widest; lines.Count > 1 && width > 0.8f * widest; width -= letters.Size / 4)
        {
            var narrower = Break(text, letters, width);
            if (narrower.Count > lines.Count)
                break;
            if (letters.Measure(narrower[^1]) > ShortestLast * letters.Size)
                return narrower;
        }
        return lines;
    }

    /// <summary>What of a line fits, with "…" for the rest.</summary>
    public static string Shorten(string line, Letters letters, float widest)
    {
        if (letters.Measure(line) <= widest)
            return line;
        var ends = StringInfo.ParseCombiningCharacters(line);
        return line[..ends.LastOrDefault(end => letters.Measure(line[..end].TrimEnd() + "…") <= widest)].TrimEnd() + "…";
    }

    /// <summary>How much of the text stands on its first line.</summary>
    private static int FirstLine(string text, Letters letters, float widest, Func<string, int, bool> canBreakBefore)
    {
        var fits = 0;
        for (var end = 1; end <= text.Length; end++)
        {
            if (end < text.Length && !canBreakBefore(text, end))
                continue;
            if (fits > 0 && letters.Measure(text[..end].TrimEnd()) > widest)
                return fits;
            fits = end;
        }
        return text.Length;
    }

    private static bool CanBreakBefore(string text, int i) =>
        text[i - 1] == ' ' || (Words.IsWide(text[i]) || Words.IsWide(text[i - 1])) && !NeverFirst.Contains(text[i]) && text[i] != ' ';

    private static bool IsAfterStop(string text, int i) => "，。！？；：".Contains(text[i - 1]) && CanBreakBefore(text, i);
}
