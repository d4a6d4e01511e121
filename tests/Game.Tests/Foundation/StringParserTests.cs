using System.Globalization;

namespace LanternTiles.Tests;

public class StringParserTests
{
    [Fact]
    public void TheDefaultStandsForMissingFieldsOnly()
    {
        var parser = new StringParser("3||x");
        Assert.Equal([3, 0, 0, 7], Enumerable.Range(0, 4).Select(_ => parser.GetNextInt(7)));
        Assert.Equal(7, new StringParser("").GetNextInt(7));
    }

    [Fact]
    public void EveryCharacterOfTheSeparatorCuts()
    {
        var parser = new StringParser("1 2,TRUE|a", "|,");
        Assert.Equal([1, 2], parser.GetNextIntArray());
        Assert.True(parser.GetNextBool());
        Assert.Equal("a", parser.GetNextString());
    }

    [Fact]
    public void NumbersReadTheSameInEveryCountry()
    {
        CultureInfo before = CultureInfo.CurrentCulture;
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
