namespace Roadmirth.MakeSounds;

/// Wind and rain.
static class Weather
{
    /// Noise through openings whose pitch and strength follow the gusts; leaves follow a moment later.
    public static Clip Wind()
    {
        Wander gusts = new(4, 14), flurries = new(9, 67), drifts = new(2, 9);
        PinkHiss pinkLeft = default, pinkRight = default;
        Biquad lowLeft = Biquad.Band(220, 1.1f), lowRight = lowLeft, highLeft = Biquad.Band(480, 2.2f), highRight = highLeft;
        Biquad leavesLeft = Biquad.Band(3200, .6f), leavesRight = Biquad.Band(3900, .6f);
        int count = 0;
        float blows = 0, rustles = 0;
        return Clip.Loop(24, 21, (ref Hiss random, double phase, out float left, out float right) =>
        {
            if (count++ % 64 == 0)
            {
                blows = Math.Clamp(.45f + .42f * gusts.At(phase) + .16f * flurries.At(phase), 0, 1);
                rustles = Math.Clamp(.4f + .5f * gusts.At(phase - .02) + .3f * flurries.At(phase * 3), 0, 1);
                lowLeft.SetBand(150 + 260 * blows, .9f);
                lowRight.SetBand(165 + 270 * blows, .9f);
                highLeft.SetBand(330 + 430 * blows, 3.5f);
                highRight.SetBand(360 + 460 * blows, 3.5f);
            }
            float whiteLeft = random.Next(), whiteRight = random.Next(), middle = random.Next() * .6f, pan = .2f * drifts.At(phase);
            float l = pinkLeft.Next(whiteLeft * .7f + middle), r = pinkRight.Next(whiteRight * .7f + middle), leaves = rustles * rustles * .035f;
            left = (lowLeft.Next(l) * (.25f + blows) + highLeft.Next(l) * blows * blows * .5f + leavesLeft.Next(whiteLeft) * leaves) * (1 - pan);
            right = (lowRight.Next(r) * (.25f + blows) + highRight.Next(r) * blows * blows * .5f + leavesRight.Next(whiteRight) * leaves) * (1 + pan);
        }).Finish(-6);
    }

    /// In the open: single drops near, thousands far. Each is a tick; one that falls into water also sings.
    public static Clip Rain(int dropsPerSecond, uint seed)
    {
        const int seconds = 20;
        var clip = new Clip(seconds, 2) { Loops = true };
        var random = new Hiss(seed);
        for (int i = 0; i < dropsPerSecond * seconds; i++) Drop(clip, ref random);
        return clip.Mix(FarRain(seconds, dropsPerSecond, seed), 0, 1).Each(() =>
        {
            LowPass soft = new(5200), softer = new(9000);
            var high = new HighPass(120);
            return sample => high.Next(softer.Next(soft.Next(sample)));
        }).Finish(-6);
    }

    static void Drop(Clip into, ref Hiss random)
    {
        int at = random.Index(into.Length);
        float near = MathF.Pow(random.Share(), 4), tick = .03f + .5f * near * near, pan = random.Between(-.8f, .8f);
        float falls = MathF.Exp(-1 / (random.Between(.00012f, .0006f) * Wave.Rate)), song = tick * .22f;
        bool sings = random.Share() < .035f;
        float hertz = 2400 * MathF.Exp(.55f * random.Scatter()), rises = hertz * random.Between(2, 9);
        float phase = 0, songFalls = MathF.Exp(-hertz / 60 / Wave.Rate);
        for (int i = 0; i < (sings ? 1400 : 130); i++)
        {
            float sound = random.Next() * tick;
            tick *= falls;
            if (sings)
            {
                phase += (hertz + rises * i / Wave.Rate) / Wave.Rate;
                sound += MathF.Sin(phase * MathF.Tau) * song * Math.Min(1, i / 20f);
                song *= songFalls;
            }
            int place = (at + i) % into.Length;
            into.Ears[0][place] += sound * MathF.Sqrt(1 - pan);
            into.Ears[1][place] += sound * MathF.Sqrt(1 + pan);
        }
    }

    static Clip FarRain(double seconds, float drops, uint seed)
    {
        var showers = new Wander(seed, 23);
        Biquad farLeft = Biquad.Band(2600, .35f), farRight = farLeft;
        LowPass softLeft = new(7000), softRight = new(7000);
        PinkHiss airLeft = default, airRight = default;
        return Clip.Loop(seconds, seed + 1, (ref Hiss random, double phase, out float left, out float right) =>
        {
            float loud = .10f * (1 + .12f * showers.At(phase)) * MathF.Sqrt(drops / 2500), middle = random.Next() * .5f;
            left = softLeft.Next(farLeft.Next(random.Next() + middle) + .7f * airLeft.Next(random.Next())) * loud;
            right = softRight.Next(farRight.Next(random.Next() + middle) + .7f * airRight.Next(random.Next())) * loud;
        });
    }

    /// On the cab's roof every drop beats a sheet that hums at its own pitches.
    public static Clip RainOnRoof(float dropsPerSecond, uint seed)
    {
        Roof left = new(1), right = new(1.013f);
        var showers = new Wander(seed, 31);
        return Clip.Loop(20, seed, (ref Hiss random, double phase, out float l, out float r) =>
        {
            if (random.Share() < dropsPerSecond / Wave.Rate * (1 + .25f * showers.At(phase)))
            {
                float strength = MathF.Pow(random.Share(), 3.5f) + .06f, pan = random.Share();
                left.Push += strength * (1 - pan);
                right.Push += strength * pan;
            }
            float white = random.Next();
            l = left.Next(white, random.Next());
            r = right.Next(white, random.Next());
        }).Finish(-6);
    }

    sealed class Roof(float tune)
    {
        static readonly float[] pitches = [142, 197, 263, 341, 428, 537, 671, 842, 1060, 1390, 1820, 2500];
        readonly Biquad[] sheet = [.. pitches.Select(hertz => Biquad.Ring(hertz * tune, 9 / hertz + .012f))];
        Biquad cab = Biquad.Low(4200, .5f), flows = Biquad.Band(900, .4f);

        public float Push;

        public float Next(float white, float own)
        {
            Push *= .975f;
            float blow = Push * (.5f + white), hums = 0;
            for (int i = 0; i < sheet.Length; i++) hums += sheet[i].Next(blow) / (1 + .03f * i);
            return cab.Next(hums * .1f + blow * .12f + flows.Next(own) * .05f);
        }
    }
}
