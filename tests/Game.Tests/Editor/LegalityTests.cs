/*
 * Builds small levels from text and checks which message EditorMap.checkMapLegal gives for them.
 * An empty message means the level is legal; otherwise the first broken rule is named, with the
 * places or counts concerned. Unit reads one unit from its text, and no editor has to be started.
 */
namespace LanternTiles.Tests;

public class LegalityTests
{
    /// <summary>Units as "x layer z id" or "x layer z id/setting".</summary>
    [Theory]
    [InlineData("0", "", "")]
    [InlineData("0", "2 0 2 11, 4 0 2 11", "")]
    [InlineData("0", "2 0 2 2049, 4 0 2 2049", "illegal strict:True mode:Normal, units don`t match")]
    [InlineData("1", "2 0 2 11, 4 0 2 11", "illegal strict:True mode:Rune, units don`t match")]
    [InlineData("1", "2 0 2 2049, 4 0 2 2049, 8 0 2 2305", "illegal strict:True mode:Rune, units don`t match")]
    [InlineData("2 1", "2 0 2 2049, 4 0 2 2049, 8 0 2 2305", "")]
    [InlineData("5", "2 0 2 4353, 4 0 2 4353, 8 0 2 4609", "illegal homesprite: sprite num:2, home num:4")]
    [InlineData("5", "2 0 2 4353, 4 0 2 4353, 8 0 2 4609/2", "")]
    [InlineData("0", "2 0 2 11, 4 0 2 11, 3 0 2 3585", "unattached armour:(3, 0, 2)")]
    [InlineData("0", "2 0 2 11, 4 0 2 11, 2 0 2 3073, 4 0 2 3073", "illegal icing:(2, 0, 2),(4, 0, 2)")]
    [InlineData("0", "2 0 2 11, 2 0 4 11, 2 0 2 3073, 2 0 4 3073", "")]
    [InlineData("0", "2 0 2 11, 2 0 4 11, 2 0 2 3075, 2 0 4 3074", "illegal icing:(2, 0, 2),(2, 0, 4)")]
    [InlineData("0", "2 0 2 11, 4 0 2 11, 2 0 2 3075, 4 0 2 3075", "")]
    [InlineData("0", "2 0 2 11, 4 0 2 11, 2 0 4 3073", "unattached icing:(2, 0, 4)")]
    [InlineData("3", "2 0 2 11, 4 0 2 11, 2 1 2 2561", "unattached Goblin:(2, 1, 2)")]
    [InlineData("2", "2 0 2 11, 4 0 2 11, 8 1 2 2305", "illegal layer sprite:(8, 1, 2)")]
    [InlineData("2", "4 0 2 2305, 6 0 12 2306", "illegal big sprite:(4, 0, 2),(6, 0, 12)")]
    [InlineData("0", "2 0 2 11, 4 0 2 11, 8 0 2 7169", "unattached LOCK: (8, 0, 2)")]
    [InlineData("0", "2 0 2 11, 4 0 2 11, 2 0 2 7169, 4 0 2 7169, 4 0 2 6913", "illegal key 1 num 1, lock 2")]
    [InlineData("0", "2 0 2 11, 4 0 2 11, 2 0 2 7169, 2 0 2 6913, 4 0 2 6913", "")]
    [InlineData("0", "2 0 2 11, 4 0 2 11, 6 0 2 11, 8 0 2 3329", "illegal pair:4, units num is odd")]
    [InlineData("0", "2 0 2 11, 3 0 2 11", "conflict unit at: (3, 0, 2)")]
    [InlineData("0", "2 0 2 11, 3 1 2 11", "")]
    public void The_first_broken_rule_is_told(string modes, string units, string fault)
    {
        // Several modes are separated by spaces: runes with a 2305 unit fail under mode 1 alone
        // but pass under 2 1. An empty text gives a level without units, which is legal.
        var level = new EditorData { modes = Util.parseInts(modes, ' '), units = [.. units.Split(", ", StringSplitOptions.RemoveEmptyEntries).Select(Unit)] };
        // Units at one place belong together, as with a lock on a tile. Tiles are two cells wide:
        // x 2 and 4 lie side by side, x 2 and 3 conflict, and on the next layer x 3 is free again.
        // With two sprites, a home without a setting is refused as num 4, while the setting 2
        // fits.
        Assert.Equal(fault, EditorMap.checkMapLegal(level, nullableStrict: true));
    }

    [Fact]
    public void Only_a_strict_check_minds_what_is_no_goal()
    {
        // The same units that the strict check refuses above for mode 1: the 2305 unit is no goal
        // of a rune level.
        var level = new EditorData { modes = [(int)MissionMode.Rune], units = [Unit("2 0 2 2049"), Unit("4 0 2 2049"), Unit("8 0 2 2305")] };
        Assert.Equal("", EditorMap.checkMapLegal(level, nullableStrict: false));
        // Left out, the argument must still lead to a refusal here.
        Assert.NotEqual("", EditorMap.checkMapLegal(level));
    }

    private static EditorMJUnit Unit(string text)
    {
        var setting = text.Split('/');
        var numbers = Util.parseInts(setting[0], ' ');
        // 8 0 2 4609/2 becomes place (8, 0, 2), id 4609 and setting 2; without a slash the setting
        // is empty.
        return new EditorMJUnit(new Int3(numbers[0], numbers[1], numbers[2]), numbers[3], setting.ElementAtOrDefault(1) ?? "");
    }
}
