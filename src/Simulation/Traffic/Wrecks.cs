namespace Roadmirth.Simulation;

/// Vehicles that were hit and no longer follow their lanes. Others stop for them or drive around, and keep out of
/// junctions where one lies in the way. A driver who can goes on after a moment.
sealed class Wrecks(LaneGraph graph, RightOfWay rights, TrafficVehicle[] vehicles)
{
    const float shock = 3, freesItself = 6, turnsRound = 8, pushed = 3, mostTurn = 1.1f, mostAside = 7;
    readonly Link[] links = graph.Links;
    readonly List<TrafficVehicle> all = [];

    public void Add(TrafficVehicle car) => all.Add(car);

    /// Ten times a second, and only when there are any.
    public void Refresh()
    {
        if (all.Count == 0) return;
        all.RemoveAll(static car => !car.Active || !car.IsAdrift);
        foreach (var area in graph.Areas)
        {
            ulong blocked = 0;
            for (int slot = 0; slot < area.Links.Length; slot++)
                if (IsBlocked(area, links[area.Links[slot]])) blocked |= 1ul << slot;
            rights.BlockByWrecks(area.Id, blocked);
        }
    }

    bool IsBlocked(ConflictArea area, Link way)
    {
        foreach (var car in all)
        {
            if (Vector2.Distance(car.Front, area.Centre) > area.Radius + 20) continue;
            var cab = car.Cab;
            for (int i = 0; i < way.Points.Length; i += 2) if (cab.Distance(way.Points[i], way.Heights[i]) < 1.45f) return true;
        }
        return false;
    }

    /// Free metres ahead of a vehicle until its path meets one, and which one.
    public float Gap(TrafficVehicle car, out int wreck)
    {
        wreck = -1;
        if (all.Count == 0) return float.MaxValue;
        float reach = 16 + car.Speed * 1.5f + car.Speed * car.Speed / 3.5f, half = car.Kind.Width / 2 + .3f;
        var path = new PathAhead(links, car, reach);
        while (path.MoveOn())
            foreach (var other in all)
            {
                if (other == car || other.Cab.Distance(path.Point, path.Height) > half) continue;
                wreck = other.Index;
                return MathF.Max(.05f, path.Ahead - .4f);
            }
        return float.MaxValue;
    }

    /// Who stands beside a lane glides over into it: before a bridge there must be ground all the way.
    static bool MissesBridge(Link link, float along, float right)
    {
        const float glides = 35, tail = 12, kerb = 1.6f, otherKerb = -5.2f; // metres; from the lane's middle
        if (right is > otherKerb and < kerb) return false;
        foreach (var (from, to) in link.Narrow) if (from < along + glides && to > along - tail) return true;
        return false;
    }

    /// Who lies across a road shunts round into the lane that takes him less. He would shut it for as long as somebody looks.
    bool FindAcross(Vector2 front, float height, float heading, out LanePlace lane)
    {
        if (!graph.Nearest(front, default, out lane, true, height, 8)) return false;
        var link = links[lane.Link];
        if (link.Twin >= 0 && MathF.Cos(Bearing.Turn(link.HeadingAt(lane.Along), heading)) < 0) lane = new(link.Twin, links[link.Twin].Length * (1 - lane.Along / link.Length));
        return true;
    }

    /// Where its body has got to. True when its driver can go on from there: he has stood a moment, near a lane that leads his way.
    public bool Lies(TrafficVehicle car, Vector2 front, float height, float heading, float speed)
    {
        (car.Front, car.Height, car.Heading, car.Speed) = (front, height, heading, speed);
        car.Rear = front - Bearing.Forward(heading) * car.Kind.Wheelbase;
        if (car.Kind.Towed is { } towed) car.TrailerAxle = car.KingPin - Bearing.Forward(car.TrailerHeading) * towed.Axle;
        car.Shock = speed < pushed ? car.Shock + TrafficFlow.StepSeconds : 0;
        bool isLost = car.Shock > turnsRound;
        if (car.Shock < shock || !graph.Nearest(front, Bearing.Forward(heading), out var lane, true, height, 8) && !(isLost && FindAcross(front, height, heading, out lane))) return false;
        var link = links[lane.Link];
        bool fits = (isLost || MathF.Abs(Bearing.Turn(link.HeadingAt(lane.Along), heading)) < mostTurn) && Vector2.Distance(link.PointAt(lane.Along), front) < mostAside;
        float ahead = Vector2.Dot(front - link.PointAt(lane.Along), Bearing.Forward(link.HeadingAt(lane.Along))); // a lane's points lie metres apart
        (car.Link, car.Along) = (lane.Link, Math.Clamp(lane.Along + ahead, 0, link.Length));
        fits &= (isLost || link.Kind != LinkKind.Turn) && !MissesBridge(link, car.Along, Vector2.Dot(front - link.PointAt(car.Along), Bearing.Right(link.HeadingAt(car.Along))));
        return fits && (car.Shock > freesItself || !vehicles.Any(other => other.Active && other != car && other.Cab.Touches(car.Cab)));
    }
}
