using static LanternTiles.Guide;

namespace LanternTiles;

// What the tutorial explains in the middle of a level, and what it lights up and points at on the board.
public partial class GameScene2D
{
    public Template guideTipPb = null!;

    /// <summary>Marks a creature or a blocker that the tutorial speaks of.</summary>
    public Template guideMarkPb = null!;

    private readonly List<Node> goGuideTips = [];

    /// <summary>Explains something in the middle of the level. No time passes until the player has read it. False without such a lesson.</summary>
    public bool teach(SpecialTrigger lesson)
    {
        if (!game.guide.deal(lesson, GuideView, guideRoot))
            return false;
        var reading = $"{lesson} explained";
        StopClocks(reading);
        runClocksWhenRead();
        return true;

        void runClocksWhenRead() // asks again and again, as a lesson can go in other ways than by a tap
        {
            if (game.guide.isGuidePlaying(lesson))
                After(0.1f, runClocksWhenRead);
            else
                RunClocks(reading);
        }
    }

    private void registerGuideActions()
    {
        GuideTargets.Listen(this, GuideMap.GUIDE_VIEW_INDEX.GAME_VIEW, guideRoot, getUI);
        OnGuide(GUIDE_ACTION_TYPE.HIGHLIGHT_MJ, highlightMJ);
        OnGuide(GUIDE_ACTION_TYPE.HIGHLIGHT_GAME_REALBODY, highlightRealbodies);
        OnGuide(GUIDE_ACTION_TYPE.CLOSE_HIGHLIGHT_GAME_REALBODY, _ => closeGuideTips());
        OnGuide(GUIDE_ACTION_TYPE.HIGHLIGHT_ALL_MAGIC_MJ, _ => handleHelp(mjCommonList.FindAll(mj => GameConfig.isMagic(mj.id)), null));
        OnGuide(GUIDE_ACTION_TYPE.CLOSE_HIGHTLIGHT_ALL_MAGIC_MJ, _ => hideHelpFrame());
    }

    private Node? getUI(int uiId) => (GuideMap.GAME_VIEW)uiId switch
    {
        GuideMap.GAME_VIEW.RUNE_PANEL => runePanel.Node,
        GuideMap.GAME_VIEW.BTN_PET_SKILL => petSkillButton?.Node,
        GuideMap.GAME_VIEW.BTN_CONFIRM => petPanel.fingertip,
        GuideMap.GAME_VIEW.BOSS_PROGRESS => battle?.Stage.bossTimer.Node,
        GuideMap.GAME_VIEW.BOSS_HP => battle?.Stage.bossUI.HPTrack,
        GuideMap.GAME_VIEW.LEVEL_PROGRESS => goMultiLevel.Node,
        GuideMap.GAME_VIEW.TIMER => goTimer?.Node,
        _ => null, // boosters answer themselves
    };

    /// <param name="param">Place of a tile, and how the light differs from it.</param>
    private void highlightMJ(string param)
    {
        int[] numbers = [.. Util.parseInts(param, '|'), 0, 0, 0, 0, 0, 0, 0];
        if (mjList.Find(mj => mj.Pos == new Int3(numbers[0], numbers[1], numbers[2])) is { } mj)
            GuideTargets.LightUp(mj.Node, numbers.AsSpan(3), guideRoot);
    }

    /// <param name="param">Places, separated by commas.</param>
    private void highlightRealbodies(string param)
    {
        foreach (var place in param.Split(','))
        {
            int[] numbers = [.. Util.parseInts(place, '|'), 0, 0, 0];
            if (GetRealbody(new Int3(numbers[0], numbers[1], numbers[2])) is { } body)
                goGuideTips.Add(guideMarkPb.Make(body.Node));
            else
                Log.Error($"nothing to light up at {place}");
        }
    }

    public void closeGuideTips()
    {
        foreach (var mark in goGuideTips.Where(mark => mark.Exists()))
            mark.Destroy();
        goGuideTips.Clear();
    }
}
