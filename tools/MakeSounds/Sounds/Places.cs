namespace Roadmirth.MakeSounds;

/// Where people work and live.
static class Places
{
    /// A circular saw: 48 teeth, 3,000 turns a minute. It whistles while idle, sags and screams in the wood.
    public static Clip Sawmill()
    {
        const float seconds = 16;
        (float From, float To)[] cuts = [(1.5f, 4.3f), (6.4f, 9.6f), (12.2f, 14.6f)];
        var filed = new Hiss(2);
        float[] teeth = [.. Enumerable.Range(0, 48).Select(_ => filed.Between(.3f, 1.5f))];
        Biquad rasp = Biquad.Band(2400, .7f), hiss = Biquad.Band(5600, .8f), blade = Biquad.Band(3900, 18), wood = Biquad.Band(330, 1.2f);
        LowPass knots = new(22), hall = new(700);
        double turned = 0;
        float load = 0;
        var saw = Clip.Loop(seconds, 31, (ref Hiss random, double phase, out float left, out float right) =>
        {
            float t = (float)phase * seconds, goal = 0;
            foreach (var (from, to) in cuts) if (t > from && t < to) goal = .8f + .2f * MathF.Sin((t - from) * 1.7f);
            load += (goal - load) * (goal > load ? .00012f : .00005f);
            turned = phase == 0 ? 0 : (turned + 50 * (1 - .11 * load) / Wave.Rate) % 1;
            float white = random.Next(), gap = (float)(turned * 48 % 1), bite = MathF.Exp(-6 * gap) * teeth[(int)(turned * 48)];
            float wobble = 1 + .25f * MathF.Sin((float)turned * MathF.Tau), rough = 1 + 10 * knots.Next(random.Next());
            float cut = rasp.Next((white * .8f + .6f) * bite) * 1.5f + hiss.Next((white * .8f + .7f) * bite) * .9f + wood.Next(white * bite) * .8f;
            float motor = hall.Next(MathF.Tanh(2 * MathF.Sin((float)(phase * 1600 % 1) * MathF.Tau)) * .012f + white * .05f);
            float whistle = blade.Next(white * .3f + bite - .17f) * (.03f + .2f * load) + MathF.Sin(gap * MathF.Tau) * .007f * wobble;
            left = cut * load * rough * wobble + whistle + motor;
            right = left * .8f;
        });
        foreach (var (at, gain) in new[] { (4.9f, .5f), (10.3f, .6f), (15.1f, .4f) })
        {
            var plank = new Body(80, 18, 150, 2200, .12f, .03f).Struck(.8f, 3, new(0, 1, 3), new(.13f, .5f, 2), new(.21f, .2f, 2));
            saw.Mix(plank.To(.5f), at, gain, -.3f, wrap: true);
        }
        return new Room(1.3f, 3400, 1.4f).Apply(saw, .5f).Each(() => new LowPass(5200).Next).Finish(-6);
    }

    /// People at a distance: many voices say syllables that no one could understand, behind a street's hum.
    public static Clip Town()
    {
        const double seconds = 24;
        var clip = new Clip(seconds, 2) { Loops = true };
        var random = new Hiss(55);
        for (int who = 0; who < 15; who++) Talk(clip, isHigh: who % 2 == 0, ref random);
        clip.Each(() =>
        {
            var far = Biquad.Low(2900, .6f);
            var high = new HighPass(160);
            return sample => high.Next(far.Next(sample));
        });
        var street = new Wander(2, 9);
        Biquad humLeft = Biquad.Band(110, .4f), humRight = Biquad.Band(120, .4f);
        LowPass dustLeft = new(800), dustRight = new(800);
        var traffic = Clip.Loop(seconds, 8, (ref Hiss noise, double phase, out float left, out float right) =>
        {
            float loud = 1 + .45f * street.At(phase);
            left = (humLeft.Next(noise.Next()) * .5f + dustLeft.Next(noise.Next()) * .05f) * loud;
            right = (humRight.Next(noise.Next()) * .5f + dustRight.Next(noise.Next()) * .05f) * loud;
        });
        return new Room(1.4f, 1800, 1.5f).Apply(clip, 1.6f).To(.5f).Mix(traffic, 0, .35f).Finish(-9);
    }

    static void Talk(Clip into, bool isHigh, ref Hiss random)
    {
        (float First, float Second)[] vowels = [(300, 2250), (450, 1900), (700, 1250), (560, 900), (350, 800), (620, 1650)];
        float voice = isHigh ? random.Between(180, 235) : random.Between(98, 135), size = isHigh ? 1.15f : 1;
        float pan = random.Between(-.9f, .9f), gain = random.Between(.10f, .5f);
        double at = random.Between(0, 3), end = at + 23;
        while (at < end)
        {
            float sinks = 1.15f;
            for (int left = 5 + random.Index(12); left > 0; left--, sinks *= .975f)
            {
                var (from, to) = (vowels[random.Index(6)], vowels[random.Index(6)]);
                float length = random.Between(.10f, .24f), pitch = voice * sinks * random.Between(.92f, 1.12f);
                into.Mix(Throat.Say(new(length + .04f,
                    Throat.Line(0, pitch, length, pitch * .94f), Throat.Line(0, 0, .03f, 1, length * .7f, .8f, length + .03f, 0),
                    Throat.Line(0, .5f, .03f, .1f, length, .35f), .06f, (uint)random.Index(99999),
                    new(Throat.Line(0, from.First * size, length, to.First * size), 90, 1),
                    new(Throat.Line(0, from.Second * size, length, to.Second * size), 130, .5f),
                    new(2600 * size, 200, .2f))), at, gain, pan, wrap: true);
                at += length * random.Between(.85f, 1.15f);
            }
            at += random.Between(.4f, 2.6f);
        }
    }

    /// A garage at work: a compressor behind the wall, now and then a tool on the floor, a ratchet, air.
    public static Clip Workshop()
    {
        const double seconds = 24;
        var clip = new Clip(seconds, 2) { Loops = true };
        var random = new Hiss(91);
        for (int i = 0; i < 9; i++)
        {
            var tool = new Body((uint)(120 + i % 4), 12, random.Between(700, 1500), 6500, .4f, .1f, .35f)
                .Struck(.9f, (uint)i, new(0, 1, .6f), new(random.Between(.05f, .12f), .4f, .5f), new(random.Between(.16f, .25f), .15f, .5f));
            clip.Mix(tool.To(.12f), i * seconds / 9 + random.Between(0, 2), random.Between(.25f, 1), random.Between(-.8f, .8f), wrap: true);
        }
        var repair = Impacts.Repair();
        clip.Mix(repair, 6.5, .14f, -.5f, wrap: true).Mix(repair, 17.2, .08f, .6f, wrap: true).Mix(TruckParts.AirBrake(), 12.8, .08f, .4f, wrap: true);
        var wall = new LowPass(340);
        var air = new Wander(8, 7);
        Biquad hallLeft = Biquad.Band(260, .5f), hallRight = Biquad.Band(290, .5f);
        var compressor = Clip.Loop(seconds, 14, (ref Hiss noise, double phase, out float left, out float right) =>
        {
            double t = phase * seconds;
            float runs = Wave.Smooth(-.2f, .2f, air.At(phase)), beat = MathF.Pow(.5f + .5f * MathF.Sin((float)(t * 11.5 % 1) * MathF.Tau), 4);
            float thuds = wall.Next((beat * .5f + MathF.Sin((float)(t * 50 % 1) * MathF.Tau) * .2f) * runs) * .10f;
            left = thuds + hallLeft.Next(noise.Next()) * .012f;
            right = thuds * .7f + hallRight.Next(noise.Next()) * .012f;
        });
        return new Room(1.2f, 3000, 1.6f).Apply(clip, .45f).Mix(compressor, 0, 1).Finish(-9);
    }
}
