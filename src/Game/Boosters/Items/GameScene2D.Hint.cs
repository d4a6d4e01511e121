namespace LanternTiles;

// Frames around tiles that can be taken.
public partial class GameScene2D
{
    /// <summary>Pairs that one hint shows, one after the other.</summary>
    public const int maxHelpNum = 2;

    public Template helpFramePb = null!;

    /// <summary>Pairs that the player still gets shown.</summary>
    public int helpNum;

    /// <summary>The tiles shown last, and their frames.</summary>
    public List<MahjongUnit2D> lstHelp = [];
    public readonly List<EffectUnit2D> listHelpFrame = [];
    private ObjectPool<EffectUnit2D> helpFramePool => field ??= new(maxHelpNum, () => helpFramePb.Make<EffectUnit2D>(Node));

    /// <summary>The tiles to show now: a group that matches, else the free item tiles. None: no move is left.</summary>
    public List<MahjongUnit2D> help()
    {
        var groups = getFreeCoupleMJ(maxHelpNum, isInDessertTime ? 2 : 0);
        return groups.Count > 0
            ? groups[Math.Clamp(maxHelpNum - helpNum, 0, groups.Count - 1)]
            : getFreeMjFromExcept(mjItemList);
    }

    /// <summary>Shows a hint that many times.</summary>
    public void handleHelpExt(int times = maxHelpNum)
    {
        helpNum = times;
        handleHelp();
    }

    /// <summary>Frames the tiles, or those of <see cref="help"/>, and lets them shake.</summary>
    public void handleHelp(List<MahjongUnit2D>? list = null, Action? finishCB = null)
    {
        game.audioManager.PlayEffect("hint");
        lstHelp = list ?? help();
        hideHelpFrame();
        listHelpFrame.ForEach(helpFramePool.Put);
        listHelpFrame.Clear();
        lstHelp.ForEach(ShowHelpFrame);
        finishCB?.Invoke();
    }

    private void ShowHelpFrame(MahjongUnit2D mj)
    {
        var frame = helpFramePool.Get()!;
        listHelpFrame.Add(frame);
        frame.UnitPos = mj.Pos;
        frame.Node.SetParent(mj.Node, keepPlace: false);
        lift(mj);
        ShowOwnFrames();
        mj.playTipsShakeScaleAnim();
    }

    /// <summary>Hinted tiles show their frames; the chosen one has another.</summary>
    private void ShowOwnFrames()
    {
        foreach (var frame in listHelpFrame)
            frame.Node.IsActive = frame.Node.Parent != Node && !(selectFrame.Node.IsActive && selectFrame.UnitPos == frame.UnitPos);
    }

    /// <summary>Takes the frames back from the tiles, which may leave the board.</summary>
    public void hideHelpFrame()
    {
        var shown = listHelpFrame.FindAll(frame => frame.Node.Parent != Node);
        foreach (var frame in shown)
        {
            frame.Node.Parent?.Get<MahjongUnit2D>()?.stopTipShakeScaleAnim();
            frame.Node.IsActive = false;
            frame.Node.SetParent(Node, keepPlace: false);
        }
        if (shown.Count > 0)
            sortSiblingIndex(); // the tiles lay over their neighbours
    }

    /// <summary>Shows the hint anew, while one is owed: the board has changed.</summary>
    public void tryHelp()
    {
        if (helpNum > 0 && !isGameOver)
            handleHelp();
    }
}
