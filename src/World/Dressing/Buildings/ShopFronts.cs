namespace Roadmirth.World;

/// Where a town's main street is busiest, its houses have shops downstairs. Their windows burn all night.
static class ShopFronts
{
    /// Around: metres from its middle, which is that of the street's first pavement if At doesn't tell.
    sealed record Mile(string Town, string Street, float Around, string[] Sold, bool IsHeart = false, double At = 0);

    static readonly Mile[] miles =
    [
        new("Northfield", "R1_ValleyRoad", 120, ["Bakery", "Books", "Flowers", "Toys", "Clocks", "Cheese", "Hats", "Tea"], IsHeart: true),
        new("Saltmere", "R2_InletRoad", 70, ["Coffee", "Ropes", "Fish", "Sails", "Wine"]),
        new("Saltmere", "R2_InletRoad", 60, ["Wine", "Bakery", "Coffee", "Flowers"], At: 1550),
        new("Redgate", "R4_CanyonRoad", 80, ["Boots", "Saddles", "Pottery", "Diner", "Blankets"]),
        new("Kettlerock", "R4_CanyonRoad", 75, ["Diner", "Tools", "Pottery", "Boots"], At: 3080),
    ];

    /// What each of them sells.
    public static Dictionary<House, string> All(Layout region)
    {
        var shops = new Dictionary<House, string>();
        foreach (var town in region.Record.Towns) foreach (var mile in miles) if (mile.Town == town.Id) Open(region, town, mile, shops);
        return shops;
    }

    static void Open(Layout region, Town here, Mile mile, Dictionary<House, string> shops)
    {
        var pavement = here.Pavements.First(one => one.Road == mile.Street);
        var curve = region.Roads[mile.Street];
        var others = region.Record.Roads.Where(road => !road.IsYard && road.Id != mile.Street).Select(road => region.Roads[road.Id]).ToArray();
        var middle = curve.At(mile.At > 0 ? mile.At : (pavement.From + pavement.To) / 2).Position;
        foreach (var house in here.Houses)
        {
            var at = Middle(house);
            if (Vector3.Distance(at with { Y = middle.Y }, middle) < mile.Around && curve.Nearest(at.X, at.Z).Distance is < 24 and var away && !Array.Exists(others, other => other.Nearest(at.X, at.Z).Distance < away)) shops.Add(house, mile.Sold[shops.Count % mile.Sold.Length]);
        }
    }

    /// Where most people of a town are: between its shops, or at its middle.
    public static (Pavement Street, double At) Heart(Layout region, Town of)
    {
        if (Array.Find(miles, mile => mile.IsHeart && mile.Town == of.Id) is { } mile && of.Pavements.First(one => one.Road == mile.Street) is var shops) return (shops, (shops.From + shops.To) / 2);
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
    public static Vector3 Street(Layout region, House house) => region.RoadBy(Middle(house), static road => !road.IsYard).At.Position;

    public static Vector3 Middle(House house) => new((float)house.Area.Average(p => p.X), (float)house.Y, (float)house.Area.Average(p => p.Z));
}
