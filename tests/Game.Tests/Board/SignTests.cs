using System.Numerics;

namespace LanternTiles.Tests;

public class SignTests : GameTest
{
    /// <summary>With every sign that can come, none lies over another one or over the tiles.</summary>
    [Theory]
    [InlineData(28)] // a clock
    [InlineData(44)] // a clock, runes, two goals
    [InlineData(73)] // runes and a wide board
    [InlineData(74)] // a clock and a high board
    public void The_signs_of_a_board_keep_clear_of_each_other(int level)
    {
        StartLevel(level);
        WaitForPlay();
        Board.wand.Node.IsActive = Board.goSnowNum.Node.IsActive = true;
        Host.Run(3);
        var signs = new Dictionary<string, Rect>
        {
            ["pause"] = Place(Board.btnPause.Node), ["combo"] = Place(Board.comboObject.Node), ["sign"] = Place(Board.score.Node.Find("track")!),
            ["dessert"] = Place(Board.wand.Node), ["goal"] = Place(Board.goTargetRoot),
        };
        if (Board.goTimer is { } timer)
            signs["clock"] = Place(timer.Node);
        if (Board.runeBG.IsActive)
            signs["runes"] = Place(Board.runeBG);
        foreach (var (name, place) in signs)
        {
            Assert.DoesNotContain(signs, other => other.Key != name && Overlap(place, other.Value));
            Assert.DoesNotContain(Board.mjList, mj => Overlap(place, Place(mj.Node)));
        }
    }

    private static Rect Place(Node node)
    {
        var size = node.Size * node.WorldScale;
        return new(node.ToWorld(node.Rect.Centre) - size / 2, size);
    }

    /// <summary>The drawn part of a sign or tile is a little smaller than its node.</summary>
    private static bool Overlap(Rect one, Rect other)
    {
        const float margin = 14;
        var apart = Vector2.Abs(one.Centre - other.Centre);
        var touch = (one.Size + other.Size) / 2 - new Vector2(margin);
        return apart.X < touch.X && apart.Y < touch.Y;
    }
}
