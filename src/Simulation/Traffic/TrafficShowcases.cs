namespace Roadmirth.Simulation;

/// Traffic to look at: from the roadside, and from a seat in the middle of it.
static class TrafficShowcases
{
    static (string Id, Region Region)? built;

    [Showcase("region-traffic")]
    static Dictionary<string, Action<GameHost>> Places => new()
    {
        ["at lights"] = game => Watch(game, "WorldRegion1", "R1_VillageCross", new(19, 5, -22)),
        ["at a crossroads"] = game => Watch(game, "WorldRegion1", "R1_WestCross", new(-20, 7, 18)),
        ["on the highway"] = game => Watch(game, "WorldRegion3", "R3_TownLights", new(-26, 4, 14)),
        ["at a crossing"] = game => WaitForTrain(game, "WorldRegion1", 1, new(-14, 4, -26)),
        ["ride"] = game => Ride(game, "WorldRegion1", "saloon"),
        ["ride in a truck"] = game => Ride(game, "WorldRegion3", "juniper with reefer"),
    };

    /// Beside a junction, as seen from its middle.
    static void Watch(GameHost game, string id, string junction, Vector3 from)
    {
        var region = Begin(game, id, 50, out var traffic);
        var place = region.Record.Junctions.First(one => one.Id == junction);
        var middle = new Vector3((float)place.X, (float)place.Y, (float)place.Z);
        Look(game, traffic, middle, from);
        traffic.Initialise();
    }

    static void Look(GameHost game, TrafficSimulation traffic, Vector3 middle, Vector3 from)
    {
        var eye = new Thing("Eye", new Camera { FieldOfView = 50 }) { Position = middle + from };
        Face(eye, -from - new Vector3(0, 1, 0));
        traffic.Player = game.Add(new Thing("Watcher", new Body { IsKinematic = true }, new Box(.5f, 1.8f, .5f)) { Position = eye.Position, Rotation = eye.Rotation });
        game.Add(eye);
    }

    /// A train passes; traffic stands before it.
    static void WaitForTrain(GameHost game, string id, int crossing, Vector3 from)
    {
        var region = Begin(game, id, 50, out var traffic);
        var place = region.Record.Rails.Crossings[crossing];
        var middle = new Vector3((float)place.X, (float)place.Y, (float)place.Z);
        Look(game, traffic, middle, from);
        game.Find<RegionLanes>()!.Thing.Add(new Thing("Barrier", new RoadBlock { BothWays = true }) { Position = middle });
        game.Find<RegionLanes>()!.Thing.Add(Railway.Build(region.Layout));
        traffic.Initialise();
        float start = (float)place.TrainTriggers![0].TrainStartsAt;
        TrainSpawner.Instance!.Spawn(TrainProfile.Get("goods")!, TrainRoutes.Instance!.Routes[0].Splines, start, "Train");
    }

    static void Ride(GameHost game, string id, string template)
    {
        Begin(game, id, 160, out var traffic);
        traffic.Initialise();
        foreach (var (_, car) in traffic.Cars)
            if (car.Thing.Active && car.Vehicle.Template == template)
            {
                bool isCar = car.Type == VehicleType.Car;
                car.Thing.Add(new Thing("Eye", new Camera { FieldOfView = 60 }) { Position = isCar ? new(0, 1.7f, .4f) : new(0, 3.4f, 2.5f), Angles = new(3, 0, 0) });
                return;
            }
    }

    static Region Begin(GameHost game, string id, int cars, out TrafficSimulation traffic)
    {
        if (built?.Id != id) built = (id, new(RegionRecord.Get(id)!));
        var region = built.Value.Region;
        game.Add(new Thing(region.Record.Name, region.NewScenery(), new RegionLanes(LaneGraphBuilder.Build(region.Layout, withYards: false))));
        traffic = game.Add(new TrafficSimulation { PoolSize = cars, Seed = 1 });
        return region;
    }

    static void Face(Thing eye, Vector3 way)
    {
        way = Vector3.Normalize(way);
        eye.Angles = new(-MathF.Asin(way.Y) * 180 / MathF.PI, MathF.Atan2(way.X, way.Z) * 180 / MathF.PI, 0);
    }
}
