namespace Roadmirth.MakeSounds;

/// The harbour, and fuel that runs.
static class Water
{
    /// A bubble sings with a pitch set by its size, and rises as it nears the surface.
    static Clip Bubble(ref Hiss random, float low, float high)
    {
        float hertz = low * MathF.Pow(high / low, random.Share()), phase = 0, length = 14 / hertz + .008f;
        return Clip.Make(length * 3, t =>
        {
            phase += hertz * (1 + t * 4) / Wave.Rate;
            return MathF.Sin(phase * MathF.Tau) * MathF.Exp(-t / length * 1.6f) * Math.Min(1, t * hertz * .7f);
        });
    }

    /// Small waves against stones.
    public static Clip Shore()
    {
        const double seconds = 24;
        return Bubbles(Waves(seconds), 700, 300, 1700, .03f, 19).Finish(-8);
    }

    /// So many in all, spread over a loop.
    public static Clip Bubbles(Clip clip, int count, float low, float high, float loud, uint seed)
    {
        var random = new Hiss(seed);
        for (int i = 0; i < count; i++)
            clip.Mix(Bubble(ref random, low, high), random.Between(0, (float)clip.Seconds), loud * MathF.Pow(random.Share(), 2), random.Between(-.8f, .8f), wrap: true);
        return clip;
    }

    /// Something falls into it: a slap, a rush, and what rises afterwards.
    public static Clip Splash(float heavy, uint seed)
    {
        var random = new Hiss(seed);
        var rush = Biquad.Band(1500, .5f);
        int count = 0;
        var clip = Clip.Make(1.1f + heavy, t =>
        {
            if (count++ % 32 == 0) rush.SetBand(500 + 2600 * MathF.Exp(-t * 5), .5f);
            return rush.Next(random.Next()) * MathF.Min(1, t * 120) * (MathF.Exp(-t * 9 / (.4f + heavy)) + .25f * MathF.Exp(-MathF.Abs(t - .28f) * 11));
        });
        for (int i = 0; i < 40 + 60 * heavy; i++) clip.Mix(Bubble(ref random, 300, 1500), .08 + random.Share() * (.6 + heavy * .3), .18f * random.Share());
        var slap = new Body(seed, 8, 70, 420, .10f, .04f).Struck(.4f, seed, new Blow(0, 1, 5)).To(heavy);
        return new Room(1.3f, 2600, 1.5f).Apply(clip.Mix(slap, 0, 1), .3f, .5).Single().Finish(-4, .3f);
    }

    /// Water over rocks: a broad rush, and thousands of bubbles in it.
    public static Clip River()
    {
        const double seconds = 18;
        var flow = new Wander(21, 31);
        Biquad deepLeft = Biquad.Band(380, .5f), deepRight = Biquad.Band(430, .5f), foamLeft = Biquad.Band(1900, .45f), foamRight = Biquad.Band(2200, .45f);
        var clip = Clip.Loop(seconds, 27, (ref Hiss random, double phase, out float left, out float right) =>
        {
            float runs = 1 + .2f * flow.At(phase), shared = random.Next() * .5f;
            left = (deepLeft.Next(random.Next() + shared) * .16f + foamLeft.Next(random.Next() + shared) * .10f) * runs;
            right = (deepRight.Next(random.Next() + shared) * .16f + foamRight.Next(random.Next() + shared) * .10f) * runs;
        });
        return Bubbles(clip, 1500, 350, 2400, .06f, 28).Finish(-8);
    }

    /// Two low notes, softened by the distance.
    public static Clip Ship() => Horn(4.4f, 98, 130.8f, 900);
    /// One very low note, from a tower at the end of the land.
    public static Clip Fog() => Horn(3.6f, 82, 82.4f, 480);

    static Clip Horn(float seconds, float first, float second, float treble)
    {
        float low = 0, high = 0;
        var far = Biquad.Low(treble);
        return new Room(3, 1500, 2.4f).Apply(Clip.Make(seconds, t =>
        {
            float blown = Ease.Smooth(0, .35f, t) * Ease.Smooth(seconds - .2f, seconds - .9f, t), tune = (.985f + .015f * blown) / Wave.Rate;
            low += first * tune;
            high += second * tune;
            return far.Next(MathF.Tanh(3 * MathF.Sin(low * MathF.Tau)) + .7f * MathF.Tanh(3 * MathF.Sin(high * MathF.Tau))) * blown;
        }), .6f, 2).Single().Finish(-4, .8f);
    }

    /// Against a shore or a quay. None is much higher than the others.
    static Clip Waves(double seconds)
    {
        var swell = new Wander(6, 16);
        Biquad lapLeft = Biquad.Band(430, .6f), lapRight = Biquad.Band(470, .6f), foamLeft = Biquad.Band(2100, .5f), foamRight = Biquad.Band(2300, .5f);
        return Clip.Loop(seconds, 4, (ref Hiss random, double phase, out float left, out float right) =>
        {
            float Wash(float later, double shift) => MathF.Pow(.5f + .5f * MathF.Sin((float)(phase * 8 % 1) * MathF.Tau + later + 2.4f * swell.At(phase + shift)), 1.4f);
            float l = Wash(0, 0), r = Wash(1.1f, .3);
            left = lapLeft.Next(random.Next()) * (.08f + .09f * l) + foamLeft.Next(random.Next()) * .03f * l * l;
            right = lapRight.Next(random.Next()) * (.08f + .09f * r) + foamRight.Next(random.Next()) * .03f * r * r;
        });
    }

    /// Motor and vanes, fuel in the pipe, and bubbles in the tank.
    public static Clip FuelPump()
    {
        const double seconds = 8;
        var flow = new Wander(5, 43);
        Biquad pipe = Biquad.Band(820, 1.1f), nozzle = Biquad.Band(1900, 1.6f);
        var box = new LowPass(900);
        var clip = Clip.Loop(seconds, 12, (ref Hiss random, double phase, out float left, out float right) =>
        {
            double t = phase * seconds;
            float vanes = MathF.Pow(.5f + .5f * MathF.Sin((float)(t * 48 % 1) * MathF.Tau), 3);
            float flows = 1 + .3f * flow.At(phase), hum = 0, white = random.Next();
            for (int i = 1; i <= 6; i++) hum += MathF.Sin((float)(t * 50 * i % 1) * MathF.Tau + i) * (i % 2 == 0 ? .5f : .08f) / i;
            left = right = box.Next(hum * .13f + white * vanes * .12f) + pipe.Next(white) * .12f * flows + nozzle.Next(white) * .06f * flows * flows;
        });
        return Bubbles(clip, 130, 380, 1300, .05f, 4).Single().Finish(-8);
    }
}
