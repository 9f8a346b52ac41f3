using Roadmirth.Simulation;

namespace Roadmirth.MakeSounds;

/// The small sounds of a truck, and other people's vehicles.
static class TruckParts
{
    /// Air escapes: its hiss sinks with the pressure, begun by the valve's knocks.
    static Clip Air(float seconds, float falls, float bright, float spits, uint seed, params float[] knocks)
    {
        var random = new Hiss(seed);
        Biquad jet = Biquad.Band(4000, .45f), pot = Biquad.Band(1050, 3), tube = Biquad.Band(2350, 4);
        var unrest = new LowPass(38);
        int count = 0;
        var clip = Clip.Make(seconds, t =>
        {
            float pressure = MathF.Exp(-t / falls) * Math.Min(1, t * 350) * Ease.Smooth(seconds, seconds * .75f, t);
            if (count++ % 32 == 0) jet.SetBand(900 + bright * MathF.Pow(pressure, .7f), .5f);
            float spit = Math.Max(0, 1 + spits * (1 - pressure) * unrest.Next(random.Next()) * 18), white = random.Next();
            return (jet.Next(white) + .25f * pot.Next(white) + .18f * tube.Next(white)) * MathF.Pow(pressure, 1.15f) * spit;
        });
        foreach (float knock in knocks) clip.Mix(new Body(seed + 5, 10, 130, 2600, .05f, .015f).Struck(.15f, seed, new Blow(0, 1, 1.5f)).To(.35f), knock, 1);
        return clip;
    }

    public static Clip AirBrake() => new Room(.5f, 4500).Apply(Air(1, .20f, 5200, .1f, 3, 0), .10f, .2).Finish(-4, .2f);
    public static Clip Purge() => new Room(.5f, 4500).Apply(Air(1.3f, .13f, 7500, .9f, 9, 0, .035f), .10f, .2).Finish(-3, .2f);

    /// The gearbox changes by compressed air: a soft knock and a breath.
    public static Clip GearChange()
    {
        var knock = new Body(33, 14, 85, 1600, .07f, .02f, .6f).Struck(.35f, 3, new(.02f, 1, 2.5f), new(.15f, .6f, 2)).To(.6f);
        return new Clip(.5).Mix(knock, 0, 1).Mix(Air(.4f, .05f, 3600, .1f, 7), .05, .25f).Finish(-6, .05f);
    }

    public static Clip Beeper()
    {
        var box = Biquad.Band(2500, 1.2f);
        float phase = 0, level = 0;
        var once = Clip.Make(1, t =>
        {
            level += ((t < .5f ? 1 : 0) - level) * .004f;
            phase = (phase + 1250f / Wave.Rate) % 1;
            float tone = MathF.Tanh(3 * MathF.Sin(phase * MathF.Tau));
            return level * (tone * .4f + box.Next(tone) * .5f);
        });
        return new Clip(once.Ears) { Loops = true }.Finish(-8);
    }

    /// One sweep: rubber strokes wet glass, deeper where the blade is slow, and flips over with a soft double knock.
    public static Clip Wiper()
    {
        const float sweeps = .92f;
        var random = new Hiss(3);
        Biquad rub = Biquad.Band(620, 1.6f), wet = Biquad.Band(2300, .6f), glass = Biquad.Band(240, 2);
        var catches = new LowPass(70);
        float motor = 0;
        int count = 0;
        var sweep = Clip.Make(1.2f, t =>
        {
            float speed = t < sweeps ? MathF.Sin(MathF.PI * t / sweeps) : 0, white = random.Next();
            if (count++ % 32 == 0) rub.SetBand(260 + 640 * speed, 1.8f);
            motor = (motor + (74 + 22 * speed) / Wave.Rate) % 1;
            float grip = Math.Max(0, 1 + 7 * catches.Next(random.Next()));
            return (rub.Next(white) * .7f + wet.Next(white) * speed * .35f + glass.Next(white) * .25f) * speed * grip + MathF.Sin(motor * MathF.Tau) * .02f * Math.Min(1, speed * 4);
        });
        var flip = new Body(3, 10, 105, 1400, .04f, .02f).Struck(.25f, 4, new(0, 1, 2), new(.045f, .6f, 2)).To(.32f);
        return sweep.Each(() => new LowPass(4200).Next).Mix(flip, sweeps - .03, 1).Finish(-6, .05f);
    }

    /// Drums and shoes of tonnes: a few pitches that sing against each other, never quite steady, and the rub below them.
    public static Clip Squeal()
    {
        const double seconds = 6;
        float[] tunes = [1180, 1197, 1788, 2369, 2401, 3560];
        var unrest = tunes.Select((_, i) => new Wander((uint)i * 7 + 90, 23)).ToArray();
        var turns = new double[tunes.Length];
        var lining = Biquad.Band(420, .8f);
        return Clip.Loop(seconds, 91, (ref Hiss random, double phase, out float left, out float right) =>
        {
            if (phase == 0) Array.Clear(turns);
            float sings = 0;
            for (int i = 0; i < tunes.Length; i++)
            {
                // the pitch wanders, yet each comes to whole turns where the loop closes
                turns[i] = Math.Round(tunes[i] * seconds) * phase + 2.2 * unrest[i].At(phase);
                sings += MathF.Sin((float)(turns[i] % 1) * MathF.Tau) * (.55f + .45f * unrest[(i + 2) % tunes.Length].At(phase)) / (1 + .5f * i);
            }
            left = right = sings * .2f + lining.Next(random.Next()) * .22f;
        }).Single().Finish(-8);
    }

    /// The motor of a side window: a worm gear that whines under its load, and glass that rubs along its seal.
    public static Clip Window()
    {
        var strain = new Wander(7, 11);
        Biquad box = Biquad.Band(420, 1.4f), seal = Biquad.Band(1500, .6f);
        double motor = 0;
        return Clip.Loop(2, 23, (ref Hiss random, double phase, out float left, out float right) =>
        {
            if (phase == 0) motor = 0;
            motor += 210.0 / Wave.Rate;
            float turn = (float)(motor % 1) * MathF.Tau + .25f * strain.At(phase);
            float whine = MathF.Tanh(2 * MathF.Sin(turn)) * .3f + MathF.Sin(turn * 3 + .4f) * .12f + MathF.Sin(turn * 7) * .04f;
            left = right = box.Next(whine) + whine * .25f + seal.Next(random.Next()) * (.05f + .02f * strain.At(phase * 3));
        }).Finish(-9);
    }

    public static Clip Indicator() => new Body(4, 8, 900, 5200, .02f, .008f, .2f).Struck(.09f, 2, new Blow(0, 1, .25f)).Finish(-10, .02f);

    // ---- Traffic ----

    public static Clip Car() => Passing(new(Cylinders: 4, Uneven: .05f, PipeMetres: 4.4f, Silencer: 260, Clatter: .3f, Turbo: .2f, Seed: 8), 2100, 18, 1.6f);
    public static Clip Truck() => Passing(new(Uneven: .2f, Silencer: 520, PipeEcho: .55f, Clatter: 1.5f, Turbo: .7f, Seed: 11), 1300, 20, .8f);

    public static Clip Locomotive() => Passing(new(Cylinders: 12, Uneven: .08f, PipeMetres: 7, Silencer: 190, Clatter: .5f, Turbo: 1.4f, Seed: 23), 760, 4, .3f);

    /// Wheels of steel on rails, and the joints between these, two axles at a time.
    public static Clip Wagon()
    {
        const double seconds = 10;
        const int joints = 8;
        var clip = Beds.Air(seconds, 61, .15f, (85, .7f, 1), (420, .6f, .5f), (1900, .6f, .18f));
        var joint = new Body(62, 14, 70, 1500, .09f, .03f, .5f).Struck(.5f, 3, new(0, 1, 3), new(.105f, .9f, 3)).To(Measure.Peak(clip) * 1.6f);
        for (int i = 0; i < joints; i++) clip.Mix(joint, i * seconds / joints, 1, wrap: true);
        return clip.Single().Finish(-8);
    }

    /// Engine and tyres at one speed, to be played faster or slower. It holds whole turns of the engine, and its end is
    /// blended into its beginning.
    static Clip Passing(EngineTone tone, float rpm, float speed, float tyres)
    {
        const int blend = 12000, settles = Wave.Rate * 4;
        int length = (int)Math.Round(Math.Round(3 * rpm / 120) * 120 / rpm * Wave.Rate);
        var engine = Settled(new EngineVoice(tone) { Rpm = rpm, Load = .4f, Burns = true }, settles, length + blend);
        var road = Settled(new RoadVoice { Speed = speed }, settles, length + blend);
        var clip = new Clip(new float[length]) { Loops = true };
        for (int i = 0; i < length; i++)
        {
            float share = Math.Min(1, i / (float)blend), motor = engine[i], rolls = road[i];
            if (share < 1)
            {
                // the engine repeats and blends evenly; noise doesn't, and needs the root
                motor = motor * share + engine[length + i] * (1 - share);
                rolls = rolls * MathF.Sqrt(share) + road[length + i] * MathF.Sqrt(1 - share);
            }
            clip.Ears[0][i] = motor + rolls * tyres;
        }
        return clip.Finish(-6);
    }

    static float[] Settled(ILiveSound voice, int before, int length)
    {
        float[] left = new float[before], right = new float[before];
        voice.Fill(left, right);
        (left, right) = (new float[length], new float[length]);
        voice.Fill(left, right);
        return left;
    }
}
