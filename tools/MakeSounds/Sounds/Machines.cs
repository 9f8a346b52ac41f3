using Roadmirth.Simulation;

namespace Roadmirth.MakeSounds;

/// Machines at worksites, each as one hears it from the road: an engine that goes on, and what it does.
static class Machines
{
    public static Clip Digger() => Engine(new(Uneven: .16f, Silencer: 260, Clatter: .9f, Turbo: .5f, Seed: 31), 1150, .35f);
    public static Clip Loader() => Engine(new(Uneven: .2f, Silencer: 340, Clatter: .7f, Turbo: .9f, Seed: 32), 1000, .4f);
    public static Clip Roller() => Engine(new(Cylinders: 4, Uneven: .22f, PipeMetres: 2.2f, Silencer: 420, Clatter: .8f, Turbo: .1f, Seed: 33), 1350, .4f);
    public static Clip Tractor() => Engine(new(Cylinders: 4, Uneven: .26f, PipeMetres: 1.9f, PipeEcho: .5f, Silencer: 700, Clatter: .6f, Turbo: .3f, Seed: 34), 1450, .6f);
    public static Clip Forester() => Engine(new(Uneven: .1f, Silencer: 220, Clatter: .6f, Turbo: 1.1f, Seed: 35), 1500, .4f);

    /// An engine at one speed. It holds whole turns, and its end is blended into its beginning.
    static Clip Engine(EngineTone tone, float rpm, float load)
    {
        const int blend = 12000, settles = Wave.Rate * 3, turns = 120;
        int length = (int)Math.Round(turns * 60 / rpm * Wave.Rate);
        var voice = new EngineVoice(tone) { Rpm = rpm, Load = load, Burns = true };
        float[] left = new float[settles + length + blend], right = new float[left.Length];
        voice.Fill(left, right);
        var clip = new Clip(new float[length]) { Loops = true };
        for (int i = 0; i < length; i++) clip.Ears[0][i] = i < blend ? Wave.Between(left[settles + length + i], left[settles + i], i / (float)blend) : left[settles + i];
        return clip.Finish(-8);
    }

    /// Oil under pressure: nine pistons whine, valves hiss, joints groan.
    public static Clip Hydraulics()
    {
        const double seconds = 8;
        Biquad hiss = Biquad.Band(3100, .8f), groan = Biquad.Band(210, 5), body = Biquad.Band(620, 1.2f);
        var effort = new Wander(36, 7);
        return Clip.Loop(seconds, 36, (ref Hiss random, double phase, out float l, out float r) =>
        {
            float hard = .6f + .4f * effort.At(phase), white = random.Next();
            double turns = phase * seconds * 279; // 31 a second, nine pistons
            float whine = MathF.Sin((float)(turns % 1) * MathF.Tau) + .5f * MathF.Sin((float)(2 * turns % 1) * MathF.Tau) + .25f * MathF.Sin((float)(3 * turns % 1) * MathF.Tau);
            l = r = whine * .10f * hard + hiss.Next(white) * .10f * hard + groan.Next(white) * .5f * hard + body.Next(white) * .16f;
        }).Single().Finish(-8);
    }

    /// Large lugs on stones, and the gears between.
    public static Clip Lugs()
    {
        const double seconds = 8;
        Biquad stones = Biquad.Band(1500, .6f), ground = Biquad.Band(130, 1.1f);
        return Clip.Loop(seconds, 37, (ref Hiss random, double phase, out float l, out float r) =>
        {
            float lug = MathF.Pow(.5f + .5f * MathF.Sin((float)(phase * seconds * 9 % 1) * MathF.Tau), 2), white = random.Next();
            double gear = phase * seconds * 147;
            l = r = stones.Next(white) * (.18f + .3f * lug) + ground.Next(white) * (.8f + lug) + .05f * MathF.Sin((float)(gear % 1) * MathF.Tau);
        }).Single().Finish(-8);
    }

    /// Twelve tonnes of steel that shake thirty times a second on gravel.
    public static Clip Drum()
    {
        const double seconds = 8;
        Biquad gravel = Biquad.Band(2100, .7f), shell = Biquad.Band(95, 3);
        return Clip.Loop(seconds, 38, (ref Hiss random, double phase, out float l, out float r) =>
        {
            float beat = MathF.Exp(-7 * (float)(phase * seconds * 30 % 1)), white = random.Next();
            l = r = shell.Next(beat - .14f) * 2.2f + gravel.Next(white) * (.10f + .55f * beat);
        }).Single().Finish(-8);
    }

    /// Earth tears and turns over, roots snap.
    public static Clip Plough()
    {
        const double seconds = 9;
        Biquad earth = Biquad.Band(240, .7f), stems = Biquad.Band(1700, .8f);
        var clods = new LowPass(14);
        return Clip.Loop(seconds, 39, (ref Hiss random, double phase, out float l, out float r) =>
        {
            float white = random.Next(), rough = Math.Max(0, 1 + 12 * clods.Next(random.Next()));
            l = r = earth.Next(white) * rough + stems.Next(white) * .22f * rough;
        }).Single().Finish(-8);
    }

    /// The bar comes out, a thick chain howls at forty metres a second, sinks as it bites, and is through.
    public static Clip ChainSaw()
    {
        Biquad teeth = Biquad.Band(3300, 1.1f), wood = Biquad.Band(760, 1.4f), pump = Biquad.Band(1250, 2.5f);
        var random = new Hiss(40);
        double turned = 0;
        return new Room(.9f, 3400, 1.6f).Apply(Clip.Make(1.15f, t =>
        {
            float runs = Ease.Smooth(0, .12f, t) * Ease.Smooth(1.02f, .74f, t), bites = Ease.Smooth(.14f, .24f, t) * Ease.Smooth(.56f, .46f, t);
            turned += (620 - 210 * bites) * (.2f + .8f * runs) / Wave.Rate;
            float white = random.Next(), link = MathF.Exp(-5 * (float)(turned % 1)) - .2f;
            return runs * (teeth.Next(link * (1 + .35f * white)) * 1.5f + pump.Next(link) * 1.9f) + bites * wood.Next(white + link) * .8f;
        }), .35f, .5f).Single().Finish(-2, .1f);
    }

    /// A stem of half a tonne meets the ground, or the others.
    public static Clip LogDrop() => new Room(1, 2200, 1.4f).Apply(
        new Body(41, 16, 78, 900, .16f, .05f, .7f).Struck(1.2f, 4, new(0, 1.3f, 7), new(.22f, .5f, 6), new(.30f, .22f, 5)), .3f, .4f).Single().Finish(-2, .2f);

    /// Stones pour out of a bucket.
    public static Clip Pour()
    {
        var (clip, random) = (new Clip(2.6), new Hiss(42));
        for (int i = 0; i < 190; i++)
        {
            double at = 2.1 * Math.Pow(random.Between(0, 1), .8);
            float loud = MathF.Sin(MathF.PI * (float)Math.Min(1, at / 2.1 + .08)) * random.Between(.2f, 1);
            clip.Mix(new Body((uint)(700 + i), 6, random.Between(260, 1300), 5200, .05f, .02f, .4f).Struck(.16f, (uint)i, new Blow(0, 1, random.Between(.4f, 1.6f))).To(1), at, loud);
        }
        Biquad rush = Biquad.Band(900, .5f), grit = Biquad.Band(3600, .5f);
        clip.Mix(Clip.Make(2.4f, t =>
        {
            float white = random.Next();
            return (rush.Next(white) + 1.3f * grit.Next(white)) * Ease.Smooth(0, .12f, t) * Ease.Smooth(2.4f, .3f, t);
        }), 0, 1.2f);
        return clip.Finish(-2, .2f);
    }

    /// Teeth rattle through stones, and the bucket clatters on its pins.
    public static Clip Dig()
    {
        var (clip, random, rough) = (new Clip(3.2), new Hiss(43), new LowPass(5));
        Biquad stones = Biquad.Band(900, .7f), ground = Biquad.Band(190, .9f);
        double teeth = 0;
        clip.Mix(Clip.Make(2.9f, t =>
        {
            float white = random.Next();
            teeth += (9 + 160 * rough.Next(random.Next())) / Wave.Rate;
            float bites = MathF.Exp(-6 * (float)(Math.Abs(teeth) % 1));
            return (stones.Next(white) * 1.2f + ground.Next(white)) * (.08f + bites) * Ease.Smooth(0, .2f, t) * Ease.Smooth(2.8f, 2.1f, t);
        }).To(.9f), 0, 1);
        uint number = 0;
        foreach (var (at, loud) in (ReadOnlySpan<(float, float)>)[(.05f, 1), (.17f, .5f), (.74f, .6f), (1.21f, .9f), (1.86f, .5f), (2.45f, 1), (2.56f, .7f)])
            clip.Mix(new Body(71 + number % 3, 18, 380, 5600, .16f, .05f, .08f).Struck(.5f, ++number, new Blow(0, 1, .5f)).To(.55f), at, loud);
        return clip.Finish(-2, .2f);
    }
}
