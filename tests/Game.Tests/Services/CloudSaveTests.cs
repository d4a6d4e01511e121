/*
 * Checks that a player's game and its copy on a server stay in step over logins, absences, several
 * computers and failures. A computer is a subfolder of one temporary folder, so StartOn with a
 * known name goes on with the game saved there. The usual path is StartOn, Play, LogIn and
 * WaitForUploads, after which a test compares the local store with the server's table or starts on
 * another computer. PlayElsewhere skips the second computer and changes the server's table
 * directly, so uploads have to be finished before it is called. Replies to a login can also be
 * dispatched by hand through Answer, without the server.
 */
using Microsoft.Data.Sqlite;
using static LanternTiles.EventConfig;
using static LanternTiles.Player.PROP_KEY;
using static LanternTiles.Player.SPECIAL_PROP_KEY;
using PROP_KEY = LanternTiles.Player.PROP_KEY;

namespace LanternTiles.Tests;

/// <summary>Players log in on their computers, and a small server keeps the copies of their games.</summary>
public sealed class CloudSaveTests : GameTest
{
    private readonly ProfileServer server = new();
    private readonly string folder = Directory.CreateTempSubdirectory("lantern-cloud-").FullName;

    private static Player Player => Game.getInstance().player;
    private static Dictionary<PROP_KEY, string> Here => Enum.GetValues<PROP_KEY>().ToDictionary(key => key, key => Store.Get(key.ToString()));

    public override void Dispose()
    {
        // The game ends first, as it saves into the folder and talks to the server that go next.
        base.Dispose();
        server.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>
    /// A key that the server lacks reads as "none" instead of throwing, so a comparison with Here
    /// names the missing key.
    /// </summary>
    private Dictionary<PROP_KEY, string> CopyOf(string account) =>
        Enum.GetValues<PROP_KEY>().ToDictionary(key => key, key => server[account].GetValueOrDefault(key.ToString(), "none"));

    /// <summary>Starts the game on one of the player's computers, up to the map.</summary>
    private void StartOn(string computer, int day = 1)
    {
        var home = Directory.CreateDirectory(Path.Combine(folder, computer)).FullName;
        // The address has to be in the folder before Restart, since the game starts from there.
        File.WriteAllText(Path.Combine(home, ServiceSettings.FILE), $$"""{"CloudSave": "{{server.Address}}"}""");
        Restart(home);
        // The day is counted from the clock that Restart leaves: 1 keeps it, 3 adds two days, and
        // 0 goes back one.
        Host.UtcNow = Host.UtcNow.AddDays(day - 1);
        StartMap();
    }

    /// <summary>
    /// Gives a game values that tell it from another one. Ann with 3 levels gets pet 3 and 3 of
    /// each item, Bob with 9 levels gets pet 4 and 9 of each. Coins and items are added to what is
    /// there, so a second call on the same game raises them.
    /// </summary>
    private static void Play(int coins, int levels, string name)
    {
        Player.addCoin(coins, "");
        Player.setNick(name);
        for (var mission = 0; mission < levels; mission++)
        {
            Player.setStar(0, mission, 1 + levels % 3, false);
            Player.setMaxMission(0, mission + 1, false, false);
        }
        foreach (var item in (PROP_KEY[])[K_ITEM_HAMMER, K_ITEM_TIP, K_TABLET_DASH, K_TIME_TIP, K_TILESET_ID_2, K_PIGGY_MONEY])
            Player.addItemNum(item, levels, "");
        Player.addVideoTimes(levels);
        Player.addExtDecorators(name, "a", "b");
        Player.saveProp(K_MAIL_PROGRESS, levels);
        RunScript($"require('ui.pet.Pets').choose({levels % 5})");
    }

    private static void RunScript(string text) => ScriptHost.Run(text, "test");

    private static void LogIn(string account) => LogIn(account, "token of " + account);

    private static void LogIn(string account, string token)
    {
        // httpLogin is given no token, so the service that knows it has to be in place before the
        // call.
        FaceBookManager.Service = new KnownPlayer(token);
        CloudStorage.Instance.httpLogin(CloudStorage.Platform.Facebook, account);
    }

    /// <summary>Waits until the game, too, knows that the cloud has all of it.</summary>
    private void WaitForUploads(string account)
    {
        // A value that was never used before makes sure that there is something to send. Finding
        // it on the server afterwards proves that the flag in the store speaks of this change and
        // not of an earlier upload. Each call therefore changes K_TEAM_INFO, in the local game as
        // well as in the copy.
        var last = Guid.NewGuid().ToString();
        Player.saveProp(K_TEAM_INFO, last);
        WaitForNetwork(() => Store.Has(nameof(K_CLOUD_HAS_ALL)));
        Assert.Equal(last, server[account][nameof(K_TEAM_INFO)]);
    }

    [Fact]
    public void A_new_account_gets_the_whole_game_and_then_each_change()
    {
        StartOn("desk");
        Play(coins: 40, levels: 3, "Ann");
        RunScript("heard = 0 EventCenter:on('HTTP_LOGIN_SYN_USERINFO_FINISHED', function() heard = heard + 1 end)");
        LogIn("ann");
        WaitForUploads("ann");
        Assert.Equal(Here, CopyOf("ann"));

        server.Uploads.Clear();
        // Percent, ampersand, equals and plus have a meaning in the body of an upload. Sent
        // without escaping, this text would set K_COIN to 9, which the check for 60 coins below
        // would show.
        const string odd = "100% &K_COIN=9+\"ö\"\n";
        Player.saveProp(K_TEAM_INFO, "1");
        Player.saveProp(K_TEAM_INFO, "2");
        Player.saveProp(K_TEAM_INFO, odd);
        for (var i = 0; i < 20; i++)
            Player.addCoin(1, "");
        // Each of the 20 coins is an upload of its own, from 41 to 60, while the three values of
        // K_TEAM_INFO go out as one, the last, after the coins. That makes 21.
        WaitForNetwork(() => server.Uploads.Count == 21);
        Assert.Equal(Enumerable.Range(41, 20).Select(coins => $"K_COIN={coins}&DATA_VERSION={VersionManager.resVersion}"), server.Uploads.Take(20));
        Assert.Equal((odd, "60"), (server["ann"]["K_TEAM_INFO"], server["ann"]["K_COIN"]));
        // Gives further events a second to arrive, so that a count above 1 would be noticed.
        Host.Run(1);
        Assert.Equal(1, ScriptHost.Run("return heard", "test").Read<int>()); // scripts hear of the whole game only
        Assert.Empty(Host.Errors);
    }

    [Fact]
    public void Who_goes_on_with_the_same_game_is_asked_nothing()
    {
        StartOn("desk");
        Play(coins: 40, levels: 3, "Ann");
        LogIn("ann");
        WaitForUploads("ann");
        StartOn("desk", day: 2); // without a connection
        StartOn("desk", day: 3);
        Player.setNick("Anna");
        LogIn("ann");
        WaitForUploads("ann");
        // Only this computer has changed the game since the last upload, so its state replaces the
        // copy without a question.
        Assert.Null(Scenes.Root.GetBelow<ViewAction>());
        Assert.Equal("Anna", server["ann"]["K_NICK_NEW"]);
    }

    /// <summary>Pets, pieces and boosters don't show in the choice between two games.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Where_only_boosters_differ_the_game_of_the_other_computer_goes_on(bool isInLevel)
    {
        StartOn("desk");
        LogIn("ann");
        WaitForUploads("ann");
        var hammers = PlayOnSofa();

        StartOn("desk", day: 3);
        if (isInLevel)
        {
            QuickStart.OpenLevel(2);
            Host.WaitForScene("Game");
        }
        LogIn("ann");
        WaitForNetwork(() => CloudStorage.Instance.isLogin);
        // The reply is in, but a level is running. The other game may take over only when the
        // player is back on the map, so the scene must still be the level after these seconds.
        Host.Run(3);
        if (isInLevel)
        {
            Assert.Equal("Game", Scenes.Current);
            StartModule.EnterMapScene();
            Host.Run(3);
        }
        Assert.Equal(("Map", hammers), (Scenes.Current, Player.getItemNum(K_ITEM_HAMMER)));
        WaitForUploads("ann");
        // The hammers must also survive on the server: the older game of the desk may not be sent
        // over them.
        Assert.Equal($"{hammers}", server["ann"][nameof(K_ITEM_HAMMER)]);
    }

    [Fact]
    public void Who_has_played_on_both_computers_since_is_asked_also_where_only_boosters_differ()
    {
        StartOn("desk");
        LogIn("ann");
        WaitForUploads("ann");
        PlayOnSofa();
        StartOn("desk", day: 3); // without a connection
        // This one booster is the difference from the test before. Now the desk has a change of
        // its own that the cloud doesn't know, so neither game simply continues the other.
        Player.addItemNum(K_ITEM_TIP, 1, "");
        StartOn("desk", day: 4);
        LogIn("ann");
        WaitForNetwork(() => Scenes.Root.GetBelow<ViewAction>() is not null);
    }

    /// <returns>The hammers that the player has won by then.</returns>
    private int PlayOnSofa()
    {
        // The sofa first gets a game of its own, begun with the clock one day back. The hammers
        // are added only after the login has settled which game goes on, so they are a later
        // change to the shared game.
        StartOn("sofa", day: 0); // without an account
        StartOn("sofa", day: 2);
        LogIn("ann");
        WaitForNetwork(() => CloudStorage.Instance.isDataSyn);
        Player.addItemNum(K_ITEM_HAMMER, 3, "");
        WaitForUploads("ann");
        return Player.getItemNum(K_ITEM_HAMMER);
    }

    /// <summary>
    /// Minimised tells the program at once that the player goes, Asleep tells it only after the
    /// hours have passed, and LeftOpen never does.
    /// </summary>
    public enum Absence { Minimised, LeftOpen, Asleep }

    /// <summary>The player leaves the program running and is back hours later.</summary>
    private void GoAway(Absence absence)
    {
        if (absence is Absence.Minimised)
            Host.Minimise();
        Host.UtcNow = Host.UtcNow.AddHours(3);
        if (absence is Absence.LeftOpen)
            Host.Run(5);
        if (absence is Absence.Asleep)
            Host.Minimise(); // the program hears of it only now
        if (absence is not Absence.LeftOpen)
            Host.Restore();
        // With LeftOpen the window was neither minimised nor restored, so this movement of the
        // pointer is the one sign that the player is back.
        Host.MoveTo(default);
    }

    /// <summary>
    /// Changes the copy of "ann" as if another computer had uploaded it. The coins also serve as
    /// the seconds of the login time, so 30 gives 10:00:30. They need two digits below 60 to make a
    /// valid time.
    /// </summary>
    private void PlayElsewhere(int coins)
    {
        server["ann"][nameof(K_COIN)] = $"{coins}";
        server["ann"][nameof(K_LAST_LOGIN_TIME)] = $"2026-06-02T10:00:{coins}";
    }

    [Theory]
    [InlineData(Absence.Minimised)]
    [InlineData(Absence.LeftOpen)]
    [InlineData(Absence.Asleep)]
    public void Who_comes_back_goes_on_with_what_he_has_played_elsewhere(Absence absence)
    {
        StartOn("desk");
        LogIn("ann");
        WaitForUploads("ann");
        var (map, failures) = (Scenes.Root, CountFailures());
        GoAway(absence);
        Host.Run(3);
        Assert.Same(map, Scenes.Root); // nothing has changed

        // Hearts that have grown by themselves are a local change, yet must not count as play.
        // Otherwise the game would ask, or send its own state over the 30 coins.
        Player.setHeart(2); // grow while he is away
        WaitForUploads("ann");
        PlayElsewhere(coins: 30);
        server.Uploads.Clear();
        GoAway(absence);
        WaitForNetwork(() => Player.getCoin() == 30);
        Assert.Empty(server.Uploads);
        // The game from the cloud needs a map built anew, so the root has to be another object
        // although the scene has the same name.
        Host.WaitFor(() => Scenes.Root != map && Scenes.Current == "Map");
        Assert.Equal(0, failures());

        WaitForUploads("ann");
        // The copy now belongs to a newer version of the game. The coin added below stays on this
        // computer: after 40 seconds the server still has 30, and no window has opened.
        server["ann"]["DATA_VERSION"] = "99.0";
        GoAway(absence);
        Player.addCoin(1, "");
        Host.Run(40);
        Assert.Equal("30", server["ann"][nameof(K_COIN)]);
        Assert.Null(Scenes.Root.GetBelow<ViewAction>());
    }

    /// <summary>The window goes before the login is renewed.</summary>
    [Fact]
    public void What_had_to_wait_is_not_sent_over_what_he_has_played_elsewhere()
    {
        StartOn("desk");
        // The token ends at the moment of the login, so later changes have to wait until it is
        // renewed.
        FaceBookManager.Service = new KnownPlayer("token of ann") { TokenEnd = Host.UtcNow };
        CloudStorage.Instance.httpLogin(CloudStorage.Platform.Facebook, "ann");
        WaitForUploads("ann");
        // No step runs between this coin and the minimising in GoAway, so it is still unsent when
        // the window goes. Both sides have changed by then, which is why the choice has to appear.
        Player.addCoin(1, "");
        PlayElsewhere(coins: 30);
        GoAway(Absence.Minimised);
        WaitForNetwork(() => Scenes.Root.FindBelow("SaveChoice") is not null);
        Assert.Equal("30", server["ann"][nameof(K_COIN)]);
    }

    [Fact]
    public void Who_only_gives_up_the_level_that_he_left_open_is_asked_nothing()
    {
        StartOn("desk");
        QuickStart.OpenLevel(1);
        WaitForPlay();
        FollowTutorial(); // takes the first pairs
        LogIn("ann");
        WaitForUploads("ann");
        PlayElsewhere(coins: 30);
        GoAway(Absence.Minimised);
        // The newer copy has been noticed but can't be taken over within the level. Giving up the
        // level changes the local game, and that alone must not lead to a question.
        WaitForNetwork(() => !CloudStorage.Instance.isDataSyn);
        Host.Run(3);
        Host.Tap("btnClose");
        Host.Run(1);
        Host.Tap("btnClose"); // yes, he is sure
        Host.Run(3);
        StartModule.EnterMapScene();
        WaitForNetwork(() => Player.getCoin() == 30);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Who_only_starts_the_program_after_his_subscription_has_ended_is_asked_nothing(bool hasBoxesOfTheDayBefore)
    {
        StartOn("desk");
        RunScript("require('ui.shop.Privileges').extend('vip', 1)");
        // In this case the day before leaves rewards that nobody has collected. The start on day 3
        // may then change more than the subscription, still without the player having done
        // anything.
        if (hasBoxesOfTheDayBefore)
        {
            Player.resetLevel(2, 3, 1000, 3);
            Player.dailyTasks.ForEach(task => Player.addDailyTaskProgress((TaskType)task.id, task.taskInfo.reachNum));
        }
        LogIn("ann");
        WaitForUploads("ann");
        PlayElsewhere(coins: 30);
        StartOn("desk", day: 3);
        LogIn("ann");
        // The coins arrive only if the copy is taken without a choice, so a question would keep
        // this wait from ending.
        WaitForNetwork(() => Player.getCoin() == 30);
    }

    [Fact]
    public void A_question_that_was_left_open_is_about_the_newest_game()
    {
        StartOn("desk");
        Play(coins: 20, levels: 3, "Ann");
        LogIn("ann");
        WaitForUploads("ann");
        StartOn("sofa", day: 2);
        Play(coins: 7, levels: 3, "Ann");
        LogIn("ann");
        WaitForNetwork(() => Scenes.Root.FindBelow("SaveChoice") is not null);
        Host.Run(1);
        // Opens the confirmation for the copy with 20 coins. It stays open while the copy changes
        // to 50.
        Host.Tap(Host.Find("cloud").Find("button")!); // this one is soon out of date
        Host.Run(1);
        PlayElsewhere(coins: 50);
        GoAway(Absence.Minimised);
        WaitForNetwork(() => Host.Find("cloud").FindBelow("coins")!.GetBelow<Text>()!.Value == "50");
        // Agrees to the outdated confirmation. It may close but must not choose a game, so the 7
        // coins of the sofa are still there afterwards.
        Host.Tap("btnRight");
        Host.WaitFor(() => Scenes.Root.FindBelow("infoView") is null);
        Assert.Equal(7, Player.getCoin());
        // The copy was played at 10:00:50, but the seconds aren't shown, so both games bear the
        // same time.
        Assert.Equal(("Played Jun 2, 10:00", "Played Jun 2, 10:00"), (PlayedAt("here"), PlayedAt("cloud")));
        KeepGame("cloud");
        Host.Run(5);
        Assert.Equal((50, "Map"), (Player.getCoin(), Scenes.Current));

        string PlayedAt(string game) => Host.Find(game).Find("played")!.GetBelow<Text>()!.Value;
    }

    /// <summary>What was done in the last second counts as well.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    [InlineData(true, true)]
    public void The_copy_is_complete_when_the_player_leaves(bool quits, bool hasPlayedElsewhere = false)
    {
        StartOn("desk");
        LogIn("ann");
        WaitForUploads("ann");
        if (hasPlayedElsewhere)
        {
            PlayElsewhere(coins: 30);
            GoAway(Absence.Minimised);
            WaitForNetwork(() => Player.getCoin() == 30);
        }
        Play(coins: 40, levels: 3, "Ann");
        var stars = Store.Get(nameof(K_MAP_STAR));
        if (quits)
            Host.Dispose(); // waits for it
        else
            Host.Minimise();
        // After quitting the copy has to be complete already, so with 0 milliseconds the condition
        // gets no time to become true. Minimising returns while the upload may still be on its way
        // and gets two seconds.
        Assert.True(SpinWait.SpinUntil(() => server["ann"][nameof(K_MAP_STAR)] == stars, quits ? 0 : 2000));
    }

    /// <summary>
    /// Without its table the store can't write, which acts like a full disk. The game goes on in
    /// memory and reaches 41 coins, while the disk keeps 0. If the first upload was complete before
    /// that, the copy is simply taken back. If it was cut off, the disk never recorded a complete
    /// upload, and the player has to choose.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void What_a_full_disk_didnt_take_comes_back_from_the_cloud(bool isCutOffBefore)
    {
        StartOn("desk");
        server.DiesWithinUpload = isCutOffBefore;
        LogIn("ann");
        if (isCutOffBefore)
            WaitForNetwork(() => !server.DiesWithinUpload);
        else
            WaitForUploads("ann");
        // Earlier changes have to be on the disk before the table goes, or they would be lost
        // together with the coins.
        Store.Flush(wait: true);
        RenameTable("entries", "away");
        Player.addCoin(1, "");
        Store.Flush(wait: true);
        Player.addCoin(40, "");
        if (isCutOffBefore)
            server.Start();
        WaitForUploads("ann");
        Host.Dispose();
        RenameTable("away", "entries");

        StartOn("desk", day: 2);
        Assert.Equal(0, Player.getCoin());
        LogIn("ann");
        WaitForNetwork(() => isCutOffBefore ? Scenes.Root.FindBelow("SaveChoice") is not null : Player.getCoin() == 41);

        void RenameTable(string from, string to)
        {
            // Without pooling the connection really closes at the end of the method and doesn't
            // keep the file in use.
            using var disk = new SqliteConnection($"Data Source={folder}/desk/store.db;Pooling=False");
            disk.Open();
            using var command = disk.CreateCommand();
            command.CommandText = $"ALTER TABLE {from} RENAME TO {to}";
            command.ExecuteNonQuery();
        }
    }

    [Fact]
    public void A_late_reply_ends_no_level()
    {
        StartOn("desk");
        QuickStart.OpenLevel(2);
        Host.WaitForScene("Game");
        LogIn("ann");
        WaitForUploads("ann");
        Host.Run(3);
        Assert.Equal("Game", Scenes.Current);
    }

    [Fact]
    public void A_reply_on_the_way_into_a_level_doesnt_stop_it()
    {
        StartOn("desk");
        Game.getInstance().preGame.autoSetCurrentSelectChapterId();
        Game.getInstance().preGame.deal(isManual: true, isRevive: false);
        Host.Run(1);
        Host.Tap("btnGo"); // the boosters are spent
        // The reply comes after the boosters are paid for and before the level is there. Stopping
        // the way into the level now would cost the player the boosters.
        Answer("""{"userInfo": {"id": "a", "isNew": true}}""");
        Host.Run(8);
        Assert.Equal("Game", Scenes.Current);
    }

    /// <summary>On a second computer the player has begun another game, and says which one stays.</summary>
    [Theory]
    [InlineData("here", false)]
    [InlineData("here", true)]
    [InlineData("cloud", false)]
    public void The_rejected_game_leaves_nothing(string choice, bool failsAtFirst)
    {
        StartOn("desk");
        Play(coins: 40, levels: 3, "Ann");
        LogIn("ann");
        WaitForUploads("ann");
        var copied = Here;

        StartOn("sofa");
        Play(coins: 7, levels: 9, "Bob");
        LogIn("ann");
        WaitForNetwork(() => Scenes.Root.GetBelow<ViewAction>() is not null);
        Host.Run(1);
        // Both games are recorded right before the choice, since nothing can be read of the
        // rejected one afterwards.
        var (kept, rejected) = choice == "here" ? (Here, copied) : (copied, Here);
        SavePicture("save-choice");
        if (failsAtFirst)
            server.DiesWithinUpload = true;
        KeepGame(choice);
        if (failsAtFirst)
        {
            WaitForNetwork(() => !server.DiesWithinUpload);
            // An upload that breaks off must leave the old copy whole, not a mixture of both
            // games.
            Assert.Equal(copied, CopyOf("ann"));
            server.Start();
        }
        // These changes fall between the choice and the new map and belong to the kept game. With
        // the one coin, 7 becomes 8 for "here" and 40 becomes 41 for "cloud".
        RunScript("require('ui.pet.Pets').addStars(1)"); // before the map is there again
        Player.addCoin(1, "");
        Host.WaitForScene("Map");
        Host.Run(5);
        WaitForUploads("ann");

        AssertNothingOf(rejected, kept, Here);
        AssertNothingOf(rejected, kept, CopyOf("ann"));
        Assert.Equal(choice == "here" ? "8" : "41", server["ann"]["K_COIN"]);
    }

    /// <summary>What was bought in the other game, or done there today, is neither kept nor given anew.</summary>
    [Fact]
    public void The_other_game_brings_its_own_subscription_and_day()
    {
        StartOn("desk");
        Player.setMaxMission(0, 4, false, false);
        LogIn("ann");
        WaitForUploads("ann");
        Host.Minimise();
        Host.UtcNow = Host.UtcNow.AddDays(1);
        Host.Restore();
        RunScript("require('ui.map.MapModule').show()"); // with it come the tasks of that day
        Host.Run(3);
        Player.setGetDailyTaskReward(Player.dailyTasks[0].id);
        Player.setTurnplateStatus("turned");
        WaitForUploads("ann");

        StartOn("sofa", day: 2);
        Player.setMaxMission(0, 3, false, false);
        // Sets state in a script module and in a field of the game besides the subscription.
        // Loading other saved values doesn't reset such state by itself, so the checks at the end
        // look at it too.
        RunScript("""
            require('ui.map.MapModule').shown = 3
            require('ui.shop.Privileges').extend('vip', 30)
            Game.couldColletcSnow = true
            """);
        Assert.Equal(6, Player.getMaxHeart());
        LogIn("ann");
        WaitForNetwork(() => Scenes.Root.GetBelow<ViewAction>() is not null);
        Host.Run(1);
        KeepGame("cloud");
        Host.Run(5);
        Assert.Equal((false, 5), (Player.isVip, Player.getMaxHeart()));
        // The reward was taken on the desk on this same day, so it has to count as taken here and
        // not be offered again.
        Assert.True(Player.dailyTasks[0].hasGetReward);
        Assert.Equal("turned", Player.getTurnplateStatus());
        Assert.False(ScriptHost.Find("MapModule.hasWon").Read<bool>() || Game.getInstance().couldColletcSnow);
    }

    [Theory]
    [InlineData("here", 7)]
    [InlineData("cloud", 0)]
    public void A_copy_with_odd_values_can_be_kept_or_not(string choice, int coins)
    {
        StartOn("desk");
        Play(coins: 40, levels: 3, "Ann");
        LogIn("ann");
        WaitForUploads("ann");
        // Values that are no numbers or structures must not stop the game. When the copy is kept,
        // its unreadable coins count as 0, and when the local game is kept, its 7 coins remain.
        foreach (var key in (PROP_KEY[])[K_COIN, K_MAP_CHAPTER_MISSION_INFO, K_PET, K_ACTIVITY_PROGRESS])
            server["ann"][key.ToString()] = "many";
        StartOn("sofa");
        Play(coins: 7, levels: 9, "Bob");
        LogIn("ann");
        WaitForNetwork(() => Scenes.Root.GetBelow<ViewAction>() is not null);
        Host.Run(1);
        KeepGame(choice);
        Host.Run(5);
        Assert.Equal(("Map", coins), (Scenes.Current, Player.getCoin()));
        Assert.Null(Scenes.Root.GetBelow<ViewAction>());
    }

    /// <summary>The player also logs in on another computer, whose game is new.</summary>
    [Fact]
    public void A_purchase_is_never_overwritten_without_a_question()
    {
        StartOn("desk");
        LogIn("ann");
        WaitForUploads("ann");
        Game.getInstance().iAP.ProcessPurchase(new StoreProduct("lantern_club", true, 5, "USD", "1"));
        WaitForUploads("ann");
        StartOn("sofa");
        LogIn("ann");
        WaitForNetwork(() => Scenes.Root.GetBelow<ViewAction>() is not null);
    }

    /// <summary>
    /// Finds values that can only come from the rejected game. Empty values and those that both
    /// games share prove nothing and are passed over. With 7 coins kept and 40 rejected, 8 is fine,
    /// as it was earned later, but 40 fails.
    /// </summary>
    private static void AssertNothingOf(Dictionary<PROP_KEY, string> rejected, Dictionary<PROP_KEY, string> kept, Dictionary<PROP_KEY, string> now) =>
        Assert.DoesNotContain(now, pair => pair.Value != "" && pair.Value == rejected[pair.Key] && pair.Value != kept[pair.Key]);

    [Fact]
    public void A_server_that_is_killed_harms_neither_play_nor_copy()
    {
        StartOn("desk");
        Play(coins: 40, levels: 3, "Ann");
        LogIn("ann");
        WaitForUploads("ann");
        var copied = CopyOf("ann");

        server.DiesWithinUpload = true;
        Player.addCoin(5, "");
        WaitForNetwork(() => !server.DiesWithinUpload);
        Player.addCoin(5, "");
        // Gives the game ten seconds to try in vain. The player must notice nothing: both
        // additions are in the store, which makes 50, the map stays and no error is logged.
        Host.Run(10);
        Assert.Equal(copied, CopyOf("ann"));
        Assert.Equal(("50", "Map"), (Store.Get(nameof(K_COIN)), Scenes.Current));
        Assert.Empty(Host.Errors);

        server.Start();
        // Nothing changes in the game after the server is back, so the missing coins arrive only
        // if the game tries again by itself.
        WaitForNetwork(() => server["ann"]["K_COIN"] == "50");
    }

    /// <summary>
    /// The account is "ann" in all three cases, with the token of someone else, an invented one and
    /// none.
    /// </summary>
    [Theory]
    [InlineData("token of bob")]
    [InlineData("made up")]
    [InlineData("")]
    public void Whoever_cant_prove_who_he_is_gets_no_copy(string token)
    {
        StartOn("desk");
        var failures = CountFailures();
        LogIn("ann", token);
        WaitForNetwork(() => failures() == 1);
        Assert.False(CloudStorage.Instance.isLogin);
    }

    /// <summary>
    /// An id of null means that the reply has to be refused. Refused are replies without an object
    /// for the user, without id or isNew, or with a version that can't be read. A numeric id is
    /// accepted and becomes text, and a new account may lack the version.
    /// </summary>
    [Theory]
    [InlineData("", null)]
    [InlineData("[]", null)]
    [InlineData("""{"userInfo": 5}""", null)]
    [InlineData("""{"userInfo": {"isNew": true}}""", null)]
    [InlineData("""{"userInfo": {"id": "a"}}""", null)]
    [InlineData("""{"userInfo": {"id": "a", "isNew": true, "DATA_VERSION": "new"}}""", null)]
    [InlineData("""{"userInfo": {"id": 7, "isNew": true}}""", "7")]
    [InlineData("""{"userInfo": {"id": "a", "isNew": true, "DATA_VERSION": "1.23.10"}}""", "a")]
    public void Only_a_whole_reply_is_a_login(string reply, string? id)
    {
        StartMap();
        var failures = CountFailures();
        Answer(reply);
        // Read right after Answer without a step of the host, so the reply has to be handled
        // within the dispatch.
        Assert.Equal((id is not null, id ?? "", id is null ? 1 : 0), (CloudStorage.Instance.isLogin, CloudStorage.Instance.cloudID, failures()));
    }

    [Theory]
    [InlineData("99.0")]
    [InlineData("")]
    public void A_copy_of_a_newer_game_is_left_alone_however_the_message_is_closed(string version)
    {
        StartMap();
        var failures = CountFailures();
        // Both ways to close the message run in one game, so the failures add up and are compared
        // with the count before. The failure may be reported only when the message is closed, and
        // then once.
        foreach (var close in (Action[])[() => Host.Tap("btnRight"), () => Host.Press(Key.Escape)])
        {
            var before = failures();
            Answer($$"""{"userInfo": {"id": "a", "isNew": false, "DATA_VERSION": "{{version}}"} }""");
            Host.Run(1);
            Assert.Equal(before, failures());
            close();
            Host.Run(1);
            Assert.Equal(before + 1, failures());
        }
        Assert.False(CloudStorage.Instance.isLogin);
    }

    private static void Answer(string reply) => EventManager.GetInstance().DispachEvent(
        HTTP.HTTP_THIRD_LOGIN, new NetworkManager.HttpRespData { isSuccess = true, text = reply });

    /// <summary>
    /// Counts from this call on. It returns a function because the number changes later, and a
    /// plain int would stay at 0.
    /// </summary>
    private Func<int> CountFailures()
    {
        var failures = 0;
        EventManager.GetInstance().AddEventListener(HTTP.HTTP_THIRD_LOGIN_FAILED, this, _ => failures++);
        return () => failures;
    }

    [Fact]
    public void Analytics_get_some_changed_values_together_and_no_others()
    {
        var events = RecordedEvents.Start();
        StartMap();
        // The order matters, as the expected line is built from it and compared as a whole.
        PROP_KEY[] told =
        [
            K_BORN, K_COIN, K_MAGIC_DUST, K_ITEM_TIP, K_ITEM_TORCH, K_ITEM_HAMMER, K_ITEM_SHUFFLE, K_TABLET_HAMMER, K_TABLET_DASH,
            K_TABLET_TIPS, K_TABLET_TIMER, K_PURCHASE_TYPE, K_SELECTED_TILED_ID, K_LAST_LOGIN_TIME, K_LAST_PURCHASED_TIME,
            K_LAST_VIDEO_TIME, K_LAST_USE_ITEM_TIME, K_LAST_BUY_ITEM_TIME, K_PAY_MONEY, K_SHOW_VIDEO_TIMES, K_TILESET_ID_1, K_TILESET_ID_25,
            K_FIRST_PURCHASED_TIME, K_FIRST_VIDEO_TIME, K_FIRST_USE_ITEM_TIME, K_FIRST_BUY_ITEM_TIME,
        ];
        events.Clear();
        // K_NICK and K_TEAM_INFO change as well but are missing from the expected line. Of two
        // values saved in a row only "new" may be told, and the whole has to come as one event.
        foreach (var key in (PROP_KEY[])[K_NICK, K_TEAM_INFO, .. told])
        {
            Player.saveProp(key, "old");
            Player.saveProp(key, "new");
        }
        Host.Run(3);
        var expected = string.Join(", ", told.Select(key => $"{key}=new")) + ", K_TOP_LEVEL=1, K_LOGIN_DAYS=1";
        Assert.Equal(["player " + expected], events[EventService.Product]);
    }
}
