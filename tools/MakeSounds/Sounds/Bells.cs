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

    /// Three strokes from a tower. A church bell has its own chord: an octave below the stroke, the stroke, a minor third,
    /// a fifth and the octave above.
    public static Clip Church()
    {
        const float stroke = 330;
        (float Pitch, float Gain, float Rings)[] chord = [(.5f, .5f, 7), (1, 1, 5), (1.19f, .7f, 4), (1.5f, .35f, 3), (2, .9f, 2.6f), (2.52f, .3f, 1.6f), (3.01f, .25f, 1.2f), (4.1f, .2f, .8f)];
        var clip = new Clip(9.0);
        for (int i = 0; i < 3; i++)
            clip.Mix(Clip.Make(5, t => Math.Min(1, t * 900) * chord.Sum(part =>
                part.Gain * MathF.Exp(-6.9f * t / part.Rings) * (MathF.Sin(stroke * part.Pitch * t * MathF.Tau) + .6f * MathF.Sin(stroke * part.Pitch * 1.0017f * t * MathF.Tau)))), i * 2.1, 1 - .08f * i);
        return new Room(2.6f, 2400, 2.2f).Apply(clip.Each(() => new LowPass(2800).Next), .5f, 1).Finish(-4, 1.5f);
    }

    /// Cows graze: each wears a dull bell of folded sheet that speaks when the head moves.
    public static Clip Cows()
    {
        const double seconds = 20;
        var clip = new Clip(seconds, 2) { Loops = true };
        var random = new Hiss(33);
        for (uint cow = 0; cow < 6; cow++)
        {
            float low = random.Between(520, 1150), gain = random.Between(.15f, .7f), pan = random.Between(-.9f, .9f);
            for (double at = random.Between(0, 2); at < seconds; at += random.Between(.25f, 2.6f))
                clip.Mix(new Body(150 + cow, 7, low, low * 6, .35f, .08f, .5f).Struck(.6f, cow * 31 + (uint)random.Index(9), new Blow(0, random.Between(.4f, 1), .5f)).To(.3f),
                    at, gain * random.Between(.4f, 1), pan, wrap: true);
        }
        return new Room(1.1f, 3200, 1.6f).Apply(clip, .35f).Finish(-8);
    }
}
