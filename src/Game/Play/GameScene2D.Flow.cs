namespace LanternTiles;

// The start of play, the first move, pauses and locks.
public partial class GameScene2D
{
    public Score score = null!;
    public Timer? goTimer;
    public Template timerPb = null!;
    public Node? pauseView;

    /// <summary>The countdowns stand still while an animation runs.</summary>
    public bool isAnimPause;

    /// <summary>Somebody holds the pause.</summary>
    public bool isGamePause;

    // TODO: all of this

    public void startGame() => isGameStarted = true;
    public bool isTouchLock() => !isGameStarted;
    public void lockTouch(string reason) { }
    public void unlockTouch(string reason) { }

    /// <summary>Boosters can't be used now.</summary>
    public bool IsLockItem() => isTouchLock();
    public void setIsGaming(bool isGaming) { }
    public void updateGamePauseLock(bool isLock, string reason) { }
    public void handlePauseClicked() => showPauseView();
    public void showPauseView() { }
    public void closePauseView() { }
    private void timeCountdown(int time) { }

    /// <summary>Tells all tiles anew which ones touch them.</summary>
    public void dealMJInclusionDeps(bool ignoreTorch)
    {
        for (var i = 0; i < mjList.Count; i++)
            dealMJInclusionDep(mjList[i], false, i + 1, -1);
    }

    /// <summary>Where target touches origin, or 0.</summary>
    public static MahjongLayout.DIR isOriginMJInclusionByTarget(MahjongUnit2D origin, MahjongUnit2D target) => 0;
}
