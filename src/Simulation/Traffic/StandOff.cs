namespace Roadmirth.Simulation;

/// Ways out when vehicles stand nose to nose and nobody can go on.
sealed class StandOff(LaneGraph graph, TrafficVehicle[] vehicles, RightOfWay rights, PlayerWatch player, Detour detour, Overtaking overtaking)
{
    const float hesitates = 1.5f, patience = 4, asks = 3, despairs = 15, sees = 30, touches = .4f, air = .3f, slide = .4f, wedged = 2.5f, givesRoom = 3, polite = 6;
    readonly Link[] links = graph.Links;

    /// Nose to nose with the player one drives round him. Until there is room for that, cars back off; so do those who are
    /// wedged beside his rig.
    public void Think(TrafficVehicle car)
    {
        if (car.GoesRound)
        {
            if (car.Idle > hesitates && car.PlayerGap < touches || car.MakesWay > 0 && player.NeedsRoomOf(car)) car.MakesWay = givesRoom; // the player has driven on into his way round
            if (car.MakesWay > 0 && player.Link >= 0) car.SideWished = 0; // and isn't in his lane any more
            if (detour.Continue(car)) overtaking.End(car);
            return;
        }
        if (car.IsPassing) return;
        if (car.BacksOut)
        {
            car.BacksOut = IsInStretch(car) && car.Idle < despairs;
            if (car.BacksOut) car.MakesWay = 1;
        }
        if (car.Idle > polite && player.IsBesideRoad) car.GoesOn = polite;
        if (car.Speed < 1 && player.NeedsRoomOf(car)) car.MakesWay = 1;
        float waits = car.PlayerGap < touches ? hesitates : patience; // he wants to get away from there
        bool isFacing = car.PlayerGap < sees && Vector2.Dot(Bearing.Forward(car.Heading), player.View) < .5f, isWedged = car.PlayerGap < wedged && car.Idle > waits;
        bool isLeft = player.IsLeft && car.Idle > waits && (car.PlayerGap < sees || car.Refused == Refusal.Player);
        if (!isFacing && !isWedged && !isLeft || IsBehindOthers(car) || player.Velocity.LengthSquared() > 9 || player.Passes(car))
        {
            (car.FacingPlayer, car.Retreats, car.AsksRound) = (0, false, false);
            return;
        }
        if (car.Speed < 1 || car.Retreats) car.FacingPlayer += TrafficFlow.ThinkSeconds;
        if (car.FacingPlayer < hesitates) return;
        var way = detour.Look(car);
        car.AsksRound = false;
        car.Retreats = way == Detour.Way.TooNear && car.FacingPlayer > waits || (isFacing || isWedged)
            && (way == Detour.Way.Barred || way == Detour.Way.TooShort && car.FacingPlayer > waits || way == Detour.Way.Taken && car.FacingPlayer > despairs);
        if (car.Retreats) LeaveStretch(car);
        // A hand's breadth farther back his way looks free again, and he would come at once.
        if (car.Retreats && car.PlayerGap < wedged) car.MakesWay = givesRoom;
        if (way == Detour.Way.Free) detour.Begin(car);
        else if (way == Detour.Way.Taken && car.FacingPlayer > asks) detour.Ask(car);
    }

    /// Nobody gets past him in a one-lane stretch: he leaves it, and so do those behind him.
    void LeaveStretch(TrafficVehicle car)
    {
        if (links[car.Link].Kind != LinkKind.OneLane) return;
        foreach (var other in vehicles) if (other is { Active: true, IsAdrift: false } && other.Link == car.Link && other.Along <= car.Along) other.BacksOut = true;
    }

    /// Or his nose is still over its line.
    bool IsInStretch(TrafficVehicle car) => links[car.Link] is var link && (link.Kind == LinkKind.OneLane
        || car.RouteCount > 0 && links[car.Route[0]].Kind == LinkKind.OneLane && car.Along + car.Kind.Nose + 1 > link.Length);

    /// Who comes on his own side and only asks for this one holds nobody: he waits until it is free.
    bool IsBehindOthers(TrafficVehicle car) =>
        car.Obstacle is { Kind: ObstacleKind.Vehicle, Vehicle: var other } && (vehicles[other].IsPassing || links[vehicles[other].Link].Twin != car.Link);

    /// Backwards along the path it came; the rear axle leads. Whoever stands behind is asked to back off too.
    public void BackOff(TrafficVehicle car, float way)
    {
        bool isAtEnd = car.Along - car.Kind.Back < way && car.Trail[0] < 0;
        if (isAtEnd || !MayLeaveLane(car, way)) { car.Speed = 0; return; }
        if (way <= 0) return;
        var kind = car.Kind;
        var front = OnPath(car, car.Along - way);
        var rear = car.Rear - Bearing.Forward(car.Heading) * way;
        rear = Vector2.Lerp(rear, OnPath(car, car.Along - way - kind.Wheelbase), Steered(way, kind.Wheelbase));
        float heading = Bearing.Of(front - rear);

        // The place that it would have then, with air around it and a metre more behind.
        var place = new Footprint(front - Bearing.Forward(heading) * (kind.End - kind.Nose + 1) / 2, heading, (kind.Nose + kind.End + 1) / 2, kind.Width / 2 + air, car.Height);
        if ((Blocked(car, place) ?? (car.HasTrailer ? Blocked(car, car.Trailer with { Centre = car.Trailer.Centre - Bearing.Forward(car.TrailerHeading) * (way + 1) }) : null)) is { } other)
        {
            car.Speed = 0;
            bool isBehind = Vector2.Dot(other.Front - car.Front, Bearing.Forward(car.Heading)) < 0;
            if (isBehind && other.Speed < .5f && (!car.IsPassing || car.GoesRound)) other.MakesWay = 1;
            return;
        }
        car.Along -= way;
        if (car.Along < 0) StepBack(car);
        (car.Front, car.Heading, car.Rear) = (front, heading, front - Bearing.Forward(heading) * kind.Wheelbase);
        if (kind.Towed is not { } towed) return;
        var axle = Vector2.Lerp(car.TrailerAxle - Bearing.Forward(car.TrailerHeading) * way, OnPath(car, car.Along - towed.Pin - towed.Axle), Steered(way, towed.Axle));
        car.TrailerHeading = Bearing.Of(car.KingPin - axle);
        car.TrailerAxle = car.KingPin - Bearing.Forward(car.TrailerHeading) * towed.Axle;
    }

    /// How much of its way back to the path a rear axle makes. Backwards a short vehicle turns away from it faster than a long one.
    static float Steered(float way, float length) => MathF.Min(.3f, 2 * way / length);

    /// A queue that is pushed into a junction would lock it: backwards, too, one needs a way that is open and that nobody crosses.
    bool MayLeaveLane(TrafficVehicle car, float way)
    {
        if (car.Along < car.Kind.Back || car.Along - car.Kind.Back >= way || car.Trail[0] < 0 || links[car.Trail[0]] is not { Area: >= 0 } before) return true;
        if (rights.Holds(car.Index, before.Area) || !rights.IsShut(before.Area, before.Slot) && rights.Retake(car, before.Area, before.Slot)) return true;
        // Whoever is still inside goes first: as long as he stands there, the junction is nobody's.
        foreach (var other in vehicles)
            if (other is { Active: true, IsPassing: false } && (other.Speed < .5f || other.Backwards) && links[other.Link] is var its && its.Area == before.Area && its.Next[0] == before.Next[0]) other.MakesWay = 1;
        return false;
    }

    /// The last resort of somebody who blocks both lanes after overtaking: he slips into his lane sideways, if there is room.
    public void SlideIn(TrafficVehicle car)
    {
        car.Speed = 0;
        float heading = links[car.Link].HeadingAt(car.Along), step = MathF.Min(car.Side, slide * TrafficFlow.StepSeconds);
        var right = Bearing.Right(heading);
        var cab = car.Cab;
        if (player.IsBeside(car, 1, 1) || Blocked(car, cab with { Centre = cab.Centre + right * MathF.Min(car.Side, slide) }) != null) return;
        car.Side -= step;
        car.Front += right * step;
        car.Heading += Math.Clamp(Bearing.Turn(car.Heading, heading), -.004f, .004f);
        car.Rear = car.Front - Bearing.Forward(car.Heading) * car.Kind.Wheelbase;
    }

    /// Who stands in a place. Somebody who is touched already only counts behind: one gets free of the others.
    TrafficVehicle? Blocked(TrafficVehicle car, in Footprint place)
    {
        const float dent = 2;
        foreach (var other in vehicles)
        {
            if (!other.Active || other == car || Vector2.DistanceSquared(other.Front, car.Front) > 900 || !other.Touches(place)) continue;
            bool isBehind = Vector2.Dot(other.Front - car.Front, Bearing.Forward(car.Heading)) < dent - car.Kind.Back;
            if (isBehind || !other.Touches(car.Cab) && !(car.HasTrailer && other.Touches(car.Trailer))) return other;
        }
        return null;
    }

    /// A point of the car's own track; negative distances lie on the links behind.
    Vector2 OnPath(TrafficVehicle car, float along)
    {
        var lane = links[car.Link];
        for (int i = 0; along < 0 && i < car.Trail.Length && car.Trail[i] >= 0; i++)
        {
            lane = links[car.Trail[i]];
            along += lane.Length;
        }
        return lane.PointAt(along) - Bearing.Right(lane.HeadingAt(along)) * car.Side;
    }

    /// Where it wanted to go in the end is chosen anew, if it has to.
    void StepBack(TrafficVehicle car)
    {
        if (car.RouteCount == car.Route.Length) car.RouteCount--;
        Array.Copy(car.Route, 0, car.Route, 1, car.RouteCount++);
        (car.Route[0], car.Link) = (car.Link, car.Trail[0]);
        Array.Copy(car.Trail, 1, car.Trail, 0, car.Trail.Length - 1);
        car.Trail[^1] = -1;
        car.Along += links[car.Link].Length;
    }
}
