/*
 * Pushes made-up events into SDL's own queue and checks what comes out as game controls. `Frame`
 * is the path they take: the inbox reads the queue, then the game runs .02 s. The constructor
 * listens to every control and writes "+name" or "-name" into `heard`, so presses and releases can
 * be compared in order. The window and the gamepad are real to SDL, though one is unseen and the
 * other virtual.
 */
using Roadmirth.Engine.Desktop;
using Roadmirth.Game.Shell;
using SDL;
using static SDL.SDL3;

namespace Roadmirth.Tests;

/// What the system tells a window reaches the game, with a gamepad that exists only here.
[Collection("Window")]
public sealed unsafe class WindowTests : GameTest
{
    readonly Window window = new("Test", 640, 360, isSeen: false);
    readonly Inbox inbox;
    readonly List<string> heard = [];

    public WindowTests()
    {
        inbox = new(window, Game);
        foreach (var control in Controls.All)
        {
            Game.Input[control].Pressed.Listen(Game, () => heard.Add($"+{control}"));
            Game.Input[control].Released.Listen(Game, () => heard.Add($"-{control}"));
        }
    }

    public override void Dispose()
    {
        base.Dispose();
        window.Dispose();
    }

    void Key(SDL_Scancode place, bool down)
    {
        // Only the scancode is set, so a control must be found by the key's place on the keyboard,
        // not by its letter. SDL copies the event, so a local one will do.
        var e = new SDL_Event { key = new() { type = down ? SDL_EventType.SDL_EVENT_KEY_DOWN : SDL_EventType.SDL_EVENT_KEY_UP, scancode = place, down = down } };
        SDL_PushEvent(&e);
    }

    void Tell(SDL_EventType type)
    {
        var e = new SDL_Event { window = new() { type = type } };
        SDL_PushEvent(&e);
    }

    void Frame()
    {
        inbox.Read();
        Game.Frame(.02);
    }

    [Fact]
    public void Keys_arrive_in_order_and_none_stays_pressed_behind_another_window()
    {
        var focus = new List<bool>();
        Game.Focused.Listen(Game, focus.Add);
        // H goes down and up within a single frame, and both must still be heard. W is never let
        // go: its release has to come from the loss of focus.
        Key(SDL_Scancode.SDL_SCANCODE_H, true);
        Key(SDL_Scancode.SDL_SCANCODE_H, false);
        Key(SDL_Scancode.SDL_SCANCODE_W, true);
        Frame();
        Tell(SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST);
        Frame();
        Assert.Equal(["+horn", "-horn", "+accelerate", "-accelerate"], heard);
        Assert.Contains(false, focus);
    }

    [Fact]
    public void A_gamepad_comes_drives_and_goes()
    {
        bool isLost = false;
        Game.Input.GamepadLost.Listen(Game, () => isLost = true);
        SDL_SetHint(SDL_HINT_JOYSTICK_ALLOW_BACKGROUND_EVENTS, "1"); // nobody looks at this window
        // SDL checks `version` against the size of the struct. The masks set one bit for each axis
        // and button: 6 axes give (1 << 6) - 1 = 63.
        var pad = new SDL_VirtualJoystickDesc
        {
            version = (uint)sizeof(SDL_VirtualJoystickDesc), type = (ushort)SDL_JoystickType.SDL_JOYSTICK_TYPE_GAMEPAD,
            naxes = (ushort)SDL_GamepadAxis.SDL_GAMEPAD_AXIS_COUNT, nbuttons = (ushort)SDL_GamepadButton.SDL_GAMEPAD_BUTTON_COUNT,
            axis_mask = (1u << (int)SDL_GamepadAxis.SDL_GAMEPAD_AXIS_COUNT) - 1, button_mask = (1u << (int)SDL_GamepadButton.SDL_GAMEPAD_BUTTON_COUNT) - 1,
        };
        var id = SDL_AttachVirtualJoystick(&pad);
        Assert.NotEqual(0u, (uint)id);
        // Lets the inbox read that the pad has come and open it. `SDL_GetJoystickFromID` finds
        // only opened joysticks, so without this frame `stick` would be null.
        Frame();
        var stick = SDL_GetJoystickFromID(id);
        SDL_SetJoystickVirtualAxis(stick, (int)SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFTX, -32768);
        SDL_SetJoystickVirtualAxis(stick, (int)SDL_GamepadAxis.SDL_GAMEPAD_AXIS_RIGHT_TRIGGER, 32767);
        SDL_SetJoystickVirtualButton(stick, (int)SDL_GamepadButton.SDL_GAMEPAD_BUTTON_SOUTH, true);
        // About 9% of the full 32767, as a worn stick may give at rest; it must read as exactly 0.
        SDL_SetJoystickVirtualAxis(stick, (int)SDL_GamepadAxis.SDL_GAMEPAD_AXIS_RIGHTX, 3000); // nobody touches it
        Frame();
        Assert.Equal(0, Game.Input[Controls.LookRight].Value);
        Assert.Equal(1, Game.Input[Controls.SteerLeft].Value, .01f);
        Assert.Equal(0, Game.Input[Controls.SteerRight].Value, .01f);
        Assert.Equal(1, Game.Input[Controls.Accelerate].Value, .01f);
        Assert.Contains("+parkingBrake", heard);
        // The trigger is still fully pulled here, so the accelerator must fall to 0 because the
        // pad is gone.
        SDL_DetachVirtualJoystick(id);
        Frame();
        Assert.True(isLost);
        Assert.Equal(0, Game.Input[Controls.Accelerate].Value);
    }
}
