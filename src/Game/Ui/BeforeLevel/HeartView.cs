using static LanternTiles.EventConfig;
using static LanternTiles.Language.LanguageID;
using static LanternTiles.Player;

namespace LanternTiles;

/// <summary>Sells hearts: one, or all that are missing. Before a stage level these are stage hearts.</summary>
public class HeartView : Behaviour
{
    /// <summary>The price of a refill stands under this number.</summary>
    private const int RefillId = 10000;

    /// <summary>The pictures of hearts and of stage hearts.</summary>
    public List<ResInfo> resInfos = [];

    /// <summary>The line with the time to the next heart, or of endless ones, and the line in its place when none is missing.</summary>
    public Node countdown = null!, fullLine = null!;
    public Text countdownTitle = null!, countdownText = null!;

    public Image imgHeart = null!, imgVideoBuyHeart = null!;
    public Button btnVideoBuy = null!, btnClose = null!;
    public Text heartNum = null!;

    /// <summary>Two cards for coins. The one that stands out has what is cheaper for this player.</summary>
    public Offer best = null!, other = null!;

    /// <summary>The offers, and the one for a video among them.</summary>
    public Node goLayoutGroupBtns = null!, videoOffer = null!;

    private bool isUseStageHeart;
    private Image imgBuyHeart = null!, imgFillHeart = null!;
    private Button btnBuy = null!, btnFill = null!;
    private Text buyNum = null!, fillNum = null!;

    private static Game game => Game.getInstance();
    private static Player player => game.player;
    private static EventManager Bus => EventManager.GetInstance();

    private PROP_KEY heartKey => isUseStageHeart ? PROP_KEY.K_STAGE_HEART : PROP_KEY.K_HEART;
    private int hearts => isUseStageHeart ? player.getStageHeart() : player.getHeart();
    private bool isFull => hearts >= player.getMaxHeart();

    public class ResInfo
    {
        public Picture? Heart, HeartAddOne, HeartRefill;
    }

    public class Offer
    {
        public Image heart = null!;
        public Text label = null!, price = null!;
        public Button button = null!;
    }

    protected override void Started()
    {
        init();
        addEvent();
        Get<ViewAction>()!.holdBack(goLayoutGroupBtns);
    }

    protected override void Destroyed()
    {
        Bus.RemoveEventListener(this);
        Bus.DispachEvent(GAME.CLOSE_HEART_SHOP);
    }

    private void init()
    {
        isUseStageHeart = game.preGame.currentLevelType == LevelType.Stage;
        initOffers();
        initRes(resInfos[isUseStageHeart ? 1 : 0]);
        heartNum.Value = $"{hearts}";
        buyNum.Value = $"{PriceOf(PROP_KEY.K_HEART)}";
        fillNum.Value = $"{PriceOf((PROP_KEY)RefillId)}";
        updateBtnLayout();
        showUse();
        if (isUseStageHeart)
            Every(1, () => updateHeart(player.GetNextStageHeartLeftTime()), firstAfter: 0);
        else
            updateHeart(player.GetNextHeartLeftTime());
    }

    private void initOffers()
    {
        var isRefillCheaper = (player.getMaxHeart() - hearts) * PriceOf(PROP_KEY.K_HEART) >= PriceOf((PROP_KEY)RefillId);
        var (one, all) = isRefillCheaper ? (other, best) : (best, other);
        (imgBuyHeart, btnBuy, buyNum, one.label.Value) = (one.heart, one.button, one.price, "+1");
        (imgFillHeart, btnFill, fillNum, all.label.Value) = (all.heart, all.button, all.price, LanguageMgr.getInstance().GetText(heartView_refill));
    }

    private void initRes(ResInfo res)
    {
        imgHeart.Picture = res.Heart;
        imgBuyHeart.Picture = imgVideoBuyHeart.Picture = res.HeartAddOne;
        imgFillHeart.Picture = res.HeartRefill;
        imgBuyHeart.UseNativeSize();
        imgFillHeart.UseNativeSize();
    }

    /// <summary>The offer of a video is there from the start or not at all: later it would move the others under the finger.</summary>
    private void updateBtnLayout()
    {
        videoOffer.IsActive = game.adManager.isVideoNear();
        goLayoutGroupBtns.Scale = new(videoOffer.IsActive ? 0.9f : 1);
    }

    private void addEvent()
    {
        Get<ViewAction>()!.closeBy(close, btnClose);
        ViewAction.press(btnBuy, buy);
        ViewAction.press(btnVideoBuy, watch);
        ViewAction.press(btnFill, fill);
        Bus.AddEventListener(GAME.VIDEO_LOADED_FINISHED, this, _ => showUse());
        Bus.AddEventListener(GAME.SHOP_OPENED, this, _ => close()); // the shop takes the place of this dialog
        Bus.On<EVTIncreaseTime>(GAME.INCREASE_HEART, this, evt =>
        {
            if (!isUseStageHeart)
                updateHeart(evt.leftTime);
        });
        Bus.AddEventListener(GAME.INFINITE_HEART_COUNTDOWN, this, _ =>
        {
            if (!isUseStageHeart)
                updateHeart(player.GetNextHeartLeftTime());
        });
        Bus.On<EVTPropChange>(GAME.PROP_CHANGE, this, evt =>
        {
            if (evt.key != heartKey.ToString())
                return;
            heartNum.Value = $"{evt.currentValue}";
            showUse();
        });
    }

    /// <summary>Offers that would bring nothing now are pale. They tell why when they are tapped, but for a video that still loads.</summary>
    private void showUse()
    {
        btnVideoBuy.IsInteractable = isFull || game.adManager.isCanShowVideo();
        Show(btnFill, !isFull);
        Show(btnVideoBuy, !isFull);
        Show(btnBuy, !isFull || !isUseStageHeart);

        static void Show(Button button, bool isOfUse)
        {
            var offer = button.Node.Parent!;
            offer.Alpha = isOfUse && button.IsInteractable ? 1 : 0.6f;
            foreach (var visual in offer.AllBelow<Visual>())
                visual.IsGrey = !isOfUse;
        }
    }

    /// <param name="leftTime">Seconds to the next heart, 0 when none is on its way.</param>
    private void updateHeart(int leftTime)
    {
        var isEndless = !isUseStageHeart && player.isInfiniteHeart();
        if (isEndless)
            leftTime = player.getPropInt(PROP_KEY.K_INFINITE_HEART_TIME, 0) - (int)Game.now(true);
        countdown.IsActive = leftTime > 0;
        fullLine.IsActive = leftTime <= 0;
        countdownTitle.Value = LanguageMgr.getInstance().GetText(isEndless ? heartView_endless : heartView_countdown);
        countdownText.Value = Util.FormatShortTimer(leftTime);
    }

    /// <summary>One heart, also beyond the maximum; stage hearts never go beyond it.</summary>
    private void buy()
    {
        if (isUseStageHeart && isFull)
            Util.showToast(Toast.ToastType.YourHeartsAreFull);
        else if (player.tryPay(PriceOf(PROP_KEY.K_HEART), heartKey.ToString(), "Heart"))
            rise(hearts + 1, PCR.COIN_BUY, new EVTRiseHeart { delta = 1, type = RiseHeartType.Buy, cost = PriceOf(PROP_KEY.K_HEART) });
    }

    private void fill()
    {
        if (isFull)
            Util.showToast(Toast.ToastType.YourHeartsAreFull);
        else if (player.tryPay(PriceOf((PROP_KEY)RefillId), PCR.COIN_BUY, "Heart", $"{heartKey}Full"))
            rise(player.getMaxHeart(), PCR.COIN_BUY, new EVTRiseHeart { delta = MAX_HEART, type = RiseHeartType.Buy, cost = PriceOf((PROP_KEY)RefillId) });
    }

    private void watch()
    {
        if (isFull)
        {
            Util.showToast(Toast.ToastType.YourHeartsAreFull);
            return;
        }
        var type = isUseStageHeart ? EventVideoType.BUY_STAGE_HEART : EventVideoType.BUY_HEART;
        game.adManager.showVideo(type, () =>
        {
            FirebaseManager.LogAdsDoneEvent(type, "", $"{heartKey},1|");
            rise(hearts + 1, PCR.VIDEO, new EVTRiseHeart { delta = 1, type = RiseHeartType.Video });
        });
        showUse();
    }

    /// <summary>The player has more hearts: on to the level.</summary>
    private void rise(int num, string reason, EVTRiseHeart evt)
    {
        player.setItemNum(heartKey, num, reason);
        if (!isUseStageHeart)
            game.Tell(GAME.RISE_HEART, evt);
        if (!PreGame.isBeyondLast(game.preGame.LevelInfo))
            game.preGame.show(isManual: true, isRevive: false);
        close();
    }

    public void close()
    {
        if (!this.Exists())
            return;
        Get<ViewAction>()!.closeInFixedTime(0.34f, null, "NoMatch_end");
    }

    private static int PriceOf(PROP_KEY key) => game.exchangeConfig.getExchangeCoin((int)key, isDiscount: false);
}
