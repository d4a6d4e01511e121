using static LanternTiles.EventConfig;
using static LanternTiles.Player;

namespace LanternTiles;

// The level is won: what the profile learns at once, then the bonus, the way out and the result. Whoever finds the level
// decided gets the action that shows it, and runs it when the board has come to rest.
public partial class GameScene2D
{
    /// <summary>Seconds before the level is called done; sprites need longer to leave.</summary>
    private const float WIN_NORMAL_DELAY = 0.2f, WIN_SPRITE_DELAY = 1;

    public Template winViewPb = null!;

    /// <summary>Tiles left at the end, and seconds that it took.</summary>
    private int leftTileNum, finishTime;

    /// <summary>Seconds left on the level's clock.</summary>
    private int timerMissionLeftTime;

    /// <summary>The newest level was won at the first try.</summary>
    private bool isFirstPass;

    /// <summary>Another map of this level follows.</summary>
    private bool hasNextMap => game.mahjong.currentData.MapIndex < missionInfo.MapIDs.Count - 1;

    /// <summary>The level asks for something else than all tiles: those that are left bring points.</summary>
    private bool hasBonus => !hasBoss && (MissionMode)missionData.mode
        is MissionMode.Rune or MissionMode.Sprite or MissionMode.Goblin or MissionMode.Element or MissionMode.Collect;

    /// <summary>
    /// Decides the level at once: no more taps, all clocks stand. A win is the player's from here on, even if he closes the
    /// window before he has seen it.
    /// </summary>
    public void setGameOver(bool isWin)
    {
        if (!state.Decide(isWin))
            return;
        leftTileNum = LeftTileNum;
        finishTime = (int)(Game.now(true) - startAt);
        closeOpenDialogs();
        if (!isWin)
            return;
        game.guide.dealLevelWin(GuideView, guideRoot); // before the level counts as won
        if (!hasNextMap && !hasNextAdventureMap())
            storeWin();
    }

    private void storeWin()
    {
        setIsGaming(false);
        readResult(pointsUnderWay + (hasBonus ? bonusClear.Points : 0), hasBonus ? leftSnowNum : 0);
        if (levelInfo.LevelType == LevelType.Normal)
        {
            noteNormalPass(); // while the level is still the newest
            doWinNormal(result);
        }
        else if (levelInfo.LevelType == LevelType.Adventure)
        {
            noteAdventurePass();
            doWinAdventure(result);
        }
        if (isHeartAtStake)
            returnHeart();
        noteWin();
    }

    /// <summary>Gives back the heart that the first move took, unless it has grown again.</summary>
    private static void returnHeart()
    {
        if (!game.mahjong.currentData.IsHeartBack)
            game.player.addHeart(1);
    }

    public void pass()
    {
        if (state.IsLeft)
            return;
        Util.Log("pass");
        hideHelperEffects();
        if (hasNextAdventureMap())
        {
            NextAdventureMap();
            return;
        }
        timerMissionLeftTime = goTimer?.countDown ?? 0;
        goTimer?.stopTips();
        if (isMultiLevel)
            goMultiLevel.SetPartProgress(1, 0.5f); // tiles that are left don't matter
        setNormalBgm();
        attachManagers.ForEach(manager => manager.UnattachAll());
        showPass();
    }

    private bool hasNextAdventureMap()
    {
        var adventure = levelInfo.Adventure;
        return levelInfo.LevelType == LevelType.Adventure
            && game.adventureConfig.GetUnit(adventure.ID, adventure.Times)?.hasLevel(adventure.MapIndex + 1) == true;
    }

    private void noteNormalPass()
    {
        var player = game.player;
        if (isNewestLevel)
        {
            isFirstPass = player.getPropInt(PROP_KEY.K_NEW_LEVEL_FAIL_TIMES, 0) <= 0;
            player.saveProp(PROP_KEY.K_NEW_LEVEL_FAIL_TIMES, 0);
            player.saveProp(PROP_KEY.K_NEW_LEVEL_REAL_FAIL_TIMES, 0);
            if (hasJewel)
                player.saveProp(PROP_KEY.K_JEWEL_NEW_LEVEL_FAIL_TIMES, 0);
            player.saveProp(PROP_KEY.K_TIME_UP_TIMES, 0);
        }
        if (!hasBoss && player.isStreakAvailable(levelInfo.Normal.Chapter, levelInfo.Normal.Mission, false))
        {
            player.streakInfo.streak++;
            EventManager.GetInstance().DispachLuaEvent(GAME.ACHIEVEMENT_STEAK, Json.Write(new EvtAchievementSettlement { chapterId = newestLevel.Chapter, missionId = newestLevel.Mission }));
            player.streakInfo.needPlayStreakAdd = true;
            player.saveStreak();
        }
        updateLevelStreak(true);
    }

    private void noteAdventurePass()
    {
        if (game.player.adventureInfo.GetInfo(levelInfo.Adventure.ID, needCreate: true) is { } adventure)
            adventure.winTimes++;
        game.player.saveAdventure();
    }

    /// <summary>Wins and losses of normal levels, one after the other: deals get harder or easier by them.</summary>
    public void updateLevelStreak(bool isWin)
    {
        game.player.levelStreakData.Increase(isWin);
        game.player.saveLevelStreakInfo();
    }

    public void setNormalBgm()
    {
        bgmTween?.Kill();
        game.audioManager.PlayMusic(bgmNormal, false, bgmAB);
        game.audioManager.FadeMusic(1, 0);
    }

    private void showPass()
    {
        var ending = new Sequence();
        var mode = (MissionMode)missionData.mode;
        if (hasBoss || mode == BossMode)
        {
            ending.AppendInterval(0.5f).AppendCallback(playWinBoss);
        }
        else if (hasBonus)
        {
            sights.Append(ending, mode switch
            {
                MissionMode.Rune => 0.7f,
                MissionMode.Sprite => WIN_SPRITE_DELAY,
                MissionMode.Collect => 1,
                _ => 0.5f,
            });
            bonusClear.tryAddSpecialFinish(ending, win);
        }
        else
        {
            sights.Append(ending, pairAnimation.LongestFlight + WIN_NORMAL_DELAY);
            addGoalCompleteView(ending);
            ending.AppendCallback(win);
        }
        Play(ending);
    }

    /// <summary>The way out of the level: to its next map, or to the result.</summary>
    public void win()
    {
        var isOutdoors = levelInfo.LevelType is LevelType.Normal or LevelType.Adventure;
        var isLast = !hasNextMap;
        var wayOut = new Sequence()
            .AppendInterval(0.5f)
            .AppendCallback(() => moveUIOut(0.8f))
            .AppendInterval(0.8f)
            .AppendCallback(() =>
            {
                if (isOutdoors)
                    leaveScenery();
                game.audioManager.StopMusic();
                if (isLast)
                    game.audioManager.PlayEffect("success");
            })
            .AppendInterval(sceneConfig.playOutAnimWaitDur + (isOutdoors ? 1 : 0));

        saveEnergy();
        takenUnits.sendAchievenment(timerMissionLeftTime, isFirstPass, newestLevel);
        destroyEnergyPrivilegeView();
        game.player.clearLevelOnlyItems();
        if (isLast)
        {
            wayOut.AppendCallback(showWinView);
            game.resetFailTimes();
            game.timelimitBundleWinTimes++;
            game.mahjong.DestroyTransition();
        }
        else
        {
            carryOn(game.mahjong.currentData);
            wayOut.AppendCallback(() => enterCurrentLevel(isMultiLevel));
        }
        Play(wayOut);
        sights.Watch(() =>
        {
            wayOut.Complete();
            goWitchAnim.Node.IsActive = false; // the witch has come with the way out, which the tap has skipped
        });
    }

    /// <summary>The next map begins with what the level has brought so far.</summary>
    private void carryOn(Mahjong.Data level)
    {
        level.MapIndex++;
        level.RestTime = timerMissionLeftTime;
        level.IsTorchLit = hasUseTorchItem;
        (level.Score, level.Matches, level.Combos, level.ClearedTiles) =
            (score.getScore(), totalMatchCardNum, comboObject.TotalComboNum, takenUnits.clearedTilesNum);
    }

    private void leaveScenery()
    {
        playBGAnim("out");
        playCloudAnim("out");
        goWitchAnim.Node.IsActive = true;
        goWitchAnim.Node.ToFront(); // the witch comes over the praise, which may still be there
        goWitchAnim.Play("in", loops: false);
        goWitchAnim.Queue("qinzhu", loops: false); // the witch stays until the result is shown
    }

    /// <summary>The strength that the pet has gathered outlives the level.</summary>
    public void saveEnergy()
    {
        if (isPetSkillUse())
            petSkillButton?.doLuaFunction("savePetEnergy", Json.Write(""));
    }

    /// <summary>Goes on to the current map of a level that has several.</summary>
    public void enterCurrentLevel(bool isMultiLevel)
    {
        var mahjong = game.mahjong;
        var index = mahjong.currentData.MapIndex;
        if (game.mission.parseMission(missionInfo.MapIDs[index]) is not { } map)
        {
            onGenerateFail();
            return;
        }
        if (!isMultiLevel)
        {
            enterLevel(map, null, true);
            return;
        }
        var maps = new Mahjong.TransitionParam(missionInfo.MapIDs.Count, index, timerMissionLeftTime);
        mahjong.PlayTransition(Mahjong.ETransitionState.In, maps, () =>
        {
            mahjong.PlayTransition(Mahjong.ETransitionState.Loop, null, null);
            enterLevel(map, null, false);
        });
    }

    public void enterLevel(EditorData data, Action? cb, bool hasInAnim)
    {
        if (leaveQuestion.Exists()) // the player is asked whether he leaves: the board waits for his answer
        {
            After(0.1f, () => enterLevel(data, cb, hasInAnim));
            return;
        }
        game.preGame.missionData = data;
        game.mahjong.show(cb, hasInAnim, false);
    }
}
