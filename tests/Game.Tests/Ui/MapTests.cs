/*
 * Drives the map as a player would and checks the dialogs, the way from chapter to chapter, the
 * road itself, the shop and the settings. The constructor starts the map and records shop and
 * chapter events in `told`; Dispose fails a test that left errors in the host. Many tests set the
 * progress with resetLevel, enter the map through Return, win with setMaxMission and enter again,
 * so that the map sees a change between two visits. Open and Return wait long enough for a dialog
 * or scene to settle before the next tap.
 */
using System.Numerics;
using static LanternTiles.EventConfig;

namespace LanternTiles.Tests;

public class MapTests : GameTest
{
    /// <summary>
    /// The events in the order they came. Tests compare their number and kind, for example to see
    /// that a shop that opened also closed.
    /// </summary>
    private readonly List<GAME> told = [];

    private static Game Game => Game.getInstance();
    private static Player Player => Game.player;
    private static EventManager Bus => EventManager.GetInstance();

    /// <summary>The dialogs that are open, the front-most last.</summary>
    private static string[] Dialogs => [.. Util.getCurrentCanvas()!.AllBelow<ViewAction>().Select(dialog => dialog.Node.Name)];

    public MapTests()
    {
        StartMap();
        // Connected after StartMap, so `told` holds what happens from then on.
        foreach (var name in new[] { GAME.SHOP_OPENED, GAME.CLOSE_SHOP, GAME.UNLOCK_CHAPTER })
            Bus.AddEventListener(name, this, _ => told.Add(name));
    }

    public override void Dispose()
    {
        Assert.Empty(Host.Errors);
        base.Dispose();
    }

    [Fact]
    public void A_tap_on_the_first_level_opens_the_dialog_before_it()
    {
        Host.Tap("now");
        Host.Step();
        Assert.Equal(["PreGameView"], Dialogs);
        Assert.Equal((0, 1), (Game.preGame.currentSelectChapterId, Game.preGame.currentSelectMissionId));
        Host.Run(1);
        // Closes the dialog of the first tap, so that the empty list below speaks for the locked
        // level alone.
        Host.Press(Key.Escape);
        Host.Run(1);
        Host.Tap("locked");
        Host.Run(1);
        Assert.Empty(Dialogs);
    }

    [Theory]
    [InlineData(GAME.WIN_SHOW_MAP_SCENE)]
    [InlineData(GAME.SHOW_MAP_SCENE)]
    [InlineData(GAME.SHOW_STAGE_SCENE)]
    [InlineData(GAME.SHOW_TRAIL_SCENE)]
    [InlineData(GAME.SHOW_CLIMBTOWER_SCENE)]
    [InlineData(GAME.SHOW_ACTIVITY_SCENE)]
    public void Every_way_out_of_a_level_leads_to_the_map(GAME way)
    {
        QuickStart.OpenLevel(2);
        Host.WaitForScene("Game");
        Return(way);
        Host.Tap("btnPlay");
        Host.Step();
        Assert.Equal(["PreGameView"], Dialogs);
    }

    /// <summary>
    /// The first row opens the chapter for nothing, the second pays 300 of 500 coins. In the third,
    /// one coin is missing: the chapter stays shut, nothing is taken, and the play button leads to
    /// the shop.
    /// </summary>
    [Theory]
    [InlineData(0, 0, "Mill Pond", 0)]
    [InlineData(300, 500, "Mill Pond", 200)]
    [InlineData(300, 299, "", 299)]
    public void After_its_last_level_a_chapter_leads_into_the_next_one(int cost, int coins, string opened, int coinsLeft)
    {
        Game.chapterConfig.data[1].UnlockCost = cost;
        Player.setCoin(coins, "TEST");
        Player.resetLevel(0, 15, 1000, 3);
        // A first visit before the win: the map must not open the chapter while level 15 is still
        // to be played.
        Return(GAME.SHOW_MAP_SCENE);
        Assert.Empty(told);
        // Chapter 0 has 15 levels, so 16 stands for having won the last one.
        Player.setMaxMission(0, 16, true, false);
        Return(GAME.WIN_SHOW_MAP_SCENE);
        Host.Run(2);
        // A chapter that costs something may ask first; a free one opens without this dialog, so
        // the tap depends on it.
        if (Dialogs is ["NoMatchView"])
        {
            Host.Tap("btnConfirm");
            Host.Run(1);
        }
        // A missing chapter sign ends the whole chain with null, which becomes the empty text that
        // the third row expects.
        Assert.Equal(opened, Util.getCurrentCanvas()!.FindBelow("chapter")?.FindBelow("title")!.Get<Text>()!.Value ?? "");
        Assert.Equal((opened == "" ? 0 : 1, coinsLeft), (told.Count, Player.getCoin()));
        Host.Run(4);
        Host.Tap("btnPlay");
        Host.Step();
        Assert.Equal(opened == "" ? ["ShopView"] : ["PreGameView"], Dialogs);
        Assert.Equal(opened == "" ? LanguageMgr.getInstance().GetText("toast_noMoney") : null, Util.getCurrentCanvas()!.GetBelow<Toast>()?.goText.Value);
    }

    /// <summary>That level looks out from below the clouds that hide the chapter.</summary>
    [Fact]
    public void The_first_level_of_a_closed_chapter_cannot_be_tapped_open()
    {
        // The test grants no coins, so the price cannot be paid, and a tap on the level ends in
        // the shop with a toast instead of the level's dialog.
        Game.chapterConfig.data[1].UnlockCost = 300;
        Player.resetLevel(0, 15, 1000, 3);
        Player.setMaxMission(0, 16, true, false);
        Return(GAME.SHOW_MAP_SCENE);
        Host.Run(2);
        Host.Tap("now");
        Host.Step();
        Assert.Equal(["ShopView"], Dialogs);
        Assert.NotNull(Util.getCurrentCanvas()!.GetBelow<Toast>());
    }

    /// <summary>The program was closed after the win, before the map could open the next chapter.</summary>
    [Fact]
    public void The_figure_follows_into_a_chapter_that_opens_later()
    {
        Player.resetLevel(0, 15, 1000, 3);
        Player.setMaxMission(0, 16, true, false);
        // Enters by the plain event and not by the one for a win, so the map has to notice from
        // the saved progress that a chapter is due.
        Return(GAME.SHOW_MAP_SCENE);
        Host.Run(4);
        Assert.Equal([GAME.UNLOCK_CHAPTER], told);
        // Both must stand on the same spot, give or take one unit; the figure would otherwise be
        // left in the old chapter.
        Assert.InRange(Vector2.Distance(Host.Find("figure").WorldPosition, Host.Find("now").WorldPosition), 0, 1);
    }

    [Fact]
    public void After_the_last_level_of_all_none_is_offered_and_a_garland_stays()
    {
        var chapter = Game.chapterConfig.data[^1].ChapterID;
        var mission = Player.getMissionNum(chapter);
        Player.resetLevel(chapter, mission, 1000, 3);
        Return(GAME.SHOW_MAP_SCENE);
        // As long as the last level is still to be won, its garland must be missing.
        Assert.Null(Scenes.Root.FindBelow("festival"));
        // One past the last mission of the last chapter means that no level is left.
        Player.setMaxMission(chapter, mission + 1, true, false);
        // The garland and its text have to be there right after the win and on a later visit
        // alike.
        foreach (var way in new[] { GAME.WIN_SHOW_MAP_SCENE, GAME.SHOW_MAP_SCENE })
        {
            Return(way);
            Host.Run(3);
            Assert.InRange(Vector2.Distance(Host.Find("figure").WorldPosition, Host.Find("festival").WorldPosition), 0, 1);
            Assert.Equal(LanguageMgr.getInstance().GetText("map_last_level"), Host.Find("lastLevel").GetBelow<Text>()!.Value);
        }
        // Levels already won can still be played when there is no next one.
        Host.Tap("done");
        Host.Step();
        Assert.Equal(["PreGameView"], Dialogs);
    }

    /// <summary>Lands are made as they come near.</summary>
    [Fact]
    public void The_whole_road_can_be_scrolled_from_its_last_level_to_the_first()
    {
        var chapter = Game.chapterConfig.data[^1].ChapterID;
        Player.resetLevel(chapter, Player.getMissionNum(chapter), 1000, 3);
        Return(GAME.SHOW_MAP_SCENE);
        var (view, lands) = (Host.Find("view").Get<ScrollView>()!, Host.Find("lands"));
        // At the start just the lands near the player exist. Were the whole road built at once,
        // the scrolling below would test nothing.
        Assert.InRange(lands.Children.Length, 1, 3);
        // Small steps with a frame after each give the map the chance to make the lands as they
        // come into view.
        for (var place = 1f; place >= 0; place -= 0.01f)
        {
            view.NormalisedPosition = new(0, place);
            Host.Step();
        }
        var numbers = lands.AllBelow<Text>().Where(text => text.Node.Name == "number").Select(text => int.Parse(text.Value));
        // Sorted, the numbers must match 1 up to the count of levels, so a gap fails as well as a
        // number that shows up twice.
        Assert.Equal(Enumerable.Range(1, Game.missionConfig.units.Length), numbers.Order());
    }

    /// <param name="atTheEnd">Places behind the last level.</param>
    [Theory]
    [InlineData("Trail", "levels", 1)]
    [InlineData("Trail", "charms", 0)]
    [InlineData("Adventure", "levels", 1)]
    public void A_path_beside_the_map_has_a_place_for_each_of_its_levels(string scene, string row, int atTheEnd)
    {
        // The script module says how many levels there are, and the scene must have a place named
        // after each number. Surplus places do not fail the test.
        ScriptHost.Run($"count = require('ui.{scene.ToLowerInvariant()}.{scene}').count()", "test");
        var needed = int.Parse($"{ScriptHost.Find("count")}") + atTheEnd;
        Game.loadScene(scene);
        Host.WaitForScene(scene);
        var lacking = Enumerable.Range(1, needed).Select(number => $"{number}").Except(Host.Find(row).Children.Select(place => place.Name));
        Assert.True(!lacking.Any(), $"content/Resources/Scenes/{scene}.xml lacks place {string.Join(", ", lacking)} of its \"{row}\"");
    }

    [Fact]
    public void The_way_to_the_next_chapter_is_offered_once()
    {
        Game.chapterConfig.data[1].UnlockCost = 300;
        Player.setCoin(500, "TEST");
        Player.resetLevel(0, 15, 1000, 3);
        Return(GAME.SHOW_MAP_SCENE);
        Player.setMaxMission(0, 16, true, false);
        Return(GAME.WIN_SHOW_MAP_SCENE);
        Host.Tap("btnPlay"); // before it opens by itself
        // Long enough for the map to make its own offer too. The tap and the map together must
        // still bring one dialog.
        Host.Run(3);
        Assert.Equal(["NoMatchView"], Dialogs);
        Host.Press(Key.Escape);
        // Once declined, the offer must not come back by itself during this visit.
        Host.Run(3);
        Assert.Empty(Dialogs);
    }

    /// <summary>Else the player would win the next chapter's first level on the board of an old one.</summary>
    [Fact]
    public void No_chapter_opens_while_the_player_is_on_his_way_into_another_level()
    {
        Player.resetLevel(0, 15, 1000, 3);
        Return(GAME.SHOW_MAP_SCENE);
        Player.setMaxMission(0, 16, true, false);
        Return(GAME.WIN_SHOW_MAP_SCENE);
        // Picks an old level while the opening of the next chapter is still due.
        Host.Tap("done");
        // Read before time passes, because the opening chapter could change the selection.
        var chosen = Game.preGame.currentSelectMissionId;
        Host.Run(1);
        Host.Tap("btnGo");
        // The pattern also fails on null, so this waits until the scene exists and its tiles are
        // laid.
        Host.WaitFor(() => Game.mahjong.scene2D is { mjList.Count: > 0 });
        Assert.Equal((0, chosen), (Board.levelInfo.Normal.Chapter, Board.levelInfo.Normal.Mission));
    }

    [Fact]
    public void What_happens_on_the_map_waits_for_open_dialogs_and_keeps_its_order()
    {
        Open("btnSettings");
        // 'guide' is queued first but must run last, so the kind decides the order and not the
        // time of adding. The step that is added from within a running gift waits for it and still
        // comes before the guide. The 0.5 returned is how long a step holds up the next one.
        Host.Find("left").Add(new LuaBehaviour
        {
            luaScript = """
                local Arrival = require('ui.map.Arrival')
                local function note(word) return function() Player.setNick(Player.getNick() .. word) return 0.5 end end
                Player.setNick('-')
                Arrival.add('guide', note('c'))
                Arrival.add('gift', function()
                    Arrival.add('gift', note('b')) -- waits until this one is over
                    return note('a')()
                end)
                """,
        });
        Host.Run(2);
        // The settings are still open, so nothing has run yet.
        Assert.Equal("-", Player.getNick());
        Host.Press(Key.Escape);
        Host.WaitFor(() => Player.getNick() == "-a");
        // At 0.4 the step of 0.5 is not over, so "b" must still be missing. Further down, 0.4 and
        // then 0.2 exceed it, and "c" has come.
        Host.Run(0.4f);
        Assert.Equal("-a", Player.getNick());
        Host.WaitFor(() => Player.getNick() == "-ab");
        Host.Run(0.4f);
        Assert.Equal("-ab", Player.getNick());
        Host.Run(0.2f);
        Assert.Equal("-abc", Player.getNick());
    }

    [Fact]
    public void Entries_close_the_gap_of_one_that_is_not_there()
    {
        // The entries ask for 0, 100 and 0 coins, so with 99 the middle one hides and the third
        // moves up to one step of 96 below the first.
        Node[] entries = [.. new[] { 0, 100, 0 }.Select(AddEntry)];
        Player.setCoin(99, "TEST");
        Host.Step();
        Assert.Equal([true, false, true], entries.Select(entry => entry.IsActive));
        Assert.Equal(96, entries[0].Position.Y - entries[2].Position.Y, 0.1f);
        Player.setCoin(100, "TEST");
        Host.Step();
        // With 100 coins the middle entry is back, and the third has made room for it again.
        Assert.Equal(96, entries[1].Position.Y - entries[2].Position.Y, 0.1f);

        static Node AddEntry(int coins)
        {
            var entry = Assets.Load<Template>("MapEntry")!.Make(Util.getCurrentCanvas()!.Find("left"));
            entry.Add(new LuaBehaviour
            {
                luaScript = $"require('ui.map.Entry').new(self.node, {{ isThere = function() return Player.getCoin() >= {coins} end }})",
            });
            return entry;
        }
    }

    [Fact]
    public void Settings_count_at_once()
    {
        Open("btnSettings");
        Host.Tap(Host.Find("music").Find("toggle")!);
        Host.Tap("name");
        Host.Type("Ann of the woods"); // takes the place of "Player"
        Host.Press(Key.Enter);
        // Read while the dialog is still open: the settings need no closing or confirming to take
        // effect.
        Assert.Equal((false, "Ann of the woods"), (AudioManager.getInstance().MusicOn, Player.getNick()));

        Host.Tap("choice");
        Host.Step();
        // The last row is Chinese. Choosing it must bring the player back to the map with the
        // button already translated.
        Host.Tap(Host.Find("rows").Children[^1]);
        Host.Run(3);
        Assert.Equal(("Map", "开始第 1 关"), (Scenes.Current, Host.Find("btnPlay").FindBelow("label")!.Get<Text>()!.Value));
    }

    [Fact]
    public void Who_wants_coins_sees_them_first()
    {
        Open("btnBuyCoin");
        SavePicture("shop-coins");
        Assert.True(Host.Find("ShopView").FindBelow("coins")!.IsActive);
    }

    [Fact]
    public void The_shop_takes_coins_for_boosters()
    {
        var hammer = OpenBoosters(coins: 130);
        Host.Tap(hammer);
        Assert.Equal((10, 1), (Player.getCoin(), Player.getItemNum(Player.PROP_KEY.K_ITEM_HAMMER)));
        // Lets the pause after a purchase pass. A tap that comes sooner would be dropped as a
        // double click and would not show the lack of coins.
        Host.Run(0.6f);
        Host.Tap(hammer);
        // The hammer costs 120, so 130 coins leave 10, and the second tap must change nothing.
        Assert.Equal((10, 1), (Player.getCoin(), Player.getItemNum(Player.PROP_KEY.K_ITEM_HAMMER)));
        Assert.Equal(LanguageMgr.getInstance().GetText("toast_noMoney"), Util.getCurrentCanvas()!.AllBelow<Toast>().Last().goText.Value);
        Assert.True(Host.Find("coins").IsActive);
    }

    [Theory]
    [InlineData(2)]
    [InlineData(4)]
    public void Of_several_quick_clicks_on_a_price_the_first_one_pays(int clicks)
    {
        var hammer = OpenBoosters(coins: 1000);
        ClickQuickly();
        // One hammer for 120 leaves 880 of 1000, however many clicks came. After the pause the
        // next burst pays once more and leaves 760.
        Assert.Equal((880, 1), (Player.getCoin(), Player.getItemNum(Player.PROP_KEY.K_ITEM_HAMMER)));
        Host.Run(0.6f);
        Host.InOneFrame(ClickQuickly); // on a slow machine
        Assert.Equal((760, 2), (Player.getCoin(), Player.getItemNum(Player.PROP_KEY.K_ITEM_HAMMER)));

        void ClickQuickly()
        {
            // Ten frames between the clicks make them separate clicks and not one held press.
            for (var click = 0; click < clicks; click++)
            {
                Host.Tap(hammer);
                for (var frame = 0; frame < 10; frame++)
                    Host.Step();
            }
        }
    }

    /// <summary>Returns the place of the hammer's price.</summary>
    private Vector2 OpenBoosters(int coins)
    {
        Player.resetLevel(0, 8, 1000, 3);
        Player.setCoin(coins, "TEST");
        // Starts from none, so the tests can compare the number of hammers directly.
        Player.setItemNum(Player.PROP_KEY.K_ITEM_HAMMER, 0, "TEST");
        Open("btnBuyCoin");
        Host.Tap("tabItems");
        // A position and not the node, so a test can tap the same spot again whatever the shop
        // does to the button.
        return Host.Find("201").Find("button")!.WorldPosition;
    }

    [Theory]
    [InlineData("here")]
    [InlineData("cloud")]
    public void The_player_says_which_of_two_games_stays(string choice)
    {
        // The other save stands at mission 3 of chapter 1. After the 15 levels of chapter 0 that
        // makes level 18, as the label below must say.
        Bus.DispachLuaEvent(LOGIN.SAVE_USER_TO_CHOOSE, """{"userInfo":{"K_COIN":"230","K_MAP_CHAPTER_MISSION_INFO":"{\"data\":[{\"chapterId\":1,\"missionId\":3}]}"}}""");
        Host.Run(1);
        // Escape must not get round the choice: the dialog has to be there still for the lookup
        // that follows.
        Host.Press(Key.Escape);
        Host.Run(1);
        Assert.Equal("Level 18", Host.Find("cloud").Find("level")!.Get<Text>()!.Value);
        KeepGame(choice);
        Host.WaitFor(() => Dialogs.Length == 0);
        Host.Run(3);
        Assert.Equal("Map", Scenes.Current);
    }

    [Theory]
    [InlineData("btnSettings")]
    [InlineData("btnBuyCoin")]
    [InlineData("btnBuyHeart")]
    [InlineData("btnPlay")]
    public void Two_clicks_in_one_long_frame_open_one_dialog(string button)
    {
        // Both taps arrive before a frame can show the dialog and cover the button, so the second
        // one reaches the same button.
        Host.InOneFrame(() =>
        {
            Host.Tap(button);
            Host.Tap(button);
        });
        Host.Run(1);
        Assert.Single(Dialogs);
    }

    /// <summary>Each button is pressed twice, and again while the dialog closes: early while it still opens, or when it stands.</summary>
    [Theory]
    [InlineData("btnSettings", 0)]
    [InlineData("btnSettings", 1)]
    [InlineData("btnBuyCoin", 0)]
    [InlineData("btnBuyCoin", 1)]
    [InlineData("btnBuyHeart", 0)]
    [InlineData("btnBuyHeart", 1)]
    public void No_button_leaves_a_dialog_that_hangs(string opener, float wait)
    {
        // The loop needs no body: each call opens the dialog afresh and tries control i, until the
        // index reaches the number of controls.
        for (var i = 0; PressButton(i); i++);
        // The last call returned with its dialog still open, so it is closed here before openings
        // and closings of the shop are compared.
        Host.Run(1);
        Host.Press(Key.Escape);
        Host.Run(1);
        Assert.Equal(told.Count(name => name == GAME.SHOP_OPENED), told.Count(name => name == GAME.CLOSE_SHOP));

        bool PressButton(int i)
        {
            var place = Host.Find(opener).WorldPosition;
            Host.Tap(place);
            Host.Tap(place);
            Host.Run(wait);
            var dialog = Util.getCurrentCanvas()!.GetBelow<ViewAction>()!;
            // Counted anew in each round, since the dialog is a new one; hidden controls cannot be
            // tapped and are left out.
            var controls = dialog.Node.AllBelow<Control>(alsoHidden: false).ToArray();
            if (i == controls.Length)
                return false;
            // Kept as a position because the control may be gone by the time of the later taps.
            var button = controls[i].Node.WorldPosition;
            Host.Tap(button);
            Host.Tap(button);
            Host.Run(0.1f);
            Host.Tap(button);
            Host.Run(1);
            // A button may have opened further dialogs. Up to four presses of Escape may close
            // them; what is still open then counts as hanging.
            for (var presses = 0; Dialogs.Length > 0; presses++)
            {
                Assert.True(presses < 4, $"{controls[i].Node} leaves {Dialogs[0]}");
                Host.Press(Key.Escape);
                Host.Run(1);
            }
            // Some buttons lead out to the start scene. The way back to the map gives the next
            // round the same beginning.
            if (Scenes.Current == "Start")
            {
                Host.Run(1);
                Host.Tap("btnPlay");
            }
            Host.WaitForScene("Map");
            Host.Run(1);
            return true;
        }
    }

    private void Open(string button)
    {
        Host.Tap(button);
        Host.Run(1);
    }

    /// <summary>
    /// Sends the event by which a level hands over to the map, then waits for the loading to end
    /// and for the map to settle.
    /// </summary>
    private void Return(GAME way)
    {
        Bus.DispachLuaEvent(way, "{}");
        Host.WaitFor(() => !Game.isLoadingScene);
        Host.Run(1);
    }
}
