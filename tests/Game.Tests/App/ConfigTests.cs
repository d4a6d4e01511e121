using static LanternTiles.FirebaseManager;

namespace LanternTiles.Tests;

public sealed class ConfigTests : GameTest
{
    private readonly Game game = new();

    public ConfigTests()
    {
        GameStart.makeServices();
        GameStart.openContent();
    }

    [Fact]
    public void The_shipped_files_are_complete_and_fit_together()
    {
        OpenShipped();
        var missing = new List<string>();
        EventManager.GetInstance().AddEventListener<EVTLogEvent>(EventConfig.GAME.LOG_EVENT, this, log => missing.Add(log!.eventName));
        game.parseConfig();
        Assert.Empty(missing);
        Assert.Empty(Host.Errors);

        Assert.Equal(Enumerable.Range(1, game.missionConfig.units.Length), game.missionConfig.units.Select(level => int.Parse(level.LevelID)));
        Assert.All(game.missionConfig.units, level => Assert.NotNull(game.mission.parseMission(int.Parse(level.MapID))));
        Assert.All(game.missionConfig.dicUnits.Keys, chapter => Assert.NotNull(game.chapterConfig.getDataById(chapter)));

        var boxes = game.rewardConfig.data.Concat(game.rewardConfig.hardReward).SelectMany(unit => unit.data)
            .Concat(game.taskConfig.rewards_difficulty.Select(row => row.reward))
            .SelectMany(box => new[] { box.reward, box.first_reward });
        Assert.All(boxes, box =>
        {
            Assert.Equal(box.item_info.Split('-').Length, box.chance.Split('-').Length);
            Assert.All(box.getRewardChangeInfo().Keys, bundle => Assert.NotNull(game.rewardItemConfig.getRewardItemUnit(bundle)));
        });

        var items = game.rewardItemConfig.data.SelectMany(unit => unit.getItemInfo().Keys)
            .Concat(game.signConfig.dic.Values.SelectMany(rewards => rewards.Keys))
            .Concat(game.fountainConfig.data.SelectMany(chapter => chapter.missions).SelectMany(m => m.Rewards).Select(r => r.propId))
            .Concat(game.turnplateConfig.normal.rewards.Select(reward => reward.itemId));
        Assert.All(items, item => Assert.True(Enum.IsDefined((Player.PROP_KEY)item), $"item {item}"));
    }

    [Fact]
    public void A_box_for_coins_never_holds_coins_alone_and_is_worth_its_price()
    {
        OpenShipped();
        game.parseConfig();
        var sold = game.rewardConfig.data.Concat(game.rewardConfig.hardReward).SelectMany(unit => unit.data).Where(box => box.cost_coin > 0);
        Assert.All(sold.SelectMany(box => new[] { (box.cost_coin, box.reward), (box.cost_coin, box.first_reward) }), box =>
        {
            var (price, content) = box;
            var weights = content.getRewardChangeInfo();
            var bundles = weights.Keys.ToDictionary(id => id, id => game.rewardItemConfig.getRewardItemUnit(id)!.getItemInfo());
            Assert.All(bundles.Values, Assert.NotEmpty);
            var worth = weights.Sum(pair => pair.Value * bundles[pair.Key].Sum(item => item.Value * game.exchangeConfig.getExchangeCoin(item.Key, false)));
            Assert.InRange(worth / weights.Values.Sum() + content.item_coin_min, price, 2 * price);
        });
    }

    private void OpenShipped()
    {
        PlayAsShipped();
        GameStart.openContent();
    }

    private static InGameConfig InGameFile => Json.Read<InGameConfig>(Game.ReadConfig("Assets/Update/Data/config/ingame.json.txt")!);

    [Fact]
    public void Remote_values_replace_a_file_or_are_laid_over_it()
    {
        SetRemote(REMOTE_CONFIG_KEY.RewardConfigNew, """{"data":[{"data":[{"id":9}]}]}""");
        SetRemote(REMOTE_CONFIG_KEY.NewIngameConfig, """{"MaxPrebuildNum":7}""");
        SetRemote(REMOTE_CONFIG_KEY.InterstitialConfig, """{"enable":true}""");
        game.parseConfig();

        Assert.Equal(9, Assert.Single(game.rewardConfig.data).data[0].id);
        Assert.Empty(game.rewardConfig.hardReward);
        Assert.Equal((7, InGameFile.MaxGenerateShuffleTimes), (game.inGameConfig.MaxPrebuildNum, game.inGameConfig.MaxGenerateShuffleTimes));
        Assert.Equal((true, 0), (game.interstitialConfig.enable, game.interstitialConfig.unlockLevel));
    }

    [Fact]
    public void A_broken_remote_value_costs_only_itself()
    {
        SetRemote(REMOTE_CONFIG_KEY.RewardConfigNew, "{");
        SetRemote(REMOTE_CONFIG_KEY.NewIngameConfig, """{"MaxPrebuildNum":7,"FailLayoutUnits":3}""");
        SetRemote(REMOTE_CONFIG_KEY.PurchaseTypeNew, "[]");
        SetRemote(REMOTE_CONFIG_KEY.NewTimeLimitBundle2, """{"data":[{"product":"lamplighter_bag","minutes":10}]}"""); // which only the scripts read
        var isFinished = false;
        game.parseConfig(() => isFinished = true);

        Assert.True(isFinished);
        Assert.Equal(4, Host.Errors.Count());
        Assert.NotEmpty(game.rewardConfig.data);
        Assert.Contains("fails", game.timeLimitBundleStr);
        Assert.Equal((InGameFile.MaxPrebuildNum, InGameFile.MaxGenerateShuffleTimes), (game.inGameConfig.MaxPrebuildNum, game.inGameConfig.MaxGenerateShuffleTimes));
        Assert.Equal((5, 10), (game.purchaseTypeConfig.data.Length, game.dynamicTileSetConfig.AutoDownloadLevel));
    }

    [Fact]
    public void Without_a_remote_start_the_streak_event_is_closed()
    {
        game.parseConfig();
        Assert.False(game.streakConfig.timingInfo.isOpen);
        Assert.Equal(3, game.streakConfig.rewards.Length);
    }

    [Fact]
    public void A_missing_level_is_remembered_as_missing()
    {
        Assert.Null(game.mission.parseMission(99999));
        Assert.Same(game.mission.parseMission(1), game.mission.parseMission(1));
    }
}
