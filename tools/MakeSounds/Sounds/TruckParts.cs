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
            float pressure = MathF.Exp(-t / falls) * Math.Min(1, t * 350) * Wave.Smooth(seconds, seconds * .75f, t);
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

    /// One sweep: the motor hums, rubber rubs over wet glass, the blade flips at the turn.
    public static Clip Wiper()
    {
        var random = new Hiss(3);
        Biquad rub = Biquad.Band(520, 1.1f), wet = Biquad.Band(2600, .7f);
        float motor = 0;
        int count = 0;
        var sweep = Clip.Make(1.15f, t =>
        {
            float speed = t < 1.05f ? MathF.Sin(MathF.PI * t / 1.05f) : 0, white = random.Next();
            if (count++ % 32 == 0) rub.SetBand(330 + 420 * speed, 1.2f);
            motor = (motor + (88 + 30 * speed) / Wave.Rate) % 1;
            return rub.Next(white) * speed * .5f + wet.Next(white) * speed * speed * .10f + MathF.Sin(motor * MathF.Tau) * .035f * Math.Min(1, speed * 4);
        });
        var flip = new Body(3, 8, 90, 900, .05f, .02f).Struck(.2f, 4, new Blow(0, 1, 3)).To(.25f);
        return sweep.Each(() => new LowPass(2600).Next).Mix(flip, .99, 1).Finish(-6, .05f);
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
