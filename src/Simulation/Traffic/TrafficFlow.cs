namespace Roadmirth.Simulation;

/// A traffic vehicle touched something. Body: which one of the player's rig.
public readonly record struct Crash(TrafficVehicle Vehicle, ObstacleKind With, int Body, float Speed);

/// The traffic of one region, in the region's own frame and free of the engine. Step moves it on.
public sealed class TrafficFlow
{
    public const float StepSeconds = .02f, ThinkSeconds = StepSeconds * thinkEvery;
    const int thinkEvery = 5;

    readonly LaneGraph graph;
    readonly Occupancy occupancy;
    readonly Driver driver;
    readonly Booms booms;
    readonly Motion motion;
    readonly StandOff standOff;
    readonly RoutePicker routes;
    readonly Chance chance;
    readonly bool[] touching;
    SpawnMix mix;
    int step;

    /// The whole pool, by index. Most of the time some aren't active.
    public TrafficVehicle[] Cars { get; }
    public LaneGraph Graph => graph;
    public Signals Signals => Rights.Signals;
    public int Density { get; private set; }
    public int ActiveCount { get; private set; }
    public IPlayerRig? Player { get; set; }
    public Action<Crash>? Crashed { get; set; }
    /// Jams out of sight are tidied away. Off for those who look for jams.
    public bool TidiesJams { get; set; } = true;

    internal RightOfWay Rights { get; }
    internal PlayerWatch Watch { get; }
    internal Overtaking Overtaking { get; }
    internal Population Population { get; }

    public TrafficFlow(LaneGraph graph, SpawnProfile profile, int pool, ulong seed)
    {
        (this.graph, chance) = (graph, new(seed));
        Cars = [.. Enumerable.Range(0, pool).Select(index => new TrafficVehicle(index))];
        touching = new bool[pool];
        mix = new(profile, chance);
        occupancy = new(graph.Links);
        Rights = new(graph, occupancy, Cars);
        Watch = new(graph, Rights);
        booms = new(graph, occupancy);
        driver = new(graph, occupancy, Rights, booms, Watch);
        Overtaking = new(graph, occupancy, Watch, Cars);
        Population = new(graph, occupancy, Watch, Cars, chance);
        routes = new(graph, chance);
        standOff = new(graph, Cars, Watch);
        motion = new(graph, standOff, routes);
    }

    // ---- How many ----

    public void Use(SpawnProfile profile) => mix = new(profile, chance);

    public void SetDensity(int vehicles)
    {
        Density = Math.Clamp(vehicles, 0, Cars.Length);
        Population.FitTo(Density);
    }

    /// Fills the roads at once, also where the player looks.
    public void Fill()
    {
        Watch.Look(Player);
        for (int i = 0; i < Density * 4 && ActiveCount < Density; i++) Appear(atStart: true);
    }

    public void Clear()
    {
        foreach (var car in Cars) Remove(car.Index);
    }

    public void Remove(int index)
    {
        var car = Cars[index];
        if (!car.Active) return;
        car.Active = false;
        car.Behaviours.Clear(); // or a hold would wait for the next car with this index
        Overtaking.End(car);
        car.PassedBy = -1;
        Rights.Forget(index);
        touching[index] = false;
        ActiveCount--;
    }

    public void RemoveWithin(Vector3 centre, float radius)
    {
        foreach (var car in Cars)
            if (car.Active && Vector3.DistanceSquared(car.Position, centre) <= radius * radius) Remove(car.Index);
    }

    // ---- Steering single cars ----

    public void StartBehaviour(int index, TrafficBehaviour behaviour)
    {
        if (Cars[index].Active) Cars[index].Behaviours.Add(behaviour);
    }

    public void StopBehaviour<T>(int index) where T : TrafficBehaviour => Cars[index].Behaviours.RemoveAll(one => one is T);

    public bool ClosestWaypoint(Vector3 place, Vector3 forward, out LanePlace waypoint) =>
        graph.Nearest(place.Plan(), forward.Plan(), out waypoint, true, place.Y);

    /// Puts a car on a new path. It glides over from where it stands.
    public bool ReplacePath(int index, LanePlace from)
    {
        var car = Cars[index];
        if (!car.Active || from.Link < 0 || !graph.Links[from.Link].ForTraffic) return false;
        Rights.Forget(index);
        Overtaking.End(car);
        var lane = graph.Links[from.Link];
        if (from.Link != car.Link) Array.Fill(car.Trail, -1);
        (car.Link, car.Along, car.RouteCount) = (from.Link, from.Along, 0);
        (car.Side, car.SideWished) = (-Vector2.Dot(car.Front - lane.PointAt(from.Along), Bearing.Right(lane.HeadingAt(from.Along))), 0);
        routes.Extend(car);
        return true;
    }

    /// No road has a second lane the same way, so right means close to the kerb for eight seconds. Left is refused.
    public bool ChangeLane(int index, bool right)
    {
        var car = Cars[index];
        if (!right || !car.Active || car.IsPassing) return false;
        (car.SideWished, car.AtKerb) = (-.9f, 8);
        return true;
    }

    // ---- The simulation ----

    public void Step()
    {
        bool decide = ++step % thinkEvery == 0;
        Rights.Advance(StepSeconds);
        occupancy.Rebuild(Cars);
        if (decide)
        {
            Watch.Look(Player);
            Rights.Refresh();
            Populate();
        }
        booms.Advance(StepSeconds);
        foreach (var car in Cars)
        {
            if (!car.Active) continue;
            car.Acceleration = driver.Accelerate(car, decide);
            if (decide) Think(car);
        }
        foreach (var car in Cars) if (car.Active && !motion.Move(car)) Remove(car.Index);
        if (decide && Watch.IsPresent) ReportCrashes();
    }

    void Think(TrafficVehicle car)
    {
        car.Idle = car.Speed < .5f ? car.Idle + ThinkSeconds : 0;
        if (car.AtKerb > 0 && (car.AtKerb -= ThinkSeconds) <= 0) car.SideWished = 0;
        Overtaking.Think(car);
        standOff.Think(car);
    }

    void Populate()
    {
        foreach (var car in Cars)
        {
            if (!car.Active) continue;
            bool stuck = TidiesJams && Population.IsStuck(car) && Population.IsHidden(car.Front);
            if (stuck || Population.IsTooFar(car)) Remove(car.Index);
        }
        for (int i = 0; i < 2 && ActiveCount < Density; i++) Appear(atStart: false);
        for (int i = 0; i < Cars.Length && ActiveCount > Density; i++)
            if (Cars[i].Active && Population.IsHidden(Cars[i].Front)) Remove(i);
    }

    void Appear(bool atStart)
    {
        if (mix.Pick(Cars) is not { } kind || !Population.FindPlace(kind, atStart, out var place)) return;
        int index = 0;
        while (Cars[index].Active) index++;
        var car = Cars[index];
        var lane = graph.Links[place.Link];
        car.Reset();
        car.Kind = kind;
        car.Temper = chance.Between(.93f, 1.05f);
        car.Speed = lane.SpeedAt(place.Along) * .85f * kind.Pace;
        car.PutOn(lane, place.Along);
        routes.Extend(car);
        car.Active = true;
        car.Uses++;
        ActiveCount++;
        occupancy.Enter(car);
    }

    void ReportCrashes()
    {
        foreach (var car in Cars)
        {
            if (!car.Active) continue;
            int body = Watch.Touched(car);
            if (body >= 0 && !touching[car.Index])
                Crashed?.Invoke(new(car, ObstacleKind.Player, body, Vector2.Distance(Bearing.Forward(car.Heading) * car.Speed, Watch.Velocity)));
            touching[car.Index] = body >= 0;
        }
    }
}
