namespace Roadmirth.Simulation;

/// Traffic to look at: from the roadside, and from a seat in the middle of it.
static class TrafficShowcases
{
    static (string Id, Region Region)? built;

    [Showcase("region-traffic")]
    static Dictionary<string, Action<GameHost>> Places => new()
    {
        ["at lights"] = game => Watch(game, "WorldRegion1", "R1_VillageCross", 0),
        ["at a crossroads"] = game => Watch(game, "WorldRegion2", "R2_QuayLights", 1),
        ["on the plains"] = game => Watch(game, "WorldRegion3", "R3_TownLights", 2),
        ["ride"] = game => Ride(game, "WorldRegion1", VehicleType.Car),
        ["ride in a truck"] = game => Ride(game, "WorldRegion3", VehicleType.Truck),
    };

    /// From the far pavement of one of the roads that lead there: who waits at its lights hides neither them nor the street.
    static void Watch(GameHost game, string id, string junction, int arm)
    {
        Begin(game, id, 50, out var traffic);
        Stand(game, traffic, junction, arm);
        traffic.Initialise();
    }

    static void Stand(GameHost game, TrafficSimulation traffic, string area, int arm)
    {
        const float back = 6.8f, aside = -8.5f, high = 2.7f;
        var lanes = RegionLanes.Instance!.Lanes;
        var way = lanes.Area(area)!.Links.Select(link => lanes.Links[link]).DistinctBy(link => link.Previous[0]).ElementAt(arm);
        var lane = lanes.Links[way.Previous[0]];
        float heading = lane.Headings[^1];
        var at = lane.Points[^1] - Bearing.Forward(heading) * back + Bearing.Right(heading) * aside;
        var eye = new Thing("Eye", new Camera { FieldOfView = 55 }) { Position = new(at.X, lane.Heights[^1] + high, at.Y), Angles = new(2, heading * 180 / MathF.PI + 24, 0) };
        traffic.Player = game.Add(new Thing("Watcher", new Body { IsKinematic = true }, new Box(.5f, 1.8f, .5f)) { Position = eye.Position, Rotation = eye.Rotation });
        game.Add(eye);
    }

    static void Ride(GameHost game, string id, VehicleType type)
    {
        Begin(game, id, 160, out var traffic);
        traffic.Initialise();
        foreach (var (_, car) in traffic.Cars)
        {
            if (!car.Thing.Active || car.Type != type || car.Speed < 12) continue;
            // Before a car's bonnet, since its windows are dark from inside; on a truck's roof.
            var seat = type == VehicleType.Car ? new Vector3(0, 1.5f, (car.Vehicle.Kind.Nose + car.Vehicle.Kind.End) / 2) : new(0, 3.4f, 2.5f);
            car.Thing.Add(new Thing("Eye", new Camera { FieldOfView = 60 }) { Position = seat, Angles = new(3, 0, 0) });
            return;
        }
    }

    static Region Begin(GameHost game, string id, int cars, out TrafficSimulation traffic)
    {
        if (built?.Id != id) built = (id, new(RegionRecord.Get(id)!, RegionUse.Seen));
        var region = built.Value.Region;
        game.Add(region.NewLivingThing());
        traffic = game.Add(new TrafficSimulation { PoolSize = cars, Seed = 1 });
        return region;
    }
}
