namespace Roadmirth.Simulation;

/// Moves vehicles along their lanes: forwards, sideways, and backwards when there is no other way.
sealed class Motion(LaneGraph graph, StandOff standOff, RoutePicker routes)
{
    const float seconds = TrafficFlow.StepSeconds, strongestBrake = 7, retreatSpeed = 2, leaveSpeed = 3.5f, pushed = 5, widest = .9f;
    readonly Link[] links = graph.Links;

    /// Moves a vehicle by one step. False when it has left the region.
    public bool Move(TrafficVehicle car)
    {
        if (car.IsShaken) return Skid(car);
        bool forward = Obey(car);
        if (car.MakesWay > 0) car.MakesWay -= seconds;
        if (car.Hurries > 0) car.Hurries -= seconds;
        if (car.GoesOn > 0) car.GoesOn -= seconds;
        if (car.Retreats || car.MakesWay > 0) (forward, car.Acceleration) = (false, Towards(car, car.BacksOut ? leaveSpeed : retreatSpeed, 1));
        if (forward == car.Backwards) (car.Backwards, car.Speed) = (!forward, 0); // one direction ends at a standstill

        float before = car.Speed;
        car.Speed = MathF.Max(0, before + car.Acceleration * seconds);
        float way = (before + car.Speed) / 2 * seconds;
        bool isLeftOut = car.IsPassing && car.Idle > 6 && car.SideWished <= 0 && car.Side > .4f;
        if (isLeftOut) standOff.SlideIn(car);
        else if (!forward) standOff.BackOff(car, way);
        else if (way > 0 && !Advance(car, way)) return false;
        car.Settle(links[car.Link], links);
        car.Blinker = Blink(car);
        return true;
    }

    /// Pushed along its lane with locked wheels, and no further aside than the lane is wide.
    bool Skid(TrafficVehicle car)
    {
        float before = car.Speed, slip = car.Slip;
        (car.Speed, car.Slip) = (MathF.Max(0, before - strongestBrake * seconds), MathF.Sign(slip) * MathF.Max(0, MathF.Abs(slip) - strongestBrake * seconds));
        car.Acceleration = -strongestBrake;
        if (car.Speed < pushed && (car.Shaken -= seconds) <= 0) car.Gather();
        float way = (before + car.Speed) / 2 * seconds, side = Math.Clamp(car.Side + (slip + car.Slip) / 2 * seconds, MathF.Min(car.Side, -widest), MathF.Max(car.Side, widest));
        if (way > 0 && car.Backwards) standOff.BackOff(car, way);
        else if (way > 0 && !Advance(car, way)) return false;
        car.Shift(side);
        car.Settle(links[car.Link], links);
        return true;
    }

    /// The strongest wish of its behaviours. True when it is to drive forwards.
    static bool Obey(TrafficVehicle car)
    {
        bool forward = true;
        for (int i = car.Behaviours.Count - 1, best = 0; i >= 0; i--)
        {
            var wish = car.Behaviours[i].Execute(car, seconds);
            if (wish.Done) { car.Behaviours.RemoveAt(i); continue; }
            if (wish.Priority <= best) continue;
            (best, forward) = (wish.Priority, wish.Forward);
            float wished = wish.Brake > 0 ? -strongestBrake * wish.Brake : Towards(car, wish.AllowedSpeed, 1);
            car.Acceleration = forward ? MathF.Min(car.Acceleration, wished) : wished;
        }
        return forward;
    }

    static float Towards(TrafficVehicle car, float speed, float most) => Math.Clamp((speed - car.Speed) / .5f, -4, most);

    bool Advance(TrafficVehicle car, float way)
    {
        car.Along += way;
        while (car.Along > links[car.Link].Length)
        {
            if (links[car.Link].LeavesRegion || car.RouteCount == 0) return false;
            car.Along -= links[car.Link].Length;
            Array.Copy(car.Trail, 0, car.Trail, 1, car.Trail.Length - 1);
            (car.Trail[0], car.Link) = (car.Link, car.Route[0]);
            Array.Copy(car.Route, 1, car.Route, 0, --car.RouteCount);
            routes.Extend(car);
        }
        // Sideways no faster than the wheels can steer; the last metre fades out.
        var lane = links[car.Link];
        float off = car.SideWished + car.Aside(links) - car.Side, steepest = car.GoesRound ? .8f : car.Speed < 4 ? .5f : .3f;
        car.Side += Math.Clamp(off * .4f, -steepest, steepest) * way;
        car.Drag(lane.PointAt(car.Along) - Bearing.Right(lane.HeadingAt(car.Along)) * car.Side);
        return true;
    }

    int Blink(TrafficVehicle car)
    {
        if (car.SideWished > 1) return -1;
        if (car.SideWished == 0 && car.Side > 1) return 1;
        var way = links[car.Link];
        if (way.Kind != LinkKind.Turn && car.RouteCount > 0 && way.Length - car.Along < 45) way = links[car.Route[0]];
        return way.Kind != LinkKind.Turn ? 0 : way.Turn switch { TurnWay.Left => -1, TurnWay.Right => 1, _ => 0 };
    }
}
