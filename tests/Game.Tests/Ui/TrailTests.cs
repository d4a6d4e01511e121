/*
 * Walks the trail, an activity whose levels each give a charm and whose end is a chest. GoToTrail
 * brings a new player there from the map, OpenLevel starts the next level, and ChooseCharm answers
 * the choice before its first board. Tests that need a later state don't play up to it: they send
 * won levels as events, or save the progress as text, reload the player and load the scene again.
 * Progress lives partly in scripts, which is why some checks ask those.
 */
namespace LanternTiles.Tests;

public class TrailTests : GameTest
{
    /// <summary>
    /// Looked up anew at every use, so that a test which restarts the game does not hold on to the
    /// former player.
    /// </summary>
    private static Player Player => Game.getInstance().player;
    private static ActivityLevelConfigUnit[] Levels => Game.getInstance().trailConfig!.levelConfig.data;

    [Fact]
    public void Levels_with_a_charm_for_each_lead_to_a_chest()
    {
        GoToTrail();
        for (var level = 1; level <= Levels.Length; level++)
        {
            OpenLevel();
            // A level can have several boards in a row. The charm is chosen before the first and
            // serves for all of them.
            for (var map = 0; map < Levels[level - 1].Maps.Length; map++)
            {
                if (map == 0)
                    ChooseCharm();
                WaitForPlay();
                Host.Run(1);
                SavePicture($"trail-{level}-{map}-play");
                Assert.Contains("bgm_trail", Music.Clip?.Name);
                PassBoard();
            }
            Host.Run(1);
            Host.Tap("btnClaim");
            Host.WaitForScene("Trail");
        }
        // The first card is taken each time, yet all charms differ, so one that the player already
        // has is not offered again.
        Assert.Equal(Levels.Length, Game.getInstance().poolString.Split('|').Distinct().Count());
        // Listening starts after the last level, so that its rewards don't mix with those of the
        // chest.
        var given = new List<EVTPropChange>();
        EventManager.GetInstance().AddEventListener<EVTPropChange>(EventConfig.GAME.PROP_CHANGE, this, change => given.Add(change!));
        Host.Run(6); // the figure goes to the chest first
        SavePicture("trail-chest");
        var shown = Host.Find("GiftView").FindBelow("rewards")!.Children.Select(gift => gift.Find("number")!.Get<Text>()!.Value).ToArray();
        Assert.NotEmpty(shown);
        // Compared before the button is tapped: the gifts are already given when the dialog shows
        // them. Hearts for some time are left out on both sides, as they are shown as a duration
        // with a space in it. The order must agree too.
        Assert.Equal(
            shown.Where(number => !number.Contains(' ')), // hearts for some time
            given.Where(gift => gift.key != nameof(Player.PROP_KEY.K_INFINITE_HEART_TIME)).Select(gift => Score.Write(gift.changeValue)));
        Host.Tap("btnTake");
        Host.Run(1);
        Host.Press(Key.Escape);
        Host.WaitForScene("Map");
        Assert.Empty(Host.Errors);
    }

    [Fact]
    public void A_trail_that_was_walked_before_midnight_makes_room_for_the_next_one_though_its_chest_opens_later()
    {
        // Makes midnight independent of the machine that runs the test.
        Host.Zone = TimeZoneInfo.Utc;
        // 23.9 hours are 23:54. The 600 seconds in the minimised window below therefore end after
        // midnight, on the next day.
        Host.UtcNow = Host.UtcNow.Date.AddHours(23.9);
        GoToTrail();
        for (var level = 1; level <= Levels.Length; level++)
        {
            // Each level is reported as won on this day without being played, in rising order,
            // just as the boards would report it.
            var won = new LevelInfo(LevelType.Trail) { Trail = new() { Level = level } };
            EventManager.GetInstance().DispachLuaEvent(EventConfig.GAME.COMPLETE_MISSION, Json.Write(new EVTCompleteMission { levelInfo = won, wonAt = Game.now(true) }));
        }
        // Leaves before the figure has opened the chest, so that it is still waiting when the day
        // changes.
        ScriptHost.Run("MapModule.show()", "test");
        Host.WaitForScene("Map");
        Host.Minimise();
        Host.StayMinimised(600);
        Host.Restore();
        Host.Run(2);
        Host.Tap("trail");
        Host.WaitForScene("Trail");
        Host.WaitFor(() => Scenes.Root.FindBelow("btnTake") is { IsActiveInTree: true });
        Host.Run(1);
        // As long as the chest has not been emptied, neither a level nor the wait for tomorrow may
        // be offered. A missing node counts as not offered.
        Assert.False(Scenes.Root.FindBelow("btnPlay") is { IsActive: true } || Scenes.Root.FindBelow("tomorrow") is { IsActive: true });
        Host.Tap("btnTake");
        // Taking the gifts is what makes room: only then does the next trail offer its first
        // level.
        Host.WaitFor(() => Scenes.Root.FindBelow("btnPlay") is { IsActive: true });
        Host.Run(3);
        SavePicture("trail-next");
        Assert.Empty(Host.Errors);
    }

    [Fact]
    public void Where_another_game_is_further_the_figure_just_stands_there()
    {
        GoToTrail();
        Player.saveProp(Player.PROP_KEY.K_ACTIVITY_PROGRESS, """{"level":2,"charms":{},"wonAt":0,"openedAt":0}""");
        // The saved text takes effect only when the player is read again, and the scene must be
        // loaded after that.
        Player.ReloadData();
        Game.loadScene("Trail");
        Host.Run(0.1f);
        // Checked after a tenth of a second, which leaves no time for a walk: the figure has to be
        // put at level 2 from the beginning.
        Assert.Equal(Host.Find("levels").Find("2")!.Position, Host.Find("figure").Position);
    }

    /// <summary>An update can bring levels, but no places for them.</summary>
    [Fact]
    public void A_trail_with_more_levels_than_places_leads_to_its_chest_all_the_same()
    {
        GoToTrail();
        ScriptHost.Run("require('ui.trail.TrailLevels').COUNT = 9", "test");
        // Level 10 is one past the nine levels set above, so all are won, and the chest has not
        // been opened yet.
        Player.saveProp(Player.PROP_KEY.K_ACTIVITY_PROGRESS,
            """{"level":10,"charms":{"1":1,"2":2,"3":3,"4":4,"5":5,"6":6,"7":7,"8":8,"9":9},"wonAt":1,"openedAt":0}""");
        Player.ReloadData();
        Game.loadScene("Trail");
        Host.Run(4);
        SavePicture("trail-crowded");
        Host.Tap("btnTake");
        Assert.Empty(Host.Errors);
    }

    [Fact]
    public void A_level_that_was_won_when_the_window_closed_is_not_played_again()
    {
        // Both starts share this folder, so the second one finds what the first has saved.
        var folder = Directory.CreateTempSubdirectory("lantern-tiles-").FullName;
        Restart(folder);
        GoToTrail();
        Host.Run(2);
        Host.Tap("btnPlay");
        Host.Run(1);
        Host.Tap("btnGo");
        ChooseCharm();
        WaitForPlay();
        Board.tryFirstOp();
        // The level is won, but the game ends before any dialog is answered. The win must
        // therefore be saved at this moment and not when the reward is claimed.
        Board.setGameOver(true);
        // Noted before the restart and set after it, so that the game starts on the following day.
        var tomorrow = Host.UtcNow.AddDays(1);
        Restart(folder);
        Host.UtcNow = tomorrow;
        StartMap();
        ScriptHost.Run("next, isOfToday = require('ui.trail.Trail').level(), require('ui.trail.Trail').isOfToday()", "test");
        // Level 1 counts as won, so level 2 is next, and the trail is recognised as one of an
        // earlier day.
        Assert.Equal(("2", "false"), (ScriptHost.Find("next").ToString(), ScriptHost.Find("isOfToday").ToString()));
        // Moves the game to another folder first, so that the old one is no longer in use when it
        // is deleted.
        Restart(Directory.CreateTempSubdirectory("lantern-tiles-").FullName);
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void A_loss_there_counts_for_nothing_on_the_map()
    {
        GoToTrail();
        OpenLevel();
        ChooseCharm();
        WaitForPlay();
        Board.failLevel(FailType.NoMath);
        // All the counters that follow the levels of the map must be untouched by this loss.
        Assert.Equal((0, 0), (Player.dt2Info.FailTimes, Player.dt2Info.PlayTimes));
        Assert.Equal(0, Player.getPropInt(Player.PROP_KEY.K_NEW_LEVEL_FAIL_TIMES, 0));
        Assert.Equal(0, Player.levelStreakData.ContinueLoseTimes);
    }

    [Fact]
    public void Who_plays_a_lost_level_again_chooses_anew()
    {
        GoToTrail();
        OpenLevel();
        ChooseCharm();
        WaitForPlay();
        // Shows that a charm had been recorded, without which the empty text at the end would
        // prove nothing.
        Assert.NotEqual("", Game.getInstance().poolString);
        Board.failLevel(FailType.NoMath);
        Host.Run(2);
        Host.Tap("btnBack");
        Host.WaitForScene("Trail");
        OpenLevel();
        // Waits for the board but not for play, since the check has to happen before a new charm
        // is chosen.
        Host.WaitFor(() => Game.getInstance().mahjong.scene2D is not null);
        Assert.Equal("", Game.getInstance().poolString);
    }

    [Fact]
    public void Who_knows_at_once_which_charm_to_take_is_told_nothing()
    {
        GoToTrail();
        OpenLevel();
        Host.WaitFor(() => Scenes.Root.FindBelow("BuffSelectView") is not null);
        // Long enough for the cards to be tapped, but shorter than the 1.5 seconds after which
        // ChooseCharm finds the explanation. The two seconds further down make sure that it does
        // not come late either.
        Host.Run(0.65f);
        Host.Tap("btnTake");
        WaitForPlay();
        Host.Run(2);
        Assert.False(Game.getInstance().guide.isGuidePlaying());
    }

    /// <summary>What the player takes along shows itself before play begins.</summary>
    [Fact]
    public void Charms_count_what_is_brought_along()
    {
        GoToTrail();
        ScriptHost.Run("require('ui.pet.Pets').choose(1) require('ui.trail.Trail').take('2', 12)", "test");
        OpenLevel();
        Host.WaitFor(() => Game.getInstance().mahjong.scene2D is not null);
        // The item is added once the board exists and before the charm is chosen, so it belongs to
        // what is brought along.
        Board.setCarryItem([Player.PROP_KEY.K_TABLET_HAMMER]);
        ChooseCharm();
        // Compares only the beginning of the saved text, as the fields after the energy of pet 1
        // are of no interest here.
        Assert.StartsWith("""{"chosen":1,"energy":{"1":10}""", Player.getProp(Player.PROP_KEY.K_PET, ""));
    }

    [Fact]
    public void The_tutorial_points_at_charms_and_hears_what_is_done_with_them()
    {
        GoToTrail();
        var guide = Game.getInstance().guide;
        // Puts known steps in place of the configured ones, so the test depends on how the guide
        // works and not on the shipped texts. It must happen before the level opens and the guide
        // begins.
        Game.getInstance().guideConfig.getGuideMission((int)Guide.SpecialTrigger.BuffChooseGuide)!.units = Json.Read<GuideMissionData>("""
            {"units": [{"type": 2, "id": 4, "param": "2|20|20"}, {"type": 2, "id": 5, "param": "2"}, {"type": 1, "id": 5, "param": "2"},
            {"type": 2, "id": 7}, {"type": 2, "id": 8}, {"type": 1, "id": 17}, {"type": 1, "id": 19}]}
            """).units;
        OpenLevel();
        Host.WaitFor(() => Scenes.Root.GetBelow<GuideMaskView>().Exists());
        Host.Run(0.5f);
        SavePicture("charm-guide");
        var card = Host.Find("card2");
        // The light has to lie on the card, but not exactly in its middle: less than half the
        // height of the card is allowed.
        Assert.True(System.Numerics.Vector2.Distance(card.WorldPosition, Scenes.Root.GetBelow<GuideMaskView>()!.highlight.WorldPosition) < card.Size.Y / 2);
        Host.Tap(card);
        Assert.Null(Scenes.Root.GetBelow<GuideMaskView>());
        Host.Tap("card1");
        // Each further tap on a card moves the guide on by one trigger, and taking the charm ends
        // it.
        Assert.Equal((int)Guide.GUIDE_TRIGGER_TYPE.SELECT_THREE_BUFF, guide.currentTrigger?.id);
        Host.Tap("card3");
        Assert.Equal((int)Guide.GUIDE_TRIGGER_TYPE.CANCEL_BUFF_OR_SELECT_CHOOSE, guide.currentTrigger?.id);
        Host.Tap("btnTake");
        Assert.False(guide.isGuidePlaying());
        Assert.Empty(Host.Errors);
    }

    private void GoToTrail()
    {
        // Set before the game starts, so no test on the trail meets a video.
        AdManager.Network = new NoAds();
        StartMap();
        Player.setMaxMission(1, 10, true, true);
        // The progress is set first, and the map is then shown with it, so that the trail can be
        // tapped there.
        ScriptHost.Run("MapModule.show()", "test");
        Host.Run(2);
        Host.Tap("trail");
        Host.WaitForScene("Trail");
    }

    /// <summary>
    /// Expects the trail to be open with a level to play. It returns right after the last tap, so
    /// callers still have to wait for the choice, the board or the guide.
    /// </summary>
    private void OpenLevel()
    {
        Host.Run(2);
        Assert.Contains("bgm_trail", Music.Clip?.Name);
        Host.Tap("btnPlay");
        Host.Run(1);
        Host.Tap("btnGo");
    }

    private void ChooseCharm()
    {
        Host.WaitFor(() => Scenes.Root.FindBelow("BuffSelectView") is not null);
        // By now the explanation that comes with the first choice is on the screen. Tapping a card
        // must be enough to end it, which is checked before the charm is taken.
        Host.Run(1.5f);
        SavePicture("charm-choice-" + Scenes.Root.AllBelow<GuideSpeakView>().Count()); // the first one is explained
        Host.Tap("card1");
        Assert.False(Game.getInstance().guide.isGuidePlaying());
        Host.Tap("btnTake");
    }
}
