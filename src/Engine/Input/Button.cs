namespace Halyard.Engine.Input;

/// <summary>
/// Every key and button. Keys are named by their place on an American keyboard, so W, A, S and D lie under the same fingers in every country;
/// <see cref="InputState.NameOf"/> tells what is printed on them.
/// </summary>
public enum Button : byte
{
    None,

    A, B, C, D, E, F, G, H, I, J, K, L, M, N, O, P, Q, R, S, T, U, V, W, X, Y, Z,
    Digit0, Digit1, Digit2, Digit3, Digit4, Digit5, Digit6, Digit7, Digit8, Digit9,
    F1, F2, F3, F4, F5, F6, F7, F8, F9, F10, F11, F12,

    Escape, Enter, Tab, Backspace, Space, Minus, Equals, LeftBracket, RightBracket, Backslash, Semicolon, Apostrophe,
    Grave, Comma, Period, Slash,
    Insert, Delete, Home, End, PageUp, PageDown, Up, Down, Left, Right,
    Shift, Ctrl, Alt, CapsLock,

    MouseLeft, MouseRight, MouseMiddle, MouseBack, MouseForward, WheelUp, WheelDown,

    /// <summary>The four face buttons of a gamepad: A below, B right, X left, Y above.</summary>
    PadA, PadB, PadX, PadY,
    PadUp, PadDown, PadLeft, PadRight,
    PadLeftShoulder, PadRightShoulder, PadLeftTrigger, PadRightTrigger, PadLeftStick, PadRightStick,
    PadBack, PadStart,
}
