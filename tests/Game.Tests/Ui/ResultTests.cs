/*
 * Drives the dialogs through taps and key presses and then checks what they caused, not how they
 * look. Begin comes first in each test: it starts the game if there is none, listens for lost
 * levels and shop openings, and replaces the script function that changes scenes by one that only
 * writes down each request. WaysOut reads those notes, so an entry too many betrays a button that
 * worked twice. TapTwice supplies the hasty player. Errors that the host has gathered fail a test
 * at its end, even if its own checks passed.
 */
using static LanternTiles.EventConfig;
using static LanternTiles.Player.PROP_KEY;

namespace LanternTiles.Tests;

/// <summary>The dialogs of a level: pause, revive, lost, won. Everything is pressed twice, and while dialogs open or close.</summary>
public class ResultTests : PlayTest
{
    /// <summary>
    /// Filled by the listeners that Begin adds. They are added once per game, so both lists keep
    /// growing when a test opens several levels.
    /// </summary>
    private readonly List<EVTFailMission> lost = [];
    private readonly List<string> shops = [];

    private static Game Game => Game.getInstance();
    private static Player Player => Game.player;

    public override void Dispose()
    {
        Assert.Empty(Host.Errors);
        base.Dispose();
    }

    // --- Ways out

    [Theory]
    [InlineData(LevelType.Normal, "WIN_SHOW_MAP_SCENE", "SHOW_MAP_SCENE FAIL", "SHOW_MAP_SCENE DEFAULT")]
    [InlineData(LevelType.Adventure, "SHOW_MAP_SCENE ADVENTURE", "SHOW_MAP_SCENE ADVENTURE", "SHOW_MAP_SCENE ADVENTURE")]
    [InlineData(LevelType.Stage, "SHOW_STAGE_SCENE WIN", "SHOW_STAGE_SCENE LOSE", "SHOW_STAGE_SCENE DEFAULT")]
    [InlineData(LevelType.Trail, "SHOW_TRAIL_SCENE WIN", "SHOW_TRAIL_SCENE LOSE", "SHOW_TRAIL_SCENE DEFAULT")]
    [InlineData(LevelType.ClimbTower, "SHOW_CLIMBTOWER_SCENE WIN", "SHOW_CLIMBTOWER_SCENE LOSE", "SHOW_CLIMBTOWER_SCENE DEFAULT")]
    [InlineData(LevelType.Magic, "SHOW_ACTIVITY_SCENE WIN", "SHOW_ACTIVITY_SCENE LOSE", "SHOW_ACTIVITY_SCENE DEFAULT")]
    public void Each_mode_has_its_ways_out_of_a_level(LevelType type, string won, string failed, string left)
    {
        // No tile has been touched yet, so closing leads straight out without the question that a
        // begun level asks. Each Begin empties the notes, which is why each of the three parts
        // expects exactly one entry.
        Begin(FourInARow, type);
        Host.Tap("btnPause");
        Host.Run(1);
        TapTwice("btnClose");
        Assert.Equal([left], WaysOut());

        Begin(FourInARow, type);
        // The level is failed directly, which spares playing it and works for every mode.
        Board.failLevel(FailType.NoMath);
        Host.Run(1);
        // Only two of the modes offer another try here. In the others the button exists but is
        // inactive.
        Assert.Equal(type is LevelType.Normal or LevelType.Adventure, Host.Find("FailView").FindBelow("btnAgain")!.IsActive);
        TapTwice("btnBack");
        // The Escape arrives when the way back has already been chosen twice. A second entry in
        // the notes would mean that the dialog still listens while it closes.
        Host.Press(Key.Escape);
        Assert.Equal([failed], WaysOut());

        Begin(FourInARow, type);
        Board.setGameOver(true);
        Board.showWinView();
        Host.Run(5);
        // These two modes show boxes, and there is no way on until one is open. The others have a
        // single button to claim, so tapping a box would find nothing to do.
        if (type is LevelType.Normal or LevelType.Adventure)
            Host.Tap("box1");
        Host.Run(1);
        TapTwice(type is LevelType.Normal or LevelType.Adventure ? "btnContinue" : "btnClaim");
        Host.Press(Key.Escape);
        Host.Run(3);
        Assert.Equal([won], WaysOut());
    }

    // --- Won

    [Fact]
    public void The_first_box_is_free_the_others_cost_coins_or_a_video_once()
    {
        // Set before the level begins. It counts the videos shown, so that the price of the one
        // box can be checked as well as the coins of the other.
        var ads = new TestAds();
        AdManager.Network = ads;
        Begin(FourInARow);
        TapTiles(0, 3, 1, 2);
        Host.WaitFor(() => Scenes.Root.FindBelow("WinView") is not null);
        Host.Run(3);
        Assert.Equal(Score.Write(Board.score.getScore()), Host.Find("WinView").FindBelow("score")!.Get<Text>()!.Value);
        Host.Press(Key.Escape); // no way on before a box is open
        Host.Run(3);
        // Listening starts only now, so whatever the win itself has given stays out of both lists.
        var changes = new List<EVTPropChange>();
        var boxes = new List<EVTGainWinBox>();
        EventManager.GetInstance().AddEventListener<EVTPropChange>(GAME.PROP_CHANGE, this, evt => changes.Add(evt!));
        EventManager.GetInstance().AddEventListener<EVTGainWinBox>(GAME.GAIN_WIN_BOX, this, evt => boxes.Add(evt!));

        TapTwice("box2");
        // The index tells the order of opening, not the place: the middle box is opened first and
        // reports 0. One entry for two taps shows that the second tap opened nothing.
        Assert.Equal([0], boxes.Select(box => box.index));
        Assert.InRange(boxes[0].items[(int)K_COIN], 6, 18); // the level had never been won
        // False sorts before true, so the box without an active coin button, the one for a video,
        // comes first and the one for coins second. If box1 costs coins, the result is box3, box1.
        var others = new[] { "box1", "box3" }.OrderBy(box => Host.Find(box).FindBelow("btnCoinBuy")!.IsActive).ToArray();
        Player.setCoin(100, "TEST");
        Host.Tap(others[1]); // too early: nobody has read its price
        Host.Run(1);
        Assert.Equal((1, 100), (boxes.Count, Player.getCoin()));
        // With 19 coins the price of 90 can't be paid: the box stays closed and the shop is asked
        // for instead, once, with the reason of this box.
        Player.setCoin(19, "TEST");
        Host.Tap(others[1]);
        Host.Run(1);
        Assert.Equal((1, "Win WINBOX2"), (boxes.Count, shops.Single()));
        Player.setCoin(100, "TEST");
        // Drops the rewards of the first box, so that the checks below see only what the two paid
        // boxes take and give.
        changes.Clear();
        TapTwice(others[0]);
        Host.Run(1);
        TapTwice(others[1]);

        // Sorted, because only the set of indexes matters here: each box was opened exactly once
        // in spite of the double taps.
        Assert.Equal([0, 1, 2], boxes.Select(box => box.index).Order());
        Assert.Equal(1, ads.Shown);
        // The only loss is a single payment of 90 from the 100 coins. A second charge would show
        // up as another entry, and so would coins taken for the video box.
        Assert.Equal(["WINBOX2 -90"], changes.Where(change => change.changeValue < 0).Select(change => $"{change.reason} {change.changeValue}"));
        // Skips the first box, whose changes were cleared above. The keys are numbers and become
        // names through the enum, because the events carry names.
        foreach (var (key, count) in boxes.Skip(1).SelectMany(box => box.items))
            Assert.Contains(changes, change => change.key == $"{(Player.PROP_KEY)key}" && change.changeValue == count);
        Host.Press(Key.Escape);
        Host.Run(3);
        // One entry also proves that the Escape before the first box left no note, since nothing
        // has emptied the notes in between.
        Assert.Equal(["WIN_SHOW_MAP_SCENE"], WaysOut());
    }

    // --- Lost

    [Theory]
    [InlineData(2, 200, 1, 200, true)]
    [InlineData(0, 200, 0, 50, true)]
    [InlineData(0, 149, 0, 149, false)]
    public void An_item_saves_the_level_from_the_stock_or_for_coins(int stock, int coins, int stockLeft, int coinsLeft, bool isSaved)
    {
        // This board has no pair left after the first one is taken, which brings up the revive
        // dialog. The shuffle costs 150 coins: from 200 there remain 50, while 149 are one too
        // few. With 2 in stock one is used and the coins stay.
        Begin(Stuck);
        Player.setItemNum(K_ITEM_SHUFFLE, stock, "TEST");
        Player.setCoin(coins, "TEST");
        TapTiles(0, 1);
        // Waits only until the dialog exists, not until it has opened, so the next taps fall into
        // its opening.
        Host.WaitFor(() => Scenes.Root.FindBelow("ReviveView") is not null);
        Host.Step();
        Host.Tap("btnShuffle"); // too early: the dialog still opens
        Host.Tap("btnBack");
        Host.Run(1);
        // If the first tap saves the level, the second must cost nothing. If it can't be paid,
        // both taps lead to the shop, hence the two equal entries below.
        TapTwice("btnShuffle");

        Assert.Equal((stockLeft, coinsLeft), (Player.getItemNum(K_ITEM_SHUFFLE), Player.getCoin()));
        Assert.Equal((isSaved ? 1 : 0, !isSaved), (Board.retryReviveTimes, Board.isGameOver));
        Assert.Equal(isSaved ? [] : ["Revive K_ITEM_SHUFFLE", "Revive K_ITEM_SHUFFLE"], shops);
        // Only a purchase raises the price, from 150 to 180. Equal coins mean that the item came
        // from the stock or that nothing was bought, and then it stays at 150.
        Assert.Equal(coins == coinsLeft ? 150 : 180, Board.getItemExchangeCoin(K_ITEM_SHUFFLE, false));
        // The loss is announced only when the player gives up, not when the dialog appears. Giving
        // up with two taps still announces it once.
        Assert.Empty(lost);
        if (isSaved)
            return;
        TapTwice("btnBack");
        Assert.Equal([FailType.NoMath], lost.Select(fail => fail.failType));
    }

    /// <summary>The lantern club, which makes items cheaper, can end in the middle of a level.</summary>
    [Fact]
    public void An_item_costs_what_the_level_says()
    {
        Begin(Stuck);
        // Membership must begin before the dialog opens and end while it is open. Otherwise no
        // price would have to change on the screen.
        Player.handleSetVip(true, false);
        Player.setItemNum(K_ITEM_SHUFFLE, 0, "TEST");
        TapTiles(0, 1);
        Host.WaitFor(() => Scenes.Root.GetBelow<ReviveView>() is not null);
        Player.handleSetVip(false, false);
        // Asked of the board after the membership has ended. The dialog and the button on the
        // board must both show this number, so neither may keep the one it was opened with.
        var price = $"{Board.getItemExchangeCoin(K_ITEM_SHUFFLE, isDiscount: true)}";
        Assert.Equal((price, price), (Scenes.Root.GetBelow<ReviveView>()!.coinFrame.coinNum.Value, Board.btnShuffle.coinFrame.coinNum.Value));
    }

    [Fact]
    public void Only_the_first_shuffle_is_free_even_for_who_takes_it_before_its_lesson()
    {
        Begin(FourInARow);
        // Takes away the record that the shuffle is unlocked, as for a player who has not had its
        // lesson yet.
        Player.itemUnlockInfo.dicUnits.Remove(K_ITEM_SHUFFLE);
        Player.setItemNum(K_ITEM_SHUFFLE, 2, "TEST");
        // The stock is not refilled between the rounds: on level 4 the shuffle is free and 2
        // remain 2, on level 5 it costs one and leaves 1.
        foreach (var (level, left) in new[] { (4, 2), (5, 1) })
        {
            Open(Stuck);
            // The small board is made to pass for the wanted level. This has to happen before the
            // tiles are tapped, since the dialog that follows depends on it.
            Board.missionInfo.LevelInfo!.Normal = new(0, level);
            TapTiles(0, 1);
            Host.WaitFor(() => Scenes.Root.GetBelow<ReviveView>() is { } dialog && dialog.Get<ViewAction>()!.isViewActionFinished());
            Host.TapAtOnce(Host.Find("btnShuffle").WorldPosition);
            Host.Run(1);
            // Beyond the stock, the game must go on and no guide may have started, although the
            // lesson was still to come.
            Assert.Equal((left, false, false), (Player.getItemNum(K_ITEM_SHUFFLE), Board.isGameOver, Game.guide.isGuidePlaying()));
        }
    }

    [Fact]
    public void A_lost_level_can_be_tried_again_or_left_but_not_both()
    {
        Begin(FourInARow);
        Board.failLevel(FailType.TimeUp);
        Host.Run(1);
        // Remembered while the dialog is whole, because the second tap has to land there after the
        // first button has begun to close it.
        var back = Host.Find("btnBack").WorldPosition;
        Host.Tap("btnAgain");
        Host.Tap(back);
        Host.Run(1);
        Assert.Empty(WaysOut());
        Host.Press(Key.Escape); // closes the dialog before the level
        Host.Run(1);
        // With the dialog for the new try closed, the way back is offered again, and this time it
        // counts.
        Host.Tap("btnBack");
        Host.Run(1);
        Assert.Equal(["SHOW_MAP_SCENE FAIL"], WaysOut());
    }

    // --- Paused

    [Fact]
    public void A_level_that_has_begun_is_left_only_after_a_question()
    {
        Begin(FourInARow);
        var hearts = Player.getHeart();
        // Taking one pair makes the level count as begun. From here on the close button of the
        // pause dialog asks a question instead of leaving.
        TapTiles(0, 3);
        Host.Tap("btnPause");
        // Both taps come while the pause dialog is still opening. They must not add up to closing
        // the dialog and confirming the question too.
        TapTwice("btnClose");
        Host.Run(1);
        Host.Press(Key.Escape); // keeps playing
        Host.Run(1);
        Assert.False(Board.isGamePause);

        Host.Press(Key.Escape);
        Host.Run(1);
        Host.Tap("btnClose");
        Host.Run(1);
        // The question has a button to continue and one to close, and the latter leaves the level.
        // Two taps on continue must resume play and lose nothing.
        TapTwice("btnContinue");
        Assert.False(Board.isGamePause);
        Assert.Empty(lost);
        Host.Run(1);

        Host.Tap("btnPause");
        Host.Run(1);
        Host.Tap("btnClose");
        Host.Run(1);
        // Here the button belongs to the question, though it has the same name as the one in the
        // pause dialog. Two taps still give one loss and cost one heart.
        TapTwice("btnClose");
        Host.Run(1);
        Assert.Equal([FailType.Quit], lost.Select(fail => fail.failType));
        Assert.Equal(hearts - 1, Player.getHeart());
        Assert.Equal("2 tiles", Host.Find("FailView").FindBelow("tiles")!.Find("number")!.Get<Text>()!.Value);
    }

    [Theory]
    [InlineData(LevelType.Normal, false, 0, true)]
    [InlineData(LevelType.Normal, false, Player.SECOND_EVERY_HEART, false)] // it has grown again
    [InlineData(LevelType.Normal, true, 0, false)] // hearts were endless
    [InlineData(LevelType.Trail, false, 0, false)]
    public void A_heart_is_shown_as_lost_only_where_the_level_took_one(LevelType type, bool isEndless, int seconds, bool isLost)
    {
        Begin(FourInARow);
        Game.preGame.isInFiniteLastEnterGame = isEndless;
        // Changed on the open board, so that the same four tiles serve for every mode.
        Board.levelInfo.LevelType = type;
        TapTiles(0, 3);
        // The window is minimised in every case, for no time in most of them. Only a stay of the
        // full time for one heart lets the lost one grow again.
        Host.Minimise();
        Host.StayMinimised(seconds);
        Host.Restore();
        Board.askToLeave(() => { });
        Assert.Equal(isLost, Scenes.Root.GetBelow<LossInfoView>()!.goHeart.IsActive);
    }

    [Fact]
    public void The_question_tells_how_many_wins_are_at_stake()
    {
        Begin(FourInARow);
        // After Begin, because it needs the player and the pet settings of a running game.
        HaveThreeWins();
        TapTiles(0, 3);
        // Asked twice, because the question must show the same 3 wins after it was cancelled once.
        for (var time = 0; time < 2; time++)
        {
            Host.Tap("btnPause");
            Host.Run(1);
            Host.Tap("btnClose");
            Host.Run(1);
            Assert.Equal("3", Host.Find("headNode").FindBelow("number")!.Get<Text>()!.Value);
            SavePicture("leave-with-wins");
            Host.Press(Key.Escape);
            Host.Run(1);
        }
        // Looking at the question must not leave this bundle loaded.
        Assert.Null(Game.getAssetBundleByName("petcommon"));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Wins_are_shown_as_lost_only_where_they_are(bool hasBoss)
    {
        Begin(FourInARow);
        HaveThreeWins();
        // Set before the level fails, since the failure decides at once about the streak. With a
        // boss the 3 wins stay and are not shown as lost, without one they fall to 0.
        Board.missionInfo.BossConfig = hasBoss ? new() : null;
        Board.failLevel(FailType.NoMath);
        Assert.Equal((hasBoss ? 3 : 0, !hasBoss), (Player.streakInfo.streak, Scenes.Root.GetBelow<LossInfoView>()!.goStreak.IsActive));
    }

    [Fact]
    public void The_switches_of_the_pause_dialog_are_kept()
    {
        Begin(FourInARow);
        Host.Tap("btnPause");
        Host.Run(1);
        Host.Tap("btnMusic");
        Host.Tap("btnSound");
        Host.Tap("btnSound");
        // Both begin switched on. One tap turns the music off, two taps bring the sound back to
        // where it was.
        Assert.Equal((false, true), (AudioManager.getInstance().MusicOn, AudioManager.getInstance().EffectOn));
    }

    // --- Boosters

    [Theory]
    [InlineData("btnHelp", K_ITEM_TIP, 2, 100, 1, 100)] // the second tap shows the same hint again
    [InlineData("btnHelp", K_ITEM_TIP, 0, 100, 0, 70)]
    [InlineData("btnHelp", K_ITEM_TIP, 0, 29, 0, 29)]
    [InlineData("btnShuffle", K_ITEM_SHUFFLE, 1, 100, 0, 100)]
    public void A_booster_is_taken_from_the_stock_or_bought(string button, Player.PROP_KEY item, int stock, int coins, int stockLeft, int coinsLeft)
    {
        Begin("2 0 2 11, 6 0 2 11, 10 0 2 12, 14 0 2 12, 18 0 2 13, 22 0 2 13");
        Player.setItemNum(item, stock, "TEST");
        Player.setCoin(coins, "TEST");
        // The second tap must be free. A hint costs one of 2, or 30 of 100 coins, and 29 coins buy
        // none. The shuffle is taken once from a stock of 1, and the second tap may not send the
        // player to the shop although the stock is empty by then.
        TapTwice(button);
        Assert.Equal((stockLeft, coinsLeft), (Player.getItemNum(item), Player.getCoin()));
        // The shop opens only where there was neither stock nor enough coins, which is the case
        // with 29. How often it opens is left open.
        Assert.Equal(stock == 0 && coins == coinsLeft, shops.Count > 0);
    }

    [Fact]
    public void A_booster_shows_what_the_player_has_of_it()
    {
        Begin(FourInARow);
        var button = Host.Find("btnHammer");
        Player.setItemNum(K_ITEM_HAMMER, 3, "TEST");
        Assert.Equal("count 3", Face());
        // An item for this level alone goes before the ordinary stock: the button shows 1 although
        // 3 others are there.
        Player.setItemNum(K_LEVEL_ITEM_HAMMER, 1, "TEST");
        Assert.Equal("levelOnly count 1", Face());
        Player.setItemNum(K_LEVEL_ITEM_HAMMER, 0, "TEST");
        // Both stocks must be empty before the button turns to the price.
        Player.setItemNum(K_ITEM_HAMMER, 0, "TEST");
        Assert.Equal("price 120", Face());
        Player.addItemNum(K_TIME_HAMMER, 1, "TEST");
        Assert.Equal("count 1", Face());
        Host.UtcNow = Host.UtcNow.AddDays(1); // then it expires
        Host.Minimise();
        Host.Restore();
        // A little over a second, so that the button has time to notice that the item has run out.
        Host.Run(1.1f);
        Assert.Equal("price 120", Face());

        // Describes the active faces in the order of this list, so an item for the level reads
        // "levelOnly count 1". A face without a number is told by its name alone.
        string Face() => string.Join(' ', new[] { "free", "levelOnly", "count", "price" }.Select(face => button.FindBelow(face)!)
            .Where(face => face.IsActive).Select(face => face.Name switch
            {
                "count" => "count " + face.Find("number")!.Get<Text>()!.Value,
                "price" => "price " + face.Find("now/number")!.Get<Text>()!.Value,
                var name => name,
            }));
    }

    // --- Helpers

    /// <summary>Opens a small level in which all boosters are unlocked. The scripts only take notes.</summary>
    private void Begin(string tiles, LevelType type = LevelType.Normal)
    {
        // Only the first call of a test starts the game and adds the listeners. Adding them at
        // every call would note each event several times.
        if (Game.instance is null)
        {
            StartLevel(20);
            EventManager.GetInstance().AddEventListener<EVTFailMission>(GAME.FAIL_MISSION, this, evt => lost.Add(evt!));
            EventManager.GetInstance().AddEventListener<EVTOpenShop>(GAME.OPEN_SHOP, this, shop => shops.Add($"{shop!.src} {shop.reason}"));
        }
        // Runs at every call and so empties the notes. A request named SHOW_MAP_SCENE with the
        // reason FAIL is added as "SHOW_MAP_SCENE FAIL|". As the function is replaced, no scene
        // really changes and the board stays at hand.
        ScriptHost.Run("""
            waysOut = ''
            function EventCenter:sendLua(name, text)
                if name:find('_SCENE') then waysOut = waysOut .. name .. ' ' .. (json.decode(text).reason or '') .. '|' end
            end
            """, "test");
        Open(tiles);
        // Has to follow Open, because it changes the level that is open now.
        Board.levelInfo.LevelType = type;
    }

    /// <summary>In a row, with a pet. The next one is this level.</summary>
    private static void HaveThreeWins()
    {
        ScriptHost.Run("require('ui.pet.Pets').choose(2)", "test");
        Game.petConfig.UnlockLevel = 0;
        Player.resetLevel(0, 4, 0, 0);
        Player.streakInfo.streak = 3;
    }

    /// <summary>
    /// Cuts the notes at each bar. The piece after the last bar is empty and dropped, and a request
    /// without a reason loses the space at its end.
    /// </summary>
    private static string[] WaysOut() =>
        ScriptHost.Find("waysOut").ToString().Split('|', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries);

    /// <summary>As fast as a player can: in the next frames, whatever lies there by then.</summary>
    private void TapTwice(string button)
    {
        // The place is looked up once. After the first tap the button may be moving or gone, and
        // the second tap should hit whatever is there then.
        var place = Host.Find(button).WorldPosition;
        Host.Tap(place);
        Host.Tap(place);
    }
}
