namespace Roadmirth.MakeSounds;

/// What goes on without an event: nothing in it stands out, so that nobody hears it come round. Whatever is single is
/// played by chance.
static class Beds
{
    /// Noise in bands, a little different for each ear, that sways slowly and never far.
    public static Clip Air(double seconds, uint seed, float sway, params (float Hertz, float Quality, float Gain)[] bands)
    {
        Wander slow = new(seed, 5), quick = new(seed + 1, 17);
        Biquad[] left = [.. bands.Select(band => Biquad.Band(band.Hertz, band.Quality))], right = [.. bands.Select(band => Biquad.Band(band.Hertz * 1.07f, band.Quality))];
        PinkHiss pinkLeft = default, pinkRight = default;
        return Clip.Loop(seconds, seed, (ref Hiss random, double phase, out float l, out float r) =>
        {
            float middle = random.Next() * .5f, near = pinkLeft.Next(random.Next() + middle), far = pinkRight.Next(random.Next() + middle);
            l = r = 0;
            for (int i = 0; i < bands.Length; i++)
            {
                // the treble follows a gust more than the bass
                float blows = bands[i].Gain * (1 + sway * (.5f + .5f * i / bands.Length) * (slow.At(phase) + .5f * quick.At(phase + i * .1)));
                l += left[i].Next(near) * blows;
                r += right[i].Next(far) * blows;
            }
        });
    }

    /// In one ear's file: where it stands tells where it comes from.
    public static Clip Single(this Clip clip) =>
        new([.. clip.Ears[0].Zip(clip.Ears[^1], (left, right) => (left + right) / 2)]) { Loops = clip.Loops };

    // ---- Winds ----

    public static Clip Spruce() => Air(18, 31, .3f, (240, .5f, 1), (800, .6f, .5f), (3600, .5f, .35f)).Finish(-8);
    public static Clip Wheat() => Air(16, 33, .35f, (260, .5f, .5f), (3600, .5f, .8f), (7000, .8f, .6f)).Finish(-8);
    public static Clip Canyon() => Air(18, 35, .3f, (95, 1.4f, 1), (210, 4, .6f), (430, 7, .35f), (1500, .5f, .1f)).Finish(-8);

    /// Long steel sings in the wind, each cable at its own pitch.
    public static Clip Cables()
    {
        float[] tunes = [131, 174, 197, 262, 349];
        var wind = Air(18, 37, .3f, (180, .6f, 1), (700, .6f, .3f));
        var sings = Air(18, 38, .5f, [.. tunes.Select(hertz => (hertz, 55f, 2.2f))]);
        return wind.Mix(sings, 0, 1).Finish(-8);
    }

    // ---- Water ----

    public static Clip Surf() => Air(20, 41, .4f, (160, .5f, .8f), (700, .4f, .7f), (3200, .4f, .5f)).Finish(-8);

    /// Thin jets fall into a basin.
    public static Clip Fountain()
    {
        var clip = Air(12, 43, .1f, (900, .6f, .3f), (2800, .5f, .8f), (6000, .7f, .4f));
        return Water.Bubbles(clip, 900, 600, 2600, .05f, 44).Single().Finish(-8);
    }

    // ---- Machines ----

    public static Clip Burner()
    {
        var flicker = new LowPass(11);
        var random = new Hiss(46);
        return Air(12, 45, .15f, (70, .7f, 1), (170, .6f, .8f), (900, .5f, .15f)).Each(() => sample => sample * (1 + 7 * flicker.Next(random.Next()))).Finish(-8);
    }

    public static Clip Steam() => Air(10, 47, .12f, (2400, .6f, .4f), (4300, .5f, 1), (8200, .8f, .5f)).Single().Finish(-8);

    /// Four blades in a round hole.
    public static Clip Fan() => Turning(12, 48, 24, .35f, 50, .10f, (210, .7f, 1), (900, .6f, .25f));

    /// Jets that break on a truck.
    public static Clip WashJets() => Air(11, 61, .1f, (1400, .6f, .7f), (3800, .5f, 1), (7200, .7f, .7f)).Single().Finish(-8);
    public static Clip WashPump() => Turning(9, 62, 18, .2f, 74, .2f, (150, .8f, 1), (700, .8f, .3f));
    /// Steel rollers under a gantry.
    public static Clip WashRails() => Turning(9, 63, 5, .3f, 60, .06f, (120, .8f, .7f), (640, 1.1f, 1), (2400, 2, .3f));

    /// Winches and wheels on rails.
    public static Clip Cranes() => Turning(14, 50, 7, .15f, 118, .14f, (75, .8f, 1), (420, 1.2f, .5f), (1900, 2, .12f));

    /// Blades that idle, chains and belts, all behind a wall.
    public static Clip SawHall() => Turning(16, 52, 50, .2f, 100, .12f, (130, .7f, .8f), (620, .9f, .5f), (2350, 14, .5f), (3900, 18, .25f));

    /// Noise that turns with a wheel, and the hum of its motor. Both come round whole.
    static Clip Turning(int seconds, uint seed, int perSecond, float depth, int hum, float loud, params (float Hertz, float Quality, float Gain)[] bands)
    {
        var clip = Air(seconds, seed, .08f, bands);
        float level = loud * Measure.Peak(clip);
        foreach (var ear in clip.Ears)
            for (int i = 0; i < ear.Length; i++)
            {
                double t = i / (double)Wave.Rate;
                float tone = Sine(t * hum) + .6f * Sine(t * hum * 2) + .3f * Sine(t * hum * 3) + .15f * Sine(t * hum * 5);
                ear[i] = ear[i] * (1 + depth * Sine(t * perSecond)) + tone * level;
            }
        return clip.Single().Finish(-8);
    }

    static float Sine(double turns) => MathF.Sin((float)(turns % 1) * MathF.Tau);

    /// Two cylinders at 1,500 turns, under a hood.
    public static Clip Generator()
    {
        const int seconds = 10;
        var box = Biquad.Low(620, .8f);
        return Clip.Loop(seconds, 55, (ref Hiss noise, double phase, out float left, out float right) =>
        {
            double fires = phase * seconds * 25;
            float blow = MathF.Exp(-9 * (float)(fires % 1)) * ((int)fires % 2 == 0 ? 1 : .8f);
            left = right = box.Next((blow - .11f) * (.6f + .5f * noise.Next()));
        }).Single().Finish(-8);
    }

    /// A transformer, and gas that flickers a hundred times a second.
    public static Clip Neon()
    {
        const int seconds = 8;
        var glass = Biquad.Band(2900, 1.2f);
        return Clip.Loop(seconds, 56, (ref Hiss noise, double phase, out float left, out float right) =>
        {
            double t = phase * seconds;
            float hum = MathF.Tanh(2.5f * Sine(t * 120)) * .3f + Sine(t * 240) * .15f, beat = MathF.Pow(.5f + .5f * Sine(t * 120), 6);
            left = right = hum + glass.Next(noise.Next() * beat + hum * .3f) * .8f;
        }).Single().Finish(-8);
    }

    /// Stones and sheet between two jaws: so many breaks that none is heard by itself.
    public static Clip Crusher()
    {
        const double seconds = 16;
        var clip = new Clip(seconds, 1) { Loops = true };
        var random = new Hiss(57);
        Clip[] breaks = [.. Enumerable.Range(0, 14).Select(i => new Body((uint)i + 300, 10, random.Between(140, 420), 3800, .07f, .02f, .45f).Struck(.2f, (uint)i, new Blow(0, 1, random.Between(.6f, 2))).To(1))];
        for (int i = 0; i < 1100; i++) clip.Mix(breaks[random.Index(breaks.Length)], i / 1100.0 * seconds, random.Between(.25f, .6f), wrap: true);
        return clip.Mix(Turning((int)seconds, 58, 5, .3f, 49, .2f, (90, .7f, 1)), 0, 1.2f).Finish(-8);
    }
}
