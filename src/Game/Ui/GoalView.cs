/*
 * Shows the goal of a level as a row of icons and a sentence, in an open or a completed look. init
 * fills the icons and ends in setComplete, which can be called again alone when the state changes.
 */
namespace LanternTiles;

/// <summary>Tells what the level asks for, or that it is done.</summary>
public class GoalView : Behaviour
{
    /// <summary>
    /// Indexed by data.mode, as is completeTxts, so both need an entry at the same place for modes
    /// 0 to 6.
    /// </summary>
    private static readonly string[] goalTxts =
    [
        "Clear all tiles", "Activate all runes", "Save all elves", "Catch all goblins", "Catch all goblins", "Save all elves",
        "Collect all collections",
    ];

    private static readonly string[] completeTxts =
    [
        "All tiles cleared!", "You activated all runes!", "You saved all elves!", "You caught all goblins!",
        "You caught all goblins!", "You saved all elves!", "You collect all collections!",
    ];

    private static readonly int[] missionModeBoss = [7];

    public Node goComplete = null!, goUncomplete = null!;
    public Text txtGoal = null!;
    public List<TargetIcon> lstTargetIcon = [];

    public void init(EditorData data, bool complete, bool hasBoss)
    {
        lstTargetIcon.ForEach(icon => icon.Node.IsActive = false);
        // Zip stops at the shorter list: with two modes, two icons show and the rest stay hidden
        // from the line above.
        foreach (var (icon, mode) in lstTargetIcon.Zip(hasBoss ? missionModeBoss : data.modes))
        {
            icon.Node.IsActive = true;
            icon.init(data, mode);
        }
        setComplete(data, complete);
    }

    public void setComplete(EditorData data, bool complete)
    {
        txtGoal.Value = (complete ? completeTxts : goalTxts)[data.mode];
        goComplete.IsActive = complete;
        goUncomplete.IsActive = !complete;
    }

    public void close()
    {
        Get<StateAnimation>()?.Play("goalView_end");
        Get<ViewAction>()?.closeInFixedTime(0.44f, null);
    }
}
