using System.Numerics;
using static LanternTiles.EventConfig;
using static LanternTiles.Player;

namespace LanternTiles;

// The level's way from the loaded scene to its deal, the steps of each frame, and the end of the board.
public partial class GameScene2D : IUpdate
{
    /// <summary>The bars stand this far outside until the level enters.</summary>
    public const float TopOff = 300, BottomOff = -250;

    public Level levelTitle = null!;
    public Node buffNode = null!;
    public Button btnPause = null!;
    public ItemButton btnHelp = null!, btnHammer = null!, btnTimer = null!, btnShuffle = null!, btnTorch = null!, btnReplaceDt = null!;

    /// <summary>The boosters' buttons by the item that each one uses.</summary>
    public readonly OrderedDictionary<PROP_KEY, ItemButton> item2Btn = [];

    public PreGame.MissionInfo missionInfo = new();

    /// <summary>The boosters that the player took along.</summary>
    public List<PROP_KEY> lstItem = [];

    /// <summary>The win streak that counts for this level.</summary>
    public int realStreak;

    /// <summary>As far as the player has come.</summary>
    public bool isNewestLevel;
    private LevelInfoNormal newestLevel = new(0, 0);

    /// <summary>The level has several maps; this is not the first of them.</summary>
    public bool isMultiLevel, isSpecialTransition;

    /// <summary>Seconds of play so far, without pauses.</summary>
    public float playTime;

    private static Game game => Game.getInstance();

    protected override void Created()
    {
        Util.Log("gamescene awake");
        game.mahjong.setRoot(this);
        game.guide.setGuideTipPb(guideTipPb);
        missionInfo = game.preGame.missionInfo;
        levelInfo = game.preGame.LevelInfo.Clone(); // it goes from map to map while the chosen level stays what it is
        Loop.FocusLost += pauseWhenAway;
        Loop.MayClose += mayClose; // at once, as the board before this one is gone and asks no more
    }

    protected override void Started()
    {
        Util.Log("game start");
        top.Position += new Vector2(0, TopOff);
        bottomRest = bottom.Position.Y;
        bottom.Position += new Vector2(0, BottomOff);
        readLevel();
        readBuffs();
        startGuide();
        playTransitionLoop();
        initBackground();
        initBGM();
        registerEvents();
        initItems();
        if (game.mahjong.currentData.IsTorchLit)
            keepTorchLit();
        levelTitle.init(levelInfo);
        initPoints(game.mahjong.currentData);
        initTimer(game.mahjong.currentData.RestTime);
        initMultiLevel();
        initBuffIcon();
        if (!tryStartBoss())
            startGenerate();
    }

    private void readLevel()
    {
        layoutInfo.missionData = game.preGame.missionData;
        hasBoss = missionInfo.HasBoss;
        isSpecialTransition = game.mahjong.currentData.IsContinueMap;
        isMultiLevel = missionInfo.MapIDs.Count > 1;
        var player = game.player;
        newestLevel = new LevelInfoNormal(player.getMaxChapter(), player.getMaxMission(player.getMaxChapter()));
        if (levelInfo.LevelType == LevelType.Normal)
        {
            var (chapter, mission) = (levelInfo.Normal.Chapter, levelInfo.Normal.Mission);
            isNewestLevel = chapter >= newestLevel.Chapter && mission >= newestLevel.Mission;
            realStreak = player.isStreakAvailable(chapter, mission, false) ? player.streakInfo.streak : 0;
        }
        fillGamingInfo(game.player.gamingInfo);
    }

    /// <summary>What was for one level ends with it, also where that was left before the first move.</summary>
    private void readBuffs()
    {
        if (!game.mahjong.currentData.IsContinueMap)
            game.player.clearLevelOnlyItems();
        charms.InitBuffPool(levelInfo); // some charms work while the level enters; the player may choose one more then
    }

    /// <summary>What the profile needs to know if the program ends in the middle of this level.</summary>
    private void fillGamingInfo(GamingInfo info)
    {
        info.levelType = (int)levelInfo.LevelType;
        info.mode = missionData.mode;
        info.hasBoss = hasBoss;
        (info.adventureID, info.adventureTimes) = (levelInfo.Adventure.ID, levelInfo.Adventure.Times);
        (info.chapter, info.mission) = (levelInfo.Normal.Chapter, levelInfo.Normal.Mission);
        (info.stageIssue, info.stageLevel) = (levelInfo.Stage.Issue, levelInfo.Stage.Level);
        (info.trialIssue, info.trialLevel) = (levelInfo.Trail.Issue, levelInfo.Trail.Level);
    }

    /// <summary>The tutorial of the level, or of the first battle with the witch. Other modes offer theirs once for each level.</summary>
    private void startGuide()
    {
        game.guide.setLevel(levelInfo);
        if (levelInfo.LevelType != LevelType.Normal)
            startActivityGuide();
        else if (!hasBoss || game.player.bossGuide.BossEnter)
            game.guide.deal(levelInfo, GuideView, guideRoot);
        else if (game.guide.deal(isDoNewBossGuide() ? Guide.SpecialTrigger.NewPlayerBossEnter : Guide.SpecialTrigger.BossEnter, GuideView, guideRoot))
            game.guide.setCompleteCb(() => noteGuide(guide => guide.BossEnter = true)); // the guide comes when the board has entered
    }

    public bool isDoNewBossGuide() => getLevelID(levelInfo.Normal.Chapter, levelInfo.Normal.Mission) < 16;

    private void startActivityGuide()
    {
        var level = levelInfo.GetInfo(LevelInfoName.Level, 0);
        var (guideLevel, evt) = levelInfo.LevelType switch
        {
            LevelType.Stage => (game.stageData?.guideLevel, GAME.STAGE_GUIDE),
            LevelType.Trail => (game.trialData?.guideLevel, GAME.TRAIL_GUIDE),
            LevelType.Festival => (game.festivalData.guideLevel, GAME.FESTIVAL_GUIDE),
            LevelType.FestivalAdventure => (game.festivalData.adventureGuideLevel, GAME.FESTIVAL_GUIDE),
            _ => (game.GetActivityLevelInfo(levelInfo.LevelType)?.Data.guideLevel, GAME.ActivityLevelGuide),
        };
        var isSeen = isSpecialTransition && levelInfo.LevelType is not (LevelType.Stage or LevelType.Trail or LevelType.Festival);
        Util.LogF("game guide: {0}, {1}, {2}", guideLevel, levelInfo.LevelType, level);
        if (isSeen || guideLevel is null || guideLevel >= level)
            return;
        game.guide.deal(levelInfo, GuideView, guideRoot);
        EventManager.GetInstance().DispachLuaEvent(evt, Json.Write(new EvtActivityGuide { levelInfo = levelInfo }));
    }

    // --- The head-up display

    private void initItems()
    {
        item2Btn[PROP_KEY.K_ITEM_TIP] = btnHelp;
        item2Btn[PROP_KEY.K_ITEM_HAMMER] = btnHammer;
        item2Btn[PROP_KEY.K_ITEM_TIMER] = btnTimer;
        item2Btn[PROP_KEY.K_ITEM_SHUFFLE] = btnShuffle;
        item2Btn[PROP_KEY.K_ITEM_TORCH] = btnTorch;
        item2Btn[PROP_KEY.K_ITEM_DESSERT] = btnReplaceDt;
        foreach (var key in item2Btn.Keys)
            initItem(key);
        btnReplaceDt.Node.IsActive = false;
    }

    private void initItem(PROP_KEY key)
    {
        game.getItemLockState(key, levelInfo, out var locked, out var currentUnLock);
        item2Btn[key].init(key, levelInfo, missionData.difficulty, currentUnLock, realStreak);
        item2Btn[key].setIsLocked(locked);
    }

    public void setCarryItem(List<PROP_KEY> items)
    {
        lstItem = items;
        if (GameBuffSys.isBuffUnitExist(game.preGame.LevelInfo, GameBuffSys.Buff.GameStartUseTorch) && items.Remove(PROP_KEY.K_ITEM_TORCH))
            game.player.returnStakes(PROP_KEY.K_ITEM_TORCH); // a charm lights a torch in this level, so the player keeps his own
        if (items.Contains(PROP_KEY.K_ITEM_TORCH))
            setTorchEnable(false);
    }

    public void setTorchEnable(bool enable) => btnTorch.setEnable(enable);
    public void setTimerEnable(bool enable) => btnTimer.setEnable(enable);

    /// <summary>A level with several maps has one score, and stars for what all of them bring together.</summary>
    private void initPoints(Mahjong.Data level)
    {
        var maps = missionInfo.MapIDs.Select(game.mission.parseMission).OfType<EditorData>().ToArray();
        int[] stars = maps.Length > 1 ? [.. missionData.star.Select((_, star) => maps.Sum(map => map.star.ElementAtOrDefault(star)))] : missionData.star;
        score.setStarLevelList(stars, missionData.maxScoreRate);
        score.resume(level.Score);
        (totalMatchCardNum, comboObject.TotalComboNum) = (level.Matches, level.Combos);
    }

    private void initTimer(int secs)
    {
        if (secs > 0)
        {
            goTimer = timerPb.Make<Timer>(goTargetRoot);
            goTimer.init(secs, timeup, timeCountdown);
        }
        setTimerEnable(secs > 0);
    }

    private void initMultiLevel()
    {
        var maps = missionInfo.MapIDs.Count;
        var hasBar = maps > 1 || levelInfo.LevelType == LevelType.FestivalAdventure;
        goMultiLevel.Node.IsActive = hasBar && (!isUseMultiLevelFindView || game.mahjong.currentData.IsContinueMap);
        if (!hasBar)
            return;
        goMultiLevel.SetNodeNum(maps, game.mahjong.currentData.MapIndex);
        if (isRuneMission)
            goMultiLevel.Node.Position -= new Vector2(0, runeBG.Size.Y);
        moveCenterDown(goMultiLevel.Node.Rect);
    }

    /// <summary>Modes with buffs show the one that was chosen, except where there is no choice.</summary>
    private void initBuffIcon()
    {
        var level = game.GetActivityLevelInfo(levelInfo.LevelType)?.Config.GetLevelConfig(levelInfo.GetInfo(LevelInfoName.Level, 0));
        if (isRoguelike(levelInfo.LevelType) && level is not { isHideChooseBuff: true })
            Util.showView(game.loadAsset<Template>("buffIcon", "activitycom"), true, buffNode);
    }

    // --- Each frame

    public void Update()
    {
        watchEntry();
        game.guide.dealMJ_AREA_DISPEL(mjList, GuideView, guideRoot);
        if (isFirstOped && !isGameOver && !isGamePause && !isAnimPause)
            playTime += Delta;
        if (isGameOver)
            notices.Clear();
        else if (isGameStarted && !isGamePause && !game.guide.isGuideViewPlaying(GuideView)) // the tutorial's shade lies over the news
            notices.Update(Delta);
        checkNeedTips();
        checkCameraMove();
        sights.Update();
        if (Input.WasPressed(PointerButton.Left) && Input.Selected is null)
            game.guide.dealClickAnyWhere(GuideView, guideRoot);
    }

    protected override void Destroyed()
    {
        Loop.FocusLost -= pauseWhenAway;
        Loop.MayClose -= mayClose;
        game.guide.resetCurrentTrigger();
        game.guide.setGuideTipPb(null);
        game.mahjong.setRoot(null);
        dealCancellation.Cancel();
        forceCloseDessert();
        hideSpritePS();
        BackeyManager.getInstance()?.unRegistBackeyHandlerEvent(this);
        EventManager.GetInstance().RemoveEventListener(this);
        game.adManager.destroyBanner();
        game.audioManager.FadeMusic(1, 0);
    }
}
