namespace Roadmirth.Engine;

/// Keys by their place on the keyboard, named after the letters of an American one. The player's own letters
/// for them come from `Input.Label`.
public enum Scan
{
    None,
    A, B, C, D, E, F, G, H, I, J, K, L, M, N, O, P, Q, R, S, T, U, V, W, X, Y, Z,
    D0, D1, D2, D3, D4, D5, D6, D7, D8, D9,
    Up, Down, Left, Right, Enter, Escape, Tab, Space, Backspace, Delete, Home, End, PageUp, PageDown,
    Comma, Period, Minus, Equals, Slash, Semicolon, Apostrophe, LeftBracket, RightBracket, Backslash, Grave,
    F1, F2, F3, F4, F5, F6, F7, F8, F9, F10, F11, F12,
    LeftShift, RightShift, LeftCtrl, RightCtrl, LeftAlt, RightAlt,
}

/// Buttons of a gamepad, named after their place. Triggers and sticks are buttons that can be pressed halfway.
public enum Pad
{
    None,
    South, East, West, North, LeftShoulder, RightShoulder, LeftTrigger, RightTrigger,
    Up, Down, Left, Right, Select, Start, LeftStick, RightStick,
    StickLeft, StickRight, StickUp, StickDown, LookLeft, LookRight, LookUp, LookDown,
}
