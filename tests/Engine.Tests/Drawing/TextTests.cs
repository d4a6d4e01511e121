/*
 * Checks how texts are measured, broken into lines, spread over fonts and drawn. Some tests ask
 * Letters and TextLines directly, with limits measured in the same font so that they fit exactly;
 * others draw a Text node and measure the coloured area it leaves. The fonts come from a bundle
 * that is opened for each test and closed in Dispose.
 */
using System.Numerics;
using SkiaSharp;

namespace LanternTiles.Engine.Tests;

[Collection("Engine")]
public class TextTests : DrawingTest
{
    private static readonly Vector2 room = new(200, 80);
    private readonly Bundle fonts = OpenFonts();

    public override void Dispose()
    {
        base.Dispose();
        // The fonts are closed last, so they are still open while the base class ends its part.
        LanternTiles.Engine.Assets.Close(fonts, withAssets: true);
    }

    [Fact]
    public void A_long_text_is_written_smaller_until_it_fits()
    {
        Add(new Vector2(360, 640), room, new Text { Value = "This is far too long for one line", FontSize = 40, SmallestSize = 8, Colour = SKColors.Red });
        using var seen = Seen();
        var written = Room(seen, SKColors.Red);
        // Both sides count: the text must not be wider than its room of 200, and must not be made
        // much smaller than needed either.
        Assert.InRange(written.Size.X, room.X * 0.85f, room.X);
        Assert.Equal(360, written.Centre.X, 3f);
    }

    [Fact]
    public void Lines_break_at_spaces_between_chinese_signs_and_never_before_a_stop()
    {
        using var letters = new Letters("Fredoka-SemiBold", 20);
        var chinese = letters.Measure("森林里的");
        // The limit lets the first letter of "three" fit but not the word, so the whole word moves
        // on.
        Assert.Equal(["one two", "three"], TextLines.Break("one two three", letters, letters.Measure("one two t")));
        Assert.Equal(["a", "", "b"], TextLines.Break("a\n\nb", letters, 1000));
        Assert.Equal(["森林里的", "小精灵"], TextLines.Break("森林里的小精灵", letters, chinese));
        // Four signs fit, which would leave the stop alone at the start of the second line. The
        // sign before it is taken along instead.
        Assert.Equal(["森林里", "的。"], TextLines.Break("森林里的。", letters, chinese));
        Assert.Equal(["unbreakable"], TextLines.Break("unbreakable", letters, 10));
        // Even gets lines that are already broken and balances them: "three" moves down to join
        // "four". In the next case the break falls after the comma, not before it.
        Assert.Equal(["one two", "three four"], TextLines.Even(["one two three", "four"], "one two three four", letters, letters.Measure("one two three ")));
        Assert.Equal(["森林，", "里的小精"], TextLines.Even(["森林，里的", "小精"], "森林，里的小精", letters, letters.Measure("森林，里的")));
        // The last line held one sign and the stop, so FillLast moves one more sign down to it.
        Assert.Equal(["森林里的小", "精灵。"], TextLines.FillLast(["森林里的小精", "灵。"], "森林里的小精灵。", letters, letters.Measure("森林里的小精")));
    }

    [Fact]
    public void Letters_stand_as_close_as_their_font_wants()
    {
        using var letters = new Letters("Fredoka-SemiBold", 100);
        // T and o are drawn closer together than their single widths say, by 3 to 20 at size 100.
        // Two n have no such pair correction and are simply twice as wide.
        Assert.InRange(letters.Measure("T") + letters.Measure("o") - letters.Measure("To"), 3, 20);
        Assert.Equal(letters.Measure("n") * 2, letters.Measure("nn"), 0.01f);
    }

    [Fact]
    public void A_text_is_measured_once_for_all_sizes()
    {
        using var large = new Letters("Fredoka-SemiBold", 60);
        using var small = large.Of(13);
        using var anew = new Letters("Fredoka-SemiBold", 13);
        large.Measure("To 森林");
        var before = GC.GetAllocatedBytesForCurrentThread();
        // The text was measured at size 60 before, so size 13 must come from that result without
        // allocating a byte. The fresh Letters show that the width is right as well.
        var width = small.Measure("To 森林");
        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());
        Assert.Equal(anew.Measure("To 森林"), width, 0.01f);
    }

    [Fact]
    public void Chinese_signs_come_from_the_font_that_has_them()
    {
        Add(new Vector2(360, 640), room, new Text { Value = "森", FontSize = 40, Colour = SKColors.Red });
        using var seen = Seen();
        Assert.InRange(Room(seen, SKColors.Red).Size.X, 30, 50);
    }

    [Theory]
    [InlineData("Иван")]
    [InlineData("陳小明")]
    [InlineData("玥")]
    [InlineData("Nguyễn")]
    [InlineData("김민준")]
    public void Names_of_many_languages_are_written_in_one_font_each(string name)
    {
        using var letters = new Letters("Fredoka-SemiBold", 100);
        using var last = new Letters("WenQuanYiMicroHei", 100);
        using var font = new SKFont(LanternTiles.Engine.Assets.Load<SKTypeface>("WenQuanYiMicroHei"));
        Assert.True(font.ContainsGlyphs(name));
        // The whole name must be as wide as in the fallback font alone. For "Nguyễn" this means
        // that the plain letters may not come from the first font while only one sign comes from
        // the other.
        Assert.Equal(last.Measure(name), letters.Measure(name), 0.01f);
    }

    [Theory]
    [InlineData("דנה 12", "12", "דנה ")]
    [InlineData("Dana דנה", "Dana ", "דנה")]
    [InlineData("Dana 12", "Dana 12")]
    public void Numbers_in_hebrew_read_from_left_to_right(string text, params string[] parts)
    {
        using var letters = new Letters("Fredoka-SemiBold", 20);
        // The parts are listed as they stand from left to right. After Hebrew the number comes
        // first, because the line runs from right to left, yet its digits keep their order.
        Assert.Equal(parts, letters.Split(text).Select(part => part.Part));
    }

    [Fact]
    public void What_is_too_long_ends_with_dots_or_is_seen_in_part()
    {
        var text = new Text { Value = "WWWWWWWWWWWWWWWWWWWW", FontSize = 40, SmallestSize = 20, Colour = SKColors.Red, IsShortened = true };
        Add(new Vector2(360, 640), room, text);
        using (var shortened = Seen())
            Assert.InRange(Room(shortened, SKColors.Red).Size.X, room.X * 0.8f, room.X);
        text.IsShortened = false;
        text.Hidden = 60;
        using var seen = Seen();
        var written = Room(seen, SKColors.Red);
        // Twenty W are wider than the room even at the smallest size. Without shortening they are
        // cut at the node's edges, so the visible part fills exactly 200 around 360.
        Assert.Equal((360, room.X), (written.Centre.X, written.Size.X));
    }

    [Fact]
    public void The_outline_lies_around_the_letters_and_fades_with_them()
    {
        var text = new Text { Value = "I", FontSize = 60, Colour = SKColors.Red, Outline = 6, OutlineColour = SKColors.Lime };
        var node = Add(new Vector2(360, 640), room, text);
        using (var seen = Seen())
        {
            Assert.Equal(SKColors.Red, At(seen, 360, 640));
            // An outline of 6 adds 6 on the left and 6 on the right, 12 in all.
            Assert.Equal(Room(seen, SKColors.Red).Size.X + 12, Room(seen, SKColors.Lime).Size.X, 3f);
        }
        node.Alpha = 0.5f;
        // The limit 0x1f is the green of the background. Fading letter and outline separately
        // would let the lime under the letter raise it.
        using (var faded = Seen())
            Assert.InRange(At(faded, 360, 640).Green, 0, 0x1f); // no outline shines through the letter
    }

    [Fact]
    public void A_row_follows_the_text_in_it()
    {
        var row = new Node("row", Scenes.Root) { Size = new Vector2(400, 50) };
        row.Add(new Row { Spacing = new Vector2(10, 0) });
        var icon = Add(default, 40, SKColors.White, row);
        var number = new Text { FitsNode = true, Value = "5" };
        Add(default, default, number, row);
        // Icon, gap and number are centred together. With a number 30 wide the row takes 80 and
        // starts at -40, so the middle of the icon is at -20, which is -(10 + 30) / 2.
        Assert.Equal(-(10 + number.Node.Size.X) / 2, icon.Position.X, 0.01f);

        number.Value = "5000000";
        Assert.Equal(-(10 + number.Node.Size.X) / 2, icon.Position.X, 0.01f);
        number.Node.IsActive = false;
        // An inactive node takes its gap with it, so the icon alone stands in the middle.
        Assert.Equal(0, icon.Position.X);
    }
}
