using System.Net.NetworkInformation;
using static LanternTiles.EventConfig;
using static LanternTiles.Player;

namespace LanternTiles;

// The torch, and the way into the level. Boosters are paid when they are chosen, and taken from the stock here.
public partial class PreGameView
{
    private const PROP_KEY Torch = PROP_KEY.K_ITEM_TORCH;

    public Button btnTorch = null!;

    /// <summary>The torch is chosen, or can be.</summary>
    public Node torchGou = null!, torchUnchecked = null!;
    public Node torchExistNode = null!, torchCoinFrame = null!;
    public Text torchNum = null!, torchExchangeNum = null!;

    /// <summary>Stands beside the torch's price, and tells that the level itself offers a torch for a video.</summary>
    public Node torchVideo = null!;

    private bool isTorchSelected;

    /// <summary>This level brings the torch for free.</summary>
    private bool torchFree;

    /// <summary>The widget of the mode plays before the level opens.</summary>
    private bool isPlayAnim;

    private readonly List<PROP_KEY> carried = [];
    private readonly Sights sights = new();

    /// <summary>The level opens. Nothing stops it any more.</summary>
    public bool isGoing { get; private set; }

    // --- The torch

    private void initTorch()
    {
        // Unlike the slots of the boosters this button has no look for a locked item.
        btnTorch.Node.IsActive = !game.isItemLocked(Torch, new LevelInfo());
        setTorchSelected(false);
    }

    public void updateTorch() => setTorchSelected(isTorchSelected);

    public void setTorchSelected(bool isSelected)
    {
        isTorchSelected = isSelected;
        var count = player.getItemNum(Torch);
        torchNum.Value = $"{count}";
        torchExchangeNum.Value = $"{game.exchangeConfig.getExchangeCoin((int)Torch, isDiscount: true)}";
        torchGou.IsActive = isSelected;
        torchUnchecked.IsActive = !isSelected;
        torchExistNode.IsActive = !isSelected && !torchFree && count != 0;
        torchCoinFrame.IsActive = !isSelected && !torchFree && count == 0;
        torchVideo.IsActive = torchCoinFrame.IsActive && isTorchForVideo(GameVideoViewType.GameView);
    }

    private void handleTorchClicked()
    {
        clickForGuide(GuideMap.PRE_GAME_VIEW.BTN_TORCH);
        var isOwned = torchFree || player.getItemNum(Torch) > 0;
        setTorchSelected(!isTorchSelected && (isOwned || tryBuy(Torch, levelInfo)));
        if (isTorchSelected)
            tellAbout(Torch);
    }

    /// <summary>Buys one booster. Without enough coins the shop opens instead.</summary>
    public static bool tryBuy(PROP_KEY key, LevelInfo level)
    {
        var price = game.exchangeConfig.getExchangeCoin((int)key, isDiscount: true);
        if (!player.tryPay(price, key.ToString(), "Pregame"))
            return false;
        player.addItemNum(key, 1, PCR.COIN_BUY);
        var evt = new EVTBuyPrepareItem(level) { item = key, cost = price };
        Bus.DispachEvent(GAME.BUY_PREPARE_ITEM, evt);
        if (level.LevelType == LevelType.Normal)
            Bus.DispachLuaEvent(GAME.BUY_PREPARE_ITEM, Json.Write(evt));
        return true;
    }

    // --- Play

    public void onGoClicked()
    {
        clickForGuide(GuideMap.PRE_GAME_VIEW.BTN_GO);
        if (needDownloadTileset())
        {
            Bus.DispachLuaEvent(GAME.DYNAMIC_TILESET_DOWNLOAD_CHECK); // the scripts ask, and their answer enters the level
            return;
        }
        if (luaBPlayWidget is null)
        {
            tryEnterGame();
            return;
        }
        isPlayAnim = true;
        luaBPlayWidget.setLuaCallBack("setExeCb", unlockPlayAnim);
        luaBPlayWidget.doLuaFunctionCB("onPlay", "", tryEnterGame);
    }

    public bool needDownloadTileset() => !isTileSetLoaded && NetworkInterface.GetIsNetworkAvailable() && game.isNeedCheckDownloadTileset();

    public void unlockPlayAnim() => isPlayAnim = false;

    /// <summary>Enters the level, after the offer of a free torch where that is due.</summary>
    public void tryEnterGame()
    {
        if (isGoing || Action.isClosing || isShowBoosterView)
            return;
        if (isTorchOffered())
            showInfoView(rewardTorch, enterGame);
        else
            enterGame();
    }

    /// <summary>Only who knows the torch and has none is offered one.</summary>
    private bool isTorchOffered() => btnTorch.Node.IsActive && !torchFree && !isTorchSelected && !carried.Contains(Torch) && player.getItemNum(Torch) == 0
        && isTorchForVideo(GameVideoViewType.PreGameView)
        && !GameBuffSys.isBuffUnitExist(levelInfo, GameBuffSys.Buff.GameStartUseTorch);

    private bool isTorchForVideo(GameVideoViewType place) =>
        player.isGameVideoShow(levelInfo.Normal.Chapter, levelInfo.Normal.Mission, missionInfo.DifficultLevel, place);

    public void showInfoView(Action rewardCb, Action leftCb)
    {
        var template = Game.loadAssetS<Template>("Assets/Update/Game/Game/Prefabs/FreeBooster.prefab", "game");
        if (Util.showView(template)?.Get<LuaBehaviour>() is not { } offer)
        {
            leftCb();
            return;
        }
        isShowBoosterView = true;
        offer.setLuaCallBack("setWatchCb", () => game.adManager.showVideo(EventVideoType.FREE_BOOSTER, rewardCb, leftCb));
        offer.setLuaCallBack("setCloseBtnCb", leftCb);
    }

    /// <summary>The torch of the video comes along without touching the stock, unless the level can't open now.</summary>
    private void rewardTorch()
    {
        if (isGoing)
            return;
        FirebaseManager.LogAdsDoneEvent(EventVideoType.FREE_BOOSTER, "", $"{(int)Torch},1");
        carried.Add(Torch);
        enterGame();
        if (!isGoing) // endless hearts have ended during the video
        {
            carried.Remove(Torch);
            player.addItemNum(Torch, 1, PCR.VIDEO);
            setTorchSelected(true);
            return;
        }
        FirebaseManager.LogGetItemEvent(
            new EVTPropChange { reason = PCR.VIDEO, key = nameof(PROP_KEY.K_ITEM_TORCH), changeValue = 1, currentValue = player.getItemNum(Torch) }, Torch);
        sendUseItem(Torch, free: false, exchangeCoin: 0);
    }

    public void sendUseItem(PROP_KEY itemId, bool free, int exchangeCoin)
    {
        var evt = new EVTUseItem(levelInfo) { item = itemId, free = free, cost = exchangeCoin };
        Bus.DispachEvent(GAME.USE_ITEM, evt);
        if (!free)
            Bus.DispachLuaEvent(GAME.USE_ITEM, Json.Write(evt));
    }

    private void enterGame()
    {
        isShowBoosterView = false;
        if (isGoing || Action.isClosing || Game.isLoadingScene)
            return;
        if (game.preGame.isHeartMissing) // endless hearts have ended since the dialog opened
        {
            game.preGame.showHeartView();
            return;
        }
        isGoing = true;
        game.preGame.isInFiniteLastEnterGame = player.isInfiniteHeart();
        var unfree = takeBoosters();
        game.preGame.missionInfo = missionInfo;
        game.mahjong.currentData.Reset();
        game.mahjong.currentData.SelectMode = mode;
        game.mahjong.currentData.RestTime = missionInfo.LimitTime;
        game.Tell(GAME.ENTER_MISSION, new EVTEnterMission(levelInfo)
        {
            mode = mode, items = carried, unfreeItems = unfree, streak = realStreak, levelId = levelInfo.getLevelId(),
            src = hasDoSpecialGuide ? "hintPregame" : "beforegame",
        });
        player.RecordUseItem(levelInfo, unfree);
        Action.keepBelowHidden();
        close(() => game.mahjong.show(setUpBoard, hasInAnim: true, hasOutAnim: false));
        sights.Watch(Action.finishClosing);
    }

    /// <summary>Takes what was chosen out of the stock, and gives the keys of what it cost.</summary>
    private List<PROP_KEY> takeBoosters()
    {
        List<PROP_KEY> unfree = [];
        if (carried.Contains(Torch))
            player.stakeGift(Torch); // the player has watched a video for it
        if (isTorchSelected)
        {
            carried.Add(Torch);
            if (!torchFree)
            {
                unfree.Add(Torch);
                player.stakeTorch();
            }
        }
        foreach (var slot in lstItem.Where(slot => slot.isItemSelected()))
        {
            if (slot.costsItem)
            {
                var taken = player.stakeBooster(slot.getItemKey(), slot.GetBoosterInfo());
                if (taken != default)
                    unfree.Add(taken);
                else if (!slot.GetBoosterInfo().hasInfinite)
                    continue; // it has expired since it was chosen
            }
            carried.Add(slot.getItemKey());
        }
        return unfree;
    }

    private void setUpBoard()
    {
        var board = game.mahjong.scene2D!;
        board.isReviveGame = isRevive;
        board.setCarryItem(carried);
    }
}
