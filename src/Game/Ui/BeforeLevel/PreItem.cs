using static LanternTiles.EventConfig;
using static LanternTiles.Player;

namespace LanternTiles;

/// <summary>
/// The slot of a booster in the dialog before a level. Choosing it buys one when there is none; the level takes it from
/// the stock.
/// </summary>
public class PreItem : Behaviour
{
    public Button btnLight = null!, btnLocked = null!;
    public Image goIcon = null!;
    public Node lockNode = null!, unlockNode = null!;

    /// <summary>What a locked slot will hold, and from which level on.</summary>
    public Image lockedIcon = null!;
    public Text lockedLevel = null!;

    /// <summary>The look of a chosen slot, and its check mark.</summary>
    public Node selectNode = null!, checkMark = null!;

    /// <summary>How many there are, or the price.</summary>
    public Node existNode = null!;
    public Text itemNumText = null!;
    public ItemPrice coinFrame = null!;

    /// <summary>Free for a while, with the time left.</summary>
    public Node imgInfinite = null!;
    public Text infiniteCountdown = null!;

    public TimeLimitInfo goTimeLimitInfo = null!;

    private PROP_KEY key;
    private LevelInfo levelInfo = new();
    private int index;
    private PreGameView parent = null!;
    private bool free;
    private bool isSelected;
    private bool isInfinite;
    private bool isEnabled = true;
    private BoosterInfo boosterInfo = null!;

    private static Game game => Game.getInstance();
    private static Player player => game.player;
    private static int Now => (int)Game.now(true);

    private int count => boosterInfo.displayNum;

    /// <summary>The booster isn't free: the level takes it from the stock.</summary>
    public bool costsItem => !free && !isInfinite;

    public bool isItemSelected() => isSelected;
    public PROP_KEY getItemKey() => key;
    public BoosterInfo GetBoosterInfo() => boosterInfo;

    /// <param name="free">This level brings the booster.</param>
    public void init(PROP_KEY key, LevelInfo info, int index, PreGameView parent, bool free)
    {
        (this.key, levelInfo, this.index, this.parent, this.free) = (key, info, index, parent, free);
        boosterInfo = player.GetBoosterInfo(key);
        goIcon.Picture = lockedIcon.Picture = game.getRewardItemSprite(key);
        lockedLevel.Value = LanguageMgr.getInstance().GetNumbered("level_title_normal", game.getItemUnlockLevel(key));
        showPrice();
        setSelected(false);
        updateInfiniteStatus();
    }

    private void showPrice() =>
        coinFrame.show(game.exchangeConfig.getExchangeCoin((int)key, isDiscount: true), game.exchangeConfig.getExchangeCoin((int)key, isDiscount: false));

    protected override void Started()
    {
        parent.press(btnLight, handleClicked); // else the second half of a double click on what opened the dialog would count
        if (coinFrame.Node.IsActive)
            parent.Get<ViewAction>()!.holdBack(btnLight.Node);
        ViewAction.press(btnLocked, () => showTips(game.getItemUnlockTips(key)));
        Every(1, updateTimelimitInfo);
        EventManager.GetInstance().On<EVTIncreaseTime>(GAME.INFINITE_ITEM_COUNTDOWN, this, evt =>
        {
            if (evt.key == player.getInfinitePropKey(key).ToString())
                formatInfiniteCountdown(evt.leftTime);
        });
        EventManager.GetInstance().On<EVTPropChange>(GAME.PROP_CHANGE, this, evt =>
        {
            if (evt.key == key.ToString())
                tryUpdateBooster();
            else if (evt.key == player.getInfinitePropKey(key).ToString())
                updateInfiniteStatus(); // the countdown may have been missed while the computer slept
        });
        EventManager.GetInstance().AddEventListener(GAME.VIP_REFRESH, this, _ => showPrice());
    }

    protected override void Destroyed() => EventManager.GetInstance().RemoveEventListener(this);

    public void setIsLocked(bool isLock)
    {
        lockNode.IsActive = isLock;
        unlockNode.IsActive = !isLock;
    }

    /// <summary>Moves a little, as the dialog speaks of this booster now.</summary>
    public void nod() => Play(new Sequence().Append(unlockNode.ScaleTo(1.15f, 0.12f)).Append(unlockNode.ScaleTo(1, 0.18f)));

    /// <summary>Whether extra time is of any use in this level.</summary>
    public void setEnable(bool enable)
    {
        isEnabled = enable;
        goIcon.IsGrey = !enable;
        goIcon.Alpha = enable ? 1 : 0.6f;
    }

    private void showTips(string text) => Util.showBubble(text, Node.ToWorld(new(0, 50)));

    private void handleClicked()
    {
        if (!isEnabled)
        {
            showTips(LanguageMgr.getInstance().GetText(Language.LanguageID.toast_noClock));
            return;
        }
        parent.clickForGuide(GuideMap.PRE_GAME_VIEW.PRE_ITEM1 + index);
        if (isInfinite)
            return;
        boosterInfo.RefreshAll();
        setSelected(!isSelected && (free || count > 0 || tryBuy()));
        if (isSelected)
            parent.tellAbout(key);
    }

    private bool tryBuy()
    {
        if (!PreGameView.tryBuy(key, levelInfo))
            return false;
        player.RecordBuyItem(levelInfo, key);
        return true;
    }

    public void setSelected(bool isSelected)
    {
        this.isSelected = isSelected;
        boosterInfo.RefreshAll();
        selectNode.IsActive = checkMark.IsActive = isSelected && !isInfinite;
        existNode.IsActive = !isSelected && !free && count != 0;
        coinFrame.Node.IsActive = !isSelected && !free && count == 0;
        itemNumText.Value = $"{count}";
        updateTimelimitInfo();
    }

    /// <summary>The stock has changed. What is chosen stays as it was chosen.</summary>
    public void tryUpdateBooster()
    {
        if (!isSelected)
            setSelected(false);
    }

    public void updateInfiniteStatus() =>
        formatInfiniteCountdown(player.isInfiniteItem(key) ? player.getItemNum(player.getInfinitePropKey(key)) - Now : 0);

    /// <param name="seconds">How long the booster is still free. Meanwhile it always comes along.</param>
    public void formatInfiniteCountdown(int seconds)
    {
        var wasInfinite = isInfinite;
        isInfinite = seconds > 0;
        imgInfinite.IsActive = isInfinite;
        infiniteCountdown.Value = Util.FormatShortTimer(seconds);
        if (isInfinite != wasInfinite)
            setSelected(isInfinite);
    }

    public void updateTimelimitInfo()
    {
        if (boosterInfo.hasTimeLimit && boosterInfo.IsTimeLimitExpired(Now))
        {
            boosterInfo.RefreshAll(); // boosters that have expired are dropped
            setSelected(isSelected && (!costsItem || count > 0));
        }
        goTimeLimitInfo.show(boosterInfo, !free && !isSelected);
    }
}
