/*
 * Plays one level from the view before it to the win and compares the events that each service
 * received, word for word and in order. OpenBeforeLevel prepares the player and the view, the test
 * then plays by taps alone, and RecordedEvents holds what was told. Analytics have their own
 * wording, while product and tracking share theirs.
 */
using static LanternTiles.EventService;
using static LanternTiles.Player.PROP_KEY;

namespace LanternTiles.Tests;

public class LevelEventTests : PlayTest
{
    private const string Used = "level_type=0, level_id=4, item_id=K_ITEM_TIP, day=1, current_num=1, src=ingame, streak=0, num=1, "
        + "booster_id=K_ITEM_TIP, booster_type=Normal, total_num=1";

    [Fact]
    public void Each_service_hears_of_a_level_in_order()
    {
        var events = RecordedEvents.Start();
        OpenBeforeLevel();
        // Drops what the map and the view before the level have told, so the lists below begin
        // with btnGo.
        events.Clear();
        Host.Tap("btnGo");
        WaitForPlay();
        Host.Tap("btnHelp");
        // The first tap may select the tile or do something else. If the tile is now selected, the
        // second tap goes to its neighbour in the list, otherwise to whatever is first by then.
        while (Board.mjList.Count > 0)
        {
            Host.Tap(Board.mjList[0].Node);
            Host.Tap(Board.mjList[Board.selectedMJ == Board.mjList[0] ? 1 : 0].Node);
        }
        Host.WaitFor(() => Scenes.Root.FindBelow("WinView") is not null);
        Host.Run(1);
        // Score and time differ from run to run, so they are read from the game and put into the
        // expected texts. The time is what follows the last "=".
        var (score, time) = (Game.getInstance().player.getMissionScore(0, 4), events[Product].Last(line => line.StartsWith("LevelTime")).Split('=')[^1]);

        Assert.Equal(
        [
            "EnterLevel level_type=0, level_id=4, Streak=0, PetName=none, day=1",
            "Chapter_0_Level_4_Enter",
            "Chapter_0_Level_4Use_K_ITEM_TIP",
            "UseItem ItemID=K_ITEM_TIP, Level=4, Day=D1, CurrentNum=1, Streak=0",
            "LevelWin D1=Chapter_0_Level_4",
            "Chapter_0_Level_4_Win",
            "Chapter_0_Level_4_Star3",
            $"LevelTime Chapter_0_Level_4={time}",
            "EnterView name=WinView",
        ], events[Analytics]);
        // Product and tracking both get these four. Tracking also hears of the entry, which
        // product does not, and attribution hears of the entry alone.
        string[] both =
        [
            $"UseItem {Used}",
            "FirstUseItem day=1, level_type=0, level_id=4, item_id=K_ITEM_TIP",
            $"LeaveLevel PetName=none, level_type=0, level_id=4, day=1, reason=success, star=3, score={score}, oddTileNum=0",
            $"LevelTime level_id=4, time={time}",
        ];
        Assert.Equal(both, WithoutPlayer(Product));
        Assert.Equal(["EnterLevel level_type=0, level_id=4, Streak=0, PetName=none, day=1", .. both], WithoutPlayer(Tracking));
        Assert.Equal(["EnterLevel level_type=0, level_id=4, Streak=0, PetName=none, day=1"], events[Attribution]);
        // Properties of the player are checked here by their beginning and end, since
        // WithoutPlayer takes them out of the comparisons.
        Assert.Contains(events[Product], line => line.StartsWith("player K_ITEM_TIP=1, ") && line.EndsWith("K_LOGIN_DAYS=1"));
        Assert.Empty(Host.Errors);

        IEnumerable<string> WithoutPlayer(EventService service) => events[service].Where(line => !line.StartsWith("player "));
    }

    private void OpenBeforeLevel()
    {
        StartMap();
        AppsFlyerManager.GetInstance()!.initSDK();
        var game = Game.getInstance();
        game.guide.skipAll();
        game.player.setMaxMission(0, 4, isForce: true, skipSave: true);
        // The tip has to be unlocked, because the test uses it through btnHelp.
        Unlock(K_ITEM_TIP);
        game.preGame.currentSelectMissionId = 4;
        game.preGame.deal(true, false);
        Host.Run(3);
    }
}
