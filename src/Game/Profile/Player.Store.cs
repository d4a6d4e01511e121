using System.Globalization;
using static LanternTiles.Player.PROP_KEY;

namespace LanternTiles;

// Every value of the profile is a text in the store, under the name of its key.
public partial class Player
{
    public const string EmptyJsonStr = "{}";

    private bool changesByItself;

    internal CloudGame cloudGame { get; } = new(game);

    public string getProp(PROP_KEY key, string defaultValue) => Store.Get(key.ToString(), defaultValue);

    public int getPropInt(PROP_KEY key, int defaultValue) => Store.GetInt(key.ToString(), defaultValue);

    /// <summary>Stores a value. The cloud gets it with the next batch.</summary>
    public void saveProp(PROP_KEY key, string value)
    {
        if (TryStore(key, value))
            cloudGame.noteChange(key, value);
    }

    public void saveProp<T>(PROP_KEY key, T value) where T : IFormattable => saveProp(key, ToText(value));

    /// <summary>Stores a value that the cloud is to have at once.</summary>
    public void savePropForceHttp(PROP_KEY key, string value)
    {
        if (TryStore(key, value))
            cloudGame.sendAtOnce(key, value);
    }

    public void savePropForceHttp<T>(PROP_KEY key, T value) where T : IFormattable =>
        savePropForceHttp(key, ToText(value));

    /// <summary>Stores a value unless the key has one already.</summary>
    public bool trySaveFirstProp(PROP_KEY key, string value)
    {
        if (getProp(key, "") != "")
            return false;
        saveProp(key, value);
        return true;
    }

    /// <summary>What changes meanwhile is not the player's doing: at a start or a return, by a new day, or as time goes by.</summary>
    internal void ByItself(Action change)
    {
        var before = changesByItself;
        changesByItself = true;
        try
        {
            change();
        }
        finally
        {
            changesByItself = before;
        }
    }

    // --- This game or that of the cloud

    public string getLastPlayed() => cloudGame.getLastPlayed();
    public void localUploadCloud() => cloudGame.localUploadCloud();
    public void cloudOverwriteLocal(string cloudData) => cloudGame.cloudOverwriteLocal(cloudData);
    public bool isKeyFieldsSameValue(string[] arrFields, string cloudData) => cloudGame.isKeyFieldsSameValue(arrFields, cloudData);

    // --- Records

    public void saveStreak() => saveJsonInfo(K_STREAK_INFO_PET, streakInfo);
    public void saveAdventure() => saveJsonInfo(K_ADVENTURE_INFO, adventureInfo);
    public void saveBossGuideInfo() => saveJsonInfo(K_BOSS_GUIDE_PROGRESS, bossGuide);
    public void saveGaming() => saveJsonInfo(K_GAMING_INFO, gamingInfo);
    public void saveUnlockItem() => saveJsonInfo(K_UNLOCK_ITEM_INFO, itemUnlockInfo);
    public void saveTileset() => saveJsonInfo(K_TILESET_INFO, tilesetInfo);
    public void saveDT() => saveJsonInfo(K_DT_INFO, dtInfo);
    public void saveDT2() => saveJsonInfo(K_DT2_INFO, dt2Info);
    public void saveLevelStreakInfo() => saveJsonInfo(K_LEVEL_STREAK_INFO, levelStreakData);
    public void saveGuideInfo() => saveJsonInfo(K_GUIDE_PROGRESS, guideInfo);
    public void saveLevelInfo() => levelData.save(); // for this run only, not for the disk

    internal void saveJsonInfo(PROP_KEY key, object record) => saveProp(key, Json.Write(record));

    /// <summary>A stored record; one with its defaults when there is none or it can't be read.</summary>
    internal static T initJsonInfo<T>(PROP_KEY key) where T : new() => initJsonInfo<T>(key, Store.Get(key.ToString()));

    private static T initJsonInfo<T>(PROP_KEY key, string text) where T : new()
    {
        Util.LogF("initJsonInfo: {0}, {1}", key, text);
        var record = new T();
        try
        {
            record = Json.Read<T>(text == "" ? EmptyJsonStr : text);
        }
        catch (FormatException error)
        {
            Log.Exception(error, key.ToString());
        }
        (record as IInitable)?.init();
        return record;
    }

    // --- A value that is missing or can't be read gets its first value. The cloud need not hear of that.

    private static int ReadInt(PROP_KEY key, int first)
    {
        var number = Store.GetInt(key.ToString(), first);
        Store.Set(key.ToString(), number);
        return number;
    }

    private static float ReadFraction(PROP_KEY key, float first)
    {
        var isNumber = float.TryParse(Store.Get(key.ToString()), CultureInfo.InvariantCulture, out var number);
        number = isNumber ? number : first;
        Store.Set(key.ToString(), ToText(number));
        return number;
    }

    private static bool ReadFlag(PROP_KEY key)
    {
        var isSet = Store.Get(key.ToString()) == bool.TrueString;
        Store.Set(key.ToString(), isSet.ToString());
        return isSet;
    }

    private static DateTime? ReadDate(PROP_KEY key) =>
        DateTime.TryParseExact(Store.Get(key.ToString()), "s", CultureInfo.InvariantCulture, default, out var date)
            ? date
            : null;

    private static string ToText(IFormattable value) => value.ToString(null, CultureInfo.InvariantCulture);

    internal static string ToText(DateTime date) => date.ToString("s", CultureInfo.InvariantCulture);

    internal bool TryStore(PROP_KEY key, string value)
    {
        if (Store.Get(key.ToString()) == value)
            return false;
        Store.Set(key.ToString(), value);
        saveAmplitudePropCache(key, value);
        if (!changesByItself)
            cloudGame.noteDeed();
        return true;
    }
}
