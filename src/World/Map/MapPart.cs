namespace Roadmirth.World;

/// One region's land for the map, also far beyond the ground that is built there.
sealed class MapPart
{
    readonly Layout region;
    readonly GroundShape ground;
    readonly GroundCover cover;
    readonly HorizonPaint paint;
    readonly Horizon horizon;

    public MapPart(Layout region)
    {
        this.region = region;
        (horizon, Middle) = (region.Record.Horizon, region.Record.Placement.WorldPosition.At.Plan());
        ground = new(region, new GroundField(region), Mouth.All(region), []); // no map shows what designers change
        cover = new(region, ground);
        paint = new(region.Record.Ground);
    }

    public RegionRecord Region => region.Record;
    public Vector2 Middle { get; }
    public double Half => region.Half;

    /// On this side of its roads.
    public bool IsSea(double z) => (z < Middle.Y ? horizon.South : horizon.North) == "sea";

    /// Metres beyond the ground that is built.
    double Beyond(Vector2 local) => Math.Max(Math.Abs(local.X), Math.Abs(local.Y)) - region.Reach;

    public float Height(Vector2 at)
    {
        var local = at - Middle;
        float y = ground.Height(local.X, local.Y);
        double out1 = Beyond(local);
        if (out1 <= 0) return y;
        bool isAside = Math.Abs(local.X) > Math.Abs(local.Y);
        var side = isAside ? local.X < 0 ? horizon.West : horizon.East : local.Y < 0 ? horizon.South : horizon.North;
        return float.Lerp(y, (float)HorizonLand.Height(side, local, out1), Smooth(0, 520, out1));
    }

    public bool IsWater(Vector2 at)
    {
        var local = at - Middle;
        return Beyond(local) <= 0 ? ground.FromWater(local.X, local.Y) < 0 : Height(at) < horizon.SeaLevel;
    }

    public Vector3 Colour(Vector2 at, Vector3 normal)
    {
        var (local, y) = (at - Middle, Height(at));
        var place = new Vector3(local.X, y, local.Y);
        float far = Smooth(-160, 120, Beyond(local) + 200 * (Noise.At(local.X / 90, local.Y / 90, 66) - .5));
        return far <= 0 ? cover.Colour(place, normal) : far >= 1 ? paint.Colour(place, normal) : Mix(cover.Colour(place, normal), paint.Colour(place, normal), far);
    }

    /// Its colour, if one stands there.
    public Vector3? Tree(Vector2 at, float chance, float kind)
    {
        var local = at - Middle;
        if (Beyond(local) > 0) return null;
        if (cover.WoodAt(local.X, local.Y) is not { } wood || chance > (wood.Density is "closed" or "row" ? .8f : .2f) * Smooth(0, -300, Beyond(local))) return null;
        return ground.FromPavement(local.X, local.Y) < 6 || ground.FromWater(local.X, local.Y) < 2 ? null : Hex(World.Trees.Get(World.Trees.In(wood.Trees, kind)).Far);
    }

    public IEnumerable<(Point[] Area, Vector3 Colour)> Roofs =>
        region.Record.Towns.SelectMany(static town => town.Houses).Select(house => (house.Area, HouseStyle.Of(region.Record).Roof(house.Roof) * .85f))
            .Concat(region.Places.SelectMany(static place => place.Buildings).Select(static building => (building.Area, Hex(0x9A9894))));
}
