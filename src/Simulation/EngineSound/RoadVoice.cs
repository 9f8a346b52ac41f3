namespace Roadmirth.Simulation;

/// Tyres on the ground and the wind around the truck, computed as it rolls. Grounds blend into each other.
public sealed class RoadVoice : ILiveSound
{
    const int stride = 32;
    const float scrubs = .6f; // as loud as they roll at 18 m/s
    static readonly float slow = Wave.Step(.08f) * stride;
    Hiss random = new(9);
    PinkHiss pinkLeft, pinkRight;
    float speed, dirt, wet, strain, inside, volume;
    float tyres, spray, wind, rumble;
    LowPass patches = new(4), rough = new(14);
    Biquad belt = Biquad.Band(600, .6f), blocks = Biquad.Band(1000, 1), lugs = Biquad.Band(500, 5), low = Biquad.Band(52, .9f);
    Biquad sprayLeft = Biquad.Band(4200, .5f), sprayRight = Biquad.Band(4500, .5f), windLeft = Biquad.Band(160, .5f), windRight = Biquad.Band(170, .5f);
    Biquad cabLeft = Biquad.Low(420, .6f), cabRight = Biquad.Low(430, .6f);
    readonly Gravel gravel = new();

    /// m/s.
    public float Speed { get; set; }
    /// Shares of it, 0 to 1.
    public float Dirt { get; set; }
    public float Wet { get; set; }
    /// How hard its tyres hold it in a bend.
    public float Strain { get; set; }
    public float Inside { get; set; }
    public float Volume { get; set; } = 1;

    public void Fill(Span<float> left, Span<float> right)
    {
        for (int i = 0; i < left.Length; i++)
        {
            if (i % stride == 0) Prepare();
            Next(out left[i], out right[i]);
        }
    }

    void Prepare()
    {
        speed += slow * (Speed - speed);
        dirt += slow * (Dirt - dirt);
        wet += slow * (Wet - wet);
        strain += slow * (Strain - strain);
        inside += slow * (Inside - inside);
        volume += slow * (Volume - volume);
        float pace = speed / 25;
        tyres = .5f * (1 - .75f * dirt) * (MathF.Pow(pace, 1.5f) * (1 + .25f * patches.Next(random.Next() * 9)) + scrubs * strain);
        spray = wet * (1 - dirt) * MathF.Pow(pace, 1.8f) * .25f;
        wind = MathF.Pow(pace, 2.4f);
        rumble = MathF.Pow(pace, .8f) * (.35f + 1.6f * dirt);
        gravel.Crunch = dirt * MathF.Pow(pace, .9f);
        belt.SetBand(430 + 240 * pace, .7f);
        blocks.SetBand(880 + 130 * pace, 1.1f);
        lugs.SetBand(Math.Max(40, speed / .042f), 16);
        sprayLeft.SetBand(2200 + 1900 * pace, .6f);
        sprayRight.SetBand(2400 + 1900 * pace, .6f);
        windLeft.SetBand(70 + 190 * pace, .45f);
        windRight.SetBand(75 + 200 * pace, .45f);
    }

    void Next(out float left, out float right)
    {
        float white = random.Next(), other = random.Next(), pink = pinkLeft.Next(white), across = .65f * pink + .76f * pinkRight.Next(other);
        float bump = rough.Next(other) * 16; // no road is even
        float rolls = (belt.Next(pink) * 1.5f + blocks.Next(white) * .30f + lugs.Next(white) * .9f) * tyres + gravel.Next(white, other);
        float deep = low.Next(white + bump * .4f) * rumble * (1 + .5f * bump * dirt);
        float blowsLeft = windLeft.Next(pink) * wind, blowsRight = windRight.Next(across) * wind;
        left = rolls + sprayLeft.Next(white) * spray;
        right = rolls + sprayRight.Next(other) * spray;
        if (inside > .001f)
        {
            left = Wave.Between(left + deep * .5f + blowsLeft * .4f, (cabLeft.Next(left * .5f + blowsLeft * 1.2f) + blowsLeft * .12f + deep * .9f) * .8f, inside);
            right = Wave.Between(right + deep * .5f + blowsRight * .4f, (cabRight.Next(right * .5f + blowsRight * 1.2f) + blowsRight * .12f + deep * .9f) * .8f, inside);
        }
        else
        {
            left += deep * .5f + blowsLeft * .4f;
            right += deep * .5f + blowsRight * .4f;
        }
        left *= volume * .35f;
        right *= volume * .35f;
    }

    /// Stones under the tread, each with a pitch of its own, and grit between them.
    sealed class Gravel
    {
        static readonly float[] hertz = [390, 620, 930, 1350, 1900, 2700, 3900];
        readonly Biquad[] stones = [.. hertz.Select((pitch, i) => Biquad.Ring(pitch, .011f / (1 + .35f * i)))];
        Hiss random = new(21);
        Biquad grit = Biquad.Band(1900, .5f);
        LowPass crackles = new(120);
        float thrown;
        int which;

        public float Crunch { get; set; }

        public float Next(float white, float other)
        {
            if (Crunch < .001f) return 0;
            if (random.Share() < Crunch * .012f)
            {
                thrown = Math.Min(1.2f, thrown + MathF.Pow(random.Share(), 3));
                which = random.Index(stones.Length);
            }
            thrown *= .9f;
            float hits = 0;
            for (int i = 0; i < stones.Length; i++) hits += stones[i].Next(thrown * white * (i == which ? 1 : .12f));
            return (Wave.Soft(hits * .5f) + grit.Next(white) * Crunch * Math.Min(1.6f, MathF.Abs(crackles.Next(other) * 12))) * .45f * Math.Min(1, Crunch * 3);
        }
    }
}
