/*
 * Puts one complete profile into the store, starts the map with it and compares what the player,
 * the purchases and the scripts make of it. The text is split into keys and values, which all have
 * to be stored before StartMap. Simple values are compared directly; records are written out again
 * and searched by Knows for each stored field. The scripts are asked last, through one line of
 * text that holds all their answers.
 */
using System.Text.Json.Nodes;
using System.Text.RegularExpressions;
using static LanternTiles.Player.PROP_KEY;
using PROP_KEY = LanternTiles.Player.PROP_KEY;

namespace LanternTiles.Tests;

/// <summary>
/// Players keep their progress under the names of keys and fields: whoever renames one takes it from all of them. This is what release
/// 1.24.1 had stored for one who had played it for three months, with long lists cut short. It stays as it is, whatever later
/// releases store.
/// </summary>
public sealed class ReleasedProfileTests : GameTest
{
    /// <summary>
    /// Each entry begins with its key at the start of a line, then a space and the value. A line
    /// that begins with a space continues the value above it. Such breaks stand only between the
    /// parts of a JSON text, where they mean nothing.
    /// </summary>
    private const string Profile = """
        K_BORN 2026-06-01T10:00:09
        K_NICK_NEW Hazel
        K_AVATAR tx_7.png
        K_LANGUAGE_INFO {"Current":"Chinese","Next":"Chinese"}
        K_LOGIN_TIME 2026-08-21T09:31:17
        K_LOGIN_TIMES 43
        K_MAP_CHAPTER_MISSION_INFO {"data":[{"chapterId":0,"missionId":16},{"chapterId":1,"missionId":16},{"chapterId":2,"missionId":12}]}
        K_MAP_STAR [[3,360],[2,550],[3,650]]
        K_HEART 7
        K_COIN 1784
        K_MAGIC_DUST 510
        K_PIGGY_MONEY 600
        K_ITEM_HAMMER 1
        K_ITEM_SHUFFLE 3
        K_ITEM_TIP 5
        K_ITEM_TORCH 4
        K_ITEM_TIMER 11
        K_TABLET_HAMMER 7
        K_TABLET_DASH 1
        K_TABLET_TIPS 6
        K_TABLET_TIMER 8
        K_TILESET_ID_5 20
        K_TIME_TIP {"expireTimes":[{"expireTime":1787389200,"count":2}]}
        K_HAS_EVER_PURCHASE True
        K_PAY_MONEY 48.9
        K_IPA_PAYLOAD_MD5_LIST ["c4ca4238a0b923820dcc509a6f75849b"]
        K_IS_VIP 1
        K_VIP_STATUS 1787400000
        K_ROAD_PRIVILEGE 1787500000
        K_TIME_LIMIT_BUNDLE {"began":1787304900,"isBought":false}
        K_SIGN_INFO 1,1,2026-08-19|2,1,2026-08-20|3,1,2026-08-21|4,0,0|5,0,0|6,0,0|7,0,0
        K_FOUNTAIN_REWARD {"0":3,"1":3,"2":4}
        K_LAST_OPEN_TASK_TIME 2026-08-21
        K_DAILY_TASK_INFO {"tasks":[{"difficultyId":3,"id":2,"taskInfo":{"reachNum":200,"difficultyId":3},"unlockLevel":1,"progressCount":427,
          "difficulty":3,"hasGetReward":true,"hasRefresh":true,"hasSendDone":true}],"hasPlayTaskOpenAnim":true}
        K_LAST_TURNPLATE_TIME 2026-08-21
        K_TURNPLATE_STAR 390
        K_TURNPLATE_STATUS {"played":1800,"hadBest":false}
        K_SHOW_VIDEO_INFO 2026-08-21|8
        K_SHOP_INFO {"videos":1,"lastVideo":1787304000}
        K_VIDEO_REVIVE_INFO {"lastCheckTime":1787304000,"todayTimes":1}
        K_PREGAME_REMINDER 2026-08-21|2
        K_PET {"chosen":3,"energy":{"4":6,"3":20},"knowsStars":true,"knowsUse":true,"tips":1}
        K_SELECTED_TILED_ID {"selectedId":5,"seen":12}
        K_ACTIVITY_PROGRESS {"level":5,"charms":{"1":10,"2":5,"3":3,"4":6},"wonAt":1787293951,"openedAt":0}
        K_ADVENTURE_INFO {"data":[{"id":1,"winTimes":12,"hasCheckUnlock":false,"hasCheckReward":false,"score":7250,"star":3}],
          "challengeTimes":1,"lastChallengeTime":1787304000,"extraChallengeTimes":1}
        K_STREAK_INFO_PET {"streak":2,"isUnlocked":false,"needPlayStreakAdd":true,"StartAt":0,"issue":0}
        K_LEVEL_STREAK_INFO {"ContinueWinTimes":17,"ContinueLoseTimes":0}
        K_UNLOCK_ITEM_INFO {"units":[{"ChapterID":1,"LevelID":13,"PropKey":202}]}
        K_GUIDE_PROGRESS {"units":[{"guide":1,"views":[3]},{"guide":1028,"views":[21]}]}
        K_BOSS_GUIDE_PROGRESS {"BossEnter":true,"BossDisposeMagic":true,"MagicShow":true}
        K_DT_INFO {"pairTimes":[0,41]}
        K_DT2_INFO {"PlayTimes":3,"FailTimes":1}
        K_GAMING_INFO {"isGaming":false,"levelType":0,"adventureID":1,"adventureTimes":12,"mode":0,"chapter":2,"mission":11,"stageIssue":0,
          "stageLevel":0,"trialIssue":1,"trialLevel":4,"hasBoss":false,"stakes":[{"stock":204,"expireTime":0}],"won":{"isPending":false,
          "hasFreeBox":false,"result":{"levelInfo":{"LevelType":0,"Normal":{"Chapter":0,"Mission":0},"Adventure":{"ID":0,"Times":0,
          "LevelIndex":0,"MapIndex":0},"Trail":{"Issue":0,"Level":0,"Page":0}},"isNewestLevel":false,"difficult":0,"mode":0,"chapter":0,
          "mission":0,"score":0,"star":0,"time":0,"tileNum":0,"oldScore":0,"oldStar":0,"oldTime":0,"hasWand":false,"dessertRewardTimes":0,
          "isUnlockNew":false,"snowNum":0,"jewelQuality":0,"levelId":0,"wonAt":0},"matches":0,"combos":0}}
        """;

    private static Player Player => Game.getInstance().player;

    [Fact]
    public void Nobody_loses_what_he_had()
    {
        // The raw string has lost its common indentation, so keys stand at the start of a line and
        // continued lines keep two spaces, by which the pattern recognises them. Enum.Parse throws
        // for a key that no longer exists, so a renamed one fails here already.
        var stored = Regex.Matches(Profile, @"^(\w+) (.+(?:\n .+)*)", RegexOptions.Multiline)
            .ToDictionary(entry => Enum.Parse<PROP_KEY>(entry.Groups[1].Value), entry => entry.Groups[2].Value);
        foreach (var (key, text) in stored)
            Store.Set(key.ToString(), text);
        File.WriteAllText(Path.Combine(UserFolder.Current, ServiceSettings.FILE), """{"Store":"test"}""");
        Host.Zone = TimeZoneInfo.Utc;
        // A few minutes after the stored login, on the same day in the zone set above. On another
        // day the login would be counted as the 44th, and the videos and reminders of the day
        // would begin at 0. It also lies before the stored ends: the hints that expire have 84000
        // seconds left.
        Host.UtcNow = new(2026, 8, 21, 9, 40, 0, DateTimeKind.Utc);
        // Comes after the store, the settings file, the zone and the clock, so that the start
        // finds all of them in place.
        StartMap(hasGifts: true);

        var game = Game.getInstance();
        Assert.Equal((new DateTime(2026, 6, 1, 10, 0, 9), "Hazel", "tx_7.png", "Chinese", 43),
            (Player.Born, Player.getNick(), Player.getAvatar(), LanguageMgr.getInstance().GetCurrentSelectedLanguageName(), Player.LoginTimes));
        // 15 levels of chapter 0, 15 of chapter 1 and mission 12 of chapter 2 make level 42. Each
        // pair under K_MAP_STAR holds stars and score, in the order of the levels: the stars add
        // up to 3 + 2 + 3 = 8, and the second pair has the 550.
        Assert.Equal((42, 8, 550), (Player.getMaxLevel(), Player.getAllStar(), Player.getMissionScore(0, 2)));
        // The key is part of both sides, so that a failure names it. The count is compared as text
        // with what was stored, so these stocks must not change during the start. K_ITEM_TORCH is
        // missing because it does change, and is checked below.
        foreach (var key in (PROP_KEY[])[K_HEART, K_COIN, K_MAGIC_DUST, K_PIGGY_MONEY, K_ITEM_HAMMER, K_ITEM_SHUFFLE, K_ITEM_TIP,
            K_ITEM_TIMER, K_TABLET_HAMMER, K_TABLET_DASH, K_TABLET_TIPS, K_TABLET_TIMER, K_TILESET_ID_5])
            Assert.Equal((key, stored[key]), (key, $"{Player.getItemNum(key)}"));
        // The hints that expire are stored as a list of end times with counts; the single entry
        // has not ended yet and gives 2.
        Assert.Equal((2, 390), (Player.getItemNum(K_TIME_TIP), Player.getTurnplateStar()));
        Assert.Equal(4 + 1, Player.getItemNum(K_ITEM_TORCH)); // one comes back from a level that he had not begun

        // What was paid for
        Assert.Equal((48.9f, true, true, true), (Player.PayMoney, Player.hasPlayerEverPurchase(), Player.isVip, Player.hasRoadPrivilege));
        game.iAP.ProcessPurchase(new StoreProduct("coins_few", false, 1, "USD") { transactionID = "1" }); // was delivered before
        // The balance is still the stored one; delivering the purchase a second time would have
        // raised it.
        Assert.Equal(1784, Player.getCoin());

        // What the day has brought
        Assert.Equal((stored[K_SIGN_INFO], 4, 8, 2), (Player.encodeSignInfo(Player.lstSignInfo), Player.getFountainRewardInfo(2)?.rewardNum,
            Player.hasShowVideoTimes, Player.pregameReminderTimes));

        // Records of the game: each field that was stored is still known.
        (PROP_KEY, object)[] records =
        [
            (K_DAILY_TASK_INFO, new DailyChallengesInfos { tasks = [.. Player.dailyTasks], hasPlayTaskOpenAnim = Player.hasPlayTaskOpenAnim }),
            (K_VIDEO_REVIVE_INFO, Player.initJsonInfo<ReviveView.VideoReviveData>(K_VIDEO_REVIVE_INFO)), (K_ADVENTURE_INFO, Player.adventureInfo),
            (K_STREAK_INFO_PET, Player.streakInfo), (K_LEVEL_STREAK_INFO, Player.levelStreakData), (K_UNLOCK_ITEM_INFO, Player.itemUnlockInfo),
            (K_GUIDE_PROGRESS, Player.guideInfo), (K_BOSS_GUIDE_PROGRESS, Player.bossGuide), (K_DT_INFO, Player.dtInfo),
            (K_DT2_INFO, Player.dt2Info), (K_GAMING_INFO, Json.Read<GamingInfo>(stored[K_GAMING_INFO])),
        ];
        // Takes the record as the game writes it now and looks for each stored field in it. A
        // renamed field would be missing there, be read as null and fail against its stored value;
        // a list must also have the same length. Most records come from the started player, but
        // K_GAMING_INFO is read straight from the stored text.
        foreach (var (key, record) in records)
            Assert.True(Knows(JsonNode.Parse(Json.Write(record)), JsonNode.Parse(stored[key])), $"{key}: {Json.Write(record)}");

        // Records of the scripts
        var offer = Util.showView("Assets/Update/Game/TimeLimitBundle/Prefab/failTimeLimitBundle.prefab", "timelimitbundle")!;
        // Runs the script's own init, which decides whether the offer still stands. It began 300
        // seconds before the time set above and was not bought, so the view has to stay open.
        offer.Get<LuaBehaviour>()!.doLuaFunction("init");
        Assert.True(offer.IsActive);
        // The expected text follows the stored records: pet 3 with energy 20, pet 4 with 6, tile
        // set 5 with 12 seen, and trail level 5 with its four charms in the order of their
        // numbers. One of the 3 shop videos was watched that day, which leaves 2.
        Assert.Equal("pet 3, 20 6 true true 1; tiles 5 12; trail 5, 10 5 3 6; videos 2; wheel true", ScriptHost.Run("""
            local Pets, TileSets, Trail = require('ui.pet.Pets'), require('ui.tiles.TileSets'), require('ui.trail.Trail')
            return string.format('pet %d, %d %d %s %s %d; tiles %d %d; trail %d, %s; videos %d; wheel %s', Pets.chosen(), Pets.energy(3), Pets.energy(4),
                tostring(Game.hasDoPetSkillGuide), tostring(Game.hasDoFirstEnergyFullGuide), Game.hasUsePetSkillUseTimes, TileSets.inUse(), TileSets.seen(),
                Trail.level(), table.concat(Trail.charms(), ' '), require('ui.shop.ShopVideo').left(), tostring(require('ui.wheel.Wheel').isBest()))
            """, "test").ToString());
        // Catches what was reported without stopping the start, for example a value that was
        // replaced because it could not be read.
        Assert.Empty(Host.Errors);
    }

    /// <summary>The record may have more than was stored.</summary>
    private static bool Knows(JsonNode? record, JsonNode? stored) => stored switch
    {
        JsonObject fields => record is JsonObject known && fields.All(field => Knows(known[field.Key], field.Value)),
        JsonArray items => record is JsonArray known && items.Count == known.Count && items.Zip(known).All(pair => Knows(pair.Second, pair.First)),
        _ => JsonNode.DeepEquals(record, stored),
    };
}
