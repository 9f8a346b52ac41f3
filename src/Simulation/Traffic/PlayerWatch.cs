namespace Roadmirth.Simulation;

/// Tells traffic where the player's rig is in its way, now and in the next second and a half.
sealed partial class PlayerWatch(LaneGraph graph, RightOfWay rights)
{
    const int guesses = 2, sweeps = 4;
    const float guessSeconds = .75f, aligned = .6f, inLane = 1.8f;

    /// Metres that he drives between two looks at most.
    public const float FarthestStep = 15;

    readonly Footprint[] bodies = new Footprint[8 + guesses + sweeps];
    int real, coupled, all, swept;
    float speed, waited, spread, bend, rests, left;
    bool isInJunction;

    public bool IsPresent { get; private set; }
    /// He was put somewhere else.
    public bool HasJumped { get; private set; }
    public Vector2 Place { get; private set; }
    public float Height => bodies[0].Height;
    public Vector2 View { get; private set; }
    public bool Honks { get; private set; }
    public bool WantsPast { get; private set; }
    bool getsIn;
    public Vector2 Velocity { get; private set; }
    /// The lane under the rig, or −1, and where the rig's ends are on it.
    public int Link { get; private set; } = -1;
    public float Front { get; private set; }
    public float Rear { get; private set; }
    /// The lane of his own that ends ahead, such as the trucks' at a toll, and how far his nose is on it.
    LanePlace joining = new(-1, 0);

    float Length => 2 * bodies[0].HalfLength + (coupled > 1 ? 2 * bodies[1].HalfLength - 2 : 0);

    public void Look(IPlayerRig? rig)
    {
        IsPresent = rig is { Bodies: > 0 };
        (Link, joining) = (-1, new(-1, 0));
        HasJumped = false;
        if (!IsPresent) { Forget(); return; }
        var before = Place;
        bool wasThere = real > 0;
        real = all = Math.Min(rig!.Bodies, bodies.Length - guesses - sweeps);
        for (int i = 0; i < real; i++) bodies[i] = rig.BodyAt(i);
        spread = 25; // he may have walked away from his truck
        for (int i = 1; i < real; i++) spread = MathF.Max(spread, Vector2.Distance(bodies[i].Centre, bodies[0].Centre) + bodies[i].HalfLength);
        (speed, coupled, Place, View, Honks, WantsPast, getsIn) = (rig.Speed, rig.Coupled, bodies[0].Centre, rig.View, rig.Honks, rig.WantsPast, rig.GetsIn);
        HasJumped = wasThere && Vector2.Distance(before, Place) > FarthestStep;
        var forward = bodies[0].Forward;
        Velocity = forward * speed;
        if (MathF.Abs(speed) > .5f) Guess(rig.TurnRate);
        Sweep(rig.TurnRate);
        if (FindLane(forward, out var lane))
        {
            Link = lane.Link;
            Front = lane.Along + bodies[0].HalfLength;
            Rear = lane.Along - bodies[0].HalfLength - (coupled > 1 ? 2 * bodies[1].HalfLength - 1 : 0);
            left = Vector2.Dot(graph.Links[Link].PointAt(lane.Along) - Place, Bearing.Right(graph.Links[Link].HeadingAt(lane.Along)));
        }
        if (graph.Nearest(Place, forward, out var any, false, bodies[0].Height, inLane) && graph.Links[any.Link].Joins.Link >= 0) joining = any with { Along = any.Along + bodies[0].HalfLength };
        for (int i = coupled; i < real; i++) StandBehind(bodies[i]);
        ForeseeTail(rig.Claims);
        if (Link < 0 && graph.Nearest(Place, -forward, out var against, true, bodies[0].Height, inLane)) rights.SeePlayer(against.Link, against.Along - bodies[0].HalfLength, 0);
        else rights.SeePlayer(Link, Rear, MathF.Max(0, speed));
        rights.SeePlayerRest(MathF.Abs(speed) < .5f, coupled > 1);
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
        real = all = swept = 0;
        tail.Clear();
        isInJunction = IsTurningOff = false;
        rights.LetPlayerIn(-1, -1);
        rights.ExpectNobody();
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

    /// Who turns into a road needs more of it than he covers, also while he waits for those who stand there.
    void Sweep(float turnRate)
    {
        const float apart = 2.5f, fastest = 6, tightest = .12f, patience = 25, across = .3f, near = 5; // metres, m/s, radians a metre, seconds
        (swept, isInJunction) = (all, false);
        rests = MathF.Abs(speed) < .5f ? rests + TrafficFlow.ThinkSeconds : 0;
        if (speed > .5f) bend = Math.Clamp(turnRate / speed, -tightest, tightest);
        var cab = bodies[0];
        if (speed is < -.5f or > fastest || rests > patience || !graph.Nearest(cab.Centre + cab.Forward * cab.HalfLength, default, out var lane, true, cab.Height, rests > 0 ? inLane : near)) return;
        var road = graph.Links[lane.Link];
        isInJunction = road.Area >= 0;
        if (isInJunction || MathF.Abs(MathF.Sin(Bearing.Turn(road.HeadingAt(lane.Along), cab.Heading))) < across) return;
        for (float ahead = apart; ahead <= apart * sweeps; ahead += apart) bodies[swept++] = CabAfter(ahead);
    }

    /// Where the cab is so many metres on, if he keeps his wheel as it is.
    Footprint CabAfter(float metres) => bodies[0] with
    {
        Centre = bodies[0].Centre + Bearing.Forward(bodies[0].Heading + bend * metres / 2) * metres, Heading = bodies[0].Heading + bend * metres,
    };

    // ---- Single vehicles ----

    /// Free metres ahead of a vehicle's bumper until its path meets the rig, and how fast the rig moves along that path.
    public float Gap(TrafficVehicle car, out float along)
    {
        const float joins = .9f; // cosine: he turns into the lane of whoever comes along it, at a narrow angle
        along = 0;
        if (!IsPresent) return float.MaxValue;
        float reach = MathF.Min(95, 16 + car.Speed * 1.5f + car.Speed * car.Speed / 3.5f);
        if (Vector2.DistanceSquared(car.Front, Place) > (reach + spread) * (reach + spread)) return float.MaxValue;
        float half = car.Kind.Width / 2 + .3f;
        bool isFirst = ComesBehind(car), isInside = graph.Links[car.Link].Area >= 0;
        var path = new PathAhead(graph.Links, car, reach);
        while (path.MoveOn())
        {
            for (int b = 0; b < (isFirst ? real : swept); b++)
            {
                if (bodies[b].Distance(path.Point, path.Height) > half || b >= all && !WaitsFor(bodies[b], path, car.Speed)) continue;
                bool across = MathF.Abs(MathF.Sin(Bearing.Turn(path.Heading, bodies[b].Heading))) > .55f;
                if (b >= real && (!across || isInside && path.Ahead < car.Speed * car.Speed / 6)) continue; // it would come to rest right before him
                along = across ? 0 : Vector2.Dot(Velocity, Bearing.Forward(path.Heading));
                return MathF.Max(.05f, path.Ahead - .4f);
            }
            if (isFirst) continue;
            foreach (var part in tail)
                if (part.Distance(path.Point, path.Height) <= half && WaitsFor(part, path, car.Speed, IsTurningOff ? joins : .5f)) return MathF.Max(.05f, path.Ahead - .4f);
        }
        return float.MaxValue;
    }

    /// Whoever comes towards that place, and can still stop.
    static bool WaitsFor(in Footprint swept, in PathAhead path, float speed, float alike = .5f) =>
        path.Ahead >= speed * speed / 6 && Vector2.Dot(Bearing.Forward(path.Heading), swept.Forward) < alike;

    /// Where two lanes become one, whoever is ahead goes first: metres until a car has to be behind him. It may be nearer by a
    /// little, since he needs the room and sees less.
    public float GapBeforeJoin(TrafficVehicle car, out float along)
    {
        const float decides = 30, yields = 6, moves = 1; // metres, metres, m/s
        along = 0;
        if (joining.Link < 0 || speed < moves) return float.MaxValue;
        var (other, from) = graph.Links[joining.Link].Joins;
        float start = 0, nose = car.Along + car.Kind.Nose;
        for (int link = car.Link, i = 0; link != other; link = car.Route[i++])
        {
            if (i >= car.RouteCount || start > decides * 3) return float.MaxValue;
            start += graph.Links[link].Length;
        }
        var (mine, its) = (graph.Links[joining.Link], graph.Links[other]);
        float left = start + its.Length - nose, leftToHim = mine.Length - joining.Along, toJoin = start + its.Joins.From - nose;
        if (joining.Along < from - decides || left < leftToHim - yields || toJoin < car.Speed * car.Speed / 6) return float.MaxValue;
        float behind = left - leftToHim - Length;
        if (behind <= 0) return MathF.Max(.3f, toJoin); // beside him
        along = speed;
        return behind;
    }

    /// He comes towards a car, and cuts a bend or drives too far to the left: it needn't wait until he is past.
    public bool LeansTowards(TrafficVehicle car)
    {
        const float near = 90, little = .5f;
        return Link >= 0 && left > little && graph.Links[car.Link].Twin == Link && Vector2.DistanceSquared(car.Front, Place) < near * near && Vector2.Dot(Bearing.Forward(car.Heading), Place - car.Front) > -Length;
    }

    /// He comes towards a car with a trailer, where the road bends so much that it needs some of the other lane.
    public bool ComesRoundBend(TrafficVehicle car)
    {
        const float near = 70, tight = 1 / 60f;
        if (coupled < 2 || Vector2.DistanceSquared(car.Front, Place) > near * near || Vector2.Dot(Bearing.Forward(car.Heading), Place - car.Front) < -Length) return false;
        var lane = graph.Links[car.Link];
        return Link >= 0 && lane.Twin == Link && MathF.Max(MathF.Abs(lane.BendAt(car.Along)), MathF.Abs(lane.BendAt(car.Along + near / 3))) > tight;
    }

    /// Metres from a place to the far end of the rig, along a direction.
    public float EndFrom(Vector2 place, Vector2 forward)
    {
        float end = float.MinValue;
        for (int b = 0; b < coupled; b++)
            end = MathF.Max(end, Vector2.Dot(bodies[b].Centre - place, forward) + bodies[b].HalfLength * MathF.Abs(Vector2.Dot(bodies[b].Forward, forward)));
        return end;
    }

    /// Whether a part of the rig, or a trailer beside it, lies within a distance of a point, or is about to.
    public bool IsOn(Vector2 point, float height, float reach)
    {
        for (int b = 0; b < swept; b++) if ((b < real || b >= all) && bodies[b].Distance(point, height) < reach) return true;
        if (IsTurningOff) foreach (var part in tail) if (part.Distance(point, height) < reach) return true;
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
