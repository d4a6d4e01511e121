using System.Numerics;
using SkiaSharp;

namespace LanternTiles.Engine;

/// <summary>Writes in the rectangle of its node.</summary>
public sealed class Text : Visual
{
    private string value = "";
    private string font = "Fredoka-SemiBold";
    private float fontSize = 28;
    private float smallestSize;
    private float lineSpacing = 1;
    private bool isWrapped;
    private Align align = Align.Middle;
    private Align verticalAlign = Align.Middle;
    private float outline;
    private SKColor outlineColour = new(0x04, 0x14, 0x1a);
    private Vector2 shadow;
    private SKColor shadowColour = new(0x04, 0x14, 0x1a);

    public string Value
    {
        get => value;
        set => Change(ref this.value, value ?? "");
    }

    /// <summary>The name of a font file. Chinese signs come from the font that has them.</summary>
    public string Font
    {
        get => font;
        set => Change(ref font, value);
    }

    public float FontSize
    {
        get => fontSize;
        set => Change(ref fontSize, value);
    }

    /// <summary>When set, a text that is too large for the node is written smaller, down to this size.</summary>
    public float SmallestSize
    {
        get => smallestSize;
        set => Change(ref smallestSize, value);
    }

    /// <summary>Distance of the lines, 1 as the font has it.</summary>
    public float LineSpacing
    {
        get => lineSpacing;
        set => Change(ref lineSpacing, value);
    }

    /// <summary>Breaks lines that are wider than the node.</summary>
    public bool IsWrapped
    {
        get => isWrapped;
        set => Change(ref isWrapped, value);
    }

    public Align Align
    {
        get => align;
        set => Change(ref align, value);
    }

    public Align VerticalAlign
    {
        get => verticalAlign;
        set => Change(ref verticalAlign, value);
    }

    /// <summary>Width of the line around the letters, 0 for none.</summary>
    public float Outline
    {
        get => outline;
        set => Change(ref outline, value);
    }

    public SKColor OutlineColour
    {
        get => outlineColour;
        set => Change(ref outlineColour, value);
    }

    /// <summary>Where the shadow falls, y up: (0,-2) is 2 below. (0,0) for none.</summary>
    public Vector2 Shadow
    {
        get => shadow;
        set => Change(ref shadow, value);
    }

    public SKColor ShadowColour
    {
        get => shadowColour;
        set => Change(ref shadowColour, value);
    }

    /// <summary>The room that the text takes as it is written now.</summary>
    public Vector2 WrittenSize
    {
        get
        {
            using var letters = new SKFont(Fonts.Get(font), fontSize);
            return new Vector2(letters.MeasureText(value), letters.Spacing);
        }
    }

    public override void Draw(Painter painter)
    {
        // TODO: lines, outline, shadow, fitting, other fonts
        using var letters = new SKFont(Fonts.Get(font), fontSize);
        var place = painter.Flipped(Node.Rect);
        painter.DrawText(value, place.MidX, place.MidY + 0.35f * fontSize, letters, Colour);
    }
}

/// <summary>Start is left or top.</summary>
public enum Align
{
    Start,
    Middle,
    End,
}
