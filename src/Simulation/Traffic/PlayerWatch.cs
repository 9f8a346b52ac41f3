namespace Roadmirth.Simulation;

/// The player's truck and trailers, as traffic sees them: in the region's own frame.
public interface IPlayerRig
{
    /// The truck first, then what hangs on it, then trailers that stand around.
    int Bodies { get; }
    /// How many of them hold together.
    int Coupled { get; }
    Footprint BodyAt(int index);
    /// m/s along the truck, negative backwards.
    float Speed { get; }
    /// Radians a second, right is positive.
    float TurnRate { get; }
    Vector2 View { get; }
}

/// Tells traffic where the player's rig is in its way, now and in the next second and a half.
sealed class PlayerWatch(LaneGraph graph, RightOfWay rights)
{
    const int guesses = 2;
    const float guessSeconds = .75f, aligned = .6f, farthestStep = 15, inLane = 1.8f;

    readonly Footprint[] bodies = new Footprint[8 + guesses];
    int real, coupled, all;
    float speed, waited, spread;

    public bool IsPresent { get; private set; }
    /// He was put somewhere else.
    public bool HasJumped { get; private set; }
    public Vector2 Place { get; private set; }
    public float Height => bodies[0].Height;
    public Vector2 View { get; private set; }
    public Vector2 Velocity { get; private set; }
    /// The lane under the rig, or −1, and where the rig's ends are on it.
    public int Link { get; private set; } = -1;
    public float Front { get; private set; }
    public float Rear { get; private set; }

    float Length => 2 * bodies[0].HalfLength + (coupled > 1 ? 2 * bodies[1].HalfLength - 2 : 0);

    public void Look(IPlayerRig? rig)
    {
        IsPresent = rig is { Bodies: > 0 };
        Link = -1;
        HasJumped = false;
        if (!IsPresent) { Forget(); return; }
        var before = Place;
        bool wasThere = real > 0;
        real = all = Math.Min(rig!.Bodies, bodies.Length - guesses);
        for (int i = 0; i < real; i++) bodies[i] = rig.BodyAt(i);
        spread = 25; // he may have walked away from his truck
        for (int i = 1; i < real; i++) spread = MathF.Max(spread, Vector2.Distance(bodies[i].Centre, bodies[0].Centre) + bodies[i].HalfLength);
        (speed, coupled, Place, View) = (rig.Speed, rig.Coupled, bodies[0].Centre, rig.View);
        HasJumped = wasThere && Vector2.Distance(before, Place) > farthestStep;
        var forward = bodies[0].Forward;
        Velocity = forward * speed;
        if (MathF.Abs(speed) > .5f) Guess(rig.TurnRate);
        if (graph.Nearest(Place, forward, out var lane, true, bodies[0].Height, 3))
        {
            Link = lane.Link;
            Front = lane.Along + bodies[0].HalfLength;
            Rear = lane.Along - bodies[0].HalfLength - (coupled > 1 ? 2 * bodies[1].HalfLength - 1 : 0);
        }
        for (int i = coupled; i < real; i++) StandBehind(bodies[i]);
        if (Link < 0 && graph.Nearest(Place, -forward, out var against, true, bodies[0].Height, inLane)) rights.SeePlayer(against.Link, against.Along - bodies[0].HalfLength, 0);
        else rights.SeePlayer(Link, Rear, MathF.Max(0, speed));
        rights.SeePlayerRest(MathF.Abs(speed) < .5f);
        BlockJunctions();
        Approach();
    }

    /// A trailer that was left in the lane close behind the truck is one obstacle with it.
    void StandBehind(in Footprint trailer)
    {
        const float close = 25;
        if (Link < 0 || !graph.Nearest(trailer.Centre, trailer.Forward, out var lane, true, trailer.Height, 3) || lane.Link != Link) return;
        if (lane.Along < Front && lane.Along + trailer.HalfLength > Rear - close) Rear = MathF.Min(Rear, lane.Along - trailer.HalfLength);
    }

    void Forget()
    {
        if (real == 0) return;
        (real, all) = (0, 0);
        rights.LetPlayerIn(-1, -1);
        rights.SeePlayer(-1, 0, 0);
        foreach (var area in graph.Areas) rights.BlockByPlayer(area.Id, 0);
    }

    /// Where the cab will be, on its arc.
    void Guess(float turnRate)
    {
        var cab = bodies[0];
        for (int i = 1; i <= guesses; i++)
        {
            float ahead = guessSeconds * i;
            var centre = cab.Centre + Bearing.Forward(cab.Heading + turnRate * ahead / 2) * (speed * ahead);
            bodies[all++] = cab with { Centre = centre, Heading = cab.Heading + turnRate * ahead };
        }
    }

    // ---- Junctions ----

    /// Traffic expects him in a junction when he has priority and is near, when he can't stop any more,
    /// or when he has waited at the line for a few seconds.
    void Approach()
    {
        int area = -1;
        float left = 0;
        if (Link >= 0)
        {
            left = graph.Links[Link].Length - Front;
            foreach (int next in graph.Links[Link].Next) area = Math.Max(area, graph.Links[next].Area);
        }
        if (area < 0 || left > 90) { waited = 0; rights.LetPlayerIn(-1, -1); return; }
        bool first = rights.IsFirst(area, Link), mayGo = first || !graph.Areas[area].HasLights;
        if (MathF.Abs(speed) > 2 || left > 9) waited = 0;
        else if (mayGo) waited += TrafficFlow.ThinkSeconds; // stands still while his light is red
        if (waited > 26) waited = -20; // he seems to rest there
        bool comes = speed > 2 && left < (first ? speed * 4.5f : speed * speed / 6 + 1);
        rights.LetPlayerIn(comes || waited > 6 && mayGo ? area : -1, Link);
    }

    void BlockJunctions()
    {
        foreach (var area in graph.Areas)
        {
            ulong blocked = 0;
            float away = Vector2.Distance(area.Centre, Place) - area.Radius;
            if (away < 45)
                for (int slot = 0; slot < area.Links.Length; slot++)
                    if (Covers(graph.Links[area.Links[slot]])) blocked |= 1ul << slot;
            if (away < 6) blocked |= InTheWayOf(area);
            rights.BlockByPlayer(area.Id, blocked);
        }
    }

    /// Inside a junction the rig counts like traffic: whatever crosses a way that it may be on waits until its tail is through.
    ulong InTheWayOf(ConflictArea area)
    {
        ulong blocked = 0;
        var nose = bodies[0].Centre + bodies[0].Forward * bodies[0].HalfLength;
        for (int mine = 0; mine < area.Links.Length; mine++)
        {
            float at = PlaceOn(graph.Links[area.Links[mine]], nose);
            if (at < 0) continue;
            for (int other = 0; other < area.Links.Length; other++)
                if (area.Conflicts(mine, other) && at - Length < area.Overlap[mine, other].To || Sweeps(graph.Links[area.Links[mine]], graph.Links[area.Links[other]])) blocked |= 1ul << other;
        }
        return blocked;
    }

    /// Whether his trailer, which cuts a left turn, needs room of a way beside it.
    bool Sweeps(Link mine, Link other)
    {
        const float cut = 5;
        if (coupled < 2 || mine.Turn != TurnWay.Left || mine.Previous[0] == other.Previous[0]) return false;
        foreach (var point in mine.Points)
            foreach (var its in other.Points) if (Vector2.DistanceSquared(point, its) < cut * cut) return true;
        return false;
    }

    /// How far along a link the rig's nose is, if it may be driving there.
    float PlaceOn(Link link, Vector2 nose)
    {
        float best = 2.3f * 2.3f, at = -1;
        for (int i = 3; i < link.Points.Length; i++)
        {
            float away = Vector2.DistanceSquared(link.Points[i], nose);
            if (away < best && IsAligned(link.Headings[i], bodies[0]) && MathF.Abs(link.Heights[i] - bodies[0].Height) < LaneGraph.Storey) (best, at) = (away, link.Along(i));
        }
        return at;
    }

    static bool IsAligned(float heading, in Footprint body) => MathF.Abs(Bearing.Turn(heading, body.Heading)) < aligned;

    bool Covers(Link link)
    {
        for (int i = 0; i < link.Points.Length; i += 2)
            for (int b = 0; b < all; b++)
            {
                if (bodies[b].Distance(link.Points[i], link.Heights[i]) > 1.45f) continue;
                // Follow it instead, or he waits at the line.
                if (IsAligned(link.Headings[i], bodies[b]) && (b >= real || speed > 3 || i < 4)) continue;
                return true;
            }
        return false;
    }

    // ---- Single vehicles ----

    /// Free metres ahead of a vehicle's bumper until its path meets the rig, and how fast the rig moves along that path.
    public float Gap(TrafficVehicle car, out float along)
    {
        along = 0;
        if (!IsPresent) return float.MaxValue;
        float reach = MathF.Min(95, 16 + car.Speed * 1.5f + car.Speed * car.Speed / 3.5f);
        if (Vector2.DistanceSquared(car.Front, Place) > (reach + spread) * (reach + spread)) return float.MaxValue;
        float half = car.Kind.Width / 2 + .3f;
        var path = new PathAhead(graph.Links, car, reach);
        while (path.MoveOn())
            for (int b = 0; b < all; b++)
            {
                if (bodies[b].Distance(path.Point, path.Height) > half) continue;
                bool across = MathF.Abs(MathF.Sin(Bearing.Turn(path.Heading, bodies[b].Heading))) > .55f;
                if (b >= real && !across) continue;
                along = across ? 0 : Vector2.Dot(Velocity, Bearing.Forward(path.Heading));
                return MathF.Max(.05f, path.Ahead - .4f);
            }
        return float.MaxValue;
    }

    /// Metres from a place to the far end of the rig, along a direction.
    public float EndFrom(Vector2 place, Vector2 forward)
    {
        float end = float.MinValue;
        for (int b = 0; b < coupled; b++)
            end = MathF.Max(end, Vector2.Dot(bodies[b].Centre - place, forward) + bodies[b].HalfLength * MathF.Abs(Vector2.Dot(bodies[b].Forward, forward)));
        return end;
    }

    /// Whether a part of the rig, or a trailer beside it, lies within a distance of a point.
    public bool IsOn(Vector2 point, float height, float reach)
    {
        for (int b = 0; b < real; b++) if (bodies[b].Distance(point, height) < reach) return true;
        return false;
    }

    /// Whether the rig is beside a vehicle, or so close ahead or behind that it can't move over.
    public bool IsBeside(TrafficVehicle car, float behind, float ahead)
    {
        if (!IsPresent || Vector2.DistanceSquared(car.Front, Place) > 45 * 45) return false;
        Vector2 forward = Bearing.Forward(car.Heading), right = Bearing.Right(car.Heading);
        for (int b = 0; b < real; b++)
        {
            var away = bodies[b].Centre - car.Front;
            float along = Vector2.Dot(away, forward), half = bodies[b].HalfLength;
            if (MathF.Abs(Vector2.Dot(away, right)) < 7 && along + half > -car.Kind.Back - behind && along - half < car.Kind.Nose + ahead) return true;
        }
        return false;
    }
}
