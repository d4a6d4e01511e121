using System.Numerics;

namespace LanternTiles.Engine;

/// <summary>What is pressed, held and typed in this frame, to be asked in an update. Handlers are told before that.</summary>
public static class Input
{
    /// <summary>A press that moves further becomes a drag, in design pixels.</summary>
    public const float DragDistance = 10;

    private static readonly HashSet<Key> heldKeys = [];
    private static readonly HashSet<Key> pressedKeys = [];
    private static readonly HashSet<PointerButton> heldButtons = [];
    private static readonly HashSet<PointerButton> pressedButtons = [];
    private static readonly List<Stroke> typed = [];

    /// <summary>The date at which the player did something last.</summary>
    public static DateTime LastInput { get; private set; }

    /// <summary>When that was, or when something swift began by itself, by <see cref="Time.UnscaledNow"/>.</summary>
    internal static double LastUsed { get; private set; }

    /// <summary>Where the pointer is, in design pixels from the lower left corner of the screen.</summary>
    public static Vector2 Pointer { get; private set; }

    /// <summary>Notches that the wheel has turned in this frame; up is positive.</summary>
    public static float Wheel { get; private set; }

    /// <summary>What was typed in this frame and no text field has taken yet: letters and keys in their order.</summary>
    public static IReadOnlyList<Stroke> Typed => typed;

    /// <summary>Letters that an input method still works on. They show in the text field but don't count yet.</summary>
    public static string Unfinished { get; private set; } = "";

    /// <summary>A text field wants what is typed; the window shows the means for it.</summary>
    public static bool IsTyping => Field is not null;

    internal static TextField? Field
    {
        get;
        set
        {
            field = value;
            Unfinished = "";
        }
    }

    /// <summary>The control pressed last, until a press elsewhere.</summary>
    public static Node? Selected
    {
        get => PointerRoad.Selected;
        set => PointerRoad.Select(value);
    }

    public static bool IsHeld(Key key) => heldKeys.Contains(key);

    public static bool IsHeld(PointerButton button) => heldButtons.Contains(button);

    /// <summary>The key went down in this frame.</summary>
    public static bool WasPressed(Key key) => pressedKeys.Contains(key);

    public static bool WasPressed(PointerButton button) => pressedButtons.Contains(button);

    // --- From the host, at its place in the frame

    internal static void Wake() => LastUsed = Time.UnscaledNow;

    internal static void BeginFrame()
    {
        pressedKeys.Clear();
        pressedButtons.Clear();
        Wheel = 0;
        typed.Clear();
    }

    internal static void MoveTo(Vector2 place)
    {
        Use();
        var movement = place - Pointer;
        Pointer = place;
        PointerRoad.Move(movement);
    }

    internal static void Press(PointerButton button)
    {
        Use();
        if (!heldButtons.Add(button))
            return; // a finger and the mouse count as the same button, and one of them is down already
        pressedButtons.Add(button);
        PointerRoad.Press(button);
    }

    internal static void Release(PointerButton button)
    {
        Use();
        if (heldButtons.Remove(button))
            PointerRoad.Release(button);
    }

    internal static void Turn(float notches)
    {
        Use();
        Wheel += notches;
        PointerRoad.Turn(notches);
    }

    internal static void Press(Key key)
    {
        Use();
        if (Unfinished != "")
            return; // it is meant for the input method
        heldKeys.Add(key);
        pressedKeys.Add(key);
        typed.Add(new Stroke("", key));
    }

    internal static void Release(Key key) => heldKeys.Remove(key);

    internal static void Type(string text)
    {
        Use();
        typed.Add(new Stroke(text));
    }

    internal static void Compose(string unfinished)
    {
        Use();
        Unfinished = IsTyping ? unfinished : "";
    }

    /// <summary>For the text field in use: what it has taken is gone.</summary>
    internal static Stroke[] TakeTyped()
    {
        Stroke[] taken = [.. typed];
        typed.Clear();
        return taken;
    }

    internal static void Reset()
    {
        BeginFrame();
        heldKeys.Clear();
        heldButtons.Clear();
        Field = null;
        Pointer = default;
        LastUsed = 0;
        LastInput = default;
        PointerRoad.Reset();
    }

    private static void Use()
    {
        Wake();
        LastInput = Time.UtcNow;
    }
}
