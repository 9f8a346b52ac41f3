namespace Roadmirth.Game.Companions;

/// Short touches on something in the picture, by mouse or finger.
struct TapWatch
{
    const float longest = .4f, still = 20; // seconds; pixels

    Finger? pressed;
    Vector2 from;
    double since;

    /// Where one has just ended.
    public Vector2? Read(GameHost game)
    {
        foreach (var finger in game.Input.Fingers)
        {
            if (pressed == null && finger is { Phase: Phase.Began, BeganOnScreen: false }) (pressed, from, since) = (finger, finger.At, game.Clock.RealNow);
            if (finger != pressed || finger.Phase != Phase.Ended) continue;
            pressed = null;
            return game.Clock.RealNow - since <= longest && Vector2.Distance(finger.At, from) <= still ? finger.At : null;
        }
        if (pressed is { } held && !game.Input.Fingers.Contains(held)) pressed = null;
        return null;
    }
}
