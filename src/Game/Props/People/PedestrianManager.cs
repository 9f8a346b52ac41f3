using Roadmirth.Game.Environment;

namespace Roadmirth.Game.Props;

/// Sends people for a walk in one region, and moves a few of them in each frame.
public sealed class PedestrianManager : Component
{
    /// Somebody who is out, and when he was last moved.
    sealed class Out(PedestrianController walker)
    {
        public PedestrianController? Walker { get => field.IfAlive; } = walker;
        public double LastTick { get; set; }
    }

    readonly List<Out> activeControllers = [];
    readonly Group<PedestrianRoute> routes = new();
    int tickCursor;
    (Vector3 Place, Vector3 Speed)? player;

    /// Without one everybody counts as near. Distances are those of the camera that shows the picture: the player may have left his truck.
    public Thing? mainCamera { get => field.IfAlive; set; }
    public PedestrianPool? pool { get => field.IfAlive; init; }
    public float nearDistance { get; init; } = 25;
    public float midDistance { get; init; } = 60;
    /// 0: no distance counts.
    public float activeDistance { get; init; } = 60;
    public int actorsPerFrame { get; init; } = 15;
    public float maxTickDelta { get; init; } = .2f;
    public int maxPedestrians { get; init; } = 120;
    public bool disableSpawningAtNight { get; init; } = true;
    public int nightStartHour { get; init; } = 18;
    public int dayStartHour { get; init; } = 6;
    /// To the right of the line: swinging arms don't touch.
    public float laneOffset { get; init; } = .38f;

    [Reading]
    public int Walking => activeControllers.Count;

    protected override void OnCreated()
    {
        if (pool == null) Game.Log.Error("Assign PedestrianPool to PedestrianManager.");
    }

    /// The player, while he is out of his truck.
    internal static Thing? OnFoot => Vehicle.VehicleManager.Instance?.ActiveVehicle?.firstPersonController is { ActiveInScene: true } body ? body : null;

    // ---- Who goes for a walk ----

    public void RegisterRoutes(PedestrianRoute? route)
    {
        if (route != null) routes.Add(route);
    }

    public bool CanSpawnPedestriansNow() => !disableSpawningAtNight || !IsNightTime();

    internal bool IsNightTime() => TimeManager.Instance is { } clock && (clock.CurrentTime.Hour >= nightStartHour || clock.CurrentTime.Hour < dayStartHour);

    /// Two of three begin to walk, each from a point of his own. Where `isHidden` says no, nobody appears.
    public void SpawnMore(PedestrianRoute? route, int count, Func<Vector3, bool>? isHidden = null)
    {
        if (!CanSpawnPedestriansNow() || route is not { waypoints.Length: > 0 and var points }) return;
        count = Math.Min(count, points);
        for (int i = 0; i < count; i++)
            if (i * points / count is var from && Game.Random.Index(3) < 2 && (isHidden == null || isHidden(route.waypoints[from]))) SpawnOnRoute(route, from);
    }

    void SpawnOnRoute(PedestrianRoute route, int waypointIndex)
    {
        if (activeControllers.Count >= maxPedestrians || pool?.Get() is not { } person) return;
        if (person.Get<PedestrianController>() is not { } walker)
        {
            Game.Log.Error($"{person.Path}: the pedestrian template lacks the PedestrianController component");
            pool.Return(person);
            return;
        }
        float way = Game.Random.Between(0, 1);
        walker.baseLaneOffset = walker.laneOffset = laneOffset;
        walker.Activate(route, waypointIndex);
        if (waypointIndex != 0 && (waypointIndex == route.waypoints.Length - 1 || way > .5f)) walker.SetReverseStart();
        walker.idleTimeRemaining = Game.Random.Between(0, 2);
        activeControllers.Add(new(walker) { LastTick = Clock.Now });
    }

    public int CountOn(PedestrianRoute route)
    {
        int count = 0;
        foreach (var one in activeControllers) if (one.Walker?.route == route) count++;
        return count;
    }

    public void DespawnRoute(PedestrianRoute route)
    {
        for (int i = activeControllers.Count - 1; i >= 0; i--)
        {
            if (activeControllers[i].Walker is not { } walker || walker.route != route) continue;
            walker.Deactivate();
            pool?.Return(walker.Thing);
            activeControllers.RemoveAt(i);
            if (tickCursor >= activeControllers.Count) tickCursor = 0;
        }
    }

    // ---- Each frame ----

    protected override void OnUpdate()
    {
        int count = activeControllers.Count;
        LookForPlayer();
        for (int visits = Math.Min(Math.Max(actorsPerFrame, 1), count); visits > 0; visits--)
        {
            if (++tickCursor >= count) tickCursor = 0;
            var one = activeControllers[tickCursor];
            if (one.Walker is not { } walker) continue;
            float seconds = Math.Clamp((float)(Clock.Now - one.LastTick), 0, maxTickDelta);
            one.LastTick = Clock.Now;
            var mode = GetSimulationMode(mainCamera == null ? -1 : Vector3.DistanceSquared((Game.Stage.Eye?.Thing ?? mainCamera).WorldPosition, walker.Thing.WorldPosition));
            walker.SetSimulationMode(mode);
            if (mode == PedestrianSimulationMode.Far) continue;
            walker.LookAround(player);
            foreach (var other in activeControllers) if (other.Walker is { } somebody) walker.Meet(somebody);
            walker.Tick(seconds);
        }
    }

    /// Where he is, and how fast he goes there.
    void LookForPlayer()
    {
        const float haste = 6; // a second
        if (OnFoot is not { } body) { player = null; return; }
        var (at, seconds) = (Thing.ToLocal(body.WorldPosition), Clock.Delta);
        player = (at, player is { } was && seconds > 0 ? Vector3.Lerp(was.Speed, (at - was.Place) / seconds, 1 - MathF.Exp(-haste * seconds)) : default);
    }

    /// Below 0: nobody looks from anywhere.
    internal PedestrianSimulationMode GetSimulationMode(float sqrDistance) =>
        sqrDistance < 0 || activeDistance <= 0 ? PedestrianSimulationMode.Near
        : sqrDistance > activeDistance * activeDistance ? PedestrianSimulationMode.Far
        : nearDistance > 0 && sqrDistance <= nearDistance * nearDistance ? PedestrianSimulationMode.Near
        : midDistance > 0 && sqrDistance <= midDistance * midDistance ? PedestrianSimulationMode.Mid
        : PedestrianSimulationMode.Far;
}
