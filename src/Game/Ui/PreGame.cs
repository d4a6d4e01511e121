namespace LanternTiles;

/// <summary>Which level the player chose, and the record of the level about to be played.</summary>
public class PreGame : Behaviour
{
    public MissionInfo missionInfo = new();

    /// <summary>The map that is played next.</summary>
    public EditorData? missionData;
    public EditorData? bossMissionData;

    /// <summary>The last level was entered while hearts were endless: it takes none.</summary>
    public bool isInFiniteLastEnterGame;
    public LevelType currentLevelType;

    private readonly LevelInfo m_LevelInfo = new();

    public int currentDifficult => missionInfo.Difficult;

    /// <summary>Always the same record: who needs it unchanged takes a clone.</summary>
    public LevelInfo LevelInfo
    {
        get
        {
            m_LevelInfo.LevelType = currentLevelType;
            return m_LevelInfo; // TODO: with the adventure chosen on the map
        }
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
