/*
 * Checks how level data is read, written, turned into tiles and copied. The JSON test follows one
 * level through reading and writing, and the others cover the fixed flag of a tile and the copying
 * of shared settings.
 */
using static LanternTiles.Tests.Boards;

namespace LanternTiles.Tests;

public class LevelRecordTests
{
    [Fact]
    public void A_level_file_keeps_all_it_holds()
    {
        // The empty `modes` list beside `mode` 2 must be read as the one goal 2. The spelling of
        // `flopBackForver` is the key used in the data.
        const string text =
            """{"mode":2,"modes":[],"pairsCount":8,"units":[{"x":4,"y":1,"z":6,"v":4609,"param":"6"}],"passRate":12.5,"prebuildInfo":{"units":[{"tiles":[{"pos":{"x":4,"y":1,"z":6},"value":11,"generateFix":true,"flopBackForver":false,"param":""}]}]}}""";
        var level = Json.Read<EditorData>(text);
        var again = Json.Read<EditorData>(Json.Write(level));

        // The same assertions run on the first reading and on the one after writing, so a member
        // lost in writing shows up in the second round.
        foreach (var read in new[] { level, again })
        {
            Assert.Equal([2], read.modes);
            Assert.Equal(At(4, 1, 6, JarSmall, "6"), MahjongLayout.Unit2Tile(Assert.Single(read.units), true));
            Assert.Equal(new Tile(4, 1, 6, 11, generateFix: true), Assert.Single(read.prebuildInfo!.units[0].tiles));
        }
        Assert.Equal("x:4,y:1,z:6,v:11", level.prebuildInfo!.units[0].tiles[0].ToString());
    }

    /// <summary>
    /// Faces stay fixed only if the flag is set: open cells and rocks aren't faces to keep, and 11
    /// without the flag is free to change.
    /// </summary>
    [Theory]
    [InlineData(11, true, true)]
    [InlineData(64, true, true)]
    [InlineData(0, true, false)]
    [InlineData(Rock, true, false)]
    [InlineData(11, false, false)]
    public void The_deal_keeps_faces_that_the_level_placed(int id, bool checkGen, bool isFixed) =>
        Assert.Equal(isFixed, MahjongLayout.Unit2Tile(new EditorMJUnit(default, id), checkGen).generateFix);

    [Fact]
    public void Settings_are_copied_without_the_units()
    {
        var level = new EditorData { difficulty = 4, star = [1, 2], units = [new()], comment = "kept" };
        var copy = new EditorData { comment = "mine" };
        CopyHelper.CopyParent<BaseEditorData>(copy, level);
        // Difficulty and stars come over with the base type, while the target keeps its own empty
        // units and its own comment.
        Assert.Equal((4, level.star, 0, "mine"), (copy.difficulty, copy.star, copy.units.Length, copy.comment));
    }
}
