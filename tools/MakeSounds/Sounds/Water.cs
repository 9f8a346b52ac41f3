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

    public static Clip Harbour()
    {
        const double seconds = 32;
        var clip = new Clip(seconds, 2) { Loops = true };
        var random = new Hiss(3);
        for (int i = 0; i < 420; i++)
        {
            double at = i / 420.0 * seconds;
            at += Math.Sin(at * Math.PI / 2) * .6; // with the waves
            clip.Mix(Bubble(ref random, 260, 1500), at, .05f * MathF.Pow(random.Share(), 2), random.Between(-.8f, .8f), wrap: true);
        }
        var gulls = Animals.Gulls();
        clip.Mix(gulls, 4, .10f, -.5f, wrap: true).Mix(gulls, 19, .05f, .6f, wrap: true).Mix(Ship(), 11, .022f, .35f, wrap: true);
        for (int i = 0; i < 7; i++)
        {
            var mast = new Body((uint)i % 3 + 70, 9, 1150, 5200, .45f, .15f, .4f).Struck(.7f, (uint)i, new(0, 1, .5f), new(.06f * random.Share() + .05f, .4f, .5f));
            clip.Mix(mast.To(.025f), random.Between(0, 31), random.Share(), random.Between(-.7f, .7f), wrap: true);
        }
        return new Room(2.2f, 2200, 2).Apply(clip, .5f).Mix(Waves(seconds, hum: .006f), 0, 1).Finish(-8);
    }

    /// Small waves against stones.
    public static Clip Shore()
    {
        const double seconds = 24;
        var clip = Waves(seconds, hum: 0);
        var random = new Hiss(19);
        for (int i = 0; i < 260; i++) clip.Mix(Bubble(ref random, 300, 1700), random.Between(0, 24), .05f * MathF.Pow(random.Share(), 2), random.Between(-.8f, .8f), wrap: true);
        return clip.Finish(-8);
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
        var bubbles = new Hiss(28);
        for (int i = 0; i < 1500; i++) clip.Mix(Bubble(ref bubbles, 350, 2400), bubbles.Between(0, 18), .06f * MathF.Pow(bubbles.Share(), 2), bubbles.Between(-.8f, .8f), wrap: true);
        return clip.Finish(-8);
    }

    /// Two low notes, softened by the distance.
    static Clip Ship()
    {
        float low = 0, high = 0;
        var far = Biquad.Low(520);
        return Clip.Make(4.4f, t =>
        {
            float blown = Wave.Smooth(0, .35f, t) * Wave.Smooth(4.2f, 3.5f, t), tune = (.985f + .015f * blown) / Wave.Rate;
            low += 98 * tune;
            high += 130.8f * tune;
            return far.Next(MathF.Tanh(3 * MathF.Sin(low * MathF.Tau)) + .7f * MathF.Tanh(3 * MathF.Sin(high * MathF.Tau))) * blown;
        });
    }

    /// Against a shore or a quay, with the hum of a generator somewhere.
    static Clip Waves(double seconds, float hum)
    {
        Wander swell = new(6, 16), hums = new(7, 5);
        Biquad lapLeft = Biquad.Band(430, .6f), lapRight = Biquad.Band(470, .6f), foamLeft = Biquad.Band(2100, .5f), foamRight = Biquad.Band(2300, .5f);
        return Clip.Loop(seconds, 4, (ref Hiss random, double phase, out float left, out float right) =>
        {
            float Wash(float later, double shift) => MathF.Pow(.5f + .5f * MathF.Sin((float)(phase * 8 % 1) * MathF.Tau + later + swell.At(phase + shift)), 2);
            float l = Wash(0, 0), r = Wash(1.1f, .3), works = hum * (1 + .3f * hums.At(phase)) * Hum(phase * seconds * 55);
            left = lapLeft.Next(random.Next()) * (.05f + .13f * l) + foamLeft.Next(random.Next()) * .03f * l * l + works;
            right = lapRight.Next(random.Next()) * (.05f + .13f * r) + foamRight.Next(random.Next()) * .03f * r * r + works;
        });
    }

    static float Hum(double turns) => (float)(Math.Sin(turns % 1 * Math.Tau) + .5 * Math.Sin(turns * 2 % 1 * Math.Tau) + .4 * Math.Sin(turns * 3 % 1 * Math.Tau));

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
        var bubbles = new Hiss(4);
        for (int i = 0; i < 130; i++) clip.Mix(Bubble(ref bubbles, 380, 1300), bubbles.Between(0, 8), .05f * MathF.Pow(bubbles.Share(), 2), wrap: true);
        return clip.Finish(-8);
    }
}
