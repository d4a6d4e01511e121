/*
 * Holds the keys of the remote values, their built-in texts, and the lookup that chooses between
 * them. At the start startAnalytics hands DefaultConfigs to the back end and then sets useable;
 * fetching and activating follow in later frames. getConfigValue doesn't wait for those steps, so
 * an early call can get a built-in text where a later one gets a fetched value. If the back end
 * reports a fault, or LoadingScene.isStaticHotUpdate is false, useable stays false and callers get
 * the text they passed in. Every value is text, and parsing it is left to the reader.
 */
namespace LanternTiles;

// Values that can be changed after a release, each with the text that holds while the service names no other.
public partial class FirebaseManager
{
    /// <summary>
    /// The member's name is itself the key sent to the back end, through nameof in DefaultConfigs
    /// and ToString in getConfigValue. Renaming a member therefore asks for another key, and values
    /// set under the old name are no longer found. The order of the members has no effect here.
    /// </summary>
    public enum REMOTE_CONFIG_KEY
    {
        MissionPlan, InterstitialGameOver, InterstitialMustLevelID, SignLevelID, AdCDTime, PushTime, PushTexts,
        /// <summary>
        /// Not every key has an entry in DefaultConfigs: PiggyBankConfig, RewardConfig and
        /// ShopVideoConfig have none. For such a key the text passed to getConfigValue is the one
        /// that holds when the back end has no value.
        /// </summary>
        ReviewConfig, PiggyBankConfig, ActivityConfig, RewardConfig, PopPayConfig, ShopVideoConfig, GameVideoConfig,
        IsoCurrency, HotupdateUrl, GoogleCloudHotupdateUrl, InterstitialCDTime, RewardConfigNew, PurchaseType,
        PurchaseTypeNew, PurchaseAction, PushLimitConfig, StreakConfig, IngameConfig, NewIngameConfig,
        ShopBundleConfig, DynamicTileSetConfig, UploadEventConfig, RoadWitchConfig, TimeLimitBundle,
        NewTimeLimitBundle, NewTimeLimitBundle2, VideoReviveConfig, InterstitialConfig, TileBundleConfig,
        OpenWeekendBundle, RoadProductInfo, ActivityABTestConfig, TaskDailyConfig,
    }

    /// <summary>
    /// These texts are public so that callers can pass them to getConfigValue as their own default.
    /// Where a key is also in DefaultConfigs, both routes then give the same text.
    /// </summary>
    public const string defaultMissionPlan = "A";
    /// <summary>
    /// Groups are parted by bars, and each has three numbers parted by commas. The first two of
    /// each group join up without a gap (7 to 15, 16 to 30, 31 to 60, 61 to 9999), while the third
    /// falls from 5 to 1.
    /// </summary>
    public const string defaultInterstitialGameOver = "7,15,5|16,30,3|31,60,2|61,9999,1";
    public const string defaultInterstitialMustLevelID = "7";
    public const string defaultSignLevelID = "15";
    public const string defaultAdCDTime = "45";
    /// <summary>
    /// Rising numbers parted by single bars; the push text below uses three bars instead.
    /// </summary>
    public const string defaultPushTime = "1|2|3|5|6|7|9|11|13|14|17|20|24|29";
    /// <summary>
    /// Belongs to the key PushTexts, in the plural.
    /// </summary>
    public const string defaultPushText = "MAHJONG|||Our magical adventure is not over yet. Come back and join us";
    public const string defaultReviewConfig = """{"startLevel":22,"cd":10,"maxTimes":5,"suggestStart":2}""";
    public const string defaultActivityConfig = """{"checkVersion": "1.8.0","isRelease": true}""";
    public const string defaultPopPayConfig =
        """{"newerGiftMaxPopTimes": 3, "vipMaxPopTimes": 3, "unlockLevel": 10, "popGameTime": [ 5, 5, 6 ], "vipUnlockDay": 3, "vipWinTimes": 3 }""";
    /// <summary>
    /// Has no entry in DefaultConfigs, so it takes effect only where a caller passes it.
    /// </summary>
    public const string defaultShopVideoConfig = """{"maxTimes":3,"cd":1800}""";
    public const string defaultGameVideoConfig =
        """{"unlockLevel":15,"maxStreak":3,"preGameOpen":true,"gameOpen":true}""";
    /// <summary>
    /// An empty object, which handleActivated parses into iosCurrency: without a remote value there
    /// are no "quotes" in it.
    /// </summary>
    public const string defaultIsoCurrency = """{}""";
    public const string defaultInterstitialCDTime = "120";
    /// <summary>
    /// Registered under PurchaseTypeNew, not PurchaseType. The rows carry the ids 0 to 4, the same
    /// as in defaultPurchaseActionConfig, so a type added or removed here concerns both tables. In
    /// each row ShuffleRate rises and ends at 1. The raw string drops the indentation of its
    /// closing quotes, so no line may start further left than those.
    /// </summary>
    public const string defaultPurchaseTypeConfig = """
        {"data":[
        {"PurchaseType":0,"Name":"Z","VideoCD":0,"RecommendBundle":[1,3,7,13],"PopBundle_Start":[7,13],"MaxPopTimes":10,"ShuffleRate":[0.5,0.8,1],"MaxVideoTimes":9999},
        {"PurchaseType":1,"Name":"S","VideoCD":0,"RecommendBundle":[12,13,14,3],"PopBundle_Start":[8,13],"MaxPopTimes":10,"ShuffleRate":[0.5,0.7,1],"MaxVideoTimes":9999},
        {"PurchaseType":2,"Name":"M","VideoCD":0,"RecommendBundle":[9,13,14],"PopBundle_Start":[9,13,14],"MaxPopTimes":10,"ShuffleRate":[0.3,0.7,1],"MaxVideoTimes":9999},
        {"PurchaseType":3,"Name":"L","VideoCD":0,"RecommendBundle":[9,10,11],"PopBundle_Start":[9,10,11],"MaxPopTimes":10,"ShuffleRate":[0.3,0.6,1],"MaxVideoTimes":9999},
        {"PurchaseType":4,"Name":"XL","VideoCD":0,"RecommendBundle":[10,11,5,6],"PopBundle_Start":[10,11],"MaxPopTimes":10,"ShuffleRate":[0.3,0.5,1],"MaxVideoTimes":9999}
        ]}
        """;
    /// <summary>
    /// One row for each PurchaseType, with a "low|high" pair in each column of days. Row 0 is
    /// "0|0"; down a column, each later row starts one cent above the end of the one before. For
    /// days 1-2, an amount of 4.50 lies above 1.99 and within "2.00|5.99", the pair of type 2.
    /// Moving one bound means moving its neighbour too, or a gap or overlap appears.
    /// </summary>
    public const string defaultPurchaseActionConfig = """
        {"data":[
        {"PurchaseType":0,"RevenueRangeDay|1-2":"0|0","RevenueRangeDay|3-6":"0|0","RevenueRangeDay|7-14":"0|0","RevenueRangeDay|15-29":"0|0","RevenueRangeDay|16-59":"0|0","RevenueRangeDay|60":"0|0"},
        {"PurchaseType":1,"RevenueRangeDay|1-2":"0.01|1.99","RevenueRangeDay|3-6":"0.01|3.99","RevenueRangeDay|7-14":"0.01|7.99","RevenueRangeDay|15-29":"0.01|12.99","RevenueRangeDay|16-59":"0.01|19.99","RevenueRangeDay|60":"0.01|29.99"},
        {"PurchaseType":2,"RevenueRangeDay|1-2":"2.00|5.99","RevenueRangeDay|3-6":"4.00|9.99","RevenueRangeDay|7-14":"8.00|24.99","RevenueRangeDay|15-29":"13.00|49.99","RevenueRangeDay|16-59":"20.00|99.99","RevenueRangeDay|60":"30.00|149.99"},
        {"PurchaseType":3,"RevenueRangeDay|1-2":"6.00|12.99","RevenueRangeDay|3-6":"10.00|24.99","RevenueRangeDay|7-14":"25.00|59.99","RevenueRangeDay|15-29":"50.00|99.99","RevenueRangeDay|16-59":"100.00|199.99","RevenueRangeDay|60":"150.00|399.99"},
        {"PurchaseType":4,"RevenueRangeDay|1-2":"13.00|9999.99","RevenueRangeDay|3-6":"25.00|9999.99","RevenueRangeDay|7-14":"60.00|9999.99","RevenueRangeDay|15-29":"100.00|9999.99","RevenueRangeDay|16-59":"200.00|9999.99","RevenueRangeDay|60":"400.00|9999.99"}
        ]}
        """;
    /// <summary>
    /// Keyed by the name of the push. Each login_content holds a {0} to be filled in and content
    /// has none, so the two texts can't be swapped. There is no entry in DefaultConfigs.
    /// </summary>
    public const string defaultPushLimitConfig = """
        {
        "LOCALPUSH_HEART_COST":{"limit":2,"title":"The lanterns call you!","content":"Your hearts are full now! Let's go on with our tour!","login_content":"{0}, your hearts are full now! Let's go on with our tour!"},
        "LOCALPUSH_OPEN_ELF":{"limit":2,"title":"Hurry!","content":"Elf is leaving!","login_content":"{0}, Elf is leaving!"},
        "LOCALPUSH_MANOR_COMPONENT_START":{"limit":2,"title":"Good news","content":"Update complete!","login_content":"{0}, update complete!"},
        "LOCALPUSH_DAY1_SIGNED":{"limit":1,"title":"Your daily reward waits","content":"Keep Going!","login_content":"{0}, keep going!"},
        "LOCALPUSH_DAY2_SIGNED":{"limit":1,"title":"Your daily reward waits","content":"Keep Going!","login_content":"{0}, keep going!"},
        "LOCALPUSH_DAY3_SIGNED":{"limit":1,"title":"Your daily reward waits","content":"Keep Going!","login_content":"{0}, keep going!"},
        "LOCALPUSH_DAY4_SIGNED":{"limit":1,"title":"Your daily reward waits","content":"Keep Going!","login_content":"{0}, keep going!"},
        "LOCALPUSH_DAY5_SIGNED":{"limit":1,"title":"Your daily reward waits","content":"Get 50 Coins!","login_content":"{0}, get 50 coins!"},
        "LOCALPUSH_DAY6_SIGNED":{"limit":1,"title":"Your daily reward waits","content":"Present for you!","login_content":"{0}, present for you!"}
        }
        """;
    /// <summary>
    /// From here to defaultTileBundleConfig none of the texts is in DefaultConfigs; each holds only
    /// when a caller hands it to getConfigValue.
    /// </summary>
    public const string defaultStreakConfig = """{"timingInfo":{"StartAt":0,"ContinueTime":0,"IdleTime":0}}""";
    public const string defaultShopBundleConfig = """{"TurnOffItems":[]}""";
    public const string defaultDynamicTileSetConfig = """{"AutoDownloadLevel":10}""";
    public const string defaultUploadEventConfig = """{"UploadFirstTime":1619539200}""";
    public const string defaultRoadWitchConfig = """{"isAutoPop":false}""";
    public const string defaultVideoReviveConfig = """{"enable":true,"noPurchaseTimes":3,"purchaseTimes":0}""";
    public const string defaultInterstitialConfig = """{"enable":false,"unlockLevel":17}""";
    public const string defaultTileBundleConfig = """{"enable":false}""";
    public const string defaultOpenWeekendBundle = "1";
    /// <summary>
    /// The price is a finished text with its currency sign, not a number to calculate with.
    /// </summary>
    public const string defaultRoadProductInfo = """{"productId":"gold_pass","displayPrice":"$4.99"}""";
    public const string defaultActivityABTestConfig = """{"planID":1}""";
    public const string defaultTaskDailyConfig = """{"duration":259200,"delay":3600,"isContinue":true}""";

    /// <summary>The back end itself answers with these for as long as it has no other value.</summary>
    private static readonly Dictionary<string, string> DefaultConfigs = new()
    {
        [nameof(REMOTE_CONFIG_KEY.MissionPlan)] = defaultMissionPlan,
        [nameof(REMOTE_CONFIG_KEY.InterstitialGameOver)] = defaultInterstitialGameOver,
        [nameof(REMOTE_CONFIG_KEY.InterstitialMustLevelID)] = defaultInterstitialMustLevelID,
        [nameof(REMOTE_CONFIG_KEY.SignLevelID)] = defaultSignLevelID,
        [nameof(REMOTE_CONFIG_KEY.AdCDTime)] = defaultAdCDTime,
        [nameof(REMOTE_CONFIG_KEY.ReviewConfig)] = defaultReviewConfig,
        [nameof(REMOTE_CONFIG_KEY.ActivityConfig)] = defaultActivityConfig,
        [nameof(REMOTE_CONFIG_KEY.PopPayConfig)] = defaultPopPayConfig,
        [nameof(REMOTE_CONFIG_KEY.PushTime)] = defaultPushTime,
        [nameof(REMOTE_CONFIG_KEY.PushTexts)] = defaultPushText,
        [nameof(REMOTE_CONFIG_KEY.GameVideoConfig)] = defaultGameVideoConfig,
        [nameof(REMOTE_CONFIG_KEY.IsoCurrency)] = defaultIsoCurrency,
        [nameof(REMOTE_CONFIG_KEY.InterstitialCDTime)] = defaultInterstitialCDTime,
        [nameof(REMOTE_CONFIG_KEY.PurchaseTypeNew)] = defaultPurchaseTypeConfig,
        [nameof(REMOTE_CONFIG_KEY.PurchaseAction)] = defaultPurchaseActionConfig,
        [nameof(REMOTE_CONFIG_KEY.OpenWeekendBundle)] = defaultOpenWeekendBundle,
        [nameof(REMOTE_CONFIG_KEY.RoadProductInfo)] = defaultRoadProductInfo,
        [nameof(REMOTE_CONFIG_KEY.TaskDailyConfig)] = defaultTaskDailyConfig,
    };

    /// <summary>
    /// The value in force. The caller's own text holds while the back end can't be asked, and when it has none; an empty
    /// one counts as none.
    /// </summary>
    public static string getConfigValue(string key, string defaultValue) =>
        instance is { useable: true } && Cloud.GetValue(key) is { Length: > 0 } value ? value : defaultValue;

    /// <summary>
    /// Turns the member into its name and leaves the choice to the other overload, so the same
    /// rules hold. AdCDTime with defaultAdCDTime gives "45" while the back end can't be asked or
    /// answers with an empty text.
    /// </summary>
    public static string getConfigValue(REMOTE_CONFIG_KEY key, string defaultValue) => getConfigValue(key.ToString(), defaultValue);
}
