namespace LanternTiles;

// The level is over. Whoever decides that gets the action that shows it, and runs it after the animations.
public partial class GameScene2D
{
    public Template winViewPb = null!;

    /// <summary>Tiles left at the end, and seconds that it took.</summary>
    private int leftTileNum, finishTime;

    /// <summary>Decides the level at once: no more taps, all clocks stand.</summary>
    public void setGameOver(bool isWin)
    {
        isAnimPause = true;
        leftTileNum = LeftTileNum;
        isGameOver = true;
        isGameWin = isWin;
        lockTouch("game over");
        finishTime = (int)(Game.now(true) - startAt);
    }

    public void pass() { } // TODO
    public void win() { } // TODO
    public void updateLevelStreak(bool isWin) { } // TODO
    public void saveEnergy() { } // TODO
    public void setNormalBgm() { } // TODO
    public void forceCloseEffect() { } // TODO
}
