namespace Roadmirth.World;

/// Village houses. Each looks at its street; all houses of a block are one mesh, in three levels, and what stands at their walls another.
static class Houses
{
    const double block = 36;
    /// How many metres their light reaches.
    const float windows = 9;
    /// No more than a pixel where small things end: gutters, bars of windows, seams of roofs.
    const float slim = .15f;
    /// Houses are seen plainly from so many metres on; up to the other distance with a light in each window, as from nearby.
    const float plain = 90, clear = 180;

    /// Their windows light what is around them.
    public static void Light(Layout region, LampField lamps)
    {
        foreach (var house in region.Record.Towns.SelectMany(town => town.Houses))
            lamps.Add(new((float)house.Area.Average(p => p.X), (float)house.Y + 2.7f, (float)house.Area.Average(p => p.Z)), windows + Vector3.Distance(house.Area[0].At, house.Area[2].At) / 2, .75f, isIndoors: true);
    }

    public static void Build(Pieces pieces, Layout region, GroundShape ground, Clearings clearings)
    {
        var blocks = new Dictionary<(int, int), HouseMeshes>();
        var roads = region.Record.Roads.Where(r => !r.IsYard).Select(road => (Road: road, Curve: region.Roads[road.Id])).ToArray();
        var lamps = new LampField(region.Reach);
        var style = HouseStyle.Of(region.Record);
        var shops = ShopFronts.All(region);
        foreach (var house in region.Record.Towns.SelectMany(t => t.Houses))
        {
            double x = house.Area.Average(p => p.X), z = house.Area.Average(p => p.Z);
            var key = ((int)Math.Floor(x / block), (int)Math.Floor(z / block));
            if (!blocks.TryGetValue(key, out var meshes)) blocks[key] = meshes = new(pieces.House(lamps, .025f), pieces.House(lamps), pieces.House(lamps), pieces.House(lamps, .04f), pieces.House(lamps), pieces.House(lamps), pieces.Mesh(), pieces.Mesh(), pieces.Mesh(), new(isLush => pieces.House(lamps, isLush: isLush)));
            var (road, place) = roads.Select(r => (r, r.Curve.Nearest(x, z))).MinBy(r => r.Item2.Distance);
            new HouseMason(pieces, meshes, lamps, house, style, ground, clearings, road.Curve.At(place.S).Position, place.Distance - road.Road.Width / 2)
            {
                Sells = shops.GetValueOrDefault(house),
                Flowers = at => StreetFlowers.At(region, road.Road, at),
            }.Build();
        }
        foreach (var (near, far, distant, small, rails, panes, paving, soil, farPaving, names) in blocks.Values)
        {
            near.Trim(slim, small);
            names.Add(pieces, [near, far, distant], [plain, 520, float.MaxValue]);
            pieces.Add(Engine.Ground.Solid, [panes], [clear], from: plain);
            pieces.Add(Engine.Ground.Solid, [small], [62])?.Slowly = 4;         // seams that cover a whole roof
            pieces.Add(Engine.Ground.Solid, [rails], [520])?.LushLevels = 1;
            pieces.Add(Engine.Ground.Road, [paving, farPaving], [130, 620], driven: Surfaces.Road);
            pieces.Add(Engine.Ground.Soil, [soil], [200]);
        }
    }
}

/// What the houses of a block are made of: walls and roofs from near to far, small things at them, what weak computers draw as lines, windows as one sees them from some steps away, the ground before them, and what is written
/// on them.
sealed record HouseMeshes(MeshBuilder Near, MeshBuilder Far, MeshBuilder Distant, MeshBuilder Small, MeshBuilder Rails, MeshBuilder Panes, MeshBuilder Paving, MeshBuilder Soil, MeshBuilder FarPaving, WallNames Names);
