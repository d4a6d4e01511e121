using Lua;

namespace LanternTiles;

/// <summary>
/// What scripts reach of the game, member by member: a class that isn't opened here is closed to them. Records arrive as
/// tables, copies of what the game holds. Members are called with a point: Game.now(true).
/// </summary>
public static class ScriptApi
{
    /// <summary>Puts all that is open into the globals of the scripts.</summary>
    public static void Open()
    {
        ScriptHost.Globals["Game"] = new ScriptGame();
        ScriptHost.Globals["Player"] = new ScriptPlayer();
        ScriptHost.Globals["PreGame"] = new ScriptPreGame();
        ScriptHost.Globals["Guide"] = new ScriptGuide();
        ScriptHost.Globals["StartModule"] = new ScriptStartModule();
        ScriptHost.Globals["LWConsent"] = new ScriptLWConsent();
        ScriptHost.Globals["VersionManager"] = new ScriptVersionManager();
        ScriptHost.Globals["AWS3Manager"] = new ScriptAWS3Manager();
        ScriptHost.Globals["EventManager"] = new ScriptEventManager();
        ScriptHost.Globals["BackeyManager"] = new ScriptBackeyManager();
        ScriptHost.Globals["LanguageMgr"] = new ScriptLanguageMgr();
        ScriptHost.Globals["AudioManager"] = new ScriptAudioManager();
        ScriptHost.Globals["AdManager"] = new ScriptAdManager();
        ScriptHost.Globals["FirebaseManager"] = new ScriptFirebaseManager();
        ScriptHost.Globals["FaceBookManager"] = new ScriptFaceBookManager();
        ScriptHost.Globals["Logger"] = new ScriptLogger();
        ScriptHost.Globals["SecretDoor"] = new ScriptSecretDoor();
        ScriptHost.Globals["HelpShiftManager"] = new ScriptHelpShiftManager();
        ScriptHost.Globals["ScreenShotManager"] = new ScriptScreenShotManager();
        ScriptHost.Globals["Util"] = new ScriptUtil();
    }

    public static LuaValue ToTable(object record) => ScriptJson.Read(Json.Write(record));

    public static Action? ToAction(LuaFunction? function) => function is null ? null : ScriptHost.ToAction(function);
}
