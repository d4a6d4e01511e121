using System.Numerics;

namespace LanternTiles;

// The goals in the head of the board, and the bar of the runes.
public partial class GameScene2D
{
    public const float runeScaleRate = 0.5f;

    private const MissionMode BossMode = (MissionMode)TargetIcon.BossMode;

    /// <summary>Where the goals and the timer stand.</summary>
    public Node goTargetRoot = null!;

    /// <summary>The goal of a level with one mode.</summary>
    public TargetIcon goTargetIcon = null!;

    /// <summary>The goals of other levels, one for each mode.</summary>
    public List<TargetIcon> lstTargetIcon = [];
    private List<TargetIcon> shownTargetIcons = [];

    public Node runeBG = null!;
    public Button runePanel = null!;
    public Node runeRoot = null!;
    public Template runePb = null!;
    public readonly List<Rune2D> lstRune = [];

    /// <summary>The bar of a level with several maps.</summary>
    public MultiPartProgress goMultiLevel = null!;
    public Template pbMultiLevel = null!;

    /// <summary>On the first map the bar appears only after a view of its own.</summary>
    public bool isUseMultiLevelFindView;

    /// <summary>The bar grows with every tile.</summary>
    public bool isMultiLevelAutoProgress;

    /// <summary>Counted tiles at the start of this map.</summary>
    private float multiLevelProgressNum;

    public bool isRuneMission => missionData.modes.Contains((int)MissionMode.Rune);
    public bool isElementMission => missionData.modes.Contains((int)MissionMode.Element);

    /// <summary>What the goals ask for. In a level with a boss he is the only goal.</summary>
    private int[] goalModes => hasBoss ? [TargetIcon.BossMode] : missionData.modes;

    public void initTargetIcon()
    {
        var modes = goalModes;
        goTargetIcon.Node.IsActive = false;
        lstTargetIcon.ForEach(icon => icon.Node.IsActive = false);
        shownTargetIcons = modes.Length <= 1 ? [goTargetIcon] : lstTargetIcon;
        foreach (var (icon, mode) in shownTargetIcons.Zip(modes))
        {
            icon.Node.IsActive = true;
            icon.init(missionData, mode);
        }
        runeBG.IsActive = isRuneMission;
        if (isRuneMission)
            initRunes();
    }

    /// <summary>One slot for each pair of runes.</summary>
    private void initRunes()
    {
        foreach (var runes in mjRuneList.GroupBy(mj => mj.id))
        {
            for (var pair = 0; pair < runes.Count() / 2; pair++)
            {
                var rune = runePb.Make<Rune2D>(runeRoot);
                rune.Node.Scale = new Vector2(runeScaleRate);
                rune.init(runes.Key);
                lstRune.Add(rune);
            }
        }
        updateRunes();
        moveCenterDown(runeBG.Rect);
    }

    private void clearRunes()
    {
        lstRune.ForEach(rune => rune.Node.Destroy());
        lstRune.Clear();
        if (runeBG.IsActive)
            moveCenterDown(new Rect(default, -runeBG.Size));
    }

    /// <summary>Makes room for a panel above the board.</summary>
    private void moveCenterDown(Rect panel)
    {
        centerVec2.Y -= panel.Size.Y / 2;
        centerSizeDelta.Y -= panel.Size.Y;
    }

    /// <summary>What is left to do, for each mode of the level.</summary>
    public List<int> getTargetNum() => [.. goalModes.Select(mode => (MissionMode)mode switch
    {
        MissionMode.Rune => mjRuneList.Count,
        MissionMode.Sprite => mjSpriteList.Count,
        MissionMode.Goblin => mjGoblinList.Count,
        MissionMode.Element => mjSpriteHomes.Count,
        MissionMode.Collect => mjCollections.Count,
        BossMode => isBossDead() ? 0 : 1,
        _ => mjCommonList.Count - mjRockList.Count,
    })];

    /// <summary>Shows what is left to do.</summary>
    public void updateTargetNum()
    {
        if (isInBossTime)
            updateBossTileNum();
        foreach (var (icon, num) in shownTargetIcons.Zip(getTargetNum()))
            icon.Get<GameTargetIcon>()?.updateTargetNum(num);
        if (isMultiLevelAutoProgress && goMultiLevel.Node.IsActive)
            goMultiLevel.SetPartProgress((multiLevelProgressNum - mjCommonList.Count) / multiLevelProgressNum, 0.5f);
    }
}
