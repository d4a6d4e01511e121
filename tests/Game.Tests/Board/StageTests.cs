/*
 * Follows a board from the deal through play to the next map, and checks how levels that cannot be
 * played are left. The constructor starts level 1; a test then goes on with it, opens another
 * level, or lays a new map into the same board. Opening a level brings a new Board, so tests keep
 * the old one in a variable and wait until play has begun on a different one. Host.Run advances
 * the game's time, which lets the tests check delays closely.
 */
using System.Numerics;

namespace LanternTiles.Tests;

public class StageTests : GameTest
{
    /// <summary>
    /// xUnit builds a new instance for each case, so each one begins with level 1. Its deal may
    /// still be under way when the test body runs, which is why many tests call WaitForPlay first.
    /// </summary>
    public StageTests() => StartLevel(1);

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_level_is_dealt_falls_into_place_and_can_be_played(bool inWave)
    {
        var first = Board;
        QuickStart.OpenLevel(20);
        // The flag belongs to the board of the new scene, which doesn't exist yet here, so it is
        // set once that scene has loaded.
        Scenes.Loaded += _ => Board.isStageNew = inWave;
        WaitForPlay(after: first);

        Assert.Equal(96, Board.mjList.Count);
        // Tiles fall into place from elsewhere, so equal positions also show that no movement is
        // left unfinished when play begins.
        Assert.All(Board.mjList, mj => Assert.Equal(MahjongUnit2D.getPos(mj.Pos), mj.Node.Position));
        // The children of the layer have to stand in the order of getUnitOrder, so that tiles in
        // front are drawn after those behind.
        Assert.Equal(Board.mjList.OrderBy(mj => GameScene2D.getUnitOrder(mj.Node)), Board.mjLayer.Children.Select(node => node.Get<MahjongUnit2D>()));
        Assert.Equal(0, Board.mjList.Sum(mj => mj.id == 0 ? 1 : 0));
        Assert.Equal([96], Board.getTargetNum());
        Assert.Empty(Host.Errors);
    }

    [Fact]
    public void News_of_the_level_pass_one_by_one_while_the_player_plays()
    {
        WaitForPlay();
        var (news, names) = (new List<Notice>(), new List<string>());
        // Forty rounds of 0.1 s make 4 s of play, not counting the pause. A notice is listed when
        // it is first seen, so names holds the order of appearance.
        for (var i = 0; i < 40; i++)
        {
            if (i == 10) // whoever pauses misses nothing
            {
                Board.updateGamePauseLock(true, "test");
                Host.Run(10);
                Board.updateGamePauseLock(false, "test");
            }
            if (i == 20)
                Board.showWandView(WandView.Type.FoundWand);
            Host.Run(0.1f);
            foreach (var notice in Board.top.AllBelow<Notice>().Except(news).ToArray())
            {
                news.Add(notice);
                names.Add(notice.Node.Name);
            }
            // Notices come while the player plays, so touches must stay open in each round, also
            // in the one after the pause.
            Assert.False(Board.isTouchLock());
        }
        Assert.Equal(["GoalView", "WandView"], names);
        Host.Run(3);
        Assert.Null(Board.top.GetBelow<Notice>());
    }

    [Fact]
    public void A_level_that_enters_waits_for_whoever_has_turned_away()
    {
        var first = Board;
        QuickStart.OpenLevel(20);
        // The window is minimised only once the new board has its tiles, so the interruption falls
        // into the entrance and not into the loading.
        Host.WaitFor(() => Game.getInstance().mahjong.scene2D is { mjList.Count: > 0 } board && board != first);
        Host.Run(1);
        Host.Minimise();
        Host.Restore();
        Host.Run(20);
        Assert.False(Board.isGameStarted);
        Host.Tap("btnContinue");
        WaitForPlay(after: first);
        // The goal must still appear after the long wait: the time spent turned away may not use
        // up its turn.
        Host.Run(0.5f);
        Assert.NotNull(Board.top.GetBelow<GoalView>());
    }

    [Fact]
    public void Whoever_leaves_during_the_deal_gets_no_tiles()
    {
        // The abandoned deal is reported only as a log message, so logging is switched on before
        // the scene is left.
        Util.isLogOutput = 1;
        Host.WaitForScene("Game");
        Scenes.Load("Start");
        Host.Step();

        Assert.Null(Game.getInstance().mahjong.scene2D);
        Assert.Contains(Host.Logged, entry => entry.Message == "generate fail: gameobject is destroyed");
        Host.Run(1);
        Assert.Empty(Host.Errors);
    }

    [Fact]
    public void A_level_is_played_again()
    {
        WaitForPlay();
        var first = Board;
        QuickStart.OpenLevel(1);
        WaitForPlay(after: first);

        Assert.False(first.Exists());
        Assert.Equal(16, Board.mjList.Count);
        Assert.Empty(Host.Errors);
    }

    [Fact]
    public void A_level_is_dealt_also_when_the_file_of_its_settings_cannot_be_read()
    {
        WaitForPlay();
        var first = Board;
        // An empty configuration stands for settings that could not be read. Reaching play is the
        // whole check, so nothing is asserted afterwards.
        Game.getInstance().inGameConfig = new();
        QuickStart.OpenLevel(1);
        WaitForPlay(after: first);
    }

    [Fact]
    public void The_next_map_of_an_adventure_takes_the_place_of_the_first_one()
    {
        WaitForPlay();
        var units = Board.mjList.ToList();
        var bars = Board.top.Position;
        // Leaves help frames on tiles of the first map, so that the check near the end can show
        // they don't stay on the second.
        Board.handleHelpExt();
        Game.getInstance().adventureConfig.Clear();
        // The adventure starts at index 0 with level 1 and goes on at index 1 with level 3, whose
        // 22 tiles are counted below.
        Game.getInstance().adventureConfig.AddLevelUnit(new() { LevelMap = 1, level1 = 1, level2 = 3 });
        Board.levelInfo.Adventure = new LevelInfoAdventure(1, 0, 0, 0);
        Board.setGameOver(true);
        Board.NextAdventureMap();
        // The old tiles go first and the touch lock ends last. Waiting for the empty board first
        // keeps the second wait from being met by the old map.
        Host.WaitFor(() => Board.mjList.Count == 0);
        Assert.Null(Board.checkGameOver(false)); // an empty board isn't won while it is dealt
        Host.WaitFor(() => !Board.isTouchLock());

        Assert.Equal(1, Board.levelInfo.Adventure.MapIndex);
        Assert.Equal(22, Board.mjList.Count);
        Assert.Equal(22, Board.mjLayer.Children.Length);
        Assert.Equal(22, Board.dictRealBody.Count);
        // The board object stays the same from map to map, so the old tiles have to be destroyed
        // one by one rather than with their scene.
        Assert.All(units, mj => Assert.True(mj.IsDestroyed));
        Assert.Equal(bars, Board.top.Position);
        Assert.False(Board.isGameOver || Board.isAnimPause);

        Host.Tap(Board.getFreeMjExcept()[0].Node);
        Assert.NotNull(Board.selectedMJ);
        Assert.DoesNotContain(Board.listHelpFrame, frame => frame.Node.IsActive); // they are on no tile
        Assert.Empty(Host.Errors);
    }

    [Fact]
    public void The_next_map_takes_nothing_over_from_a_map_with_runes()
    {
        Open((0, 0, 0), (4, 0, 0), (8, 0, 0), (12, 0, 0));
        WaitForPlay();
        var scale = Board.mjScaleRoot.Scale;
        var place = Board.mjLayer.Position;
        var plain = Board.missionData;
        // Has the places of the plain map, so a difference in scale or position comes from the
        // runes and not from the shape of the board. The two tiles with value 2049 give one entry
        // in lstRune.
        var runes = Level([.. plain.units.Select(unit => (unit.x, unit.y, unit.z))]);
        (runes.mode, runes.modes) = ((int)MissionMode.Rune, [(int)MissionMode.Rune]);
        runes.units[0].v = runes.units[1].v = 2049;

        Lay(runes);
        Assert.Equal((1, true), (Board.lstRune.Count, Board.runeBG.IsActive));
        Assert.NotEqual(place, Board.mjLayer.Position);
        Lay(plain);
        Assert.Equal((0, false), (Board.lstRune.Count, Board.runeBG.IsActive));
        Assert.Equal((scale, place), (Board.mjScaleRoot.Scale, Board.mjLayer.Position));

        // Puts a map into the existing board without loading a scene, so whatever regenerate fails
        // to reset would show up on the next map. The wait lasts until touches are allowed again.
        void Lay(EditorData map)
        {
            Board.setGameOver(true);
            Board.layoutInfo.missionData = map;
            Board.regenerate(map);
            Host.WaitFor(() => !Board.isTouchLock());
        }
    }

    [Theory]
    [InlineData(0.3f, -0.1f, 0.8f, false)]
    [InlineData(1, 0, 0, true)]
    [InlineData(0, 0, 1, false)]
    public void Some_deals_are_meant_to_block_before_their_end(float rate, float forStreak, float successRate, bool isCertain)
    {
        WaitForPlay();
        var config = new InGameConfig
        {
            FailLayoutUnlockLevel = 1,
            FailLayoutUnits = [new() { FailProbability = rate, MinStepRate = 0.5f, MaxStepRate = 0.8f }],
            FailLayoutStreakUnits = [new() { ProbabilityCorrection = forStreak }],
        };
        // The chance of blocking is the rate plus the correction for the streak: 0.3 - 0.1 = 0.2,
        // which leaves a success rate of 0.8. Of 200 deals about 40 should block, and the
        // tolerance of 25 allows for chance.
        var deals = Enumerable.Range(0, 200).Select(_ => Board.chooseDealParam(100, config)).ToList();
        var blocking = deals.Where(deal => deal.IsIgnoreFillAll).ToList();

        Assert.Equal(successRate, Board.genSuccessRate, 0.0001f);
        // 100 tiles make 50 steps of one pair each, so rates of 0.5 and 0.8 give steps 25 and 40.
        Assert.All(blocking, deal => Assert.Equal((25, 40), (deal.MinStep, deal.MaxStep)));
        Assert.InRange(blocking.Count, 200 * (1 - successRate) - 25, 200 * (1 - successRate) + 25);
        Assert.Equal(isCertain, blocking.Count == deals.Count);

        // The player is at level 1, below the new limit, so no deal may block. The row with rate 1
        // shows that the limit decides this and not luck.
        config.FailLayoutUnlockLevel = 2;
        Assert.False(Board.chooseDealParam(100, config).IsIgnoreFillAll);
    }

    /// <summary>Whatever the slip in its file is: a tile on another one, or a ghost, collection, goblin or icing that doesn't exist.</summary>
    [Theory]
    [InlineData(0, 11)]
    [InlineData(8, 5123)]
    [InlineData(8, 4867)]
    [InlineData(0, 2564)]
    [InlineData(0, 3076)]
    public void A_level_that_cannot_be_laid_out_is_left(int x, int id)
    {
        // Two sound tiles at x 0 and 2. The added unit either lies on the first one or stands free
        // at x 8, so that only its id is wrong.
        var level = Level((0, 0, 0), (2, 0, 0));
        level.units = [.. level.units, new EditorMJUnit(new Int3(x, 0, 0), id)];
        OpenBroken(level);
        Host.WaitForScene("Map", 5);
        Host.Run(0.8f);
        Assert.Equal("generate failed, mission error", Host.Find("toast").GetBelow<Text>()!.Value);
        SavePicture("level-broken");
    }

    /// <summary>As those of a new chapter, until the designer gives them maps.</summary>
    [Fact]
    public void A_level_without_tiles_is_left()
    {
        OpenBroken(Level());
        Host.WaitForScene("Map", 5);
    }

    /// <summary>Such as one whose deal is searched for ever. Its pause lies unseen behind the leaves.</summary>
    [Fact]
    public void A_level_that_never_begins_is_left()
    {
        Game.getInstance().inGameConfig = new() { MaxGenerateShuffleTimes = -1, MaxGenerateShuffleTime = 0 };
        var level = Level((0, 0, 0), (0, 1, 0)); // a tile on the other one of its pair
        level.fix = false;
        // The search for a deal doesn't end here, so the host must not wait for background work
        // before it goes on.
        Host.WaitsForWorkers = false;
        OpenBroken(level);
        Host.Minimise();
        Host.Restore();
        // After 25 s the game still hopes for a deal; within 10 s more it gives up and goes back
        // to the map.
        Host.Run(25);
        Assert.Equal("Game", Scenes.Current);
        Host.WaitForScene("Map", 10);
    }

    [Fact]
    public void Whoever_has_won_the_map_before_a_broken_one_loses_nothing()
    {
        // Map 1 can be played and 99999 has no map, so the failure comes only after the first map
        // is won.
        Game.getInstance().preGame.missionInfo.MapIDs = [1, 99999];
        WaitForPlay();
        var player = Game.getInstance().player;
        var hearts = player.getHeart();
        // The first move costs a heart and marks the game as running. Leaving because of the
        // broken map has to undo both.
        Board.tryFirstOp();
        Assert.Equal((hearts - 1, true), (player.getHeart(), player.gamingInfo.isGaming));
        Board.setGameOver(true);
        Board.pass();
        Host.WaitForScene("Map");
        Assert.Equal((hearts, false), (player.getHeart(), player.gamingInfo.isGaming));
    }

    /// <summary>
    /// Waits just until the board has been replaced, since a broken level never reaches play. Level
    /// 1 is played first, so that the replacement is certain to be a different board.
    /// </summary>
    private void OpenBroken(EditorData level)
    {
        WaitForPlay();
        var first = Board;
        QuickStart.Open(level);
        Host.WaitFor(() => Board != first);
    }

    [Fact]
    public void Two_goblins_on_one_tile_are_one()
    {
        WaitForPlay();
        var level = Level((0, 0, 0), (2, 0, 0));
        // Both goblins are given at the cell of the first tile. The one listed first stays, and
        // Single fails if the other is there too.
        level.units = [.. level.units, new EditorMJUnit(default, (int)GameConfig.GOBLIN.GoblinBig), new EditorMJUnit(default, (int)GameConfig.GOBLIN.GoblinSmall)];
        var first = Board;
        QuickStart.Open(level);
        WaitForPlay(after: first);
        Assert.Equal((int)GameConfig.GOBLIN.GoblinBig, Board.mjGoblinList.Single().id);
    }

    [Theory]
    [InlineData(4, 4, 1.25f)]
    [InlineData(10, 5, 670 / 650f)]
    [InlineData(8, 14, 0.92f)]
    public void The_board_fills_its_area_between_two_limits(int width, int length, float scale)
    {
        // A tile covers two cells each way, hence the steps of 2. Ten columns of 65 units are 650
        // wide and are scaled to 670; the small board stops at 1.25 and the tall one at 0.92.
        Open([.. from x in Enumerable.Range(0, width) from z in Enumerable.Range(0, length) select (2 * x, 0, 2 * z)]);

        Assert.Equal(scale, Board.mjScaleRoot.Scale.X, 0.0001f);
        // The bounds are in the space of the tile layer, so their centre is taken through world
        // space into that of the scaled root, where the middle is at (7, -10).
        var centre = Board.mjScaleRoot.ToLocal(Board.mjLayer.ToWorld(Board.calMjBound().Centre));
        Assert.Equal(0, Vector2.Distance(new Vector2(7, -10), centre), 0.01f);
    }

    /// <summary>The next map may be laid out while the last tiles of the one before still glide to the middle.</summary>
    [Fact]
    public void A_board_laid_out_anew_stays_in_the_middle()
    {
        Open([.. from x in Enumerable.Range(0, 10) select (2 * x, 0, 4)]);
        // Starts a glide of 1 s that is still running when six tiles on the left are taken away.
        // The immediate placing has to end it; the 2 s that follow would show an old glide pulling
        // the board off its new middle.
        Board.setMJToCenter(isImmediately: false, 1, null, isForce: true);
        Host.Run(0.2f);
        foreach (var mj in Board.mjList.Take(6).ToArray())
            Board.layoutInfo.TakeOff(mj);
        Board.setMJToCenter(isImmediately: true, 0, null, isForce: true);
        Host.Run(2);
        var centre = Board.mjScaleRoot.ToLocal(Board.mjLayer.ToWorld(Board.calMjBound().Centre));
        Assert.Equal(0, Vector2.Distance(new Vector2(7, -10), centre), 0.01f);
    }

    [Fact]
    public void The_board_moves_to_the_middle_two_seconds_after_the_last_change()
    {
        Open([.. from x in Enumerable.Range(0, 10) from z in Enumerable.Range(0, 10) select (2 * x, 0, 2 * z)]);
        WaitForPlay();
        var scale = Board.mjScaleRoot.Scale;
        // Nine tiles in a corner remain, so the board has room to grow. FindAll returns a new
        // list, so taking tiles off doesn't disturb the loop.
        Board.mjList.FindAll(mj => mj.Pos.x > 4 || mj.Pos.z > 4).ForEach(mj => Board.layoutInfo.TakeOff(mj));
        Board.pendingCameraMove(0);
        Host.Run(1.5f);
        // Starts the two seconds again: 3 s after the first call, but only 1.5 s after this one,
        // the scale must be unchanged. The paused 3 s don't count either, so the last half second
        // passes after the pause.
        Board.pendingCameraMove(0);
        Host.Run(1.5f);
        Board.updateGamePauseLock(true, "test");
        Host.Run(3);
        Board.updateGamePauseLock(false, "test");
        Assert.Equal(scale, Board.mjScaleRoot.Scale);

        Host.Run(1.6f);
        Assert.True(Board.mjScaleRoot.Scale.X > scale.X);
    }

    [Fact]
    public void The_wave_begins_at_the_top_of_the_middle_column()
    {
        // The middle column is x 5, halfway between 1 and 9. Its tiles on layer 0 run without a
        // gap from z 10 to 4, so the top one is chosen; those on layer 1 don't count, although one
        // lies at z 12.
        Open((1, 0, 4), (9, 0, 4), (5, 0, 10), (5, 0, 8), (5, 0, 6), (5, 0, 4), (5, 1, 12), (5, 1, 2));
        Assert.Equal(new Int3(5, 0, 10), Board.getStageActionCenter()!.Pos);

        Open((1, 0, 4), (9, 0, 4), (5, 0, 10), (5, 0, 8), (5, 0, 4), (5, 0, 2)); // a gap: a corner takes its place
        Assert.NotEqual(new Int3(5, 0, 8), Board.getStageActionCenter()!.Pos);
    }

    [Fact]
    public void A_level_of_two_maps_is_won_after_the_second_one()
    {
        Game.getInstance().preGame.missionInfo.MapIDs = [1, 3];
        WaitForPlay();
        SavePicture("map1");
        var first = Board;
        // Marks the map as won without playing it. The first pass leads to the next map of the
        // list, and the second, with no map left, to the win view.
        Board.setGameOver(true);
        Board.pass();
        WaitForPlay(after: first);

        Assert.Equal(22, Board.mjList.Count);
        Assert.True(Board is { isMultiLevel: true, isSpecialTransition: true });
        Assert.DoesNotContain(Scenes.Survivors.Children, node => node is { Name: "maps-transition", IsActive: true });
        SavePicture("map2");

        Board.setGameOver(true);
        Board.pass();
        Host.WaitFor(() => Scenes.Root.GetBelow<WinView>() is not null);
        Host.Run(2);
        SavePicture("won");
        Assert.Empty(Host.Errors);
    }

    [Fact]
    public void Clouds_hide_the_way_to_the_next_map_of_a_level_and_no_other()
    {
        WaitForPlay();
        var mahjong = Game.getInstance().mahjong;
        mahjong.currentData.MapIndex = 1;
        var isCovered = false;
        // The clouds hang below Scenes.Survivors and so outlast the change of scene they hide.
        // They report full cover between 1.7 and 1.9 s, and the next board must put them away.
        mahjong.PlayTransition(Mahjong.ETransitionState.In, new(3, 1, 60), () => isCovered = true);
        Host.Run(1.7f);
        Assert.False(isCovered);
        Host.Run(0.2f);
        Assert.True(isCovered);
        SavePicture("clouds");

        var first = Board;
        mahjong.show(null, false, false);
        WaitForPlay(after: first);
        Assert.True(Board.isSpecialTransition);
        Assert.DoesNotContain(Scenes.Survivors.Children, node => node is { Name: "maps-transition", IsActive: true });

        // Going to another scene instead must remove the clouds altogether, not merely hide them.
        mahjong.PlayTransition(Mahjong.ETransitionState.In, new(3, 2, 60), null);
        Scenes.Load("Start");
        Host.Run(0.1f);
        Assert.DoesNotContain(Scenes.Survivors.Children, node => node.Name == "maps-transition");
        Assert.Empty(Host.Errors);
    }

    [Fact]
    public void The_text_between_two_maps_keeps_its_size_from_map_to_map()
    {
        LanguageMgr.getInstance().SelectLanguage("Chinese"); // its letters are drawn larger
        var mahjong = Game.getInstance().mahjong;
        mahjong.PlayTransition(Mahjong.ETransitionState.In, new(3, 1, 60), null);
        var title = Scenes.Survivors.GetBelow<MultiLevelTransition>()!.textTitle;
        var size = title.FontSize;
        // The same title is used again, so a factor for the language applied to its current size
        // would make it grow with each map. Index 2 is shown as 3, counted from one.
        mahjong.PlayTransition(Mahjong.ETransitionState.In, new(3, 2, 60), null);
        Assert.Equal((size, "第 3/3 局"), (title.FontSize, title.Value));
    }

    [Theory]
    [InlineData(1, "btnHammer")]
    [InlineData(12, "btnHelp")]
    [InlineData(20, "btnTorch")]
    public void A_player_who_hesitates_is_shown_a_booster(int level, string button)
    {
        var first = Board;
        Game.getInstance().player.setMaxMission(3, 1, true, true); // all boosters are open
        // The level is opened again after the boosters are unlocked, so that its buttons are made
        // for a player who has them.
        QuickStart.OpenLevel(level);
        WaitForPlay(after: first);
        // The hint comes about 7 s after play begins: no icon has moved at 6.9 s, and just one has
        // at 7.2 s. A scale other than 1 shows that an icon is being animated.
        Host.Run(6.9f);
        Assert.All(Board.item2Btn.Values, item => Assert.Equal(1, item.imgIcon.Node.Scale.X));
        Host.Run(0.3f);
        Assert.Equal([button], Board.item2Btn.Values.Where(item => item.imgIcon.Node.Scale.X != 1).Select(item => item.Node.Name));

        Host.Run(5 + 5);
        Assert.NotEqual(1, Host.Find(button).Get<ItemButton>()!.imgIcon.Node.Scale.X);
    }

    [Fact]
    public void Testers_see_their_buttons_while_the_console_is_open()
    {
        WaitForPlay();
        Assert.False(Board.testers.IsActive);
        // The testers' buttons follow the events of the console, so the test sends these instead
        // of opening it.
        EventManager.GetInstance().DispachEvent(EventConfig.GAME.SECRET_DOOR_OPEN);
        SavePicture("testers");

        Host.Tap("btnPass");
        Assert.True(Board is { isGameOver: true, isGameWin: true });
        EventManager.GetInstance().DispachEvent(EventConfig.GAME.SECRET_DOOR_CLOSE);
        Assert.False(Board.testers.IsActive);
        Assert.Empty(Host.Errors);
    }

    /// <summary>
    /// Returns as soon as the expected number of tiles is there, which can be before play begins. A
    /// test that needs a running game calls WaitForPlay afterwards.
    /// </summary>
    private void Open(params (int x, int y, int z)[] places)
    {
        QuickStart.Open(Level(places));
        Host.WaitFor(() => Game.getInstance().mahjong.scene2D?.mjList.Count == places.Length);
    }

    /// <summary>Like a level file that keeps its faces.</summary>
    private static EditorData Level(params (int x, int y, int z)[] places)
    {
        // Neighbours in the list share a face: places 0 and 1 get 11, places 2 and 3 get 12, and
        // after 19 the faces start again at 11 with place 18. An odd number of places leaves the
        // last tile without a partner.
        var data = new EditorData
        {
            modes = [0], fix = true, star = [10, 20, 30], maxScoreRate = 1.1f,
            units = [.. places.Select((place, i) => new EditorMJUnit(new Int3(place.x, place.y, place.z), 11 + i / 2 % 9))],
        };
        data.init();
        return data;
    }
}
