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

    /// <summary>Whether a toggle is on.</summary>
    [LuaMember("isOn")]
    public bool IsOn { get => The<Toggle>().IsOn; set => The<Toggle>().IsOn = value; }

    /// <summary>Tells each change of a toggle to this function, with the new state.</summary>
    [LuaMember("onToggle")]
    public void OnToggle(LuaFunction call) => The<Toggle>().Changed = isOn => ScriptHost.Call(call, isOn);

    /// <summary>What stands in a text field.</summary>
    [LuaMember("typed")]
    public string Typed { get => The<TextField>().Text; set => The<TextField>().Text = value; }

    /// <summary>Lets the player type, as a tap on the field does.</summary>
    [LuaMember("edit")]
    public void Edit() => Input.Selected = The<TextField>().Node;

    /// <summary>Calls with the text when the player is done typing.</summary>
    [LuaMember("onTyped")]
    public void OnTyped(LuaFunction call) => The<TextField>().Finished = text => ScriptHost.Call(call, text);

    /// <summary>Fills a list to choose from; the function is called with the place of what the player chooses.</summary>
    [LuaMember("offer")]
    public void Offer(LuaTable options, int chosen, LuaFunction call)
    {
        var list = The<ChoiceList>();
        list.Changed = null;
        list.Clear();
        list.Add(options.GetArraySpan()[..options.ArrayLength].ToArray().Select(option => option.Read<string>()));
        list.Chosen = chosen - 1;
        list.Changed = place => ScriptHost.Call(call, place + 1);
    }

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
