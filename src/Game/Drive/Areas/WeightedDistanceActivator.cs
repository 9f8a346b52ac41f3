/*
 * Draws a few props by weight and shows or hides them by the player's distance. Initialize hides
 * all candidates, takes the player and calls SelectRandom; from then on OnUpdate runs Check at
 * each tick. If the player is lost, Check calls Shutdown, which stops the ticking but leaves props
 * as they are. The starter beside it then finds HasPlayer false and calls Initialize with a new
 * player, which draws afresh.
 */
namespace Roadmirth.Game.Drive;

/// A candidate, and its share in the choice.
public sealed class WeightedObject(Thing obj, float enableWeight = 1)
{
    public Thing? obj { get => field.IfAlive; } = obj;
    public float enableWeight { get; } = enableWeight;
}

/// Props of which only some stand there on a visit, and only while the player is near.
public sealed class WeightedDistanceActivator : Component
{
    readonly List<WeightedObject> selectedObjects = [], selectionPool = [];
    Thing? player { get => field.IfAlive; set; }
    bool initialized;
    float checkTimer;

    public List<WeightedObject> objects { get; init; } = [];
    public bool selectOnStart { get; init; } = true;
    public int minObjects { get; init; } = 1;
    public int maxObjects { get; init; } = 2;
    public bool useDistanceLOD { get; init; } = true;
    /// Metres. Between the two nothing changes, so nothing flickers.
    public float enableDistance { get; init; } = 120;
    public float disableDistance { get; init; } = 150;
    public float updateTick { get; init; } = .3f;

    public bool HasPlayer => player != null;

    public void Initialize(Thing? newPlayer)
    {
        (player, initialized) = (newPlayer, true);
        foreach (var one in objects) one.obj?.Active = false;
        selectedObjects.Clear();
        if (selectOnStart) SelectRandom();
    }

    public void SelectRandom()
    {
        // Earlier picks go first; otherwise those not drawn again would stay visible with nobody
        // checking them.
        foreach (var one in selectedObjects) one.obj?.Active = false;
        selectedObjects.Clear();
        if (objects.Count == 0) return;
        // With 1 and 2 this gives 1 or 2. A maximum below the minimum counts as the minimum.
        int least = Math.Max(minObjects, 0), count = least + Game.Random.Index(Math.Max(least, maxObjects) - least + 1);
        selectionPool.Clear();
        selectionPool.AddRange(objects.Where(static one => one is { obj: not null, enableWeight: > 0 }));
        // Each pick leaves the pool, so none comes twice. An empty pool gives null and ends the
        // loop early, with fewer props than drawn.
        for (int i = Math.Min(count, objects.Count); i > 0 && Weighted.Pick(selectionPool, static one => one.enableWeight, Game.Random) is { } picked; i--)
        {
            selectedObjects.Add(picked);
            selectionPool.Remove(picked);
        }
        // Without distance switching the picks show at once. Otherwise Check is called only with a
        // player, since without one it would shut down.
        if (!useDistanceLOD) foreach (var one in selectedObjects) one.obj?.Active = true;
        else if (player != null) Check();
    }

    /// What is there stays there.
    public void Shutdown() => (player, initialized) = (null, false);

    protected override void OnUpdate()
    {
        if (!initialized || !useDistanceLOD || (checkTimer += Clock.Delta) < MathF.Max(updateTick, .05f)) return;
        checkTimer = 0;
        Check();
    }

    void Check()
    {
        if (player is not { } near) { Shutdown(); return; }
        foreach (var one in selectedObjects)
        {
            if (one.obj is not { } thing) continue;
            float away = Vector3.DistanceSquared(thing.WorldPosition, near.WorldPosition);
            // Squares are compared, which saves the root. At 130 metres a prop keeps its state:
            // too far to appear, too near to vanish.
            if (!thing.Active && away <= enableDistance * enableDistance) thing.Active = true;
            else if (thing.Active && away >= disableDistance * disableDistance) thing.Active = false;
        }
    }
}

/// Beside an activator that has lost its player, or never had one: looks for him now and then.
public sealed class WeightedDistanceActivatorStarter : Component
{
    public float handlerGrace { get; init; } = 3;
    public float checkEvery { get; init; } = 2;

    protected override void OnStart() => Watch();

    async Routine Watch()
    {
        await Seconds(handlerGrace);
        while (true)
        {
            // Looks the activator up anew on each round and leaves one with a player alone, since
            // Initialize would replace its props before his eyes.
            if (Thing.Get<WeightedDistanceActivator>() is { HasPlayer: false } activator && Game.Tagged(Simulation.VehicleFactory.Player) is { } player) activator.Initialize(player);
            await Seconds(MathF.Max(checkEvery, .5f));
        }
    }
}
