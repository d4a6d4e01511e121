using static LanternTiles.EventConfig;
using static LanternTiles.Guide;
using static LanternTiles.Player;

namespace LanternTiles;

/// <summary>The level is about to be lost: an item lets it go on, from the stock, for coins or for a video.</summary>
public partial class ReviveView : Behaviour, IUpdate
{
    private const GuideMap.GUIDE_VIEW_INDEX GuideIndex = GuideMap.GUIDE_VIEW_INDEX.REVIVE_VIEW;
    private const float CloseTime = 0.74f;

    /// <summary>What each item saves from, how the dialog says so, and the tutorial of that occasion.</summary>
    private static readonly Dictionary<PROP_KEY, FailInfo> dictItem2Fail = new()
    {
        [PROP_KEY.K_ITEM_SHUFFLE] = new(FailType.NoMath, SpecialTrigger.NoMoreMatch, "revive_title_noMatch", "revive_tips_reason1", "item_name_shuffle"),
        [PROP_KEY.K_ITEM_TIMER] = new(FailType.TimeUp, SpecialTrigger.Timeout, "revive_title_timeUp", "revive_tips_reason2", "item_name_timer"),
        [PROP_KEY.K_ITEM_HAMMER] = new(FailType.NoMath, null, "revive_title_noMatch", "revive_tips_reason3", "item_name_hammer"),
    };

    /// <summary>Gives up; goes on; goes on for a video.</summary>
    public Button btnBack = null!, btnShuffle = null!, btnVideo = null!;

    /// <summary>Where the tutorial points on the button to go on: the hand leaves the other button free.</summary>
    public Node fingertip = null!;

    public LossInfoView lossInfoView = null!;
    public Text txtTitle = null!, imgDes = null!, txtItem = null!;
    public Image reviveItemImage = null!;

    /// <summary>How many the player has, or the price.</summary>
    public Node existNode = null!;
    public Text itemNum = null!;
    public ItemPrice coinFrame = null!;

    public TimeLimitInfo goTimeLimitInfo = null!;

    private LevelInfo levelInfo = new();
    private PROP_KEY recoverItem;
    private BoosterInfo boosterInfo = null!;
    private int streak;
    private bool isFree, isDone, hasDealGuide;

    private static Game game => Game.getInstance();
    private static Player player => game.player;
    private static EventManager Bus => EventManager.GetInstance();
    private static GameScene2D board => game.mahjong.scene2D!;
    private static int Now => (int)Game.now(true);

    private ViewAction Action => Get<ViewAction>()!;
    private FailInfo fail => dictItem2Fail[recoverItem];
    private LevelInfoNormal level => levelInfo.Normal;
    private SpecialTrigger? guideTrigger => levelInfo.LevelType == LevelType.Normal ? fail.guideTrigger : null;

    private sealed record FailInfo(FailType failType, SpecialTrigger? guideTrigger, string Title, string Reason, string Item);

    /// <summary>How often a day a video can save a level: for players who never bought anything, and for the others. Below 0: always.</summary>
    public class VideoReviveConfig
    {
        public bool enable;
        public int noPurchaseTimes, purchaseTimes;
    }

    public class VideoReviveData
    {
        public long lastCheckTime;
        public int todayTimes;
    }

    /// <param name="isFree">It costs nothing in this situation.</param>
    /// <param name="removeNormalTilesNum">Tiles cleared so far.</param>
    public void init(PreGame.MissionInfo missionInfo, PROP_KEY reviveItem, bool isFree, int removeNormalTilesNum)
    {
        levelInfo = missionInfo.LevelInfo!;
        setReviveItem(reviveItem);
        setFree(this.isFree || isFree);
        var current = player.streakInfo.streak;
        streak = levelInfo.LevelType == LevelType.Normal && player.isStreakAvailable(level.Chapter, level.Mission, false) ? current : 0;
        lossInfoView.init(new LossInfoView.LossInfo
        {
            isOffer = true, missionInfo = missionInfo, levelInfo = levelInfo, streak = current, removeNormalTilesNum = removeNormalTilesNum,
        });
    }

    /// <summary>The level or the tutorial that unlocks the item gives it for free.</summary>
    public void setReviveItem(PROP_KEY item)
    {
        recoverItem = item;
        boosterInfo = player.GetBoosterInfo(item);
        game.getItemLockState(item, levelInfo, out _, out isFree);
        if (guideTrigger is { } trigger && game.guide.hasGuide(trigger, level.Chapter, level.Mission, (int)GuideIndex, Node))
            isFree = true;
        else
            tryInitBundles();
        reviveItemImage.Picture = game.getRewardItemSprite(item);
        LanguageMgr.getInstance().ApplyLanguage(txtTitle, fail.Title);
        LanguageMgr.getInstance().ApplyLanguage(imgDes, fail.Reason);
        LanguageMgr.getInstance().ApplyLanguage(txtItem, fail.Item);
        updateIcon();
    }

    public void setFree(bool free)
    {
        isFree = free;
        updateIcon();
    }

    protected override void Started()
    {
        btnBack.Clicked += () => choose(giveUp);
        btnShuffle.Clicked += () => choose(clickRevive);
        btnVideo.Clicked += () => choose(clickVideo);
        Every(1, updateTimelimitInfo);
        Bus.AddEventListener(GAME.VIDEO_CLOSED, this, _ => initVideo());
        Bus.AddEventListener(GAME.VIDEO_LOADED_FINISHED, this, _ => initVideo());
        Bus.AddEventListener(GAME.ROADWITCH_BUY_SUCCESS, this, _ => choose(clickRevive));
        Bus.AddEventListener(GAME.VIP_REFRESH, this, _ => updateIcon());
        Bus.On<EVTPropChange>(GAME.PROP_CHANGE, this, evt =>
        {
            if (evt.key == recoverItem.ToString())
                updateIcon();
        });
        GuideTargets.Listen(this, GuideIndex, Node, id => (GuideMap.REVIVE_VIEW)id switch
        {
            GuideMap.REVIVE_VIEW.BTN_REVIVE => fingertip,
            GuideMap.REVIVE_VIEW.BTN_BACK => btnBack.Node,
            _ => null,
        });
    }

    protected override void Destroyed() => Bus.RemoveEventListener(this);

    public void Update()
    {
        if (Action.isViewActionFinished())
            beginLesson();
        if (Input.WasPressed(PointerButton.Left))
            game.guide.dealClickAnyWhere((int)GuideIndex, Node);
    }

    private void beginLesson()
    {
        if (hasDealGuide || guideTrigger is not { } trigger)
            return;
        hasDealGuide = true;
        game.guide.deal(trigger, level.Chapter, level.Mission, (int)GuideIndex, Node);
    }

    // --- What it shows

    private void updateIcon()
    {
        boosterInfo.RefreshAll();
        var count = boosterInfo.displayNum;
        existNode.IsActive = !isFree && count > 0;
        itemNum.Value = $"{count}";
        coinFrame.Node.IsActive = !isFree && count <= 0;
        coinFrame.show(board.getItemExchangeCoin(recoverItem, isDiscount: true), board.getItemExchangeCoin(recoverItem, isDiscount: false));
        updateTimelimitInfo();
        initVideo();
    }

    private void updateTimelimitInfo()
    {
        if (boosterInfo.hasTimeLimit && boosterInfo.IsTimeLimitExpired(Now))
        {
            updateIcon(); // boosters that have expired are dropped
            return;
        }
        goTimeLimitInfo.show(boosterInfo, !isFree && !boosterInfo.hasLevelOnly);
    }

    /// <summary>The offer keeps its place while the next video loads, else "Give up" would come there.</summary>
    private void initVideo()
    {
        btnVideo.IsInteractable = game.adManager.isCanShowVideo();
        btnVideo.Node.Alpha = btnVideo.IsInteractable ? 1 : 0.6f;
        btnVideo.Node.IsActive = !isFree && player.getItemNum(recoverItem) <= 0 && game.adManager.isVideoNear() && isVideoAllowed();
    }

    private static bool isVideoAllowed()
    {
        var config = new VideoReviveConfig();
        Game.parseRemote(FirebaseManager.REMOTE_CONFIG_KEY.VideoReviveConfig, FirebaseManager.defaultVideoReviveConfig,
            text => config = Json.Read<VideoReviveConfig>(text));
        var cap = player.hasPlayerEverPurchase() ? config.purchaseTimes : config.noPurchaseTimes;
        return config.enable && (cap < 0 || readVideoData().todayTimes < cap);
    }

    /// <summary>The count of today.</summary>
    private static VideoReviveData readVideoData()
    {
        var data = initJsonInfo<VideoReviveData>(PROP_KEY.K_VIDEO_REVIVE_INFO);
        if (Util.isSameDay(data.lastCheckTime, Now))
            return data;
        data = new VideoReviveData { lastCheckTime = Now };
        player.saveJsonInfo(PROP_KEY.K_VIDEO_REVIVE_INFO, data);
        return data;
    }

    // --- The answers

    /// <summary>One answer at a time, and none while the dialog opens or closes.</summary>
    private void choose(Action answer)
    {
        if (!Action.isViewActionFinished())
            return;
        AudioManager.getInstance().PlayEffect("button");
        answer();
    }

    private void giveUp()
    {
        clickForGuide(GuideMap.REVIVE_VIEW.BTN_BACK);
        done();
    }

    private void done()
    {
        if (isDone)
            return;
        isDone = true;
        board.failLevel(fail.failType, streak);
        close();
    }

    private void clickRevive()
    {
        beginLesson(); // the press may come before the first update of the open dialog
        clickForGuide(GuideMap.REVIVE_VIEW.BTN_REVIVE);
        boosterInfo.RefreshAll();
        if (isFree)
        {
            revive(recoverItem, "");
        }
        else if (boosterInfo.displayNum > 0)
        {
            var used = player.useBooster(recoverItem, boosterInfo, PCR.USE_ITEM);
            revive(used, nameOf(used));
        }
        else if (!coinFrame.Node.IsActive)
        {
            updateIcon(); // the item that the dialog showed has just expired: now it tells the price
        }
        else if (board.tryBuyItem(recoverItem, "Revive", out var price))
        {
            revive(recoverItem, "coin", price);
        }
    }

    private static string nameOf(PROP_KEY item) => item switch
    {
        PROP_KEY.K_ITEM_HAMMER => "hammer",
        PROP_KEY.K_ITEM_TIMER => "time",
        PROP_KEY.K_ITEM_SHUFFLE => "shuffle",
        _ => "",
    };

    private void clickVideo()
    {
        game.adManager.showVideo(EventVideoType.FREE_REVIVE, () =>
        {
            if (!this.Exists() || isDone)
                return;
            FirebaseManager.LogAdsDoneEvent(EventVideoType.FREE_REVIVE, "", $"{(int)recoverItem},1");
            FirebaseManager.LogGetItemEvent(new EVTPropChange
            {
                reason = PCR.VIDEO, key = recoverItem.ToString(), changeValue = 1, currentValue = player.getItemNum(recoverItem),
            }, recoverItem);
            var data = readVideoData();
            data.todayTimes++;
            player.saveJsonInfo(PROP_KEY.K_VIDEO_REVIVE_INFO, data);
            revive(recoverItem, "reward");
        });
        initVideo();
    }

    /// <summary>The board goes on with the item.</summary>
    /// <param name="item">The stock that it came from.</param>
    /// <param name="way">How the player got it, for analytics.</param>
    /// <param name="price">What he paid for it now.</param>
    private void revive(PROP_KEY item, string way, int price = 0)
    {
        isDone = true;
        Bus.DispachEvent(GAME.REVIVE_GAME, new EVTReviveGame { item = item });
        if (price > 0)
        {
            Bus.DispachEvent(GAME.BUY_REVIVE, new EVTBuyRevive(levelInfo) { cost = price, item = recoverItem });
            player.RecordBuyItem(levelInfo, recoverItem);
        }
        Bus.DispachEvent(GAME.USE_REVIVE, new EVTUseRevive(levelInfo) { item = recoverItem, streak = streak });
        if (!isFree)
        {
            player.RecordUseItem(levelInfo, recoverItem);
            TrackEventManager.trackReviveItem(way, board.retryReviveTimes, levelInfo.getLevelId());
        }
        close();
    }

    public void close() => Action.closeInFixedTime(CloseTime, null, "ReviveView_end");

    private void clickForGuide(GuideMap.REVIVE_VIEW id) => game.guide.dealClickUI($"{(int)id}", (int)GuideIndex, Node);
}
