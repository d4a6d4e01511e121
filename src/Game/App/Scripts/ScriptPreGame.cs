using Lua;

namespace LanternTiles;

[LuaObject]
public sealed partial class ScriptPreGame
{
    private static PreGame Level => Game.getInstance().preGame;

    [LuaMember("currentLevelType")]
    public int CurrentLevelType { get => (int)Level.currentLevelType; set => Level.currentLevelType = (LevelType)value; }

    [LuaMember("currentSelectChapterId")]
    public int CurrentSelectChapterId { get => Level.currentSelectChapterId; set => Level.currentSelectChapterId = value; }

    [LuaMember("currentSelectMissionId")]
    public int CurrentSelectMissionId { get => Level.currentSelectMissionId; set => Level.currentSelectMissionId = value; }

    [LuaMember("currentAdventureId")]
    public int CurrentAdventureId { get => Level.currentAdventureId; set => Level.currentAdventureId = value; }

    /// <summary>The entry of the chosen adventure that comes next, from 0.</summary>
    [LuaMember("currentAdventureLevel")]
    public int CurrentAdventureLevel => Level.currentAdventureLevel;

    /// <summary>How often the chosen adventure was won, −1 when it was never entered.</summary>
    [LuaMember("currentAdventureTimes")]
    public int CurrentAdventureTimes => Level.currentAdventureTimes;

    /// <summary>Sells one more attempt at the adventure today, and goes on to it if asked.</summary>
    [LuaMember("showChallengeTimesView")]
    public static void ShowChallengeTimesView(bool needPregame) => Level.showChallengeTimesView(needPregame);

    /// <summary>Chooses a level of any mode that comes in issues: choose(2, { issue = 3, level_id = 7 }).</summary>
    [LuaMember("choose")]
    public static void Choose(int levelType, LuaTable numbers)
    {
        Level.currentLevelType = (LevelType)levelType;
        foreach (var (name, number) in numbers)
            Level.LevelInfo.SetInfo(name.Read<string>(), number.Read<int>());
    }

    /// <summary>The chosen pet as JSON.</summary>
    [LuaMember("petInfoStr")]
    public string PetInfoStr { get => Level.petInfoStr; set => Level.petInfoStr = value; }

    /// <summary>The chosen level.</summary>
    [LuaMember("LevelInfo")]
    public LuaValue LevelInfo => ScriptApi.ToTable(Level.LevelInfo);

    [LuaMember("getLevelParam")]
    public static string GetLevelParam() => Level.getLevelParam();

    /// <summary>The player taps the chosen level.</summary>
    [LuaMember("deal")]
    public static void Deal(bool isManual = true, bool isRevive = false) => Level.deal(isManual, isRevive);

    /// <summary>Opens the dialog before the level without asking for hearts.</summary>
    [LuaMember("show")]
    public static void Show(bool isManual = true, bool isRevive = false) => Level.show(isManual, isRevive);

    [LuaMember("showHeartView")]
    public static void ShowHeartView() => Level.showHeartView();

    /// <summary>Asks whether to open a chapter for coins, which the player must have.</summary>
    [LuaMember("showNoMatchView")]
    public static void ShowNoMatchView(int coin, int chapterId) => Level.showNoMatchView(coin, chapterId);

    [LuaMember("UnlockChapter")]
    public static void UnlockChapter(int chapterId) => Level.UnlockChapter(chapterId);

    /// <summary>Chooses the next level to play.</summary>
    [LuaMember("autoSetCurrentSelectChapterId")]
    public static void AutoSetCurrentSelectChapterId() => Level.autoSetCurrentSelectChapterId();

    /// <summary>Buys one of an item for coins; false when they are too few.</summary>
    [LuaMember("tryBuy")]
    public static bool TryBuy(int key) => PreGameView.tryBuy((Player.PROP_KEY)key, Level.LevelInfo);

    [LuaMember("SelectTile")]
    public static bool SelectTile() => Level.SelectTile(Level.LevelInfo);
}
