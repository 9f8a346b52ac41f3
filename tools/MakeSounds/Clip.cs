namespace Roadmirth.MakeSounds;

/// A piece of sound in the making, for one ear or two.
public sealed class Clip
{
    public delegate void StereoStep(ref Hiss random, double phase, out float left, out float right);

    public Clip(params float[][] ears) => Ears = ears;

    public Clip(double seconds, int ears = 1) : this([.. Enumerable.Range(0, ears).Select(_ => new float[(int)(seconds * Wave.Rate)])]) { }

    public float[][] Ears { get; }
    public int Length => Ears[0].Length;
    public double Seconds => Length / (double)Wave.Rate;
    public bool Loops { get; init; }

    /// Once through, sample by sample; the function gets the seconds.
    public static Clip Make(double seconds, Func<float, float> at)
    {
        var clip = new Clip(seconds);
        for (int i = 0; i < clip.Length; i++) clip.Ears[0][i] = at(i / (float)Wave.Rate);
        return clip;
    }

    /// A loop without a seam: the same passage is computed twice with the same random numbers, and the second one is kept.
    /// Filters and echoes then enter the loop as they leave it. The phase runs from 0 to 1.
    public static Clip Loop(double seconds, uint seed, StereoStep step)
    {
        var clip = new Clip(seconds, 2) { Loops = true };
        for (int pass = 0; pass < 2; pass++)
        {
            var random = new Hiss(seed);
            for (int i = 0; i < clip.Length; i++) step(ref random, i / (double)clip.Length, out clip.Ears[0][i], out clip.Ears[1][i]);
        }
        return clip;
    }

    /// Lays another one over it. Pan: −1 left, 1 right.
    public Clip Mix(Clip other, double at, float gain, float pan = 0, bool wrap = false)
    {
        int start = (int)(at * Wave.Rate);
        for (int ear = 0; ear < Ears.Length; ear++)
        {
            float loud = gain * (Ears.Length == 1 ? 1 : MathF.Sqrt(ear == 0 ? 1 - pan : 1 + pan));
            var from = other.Ears[Math.Min(ear, other.Ears.Length - 1)];
            for (int i = 0; i < from.Length; i++)
            {
                int place = wrap ? (start + i) % Length : start + i;
                if (place >= 0 && place < Length) Ears[ear][place] += from[i] * loud;
            }
        }
        return this;
    }

    /// Runs a filter of its own over each ear. In a loop it first settles on the last two seconds, which come before the
    /// first sample.
    public Clip Each(Func<Func<float, float>> makeFilter)
    {
        foreach (var samples in Ears)
        {
            var filter = makeFilter();
            if (Loops) for (int i = Math.Max(0, Length - 2 * Wave.Rate); i < Length; i++) filter(samples[i]);
            for (int i = 0; i < Length; i++) samples[i] = filter(samples[i]);
        }
        return this;
    }

    public Clip Louder(float gain) => Each(() => sample => sample * gain);

    /// Takes out what doesn't swing, fades the ends of what plays once, and sets the peak.
    public Clip Finish(float peak = -3, float fadeOut = .01f, float fadeIn = .0005f)
    {
        foreach (var samples in Ears)
            if (Loops)
            {
                float mean = samples.Average();
                for (int i = 0; i < samples.Length; i++) samples[i] -= mean;
            }
            else
            {
                var swings = new HighPass(15);
                for (int i = 0; i < samples.Length; i++) samples[i] = swings.Next(samples[i]);
                int comes = (int)(fadeIn * Wave.Rate), goes = (int)(fadeOut * Wave.Rate);
                for (int i = 0; i < comes; i++) samples[i] *= i / (float)comes;
                for (int i = 0; i < goes; i++) samples[^(i + 1)] *= i / (float)goes;
            }
        return Louder(Wave.Gain(peak) / Measure.Peak(this));
    }

    /// To a common loudness, as far as its peaks allow.
    public Clip Level(float lufs) => Level(lufs, Measure.Loudness(this));

    /// What sounds once is as loud as its loudest moment.
    public Clip LevelOnce(float lufs) => Level(lufs, Measure.Loudest(this));

    Clip Level(float lufs, double now) => Louder(Math.Min(Wave.Gain(lufs - (float)now), Wave.Gain(-1.5f) / Measure.Peak(this)));
}
