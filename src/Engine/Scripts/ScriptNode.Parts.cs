using Lua;
using SkiaSharp;

namespace LanternTiles.Engine;

// What stands on the node.
public sealed partial class ScriptNode
{
    [LuaMember("text")]
    public string Text { get => The<Text>().Value; set => The<Text>().Value = value; }

    /// <summary>The name of the picture to show.</summary>
    [LuaMember("picture")]
    public string Picture { set => The<Image>().Picture = Assets.Load<Picture>(value); }

    /// <summary>As "#ffcc00", with two more digits for the alpha in front.</summary>
    [LuaMember("colour")]
    public string Colour { get => The<Visual>().Colour.ToString(); set => The<Visual>().Colour = SKColor.Parse(value); }

    [LuaMember("grey")]
    public bool Grey { get => The<Visual>().IsGrey; set => The<Visual>().IsGrey = value; }

    /// <summary>How much of the picture is shown, 0 to 1.</summary>
    [LuaMember("fill")]
    public float Fill { get => The<Image>().FillAmount; set => The<Image>().FillAmount = value; }

    // --- Controls

    /// <summary>False: the button is seen and pressed but doesn't react.</summary>
    [LuaMember("interactable")]
    public bool Interactable { get => The<Control>().IsInteractable; set => The<Control>().IsInteractable = value; }

    /// <summary>Tells a click to this function, in place of whoever was told before.</summary>
    [LuaMember("onClick")]
    public void OnClick(LuaFunction? call = null) => The<Button>().Clicked = call is null ? null : ScriptHost.ToAction(call);

    /// <summary>What a scroll view shows: 0 the left end of its content, 1 the right one.</summary>
    [LuaMember("scrollX")]
    public float ScrollX
    {
        get => The<ScrollView>().NormalisedPosition.X;
        set => The<ScrollView>().NormalisedPosition = The<ScrollView>().NormalisedPosition with { X = value };
    }

    /// <summary>0 is the lower end, 1 the upper one.</summary>
    [LuaMember("scrollY")]
    public float ScrollY
    {
        get => The<ScrollView>().NormalisedPosition.Y;
        set => The<ScrollView>().NormalisedPosition = The<ScrollView>().NormalisedPosition with { Y = value };
    }

    /// <summary>Tells each movement to this function, with the new place as x and y.</summary>
    [LuaMember("onScroll")]
    public void OnScroll(LuaFunction? call = null) =>
        The<ScrollView>().Moved = call is null ? null : place => ScriptHost.Call(call, place.X, place.Y);

    // --- Puppet

    [LuaMember("skin")]
    public string Skin { get => The<Puppet>().Skin; set => The<Puppet>().Skin = value; }

    /// <summary>Starts a movement of the puppet; the function is called when it has ended.</summary>
    [LuaMember("animate")]
    public void Animate(string movement, bool? loops = null, LuaFunction? completed = null)
    {
        var play = The<Puppet>().Play(movement, loops);
        if (completed is not null)
            play.Completed += ScriptHost.ToAction(completed);
    }

    /// <summary>Starts a movement when the one before it has ended.</summary>
    [LuaMember("animateNext")]
    public void AnimateNext(string movement, bool? loops = null) => The<Puppet>().Queue(movement, loops);

    private T The<T>() where T : class => node.Get<T>() ?? throw new InvalidOperationException($"{node} has no {typeof(T).Name}");
}
