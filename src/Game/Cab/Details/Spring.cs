namespace Roadmirth.Game.Cab;

/// Two values on springs, in whatever they are measured: angles, metres.
public struct Spring
{
    const float finest = 1 / 60f, longest = .1f;
    public Vector2 At, Speed;

    /// Strength per second squared, damping per second. In one step, unless a slow frame would throw it farther each time.
    public void Pull(Vector2 goal, float strength, float damping, float seconds)
    {
        const float calm = 2; // from 4 on it never rests
        int steps = 1;
        while (strength * seconds * seconds / (steps * steps) + 2 * damping * seconds / steps > calm) steps++;
        float step = seconds / steps;
        for (int i = 0; i < steps; i++)
        {
            Speed += ((goal - At) * strength - Speed * damping) * step;
            At += Speed * step;
        }
    }

    /// Hertz, and the share of damping that lets it just not swing. In small steps, so that stiff ones stay quiet.
    public void Ring(Vector2 goal, float hertz, float damping, float seconds)
    {
        seconds = Math.Min(seconds, longest);
        int steps = Math.Max(1, (int)MathF.Ceiling(seconds / finest));
        float around = MathF.Tau * hertz;
        for (int i = 0; i < steps; i++) Pull(goal, around * around, 2 * damping * around, seconds / steps);
    }

    /// Its speed stays.
    public void Limit(Vector2 most) => At = Vector2.Clamp(At, -most, most);

    public void Limit(float length)
    {
        float now = At.Length();
        if (now > length) At *= length / now;
    }
}
