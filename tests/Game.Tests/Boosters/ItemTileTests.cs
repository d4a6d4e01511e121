/*
 * Checks which special tiles lie on level 41 when the player carries boosters, has won in a row or
 * keeps losing. A test starts the level, changes the player or the configuration, and then calls
 * OpenWith, which hands over the carried items before the deal. After WaitForPlay, Special sums up
 * the faces that are not common, and AssertPairs compares the board with its layout.
 */
using static LanternTiles.Player;

namespace LanternTiles.Tests;

public class ItemTileTests : PlayTest
{
    private static Player Player => Game.getInstance().player;

    /// <summary>Opens level 41 and gives its board before it is dealt.</summary>
    private void OpenWith(params PROP_KEY[] items)
    {
        // Remembered so that the wait below cannot end on the board that was there before, which
        // would then get the items.
        var before = Game.instance?.mahjong.scene2D;
        QuickStart.OpenLevel(41);
        Host.WaitFor(() => Game.getInstance().mahjong.scene2D is { } board && board != before);
        Board.setCarryItem([.. items]);
    }

    /// <summary>
    /// Sorted by face, so the order of dealing doesn't matter: two tiles of 71 and one of 74 give
    /// "2x71 1x74".
    /// </summary>
    private string Special => string.Join(' ', Board.mjList.Select(mj => mj.id).Where(id => !GameConfig.isCommonMJ(id)).CountBy(id => id)
        .OrderBy(kind => kind.Key).Select(kind => $"{kind.Value}x{kind.Key}"));

    /// <summary>
    /// Flowers count as one kind (-1) and seasons as another (-2): two different flowers make an
    /// even number, while other faces are counted one by one.
    /// </summary>
    private void AssertPairs()
    {
        Assert.All(Board.mjCommonList.CountBy(mj => GameConfig.isFlower(mj.id) ? -1 : GameConfig.isSeason(mj.id) ? -2 : mj.id), kind => Assert.Equal(0, kind.Value % 2));
        Assert.All(Board.mjList, mj => Assert.Equal(mj.id, Board.layout.Tiles[mj.Pos].value));
        Assert.Empty(Host.Errors);
    }

    [Fact]
    public void What_the_player_takes_along_lies_on_the_board()
    {
        StartLevel(41);
        OpenWith(PROP_KEY.K_TABLET_HAMMER, PROP_KEY.K_TABLET_DASH, PROP_KEY.K_TABLET_DESSERT, PROP_KEY.K_ITEM_TORCH);
        WaitForPlay();
        Assert.Equal("2x71 4x72 1x74 12x3841", Special);
        Assert.All(Board.mjList, mj => Assert.Equal(mj.isFixed(), mj.mask.Node.IsActive)); // the torch
        AssertPairs();
    }

    [Fact]
    public void Wins_in_a_row_bring_tiles_and_lift_the_combo()
    {
        StartLevel(41);
        Player.setSelectPetId(1);
        // Five wins lie beyond 3, the last step of the configuration below.
        Player.streakInfo.streak = 5;
        Game.getInstance().petStreakConfigStr = """{"StreakNum": ["1_103|1", "2_106|1", "3_107|3"]}""";
        OpenWith();
        WaitForPlay();
        SavePicture("gifts");
        Assert.Equal("2x73 1x74 8x3841", Special);
        Assert.Equal(3, Board.comboObject.getComboNum());
        AssertPairs();
    }

    /// <summary>A hint takes the place of what the player doesn't know yet, and of extra time where no clock runs.</summary>
    [Theory]
    [InlineData("106|106|101|101", "", "2x71 1x74 2x3841")]
    [InlineData("105|105|101|101", "", "2x71 2x73 1x74")]
    [InlineData("102|102|101|101", "102", "2x71 2x73 1x74")]
    public void Who_keeps_losing_gets_help(string help, string locked, string tiles)
    {
        StartLevel(41);
        // Three failures meet Times = 3, and a single entry leaves the weighted choice no
        // alternative.
        Player.saveProp(PROP_KEY.K_NEW_LEVEL_FAIL_TIMES, 3);
        Game.getInstance().dynamicItemConfig.data = [new() { Times = 3, item = [help], weight = [1] }];
        if (locked != "")
            Game.getInstance().pregameConfig.dicUnits.Remove((PROP_KEY)int.Parse(locked));
        OpenWith();
        WaitForPlay();
        Assert.Equal(tiles, Special);
        AssertPairs();
    }
}
