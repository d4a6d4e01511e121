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

    private T The<T>() where T : class => node.Get<T>() ?? throw new InvalidOperationException($"{node} has no {typeof(T).Name}");
}
