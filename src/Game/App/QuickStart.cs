namespace LanternTiles;

/// <summary>Opens a level at once, without title, map and the dialog before a level. For developers and tests.</summary>
public static class QuickStart
{
    /// <summary>Starts the game with a normal level.</summary>
    /// <param name="levelId">Its running number.</param>
    /// <param name="skipTutorial">For a player who knows it all.</param>
    public static void Run(int levelId, bool skipTutorial = false)
    {
        GameStart.enterGame();
        EventManager.GetInstance().AddEventListener(EventConfig.GAME.GAME_INIT_FINISHED, typeof(QuickStart), _ =>
        {
            if (skipTutorial)
                Game.getInstance().guide.skipAll();
            OpenLevel(levelId);
        });
    }

    /// <param name="levelId">The running number of a normal level.</param>
    public static void OpenLevel(int levelId)
    {
        var game = Game.getInstance();
        Player.splitLevelID(levelId, out var chapter, out var mission);
        if (game.player.getMaxLevel() < levelId)
        {
            game.player.setMaxMission(chapter, mission, isForce: true, skipSave: true); // which opens the boosters
            game.player.TakeFountainsAsGiven();
        }
        if (game.missionConfig.tryGetMissionUnit(chapter, mission) is { } unit
            && game.mission.parseMission(Util.parseInt(unit.MapID)) is { } data)
            Open(data, unit.Difficult, new LevelInfoNormal(chapter, mission));
        else
            Log.Error($"There is no level {levelId}");
    }

    /// <summary>Opens any level as if it were a certain normal one.</summary>
    public static void Open(EditorData data, int difficult = 0, LevelInfoNormal? level = null)
    {
        var (preGame, mahjong) = (Game.getInstance().preGame, Game.getInstance().mahjong);
        preGame.currentLevelType = LevelType.Normal;
        preGame.LevelInfo.Normal = level ?? new LevelInfoNormal(0, 4); // which has no tutorial
        preGame.missionData = data;
        var number = Player.getLevelID(preGame.LevelInfo.Normal.Chapter, preGame.LevelInfo.Normal.Mission);
        preGame.missionInfo = new PreGame.MissionInfo
        {
            BossConfig = Game.getInstance().bossConfig.GetUnit(number),
            Difficult = difficult,
            DifficultLevel = GameConfig.getDifficultLevel(difficult),
            LimitTime = data.limitTime,
            LevelInfo = preGame.LevelInfo,
        };
        mahjong.currentData.Reset();
        mahjong.currentData.RestTime = data.limitTime;
        mahjong.show(() => mahjong.scene2D!.setCarryItem([]), true, false);
    }
}
