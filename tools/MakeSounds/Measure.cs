namespace Roadmirth.MakeSounds;

/// Ears made of numbers.
public static class Measure
{
    /// Loudness in LUFS after ITU-R BS.1770-4, with both gates.
    public static double Loudness(Clip clip)
    {
        var power = Blocks(clip);
        var loud = power.Where(part => Lufs(part) > -70).ToArray();
        if (loud.Length == 0) return -99;
        double gate = Lufs(loud.Average()) - 10;
        return Lufs(loud.Where(part => Lufs(part) > gate).DefaultIfEmpty(1e-12).Average());
    }

    /// Of its loudest 0.4 seconds.
    public static double Loudest(Clip clip) => Lufs(Blocks(clip).Max());

    /// Power of each 0.4 seconds, every tenth of a second.
    static double[] Blocks(Clip clip)
    {
        const int block = Wave.Rate * 4 / 10, hop = Wave.Rate / 10;
        var power = new double[Math.Max(1, (clip.Length - block) / hop + 1)];
        foreach (var ear in clip.Ears)
        {
            var sum = WeighedPower(ear);
            for (int i = 0; i < power.Length; i++) power[i] += (sum[Math.Min(clip.Length, i * hop + block)] - sum[i * hop]) / block;
        }
        return power;
    }

    static double Lufs(double power) => -.691 + 10 * Math.Log10(power + 1e-15);

    /// Added up from the beginning, through the two filters of the standard.
    static double[] WeighedPower(float[] ear)
    {
        var sum = new double[ear.Length + 1];
        double a1 = 0, a2 = 0, b1 = 0, b2 = 0;
        for (int i = 0; i < ear.Length; i++)
        {
            double head = ear[i] + 1.69065929318241 * a1 - .73248077421585 * a2;
            double shelf = 1.53512485958697 * head - 2.69169618940638 * a1 + 1.19839281085285 * a2;
            (a2, a1) = (a1, head);
            double low = shelf + 1.99004745483398 * b1 - .99007225036621 * b2, weighed = low - 2 * b1 + b2;
            (b2, b1) = (b1, low);
            sum[i + 1] = sum[i] + weighed * weighed;
        }
        return sum;
    }

    public static float Peak(Clip clip) => Math.Max(1e-9f, clip.Ears.Max(ear => ear.Max(Math.Abs)));

    static double Rms(ReadOnlySpan<float> samples)
    {
        double sum = 0;
        foreach (float sample in samples) sum += sample * sample;
        return Math.Sqrt(sum / samples.Length);
    }

    /// The step from the last sample to the first, in units of the steps around it. About 1 is what any two neighbours
    /// show; above 6 clicks.
    public static double Seam(Clip clip) => clip.Ears.Max(ear =>
    {
        const int near = 240;
        double sum = 0;
        for (int i = 0; i < near; i++)
        {
            double after = ear[i + 1] - ear[i], before = ear[^(i + 1)] - ear[^(i + 2)];
            sum += after * after + before * before;
        }
        return Math.Abs(ear[0] - ear[^1]) / (Math.Sqrt(sum / (2 * near)) + 1e-9);
    });

    /// By how many decibels the loudest quarter of a second stands out of a loop, at its own pitch. What is heard anyway hides
    /// smaller ones; from about 10 on one knows the moment again when it comes round.
    public static double StandsOut(Clip clip)
    {
        const int moment = Wave.Rate / 4;
        const double faint = 30; // decibels below the whole
        var ear = clip.Ears[0];
        double whole = 20 * Math.Log10(Rms(ear) + 1e-9), most = 0;
        foreach (double hertz in Thirds)
        {
            Biquad narrow = Biquad.Band((float)hertz, 4.3f), again = narrow;
            var heard = ear.Select(sample => again.Next(narrow.Next(sample))).ToArray();
            var levels = heard.Chunk(moment).Where(part => part.Length == moment).Select(part => 20 * Math.Log10(Rms(part) + 1e-9)).Order().ToArray();
            most = Math.Max(most, levels[^1] - Math.Max(levels[levels.Length / 2], whole - faint));
        }
        return most;
    }

    // ---- Colour ----

    /// Middles of the thirds of an octave from 25 Hz to 16 kHz.
    public static double[] Thirds { get; } = [.. Enumerable.Range(0, 29).Select(i => 25 * Math.Pow(2, i / 3d))];

    /// Level of each third in decibels below the whole.
    public static double[] Bands(float[] samples)
    {
        var levels = new double[Thirds.Length];
        for (int band = 0; band < levels.Length; band++)
        {
            var narrow = Biquad.Band((float)Thirds[band], 4.3f);
            var again = narrow;
            var heard = new float[samples.Length];
            for (int i = 0; i < samples.Length; i++) heard[i] = again.Next(narrow.Next(samples[i]));
            levels[band] = 20 * Math.Log10(Rms(heard) + 1e-9);
        }
        double all = 10 * Math.Log10(levels.Sum(level => Math.Pow(10, level / 10)));
        return [.. levels.Select(level => level - all)];
    }

    /// How much single knocks stand out between 800 and 3,000 Hz: 0 is even noise, a real truck pulling away has 2, a
    /// typewriter 10 and more. Two sounds of the same colour can differ completely in this.
    public static double Spikes(float[] samples)
    {
        const int half = Wave.Rate / 2;
        Biquad[] band = [Biquad.High(800), Biquad.High(800), Biquad.Low(3000), Biquad.Low(3000)];
        var heard = samples.Select(sample =>
        {
            for (int i = 0; i < band.Length; i++) sample = band[i].Next(sample);
            return (double)sample;
        }).ToArray();
        var found = heard.Chunk(half).Where(part => part.Length == half)
            .Select(part => part.Average(one => Math.Pow(one, 4)) / Math.Pow(part.Average(one => one * one) + 1e-15, 2) - 3).Order().ToArray();
        return found[found.Length / 2];
    }
}
