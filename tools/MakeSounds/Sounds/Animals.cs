namespace Roadmirth.MakeSounds;

/// Birds, crickets, dog and cat.
static class Animals
{
    /// Bird song is almost a pure tone; what we recognise is how its pitch moves. Pairs of share and hertz.
    static Clip Note(float seconds, float attack, params float[] path)
    {
        var pitch = Throat.Line(path);
        float phase = 0;
        return Clip.Make(seconds, t =>
        {
            float share = t / seconds;
            phase = (phase + pitch(share) / Wave.Rate) % 1;
            return Math.Min(1, t / attack) * MathF.Pow(1 - share, .6f) * (MathF.Sin(phase * MathF.Tau) + .05f * MathF.Sin(2 * phase * MathF.Tau));
        });
    }

    static Clip Blackbird(uint seed)
    {
        var (song, random) = (new Clip(2.6), new Hiss(seed));
        double at = 0;
        float hertz = random.Between(1900, 2500);
        for (int left = 5 + random.Index(3); left > 0; left--)
        {
            float length = random.Between(.09f, .24f), next = Math.Clamp(hertz * random.Between(.78f, 1.3f), 1700, 2950);
            song.Mix(Note(length, .012f, 0, hertz, .3f, hertz * random.Between(.97f, 1.05f), .65f, next, 1, next * .98f), at, random.Between(.7f, 1));
            at += length + random.Between(.02f, .07f);
            hertz = next * random.Between(.9f, 1.1f);
        }
        for (int i = 0; i < 6; i++, at += random.Between(.04f, .06f))
        {
            float high = random.Between(3800, 6500);
            song.Mix(Note(.035f, .004f, 0, high, .5f, high * 1.2f, 1, high * .8f), at, .18f);
        }
        return song;
    }

    static Clip Chaffinch(uint seed)
    {
        var (song, random) = (new Clip(2.6), new Hiss(seed));
        double at = 0;
        float top = random.Between(5400, 6000), low = random.Between(3000, 3300);
        for (int i = 0; i < 13; i++, top *= .965f, low *= .975f)
        {
            float share = i / 13f, length = .085f - .025f * share;
            song.Mix(Note(length, .005f, 0, top, .35f, top * .72f, 1, low), at, .5f + .5f * share);
            at += length + .055 - .025 * share;
        }
        return song.Mix(Note(.11f, .006f, 0, 3000, .5f, 5200, 1, 2600), at, 1).Mix(Note(.16f, .006f, 0, 2500, .35f, 3900, 1, 2300), at + .13, .9f);
    }

    static Clip Tit(uint seed)
    {
        var (song, random) = (new Clip(2.2), new Hiss(seed));
        float high = random.Between(5200, 5900), low = high * random.Between(.68f, .76f);
        for (int i = 0; i < 5; i++)
            song.Mix(Note(.10f, .008f, 0, high * .97f, .3f, high, 1, high * .98f), i * .38, .8f)
                .Mix(Note(.16f, .01f, 0, low * 1.05f, .25f, low, 1, low * .985f), i * .38 + .135, 1);
        return song;
    }

    static Clip Pigeon(uint seed)
    {
        var (song, random) = (new Clip(3.2), new Hiss(seed));
        float hertz = random.Between(450, 490);
        double at = 0;
        foreach (var (length, gain, tune) in new[] { (.30f, .7f, .97f), (.62f, 1f, 1.06f), (.45f, .8f, 1f), (.28f, .7f, 1f), (.42f, .7f, .96f) })
        {
            song.Mix(Note(length, .05f, 0, hertz * tune * .94f, .3f, hertz * tune, 1, hertz * tune * .95f), at, gain);
            at += length + .10;
        }
        var breath = new LowPass(45);
        return song.Each(() => sample => sample * (1 + 5 * breath.Next(random.Next())));
    }

    static Clip Sparrow(uint seed)
    {
        var random = new Hiss(seed);
        float hertz = random.Between(2900, 3900);
        return Note(random.Between(.07f, .12f), .006f, 0, hertz, .25f, hertz * 1.45f, .6f, hertz * 1.1f, 1, hertz * 1.25f);
    }

    /// Morning at the roadside: a few singers at their places, with pauses, and air between the trees.
    public static Clip Birds()
    {
        const double seconds = 32;
        var clip = new Clip(seconds, 2) { Loops = true };
        var random = new Hiss(8);
        void Sing(Func<uint, Clip> song, float gain, float pan, float every, int soft)
        {
            for (double at = random.Between(0, every); at < seconds; at += every * random.Between(.75f, 1.35f))
                clip.Mix(song((uint)random.Index(99999)).Each(() => new LowPass(soft).Next), at, gain * random.Between(.75f, 1), pan, wrap: true);
        }
        Sing(Blackbird, .50f, -.3f, 6.4f, 9000);
        Sing(Blackbird, .12f, .7f, 7.8f, 3000);
        Sing(Chaffinch, .34f, .6f, 9.1f, 8000);
        Sing(Chaffinch, .07f, -.7f, 11, 4000);
        Sing(Tit, .16f, .15f, 12.7f, 6000);
        Sing(Pigeon, .11f, -.2f, 14.5f, 2000);
        Sing(Sparrow, .10f, .3f, 2.9f, 7000);
        Sing(Sparrow, .04f, -.6f, 2.1f, 5000);
        LowPass left = new(1400), right = new(1400);
        var air = Clip.Loop(seconds, 5, (ref Hiss noise, double _, out float l, out float r) =>
            (l, r) = (left.Next(noise.Next()) * .006f, right.Next(noise.Next()) * .006f));
        return new Room(1.5f, 3200, 1.6f).Apply(clip, .5f).Mix(air, 0, 1).Finish(-8);
    }

    /// A summer night. A cricket's chirp is three or four wing strokes of a pure tone near 4.7 kHz, two or three times a
    /// second.
    public static Clip Crickets()
    {
        const double seconds = 24;
        var clip = new Clip(seconds, 2) { Loops = true };
        var random = new Hiss(77);
        for (int who = 0; who < 9; who++)
        {
            float hertz = random.Between(4350, 5000), gain = who == 0 ? .30f : .20f * MathF.Pow(random.Share(), 1.6f) + .02f;
            float pan = (who % 2 == 0 ? .8f : -.8f) * random.Share() * (who == 0 ? .3f : 1);
            int chirps = (int)(seconds / random.Between(.31f, .46f));
            var quiet = new Wander((uint)who + 50, 7);
            for (int i = 0; i < chirps; i++)
            {
                double at = i * seconds / chirps + random.Between(-.008f, .008f);
                float sings = Wave.Smooth(-.55f, -.25f, quiet.At(i / (double)chirps));
                if (sings < .02f) continue;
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

    public static Clip Gulls()
    {
        var clip = new Clip(5.5);
        var random = new Hiss(12);
        double at = 0;
        for (int i = 0; i < 9; i++)
        {
            bool calls = i < 2; // then it laughs
            float tune = (calls ? .82f : 1.02f - i * .012f) * random.Between(.98f, 1.02f);
            clip.Mix(Throat.Gull((uint)i + 40, tune, calls ? .75f : .34f), at, calls ? .7f : 1 - i * .05f);
            at += calls ? .85 : .40 + i * .004;
        }
        return new Room(1.6f, 3000, 1.8f).Apply(clip, .35f, .8).Finish(-10, .5f);
    }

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
}
