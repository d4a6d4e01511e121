/*
 * Holds the shipped configuration files against each other and against the code that uses them.
 * The FindFaults overloads return sentences instead of asserting, so one run names all the faults
 * they find, with their file. Boxes and Gifts flatten the different files into one shape, so a
 * rule is written once for the lot. The first test checks that references and counts fit, the
 * second that a box sold for coins is worth its price.
 */
using System.Text.Json.Nodes;

namespace LanternTiles.Tests;

/// <summary>What designers change has to fit together. What doesn't is told in words, with its file.</summary>
public sealed class ShippedConfigTests : GameTest
{
    /// <summary>
    /// The property has the name of its type, so Game.x below can mean an instance member as well
    /// as a static one.
    /// </summary>
    private static Game Game => Game.getInstance();

    public ShippedConfigTests()
    {
        PlayAsShipped();
        StartMap();
    }

    [Fact]
    public void The_shipped_files_are_complete_and_fit_together()
    {
        var missing = new List<string>();
        // Parsing reports what it can't find as a log event. The listener has to be in place
        // before parseConfig runs again, or those reports would be missed.
        EventManager.GetInstance().AddEventListener<EVTLogEvent>(EventConfig.GAME.LOG_EVENT, this, log => missing.Add(log!.eventName));
        Game.parseConfig(); // the map was started without some of it
        Assert.Empty(missing);
        Assert.Empty(Host.Errors);
        Assert.Empty(FindFaults());
    }

    /// <summary>
    /// Each entry lists what breaks one rule, so an empty result means that the files fit. A gift
    /// of endless hearts with a count of 90, for example, is a fault, as 90 % 60 leaves 30 seconds.
    /// A new rule is one more entry, with the name of the file to correct in its sentence.
    /// </summary>
    private static IEnumerable<string> FindFaults() =>
    [
        .. Game.missionConfig.dicUnits.Keys.Where(chapter => Game.chapterConfig.getDataById(chapter) is null)
            .Select(chapter => $"chapter.json.txt lacks chapter {chapter}"),
        .. Boxes.SelectMany(box => FindFaults(box.Content).Select(fault => $"{box.Place}: {fault}")),
        .. Gifts.Where(gift => Game.getRewardItemSprite(gift.Item) is null).Select(gift => $"{gift.File}: no picture is known of item {gift.Item}"),
        .. Gifts.Where(gift => gift.Item == (int)Player.PROP_KEY.K_INFINITE_HEART && gift.Count % 60 != 0)
            .Select(gift => $"{gift.File}: hearts last whole minutes, not {gift.Count} seconds"),
        .. Game.pregameConfig.tipsUnits.Select(unit => unit.PropKey).Append(Player.PROP_KEY.K_HEART)
            .Where(item => Game.exchangeConfig.getExchangeCoin((int)item, false) <= 0).Select(item => $"exchange.json.txt: item {(int)item} has no price"),
        .. Game.signConfig.dic.Keys.SequenceEqual(Enumerable.Range(1, 7)) ? (string[])[] : ["SignConfig.json.txt: the days are 1 to 7"],
        .. new[] { Game.turnplateConfig.normal, Game.turnplateConfig.special }.Where(wheel => wheel.rewards.Length != 8)
            .Select(wheel => $"turnplate.json.txt: {wheel.rewards.Length} rewards for the 8 fields of the wheel"),
        .. Game.fountainConfig.data.SelectMany(chapter => chapter.missions, (chapter, gift) => (chapter.chapterId, gift.missionId))
            .Where(place => Game.missionConfig.tryGetMissionUnit(place.chapterId, place.missionId) is null)
            .Select(place => $"fountain_reward.json.txt: chapter {place.chapterId} has no level {place.missionId}"),
        .. Game.taskConfig.tasks.SelectMany(task => FindFaults(task).Select(fault => $"task.json.txt, task {task.id}: {fault}")),
        .. Game.productConfig.data.Where(product => product.page == "coins").Select(product => $"ui/{product.id.Replace('_', '-')}")
            .Where(picture => !Assets.Has<Picture>(picture)).Select(picture => $"products.json.txt: the coins on sale have no picture {picture}"),
        .. JsonNode.Parse(Game.timeLimitBundleStr)!["data"]!.AsArray().Select(offer => (string)offer!["product"]!)
            .Where(id => !Array.Exists(Game.productConfig.data, product => product.id == id)).Select(id => $"time_limit_bundle.json.txt: there is no product {id}"),
    ];

    /// <summary>
    /// Checks both contents of a box, the usual one and first_reward.
    /// </summary>
    private static IEnumerable<string> FindFaults(RewardUnit box)
    {
        foreach (var content in (RewardChanceUnit[])[box.reward, box.first_reward])
        {
            // The two strings are parallel lists, matched by position: "1-2-3" with "50-50" has
            // three ids but two weights.
            if (content.item_info.Split('-').Length != content.chance.Split('-').Length)
                yield return $"item_info \"{content.item_info}\" and chance \"{content.chance}\" differ in length";
            // The keys are ids of bundles and have to exist in reward_item.json.txt.
            foreach (var bundle in content.getRewardChangeInfo().Keys.Where(bundle => Game.rewardItemConfig.getRewardItemUnit(bundle) is null))
                yield return $"reward_item.json.txt has no id {bundle}";
        }
    }

    private static IEnumerable<string> FindFaults(TaskUnit task)
    {
        // A task's progress is counted by code for its TaskType, so an id outside that enum could
        // never be fulfilled.
        if (!Enum.IsDefined((TaskType)task.id))
            yield return "no code counts for it (TaskType)";
        // difficultyId is an index into rewards_difficulty: with three rows, 3 is already too
        // high.
        foreach (var target in task.taskinfos.Where(target => target.difficultyId >= Game.taskConfig.rewards_difficulty.Length))
            yield return $"rewards_difficulty has no id {target.difficultyId}";
    }

    /// <summary>
    /// Boxes come from normal and hard levels and from the difficulties of tasks. Place says where
    /// to look in the file and is put before each fault.
    /// </summary>
    private static IEnumerable<(string Place, RewardUnit Content)> Boxes =>
    [
        .. from unit in Game.rewardConfig.data.Concat(Game.rewardConfig.hardReward)
           from box in unit.data
           select ($"reward.json.txt, difficultLevel {unit.difficultLevel}, ChapterID {unit.condition.ChapterID}, box {box.id}", box),
        .. Game.taskConfig.rewards_difficulty.Select(row => ($"task.json.txt, difficulty {row.difficulty}", row.reward)),
    ];

    /// <summary>
    /// Brings gifts of five files to item and count, whatever their fields are called there. A new
    /// file that gives items has to be added here to be checked for pictures and whole minutes.
    /// </summary>
    private static IEnumerable<(string File, int Item, int Count)> Gifts =>
    [
        .. Game.rewardItemConfig.data.SelectMany(unit => unit.getItemInfo()).Select(gift => ("reward_item.json.txt", gift.Key, gift.Value)),
        .. Game.signConfig.dic.Values.SelectMany(rewards => rewards).Select(gift => ("SignConfig.json.txt", gift.Key, gift.Value)),
        .. Game.fountainConfig.data.SelectMany(chapter => chapter.missions).SelectMany(m => m.Rewards).Select(gift => ("fountain_reward.json.txt", gift.propId, gift.value)),
        .. Game.turnplateConfig.normal.rewards.Concat(Game.turnplateConfig.special.rewards).Select(gift => ("turnplate.json.txt", gift.itemId, gift.rewardNum)),
        .. Game.productConfig.data.SelectMany(product => product.gives).Select(gift => PropValue.Parse(gift, '|')).Select(gift => ("products.json.txt", gift.propId, gift.value)),
    ];

    [Fact]
    public void A_box_for_coins_never_holds_coins_alone_and_is_worth_its_price()
    {
        // Boxes without a price are left out, as there is nothing to compare their worth with.
        var faults =
            from box in Boxes
            where box.Content.cost_coin > 0
            from content in (RewardChanceUnit[])[box.Content.reward, box.Content.first_reward]
            from fault in FindFaults(content, box.Content.cost_coin)
            select $"{box.Place}: {fault}";
        // Both contents of a box can yield the same sentence, which is then told once.
        Assert.Empty(faults.Distinct());
    }

    private static IEnumerable<string> FindFaults(RewardChanceUnit content, int price)
    {
        var weights = content.getRewardChangeInfo();
        // An id that reward_item.json.txt lacks counts as an empty bundle and so ends in the fault
        // below.
        var bundles = weights.Keys.ToDictionary(id => id, id => Game.rewardItemConfig.getRewardItemUnit(id)?.getItemInfo() ?? []);
        // A single bundle without items is enough, for if it is drawn the player gets back nothing
        // but coins.
        if (bundles.Values.Any(items => items.Count == 0))
            yield return "it can hold coins alone";
        // The average worth of a draw: each bundle's price in coins, times its weight. With
        // weights 1 and 3 and bundles worth 100 and 20, this is 160, and 160 / 4 = 40.
        var items = weights.Sum(pair => pair.Value * bundles[pair.Key].Sum(item => item.Value * Game.exchangeConfig.getExchangeCoin(item.Key, false)));
        // The coins in the box are counted at their minimum. With 10 of them the example is worth
        // 50.
        var worth = items / weights.Values.Sum() + content.item_coin_min;
        // Both limits are allowed: a worth of 50 suits prices from 25 to 50, while at 24 it is
        // above the double, 48.
        if (worth < price || worth > 2 * price)
            yield return $"it costs {price} coins and is worth {worth}, which should be {price} to {2 * price} (exchange.json.txt)";
    }
}
