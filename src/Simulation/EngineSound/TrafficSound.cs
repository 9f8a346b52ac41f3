namespace Roadmirth.Simulation;

/// Other people's vehicles: a short loop of engine and tyres that is played faster or slower. Live engines for forty of
/// them would cost too much, and nobody could tell.
sealed class TrafficSound : Component
{
    const float audible = 140, spare = 20; // metres
    const float cruises = 22;              // m/s at which the loop is as it was made
    const float gathers = .5f, calms = 6;  // seconds
    readonly SoundSource horn = new() { Clip = SoundClip.Get("sounds/car-horn"), Spatial = 1, Near = 12, Far = 220, Group = SoundGroup.World };
    double honked = double.MinValue;
    readonly SoundSource source = new() { Loops = true, Spatial = 1, Near = 6, Far = audible, Doppler = 1, Group = SoundGroup.World, Priority = 180 };

    public required TrafficCar Car { get => field; init; }

    protected override void OnCreated()
    {
        bool isTruck = Car.Type == VehicleType.Truck;
        source.Clip = SoundClip.Get(isTruck ? "sounds/traffic-truck" : "sounds/traffic-car");
        if (isTruck) source.Near = 9;
        Thing.Add(source);
        horn.Pitch = (isTruck ? .72f : 1) + .012f * (Car.Index % 9);
        Thing.Add(new Thing("Horn", horn));
    }

    /// Somebody has run into him.
    public async Routine Complain()
    {
        if (Clock.Now - honked < calms) return;
        honked = Clock.Now;
        await Seconds(gathers);
        horn.Play();
    }

    /// Two short ones, with his lamps.
    public async Routine Greet()
    {
        const float hears = .45f, toots = .16f, between = .14f; // seconds
        await Seconds(hears);
        try
        {
            for (int i = 0; i < 2; i++)
            {
                Car.Greets = true;
                horn.Play();
                await Seconds(toots);
                Car.Greets = false;
                horn.Stop();
                await Seconds(between);
            }
        }
        finally { Car.Greets = false; }
    }

    protected override void OnLateUpdate()
    {
        if (Game.Stage.Eye is not { } eye) return;
        float distance = Vector3.Distance(eye.Thing.WorldPosition, Thing.WorldPosition);
        if (source.IsPlaying ? distance > audible + spare : distance < audible) Switch();
        if (!source.IsPlaying) return;
        float pace = Car.Speed / cruises, work = Math.Clamp(Car.Vehicle.Acceleration, 0, 1.5f);
        source.Pitch = .62f + .38f * pace + .10f * work + .004f * (Car.Index % 16); // no two are tuned alike
        source.Volume = Math.Clamp(.22f + .5f * pace + .15f * work, 0, .9f);
    }

    void Switch()
    {
        if (source.IsPlaying) source.Stop();
        else source.Play();
    }
}
