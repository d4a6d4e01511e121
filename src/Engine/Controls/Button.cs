using System.Numerics;
using SkiaSharp;

namespace LanternTiles.Engine;

/// <summary>Calls when it is clicked. Its body goes down onto the lip while it is pressed.</summary>
public sealed class Button : Control, IPress, IClick
{
    private const float Depth = 6;
    private const float PressTime = 0.08f;
    private const float ReleaseTime = 0.12f;
    private const float PressedLight = 0.96f;

    private Vector2 rest;
    private SKColor restColour;
    private bool isDown;

    /// <summary>Who is told of a click. Null clears the list.</summary>
    public Action? Clicked { get; set; }

    /// <summary>The part that goes down, with everything on it; it is as large as the button. Without one no press shows.</summary>
    public Node? Body { get; set; }

    /// <summary>Does what a click does, unless the button doesn't react.</summary>
    public void Click()
    {
        if (Reacts)
            Guard.Call(Clicked, this);
    }

    public void Click(PointerEvent pointer)
    {
        if (pointer.Button == PointerButton.Left)
            Click();
    }

    public void Press(PointerEvent pointer)
    {
        if (pointer.Button != PointerButton.Left || !Reacts || !Body.Exists() || isDown)
            return;
        ComeToRest();
        isDown = true;
        rest = Body.Position;
        Play(Body.MoveTo(rest - new Vector2(0, Depth), PressTime)).For(this);
        if (Body.Get<Image>() is { } face)
        {
            restColour = face.Colour;
            face.Colour = Darker(restColour);
        }
    }

    public void Release(PointerEvent pointer)
    {
        if (!isDown || !Body.Exists())
            return;
        isDown = false;
        Tweens.Kill(this);
        Play(Body.MoveTo(rest, ReleaseTime)).For(this);
        if (Body.Get<Image>() is { } face)
            face.Colour = restColour;
    }

    protected override void Created()
    {
        if (Body.Exists() && Body != Node)
            Body.Size = Node.Size;
    }

    protected override void Disabled()
    {
        Release(new PointerEvent());
        ComeToRest();
    }

    private void ComeToRest() => Tweens.Complete(this);

    private static SKColor Darker(SKColor colour) => new(
        (byte)(colour.Red * PressedLight), (byte)(colour.Green * PressedLight), (byte)(colour.Blue * PressedLight), colour.Alpha);
}
