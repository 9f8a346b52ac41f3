using Roadmirth.Simulation;

namespace Roadmirth.Game.Props;

/// A stretch for one direction at a time. After its green an end shuts, and the other one opens when nobody is on the way.
public sealed class NarrowRoadController : Component
{
    public enum TrafficState { A_Open, B_Open, Transition }

    const float often = .5f;
    float told, kept;
    TrafficState last;

    /// Traffic's name for it, and which of its groups comes from end A.
    public required string stretch { get; init; }
    public int groupA { get; init; }
    /// What shuts an end, while it is active.
    public required Thing entryA { get => field.IfAlive!; init; }
    public required Thing entryB { get => field.IfAlive!; init; }
    public required Group<SignalPole> poles { get; init; }
    public float greenTime { get; init; } = 15;
    public float timer { get; private set; }
    /// Of the player's rig; traffic counts itself.
    public int vehiclesInLane { get; private set; }
    public TrafficState state { get; private set; }

    public void VehicleEnteredLane() => vehiclesInLane++;
    public void VehicleExitedLane() => vehiclesInLane = Math.Max(0, vehiclesInLane - 1);

    /// The player comes to an end: it stays open for him, or the other one shuts soon.
    internal void Expect(TrafficState end, float seconds)
    {
        const float longer = 4, longest = 45; // seconds, and the yellow; nobody waits for ever
        float last = greenTime - Signals.Warns - longer;
        if (state == TrafficState.Transition) return;
        if (state != end) timer = MathF.Max(timer, last);
        else if ((kept += seconds) < longest) timer = MathF.Min(timer, last);
    }

    /// The end where the player comes for his trailer, when only that stands in there. Traffic still waits.
    int? fetches => state == TrafficState.Transition && vehiclesInLane > 0 && TrafficSimulation.Instance is { } traffic && traffic.IsEmpty(stretch) ? traffic.PlayersGroup(stretch) : null;

    protected override void OnStart() => Apply();

    protected override void OnUpdate()
    {
        if (TrafficSimulation.Instance?.PlayersGroup(stretch) is { } his) Expect(his == groupA ? TrafficState.A_Open : TrafficState.B_Open, Clock.Delta);
        else kept = 0;
        if (state != TrafficState.Transition)
        {
            if ((timer += Clock.Delta) >= greenTime) (last, state, told) = (state, TrafficState.Transition, often);
        }
        else if (vehiclesInLane == 0 && TrafficSimulation.Instance?.IsEmpty(stretch) != false)
            (timer, state, told) = (0, last == TrafficState.A_Open ? TrafficState.B_Open : TrafficState.A_Open, often);
        if ((told += Clock.Delta) >= often) Apply(); // traffic that begins anew has to be told
    }

    void Apply()
    {
        told = 0;
        int? his = fetches;
        entryA?.Active = state != TrafficState.A_Open && his != groupA;
        entryB?.Active = state != TrafficState.B_Open && his != 1 - groupA;
        int open = state == TrafficState.B_Open ? 1 - groupA : groupA;
        var light = state == TrafficState.Transition ? Light.Red : timer < greenTime - Signals.Warns ? Light.Green : Light.Yellow;
        foreach (var pole in poles) pole.Told = pole.Group == his ? Light.Green : pole.Group == open ? light : Light.Red;
        TrafficSimulation.Instance?.TellLights(stretch, open, light);
    }
}

/// Covers the stretch: all of the player's rig counts, or cars would meet his trailer.
public sealed class LaneTrigger : Component
{
    public required NarrowRoadController controller { get => field.IfAlive!; init; }

    protected override void OnEnter(Collider other) { if (CheckpostSystem.IsOfRig(other)) controller?.VehicleEnteredLane(); }
    protected override void OnExit(Collider other) { if (CheckpostSystem.IsOfRig(other)) controller?.VehicleExitedLane(); }
}
