/*
 * Checks how a parser that hands out one field after another treats empty, unreadable and missing
 * fields, separators and the culture.
 */
using System.Globalization;

namespace LanternTiles.Tests;

public class StringParserTests
{
    [Fact]
    public void The_default_stands_for_missing_fields_only()
    {
        var parser = new StringParser("3||x");
        // The empty field and the "x" give 0; only the fourth, which doesn't exist, gives the
        // default 7.
        Assert.Equal([3, 0, 0, 7], Enumerable.Range(0, 4).Select(_ => parser.GetNextInt(7)));
        Assert.Equal(7, new StringParser("").GetNextInt(7));
    }

    [Fact]
    public void Every_character_of_the_separator_cuts()
    {
        // Bar and comma both end a field, while the space parts the numbers within one.
        var parser = new StringParser("1 2,TRUE|a", "|,");
        Assert.Equal([1, 2], parser.GetNextIntArray());
        Assert.True(parser.GetNextBool());
        Assert.Equal("a", parser.GetNextString());
    }

    [Fact]
    public void Numbers_read_the_same_in_every_country()
    {
        var before = CultureInfo.CurrentCulture;
        // German uses the point to group digits, so parsing by the current culture would read 5.
        CultureInfo.CurrentCulture = new CultureInfo("de-DE");
        try
        {
            Assert.Equal(0.5f, new StringParser("0.5").GetFloat(0));
        }
        finally
        {
            CultureInfo.CurrentCulture = before;
        }
    }
}
