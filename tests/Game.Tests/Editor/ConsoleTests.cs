/*
 * Exercises the testers' console in a running game: text commands through SecretDoor.HandleRawCmd,
 * the tester buttons on the board, the panels and key shortcuts, and the same switches reached
 * from scripts. A test starts a map or a level, and where commands need a login it calls Serve to
 * publish a digest on a local content server and then LogIn. Effects are read back from the
 * player, the store, script values and scene nodes, and Host.Errors shows whether something failed
 * on the way. SecretDoor keeps its switches in statics, so within a test each command starts from
 * what the earlier ones left.
 */
using System.Numerics;
using System.Text;
using System.Text.Json.Nodes;

namespace LanternTiles.Tests;

/// <summary>The testers' console.</summary>
public sealed class ConsoleTests : GameTest
{
    private const string Word = "lantern";

    /// <summary>
    /// Made anew for each test, because xUnit builds a new instance of the class per test; files
    /// served in one test are not there in the next.
    /// </summary>
    private readonly ContentServer server = new();

    private static Player Player => Game.getInstance().player;

    public override void Dispose()
    {
        // The base goes first, so the server still answers while the game is being taken down.
        base.Dispose();
        server.Dispose();
    }

    [Fact]
    public void Only_who_is_logged_in_can_do_anything()
    {
        // Recording starts before the first command, because refused commands are expected in the
        // record too.
        var events = RecordedEvents.Start();
        StartMap();
        var coins = Player.getCoin();
        SecretDoor.HandleRawCmd("Add 2 1000");
        Assert.Equal(coins, Player.getCoin());

        // The served digest belongs to the right word, so the next login fails on its password and
        // not for lack of a list to compare with.
        Serve(SecretDoor.getMD5(Word));
        SecretDoor.HandleRawCmd("gmLogin wrong");
        // The login is answered over the network and takes some frames; without this run the next
        // command would be refused merely for coming too early.
        Host.Run(0.5f);
        SecretDoor.HandleRawCmd("Add 2 1000");
        Assert.Equal(coins, Player.getCoin());

        SecretDoor.HandleRawCmd("gmlogn " + Word); // a slip
        LogIn();
        SecretDoor.HandleRawCmd("ADD 2 1000");
        Assert.Equal(coins + 1000, Player.getCoin());
        // The store may keep proof of the login but not the word in readable form.
        Assert.DoesNotContain(Word, Store.Get("SECRET_LOGIN_TOKEN"));
        // Refused and accepted commands are both recorded, with their case as typed. Arguments
        // stay for Add but are cut for gmLogin, and also for the misspelled gmlogn, which would
        // otherwise put the password into the record. The slice drops the leading "GM param=" and
        // leaves just the command.
        Assert.Equal(["Add 2 1000", "gmLogin", "Add 2 1000", "gmlogn", "gmLogin", "ADD 2 1000"],
            events[EventService.Product].Where(line => line.StartsWith("GM ")).Select(line => line["GM param=".Length..]));
    }

    [Fact]
    public void Every_command_does_its_work()
    {
        // The rows below run in order within one session, and some rely on the row before:
        // "useprebuild x" expects the 2 set just above it, while "animtimescale x" falls back to
        // 1. Time offsets are in seconds, so 1.5D gives 1.5 * 86400 = 129600 and -2days gives
        // -172800. The value given in milliseconds is ignored and leaves the -3600 of the previous
        // row.
        StartMap();
        Serve(SecretDoor.getMD5(Word));
        LogIn();
        (string Line, Func<object> Result, object Expected)[] commands =
        [
            ("Jump 14", () => Player.getMaxLevel(), 14),
            ("Reset 1-2", () => Player.getMaxLevel(), Player.getLevelID(1, 2)),
            ("AddRange 101 102 3", () => (Player.getItemNum(Player.PROP_KEY.K_TABLET_HAMMER), Player.getItemNum(Player.PROP_KEY.K_TABLET_DASH)), (3, 3)),
            ("ResetKey 17", () => Store.Get("K_NICK"), ""),
            ("vip true", () => Player.isVip, true),
            ("vip false", () => Player.isVip, false),
            ("born 9", () => Player.getBornDays(), 9),
            ("TimeTest true 1.5D", () => (SecretDoor.isTimeTest, SecretDoor.timeTestDelta), (true, 129600L)),
            ("TimeTest true -2days", () => SecretDoor.timeTestDelta, -172800L),
            ("TimeTest true -3600", () => Game.now(true) - Util.getTimeStamp(true), -3600L),
            ("TimeTest true 1782280000000", () => (SecretDoor.isTimeTest, SecretDoor.timeTestDelta), (true, -3600L)), // milliseconds, by a slip
            ("TimeTest false", () => (SecretDoor.isTimeTest, SecretDoor.timeTestDelta), (false, 0L)),
            ("setPlan", () => VersionManager.getPlanDir(), "plan_b"),
            ("setPlanB true C", () => VersionManager.getPlanDir(), "plan_c"),
            ("setPlanB", () => SecretDoor.isPlanB, false),
            ("IPTest", () => SecretDoor.isIPConfigTest, true),
            ("IPTest False", () => SecretDoor.isIPConfigTest, false),
            ("bg 2", () => SecretDoor.isCustomBg, true),
            ("BG x", () => SecretDoor.isCustomBg, true),
            ("ForceupdateTest 1", () => SecretDoor.isForceUpdateTest, 1),
            ("hottest", () => SecretDoor.isHotupdateTest, true),
            ("hot", () => SecretDoor.isHotupdateTest, false),
            ("mailtest", () => SecretDoor.isMailTest, true),
            ("mail", () => SecretDoor.isMailTest, false),
            ("activitytest", () => SecretDoor.isActivityTest, true),
            ("activity", () => SecretDoor.isActivityTest, false),
            ("ActivityTest", () => SecretDoor.isActivityTest, true),
            ("animtimescale 4", () => SecretDoor.animTimeScale, 4f),
            ("animtimescale x", () => SecretDoor.animTimeScale, 1f),
            ("iosbang TRUE", () => Util.isIOSBangScreen(), true),
            ("iosbang", () => Util.isIOSBangScreen(), false),
            ("useprebuild 2", () => SecretDoor.prebuildIndex, 2),
            ("useprebuild x", () => SecretDoor.prebuildIndex, 2),
            ("log", () => (Util.isLogOutput, Script("Logger.isLogOutput")), (1, "1")),
            ("log 0", () => (Util.isLogOutput, Script("Logger.isLogOutput")), (0, "0")),
        ];
        // Results are delegates, so each is read only after its command has run. Expected values
        // are boxed and compared with their type, which is why the table writes 129600L and 4f; a
        // plain int would not equal them.
        foreach (var (line, result, expected) in commands)
        {
            SecretDoor.HandleRawCmd(line);
            // The command line is part of both sides so that a failure tells which row broke.
            Assert.Equal((line, expected), (line, result()));
        }
        // For these commands, an unknown one among them, the test asks only that they run without
        // an exception or a logged error.
        foreach (var line in (string[])["Resolution 720 1280", "pack a b", "SelectSave", "Reload", "GetPlan", "SkanTest", "ResetADTips", "AddBuff 1", "AddEnergy 3",
            "rank", "push", "paymoney 1.5", "lpush", "dumppush", "topic news", "untopic news", "dumpab", "AdDevice mine", "recoverlocal", "emailto", "archive", "TestUpgrade", "unknown"])
            SecretDoor.HandleRawCmd(line);
        Assert.Empty(Host.Errors);

        SecretDoor.HandleRawCmd("TestError something");
        // Assert.Single also proves that nothing else was logged, which holds because the list was
        // empty just before.
        Assert.Equal("something", Assert.Single(Host.Errors));
        // Exceptions thrown by a command reach the caller; HandleRawCmd does not swallow them.
        foreach (var line in (string[])["TestException", "TestCSharpException"])
            Assert.Throws<InvalidOperationException>(() => SecretDoor.HandleRawCmd(line));
        SecretDoor.HandleRawCmd("showForceUpdate");
        Assert.True(Scenes.Survivors.GetBelow<ForceUpdateView>().Exists());

        // A stored offset as large as this must be read back as 0, or the game clock would start
        // far out of range.
        Store.Set("SECRET_TIME_TEST_DELTA", "1782280000000"); // kept by an earlier version
        var active = SecretDoor.isActivityTest;
        // Only the static is changed here. That initStatic brings the earlier value back shows
        // that the ActivityTest command had stored it, and that a bare assignment does not.
        SecretDoor.isActivityTest = false;
        SecretDoor.initStatic();
        Assert.Equal((active, 1, 0L), (SecretDoor.isActivityTest, SecretDoor.isForceUpdateTest, SecretDoor.timeTestDelta));
    }

    [Fact]
    public void Buttons_on_the_board_run_commands_and_skills_and_end_the_level()
    {
        StartLevel(7);
        WaitForPlay();
        Assert.False(Board.testers.IsActiveInTree);
        Serve(SecretDoor.getMD5(Word));
        LogIn();
        // The event opens the tester panel on the board, which was inactive until now; its fields
        // and buttons are used after a run of three seconds.
        EventManager.GetInstance().DispachEvent(EventConfig.GAME.SECRET_DOOR_OPEN);
        Host.Run(3);
        var coins = Player.getCoin();
        Board.gmCmd.Text = "Add 2 5";
        Host.Tap(Board.btnExecute.Node);
        Assert.Equal(coins + 5, Player.getCoin());

        // The field takes the skill as a number, hence the cast of the enum value.
        Board.inputSkillID.Text = $"{(int)PetSkills.SkillID.DoubleScore}";
        Host.Tap(Board.btnTurnplate.Node);
        Host.Run(0.5f);
        Host.Tap("btnThrow");
        // Touch stays locked while the skill plays out, and the doubled score rate is read only
        // once the lock is gone.
        Host.WaitFor(() => !Board.isTouchLock());
        Assert.Equal(2, Board.getComboScoreRate());

        Host.Tap(Board.btnQuit.Node);
        Host.Run(2);
        Assert.True(Board.isGMGameOver);
        SavePicture("testers-lose");
        Assert.Empty(Host.Errors);
    }

    [Fact]
    public void Testers_have_tools_that_keys_show()
    {
        StartLevel(7);
        WaitForPlay();
        EventManager.GetInstance().DispachEvent(EventConfig.GAME.SECRET_DOOR_OPEN);
        Host.Run(3);

        // Space with G frees the camera and D then moves it; the same keys pressed again must put
        // it back exactly at its default position.
        Host.Hold(Key.Space, () => Host.Press(Key.G));
        Host.Hold(Key.D, () => Host.Run(0.5f));
        Assert.True(Scenes.Camera.Position.X > 500);
        Host.Hold(Key.Space, () => Host.Press(Key.G));
        Assert.Equal(default, Scenes.Camera.Position);

        List<string> notes = [];
        Util.isLogOutput = 1;
        Log.Written += entry => notes.Add(entry.Message);
        Host.Hold(Key.Space, () => Host.Press(Key.R));
        // Any change of scale will do: the watch switched on by Space with R has to name the node
        // that caused the rebuild.
        Host.Find("inputSkillID").Scale *= 1.1f;
        Host.Run(0.1f);
        Assert.Contains("m_GraphicRebuildQueue中inputSkillID引起Canvas网格重建", notes);

        Host.Hold(Key.Space, () => Host.Press(Key.L));
        Host.Run(0.5f);
        var list = Scenes.Survivors.GetBelow<ReusableListView>()!;
        // The cells are searched by their text. 500 must be among them at first and gone after the
        // drag by 250, which shows that the list scrolls and does not hold a cell for every entry.
        Assert.Contains(list.Node.AllBelow<Text>(), cell => cell.Value == "500");
        SavePicture("testers-list");
        Host.Drag(list.Node.WorldPosition, list.Node.WorldPosition + new Vector2(0, 250));
        Host.Run(0.5f);
        Assert.DoesNotContain(list.Node.AllBelow<Text>(), cell => cell.Value == "500");
        Assert.Empty(Host.Errors);
    }

    [Fact]
    public void Scripts_read_and_set_what_testers_switch()
    {
        StartMap();
        // One assignment sets three statics of different types, so it checks the conversion of a
        // boolean, a number and a string from script to C#.
        ScriptHost.Run("SecretDoor.isTimeTest, SecretDoor.timeTestDelta, SecretDoor.testPlan = true, 3600, 'C'", "test");
        Assert.Equal((true, 3600L, "C"), (SecretDoor.isTimeTest, SecretDoor.timeTestDelta, SecretDoor.testPlan));
        Assert.Equal(SecretDoor.getMD5(Word), Script($"SecretDoor.getMD5('{Word}')"));
        // The script wrote the static alone and not the store, so reading the stored settings
        // again turns the time test off.
        ScriptHost.Run("SecretDoor.initStatic()", "test");
        Assert.Equal("False", Script("SecretDoor.isTimeTest"), ignoreCase: true);
    }

    [Fact]
    public void Testers_see_whether_advertisements_work()
    {
        StartMap();
        Serve(SecretDoor.getMD5(Word));
        LogIn();
        // Replaced before the command, so that AdTest shows its advertisement through this
        // network.
        AdManager.Network = new ShowNetwork();
        SecretDoor.HandleRawCmd("AdTest");
        Host.Run(0.5f);
        // The game stands still while the advertisement is on show.
        Assert.Equal(0, Time.Scale);
        Assert.True(Scenes.Survivors.GetBelow<ShowStage>().Exists());
    }

    [Fact]
    public void A_profile_is_saved_and_restored()
    {
        StartMap();
        Serve(SecretDoor.getMD5(Word));
        LogIn();
        SecretDoor.HandleRawCmd("Jump 14");
        SecretDoor.HandleRawCmd("archive file");
        // The archive written by the command is offered under the name that "recover mine" will
        // ask for, so saving and restoring are tested as a round trip.
        server.Files["/recover-test/template_mine"] = File.ReadAllBytes(Path.Combine(UserFolder.Current, "tempate.json"));

        SecretDoor.HandleRawCmd("Jump 3");
        // Kept as a mark: the restore has arrived once the stored progress differs from that of
        // level 3.
        var level3 = Store.Get("K_MAP_CHAPTER_MISSION_INFO");
        SecretDoor.HandleRawCmd("recover mine");
        // The download runs in real time while the game moves only with Host.Step, so each turn
        // does both, for 500 * 10 ms, about five seconds, at most. If nothing arrives, the level
        // check below fails.
        for (var i = 0; i < 500 && Store.Get("K_MAP_CHAPTER_MISSION_INFO") == level3; i++, Thread.Sleep(10))
            Host.Step();
        // The restore changes the store; the player's level is checked after a reload, which reads
        // it again.
        SecretDoor.HandleRawCmd("Reload");
        Assert.Equal(14, Player.getMaxLevel());
        Assert.Empty(Host.Errors);
    }

    [Fact]
    public void The_panel_offers_examples_once_logged_in_and_the_map_a_switch()
    {
        StartMap();
        Assert.False(Scenes.Root.FindBelow("testers")!.IsActive);
        Serve(SecretDoor.getMD5(Word));
        LogIn();
        Host.Run(1.5f);
        Host.Tap(Host.Find("testers").Find("button")!);
        Assert.True(Game.getInstance().IsSecretDoorOpen);
        Host.Run(0.5f);
        SavePicture("testers-map");

        StartModule.Instance.show(isAnim: false, null);
        Host.WaitForScene("Start");
        Host.Run(1);
        EventManager.GetInstance().DispachEvent(EventConfig.GAME.SECRET_ON_SHOW_REPORT);
        Host.Run(0.5f);
        Host.Find("dropdownCmd").Get<ChoiceList>()!.Chosen = 1;
        SecretDoor.HandleRawCmd("TestError something went wrong");
        Host.Run(0.5f);
        Assert.Equal("Jump 14", Host.Find("input").Get<TextField>()!.Text);
        var coins = Player.getCoin();
        Host.Tap("input");
        // The field is tapped only once, so Enter must run the command, empty the field and keep
        // the focus. Were the first text left there, the second would be appended to it and the
        // sum of 5 + 9 = 14 would be missed.
        foreach (var sum in (int[])[5, 9])
        {
            Host.Type($"Add 2 {sum}");
            Host.Press(Key.Enter);
        }
        Assert.Equal(coins + 14, Player.getCoin());
        SavePicture("testers-console");
    }

    [Fact]
    public void Testers_change_how_pairs_and_shuffled_tiles_fly()
    {
        StartLevel(7);
        WaitForPlay();
        Host.Run(2);
        EventManager.GetInstance().DispachEvent(EventConfig.GAME.SECRET_DOOR_OPEN);
        Host.Run(3);
        SavePicture("testers-tuning");
        var rows = Board.testers.FindBelow("goContent")!.Children;
        Assert.Equal(21, rows.Length);
        Assert.Equal(["0.2", "800", "1200"], rows.Skip(1).Take(3).Select(row => row.Find("Value")!.Get<Text>()!.Value));
        Assert.StartsWith("FPS:60", Scenes.Survivors.FindBelow("rate")!.Get<Text>()!.Value);

        // Time for a pair with the settings as they come, for comparison with the fixed times
        // below.
        Assert.InRange(TimeOfPair(), 0.4, 0.6);
        Row("isFixedTimeDispose").GetBelow<Toggle>()!.IsOn = true;
        Row("fixedDisposeFlyMidTime").GetBelow<Slider>()!.Value = 0.8f;
        Row("fixedDisposeFlyTargetTime").GetBelow<Slider>()!.Value = 0.5f;
        // The two sliders give 0.8 + 0.5 = 1.3 seconds; the range leaves 0.15 to 0.3 more until
        // the animation count is back at zero.
        Assert.InRange(TimeOfPair(), 1.45, 1.6);

        Row("isNewShuffle").GetBelow<Toggle>()!.IsOn = true;
        foreach (var row in rows.Where(row => row.GetBelow<Text>()!.Value.StartsWith("shuffle")))
            row.GetBelow<Slider>()!.Value = 0; // whatever they set, the game goes on
        Board.handleShuffle(isManually: false, null);
        Host.Run(3);
        Assert.NotEmpty(Board.getFreePairMJ());
        Assert.Empty(Host.Errors);

        // Single makes a missing or doubled label fail at once, so no wrong row gets changed.
        Node Row(string name) => rows.Single(row => row.GetBelow<Text>()!.Value == name);

        // Removes a free pair from the board, so each call uses up two tiles. It measures game
        // time, not real time, from the end of the step that starts the removal until no pair
        // animation is running.
        double TimeOfPair()
        {
            var pair = Board.getFreePairMJ();
            Host.Step(() => Board.handleDispelExt(pair[0], pair[1], 0, false, GameScene2D.DisposeAnimType.NORMAL, null));
            var start = Time.Now;
            Host.WaitFor(() => Board.pairAnimation.actNum == 0);
            return Time.Now - start;
        }
    }

    /// <summary>
    /// Gives the value as text, so a number or boolean set in script is compared as "1" or "False".
    /// </summary>
    private static string Script(string expression) => ScriptHost.Run("return " + expression, "test").ToString();

    /// <summary>Testers with this digest are let in from now on.</summary>
    private void Serve(string digest)
    {
        // With two dollar signs, only double braces insert a value and the single ones stay as
        // JSON, giving {"data":["digest"]}.
        server.Files["/other/muti_gm_token"] = Encoding.UTF8.GetBytes($$"""{"data":["{{digest}}"]}""");
        Servers.SetStorage(server.Address);
        IPConfig.LoadConfig(new JsonObject { [IPConfig.UrlHotUpdateEx] = server.Address });
    }

    /// <summary>
    /// Needs Serve first. The answer comes over the network while the game advances only by steps,
    /// so it alternates steps and short sleeps for about five seconds at most, and fails here
    /// rather than in a later command.
    /// </summary>
    private void LogIn()
    {
        SecretDoor.HandleRawCmd("gmLogin " + Word);
        for (var i = 0; i < 500 && !SecretDoor.isTokenValid(); i++, Thread.Sleep(10))
            Host.Step();
        Assert.True(SecretDoor.isTokenValid());
    }
}
