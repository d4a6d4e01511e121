namespace LanternTiles.Tests;

public class AdventureTests : GameTest
{
    private const int Pieces = 512 + 5;

    private static Player Player => Game.getInstance().player;

    [Fact]
    public void The_burrow_is_open_twice_a_day_and_brings_a_tile_set()
    {
        AdManager.Network = new NoAds();
        EnterBurrow();
        SavePicture("burrow");
        for (var level = 1; level <= 2; level++)
        {
            Host.Tap("btnPlay");
            Host.Run(1);
            SavePicture("burrow-pregame");
            Host.Tap("btnGo");
            WaitForPlay();
            Host.Run(0.5f);
            SavePicture($"burrow-{level}");
            Assert.Contains("bgm_trail", Music.Clip?.Name);
            Board.testers.IsActive = true;
            Host.Tap("btnPass");
            Host.WaitFor(() => Scenes.Root.FindBelow("WinView") is not null);
            Host.Run(8);
            Host.Tap("box1");
            Host.Run(3);
            SavePicture("burrow-win");
            Host.Tap("btnContinue");
            Host.WaitForScene("Adventure");
            Host.Run(2);
        }
        Assert.InRange(Player.getItemNum((Player.PROP_KEY)Pieces), 2, 4);
        Host.Tap("btnPlay");
        Host.Run(1);
        Assert.NotNull(Scenes.Root.FindBelow("ChallengeTimesView"));
        SavePicture("burrow-more");
        Player.setCoin(100, "TEST");
        Host.Tap("btnBuy");
        Host.Run(1);
        Host.Press(Key.Escape);
        Player.adventureInfo.AddChallengeTimes(Game.now(true), 1); // the one that was bought
        Host.Run(1);
        Assert.Equal((true, false), (Host.Find("rests").IsActive, Scenes.Root.FindBelow("btnPlay")!.IsActive));

        Host.Tap("pieces");
        Host.Run(1);
        Assert.Empty(Host.Errors);
        SavePicture("tile-sets");
        Player.setItemNum((Player.PROP_KEY)Pieces, 20, "TEST");
        Host.Tap("set5");
        Host.Tap("btnUse");
        SavePicture("tile-sets-full");
        Game.getInstance().preGame.SelectTile(new LevelInfo());
        Assert.Equal(5, (int)MahjongImage.CurrentTileInfo!.ID);
        Player.setSelectedTileID("""{"selectedId": 999}"""); // of a newer game, from the cloud
        Game.getInstance().preGame.SelectTile(new LevelInfo());
        Assert.Equal(1, (int)MahjongImage.CurrentTileInfo!.ID);
        Assert.Empty(Host.Errors);
    }

    [Fact]
    public void Who_wants_to_leave_is_told_that_a_try_goes_too()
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
        Assert.Equal(["1 heart", "1 try"], Host.Find("things").Children.Where(thing => thing.IsActive).Select(thing => thing.Find("number")!.Get<Text>()!.Value));
        Assert.Empty(Host.Errors);
    }

    private void EnterBurrow()
    {
        StartMap();
        Player.setMaxMission(2, 10, true, true);
        ScriptHost.Run("MapModule.show()", "test");
        Host.Run(2);
        Host.Tap("adventure");
        Host.WaitForScene("Adventure");
        Host.Run(2);
    }
}
