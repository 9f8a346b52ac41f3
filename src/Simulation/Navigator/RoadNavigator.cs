namespace Roadmirth.Simulation;

public enum TargetIcon { Trailer, Destination }

/// Shows the way to a target. The target belongs to the world: it stays where it is when the world is moved.
[Single(Second.Replaces)]
public sealed partial class RoadNavigator : Component
{
    const float every = .2f;

    public static RoadNavigator? Instance => GameHost.Single<RoadNavigator>();

    volatile RoadNetwork? roads;
    Guidance? guidance;
    Func<int, bool>? leads;
    float since;
    /// As the world root sees it.
    Vector3? wished;

    /// What carries all regions. Without it they stand where the map has them.
    public Thing? WorldRoot { get => field.IfAlive; set; }
    NavigatorPlayer? player { get => field.IfAlive; set; }

    protected override void OnCreated() => Game.Assets.Background(() => roads = RoadNetwork.Whole);

    // ---- What the game says ----

    /// A place in the world as it is now. The nearest road point counts.
    public void SetTarget(Vector3 place)
    {
        wished = place - Root;
        since = every;
        Lead();
        Target.Now = ToPlan(place);
    }

    void Lead()
    {
        if (wished is { } place && guidance?.Start(place.Plan(), place.Y) == false) Game.Log.Warn($"{Path}: there is no road near {place}");
    }

    public TargetIcon Icon { get; set; }

    public void Stop()
    {
        wished = null;
        guidance?.Stop();
        (Metres.Now, Target.Now) = (0, null);
    }

    /// Another region's page, and the offset that goes with the side where it was entered.
    public void Rebase(int mapIndex, Vector2 offset)
    {
        (MapIndex, Offset, since) = (mapIndex, offset, every);
        if (player?.Thing.Get<VehicleController>() is { } truck) hand?.LetGo(truck); // a turn that was begun is nearer now than he has driven
    }

    // ---- What the game reads ----

    public int MapIndex { get; private set; }
    public Vector2 Offset { get; private set; }
    /// On the plan, as the world root sees it.
    public Live<Vector2?> Target { get; } = new(null);
    /// A trailer that stands so near that no road leads there any more: one looks around and backs up to it. From outside its yard one does.
    public bool IsAtTrailer => Icon == TargetIcon.Trailer && Target.Now is { } trailer && FindPlayer(out var here, out _) && Vector2.Distance(here, trailer) < AtTrailer
        && (roads is not { } known || known.IsInYard(here) || !known.IsInYard(trailer));
    public const float AtTrailer = 60; // metres
    /// The trailer stands in the yard where he is. Miles round by its lane would only confuse him.
    public bool IsInTrailersYard => Icon == TargetIcon.Trailer && Target.Now is { } trailer && FindPlayer(out var here, out _) && roads?.YardAt(here)?.Contains(trailer) == true;
    /// Behind a place's fence: there he looks for a bay, or for the way out.
    public bool IsInYard => roads is { } known && FindPlayer(out var here, out _) && known.IsInYard(here);
    /// On a road, in the direction of one of its lanes.
    public bool IsOnLane => roads is { } known && FindPlayer(out var here, out float heading) && known.Nearest(here, Bearing.Forward(heading), out _, PlayerHeight, 4);
    /// Left to drive, in whole metres.
    public Live<int> Metres { get; } = new(0);
    public NextTurn Next => guidance?.Next ?? default;
    /// Where his road is, while he is on none. On the plan.
    public Vector2? WayBack => guidance?.WayBack;
    /// Metres that he would save by turning round on the road right here.
    public float TurningSaves => guidance?.TurningSaves ?? 0;
    public bool HasRoute => guidance?.HasRoute == true;
    public bool KnowsRoads => roads != null;
    /// On the plan, from the truck on. The same list all the time; Edition grows with every change.
    public IReadOnlyList<Vector2> Line => guidance?.Line ?? [];
    public int Edition { get; private set; }

    public Vector2 ToPlan(Vector3 place) => (place - Root).Plan();
    Vector3 Root => WorldRoot?.WorldPosition ?? default;

    /// Where the player is on the plan, and his heading in radians. False without a marked vehicle.
    public bool FindPlayer(out Vector2 place, out float heading)
    {
        (place, heading) = (default, 0);
        player ??= Game.Find<NavigatorPlayer>();
        if (player == null) return false;
        (place, heading) = (ToPlan(player.Thing.WorldPosition), Bearing.Of(player.Thing.Forward.Plan()));
        return true;
    }

    /// What the signs beside the player say. Empty beyond the roads.
    public (string Name, int Limit) Signs() => roads is { } known && FindPlayer(out var place, out float heading)
        && known.Nearest(place, Bearing.Forward(heading), out var lane, PlayerHeight, 15) ? known.SignsAt(lane) : ("", 0);
    public string NameOf(string road) => roads?.NameOf(road) ?? "";

    /// The middle of the lane beside a place in the world, a point for each metre, from so far behind it on. Who is on the road
    /// stays in his lane.
    public IEnumerable<Vector3> LaneBeside(Vector3 place, Vector3 ahead, float behind, float metres)
    {
        const float near = 15, far = 300; // metres
        var (here, root) = (place - Root, Root);
        if (roads is not { } known || !known.Nearest(here.Plan(), ahead.Plan(), out var lane, here.Y, near) && !known.NearestFrom(here.Plan(), here.Y, out lane, far)) return [];
        return known.Line(lane.Link, metres, Math.Max(0, lane.Along - behind)).Select(point => new Vector3(root.X + point.X, place.Y, root.Z + point.Y));
    }

    /// The same for who is set down there: along his way to the target, whichever way he looked before.
    public IEnumerable<Vector3> WayBeside(Vector3 place, Vector3 ahead, float behind, float metres)
    {
        var (here, root) = (place - Root, Root);
        if (wished is not { } goal || Measure(goal, here, default, turning: 0) is not { } way) return LaneBeside(place, ahead, behind, metres);
        return way.Lane(behind, metres).Select(point => new Vector3(root.X + point.X, place.Y, root.Z + point.Y));
    }

    /// How far to the right of straight on his road leads in so many metres.
    public float BendsBy(Thing vehicle, float metres)
    {
        const float near = 8; // metres
        var here = vehicle.WorldPosition - Root;
        if (roads is not { } known || !known.Nearest(here.Plan(), vehicle.Forward.Plan(), out var lane, here.Y, near) || !known.Onward(lane, metres, out var there, out _)) return 0;
        return Vector2.Dot(there - known.PointAt(lane.Link, lane.Along), Bearing.Right(known[lane.Link].HeadingAt(lane.Along)));
    }

    /// Whether a place in the world lies on a lane where nobody crosses, turns, or waits for a bar.
    public bool IsOpenRoad(Vector3 place)
    {
        const float within = 3; // metres
        var here = place - Root;
        return roads is { } known && known.Nearest(here.Plan(), default, out var lane, here.Y, within) && known[lane.Link].Kind is LinkKind.Lane or LinkKind.Yard;
    }

    /// The one that the player reaches first by road: what lies just across the river can be far.
    public Thing? Nearest(IEnumerable<Thing> things)
    {
        if (!FindPlayer(out var here, out _)) return null;
        var (nearest, least) = (default(Thing), float.MaxValue);
        foreach (var (thing, straight) in things.Select(one => (one, Vector2.Distance(ToPlan(one.WorldPosition), here))).OrderBy(static one => one.Item2))
        {
            if (straight > least) break; // no road is shorter
            float metres = MetresTo(thing.WorldPosition) ?? float.MaxValue;
            if (nearest == null || metres < least) (nearest, least) = (thing, metres);
        }
        return nearest;
    }

    /// The one that costs him the least way to where he is led. Of two beside his way he wants the first.
    public Thing? OnTheWay(IEnumerable<Thing> things)
    {
        const float soon = .5f; // metres of detour that a metre until there is worth
        return Target.Now is not { } goal ? Nearest(things) : things.MinBy(thing => MetresTo(thing.WorldPosition) is { } there ? there * (1 + soon) + MetresFrom(thing.WorldPosition - Root, goal) : float.MaxValue);
    }

    float MetresFrom(Vector3 from, Vector2 goal) => roads!.NearestFrom(from.Plan(), from.Y, out var lane, AtTrailer)
        && Measure(new(goal.X, float.NaN, goal.Y), from, Bearing.Forward(roads[lane.Link].HeadingAt(lane.Along)), Guidance.Never) is { } way ? way.Metres : float.MaxValue;

    /// By road. None while the roads aren't known yet, or where none leads.
    public float? MetresTo(Vector3 place) => FindPlayer(out var here, out float heading)
        ? Measure(place - Root, new(here.X, PlayerHeight, here.Y), Bearing.Forward(heading), Turning)?.Metres : null;

    /// The way from one place to another, as the root has them.
    Guidance? Measure(Vector3 place, Vector3 from, Vector2 ahead, float turning)
    {
        if (roads is not { } known) return null;
        measure ??= new(known);
        measure.Turning = turning;
        return measure.Find(place, from, ahead) ? measure : null;
    }

    Guidance? measure;
    float Turning => player?.Thing.Get<VehicleController>() is { Hitch.IsAttached: true } ? Guidance.Never : Guidance.Alone;
    float PlayerHeight => player!.Thing.WorldPosition.Y - Root.Y;

    protected override void OnUpdate()
    {
        if (guidance == null)
        {
            if (roads is not { } known) return;
            (guidance, hand) = (new(known), new(known) { Practice = Practice });
            leads = guidance.Leads;
            Lead(); // he was asked before he knew the roads
        }
        since += Clock.Delta;
        if (since < every || !guidance.IsActive || !FindPlayer(out var place, out float heading)) return;
        guidance.Turning = Turning;
        guidance.Update(place, Bearing.Forward(heading), PlayerHeight, since);
        since = 0;
        Metres.Now = (int)MathF.Round(guidance.Metres);
        Edition++;
    }
}
