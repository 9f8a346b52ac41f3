namespace Roadmirth.TestDrive;

/// Notes what must not happen around a rig that drives through a whole region, and what it met there.
[Order(10)] // after traffic
public sealed class RoadWatch(VehicleController truck) : Component
{
    const float low = .3f; // of its way up
    const float stuck = 120, patient = 5, near = 40; // seconds, metres

    readonly List<string> faults = [];
    readonly HashSet<(IHalt, int)> under = [];
    readonly Group<LevelCrossing> crossings = new(), shut = new();
    readonly Group<BarrierArm> open = new();
    Referee? referee;
    Touches? met { get => field.IfAlive; set; }
    (float Truck, float Load) hurt;
    float stands, waits;
    /// How long he stood each time until others let him in, in seconds.
    readonly List<float> gaps = [];

    public double Kilometres { get; private set; }
    public int ShutCrossings { get; private set; }
    public int OpenedBars { get; private set; }
    public float LongestStand { get; private set; }
    public int Crashes { get; private set; }
    public int PassedBars { get; private set; }
    public IEnumerable<string> Faults => faults.Concat(referee!.Faults).Concat(referee.Touches);

    TrafficSimulation Traffic => TrafficSimulation.Instance!;

    protected override void OnStart()
    {
        referee = new(Traffic.Flow!);
        truck.Thing.Add(met = new(truck));
        foreach (var crossing in Game.Find<RegionLanes>()!.Thing.All<LevelCrossing>()) crossings.Add(crossing);
        Traffic.Crashed.Listen(this, crash =>
        {
            if (crash.Kind != ObstacleKind.Player || crash.Speed < .2f) return;
            Crashes++;
            Note($"{Traffic.Cars[crash.Index]!.Vehicle.Template} and the rig crash at {crash.Speed:0.0} m/s");
        });
    }

    /// Who leaves the wheel alone shouldn't pay for it.
    void LookForDents()
    {
        const float seen = .001f;
        float damage = truck.Damage.Amount, load = truck.Hitch?.Trailer?.Vehicle.Damage.Amount ?? 0;
        if (damage > hurt.Truck + seen || load > hurt.Load + seen) Note($"truck {damage:0.0%}, load {load:0.0%} hurt at {truck.Speed:0.0} m/s{met}{Others()}");
        hurt = (damage, load);
    }

    protected override void OnPhysics()
    {
        referee!.AfterStep();
        LookForDents();
        Kilometres += truck.Speed * Clock.PhysicsDelta / 1000;
        stands = truck.Speed < .3f ? stands + Clock.PhysicsDelta : 0;
        WaitForGap();
        if (stands > stuck && LongestStand <= stuck) Note("the rig stands for two minutes" + Others());
        LongestStand = MathF.Max(LongestStand, stands);
    }

    void WaitForGap()
    {
        bool waited = waits > patient;
        if (truck.Speed < .3f && truck.RollGuard.Waits == WaitFor.Gap) waits += Clock.PhysicsDelta;
        if (waits > patient && !waited) Note($"he has waited {patient} s for a gap{Others()}");
        if (truck.Speed < .3f || waits == 0) return;
        gaps.Add(waits);
        waits = 0;
    }

    protected override void OnUpdate()
    {
        foreach (var crossing in crossings)
            if (!crossing.IsClosed) shut.Remove(crossing);
            else if (shut.Add(crossing)) ShutCrossings++;
        foreach (var halt in Game.Of<Halts>().All)
            if (halt is BarrierArm { IsWatched: true } arm) Look(arm);
    }

    void Look(BarrierArm arm)
    {
        if (arm.Lift < low) open.Remove(arm);
        else if (open.Add(arm)) OpenedBars++;
        var at = ((IHalt)arm).Lane.At - Traffic.Origin;
        foreach (var car in Traffic.Flow!.Cars)
        {
            bool isUnder = car is { Active: true, Speed: > .5f } && !arm.IsKnockedAside && arm.Lift < low && car.Cab.Distance(at.Plan(), at.Y) <= 0;
            if (!isUnder) under.Remove((arm, car.Index));
            else if (under.Add((arm, car.Index)))
            {
                PassedBars++;
                Note($"{car.Template} drives through the shut bar {arm.Thing.Name} at {car.Speed:0.0} m/s");
            }
        }
    }

    string Others() => string.Concat(Traffic.Flow!.Cars.Where(car => car.Active && Vector3.Distance(car.Position + Traffic.Origin, truck.Body.Position) < near).Select(Tell));

    string Tell(TrafficVehicle car)
    {
        var at = truck.Thing.ToLocal(car.Position + Traffic.Origin);
        return $"\n        {car.Template} {at.Z:0} m ahead, {at.X:0} m right, turned by {Bearing.Turn(Bearing.Of(truck.Thing.Forward.Plan()), car.Heading) * 57.3f:0}, at {car.Speed:0.0} m/s before {car.Obstacle.Kind} {car.Obstacle.Distance:0.0} m {car.Refused}{(car.Retreats || car.MakesWay > 0 ? ", makes way" : "")}{(car.GoesRound ? ", goes round" : "")}";
    }

    void Note(string what)
    {
        var at = truck.Body.Position - Traffic.Origin;
        faults.Add($"{Clock.Now:0} s, rig at {at.X:0}, {at.Z:0}: {what}");
    }

    public override string ToString() =>
        $"{Kilometres:0} km, crossings shut {ShutCrossings} times, bars opened {OpenedBars}; cars through shut bars {PassedBars}, crashes with the rig {Crashes}, it stood {LongestStand:0} s at most, {gaps.Count} times for a gap, {gaps.DefaultIfEmpty().Average():0.0} s each; {referee}";
}
