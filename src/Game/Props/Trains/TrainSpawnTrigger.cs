/*
 * Starts a train when the player's vehicle enters the collider. TryStartSpawnFlow checks the
 * trigger's own limits and asks the manager; the routine Spawn then shuts the linked crossings,
 * waits, and has the train put on the rails. Until that has worked, the routine owes the crossings
 * their opening; afterwards the train does. A success also silences the linked triggers through
 * SuppressFor.
 */
using System.Globalization;
using Roadmirth.Simulation;

namespace Roadmirth.Game.Props;

/// In the lane that leads to a crossing: whoever comes here may meet a train there.
public sealed class TrainSpawnTrigger : Component
{
    double nextTriggerTime, suppressUntilTime;
    bool hasTriggeredSuccessfully;
    Routine spawnRoutine;

    /// One of them, by chance.
    public List<TrainProfile> trainProfiles { get; init; } = [];
    public int routeIndex { get; init; }
    public float spawnChance { get; init; } = 1;
    public float spawnPositionAlongRoute { get; init; }
    /// It may begin farther back, where nobody sees it, but not before this share of its route.
    public float earliestPosition { get; init; }
    public string trainName { get; init; } = "Runtime Train";
    public bool startEngineOn { get; init; } = true;
    public float acceleration { get; init; } = 1;
    public float maxLifetimeSeconds { get; init; } = 180;
    public float endSpeedThreshold { get; init; } = .1f;
    public float triggerCooldownSeconds { get; init; } = 60;
    public float routeCooldownSeconds { get; init; } = 120;
    /// How long the road is shut before the train is there at all.
    public float crossingPreCloseDelaySeconds { get; init; } = 2;
    public bool triggerOnce { get; init; }
    /// They lead to the same train, and are silent after it.
    public Group<TrainSpawnTrigger> linkedSpawnTriggers { get; } = new();
    public float linkedTriggerSuppressionSeconds { get; init; } = 120;
    public Group<TrainCrossingController> linkedCrossings { get; init; } = new();
    public bool debugLogs { get; init; }

    protected override void OnEnter(Collider other)
    {
        // The collider may belong to a part below the tagged object, so its parents are searched
        // too. The first match ends the search, so one entry makes one attempt.
        for (var at = other.Thing; at != null; at = at.Parent)
            if (at.Tag == VehicleFactory.Player) { TryStartSpawnFlow(); return; }
    }

    public void TryStartSpawnFlow()
    {
        // The later of the two times counts: with 60 and 120 the trigger stays silent until 120.
        if (triggerOnce && hasTriggeredSuccessfully || spawnRoutine.IsRunning || Clock.Now < Math.Max(nextTriggerTime, suppressUntilTime)) return;
        if (TrainManager.Instance is not { } manager) { if (debugLogs) Game.Log.Warn($"[TrainSpawnTrigger] {Thing.Name} cannot spawn train. TrainManager missing."); return; }
        var request = NewRequest();
        if (!manager.CanSpawnTrain(request, evaluateChance: true, out var reason)) { Say("spawn skipped: " + reason); return; }
        // Set before the wait, so a spawn that fails afterwards still costs the cooldown, while a
        // refusal above costs nothing and the next entry may try again.
        nextTriggerTime = Clock.Now + MathF.Max(0, triggerCooldownSeconds);
        spawnRoutine = Spawn(request);
    }

    /// <summary>
    /// Without profiles the request carries null, which the manager refuses. The start is chosen
    /// here, before the crossings shut, and isn't chosen again after the wait.
    /// </summary>
    TrainSpawnRequest NewRequest() => new()
    {
        trainProfile = trainProfiles.Count > 0 ? Game.Random.Pick(trainProfiles) : null,
        routeIndex = routeIndex, spawnChance = spawnChance, spawnPositionAlongRoute = HiddenStart.Of(Game, routeIndex, spawnPositionAlongRoute, earliestPosition),
        routeCooldownSeconds = routeCooldownSeconds, maxLifetimeSeconds = maxLifetimeSeconds, endSpeedThreshold = endSpeedThreshold,
        startEngineOn = startEngineOn, acceleration = acceleration, trainName = trainName, debugLogs = debugLogs, linkedCrossings = linkedCrossings,
    };

    async Routine Spawn(TrainSpawnRequest request)
    {
        bool isHeld = true;
        TrainManager.CloseCrossings(linkedCrossings);
        try
        {
            await Seconds(MathF.Max(0, crossingPreCloseDelaySeconds));
            // The manager may have gone or the route been taken during the wait, so both are
            // checked again. The chance was drawn in TryStartSpawnFlow and isn't drawn a second
            // time.
            if (TrainManager.Instance is not { } manager || !manager.TrySpawnTrain(request, out var handle, evaluateChance: false))
            {
                Say("reopened crossings because train spawn failed after pre-close.");
                return;
            }
            isHeld = false; // the train lets go of them
            // Set only once the train is there, so a failed try doesn't use up triggerOnce.
            hasTriggeredSuccessfully = true;
            foreach (var other in linkedSpawnTriggers) if (other != this) other.SuppressFor(MathF.Max(triggerCooldownSeconds, linkedTriggerSuppressionSeconds));
            Say($"spawned train handle={handle!.Thing.Name}.");
        }
        finally { if (isHeld) TrainManager.OpenCrossings(linkedCrossings); }
    }

    /// Never shorter than somebody said before.
    public void SuppressFor(float seconds)
    {
        // If 300 is set already, 120 seconds asked for at 100 would end at 220, so 300 stays. A
        // negative span counts as 0.
        suppressUntilTime = Math.Max(suppressUntilTime, Clock.Now + MathF.Max(0, seconds));
        Say(string.Create(CultureInfo.InvariantCulture, $"suppressed until {suppressUntilTime:0.00}."));
    }

    protected override void OnDisabled() => spawnRoutine.Stop();

    void Say(string what) { if (debugLogs) Game.Log.Info($"[TrainSpawnTrigger] {Thing.Name} {what}"); }
}
