namespace Roadmirth.Simulation;

/// Knows where vehicles may appear and vanish: where the player can't see them.
sealed class Population
{
    const float near = 170, viewRange = 500, stuckSeconds = 40, wreckSeconds = 12;
    /// As many as are wanted on the player's road: on a short one they would only stand in a queue.
    const int most = 18;
    const float lanePerCar = 250; // metres

    /// Metres ahead of the player, and whether it comes towards him.
    static readonly (float, bool)[] company = [(65, false), (110, true), (230, true), (360, true)];

    /// Metres between those who come towards him one after another.
    const float closest = 75, loneliest = 170;

    readonly LaneGraph graph;
    readonly Occupancy occupancy;
    readonly PlayerWatch player;
    readonly TrafficVehicle[] cars;
    readonly LanePlace[] places;
    readonly Dictionary<string, int> wanted;
    readonly Chance chance;
    float farthest = 620, apart = closest;

    /// The lane on which he has somebody slow before him: nobody sets out towards him there, or he would never get past. None is −1.
    public int Spared { get; set; } = -1;

    public Population(LaneGraph graph, Occupancy occupancy, PlayerWatch player, TrafficVehicle[] cars, Chance chance)
    {
        (this.graph, this.occupancy, this.player, this.cars, this.chance) = (graph, occupancy, player, cars, chance);
        var list = new List<LanePlace>();
        foreach (var link in graph.Links)
            if (link.ForTraffic && link.Kind is LinkKind.Lane or LinkKind.Scenery)
                for (float at = 30; at < link.Length - 60; at += 12) list.Add(new(link.Id, at));
        places = [.. list];
        wanted = graph.Links.Where(link => link.ForTraffic).GroupBy(link => link.Road).ToDictionary(road => road.Key, road => (int)MathF.Min(most, road.Sum(link => link.Length) / lanePerCar));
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

    /// Where he is set down he needs room, and whoever comes from behind has to be able to stop.
    public bool IsTooClose(Vector2 place, Vector2 forward, float speed)
    {
        const float around = 45, rig = 20, brakes = 3; // metres, m/s²
        var way = player.Place - place;
        float away = way.Length();
        return away < around || away < rig + speed + speed * speed / (2 * brakes) && Vector2.Dot(way, forward) > 0 && Vector2.Dot(forward, player.View) > 0;
    }

    public bool IsTooFar(TrafficVehicle car) => player.IsPresent && Vector2.Distance(car.Front, player.Place) > farthest + 140;

    /// Who stands longer and can't be seen is taken out: no jam grows behind the player's back.
    public static bool IsStuck(TrafficVehicle car) => car.Idle > (car.IsAdrift ? wreckSeconds : stuckSeconds);

    /// Who drives on the player's road is met by him; the others are only there for the map.
    int OnRoad(string road)
    {
        int count = 0;
        foreach (var car in cars) if (car.Active && graph.Links[car.Link].Road == road) count++;
        return count;
    }

    /// Looks for a free place on a lane. At the start it may be in sight.
    public bool FindPlace(VehicleKind kind, bool atStart, out LanePlace place)
    {
        place = new(-1, 0);
        if (places.Length == 0) return false;
        string? road = player.Link >= 0 && graph.Links[player.Link].Road is var his && OnRoad(his) < wanted.GetValueOrDefault(his) ? his : null;
        for (int i = 0; i < 40; i++)
        {
            place = places[chance.Index(places.Length)];
            if (i < 28 && road != null && graph.Links[place.Link].Road != road) continue;
            if (kind.IsLongest && !graph.Links[place.Link].IsThroughRoad || Spared >= 0 && graph.Links[place.Link].Twin == Spared) continue;
            var where = graph.Links[place.Link].PointAt(place.Along);
            if (player.IsPresent)
            {
                float away = Vector2.Distance(where, player.Place);
                if (away > farthest || (atStart ? away < 60 || IsTooClose(where, Bearing.Forward(graph.Links[place.Link].HeadingAt(place.Along)), graph.Links[place.Link].SpeedAt(place.Along)) : !IsHidden(where))) continue;
            }
            if (IsFree(place, where, kind)) return true;
        }
        return false;
    }

    /// Nobody begins on an empty road: one drives ahead of the player, others come towards him.
    public IEnumerable<LanePlace> Company()
    {
        if (!player.IsPresent || !graph.Nearest(player.Place, player.View, out var start, true, player.Height, 60)) yield break;
        foreach (var (ahead, comes) in company)
            if (Ahead(start, ahead) is { } place && (!comes || graph.Links[place.Link].Twin >= 0)) yield return comes ? Opposite(place) : place;
    }

    /// Where the next one sets out who comes towards a player on his way. Null while the last is still near there, or somebody
    /// waits: there a queue would grow.
    public LanePlace? NextToMeet()
    {
        const float rolls = 3, waits = 8, step = 40, winding = 1.6f; // m/s, seconds, metres; a road's length by its reach
        if (Spared >= 0 || player.Link < 0 || player.Velocity.Length() < rolls) return null;
        for (float metres = viewRange + step; metres < farthest * winding; metres += step)
        {
            if (Ahead(new(player.Link, player.Front), metres) is not { } there || graph.Links[there.Link].Twin < 0) continue;
            var place = Opposite(there);
            var where = graph.Links[place.Link].PointAt(place.Along);
            if (!IsHidden(where)) continue;
            var comes = Bearing.Forward(graph.Links[place.Link].HeadingAt(place.Along));
            foreach (var car in cars)
                if (car.Active && (Vector2.Distance(car.Front, where) < apart && Vector2.Dot(Bearing.Forward(car.Heading), comes) > 0 || car.Idle > waits && graph.Links[car.Link].Twin == player.Link)) return null;
            apart = chance.Between(closest, loneliest);
            return place;
        }
        return null;
    }

    /// Where somebody slow sets out before a player on his way: where he will have caught up, he can overtake.
    public LanePlace? NextToPass()
    {
        const float rolls = 8, step = 40, most = 800, room = 350; // m/s, metres
        if (player.Link < 0 || player.Velocity.Length() < rolls) return null;
        for (float metres = near; metres < most; metres += step)
            if (Ahead(new(player.Link, player.Front), metres) is { } place && graph.Links[place.Link] is { MayOvertake: true } lane && lane.Length - place.Along > room && IsHidden(lane.PointAt(place.Along))) return place;
        return null;
    }

    /// Whom he has left farthest behind, of those who fit in there.
    public TrafficVehicle? LeftBehind(LanePlace place)
    {
        var (farthest, found) = (-viewRange / 2, (TrafficVehicle?)null);
        foreach (var car in cars)
            if (car.Active && Vector2.Dot(player.Place - car.Front, player.View) is var behind && behind > farthest && IsHidden(car.Front) && IsFree(place, car.Kind)) (farthest, found) = (behind, car);
        return found;
    }

    LanePlace? Ahead(LanePlace from, float metres)
    {
        var (link, along) = (graph.Links[from.Link], from.Along + metres);
        while (along > link.Length)
        {
            along -= link.Length;
            if (Onwards(link) is not { } next) return null;
            link = next;
        }
        return link.Kind == LinkKind.Lane && along > 25 && along < link.Length - 25 ? new(link.Id, along) : null;
    }

    /// Where a road ends, into the next one.
    Link? Onwards(Link from)
    {
        foreach (int id in from.Next) if (graph.Links[id] is { ForTraffic: true, Turn: TurnWay.Straight } next) return next;
        foreach (int id in from.Next) if (graph.Links[id] is { ForTraffic: true } next) return next;
        return null;
    }

    LanePlace Opposite(LanePlace place)
    {
        var (link, twin) = (graph.Links[place.Link], graph.Links[graph.Links[place.Link].Twin]);
        return new(twin.Id, twin.Length * (1 - place.Along / link.Length));
    }

    public bool IsFree(LanePlace place, VehicleKind kind) =>
        (!kind.IsLongest || graph.Links[place.Link].IsThroughRoad) && IsFree(place, graph.Links[place.Link].PointAt(place.Along), kind);

    bool IsFree(LanePlace place, Vector2 where, VehicleKind kind)
    {
        const float queue = 300; // metres: whoever waits farther on has long driven off
        var lane = graph.Links[place.Link];
        float speed = lane.SpeedAt(place.Along), from = place.Along - kind.Back - 8 - speed * 1.6f, to = place.Along + kind.Nose + 8 + speed * 1.2f;
        foreach (ref readonly var one in occupancy.On(place.Link))
            if (one.Side > 1 || one.Speed < 1 && one.Rear < to + queue || one.Front > from && one.Rear < to) return false;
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
