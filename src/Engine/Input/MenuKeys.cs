namespace Roadmirth.Engine;

/// What keys and gamepad buttons mean to a menu, the same in all of them.
static class MenuKeys
{
    public static Key? Of(Scan key, bool shift) => key switch
    {
        Scan.Up => Key.Up,
        Scan.Down => Key.Down,
        Scan.Left => Key.Left,
        Scan.Right => Key.Right,
        Scan.Tab => shift ? Key.Previous : Key.Next,
        Scan.Enter or Scan.Space => Key.Accept,
        Scan.Escape => Key.Back,
        Scan.Q => Key.TabLeft,
        Scan.E => Key.TabRight,
        Scan.F => Key.Extra,
        Scan.Backspace => Key.Erase,
        _ => null,
    };

    /// Keys that write a letter, and so mean nothing else while the player types.
    public static bool Writes(Scan key) => key is >= Scan.A and <= Scan.D9 or Scan.Space or >= Scan.Comma and <= Scan.Grave;

    public static Key? Of(Pad button) => button switch
    {
        Pad.Up or Pad.StickUp => Key.Up,
        Pad.Down or Pad.StickDown => Key.Down,
        Pad.Left or Pad.StickLeft => Key.Left,
        Pad.Right or Pad.StickRight => Key.Right,
        Pad.South => Key.Accept,
        Pad.East => Key.Back,
        Pad.West => Key.Extra,
        Pad.LeftShoulder => Key.TabLeft,
        Pad.RightShoulder => Key.TabRight,
        _ => null,
    };
}
