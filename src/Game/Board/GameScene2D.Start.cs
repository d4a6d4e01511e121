namespace LanternTiles;

// The level's way from the loaded scene to its deal, the steps of each frame, and the end of the board.
public partial class GameScene2D
{
    /// <summary>Seconds of play so far, pauses left out.</summary>
    public float playTime;

    /// <summary>The boosters that the player took along.</summary>
    public List<Player.PROP_KEY> lstItem = [];

    /// <summary>The music of the level, and the bundle it lies in.</summary>
    public string bgmNormal = "Assets/Update/Game/Game/Audio/bgm5.mp3";
    public string bgmAB = "game";

    public PreGame.MissionInfo missionInfo = new();

    /// <summary>The win streak that counts for this level.</summary>
    public int realStreak;
    public bool isRuneMission, isElementMission;

    /// <summary>As far as the player has come.</summary>
    public bool isNewestLevel;

    /// <summary>Has several maps; this is not the first of them.</summary>
    public bool isMultiLevel, isSpecialTransition;

    // TODO: the level start

    public void setCarryItem(List<Player.PROP_KEY> items) => lstItem = items;
    public void setTorchEnable(bool enable) { } // TODO
    public void setTimerEnable(bool enable) { } // TODO
    public void initTargetIcon() { } // TODO

    /// <summary>Makes room for a panel above the board.</summary>
    private void moveCenterDown(Rect panel)
    {
        centerVec2.Y -= panel.Size.Y / 2;
        centerSizeDelta.Y -= panel.Size.Y;
    }

    /// <summary>Covers the screen until the board is dealt.</summary>
    public void playTransitionLoop() { } // TODO
    public void playTransitionOut(Action? cb) => cb?.Invoke(); // TODO
}
