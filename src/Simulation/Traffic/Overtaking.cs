namespace Roadmirth.Simulation;

/// Pulls out past a slow or standing vehicle when the whole manoeuvre fits into a clear, straight stretch without junctions.
sealed class Overtaking(LaneGraph graph, Occupancy occupancy, PlayerWatch player, TrafficVehicle[] vehicles)
{
    const float laneWidth = Occupancy.LaneWidth, mostBend = .3f, reserve = 25;
    readonly Link[] links = graph.Links;

    public int Finished { get; private set; }

    public void Think(TrafficVehicle car)
    {
        if (car.GoesRound) return;
        if (car.IsPassing) { Continue(car); return; }
        var link = links[car.Link];
        if (!link.MayOvertake || car.Side > .9f || car.Behaviours.Count > 0 || car.HasTrailer) return;
        float allowed = link.SpeedAt(car.Along) * car.Kind.Pace;
        if (!IsHeldUp(car, allowed)) { car.PassClock = 0; return; }
        car.PassClock += TrafficFlow.ThinkSeconds;
        if (car.PassClock < (car.Obstacle.Speed < 1 ? 4 : 2) || car.IsOvertaken || !Fits(car, link, allowed)) return;
        car.PassTarget = car.Obstacle.Kind == ObstacleKind.Player ? TrafficVehicle.PlayerTarget : car.Obstacle.Vehicle;
        car.PassClock = 0;
        car.SideWished = laneWidth;
        if (car.PassTarget >= 0) vehicles[car.PassTarget].PassedBy = car.Index;
    }

    /// Close behind something that is clearly slower.
    static bool IsHeldUp(TrafficVehicle car, float allowed)
    {
        ref var ahead = ref car.Obstacle;
        float needed = car.Kind.PullsOut, room = ahead.Kind == ObstacleKind.Player ? needed + 7.5f : 30;
        return ahead.Kind is ObstacleKind.Player or ObstacleKind.Vehicle && ahead.Distance <= room + car.Speed && ahead.Distance >= needed
            && ahead.Speed <= allowed * .62f && car.Speed <= allowed * .8f;
    }

    // ---- May it start? ----

    bool Fits(TrafficVehicle car, Link link, float allowed)
    {
        if (!FindFront(car, link, out float front, out float length)) return false;
        float time = Duration(car, length, allowed), gain = Gain(car, length);
        float end = car.Along + gain + car.Obstacle.Speed * time + allowed * 1.15f * time + reserve;
        return end <= link.Length && IsClear(link, car.Along, end) && IsFree(car, link, front, end);
    }

    /// Where the other one's bumper is, and how long it is. False when it is better to stay behind.
    bool FindFront(TrafficVehicle car, Link link, out float front, out float length)
    {
        (front, length) = (player.Front, player.Front - player.Rear);
        if (car.Obstacle.Kind == ObstacleKind.Player) return player.Link == link.Id && !player.IsTurningOff;
        var other = vehicles[car.Obstacle.Vehicle];
        (front, length) = (other.Along + other.Kind.Nose, other.Kind.Length);
        if (other.Link != link.Id || other.IsPassing || other.Side > 1 || other.Obstacle.Kind is ObstacleKind.StopLine or ObstacleKind.Boom or ObstacleKind.Player) return false; // it lets the player out
        if (other.Speed < 1 && !other.IsAdrift) return false; // a queue: stay in it
        bool followsPlayer = player.Link == link.Id && player.Rear > front - 1 && player.Rear < front + car.Kind.Length + 40;
        return !followsPlayer;
    }

    static float Gain(TrafficVehicle car, float length) => car.Obstacle.Distance + length + 10 + car.Kind.Length;

    /// Seconds to gain the other's length, with moderate acceleration up to a little over the limit.
    static float Duration(TrafficVehicle car, float length, float allowed)
    {
        float gain = Gain(car, length), top = MathF.Max(allowed * 1.1f - car.Obstacle.Speed, 2);
        float faster = MathF.Max(0, car.Speed - car.Obstacle.Speed), strength = car.Kind.Strength * .8f;
        float spurt = (top * top - faster * faster) / (2 * strength);
        return 2.5f + (spurt >= gain
            ? (MathF.Sqrt(faster * faster + 2 * strength * gain) - faster) / strength
            : (top - faster) / strength + (gain - spurt) / top);
    }

    /// Wide and straight up to the end.
    static bool IsClear(Link link, float from, float end)
    {
        foreach (var (narrow, wide) in link.Narrow) if (narrow < end && wide > from) return false;
        float heading = link.HeadingAt(from);
        for (float at = from; at < end; at += 8)
            if (MathF.Abs(Bearing.Turn(heading, link.HeadingAt(at))) > mostBend) return false;
        return true;
    }

    /// Nobody comes towards it, nobody else is out, and there is a gap in front of the other.
    bool IsFree(TrafficVehicle car, Link link, float front, float end)
    {
        var twin = links[link.Twin];
        float scale = twin.Length / link.Length, far = twin.Length - end * scale, near = twin.Length - (car.Along - 10) * scale;
        foreach (ref readonly var one in occupancy.On(twin.Id))
            if (one.Front > far && one.Rear < near || one.Side > 1) return false;
        foreach (ref readonly var one in occupancy.On(link.Id))
            if (one.Vehicle != car.Index && (one.Side > 1 || one.Rear > front - .5f && one.Rear < front + car.Kind.Length + 24 + one.Speed * .5f)) return false;
        bool playerComes = player.IsPresent && player.Link == twin.Id && player.Front < near && player.Front > far - 60;
        return !playerComes;
    }

    // ---- On the way ----

    void Continue(TrafficVehicle car)
    {
        car.PassClock += TrafficFlow.ThinkSeconds;
        if (car.SideWished <= 0 && car.Side < .4f) { End(car); return; }
        // In the way of somebody who comes, any gap will do; without room to turn in, back off first.
        bool faces = car.Obstacle.Kind == ObstacleKind.Vehicle && car.Obstacle.Speed <= 0;
        bool trouble = faces && (car.Speed < 1 || car.Retreats) || car.Speed < .3f && car.PassClock > 6;
        car.WantsIn = trouble || IsPast(car);
        car.DropsBack = car.SideWished > 0 && !car.WantsIn && IsTooLate(car, out car.DropTo);
        if (car.DropsBack) car.WantsIn = true;
        if (car.SideWished > 0 && car.WantsIn && HasGapInLane(car)) car.SideWished = 0;
        car.Retreats = trouble && car.Side > 3 && car.SideWished > 0 && car.Obstacle.Distance < (car.Retreats ? 10 : 5);
    }

    public void End(TrafficVehicle car)
    {
        if (!car.IsPassing) return;
        if (car.PassTarget >= 0 && vehicles[car.PassTarget].PassedBy == car.Index) vehicles[car.PassTarget].PassedBy = -1;
        car.PassTarget = TrafficVehicle.NoTarget;
        car.PassClock = 0;
        car.WantsIn = car.Retreats = car.DropsBack = car.GoesRound = false;
        Finished++;
    }

    /// The other has sped up, and somebody comes: there is no time left to get past.
    bool IsTooLate(TrafficVehicle car, out float dropTo)
    {
        var other = car.PassTarget >= 0 ? vehicles[car.PassTarget] : null;
        float front = other != null ? other.Along + other.Kind.Nose : player.Link == car.Link ? player.Front : car.Along + 10;
        float speed = other?.Speed ?? player.Velocity.Length();
        dropTo = speed - 4;
        float time = (front + 6 - car.Along + car.Kind.Back) / MathF.Max(car.Speed - speed, 1) + 2;
        var lane = links[car.Link];
        var twin = links[lane.Twin];
        float here = twin.Length * (1 - (car.Along + car.Kind.Nose) / lane.Length);
        foreach (ref readonly var one in occupancy.On(twin.Id))
            if (!one.Oncoming && one.Front < here && here - one.Front < (car.Speed + one.Speed) * time) return true;
        return lane.Length - car.Along < car.Speed * time;
    }

    bool IsPast(TrafficVehicle car)
    {
        float rear = car.Along - car.Kind.Back, clear = 4 + car.Speed * .15f;
        if (car.PassTarget >= 0)
        {
            var other = vehicles[car.PassTarget];
            return !other.Active || other.Link != car.Link || rear > other.Along + other.Kind.Nose + clear;
        }
        if (!player.IsPresent || Vector2.DistanceSquared(car.Front, player.Place) > 70 * 70) return true;
        if (player.Link == car.Link) return rear > player.Front + clear;
        return Vector2.Dot(car.Front - player.Place, player.View) > car.Kind.Back + 5 + clear;
    }

    /// Nobody beside or close ahead in the own lane.
    bool HasGapInLane(TrafficVehicle car)
    {
        if (player.IsBeside(car, 2, 6 + 2 * MathF.Max(0, car.Speed - player.Velocity.Length()))) return false;
        float front = car.Along + car.Kind.Nose, rear = car.Along - car.Kind.Back;
        foreach (ref readonly var one in occupancy.On(car.Link))
            if (one.Vehicle != car.Index && one.Side < 1.2f && one.Front > rear - .9f && one.Rear < front + 5 + MathF.Max(0, car.Speed - one.Speed) * 1.5f) return false;
        return true;
    }
}
