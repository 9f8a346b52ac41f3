using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Cab;

/// How far the player turned his view in this frame, in degrees: to the right and down. By dragging with mouse or finger, or
/// with the right stick.
static class LookInput
{
    /// 100 pixels are 12 degrees, however many pictures a second there are.
    public const float DegreesPerPixel = .12f;
    const float stick = 110; // degrees a second

    public static Vector2 Read(GameHost game)
    {
        var input = game.Input;
        var turned = new Vector2(input[Controls.LookRight].Value - input[Controls.LookLeft].Value, input[Controls.LookDown].Value - input[Controls.LookUp].Value)
            * (stick * game.Clock.Delta);
        foreach (var finger in input.Fingers)
            if (finger is { BeganOnScreen: false, Id: < 1000 }) turned += finger.Moved * DegreesPerPixel;
        return turned;
    }

    /// Keys turn his head, too. They mean left and right, whatever he likes his mouse to do.
    public static Vector2 Glance(GameHost game) => new(Side(game) * stick * game.Clock.Delta, 0);

    /// Which of them is held: −1 left, 1 right.
    public static float Side(GameHost game) => game.Input[Controls.GlanceRight].Value - game.Input[Controls.GlanceLeft].Value;

    /// Two fingers moving apart, or the mouse wheel: above 1 everything comes closer.
    public static float Pinch(GameHost game)
    {
        if (game.Input.Fingers is not [var one, var other] || one.BeganOnScreen || other.BeganOnScreen) return 1;
        float now = Vector2.Distance(one.At, other.At), before = Vector2.Distance(one.At - one.Moved, other.At - other.Moved);
        return before > 1 && now > 1 ? now / before : 1;
    }
}
