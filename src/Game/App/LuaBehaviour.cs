namespace LanternTiles;

/// <summary>Gives a view a script of its own, whose functions the game calls by name.</summary>
public class LuaBehaviour : Behaviour
{
    /// <summary>The script's path in the bundle "luascripts".</summary>
    public string luaScriptPath = "";

    /// <summary>Calls a function of the script with a JSON text.</summary>
    public void doLuaFunction(string functionName, string? jsonStr = null) { } // TODO

    /// <summary>The same for a function that calls back when it has finished. Without such a function the callback comes at once.</summary>
    public void doLuaFunctionCB(string functionName, string? jsonStr, Action? cb) => cb?.Invoke(); // TODO

    /// <summary>Hands the script a callback to keep.</summary>
    public void setLuaCallBack(string functionName, Action cb) { } // TODO

    /// <summary>Gives the script a node under a name.</summary>
    public void setGameObject(string key, Node go) { } // TODO

    public uint getNumberField(string name) => 0; // TODO
    public string? getStringField(string name) => null; // TODO
}
