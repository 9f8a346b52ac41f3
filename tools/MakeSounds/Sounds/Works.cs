using Roadmirth.Simulation;

namespace Roadmirth.MakeSounds;

/// What happens now and then where people work, and where nobody does.
static class Works
{
    static Clip Heard(Clip dry, float seconds = 1.2f, float treble = 3000, float size = 1.5f, float wet = .35f) =>
        new Room(seconds, treble, size).Apply(dry, wet, seconds * .6).Single().Finish(-2, .3f);

    /// A circular saw: 48 teeth, 3,000 turns a minute. It sags and screams in the wood.
    public static Clip SawBite(uint seed)
    {
        const float seconds = 4.4f;
        var filed = new Hiss(seed);
        float ends = filed.Between(2.6f, 3.6f);
        float[] teeth = [.. Enumerable.Range(0, 48).Select(_ => filed.Between(.3f, 1.5f))];
        Biquad rasp = Biquad.Band(2400, .7f), hiss = Biquad.Band(5600, .8f), blade = Biquad.Band(3900, 18), wood = Biquad.Band(330, 1.2f);
        var knots = new LowPass(22);
        double turned = 0;
        float load = 0;
        var random = new Hiss(seed + 30);
        return Heard(Clip.Make(seconds, t =>
        {
            float goal = t > .25f && t < ends ? .8f + .2f * MathF.Sin(t * 1.7f + seed) : 0;
            load += (goal - load) * (goal > load ? .00012f : .00005f);
            turned = (turned + 50 * (1 - .11 * load) / Wave.Rate) % 1;
            float white = random.Next(), gap = (float)(turned * 48 % 1), bite = MathF.Exp(-6 * gap) * teeth[(int)(turned * 48)];
            float wobble = 1 + .25f * MathF.Sin((float)turned * MathF.Tau), rough = 1 + 10 * knots.Next(random.Next());
            float cut = rasp.Next((white * .8f + .6f) * bite) * 1.5f + hiss.Next((white * .8f + .7f) * bite) * .9f + wood.Next(white * bite) * .8f;
            return cut * load * rough * wobble + blade.Next(white * .3f + bite - .17f) * .25f * load;
        }).Each(() => new LowPass(5200).Next), 1.3f, 3400, 1.4f, .5f);
    }

    public static Clip Plank(uint seed) => Heard(new Body(80 + seed, 18, 150, 2200, .12f, .03f).Struck(.8f, 3 + seed, new(0, 1, 3), new(.13f, .5f, 2), new(.21f, .2f, 2)), wet: .5f);

    /// Fibres tear, the crown rushes through its neighbours, and the ground shakes.
    public static Clip Tree()
    {
        var (clip, random) = (new Clip(5.2), new Hiss(61));
        for (int i = 0; i < 26; i++)
        {
            double at = 2.4 * Math.Sqrt(i / 26.0);
            clip.Mix(new Body((uint)i + 500, 9, random.Between(260, 700), 4200, .05f, .02f, .3f).Struck(.2f, (uint)i, new Blow(0, 1, random.Between(.3f, 1))).To(1), at, .15f + .5f * i / 26f * random.Share());
        }
        var leaves = Biquad.Band(2600, .4f);
        clip.Mix(Clip.Make(2.6f, t => leaves.Next(random.Next()) * MathF.Pow(t / 1.7f, 2) * Ease.Smooth(2.5f, 1.7f, t) * .5f), 1.7, 1);
        clip.Mix(new Body(66, 12, 38, 300, .30f, .08f, .6f).Struck(1.2f, 5, new(0, 1, 8), new(.14f, .5f, 6), new(.3f, .2f, 6)).To(1), 3.4, 1);
        return Heard(clip, 2, 2200, 2.2f, .5f);
    }

    /// A steel box is set down on another: once, then it settles.
    public static Clip Container()
    {
        var box = new Body(67, 30, 62, 1900, .7f, .15f, .55f).Struck(2, 6, new(0, 1.4f, 5), new(.19f, .7f, 4), new(.31f, .25f, 3)).To(1);
        return Heard(box.Mix(new Body(68, 12, 900, 4200, .3f, .1f).Struck(1, 8, new(.02f, .5f, .6f), new(.2f, .3f, .6f)).To(.2f), 0, 1), 2.2f, 2400, 2.2f, .45f);
    }

    public static Clip Hammer(uint seed)
    {
        var (clip, random) = (new Clip(3.4), new Hiss(seed));
        for (int i = 0, blows = 4 + random.Index(3); i < blows; i++)
            clip.Mix(new Body(160 + seed, 13, 380 + 16 * i, 5200, .09f, .03f, .35f).Struck(.3f, (uint)i, new Blow(0, 1, .5f)).To(1), i * .46 + random.Between(0, .05f), random.Between(.7f, 1));
        return Heard(clip);
    }

    /// A few stones come down a wall of rock, each quicker than the last.
    public static Clip Stones()
    {
        var (clip, random) = (new Clip(4.4), new Hiss(71));
        for (int stone = 0; stone < 5; stone++)
        {
            double at = random.Between(0, 1.1f), gap = random.Between(.34f, .6f);
            float low = random.Between(300, 900), loud = random.Between(.3f, 1);
            for (int i = 0; i < 9 && at < 4; i++, at += gap, gap *= random.Between(.7f, .95f), loud *= .82f)
                clip.Mix(new Body((uint)(stone * 10 + i), 8, low, 5200, .03f, .012f, .3f).Struck(.14f, (uint)i, new Blow(0, 1, random.Between(.3f, .9f))).To(1), at, loud);
        }
        return Heard(clip, 2.8f, 2600, 2.3f, .6f);
    }

    /// A car falls from the grab onto others.
    public static Clip CarDrop() => Heard(new Clip(2.6).Mix(Impacts.Crash(), 0, .8f).Mix(new Body(69, 14, 45, 420, .25f, .08f).Struck(1, 3, new(0, 1, 7), new(.24f, .6f, 6)).To(1), 0, .7f).Each(() => new LowPass(3600).Next));

    /// Steam that had nowhere else to go.
    public static Clip Relief()
    {
        var random = new Hiss(73);
        Biquad jet = Biquad.Band(3000, .5f), pipe = Biquad.Band(860, 5);
        return Heard(Clip.Make(3.4f, t =>
        {
            float pressure = Ease.Smooth(0, .08f, t) * (t < 1.9f ? 1 - .1f * t : .81f * MathF.Exp(-(t - 1.9f) * 4)), white = random.Next();
            return (jet.Next(white) + .5f * pipe.Next(white)) * pressure;
        }), 1.8f, 3000, 1.9f);
    }

    /// Somebody backs his truck to a pump.
    public static Clip Backing()
    {
        var (clip, beep) = (new Clip(8), TruckParts.Beeper());
        for (int i = 0; i < 7; i++) clip.Mix(beep, i, 1);
        return Heard(clip.Each(() => new LowPass(2600).Next), wet: .5f);
    }

    /// A wheel squeaks round, and something closes in a pipe.
    public static Clip Valve()
    {
        var wheel = Throat.Line(0, 620, .25f, 840, .5f, 690, .75f, 900, 1, 640);
        float turn = 0;
        var squeaks = Clip.Make(1.1f, t =>
        {
            turn = (turn + wheel(t) / Wave.Rate) % 1;
            return MathF.Tanh(2 * MathF.Sin(turn * MathF.Tau)) * MathF.Pow(MathF.Abs(MathF.Sin(t * 6.2f)), 3) * .12f;
        });
        return Heard(new Clip(1.9).Mix(squeaks, 0, 1).Mix(new Body(74, 12, 180, 2600, .35f, .08f).Struck(.7f, 4, new Blow(0, 1, 2)).To(.8f), 1.15, 1));
    }

    /// Noon on a Saturday: it winds up, holds, and runs out.
    public static Clip Siren()
    {
        float turn = 0;
        var tune = Throat.Line(0, 90, 2.6f, 415, 4.4f, 420, 8.2f, 110);
        return Heard(Clip.Make(8.2f, t =>
        {
            turn = (turn + tune(t) / Wave.Rate) % 1;
            return MathF.Tanh(1.8f * MathF.Sin(turn * MathF.Tau)) * Ease.Smooth(95, 260, tune(t)) * Ease.Smooth(8.2f, 6.5f, t);
        }).Each(() => new LowPass(1500).Next), 2.6f, 1800, 2.2f, .5f);
    }

    /// An axle passes the joint of a bridge, then the next.
    public static Clip Joint()
    {
        var plate = new Body(75, 12, 46, 520, .22f, .06f, .6f).Struck(1.4f, 3, new(0, 1, 5), new(.10f, .8f, 5), new(.52f, .9f, 5), new(.61f, .7f, 5));
        return Heard(plate, 1.6f, 1600, 1.8f);
    }

    /// Somewhere behind the hill it turns and comes back.
    public static Clip Combine()
    {
        var engine = new EngineVoice(new(Clatter: .5f, Turbo: .2f, Silencer: 240, Seed: 14)) { Rpm = 1900, Load = .7f, Burns = true };
        float[] left = new float[Wave.Rate * 13], right = new float[left.Length];
        engine.Fill(left, right);
        var (drum, random) = (Biquad.Band(520, .8f), new Hiss(76));
        for (int i = 0; i < left.Length; i++)
        {
            float t = i / (float)Wave.Rate;
            left[i] = (left[i] + drum.Next(random.Next()) * .06f * (1 + .4f * MathF.Sin(t * 11 * MathF.Tau))) * MathF.Sin(MathF.PI * t / 13);
        }
        return Heard(new Clip(left).Each(() => new LowPass(700).Next), 1.5f, 900, 2);
    }
}
