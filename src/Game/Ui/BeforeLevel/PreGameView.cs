using static LanternTiles.EventConfig;
using static LanternTiles.Player;

namespace LanternTiles;

/// <summary>The dialog before a level: what it asks for, the boosters to take along, and the way in.</summary>
public partial class PreGameView : Behaviour, IUpdate
{
    private const float CloseTime = 0.44f;

    /// <summary>The boosters in the order of their slots.</summary>
    private static readonly PROP_KEY[] slotKeys =
        [PROP_KEY.K_TABLET_TIPS, PROP_KEY.K_TABLET_HAMMER, PROP_KEY.K_TABLET_DESSERT, PROP_KEY.K_TABLET_DASH, PROP_KEY.K_TABLET_TIMER];

    public Node goRoot = null!;
    public Button btnClose = null!, btnGo = null!, btnGoal = null!;
    public Level level = null!;
    public Node goItems = null!;
    public List<PreItem> lstItem = [];

    /// <summary>Tells what a booster does, in place of the title above the slots: the last one that was ticked, or the next one when the player asks.</summary>
    public Text about = null!;
    public Node boostersTitle = null!;
    public Button btnAbout = null!;

    private int asked = -1;

    private LevelInfo levelInfo = new();
    private bool isRevive;

    /// <summary>The tile set of the level can be used. Otherwise the player is asked whether to download it.</summary>
    private bool isTileSetLoaded;

    /// <summary>The free torch is on offer.</summary>
    private bool isShowBoosterView;

    private static Game game => Game.getInstance();
    private static Player player => game.player;
    private static EventManager Bus => EventManager.GetInstance();

    private ViewAction Action => Get<ViewAction>()!;

    /// <summary>False when there is no such level: then the view is to go at once.</summary>
    public bool init(LevelInfo info, bool torchFree, bool isRevive)
    {
        (levelInfo, this.torchFree, this.isRevive) = (info, torchFree, isRevive);
        isTileSetLoaded = game.preGame.SelectTile(info);
        if (player.getTopLevel() >= game.dynamicTileSetConfig.AutoDownloadLevel)
            Bus.DispachLuaEvent(GAME.DYNAMIC_TILESET_DOWNLOAD_AUTO);
        level.init(info);
        game.initFailTime(info);
        initItems();
        initTorch();
        if (!initLevel())
            return false;
        updateTorch(); // the offer of one depends on the level
        initStreak();
        return true;
    }

    private void initItems()
    {
        foreach (var (index, (slot, key)) in lstItem.Zip(slotKeys).Index())
        {
            game.getItemLockState(key, levelInfo, out var locked, out var free);
            slot.setIsLocked(locked);
            slot.init(key, levelInfo, index, this, free);
        }
        // While no level opens any of them yet, a row of locks would only promise what never comes.
        goItems.IsActive = slotKeys.Any(game.hasUnlockLevel);
        btnAbout.Node.IsActive = lstItem.Exists(slot => slot.unlockNode.IsActive);
    }

    public void tellAbout(PROP_KEY booster)
    {
        about.Value = LanguageMgr.getInstance().GetText(booster switch
        {
            PROP_KEY.K_TABLET_TIPS => "item_take_tip",
            PROP_KEY.K_TABLET_HAMMER => "item_take_hammer",
            PROP_KEY.K_TABLET_DESSERT => "item_take_dessert",
            PROP_KEY.K_TABLET_DASH => "item_take_dash",
            PROP_KEY.K_TABLET_TIMER => "item_take_timer",
            _ => "item_desc_torch",
        });
        boostersTitle.IsActive = false;
    }

    private void tellAboutNext()
    {
        var open = lstItem.FindAll(slot => slot.unlockNode.IsActive);
        if (open.Count == 0)
            return;
        var slot = open[++asked % open.Count];
        tellAbout(slot.getItemKey());
        slot.nod();
    }

    protected override void Started()
    {
        mask.IsActive = isLockBtn();
        press(btnClose, () => close(null));
        press(btnGo, onGoClicked);
        btnGoal.Clicked += () =>
        {
            if (!limitCb())
                clickForGuide(GuideMap.PRE_GAME_VIEW.BTN_GOAL);
        };
        press(btnTorch, handleTorchClicked);
        if (torchCoinFrame.IsActive)
            Action.holdBack(btnTorch.Node);
        press(btnAbout, tellAboutNext);
        press(goStreak, () =>
        {
            if (!game.guide.isPressTaken) // the tutorial that has taken this press has told the same
                showStreakView();
        });
        addEvent();
        Action.onBack(() =>
        {
            if (!game.isBackeyLocked())
                btnClose.Click();
        });
    }

    /// <summary>A button does nothing, and is not heard, while a tutorial is due or something plays that it would disturb.</summary>
    public void press(Button button, Action action) => button.Clicked += () =>
    {
        if (limitCb())
            return;
        AudioManager.getInstance().PlayEffect("button");
        action();
    };

    private void addEvent()
    {
        Bus.On<EVTPropChange>(GAME.PROP_CHANGE, this, evt =>
        {
            if (evt.key == nameof(PROP_KEY.K_ITEM_TORCH))
                updateTorch();
        });
        Bus.AddEventListener(GAME.VIP_REFRESH, this, _ => updateTorch());
        Bus.AddEventListener(GAME.VIDEO_LOADED_FINISHED, this, _ => updateTorch());
        Bus.AddEventListener(GAME.VIDEO_CLOSED, this, _ => isShowBoosterView = false);
        Bus.AddEventListener(GAME.DYNAMIC_TILESET_DOWNLOAD_FINISHED, this, _ => isTileSetLoaded = isTileSetLoaded || game.preGame.SelectTile(levelInfo));
        Bus.AddEventListener(GAME.DYNAMIC_TILESET_DOWNLOAD_PLAYER_ACCEPT, this, _ => tryEnterGame());
        Bus.AddEventListener(GAME.DYNAMIC_TILESET_DOWNLOAD_PLAYER_REFUSE, this, _ => tryEnterGame());
        GuideTargets.Listen(this, GuideMap.GUIDE_VIEW_INDEX.PRE_GAME_VIEW, Node, getGuideTarget);
    }

    protected override void Destroyed()
    {
        game.guide.resetCurrentTrigger();
        Bus.RemoveEventListener(this);
        MahjongImage.ClearUnusedTiles();
    }

    /// <summary>Buttons don't react: a tutorial is due, or something plays that they would disturb.</summary>
    public bool isLockBtn() => isGuideDue() || isShowBoosterView || isPlayAnim;

    public bool limitCb() => !Action.isViewActionFinished() || isLockBtn();

    /// <param name="cb">Called when the view is gone.</param>
    public void close(Action? cb) => Action.closeInFixedTime(CloseTime, cb, "pregame_end");
}
