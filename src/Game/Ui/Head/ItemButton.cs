using static LanternTiles.EventConfig;
using static LanternTiles.Player;

namespace LanternTiles;

/// <summary>The button of a booster on the board. It uses one of the player's, or sells one.</summary>
public class ItemButton : Behaviour, IUpdate
{
    public Image imgIcon = null!;

    /// <summary>The faces: locked, how many there are, the price, free in this level.</summary>
    public Node locked = null!, existNode = null!, goInfinite = null!;
    public ItemPrice coinFrame = null!;
    public Text textItemNum = null!;

    public TimeLimitInfo goTimeLimitInfo = null!;

    /// <summary>Shown when the boosters are good for this level only.</summary>
    public Node goLevelOnlyTag = null!;

    /// <summary>Shown when the booster can be had for a video.</summary>
    public Node freeFlag = null!;
    public Template itemVideoPanelPb = null!;

    private PROP_KEY itemId;
    private LevelInfo levelInfo = new();
    private int difficulty, streak;
    private bool free, isLocked, isResting, isEnabled = true;
    private BoosterInfo boosterInfo = null!;
    private ItemVideoPanel? itemVideoPanel;

    private static Game game => Game.getInstance();
    private static Player player => game.player;
    private static EventManager Bus => EventManager.GetInstance();
    private static GameScene2D? board => game.mahjong.scene2D;
    private static int Now => (int)Game.now(true);

    private int count => boosterInfo.displayNum;

    /// <param name="difficulty">As the level's file has it.</param>
    /// <param name="free">This level brings the booster.</param>
    /// <param name="streak">Told with each use.</param>
    public void init(PROP_KEY key, LevelInfo info, int difficulty, bool free, int streak)
    {
        (itemId, levelInfo, this.difficulty, this.free, this.streak) = (key, info, difficulty, free, streak);
        boosterInfo = player.GetBoosterInfo(key);
        updateItem();
        updateTimelimitInfo();
    }

    public void setIsLocked(bool isLock)
    {
        isLocked = isLock;
        Node.IsActive = !isLock || game.getItemUnlockLevel(itemId) > 0; // a locked booster that no level unlocks isn't shown
        updateItem();
    }

    /// <summary>Whether the booster is of any use in this level. If not, a tap on the button tells so.</summary>
    public void setEnable(bool enable)
    {
        isEnabled = enable;
        isShowFreeFlag();
        showUse();
    }

    public void Update()
    {
        if (isResting == board is { areItemsResting: true })
            return;
        isResting = !isResting;
        showUse();
    }

    /// <summary>While the button rests, nothing but a pale icon is left of it.</summary>
    private void showUse()
    {
        Get<Button>()!.IsInteractable = !isResting;
        imgIcon.IsGrey = !isEnabled;
        imgIcon.Node.Alpha = isResting ? 0.45f : isEnabled ? 1 : 0.6f;
        foreach (var sign in new[] { existNode, goInfinite, coinFrame.Node, goLevelOnlyTag, freeFlag, goTimeLimitInfo.Node })
            sign.Alpha = isResting ? 0 : 1;
    }

    protected override void Started()
    {
        Get<Button>()!.Clicked += handleClicked;
        Every(1, updateTimelimitInfo);
        Bus.On<EVTPropChange>(GAME.PROP_CHANGE, this, evt =>
        {
            if (Enum.TryParse<PROP_KEY>(evt.key, out var key) && TryGetBoosterKey(key, out var booster, out _) && booster == itemId)
                updateItem();
        });
        Bus.AddEventListener(GAME.BUY_REVIVE, this, _ => updateItem());
        Bus.AddEventListener(GAME.USE_REVIVE, this, _ => updateItem());
        Bus.AddEventListener(GAME.VIP_REFRESH, this, _ => updateItem());
        Bus.AddEventListener(GAME.GAME_FORGROUND, this, _ => isShowFreeFlag());
        Bus.AddEventListener(GAME.VIDEO_CLOSED, this, _ => isShowFreeFlag());
        Bus.AddEventListener(GAME.VIDEO_LOADED_FINISHED, this, _ => isShowFreeFlag());
        if (board is { } scene)
            GuideTargets.Listen(this, GuideMap.GUIDE_VIEW_INDEX.GAME_VIEW, scene.guideRoot, id => id == (int)itemId ? Node : null);
    }

    protected override void Destroyed() => Bus.RemoveEventListener(this);

    // --- What it shows

    public void updateItem()
    {
        boosterInfo.RefreshAll();
        locked.IsActive = isLocked;
        imgIcon.Node.IsActive = !isLocked;
        goInfinite.IsActive = free;
        goLevelOnlyTag.IsActive = !free && boosterInfo.hasLevelOnly;
        existNode.IsActive = !isLocked && !free && count > 0;
        textItemNum.Value = $"{count}";
        coinFrame.Node.IsActive = !isLocked && !free && count <= 0;
        coinFrame.show(getPrice(isDiscount: true), getPrice(isDiscount: false));
        isShowFreeFlag();
    }

    private int getPrice(bool isDiscount) => board?.getItemExchangeCoin(itemId, isDiscount) ?? 0;

    /// <summary>The torch is to be had for a video. The button then says so in place of the price.</summary>
    public bool isShowFreeFlag()
    {
        if (!this.Exists() || itemId != PROP_KEY.K_ITEM_TORCH)
            return false;
        boosterInfo.RefreshAll();
        var isForSale = !isLocked && !free && count <= 0;
        var standsWhileNextLoads = freeFlag.IsActive && game.adManager.isVideoNear(); // else a tap on what was free would take coins
        var isFree = isForSale && (standsWhileNextLoads || player.isGameVideoShow(
            levelInfo.Normal.Chapter, levelInfo.Normal.Mission, GameConfig.getDifficultLevel(difficulty), GameVideoViewType.GameView));
        freeFlag.IsActive = isFree && isEnabled; // while a torch burns no other one is offered
        coinFrame.Node.IsActive = isForSale && !isFree;
        return isFree;
    }

    private void updateTimelimitInfo()
    {
        if (boosterInfo.hasTimeLimit && boosterInfo.IsTimeLimitExpired(Now))
            updateItem();
        goTimeLimitInfo.show(boosterInfo, !isLocked && !free && !boosterInfo.hasLevelOnly);
    }

    // --- What it does

    private void handleClicked()
    {
        if (board is not { } scene || scene.IsLockItem())
            return;
        if (isLocked)
        {
            Util.showBubble(game.getItemUnlockTips(itemId), Node.ToWorld(new(0, 50)));
            return;
        }
        game.guide.dealClickUI($"{(int)itemId}", (int)GuideMap.GUIDE_VIEW_INDEX.GAME_VIEW, Game.getInstance().mahjong.scene2D!.guideRoot);
        AudioManager.getInstance().PlayEffect("button");
        if (findObstacle(scene) is { } obstacle)
            Util.showToast(LanguageMgr.getInstance().GetText(obstacle));
        else if (itemId == PROP_KEY.K_ITEM_TIP && scene.helpNum > 0)
            scene.tryHelp(); // the last hint is still on the board
        else if (free)
            sendUseItem(itemId, free: true, 0);
        else
            useOrBuy();
    }

    /// <summary>Why the booster would be of no use now.</summary>
    private Language.LanguageID? findObstacle(GameScene2D scene) => itemId switch
    {
        PROP_KEY.K_ITEM_TORCH when scene.hasUseTorchItem => Language.LanguageID.toast_torchOn,
        PROP_KEY.K_ITEM_TIMER when scene.goTimer is null => Language.LanguageID.toast_noClock,
        PROP_KEY.K_ITEM_HAMMER when scene.hammer.getHammerMJ(1) is not { Count: > 0 } => Language.LanguageID.toast_noHammer,
        PROP_KEY.K_ITEM_SHUFFLE when !scene.layout.HasOtherOrder => Language.LanguageID.toast_noShuffle,
        _ => null,
    };

    private void useOrBuy()
    {
        var saidPrice = coinFrame.Node.IsActive;
        boosterInfo.RefreshAll();
        if (count > 0)
        {
            sendUseItem(player.useBooster(itemId, boosterInfo, PCR.USE_ITEM), free: false, 0);
            updateItem();
            updateTimelimitInfo();
        }
        else if (isShowFreeFlag())
        {
            showVideoPanel();
        }
        else if (saidPrice)
        {
            buy();
        }
        else
        {
            updateItem(); // the boosters that the button showed have just expired: now it tells the price
        }
    }

    /// <summary>The player may have looked at other offers since the tap, so that all is read anew.</summary>
    private void buy()
    {
        if (board is not { } scene || scene.IsLockItem() || !scene.tryBuyItem(itemId, "Game", out var price))
            return;
        Bus.DispachEvent(GAME.BUY_ITEM, new EVTBuyItem(levelInfo) { item = itemId, cost = price });
        player.RecordBuyItem(levelInfo, itemId);
        sendUseItem(itemId, free: false, price);
    }

    private void showVideoPanel()
    {
        if (!itemVideoPanel.Exists())
            itemVideoPanel = itemVideoPanelPb.Make<ItemVideoPanel>(Util.getCurrentCanvas());
        itemVideoPanel.SetPosition(Node.ToWorld(new(0, Node.Size.Y / 2)));
        itemVideoPanel.updateView(getPrice(isDiscount: true), watch, buy);
    }

    private void watch()
    {
        if (board is { } scene && !scene.IsLockItem())
            game.adManager.showVideo(EventVideoType.FREE_BROOM, takeFreeOne);
    }

    private void takeFreeOne()
    {
        FirebaseManager.LogAdsDoneEvent(EventVideoType.FREE_BROOM, "", $"{itemId},1");
        FirebaseManager.LogGetItemEvent(new EVTPropChange
        {
            reason = PCR.VIDEO, key = itemId.ToString(), changeValue = 1, currentValue = player.getItemNum(itemId),
        }, itemId);
        if (board is not { } scene || scene.IsLockItem())
            player.addItemNum(itemId, 1, PCR.VIDEO); // the board can't use it now: it is kept for later
        else
            sendUseItem(itemId, free: false, 0);
    }

    /// <param name="item">The stock that it came from.</param>
    private void sendUseItem(PROP_KEY item, bool free, int cost)
    {
        var evt = new EVTUseItem(levelInfo) { item = item, free = free, cost = cost, streak = streak };
        Bus.DispachEvent(GAME.USE_ITEM, evt);
        if (free)
            return;
        Bus.DispachLuaEvent(GAME.USE_ITEM, Json.Write(evt));
        player.RecordUseItem(levelInfo, item);
    }
}
