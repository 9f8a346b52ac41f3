using Roadmirth.Game.Vehicle;
using Roadmirth.Simulation;

namespace Roadmirth.Game.Drive;

/// Watches the cars around the player's rig. Who is wedged under the trailer is taken away, and who ran into the rig stays
/// where he is until it has moved on.
[Single(Second.RemovesItsObject, Stays = true)]
public sealed class TrafficPlayerRigGuard : Component
{
    const float Tick = .2f, Range = 45, UnderDepth = .4f, UnderClearance = .3f, UnderSeconds = 5, UnderGrace = 1;
    const float ReleaseGap = 1.5f, HoldMaxSeconds = 12, MovingRigSpeed = 2;

    readonly Dictionary<int, (double Since, double Last)> underSince = [];
    readonly Dictionary<int, double> held = [];
    readonly Group<VehicleController> bodies = new(), rig = new();
    TrafficSimulation? heard { get => field.IfAlive; set; }
    double nextTick;

    public static TrafficPlayerRigGuard? Instance => GameHost.Single<TrafficPlayerRigGuard>();
    public bool Guards { get; set; } = true;
    public int RemovedUnderTrailer { get; private set; }
    public int Holds { get; private set; }
    public int Released { get; private set; }

    [StartUp(Launch.AfterFirstScene)]
    static void Create(GameHost game) => game.Add(new Thing("[TrafficPlayerRigGuard]", new TrafficPlayerRigGuard()));

    static VehicleController? Truck => VehicleManager.Instance?.ActiveVehicle?.vc;

    protected override void OnUpdate()
    {
        if (Clock.Now < nextTick) return;
        nextTick = Clock.Now + Tick;
        if (!Guards || TrafficSimulation.Instance is not { IsInitialised: true } traffic || Truck is not { } truck) { Forget(); return; }
        if (heard != traffic)
        {
            heard = traffic;
            traffic.Crashed.Listen(this, Hit);
        }
        Measure(truck);
        foreach (var (index, car) in traffic.Cars)
            if (!car.Thing.Active || Vector3.DistanceSquared(car.Thing.WorldPosition, truck.Thing.WorldPosition) > Range * Range) underSince.Remove(index);
            else if (BoxOf(car) is { } box) LookUnder(traffic, index, box);
        foreach (var (index, since) in held) LetGo(traffic, index, since);
    }

    /// A new trailer, or none: what was known about the old rig is void.
    void Measure(VehicleController truck)
    {
        rig.Clear();
        AddTrain(truck);
        if (GamePlayManager.Instance?.trailerHandler is { trailer: not null, vc: { } waiting }) AddTrain(waiting); // his job's, wherever it stands
        if (rig.SequenceEqual(bodies)) return;
        Forget();
        foreach (var part in rig) bodies.Add(part);
    }

    void AddTrain(VehicleController first)
    {
        for (var part = first; part != null && !rig.Contains(part); part = part.Hitch?.Trailer?.Vehicle) rig.Add(part);
    }

    static RigBox? BoxOf(TrafficCar car) => car.Thing.Get<VehicleController>() is { } body ? RigBox.Of(body) : null;

    void LookUnder(TrafficSimulation traffic, int index, in RigBox car)
    {
        bool isUnder = false;
        foreach (var body in bodies) isUnder |= body.Powertrain == null && RigBox.Of(body).DepthUnder(car, UnderClearance) >= UnderDepth;
        bool isKnown = underSince.TryGetValue(index, out var seen);
        if (!isUnder)
        {
            if (isKnown && Clock.Now - seen.Last > UnderGrace) underSince.Remove(index);
            return;
        }
        underSince[index] = (isKnown ? seen.Since : Clock.Now, Clock.Now);
        if (!isKnown || Clock.Now - seen.Since < UnderSeconds) return;
        underSince.Remove(index);
        Release(traffic, index);
        RemovedUnderTrailer++;
        traffic.Remove(index);
    }

    /// A rig that stands and is bumped from the front or behind needs no help.
    void Hit(TrafficCrash crash)
    {
        if (!Guards || heard is not { } traffic || held.ContainsKey(crash.Index) || traffic.Cars[crash.Index] is not { } car || BoxOf(car) is not { } box) return;
        foreach (var body in bodies)
        {
            if (crash.Other.Body != body.Body) continue;
            RigBox.Of(body).Gap(box, out bool isBeside);
            if (!isBeside && (Truck?.Speed ?? 0) < MovingRigSpeed) return;
            held[crash.Index] = Clock.Now;
            Holds++;
            traffic.StartBehaviour(crash.Index, new HoldForPlayerRig());
            return;
        }
    }

    void LetGo(TrafficSimulation traffic, int index, double since)
    {
        if (traffic.Cars[index] is not { Thing.Active: true } car || BoxOf(car) is not { } box) { held.Remove(index); return; }
        float gap = float.MaxValue;
        foreach (var body in bodies) gap = MathF.Min(gap, RigBox.Of(body).Gap(box, out _));
        if (gap <= ReleaseGap && Clock.Now - since <= HoldMaxSeconds) return;
        Released++;
        Release(traffic, index);
    }

    void Release(TrafficSimulation traffic, int index) { if (held.Remove(index)) traffic.StopBehaviour<HoldForPlayerRig>(index); }

    void Forget()
    {
        if (heard is { IsInitialised: true } traffic) foreach (int index in held.Keys) traffic.StopBehaviour<HoldForPlayerRig>(index);
        held.Clear();
        underSince.Clear();
        bodies.Clear();
    }
}
