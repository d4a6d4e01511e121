using static LanternTiles.Player.PROP_KEY;

namespace LanternTiles;

// Items that expire lie in one stack for each booster.
public partial class Player
{
    /// <summary>Where items go that are added under a key, and how long they last, in seconds.</summary>
    public readonly record struct TimeLimitBoosterConfig(PROP_KEY boosterID, long duration);

    // The item with the key of its stack.
    private static readonly OrderedDictionary<PROP_KEY, PROP_KEY> dictTimeItem = new()
    {
        [K_TABLET_HAMMER] = K_TIME_TABLET_HAMMER,
        [K_TABLET_DASH] = K_TIME_TABLET_DASH,
        [K_TABLET_TIPS] = K_TIME_TABLET_TIPS,
        [K_TABLET_WAND] = K_TIME_TABLET_WAND,
        [K_TABLET_TIMER] = K_TIME_TABLET_TIMER,
        [K_TABLET_DESSERT] = K_TIME_TABLET_DESSERT,
        [K_ITEM_HAMMER] = K_TIME_HAMMER,
        [K_ITEM_SHUFFLE] = K_TIME_SHUFFLE,
        [K_ITEM_TIP] = K_TIME_TIP,
        [K_ITEM_TORCH] = K_TIME_TORCH,
        [K_ITEM_TIMER] = K_TIME_TIMER,
    };

    private readonly Dictionary<PROP_KEY, TimeLimitBoosterInfo> dictTimeItemInfos = [];

    public static bool isTimeLimitItem(PROP_KEY key) => dictTimeItem.ContainsValue(key);

    /// <summary>The key of an item's stack, 0 when it never expires.</summary>
    public static PROP_KEY getTimeLimitItemKey(PROP_KEY src) => dictTimeItem.GetValueOrDefault(src);

    public static PROP_KEY getTimeLimitItemOriginKey(PROP_KEY timeKey) =>
        dictTimeItem.FirstOrDefault(item => item.Value == timeKey).Key;

    /// <summary>
    /// Under the stack's own key items last a day, under the key that is 10 higher (K_TIME_L_...) two. All 0 for other keys.
    /// </summary>
    public static TimeLimitBoosterConfig GetTimeLimitBoosterConfig(PROP_KEY key) => key switch
    {
        _ when isTimeLimitItem(key) => new(key, TimeLimitBoosterInfo.DefaultTime),
        _ when isTimeLimitItem(key - 10) => new(key - 10, TimeLimitBoosterInfo.LongTime),
        _ => default,
    };

    private void addTimeItem(PROP_KEY key, int num, string reason)
    {
        if (num < 0)
            Util.LogF(LogLevel.Warning, "addTimeItem invalid num: {0}, {1}", key, num);
        if (num <= 0)
            return;
        var (stackKey, duration) = GetTimeLimitBoosterConfig(key);
        stackTimeItem(stackKey, Now + duration, num, reason);
    }

    private void stackTimeItem(PROP_KEY stackKey, long expireAt, int num, string reason)
    {
        if (!dictTimeItemInfos.TryGetValue(stackKey, out var stack))
        {
            Util.LogF("addTimeItem uninited: {0}, {1}", stackKey, reason);
            return;
        }
        stack.Add(expireAt, num);
        saveJsonInfo(stackKey, stack);
        SendPropChange(stackKey, num, stack.Count, reason);
    }

    /// <summary>Takes one of the items that expire first.</summary>
    private void useTimeItem(PROP_KEY stackKey, string reason)
    {
        var stack = dictTimeItemInfos[stackKey];
        stack.Remove(stack.GetNextExpire(), 1);
        saveJsonInfo(stackKey, stack);
        SendPropChange(stackKey, -1, stack.Count, reason);
    }

    private void initTimeItem(PROP_KEY stackKey)
    {
        var text = getProp(stackKey, EmptyJsonStr);
        if (!Util.isValidJson(text))
        {
            Util.LogF(LogLevel.Error, "invalid timelimit item: {0}, {1}", stackKey, text);
            Store.Delete(stackKey.ToString());
        }
        dictTimeItemInfos[stackKey] = initJsonInfo<TimeLimitBoosterInfo>(stackKey);
        if (!Store.Has(stackKey.ToString()))
            Store.Set(stackKey.ToString(), EmptyJsonStr);
    }

    /// <summary>Drops what has expired. The stored stacks follow with their next change.</summary>
    private void updateTimeLimitItem()
    {
        foreach (var stack in dictTimeItemInfos.Values)
            stack.RemoveExpired(Now);
    }

    /// <summary>The items of one booster that expire.</summary>
    public class TimeLimitBoosterInfo : IInitable
    {
        public const long DefaultTime = Util.SECONDS_PER_DAY, LongTime = 2 * Util.SECONDS_PER_DAY;

        /// <summary>The one that expires first is the last.</summary>
        public List<ItemInfo> expireTimes = [];

        public int Count => expireTimes.Sum(item => item.count);

        public void init() => expireTimes.Sort((a, b) => b.expireTime.CompareTo(a.expireTime));

        public void Add(long expireAt, int count)
        {
            if (count <= 0)
                return;
            if (expireTimes.Find(item => item.expireTime == expireAt) is { } same)
                same.count += count;
            else
                expireTimes.Add(new ItemInfo { expireTime = expireAt, count = count });
            init();
        }

        public bool Remove(long expireAt, int count)
        {
            if (count <= 0 || expireTimes.Find(item => item.expireTime == expireAt) is not { } item)
                return false;
            item.count -= count;
            if (item.count <= 0)
                expireTimes.Remove(item);
            return true;
        }

        public void RemoveExpired(long now) => expireTimes.RemoveAll(item => item.expireTime <= now);

        /// <summary>−1 when there is none.</summary>
        public long GetNextExpire() => expireTimes.Count > 0 ? expireTimes[^1].expireTime : -1;

        public class ItemInfo
        {
            public long expireTime;
            public int count;
        }
    }
}
