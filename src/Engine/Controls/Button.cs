using System.Numerics;

namespace LanternTiles.Engine;

/// <summary>Calls when it is clicked. Its body goes down onto the lip while it is pressed.</summary>
public sealed class Button : Control, IPress, IClick
{
    private const float Depth = 6;
    private const float PressTime = 0.08f;
    private const float ReleaseTime = 0.12f;

    private Vector2 rest;
    private bool isDown;

    /// <summary>Who is told of a click. Null clears the list.</summary>
    public Action? Clicked { get; set; }

    /// <summary>The part that goes down, with everything on it. Without one the button shows no press.</summary>
    public Node? Body { get; set; }

    /// <summary>Does what a click does, unless the button doesn't react.</summary>
    public void Click()
    {
        if (Reacts)
            Tell(Clicked);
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
        isDown = true;
        if (!Tweens.IsMoving(this))
            rest = Body.Position;
        MoveBody(rest - new Vector2(0, Depth), PressTime);
    }

    public void Release(PointerEvent pointer)
    {
        if (!isDown)
            return;
        isDown = false;
        MoveBody(rest, ReleaseTime);
    }

    protected override void Disabled()
    {
        if (!isDown && !Tweens.IsMoving(this))
            return;
        isDown = false;
        Tweens.Kill(this);
        if (Body.Exists())
            Body.Position = rest;
    }

    private void MoveBody(Vector2 place, float seconds)
    {
        Tweens.Kill(this);
        if (Body.Exists())
            Play(Body.MoveTo(place, seconds)).For(this);
    }
}
