/*
 * Shows the goal of a level as icons and a translated sentence, in an open or a completed look.
 * init sets up the icons and leaves text and look to setComplete, then puts the boss text over it
 * when there is a boss.
 */
using static LanternTiles.Language.LanguageID;

namespace LanternTiles;

/// <summary>Tells what the level asks for, or that it is done.</summary>
public class GoalView : Behaviour
{
    // By the mode of the level.

    private static readonly Language.LanguageID[] goalTxts =
        [goal_tiles, goal_runes, goal_elves, goal_goblins, goal_goblins, goal_embers, goal_collections];

    private static readonly Language.LanguageID[] completeTxts =
        [goalDone_tiles, goalDone_runes, goalDone_elves, goalDone_goblins, goalDone_goblins, goalDone_embers, goalDone_collections];

    public Node goComplete = null!, goUncomplete = null!;
    public Text txtGoal = null!;
    public List<TargetIcon> lstTargetIcon = [];

    public void init(EditorData data, bool complete, bool hasBoss)
    {
        lstTargetIcon.ForEach(icon => icon.Node.IsActive = false);
        foreach (var (icon, mode) in lstTargetIcon.Zip(hasBoss ? [TargetIcon.BossMode] : data.modes))
        {
            icon.Node.IsActive = true;
            icon.init(data, mode);
        }
        setComplete(data, complete);
        // Must follow setComplete, which writes the same text; calling setComplete again later
        // replaces the boss text.
        if (hasBoss)
            txtGoal.Value = LanguageMgr.getInstance().GetText(goal_boss); // he is beaten on the board
    }

    public void setComplete(EditorData data, bool complete)
    {
        var texts = complete ? completeTxts : goalTxts;
        var text = CollectHelper.GetItemWrap(texts, data.mode, texts[0]);
        // Just the open goal has this wording for a single sprite home, as completeTxts holds
        // goalDone_embers instead.
        if (text == goal_embers && data.units.Count(unit => GameConfig.isSpriteHome(unit.v)) == 1)
            text = goal_embers_jar;
        // Comes last because several modes outrank the text of any single one, the jar included.
        if (data.modes.Length > 1)
            text = complete ? goalDone_all : goal_all;
        txtGoal.Value = LanguageMgr.getInstance().GetText(text);
        goComplete.IsActive = complete;
        goUncomplete.IsActive = !complete;
    }
}
