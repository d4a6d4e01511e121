namespace LanternTiles;

// A booster can come from several stocks: free for a time, for one level only, expiring, and plain.
public partial class Player
{
    public enum BoosterType
    {
        Normal,
        LevelOnly,
        TimeLimit,
    }

    /// <summary>The booster that an item key stands for, and its kind of stock.</summary>
    public static bool TryGetBoosterKey(PROP_KEY itemKey, out PROP_KEY boosterKey, out BoosterType boosterType)
    {
        (boosterKey, boosterType) = itemKey switch
        {
            _ when isLevelOnlyItem(itemKey) => (getLevelOnlyItemOriginKey(itemKey), BoosterType.LevelOnly),
            _ when isTimeLimitItem(itemKey) => (getTimeLimitItemOriginKey(itemKey), BoosterType.TimeLimit),
            _ => (itemKey, BoosterType.Normal),
        };
        return true;
    }

    /// <summary>The stocks of a booster, in a given summary or in a new one.</summary>
    /// <param name="forceReset">The given summary changes to this booster; otherwise it keeps its own.</param>
    public BoosterInfo GetBoosterInfo(PROP_KEY key, BoosterInfo? info = null, bool forceReset = false)
    {
        info ??= new BoosterInfo(this, key);
        if (forceReset)
            info.key = key;
        info.RefreshAll();
        return info;
    }

    /// <summary>
    /// Takes one booster from the stock that is to be used first, and gives the key of that stock. 0 when nothing was
    /// taken: it is free for now, or there is none left.
    /// </summary>
    public PROP_KEY useBooster(PROP_KEY key, BoosterInfo? info, string reason)
    {
        info = GetBoosterInfo(key, info, forceReset: true); // some may have expired since it was chosen
        if (info.hasInfinite)
            return default;
        if (info.hasLevelOnly)
            return Take(getLevelOnlyItemKey(key));
        if (info.hasTimeLimit)
        {
            useTimeItem(getTimeLimitItemKey(key), reason);
            return getTimeLimitItemKey(key);
        }
        return info.num > 0 ? Take(key) : default;

        PROP_KEY Take(PROP_KEY stock)
        {
            addItemNum(stock, -1, reason);
            return stock;
        }
    }

    // --- Taken along into a level: they are at stake from the first move on

    /// <summary>Takes a booster along. Gives the key of its stock, as <see cref="useBooster"/> does.</summary>
    public PROP_KEY stakeBooster(PROP_KEY key, BoosterInfo info)
    {
        info.RefreshAll();
        var expireTime = info.nextTimeLimitEndTime;
        var stock = useBooster(key, info, PCR.USE_ITEM);
        if (stock != default)
            noteStake(stock, isTimeLimitItem(stock) ? expireTime : 0);
        return stock;
    }

    public void stakeTorch()
    {
        addItemNum(PROP_KEY.K_ITEM_TORCH, -1, PCR.USE_ITEM);
        noteStake(PROP_KEY.K_ITEM_TORCH, 0);
    }

    /// <summary>The player got it for this level. If he leaves before his first move, it goes into the stock.</summary>
    public void stakeGift(PROP_KEY stock) => noteStake(stock, 0);

    private void noteStake(PROP_KEY stock, long expireTime)
    {
        gamingInfo.stakes.Add(new() { stock = stock, expireTime = expireTime });
        saveGaming();
    }

    /// <summary>The player has not made a move: what he took along goes back to where it was.</summary>
    /// <param name="stock">Only what came from there.</param>
    public void returnStakes(PROP_KEY? stock = null)
    {
        var returned = gamingInfo.stakes.FindAll(stake => stock is null || stake.stock == stock);
        if (returned.Count == 0)
            return;
        foreach (var stake in returned)
        {
            if (!isTimeLimitItem(stake.stock))
                addItemNum(stake.stock, 1, PCR.SYS);
            else if (stake.expireTime > Now)
                stackTimeItem(stake.stock, stake.expireTime, 1, PCR.SYS);
        }
        gamingInfo.stakes.RemoveAll(returned.Contains);
        saveGaming();
    }

    /// <summary>What buttons and dialogs show of a booster.</summary>
    public class BoosterInfo(Player player, PROP_KEY key)
    {
        public PROP_KEY key = key;

        public int num { get; private set; }
        public int levelOnlyNum { get; private set; }
        public int timeLimitNum { get; private set; }

        /// <summary>0 when it is not free.</summary>
        public long infiniteEndTime { get; private set; }

        /// <summary>When the next ones expire, 0 or less when none do.</summary>
        public long nextTimeLimitEndTime { get; private set; }

        public bool hasInfinite => infiniteEndTime > 0;
        public bool hasTimeLimit => nextTimeLimitEndTime > 0;
        public bool hasLevelOnly => levelOnlyNum > 0;
        public int displayNum => hasLevelOnly ? levelOnlyNum : num + timeLimitNum;

        public bool IsTimeLimitExpired(long now) => nextTimeLimitEndTime <= now;

        public void RefreshAll()
        {
            num = player.getItemNum(key);
            levelOnlyNum = player.getLevelOnlyItemNum(key);
            infiniteEndTime = player.getItemNum(player.getInfinitePropKey(key));

            var stack = player.dictTimeItemInfos.GetValueOrDefault(getTimeLimitItemKey(key));
            stack?.RemoveExpired(Now);
            timeLimitNum = stack?.Count ?? 0;
            nextTimeLimitEndTime = stack?.GetNextExpire() ?? 0;
        }
    }
}
