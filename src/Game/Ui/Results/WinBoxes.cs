using static LanternTiles.EventConfig;
using static LanternTiles.Player;

namespace LanternTiles;

/// <summary>What the boxes after a won level hold. The free one is the player's, also when he closes the window before he has opened it.</summary>
/// <param name="isFirstWin">The level had never been won.</param>
/// <param name="difficulty">A <see cref="GameConfig.DifficultLevel"/>.</param>
public sealed class WinBoxes(LevelInfo levelInfo, bool isFirstWin, int difficulty)
{
    /// <summary>The price of a box that the configuration doesn't know.</summary>
    private const int DefaultPrice = 30;

    private static Game game => Game.getInstance();
    private static Player player => game.player;
    private static EventManager Bus => EventManager.GetInstance();

    private bool IsAdventure => levelInfo.LevelType == LevelType.Adventure;
    public bool IsStage => levelInfo.LevelType == LevelType.Stage;

    /// <summary>The level that decides about the rewards. Modes without rewards of their own go by the player's progress.</summary>
    public (int Chapter, int Mission) RewardLevel => levelInfo.LevelType == LevelType.Normal
        ? (levelInfo.Normal.Chapter, levelInfo.Normal.Mission)
        : (player.getMaxChapter(), player.getMaxMission(player.getMaxChapter()));

    public int GetPrice(int boxId) => IsAdventure
        ? game.adventureConfig.Overall.BoxCost.ElementAtOrDefault(boxId)
        : FindUnit(boxId)?.cost_coin ?? (boxId == 0 ? 0 : DefaultPrice);

    public string GetReason(int boxId) => (IsAdventure ? PCR.ADVENTURE_WINBOX : IsStage ? PCR.STAGE_WINBOX : PCR.WINBOX) + boxId;

    /// <summary>Gives the player what is in a box, and tells of it.</summary>
    /// <param name="opened">How many are open already.</param>
    public OrderedDictionary<int, int> Open(int boxId, int opened)
    {
        var unit = IsAdventure ? null : GetReward(boxId, opened);
        var items = unit is null ? DrawAdventure(boxId)
            : IsStage ? DrawCoins(unit.reward)
            : game.rewardItemConfig.draw(isFirstWin ? unit.first_reward : unit.reward, IsDustUnlocked);
        foreach (var (key, count) in items)
            player.addItemNum((PROP_KEY)key, count, GetReason(boxId));
        if (opened == 0)
            player.noteFreeBox();
        if (!IsStage)
            Report(boxId, unit?.cost_coin ?? GetPrice(boxId), items);
        return items;
    }

    private RewardUnit? FindUnit(int boxId)
    {
        if (!IsStage)
            return game.rewardConfig.getRewardUnit(RewardLevel.Chapter, RewardLevel.Mission, boxId);
        return game.stageConfig?.rewardConfig.GetUnit(boxId) is { } unit
            ? new RewardUnit { id = boxId, cost_coin = unit.cost_coin, reward = unit, first_reward = unit }
            : null;
    }

    /// <summary>What a box holds, by the difficulty of the level. One that the configuration lacks is like the free one.</summary>
    private RewardUnit GetReward(int boxId, int opened)
    {
        var (chapter, mission) = RewardLevel;
        var unit = levelInfo.LevelType == LevelType.Normal
            ? game.rewardConfig.getRewardUnit(chapter, mission, boxId, difficulty)
            : FindUnit(boxId);
        return unit ?? game.rewardConfig.getRewardUnit(chapter, mission, IsStage ? opened : 0) ?? new RewardUnit();
    }

    private static OrderedDictionary<int, int> DrawCoins(RewardChanceUnit chance) =>
        Util.RandomOf(chance.coin_min, chance.coin_max) is > 0 and var coins ? new() { [(int)PROP_KEY.K_COIN] = coins } : [];

    private bool IsDustUnlocked => levelInfo.LevelType == LevelType.Normal
        && game.rewardConfig.dustCondition.IsReached(levelInfo.Normal.Chapter, levelInfo.Normal.Mission);

    /// <summary>Pieces of the dungeon's tile set, or coins when it is complete, and sometimes more.</summary>
    private OrderedDictionary<int, int> DrawAdventure(int boxId)
    {
        if (game.adventureConfig.GetDungeonUnit(levelInfo.Adventure.ID) is not { } dungeon
            || game.adventureConfig.GetRewardUnit(dungeon.rewards.ElementAtOrDefault(boxId)) is not { } unit)
            return [];
        var choice = Math.Max(Util.RandomIndex(unit.RewardChance), 0);
        var items = game.rewardItemConfig.getRewardItemUnit(unit.ExtraItem.ElementAtOrDefault(choice))?.getItemInfo() ?? [];
        var tiles = unit.TileNum.ElementAtOrDefault(choice);
        if (tiles <= 0 || !TryGetTileKey(dungeon.TileSets, out var key))
            return items;
        if (game.tilesetConfig.GetUnit(dungeon.TileSets) is { } set && player.tilesetInfo.GetInfo(dungeon.TileSets).Num >= set.number)
            (key, tiles) = (PROP_KEY.K_COIN, Util.RandomOf(unit.MinCoin, unit.MaxCoin));
        if (tiles > 0)
            items[(int)key] = items.GetValueOrDefault((int)key) + tiles;
        return items;
    }

    private void Report(int boxId, int cost, OrderedDictionary<int, int> items)
    {
        var gain = new EVTGainWinBox { levelInfo = levelInfo, index = boxId, cost = cost, items = items };
        if (levelInfo.LevelType == LevelType.Normal)
            LevelExit.SettlePiggyGain(levelInfo.Normal, items.GetValueOrDefault((int)PROP_KEY.K_COIN) * (int)game.piggyConfig.gainFactor);
        if (!IsAdventure)
            (gain.chapter, gain.mission) = RewardLevel;
        Bus.DispachEvent(GAME.GAIN_WIN_BOX, gain);
    }
}
