namespace Roadmirth.Simulation;

/// Who waits or comes where he has to go in a junction: before his nose, or in the corner that his trailer cuts.
sealed partial class PlayerWatch
{
    readonly List<Footprint> tail = [];

    /// He is led round a corner, or out of a yard, and others know his way.
    public bool IsTurningOff { get; private set; }

    /// As he is led, or as if he kept to his lane, which he does more or less.
    void ForeseeTail(IReadOnlyList<Footprint> claims)
    {
        const int most = 7;
        const float apart = 2.5f, fastest = 9, pinBehindFront = 1.2f, axleBeforeEnd = 3; // metres, m/s
        tail.Clear();
        foreach (var one in claims) tail.Add(one);
        if (IsTurningOff = tail.Count > 0) return;
        if (coupled < 2 || Link < 0 || speed is < .5f or > fastest || !IsTurning()) return;
        var (cab, trailer) = (bodies[0], bodies[1]);
        var pin = trailer.Centre + trailer.Forward * (trailer.HalfLength - pinBehindFront);
        var axle = trailer.Centre - trailer.Forward * (trailer.HalfLength - axleBeforeEnd);
        float back = Vector2.Dot(cab.Centre - pin, cab.Forward), length = Vector2.Distance(pin, axle), at = Front - cab.HalfLength - back;
        var link = graph.Links[Link];
        while (tail.Count < most)
        {
            at += apart;
            if (at > link.Length && link.Next.Length > 0) (at, link) = (at - link.Length, graph.Links[link.Next[0]]);
            if (at < 0) pin += cab.Forward * apart; // not yet on it
            else pin = link.PointAt(at);
            var forward = Vector2.Normalize(pin - axle);
            axle = pin - forward * length;
            tail.Add(trailer with { Centre = pin - forward * (trailer.HalfLength - pinBehindFront), Heading = Bearing.Of(forward), HalfWidth = trailer.HalfWidth + .3f });
        }
    }

    /// His trailer isn't round yet. Out of a yard no lane of theirs leads.
    bool IsTurning()
    {
        const float folded = .12f, askew = .3f; // radians
        float its = bodies[1].Heading;
        return MathF.Abs(Bearing.Turn(bodies[0].Heading, its)) > folded && (graph.Links[Link].Turn != TurnWay.Straight || MathF.Abs(Bearing.Turn(graph.Links[Link].HeadingAt(Front), its)) > askew);
    }

    /// It stands where he is about to pass it: it needn't do more.
    public bool Passes(TrafficVehicle car)
    {
        const float soon = 8; // seconds
        return IsTurningOff && rests < soon && !NeedsRoomOf(car);
    }

    /// He stands in the yard, and hasn't begun to turn out of it.
    public bool IsBesideRoad
    {
        get
        {
            const float lane = 3; // metres
            var cab = bodies[0];
            return IsTurningOff && rests > 0 && !graph.Nearest(cab.Centre + cab.Forward * cab.HalfLength, default, out _, true, cab.Height, lane);
        }
    }

    /// It is in his way already, or has let him in for long enough: it drives on rather than back, and he comes after it.
    bool WaitsFor(TrafficVehicle car)
    {
        if (!IsNear(car) || !IsBesideRoad) return false;
        foreach (var part in tail) if (car.Touches(part)) return true;
        return car.GoesOn > 0;
    }

    bool IsNear(TrafficVehicle car) => Vector2.DistanceSquared(car.Front, Place) < 40 * 40;

    /// It has driven into the junction before him, out of his own lane. It goes on: where he'll be doesn't matter to it, or it would back
    /// off towards him.
    bool ComesBehind(TrafficVehicle car)
    {
        if (WaitsFor(car) || GoesFirst(car)) return true;
        if (Link < 0 || Vector2.Dot(car.Front - Place, bodies[0].Forward) < 0) return false;
        int from = graph.Links[Link].Area >= 0 ? graph.Links[Link].Previous[0] : Link;
        return car.Link == from || car.Trail[0] == from || car.Trail[1] == from;
    }

    /// He is led over to his own lane, and it is there, no farther back than he is, or has come round him: it drives on, and he comes after it. If it
    /// backed off, so would all behind it, for as long as he waits.
    bool GoesFirst(TrafficVehicle car)
    {
        const float behind = 3, alike = .8f; // metres, cosine
        var cab = bodies[0];
        var its = Bearing.Forward(car.Heading);
        float ahead = Vector2.Dot(car.Front + its * car.Kind.Nose - cab.Centre, cab.Forward) - cab.HalfLength, along = Vector2.Dot(its, cab.Forward);
        return IsTurningOff && (along > alike && ahead > -behind || car.GoesRound && along < -alike && ahead < 0);
    }

    public bool NeedsRoomOf(TrafficVehicle car)
    {
        if (ComesBehind(car)) return false;
        if (IsNear(car))
            foreach (var part in tail) if (car.Touches(part)) return true;
        return IsHeldUpBy(car);
    }

    /// He stands in a junction, since somebody waits there where his nose has to go.
    bool IsHeldUpBy(TrafficVehicle car)
    {
        const float hesitates = 2, near = 30, apart = 2, reach = 6; // seconds, metres
        if (!isInJunction || rests < hesitates || Vector2.DistanceSquared(car.Front, Place) > near * near || Vector2.Dot(Bearing.Forward(car.Heading), bodies[0].Forward) > 0) return false;
        for (float metres = apart; metres <= reach; metres += apart) if (car.Touches(CabAfter(metres))) return true;
        return false;
    }
}
