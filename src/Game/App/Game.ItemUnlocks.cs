using static LanternTiles.Player.PROP_KEY;
using PROP_KEY = LanternTiles.Player.PROP_KEY;

namespace LanternTiles;

// Items unlock at a level that the configuration names, or on the spot when the tutorial shows them.
public partial class Game
{
    /// <param name="info">The level in question.</param>
    /// <param name="currentUnLock">It is the very level that unlocks the item.</param>
    public void getItemLockState(PROP_KEY key, LevelInfo info, out bool locked, out bool currentUnLock)
    {
        currentUnLock = false;
        locked = true;
        var isNormal = info.LevelType == LevelType.Normal;
        if (!isNormal && key is >= K_ITEM_HAMMER and < K_ITEM_END)
        {
            locked = false;
            return;
        }
        if (GetUnlockUnit(key) is not { } unlock)
            return;

        var (chapter, mission) = (player.getMaxChapter(), player.getMaxMission(player.getMaxChapter()));
        if (isNormal)
        {
            currentUnLock = info.Normal.Chapter == unlock.ChapterID && info.Normal.Mission == unlock.LevelID;
            // Dessert goes by the level that is played, also when it is an old one.
            if (key is K_ITEM_DESSERT or K_TABLET_DESSERT)
                (chapter, mission) = (info.Normal.Chapter, info.Normal.Mission);
        }
        locked = !unlock.IsReached(chapter, mission);
    }

    public bool isItemLocked(PROP_KEY key, LevelInfo info)
    {
        getItemLockState(key, info, out var locked, out _);
        return locked;
    }

    /// <summary>Some level unlocks the item, or has done so.</summary>
    public bool hasUnlockLevel(PROP_KEY key) => GetUnlockUnit(key) is not null;

    /// <summary>The global level id at which the configuration unlocks an item, 0 when it doesn't.</summary>
    public int getItemUnlockLevel(PROP_KEY key) => pregameConfig.dicUnits.TryGetValue(key, out var unlock)
        ? Player.getLevelID(unlock.ChapterID, unlock.LevelID)
        : 0;

    public string getItemUnlockTips(PROP_KEY key)
    {
        var tips = pregameConfig.dicTipsUnits.GetValueOrDefault(key, pregameConfig.defaultTipsUnit);
        var texts = LanguageMgr.getInstance();
        return tips.HasLevel ? texts.GetNumbered(tips.TipsKey, getItemUnlockLevel(key)) : texts.GetText(tips.TipsKey);
    }

    /// <summary>Any of the main boosters has run out.</summary>
    public bool isPlayerItemsZero()
    {
        PROP_KEY[] boosters =
        [
            K_TABLET_TIPS, K_TABLET_HAMMER, K_TABLET_DESSERT, K_TABLET_DASH, K_TABLET_TIMER,
            K_ITEM_TIP, K_ITEM_HAMMER, K_ITEM_TIMER, K_ITEM_SHUFFLE, K_ITEM_TORCH,
        ];
        return boosters.Any(key => player.getItemNum(key) == 0 && !isItemLocked(key, new LevelInfo()));
    }

    /// <summary>Notes that an item was unlocked on the spot.</summary>
    public void unlockItem(PROP_KEY key, int cid, int mid)
    {
        var unlocks = player.itemUnlockInfo;
        var unlock = new ItemUnlockUnit { PropKey = key, ChapterID = cid, LevelID = mid };
        if (!unlocks.dicUnits.TryAdd(key, unlock))
            return;
        unlocks.units = [.. unlocks.units, unlock];
        player.saveUnlockItem();
        Util.LogF("{0}: unlock, cid{1}, mid{2}", (int)key, cid, mid);
        EventManager.GetInstance().DispachEvent(EventConfig.GAME.UNLOCK_ITEM,
            new EVTUnlockItem { prop = key, chapter = cid, mission = mid });
    }

    private PregameConfigUnit? GetUnlockUnit(PROP_KEY key) =>
        pregameConfig.dicUnits.GetValueOrDefault(key) ?? player.itemUnlockInfo.dicUnits.GetValueOrDefault(key);
}
