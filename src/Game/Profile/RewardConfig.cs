namespace LanternTiles;

/// <summary>A mission from which on something is open.</summary>
public class UnlockLevelCondition
{
    public int ChapterID;

    /// <summary>The mission within the chapter.</summary>
    public int LevelID;

    public bool IsReached(int chapter, int mission) =>
        chapter > ChapterID || chapter == ChapterID && mission >= LevelID;
}

/// <summary>"reward.json.txt": the boxes offered after a won level.</summary>
public class RewardConfig
{
    public UnlockLevelCondition dustCondition = new();

    /// <summary>By rising difficulty.</summary>
    public RewardConfigUnit[] hardReward = [];

    /// <summary>By progress.</summary>
    public RewardConfigUnit[] data = [];

    public RewardUnit? getRewardUnit(int chapter, int mission, int boxId) =>
        data.LastOrDefault(unit => unit.condition.IsReached(chapter, mission))?.getRewardUnit(boxId);

    public RewardUnit? getRewardUnit(int chapter, int mission, int boxId, int diffLevel) =>
        hardReward.LastOrDefault(unit => diffLevel >= unit.difficultLevel) is { } hard
            ? hard.getRewardUnit(boxId)
            : getRewardUnit(chapter, mission, boxId);
}

public class RewardConfigUnit
{
    public int difficultLevel;
    public UnlockLevelCondition condition = new();
    public RewardUnit[] data = [];

    public RewardUnit? getRewardUnit(int boxId) => data.FirstOrDefault(unit => unit.id == boxId);
}

/// <summary>One box: its price, and what may be in it.</summary>
public class RewardUnit
{
    public int id;
    public int cost_coin;
    public RewardChanceUnit reward = new();
    public RewardChanceUnit first_reward = new();
}

public class RewardChanceUnit
{
    public int coin_min, coin_max;
    public int item_coin_min, item_coin_max;
    public int dust_min, dust_max;

    /// <summary>Items and their weights, such as "201-202" and "30-70".</summary>
    public string item_info = "";
    public string chance = "";

    /// <summary>Item to weight.</summary>
    public OrderedDictionary<int, int> getRewardChangeInfo()
    {
        var weights = new OrderedDictionary<int, int>();
        foreach (var (item, weight) in Util.parseInts(item_info, '-').Zip(Util.parseInts(chance, '-')))
            weights[item] = weight;
        return weights;
    }
}

/// <summary>"reward_item.json.txt": fixed bundles of up to two items.</summary>
public class RewardItemConfig
{
    public RewardItemUnit[] data = [];

    public RewardItemUnit? getRewardItemUnit(int id) => data.FirstOrDefault(unit => unit.id == id);

    /// <summary>What a box holds this time: perhaps items, with them fewer coins, and dust once the player knows it.</summary>
    public OrderedDictionary<int, int> draw(RewardChanceUnit chance, bool hasDust)
    {
        var items = getRewardItemUnit(drawBundle(chance))?.getItemInfo() ?? [];
        var coins = items.Count > 0 ? Util.RandomOf(chance.item_coin_min, chance.item_coin_max) : Util.RandomOf(chance.coin_min, chance.coin_max);
        var dust = hasDust ? Util.RandomOf(chance.dust_min, chance.dust_max) : 0;
        if (coins > 0)
            items[(int)Player.PROP_KEY.K_COIN] = coins;
        if (dust > 0)
            items[(int)Player.PROP_KEY.K_MAGIC_DUST] = dust;
        return items;
    }

    /// <summary>The number of a bundle, 0 without weights.</summary>
    private static int drawBundle(RewardChanceUnit chance)
    {
        int[] bundles = Util.parseInts(chance.item_info, '-'), weights = Util.parseInts(chance.chance, '-');
        if (bundles.Length == 0 || weights.Sum() <= 0)
            return 0;
        var index = Util.RandomIndex(weights);
        return bundles[index < bundles.Length ? index : 0];
    }
}

public class RewardItemUnit
{
    public int id;

    /// <summary>An item of −1 is none.</summary>
    public int item1, num1, item2, num2;

    /// <summary>Item to count.</summary>
    public OrderedDictionary<int, int> getItemInfo()
    {
        var items = new OrderedDictionary<int, int>();
        if (item1 != -1 && num1 != 0)
            items[item1] = num1;
        if (item2 != -1 && num2 != 0)
            items[item2] = num2;
        return items;
    }
}
