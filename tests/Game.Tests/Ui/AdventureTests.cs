/*
 * Plays the burrow, the adventure that is open a limited number of times a day, through its real
 * scenes. EnterBurrow raises the player's level until the map offers the entry, then taps it. The
 * tests win boards, leave one, or write the number of wins directly, and compare the path, the
 * pieces of tile sets and the tries with the loaded configuration. Numbers of levels and rewards
 * are read from there, so changed data need not break the tests.
 */
namespace LanternTiles.Tests;

public class AdventureTests : GameTest
{
    /// <summary>
    /// The item key that counts pieces of tile set 5, the set which is put to use further down.
    /// </summary>
    private const int Pieces = 512 + 5;

    private static Player Player => Game.getInstance().player;
    private static AdventureConfig Config => Game.getInstance().adventureConfig;

    [Fact]
    public void The_burrow_is_open_some_times_a_day_and_brings_a_tile_set()
    {
        AdManager.Network = new NoAds();
        EnterBurrow();
        SavePicture("burrow");
        var times = Config.Overall.ChallengeTimes;
        for (var level = 1; level <= times; level++)
        {
            Host.Tap("btnPlay");
            Host.Run(1);
            SavePicture("burrow-pregame");
            Host.Tap("btnGo");
            // The list of level maps starts over when there are more tries than entries: with 4
            // entries, the fifth try plays the first one again.
            foreach (var map in Config.LevelMap[(level - 1) % Config.LevelMap.Length].Levels)
            {
                WaitForPlay();
                Host.Run(0.5f);
                SavePicture($"burrow-{map}");
                Assert.Contains("bgm_trail", Music.Clip?.Name);
                PassBoard();
            }
            Host.Run(8);
            Host.Tap("box1");
            Host.Run(3);
            SavePicture("burrow-win");
            Host.Tap("btnContinue");
            Host.WaitForScene("Adventure");
            Host.Run(2);
        }
        var pieces = Config.GetRewardUnit(Config.GetDungeonUnit(1)!.Reward1)!.TileNum;
        // Each win draws its number of pieces from the configured choices, so only bounds are
        // sure: 3 wins of 1 to 3 pieces give 3 to 9.
        Assert.InRange(Player.getItemNum((Player.PROP_KEY)Pieces), times * pieces.Min(), times * pieces.Max());
        Host.Tap("btnPlay");
        Host.Run(1);
        // With the day's tries used up, the play button leads to the offer of another try.
        Assert.NotNull(Scenes.Root.FindBelow("ChallengeTimesView"));
        SavePicture("burrow-more");
        Player.setCoin(100, "TEST");
        Host.Tap("btnBuy");
        Host.Run(1);
        Host.Press(Key.Escape);
        Player.adventureInfo.AddChallengeTimes(Game.now(true), 1); // the one that was bought
        Host.Run(1);
        // The bought try is used up as well, so the burrow shows that it rests and hides its play
        // button.
        Assert.Equal((true, false), (Host.Find("rests").IsActive, Scenes.Root.FindBelow("btnPlay")!.IsActive));

        Host.Tap("pieces");
        Host.Run(1);
        Assert.Empty(Host.Errors);
        SavePicture("tile-sets");
        // Sets the count directly to what completes the set, so that the test does not depend on
        // luck.
        Player.setItemNum((Player.PROP_KEY)Pieces, 20, "TEST");
        Host.Tap("set5");
        Host.Tap("btnUse");
        SavePicture("tile-sets-full");
        Game.getInstance().preGame.SelectTile(new LevelInfo());
        Assert.Equal(5, (int)MahjongImage.CurrentTileInfo!.ID);
        Player.setSelectedTileID("""{"selectedId": 999}"""); // of a newer game, from the cloud
        Game.getInstance().preGame.SelectTile(new LevelInfo());
        // An unknown set falls back to set 1 and raises no error.
        Assert.Equal(1, (int)MahjongImage.CurrentTileInfo!.ID);
        Assert.Empty(Host.Errors);
    }

    [Fact]
    public void A_try_goes_with_who_leaves_and_no_item_keeps_it()
    {
        EnterBurrow();
        Host.Tap("btnPlay");
        Host.Run(1);
        Host.Tap("btnGo");
        WaitForPlay();
        Board.tryFirstOp();
        Host.Tap("btnPause");
        Host.Run(1);
        Host.Tap("btnClose");
        Host.Run(1);
        SavePicture("burrow-leave");
        // Leaving after a move costs the heart and the try, and the warning has to name both.
        Assert.Equal(["1 heart", "1 try"], Things());
        Host.Press(Key.Escape);
        Host.Run(1);
        Board.showTimeupView();
        // When the time is up the list names the heart alone.
        Assert.Equal(["1 heart"], Things());
        Assert.Empty(Host.Errors);

        // Only the active children are read, because entries that do not apply stay in the view
        // and are merely hidden.
        IEnumerable<string> Things() =>
            Host.Find("things").Children.Where(thing => thing.IsActive).Select(thing => thing.Find("number")!.Get<Text>()!.Value);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)] // before the player has seen his path
    public void After_the_last_level_the_player_hears_once_that_a_new_round_begins(bool endsAfterTheWin)
    {
        var folder = Directory.CreateTempSubdirectory("lantern-tiles-").FullName;
        Restart(folder);
        EnterBurrow();
        var levels = Config.LevelMap.Length;
        // The path is first shown one win short of the end, so that the next visit has a last step
        // to present.
        SetWins(levels - 1);
        Game.loadScene("Adventure");
        Host.Run(0.1f);
        SetWins(levels);
        if (endsAfterTheWin)
        {
            Host.Step();
            // The same folder is used again, so the finished path has to be restored from what was
            // saved.
            Restart(folder);
            EnterBurrow();
        }
        else
        {
            Game.loadScene("Adventure");
        }
        Host.Run(1.6f);
        SavePicture($"burrow-finished-{endsAfterTheWin}");
        // The figure stands one place past the last win: 5 wins put it on place 6 if there is one,
        // otherwise on the last place.
        var end = Math.Min(levels + 1, Host.Find("levels").Children.Length); // more levels than places share the last one
        Assert.Equal((levels, $"{end}"), (Ticks(), FigurePlace()));
        Assert.False(Scenes.Root.FindBelow("btnPlay")!.IsActive);
        Host.WaitFor(() => Host.Find("Canvas").Find("newRound")!.IsActive);
        Host.Run(1);
        SavePicture("burrow-new-round");
        Host.Press(Key.Escape); // he has read it
        Host.WaitForScene("Map");
        Host.Run(2);
        Host.Tap("adventure");
        Host.WaitForScene("Adventure");
        Host.Run(2);
        // Reading the message has begun the new round, so the ticks are gone, the figure is back
        // on place 1 and the message does not return.
        Assert.Equal((0, "1", false), (Ticks(), FigurePlace(), Host.Find("Canvas").Find("newRound")!.IsActive));
        Assert.Empty(Host.Errors);
        // The game moves to another folder first, since it still works in the one that is about to
        // be deleted.
        Restart(Directory.CreateTempSubdirectory("lantern-tiles-").FullName);
        Directory.Delete(folder, recursive: true);

        static void SetWins(int wins)
        {
            Player.adventureInfo.GetInfo(1, needCreate: true)!.winTimes = wins;
            Player.saveAdventure();
        }
        // Positions are compared exactly and Single throws without a match, so this works only
        // while the figure stands on a place, not while it walks.
        static string FigurePlace() =>
            Scenes.Root.FindBelow("levels")!.Children.Single(place => place.Position == Scenes.Root.FindBelow("figure")!.Position).Name;
        static int Ticks() => Scenes.Root.FindBelow("levels")!.Children.Count(place => place.FindBelow("check") is not null);
    }

    private void EnterBurrow()
    {
        StartMap();
        Player.setMaxMission(2, 10, true, true);
        // The map is shown anew because its entries depend on the level that was just raised.
        ScriptHost.Run("MapModule.show()", "test");
        Host.Run(2);
        Host.Tap("adventure");
        Host.WaitForScene("Adventure");
        Host.Run(2);
    }
}
