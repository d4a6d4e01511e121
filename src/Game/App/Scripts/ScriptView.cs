using Lua;

namespace LanternTiles;

/// <summary>The view that a script belongs to.</summary>
[LuaObject]
public sealed partial class ScriptView(LuaBehaviour view)
{
    [LuaMember("node")]
    public ScriptNode Node => ScriptNode.Of(view.Node);

    /// <summary>What the back key does in this dialog, when it neither opens nor closes.</summary>
    [LuaMember("onBack")]
    public void OnBack(LuaFunction back) => Dialog.onBack(ScriptHost.ToAction(back));

    /// <summary>Closes the dialog; the function is called when it is gone. Only the first call counts.</summary>
    [LuaMember("close")]
    public void Close(LuaFunction? cb = null) => Dialog.close(ScriptApi.ToAction(cb));

    /// <summary>This costs something: it takes taps only once the dialog can have been read.</summary>
    [LuaMember("holdBack")]
    public void HoldBack(ScriptNode costly) => Dialog.holdBack(costly.Node);

    private ViewAction Dialog => view.Get<ViewAction>() ?? throw new InvalidOperationException($"{view.Node} is no dialog");
}
