namespace Roadmirth.Simulation;

/// The traffic of one region, in the region's own frame and free of the engine. Step moves it on.
public sealed partial class TrafficFlow
{
    public const float StepSeconds = .02f, ThinkSeconds = StepSeconds * thinkEvery;
    const int thinkEvery = 5;
    const float givesUp = 12; // seconds before a junction whose way out is full

    readonly LaneGraph graph;
    readonly Occupancy occupancy;
    readonly Driver driver;
    readonly Motion motion;
    readonly StandOff standOff;
    readonly RoutePicker routes;
    readonly Chance chance;
    readonly VehiclePool pool;
    readonly Wrecks wrecks;
    readonly Dawdler? dawdler;
    int step = thinkEvery - 1; // the first one counts: the player may have been put down among them

    /// The whole pool, by index. Most of the time some aren't active.
    public TrafficVehicle[] Cars => pool.Cars;
    public LaneGraph Graph => graph;
    public Signals Signals => Rights.Signals;
    public int Density { get; private set; }
    public int ActiveCount { get; private set; }
    /// The next step is one in which drivers decide.
    public bool IsThinking => (step + 1) % thinkEvery == 0;
    public IPlayerRig? Player { get; set; }
    /// Jams out of sight are tidied away. Off for those who look for jams.
    public bool TidiesJams { get; set; } = true;
    /// Somebody comes towards the player nearly always. No more of them drive, but more are in the picture.
    public bool MeetsPlayer { get; set; }

    internal RightOfWay Rights { get; }
    internal Booms Booms { get; }
    internal PlayerWatch Watch { get; }
    internal Overtaking Overtaking { get; }
    internal Population Population { get; }

    public TrafficFlow(LaneGraph graph, SpawnProfile profile, int size, ulong seed)
    {
        (this.graph, chance) = (graph, new(seed));
        pool = new(profile, size, chance);
        occupancy = new(graph.Links);
        Rights = new(graph, occupancy, Cars);
        Watch = new(graph, Rights);
        Booms = new(graph, occupancy);
        wrecks = new(graph, Rights, Cars);
        driver = new(graph, occupancy, Rights, Booms, Watch, wrecks);
        Overtaking = new(graph, occupancy, Watch, Cars);
        Population = new(graph, occupancy, Watch, Cars, chance);
        dawdler = pool.Slow is { } slow ? new(graph, occupancy, Watch, Population, slow) : null;
        routes = new(graph, chance);
        standOff = new(graph, Cars, Rights, Watch, new(graph, occupancy, Watch, Cars), Overtaking);
        motion = new(graph, standOff, routes);
    }

    // ---- How many ----

    public void SetDensity(int vehicles)
    {
        Density = Math.Clamp(vehicles, 0, Cars.Length);
        Population.FitTo(Density);
    }

    /// Fills the roads at once, also where the player looks.
    public void Fill()
    {
        Watch.Look(Player);
        foreach (var place in Population.Company()) if (ActiveCount < Density && pool.Pick(Density) is { } car && Population.IsFree(place, car.Kind)) Begin(car, place);
        for (int i = 0; i < Density * 4 && ActiveCount < Density; i++) Appear(atStart: true);
    }

    public void Remove(int index)
    {
        var car = Cars[index];
        if (!car.Active) return;
        car.Active = car.IsAdrift = false;
        car.Behaviours.Clear(); // or a hold would wait for the next car with this index
        Overtaking.End(car);
        car.PassedBy = -1;
        Rights.Forget(index);
        ActiveCount--;
    }

    public void RemoveWithin(Vector3 centre, float radius)
    {
        foreach (var car in Cars)
            if (car.Active && Vector3.DistanceSquared(car.Position, centre) <= radius * radius) Remove(car.Index);
    }

    void RemoveAround()
    {
        foreach (var car in Cars) if (car.Active && Population.IsTooClose(car.Front, Bearing.Forward(car.Heading), car.Speed)) Remove(car.Index);
    }

    /// Everybody looks around in the next step: the player stands somewhere else.
    public void LookAgain() => step = thinkEvery - 1;

    // ---- The simulation ----

    public void Step()
    {
        bool decide = ++step % thinkEvery == 0;
        Rights.Advance(StepSeconds);
        occupancy.Rebuild(Cars);
        if (decide)
        {
            Watch.Look(Player);
            if (Watch.HasJumped) RemoveAround();
            wrecks.Refresh();
            Rights.Refresh();
            Populate();
        }
        Booms.Advance(StepSeconds);
        foreach (var car in Cars)
        {
            if (!car.Active || car.IsAdrift) continue;
            car.Acceleration = driver.Accelerate(car, decide);
            if (decide) Think(car);
        }
        foreach (var car in Cars) if (car is { Active: true, IsAdrift: false } && !motion.Move(car)) Remove(car.Index);
    }

    void Think(TrafficVehicle car)
    {
        car.Idle = car.Speed < .5f ? car.Idle + ThinkSeconds : 0;
        if (car.AtKerb > 0 && (car.AtKerb -= ThinkSeconds) <= 0) car.SideWished = 0;
        if (!car.IsPassing && car.SideWished <= 0 && (Watch.ComesRoundBend(car) || Watch.LeansTowards(car))) KeepRight(car, MathF.Max(car.AtKerb, 1));
        car.IsOvertaken = Watch.Overtakes(car);
        Overtaking.Think(car);
        standOff.Think(car);
        LetPlayerOn(car);
        float held = car.Refused == Refusal.NoRoom ? car.Waited : Watch.IsLeft && car.FacingPlayer > 0 ? car.Idle : 0;
        if (held % givesUp > givesUp - ThinkSeconds) routes.Change(car);
    }

    /// Nobody is slow before him for minutes: at the next junction that one turns off. Who hears his horn keeps to the verge, and does so at once.
    void LetPlayerOn(TrafficVehicle car)
    {
        const float patience = 15, letsSee = 5, early = 50; // seconds, metres
        car.Followed = Watch.Follows(car) ? car.Followed + ThinkSeconds : car.Link == Watch.Link ? 0 : car.Followed;
        if (car == dawdler?.Car && dawdler.LetsPast()) KeepRight(car, 1);
        if (Watch.Honks && !car.IsPassing && Watch.Follows(car))
        {
            car.Followed = patience;
            KeepRight(car, letsSee);
        }
        var lane = graph.Links[car.Link];
        if (lane.Kind != LinkKind.Lane || lane.Length - car.Along is not (> early and < 2 * early)) return;
        if (Population.Spared >= 0 && car.RouteCount > 1 && car.Route[1] == graph.Links[Population.Spared].Twin) routes.Change(car);
        if (car.Followed < patience) return;
        car.Followed = 0;
        routes.TurnOff(car);
    }

    void Populate()
    {
        foreach (var car in Cars)
        {
            if (!car.Active) continue;
            if (car.IsAdrift) car.Idle += ThinkSeconds;
            bool stuck = (car.IsAdrift || TidiesJams) && Population.IsStuck(car) && Population.IsHidden(car.Front);
            if (stuck || Population.IsTooFar(car) || car == dawdler?.Car && dawdler.IsDone) Remove(car.Index);
        }
        Population.Spared = dawdler is { IsNear: true, Car.Link: var lane } ? lane : -1;
        if (MeetsPlayer && Population.NextToMeet() is { } place) Meet(place);
        if (Density > 0 && dawdler?.Next() is { } before) Begin(dawdler.Car, before);
        for (int i = 0; i < 2 && ActiveCount < Density; i++) Appear(atStart: false);
        for (int i = 0; i < Cars.Length && ActiveCount > Density; i++)
            if (Cars[i].Active && Population.IsHidden(Cars[i].Front)) Remove(i);
    }

    /// When all are on their way, whom he has passed comes again.
    void Meet(LanePlace place)
    {
        if ((ActiveCount < Density ? pool.Pick(Density) : Population.LeftBehind(place)) is not { } car || !Population.IsFree(place, car.Kind)) return;
        Remove(car.Index);
        Begin(car, place);
    }

    void Appear(bool atStart)
    {
        if (pool.Pick(Density) is { } car && Population.FindPlace(car.Kind, atStart, out var place)) Begin(car, place);
    }

    void Begin(TrafficVehicle car, LanePlace place)
    {
        var lane = graph.Links[place.Link];
        car.Reset();
        car.Temper = chance.Between(.96f, 1.06f);
        car.Speed = lane.SpeedAt(place.Along) * .85f * car.Kind.Pace;
        car.PutOn(lane, place.Along);
        routes.Extend(car);
        car.Active = true;
        car.Uses++;
        ActiveCount++;
        occupancy.Enter(car);
    }
}
