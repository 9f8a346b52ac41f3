namespace Roadmirth.MakeSounds;

/// A resonance of the throat: its pitch over time, its width in hertz, its strength.
readonly record struct Formant(Func<float, float> Hertz, float Width, float Gain)
{
    public Formant(float hertz, float width, float gain) : this(_ => hertz, width, gain) { }
}

/// How something speaks.
sealed record Speech(float Seconds, Func<float, float> Pitch, Func<float, float> Level, Func<float, float> Breath, float Roughness, uint Seed,
    params Formant[] Formants);

/// Voices of animals and people: folds that open and close, breath, and a throat with resonances.
static class Throat
{
    const float open = .62f; // of each swing of the folds

    /// Soft steps through pairs of time and value.
    public static Func<float, float> Line(params float[] points) => t =>
    {
        for (int i = 2; i < points.Length; i += 2)
            if (t < points[i]) return Wave.Between(points[i - 1], points[i + 1], Ease.Smooth(points[i - 2], points[i], t));
        return points[^1];
    };

    public static Clip Say(Speech speech)
    {
        var random = new Hiss(speech.Seed);
        var resonances = speech.Formants.Select(formant => Biquad.Band(formant.Hertz(0), 5)).ToArray();
        var (unrest, chest, air) = (new LowPass(60), new LowPass(900), Biquad.Band(2600, .4f));
        float phase = 0, strength = 1, tune = 1;
        int count = 0;
        bool isOdd = false;
        return Clip.Make(speech.Seconds, t =>
        {
            if (count++ % 32 == 0)
                for (int i = 0; i < resonances.Length; i++)
                    resonances[i].SetBand(speech.Formants[i].Hertz(t), speech.Formants[i].Hertz(t) / speech.Formants[i].Width);
            float step = speech.Pitch(t) * tune * (1 + .28f * unrest.Next(random.Next()) * speech.Roughness) / Wave.Rate;
            phase += step;
            if (phase >= 1)
            {
                phase -= 1;
                isOdd = !isOdd;
                strength = 1 + speech.Roughness * (.35f * random.Scatter() + (isOdd ? .25f : -.25f));
                tune = 1 + .02f * speech.Roughness * random.Scatter();
            }
            float breath = speech.Breath(t), wind = air.Next(random.Next()) * breath * (.5f + (phase < open ? phase / open : 0) * 1.1f);
            float source = Flow(phase, step) * strength * (1 - .6f * breath) + wind, heard = chest.Next(source) * .35f;
            for (int i = 0; i < resonances.Length; i++) heard += resonances[i].Next(source) * speech.Formants[i].Gain * (i % 2 == 0 ? 1 : -1);
            return heard * speech.Level(t);
        });
    }

    /// It swells slowly and stops at once. That jump, rounded over two samples, makes the overtones.
    static float Flow(float phase, float step)
    {
        float share = phase / open, flow = share < 1 ? 2 * share - 3 * share * share : 0, after = (phase - open) / step;
        if (after is > -1 and < 0) return flow + .5f * (after + 1) * (after + 1);
        return after is >= 0 and < 1 ? flow - .5f * (1 - after) * (1 - after) : flow;
    }

    /// As measured on a real bark: 370–490–430 Hz, resonances at .93, 1.45, 2.43 and 3.5 kHz, .18 s long.
    /// A larger dog has a lower voice.
    public static Clip Dog(uint seed, float voice = 1)
    {
        var random = new Hiss(seed);
        float tune = random.Between(.94f, 1.06f) * voice, length = random.Between(.17f, .21f), throat = MathF.Sqrt(voice);
        return Say(new(.32f,
            Line(0, 330 * tune, .05f, 455 * tune, .09f, 490 * tune, length, 400 * tune, .3f, 260 * tune),
            Line(0, 0, .022f, .28f, .07f, 1, .10f, .95f, length - .02f, .5f, length + .04f, .05f, .3f, 0),
            Line(0, .85f, .05f, .3f, .12f, .16f, length, .4f, .25f, 1), .55f, seed,
            new(470 * throat, 160, .6f), new(Line(0, 620 * throat, .07f, 950 * throat, length, 600 * throat), 170, 1.15f),
            new(1450 * throat, 200, .95f), new(2430 * throat, 240, .45f), new(3500 * throat, 350, .22f), new(4150 * throat, 350, .15f)));
    }

    /// As measured on a real cat: 430–593–550 Hz, rough at first; the mouth opens, then closes.
    public static Clip Cat(uint seed, float voice = 1)
    {
        var random = new Hiss(seed);
        float tune = random.Between(.94f, 1.06f) * voice, length = random.Between(.62f, .78f), middle = length * .5f;
        return Say(new(length + .1f,
            Line(0, 430 * tune, .14f, 575 * tune, middle, 600 * tune, length, 535 * tune),
            Line(0, 0, .07f, .25f, .17f, .7f, middle, 1, length * .8f, .5f, length, 0),
            Line(0, .5f, .14f, .15f, middle, .06f, length, .25f), .09f, seed,
            new(590 * tune, 220, .18f), new(Line(0, 650, .16f, 1100, middle, 1180, length, 800), 240, 1),
            new(Line(0, 1500, .16f, 2300, middle, 2360, length, 1500), 240, 1.9f), new(3450, 320, 1.1f), new(4150, 320, .9f)));
    }

    public static Clip Gull(uint seed, float tune, float length) => Say(new(length + .08f,
        Line(0, 720 * tune, .05f, 1080 * tune, length * .35f, 1240 * tune, length, 800 * tune),
        Line(0, 0, .025f, .8f, length * .4f, 1, length * .8f, .5f, length, 0),
        Line(0, .3f, .06f, .08f, length, .3f), .32f, seed,
        new(1250 * tune, 400, .5f), new(2450, 450, 1.1f), new(3500, 550, .9f), new(5300, 900, .5f)));

    /// First the air goes in, through a mouth that opens wide; then it comes out with a voice that sinks and gives up.
    public static Clip Yawn()
    {
        var goesIn = Say(new(1.3f, _ => 120, Line(0, 0, .5f, .5f, 1.05f, .8f, 1.25f, 0), _ => 1, 0, 5,
            new(Line(0, 420, 1.2f, 860), 260, 1), new(Line(0, 1900, 1.2f, 1300), 320, .8f), new(3100, 500, .5f)));
        var comesOut = Say(new(2.2f,
            Line(0, 172, .28f, 214, .8f, 188, 1.5f, 128, 2.1f, 92),
            Line(0, 0, .16f, .75f, .45f, 1, 1.1f, .62f, 1.7f, .22f, 2.1f, 0),
            Line(0, .55f, .35f, .22f, 1.1f, .35f, 2, .92f), .10f, 6,
            new(Line(0, 760, .5f, 800, 1.2f, 560, 2, 380), 95, 1.1f), new(Line(0, 1250, .6f, 1180, 1.3f, 900, 2, 760), 120, .8f),
            new(2550, 200, .3f), new(3450, 280, .14f)));
        return new Clip(3.4).Mix(goesIn, 0, .35f / Measure.Peak(goesIn)).Mix(comesOut, 1.15, 1 / Measure.Peak(comesOut));
    }

    /// 25 soft thuds a second, breathing out and in.
    public static Clip Purr(uint seed)
    {
        var soft = new LowPass(420);
        Biquad chest = Biquad.Band(150, 2.2f), belly = Biquad.Band(330, 2), nose = Biquad.Band(1300, .8f);
        float beat = 0, push = 0, strength = 1;
        return Clip.Loop(5.6, seed, (ref Hiss random, double phase, out float left, out float right) =>
        {
            double breath = phase * 2 % 1;
            bool goesOut = breath < .54;
            float air = MathF.Pow(MathF.Sin(MathF.PI * (float)(goesOut ? breath / .54 : (breath - .54) / .46)), .55f);
            if (phase == 0) beat = 0;
            beat += (goesOut ? 26.5f : 23.5f) / Wave.Rate;
            if (beat >= 1) (beat, push, strength) = (beat - 1, 1, random.Between(.75f, 1.2f));
            push *= .99972f;
            float white = random.Next(), thud = soft.Next(white * .7f + .5f) * push * push * strength * air * (goesOut ? 1 : .7f);
            left = right = chest.Next(thud) * 1.6f + belly.Next(thud) + nose.Next(white) * air * (.010f + .03f * push);
        });
    }
}
