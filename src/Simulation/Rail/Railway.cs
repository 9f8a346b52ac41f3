namespace Roadmirth.Simulation;

/// Builds a region's rails as objects: splines, routes, and the spawner of trains.
public static class Railway
{
    /// For the region's object. `barriers`: those of a crossing, by its id.
    public static Thing Build(Layout region, Func<string, Group<ModelView>>? barriers = null)
    {
        var railway = new Thing("Railway");
        var splines = new Dictionary<string, RailSpline>();
        foreach (var (id, curve) in region.Rails) railway.Add(new Thing(id, splines[id] = new RailSpline(id, curve)));
        var routes = region.Record.Rails.Routes.Select(route => new TrainRoute(route.Name, [.. route.Splines.Select(id => splines[id])]));
        railway.Add(new TrainRoutes { Routes = [.. routes] });
        railway.Add(new TrainSpawner());
        foreach (var crossing in region.Record.Rails.Crossings)
            railway.Add(new Thing(crossing.Id, new LevelCrossing { Barriers = barriers?.Invoke(crossing.Id) ?? new() }) { Position = new((float)crossing.X, (float)crossing.Y, (float)crossing.Z) });
        return railway;
    }
}
