/*
 * Holds the testers' commands and the handlers that carry them out. Handlers in cmds return
 * whether they succeeded; those in quietCmds return nothing and are found by name in any case.
 * Each handler gets the words of the typed line, with the command at index 0 and its arguments
 * from index 1. The handlers change the player directly, set switches, or raise events for the C#
 * side, the scripts or both.
 */
using System.Globalization;
using static LanternTiles.EventConfig;

namespace LanternTiles;

// What testers can do to a running game.
public sealed partial class SecretDoor
{
    private const int CloverKey = 1026; // the scripts keep them

    /// <summary>Commands that tell how they went. Capitals don't matter.</summary>
    private static readonly CmdInfo[] cmds =
    [
        new("Jump", handleJumpLevel, "Jump 14"),
        new("Reset", handleReset, "Reset 10-2"),
        new("Add", handleAdd, "Add 2 1000"),
        new("Resolution", _ => true, "Resolution 720 1280"), // the window has no fixed one
        new("BG", handleCustomBG, "bg 1"),
        new("TimeTest", handleTimeTest),
        new("setPlanB", words => SetPlan(words.Length > 1 && ReadBool(words[1]), words.ElementAtOrDefault(2))),
        new("setPlan", words => SetPlan(true, words.ElementAtOrDefault(1))),
        new(LoginCmd, handleGMLogin),
        new("recoverlocal", _ => LogoScene.isStaticEditor), // nothing is to be done
        new("AddRange", handlePropAddRange),
        new("ResetKey", handleResetKey),
        new("pack", handlePack),
        new("log", handleLog),
        new("SelectSave", _ => Tell(LOGIN.SAVE_USER_TO_CHOOSE, """{"userInfo":{}}""")),
        new("IPTest", handleIPTest),
        new("TestUpgrade", handleTestUpgrade),
        new("Reload", _ => Do(player.ReloadData)),
        new("TestCSharpException", handleTestCSharpException),
        new("TestException", handleTestCSharpException),
        new("GetPlan", _ => Do(() => Util.LogF("PlanDir: {0}", VersionManager.getPlanDir()))),
        new("TestError", words => Do(() => Util.Log(words.ElementAtOrDefault(1) ?? "TestCSharpLogError", LogLevel.Error))),
        new("AdTest", _ => Do(AdManager.Network.OpenTestSuite)),
        new("AdDevice", handleAddAdmobTestDevice),
        new("ForceupdateTest", handleForceUpdateTest),
        new("showForceUpdate", _ => Do(StartScene.showForceUpdateView)),
        new("SkanTest", _ => Do(() => Skan.SendConversionValue(1))),
        new("ResetADTips", _ => Do(player.resetShowIntersititialTip)),
        new("AddBuff", words => Do(() => Bus.DispachLuaEvent(GAME.CMD_ADD_BUFF_IN_POOL, words.ElementAtOrDefault(1)))),
        new("AddEnergy", words => Do(() => Bus.DispachEvent(GAME.CMD_ADD_ENERGY, words.ElementAtOrDefault(1)))),
    ];

    /// <summary>Commands that only do their work.</summary>
    private static readonly Dictionary<string, Action<string[]>> quietCmds = new(StringComparer.OrdinalIgnoreCase)
    {
        ["vip"] = handleVip,
        ["rank"] = words => player.handleRankTest(words.Length < 2 || words[1] == "true"),
        ["recover"] = handleRecover,
        ["archive"] = handleArchive,
        ["push"] = _ => handlePush(),
        ["hottest"] = _ => Switch(ref isHotupdateTest, true, SecretKey.SECRET_IS_HOTUPDATE_TEST),
        ["hot"] = _ => Switch(ref isHotupdateTest, false, SecretKey.SECRET_IS_HOTUPDATE_TEST),
        ["mailtest"] = _ => Switch(ref isMailTest, true, SecretKey.SECRET_IS_MAIL_TEST),
        ["mail"] = _ => Switch(ref isMailTest, false, SecretKey.SECRET_IS_MAIL_TEST),
        ["activitytest"] = _ => Switch(ref isActivityTest, true, SecretKey.SECRET_IS_ACTIVITY_TEST),
        ["activity"] = _ => Switch(ref isActivityTest, false, SecretKey.SECRET_IS_ACTIVITY_TEST),
        ["paymoney"] = handlePayMoney,
        ["born"] = words => player.testBornDay = TryReadInt(words, 1, out var days) ? days : player.testBornDay,
        ["iosbang"] = words => Util.isTestBang = bool.TryParse(words.ElementAtOrDefault(1), out var isOn) && isOn,
        ["animtimescale"] = handleAnimTimeScale,
        ["useprebuild"] = words => prebuildIndex = TryReadInt(words, 1, out var index) ? index : prebuildIndex,
        ["lpush"] = words => LocalNotification.sendCustomNotification(
            (NOTIFICATION_ID)(TryReadInt(words, 1, out var type) ? type : 1), TryReadInt(words, 2, out var secs) ? secs : 10),
        ["dumppush"] = _ => handleDumpPush(),
        ["topic"] = words => FirebaseManager.GetInstance()!.subscribeTopic(words.ElementAtOrDefault(1) ?? ""),
        ["untopic"] = words => FirebaseManager.GetInstance()!.unsubscribeTopic(words.ElementAtOrDefault(1) ?? ""),
        ["dumpab"] = _ => Game.dumpABRef(),
        ["emailto"] = words => Browser.Write(words.ElementAtOrDefault(1) ?? Json.Read<LWConsentSetting>(Assets.Load<string>("loftwing")!).emailAddressForCRM, "just for test"),
    };

    /// <summary>
    /// Looked up at each use, so the static tables, which are built once, still reach the current
    /// player.
    /// </summary>
    private static Player player => Game.getInstance().player;
    private static EventManager Bus => EventManager.GetInstance();

    /// <summary>
    /// Lets an action without a result stand in cmds: it counts as a success unless it throws, and
    /// the exception passes on to the caller.
    /// </summary>
    private static bool Do(Action action)
    {
        action();
        return true;
    }

    /// <summary>
    /// A missing word gives null, which fails to parse just as text does. The callers then choose
    /// their own default: lpush takes type 1 and 10 seconds, while useprebuild keeps the index it
    /// had.
    /// </summary>
    private static bool TryReadInt(string[] words, int place, out int number) =>
        int.TryParse(words.ElementAtOrDefault(place), CultureInfo.InvariantCulture, out number);

    // --- Progress

    /// <summary>"Jump 14-3-200": to level 14, with 3 stars and 200 points in each one before.</summary>
    private static bool handleJumpLevel(string[] words)
    {
        var numbers = Util.parseInts(words.ElementAtOrDefault(1) ?? "", '-');
        // Fills up what is missing from the defaults at the same places: "Jump 14" gives 14, 2,
        // 150 and "Jump 14-3" gives 14, 3, 150.
        int[] all = [.. numbers, .. new[] { 1, 2, 150 }.Skip(numbers.Length)];
        Player.splitLevelID(all[0], out var chapter, out var mission);
        // Jump takes the stars before the points and Reset the other way round, so the arguments
        // are named here.
        player.reset(chapter, mission, score: all[2], star: all[1]);
        return true;
    }

    /// <summary>"Reset 10-2-150-3": to the second level of chapter 10, with 150 points and 3 stars in each one before.</summary>
    private static bool handleReset(string[] words)
    {
        if (words.Length < 2)
        {
            Util.Log("handleReset param is null", LogLevel.Error);
            return false;
        }
        var numbers = Util.parseInts(words[1], '-');
        // The numbers count in pairs only. "Reset 10" has no full first pair and goes to 18-25;
        // "Reset 10-2-90" goes to 10-2, but with 150 points and 3 stars, since the second pair is
        // not complete.
        var (chapter, mission) = numbers.Length < 2 ? (18, 25) : (numbers[0], numbers[1]);
        var (score, star) = numbers.Length < 4 ? (150, 3) : (numbers[2], numbers[3]);
        player.reset(chapter, mission, score, star);
        return true;
    }

    // --- The profile

    private static bool handleAdd(string[] words)
    {
        // Both numbers are required: "Add 2 1000" adds 1000 of item 2, while "Add 2" is refused
        // and logged.
        if (!TryReadInt(words, 1, out var key) || !TryReadInt(words, 2, out var amount))
        {
            Util.Log("handleAdd param is invalid", LogLevel.Error);
            return false;
        }
        // The scripts hold this count, so they are sent the change as an event and the player's
        // items stay untouched.
        if (key == CloverKey)
            Bus.DispachLuaEvent(GAME.CMD_ADD_CLOVER, Json.Write(new EVTPropChange { changeValue = amount }));
        else
            player.addItemNum((Player.PROP_KEY)key, amount, Player.PCR.TEST);
        return true;
    }

    private static bool handlePropAddRange(string[] words)
    {
        if (words.Length < 4)
            return false;
        // Both ends are included: "AddRange 1 3 50" adds 50 to each of the keys 1, 2 and 3. If the
        // first key is larger than the second, nothing is added and the command still succeeds.
        for (var key = Util.parseInt(words[1]); key <= Util.parseInt(words[2]); key++)
            player.addItemNum((Player.PROP_KEY)key, Util.parseInt(words[3]), Player.PCR.TEST);
        return true;
    }

    private static bool handleResetKey(string[] words)
    {
        if (words.Length < 2)
            return false;
        // Without a second key the range is the first key alone: "ResetKey 5" empties key 5, and
        // "ResetKey 5 8" empties 5 to 8.
        for (var key = Util.parseInt(words[1]); key <= Util.parseInt(words.ElementAtOrDefault(2) ?? words[1]); key++)
            player.saveProp((Player.PROP_KEY)key, "");
        return true;
    }

    private static void handleVip(string[] words)
    {
        if (words.Length < 2)
            Util.Log("handleVip param is null", LogLevel.Error);
        else if (words[1] is "true" or "false")
            player.handleSetVip(words[1] == "true", false);
    }

    private static void handlePayMoney(string[] words)
    {
        // Parsed without regard to the system's language, so "paymoney 4.99" means the same
        // everywhere. Without a number nothing is added and no event is sent.
        if (!float.TryParse(words.ElementAtOrDefault(1), CultureInfo.InvariantCulture, out var amount))
            return;
        player.addPayMoney(Player.PROP_KEY.K_PAY_MONEY, amount, "test");
        Util.LogF("{0}", amount);
        // Comes after the amount was added, so that scripts that answer the event find the new
        // sum.
        Bus.DispachLuaEvent(GAME.UPDATE_PURCHASE_TYPE);
    }

    // --- Events and messages

    private static bool Tell(Enum name, string json)
    {
        // C# code and scripts listen on separate channels, so both get the same JSON, the C# side
        // first.
        Bus.DispachEvent(name, json);
        Bus.DispachLuaEvent(name, json);
        return true;
    }

    /// <summary>Hands all words to the scripts.</summary>
    private static bool handlePack(string[] words)
    {
        // The command word goes along too: "pack a b" sends three entries, and the scripts find
        // the first argument at the second place.
        var json = Json.Write(new CMDParam { paramArray = words });
        Util.Log("handlePack" + json);
        Bus.DispachLuaEvent(GAME.CMD_PACK, json);
        return true;
    }

    private sealed class CMDParam
    {
        public string[] paramArray = [];
    }

    private static bool handleLog(string[] words)
    {
        // "log" alone means 1 and "log 0" means 0. The value is also put in the store, so it isn't
        // only held in memory.
        Util.isLogOutput = TryReadInt(words, 1, out var isOn) ? isOn : 1;
        Store.Set("LOG_IS_OUTPUT", Util.isLogOutput);
        return true;
    }

    /// <summary>As if the cloud held a profile of a newer version.</summary>
    private static bool handleTestUpgrade(string[] words)
    {
        // Raises the event of a successful login reply by hand, without any request, so that its
        // listeners meet a profile whose data version is 200.0.0.
        Bus.DispachEvent(HTTP.HTTP_THIRD_LOGIN, new NetworkManager.HttpRespData
        {
            isSuccess = true,
            text = """{"userInfo":{"DATA_VERSION":"200.0.0"}}""",
        });
        return true;
    }

    /// <summary>
    /// Throws on purpose, to try out how exceptions are handled. It has a result type only to fit
    /// into cmds, and never returns one.
    /// </summary>
    private static bool handleTestCSharpException(string[] words) =>
        throw new InvalidOperationException(words.ElementAtOrDefault(1) ?? "TestCSharpException");
}
