namespace LanternTiles.Engine;

/// <summary>Keys by what stands on them. The numbers are those of the window library, so that it hands them over as they are.</summary>
public enum Key
{
    Backspace = 8,
    Tab = 9,
    Enter = 13,
    Escape = 27,
    Space = 32,
    Digit0 = '0', Digit1, Digit2, Digit3, Digit4, Digit5, Digit6, Digit7, Digit8, Digit9,
    A = 'a', B, C, D, E, F, G, H, I, J, K, L, M, N, O, P, Q, R, S, T, U, V, W, X, Y, Z,
    Delete = 127,
    Home = 0x4000004A, PageUp,
    End = 0x4000004D, PageDown, Right, Left, Down, Up,
    KeypadEnter = 0x40000058, Keypad1, Keypad2, Keypad3, Keypad4, Keypad5, Keypad6, Keypad7, Keypad8, Keypad9, Keypad0,
    LeftControl = 0x400000E0, LeftShift, LeftAlt, LeftCommand, RightControl, RightShift, RightAlt, RightCommand,
}
