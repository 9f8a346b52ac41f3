namespace Roadmirth.MakeSounds;

/// What is heard at tolls and checks, and what becomes of signs.
static class Posts
{
    /// A thin plate is hit, and its pieces rattle along the road until they lie.
    public static Clip SignBursts()
    {
        var random = new Hiss(71);
        var clip = new Clip(1.9f)
            .Mix(new Body(72, 26, 240, 6800, .22f, .05f, .2f).Struck(1, 4, new(.002f, 1.5f, .8f), new(.02f, .7f, .5f)).To(.8f), 0, 1)
            .Mix(new Body(73, 10, 90, 900, .10f, .03f, .5f).Struck(.5f, 5, new Blow(0, 1, 3)).To(.5f), 0, 1);
        for (int piece = 0; piece < 4; piece++)
        {
            // each bounce is lower and comes sooner than the one before
            var plate = new Body((uint)(80 + piece), 14, 700 + 260 * piece, 7600, .07f, .02f, .15f);
            float at = .32f + .14f * piece, wait = random.Between(.16f, .26f), strong = random.Between(.3f, .5f);
            for (; strong > .03f && at < 1.7f; at += wait, wait *= .68f, strong *= .66f)
                clip.Mix(plate.Struck(.2f, (uint)(at * 1000), new Blow(0, 1, .4f)).To(strong), at, 1);
        }
        return new Room(.5f, 5000).Apply(clip, .08f, .2).Finish(-2, .3f);
    }

    /// The motor of a boom: it pulls, runs, and sets the arm down softly.
    public static Clip Boom()
    {
        const float runs = 1.35f;
        var random = new Hiss(91);
        Biquad box = Biquad.Band(330, 1.6f), belt = Biquad.Band(1900, .8f);
        float turn = 0;
        var motor = Clip.Make(1.8f, t =>
        {
            float speed = t < runs ? MathF.Pow(MathF.Sin(MathF.PI * t / runs), .5f) : 0;
            turn = (turn + (60 + 105 * speed) / Wave.Rate) % 1;
            float whine = MathF.Tanh(2 * MathF.Sin(turn * MathF.Tau)) * .3f + MathF.Sin(turn * 6 * MathF.Tau) * .06f;
            return (box.Next(whine) + whine * .2f + belt.Next(random.Next()) * .06f) * speed;
        });
        var stop = new Body(92, 12, 110, 1900, .08f, .02f, .5f).Struck(.4f, 6, new(0, 1, 2), new(.06f, .3f, 2)).To(.3f);
        return new Room(.4f, 3200).Apply(motor.Mix(stop, runs - .03, 1), .08f, .2).Finish(-6, .1f);
    }

    /// Rubber on paper, paper on wood.
    public static Clip Stamp()
    {
        var desk = new Body(95, 16, 95, 1300, .07f, .02f, .7f);
        var clip = new Clip(.8f).Mix(desk.Struck(.3f, 2, new Blow(0, .5f, 3)).To(.35f), 0, 1).Mix(desk.Struck(.4f, 3, new(0, 1.4f, 4), new(.012f, .5f, 2)).To(.9f), .27, 1);
        return new Room(.3f, 3000, .6f).Apply(clip, .10f, .1).Finish(-4, .1f);
    }

    /// A card is read: two clean notes.
    public static Clip Card()
    {
        float turn = 0;
        return Clip.Make(.42f, t =>
        {
            float hertz = t < .16f ? 1397 : 1760, own = t < .16f ? t : t - .16f; // F and A, as the interface sounds
            turn = (turn + hertz / Wave.Rate) % 1;
            return (MathF.Sin(turn * MathF.Tau) + .15f * MathF.Sin(3 * turn * MathF.Tau)) * Math.Min(1, own * 300) * Ease.Smooth(t < .16f ? .14f : .24f, t < .16f ? .09f : .1f, own);
        }).Finish(-10, .02f);
    }
}
