using System.Globalization;
using System.Text;

namespace LanternTiles.Engine;

/// <summary>What of a text is written in one font and one direction: a word, or a row of Chinese signs.</summary>
internal static class Words
{
    private enum Kind
    {
        Other,
        Rightward,
        Leftward,
        Wide,
    }

    /// <summary>The end of what begins here.</summary>
    public static int End(string text, int start)
    {
        var kind = KindAt(text, start, out var length);
        var end = start + length;
        while (end < text.Length && (KindAt(text, end, out length) is var next && next == kind && kind != Kind.Other || IsMark(text, end)))
            end += length;
        return end;
    }

    /// <summary>Hebrew and its neighbours run to the left. Null for what runs like the words around it.</summary>
    public static bool? IsLeftward(string text, int start) => KindAt(text, start, out _) switch
    {
        Kind.Other => null,
        var kind => kind == Kind.Leftward,
    };

    /// <summary>Chinese, Japanese and Korean signs, which lines may break between.</summary>
    public static bool IsWide(int sign) => sign is >= 0x2e80 and < 0xd800 or >= 0xf900 and < 0xfb00 or >= 0xff00 and < 0x10000 or >= 0x20000;

    private static Kind KindAt(string text, int place, out int length)
    {
        Rune.DecodeFromUtf16(text.AsSpan(place), out var sign, out length);
        return !Rune.IsLetterOrDigit(sign) ? Kind.Other
            : IsWide(sign.Value) ? Kind.Wide
            : sign.Value is >= 0x590 and < 0x900 or >= 0xfb1d and < 0xfe00 or >= 0xfe70 and < 0xff00 ? Kind.Leftward
            : Kind.Rightward;
    }

    private static bool IsMark(string text, int place) =>
        CharUnicodeInfo.GetUnicodeCategory(text, place) is UnicodeCategory.NonSpacingMark or UnicodeCategory.SpacingCombiningMark or UnicodeCategory.EnclosingMark;
}
