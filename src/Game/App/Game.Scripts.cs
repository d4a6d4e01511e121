namespace LanternTiles;

// The scripts that drive the map and some dialogs.
public partial class Game
{
    private const string ScriptFolder = "Assets/Update/LuaScripts/";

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
}
