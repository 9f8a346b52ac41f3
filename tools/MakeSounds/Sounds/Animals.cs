namespace Roadmirth.MakeSounds;

/// Crickets, dog and cat, and whatever else is heard on a farm or by a lake.
static class Animals
{
    /// A summer night. A cricket's chirp is three or four wing strokes of a pure tone near 4.7 kHz, two or three times a
    /// second. Many sing, and none so near that one would know it again.
    public static Clip Crickets()
    {
        const double seconds = 24;
        var clip = new Clip(seconds, 2) { Loops = true };
        var random = new Hiss(77);
        for (int who = 0; who < 16; who++)
        {
            float hertz = random.Between(4350, 5000), gain = random.Between(.07f, .12f), pan = (who % 2 == 0 ? .8f : -.8f) * random.Share();
            int chirps = (int)(seconds / random.Between(.31f, .46f));
            var quiet = new Wander((uint)who + 50, 7);
            for (int i = 0; i < chirps; i++)
            {
                double at = i * seconds / chirps + random.Between(-.008f, .008f);
                float sings = .6f + .4f * quiet.At(i / (double)chirps);
                int strokes = random.Share() < .75f ? 3 : 4;
                for (int stroke = 0; stroke < strokes; stroke++)
                    clip.Mix(Stroke(hertz * (1 + .002f * random.Next()), random.Share()), at + stroke * .0355, gain * sings * (.6f + .2f * stroke), pan, wrap: true);
            }
        }
        return new Room(.9f, 4200, 1.3f).Apply(clip, .22f).Mix(Meadow(seconds), 0, 1).Finish(-10);
    }

    static Clip Stroke(float hertz, float phase)
    {
        const float seconds = .019f;
        return Clip.Make(seconds, t =>
        {
            phase += hertz * (1.012f - .03f * t / seconds) / Wave.Rate;
            return MathF.Sin(phase * MathF.Tau) * MathF.Pow(MathF.Sin(MathF.PI * MathF.Pow(t / seconds, .7f)), 1.5f);
        });
    }

    /// Tree crickets far away, one soft trill that swells; and the rustle of grass.
    static Clip Meadow(double seconds)
    {
        var swell = new Wander(3, 11);
        LowPass airLeft = new(900), airRight = new(900);
        Biquad grassLeft = Biquad.Band(7200, 1.2f), grassRight = Biquad.Band(7600, 1.2f);
        return Clip.Loop(seconds, 6, (ref Hiss random, double phase, out float left, out float right) =>
        {
            double t = phase * seconds;
            float beat = .5f + .5f * Sine(t * 44), other = .5f + .5f * Sine(t * 41), loud = .0032f * Math.Clamp(.45f + 1.1f * swell.At(phase), 0, 1);
            float near = Sine(t * 3010) * beat * beat * loud, far = Sine(t * 3125) * other * other * loud, rustles = .006f * (.6f + .4f * beat);
            left = near + .6f * far + airLeft.Next(random.Next()) * .012f + grassLeft.Next(random.Next()) * rustles;
            right = .7f * near + .92f * far + airRight.Next(random.Next()) * .012f + grassRight.Next(random.Next()) * rustles;
        });
    }

    static float Sine(double turns) => MathF.Sin((float)(turns % 1) * MathF.Tau);

    /// Twice a dry trunk, some twenty blows a second.
    public static Clip Woodpecker()
    {
        var clip = new Clip(3.4);
        foreach (double start in (ReadOnlySpan<double>)[0, 2.1])
            for (int i = 0; i < 13; i++)
                clip.Mix(new Body(170, 8, 720, 3400, .05f, .02f, .4f).Struck(.15f, (uint)i, new Blow(0, 1, .3f)).To(1), start + i * .048, .5f + .5f * MathF.Sin(MathF.PI * (i + 2) / 16));
        return new Room(1.7f, 2600, 1.9f).Apply(clip, .45f, .8).Finish(-4, .5f);
    }

    public static Clip Bark()
    {
        var clip = new Clip(2.4);
        foreach (var (at, seed) in new[] { (0.0, 1u), (.43, 2u), (1.25, 3u), (1.62, 4u) }) clip.Mix(Throat.Dog(seed * 7), at, 1 - .06f * seed);
        return new Room(.7f, 3000).Apply(clip, .12f, .3).Finish(-8, .2f);
    }

    public static Clip Meow() => new Room(.4f, 4000).Apply(Throat.Cat(3), .08f, .2).Finish(-9, .1f);
    public static Clip Yawn() => new Room(.35f, 3500, .5f).Apply(Throat.Yawn(), .08f, .2).Finish(-6, .1f);

    // ---- Pets: one word at a time, as their jaws open ----

    public static Clip Woof(uint seed, float voice) => new Room(.35f, 3200).Apply(Throat.Dog(seed, voice), .08f, .12).Finish(-6, .08f);
    public static Clip Mew(uint seed, float voice) => new Room(.3f, 4000).Apply(Throat.Cat(seed, voice), .06f, .12).Finish(-9, .08f);

    /// He likes it: quick breaths, in through the nose, out over the tongue.
    public static Clip Pant(uint seed, float voice)
    {
        const float seconds = 2.8f, apart = .235f;
        var random = new Hiss(seed);
        var clip = new Clip(seconds);
        for (int i = 0; i * apart < seconds - .3f; i++)
        {
            float loud = random.Between(.8f, 1) * MathF.Min(1, .5f + i * .2f), tune = random.Between(.95f, 1.05f) * voice;
            clip.Mix(Throat.Say(new(.13f, _ => 100, Throat.Line(0, 0, .03f, 1, .07f, .6f, .12f, 0), _ => 1, 0, seed + (uint)i * 2,
                new(Throat.Line(0, 900 * tune, .12f, 620 * tune), 300, 1), new(1700 * tune, 400, .8f), new(3100, 700, .35f))).To(1), i * apart, loud);
            clip.Mix(Throat.Say(new(.10f, _ => 100, Throat.Line(0, 0, .04f, .8f, .09f, 0), _ => 1, 0, seed + (uint)i * 2 + 1,
                new(1500 * tune, 500, .7f), new(3600, 900, .6f))).To(1), i * apart + .125, loud * .45f);
        }
        return clip.Finish(-12, .15f);
    }

    // ---- On a farm, by a lake ----

    static Clip InTheOpen(Clip dry, float treble = 6000) => new Room(1.1f, 2600, 1.5f).Apply(dry.Each(() => new LowPass(treble).Next), .3f, .6).Single().Finish(-5, .3f);

    public static Clip Cow(uint seed)
    {
        var random = new Hiss(seed);
        float tune = random.Between(.9f, 1.1f), length = random.Between(1.3f, 1.9f);
        return InTheOpen(Throat.Say(new(length + .2f,
            Throat.Line(0, 92 * tune, .3f, 118 * tune, length * .6f, 150 * tune, length, 112 * tune),
            Throat.Line(0, 0, .15f, .5f, length * .5f, 1, length * .85f, .7f, length + .1f, 0),
            Throat.Line(0, .2f, .4f, .08f, length, .3f), .22f, seed,
            new(Throat.Line(0, 230, length * .35f, 300, length * .6f, 560, length, 430), 90, 1.2f),
            new(Throat.Line(0, 700, length * .5f, 1050, length, 820), 130, .8f), new(2300, 300, .25f), new(3200, 400, .12f))), 3800);
    }

    /// A bleat trembles eight times a second. Goats have the same in a higher voice.
    public static Clip Sheep(uint seed, float tune)
    {
        var random = new Hiss(seed);
        float length = random.Between(.7f, 1.0f);
        return InTheOpen(Throat.Say(new(length + .15f,
            t => (245 + 30 * MathF.Sin(MathF.PI * Math.Clamp(t / length, 0, 1)) + 11 * MathF.Sin(t * 8 * MathF.Tau)) * tune,
            t => Throat.Line(0, 0, .05f, .9f, length * .6f, 1, length, .4f, length + .1f, 0)(t) * (.72f + .28f * MathF.Sin(t * 8 * MathF.Tau)),
            Throat.Line(0, .25f, .2f, .12f, length, .4f), .3f, seed,
            new(720 * tune, 160, 1.1f), new(1550 * tune, 220, 1), new(2700, 300, .45f), new(3600, 400, .2f))), 5000);
    }

    /// A few soft words to herself.
    public static Clip Hen(uint seed)
    {
        var (clip, random) = (new Clip(1.8), new Hiss(seed));
        double at = 0;
        for (int i = 3 + random.Index(3); i > 0; i--)
        {
            bool isLast = i == 1 && seed % 2 == 0; // an egg!
            float length = isLast ? .34f : random.Between(.05f, .10f), pitch = random.Between(390, 470) * (isLast ? 1.45f : 1);
            clip.Mix(Throat.Say(new(length + .05f, Throat.Line(0, pitch * .8f, length * .4f, pitch * 1.1f, length, pitch * .85f), Throat.Line(0, 0, .012f, 1, length * .7f, .6f, length, 0),
                Throat.Line(0, .3f, length, .4f), .35f, seed + (uint)i, new(900, 250, 1), new(1700, 300, .9f), new(2900, 400, .4f))), at, random.Between(.6f, 1));
            at += length + random.Between(.09f, .22f);
        }
        return InTheOpen(clip);
    }

    public static Clip Rooster() => InTheOpen(Throat.Say(new(2.5f,
        Throat.Line(0, 420, .08f, 620, .2f, 560, .26f, 660, .42f, 820, .55f, 700, .68f, 780, .9f, 930, 1.5f, 860, 2.2f, 520),
        Throat.Line(0, 0, .03f, .9f, .18f, .7f, .22f, .1f, .27f, .9f, .5f, .8f, .56f, .2f, .62f, 1, 1.6f, .9f, 2.1f, .4f, 2.3f, 0),
        Throat.Line(0, .25f, .6f, .1f, 2, .45f), .3f, 7,
        new(Throat.Line(0, 900, .7f, 1250, 2.2f, 900), 260, 1), new(Throat.Line(0, 1900, .8f, 2350, 2.2f, 1800), 320, 1.1f), new(3300, 450, .7f))));

    public static Clip Duck(uint seed)
    {
        var (clip, random) = (new Clip(1.9), new Hiss(seed));
        for (int i = 0, calls = 3 + random.Index(3); i < calls; i++)
            clip.Mix(Throat.Say(new(.24f, Throat.Line(0, 255, .05f, 290, .2f, 215), Throat.Line(0, 0, .015f, 1, .13f, .8f, .2f, 0), _ => .25f, .6f, seed + (uint)i,
                new(1050, 180, 1.1f), new(1750, 220, .9f), new(2900, 350, .6f))), i * random.Between(.26f, .33f), 1 - .13f * i);
        return InTheOpen(clip);
    }

    /// A croak is a row of knocks in a blown-up throat.
    public static Clip Frog(uint seed)
    {
        var (clip, random) = (new Clip(1.3), new Hiss(seed));
        float low = random.Between(620, 1150);
        var throat = new Body(seed + 400, 4, low, low * 2.2f, .02f, .012f, .3f);
        for (int call = 1 + random.Index(3); call > 0; call--)
        {
            var blows = Enumerable.Range(0, 9 + random.Index(6)).Select(i => new Blow(i * .021f, .5f + .5f * MathF.Sin(i * .28f), .5f)).ToArray();
            clip.Mix(throat.Struck(.36f, seed, blows).To(1), call * .38 - .38, random.Between(.7f, 1));
        }
        return InTheOpen(clip, 5000);
    }
}
