namespace Roadmirth.World;

/// Something that answers a hand, where drivers stop anyway: "bell", "radio", "pump", or an animal. Relative to the region.
public sealed record Touchable(string Kind, Vector3 At, float Heading)
{
    internal static IEnumerable<Touchable> All(Layout region, GroundShape ground)
    {
        foreach (var town in region.Record.Towns.Where(town => town.Pavements.Length > 0)) yield return Bell(region, town, ground);
        int pumps = 0;
        foreach (var stop in region.Record.Stops)
            switch (stop.Kind)
            {
                case "FuelStation": yield return Beside(stop, pumps++ == 0 ? "pump" : "radio", .42f); break;
                case "ServiceGarage": yield return Beside(stop, "pump", .46f); break;
                case "RestArea":
                    yield return Beside(stop, "radio", .3f);
                    yield return Beside(stop, region.Record.Id switch { "WorldRegion2" => "sheep", "WorldRegion3" => "horse", "WorldRegion4" => "goat", _ => "cow" }, -.62f);
                    break;
            }
    }

    /// At the front of its house, so many widths from the middle.
    static Touchable Beside(Place place, string kind, float aside)
    {
        var house = place.Buildings.First(building => building.Id is "Shop" or "Cafe" or "Hall");
        var mason = new Mason(new(), new(), house, new((float)place.Yard.Average(p => p.X), (float)place.Y, (float)place.Yard.Average(p => p.Z)));
        return new(kind, Vector3.Transform(new(mason.Wide * aside, 0, mason.Deep / 2 + .9f), mason.Pose), MathF.Atan2(mason.Front.X, mason.Front.Z) * 180 / MathF.PI);
    }

    /// By the church, or on the pavement where the town meets.
    static Touchable Bell(Layout region, Town town, GroundShape ground)
    {
        const float between = 11.9f, turned = 12; // metres; degrees
        var besideTower = new Vector3(4.6f, 0, -4.4f);
        if (region.Record.Id == "WorldRegion1" && region.Record.Landmarks.FirstOrDefault(mark => mark.Id == "Spire") is { } church)
        {
            var foot = new Vector3((float)church.X, 0, (float)church.Z) + Vector3.Transform(besideTower, Turns.Of(0, turned));
            return new("bell", ground.Surface(foot.X, foot.Z), turned + 180);
        }
        var (pavement, middle) = town.Pavements.Select(one => (one, region.Roads[one.Road].Nearest(town.X, town.Z))).MinBy(near => near.Item2.Distance);
        double beats = Math.Round((Math.Clamp(middle.S, pavement.From + 20, pavement.To - 20) - pavement.From - between) / 7.5);
        var at = region.Roads[pavement.Road].At(pavement.From + between + beats * 7.5);
        return new("bell", at.Beside(region.WidthAt(region.RoadRecords[pavement.Road], at.S) / 2 + Streets.Stays, .16), (float)at.Heading - 90);
    }
}
