using static LanternTiles.EventConfig;

namespace LanternTiles;

/// <summary>The ways out of a level. The scripts then show the screen that it belongs to.</summary>
public static class LevelExit
{
    private static Game game => Game.getInstance();

    /// <summary>Leaves a level; one of no known type belongs to an activity.</summary>
    /// <param name="mapReason">For the map: one of <see cref="EVTShowMapScene.Reason"/>.</param>
    /// <param name="modeReason">For the screens of other modes: one of <see cref="EVTShowStageScene.Reason"/>.</param>
    public static void Leave(LevelInfo level, string mapReason, string modeReason)
    {
        if (level.LevelType == LevelType.Normal)
            Tell(GAME.SHOW_MAP_SCENE, new EVTShowMapScene(mapReason));
        else if (level.LevelType == LevelType.Adventure)
            Tell(GAME.SHOW_MAP_SCENE, new EVTShowMapScene(EVTShowMapScene.Reason.ADVENTURE));
        else
            Tell(SceneOf(level.LevelType), new EVTShowStageScene(modeReason, level));
    }

    /// <summary>Goes on when the advertising service has shown a picture, or at once when none is due.</summary>
    public static void AfterInterstitial(Action next)
    {
        game.adManager.setInterstitialCb(next);
        EventManager.GetInstance().DispachEvent(GAME.CHECK_INTERSTITIAL, new EVTCheckInterstitial());
    }

    /// <summary>Tells the scripts what a normal level has put into the piggy bank, which begins anew.</summary>
    /// <param name="more">What comes on top.</param>
    public static void SettlePiggyGain(LevelInfoNormal level, int more = 0)
    {
        var gain = game.player.getPropInt(Player.PROP_KEY.K_PIGGY_GAIN_MONEY, 0);
        game.player.resetPiggyGainMoney();
        Tell(GAME.PIGGY_GAIN_SETTLEMENT, new PiggyGainSettlement { chapterId = level.Chapter, missionId = level.Mission, gainNum = gain + more });
        Util.Log("costGainPiggyMoney = " + gain);
    }

    private static GAME SceneOf(LevelType type) => type switch
    {
        LevelType.Stage => GAME.SHOW_STAGE_SCENE,
        LevelType.Trail => GAME.SHOW_TRAIL_SCENE,
        LevelType.ClimbTower => GAME.SHOW_CLIMBTOWER_SCENE,
        _ => GAME.SHOW_ACTIVITY_SCENE,
    };

    private static void Tell(GAME evt, object record) => EventManager.GetInstance().DispachLuaEvent(evt, Json.Write(record));
}
