namespace LanternTiles.Tests;

/// <summary>A test that plays small boards. A board stands in a text: "x layer z id, ...". Its tiles are known by their number.</summary>
[Collection("Whole game")]
public abstract class PlayTest : GameTest
{
    /// <summary>The outer two match, then the inner two.</summary>
    protected const string FourInARow = "2 0 2 11, 4 0 2 12, 6 0 2 12, 8 0 2 11";

    private List<MahjongUnit2D> tiles = [];

    protected static GameScene2D Board => Game.getInstance().mahjong.scene2D!;

    protected void Open(string units)
    {
        if (Game.instance is null)
            QuickStart.Run(1);
        var before = Game.getInstance().mahjong.scene2D;
        QuickStart.Open(new EditorData
        {
            modes = [0], fix = true, star = [10, 20, 30], maxScoreRate = 1.1f,
            units = [.. units.Split(", ").Select(unit => Util.parseInts(unit, ' ')).Select(u => new EditorMJUnit(new Int3(u[0], u[1], u[2]), u[3]))],
        });
        Host.WaitFor(() => Game.getInstance().mahjong.scene2D is { isGameStarted: true } board && board != before);
        tiles = [.. Board.mjList];
    }

    protected MahjongUnit2D Tile(int number) => tiles[number];
    protected string NumbersOf(IEnumerable<BaseUnit2D> units) => string.Join(' ', units.Select(unit => tiles.IndexOf((MahjongUnit2D)unit)).Order());

    protected void Tap(params ReadOnlySpan<int> numbers)
    {
        foreach (var number in numbers)
            Host.Tap(Tile(number).Node);
    }
}
