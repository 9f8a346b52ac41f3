namespace Roadmirth.Simulation;

/// Chooses a vehicle's way for the next ten links, straight on three times as often as a turn.
sealed class RoutePicker(LaneGraph graph, Chance chance)
{
    readonly Link[] links = graph.Links;

    public void Extend(TrafficVehicle car)
    {
        while (car.RouteCount < car.Route.Length - 2)
        {
            var last = links[car.RouteCount == 0 ? car.Link : car.Route[car.RouteCount - 1]];
            if (last.LeavesRegion) return;
            int next = car.Kind.IsLongest ? Pick(last, throughOnly: true) : -1;
            if (next < 0) next = Pick(last, throughOnly: false);
            if (next < 0) return;
            car.Route[car.RouteCount++] = next;
        }
    }

    /// Another way out of the junction ahead, if it has one: nobody waits for ever behind a queue.
    public void Change(TrafficVehicle car)
    {
        if (car.RouteCount == 0 || Pick(links[car.Link], car.Kind.IsLongest, except: car.Route[0]) is not (>= 0 and var other)) return;
        (car.Route[0], car.RouteCount) = (other, 1);
        Extend(car);
    }

    /// The same for who would go straight on there.
    public void TurnOff(TrafficVehicle car)
    {
        if (car.RouteCount > 0 && links[car.Route[0]] is { Kind: LinkKind.Turn, Turn: TurnWay.Straight }) Change(car);
    }

    int Pick(Link from, bool throughOnly, int except = -1)
    {
        float total = 0;
        foreach (int way in from.Next) if (way != except) total += Weight(way, throughOnly);
        float left = chance.Between(0, total);
        int choice = -1;
        foreach (int way in from.Next)
        {
            if (way == except || Weight(way, throughOnly) == 0) continue;
            choice = way;
            if ((left -= Weight(way, throughOnly)) < 0) break;
        }
        return choice;
    }

    int Weight(int way, bool throughOnly) =>
        !links[way].ForTraffic || throughOnly && !links[way].IsThroughRoad ? 0 : links[way].Turn == TurnWay.Straight ? 3 : 1;
}
