using System.Numerics;

namespace LanternTiles;

/// <summary>A button, or a part of it, that is pressed in and springs back. It takes the place of the button's own movement.</summary>
public class ButtonAnim : Behaviour, IPress, IHover
{
    private const float PressedScale = 0.85f;

    /// <summary>Seconds of a step.</summary>
    private const float stepInterval = 1 / 30f;

    /// <summary>The scales that it springs through after a short tap, and the steps to each.</summary>
    private static readonly (float Scale, int Steps)[] wobble =
        [(1.12f, 2), (0.9f, 4), (1.05f, 4), (0.95f, 4), (1.02f, 4), (0.95f, 3), (1, 6)];

    /// <summary>What is scaled; the node itself when left out.</summary>
    public Node? root;

    /// <summary>1 as usual; 0 shows nothing.</summary>
    public float effectRate = 1;

    private Vector2 originLocalScale;
    private Tween? movement;
    private bool isDown;

    private Node Target => root ?? Node;

    protected override void Created()
    {
        originLocalScale = Target.Scale;
        if (Get<Button>() is { } button)
            button.Body = null;
    }

    protected override void Disabled()
    {
        isDown = false;
        movement?.Kill();
        Target.Scale = originLocalScale;
    }

    public void Press(PointerEvent pointer)
    {
        if (isDown || Get<Button>() is { Reacts: false })
            return;
        isDown = true;
        movement?.Kill();
        movement = Play(ScaleTo(PressedScale, 4));
    }

    public void Release(PointerEvent pointer) => springBack(wobbles: movement is { IsAlive: true }); // not after a long press
    public void Exit(PointerEvent pointer) => springBack(wobbles: true);
    public void Enter(PointerEvent pointer) { }

    private void springBack(bool wobbles)
    {
        if (!isDown)
            return;
        isDown = false;
        movement?.Kill();
        Target.Scale = Scaled(PressedScale);
        var release = new Sequence();
        foreach (var (scale, steps) in wobbles ? wobble : [(1, 2)])
            release.Append(ScaleTo(scale, steps));
        movement = Play(release);
    }

    private Tween ScaleTo(float scale, int steps) => Target.ScaleTo(Scaled(scale), steps * stepInterval);
    private Vector2 Scaled(float scale) => originLocalScale * (1 + (scale - 1) * effectRate);
}
