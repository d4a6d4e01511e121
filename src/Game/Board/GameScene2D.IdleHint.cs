using static LanternTiles.Player;

namespace LanternTiles;

// A player who hesitates is shown what could help.
public partial class GameScene2D
{
    /// <summary>Seconds to wait after a move, and after a hint like this.</summary>
    public const float firstOperateTime = 7, secondOperateTime = 5;

    /// <summary>From this many tiles on a torch helps most; up to that many a hammer.</summary>
    private const int tipOrTorchTileNeedNum = 70, hammerTileNeedNum = 16;

    /// <summary>Before this level a free hint is shown, later the button of a booster, unless only item tiles can be taken.</summary>
    private const int tipUnlockLevel = 6;
    private const int freeTipNum = 1;

    public bool hasUseTorchItem;

    /// <summary>The player has begun to play, and has this long until the hint.</summary>
    private bool isOperateDoing;
    private float operatorCountDown;

    /// <summary>The player has done something: the waiting begins anew.</summary>
    public void resetTipsData()
    {
        isOperateDoing = true;
        operatorCountDown = firstOperateTime;
    }

    private void checkNeedTips()
    {
        if (isGameOver || isGamePause || isAnimPause || IsLockItem() || !isOperateDoing || game.guide.isGuidePlaying() || operatorCountDown < 0)
            return;
        operatorCountDown -= Delta;
        if (operatorCountDown > 0)
            return;
        var hasPair = getFreeCoupleMJ(maxCount: 1, maxCoupleNum: 2).Count > 0;
        if (isUnlockItemTips() && hasPair)
            playTipAnim(chooseTipItem());
        else if (helpNum <= 0)
            handleHelpExt(freeTipNum);
    }

    private static bool isUnlockItemTips() => game.player.getMaxLevel() >= tipUnlockLevel;

    /// <summary>The booster that would help now, or the hint when that one is still locked.</summary>
    private PROP_KEY chooseTipItem()
    {
        var key = mjList.Count switch
        {
            >= tipOrTorchTileNeedNum when !hasUseTorchItem => PROP_KEY.K_ITEM_TORCH,
            <= hammerTileNeedNum => PROP_KEY.K_ITEM_HAMMER,
            _ => PROP_KEY.K_ITEM_TIP,
        };
        return game.isItemLocked(key, levelInfo) ? PROP_KEY.K_ITEM_TIP : key;
    }

    /// <summary>The icon of a booster pulses four times; then the waiting goes on.</summary>
    private void playTipAnim(PROP_KEY key)
    {
        if (game.isItemLocked(key, levelInfo))
            return;
        var icon = item2Btn[key].imgIcon.Node;
        Play(TweenHelper.DOTipsElastic(icon, 0.75f, 1).AppendInterval(0.5f).Repeat(4)).OnCompleted(() =>
        {
            if (operatorCountDown <= 0)
                operatorCountDown = secondOperateTime;
        });
    }
}
