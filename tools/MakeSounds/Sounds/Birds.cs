namespace Roadmirth.MakeSounds;

/// Everything that sings or cries above the fields. Each sings for itself; when and where is left to chance.
static class Birds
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

    /// Out of doors, some way off.
    static Clip Away(Clip song, float treble = 8000) => new Room(1.5f, 3200, 1.6f).Apply(song.Each(() => new LowPass(treble).Next), .4f, .9).Single().Finish(-4, .5f);

    public static Clip Blackbird(uint seed)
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
        return Away(song);
    }

    public static Clip Chaffinch(uint seed)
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
        return Away(song.Mix(Note(.11f, .006f, 0, 3000, .5f, 5200, 1, 2600), at, 1).Mix(Note(.16f, .006f, 0, 2500, .35f, 3900, 1, 2300), at + .13, .9f));
    }

    public static Clip Tit(uint seed)
    {
        var (song, random) = (new Clip(2.2), new Hiss(seed));
        float high = random.Between(5200, 5900), low = high * random.Between(.68f, .76f);
        for (int i = 0; i < 3 + random.Index(3); i++)
            song.Mix(Note(.10f, .008f, 0, high * .97f, .3f, high, 1, high * .98f), i * .38, .8f)
                .Mix(Note(.16f, .01f, 0, low * 1.05f, .25f, low, 1, low * .985f), i * .38 + .135, 1);
        return Away(song);
    }

    public static Clip Pigeon()
    {
        var (song, random) = (new Clip(3.2), new Hiss(5));
        const float hertz = 470;
        double at = 0;
        foreach (var (length, gain, tune) in new[] { (.30f, .7f, .97f), (.62f, 1f, 1.06f), (.45f, .8f, 1f), (.28f, .7f, 1f), (.42f, .7f, .96f) })
        {
            song.Mix(Note(length, .05f, 0, hertz * tune * .94f, .3f, hertz * tune, 1, hertz * tune * .95f), at, gain);
            at += length + .10;
        }
        var breath = new LowPass(45);
        return Away(song.Each(() => sample => sample * (1 + 5 * breath.Next(random.Next()))), 2500);
    }

    public static Clip Sparrow(uint seed)
    {
        var (song, random) = (new Clip(1.6), new Hiss(seed));
        for (double at = 0; at < 1.3; at += random.Between(.14f, .4f))
        {
            float hertz = random.Between(2900, 3900);
            song.Mix(Note(random.Between(.07f, .12f), .006f, 0, hertz, .25f, hertz * 1.45f, .6f, hertz * 1.1f, 1, hertz * 1.25f), at, random.Between(.5f, 1));
        }
        return Away(song);
    }

    /// High above a field: a hurried string of trills that seems never to end.
    public static Clip Lark(uint seed)
    {
        const double seconds = 7.5;
        var (song, random) = (new Clip(seconds + .3), new Hiss(seed));
        for (double at = 0; at < seconds;)
        {
            float hertz = random.Between(2900, 5200), bend = random.Between(.8f, 1.3f), length = random.Between(.03f, .09f), loud = random.Between(.4f, 1);
            for (int times = 2 + random.Index(6); times > 0 && at < seconds; times--, at += length + random.Between(.012f, .03f))
                song.Mix(Note(length, .005f, 0, hertz, .5f, hertz * bend, 1, hertz * random.Between(.9f, 1.1f)), at, loud);
        }
        return Away(song, 6500);
    }

    /// A thin, falling cry from far above.
    public static Clip Buzzard() => Cry(.95f, 3000, 3350, 2050, .22f, 1);
    /// A row of short, sharp whistles.
    public static Clip Eagle() => Cry(.3f, 2400, 3100, 2500, .12f, 6);
    /// Over the water, quick and bright.
    public static Clip River() => Cry(.12f, 5200, 6100, 5400, .03f, 5);

    static Clip Cry(float length, float from, float over, float to, float harsh, int times)
    {
        var (clip, random) = (new Clip(times * (length + .12) + .2), new Hiss((uint)from));
        var rough = new LowPass(90);
        for (int i = 0; i < times; i++)
            clip.Mix(Note(length, .03f, 0, from * (1 - .02f * i), .2f, over, 1, to), i * (length + random.Between(.05f, .12f)), 1 - .07f * i);
        return Away(clip.Each(() => sample => sample * (1 + harsh * 12 * rough.Next(random.Next()))), 6000);
    }

    public static Clip Raven()
    {
        var clip = new Clip(2.6);
        for (uint i = 0; i < 3; i++)
            clip.Mix(Throat.Say(new(.42f, Throat.Line(0, 250, .08f, 310, .36f, 230), Throat.Line(0, 0, .04f, 1, .28f, .8f, .38f, 0), Throat.Line(0, .5f, .1f, .3f, .4f, .5f), .85f, 60 + i,
                new(820, 200, .7f), new(1350, 230, 1.2f), new(2500, 400, .6f), new(3600, 500, .3f))), i * .68, 1 - .12f * i);
        return Away(clip, 5000);
    }

    public static Clip Gull(uint seed)
    {
        var (clip, random) = (new Clip(3.4), new Hiss(seed));
        double at = 0;
        int calls = 1 + (int)seed % 2;
        for (int i = 0; i < 6 && at < 3; i++)
        {
            bool isLong = i < calls; // then it laughs
            clip.Mix(Throat.Gull(seed + (uint)i, (isLong ? .82f : 1.02f - i * .012f) * random.Between(.98f, 1.02f), isLong ? .75f : .34f), at, isLong ? .7f : 1 - i * .08f);
            at += isLong ? .85 : .40;
        }
        return new Room(1.6f, 3000, 1.8f).Apply(clip, .35f, .8).Single().Finish(-6, .5f);
    }
}
