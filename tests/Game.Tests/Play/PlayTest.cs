namespace LanternTiles.Tests;

/// <summary>
/// A test that plays a small board by tapping. The board is written as a text: "x layer z id, ...". Behind the id of a jar stands
/// how many embers it has room for.
/// </summary>
public abstract class PlayTest : GameTest
{
    /// <summary>The outer two match, then the inner two.</summary>
    protected const string FourInARow = "2 0 2 11, 4 0 2 12, 6 0 2 12, 8 0 2 11";

    /// <summary>A pair to take; after it two stacks are left whose tops don't match.</summary>
    protected const string Stuck = "2 0 2 13, 4 0 2 13, 8 0 2 11, 8 1 2 12, 12 0 2 12, 12 1 2 11";

    private List<MahjongUnit2D> dealt = [];

    protected void Open(string tiles, int mode = 0, int limitTime = 0)
    {
        if (Game.instance is null)
            StartLevel(1);
        var before = Game.getInstance().mahjong.scene2D;
        QuickStart.Open(new EditorData
        {
            mode = mode, modes = [mode], fix = true, star = [10, 20, 30], maxScoreRate = 1.1f, limitTime = limitTime,
            units = [.. tiles.Split(", ").Select(tile => Util.parseInts(tile, ' ')).Select(t => new EditorMJUnit(new Int3(t[0], t[1], t[2]), t[3]) { param = t.Length > 4 ? $"{t[4]}" : "" })],
        });
        WaitForPlay(after: before);
        dealt = [.. Board.mjList];
    }

    protected MahjongUnit2D At(int x, int layer, int z) => Board.mjList.Single(mj => mj.Pos == new Int3(x, layer, z));
    protected void Tap(int x, int layer, int z) => Host.Tap(At(x, layer, z).Node);

    /// <summary>The boss has no strength left, and the player throws at him.</summary>
    protected void BeatBoss()
    {
        Host.WaitFor(() => Scenes.Root.GetBelow<AttackBossTrigger>()!.Node.IsActive);
        Host.Tap(Scenes.Root.GetBelow<AttackBossTrigger>()!.Node);
    }

    // Tiles by their number in the text of the board, also when they have gone

    protected MahjongUnit2D Tile(int number) => dealt[number];
    protected string NumbersOf(IEnumerable<BaseUnit2D> units) => string.Join(' ', units.Select(unit => dealt.IndexOf((MahjongUnit2D)unit)).Order());

    protected void TapTiles(params ReadOnlySpan<int> numbers)
    {
        foreach (var number in numbers)
            Host.Tap(Tile(number).Node);
    }
}
