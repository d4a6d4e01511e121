using static LanternTiles.GameBuffSys;
using static LanternTiles.Player;

namespace LanternTiles;

// Boosters, used by a button, by taking a tile or by the offer to go on.
public partial class GameScene2D
{
    /// <summary>What each item tile does.</summary>
    public static readonly Dictionary<int, PROP_KEY> mj2prop = new()
    {
        [(int)GameConfig.ITEM_TABLET.HAMMER] = PROP_KEY.K_TABLET_HAMMER,
        [(int)GameConfig.ITEM_TABLET.DASH] = PROP_KEY.K_TABLET_DASH,
        [(int)GameConfig.ITEM_TABLET.TIPS] = PROP_KEY.K_TABLET_TIPS,
        [(int)GameConfig.ITEM_TABLET.WAND] = PROP_KEY.K_TABLET_WAND,
        [(int)GameConfig.ITEM_TABLET.TIMER] = PROP_KEY.K_TABLET_TIMER,
    };

    /// <summary>Each further item of a kind that is bought in the same level costs this much more.</summary>
    private const int RiseOfPrice = 30;

    /// <summary>From fewer seconds on the clock warns.</summary>
    private const int ShortTime = 16;

    // The three lights of a hot combo: degrees off the straight way, and seconds until each starts
    private static readonly List<float> hotcomboAngles = [-10, 0, 10];
    private static readonly float[] hotcomboDelays = [0, 0.1f, 0.2f];

    public Template addTimePb = null!;
    public PuppetData addTimeAnimPb = null!;

    /// <summary>How often an item was bought with coins in this level. Others than these keep their price.</summary>
    private readonly Dictionary<PROP_KEY, int> dictGoldItemTimes = new()
    {
        [PROP_KEY.K_ITEM_SHUFFLE] = 0, [PROP_KEY.K_ITEM_TIMER] = 0, [PROP_KEY.K_ITEM_HAMMER] = 0,
    };

    /// <param name="itemId">The item or any variant of it.</param>
    /// <param name="pos">Of the tile that was taken for it.</param>
    public void handleUserItem(PROP_KEY itemId, Int3 pos)
    {
        tryFirstOp();
        TryGetBoosterKey(itemId, out var key, out _);
        switch (key)
        {
            case PROP_KEY.K_TABLET_HAMMER:
                hammer.handleHammer(2, skipStep: true);
                break;
            case PROP_KEY.K_TABLET_DASH:
                handleHotCombo(pos);
                break;
            case PROP_KEY.K_TABLET_TIPS:
                handleHelpExt(getMaxHelpNum(key));
                break;
            case PROP_KEY.K_TABLET_WAND:
                handleWand();
                break;
            case PROP_KEY.K_TABLET_TIMER:
                handleTimer(15, ignoreEffect: true);
                break;
            case PROP_KEY.K_ITEM_HAMMER:
                hammer.handleHammer(getItemHammerNum(), finishCb: () =>
                {
                    Util.Log("handleHammer");
                    game.guide.deal_USE_HAMMER(GuideView, guideRoot);
                    triggerUseItem();
                });
                break;
            case PROP_KEY.K_ITEM_SHUFFLE:
                handleShuffle(true, triggerUseItem);
                manualShuffleTimes++;
                break;
            case PROP_KEY.K_ITEM_TIP:
                helpNum = getMaxHelpNum(key);
                handleHelp(null, triggerUseItem);
                break;
            case PROP_KEY.K_ITEM_TORCH:
                handleTorch(() => { });
                break;
            case PROP_KEY.K_ITEM_TIMER:
                handleTimer(30, ignoreEffect: false, () => checkGameOver(false)?.Invoke()); // the board may have ended while time was up
                break;
            case PROP_KEY.K_ITEM_DESSERT:
                handleReplaceDt();
                break;
            default:
                Util.LogF(LogLevel.Error, "handleUserItem invalid: {0}", key);
                break;
        }
    }

    private void triggerUseItem() => charms.TriggerBuff(BuffTrigger.UseItem, true, null, null);

    /// <summary>Pairs that one hint shows.</summary>
    public int getMaxHelpNum(PROP_KEY propKey)
    {
        var num = maxHelpNum + (propKey == PROP_KEY.K_ITEM_TIP ? charms.getBuffNum(Buff.TipsNumAdd) : 0);
        Util.Log("getMaxHelpNum" + num);
        return num;
    }

    /// <summary>Blows of the booster.</summary>
    public int getItemHammerNum() => 5 + charms.getBuffNum(Buff.HammerNumAdd);

    // --- Time

    /// <summary>Adds seconds to the level's clock. A level whose time was up goes on.</summary>
    /// <param name="ignoreEffect">Without the seconds that fly to it.</param>
    /// <param name="finishCb">Called when they are on it.</param>
    public void handleTimer(int secs, bool ignoreEffect, Action? finishCb = null)
    {
        state.Resume();
        if (goTimer is not { } timer)
            return;
        lockTouch("handleTimer");
        StopClocks("handleTimer");
        var isHidden = isInDessertTime && timer.Node.Alpha == 0;
        if (isHidden)
            fadeTimer(1, 0);
        var gain = new Sequence();
        if (!ignoreEffect)
            FlyToClock(gain, secs, timer);
        gain.AppendCallback(() => playEffect(addTimeAnimPb, timer.goAnim.Node.WorldPosition, timer.Node))
            .AppendInterval(0.25f)
            .AppendCallback(() => timer.AddCountdownWithAnim(secs, 0.5f))
            .AppendInterval(0.5f)
            .AppendCallback(() =>
            {
                if (timer.countDown < ShortTime)
                    timer.playTipsTimes(-1, null);
                else
                    timer.stopTips();
                if (isHidden && isInDessertTime)
                    fadeTimer(0, 0.5f);
                RunClocks("handleTimer");
                unlockTouch("handleTimer");
                finishCb?.Invoke();
            });
        Play(gain);
    }

    /// <summary>The seconds appear in the middle, for everybody to read, and then fly.</summary>
    private void FlyToClock(Sequence gain, int secs, Timer timer)
    {
        var time = addTimePb.Make(mjScaleRoot);
        time.FindBelow("text")!.Get<Text>()!.Value = $"+{secs}";
        time.ToFront();
        Play(TweenHelper.DOElastic(time, 0.45f, 1));
        gain.AppendInterval(1.3f)
            .Append(time.MoveInWorldTo(timer.goAnim.Node.WorldPosition, 0.6f).With(Ease.InCubic))
            .Join(time.ScaleTo(0.4f, 0.6f).With(Ease.InCubic))
            .AppendCallback(time.Destroy);
    }

    // --- Hot combo

    /// <summary>The combo is hot at once; lights fly to it from the tile.</summary>
    public void handleHotCombo(Int3 pos)
    {
        var from = mjLayer.ToWorld(MahjongUnit2D.getPos(pos));
        var to = comboObject.Node.WorldPosition;
        CollectHelper.Shuffle(hotcomboAngles);
        foreach (var (delay, angle) in hotcomboDelays.Zip(hotcomboAngles))
        {
            var path = Util.CreateShootPath(from, to, angle);
            Play(new Sequence()
                .AppendInterval(delay)
                .Append(flyLight(from, to, light => light.MoveAlong(path, 0.5f, inWorld: true).With(Ease.Linear))));
        }
        game.audioManager.PlayEffect("highscore");
        comboObject.hotCombo();
    }

    // --- Dessert tiles

    /// <summary>Some tiles become desserts. Once in a level.</summary>
    public void handleReplaceDt()
    {
        lockTouch("replaceDt");
        replacedItemMjs.AddRange(replaceItemMJ_New(new() { [PROP_KEY.K_TABLET_DESSERT] = 2 * replaceItemNums[PROP_KEY.K_TABLET_DESSERT] }, true));
        setReplaceDtEnable(false);
        var arrival = new Sequence();
        tryAddReplaceItemAnim(arrival, true);
        Play(arrival.AppendCallback(() =>
        {
            endReplaceItems();
            unlockTouch("replaceDt");
        }));
    }

    /// <summary>All new item tiles have shown themselves.</summary>
    private void endReplaceItems()
    {
        currentAudioIndex = 0;
        replacedItemMjs.Clear();
    }

    public void setReplaceDtEnable(bool enable) => btnReplaceDt.setEnable(enable);

    // --- Prices

    /// <summary>What an item costs in coins now; it gets dearer with each one bought in this level.</summary>
    public int getItemExchangeCoin(PROP_KEY key, bool isDiscount)
    {
        var price = game.exchangeConfig.getExchangeCoin((int)key, false) + RiseOfPrice * dictGoldItemTimes.GetValueOrDefault(key);
        return isDiscount && game.player.isVip ? (int)(price * VIP_DISCOUNT) : price;
    }

    /// <summary>One more of this item was bought with coins.</summary>
    public void increaseGoldItemTimes(PROP_KEY key)
    {
        if (dictGoldItemTimes.ContainsKey(key))
            dictGoldItemTimes[key]++;
    }

    /// <summary>Buys an item to use it on the spot. Without enough coins the shop opens instead.</summary>
    /// <param name="src">Where the player is, for the shop.</param>
    public bool tryBuyItem(PROP_KEY key, string src, out int price)
    {
        var player = game.player;
        price = getItemExchangeCoin(key, isDiscount: true);
        if (!player.tryPay(price, key.ToString(), src))
            return false;
        increaseGoldItemTimes(key);
        player.addItemNum(key, 1, PCR.COIN_BUY); // the history knows the purchase and the use, the stock stays as it was
        player.addItemNum(key, -1, PCR.USE_ITEM);
        return true;
    }
}
