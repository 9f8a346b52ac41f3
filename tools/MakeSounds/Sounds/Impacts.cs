namespace Roadmirth.MakeSounds;

/// What is hit, dropped, shut and coupled.
static class Impacts
{
    public static Clip Crash()
    {
        var random = new Hiss(31);
        var blows = new List<Blow> { new(.004f, 1.6f, 3) };
        for (int i = 0; i < 34; i++)
        {
            float at = .02f + .75f * MathF.Pow(random.Share(), 2.2f);
            blows.Add(new(at, (1 - at) * MathF.Pow(random.Share(), 1.5f) * .9f, random.Between(.5f, 3)));
        }
        for (int i = 0; i < 7; i++) blows.Add(new(.7f + i * .09f * random.Between(.6f, 1.5f), .10f * random.Share(), .5f));

        var clip = new Clip(2.4f)
            .Mix(new Body(3, 46, 110, 4600, .32f, .10f).Struck(2.4f, 4, [.. blows]).To(.75f), 0, 1)
            .Mix(new Body(8, 9, 42, 190, .22f, .12f).Struck(2.4f, 6, new(.003f, 2.2f, 6), new(.09f, 1, 8), new(.21f, .6f, 8)).To(.5f), 0, 1)
            .Mix(Folding().To(.9f), 0, 1);
        for (int i = 0; i < 26; i++)
            clip.Mix(Glass(random.Between(2600, 8800), (uint)i + 3), .05 + .9 * Math.Pow(random.Share(), 1.4), .03f * random.Share());
        clip.Each(() => sample => Wave.Soft(sample * 1.8f)).Each(() => new LowPass(5000).Next);
        return new Room(.8f, 2600).Apply(clip, .16f, .4).Finish(-1.5f, .5f);
    }

    /// Sheet metal gives way, and once more when the tail comes down.
    static Clip Folding()
    {
        var random = new Hiss(57);
        var crunch = Biquad.Band(1300, .45f);
        var jerks = new LowPass(55);
        int count = 0;
        return Clip.Make(2.4f, t =>
        {
            float strength = (MathF.Exp(-t * 4.2f) + .35f * MathF.Exp(-MathF.Abs(t - .62f) * 9)) * Math.Min(1, t * 400);
            if (count++ % 32 == 0) crunch.SetBand(330 + 700 * MathF.Exp(-t * 4), .5f);
            return crunch.Next(random.Next()) * strength * Math.Min(2, MathF.Abs(jerks.Next(random.Next()) * 26));
        });
    }

    static Clip Glass(float hertz, uint seed) => new Body(seed, 4, hertz, hertz * 2.1f, .12f, .05f, .2f).Struck(.2f, seed, new Blow(0, 1, .15f));

    /// Metal dragged along concrete: it catches and slips. A moment of it, soft at both ends, so that many in a row are
    /// one long scrape.
    public static Clip Scrape()
    {
        const float seconds = .34f;
        var body = new Body(14, 22, 260, 6400, .05f, .018f, .25f);
        var random = new Hiss(17);
        var jerks = new LowPass(90);
        Biquad grit = Biquad.Band(3600, .5f), low = Biquad.Band(95, 1);
        float grip = 0;
        return Clip.Make(seconds, t =>
        {
            grip += 250 * (1 + .6f * random.Next()) / Wave.Rate;
            if (grip >= 1) grip -= 1 + .7f * random.Share();
            float white = random.Next(), jerk = Math.Min(2.2f, MathF.Abs(jerks.Next(random.Next()) * 20));
            float push = white * (.25f + jerk) * (.35f + Math.Max(0, grip) * .9f);
            return (body.Next(push) * .1f + grit.Next(white) * jerk * .35f + low.Next(push) * .8f) * MathF.Sin(MathF.PI * t / seconds);
        }).Finish(-3, .02f, .01f);
    }

    public static Clip DoorOpens()
    {
        var pull = new Body(9, 10, 120, 900, .06f, .02f, .6f).Struck(.5f, 8, new(.06f, .5f, 5), new(.10f, .25f, 4)).To(.4f);
        return InCab(new Clip(.8).Mix(Latch().To(.6f), .012, 1).Mix(pull, 0, 1));
    }

    public static Clip DoorShuts()
    {
        var panel = new Body(5, 20, 62, 1500, .14f, .03f, .6f).Struck(.8f, 5, new(.02f, 1.2f, 5), new(.034f, .6f, 4)).To(.9f);
        return InCab(new Clip(.8).Mix(panel, 0, 1).Mix(Latch().To(.28f), .012, 1));
    }

    static Clip Latch() => new Body(2, 12, 700, 5200, .03f, .012f, .1f).Struck(.3f, 3, new(0, .5f, .4f), new(.028f, 1, .5f), new(.041f, .5f, .3f));
    static Clip InCab(Clip dry) => new Room(.35f, 2600, .5f).Apply(dry, .10f, .1).Finish(-3, .1f);

    /// The kingpin slides up the plate and the jaws snap.
    public static Clip Coupling()
    {
        var random = new Hiss(5);
        var blows = new List<Blow> { new(.47f, 1.5f, 3), new(.495f, .9f, 1.5f), new(.56f, .35f, 1), new(.71f, .14f, 1) };
        for (float t = 0; t < .42f; t += random.Between(.008f, .03f)) blows.Add(new(t, .10f * random.Share() * (.5f + t), 1.5f));
        var iron = new Body(21, 34, 130, 5200, .42f, .10f, .30f).Struck(1.6f, 7, [.. blows]).To(.7f);
        var frame = new Body(22, 8, 48, 180, .25f, .12f).Struck(1.6f, 9, new Blow(.47f, 1, 7)).To(.6f);
        return new Room(.7f, 2400).Apply(new Clip(1.6).Mix(iron, 0, 1).Mix(frame, 0, 1), .16f, .4).Finish(-2, .3f);
    }

    public static Clip CargoDrop()
    {
        var wood = new Body(41, 22, 70, 1500, .16f, .03f, .7f).Struck(.9f, 2, new(.003f, 1.3f, 4), new(.085f, .7f, 3), new(.15f, .25f, 3));
        return new Room(.5f, 2400).Apply(wood, .14f, .3).Finish(-2, .2f);
    }

    /// Three pulls at a ratchet, and the last blow.
    public static Clip Repair()
    {
        var clip = new Clip(1.7);
        for (int pull = 0; pull < 3; pull++)
            for (int i = 0; i < 7; i++)
            {
                var tooth = new Body(60, 9, 1500, 7000, .02f, .01f, .1f).Struck(.08f, (uint)(i + pull * 9), new Blow(0, .6f + .05f * i, .3f));
                clip.Mix(tooth.To(.35f), pull * .42 + i * .033, 1);
            }
        clip.Mix(new Body(61, 14, 900, 6500, .35f, .12f, .3f).Struck(.5f, 4, new Blow(0, 1, .6f)).To(.6f), 1.3, 1);
        return new Room(.6f, 4000).Apply(clip, .15f, .3).Finish(-3, .2f);
    }
}
