namespace Roadmirth.Simulation;

/// Everything that a truck lets be heard, from what its physics say:
/// `truck.Add(new TruckSound { Vehicle = controller, Tone = EngineTone.Of(id) });`
public sealed class TruckSound : Component
{
    static readonly string[] brief = ["sounds/air-brake", "sounds/gear-change", "sounds/indicator", "sounds/beeper"];
    const float mostMuffled = .55f, closedWindows = -12; // decibels
    const float eases = 1.8f; // m/s²: so hard a truck is pushed aside that takes a bend by itself; who steers round it hears his tyres
    readonly RoadVoice road = new();
    readonly AirSystem air = new();
    EngineSound outside = null!, inside = null!;
    HornVoice horn = null!;
    SoundSource roadSource = null!, effects = null!, gearbox = null!;
    bool wasLit;

    public required VehicleController Vehicle { get => field; init; }
    public EngineTone Tone { get; init; } = new();
    /// The player's own volume for his truck.
    public float Volume { get; set => field = Math.Clamp(value, 0, 1); } = 1;
    /// What the cab takes from the world around it, in decibels: 0 with open windows.
    public float InteriorAttenuation { get; set; } = closedWindows;

    /// How far the windows are open, 0 to 1, for whoever sits inside.
    public float Openness => 1 - Math.Clamp(InteriorAttenuation / closedWindows, 0, 1);

    /// Other trumpets than it was built with, if any.
    public HornTone? HornTone
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            if (horn == null) return;
            Horn.Stop();
            Horn.Live = horn = NewHorn();
        }
    }

    HornVoice NewHorn() => HornTone is { } other ? new(other) : new(Tone);

    /// The engine as it is built in. Hide it to put another in its place.
    public Thing EngineRunning { get; private set; } = null!;
    /// A clip takes the place of its trumpets.
    public SoundSource Horn { get; private set; } = null!;
    public SoundSource ReverseBeeper { get; private set; } = null!;
    public SoundSource AirBrake { get; private set; } = null!;

    protected override void OnCreated()
    {
        EngineRunning = Thing.Add(EngineSounds.Build("Engine sound", Tone));
        (outside, inside) = (EngineRunning.Child("Outside")!.Get<EngineSound>()!, EngineRunning.Child("Inside")!.Get<EngineSound>()!);
        horn = NewHorn();
        roadSource = Source("Road sound", new() { Live = road, Near = 10 });
        Horn = Source("Horn", new() { Live = horn, Near = 20, Far = 600, Loops = true, Priority = 8 });
        ReverseBeeper = Source("Reverse beeper", new() { Clip = SoundClip.Get("sounds/beeper"), Loops = true });
        AirBrake = Source("Air brake", new());
        (effects, gearbox) = (Source("Small sounds", new()), Source("Gearbox", new()));
        if (Game.Sound.HasDevice) foreach (var name in brief) SoundClip.Get(name).Prepare(Game.Assets.Background);
        if (Vehicle.Powertrain is { } drive) drive.Transmission.GearChanged.Listen(this, _ => gearbox.PlayOnce(SoundClip.Get("sounds/gear-change"), .3f));
    }

    SoundSource Source(string name, SoundSource source)
    {
        (source.Group, source.Spatial) = (SoundGroup.Vehicle, 1);
        Thing.Add(new Thing(name, source));
        return source;
    }

    protected override void OnLateUpdate()
    {
        bool isInside = Vehicle.HasCameraInside.Now;
        Game.Sound.Group(SoundGroup.Vehicle).Volume = Volume * SoundGroup.OnTheRoad;
        Surround(isInside ? InteriorAttenuation : 0);
        outside.Thing.Active = !isInside;
        inside.Thing.Active = isInside;
        if (Vehicle.Powertrain is { } drive) Tell(isInside ? inside : outside, drive);
        Roll(isInside);
        Signal(isInside);
        foreach (var release in air.Releases(Vehicle)) AirBrake.PlayOnce(release.Clip, release.Volume);
    }

    /// What the cab's walls leave of the truck's own sounds, and its windows of the world's.
    void Surround(float attenuation)
    {
        float walls = attenuation / closedWindows, muffled = .6f * walls;
        (Horn.Muffled, AirBrake.Muffled, ReverseBeeper.Muffled, gearbox.Muffled) = (muffled, muffled, muffled, muffled);
        (Horn.Volume, AirBrake.Volume, ReverseBeeper.Volume) = (.45f - .2f * walls, .7f - .3f * walls, .35f - .15f * walls);
        var world = Game.Sound.Group(SoundGroup.World);
        (world.Attenuation, world.Muffled) = (attenuation, mostMuffled * walls);
    }

    void Tell(EngineSound sound, Powertrain drive)
    {
        var (engine, gears) = (drive.Engine, drive.Transmission);
        sound.Rpm = engine.Rpm > 20 ? engine.Rpm : 0;
        sound.Burning = engine.IsRunning;
        sound.RpmLimit = engine.LimiterRpm * 1.1f;
        sound.Cranking = engine.IsCranking;
        sound.Load = engine.Load;
        sound.Braking = engine.Braking;
        sound.GasPressed = engine.Load > .15f;
        sound.Speed = Vehicle.SignedSpeed;
        sound.Reversing = gears.Gear < 0;
        sound.Shifting = gears.IsShifting;
        sound.Openness = Openness;
    }

    void Roll(bool isInside)
    {
        int grounded = 0, soft = 0;
        foreach (var wheel in Vehicle.Wheels)
        {
            if (!wheel.IsGrounded) continue;
            grounded++;
            if (wheel.Ground.Name is "DirtRoad" or "Terrain") soft++;
        }
        road.Speed = grounded == 0 ? 0 : Vehicle.Speed;
        road.Dirt = soft / (float)Math.Max(1, grounded);
        road.Wet = Vehicle.IsRainedOn || Vehicle.Ground.Preset == SurfacePreset.Wet ? 1 : 0;
        road.Strain = Math.Clamp((Math.Abs(Vehicle.Steering.Turning(Vehicle.Speed)) * MathF.PI / 180 * Vehicle.Speed - eases) / eases, 0, 1);
        road.Inside = isInside ? 1 - .55f * Openness : 0;
        roadSource.Spatial = isInside ? 0 : 1;
        if (Vehicle.Speed > .3f != roadSource.IsPlaying) if (roadSource.IsPlaying) roadSource.Stop(); else roadSource.Play();
    }

    void Signal(bool isInside)
    {
        horn.IsBlown = Vehicle.IsHorning;
        bool sounds = Horn.Clip is null ? !horn.IsSilent : Vehicle.IsHorning;
        if (sounds != Horn.IsPlaying) if (sounds) Horn.Play(); else Horn.Stop();

        bool backs = Vehicle.Powertrain is { Engine.IsRunning: true, Transmission.Gear: < 0 };
        if (backs != ReverseBeeper.IsPlaying) if (backs) ReverseBeeper.Play(); else ReverseBeeper.Stop();

        bool isLit = Vehicle.Lights.IsLit(Lamps.Left | Lamps.Right);
        if (isInside && isLit != wasLit) effects.PlayOnce(SoundClip.Get("sounds/indicator"), .5f, isLit ? 1 : .88f);
        wasLit = isLit;
    }

    protected override void OnDisabled() => Surround(0);
}
