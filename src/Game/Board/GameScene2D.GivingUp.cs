namespace LanternTiles;

// A slip in a level's file or in the content never keeps the player behind the leaves: whatever goes wrong, he gets back.
public partial class GameScene2D
{
    /// <summary>Seconds that a level may take to begin. Pauses and dialogs, where the player takes his time, don't count.</summary>
    private const float LongestEntry = 30;
    private float entryTime;

    /// <summary>Takes a step without which there is no board.</summary>
    private void orGiveUp(Action step)
    {
        try
        {
            step();
        }
        catch (Exception error)
        {
            Log.Exception(error, nameof(GameScene2D));
            onGenerateFail();
        }
    }

    /// <summary>Leaves a level that has come to a stop before it began.</summary>
    private void watchEntry()
    {
        if (isGameStarted)
            entryTime = 0;
        else if (isCovered || !isGamePause && !UIDepth.IsDialogOpen)
            entryTime += Delta;
        if (entryTime > LongestEntry)
            onGenerateFail();
    }

    private void onGenerateFail()
    {
        if (game.player.gamingInfo.isGaming) // on an earlier map of this level: the player has lost nothing
        {
            setIsGaming(false);
            if (isHeartAtStake)
                returnHeart();
        }
        forceQuit(null);
        Util.showToast("generate failed, mission error", 2, 0.3f, 0.3f);
    }

    /// <summary>Leaves the level without a result.</summary>
    public void forceQuit(LevelInfo? info)
    {
        state.Leave();
        game.player.returnStakes();
        LevelExit.Leave(info ?? levelInfo, EVTShowMapScene.Reason.DEFAULT, EVTShowStageScene.Reason.DEFAULT);
    }
}
