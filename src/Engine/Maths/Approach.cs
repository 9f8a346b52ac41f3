namespace Roadmirth.Engine;

/// Values that follow a goal, step by step.
public static class Approach
{
    /// By at most `most`, never past the goal.
    public static float Steadily(float now, float goal, float most) =>
        Math.Abs(goal - now) <= most ? goal : now + MathF.CopySign(most, goal - now);

    public static Vector3 Steadily(Vector3 now, Vector3 goal, float most)
    {
        float apart = Vector3.Distance(now, goal);
        return apart <= most ? goal : now + (goal - now) * (most / apart);
    }

    /// What is left of the way after some seconds, whatever the frame rate: `now += (goal - now) * Approach.Share(8, seconds)`.
    public static float Share(float rate, float seconds) => 1 - MathF.Exp(-Math.Max(0, rate) * seconds);

    /// Starts and ends softly and never swings over. `speed` is kept by the caller; it takes about `time` seconds.
    public static float Softly(float now, float goal, ref float speed, float time, float seconds)
    {
        Vector3 moving = new(speed, 0, 0), reached = Softly(new(now, 0, 0), new(goal, 0, 0), ref moving, time, seconds);
        speed = moving.X;
        return reached.X;
    }

    public static Vector3 Softly(Vector3 now, Vector3 goal, ref Vector3 speed, float time, float seconds)
    {
        if (seconds <= 0) return now;
        float pull = 2 / Math.Max(1e-4f, time), x = pull * seconds, fade = 1 / (1 + x + .48f * x * x + .235f * x * x * x);
        var apart = now - goal;
        var change = (speed + pull * apart) * seconds;
        speed = (speed - pull * change) * fade;
        var reached = goal + (apart + change) * fade;
        if (Vector3.Dot(goal - now, reached - goal) <= 0) return reached;
        speed = Vector3.Zero;
        return goal;
    }

    /// The same for an angle in degrees, by the shorter way.
    public static float SoftlyTurned(float now, float goal, ref float speed, float time, float seconds) =>
        Softly(now, now + Turns.Way(now, goal), ref speed, time, seconds);
}

/// Values that go round or forth and back.
public static class Cycle
{
    /// From 0 up to the length, then from 0 again; also below 0.
    public static float Wrap(float value, float length) => Math.Clamp(value - MathF.Floor(value / length) * length, 0, length);

    /// From 0 to the length and back.
    public static float Swing(float value, float length) => length - Math.Abs(Wrap(value, 2 * length) - length);
}
