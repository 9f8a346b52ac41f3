namespace Roadmirth.MakeSounds;

/// What people do with their hands in a town.
static class Hands
{
    /// Two strokes of a hand pump: iron knocks, water falls into stone.
    public static Clip Pump()
    {
        var iron = new Body(31, 14, 240, 2600, .12f, .03f, .3f);
        var clip = new Clip(3.2f);
        for (int stroke = 0; stroke < 2; stroke++)
            clip.Mix(iron.Struck(.3f, (uint)(5 + stroke), new Blow(0, .6f, 3), new(.42f, .4f, 2)).To(.35f), stroke * 1.05, 1).Mix(Water.Splash(.12f, (uint)(61 + stroke)).To(.8f), stroke * 1.05 + .25, 1);
        return new Room(.5f, 4200).Apply(clip, .1f, .2).Finish(-6, .2f);
    }

    /// Bristles over pavement, there and back.
    public static Clip Broom()
    {
        var random = new Hiss(17);
        Biquad bristles = Biquad.Band(3600, .7f), ground = Biquad.Band(900, .8f);
        var clip = Clip.Make(.75f, t =>
        {
            float strong = MathF.Pow(MathF.Sin(MathF.PI * Math.Clamp(t / .55f, 0, 1)), 1.4f), noise = random.Next();
            return (bristles.Next(noise) + .5f * ground.Next(noise)) * strong;
        });
        return new Room(.5f, 4000).Apply(clip, .08f, .2).Finish(-10, .1f);
    }

    /// A cup is put down on its saucer.
    public static Clip Cup()
    {
        var china = new Body(23, 9, 2100, 9000, .10f, .03f, .1f);
        return new Room(.4f, 5000).Apply(new Clip(.6f).Mix(china.Struck(.2f, 4, new Blow(0, 1, .3f), new(.045f, .4f, .3f)).To(.7f), 0, 1), .08f, .2).Finish(-9, .1f);
    }
}
