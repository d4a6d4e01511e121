/*
 * Turns what the game tells on the event bus into analytics events. Started subscribes a handler
 * for each event; a handler gathers properties in insertion order, mostly on top of Level or
 * LevelWithPet, and hands them to Send, which serves both product analytics and the tracking of
 * events. Three reports take another way: entering a level goes through TrackEventManager, the end
 * of a session goes to the tracking alone, and spent coins go to attribution as well. Handlers
 * read the player's state when the event arrives, so a sender that has already changed it affects
 * the report.
 */
using System.Globalization;
using static LanternTiles.EventConfig;
using static LanternTiles.Player;
using Properties = System.Collections.Generic.OrderedDictionary<string, object>;

namespace LanternTiles;

// Reports what the event bus tells. An error in here never reaches who has sent the event.
public partial class AmplitudeManager
{
    /// <summary>
    /// Values of src in a UseItem event. Items used during a level get "ingame", revives
    /// "aftergame"; items taken into a level carry whatever src the enter event brings.
    /// </summary>
    public const string USE_ITEM_SRC_BEFORE = "beforegame", USE_ITEM_SRC_IN = "ingame";
    public const string USE_ITEM_SRC_AFTER = "aftergame", USE_ITEM_SRC_HINTPREGAME = "hintPregame";

    protected override void Started()
    {
        On<EVTEnterMission>(GAME.ENTER_MISSION, handleEnterMission);
        On<EVTCompleteMission>(GAME.COMPLETE_MISSION, handleCompleteMission);
        On<EVTFailMission>(GAME.FAIL_MISSION, handleFailedMission);
        On<EVTPropChange>(GAME.PROP_CHANGE, handlePropChange);
        On<EVTUseItem>(GAME.USE_ITEM, handleUseItem);
        // Goes to the tracking alone, like the StartSession that it closes.
        On<EVTApplicationQuit>(GAME.APPLICATION_QUIT, evt => trackThinkingData("EndSession", new() { ["elapse_time"] = (long)evt.elapse_time }));
        On<EVTNoMoreMatch>(GAME.NO_MORE_MATCH, evt => Send(nameof(EVT.NoMatch), LevelWithPet(evt.levelInfo)));
        On<EVTTimeout>(GAME.TIME_UP, evt => Send(nameof(EVT.TimeOut), LevelWithPet(evt.levelInfo)));
        On<EVTUseRevive>(GAME.USE_REVIVE, evt => sendUseItem(evt.item, evt.levelInfo, USE_ITEM_SRC_AFTER, evt.streak));
        On<EVTEnterDT>(GAME.ENTER_DT, evt => Send(nameof(EVT.EnterDT), Level(evt.levelInfo)));
        On<StoreProduct>(EventConfig.IAP.IAP_PURCHASE_FINISHED, handlePurchase);
        On<EVTPeformance>(GAME.PERFORMANCE_RECORD, handlePerformance);
        On<EVTVideoIsShowing>(GAME.FirstVideo, evt => SendFirst(EVT.FirstVideo, new() { ["src"] = evt.typ.ToString() }));
        On<EvtFirstItem>(GAME.FirstBuyItem, evt => SendFirst(EVT.FirstBuyItem, FirstItem(evt)));
        On<EvtFirstItem>(GAME.FirstUseItem, evt => SendFirst(EVT.FirstUseItem, FirstItem(evt)));
    }

    /// <summary>
    /// Subscribe through this wrapper and not on the bus directly: Guard.Call is what keeps an
    /// error in a handler away from the sender.
    /// </summary>
    private void On<T>(Enum name, Action<T> handle) where T : class =>
        EventManager.GetInstance().On<T>(name, this, evt => Guard.Call(handle, evt, this));

    // --- Levels

    private static void handleEnterMission(EVTEnterMission evt)
    {
        var prop = Level(evt.levelInfo);
        prop["Streak"] = evt.streak;
        addPetParam(prop, evt.levelInfo);
        prop["day"] = getDayParamDefault();
        TrackEventManager.track(nameof(EVT.EnterLevel), prop);
        // One UseItem for each item, after EnterLevel: three items give three events with num 1.
        foreach (var item in evt.unfreeItems)
            sendUseItem(item, evt.levelInfo, evt.src, evt.streak);
    }

    private static void handleCompleteMission(EVTCompleteMission evt)
    {
        var newest = Game.getInstance().player.getMaxLevel();
        // Unlocking has already raised the newest level, so one is taken off. Finishing level 57
        // makes getMaxLevel 58; compared with 58 the pet would be reported as "none", compared
        // with 57 it counts.
        var prop = LevelWithPet(evt.levelInfo, evt.isUnlockNew ? newest - 1 : newest);
        AddEnd(prop, "success", evt.star, evt.score, evt.tileNum);
        Send(nameof(EVT.LeaveLevel), prop);
    }

    private static void handleFailedMission(EVTFailMission evt)
    {
        // Other kinds of failure are still sent, with an empty reason.
        var reason = evt.failType switch
        {
            FailType.Quit => "quit",
            FailType.NoMath => "no_match",
            FailType.TimeUp => "timeout",
            _ => "",
        };
        var prop = LevelWithPet(evt.levelInfo);
        AddEnd(prop, reason, star: 0, score: 0, evt.tileNum);
        prop["subLevel"] = evt.subLevel;
        Send(nameof(EVT.LeaveLevel), prop);
    }

    /// <summary>
    /// Shared by success and failure, so that both kinds of LeaveLevel have the same fields. A
    /// failure passes 0 for star and score.
    /// </summary>
    private static void AddEnd(Properties prop, string reason, int star, int score, int tileNum)
    {
        prop["day"] = getDayParamDefault();
        prop["reason"] = reason;
        prop["star"] = star;
        prop["score"] = score;
        prop["oddTileNum"] = tileNum;
    }

    private static Properties Level(LevelInfo level)
    {
        var prop = new Properties();
        PreGame.addLevelParam(prop, level);
        return prop;
    }

    private static Properties LevelWithPet(LevelInfo level, int maxLevel = -1)
    {
        var prop = new Properties();
        addPetParam(prop, level, maxLevel);
        PreGame.addLevelParam(prop, level);
        return prop;
    }

    /// <summary>Adds the pet that came along, which it does only in the newest level.</summary>
    /// <param name="maxLevel">The newest level at that time; −1 for that of now.</param>
    private static void addPetParam(Properties prop, LevelInfo level, int maxLevel = -1)
    {
        var game = Game.getInstance();
        var (chapter, mission) = (level.Normal.Chapter, level.Normal.Mission);
        // The check for an empty config comes into isThere because the next line parses that text
        // only when isThere holds.
        var isThere = getLevelID(chapter, mission) >= (maxLevel < 0 ? game.player.getMaxLevel() : maxLevel)
            && game.player.isStreakLevelAvailable(chapter, mission) && game.petStreakConfigStr != "";
        prop["PetName"] = isThere ? Json.Read<PetStreakConfig>(game.petStreakConfigStr).Name : "none";
    }

    // --- Coins and items

    private static void handlePropChange(EVTPropChange evt)
    {
        // A change of nothing is neither reported nor cached.
        if (evt.changeValue == 0)
            return;
        if (!Enum.TryParse<PROP_KEY>(evt.key, out var key))
        {
            Util.LogF(LogLevel.Error, "amplitude listen: unexpect prop:{0}", evt.key);
            return;
        }
        // Coins are reported in both directions, items only when gained; their use comes through
        // USE_ITEM. "and" binds tighter than "or" in the pattern: 101 to 299 and 512 to 1024 pass,
        // as do 10 and 301, but 100 and 300 don't.
        if (key == PROP_KEY.K_COIN)
            SendCoins(evt);
        else if (evt.changeValue > 0 && (int)key is 10 or > 100 and < 300 or 301 or >= 512 and <= 1024)
            SendGain(evt, key);
        // Reached for every known key, also where nothing was sent above.
        Game.getInstance().player.saveAmplitudePropCache(key, evt.currentValue.ToString(CultureInfo.InvariantCulture));
    }

    private static void SendCoins(EVTPropChange evt)
    {
        var day = getDayParamDefault();
        if (evt.changeValue > 0)
        {
            Send(nameof(EVT.GetCoin), new()
            {
                ["num"] = evt.changeValue, ["current_num"] = evt.currentValue, ["day"] = day, ["reason"] = evt.reason,
            });
            return;
        }
        // The change is below zero here, as handlePropChange drops zero. The sign is turned: a
        // change of -900 gives a cost of 900.
        var prop = new Properties { ["cost"] = -evt.changeValue, ["current_num"] = evt.currentValue, ["reason"] = evt.reason, ["day"] = day };
        Send(nameof(EVT.UseCoin), prop);
        AppsFlyerManager.track(nameof(EVT.UseCoin), prop);
    }

    private static void SendGain(EVTPropChange evt, PROP_KEY key)
    {
        var prop = new Properties
        {
            ["num"] = evt.changeValue, ["current_num"] = FirebaseManager.getItemNum(key, evt.currentValue),
            ["day"] = getDayParamDefault(), ["item_id"] = key.ToString(), ["reason"] = evt.reason,
        };
        TrackEventManager.AdjustItemParam(prop, key);
        Send(nameof(EVT.GetItem), prop);
    }

    private static void handleUseItem(EVTUseItem evt)
    {
        // Free items and those with inGameTile set are left out.
        if (!evt.inGameTile && !evt.free)
            sendUseItem(evt.item, evt.levelInfo, USE_ITEM_SRC_IN, evt.streak);
    }

    private static void sendUseItem(PROP_KEY item, LevelInfo level, string src, int streak)
    {
        var prop = Level(level);
        prop["item_id"] = item.ToString();
        prop["day"] = getDayParamDefault();
        prop["current_num"] = FirebaseManager.getItemNum(item);
        prop["src"] = src;
        prop["streak"] = streak;
        prop["num"] = 1;
        TrackEventManager.AdjustItemParam(prop, item);
        Send(nameof(EVT.UseItem), prop);
    }

    // --- First times, reported only of players who began after a certain day

    private static void SendFirst(EVT evt, Properties prop)
    {
        if (!Game.getInstance().player.uploadEventConfig.NeedUploadFirst)
            return;
        // Puts the day first. Insert throws if the key is already there, so callers must not set
        // "day" themselves.
        prop.Insert(0, "day", getDayParamDefault());
        Send(evt.ToString(), prop);
    }

    private static Properties FirstItem(EvtFirstItem evt)
    {
        var prop = Level(evt.levelInfo);
        // Several items share one property, as in "A|B".
        prop["item_id"] = string.Join('|', evt.items);
        return prop;
    }

    // --- The rest

    private static void handlePurchase(StoreProduct product) => Send(nameof(EVT.PurchaseFinished), new()
    {
        ["transactionID"] = product.transactionID, ["receipt"] = product.receipt, ["maxLevel"] = Game.getInstance().player.getMaxLevel(),
        ["purchaseTime"] = Util.unixTimeToDateTime(Game.now(true)).ToString("yyyy/MM/dd HH:mm:ss", CultureInfo.InvariantCulture),
    });

    private static void handlePerformance(EVTPeformance evt)
    {
        var prop = new Properties();
        // The first unit is left out. Of units with the same name the last one wins.
        foreach (var unit in MJPeformance.peformances.Skip(1))
            prop[unit.name] = unit.Millisecond;
        // The suffix becomes part of the event's name, so each suffix makes an event of its own.
        Send(nameof(EVT.Performance) + evt.nameSuffix, prop);
    }
}
