namespace Roadmirth.Simulation;

/// A truck's diesel, computed as it runs: each cylinder sends its own pressure through the pipe and strikes the block.
/// Nothing loops, so nothing repeats. The game's thread sets the inputs at any time; the voice glides to them.
public sealed class EngineVoice : ILiveSound
{
    const int stride = 32; // samples between two looks at what changes slowly
    static readonly float quick = Wave.Step(.012f), slow = Wave.Step(.05f);

    readonly int cylinders;
    readonly Exhaust exhaust;
    readonly EngineBlock block;
    readonly EngineAir air;
    readonly Turbo turbo;
    readonly Starter starter = new();
    readonly EngineGears gears = new();
    readonly EngineOutside outside = new();
    readonly EngineInside inside = new();
    Hiss random;
    LowPass hunting = new(3);
    HighPass swingsLeft = new(18), swingsRight = new(18);
    Running now;
    double phase; // one cycle: two turns
    int next;
    float within, volume, hunts;
    bool isAsleep;

    public EngineVoice(EngineTone tone)
    {
        cylinders = tone.Cylinders;
        random = new((uint)tone.Seed);
        block = new(tone, ref random);
        exhaust = new(tone, ref random);
        (air, turbo) = (new(tone), new(tone));
    }

    public float Rpm { get; set; }
    /// 0 to 1.
    public float Load { get; set; }
    /// Of the engine brake, 0 to 1.
    public float Braking { get; set; }
    /// Fuel burns in it.
    public bool Burns { get; set; }
    /// The starter turns it.
    public bool Cranks { get; set; }
    /// 0 outside, 1 in the cab.
    public float Inside { get; set; }
    public float Volume { get; set; } = 1;
    public float TurboVolume { set => turbo.Volume = value; }

    /// What the gearbox sings: hertz, and how loudly.
    public (float Hertz, float Loudness) Gears { set => (gears.Hertz, gears.Loudness) = value; }

    /// The throttle is left or the gear changes: the turbo's pressure has to go.
    public void Lift() => turbo.Lift();

    public void Fill(Span<float> left, Span<float> right)
    {
        // Filters would crawl through ever smaller numbers, which is slow.
        if (isAsleep && Rpm == 0 && !Cranks)
        {
            left.Clear();
            right.Clear();
            return;
        }
        for (int start = 0; start < left.Length; start += stride)
        {
            Prepare();
            for (int i = start, end = Math.Min(left.Length, start + stride); i < end; i++) Next(out left[i], out right[i]);
        }
        isAsleep = Rpm == 0 && !left.ContainsAnyExceptInRange(-1e-6f, 1e-6f);
    }

    void Prepare()
    {
        hunts = hunting.Next(random.Next() * 30) * now.Burning * Math.Clamp(2 - now.Rpm / 500, 0, 1); // the governor, at idle
        exhaust.Prepare(now);
        block.Prepare(now);
        air.Prepare(now);
        turbo.Prepare(now, ref random, stride);
        starter.Prepare(now);
    }

    void Next(out float left, out float right)
    {
        now.Rpm += quick * (Rpm - now.Rpm);
        now.Load += slow * (Load - now.Load);
        now.Braking += slow * (Braking - now.Braking);
        now.Burning += quick * ((Burns ? 1 : 0) - now.Burning);
        now.Cranking += quick * ((Cranks ? 1 : 0) - now.Cranking);
        within += slow * (Inside - within);
        volume += slow * (Volume - volume);

        float ripple = Turn(), white = random.Next();
        float strikes = block.Next(white);
        float blown = exhaust.Next((float)phase, white);
        float breath = air.Next(white, exhaust.Flowing, block.Struck) + starter.Next(now.Cranking, ripple, white) + gears.Next(), whistle = turbo.Next(white);

        left = right = 0;
        if (within < .999f)
        {
            outside.Next(blown, strikes, breath, whistle, out left, out right);
            left *= 1 - within;
            right *= 1 - within;
        }
        if (within > .001f)
        {
            inside.Next(blown, strikes, breath, whistle, out var cabLeft, out var cabRight);
            left += cabLeft * within;
            right += cabRight * within;
        }
        left = Wave.Soft(swingsLeft.Next(left) * volume * .26f);
        right = Wave.Soft(swingsRight.Next(right) * volume * .26f);
    }

    /// The crankshaft goes on. Compression slows it before each ignition, strongly while the starter turns it.
    float Turn()
    {
        float ripple = (.16f * now.Cranking * (1 - now.Burning) + .012f / (.3f + now.Pace)) * MathF.Sin((float)phase * cylinders * MathF.Tau);
        phase += Math.Max(0, now.Rpm * (1 + ripple) + hunts) / (120d * Wave.Rate);
        if (phase >= 1) phase -= 1;
        float due = next / (float)cylinders;
        if (phase < due || phase >= due + .5f) return ripple;
        block.Ignite(next, now, ref random);
        exhaust.Ignite(next, now, ref random);
        next = (next + 1) % cylinders;
        return ripple;
    }
}
