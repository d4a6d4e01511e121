using System.Numerics;
using Lua;

namespace LanternTiles.Engine;

// Tweens of the node, and what it plays: that ends with it.
public sealed partial class ScriptNode
{
    private sealed class Player : Behaviour;

    private Player Owner => node.Get<Player>() ?? node.Add(new Player());

    [LuaMember("moveTo")]
    public ScriptTween MoveTo(float x, float y, float seconds, string? ease = null) => new(node.MoveTo(new Vector2(x, y), seconds), ease);

    [LuaMember("scaleTo")]
    public ScriptTween ScaleTo(float scale, float seconds, string? ease = null) => new(node.ScaleTo(scale, seconds), ease);

    [LuaMember("turnTo")]
    public ScriptTween TurnTo(float degrees, float seconds, string? ease = null) => new(node.TurnTo(degrees, seconds), ease);

    [LuaMember("fadeTo")]
    public ScriptTween FadeTo(float alpha, float seconds, string? ease = null) => new(node.FadeTo(alpha, seconds), ease);

    [LuaMember("fillTo")]
    public ScriptTween FillTo(float part, float seconds, string? ease = null) => new(The<Image>().FillTo(part, seconds), ease);

    /// <summary>Starts a tween, of this node or another.</summary>
    [LuaMember("play")]
    public ScriptTween Play(ScriptTween tween)
    {
        Owner.Play(tween.Tween);
        return tween;
    }

    /// <summary>Calls after a time; killing what is returned takes the call off.</summary>
    [LuaMember("after")]
    public ScriptTween After(float seconds, LuaFunction call) => new(Owner.After(seconds, ScriptHost.ToAction(call)));

    /// <summary>Calls again and again.</summary>
    [LuaMember("every")]
    public ScriptTween Every(float interval, LuaFunction call) => new(Owner.Every(interval, ScriptHost.ToAction(call)));
}
