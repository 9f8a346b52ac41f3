namespace Roadmirth.Simulation;

/// An engine that can be heard. It knows no vehicle: whoever has one tells it in every frame how that runs.
public sealed class EngineSound(EngineTone tone, bool isInside) : Component
{
    const float toHertz = 95, singsUpTo = 1400;
    readonly EngineVoice voice = new(tone) { Inside = isInside ? 1 : 0 };
    SoundSource? source { get => field.IfAlive; set; }
    bool wasPushing;

    public bool IsInside => isInside;
    public float Rpm { get; set; }
    /// It never sounds faster than that.
    public float RpmLimit { get; set; } = 7000;
    /// m/s, negative backwards; and the km/h at which its gears sing highest.
    public float Speed { get; set; }
    public float TopSpeed { get; set; } = 150;
    /// 0 to 1.
    public float Load { get; set; }
    public bool GasPressed { get; set; }
    public bool Reversing { get; set; }
    public bool Shifting { get; set; }
    /// The starter turns it.
    public bool Cranking { get; set; }
    /// Fuel goes in. Without it the engine only rolls on.
    public bool Burning { get; set; } = true;
    /// Of the engine brake, 0 to 1.
    public float Braking { get; set; }

    /// How far the windows of the cab are open, 0 to 1: the pipe is heard through them.
    public float Openness { get; set { field = value; if (isInside) voice.Inside = 1 - .4f * value; } }

    public float PitchMultiplier { get; set; } = 1;
    public float MasterVolume { get; set => field = Math.Clamp(value, 0, 1); } = 1;
    public float TurboVolume { get; set { field = value; voice.TurboVolume = value; } } = 1;
    public string Group { get; set; } = SoundGroup.Vehicle;
    public int Priority { get; set; } = 16;

    protected override void OnEnabled()
    {
        source ??= Thing.Add(new SoundSource { Live = voice, Near = 14, Far = 300, Spatial = isInside ? 0 : 1 });
        (source!.Group, source.Priority) = (Group, Priority);
        source.Play();
    }

    protected override void OnDisabled() => source?.Stop();

    protected override void OnLateUpdate()
    {
        source?.Volume = MasterVolume;
        bool isPushing = GasPressed && !Shifting;
        if (wasPushing && !isPushing) voice.Lift();
        wasPushing = isPushing;
        voice.Rpm = Math.Clamp(Rpm, 0, RpmLimit) * PitchMultiplier;
        voice.Load = Shifting ? 0 : Load;
        voice.Braking = Braking;
        voice.Cranks = Cranking;
        voice.Burns = Burning && Rpm > 0 && !Cranking && Braking < .1f;
        float pace = Math.Min(1, Math.Abs(Speed) * 3.6f / Math.Max(1, TopSpeed));
        voice.Gears = Reversing ? (Math.Abs(Speed) * toHertz, .05f * Math.Min(1, pace * 20)) : (pace * singsUpTo, pace * (.004f + .010f * voice.Load));
    }
}

/// The two places from which a truck's engine is heard, as one object: first outside, then inside. One of them is active.
public static class EngineSounds
{
    public static Thing Build(string name, EngineTone tone, float pitch = 1, float topSpeed = 150)
    {
        var both = new Thing(name);
        foreach (bool isInside in (ReadOnlySpan<bool>)[false, true])
            both.Add(new Thing(isInside ? "Inside" : "Outside", new EngineSound(tone, isInside) { PitchMultiplier = pitch, TopSpeed = topSpeed }) { Active = !isInside });
        return both;
    }
}
