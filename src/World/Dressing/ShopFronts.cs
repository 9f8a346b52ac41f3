namespace Roadmirth.World;

/// Where Northfield's main street is busiest, its houses have shops downstairs. Their windows burn all night.
static class ShopFronts
{
    const string town = "Northfield", street = "R1_ValleyRoad";
    const float around = 120; // metres
    static readonly string[] sold = ["Bakery", "Books", "Flowers", "Toys", "Clocks", "Cheese", "Hats", "Tea"];

    /// What each of them sells.
    public static Dictionary<House, string> All(Layout region)
    {
        var shops = new Dictionary<House, string>();
        if (Array.Find(region.Record.Towns, one => one.Id == town) is not { } here) return shops;
        var pavement = here.Pavements.First(one => one.Road == street);
        var curve = region.Roads[street];
        var middle = curve.At((pavement.From + pavement.To) / 2).Position;
        foreach (var house in here.Houses)
        {
            var at = Middle(house);
            if (Vector3.Distance(at with { Y = middle.Y }, middle) < around && curve.Nearest(at.X, at.Z).Distance < 24) shops.Add(house, sold[shops.Count % sold.Length]);
        }
        return shops;
    }

    /// Where most people of a town are: between its shops, or at its middle.
    public static (Pavement Street, double At) Heart(Layout region, Town of)
    {
        if (of.Id == town && of.Pavements.First(one => one.Road == street) is var shops) return (shops, (shops.From + shops.To) / 2);
        var (nearest, middle) = of.Pavements.Select(one => (one, region.Roads[one.Road].Nearest(of.X, of.Z))).MinBy(near => near.Item2.Distance);
        return (nearest, middle.S);
    }

    /// Where their windows light the pavement.
    public static IEnumerable<Vector3> Lights(Layout region)
    {
        foreach (var house in All(region).Keys)
        {
            var at = Middle(house);
            var way = Street(region, house) - at;
            yield return at + Vector3.Normalize(way with { Y = 0 }) * 7.5f + Vector3.UnitY * 2.2f;
        }
    }

    /// The place on its street that it looks at.
    public static Vector3 Street(Layout region, House house) => region.Roads[street].At(region.Roads[street].Nearest(Middle(house).X, Middle(house).Z).S).Position;

    public static Vector3 Middle(House house) => new((float)house.Area.Average(p => p.X), (float)house.Y, (float)house.Area.Average(p => p.Z));
}
