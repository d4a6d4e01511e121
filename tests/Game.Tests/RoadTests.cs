/*
 * Plays from the first start to the first lost level, starts the program again and compares what
 * the map shows. StartProgram, EnterMap, OpenLevel and then Win or Lose follow each other as
 * screens do, and each expects the screen that the one before leaves behind. Which tiles to tap
 * comes from FindGame, which plays copies of the layout at random until one ends as wanted. Both
 * starts use the same folder, so the second finds what the first saved.
 */
namespace LanternTiles.Tests;

/// <summary>The whole road of a new player, by mouse alone.</summary>
public class RoadTests : PlayTest
{
    private readonly string folder = Directory.CreateTempSubdirectory("lantern-tiles-").FullName;

    public RoadTests() => PlayAsShipped();

    public override void Dispose()
    {
        // The game is shut down first, so that nothing uses the folder any more when it is
        // deleted.
        base.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>As shipped, without services, nothing is connected to.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_new_player_wins_and_loses_and_finds_everything_as_left(bool isNetworkSilent)
    {
        using var connections = new Connections();
        using var silence = StartProgram(isNetworkSilent);
        Host.Tap("terms");
        Host.Tap("btnStart");
        Host.Run(1);
        EnterMap();
        Assert.Equal("level 1, 5 hearts, 0 stars", Shown());

        var level = 1;
        OpenLevel();
        // A level for which no losing game is found is won, and the next one opened. The loop
        // leaves with a level open that can be lost.
        for (; FindGame(isWon: false) is null; level++) // the first levels can't be lost
        {
            Win();
            Assert.Matches($"level {level + 1}, 5 hearts, .* stars", Shown());
            OpenLevel();
        }
        Lose();
        var left = Shown();
        Assert.Matches($"level {level}, 4 hearts, .* stars", left);
        var coins = Game.getInstance().player.getCoin();
        Assert.Empty(Host.Errors);

        using var silenceAgain = StartProgram(isNetworkSilent);
        EnterMap();
        // Level, hearts, stars and coins must be the same after the restart.
        Assert.Equal((left, coins), (Shown(), Game.getInstance().player.getCoin()));
        // Only the run with a silent network may have tried to connect; the other must have opened
        // nothing.
        Assert.Equal(isNetworkSilent, connections.Opened.Any());
        Assert.Empty(Host.Errors);
    }

    private SilentNetwork? StartProgram(bool isNetworkSilent)
    {
        Restart(folder);
        Host.FrameTime = 0.05f;
        // Null without a network, which the using declarations of the caller accept.
        var silence = isNetworkSilent ? new SilentNetwork() : null;
        InitializeOnLoad.Initialize();
        Host.WaitForScene("Start");
        Host.Run(2);
        return silence;
    }

    private void EnterMap()
    {
        Host.Tap("btnPlay");
        Host.WaitForScene("init");
        // Up to 600 steps with 10 ms of sleep, so about six seconds of real time; game time alone
        // would not let a silent network time out.
        for (var i = 0; i < 600 && Scenes.Current == "init"; i++, Thread.Sleep(10)) // the network has real time
            Host.Step();
        ReachMap();
    }

    private void ReachMap()
    {
        Host.WaitForScene("Map");
        Host.Run(4); // the figure goes on
        // The gift comes only at some places on the path.
        if (Scenes.Root.FindBelow("GiftView") is null)
            return;
        Host.Tap("btnTake"); // from the path
        Host.Run(1);
    }

    /// <summary>What the map tells of the player.</summary>
    private string Shown()
    {
        return $"level {TextOf("now", "number")}, {TextOf("PlayerInfoView", "heartText")} hearts, {TextOf("stars", "number")} stars";

        string TextOf(string view, string text) => Host.Find(view).FindBelow(text)!.Get<Text>()!.Value;
    }

    private void OpenLevel()
    {
        Host.Tap("now");
        Host.Run(1);
        Host.Tap("btnGo");
        WaitForPlay();
        FollowTutorial();
    }

    private void Win()
    {
        PlayOut(isWon: true);
        Host.WaitFor(() => Scenes.Root.FindBelow("WinView") is not null);
        Host.Run(3);
        // Read after three seconds, when the view must show the board's final score.
        Assert.Equal(Score.Write(Board.score.getScore()), Host.Find("WinView").FindBelow("score")!.Get<Text>()!.Value);
        Host.Run(2);
        Host.Tap("box2");
        Host.Run(1);
        Host.Tap("btnContinue");
        ReachMap();
    }

    private void Lose()
    {
        PlayOut(isWon: false);
        Host.WaitFor(() => Scenes.Root.FindBelow("ReviveView") is not null);
        Host.Run(1);
        // Turns down the revival; the second tap leaves the dialog that follows.
        Host.Tap("btnBack");
        Host.Run(1);
        Host.Tap("btnBack");
        ReachMap();
    }

    private void PlayOut(bool isWon)
    {
        // Searches afresh, so this is not the game that the loop's condition found. The moves come
        // from a copy, but their positions hold for the real board.
        foreach (var tile in FindGame(isWon)!.SelectMany(move => move))
            Tap(tile.pos.x, tile.pos.y, tile.pos.z);
    }

    /// <summary>Moves that end the level like this, as far as chance finds some.</summary>
    private static List<List<Tile>>? FindGame(bool isWon)
    {
        // Null means that a hundred random games didn't end this way, not that none can.
        for (var i = 0; i < 100; i++)
        {
            // A new copy for each try, since the simulation plays on the board it is given.
            var (board, moves) = (Board.layout.Copy(), new List<List<Tile>>());
            board.SkipUpdateFreeTiles = false;
            if (MahjongLayout.simulationDisposeTilesProcess(board, [], moves) == isWon)
                return moves;
        }
        return null;
    }
}
