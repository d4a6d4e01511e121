using static LanternTiles.EventConfig;
using static LanternTiles.Player.PROP_KEY;

namespace LanternTiles;

// The stock of items, and one way to count, set and add for every kind of value that rewards and prices name.
public partial class Player
{
    /// <summary>What a new player gets of each item.</summary>
    public const int FREE_ITEM_NUM = 2;

    /// <summary>The balances that are reported with a purchase.</summary>
    public static readonly IReadOnlyList<PROP_KEY> IAPCareProps =
    [
        K_COIN, K_HEART, K_ITEM_TIP, K_ITEM_TORCH, K_ITEM_HAMMER, K_ITEM_SHUFFLE, K_TABLET_HAMMER, K_TABLET_DASH,
        K_TABLET_TIPS, K_TABLET_TIMER,
    ];

    private static readonly PROP_KEY[] itemKeys = [.. Enum.GetValues<PROP_KEY>().Where(key => isItem(key, false))];

    private static readonly PROP_KEY[] infiniteKeys = [K_INFINITE_TIPS, K_INFINITE_HAMMER, K_INFINITE_DASH];

    // The item with its copies for one level. The copies are used first and end with the level.
    private static readonly OrderedDictionary<PROP_KEY, PROP_KEY> dictLevelItem = new()
    {
        [K_ITEM_TIP] = K_LEVEL_ITEM_TIPS,
        [K_ITEM_TORCH] = K_LEVEL_ITEM_TORCH,
        [K_ITEM_HAMMER] = K_LEVEL_ITEM_HAMMER,
        [K_ITEM_SHUFFLE] = K_LEVEL_ITEM_SHUFFLE,
    };

    /// <summary>Counts by item. For an infinite item: when it ends, 0 when none runs.</summary>
    private readonly OrderedDictionary<PROP_KEY, int> itemDic = [];

    // --- Kinds of items

    public static bool isItem(PROP_KEY propID, bool includeInfinite) =>
        includeInfinite ? isInfiniteKey(propID) : propID is > K_ITEM_START and < K_ITEM_END;

    public static bool isInfiniteKey(PROP_KEY key) => infiniteKeys.Contains(key);

    public static bool isInfiniteProp(PROP_KEY key) =>
        isInfiniteKey(key) || key is K_INFINITE_HEART or K_INFINITE_HEART_TIME;

    /// <summary>The key under which the item is free for a time; K_ITEM_START when it never is.</summary>
    public PROP_KEY getInfinitePropKey(PROP_KEY key) => key switch
    {
        K_TABLET_HAMMER => K_INFINITE_HAMMER,
        K_TABLET_DASH => K_INFINITE_DASH,
        K_TABLET_TIPS => K_INFINITE_TIPS,
        _ => K_ITEM_START,
    };

    /// <summary>The item is free right now.</summary>
    public bool isInfiniteItem(PROP_KEY key) => getItemNum(getInfinitePropKey(key)) > 0;

    public static bool isLevelOnlyItem(PROP_KEY key) => dictLevelItem.ContainsValue(key);

    /// <summary>The key of the copies for one level, 0 when the item has none.</summary>
    public static PROP_KEY getLevelOnlyItemKey(PROP_KEY src) => dictLevelItem.GetValueOrDefault(src);

    public static PROP_KEY getLevelOnlyItemOriginKey(PROP_KEY copy) =>
        dictLevelItem.FirstOrDefault(item => item.Value == copy).Key;

    // --- Tile sets: pieces of set n lie under K_TILESET_ID_START + n

    public static bool IsTileKey(PROP_KEY key) => key is > K_TILESET_ID_START and < K_TILESET_ID_END;

    public static bool IsTileKey(string text) => Enum.TryParse<PROP_KEY>(text, out var key) && IsTileKey(key);

    public static bool TryGetTileKey(int id, out PROP_KEY key)
    {
        key = K_TILESET_ID_START + id;
        if (id > 0 && IsTileKey(key))
            return true;
        key = K_TILESET_ID_END;
        return false;
    }

    public static bool TryGetTileID(PROP_KEY key, out int id)
    {
        id = IsTileKey(key) ? key - K_TILESET_ID_START : 0;
        return id > 0;
    }

    public static bool TryGetTileID(string text, out int id)
    {
        id = GetTileID(text);
        return id > 0;
    }

    public static int GetTileID(string text) =>
        Enum.TryParse<PROP_KEY>(text, out var key) && TryGetTileID(key, out var id) ? id : 0;

    private int getTileNum(int id) => TryGetTileKey(id, out var key) ? getPropInt(key, 0) : 0;

    private void setTileNum(PROP_KEY key, int num, string reason)
    {
        var change = num - getPropInt(key, 0);
        if (change == 0)
            return;
        saveProp(key, num);
        SendPropChange(key, change, num, reason);
        SendPropChangeToScripts(key, change, num, reason);
    }

    // --- Counts

    public int getItemNum(PROP_KEY key) => key switch
    {
        K_HEART => heart,
        K_COIN => coin,
        K_MAGIC_DUST => dust,
        K_PIGGY_MONEY => piggyMoney,
        K_PIGGY_GAIN_MONEY => piggyGainMoney,
        K_STAGE_HEART => StageHeart,
        _ when dictTimeItemInfos.TryGetValue(key, out var stack) => stack.Count,
        _ => itemDic.TryGetValue(key, out var num) ? num : getPropInt(key, 0),
    };

    public int getLevelOnlyItemNum(PROP_KEY src) =>
        dictLevelItem.TryGetValue(src, out var copy) ? getItemNum(copy) : 0;

    /// <param name="num">For an infinite item the end, or, when none runs, the seconds from now.</param>
    public void setItemNum(PROP_KEY key, int num, string reason)
    {
        switch (key)
        {
            case K_HEART: setHeart(num); break;
            case K_COIN: setCoin(num, reason); break;
            case K_MAGIC_DUST: setDust(num); break;
            case K_PIGGY_MONEY: setPiggyMoney(num); break;
            case K_PIGGY_GAIN_MONEY: setPiggyGainMoney(num); break;
            case K_PAY_MONEY: setPayMoney(num); break;
            case K_STAGE_HEART: setStageHeart(num); break;
            case K_INFINITE_HEART: setInfiniteTime(Math.Max(infiniteTime, Now) + num, reason); break;
            case K_STAR_PACK_PET: SendPropChangeToScripts(key, num, 0); break; // the scripts keep these
            case var _ when IsTileKey(key): setTileNum(key, num, reason); break;
            case var _ when isTimeLimitItem(key):
                Log.Error($"setItemNum {key}, {num}, {reason}: an item that expires can only be added");
                break;
            default: SetStock(key, Math.Max(num, 0), reason); break;
        }
    }

    public void addItemNum(PROP_KEY key, int num, string reason)
    {
        Util.Log($"{key}:{num}");
        if (GetTimeLimitBoosterConfig(key) != default)
            addTimeItem(key, num, reason);
        else if (key == K_PAY_MONEY)
            addPayMoney(key, num, reason);
        else
            setItemNum(key, getItemNum(key) + num, reason);
    }

    private void SetStock(PROP_KEY key, int num, string reason)
    {
        var old = getItemNum(key);
        if (isInfiniteKey(key) && old < Now && num > 0) // none runs, or one has ended and nobody has noticed yet
        {
            num += Now - old;
            old = Now;
        }
        itemDic[key] = num;
        saveProp(key, num);
        if (num != old)
            SendPropChange(key, num - old, num, reason);
    }

    /// <summary>The board calls it after a level.</summary>
    public void clearLevelOnlyItems()
    {
        foreach (var copy in dictLevelItem.Values)
            setItemNum(copy, 0, PCR.SYS);
    }

    public void printItemDic()
    {
        foreach (var (key, num) in itemDic)
            Util.Log($"---------initItem k = {key} v = {num}");
    }

    private void initItem()
    {
        itemDic.Clear();
        dictTimeItemInfos.Clear();
        foreach (var key in itemKeys)
        {
            if (isTimeLimitItem(key))
                initTimeItem(key);
            else
                InitStock(key);
        }
        updateTimeLimitItem();
    }

    private void InitStock(PROP_KEY key)
    {
        var gift = isInfiniteKey(key) || isLevelOnlyItem(key) ? 0 : FREE_ITEM_NUM;
        var isNew = !Store.Has(key.ToString());
        itemDic[key] = ReadInt(key, gift);
        if (isNew && gift > 0)
            SendPropChange(key, gift, gift, "UNLOCK_GIFT");
    }

    private void secondStepInfiniteItem()
    {
        foreach (var key in infiniteKeys.Where(key => getItemNum(key) > 0))
        {
            var left = getItemNum(key) - Now;
            if (left < 0)
                setItemNum(key, 0, PCR.SYS);
            else
                Bus.DispachEvent(GAME.INFINITE_ITEM_COUNTDOWN,
                    new EVTIncreaseTime { key = key.ToString(), leftTime = left });
        }
    }
}
