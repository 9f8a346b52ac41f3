namespace Roadmirth.Simulation;

/// The way round a player who stands nose to nose with somebody: slowly over the other lane, when nobody comes there. In
/// bends and on bridges, too, since otherwise nobody would get on.
sealed class Detour(LaneGraph graph, Occupancy occupancy, PlayerWatch player, TrafficVehicle[] vehicles)
{
    public const float Pace = 6;
    const float turnsIn = 8, spare = 15, air = .2f; // metres

    public enum Way { Free, Taken, TooShort, Barred }

    /// Whether he can go now, has to wait for others, needs more of the road, or finds the rig across both lanes.
    public Way Look(TrafficVehicle car)
    {
        var link = graph.Links[car.Link];
        if (link.Kind != LinkKind.Lane || link.Twin < 0) return Way.TooShort;
        float end = GoalOf(car);
        if (car.PlayerGap < PullsOut(car) || end > link.Length || !HasRoomBeyond(car, link, end)) return Way.TooShort;
        if (IsBarred(car, link, end)) return Way.Barred;
        return IsFree(car, link, end) ? Way.Free : Way.Taken;
    }

    /// Who can't turn in again shuts the other lane, too: behind the rig there must be room for him and all who go round ahead of him.
    bool HasRoomBeyond(TrafficVehicle car, Link link, float end)
    {
        const float crawls = 3, apart = 3; // m/s; metres
        float room = link.Length, need = end, rig = car.Along + End(car);
        foreach (ref readonly var one in occupancy.On(link.Id))
        {
            if (one.Vehicle == car.Index || one.Oncoming) continue;
            if (vehicles[one.Vehicle].GoesRound && one.Rear > car.Along) need += one.Front - one.Rear + apart;
            else if (one.Speed < crawls && one.Front > rig) room = MathF.Min(room, one.Rear);
        }
        return need <= room;
    }

    /// The player's own rig lies on the way round it: he turns out of a yard, or into one.
    bool IsBarred(TrafficVehicle car, Link link, float end)
    {
        for (float at = car.Along + car.Kind.Nose + PullsOut(car); at < end; at += 2)
            if (player.IsOn(link.PointAt(at) - Bearing.Right(link.HeadingAt(at)) * Occupancy.LaneWidth, link.HeightAt(at), car.HalfWidth + air)) return true;
        return false;
    }

    /// At a walking pace he needs less than others do.
    static float PullsOut(TrafficVehicle car) => car.Kind.PullsOut * .7f;

    float GoalOf(TrafficVehicle car) => car.Along + End(car) + car.Kind.Back + turnsIn;

    bool IsFree(TrafficVehicle car, Link link, float end)
    {
        var twin = graph.Links[link.Twin];
        float scale = twin.Length / link.Length, time = (end - car.Along) / Pace + 2;
        float from = twin.Length - end * scale, to = twin.Length - (car.Along - spare) * scale;
        if (IsTaken(twin.Id, 0)) return false;
        foreach (int before in twin.Previous) if (IsTaken(before, graph.Links[before].Length)) return false;
        foreach (ref readonly var one in occupancy.On(link.Id))
            if (one.Vehicle != car.Index && one.Side > 1 && !(vehicles[one.Vehicle].GoesRound && one.Rear > car.Along)) return false;
        return true;

        // Whoever was asked stops before it, if he still can.
        bool IsTaken(int lane, float before)
        {
            foreach (ref readonly var one in occupancy.On(lane))
                if (!one.Oncoming && one.Rear - before < to && one.Front - before > from - (car.AsksRound ? one.Speed * one.Speed / 5 : spare + one.Speed * time)) return true;
            return false;
        }
    }

    public void Begin(TrafficVehicle car) =>
        (car.GoesRound, car.AsksRound, car.RoundUntil, car.PassTarget, car.PassClock, car.SideWished) = (true, false, GoalOf(car), TrafficVehicle.PlayerTarget, 0, Occupancy.LaneWidth);

    /// Whoever can stop before that stretch leaves it free from now on.
    public void Ask(TrafficVehicle car) => (car.AsksRound, car.RoundUntil) = (true, GoalOf(car));

    /// Past him he turns in again. True when he is back in his lane.
    public bool Continue(TrafficVehicle car)
    {
        if (!player.IsPresent || End(car) < -car.Kind.Back - 1) car.SideWished = 0;
        return car.SideWished <= 0 && car.Side < .4f;
    }

    /// Metres to the far end of the player's rig.
    float End(TrafficVehicle car) => player.EndFrom(car.Front, Bearing.Forward(graph.Links[car.Link].HeadingAt(car.Along)));
}
