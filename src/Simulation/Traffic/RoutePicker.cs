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

    int Pick(Link from, bool throughOnly)
    {
        float total = 0;
        foreach (int way in from.Next) total += Weight(way, throughOnly);
        float left = chance.Between(0, total);
        int choice = -1;
        foreach (int way in from.Next)
        {
            if (Weight(way, throughOnly) == 0) continue;
            choice = way;
            if ((left -= Weight(way, throughOnly)) < 0) break;
        }
        return choice;
    }

    int Weight(int way, bool throughOnly) =>
        !links[way].ForTraffic || throughOnly && !links[way].IsThroughRoad ? 0 : links[way].Turn == TurnWay.Straight ? 3 : 1;
}
