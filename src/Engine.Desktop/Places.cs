using SDL;
using static SDL.SDL3;

namespace Roadmirth.Engine.Desktop;

/// The window library's names for keys and buttons, and ours.
static class Places
{
    static readonly Dictionary<SDL_Scancode, Scan> keys = new()
    {
        [SDL_Scancode.SDL_SCANCODE_UP] = Scan.Up, [SDL_Scancode.SDL_SCANCODE_DOWN] = Scan.Down,
        [SDL_Scancode.SDL_SCANCODE_LEFT] = Scan.Left, [SDL_Scancode.SDL_SCANCODE_RIGHT] = Scan.Right,
        [SDL_Scancode.SDL_SCANCODE_RETURN] = Scan.Enter, [SDL_Scancode.SDL_SCANCODE_KP_ENTER] = Scan.Enter,
        [SDL_Scancode.SDL_SCANCODE_ESCAPE] = Scan.Escape, [SDL_Scancode.SDL_SCANCODE_TAB] = Scan.Tab,
        [SDL_Scancode.SDL_SCANCODE_SPACE] = Scan.Space, [SDL_Scancode.SDL_SCANCODE_BACKSPACE] = Scan.Backspace,
        [SDL_Scancode.SDL_SCANCODE_DELETE] = Scan.Delete, [SDL_Scancode.SDL_SCANCODE_HOME] = Scan.Home, [SDL_Scancode.SDL_SCANCODE_END] = Scan.End,
        [SDL_Scancode.SDL_SCANCODE_PAGEUP] = Scan.PageUp, [SDL_Scancode.SDL_SCANCODE_PAGEDOWN] = Scan.PageDown,
        [SDL_Scancode.SDL_SCANCODE_COMMA] = Scan.Comma, [SDL_Scancode.SDL_SCANCODE_PERIOD] = Scan.Period,
        [SDL_Scancode.SDL_SCANCODE_MINUS] = Scan.Minus, [SDL_Scancode.SDL_SCANCODE_EQUALS] = Scan.Equals,
        [SDL_Scancode.SDL_SCANCODE_SLASH] = Scan.Slash, [SDL_Scancode.SDL_SCANCODE_SEMICOLON] = Scan.Semicolon,
        [SDL_Scancode.SDL_SCANCODE_APOSTROPHE] = Scan.Apostrophe, [SDL_Scancode.SDL_SCANCODE_LEFTBRACKET] = Scan.LeftBracket,
        [SDL_Scancode.SDL_SCANCODE_RIGHTBRACKET] = Scan.RightBracket, [SDL_Scancode.SDL_SCANCODE_BACKSLASH] = Scan.Backslash,
        [SDL_Scancode.SDL_SCANCODE_GRAVE] = Scan.Grave,
        [SDL_Scancode.SDL_SCANCODE_LSHIFT] = Scan.LeftShift, [SDL_Scancode.SDL_SCANCODE_RSHIFT] = Scan.RightShift,
        [SDL_Scancode.SDL_SCANCODE_LCTRL] = Scan.LeftCtrl, [SDL_Scancode.SDL_SCANCODE_RCTRL] = Scan.RightCtrl,
        [SDL_Scancode.SDL_SCANCODE_LALT] = Scan.LeftAlt, [SDL_Scancode.SDL_SCANCODE_RALT] = Scan.RightAlt,
        [SDL_Scancode.SDL_SCANCODE_0] = Scan.D0,
    };

    static Places()
    {
        for (int i = 0; i < 26; i++) keys[SDL_Scancode.SDL_SCANCODE_A + i] = Scan.A + i;
        for (int i = 0; i < 9; i++) keys[SDL_Scancode.SDL_SCANCODE_1 + i] = Scan.D1 + i;
        for (int i = 0; i < 12; i++) keys[SDL_Scancode.SDL_SCANCODE_F1 + i] = Scan.F1 + i;
    }

    public static Scan Of(SDL_Scancode key) => keys.GetValueOrDefault(key);

    /// What is printed on the key, in the player's layout.
    public static string Label(Scan key)
    {
        var place = keys.FirstOrDefault(pair => pair.Value == key).Key;
        string name = SDL_GetKeyName(SDL_GetKeyFromScancode(place, SDL_Keymod.SDL_KMOD_NONE, false)) ?? "";
        return name switch { "" => key.ToString(), "Return" => "Enter", _ => name };
    }

    public static Pad Of(SDL_GamepadButton button) => button switch
    {
        SDL_GamepadButton.SDL_GAMEPAD_BUTTON_SOUTH => Pad.South,
        SDL_GamepadButton.SDL_GAMEPAD_BUTTON_EAST => Pad.East,
        SDL_GamepadButton.SDL_GAMEPAD_BUTTON_WEST => Pad.West,
        SDL_GamepadButton.SDL_GAMEPAD_BUTTON_NORTH => Pad.North,
        SDL_GamepadButton.SDL_GAMEPAD_BUTTON_LEFT_SHOULDER => Pad.LeftShoulder,
        SDL_GamepadButton.SDL_GAMEPAD_BUTTON_RIGHT_SHOULDER => Pad.RightShoulder,
        SDL_GamepadButton.SDL_GAMEPAD_BUTTON_LEFT_STICK => Pad.LeftStick,
        SDL_GamepadButton.SDL_GAMEPAD_BUTTON_RIGHT_STICK => Pad.RightStick,
        SDL_GamepadButton.SDL_GAMEPAD_BUTTON_BACK => Pad.Select,
        SDL_GamepadButton.SDL_GAMEPAD_BUTTON_START => Pad.Start,
        SDL_GamepadButton.SDL_GAMEPAD_BUTTON_DPAD_UP => Pad.Up,
        SDL_GamepadButton.SDL_GAMEPAD_BUTTON_DPAD_DOWN => Pad.Down,
        SDL_GamepadButton.SDL_GAMEPAD_BUTTON_DPAD_LEFT => Pad.Left,
        SDL_GamepadButton.SDL_GAMEPAD_BUTTON_DPAD_RIGHT => Pad.Right,
        _ => Pad.None,
    };

    /// Both ends of a stick's way; a trigger has one.
    public static (Pad Less, Pad More) Of(SDL_GamepadAxis axis) => axis switch
    {
        SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFTX => (Pad.StickLeft, Pad.StickRight),
        SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFTY => (Pad.StickUp, Pad.StickDown),
        SDL_GamepadAxis.SDL_GAMEPAD_AXIS_RIGHTX => (Pad.LookLeft, Pad.LookRight),
        SDL_GamepadAxis.SDL_GAMEPAD_AXIS_RIGHTY => (Pad.LookUp, Pad.LookDown),
        SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFT_TRIGGER => (Pad.None, Pad.LeftTrigger),
        SDL_GamepadAxis.SDL_GAMEPAD_AXIS_RIGHT_TRIGGER => (Pad.None, Pad.RightTrigger),
        _ => default,
    };
}
