namespace Roadmirth.MakeSounds;

/// Where people work and live.
static class Places
{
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
}
