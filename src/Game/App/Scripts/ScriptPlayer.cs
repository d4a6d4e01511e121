using Lua;

namespace LanternTiles;

[LuaObject]
public sealed partial class ScriptPlayer
{
    private static Player Profile => Game.getInstance().player;

    [LuaMember("getProp")]
    public static string GetProp(string key, string defaultValue) => Profile.getProp(Enum.Parse<Player.PROP_KEY>(key), defaultValue);

    [LuaMember("saveProp")]
    public static void SaveProp(string key, string value) => Profile.saveProp(Enum.Parse<Player.PROP_KEY>(key), value);

    /// <summary>Runs the call. What it changes is not the player's doing, and he isn't asked which of two games stays because of that.</summary>
    [LuaMember("byItself")]
    public static void ByItself(LuaFunction call) => Profile.ByItself(ScriptHost.ToAction(call));

    [LuaMember("getCoin")]
    public static int GetCoin() => Profile.getCoin();

    [LuaMember("getItemNum")]
    public static int GetItemNum(int key) => Profile.getItemNum((Player.PROP_KEY)key);

    /// <summary>Pays out coins, boosters or anything else that is counted.</summary>
    /// <param name="reason">What for, one of the words in Player.PCR; analytics and the event of the change tell it.</param>
    [LuaMember("addItemNum")]
    public static void AddItemNum(int key, int num, string reason) => Profile.addItemNum((Player.PROP_KEY)key, num, reason);

    [LuaMember("getHeart")]
    public static int GetHeart() => Profile.getHeart();

    [LuaMember("getMaxHeart")]
    public static int GetMaxHeart() => Profile.getMaxHeart();

    [LuaMember("isInfiniteHeart")]
    public static bool IsInfiniteHeart() => Profile.isInfiniteHeart();

    [LuaMember("GetNextHeartLeftTime")]
    public static int GetNextHeartLeftTime() => Profile.GetNextHeartLeftTime();

    /// <summary>The subscription runs.</summary>
    [LuaMember("isVip")]
    public bool IsVip => Profile.isVip;

    /// <summary>The subscription begins or ends.</summary>
    /// <param name="isAddHeart">The player gets the heart that it adds at once: not when it only goes on.</param>
    [LuaMember("handleSetVip")]
    public static void HandleSetVip(bool isVip, bool isAddHeart) => Profile.handleSetVip(isVip, isAddHeart);

    /// <summary>Two hearts more, and a pet that is always strong.</summary>
    [LuaMember("hasRoadPrivilege")]
    public bool HasRoadPrivilege { get => Profile.hasRoadPrivilege; set => Profile.hasRoadPrivilege = value; }

    [LuaMember("getMaxChapter")]
    public static int GetMaxChapter() => Profile.getMaxChapter();

    [LuaMember("getMaxMission")]
    public static int GetMaxMission(int chapterId) => Profile.getMaxMission(chapterId);

    [LuaMember("getMissionNum")]
    public static int GetMissionNum(int chapterId) => Profile.getMissionNum(chapterId);

    /// <summary>The running number of the next level to play.</summary>
    [LuaMember("getMaxLevel")]
    public static int GetMaxLevel() => Profile.getMaxLevel();

    [LuaMember("getAllStar")]
    public static int GetAllStar() => Profile.getAllStar();

    [LuaMember("getStar")]
    public static int GetStar(int chapterId, int missionId) => Profile.getStar(chapterId, missionId);

    /// <summary>The tile set that the player has chosen.</summary>
    [LuaMember("getSelectedTileIDInt")]
    public static int GetSelectedTileIDInt(int defaultValue) => Profile.getSelectedTileIDInt(defaultValue);

    /// <param name="value">A TileSetProgress as JSON.</param>
    [LuaMember("setSelectedTileID")]
    public static void SetSelectedTileID(string value) => Profile.setSelectedTileID(value);

    [LuaMember("getAvatar")]
    public static string GetAvatar() => Profile.getAvatar();

    [LuaMember("getNick")]
    public static string GetNick() => Profile.getNick();

    [LuaMember("setNick")]
    public static void SetNick(string value) => Profile.setNick(value);

    /// <summary>The next level to play of the profile in the cloud, by its text of K_MAP_CHAPTER_MISSION_INFO.</summary>
    [LuaMember("getCloudMaxMission")]
    public static int GetCloudMaxMission(string cloudChapterMission) => Profile.getCloudMaxMission(cloudChapterMission);

    /// <summary>When this device's game was played last, as K_LAST_LOGIN_TIME tells it of the one in the cloud.</summary>
    [LuaMember("getLastPlayed")]
    public static string GetLastPlayed() => Profile.getLastPlayed();

    [LuaMember("cloudOverwriteLocal")]
    public static void CloudOverwriteLocal(string cloudData) => Profile.cloudOverwriteLocal(cloudData);

    [LuaMember("localUploadCloud")]
    public static void LocalUploadCloud() => Profile.localUploadCloud();

    [LuaMember("hasPet")]
    public static bool HasPet() => Profile.selectPetId != -1;

    /// <summary>The pet can help in a level.</summary>
    [LuaMember("isPetEnergyFull")]
    public bool IsPetEnergyFull { get => Profile.isPetEnergyFull; set => Profile.isPetEnergyFull = value; }

    [LuaMember("isPetUnlock")]
    public static bool IsPetUnlock() => Profile.isPetUnlock(-1, -1);

    [LuaMember("setSelectPetId")]
    public static void SetSelectPetId(int petId) => Profile.setSelectPetId(petId);
}
