namespace Roadmirth.Simulation;

/// A car touched something: which one, what, and how fast they met in m/s.
public readonly record struct TrafficCrash(int Index, ObstacleKind Kind, Collider Other, float Speed);

/// The traffic around the player, in the region that was loaded last.
[Single(Second.Replaces), Order(-20)]
public sealed class TrafficSimulation : Component
{
    public static TrafficSimulation? Instance => GameHost.Single<TrafficSimulation>();

    TrafficFlow? flow;
    /// For whoever watches over it.
    internal TrafficFlow? Flow => flow;
    SpawnProfile? built;
    LaneArms? arms;
    bool isNew;
    /// Where the player was when traffic last looked, in the region.
    Vector3 seen;

    // ---- Settings ----

    public SpawnProfile Profile { get; set; } = SpawnProfile.Of("everyday");
    /// How many cars there are, driving or not. Takes effect at the next start.
    public int PoolSize { get; set; } = 50;
    /// The share of them that drives, while nobody has said how many.
    public float Intensity { get; set; } = 1;
    /// How many drive at the start.
    public int? InitialActive { get; set; }
    /// The same seed gives the same traffic. Without one the game's own chance decides.
    public ulong? Seed { get; set; }
    public PhysicsLayer Layer { get; init; } = Layers.Traffic;

    // ---- Start and end ----

    /// The player's vehicle; what hangs on it belongs to it.
    public Thing? Player { get => field.IfAlive; set; }
    public bool HasPlayer => Player != null;
    public bool IsInitialised => flow != null;
    RegionLanes? region { get => field.IfAlive; set; }

    /// Fills the roads of the region that came last. False when there is none.
    public bool Initialise()
    {
        ShutDown();
        region = RegionLanes.Instance;
        if (region == null) { Game.Log.Warn($"{Path}: there is no region to drive in"); return false; }
        flow = new(region.Lanes, Profile, PoolSize, Seed ?? (ulong)Game.Random.Index(int.MaxValue)) { Player = Rig };
        Build(flow);
        (isNew, arms) = (true, null);
        Rig.Look(Player, Origin);
        flow.SetDensity(InitialActive ?? (int)MathF.Round(PoolSize * Intensity));
        flow.Fill();
        Show();
        return true;
    }

    protected override void OnCreated() => Thing.Add(new Greetings { Traffic = this });

    public void ShutDown()
    {
        flow = null;
        Hide();
    }

    void Hide() { foreach (var (_, car) in Cars) if (car.Thing.Active) car.Vanish(); }

    protected override void OnDisabled() => ShutDown();

    void Build(TrafficFlow flow)
    {
        if (built != Profile || Cars.Count != flow.Cars.Length)
        {
            foreach (var (_, car) in Cars) { car.Trailer?.Destroy(); car.Thing.Destroy(); }
            Cars.Clear();
            foreach (var vehicle in flow.Cars) Cars[vehicle.Index] = TrafficGarage.Build(this, vehicle);
            built = Profile;
        }
        foreach (var (index, car) in Cars) car.Vehicle = flow.Cars[index];
    }

    // ---- The cars ----

    /// The whole pool, by index. Only those whose object is active drive.
    public Roster<int, TrafficCar> Cars { get; } = new();
    public int ActiveCount => flow?.ActiveCount ?? 0;
    public Signal<TrafficCrash> Crashed { get; } = new();

    /// How many shall drive. They come and go out of sight.
    public void SetDensity(int vehicles) => flow?.SetDensity(vehicles);

    public void Remove(int index)
    {
        if (flow == null || Cars[index] is not { } car) return;
        flow.Remove(index);
        if (car.Thing.Active) car.Vanish();
    }

    public void RemoveWithin(Vector3 centre, float radius)
    {
        foreach (var (_, car) in Cars)
            if (car.Thing.Active && Vector3.Distance(car.Thing.WorldPosition, centre) <= radius) Remove(car.Index);
    }

    public void StartBehaviour(int index, TrafficBehaviour behaviour) { if (Cars[index] != null) flow?.StartBehaviour(index, behaviour); }
    public void StopBehaviour<T>(int index) where T : TrafficBehaviour { if (Cars[index] != null) flow?.StopBehaviour<T>(index); }
    public void Reverse(int index) => StartBehaviour(index, new Reverse());
    /// Right is towards the kerb: no road has two lanes the same way.
    public bool ChangeLane(int index, bool right) => Cars[index] != null && flow?.ChangeLane(index, right) == true;

    /// The nearest place of a lane that leads in this direction. Null without one.
    public LanePlace? ClosestWaypoint(Vector3 place, Vector3 forward) =>
        flow?.ClosestWaypoint(place - Origin, forward, out var found) == true ? found : null;

    /// A vehicle of this kind sets out from there. False when the pool has none.
    public bool Send(string kind, LanePlace from) => flow?.Send(kind, from) == true;

    /// A new way from there on; the old one is forgotten.
    public bool ReplacePath(int index, LanePlace from) => Cars[index] != null && flow?.ReplacePath(index, from) == true;

    // ---- Signals ----

    /// Which light a group of a junction or one-lane stretch shows. Null where there are none, or no traffic.
    public Light? LightOf(string junction, int group) => flow?.Graph.Area(junction) is { HasLights: true } area ? flow.Signals[area, group] : null;

    /// Whoever shows the lights of a junction tells traffic: one group has this light, all others red.
    public void TellLights(string junction, int group, Light light)
    {
        if (flow?.Graph.Area(junction) is { } area) flow.Signals.Tell(area, group, light);
    }

    /// The group that the player comes to these lights with, if he does.
    public int? PlayersGroup(string junction) => flow?.Watch.Lights is var (area, group) && area.Name == junction ? group : null;

    /// No car is on the ways of a junction or one-lane stretch.
    public bool IsEmpty(string junction) => flow?.Graph.Area(junction) is not { } area || flow.Rights.IsEmpty(area.Id);

    // ---- Where the world is ----

    /// The middle of the region in the world, wherever that was moved.
    internal Vector3 Origin => region?.Thing.WorldPosition ?? default;
    internal PlayerRig Rig { get; } = new();

    /// The world was moved: cars and lanes go along at once. Nothing depends on the call, but whoever moves the world may say so.
    public void MoveOrigin()
    {
        foreach (var (_, car) in Cars) if (car.Thing.Active) car.Steer(1, atOnce: true);
    }

    // ---- Steps ----

    protected override void OnPhysics()
    {
        if (flow == null) return;
        if (region == null) { ShutDown(); return; } // it was unloaded
        if (!region.Thing.ActiveInScene) { Hide(); return; } // its roads reach into the next one, where the player is put down
        if (Player is { } player && Vector3.Distance(player.WorldPosition - Origin, seen) > PlayerWatch.FarthestStep) flow.LookAgain(); // or they'd run into him in this step
        if (flow.IsThinking) Look(flow, region);
        flow.Step();
        Show();
    }

    void Look(TrafficFlow flow, RegionLanes region)
    {
        Rig.Look(Player, Origin);
        seen = (Player?.WorldPosition ?? default) - Origin;
        flow.MeetsPlayer = Game.Stage.Settings.Preset == PicturePreset.High; // each one in sight has to be drawn
        Game.Of<RoadBlocks>().Apply(flow, Origin, isNew);
        (arms ??= new(region.Thing, flow)).Tell(flow.Booms);
        isNew = false;
    }

    void Show()
    {
        foreach (var (_, car) in Cars)
        {
            if (car.Vehicle.Active != car.Thing.Active || car.Uses != car.Vehicle.Uses)
            {
                if (car.Thing.Active) car.Vanish();
                car.Uses = car.Vehicle.Uses;
                if (car.Vehicle.Active) car.Appear();
            }
            else if (!car.Vehicle.Active) continue;
            else if (car.Vehicle.IsAdrift) car.Drift(flow!);
            else car.Steer(Clock.PhysicsDelta);
        }
    }

    internal void LetGo(int index) => flow?.LetGo(index);

    internal void Report(TrafficCar car, Collision hit)
    {
        const float felt = .7f; // m/s
        var tag = hit.Other.Tag;
        var kind = tag == Tags.Player || tag == Tags.Trailer ? ObstacleKind.Player : tag == Tags.Traffic ? ObstacleKind.Vehicle : ObstacleKind.None;
        Crashed.Send(new(car.Index, kind, hit.Other, hit.Velocity.Length()));
        if (kind == ObstacleKind.Player && hit.Velocity.Length() > felt) car.Thing.Get<TrafficSound>()?.Complain();
    }
}
