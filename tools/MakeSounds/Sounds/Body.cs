namespace Roadmirth.MakeSounds;

/// When something is struck, how hard, and for how many milliseconds the blow lasts: the longer, the softer.
readonly record struct Blow(float Seconds, float Strength, float Milliseconds);

/// A thing that rings when it is struck: sheet, frame, wood, coin. Its pitches lie between low and high, and each rings
/// for its own time.
sealed class Body
{
    readonly Biquad[] rings;
    readonly float[] levels;

    public Body(uint seed, int pitches, float low, float high, float lowRings, float highRings, float slope = .5f)
    {
        var random = new Hiss(seed);
        (rings, levels) = (new Biquad[pitches], new float[pitches]);
        for (int i = 0; i < pitches; i++)
        {
            float share = (i + random.Between(-.35f, .35f)) / pitches, hertz = low * MathF.Pow(high / low, Math.Clamp(share, 0, 1));
            rings[i] = Biquad.Ring(hertz, Wave.Between(lowRings, highRings, share) * random.Between(.6f, 1.3f));
            levels[i] = MathF.Pow(low / hertz, slope) * random.Between(.5f, 1.2f);
        }
    }

    public float Next(float push)
    {
        float sum = 0;
        for (int i = 0; i < rings.Length; i++) sum += rings[i].Next(push + 1e-18f) * levels[i];
        return sum;
    }

    public Clip Struck(float seconds, uint seed, params Blow[] blows)
    {
        var random = new Hiss(seed);
        float push = 0, falls = 0;
        int next = 0;
        var soft = new LowPass(9000);
        Array.Sort(blows, (a, b) => a.Seconds.CompareTo(b.Seconds));
        return Clip.Make(seconds, t =>
        {
            for (; next < blows.Length && t >= blows[next].Seconds; next++)
            {
                push += blows[next].Strength;
                falls = MathF.Exp(-1000 / blows[next].Milliseconds / Wave.Rate);
                soft.Set(3200 / blows[next].Milliseconds + 300);
            }
            push *= falls;
            return Next(soft.Next(push * (.4f + random.Next())));
        });
    }
}

static class Loudness
{
    /// With this peak.
    public static Clip To(this Clip clip, float peak) => clip.Louder(peak / Measure.Peak(clip));
}
