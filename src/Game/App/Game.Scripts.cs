namespace LanternTiles;

// The scripts that drive the map and some dialogs, and what they and the game know of each other.
public partial class Game
{
    private const string ScriptFolder = "Assets/Update/LuaScripts/";

    /// <summary>What the player has seen of the pet tutorial. The scripts keep what he has learned.</summary>
    public bool hasDoPetSkillGuide, hasDoFirstEnergyFullGuide;
    public int hasUsePetSkillUseTimes;

    /// <summary>Set by the scripts: snow and jewels count, and the road pass runs.</summary>
    public bool couldColletcSnow, couldColletcJewel, isRoadWitchVaild;

    /// <summary>Set by the scripts: the rewards for a streak with the pet, and the buffs to choose from.</summary>
    public string petStreakConfigStr = "", poolString = "";

    /// <summary>Makes the environment of the scripts, with all that is open to them.</summary>
    public static void initLuaLoader()
    {
        ScriptHost.Start(name => readScript(name.Replace('.', '/')), Util.Random(0, int.MaxValue));
        ScriptApi.Open();
    }

    /// <summary>Runs the script that all others hang on.</summary>
    public static void startupLua()
    {
        if (!ScriptHost.IsStarted)
            initLuaLoader();
        ScriptHost.Run(readScript("GameMain")!, "GameMain");
    }

    public static string? readScript(string path) => getAssetBundleByName("luascripts")?.Load<string>($"{ScriptFolder}{path}.lua.txt");

    /// <summary>
    /// The back key must close no dialog, as the tutorial points at something in it. The tutorial's hand on the map doesn't count:
    /// it waits behind any dialog.
    /// </summary>
    public bool isBackeyLocked() => isLuaTrue("MapModule.isLocked")
        || guide.isGuidePlaying() && !guide.isGuideViewPlaying((int)GuideMap.GUIDE_VIEW_INDEX.MAP_SCENE);

    public bool isNeedCheckDownloadTileset() => !isLuaTrue("TileSetsModule.dynamicLoader.isNotNow");

    private static bool isLuaTrue(string path) => ScriptHost.IsStarted && ScriptHost.Find(path).TryRead<bool>(out var value) && value;
}
