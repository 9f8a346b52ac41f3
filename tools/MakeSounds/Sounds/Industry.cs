namespace Roadmirth.MakeSounds;

/// Large machines, heard from the road.
static class Industry
{
    /// Flames in tall pipes, steam, and pumps that never rest.
    public static Clip Refinery()
    {
        const double seconds = 20;
        Wander flames = new(11, 27), vents = new(12, 13);
        Biquad roarLeft = Biquad.Band(95, .7f), roarRight = Biquad.Band(110, .7f), steamLeft = Biquad.Band(3400, .6f), steamRight = Biquad.Band(3900, .6f);
        PinkHiss pinkLeft = default, pinkRight = default;
        var flicker = new LowPass(9);
        return new Room(1.8f, 2400, 2).Apply(Clip.Loop(seconds, 61, (ref Hiss random, double phase, out float left, out float right) =>
        {
            double t = phase * seconds;
            float burns = .8f + .25f * flames.At(phase) + 6 * flicker.Next(random.Next()), vent = Math.Max(0, vents.At(phase));
            float pumps = .05f * (MathF.Sin((float)(t * 49 % 1) * MathF.Tau) + .5f * MathF.Sin((float)(t * 98.5 % 1) * MathF.Tau + 1) + .2f * MathF.Sin((float)(t * 294 % 1) * MathF.Tau));
            left = roarLeft.Next(pinkLeft.Next(random.Next())) * burns + steamLeft.Next(random.Next()) * (.01f + .06f * vent * vent) + pumps;
            right = roarRight.Next(pinkRight.Next(random.Next())) * burns + steamRight.Next(random.Next()) * (.01f + .04f * vent * vent) + pumps * .8f;
        }), .3f).Finish(-8);
    }

    /// A generator behind a fence, and somebody who hammers.
    public static Clip BuildingSite()
    {
        const double seconds = 18;
        var clip = new Clip(seconds, 2) { Loops = true };
        var random = new Hiss(71);
        foreach (var (start, count, pan) in new[] { (1.2, 6, -.4f), (7.4, 4, .5f), (12.9, 8, -.1f) })
            for (int i = 0; i < count; i++)
            {
                var nail = new Body(160, 13, 380 + 14 * i, 5200, .09f, .03f, .35f).Struck(.3f, (uint)i, new Blow(0, random.Between(.7f, 1), .5f));
                clip.Mix(nail.To(.35f), start + i * .47 + random.Between(0, .03f), .8f, pan, wrap: true);
            }
        var box = Biquad.Low(620, .8f);
        var motor = Clip.Loop(seconds, 5, (ref Hiss noise, double phase, out float left, out float right) =>
        {
            double fires = phase * seconds * 25 % 1; // two cylinders at 1,500 turns
            float blow = MathF.Exp(-9 * (float)fires) * ((int)(phase * seconds * 25) % 2 == 0 ? 1 : .8f);
            left = box.Next((blow - .11f) * (.6f + .5f * noise.Next())) * .22f;
            right = left * .7f;
        });
        return new Room(.9f, 3000, 1.5f).Apply(clip.Mix(motor, 0, 1), .3f).Finish(-8);
    }

    /// Three long blades pass the tower, one after the other.
    public static Clip Turbines()
    {
        const double seconds = 18;
        Biquad left = Biquad.Band(420, .6f), right = Biquad.Band(460, .6f);
        var gusts = new Wander(15, 9);
        return Clip.Loop(seconds, 15, (ref Hiss random, double phase, out float l, out float r) =>
        {
            float Swish(double turns) => MathF.Pow(.5f + .5f * MathF.Sin((float)(turns % 1) * MathF.Tau), 2.5f);
            double t = phase * seconds;
            float near = Swish(t * 13 / seconds), far = Swish(t * 11 / seconds + .4), wind = 1 + .3f * gusts.At(phase), hum = .012f * MathF.Sin((float)(t * 61 % 1) * MathF.Tau);
            l = left.Next(random.Next()) * (.02f + .13f * near + .05f * far) * wind + hum;
            r = right.Next(random.Next()) * (.02f + .06f * near + .10f * far) * wind + hum;
        }).Finish(-8);
    }
}
