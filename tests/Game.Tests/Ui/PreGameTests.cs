/*
 * Follows the player from the map through the dialogs that may come before a level: PreGameView,
 * HeartView, and those for a chapter or one more adventure. The constructor starts the map and
 * chooses the current level; a test then sets up Player and Game, opens a dialog through PreGame,
 * and taps it as a player would. Results are read from Dialogs, from the player's stock and coins,
 * and from events such as ENTER_MISSION and OPEN_SHOP. Many tests tap twice or at awkward moments,
 * because a dialog must neither charge twice nor start a level twice.
 */
using System.Numerics;
using static LanternTiles.EventConfig;
using static LanternTiles.Player.PROP_KEY;

namespace LanternTiles.Tests;

/// <summary>The way from the map into a level.</summary>
public class PreGameTests : GameTest
{
    /// <summary>
    /// One entry for each OPEN_SHOP event, as source and reason. Tests use it to tell a purchase
    /// that went through from one that sent the player to the shop.
    /// </summary>
    private readonly List<string> shops = [];

    private static Game Game => Game.getInstance();
    private static Player Player => Game.player;
    private static PreGame PreGame => Game.preGame;

    /// <summary>The dialogs that are open, the front-most last.</summary>
    private static ViewAction[] Dialogs => [.. Util.getCurrentCanvas()!.AllBelow<ViewAction>()];

    /// <summary>
    /// The map is started first, then the level is chosen that PreGame.deal opens unless a test
    /// chooses another.
    /// </summary>
    public PreGameTests()
    {
        StartMap();
        PreGame.autoSetCurrentSelectChapterId();
        EventManager.GetInstance().AddEventListener<EVTOpenShop>(GAME.OPEN_SHOP, this, shop => shops.Add($"{shop!.src} {shop.reason}"));
    }

    public override void Dispose()
    {
        // A test whose own checks pass still fails here if the host has noted an error.
        Assert.Empty(Host.Errors);
        base.Dispose();
    }

    [Fact]
    public void The_play_button_opens_the_chosen_level_once_however_often_it_is_pressed()
    {
        var entered = new List<EVTEnterMission>();
        EventManager.GetInstance().AddEventListener<EVTEnterMission>(GAME.ENTER_MISSION, this, evt => entered.Add(evt!));
        PreGame.deal(isManual: true, isRevive: false);
        Host.Step();
        Host.Tap("btnGo"); // too early: the dialog still opens
        Host.Run(1);
        Assert.Empty(entered);

        // The place is kept, since the later tap must land there even when the button is already
        // on its way out.
        var go = Host.Find("btnGo").WorldPosition;
        Host.Tap(go);
        Host.Tap(go);
        Host.Press(Key.Escape);
        // Opening the dialog again while the level is being entered must not lead to a second
        // entry either.
        PreGame.show(isManual: true, isRevive: false);
        Host.WaitForScene("Game", 5);
        Host.Run(3);
        // One event for level 1, after two taps, Escape and another show.
        Assert.Equal([1], entered.Select(evt => evt.levelId));

        var first = Game.mahjong.scene2D; // and once more from there, as after a loss
        Open(() => PreGame.deal(isManual: true, isRevive: false));
        Host.Tap("btnGo");
        // The scene's name stays "Game", so a new level is recognised by its scene object being
        // another one that exists.
        Host.WaitFor(() => Game.mahjong.scene2D != first && Game.mahjong.scene2D.Exists(), 5);
    }

    [Fact]
    public void A_booster_is_paid_when_it_is_chosen_and_taken_from_the_stock_by_the_level()
    {
        UnlockBoosters();
        // Enough for one hot combo at 40, which leaves 60. Its stock is emptied below so that it
        // has to be bought.
        Player.setCoin(100, "TEST");
        Player.setItemNum(K_TABLET_DASH, 0, "TEST");
        Player.setItemNum(K_TABLET_DESSERT, 0, "TEST");
        Player.setItemNum(K_INFINITE_HAMMER, 600, "TEST");
        Open(() => PreGame.deal(true, false));

        Host.Tap("item1"); // a hint of the two in stock
        Host.Tap("item4"); // hot combo, for 40
        // The first tap buys and chooses, the second gives up the choice, and the third chooses
        // again from the stock. Only the first one costs coins.
        Host.Tap("item4");
        Host.Tap("item4");
        Host.Tap("item2"); // the hammer is endless and always comes along
        // The bought booster is still in stock: choosing does not use it up, entering the level
        // does.
        Assert.Equal((60, 1, 0), (Player.getCoin(), Player.getItemNum(K_TABLET_DASH), shops.Count));
        // One coin less than the price, so the tap opens the shop and no coins are taken.
        Player.setCoin(59, "TEST");
        Host.Tap("item3"); // dessert, for 60
        Assert.Equal((59, "Pregame K_TABLET_DESSERT"), (Player.getCoin(), shops.Single()));
        Host.Run(1);
        Host.Press(Key.Escape); // the shop
        Host.Run(1);
        Host.Tap("torch");

        EVTEnterMission? entered = null;
        // Listens before the tap, because the event arrives while the button is handled and is
        // checked right after it.
        EventManager.GetInstance().AddEventListener<EVTEnterMission>(GAME.ENTER_MISSION, this, evt => entered = evt);
        Host.Tap("btnGo");
        Assert.Equal([K_ITEM_TORCH, K_TABLET_TIPS, K_TABLET_HAMMER, K_TABLET_DASH], entered!.items);
        // The hammer is missing here because endless use covers it. So its stock stays at 2, while
        // hints go from 2 to 1 and hot combos from 1 to 0.
        Assert.Equal([K_ITEM_TORCH, K_TABLET_TIPS, K_TABLET_DASH], entered.unfreeItems);
        Assert.Equal((1, 2, 0, 1), (Player.getItemNum(K_TABLET_TIPS), Player.getItemNum(K_TABLET_HAMMER), Player.getItemNum(K_TABLET_DASH), Player.getItemNum(K_ITEM_TORCH)));
    }

    /// <summary>The lantern club makes boosters cheaper. It can begin or end while the dialog is open.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_booster_costs_what_the_dialog_says(bool isMember)
    {
        UnlockBoosters();
        Player.setCoin(1000, "TEST");
        Player.setItemNum(K_TABLET_DASH, 0, "TEST");
        Player.setItemNum(K_ITEM_TORCH, 0, "TEST");
        // The dialog opens with the opposite membership, which then changes. The shown price must
        // follow without the dialog being opened anew.
        Player.handleSetVip(!isMember, false);
        Open(() => PreGame.deal(true, false));
        Player.handleSetVip(isMember, false);
        var dialog = Dialogs[0].Get<PreGameView>()!;
        foreach (var (button, price) in new[] { ("item4", dialog.lstItem[3].coinFrame.coinNum), ("torch", dialog.torchExchangeNum) })
        {
            // Price and coins are read before the tap, as both may change with it. What is missing
            // afterwards must equal the text that was shown.
            var (said, coins) = (price.Value, Player.getCoin());
            Host.Tap(button);
            Assert.Equal(said, $"{coins - Player.getCoin()}");
        }
    }

    [Theory]
    [InlineData("left", 2, 1)]
    [InlineData("closed", 2, 1)]
    [InlineData("played", 1, 0)]
    public void Boosters_come_back_from_a_level_that_was_left_before_the_first_move(string end, int hints, int dashes)
    {
        var folder = Directory.CreateTempSubdirectory("lantern-tiles-").FullName;
        // A folder of its own lets the test restart the game with the same saved data.
        Restart(folder);
        StartMap();
        PreGame.autoSetCurrentSelectChapterId();
        UnlockBoosters();
        Player.setItemNum(K_TABLET_DASH, 0, "TEST");
        // With a stock of 0, the one hot combo to be chosen is this one with a time limit.
        Player.addItemNum(K_TIME_TABLET_DASH, 1, "TEST");
        // Kept to check that the booster comes back with its old limit and not with a new one.
        var expiry = Player.GetBoosterInfo(K_TABLET_DASH).nextTimeLimitEndTime;
        Open(() => PreGame.deal(true, false));
        Host.Tap("item1");
        Host.Tap("item4");
        Host.Tap("btnGo");
        WaitForPlay();
        // Both are taken on entering: one of two hints is left, and the limited hot combo is gone.
        Assert.Equal((1, 0), (Player.getItemNum(K_TABLET_TIPS), Player.GetBoosterInfo(K_TABLET_DASH).displayNum));

        // Counts as the first move. From then on the boosters are spent, so leaving gives nothing
        // back.
        if (end == "played")
            Board.tryFirstOp();
        if (end == "closed")
        {
            // Starts again from the saved data without leaving the level first, as when the
            // program is closed in the middle of it.
            Restart(folder);
            StartMap();
        }
        else
        {
            Board.forceQuit(null);
            Host.WaitForScene("Map");
        }
        var dash = Player.GetBoosterInfo(K_TABLET_DASH);
        // Before the first move the hints return to 2 and the hot combo to 1 with its old expiry.
        // After it 1 and 0 remain, and -1 stands for no limit.
        Assert.Equal((hints, dashes, dashes > 0 ? expiry : -1), (Player.getItemNum(K_TABLET_TIPS), dash.displayNum, dash.nextTimeLimitEndTime));
        // The game moves to another folder before the old one is deleted.
        Restart(Directory.CreateTempSubdirectory("lantern-tiles-").FullName);
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void Who_has_no_heart_when_endless_ones_end_is_asked_before_the_level_opens()
    {
        Player.setHeart(0);
        Player.setCoin(100, "TEST");
        // Five endless seconds let the dialog open with no heart of one's own. The ten seconds
        // below outlast them, so the need for a heart shows only at the button.
        Player.setItemNum(K_INFINITE_HEART, 5, "TEST");
        Open(() => PreGame.deal(true, false));
        Host.Run(10);
        Host.Tap("btnGo");
        Host.Run(1);
        Assert.Equal("HeartView", Dialogs[^1].Node.Name);

        // Buying hearts closes the front dialog and leaves the one before the level, from which
        // the player can go on.
        Host.Tap(Host.Find("best").Find("button")!);
        Host.Run(2);
        Assert.Equal("PreGameView", Dialogs.Single().Node.Name);
        Host.Tap("btnGo");
        Host.WaitForScene("Game", 5);
    }

    [Fact]
    public void On_the_level_that_brings_a_booster_it_is_free()
    {
        // Makes the hot combo unlock on the very level that is chosen.
        Game.unlockItem(K_TABLET_DASH, 0, 1);
        Player.setItemNum(K_TABLET_DASH, 0, "TEST");
        Open(() => PreGame.deal(true, false));
        Host.Tap("item4");
        Host.Tap("btnGo");
        Host.WaitForScene("Game", 5);
        // There was nothing in stock, yet the choice neither opened the shop nor left one behind.
        Assert.Equal((0, 0), (Player.getItemNum(K_TABLET_DASH), shops.Count));
    }

    [Theory]
    [InlineData(LevelType.Normal, 1, false, "PreGameView")]
    [InlineData(LevelType.Normal, 0, false, "HeartView")]
    [InlineData(LevelType.Normal, 0, true, "PreGameView")]
    [InlineData(LevelType.Adventure, 0, false, "HeartView")]
    [InlineData(LevelType.Stage, 0, false, "PreGameView")]
    public void Some_levels_need_a_heart(LevelType type, int hearts, bool isInfinite, string dialog)
    {
        // The adventure and stage cases need their configuration before PreGame can deal with
        // them.
        OpenModes();
        PreGame.currentLevelType = type;
        Player.setHeart(hearts);
        if (isInfinite)
            Player.setItemNum(K_INFINITE_HEART, 60, "TEST");
        // A normal level and an adventure ask for hearts when there are none, and endless ones
        // count as having some. A stage opens without.
        Open(() => PreGame.deal(true, false));
        Assert.Equal(dialog, Dialogs.Single().Node.Name);
    }

    [Theory]
    [InlineData(LevelType.Stage, 3, "", 4, 0)]
    [InlineData(LevelType.Trail, 4, "4 5", 2, 60)]
    [InlineData(LevelType.Magic, 4, "4 5", 2, 60)]
    [InlineData(LevelType.ClimbTower, 6, "", 5, 0)]
    [InlineData(LevelType.Festival, 7, "", 1, 0)]
    [InlineData(LevelType.FestivalAdventure, 8, "8 9", 3, 90)]
    public void Each_mode_has_its_levels(LevelType type, int map, string maps, int difficulty, int time)
    {
        // Shared by trail and magic levels. With several maps, the first of them, 4, is the one
        // that is loaded.
        ActivityLevelConfigUnit severalMaps = new() { Level = 1, Map_ids = [4, 5], Difficult = 2, Time = 60 };
        // The stage has a time of 60 here, but the expected limit is 0: this mode does not use it.
        Game.stageConfig!.levelConfig.data = [new() { Level = 1, Map_id = 3, Difficult = 4, Time = 60 }];
        Game.trailConfig!.levelConfig.data = Game.GetActivityLevelInfo(LevelType.Magic)!.Config.levelConfig.data = [severalMaps];
        Game.climbTowerConfig.ClimbTowerLevelConfig.data = [new() { Level_ID = 1, Map_ID = 6, Difficult = 5 }];
        Game.festivalConfig.levelConfig.data = [new() { Level = 1, Map_id = 7, Difficult = 1 }];
        Game.festivalConfig.challengeLevelConfig.data = [new() { Level = 1, Map_id = [8, 9], Difficult = 3, Time = 90 }];
        PreGame.currentLevelType = type;
        PreGame.LevelInfo.SetInfo(LevelInfoName.Level, 1);
        Open(() => PreGame.deal(true, false));
        var level = Dialogs.Single().Get<PreGameView>()!;
        // Compares the object itself, so parsing the same map again has to return the one already
        // made.
        Assert.Same(Game.mission.parseMission(map), PreGame.missionData);
        // MapIDs is filled only where the configuration holds a list of maps, as "4 5". A mode
        // with one map leaves it empty.
        Assert.Equal((maps, difficulty, 0, time), (string.Join(' ', level.missionInfo.MapIDs), level.missionInfo.Difficult, level.missionInfo.DisplayDifficult, level.missionInfo.LimitTime));
        // The clock is shown for a limit above 0, except in the festival adventure, which has 90
        // seconds but shows none. Only the trail has a title of its own.
        Assert.Equal((time > 0 && type != LevelType.FestivalAdventure, type == LevelType.Trail ? "Trail 1" : "Level 1"), (level.goTimer.IsActive, level.level.textTitle.Value));
    }

    /// <summary>Each time the dialog opens it explains at most one thing, and nothing twice.</summary>
    [Theory]
    [InlineData(3, "hammer", "row", "")]
    [InlineData(4, "row", "")] // the hammer is still locked
    public void What_is_new_before_a_level_is_explained_once(int unlocksHammer, params string[] lessons)
    {
        // Forgets which lessons were given, so that the hammer's can come again.
        Player.guideInfo.units.Clear();
        // Some guides have no units before a level, so a missing list counts as empty.
        var hammer = Game.guideConfig.data.Single(guide => Array.Exists(guide.preGameunits ?? [], unit => unit.param.StartsWith("guide_new_hammer")));
        (hammer.chapterId, hammer.missionId) = (1, 3);
        // With this as the only guide, no other lesson can take its turn.
        Game.guideConfig.data = [hammer];
        // The chosen level is 3. Unlocked at 3, the hammer is explained first and the row of wins
        // at the next opening; unlocked at 4, only the row is left.
        Game.pregameConfig.dicUnits[K_TABLET_HAMMER] = new() { ChapterID = 1, LevelID = unlocksHammer };
        Player.setMaxMission(1, 3, true, true); // and a pet has been chosen for the first time
        ScriptHost.Run("require('ui.pet.Pets').choose(1)", "test");
        PreGame.autoSetCurrentSelectChapterId();
        foreach (var lesson in lessons)
        {
            Open(() => PreGame.deal(true, false));
            var speaker = Scenes.Root.GetBelow<GuideSpeakView>();
            Assert.Equal(lesson != "", speaker is not null);
            // An empty lesson is contained in any text, so for that case the check above is the
            // one that decides.
            Assert.Contains(lesson, speaker?.text.Value ?? "");
            // A tap outside the dialog's buttons ends the lesson. Then the dialog is closed, so
            // that the next round opens it anew.
            Host.Tap(new Vector2(360, 1200));
            Host.Run(1);
            Assert.False(Game.guide.isGuidePlaying());
            Host.Tap("btnClose");
            Host.Run(1);
        }
    }

    [Theory]
    [InlineData("best", 100, 2, 80, 3, true)]
    [InlineData("best", 100, 8, 80, 9, true)] // also beyond the maximum
    [InlineData("best", 19, 2, 19, 2, false)]
    [InlineData("other", 100, 2, 20, 5, true)]
    [InlineData("other", 100, 8, 100, 8, false)]
    [InlineData("other", 79, 2, 79, 2, false)]
    [InlineData("best", 100, 1, 20, 5, true)] // all four cost no more than four times one
    [InlineData("other", 100, 1, 80, 2, true)]
    public void Hearts_are_sold_one_by_one_or_up_to_the_maximum(string offer, int coins, int hearts, int coinsLeft, int heartsNow, bool goesOn)
    {
        // One heart costs 20, and filling up to five costs 80. With 2 hearts three are missing,
        // worth 60 one by one, so the single heart is the best offer. With 1 heart four are
        // missing, also 80, and filling up becomes the best. 19 and 79 are one coin short.
        Player.setCoin(coins, "TEST");
        Player.setHeart(hearts);
        Open(PreGame.showHeartView);
        var button = Host.Find(offer).Find("button")!.WorldPosition;
        Host.Tap(button);
        // The second tap at the same place must not buy again, though the coins would often
        // suffice.
        Host.Tap(button);
        Host.Run(1);
        Assert.Equal((coinsLeft, heartsNow), (Player.getCoin(), Player.getHeart()));
        // After a purchase the way leads on to the dialog before the level; without one it does
        // not.
        Assert.Equal(goesOn, Dialogs.Any(dialog => dialog.Node.Name == "PreGameView"));
    }

    [Fact]
    public void One_more_adventure_a_day_can_be_bought()
    {
        OpenModes();
        PreGame.currentLevelType = LevelType.Adventure;
        // Uses up both challenges that OpenModes allows for a day, so the dialog offers an extra
        // one.
        Player.adventureInfo.AddChallengeTimes(Game.now(true), 2);
        Player.setCoin(100, "TEST");
        Open(() => PreGame.deal(true, false));
        var buy = Host.Find("btnBuy").WorldPosition;
        Host.Tap(buy);
        Host.Tap(buy);
        Host.Run(1);
        // The extra one costs 30 and is paid once despite two taps: 100 - 30 = 70.
        Assert.Equal((70, "PreGameView"), (Player.getCoin(), Dialogs.Single().Node.Name));

        // Uses the extra one too. OpenModes allows one a day, so nothing is left to buy.
        Player.adventureInfo.AddChallengeTimes(Game.now(true), 1);
        Host.Press(Key.Escape);
        Host.Run(1);
        Open(() => PreGame.deal(true, false));
        Assert.Empty(Dialogs); // tomorrow again
    }

    [Fact]
    public void A_chapter_is_paid_once_and_one_that_is_open_keeps_its_progress()
    {
        Player.setCoin(700, "TEST");
        // The first round pays 500 of 700. The second finds the chapter open and 200 coins, and
        // must leave both as they are.
        foreach (var _ in Enumerable.Range(0, 2))
        {
            Open(() => PreGame.showNoMatchView(500, 1));
            var yes = Host.Find("btnConfirm").WorldPosition;
            Host.Tap(yes);
            Host.Tap(yes);
            Host.Run(1);
            Assert.Equal((200, 1), (Player.getCoin(), Player.getMaxChapter()));
            Player.setMaxMission(1, 4, true, false);
        }
        Assert.Equal(4, Player.getMaxMission(1));
    }

    [Fact]
    public void Behind_the_last_level_nothing_opens()
    {
        // Sets the progress past the last level, so the automatic choice finds none to open and a
        // toast says so.
        Player.setMaxMission(2, 21, true, false);
        PreGame.autoSetCurrentSelectChapterId();
        Open(() => PreGame.show(true, false));
        Assert.Empty(Dialogs);
        Assert.Equal(LanguageMgr.getInstance().GetText("map_last_level"), Util.getCurrentCanvas()!.GetBelow<Toast>()!.goText.Value);
    }

    [Theory]
    [InlineData(LevelType.Normal, """{"level_type":0,"level_id":18}""")]
    [InlineData(LevelType.Adventure, """{"level_type":1,"rank":1,"map_id":1,"level":1}""")]
    [InlineData(LevelType.Stage, """{"level_type":2,"issue":7,"level_id":1}""")]
    public void Analytics_know_the_chosen_level(LevelType type, string parameters)
    {
        OpenModes();
        (PreGame.currentLevelType, PreGame.currentSelectChapterId, PreGame.currentSelectMissionId, PreGame.stageInfo.Issue) = (type, 1, 3, 7);
        // Creates the record of adventure 1, from which its rank, map and level are reported.
        Player.adventureInfo.GetInfo(1, needCreate: true);
        Assert.Equal(parameters, PreGame.getLevelParam());
    }

    /// <summary>
    /// Holds actions and not dialogs, because each one is run again for every button. Actions
    /// cannot be serialised, so the test below turns off their enumeration at discovery.
    /// </summary>
    public static TheoryData<string, Action> AllDialogs => new()
    {
        { "before a level", () => PreGame.deal(true, false) },
        { "hearts", () => PreGame.showHeartView() },
        { "chapter", () => PreGame.showNoMatchView(100, 1) },
        { "adventure", () => PreGame.showChallengeTimesView(needPregame: true) },
    };

    /// <summary>Each button is pressed twice, and again while the dialog closes: early while it still opens, or when it stands.</summary>
    [Theory]
    [MemberData(nameof(AllDialogs), DisableDiscoveryEnumeration = true)]
    public void No_button_takes_coins_twice_or_leaves_a_dialog_that_hangs(string dialog, Action open)
    {
        Assert.NotEmpty(dialog);
        OpenModes();
        UnlockBoosters();
        var (payments, hasPaid) = (0, false);
        // Counts each time that coins go down, however many; coins that come in do not count.
        EventManager.GetInstance().AddEventListener<EVTPropChange>(GAME.PROP_CHANGE, this, evt => payments += evt is { key: nameof(K_COIN), changeValue: < 0 } ? 1 : 0);
        // Presses each button once right after opening and once after a second. PressButton
        // returns false when there is no button with that number, which ends the loop.
        for (var i = 0; PressButton(i, wait: 0) && PressButton(i, wait: 1); i++);
        // Guards the test itself: if no button had taken coins, the limit of one payment would
        // prove nothing.
        Assert.True(hasPaid);

        bool PressButton(int i, float wait)
        {
            // Buttons pressed before may have spent or bought something, so each press starts from
            // the same stock. With no hot combo or torch, those buttons have to charge.
            Player.setHeart(1);
            Player.setItemNum(K_TABLET_DASH, 0, "TEST");
            Player.setItemNum(K_ITEM_TORCH, 0, "TEST");
            Player.setCoin(1000, "TEST");
            payments = 0;
            open();
            Host.Step();
            Host.Run(wait);
            // The button that starts the level is left out, since it leads away from the map.
            // Hidden ones cannot be pressed.
            var buttons = Dialogs[0].Node.AllBelow<Button>(alsoHidden: false).Where(button => button.Node.Name != "btnGo").ToArray();
            if (i == buttons.Length)
                return false;
            var button = buttons[i].Node;
            // Read once, as the button may be gone by the time of the later taps.
            var place = button.WorldPosition;
            Host.Tap(place);
            Host.Tap(place);
            Host.Run(0.1f);
            // A tenth of a second later, the dialog may be closing and must not accept the button
            // again.
            Host.Tap(place);
            // Whatever the button opened is closed with Escape. A dialog still there after four
            // presses counts as hanging.
            for (var presses = 0; Dialogs.Length > 0; presses++)
            {
                Assert.True(presses < 4, $"{button} leaves {Dialogs[0].Node}");
                Host.Run(1);
                Host.Press(Key.Escape);
                Host.Run(1);
            }
            Assert.InRange(payments, 0, 1);
            hasPaid |= payments == 1;
            return true;
        }
    }

    [Fact]
    public void A_booster_that_was_free_for_a_while_is_no_longer_chosen_when_that_ends()
    {
        UnlockBoosters();
        Player.setItemNum(K_INFINITE_DASH, 600, "TEST");
        Open(() => PreGame.deal(true, false));
        var slot = Dialogs[0].Get<PreGameView>()!.lstItem.Single(slot => slot.getItemKey() == K_TABLET_DASH);
        // A booster in endless use is chosen without a tap.
        Assert.True(slot.isItemSelected());
        Player.setItemNum(K_INFINITE_DASH, 0, "TEST"); // as after a sleep of the computer
        // No time passes in between, so the slot has to judge by the present stock and not by what
        // held when the dialog opened.
        Assert.Equal((false, true), (slot.isItemSelected(), slot.costsItem));
    }

    [Theory]
    [InlineData(0, false)]
    [InlineData(1, true)]
    public void A_booster_that_expires_while_it_is_chosen_comes_along_only_from_the_stock(int stock, bool isChosen)
    {
        UnlockBoosters();
        Player.setItemNum(K_TABLET_DASH, stock, "TEST");
        // Comes on top of the stock, so the slot can be chosen even with a stock of 0.
        Player.addItemNum(K_TIME_TABLET_DASH, 1, "TEST");
        Open(() => PreGame.deal(true, false));
        var slot = Dialogs[0].Get<PreGameView>()!.lstItem.Single(slot => slot.getItemKey() == K_TABLET_DASH);
        Host.Tap("item4");
        Assert.True(slot.isItemSelected());
        Host.Minimise();
        // Far beyond the limit of the booster, while the dialog stays open with it chosen.
        Host.UtcNow = Host.UtcNow.AddDays(400);
        Host.Restore();
        Host.Run(2);
        // With one in stock the choice holds and that one takes over. With none it is dropped, so
        // the level cannot get a booster that no longer exists.
        Assert.Equal((isChosen, stock), (slot.isItemSelected(), slot.GetBoosterInfo().displayNum));
    }

    [Fact]
    public void While_hearts_are_endless_their_dialog_tells_for_how_long()
    {
        Player.setHeart(2);
        // Short enough to end while the dialog is open: one second passes in Open and three more
        // below.
        Player.setItemNum(K_INFINITE_HEART, 3, "TEST");
        Open(PreGame.showHeartView);
        Assert.StartsWith("Endless hearts for00:0", Line());
        Host.Run(3);
        // With 2 hearts the normal countdown takes over, and it has only just begun.
        Assert.StartsWith("Next heart in 19:", Line());

        // The texts are joined without a space, which explains "for00:0" above.
        static string Line() => string.Concat(Scenes.Root.GetBelow<HeartView>()!.countdown.AllBelow<Text>().Select(text => text.Value));
    }

    [Theory]
    [InlineData(3, 0, 1, 1, null)]
    [InlineData(3, 1, 1, 1, "guide_take_dash")]
    [InlineData(16, 1, 1, 1, "guide_take_hammer")]
    [InlineData(16, 1, 0, 1, "guide_take_dessert")]
    [InlineData(16, 1, 0, 0, null)]
    [InlineData(16, 1, 1, 1, null, false)]
    public void Who_has_lost_a_level_twice_is_reminded_of_a_booster_that_he_has(
        int level, int dashes, int hammers, int desserts, string? reminder, bool isUnlocked = true)
    {
        if (isUnlocked)
            UnlockBoosters();
        // Ends lessons that are already waiting, so that only the reminder can speak.
        Game.guide.skipAll();
        Player.resetLevel(1, 1, 100, 1);
        // Level 3 reminds of the hot combo only. Level 16 passes it over, prefers the hammer, and
        // turns to the dessert when there is no hammer. Locked boosters are not mentioned, even
        // when in stock.
        foreach (var (booster, count) in new[] { (K_TABLET_DASH, dashes), (K_TABLET_HAMMER, hammers), (K_TABLET_DESSERT, desserts) })
            Player.setItemNum(booster, count, "TEST");
        Player.splitLevelID(level, out var chapter, out var mission);
        (PreGame.currentSelectChapterId, PreGame.currentSelectMissionId) = (chapter, mission);
        // Two recorded losses on the chosen level are what brings the reminder.
        Game.recordLastFailTime(PreGame.LevelInfo);
        Game.recordLastFailTime(PreGame.LevelInfo);

        Open(() => PreGame.deal(true, false));
        // With no speaker the text is null, which matches the cases without a reminder.
        Assert.Equal(reminder is null ? null : LanguageMgr.getInstance().GetText(reminder), Util.getCurrentCanvas()!.GetBelow<GuideSpeakView>()?.text.Value);
        FollowTutorial();
        Host.Tap("btnClose");
        Host.Run(1);
        Assert.Empty(Dialogs);
    }

    [Theory]
    [InlineData(2, true)]
    [InlineData(5, false)]
    [InlineData(0, false)]
    public void The_row_of_wins_shows_what_comes_along(int wins, bool isNew)
    {
        Game.petConfig.UnlockLevel = 0;
        ScriptHost.Run("require('ui.pet.Pets').choose(1)", "test");
        // The row has three steps. More wins do not lengthen it: 5 wins count as min(5, 3) and
        // fill 3 / 3, while 2 fill two thirds.
        Game.petStreakConfigStr = """{"StreakNum": ["1_103|1", "2_105|1", "3_107|3"], "PetID": 1, "RunT": "0.6"}""";
        (Player.streakInfo.streak, Player.streakInfo.needPlayStreakAdd) = (wins, isNew);
        Open(() => PreGame.deal(true, false));
        var view = Dialogs.Single().Get<PreGameView>()!;
        // One second after opening, a new win has not fully joined and the bar is still short of
        // its end. Without a new win it stands there from the start.
        Assert.Equal(isNew, view.goProgress.FillAmount < Math.Min(wins, 3) / 3f); // the last win is still joining
        Host.Run(2);
        Assert.Equal(Math.Min(wins, 3) / 3f, view.goProgress.FillAmount);
        // Some seats may be hidden, so only visible ones that are marked as reached count.
        Assert.Equal(Math.Min(wins, 3), view.lstGoRewards.Count(seat => seat.Node.IsActive && seat.reached.IsActive));
        Host.Tap(view.goStreak.Node);
        Host.Run(1);
        Assert.Equal("StreakView", Dialogs[^1].Node.Name);
    }

    [Fact]
    public void The_row_of_wins_rests_before_a_boss()
    {
        Game.petConfig.UnlockLevel = 0;
        ScriptHost.Run("require('ui.pet.Pets').choose(1)", "test");
        (Player.streakInfo.streak, Player.streakInfo.needPlayStreakAdd) = (2, true);
        // Level 60 is a boss. The two wins set above would otherwise show as reached in the row.
        Player.splitLevelID(60, out var chapter, out var mission);
        Player.setMaxMission(chapter, mission, true, true);
        (PreGame.currentSelectChapterId, PreGame.currentSelectMissionId) = (chapter, mission);
        Open(() => PreGame.deal(true, false));
        var view = Dialogs.Single().Get<PreGameView>()!;
        SavePicture("boss-row");
        Assert.DoesNotContain(view.lstGoRewards, seat => seat.Node.IsActive && seat.reached.IsActive);
        Assert.Equal(LanguageMgr.getInstance().GetText("pregame_streak_boss"), view.goStreakUnavailable.Get<Text>()!.Value);
        Assert.True(Player.streakInfo.needPlayStreakAdd); // the last win joins the row before the next level

        Host.Tap(view.lstItem[^1].btnLight.Node); // extra time
        Host.Run(0.5f);
        SavePicture("no-clock");
        // This level has no clock, so extra time cannot be chosen and a toast says why.
        Assert.False(view.lstItem[^1].isItemSelected());
        Assert.Contains(Scenes.Root.AllBelow<Text>(), text => text.Value == LanguageMgr.getInstance().GetText("toast_noClock"));
    }

    /// <summary>
    /// One second is enough for a dialog to finish opening. Tests that want to press earlier call
    /// PreGame themselves.
    /// </summary>
    private void Open(Action open)
    {
        open();
        Host.Run(1);
    }

    /// <summary>
    /// Unlocking also leaves some in stock, so tests that need another number set it after this
    /// call.
    /// </summary>
    private static void UnlockBoosters() =>
        Unlock(K_TABLET_TIPS, K_TABLET_HAMMER, K_TABLET_DESSERT, K_TABLET_DASH, K_TABLET_TIMER, K_ITEM_TORCH);

    /// <summary>
    /// Gives adventure and stage just enough to open level 1 on map 3. An adventure can be played
    /// twice a day and once more for 30 coins, on which the test of the extra challenge relies.
    /// </summary>
    private static void OpenModes()
    {
        PreGame.currentAdventureId = 1;
        Game.adventureConfig.init("""
            {"Dungeon": [{"id": 1, "TileSets": 1}], "LevelMap": [{"LevelMap": 1, "level1": 3}], "Overall": {"ChallengeTimes": 2, "ExtraTimes": 1, "ExtraCost1": [-1, 30]}}
            """);
        Game.stageConfig!.init("""
            {"overallConfig": {"data": [{"TileSet": 1}]}, "levelConfig": {"data": [{"Level": 1, "Map_id": 3}]}, "rewardConfig": {"data": [{"Reward": 1}]}}
            """);
        PreGame.stageInfo.Level = 1;
    }
}
