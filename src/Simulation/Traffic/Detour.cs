namespace Roadmirth.Simulation;

/// The way round a player who stands nose to nose with somebody, or has left his rig half in their lane: slowly over the other
/// lane, when nobody comes there. In bends and on bridges, too, since otherwise nobody would get on.
sealed class Detour(LaneGraph graph, Occupancy occupancy, PlayerWatch player, TrafficVehicle[] vehicles)
{
    public const float Pace = 6;
    const float turnsIn = 8, spare = 15, air = .2f; // metres
    /// Past a rig that stands half beside the road one needs less of the other lane.
    static readonly float[] leans = [.8f, 1.6f, Occupancy.LaneWidth];

    public enum Way { Free, Taken, TooNear, TooShort, Barred }

    /// Whether he can go now, has to wait for others, needs more of the road behind him or ahead, or finds the rig across both lanes.
    public Way Look(TrafficVehicle car)
    {
        var link = graph.Links[car.Link];
        if (link.Kind != LinkKind.Lane || link.Twin < 0) return Way.TooShort;
        float end = GoalOf(car);
        if (car.PlayerGap < PullsOut(car)) return Way.TooNear;
        car.RoundBy = Array.Find(leans, lean => (lean == Occupancy.LaneWidth || player.IsLeft) && !IsBarred(car, link, end, lean));
        if (!HasRoomBeyond(car, link, end)) return Way.TooShort;
        if (car.RoundBy == 0) return Way.Barred;
        return IsFree(car, link, end) ? Way.Free : Way.Taken;
    }

    /// Behind its own end a lane only helps if it goes straight on. In a junction nobody may be on the other side.
    bool LeadsOn(TrafficVehicle car) => car.RouteCount > 0 && graph.Links[car.Route[0]] is { Turn: TurnWay.Straight } next
        && (next.Kind == LinkKind.RailCrossing || next.Kind == LinkKind.Turn && car.RoundBy < Occupancy.LaneWidth);

    /// Who can't turn in again shuts the other lane, too: behind the rig there must be room for him and all who go round ahead of him.
    bool HasRoomBeyond(TrafficVehicle car, Link link, float end)
    {
        const float crawls = 3, apart = 3; // m/s; metres
        float room = LeadsOn(car) ? float.MaxValue : link.Length, need = end, rig = car.Along + End(car);
        foreach (ref readonly var one in occupancy.On(link.Id))
        {
            if (one.Vehicle == car.Index || one.Oncoming) continue;
            if (vehicles[one.Vehicle].GoesRound && one.Rear > car.Along) need += one.Front - one.Rear + apart;
            else if (one.Speed < crawls && one.Front > rig) room = MathF.Min(room, one.Rear);
        }
        return need <= room;
    }

    /// The player's own rig lies on the way round it: he turns out of a yard, or into one.
    bool IsBarred(TrafficVehicle car, Link link, float end, float lean)
    {
        for (float at = car.Along + car.Kind.Nose + PullsOut(car); at < end; at += 2)
        {
            if (at > link.Length && car.RouteCount > 0) (at, end, link) = (at - link.Length, end - link.Length, graph.Links[car.Route[0]]);
            if (player.IsOn(link.PointAt(at) - Bearing.Right(link.HeadingAt(at)) * lean, link.HeightAt(at), car.HalfWidth + air)) return true;
        }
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
        (car.GoesRound, car.AsksRound, car.RoundUntil, car.PassTarget, car.PassClock, car.SideWished) = (true, false, GoalOf(car), TrafficVehicle.PlayerTarget, 0, car.RoundBy);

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
