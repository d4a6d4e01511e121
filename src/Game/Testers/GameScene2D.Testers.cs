/*
 * Connects the testers' controls on the board to the game. registerTesterEvents wires the buttons
 * and the open and close events, which all lead to setSecretDoorEnable. Showing the controls also
 * logs the board and fills the inspector if it has no rows yet. The forced win and revive do
 * nothing once the game is over, and otherwise set isGMGameOver before they hand over to pass or
 * revive.
 */
using static LanternTiles.EventConfig;

namespace LanternTiles;

// What testers can do on the board while their console is open.
public partial class GameScene2D
{
    public Node testers = null!;
    public Button btnPass = null!, btnQuit = null!, btnTurnplate = null!, btnExecute = null!;
    public TextField inputSkillID = null!, gmCmd = null!;

    /// <summary>A tester has ended the level.</summary>
    public bool isGMGameOver;

    private void registerTesterEvents()
    {
        btnPass.Clicked += forceWin;
        btnQuit.Clicked += forceRevive;
        ViewAction.press(btnTurnplate, tryHandleSkill);
        SecretDoor.Wire(gmCmd, btnExecute);
        On(GAME.SECRET_DOOR_OPEN, () => setSecretDoorEnable(true));
        On(GAME.SECRET_DOOR_CLOSE, () => setSecretDoorEnable(false));
        // Applies the present state once, as a console that is already open raises no event here.
        setSecretDoorEnable(game.IsSecretDoorOpen);
    }

    public void setSecretDoorEnable(bool enable)
    {
        testers.IsActive = enable;
        if (!enable)
            return;
        dump();
        // The rows outlive hiding, so only an empty panel is filled; otherwise each opening would
        // add them all again. Without an inspector on the node nothing happens.
        if (testers.Get<DynamicInspector>() is { IsEmpty: true } panel)
            initDynamicInspector(panel);
    }

    /// <summary>How pairs and shuffled tiles fly.</summary>
    private void initDynamicInspector(DynamicInspector panel)
    {
        pairAnimation.AddTo(panel);
        panel.Add(nameof(isNewShuffle), () => isNewShuffle, value => isNewShuffle = value);
        shuffleAnimation.AddTo(panel);
    }

    /// <summary>Logs the state of the board.</summary>
    public void dump()
    {
        Util.Log("----------------------dump start----------------------");
        Util.LogF("GamePauseLock: lock:{0}, num:{1}", gamePauseLock.IsLocked, gamePauseLock.LockNum);
        Util.LogF("{0}@@@{1}", "dump mj: ", string.Join(", ", mjList.Select(mj => $"{mj.Pos}: {mj.id}")));
        Util.Log("----------------------dump end----------------------");
    }

    private void forceWin()
    {
        if (isGameOver)
            return;
        tryFirstOp();
        setGameOver(true);
        isGMGameOver = true;
        pass();
    }

    /// <summary>
    /// Unlike forceWin, it does not call setGameOver itself; it saves the energy before reviving
    /// and cancels a running skill last.
    /// </summary>
    private void forceRevive()
    {
        if (isGameOver)
            return;
        tryFirstOp();
        saveEnergy();
        isGMGameOver = true;
        revive();
        cancelSkill(false);
    }

    /// <summary>Runs the skill whose number is in the field; without one, begins the map of a level with several again.</summary>
    private void tryHandleSkill()
    {
        if (isInDessertTime)
            return;
        if (inputSkillID.Text != "")
        {
            var skill = Util.parseInt(inputSkillID.Text);
            handleSkill(skill);
            // The cast only serves the log: a number that the enum doesn't name is written as
            // digits.
            Util.Log($"发动技能{(PetSkills.SkillID)skill}");
            return;
        }
        setMJToCenter(true, 1, null, true);
        // The call above runs for every level, but only one with several maps is entered again.
        if (isMultiLevel)
            enterCurrentLevel(true);
    }
}
