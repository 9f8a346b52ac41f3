using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Roadmirth.Engine.Desktop;

/// Hands everything that happened to a window to the game, in its own words.
public sealed unsafe class Inbox(Window window, GameHost game)
{
    readonly Dictionary<SDL_JoystickID, nint> pads = [];
    bool types;
    (Vector2 At, float Height) typesAt;

    /// The player closed the window.
    public bool IsOver { get; private set; }

    public void Read()
    {
        if (game.Input.IsTyping != types)
        {
            types = !types;
            if (types) SDL_StartTextInput(window.Handle); else SDL_StopTextInput(window.Handle);
        }
        if (types) TellPlace(game.Input.TypesAt);
        SDL_Event e;
        while (SDL_PollEvent(&e)) Take(e);
    }

    /// The system opens its list of Chinese signs there.
    void TellPlace((Vector2 At, float Height) place)
    {
        if (typesAt == place) return;
        typesAt = place;
        var (at, height) = (place.At / window.PixelsPerUnit, place.Height / window.PixelsPerUnit);
        var area = new SDL_Rect { x = (int)at.X, y = (int)at.Y, w = 2, h = (int)height };
        SDL_SetTextInputArea(window.Handle, &area, 0);
    }

    void Take(in SDL_Event e)
    {
        var input = game.Input;
        float pixels = window.PixelsPerUnit;
        switch (e.Type)
        {
            case SDL_EventType.SDL_EVENT_QUIT: IsOver = game.Display.MayClose?.Invoke() != false; break;
            case SDL_EventType.SDL_EVENT_WINDOW_MINIMIZED: game.Minimised.Send(true); break;
            case SDL_EventType.SDL_EVENT_WINDOW_RESTORED: game.Minimised.Send(false); break;
            case SDL_EventType.SDL_EVENT_WINDOW_ENTER_FULLSCREEN: game.Display.IsFullScreen = true; break;
            case SDL_EventType.SDL_EVENT_WINDOW_LEAVE_FULLSCREEN: game.Display.IsFullScreen = false; break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_GAINED: game.Focused.Send(true); break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST:
                input.LetGo();
                game.Focused.Send(false);
                break;

            // Fingers come as fingers: the mouse that the system makes of them would press twice.
            case SDL_EventType.SDL_EVENT_MOUSE_MOTION when e.motion.which != SDL_TOUCH_MOUSEID:
                input.PointerMoved(new Vector2(e.motion.x, e.motion.y) * pixels);
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN when e.button.which != SDL_TOUCH_MOUSEID && Presses(e.button):
                input.PointerDown(new Vector2(e.button.x, e.button.y) * pixels, presses: e.button.Button == SDLButton.SDL_BUTTON_LEFT);
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP when e.button.which != SDL_TOUCH_MOUSEID && Presses(e.button):
                input.PointerUp(new Vector2(e.button.x, e.button.y) * pixels);
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_WHEEL: input.Wheel(e.wheel.y); break;
            case SDL_EventType.SDL_EVENT_FINGER_MOTION: input.PointerMoved(At(e.tfinger), Number(e.tfinger)); break;
            case SDL_EventType.SDL_EVENT_FINGER_DOWN: input.PointerDown(At(e.tfinger), Number(e.tfinger)); break;
            case SDL_EventType.SDL_EVENT_FINGER_UP:
            case SDL_EventType.SDL_EVENT_FINGER_CANCELED: input.PointerUp(At(e.tfinger), Number(e.tfinger)); break;

            case SDL_EventType.SDL_EVENT_KEY_DOWN: input.Press(Places.Of(e.key.scancode), e.key.repeat); break;
            case SDL_EventType.SDL_EVENT_KEY_UP: input.Release(Places.Of(e.key.scancode)); break;
            case SDL_EventType.SDL_EVENT_TEXT_INPUT: input.Type(Marshal.PtrToStringUTF8((nint)e.text.text) ?? ""); break;

            case SDL_EventType.SDL_EVENT_GAMEPAD_ADDED: pads[e.gdevice.which] = (nint)SDL_OpenGamepad(e.gdevice.which); break;
            case SDL_EventType.SDL_EVENT_GAMEPAD_REMOVED when pads.Remove(e.gdevice.which, out nint gone):
                SDL_CloseGamepad((SDL_Gamepad*)gone);
                input.LetGo();
                input.GamepadLost.Send();
                break;
            case SDL_EventType.SDL_EVENT_GAMEPAD_BUTTON_DOWN: input.Press(Places.Of((SDL_GamepadButton)e.gbutton.button)); break;
            case SDL_EventType.SDL_EVENT_GAMEPAD_BUTTON_UP: input.Press(Places.Of((SDL_GamepadButton)e.gbutton.button), 0); break;
            case SDL_EventType.SDL_EVENT_GAMEPAD_AXIS_MOTION:
                var (less, more) = Places.Of((SDL_GamepadAxis)e.gaxis.axis);
                float value = e.gaxis.value / 32767f;
                if (less != Pad.None) input.Press(less, Pushed(-value));
                input.Press(more, Pushed(value));
                break;
        }
    }

    /// No stick rests exactly in its middle, and a worn one doesn't get all the way to its edge.
    static float Pushed(float value)
    {
        const float rests = .12f, full = .95f;
        return Math.Clamp((value - rests) / (full - rests), 0, 1);
    }

    public void Shake(float strength, float seconds)
    {
        ushort force = (ushort)(Math.Clamp(strength, 0, 1) * ushort.MaxValue);
        foreach (nint pad in pads.Values) SDL_RumbleGamepad((SDL_Gamepad*)pad, force, force, (uint)(seconds * 1000));
    }

    static bool Presses(SDL_MouseButtonEvent e) => e.Button is SDLButton.SDL_BUTTON_LEFT or SDLButton.SDL_BUTTON_RIGHT;

    Vector2 At(SDL_TouchFingerEvent e) => new(e.x * window.Size.Width, e.y * window.Size.Height);
    /// 0 is the mouse's number.
    static int Number(SDL_TouchFingerEvent e) => 1 + (int)((ulong)e.fingerID % 900);
}
