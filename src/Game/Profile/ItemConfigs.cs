using PROP_KEY = LanternTiles.Player.PROP_KEY;

namespace LanternTiles;

/// <summary>"exchange.json.txt": the coin prices of items; id 10000 refills all hearts.</summary>
public class ExchangeConfig
{
    public ExchangeUnit[] data = [];

    /// <summary>The price of an item, 0 when it has none. The subscription makes it cheaper where a discount counts.</summary>
    public int getExchangeCoin(int propId, bool isDiscount)
    {
        var coin = data.FirstOrDefault(unit => unit.id == propId)?.coin ?? 0;
        return isDiscount && Game.getInstance()?.player is { isVip: true }
            ? (int)(coin * Player.VIP_DISCOUNT)
            : coin;
    }
}

public class ExchangeUnit
{
    /// <summary>The number of a Player.PROP_KEY.</summary>
    public int id;
    public int coin;
}

/// <summary>"pregame.json.txt": when items unlock, and what a locked one says.</summary>
public class PregameConfig : IInitable
{
    public PregameConfigUnit[] units = [];
    public PregameConfigTipsUnit defaultTipsUnit = new();
    public PregameConfigTipsUnit[] tipsUnits = [];
    public PregameRemind remind = new();

    public Dictionary<PROP_KEY, PregameConfigUnit> dicUnits { get; } = [];
    public Dictionary<PROP_KEY, PregameConfigTipsUnit> dicTipsUnits { get; } = [];

    public void init()
    {
        foreach (var unit in units)
            dicUnits[unit.PropKey] = unit;
        foreach (var unit in tipsUnits)
            dicTipsUnits[unit.PropKey] = unit;
    }
}

/// <summary>The mission at which an item unlocks.</summary>
public class PregameConfigUnit : UnlockLevelCondition
{
    public PROP_KEY PropKey;
}

public class PregameConfigTipsUnit
{
    public PROP_KEY PropKey;
    public string TipsKey = "";

    /// <summary>The level of the unlock follows the text.</summary>
    public bool HasLevel;
}

/// <summary>When the pre-game screen reminds of items: after so many fails, from a level on, so often a day.</summary>
public class PregameRemind
{
    public int failTimes;
    public int unlockLevel;
    public int maxPopTimes;
}

/// <summary>The items that were unlocked in play.</summary>
public class ItemUnlockInfo : IInitable
{
    public ItemUnlockUnit[] units = [];

    public OrderedDictionary<PROP_KEY, ItemUnlockUnit> dicUnits { get; } = [];

    public void init()
    {
        dicUnits.Clear();
        foreach (var unit in units)
            dicUnits[unit.PropKey] = unit;
    }
}

public class ItemUnlockUnit : PregameConfigUnit;

/// <summary>How often each pair of dessert time was played.</summary>
public class DTInfo : IInitable
{
    public const int PAIR_NUM = 2;

    public int[] pairTimes = [];

    public void init()
    {
        if (pairTimes.Length < PAIR_NUM)
            Array.Resize(ref pairTimes, PAIR_NUM);
    }

    /// <param name="pairNum">The pair, from 1.</param>
    public int getPairTimes(int pairNum) => IsPair(pairNum) ? pairTimes[pairNum - 1] : 0;

    public void setPairTimes(int pairNum, int times)
    {
        if (IsPair(pairNum))
            pairTimes[pairNum - 1] = times;
    }

    public void addPairTimes(int pairNum, int delta) => setPairTimes(pairNum, getPairTimes(pairNum) + delta);

    public bool isValiadIndex(int idx) => idx >= 0 && idx < pairTimes.Length;

    private bool IsPair(int pairNum)
    {
        if (isValiadIndex(pairNum - 1))
            return true;
        Log.Error($"invalid dt: {pairNum}");
        return false;
    }
}

/// <summary>The player's counters of the second dessert time.</summary>
public class DT2Info
{
    public int PlayTimes, FailTimes;
}
