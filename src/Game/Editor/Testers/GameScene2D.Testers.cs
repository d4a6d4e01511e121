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
        btnTurnplate.Clicked += tryHandleSkill;
        btnExecute.Clicked += () => SecretDoor.HandleRawCmd(gmCmd.Text);
        On(GAME.SECRET_DOOR_OPEN, () => setSecretDoorEnable(true));
        On(GAME.SECRET_DOOR_CLOSE, () => setSecretDoorEnable(false));
        setSecretDoorEnable(game.IsSecretDoorOpen);
    }

    public void setSecretDoorEnable(bool enable) => testers.IsActive = enable; // TODO: logs the state of the board

    private void forceWin()
    {
        if (isGameOver)
            return;
        tryFirstOp();
        setGameOver(true);
        isGMGameOver = true;
        pass();
    }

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
        game.audioManager.PlayEffect("button");
        if (isInDessertTime)
            return;
        if (inputSkillID.Text != "")
        {
            handleSkill(Util.parseInt(inputSkillID.Text));
            return;
        }
        setMJToCenter(true, 1, null, true);
        if (isMultiLevel)
            enterCurrentLevel(true);
    }
}
