/*
 * Supplies the identifiers that the rest of Player works with: the keys of stored values, the keys
 * kept beside the profile, and the reason texts for changes of a balance. Names and numbers do
 * different work. The name finds a value in the store, so renaming a member loses what players
 * have saved. The number decides the kind: isItem and IsTileKey compare it with the marker
 * members, and itemKeys gathers by that test what initItem loads at the start. A member without a
 * number takes the one before it plus one, so inserting a member moves those behind it up to the
 * next explicit number.
 */
namespace LanternTiles;

public partial class Player
{
    /// <summary>
    /// The keys of the profile. A value is stored under the exact name of its member, never under its number.
    /// </summary>
    public enum PROP_KEY
    {
        /// <summary>
        /// K_BORN is 0 and so also the default key: getLevelOnlyItemKey and
        /// getLevelOnlyItemOriginKey return it when they find nothing. K_MAP_STAR holds a list of
        /// star and score pairs whose index is the global level id minus 1.
        /// </summary>
        K_BORN = 0, K_HEART, K_COIN, LAST_STAY, K_MAP_CHAPTER_MISSION_INFO, K_INCREASE_END_HEART_TIME, K_MAP_STAR,
        /// <summary>
        /// K_LOGIN_TIME moves only when initLogin sees a new date, and K_LOGIN_TIMES rises with it.
        /// After a start on Monday at 9:00, one at 20:00 leaves both alone, and one on Tuesday
        /// makes 1 into 2. K_LAST_LOGIN_TIME is written on both occasions.
        /// </summary>
        K_LOGIN_TIMES, K_LOGIN_TIME, K_SIGN_INFO, K_INFINITE_HEART_TIME, K_FOUNTAIN_REWARD, K_ELFIN_REWARD,
        K_CHARPTER_ANIM, K_MAGIC_GATE_REWARD, K_MANOR_DATA, K_HAS_FACEBOOK_REWARD, K_NICK, K_AVATAR,
        K_HAS_EVER_PURCHASE, K_LAST_LOGIN_TIME,
        // Items lie strictly between the two markers.
        K_ITEM_START = 100,
        /// <summary>
        /// A member added between the markers is loaded by initItem without being listed anywhere
        /// else. Unless it is infinite, time-limited or for one level, a profile that lacks it
        /// starts with FREE_ITEM_NUM, that is 2 pieces.
        /// </summary>
        K_TABLET_HAMMER = 101, K_TABLET_DASH, K_TABLET_TIPS, K_TABLET_WAND, K_TABLET_TIMER, K_TABLET_DESSERT, K_COMBO,
        // Time-limited stacks: 24 hours and, from ..61 and ..81 on, 48 hours.
        K_TIME_TABLET_HAMMER = 151, K_TIME_TABLET_DASH, K_TIME_TABLET_TIPS, K_TIME_TABLET_WAND, K_TIME_TABLET_TIMER,
        K_TIME_TABLET_DESSERT,
        /// <summary>
        /// Keys that expire can't be set to a number: setItemNum only logs an error for them. They
        /// grow through addItemNum, and getItemNum reads the count of their stack.
        /// </summary>
        K_TIME_L_TABLET_HAMMER = 161, K_TIME_L_TABLET_DASH, K_TIME_L_TABLET_TIPS, K_TIME_L_TABLET_WAND,
        K_TIME_L_TABLET_TIMER, K_TIME_L_TABLET_DESSERT,
        K_TIME_HAMMER = 171, K_TIME_SHUFFLE, K_TIME_TIP, K_TIME_TORCH, K_TIME_TIMER,
        K_TIME_L_HAMMER = 181, K_TIME_L_SHUFFLE, K_TIME_L_TIP, K_TIME_L_TORCH, K_TIME_L_TIMER,
        K_ITEM_HAMMER = 201, K_ITEM_SHUFFLE, K_ITEM_TIP, K_ITEM_TORCH, K_ITEM_TIMER, K_INFINITE_TIPS,
        /// <summary>
        /// The infinite keys hold the time of their end, not a count, and start at 0 without a
        /// gift. SetStock moves an end that has passed up to now: with 900 stored and now 1000,
        /// adding 600 gives 1600 and reports a change of 600.
        /// </summary>
        K_INFINITE_HAMMER, K_INFINITE_DASH,
        K_ITEM_DESSERT = 209,
        // Copies that are good for one level only.
        K_LEVEL_ITEM_TIPS = 257, K_LEVEL_ITEM_TORCH, K_LEVEL_ITEM_HAMMER, K_LEVEL_ITEM_SHUFFLE,
        /// <summary>
        /// Exclusive bound. K_INFINITE_HEART at 301 is therefore no item: initItem doesn't load it,
        /// and setItemNum has a case of its own for it.
        /// </summary>
        K_ITEM_END = 300,
        K_INFINITE_HEART = 301, K_TURNPLATE_STAR, K_DAILY_TASK_INFO, K_LAST_DAILY_TASK_INFO, K_PLOT_PROGRESS,
        K_TURNPLATE_STATUS, K_MANOR_BOX_PROGRESS, K_MAGIC_DUST, K_LAST_TURNPLATE_TIME, K_LAST_OPEN_TASK_TIME,
        K_PIGGY_MONEY, K_REVIEW, K_PIGGY_GAIN_MONEY, K_PIGGY_STATUS, K_VIP_STATUS, K_TIME_UP_TIMES,
        /// <summary>
        /// K_GAMING_INFO outlives the program: at the next start settleLastLevel settles a win
        /// still pending in it and counts a level still marked as running as lost.
        /// </summary>
        K_STREAK_INFO = 320, K_GAMING_INFO, K_ACTIVITY_PROGRESS, K_EXT_DECORATORS, K_BUY_NEWER_GIFT,
        K_ACHIEVEMENTS_PROGRESS, K_UNLOCK_ITEM_INFO, K_NEW_LEVEL_FAIL_TIMES, K_ACHIEVEMENTS_FLY_ICON,
        K_SELECTED_TILED_ID, K_TILESET_INFO, K_ADVENTURE_INFO, K_SHOP_INFO, K_DT_INFO, K_TEAM_INFO, K_LEVEL_INFO,
        K_DT2_INFO,
        K_IPA_PAYLOAD_MD5_LIST = 400,
        K_TILESET_PACKAGE_INFO = 510,
        // The number of pieces of tile set n lies under K_TILESET_ID_START + n, also where n has no member.
        K_TILESET_ID_START = 512,
        /// <summary>
        /// Number minus K_TILESET_ID_START must stay the id of the set, as TryGetTileID subtracts:
        /// 519 - 512 = 7. GetTileID accepts both "K_TILESET_ID_7" and "519", since Enum.TryParse
        /// reads digits too.
        /// </summary>
        K_TILESET_ID_1 = 513, K_TILESET_ID_2, K_TILESET_ID_3, K_TILESET_ID_4, K_TILESET_ID_5, K_TILESET_ID_6,
        K_TILESET_ID_7, K_TILESET_ID_8, K_TILESET_ID_9, K_TILESET_ID_10, K_TILESET_ID_11, K_TILESET_ID_12,
        K_TILESET_ID_13, K_TILESET_ID_14, K_TILESET_ID_15, K_TILESET_ID_16, K_TILESET_ID_17, K_TILESET_ID_18,
        K_TILESET_ID_19, K_TILESET_ID_20, K_TILESET_ID_21, K_TILESET_ID_22, K_TILESET_ID_23, K_TILESET_ID_24,
        K_TILESET_ID_25,
        /// <summary>
        /// IsTileKey goes up to K_TILESET_ID_END, exclusive, so ids 1 to 511 are valid. For others
        /// TryGetTileKey hands out K_TILESET_ID_END, which fails that test.
        /// </summary>
        K_TILESET_CURRENT_ID_END = 538, K_TILESET_ID_END = 1024,
        K_PAY_MONEY = 1025, K_CLOVER_NUM, K_STAGE_HEART, K_STAGE_HEART_INCREASE_TIME, K_SHOW_INTERSITITIAL_TIP,
        K_LAST_PURCHASED_TIME, K_MAIL_PROGRESS, K_PURCHASE_TYPE,
        /// <summary>
        /// K_NEW_LEVEL_REAL_FAIL_TIMES rises with each fail that CountFail accepts; K_TIME_UP_TIMES
        /// only if time ran out as well.
        /// </summary>
        K_LAST_VIDEO_TIME = 1034, K_IS_VIP, K_SHOW_VIDEO_INFO, K_ACTIVITY_LEAGUE_ID, K_NEW_LEVEL_REAL_FAIL_TIMES,
        K_PREBUILD_LAYOUT_USE_TIMES, K_JEWEL_NEW_LEVEL_FAIL_TIMES, K_LEVEL_STREAK_INFO, K_LAST_BACKFLOW_TIME,
        /// <summary>
        /// The name is read from and saved to K_NICK_NEW, not K_NICK. RecordItem overwrites the
        /// LAST times at each use or purchase, while the FIRST times go through trySaveFirstProp,
        /// whose success also sends the event.
        /// </summary>
        K_NICK_NEW, K_PET_PROGRESS, K_GUIDE_PROGRESS, K_FIRST_USE_ITEM_TIME, K_LAST_USE_ITEM_TIME,
        K_FIRST_BUY_ITEM_TIME, K_LAST_BUY_ITEM_TIME, K_FIRST_PURCHASED_TIME, K_FIRST_VIDEO_TIME, K_STAR_PACK_PET,
        K_STREAK_INFO_PET, K_ACTIVITY_HAS_POP_START, K_BOSS_GUIDE_PROGRESS, K_LANGUAGE, K_PREGAME_REMINDER,
        K_TIME_LIMIT_BUNDLE, K_FACEBOOK_REMIND_INFO, K_LANGUAGE_INFO, K_FREE_TIME_TIPS, K_VIDEO_REVIVE_INFO,
        K_PREGAME_BUNDLE, K_LTV_ACCUMULATED, K_IAA_REVENUE_ACCUMULATED, K_IAA_REWARD_IMP_ACCUMULATED,
        K_IAA_REWARD_REVENUE_ACCUMULATED, K_ROAD_PRIVILEGE, K_ACTIVITY_PROGRESS_EXT, K_SHOW_VIDEO_TIMES,
        K_BUFF_LIGHTING, K_SURPRISE_BOX, K_SURPRISE, K_PET, K_MANOR_DATA_EXT, K_ARMOUR, K_VINES, K_ICING, K_FLOP,
        K_STONE, K_ROAD_GUIDE, K_DAILY_TASKS_DATA,
    }

    /// <summary>Keys that lie in the same store but are no part of the profile: they are never uploaded with it.</summary>
    public enum SPECIAL_PROP_KEY
    {
        /// <summary>
        /// These numbers repeat those of PROP_KEY, where 1 is K_HEART, so a cast between the two
        /// enums gives an unrelated key.
        /// </summary>
        K_FIREBASE_UID = 1,
        K_FIREBASE_CLOUD_ID = 2,

        /// <summary>K_LAST_LOGIN_TIME of the copy in the cloud, as this device knows it. Another one there means that another computer has played on.</summary>
        K_CLOUD_LOGIN_TIME = 3,

        /// <summary>K_LAST_LOGIN_TIME as it went up last. An upload can arrive although its answer doesn't.</summary>
        K_SENT_LOGIN_TIME = 4,

        /// <summary>Stands in the store while the cloud has all that the player did here.</summary>
        K_CLOUD_HAS_ALL = 5,
    }

    /// <summary>The reasons given with a change of a balance; analytics and scripts know these texts.</summary>
    public static class PCR
    {
        /// <summary>
        /// With nameof the text follows the identifier: renaming such a constant changes what
        /// analytics and scripts receive.
        /// </summary>
        public const string SYS = nameof(SYS);
        public const string TEST = nameof(TEST);
        public const string MAIL_BOX = nameof(MAIL_BOX);
        public const string UNLOCK_CHAPTER = nameof(UNLOCK_CHAPTER);
        public const string USE_ITEM = "USE";
        public const string COIN_BUY = nameof(COIN_BUY);
        public const string PIGGY_BANK = nameof(PIGGY_BANK);
        public const string FOUNTAIN = nameof(FOUNTAIN);
        public const string SIGN = nameof(SIGN);
        public const string TURNPLATE = nameof(TURNPLATE);
        public const string WINBOX = nameof(WINBOX);
        public const string MANOR_UPGRADE = nameof(MANOR_UPGRADE);
        public const string MANOR_BOX = nameof(MANOR_BOX);
        public const string MANOR_PRODUCE = nameof(MANOR_PRODUCE);
        public const string ELF_CHASE = nameof(ELF_CHASE);
        public const string MAGIC_GATE = nameof(MAGIC_GATE);
        public const string FACEBOOK = nameof(FACEBOOK);
        public const string SHOP_BUY = nameof(SHOP_BUY);
        public const string TASK = nameof(TASK);
        public const string VIP = nameof(VIP);
        public const string ACTIVITY = nameof(ACTIVITY);
        public const string ACHIEVEMENT = nameof(ACHIEVEMENT);
        public const string ADVENTURE_WINBOX = nameof(ADVENTURE_WINBOX);
        public const string ADVENTURE_CHANCE = nameof(ADVENTURE_CHANCE);
        public const string VIDEO = nameof(VIDEO);
        public const string TEAM = nameof(TEAM);
        public const string STAGE_WINBOX = nameof(STAGE_WINBOX);
        public const string STAGE_MAP_BOX = nameof(STAGE_MAP_BOX);
        public const string STAGE_RankReward = nameof(STAGE_RankReward);
        /// <summary>
        /// In this group the text differs from the identifier in three constants, while
        /// TRAIL_RankReward sends its own name. Receivers match the text, so keep its spelling when
        /// renaming a constant.
        /// </summary>
        public const string TRAIL_MAP_BOX = "TRIAL_MAP_BOX";
        public const string TRAIL_BUY_HEART = "TRIAL_BUT_TICKET";
        public const string TRAIL_POINT_REWARD = "TRIAL_POINT_REWARD";
        public const string TRAIL_RankReward = nameof(TRAIL_RankReward);
        public const string CLIMB_BUT_TICKET = nameof(CLIMB_BUT_TICKET);
        public const string Tower_GearReward = nameof(Tower_GearReward);
        public const string Tower_PassReward = nameof(Tower_PassReward);
        public const string Tower_BasicReward = nameof(Tower_BasicReward);
        public const string Tower_RankReward = nameof(Tower_RankReward);
        public const string BackflowReward = nameof(BackflowReward);
        public const string BuyCardPack = nameof(BuyCardPack);
        public const string BuyTilePack = nameof(BuyTilePack);
        public const string TimeLimitBundle = nameof(TimeLimitBundle);
        public const string StreakBonusReward = nameof(StreakBonusReward);
        public const string FESTIVAL_MAP_BOX = nameof(FESTIVAL_MAP_BOX);
        public const string FESTIVAL_BUY_HEART = "FESTIVAL_BUT_TICKET";
        public const string FESTIVAL_POINT_REWARD = nameof(FESTIVAL_POINT_REWARD);
        public const string FESTIVAL_RankReward = nameof(FESTIVAL_RankReward);
        public const string FESTIVAL_ADVENTURE_MAP_BOX = nameof(FESTIVAL_ADVENTURE_MAP_BOX);
        public const string PregameBundle = nameof(PregameBundle);
        public const string BuffPool = nameof(BuffPool);
        public const string MAGIC_RankReward = nameof(MAGIC_RankReward);
        public const string MAGIC_MAP_BOX = nameof(MAGIC_MAP_BOX);
        public const string MAGIC_BUY_TICKET = nameof(MAGIC_BUY_TICKET);
    }
}
