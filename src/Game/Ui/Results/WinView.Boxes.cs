using static LanternTiles.EventConfig;
using static LanternTiles.Player;

namespace LanternTiles;

// The boxes after a won level. The first one is free, whichever the player takes; the others cost coins or a video.
public partial class WinView
{
    /// <summary>The price of a box that the configuration doesn't know.</summary>
    private const int DefaultPrice = 30;

    /// <summary>Seconds in which the prices have come up and can be read.</summary>
    private const float PriceReadTime = 0.7f;

    /// <summary>Unrolls for the boxes.</summary>
    public Node goPanel = null!;
    public List<BoxFrame> lstBoxFrame = [];

    /// <summary>Asks the player to choose a box; to open another one.</summary>
    public Node selectGiftImg = null!, goAnother = null!;

    /// <summary>Flies out of a box.</summary>
    public Template rewardIcon = null!;

    /// <summary>The box that each frame holds.</summary>
    private BoxData[] boxDatas = [];

    /// <summary>The boxes behind the first one have been dealt to their frames.</summary>
    private bool hasInitedBoxData;
    private readonly List<int> openBoxIdList = [];

    /// <summary>Before that a tap on another box is a hasty one, which must not cost anything.</summary>
    private double sellsFrom;

    private static Player player => game.player;
    private static EventManager Bus => EventManager.GetInstance();
    private int opened => openBoxIdList.Count;
    private bool isAdventure => levelInfo.LevelType == LevelType.Adventure;
    private bool isStage => levelInfo.LevelType == LevelType.Stage;

    /// <param name="coin">Its price, 0 for a video.</param>
    /// <param name="boxID">Its number in the configuration; 0 is the free one.</param>
    private readonly record struct BoxData(int coin, int boxID);

    private bool isOpen(int index) => openBoxIdList.Contains(index);

    private void addBoxEvents()
    {
        foreach (var (index, frame) in lstBoxFrame.Index())
            frame.AddClickListener(() => handleBoxClicked(index));
        foreach (var evt in new[] { GAME.VIDEO_LOADED_FINISHED, GAME.VIDEO_LOADED_EXPIRED, GAME.VIDEO_CLOSED, GAME.VIDEO_IS_SHOWING })
            Bus.AddEventListener(evt, this, _ => updateBoxBtn());
    }

    /// <summary>The score makes room, and the boxes fall into their places.</summary>
    private void playBox()
    {
        const float time = 0.35f;
        Play(goFacts.FadeTo(0, time / 2));
        Play(textScore.Node.MoveYTo(-128, time));
        Play(textScore.Node.ScaleTo(0.5f, time));
        unroll(560, time);
        selectGiftImg.IsActive = true;
        selectGiftImg.Alpha = 0;
        Play(new Sequence().AppendInterval(time).Append(selectGiftImg.FadeTo(1, 0.2f)));
        lstBoxFrame.ForEach(frame => frame.playBoxAppear());
        AudioManager.getInstance().PlayEffect("boxcome");
    }

    private void unroll(float height, float time) => Play(goPanel.SizeTo(new(goPanel.Size.X, height), time).With(Ease.OutBack));

    /// <summary>The panel makes room for the way on.</summary>
    private void showContinue()
    {
        const float time = 0.25f;
        unroll(740, time);
        var popUp = TweenHelper.DOElastic(btnContinue.Node, 0.3f);
        btnContinue.Node.Scale = default;
        Play(new Sequence().AppendInterval(time / 2).Append(popUp));
    }

    // --- Prices

    private void updateBoxBtn()
    {
        if (isAdventure)
            boxDatas = [.. lstBoxFrame.Select(_ => new BoxData(game.adventureConfig.Overall.BoxCost.ElementAtOrDefault(opened), opened))];
        else if (opened == 0)
            boxDatas = [.. lstBoxFrame.Select(_ => new BoxData(getUnit(0)?.cost_coin ?? 0, 0))];
        else if (!hasInitedBoxData)
            dealBoxes();
        foreach (var (index, frame) in lstBoxFrame.Index())
        {
            var isForSale = opened > 0 && !isOpen(index) && !(isAdventure && boxDatas[index].coin == 0);
            frame.updateBoxBtn(isForSale, boxDatas[index].coin);
        }
        goAnother.IsActive = opened > 0 && opened < lstBoxFrame.Count;
        btnContinue.Node.IsActive = opened > 0;
    }

    private void dealBoxes()
    {
        hasInitedBoxData = true;
        var ids = Enumerable.Range(opened, lstBoxFrame.Count - opened).ToList();
        CollectHelper.Shuffle(ids);
        foreach (var (index, id) in Enumerable.Range(0, lstBoxFrame.Count).Where(index => !isOpen(index)).Zip(ids))
            boxDatas[index] = new BoxData(getUnit(id)?.cost_coin ?? DefaultPrice, id);
    }

    /// <summary>The level that decides about the rewards. Modes without rewards of their own go by the player's progress.</summary>
    private (int Chapter, int Mission) rewardLevel => levelInfo.LevelType == LevelType.Normal
        ? (levelInfo.Normal.Chapter, levelInfo.Normal.Mission)
        : (player.getMaxChapter(), player.getMaxMission(player.getMaxChapter()));

    private RewardUnit? getUnit(int boxId)
    {
        if (!isStage)
            return game.rewardConfig.getRewardUnit(rewardLevel.Chapter, rewardLevel.Mission, boxId);
        return game.stageConfig?.rewardConfig.GetUnit(boxId) is { } unit
            ? new RewardUnit { id = boxId, cost_coin = unit.cost_coin, reward = unit, first_reward = unit }
            : null;
    }

    // --- Opening one

    private void handleBoxClicked(int index)
    {
        selectGiftImg.IsActive = false;
        if (isOpen(index) || Time.Now < sellsFrom)
            return;
        AudioManager.getInstance().PlayEffect("button");
        var (price, boxId) = boxDatas[index];
        var reason = (isAdventure ? PCR.ADVENTURE_WINBOX : isStage ? PCR.STAGE_WINBOX : PCR.WINBOX) + boxId;
        if (!player.tryPay(price, reason, "Win"))
            return;
        if (isAdventure)
            openAdventureBox(index, price, reason);
        else if (price > 0 || boxId == 0)
            openBox(index, reason);
        else
            game.adManager.showVideo(videoOf(boxId), () => openBox(index, reason));
    }

    private EventVideoParam videoOf(int boxId) => isStage
        ? new(boxId == 1 ? EventVideoType.STAGE_WINBOX1 : EventVideoType.STAGE_WINBOX2, [levelInfo.Stage.Issue, levelInfo.Stage.Level])
        : new(boxId == 1 ? EventVideoType.WINBOX1 : EventVideoType.WINBOX2, [rewardLevel.Chapter, rewardLevel.Mission]);

    private void openBox(int index, string reason)
    {
        if (!this.Exists() || isOpen(index))
            return;
        var boxId = boxDatas[index].boxID;
        var unit = getReward(boxId);
        var items = isStage ? drawCoins(unit.reward) : draw(data.oldMissionStar == 0 ? unit.first_reward : unit.reward);
        give(index, items, reason);
        if (!isStage)
            report(boxId, unit.cost_coin, items);
        if (boxId != 0)
            reportPaid(boxId, items);
    }

    /// <summary>What a box holds, by the difficulty of the level. One that the configuration lacks is like the free one.</summary>
    private RewardUnit getReward(int boxId)
    {
        var (chapter, mission) = rewardLevel;
        var unit = levelInfo.LevelType == LevelType.Normal
            ? game.rewardConfig.getRewardUnit(chapter, mission, boxId, (int)game.preGame.currentDifficultLevel)
            : getUnit(boxId);
        return unit ?? game.rewardConfig.getRewardUnit(chapter, mission, isStage ? opened : 0) ?? new RewardUnit();
    }

    private void give(int index, OrderedDictionary<int, int> items, string reason)
    {
        openBoxIdList.Add(index);
        if (opened == 1)
        {
            sellsFrom = Time.Now + PriceReadTime;
            showContinue();
        }
        lstBoxFrame[index].playBoxOpen();
        foreach (var (key, count) in items)
            player.addItemNum((PROP_KEY)key, count, reason);
        playReward(items, lstBoxFrame[index].Node);
        AudioManager.getInstance().PlayEffect("boxopen");
        updateBoxBtn();
    }

    // --- What is in it

    private OrderedDictionary<int, int> draw(RewardChanceUnit chance) => game.rewardItemConfig.draw(chance, isDustUnlock());

    private static OrderedDictionary<int, int> drawCoins(RewardChanceUnit chance) =>
        Util.RandomOf(chance.coin_min, chance.coin_max) is > 0 and var coins ? new() { [(int)PROP_KEY.K_COIN] = coins } : [];

    private bool isDustUnlock() => levelInfo.LevelType == LevelType.Normal
        && game.rewardConfig.dustCondition.IsReached(levelInfo.Normal.Chapter, levelInfo.Normal.Mission);

    /// <summary>The rewards fly out of the box and stay above it, side by side.</summary>
    private void playReward(OrderedDictionary<int, int> items, Node box)
    {
        const float gap = 8, height = 110, middleHeight = height * 4 / 3, lidOpens = 0.28f;
        var icons = items.Select(item =>
        {
            var icon = rewardIcon.Make<RewardItem>(box);
            icon.init((PROP_KEY)item.Key, item.Value);
            return icon.Node;
        }).ToArray();
        var x = -(icons.Sum(icon => icon.Size.X + gap) - gap) / 2;
        foreach (var icon in icons)
        {
            var end = x + icon.Size.X / 2;
            x += icon.Size.X + gap;
            icon.Scale = default;
            Play(new Sequence()
                .AppendInterval(lidOpens)
                .Append(icon.MoveAlong(Curve.Through(new(end * 2 / 3, middleHeight), new(end, height)), 0.3f))
                .Join(icon.ScaleTo(1, 0.2f)));
        }
    }

    // --- Adventures

    /// <summary>Pieces of the dungeon's tile set, or coins when it is complete, and sometimes more.</summary>
    private void openAdventureBox(int index, int price, string reason)
    {
        var number = opened;
        var dungeon = game.adventureConfig.GetDungeonUnit(levelInfo.Adventure.ID);
        var unit = game.adventureConfig.GetRewardUnit(dungeon?.rewards.ElementAtOrDefault(number) ?? 0);
        var items = dungeon is null || unit is null ? [] : drawAdventure(dungeon, unit);
        give(index, items, reason);
        Bus.DispachEvent(GAME.GAIN_WIN_BOX, new EVTGainWinBox { levelInfo = levelInfo, index = number, cost = price, items = items });
    }

    private static OrderedDictionary<int, int> drawAdventure(AdventureDungeonUnit dungeon, AdventureRewardUnit unit)
    {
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

    // --- Who is told

    private void report(int boxId, int cost, OrderedDictionary<int, int> items)
    {
        if (levelInfo.LevelType == LevelType.Normal)
            LevelExit.SettlePiggyGain(levelInfo.Normal, items.GetValueOrDefault((int)PROP_KEY.K_COIN) * (int)game.piggyConfig.gainFactor);
        var (chapter, mission) = rewardLevel;
        Bus.DispachEvent(GAME.GAIN_WIN_BOX, new EVTGainWinBox { levelInfo = levelInfo, chapter = chapter, mission = mission, index = boxId, cost = cost, items = items });
    }

    private void reportPaid(int boxId, OrderedDictionary<int, int> items)
    {
        var coins = items.GetValueOrDefault((int)PROP_KEY.K_COIN);
        var others = items.Where(item => item.Key != (int)PROP_KEY.K_COIN).Select(item => $"{item.Key},{item.Value}|");
        FirebaseManager.LogAdsDoneEvent(videoOf(boxId), $"{coins}", string.Concat(others));
    }
}
