namespace Roadmirth.MakeSounds;

/// The last touch: colour, an old tape, gentle compression, and the same loudness for every piece.
static class Mastering
{
    const float loudness = -16, ceiling = -1.6f; // LUFS, decibels

    public static Clip Finish(Clip clip, Song song)
    {
        clip.Louder(Wave.Gain(-18 - (float)Measure.Loudness(clip))).Each(() => Colour(song));
        if (song.Drift > 0) Drift(clip, song);
        Compress(clip, song.Drive);
        for (int round = 0; round < 3; round++) Limit(clip.Louder(Wave.Gain(loudness - (float)Measure.Loudness(clip))), Wave.Gain(ceiling));
        return clip;
    }

    /// No rumble, less mud, and as much treble as the song wants.
    static Func<float, float> Colour(Song song)
    {
        Biquad low = Biquad.High(34), mud = Biquad.Band(280, .9f);
        var treble = new HighPass(5500);
        float lessMud = 1 - Wave.Gain(-1.5f), lessTreble = 1 - Wave.Gain(-song.Warmth);
        return sample =>
        {
            sample = low.Next(sample);
            sample -= lessMud * mud.Next(sample);
            return sample - lessTreble * treble.Next(sample);
        };
    }

    /// An old tape machine: the speed wanders by a few cents.
    static void Drift(Clip clip, Song song)
    {
        double slow = Math.Round(song.Seconds * .43), quick = Math.Round(song.Seconds * 1.9);
        foreach (var ear in clip.Ears)
        {
            var before = (float[])ear.Clone();
            for (int i = 0; i < ear.Length; i++)
            {
                double turn = i / (double)ear.Length * Math.Tau, place = i + ear.Length + song.Drift * (38 * Math.Sin(slow * turn) + 5 * Math.Sin(quick * turn));
                int at = (int)place;
                ear[i] = Wave.Between(before[at % ear.Length], before[(at + 1) % ear.Length], (float)(place - at));
            }
        }
    }

    /// 2:1 above −20 decibels, slow enough to let the drums breathe.
    static void Compress(Clip clip, float drive)
    {
        float power = 0, rises = Wave.Step(.025f), falls = Wave.Step(.28f);
        for (int pass = 0; pass < 2; pass++)
            for (int i = 0; i < clip.Length; i++)
            {
                float now = (clip.Ears[0][i] * clip.Ears[0][i] + clip.Ears[1][i] * clip.Ears[1][i]) / 2;
                power += (now > power ? rises : falls) * (now - power);
                if (pass == 0) continue; // comes into the loop as it leaves it
                float over = 10 * MathF.Log10(power + 1e-9f) + 20, gain = over > 0 ? Wave.Gain(-over * .5f) : 1;
                foreach (var ear in clip.Ears) ear[i] = MathF.Tanh(ear[i] * gain * drive) / drive;
            }
    }

    /// Turns down 4 ms before a peak arrives, and up again slowly.
    static void Limit(Clip clip, float most)
    {
        const int ahead = Wave.Rate / 250;
        var gains = new float[clip.Length];
        Array.Fill(gains, 1);
        for (int i = 0; i < gains.Length; i++)
        {
            float allowed = most / Math.Max(1e-6f, Math.Max(Math.Abs(clip.Ears[0][i]), Math.Abs(clip.Ears[1][i])));
            if (allowed >= 1) continue;
            for (int before = 0; before <= ahead; before++)
            {
                int at = (i - before + gains.Length) % gains.Length;
                gains[at] = Math.Min(gains[at], allowed);
            }
        }
        float gain = 1, rises = Wave.Step(.08f), falls = Wave.Step(.0009f);
        for (int pass = 0; pass < 2; pass++)
            for (int i = 0; i < gains.Length; i++)
            {
                gain += (gains[i] < gain ? falls : rises) * (gains[i] - gain);
                if (pass == 1) foreach (var ear in clip.Ears) ear[i] = Math.Clamp(ear[i] * gain, -most, most);
            }
    }
}
