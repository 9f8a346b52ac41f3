namespace Roadmirth.Simulation;

/// The intelligent driver model of Treiber, Hennecke and Helbing in its improved form, which keeps the wished gap exactly.
public static class CarFollowing
{
    public const float Strongest = 8;

    /// Acceleration on a free road towards the wished speed.
    public static float Free(float speed, float wished, float strength, float comfort)
    {
        if (speed > wished) return MathF.Max(-comfort * 1.6f, (wished - speed) / .6f);
        float share = speed / MathF.Max(wished, .1f);
        return strength * (1 - share * share * share * share);
    }

    /// Acceleration behind something that moves at `leader` m/s, `gap` metres ahead.
    public static float Behind(float free, float speed, float gap, float leader, float strength, float comfort, float standing, float headway)
    {
        if (gap < .2f) return -Strongest;
        float wished = standing + MathF.Max(0, speed * headway + speed * (speed - leader) / (2 * MathF.Sqrt(strength * comfort)));
        float tight = wished / gap;
        if (free < 0) return tight < 1 ? free : MathF.Max(-Strongest, free + strength * (1 - tight * tight));
        if (tight >= 1) return MathF.Max(-Strongest, strength * (1 - tight * tight));
        return free < .01f ? 0 : free * (1 - MathF.Pow(tight, 2 * strength / free));
    }
}
