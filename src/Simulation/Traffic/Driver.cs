namespace Roadmirth.Simulation;

/// Decides a vehicle's acceleration from everything ahead of it.
sealed class Driver(LaneGraph graph, Occupancy occupancy, RightOfWay rights, Booms booms, PlayerWatch player, Wrecks wrecks)
{
    const float braking = 1.4f, apart = .35f, beforeLine = .8f;
    /// Trailers that turn in beside him cut the corner. Where lights are, the line itself lies farther back.
    const float beforeCorner = 3, beforePlayer = 7, waits = 1;
    readonly Link[] links = graph.Links;

    /// What is seen along the route, in metres from the front bumper.
    struct Sight
    {
        public float Gap, LeaderSpeed, AreaAt, BoomAt, Wished;
        public int Leader, Area, Slot;
    }

    /// Drivers decide ten times a second (`think`) and only keep to it between.
    public float Accelerate(TrafficVehicle car, bool think)
    {
        var kind = car.Kind;
        var here = links[car.Link];
        if (here.Area >= 0 && !rights.Holds(car.Index, here.Area) && !(think && rights.Retake(car, here.Area, here.Slot))) return -CarFollowing.Strongest;
        var sight = Look(car);
        bool passing = car.IsPassing;
        float free = CarFollowing.Free(car.Speed, WishedSpeed(car, sight.Wished), kind.Strength * (passing ? 1.3f : 1), kind.Comfort);
        float least = free;
        car.Obstacle = new() { Distance = float.MaxValue };

        if (sight.Leader >= 0)
            Consider(ObstacleKind.Vehicle, sight.Gap, sight.LeaderSpeed, passing ? 1.2f : kind.Gap, passing ? .7f : kind.Headway, sight.Leader);

        bool holds = sight.Area >= 0 && rights.HasWay(car.Index, sight.Area);
        if (sight.Area >= 0)
        {
            float decide = car.Speed * car.Speed / (2 * 2.3f) + car.Speed * .8f + 6;
            if (think) holds = AskForWay(car, sight, holds, decide);
            if (!holds && sight.AreaAt < .2f) least = -CarFollowing.Strongest;
            if (!holds && sight.AreaAt < decide) StopAt(ObstacleKind.StopLine, sight.AreaAt, car.Refused == Refusal.Player ? beforePlayer : graph.Areas[sight.Area].HasLights ? beforeLine : beforeCorner);
        }
        bool waits = sight.Area >= 0 && !holds && sight.AreaAt < 60;
        car.StopAhead = waits && (graph.Areas[sight.Area].HasLights || rights.IsShut(sight.Area, sight.Slot));
        car.GiveWayAhead = waits && !car.StopAhead;

        if (sight.BoomAt < float.MaxValue) StopAt(ObstacleKind.Boom, sight.BoomAt, beforeLine);

        if (think)
        {
            (car.PlayerGap, car.WreckGap) = (player.Gap(car, out car.PlayerSpeed), wrecks.Gap(car, out car.Wreck));
            if (player.GapBeforeJoin(car, out float along) is var gap && gap < car.PlayerGap) (car.PlayerGap, car.PlayerSpeed) = (gap, along);
            if (player.GapToLetIn(car, out along) is var room && room < car.PlayerGap) (car.PlayerGap, car.PlayerSpeed) = (room, along);
        }
        else
        {
            if (car.PlayerGap < 1000) car.PlayerGap -= (car.Speed - car.PlayerSpeed) * TrafficFlow.StepSeconds;
            if (car.Wreck >= 0) car.WreckGap -= car.Speed * TrafficFlow.StepSeconds;
        }
        if (car.Wreck >= 0) Consider(ObstacleKind.Vehicle, car.WreckGap, 0, passing ? .8f : kind.LeavesFree, passing ? .6f : kind.Headway, car.Wreck);
        if (car.PlayerGap < 1000)
            Consider(ObstacleKind.Player, car.PlayerGap, MathF.Max(-6, car.PlayerSpeed), passing ? .8f : kind.LeavesFree, passing ? .6f : kind.Headway, -1);
        return least;

        void StopAt(ObstacleKind what, float distance, float before) =>
            Consider(what, MathF.Max(.3f, distance) + kind.Gap - before, 0, kind.Gap, 1, -1);

        void Consider(ObstacleKind what, float gap, float speed, float standing, float headway, int vehicle)
        {
            least = MathF.Min(least, CarFollowing.Behind(free, car.Speed, gap, speed, kind.Strength, kind.Comfort, standing, headway));
            if (gap >= car.Obstacle.Distance) return;
            car.Obstacle = new()
            {
                Kind = what, Vehicle = vehicle, Distance = gap, Speed = speed,
                Point = car.Front + Bearing.Forward(car.Heading) * (kind.Nose + gap),
            };
        }
    }

    static float WishedSpeed(TrafficVehicle car, float allowed)
    {
        float wished = MathF.Min(car.Fastest, allowed * car.Kind.Pace * car.Temper);
        if (car.GoesRound) return MathF.Min(wished, Detour.Pace);
        if (car.IsPassing) wished = car.DropsBack ? MathF.Max(0, car.DropTo) : wished * 1.12f;
        return car.PassedBy < 0 && !car.IsOvertaken ? wished : MathF.Min(wished, MathF.Max(5, car.Speed)); // no racing
    }

    /// The way through the next junction. True when it is free for this car.
    bool AskForWay(TrafficVehicle car, in Sight sight, bool holds, float decide)
    {
        bool isBehindPlayer = car.PlayerGap <= sight.AreaAt && car.PlayerSpeed <= waits && car.FacingPlayer == 0;
        bool first = !isBehindPlayer && (sight.Leader < 0 || sight.Gap > sight.AreaAt || rights.Holds(sight.Leader, sight.Area));
        if (holds) rights.GiveBackIfStopping(car, sight.Area, sight.Slot, sight.AreaAt, first);
        else if (sight.AreaAt < decide && first) rights.TryTake(car, sight.Area, sight.Slot, sight.AreaAt);
        holds = rights.HasWay(car.Index, sight.Area);
        if (!holds && sight.AreaAt < 150) rights.Announce(car, sight.Area, sight.Slot, sight.AreaAt);
        car.Waited = !holds && first && car.Speed < 1 && sight.AreaAt < 12 ? car.Waited + TrafficFlow.ThinkSeconds : 0;
        return holds;
    }

    /// One walk along the route: leader, next junction, boom, and the speed that bends and limits ahead allow.
    Sight Look(TrafficVehicle car)
    {
        float horizon = MathF.Min(220, 30 + car.Speed * 2 + car.Speed * car.Speed / 3);
        float nose = car.Along + car.Kind.Nose, start = -nose; // from the bumper to the link's start
        var link = links[car.Link];
        var sight = new Sight { Gap = float.MaxValue, Leader = -1, Area = -1, BoomAt = float.MaxValue, Wished = link.SpeedAt(nose) };
        for (int i = -1; ;)
        {
            if (sight.Leader < 0)
            {
                Scan(car, link.Id, start, float.MaxValue, ref sight);
                foreach (var (fork, until) in link.Forks) Scan(car, fork, start, until, ref sight);
            }
            if (i < 0 && car.Side > .8f && link.Twin >= 0) FaceOncoming(car, link, nose, ref sight);
            if (booms.At(link.Id) is >= 0 and var boom && start + boom > 0 && !booms.IsOpen(link.Id)) sight.BoomAt = MathF.Min(sight.BoomAt, start + boom);
            start += link.Length;
            if (start > horizon || ++i >= car.RouteCount) return sight;
            link = links[car.Route[i]];
            sight.Wished = MathF.Min(sight.Wished, start > 0 ? MathF.Sqrt(link.Speed[0] * link.Speed[0] + 2 * braking * start) : link.SpeedAt(-start));
            if (link.Area >= 0 && sight.Area < 0 && (start > -.5f || !rights.HasWay(car.Index, link.Area)))
                (sight.Area, sight.Slot, sight.AreaAt) = (link.Area, link.Slot, start);
            if (sight.Leader >= 0 && sight.Gap < start && sight.Area >= 0) return sight;
        }
    }

    /// The nearest vehicle ahead on a link that stands in the way.
    void Scan(TrafficVehicle car, int link, float start, float until, ref Sight sight)
    {
        foreach (ref readonly var one in occupancy.On(link))
        {
            if (one.Vehicle == car.Index || one.Rear > until) continue;
            float ahead = start + one.Front, gap = start + one.Rear;
            if (ahead < 0 || ahead == 0 && one.Vehicle < car.Index) continue;
            if (one.Asks && gap < car.Speed * car.Speed / 5) continue; // too late to stop for him
            // Let somebody in who has overtaken; who is beside him goes on.
            if (one.WantsIn && gap > 1.2f && car.Side < 1) gap = MathF.Max(gap, .8f * car.Speed);
            else if (PassesBeside(car, one)) continue;
            if (one.Oncoming) gap = MathF.Max(.3f, gap - 6); // leave it room to turn in
            if (gap < sight.Gap) (sight.Gap, sight.Leader, sight.LeaderSpeed) = (gap, one.Vehicle, one.Speed);
        }
    }

    static bool PassesBeside(TrafficVehicle car, in Occupant one)
    {
        float space = one.Half + car.HalfWidth + apart, left = MathF.Max(car.Side, car.SideWished);
        float right = MathF.Min(car.Side, car.SideWished > 1 ? car.Side : car.SideWished);
        return one.Side > left + space || one.Side < right - space;
    }

    /// Out on the other side of the road: whoever comes, and the end of the stretch.
    void FaceOncoming(TrafficVehicle car, Link link, float nose, ref Sight sight)
    {
        var twin = links[link.Twin];
        float here = twin.Length - nose * twin.Length / link.Length;
        foreach (ref readonly var one in occupancy.On(twin.Id))
        {
            float gap = here - one.Front - 4;
            if (one.Speed < 0 || one.Vehicle == car.Index || one.Front >= here + 1 || gap >= sight.Gap) continue;
            (sight.Gap, sight.Leader, sight.LeaderSpeed) = (MathF.Max(.3f, gap), one.Vehicle, -one.Speed);
        }
        if (car.SideWished > 1 && !car.GoesRound) sight.BoomAt = link.Length - nose - 20;
    }
}
