namespace Roadmirth.World;

/// One region's land for the map, also far beyond the ground that is built there.
sealed class MapPart
{
    /// Metres from the end of the built ground to where it begins to go over into what one sees from afar.
    const double soft = -330;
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
    public bool IsSea(double z) => (z < Middle.Y ? horizon.South : horizon.North) == Skyline.Sea;

    /// Metres beyond the ground that is built.
    double Out(Vector2 local) => Math.Max(Math.Abs(local.X), Math.Abs(local.Y)) - region.Reach;

    /// What one sees there from the region's roads: mountains, hills, plains, mesas, sea.
    public Skyline Side(Vector2 at)
    {
        var local = at - Middle;
        bool isAside = Math.Abs(local.X) > Math.Abs(local.Y);
        return isAside ? local.X < 0 ? horizon.West : horizon.East : local.Y < 0 ? horizon.South : horizon.North;
    }

    public float Height(Vector2 at)
    {
        var local = at - Middle;
        float y = ground.Height(local.X, local.Y);
        double out1 = Out(local);
        if (out1 <= soft) return y;
        var side = Side(at);
        return float.Lerp(y, (float)HorizonLand.Height(side, local, Math.Max(0, side == Skyline.Sea ? out1 + 420 : out1)), Smooth(soft, 60, out1));
    }

    public bool IsWater(Vector2 at)
    {
        var local = (region.IsByTheSea ? Shifted(at) : at) - Middle;
        return Out(local) <= 0 ? ground.FromWater(local.X, local.Y) < 0 : Height(at) < horizon.SeaLevel;
    }

    public Vector3 Colour(Vector2 at, Vector3 normal)
    {
        var local = Wandering(at) - Middle;
        var place = new Vector3(local.X, Height(at), local.Y);
        var look = Region.Ground;
        float far = Far(at);
        var near = far >= 1 ? default : Grown(place, normal);
        if (look.IsDesert) return Mix(Mix(near, clay, .28), Mix(clay, Hex(look.Dry), .25 + .6 * Noise.Layers(at.X / 900, at.Y / 900, 3, 74)), far);
        if (far < 1 && cover.WoodAt(local.X, local.Y) != null) near = Mix(near, Hex(look.Lush), .7 * Clearing(at));
        return far <= 0 ? near : Mix(near, paint.Colour(place with { Y = Math.Min(place.Y, 120) }, normal), far);
    }

    /// Fields as one remembers them, and none so bright that it hides a route.
    Vector3 Grown(Vector3 place, Vector3 normal)
    {
        var colour = cover.Colour(place, normal);
        if (cover.FieldAt(place.X, place.Z) is not { } field || Crops.Clean(field, place.X, place.Z) is not { } crop) return colour;
        return Mix(colour, crop * (1 - .8f * Math.Max(0, Grey(crop) - .45f)), .8);
    }

    static readonly Vector3 clay = Hex(0xB9694C);

    /// Deep in the woods there are meadows.
    float Clearing(Vector2 at) => at - Middle is var local ? Smooth(.385, .335, Noise.Layers(at.X / 230, at.Y / 230, 3, 73)) * Smooth(90, 200, ground.FromRoad(local.X, local.Y)) : 0;

    /// How much of the land is what one sees from afar: the built ground goes over into it without a straight edge.
    float Far(Vector2 at) => Smooth(soft, -60, Out(at - Middle) + 1000 * (Noise.Layers(at.X / 260, at.Y / 260, 2, 66) - .5));

    /// Away from roads, woods have no straight rims.
    Vector2 Wandering(Vector2 at) => Shifted(at) is var there && (IsWooded(at) || IsWooded(there)) ? there : at;
    bool IsWooded(Vector2 at) => cover.WoodAt(at.X - Middle.X, at.Y - Middle.Y) != null;

    Vector2 Shifted(Vector2 at)
    {
        float wild = 180 * Smooth(35, 180, ground.FromRoad(at.X - Middle.X, at.Y - Middle.Y));
        return wild <= 0 ? at : at + wild * new Vector2(Noise.Layers(at.X / 150, at.Y / 150, 2, 67) - .5f, Noise.Layers(at.X / 150, at.Y / 150, 2, 68) - .5f);
    }

    /// From 0 near roads, yards and water to 1 where nobody comes.
    public float Wild(Vector2 at)
    {
        var local = at - Middle;
        float from = (float)Math.Max(ground.FromRoad(local.X, local.Y), Out(local) + 300);
        if (cover.FieldAt(local.X, local.Y) != null || ground.FromWater(local.X, local.Y) < 90) return 0;
        return Math.Max(Smooth(260, 1500, from), Region.Ground.SnowFrom > 0 && from > 110 ? .6f * Smooth(-80, -20, Height(at) - Region.Ground.SnowFrom) : 0);
    }

    /// The kind that stands there, if any.
    public string? Tree(Vector2 at, float chance, float kind)
    {
        var local = at - Middle;
        if (kind < Far(at)) return !Region.Ground.IsDesert && chance < .8f && HorizonPaint.IsWooded(local) && !IsWater(at) ? chance < .5f ? "spruce" : "linden" : null;
        var place = Wandering(at) - Middle;
        if (cover.WoodAt(place.X, place.Y) is not { } wood || chance > (wood.Density is Density.Closed or Density.Row ? .9f : .25f)) return null;
        return ground.FromPavement(local.X, local.Y) < 12 || ground.FromWater(place.X, place.Y) < 12 || Clearing(at) > .5f && chance > .07f ? null : World.Trees.In(wood.Trees, kind);
    }

    public IEnumerable<(Point[] Area, Vector3 Colour)> Roofs =>
        region.Record.Towns.SelectMany(static town => town.Houses).Select(house => (house.Area, HouseStyle.Of(region.Record).Roof(house.Roof)))
            .Concat(region.Places.SelectMany(static place => place.Buildings).Select(static building => (building.Area, Hex(0xC9C2B6))));
}
