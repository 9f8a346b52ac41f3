namespace Roadmirth.Simulation;

/// Gears that sing with the road speed; reverse, whose teeth are straight, howls.
sealed class EngineGears
{
    static readonly float slow = Wave.Step(.06f);
    float phase, now, strength;

    public float Hertz { get; set; }
    public float Loudness { get; set; }

    public float Next()
    {
        strength += slow * (Loudness - strength);
        if (strength < 1e-4f) return 0;
        now += slow * (Hertz - now);
        phase = (phase + now / Wave.Rate) % 1;
        float wave = MathF.Sin(phase * MathF.Tau);
        return strength * (wave + .4f * wave * wave);
    }
}
