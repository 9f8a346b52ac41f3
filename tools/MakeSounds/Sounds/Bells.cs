namespace Roadmirth.MakeSounds;

/// Everything that is cast and struck.
static class Bells
{
    /// At a level crossing: a hammer on a small bowl, a hundred times a minute.
    public static Clip Crossing()
    {
        const double gap = .6;
        var clip = new Clip(4 * gap, 1) { Loops = true };
        for (int i = 0; i < 4; i++)
        {
            var bowl = new Body(140, 9, 930, 6400, 1.1f, .25f, .45f);
            clip.Mix(bowl.Struck(1.8f, (uint)i + 3, new Blow(0, 1, .25f)).To(1), i * gap, i % 2 == 0 ? 1 : .9f, wrap: true);
        }
        return clip.Finish(-6);
    }

    public static Clip Church() => Strokes(330, 3, 2.1, 2800);
    /// On a pole by the quay, for whoever comes in.
    public static Clip Quay() => Strokes(790, 4, .75, 6000);

    /// A bell has its own chord: an octave below the stroke, the stroke, a minor third, a fifth and the octave above.
    static Clip Strokes(float stroke, int count, double gap, float treble)
    {
        (float Pitch, float Gain, float Rings)[] chord = [(.5f, .5f, 7), (1, 1, 5), (1.19f, .7f, 4), (1.5f, .35f, 3), (2, .9f, 2.6f), (2.52f, .3f, 1.6f), (3.01f, .25f, 1.2f), (4.1f, .2f, .8f)];
        var clip = new Clip(9.0);
        for (int i = 0; i < count; i++)
            clip.Mix(Clip.Make(5, t => Math.Min(1, t * 900) * chord.Sum(part =>
                part.Gain * MathF.Exp(-6.9f * t / part.Rings) * (MathF.Sin(stroke * part.Pitch * t * MathF.Tau) + .6f * MathF.Sin(stroke * part.Pitch * 1.0017f * t * MathF.Tau)))), i * gap, 1 - .08f * i);
        return new Room(2.6f, 2400, 2.2f).Apply(clip.Each(() => new LowPass(treble).Next), .5f, 1).Single().Finish(-4, 1.5f);
    }

    /// A cow grazes: her dull bell of folded sheet speaks when the head moves.
    public static Clip Cow(uint seed)
    {
        var (clip, random) = (new Clip(2.4), new Hiss(seed));
        float low = random.Between(520, 1150);
        double at = 0;
        for (int i = 2 + random.Index(5); i > 0; i--, at += random.Between(.16f, .5f))
            clip.Mix(new Body(150 + seed, 7, low, low * 6, .35f, .08f, .5f).Struck(.6f, (uint)i, new Blow(0, random.Between(.4f, 1), .5f)).To(1), at, random.Between(.4f, 1));
        return new Room(1.1f, 3200, 1.6f).Apply(clip, .35f).Single().Finish(-6, .3f);
    }
}
