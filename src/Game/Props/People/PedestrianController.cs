namespace Roadmirth.Game.Props;

/// How much is done for somebody who walks: with eyes for what is before him, without, or nothing at all.
public enum PedestrianSimulationMode { Near, Mid, Far }

/// Somebody who walks a route. Every few frames the manager lets him choose where he goes; in each he goes on.
public sealed partial class PedestrianController : Component
{
    public const float WAYPOINT_EPS = .12f;

    Animator? animator { get => field.IfAlive; set; }

    public PedestrianRoute? route { get => field.IfAlive; private set; }
    /// The one he comes from.
    public int waypointIndex { get; private set; }
    public bool active { get; private set; }
    /// Metres to the right of the line: so people meet without touching.
    public float baseLaneOffset { get; set; }
    public float laneOffset { get; set; }
    public Vector3 targetWithOffset { get; private set; }
    public float walkSpeed { get; private set; } = 1.4f;
    public float idleTimeRemaining { get; set; }
    public bool pingPongReverse { get; private set; }
    public PedestrianSimulationMode simulationMode { get; private set; }
    /// Where he has got to, relative to the region.
    public Vector3 Place { get; private set; }
    /// From the point that he comes from to the next one, of length 1.
    Vector3 leg;

    protected override void OnCreated()
    {
        animator = Thing.Get<Animator>();
        if (animator == null) Game.Log.Warn("PedestrianController requires an Animator; add one or disable animation logic.");
        dodge = new(Game, person: Thing);
    }

    public void Activate(PedestrianRoute route, int startWaypoint)
    {
        (this.route, waypointIndex, walkSpeed) = (route, startWaypoint, route.SampleSpeed());
        (idleTimeRemaining, pingPongReverse, active) = (0, false, true);
        (isAvoiding, waits, stuck) = (false, 0, 0);
        if (route.IsValidRoute() && startWaypoint < route.waypoints.Length)
        {
            RecalculateTargetWithOffset();
            StandAt(route.waypoints[startWaypoint] + Right(leg) * laneOffset);
        }
        SetSimulationMode(PedestrianSimulationMode.Near);
    }

    /// He begins towards the point before.
    public void SetReverseStart()
    {
        if (route is not { waypoints.Length: > 1 } || waypointIndex < 1) { pingPongReverse = false; return; }
        pingPongReverse = true;
        RecalculateTargetWithOffset();
        StandAt(route.waypoints[waypointIndex] + Right(leg) * laneOffset);
    }

    public void SetSimulationMode(PedestrianSimulationMode mode)
    {
        simulationMode = mode;
        animator?.Enabled = mode != PedestrianSimulationMode.Far;
        if (mode != PedestrianSimulationMode.Near) isAvoiding = false;
        if (mode == PedestrianSimulationMode.Far) wish = default;
    }

    public void Deactivate()
    {
        (route, active) = (null, false);
        animator?.Set("IsWalking", false);
        SetSimulationMode(PedestrianSimulationMode.Far);
    }

    // ---- The way ----

    int GetNextWaypointIndex()
    {
        if (route is not { waypoints.Length: > 0 and var count } way) return 0;
        waypointIndex = Math.Clamp(waypointIndex, 0, count - 1);
        if (way.routeType == RouteType.Loop) return (waypointIndex + 1) % count;
        int next = waypointIndex + (pingPongReverse ? -1 : 1);
        return Math.Clamp(next < 0 ? 1 : next >= count ? count - 2 : next, 0, count - 1);
    }

    void RecalculateTargetWithOffset()
    {
        if (route is not { waypoints: { Length: > 0 } points }) return;
        int next = GetNextWaypointIndex();
        leg = Turns.Unit(points[next] - points[waypointIndex]);
        targetWithOffset = points[next] + Right(leg) * laneOffset; // everybody keeps to his own right
    }

    static Vector3 Right(Vector3 way) => Turns.Unit(Vector3.Cross(Vector3.UnitY, way));

    void OnReachedWaypoint()
    {
        if (route is not { } way) return;
        int last = way.waypoints.Length - 1;
        waypointIndex = GetNextWaypointIndex();
        if (way.routeType == RouteType.PingPong && (pingPongReverse ? waypointIndex <= 0 : waypointIndex >= last)) pingPongReverse ^= true;
        RecalculateTargetWithOffset();
        if (Game.Random.Between(0, 1) <= way.idleChance) idleTimeRemaining = way.SampleIdleTime();
        else if (simulationMode != PedestrianSimulationMode.Near) isAvoiding = false;
    }

    /// Back to where he comes from.
    void TurnBack()
    {
        if (route is not { routeType: RouteType.PingPong } || waypointIndex == GetNextWaypointIndex()) return;
        waypointIndex = GetNextWaypointIndex();
        pingPongReverse ^= true;
        RecalculateTargetWithOffset();
    }

    /// The player stands there: nobody turns round at his feet.
    bool IsTaken => player is { } him && Vector3.DistanceSquared(him.Place, targetWithOffset) < 2;

    /// One step of the manager's.
    public void Tick(float deltaTime)
    {
        wish = default;
        if (!active || route is not { waypoints.Length: > 1 }) return;
        if (IsBusy) idleTimeRemaining = 0; // nobody stands in the way of others
        if (idleTimeRemaining > 0 && (idleTimeRemaining -= deltaTime) > 0) return;
        if (dodge.IsFleeing) return; // one thing at a time
        if (simulationMode == PedestrianSimulationMode.Near) LookAhead(deltaTime);
        if (isAvoiding) return;
        Choose(deltaTime);
        if (Vector3.Dot(targetWithOffset - Place, leg) <= (IsTaken ? 2 : WAYPOINT_EPS)) OnReachedWaypoint();
    }
}
