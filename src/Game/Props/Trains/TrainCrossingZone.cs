using Roadmirth.Simulation;

namespace Roadmirth.Game.Props;

/// Looks out for trains on one crossing's rails: it shuts the road in good time before the first wheel and opens it soon
/// after the last. It tells by time and distance along the rails who is there, not by a box.
public sealed class TrainCrossingZone : Component
{
    const float often = .1f, clears = 8; // seconds, metres

    /// Who passes the lamps at a walking pace while they are dark has his trailer off the rails by then.
    public const float Warns = 27;

    readonly Group<RailVehicle> trainPartsInside = new();
    Routine closeRoutine, openRoutine;
    bool isClosedByZone;
    float look;

    public required Group<TrainCrossingController> crossings { get; init; }
    public required RailSpline rail { get => field.IfAlive!; init; }
    /// Metres from its start.
    public required float railAt { get; init; }
    public float closeDelaySeconds { get; init; }
    public float openDelaySeconds { get; init; } = 1.5f;
    /// It takes over from whoever shut the road ahead of the train.
    public bool overridePreClosedState { get; init; } = true;
    /// Trains that somebody put there by hand don't count.
    public bool requireRuntimeTrain { get; init; } = true;
    public bool debugLogs { get; init; }

    sealed class Zones { public readonly Group<TrainCrossingZone> Active = new(); }

    protected override void OnEnabled() => Game.Of<Zones>().Active.Add(this);

    protected override void OnDisabled()
    {
        Game.Of<Zones>().Active.Remove(this);
        ForceOpen();
    }

    protected override void OnUpdate()
    {
        if ((look -= Clock.Delta) > 0 || rail is not { } track) return;
        look = often;
        foreach (var part in RailVehicle.All(Game))
        {
            bool isNear = part.IsNear(track, railAt, Warns, clears) && (!requireRuntimeTrain || HandleOf(part) is { });
            if (isNear && trainPartsInside.Add(part)) Entered(part);
            else if (!isNear && trainPartsInside.Remove(part)) Left($"train part exited: {part.Thing.Name}");
        }
    }

    void Say(string what) { if (debugLogs) Game.Log.Info($"[TrainCrossingZone] {Thing.Name} {what}"); }

    static RuntimeTrainHandle? HandleOf(RailVehicle part) => part.Thing.Up<RuntimeTrainHandle>();

    void Entered(RailVehicle part)
    {
        Say($"train part entered: {part.Thing.Name}. Count={trainPartsInside.Count}");
        openRoutine.Stop();
        if (isClosedByZone || closeRoutine.IsRunning) return;
        if (closeDelaySeconds > 0) closeRoutine = CloseLater();
        else Close();
    }

    async Routine CloseLater()
    {
        await Seconds(closeDelaySeconds);
        if (!trainPartsInside.IsEmpty) Close();
    }

    void Close()
    {
        if (isClosedByZone) return;
        isClosedByZone = true;
        foreach (var crossing in crossings)
            if (overridePreClosedState) crossing.ForceClosedFromZone();
            else crossing.CloseCrossing();
    }

    void Left(string how)
    {
        Say($"{how}. Count={trainPartsInside.Count}");
        if (!trainPartsInside.IsEmpty) return;
        closeRoutine.Stop();
        openRoutine.Stop();
        openRoutine = OpenLater();
    }

    async Routine OpenLater()
    {
        await Seconds(MathF.Max(0, openDelaySeconds));
        if (trainPartsInside.IsEmpty) Open();
    }

    void Open()
    {
        if (!isClosedByZone) return;
        isClosedByZone = false;
        TrainManager.OpenCrossings(crossings);
        Say("opened crossings.");
    }

    /// Whoever is there is forgotten.
    public void ForceOpen()
    {
        closeRoutine.Stop();
        openRoutine.Stop();
        trainPartsInside.Clear();
        Open();
    }

    /// A train that is taken away while it is here.
    public bool ReleaseRuntimeTrain(RuntimeTrainHandle? trainHandle)
    {
        if (trainHandle == null) return false;
        bool wasHere = false;
        foreach (var part in trainPartsInside)
            if (trainHandle.Thing.Holds(part.Thing)) wasHere |= trainPartsInside.Remove(part);
        if (wasHere) Left($"released despawned train {trainHandle.Thing.Name}");
        return wasHere;
    }

    public static bool ReleaseTrainFromAllZones(GameHost game, RuntimeTrainHandle? trainHandle)
    {
        bool wasAnywhere = false;
        foreach (var zone in game.Of<Zones>().Active) wasAnywhere |= zone.ReleaseRuntimeTrain(trainHandle);
        return wasAnywhere;
    }
}
