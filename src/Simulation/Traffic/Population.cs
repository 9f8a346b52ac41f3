namespace Roadmirth.Simulation;

/// Knows where vehicles may appear and vanish: where the player can't see them.
sealed class Population
{
    const float near = 170, viewRange = 500, stuckSeconds = 40, wreckSeconds = 12;

    readonly LaneGraph graph;
    readonly Occupancy occupancy;
    readonly PlayerWatch player;
    readonly TrafficVehicle[] cars;
    readonly LanePlace[] places;
    readonly Chance chance;
    float farthest = 620;

    public Population(LaneGraph graph, Occupancy occupancy, PlayerWatch player, TrafficVehicle[] cars, Chance chance)
    {
        (this.graph, this.occupancy, this.player, this.cars, this.chance) = (graph, occupancy, player, cars, chance);
        var list = new List<LanePlace>();
        foreach (var link in graph.Links)
            if (link.ForTraffic && link.Kind is LinkKind.Lane or LinkKind.Scenery)
                for (float at = 30; at < link.Length - 60; at += 12) list.Add(new(link.Id, at));
        places = [.. list];
    }

    /// More vehicles need more road.
    public void FitTo(int vehicles) => farthest = 620 + 4 * Math.Clamp(vehicles - 60, 0, 140);

    /// Out of sight: far away, or behind the player and not near.
    public bool IsHidden(Vector2 place)
    {
        if (!player.IsPresent) return true;
        var way = place - player.Place;
        float away = way.Length();
        return away > viewRange || away > near && Vector2.Dot(way / away, player.View) < .2f;
    }

    public bool IsTooFar(TrafficVehicle car) => player.IsPresent && Vector2.Distance(car.Front, player.Place) > farthest + 140;

    /// Who stands longer and can't be seen is taken out: no jam grows behind the player's back.
    public static bool IsStuck(TrafficVehicle car) => car.Idle > (car.IsAdrift ? wreckSeconds : stuckSeconds);

    /// Looks for a free place on a lane. At the start it may be in sight.
    public bool FindPlace(VehicleKind kind, bool atStart, out LanePlace place)
    {
        place = new(-1, 0);
        if (places.Length == 0) return false;
        for (int i = 0; i < 12; i++)
        {
            place = places[chance.Index(places.Length)];
            if (kind.IsLongest && !graph.Links[place.Link].IsThroughRoad) continue;
            var where = graph.Links[place.Link].PointAt(place.Along);
            if (player.IsPresent)
            {
                float away = Vector2.Distance(where, player.Place);
                if (away > farthest || (atStart ? away < 60 : !IsHidden(where))) continue;
            }
            if (IsFree(place, where, kind)) return true;
        }
        return false;
    }

    bool IsFree(LanePlace place, Vector2 where, VehicleKind kind)
    {
        var lane = graph.Links[place.Link];
        float speed = lane.SpeedAt(place.Along), from = place.Along - kind.Back - 8 - speed * 1.6f, to = place.Along + kind.Nose + 8 + speed * 1.2f;
        foreach (ref readonly var one in occupancy.On(place.Link))
            if (one.Side > 1 || one.Speed < 1 || one.Front > from && one.Rear < to) return false;
        if (lane.Twin >= 0)
            foreach (ref readonly var one in occupancy.On(lane.Twin))
                if (one.Side > 1) return false;
        // Neighbours on the links before and behind, whatever way they came.
        float reach = 18 + speed * 1.2f + kind.Length;
        var forward = Bearing.Forward(lane.HeadingAt(place.Along));
        foreach (var car in cars)
            if (car.Active && Vector2.DistanceSquared(car.Front, where) < reach * reach && Vector2.Dot(Bearing.Forward(car.Heading), forward) > -.5f) return false;
        return true;
    }
}
