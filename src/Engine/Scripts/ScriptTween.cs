using Lua;

namespace LanternTiles.Engine;

/// <summary>A tween as scripts see it. It runs when a node plays it; all calls return it, so that they can be chained.</summary>
[LuaObject]
public sealed partial class ScriptTween
{
    internal ScriptTween(Tween tween) => Tween = tween;

    internal ScriptTween(ValueTween tween, string? ease) : this(tween)
    {
        if (ease is not null)
            tween.Ease = Enum.Parse<Ease>(ease);
    }

    internal Tween Tween { get; }

    private Sequence Sequence => Tween as Sequence ?? throw new InvalidOperationException("Only a sequence takes further steps");

    /// <summary>After everything that is there.</summary>
    [LuaMember("append")]
    public ScriptTween Append(ScriptTween next) => Did(Sequence.Append(next.Tween));

    /// <summary>Together with what was added last.</summary>
    [LuaMember("join")]
    public ScriptTween Join(ScriptTween other) => Did(Sequence.Join(other.Tween));

    [LuaMember("insert")]
    public ScriptTween Insert(float at, ScriptTween other) => Did(Sequence.Insert(at, other.Tween));

    [LuaMember("wait")]
    public ScriptTween Wait(float seconds) => Did(Sequence.AppendInterval(seconds));

    [LuaMember("call")]
    public ScriptTween Call(LuaFunction call) => Did(Sequence.AppendCallback(ScriptHost.ToAction(call)));

    /// <summary>-1: for ever.</summary>
    [LuaMember("times")]
    public ScriptTween Times(int times) => Did(Tween.Repeat(times));

    /// <summary>Called at every end, also when it is killed.</summary>
    [LuaMember("onEnded")]
    public ScriptTween OnEnded(LuaFunction call) => Did(Tween.OnEnded(ScriptHost.ToAction(call)));

    [LuaMember("paused")]
    public bool Paused { get => Tween.IsPaused; set => Tween.IsPaused = value; }

    [LuaMember("kill")]
    public void Kill() => Tween.Kill();

    [LuaMember("complete")]
    public void Complete() => Tween.Complete();

    private ScriptTween Did(Tween _) => this;
}
