/*
 * Plays boss levels from the first magic tiles to victory or defeat, and checks a few parts of
 * them without a level. OpenBoss changes the boss's settings before the level is built, and
 * TakePair then plays it pair by pair, preferring the tiles that charge the boss time. Level 60
 * turns the tiles of the board for that time, while level 65 swaps in a board of its own. Waiting
 * is done through Host, which runs the game's frames, so the lengths given to Run are game time.
 */
namespace LanternTiles.Tests;

public class BossTests : PlayTest
{
    private BossStage Stage => Scenes.Root.GetBelow<BossStage>()!;

    private static GameTargetIcon Card => Board.goTargetIcon.Get<GameTargetIcon>()!;

    private static bool IsSpecial(MahjongUnit2D mj) => GameConfig.isMagic(mj.id) || GameConfig.isBoss(mj.id);

    private void OpenBoss(int level, Action<BossConfigUnit>? change = null)
    {
        // A level must run first so that the configuration can be changed. The old board is kept
        // because Board would otherwise satisfy the wait before the new level has replaced it.
        StartLevel(1);
        change?.Invoke(Game.getInstance().bossConfig.GetUnit(level)!);
        var before = Board;
        QuickStart.OpenLevel(level);
        WaitForPlay(after: before);
    }

    /// <summary>Takes a pair, magic or boss tiles first. False without one.</summary>
    private bool TakePair()
    {
        // A finished board may stay locked, so the end of the game has to stop the wait too.
        Host.WaitFor(() => !Board.isTouchLock() || Board.isGameOver);
        // The list is flat, two neighbours making a pair. False sorts before true, hence the
        // descending order to bring special pairs to the front.
        var pairs = Board.getFreePairMJ().Chunk(2).OrderByDescending(pair => IsSpecial(pair[0])).ToList();
        if (Board.isGameOver || pairs.Count == 0)
            return false;
        Host.Tap(pairs[0][0].Node);
        Host.Tap(pairs[0][1].Node);
        return true;
    }

    [Fact]
    public void Enough_magic_tiles_turn_the_board_until_the_time_is_over()
    {
        // A strength of 1000 outlasts the test, and the time of 2 ends soon. The strength shown
        // later must therefore lie between 1 and 999: hit, but not beaten.
        OpenBoss(60, boss => (boss.witchHp, boss.damageTime, boss.witchSkill) = (1000, 2, 0));
        Assert.NotEmpty(Board.mjList.FindAll(IsSpecial));
        while (!Board.isInBossTime)
            Assert.True(TakePair());
        Host.WaitFor(() => !Board.isTouchLock());
        Assert.True(Board.mjCommonList.TrueForAll(mj => GameConfig.isMagic(mj.id)) && Board.IsLockItem());
        // Faces were changed on the tiles and in the layout; if the two differed, matching and
        // drawing would disagree.
        Assert.All(Board.mjList, mj => Assert.Equal(Board.layout.Tiles[mj.Pos].value, mj.id));
        Host.Run(1);
        Assert.InRange(Stage.bossUI.CurrentDisplayHP, 1, 999);

        Host.WaitFor(() => !Board.isInBossTime);
        Host.WaitFor(() => !Board.isTouchLock());
        Assert.Contains(Board.mjList, IsSpecial);
        Assert.Contains(Board.mjList, mj => !IsSpecial(mj));
        // An odd number of one face would leave a tile without a partner after the change back.
        Assert.All(Board.mjList.CountBy(mj => mj.id), face => Assert.True(face.Value % 2 == 0));
        Assert.False(Board.isAnimPause || Stage.goBossTimeFeect.IsActive);
        Assert.Empty(Host.Errors);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void His_time_runs_when_its_explanation_was_read_or_went_with_a_lost_board(bool isLost)
    {
        OpenBoss(60, boss => (boss.witchHp, boss.damageTime, boss.witchSkill) = (1000, 2, 0));
        // Marking the explanation as unseen makes it appear when the boss time begins.
        Game.getInstance().player.bossGuide.MagicShow = false;
        while (!Board.isWillStartBossTime)
            Assert.True(TakePair());
        Host.WaitFor(() => Board.isInBossTime && !Board.isTouchLock());
        // Longer than his time of 2, so still being in it shows that the clock stands while the
        // explanation is open.
        Host.Run(3);
        Assert.True(Board.isInBossTime && Board.isAnimPause);
        if (isLost)
        {
            // Losing takes the explanation away with it. Revival must not leave the pause behind,
            // since nothing would remain on screen to end it.
            Board.setGameOver(false);
            Host.Run(0.5f);
            Assert.Null(Scenes.Root.GetBelow<GuideSpeakView>());
            Board.reviveGame();
        }
        Host.Tap(Screen.Size / 2);
        Host.Run(0.5f);
        Assert.False(Board.isAnimPause);
        Host.WaitFor(() => !Board.isInBossTime);
        Assert.Empty(Host.Errors);
    }

    [Fact]
    public void The_combo_stands_while_the_first_magic_pair_is_explained()
    {
        OpenBoss(60, boss => boss.witchHp = 1000);
        Game.getInstance().player.bossGuide.BossDisposeMagic = false;
        while (!Game.getInstance().guide.isGuidePlaying(Guide.SpecialTrigger.BossDisposeMagic))
        {
            Assert.True(TakePair());
            Host.Run(1);
        }
        // Read while the explanation is up. It must be above 1, or the later fall to 1 would prove
        // nothing; the 20 seconds are far more than the combo survives once play goes on.
        var combo = Board.comboObject.getComboNum();
        Host.Run(20);
        Assert.True(combo > 1);
        Assert.Equal(combo, Board.comboObject.getComboNum());
        Host.Tap(Screen.Size / 2);
        Host.Run(10);
        Assert.Equal(1, Board.comboObject.getComboNum());
        Assert.Empty(Host.Errors);
    }

    [Fact]
    public void His_own_board_comes_and_goes_and_stays_as_it_was_left()
    {
        // Level 65 keeps two boards, and each has to come back with the tiles it had when it was
        // left.
        OpenBoss(65, boss => (boss.witchHp, boss.damageTime, boss.witchSkill) = (1000, 3, 0));
        Assert.Equal(2, Board.mjList.Count(IsSpecial));
        var before = 0;
        EnterBossTime();
        // The local function writes before after each pair, ahead of the swap, so rest is the size
        // of the ordinary board at the moment it was left.
        var (tiles, rest) = (Board.mjList.Count, before);
        Assert.True(Board.mjList.TrueForAll(IsSpecial));
        Assert.Equal("x1", Card.textTarget.Value); // he is the goal, however many tiles lie there
        TakePair();
        SavePicture("boss-board");
        Host.WaitFor(() => !Board.isInBossTime);
        Host.WaitFor(() => !Board.isTouchLock());
        Assert.Equal((rest, 2), (Board.mjList.Count, Board.mjList.Count(IsSpecial)));

        EnterBossTime();
        // One pair was taken on his board during the first visit, so two tiles fewer lie there on
        // the second.
        Assert.Equal(tiles - 2, Board.mjList.Count);
        Assert.Empty(Host.Errors);

        void EnterBossTime()
        {
            while (!Board.isInBossTime)
            {
                Assert.True(TakePair());
                before = Board.mjList.Count;
                Host.Run(1);
            }
            Host.WaitFor(() => !Board.isTouchLock());
        }
    }

    [Theory]
    [InlineData(60)]
    [InlineData(65)]
    public void Sweets_turn_back_before_his_time_begins(int level)
    {
        OpenBoss(level, boss => (boss.witchHp, boss.damageTime, boss.witchSkill) = (1000, 2, 0));
        // The same object is expected at the end, which shows that the ordinary board itself
        // returned, beneath both the sweets and the boss's tiles.
        var boards = Board.layoutInfo;
        Board.handleUserItem(Player.PROP_KEY.K_TABLET_WAND, default);
        Host.WaitFor(() => Board.isInDessertTime);
        Host.WaitFor(() => !Board.isTouchLock());
        while (!Board.isInBossTime)
        {
            // Special tiles are removed directly, free or not, because sweets cover the choice
            // that TakePair would make. Two of one face are needed, and nothing is removed while
            // the board is locked.
            var pair = Board.mjList.Where(IsSpecial).GroupBy(mj => mj.id).FirstOrDefault(kind => kind.Count() > 1)?.ToList();
            if (pair is not null && !Board.isTouchLock())
                Board.handleDispelExt(pair[0], pair[1], 0, false, GameScene2D.DisposeAnimType.NORMAL, null);
            Host.Run(0.5f);
        }
        Assert.False(Board.isInDessertTime);
        Host.WaitFor(() => !Board.isInBossTime);
        Host.WaitFor(() => !Board.isTouchLock());
        Assert.Same(boards, Board.layoutInfo);
        Assert.DoesNotContain(Board.mjList, mj => GameConfig.isDessert(mj.id));
        Assert.Empty(Host.Errors);
    }

    [Theory]
    [InlineData(60)]
    [InlineData(65)]
    public void Whoever_leaves_him_no_strength_wins_after_the_last_throws(int level)
    {
        // Strength 30 is used up by the pairs of one level, so the board ends as a win and the
        // throws follow.
        OpenBoss(level, boss => boss.witchHp = 30);
        while (TakePair())
            Host.Run(0.5f);
        Assert.True(Board.isGameWin);
        BeatBoss();
        var heard = new HashSet<string>();
        var movements = new List<string>();
        // The condition also gathers evidence: it runs again and again until the win view appears.
        // A movement is noted when it differs from the last one, so a long animation counts once.
        Host.WaitFor(() =>
        {
            if (Stage.bossUI.animBoss.Playing()!.Movement is var movement && movement != movements.LastOrDefault())
                movements.Add(movement);
            heard.UnionWith(Sounds.Playing.Select(voice => Path.GetFileNameWithoutExtension(voice.Clip.Name)));
            return Scenes.Root.FindBelow("WinView") is not null;
        });
        Assert.Superset(new HashSet<string> { "boss_hit", "boss_out", "witch_laugh", "witch_out" }, heard);
        // Whatever he did before dying is skipped; from siwang1 on, siwang2 must follow and
        // nothing else.
        Assert.Equal(["siwang1", "siwang2"], movements.SkipWhile(movement => movement != "siwang1"));
        Assert.Equal(0, Stage.bossUI.CurrentDisplayHP);
        Assert.Empty(Host.Errors);
    }

    [Fact]
    public void A_hand_shows_where_to_throw_when_nobody_taps()
    {
        OpenBoss(65, boss => boss.witchHp = 1);
        while (TakePair())
            Host.Run(0.5f);
        var trigger = Stage.attackBossTrigger;
        Host.WaitFor(() => trigger.Node.IsActiveInTree);
        Host.Run(1.5f);
        // A tap starts the wait for the hand anew. It is absent 1.9 seconds after this tap, though
        // 3.4 have passed since the trigger appeared, and present at 2.4.
        Host.Tap(Screen.Size / 2);
        Host.Run(1.9f);
        Assert.False(trigger.hand.IsActive);
        Host.Run(0.5f);
        Assert.True(trigger.hand.IsActive);
        SavePicture("boss-hand");

        Host.Tap(trigger.Node); // through the hand
        Assert.False(trigger.hand.IsActive);
        Host.Run(3);
        Assert.False(trigger.hand.IsActive);
        Host.WaitFor(() => Scenes.Root.FindBelow("WinView") is not null);
        Assert.Empty(Host.Errors);
    }

    [Fact]
    public void Who_has_not_seen_his_lesson_gets_it_again()
    {
        StartLevel(1);
        Game.getInstance().player.bossGuide = new();
        QuickStart.OpenLevel(60);
        // Waits just until the tiles and the boss exist, which is earlier than WaitForPlay would
        // return, so that the level is left before its lesson begins.
        Host.WaitFor(() => Game.getInstance().mahjong.scene2D is { mjList.Count: > 0, hasBoss: true });
        var left = Board; // before it came
        QuickStart.OpenLevel(60);
        WaitForPlay(after: left);
        Assert.NotNull(Scenes.Root.FindBelow("btnOK"));
        // The lesson is marked as seen when it was followed to its end, not when it is shown.
        Assert.False(Game.getInstance().player.bossGuide.BossEnter);
        FollowTutorial();
        Assert.True(Game.getInstance().player.bossGuide.BossEnter);
        Assert.Empty(Host.Errors);
    }

    [Fact]
    public void A_cleared_board_is_lost_while_he_stands()
    {
        StartLevel(1);
        // With strength 1000 against two pairs, the tiles run out first. The clearing of the board
        // must then lead to the fail view instead of a win.
        Game.getInstance().bossConfig.data = [new() { level = 4, witchHp = 1000, damagePairNum = 1, damageMagicEnergy = 9 }];
        Open("2 0 2 11, 4 0 2 6402, 6 0 2 6402, 8 0 2 11"); // the last pair is magic
        while (TakePair())
            Host.Run(0.5f);
        Host.WaitFor(() => Board.isNoWayPause);
        var strength = Stage.bossUI.CurrentDisplayHP;
        Host.Run(2);
        Assert.Equal(strength, Stage.bossUI.CurrentDisplayHP); // all throws have hit before he is said to stand
        FollowTutorial();
        Host.WaitFor(() => Scenes.Root.FindBelow("FailView") is not null);
        Assert.Empty(Host.Errors);
    }

    /// <summary>Stage and turns left after each turn; a cast shows as the rest after it.</summary>
    [Theory]
    [InlineData(2, new[] { 2, 2 }, "1,1 1,0 2,1 2,0 0,1 0,0 1,1 1,0 2,1 2,0 0,1")]
    [InlineData(1, new int[0], "0,0 0,0 0,0")]
    [InlineData(2, new[] { 1, 0, 1 }, "1,0 3,0 0,1 0,0 1,0 3,0 0,1")]
    public void He_gathers_plays_his_trick_and_rests(int rest, int[] stages, string turns)
    {
        // Example with stages 1, 0, 1 and a rest of 2: stage 1 shows 1,0; stage 2 has no turns and
        // is passed over, giving 3,0; the cast then returns to stage 0, whose rest shows as 0,1
        // and 0,0. Without stages the index stays at 0.
        var boss = new GameScene2D.Boss(new BossConfigUnit { witchSkillCD = rest, skillRound = stages });
        var seen = turns.Split(' ').Select(_ =>
        {
            boss.countdown();
            if (boss.IsSkillPrepared)
                boss.useSkill();
            return $"{boss.skillRoundIndex},{boss.currentSkillCD}";
        });
        Assert.Equal(turns, string.Join(' ', seen));
    }

    [Fact]
    public void Tiles_hidden_about_as_well_as_wanted_come_first()
    {
        var order = new TileListCmp(new Dictionary<Int3, int>(), 30, [5, 3]);
        // Around the wanted 30 the ranks alternate, the lower neighbour first: 29 gives 1, 31
        // gives 2, 28 gives 3, 32 gives 4. Values farther off, such as 24 and 34, still get a
        // rank, but a later one.
        Assert.Equal([0, 1, 2, 3, 4, 9, 34], new[] { 30, 29, 31, 28, 32, 24, 34 }.Select(order.Distance));
    }

    [Fact]
    public void Faces_of_his_board_come_in_two_halves()
    {
        // Half of 42 is 21, an odd number that would leave each face a single tile, so the split
        // is 22 and 20. The source data must keep its own values, as it can be used again.
        var data = new EditorData { units = [.. Enumerable.Range(0, 42).Select(i => new EditorMJUnit(new Int3(i, 0, 0), i % 2))] };
        var replaced = GameScene2D.replaceBossMission(data, [6402, 6404]);
        Assert.Equal([.. Enumerable.Repeat(6402, 22), .. Enumerable.Repeat(6404, 20)], replaced.units.Select(unit => unit.v));
        Assert.DoesNotContain(data.units, unit => unit.v > 1);
    }

    [Theory]
    [InlineData(true, "0 0.1 0.5 4", "first later last")]
    [InlineData(false, "0 0.5 1 1.5", "first later last")]
    public void Throws_end_after_some_time_or_some_taps(bool byTime, string taps, string calls)
    {
        // Four taps give three calls in both cases. When taps are counted, the limit of 3 is
        // reached at the third, and the fourth must do nothing.
        var seen = new List<string>();
        var node = new Node("button") { Size = new(100) };
        var trigger = node.Add(new AttackBossTrigger { buttonTrigger = node.Add<Button>(), hand = new("hand", node), useTimeTrigger = byTime, MaxTriggerTimes = 3, MaxTriggerTime = 3 });
        (trigger.FirstActionTrigger, trigger.PreActionTrigger, trigger.ActionTrigger) = (() => seen.Add("first"), () => seen.Add("later"), () => seen.Add("last"));
        Host.Run(1);
        var last = 0f;
        // The texts give moments, not gaps: 0, 0.1, 0.5 and 4 mean waits of 0, 0.1, 0.4 and 3.5
        // seconds. The invariant culture keeps the point a decimal point on machines set to
        // another language.
        foreach (var tap in taps.Split(' ').Select(text => float.Parse(text, System.Globalization.CultureInfo.InvariantCulture)))
        {
            Host.Run(tap - last);
            node.Get<Button>()!.Clicked!();
            last = tap;
        }
        Assert.Equal(calls, string.Join(' ', seen));
    }
}
