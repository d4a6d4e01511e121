using Lua;

namespace LanternTiles;

/// <summary>
/// Gives a view a script of its own, whose functions the game calls by name. What the script sets stays with it; what it
/// reads may be a global of all scripts. It can have the functions Awake, Start, Update and OnDestroy.
/// </summary>
public class LuaBehaviour : Behaviour, IUpdate
{
    /// <summary>The script's path in the bundle "luascripts".</summary>
    public string luaScriptPath = "";

    /// <summary>The script itself, where it lies in no file.</summary>
    public string luaScript = "";

    /// <summary>What errors call the script.</summary>
    public string chunkName = "";

    /// <summary>Nodes that the script knows by these names.</summary>
    public List<Injection> injections = [];

    /// <summary>The scene to which this one leads when its script fails.</summary>
    public string sceneAfterFault = "";

    /// <summary>A dialog whose question has to be answered: it doesn't go when its script fails.</summary>
    public bool staysAfterFault;

    /// <summary>By these the game hands over what follows when the player wants nothing of the dialog.</summary>
    private static readonly string[] waysOut = ["setCloseCb", "setCloseBtnCb", "setCancelCb", "setClaimCb"];

    private Action? wayOut;
    private bool hasFailed;

    private LuaTable? scriptEnv;
    private LuaFunction? luaUpdate;

    public class Injection
    {
        public string name = "";
        public Node? value;
    }

    protected override void Created() => OrLeave(Load);

    protected override void Started() => OrLeave(() => Call("Start"));

    private void Load()
    {
        if (!ScriptHost.IsStarted)
            Game.initLuaLoader();
        scriptEnv = ScriptHost.NewEnvironment();
        scriptEnv["self"] = new ScriptView(this);
        foreach (var injection in injections)
            setGameObject(injection.name, injection.value);
        if (luaScript == "")
            luaScript = Game.loadAssetS<string>(luaScriptPath, "luascripts") ?? "";
        if (chunkName == "")
            chunkName = luaScriptPath == "" ? Node.Name : Path.GetFileName(luaScriptPath);
        ScriptHost.Run(luaScript, chunkName, scriptEnv);
        luaUpdate = Find("Update");
        Call("Awake");
    }

    /// <summary>
    /// A dialog would stay with dead buttons when its script fails. It goes, and the game goes on as if there were none. Other
    /// views lack only what the script does for them.
    /// </summary>
    private void OrLeave(Action step)
    {
        try
        {
            step();
        }
        catch (Exception error) when (sceneAfterFault != "")
        {
            Log.Exception(error, chunkName);
            MainThread.Post(() => Game.loadScene(sceneAfterFault, isLeafAnim: true, hasLeafOutAnim: true)); // this one may still be loading
        }
        catch (Exception error) when (!staysAfterFault && Get<ViewAction>() is { isClosing: false })
        {
            Log.Exception(error, chunkName);
            hasFailed = true;
            Node.Destroy();
            wayOut?.Invoke();
        }
    }

    public void Update()
    {
        if (luaUpdate is not null)
            ScriptHost.Call(luaUpdate);
    }

    protected override void Destroyed()
    {
        Call("OnDestroy");
        scriptEnv = null;
        luaUpdate = null;
    }

    /// <summary>Calls a function of the script with a JSON text.</summary>
    public void doLuaFunction(string functionName, string? jsonStr = null)
    {
        if (scriptEnv is null)
            ReportMissing(functionName, "doLuaFunction not init: func {0}", "null scriptEnv");
        else if (Find(functionName) is { } function)
            OrLeave(() => ScriptHost.Call(function, ScriptHost.Text(jsonStr)));
        else
            ReportMissing(functionName, "doLuaFunction unexist: {0}", "null func");
    }

    /// <summary>
    /// The same for a function that calls back when it has finished. Without such a function the callback comes at once, so
    /// that the game goes on.
    /// </summary>
    public void doLuaFunctionCB(string functionName, string? jsonStr, Action? cb)
    {
        if (Find(functionName) is { } function)
            ScriptHost.Call(function, ScriptHost.Text(jsonStr), cb is null ? LuaValue.Nil : ScriptHost.Function(cb));
        else
            cb?.Invoke();
    }

    /// <summary>Hands the script a callback to keep: an answer that the player gives.</summary>
    public void setLuaCallBack(string functionName, Action cb)
    {
        if (waysOut.Contains(functionName))
        {
            wayOut = cb;
            if (hasFailed)
                cb();
        }
        if (Find(functionName) is { } function)
            ScriptHost.Call(function, ScriptHost.Function(cb));
        else
            Util.LogF("setLuaCallBack unexist: {0}, {1}", chunkName, functionName);
    }

    /// <summary>Gives the script a node under a name.</summary>
    public void setGameObject(string key, Node? go)
    {
        if (scriptEnv is not null)
            scriptEnv[key] = go.Exists() ? ScriptNode.Of(go) : LuaValue.Nil;
    }

    public uint getNumberField(string name) => Field(name).TryRead<double>(out var number) ? (uint)number : 0;
    public string? getStringField(string name) => Field(name).TryRead<string>(out var text) ? text : null;

    private LuaValue Field(string name) => scriptEnv is null ? LuaValue.Nil : scriptEnv[name];

    private LuaFunction? Find(string functionName) => Field(functionName).TryRead<LuaFunction>(out var function) ? function : null;

    private void Call(string functionName)
    {
        if (Find(functionName) is { } function)
            ScriptHost.Call(function);
    }

    private void ReportMissing(string functionName, string message, string reason)
    {
        Util.LogF(LogLevel.Error, message, functionName);
        TrackEventManager.track(nameof(EventConfig.Exception.LuaFunctionError), new()
        {
            ["chunk"] = chunkName, ["go"] = Node.Name, ["func"] = functionName, ["msg"] = reason,
        });
    }
}
