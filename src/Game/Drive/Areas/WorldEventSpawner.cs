/*
 * Chooses scenes by weight, sets each at a spawn point and runs only those near the player.
 * Initialize gathers and hides the scenes, then SelectRandomEvents draws and places them. After
 * that OnUpdate calls Check at each tick, which switches scenes through Run while their objects
 * stay visible. Without a player Check calls Shutdown, and nothing more is switched until the next
 * Initialize.
 */
namespace Roadmirth.Game.Drive;

/// Puts a few of a region's staged scenes at some of its places, others on each visit, and lets those run that are near.
public sealed class WorldEventSpawner : Component
{
    readonly List<WorldEventEntry> selectedEvents = [], selectionPool = [];
    readonly Group<Thing> availableSpawnPoints = new();
    Thing? player { get => field.IfAlive; set; }
    bool initialized;
    float checkTimer;

    public List<WorldEventEntry> events { get; init; } = [];
    public Group<Thing> spawnPoints { get; init; } = new();
    public bool selectOnInitialize { get; init; } = true;
    /// 0 leans to the fewest scenes, 1 to the most.
    public float activeCountWeight { get; init; } = .5f;
    public int minActiveEvents { get; init; } = 1;
    public int maxActiveEvents { get; init; } = 3;
    public bool allowDuplicateSpawnPoints { get; init; }
    public bool randomizeRotation { get; init; } = true;
    public bool useDistanceLOD { get; init; } = true;
    public float enableDistance { get; init; } = 90;
    public float disableDistance { get; init; } = 120;
    public float updateTick { get; init; } = .4f;
    public bool debugLogs { get; init; }

    /// <summary>
    /// The live list itself: a new selection changes what a holder sees.
    /// </summary>
    public IReadOnlyList<WorldEventEntry> SelectedEvents => selectedEvents;

    public void Initialize(Thing? newPlayer)
    {
        (player, checkTimer, initialized) = (newPlayer, 0, true);
        foreach (var one in events)
        {
            // Must come before Hide, which can only stop the animators, particles and sounds
            // already in the lists.
            one.Gather();
            one.Hide();
        }
        if (selectOnInitialize) SelectRandomEvents();
    }

    public void SelectRandomEvents()
    {
        foreach (var one in events) one.Hide();
        selectedEvents.Clear();
        if (events.Count == 0) { Say("No events assigned."); return; }
        if (spawnPoints.IsEmpty) { Say("No spawn points assigned."); return; }
        selectionPool.Clear();
        selectionPool.AddRange(events.Where(static one => one is { eventRoot: not null, SelectionWeight: > 0 }));
        availableSpawnPoints.Clear();
        foreach (var point in spawnPoints) availableSpawnPoints.Add(point);
        // With 1, 3 and a lean of .5 the draw is even: .6 gives 1 + .6 * 2 = 2.2, so 2 scenes.
        // There are never more than candidates, since a scene is placed once at most.
        int count = Math.Min(Weighted.Count(Math.Max(minActiveEvents, 0), maxActiveEvents, activeCountWeight, Game.Random), selectionPool.Count);
        if (!allowDuplicateSpawnPoints) count = Math.Min(count, availableSpawnPoints.Count);
        while (count-- > 0 && Weighted.Pick(selectionPool, static one => one.SelectionWeight, Game.Random) is { } picked)
        {
            var point = availableSpawnPoints.ElementAt(Game.Random.Index(availableSpawnPoints.Count));
            // A used point leaves the list, and the count was limited to the number of points, so
            // the list can't run empty within the loop.
            if (!allowDuplicateSpawnPoints) availableSpawnPoints.Remove(point);
            selectionPool.Remove(picked);
            selectedEvents.Add(picked);
            Place(picked.eventRoot!, point);
        }
        // Hide left the scenes marked as not near, so Check starts those within reach now instead
        // of a tick later.
        if (useDistanceLOD) Check();
        else foreach (var one in selectedEvents) one.Run(true);
    }

    void Place(Thing root, Thing point)
    {
        root.WorldPosition = point.WorldPosition;
        // A random turn is about the upright axis only, so a tilt of the point is dropped; without
        // it the scene takes the point's full rotation.
        root.WorldRotation = randomizeRotation ? Turns.Of(0, Turns.Angles(point.WorldRotation).Y + Game.Random.Between(0, 360)) : point.WorldRotation;
        root.Active = true;
    }

    public void Shutdown()
    {
        (player, initialized, checkTimer) = (null, false, 0);
        // The scenes fall still but remain standing and selected.
        foreach (var one in selectedEvents) one.Run(false);
    }

    protected override void OnUpdate()
    {
        if (!initialized || !useDistanceLOD || (checkTimer += Clock.Delta) < updateTick) return;
        checkTimer = 0;
        Check();
    }

    void Check()
    {
        if (player is not { } near) { Shutdown(); return; }
        // Never below enableDistance, or a scene between the two would start and stop on alternate
        // checks. With 90 and 120, one at 100 metres stays as it is.
        float far = MathF.Max(enableDistance, disableDistance);
        foreach (var one in selectedEvents)
        {
            if (one.eventRoot is not { } root) continue;
            float away = Vector3.DistanceSquared(root.WorldPosition, near.WorldPosition);
            if (!one.IsNearPlayer && away <= enableDistance * enableDistance) one.Run(true);
            else if (one.IsNearPlayer && away >= far * far) one.Run(false);
        }
    }

    void Say(string message)
    {
        if (debugLogs) Game.Log.Info($"[WorldEventSpawner] {message} ({Path})");
    }
}
