namespace Roadmirth.MakeSounds;

/// Machines as large as houses.
static class Industry
{
    /// Three long blades pass the tower, one after the other.
    public static Clip Turbines()
    {
        const double seconds = 18;
        Biquad left = Biquad.Band(420, .6f), right = Biquad.Band(460, .6f);
        var gusts = new Wander(15, 9);
        return Clip.Loop(seconds, 15, (ref Hiss random, double phase, out float l, out float r) =>
        {
            float Swish(double turns) => MathF.Pow(.5f + .5f * MathF.Sin((float)(turns % 1) * MathF.Tau), 1.5f);
            double t = phase * seconds;
            float near = Swish(t * 13 / seconds), far = Swish(t * 11 / seconds + .4), wind = 1 + .3f * gusts.At(phase), hum = .012f * MathF.Sin((float)(t * 61 % 1) * MathF.Tau);
            l = left.Next(random.Next()) * (.05f + .09f * near + .05f * far) * wind + hum;
            r = right.Next(random.Next()) * (.05f + .06f * near + .08f * far) * wind + hum;
        }).Finish(-8);
    }
}
