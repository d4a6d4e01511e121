/*
 * Checks which tiles are marked golden and which tile then shows the mark. The mark is kept by
 * position in Board.layoutInfo, and changeSingleMj2Dt afterwards brings it into view on the tile
 * at that place. Both tests lay out Stack, the first with an item and a rock added.
 */
namespace LanternTiles.Tests;

public class GoldenMarkTests : PlayTest
{
    /// <summary>Four tiles wait for none, one for one other, one for two.</summary>
    private const string Stack = "2 0 2 11, 2 1 2 12, 2 2 2 11, 8 0 2 12, 12 0 2 13, 16 0 2 13";

    [Fact]
    public void A_golden_tile_lies_as_deep_as_the_difficulty_asks_for()
    {
        Open(Stack + ", 8 0 8 73, 8 0 14 3329");
        var told = 0;
        EventManager.GetInstance().AddEventListener(EventConfig.GAME.ENTER_DT, Board, _ => told++);
        var config = Game.getInstance().dt2Config = new() { data = [new() { complexInterval = [0.99f, 0.01f], diffi2Complex = [2, 1, 1] }] };
        config.init();
        Board.initDT2Poss(Board.layout);
        Board.initDT2Poss(Board.layout);
        // The first call picks the tile under two others, the second the one under one, following
        // the 2 and the 1 that lead diffi2Complex.
        Assert.Equal([Tile(0).Pos, Tile(1).Pos], Board.layoutInfo.mjDT2s.Keys);

        for (var i = 0; i < 6; i++)
            Board.initDT2Poss(Board.layout);
        // Eight calls for six possible tiles: the last two mark nothing and raise no event.
        Assert.Equal((6, 6), (Board.layoutInfo.mjDT2s.Count, told)); // neither the item nor the rock
        Assert.Empty(Host.Errors);
    }

    [Fact]
    public void The_mark_belongs_to_its_place()
    {
        Open(Stack);
        Board.layoutInfo.MarkGolden(Tile(4).Pos);
        Assert.True(Board.changeSingleMj2Dt(() => { }));
        Assert.False(Board.changeSingleMj2Dt(() => Assert.Fail("all have their mark")));
        Board.layoutInfo.MarkGolden(Tile(5).Pos);
        Assert.True(Board.changeSingleMj2Dt(() => { }));
        Host.Run(0.6f);
        SavePicture("golden");
        Assert.True(IsGolden(4) && IsGolden(5));

        var move = new GameScene2D.MoveParam();
        move.Units.Add(new(Tile(4), Tile(4).Pos, new Int3(12, 0, 8)));
        // The move takes the mark along to (12, 0, 8), while setting Pos by hand leaves marks
        // where they are. So tile 3, put on that place, turns golden.
        Board.handleMoveMJ(move);
        (Tile(4).Pos, Tile(3).Pos) = (Tile(3).Pos, Tile(4).Pos);
        Tile(5).Pos = new Int3(30, 0, 2);
        Board.updateRealBody(false);
        Board.updateAttachs();
        Assert.Equal((true, false, false), (IsGolden(3), IsGolden(4), IsGolden(5)));
        Assert.Empty(Host.Errors);
    }

    private bool IsGolden(int number) => Tile(number).Node.GetBelow<DTDecorator>() is { Node.IsActiveInTree: true };
}
