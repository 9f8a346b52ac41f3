namespace Roadmirth.Game.Garage;

/// How the player turns the view in the garage: one finger or the mouse, two fingers or the wheel, the gamepad's right stick
/// and triggers, or W A S D and the page keys. Whatever begins on a button belongs to that button.
static class GarageLook
{
    const float stickSpeed = 900, triggerSpeed = 4; // pixels and metres a second

    public static readonly Control
        Left = new("garageLeft", [Scan.A], Pad.LookLeft) { Always = true }, Right = new("garageRight", [Scan.D], Pad.LookRight) { Always = true },
        Up = new("garageUp", [Scan.W], Pad.LookUp) { Always = true }, Down = new("garageDown", [Scan.S], Pad.LookDown) { Always = true },
        Closer = new("garageCloser", [Scan.PageUp], Pad.RightTrigger) { Always = true }, Away = new("garageAway", [Scan.PageDown], Pad.LeftTrigger) { Always = true };

    /// Who comes in from the road still has his foot on the pedal: that key turns nothing here.
    public static void Begin(GameHost game)
    {
        foreach (var control in (ReadOnlySpan<Control>)[Left, Right, Up, Down, Closer, Away]) game.Input[control].LetGo();
    }

    /// Pixels that one finger moved in this frame, none while it rests; null without a finger. The stick moves the eye: a
    /// finger would pull the world the other way.
    public static Vector2? Drag(GameHost game, bool pullsWorld)
    {
        var stick = new Vector2(game.Input[Right].Value - game.Input[Left].Value, game.Input[Down].Value - game.Input[Up].Value);
        if (stick.LengthSquared() > .02f) return stick * (stick.Length() * (pullsWorld ? -1 : 1) * stickSpeed * game.Clock.RealDelta);
        return game.Input.Fingers is [{ Phase: Phase.Moved or Phase.Still, BeganOnScreen: false } finger] && !IsAnythingSelected(game) ? finger.Moved : null;
    }

    /// How far two fingers are apart, in pixels; 0 unless there are exactly two.
    public static float Pinch(GameHost game) =>
        game.Input.Fingers is [{ BeganOnScreen: false } one, { BeganOnScreen: false } two] && !IsAnythingSelected(game) ? Vector2.Distance(one.At, two.At) : 0;

    public static float Zoom(GameHost game) => (game.Input[Closer].Value - game.Input[Away].Value) * triggerSpeed * game.Clock.RealDelta;

    static bool IsAnythingSelected(GameHost game)
    {
        foreach (var view in game.Stage.Canvases) if (view.Canvas.Focus != null) return true;
        return false;
    }
}
