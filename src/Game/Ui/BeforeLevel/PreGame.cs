using System.Text.Json;

namespace LanternTiles;

/// <summary>
/// The way from the map into a level: which one the player chose, what is to be settled before it, and the record of the
/// level about to be played. The scripts of the map set the choice and call <see cref="deal"/>.
/// </summary>
public class PreGame : Behaviour
{
    public Template preGameViewPb = null!, heartViewPb = null!, noMatchPb = null!;

    public MissionInfo missionInfo = new();

    /// <summary>The map that is played next.</summary>
    public EditorData? missionData;
    public EditorData? bossMissionData;

    /// <summary>The last level was entered while hearts were endless: it takes none.</summary>
    public bool isInFiniteLastEnterGame;

    // --- The choice, set by the scripts

    public LevelType currentLevelType;
    public int currentAdventureId = -1;

    /// <summary>The chosen pet as JSON.</summary>
    public string petInfoStr = "";

    /// <summary>Kept for the scripts.</summary>
    public bool isTaskPointVaild;

    private readonly LevelInfo m_LevelInfo = new();
    private PreGameView? goPregameView;

    private static Game game => Game.getInstance();

    /// <summary>The dialog closes and its level opens. The boosters for that are spent.</summary>
    public bool isGoing => goPregameView is { isGoing: true } && goPregameView.Exists();

    public GameConfig.DifficultLevel currentDifficultLevel
    {
        get => missionInfo.DifficultLevel;
        set => missionInfo.DifficultLevel = value;
    }

    public int currentDifficult
    {
        get => missionInfo.Difficult;
        set => missionInfo.Difficult = value;
    }

    public LevelInfoNormal levelInfo => m_LevelInfo.Normal;
    public LevelInfoStage stageInfo => m_LevelInfo.Stage;

    public int currentSelectChapterId
    {
        get => levelInfo.Chapter;
        set => levelInfo.Chapter = value;
    }

    public int currentSelectMissionId
    {
        get => levelInfo.Mission;
        set => levelInfo.Mission = value;
    }

    /// <summary>How often the chosen dungeon was won, −1 when it was never entered.</summary>
    public int currentAdventureTimes => Game.instance?.player.adventureInfo.GetInfo(currentAdventureId, needCreate: false)?.winTimes ?? -1;

    public int currentAdventureLevel => Game.instance?.adventureConfig.GetLevelIndex(currentAdventureId, currentAdventureTimes) ?? -1;

    public LevelInfoAdventure adventureInfo => new(currentAdventureId, currentAdventureTimes, currentAdventureLevel, mapIdx: 0);

    /// <summary>The chosen level. Always the same record: who needs it unchanged takes a clone.</summary>
    public LevelInfo LevelInfo
    {
        get
        {
            m_LevelInfo.LevelType = currentLevelType;
            m_LevelInfo.Adventure = adventureInfo;
            return m_LevelInfo;
        }
    }

    // --- Into a level

    /// <summary>The player taps a level: opens the dialog before it, or the one that offers what is missing.</summary>
    public void deal(bool isManual, bool isRevive)
    {
        if (currentLevelType != LevelType.Adventure || game.adventure.RestChallengeTimes > 0)
            dealWithHeart(isManual, isRevive);
        else if (game.adventure.IsCanExtra())
            showChallengeTimesView(needPregame: true);
        else
            Util.showToast(Toast.ToastType.PleaseComeBackTomorrow);
    }

    public void dealWithHeart(bool isManual, bool isRevive)
    {
        if (isHeartMissing)
            showHeartView();
        else
            show(isManual, isRevive);
    }

    /// <summary>The chosen level takes a heart, and the player has none.</summary>
    public bool isHeartMissing => currentLevelType is LevelType.Normal or LevelType.Adventure && game.player.getHeart() <= 0 && !game.player.isInfiniteHeart();

    /// <summary>Opens the dialog before the chosen level, whatever the player has.</summary>
    public void show(bool isManual, bool isRevive) => showPreGameView(LevelInfo, isRevive);

    public void showPreGameView(LevelInfo info, bool isRevive)
    {
        if (isGoing)
            return;
        goPregameView?.Node.Destroy();
        game.getItemLockState(Player.PROP_KEY.K_ITEM_TORCH, info, out _, out var torchFree);
        goPregameView = Util.showView(preGameViewPb)?.Get<PreGameView>();
        if (goPregameView?.init(info, torchFree, isRevive) != false)
            return;
        goPregameView.Node.Destroy();
        Util.showToast(isBeyondLast(info)
            ? LanguageMgr.getInstance().GetText("map_last_level")
            : LanguageMgr.getInstance().GetText("pregame_noLevel"));
    }

    /// <summary>All normal levels are won, and the chosen one is still to be made.</summary>
    public static bool isBeyondLast(LevelInfo info) =>
        info.LevelType == LevelType.Normal && game.missionConfig.getMapId(info.Normal.Chapter, info.Normal.Mission) < 0;

    public void showHeartView() => Util.showView(heartViewPb);

    /// <summary>Sells one more attempt at the adventure today.</summary>
    /// <param name="needPregame">Then goes on to the level.</param>
    public void showChallengeTimesView(bool needPregame)
    {
        var template = Game.loadAssetS<Template>("Assets/Update/Game/Adventure/Prefabs/ChallengeTimesView.prefab", "adventure");
        Util.showView(template)?.Get<ChallengeTimesView>()?.init(needPregame);
    }

    /// <summary>Asks whether to open a chapter for coins. The caller knows that the player has them.</summary>
    public void showNoMatchView(int coin, int chapterId) => Util.showView(noMatchPb)?.Get<NoMatchView>()?.init(coin, chapterId);

    /// <summary>Opens a chapter; one that is open stays as it is.</summary>
    public void UnlockChapter(int chapterId)
    {
        if (game.player.isChapterOpen(chapterId))
            return;
        game.player.setMaxMission(chapterId, 1, isForce: true, skipSave: false);
        AudioManager.getInstance().PlayEffect("unlock");
        game.Tell(EventConfig.GAME.UNLOCK_CHAPTER, new EVTUnlockChapter { chapter = chapterId });
    }

    /// <summary>Chooses the next level to play.</summary>
    public void autoSetCurrentSelectChapterId()
    {
        var chapter = game.player.getMaxChapter();
        while (chapter > 0 && !game.missionConfig.dicUnits.ContainsKey(chapter))
            chapter--;
        levelInfo.Chapter = chapter;
        levelInfo.Mission = game.player.getMaxMission(chapter);
        Util.LogF("relocate select level: {0}, {1}", levelInfo.Chapter, levelInfo.Mission);
    }

    // --- The tile set of a level

    /// <summary>Takes the tile set of a level into use: that of its mode, otherwise the player's. False when it can't be loaded.</summary>
    public bool SelectTile(LevelInfo levelInfo)
    {
        var id = getTileSet(levelInfo);
        return MahjongUnit2D.SelectTile((MahjongUnit2D.TileSetId)(id > 0 ? id : game.player.getSelectedTileIDInt(1)));
    }

    private static int getTileSet(LevelInfo info)
    {
        var type = info.LevelType;
        if (type is LevelType.Normal or LevelType.Magic)
            return game.GetActivityLevelInfo(type)?.Config.OverallConfig.Unit?.TileSet ?? 0;
        var (level, tileSet) = type switch
        {
            LevelType.Adventure => ($"adventure: {info.Adventure.ID}, ", game.adventureConfig.GetDungeonUnit(info.Adventure.ID)?.TileSets),
            LevelType.Stage => ($"Stage: {info.Stage.Level}, ", game.stageConfig?.OverallConfig.Unit?.TileSet),
            LevelType.Trail => ($"Trail: {info.Trail.Level}, ", game.trailConfig?.OverallConfig.Unit?.TileSet),
            LevelType.ClimbTower => ($"ClimbTower: {info.ClimbTower.Level}, ", game.climbTowerConfig.TowerOverallConfig.Unit?.TileSet),
            _ => ("Festival: ", game.festivalConfig.overallConfig.Unit?.TileSet),
        };
        if (tileSet is null or <= 0)
            Util.Log($"selectTile invalid {level}{tileSet}", LogLevel.Warning);
        return tileSet ?? 0;
    }

    // --- What analytics say of a level

    public static void addLevelParam(IDictionary<string, object> prop, LevelInfo levelInfo)
    {
        prop["level_type"] = (int)levelInfo.LevelType;
        switch (levelInfo.LevelType)
        {
            case LevelType.Normal:
                prop["level_id"] = levelInfo.getLevelId();
                break;
            case LevelType.Adventure:
                prop["rank"] = levelInfo.Adventure.ID;
                prop["map_id"] = levelInfo.Adventure.LevelIndex + 1;
                prop["level"] = levelInfo.Adventure.MapIndex + 1;
                break;
            default:
                foreach (var name in levelInfo.InfoNames ?? [LevelInfoName.Issue, LevelInfoName.Level])
                    prop[name] = levelInfo.GetInfo(name, 0);
                break;
        }
    }

    /// <summary>The same for the chosen level, as JSON.</summary>
    public string getLevelParam()
    {
        var prop = new OrderedDictionary<string, object>();
        addLevelParam(prop, LevelInfo);
        return JsonSerializer.Serialize<IDictionary<string, object>>(prop);
    }

    public class MissionInfo
    {
        /// <summary>The maps of a level that has several, in the order of play.</summary>
        public List<int> MapIDs = [];
        public int Difficult;

        /// <summary>One for each map.</summary>
        public List<int> Difficults = [];
        public GameConfig.DifficultLevel DifficultLevel;
        public int DisplayDifficult;

        /// <summary>Seconds, 0 without a limit.</summary>
        public int LimitTime;
        public BossConfigUnit? BossConfig;
        public LevelInfo? LevelInfo;

        public bool HasBoss => BossConfig is not null;

        /// <summary>Extra time would be lost on a level without a clock: a hint takes its place.</summary>
        public Player.PROP_KEY getUsefulItem(Player.PROP_KEY item) =>
            item == Player.PROP_KEY.K_TABLET_TIMER && LimitTime <= 0 ? Player.PROP_KEY.K_TABLET_TIPS : item;

        public void Reset()
        {
            MapIDs.Clear();
            Difficults.Clear();
            Difficult = DisplayDifficult = LimitTime = 0;
            DifficultLevel = GameConfig.DifficultLevel.Hard;
            BossConfig = null;
            LevelInfo = null;
        }
    }
}
