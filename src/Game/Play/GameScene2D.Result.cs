using static LanternTiles.EventConfig;

namespace LanternTiles;

// The result of a level that was won: for the profile, for whoever listens, and to be seen.
public partial class GameScene2D
{
    private const int WandTile = (int)GameConfig.ITEM_TABLET.WAND;

    /// <summary>What the level has brought. The profile has it since the last pair, with the bonus that is counted afterwards.</summary>
    private readonly WinView.Data result = new();

    public void showWinView()
    {
        forceCloseEffect();
        game.adManager.showBanner(false);
        game.audioManager.FadeMusic(1, 0); // the music was silent during the bonus
        game.audioManager.PlayMusic("bgm_win", true);
        readResult();
        Util.Log("宝石的品质是" + result.jewelQuality);
        storeBest(result);
        noteWin();
        game.player.settleWin();
        goWitchAnim.Node.Destroy(0.2f); // the dialog shows a witch of its own
        if (levelInfo.LevelType is LevelType.Normal or LevelType.Adventure)
            winViewPb.Make<WinView>(Util.getCurrentCanvas()).init(result);
        else
            showActivityWinView(result, leaveActivityLevel, Player.isRoguelike(levelInfo.LevelType));
    }

    /// <param name="bonus">Points that are still to come.</param>
    /// <param name="snow">Flakes that come with them.</param>
    private void readResult(int bonus = 0, int snow = 0)
    {
        result.levelInfo = levelInfo;
        result.mode = levelData.mode;
        result.score = score.getScore() + bonus;
        result.star = score.getStar(bonus);
        result.time = finishTime;
        result.tileNum = leftTileNum;
        result.hasWand = levelData.units.Any(unit => unit.v == WandTile);
        result.isTriggerWand = isTriggerDT2;
        result.dessertRewardTimes = wand.currentTaskIdx;
        result.snowNum = snowNum + snow;
        result.jewelQuality = JewelQuality;
    }

    /// <summary>The profile keeps the result until everybody has heard of it.</summary>
    private void noteWin() => game.player.noteWin(new()
    {
        matches = totalMatchCardNum,
        combos = comboObject.TotalComboNum,
        result = new()
        {
            levelInfo = levelInfo, levelId = levelInfo.getLevelId(), chapter = levelInfo.Normal.Chapter, mission = levelInfo.Normal.Mission,
            isNewestLevel = isNewestLevel, isUnlockNew = result.isUnlockNew, difficult = (int)missionInfo.DifficultLevel, mode = result.mode,
            score = result.score, star = result.star, time = result.time, tileNum = result.tileNum,
            oldScore = result.oldMissionScore, oldStar = result.oldMissionStar,
            hasWand = result.hasWand, dessertRewardTimes = result.dessertRewardTimes, snowNum = result.snowNum, jewelQuality = result.jewelQuality,
            wonAt = Game.now(true),
        },
    });

    private void doWinNormal(WinView.Data data)
    {
        var (player, chapter, mission) = (game.player, levelInfo.Normal.Chapter, levelInfo.Normal.Mission);
        data.oldMissionStar = player.getStar(chapter, mission);
        data.oldMissionScore = player.getMissionScore(chapter, mission);
        storeBest(data);
        data.isUnlockNew = mission + 1 > player.getMaxMission(chapter);
        player.setMaxMission(chapter, mission + 1, false, false);
        if (!data.isTriggerWand)
        {
            player.dt2Info.PlayTimes++;
            player.saveDT2();
        }
    }

    private void doWinAdventure(WinView.Data data)
    {
        if (game.player.adventureInfo.GetInfo(levelInfo.Adventure.ID, false) is { } best)
            (data.oldMissionScore, data.oldMissionStar) = (best.score, best.star);
        storeBest(data);
    }

    /// <summary>Score and stars, each where it is the best so far.</summary>
    private void storeBest(WinView.Data data)
    {
        var player = game.player;
        if (levelInfo.LevelType == LevelType.Normal)
        {
            var (chapter, mission) = (levelInfo.Normal.Chapter, levelInfo.Normal.Mission);
            if (data.score >= player.getMissionScore(chapter, mission))
                player.setMissionScore(chapter, mission, data.score, false);
            if (data.star >= player.getStar(chapter, mission))
                player.setStar(chapter, mission, data.star, false);
        }
        else if (levelInfo.LevelType == LevelType.Adventure && player.adventureInfo.GetInfo(levelInfo.Adventure.ID, false) is { } best
            && (data.score > best.score || data.star > best.star))
        {
            (best.score, best.star) = (Math.Max(best.score, data.score), Math.Max(best.star, data.star));
            player.saveAdventure();
        }
    }

    /// <summary>The result of a level that the scripts have made.</summary>
    /// <param name="claimCb">Called when the player has taken what it brings.</param>
    private static void showActivityWinView(WinView.Data data, Action claimCb, bool isUseBuffPool)
    {
        data.isUseBuffPool = isUseBuffPool;
        if (Util.showView(game.loadAsset<Template>("WinView", "activitycom"))?.Get<LuaBehaviour>() is not { } view)
        {
            claimCb();
            return;
        }
        view.setLuaCallBack("setClaimCb", claimCb);
        view.doLuaFunction("updateView", Json.Write(data));
    }

    private void leaveActivityLevel() =>
        LevelExit.AfterInterstitial(() => LevelExit.Leave(levelInfo, EVTShowMapScene.Reason.DEFAULT, EVTShowStageScene.Reason.WIN));

    /// <summary>Nothing of dessert time, free-out or boss time is to be seen any more.</summary>
    public void forceCloseEffect()
    {
        forceCloseDessert();
        forceCloseFreeout();
        setBossEffectEnable(false);
    }
}
