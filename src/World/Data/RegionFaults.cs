namespace Roadmirth.World;

/// What is wrong with a region beyond the shape of its file: names that lead nowhere, roads that can't be built or don't meet.
static class RegionFaults
{
    const double mostApart = .3, mostStep = .1;

    public static IEnumerable<string> Of(RegionRecord region)
    {
        var faults = new List<string>();
        var roads = Names("road", region.Roads, road => road.Id);
        var rails = Names("railway", region.Rails.Splines, rail => rail.Id);
        Place[] all = [.. region.Sites, .. region.Stops];
        var places = Names("place", all, place => place.Id);
        Names("junction", region.Junctions, junction => junction.Id);
        Names("spawn point", region.SpawnPoints, spawn => spawn.Id);

        foreach (var road in region.Roads)
        {
            if (road.Points.Length < 2) { faults.Add($"'{road.Id}' has fewer than two points"); continue; }
            if (road.Surface is not ("Road" or "DirtRoad")) faults.Add($"'{road.Id}' has the surface {road.Surface}, not Road or DirtRoad");
            if (road.Place != null) Known(road.Id, places, road.Place, "place");
            foreach (var section in road.Sections)
                if (section.To <= section.From) faults.Add($"'{road.Id}' has a {section.Kind} that ends before it begins, at {section.From:0} m");
        }
        foreach (var rail in region.Rails.Splines) if (rail.Points.Length < 2) faults.Add($"'{rail.Id}' has fewer than two points");
        foreach (var place in all)
        {
            Known(place.Id, roads, place.Road, "road");
            if (place.Yard.Length != 4) faults.Add($"'{place.Id}' has a yard of {place.Yard.Length} corners, not 4");
            if (!region.Roads.Any(road => road.Place == place.Id)) faults.Add($"'{place.Id}' has no lane through its yard");
        }
        foreach (var icon in region.Stops.Select(stop => stop.MapIcon).OfType<MapIcon>())
            if (!MapIcon.Kinds.Contains(icon.Kind)) faults.Add($"'{icon.Id}' wants a map icon of the kind '{icon.Kind}', not one of {string.Join(", ", MapIcon.Kinds)}");
        foreach (var crossing in region.Rails.Crossings)
        {
            Known(crossing.Id, roads, crossing.Road, "road");
            Known(crossing.Id, rails, crossing.Rail, "railway");
        }
        foreach (var crossing in region.Rails.Crossings)
            if (crossing.TrainTriggers is { Length: > 0 } && !region.Rails.Routes.Any(route => route.Splines.Contains(crossing.Rail))) faults.Add($"'{crossing.Id}' calls trains, but no route runs on {crossing.Rail}");
        foreach (var route in region.Rails.Routes) foreach (var rail in route.Splines) Known(route.Id, rails, rail, "railway");
        foreach (var control in region.Controls) Known(control.Id, roads, control.Road, "road");
        foreach (var border in region.Borders) Known(border.Id, roads, border.Road, "road");
        foreach (var town in region.Towns) foreach (var pavement in town.Pavements) Known(town.Id, roads, pavement.Road, "road");
        foreach (var property in region.Properties)
        {
            Known(property.Id, places, property.At, "place");
            if (property.Price <= 0 || property.IncomeMin <= 0 || property.IncomeMax < property.IncomeMin) faults.Add($"'{property.Id}' has no price or no income");
            if (all.FirstOrDefault(place => place.Id == property.At) is not { } its) continue;
            if (its.Services?.Any(service => service.Kind == "PropertyBuy") != true) faults.Add($"'{property.Id}' has no mark where it is bought");
            if (property.Building(its) == null) faults.Add($"'{property.Id}' has no building at '{property.At}'");
        }
        foreach (var leg in region.MainLoop.Legs) Known(region.MainLoop.Name, roads, leg.Road, "road");
        foreach (var junction in region.Junctions)
        {
            if (junction.Roads.Length < 2) faults.Add($"'{junction.Id}' joins fewer than two roads");
            foreach (var end in junction.Roads) Known(junction.Id, roads, end.Road, "road");
        }
        if (faults.Count == 0) Meet(region, faults);
        return faults;

        HashSet<string> Names<T>(string what, T[] all, Func<T, string> id)
        {
            var names = new HashSet<string>();
            foreach (var one in all) if (!names.Add(id(one))) faults.Add($"'{id(one)}' names more than one {what}");
            return names;
        }

        void Known(string who, HashSet<string> names, string name, string what)
        {
            if (!names.Contains(name)) faults.Add($"'{who}' speaks of the {what} '{name}', which doesn't exist");
        }
    }

    /// Lines that meet in a junction must pass its middle at one height.
    static void Meet(RegionRecord region, List<string> faults)
    {
        var curves = region.Roads.ToDictionary(road => road.Id, road => new Curve(road.Points, road.CrestMetres));
        foreach (var junction in region.Junctions)
            foreach (var end in junction.Roads)
            {
                var at = curves[end.Road].At(end.At).Position;
                double apart = Vector2.Distance(new(at.X, at.Z), new((float)junction.X, (float)junction.Z)), step = Math.Abs(at.Y - junction.Y);
                if (apart > mostApart) faults.Add($"'{junction.Id}': {end.Road} passes it {apart:0.0} m away");
                else if (step > mostStep) faults.Add($"'{junction.Id}': {end.Road} passes it {step:0.00} m too high or too low");
            }
    }
}
