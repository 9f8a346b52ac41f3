namespace Roadmirth.World;

/// Life along town streets: trees and benches on the pavement, parked cars, flags from lamp to lamp, a fountain on the green.
sealed class Streets(Layout region, Mouth[] mouths, Clearings clearings, GroundShape ground)
{
    /// Metres from a street's edge: where people walk, to the right and left of each other, and where those stay who are at something.
    internal const double Walks = 2.05, Stays = 3.15;
    /// Metres between places for things along a pavement, and from its beginning to the first.
    internal const double Beat = 7.5, First = 10;
    /// Houses: fewer are farms.
    const int village = 9;

    readonly StreetFlags flags = new(region, mouths);
    readonly Vector2[] shops = [.. ShopFronts.All(region).Keys.Select(static house => ShopFronts.Middle(house).Plan())];
    readonly Vector2[] prices = [.. region.Places.SelectMany(static place => place.Buildings).Where(static one => one.Id == "PriceBoard").Select(static one => one.Area[0].At.Plan())];

    internal static readonly Vector3 Timber = Hex(0x9A6F48), Iron = Hex(0x3F4A48);
    static readonly Vector3 stone = Hex(0xB3AA9C);
    internal static readonly string[] Cars = ["saloon", "estate", "mini", "van", "pickup", "coupe", "camper"];
    internal static readonly uint[] Coats = [0xC8503A, 0x2F8C86, 0xE6D2A6, 0xE3B23C, 0x6B8A5A, 0x2F6E9A, 0x7FB4CC];

    public static readonly Prop Planter = Make("planter", b =>
    {
        b.Tube(new(0, -.2f, 0), new(0, .55f, 0), .3f, .4f, 8, stone);
        Posies.Grow(b, new(0, .64f, 0), .42f, 0xD8473A, 0xF2D060);
    }, b =>
    {
        b.Tube(new(0, -.2f, 0), new(0, .55f, 0), .3f, .4f, 5, stone, false);
        Posies.GrowFar(b, new(0, .64f, 0), .42f, 0xD8473A, 0xF2D060);
    });

    static readonly Prop
        bench = Make("bench", b =>
        {
            foreach (float y in (ReadOnlySpan<float>)[.45f, .72f, .92f]) b.Box(new(0, y, y > .5f ? -.22f : 0), new(1.6f, .06f, y > .5f ? .06f : .42f), Timber);
            foreach (int s in (ReadOnlySpan<int>)[-1, 1])
            {
                b.Box(new(s * .62f, .22f, -.05f), new(.08f, .44f, .4f), Iron);
                b.Box(new(s * .62f, .62f, -.27f), new(.08f, .7f, .05f), Iron);
            }
        }),
        bin = Make("litter bin", b =>
        {
            b.Tube(new(0, 0, 0), new(0, .85f, 0), .24f, .28f, 8, Hex(0x2F6E58));
            b.Tube(new(0, .85f, 0), new(0, .92f, 0), .31f, .31f, 8, Iron);
        }),
        hydrant = Make("hydrant", b =>
        {
            b.Tube(new(0, 0, 0), new(0, .7f, 0), .13f, .11f, 7, Hex(0xC8402F));
            b.Tube(new(-.22f, .5f, 0), new(.22f, .5f, 0), .06f, .06f, 6, Hex(0xC8402F));
        }),
        postbox = Make("postbox", b =>
        {
            b.Box(new(0, .85f, 0), new(.5f, .9f, .42f), Hex(0xF0B73A));
            b.Box(new(0, .2f, 0), new(.12f, .5f, .12f), Iron);
            b.Box(new(0, 1.1f, .22f), new(.34f, .05f, .02f), Iron);
        }),
        table = Table("cafe table", 0xC8503A), yellowTable = Table("yellow cafe table", 0xE9C063),
        fountain = Make("fountain", b =>
        {
            b.Tube(new(0, 0, 0), new(0, .7f, 0), 3.0f, 3.0f, 12, stone);
            b.Tube(new(0, .7f, 0), new(0, .72f, 0), 2.7f, 2.7f, 12, Hex(0x7FB4BE));
            b.Tube(new(0, .6f, 0), new(0, 2.0f, 0), .35f, .22f, 8, stone);
            b.Tube(new(0, 1.9f, 0), new(0, 2.15f, 0), .5f, 1.2f, 10, stone);
            b.Tube(new(0, 2.15f, 0), new(0, 2.9f, 0), .16f, .05f, 6, Hex(0xDCEEF2), false);
        });

    /// What may stand at the back of a pavement.
    internal static readonly Prop[] Things = [bench, Planter, Planter, bin, hydrant, postbox, table, bench, Planter];

    static Prop Table(string name, uint parasol) => Make(name, b =>
    {
        b.Tube(new(0, 0, 0), new(0, 2.8f, 0), .035f, .035f, 4, Hex(0xF1ECE0), false);
        b.Tube(new(0, 2.45f, 0), new(0, 2.9f, 0), 1.1f, .05f, 8, Hex(parasol)); // over the heads of those who pass
        b.Tube(new(0, .72f, 0), new(0, .77f, 0), .45f, .45f, 8, Hex(0xF1ECE0));
        foreach (int s in (ReadOnlySpan<int>)[-1, 1])
        {
            b.Box(new(s * .82f, .46f, 0), new(.42f, .08f, .42f), Timber);
            b.Box(new(s * .82f, .21f, 0), new(.09f, .42f, .3f), Iron);
            b.Box(new(s * 1.02f, .72f, 0), new(.05f, .46f, .42f), Timber);
        }
    });

    /// A table before a café, with those who sit at it. It falls over when a truck comes, and they get up.
    public static void PutTable(Pieces pieces, int number, Vector3 at, double heading)
    {
        pieces.PutLoose(number % 2 == 0 ? table : yellowTable, at, heading);
        foreach (int end in (ReadOnlySpan<int>)[-1, 1])
            if (number % 3 != 1 + end) Folk.Sit(pieces, number * 2 + end + 7, at + Vector3.Transform(Vector3.UnitX * (.8f * end), Actor.Facing(heading)), heading + 180 + 90 * end, isTable: true);
    }

    public void Build(Pieces pieces)
    {
        string tree = region.Record.Id switch { "WorldRegion2" => "umbrella pine", "WorldRegion3" => "oak", "WorldRegion4" => "fan palm", _ => "linden" };
        foreach (var town in region.Record.Towns)
        {
            foreach (var pavement in town.Pavements) Along(pieces, pavement, tree);
            if (town.Pavements.Length > 0) Emblem(pieces, town);
            else if (town.Houses.Length > village) Village(pieces, town);
            var green = new Vector3((float)town.X, (float)town.Y, (float)town.Z);
            if (town.Houses.Length > 30 && clearings.IsFree(green.X, green.Z, 6))
            {
                pieces.Put(fountain, green, 0);
                foreach (int turn in (ReadOnlySpan<int>)[0, 45]) pieces.Block(green, new(5.4f, 1, 5.4f), turn);
                pieces.Fountains.Add(green);
            }
        }
    }

    /// Where no pavement runs, the street is between its houses.
    void Village(Pieces pieces, Town town)
    {
        const double near = 45;
        foreach (var road in region.Record.Roads.Where(road => !road.IsYard && !road.IsDirt))
        {
            double[] doors = [.. town.Houses.Select(ShopFronts.Middle).Select(at => region.Roads[road.Id].Nearest(at.X, at.Z)).Where(one => one.Distance < near).Select(one => one.S)];
            if (doors.Length > 4) flags.Hang(pieces, road, doors.Min() - near, doors.Max() + near);
        }
    }

    /// Behind the pavement, where there is room between houses, as near to the middle as can be.
    void Emblem(Pieces pieces, Town town)
    {
        const double behind = 6.2, look = 140;
        var (street, middle) = ShopFronts.Heart(region, town);
        var (road, curve) = (region.RoadRecords[street.Road], region.Roads[street.Road]);
        for (double away = 0; away < look; away += 5)
            foreach (var (way, side) in (ReadOnlySpan<(int, int)>)[(-1, -1), (1, 1), (-1, 1), (1, -1)])
            {
                double s = middle + way * away;
                if (s < street.From + 8 || s > street.To - 8 || !IsOpen(road, s, side)) continue;
                var at = curve.At(s);
                var foot = at.Beside(side * (region.WidthAt(road, s) / 2 + behind));
                if (!clearings.IsFree(foot.X, foot.Z, Emblems.Room + 2) || ground.FromPavement(foot.X, foot.Z) < Emblems.Room) continue;
                foot = ground.On(foot.X, foot.Z);
                pieces.Put(Emblems.Of(region.Record), foot, at.Heading - 90 * side);
                pieces.Block(foot, new(2 * Emblems.Room, 2, 2 * Emblems.Room), at.Heading);
                return;
            }
    }

    void Along(Pieces pieces, Pavement pavement, string tree)
    {
        var (road, curve) = (region.RoadRecords[pavement.Road], region.Roads[pavement.Road]);
        bool isPalm = tree == "fan palm";
        foreach (var spots in StreetSpot.All(region, mouths, pavement).GroupBy(static spot => spot.Side))
        {
            var (kerb, parked) = (new List<Pose>(), new List<Prop>());
            foreach (var spot in spots)
            {
                var (s, side, _, roll, kind, coat, thing, hasCar) = spot;
                var at = curve.At(s);
                double edge = region.WidthAt(road, s) / 2;
                var facing = at.Heading - 90 * side;
                if (isPalm ? spot.Number % 4 == 0 && !IsInside(curve, s, side) && !IsBeforePrices(at.Beside(side * edge)) : spot.HasTree) // whoever comes round a bend sees the town
                {
                    var foot = at.Beside(side * (edge + Stays - .15), .12);
                    var shapes = Trees.Get(tree == "umbrella pine" && spot.Number % 8 < 4 ? "cypress" : tree).Shapes; // between slim ones one sees the street
                    var shape = shapes[kind % shapes.Length];
                    var (low, high) = (shape.Levels[0].Min, shape.Levels[0].Max);
                    float crown = Math.Max(Math.Max(high.X, high.Z), -Math.Min(low.X, low.Z));
                    pieces.PutLoose(shape, foot, roll * 36, isPalm ? .85f + .03f * roll : Math.Min(.55f + .03f * roll, 2.4f / crown), trunk: .3f); // tall trailers pass beside it, or below
                }
                else if (roll < 5)
                {
                    var foot = at.Beside(side * (edge + Stays + .1), .16); // people walk before it
                    pieces.PutLoose(Things[thing], foot, facing);
                    if (Things[thing] == table) foreach (int end in (ReadOnlySpan<int>)[-1, 1]) if (kind != 3 + end) Folk.Sit(pieces, kind + end + 7, foot + at.Ahead * (.8f * end), at.Heading + 90 + 90 * end, isTable: true);
                    if (Things[thing] == bench && kind < 5) Folk.Sit(pieces, kind + roll, foot + at.Ahead * (.2f * kind - .4f), facing, isTable: false);
                }
                if (!hasCar) continue;
                var car = at.Beside(side * (edge + .4), .07); // two wheels on the kerb
                string name = Cars[kind] is "van" or "camper" && (IsBeforeWork(car) || IsBeforeShop(car)) ? "estate" : Cars[kind];
                kerb.Add(new(car.X, car.Z, car.Y, at.Heading + (side > 0 ? 0 : 180)));
                parked.Add(Statues.Get(name, Coats[coat]));
            }
            if (kerb.Count > 0) pieces.Pitches.Add(new(PitchKind.Parked, [.. kerb], new(1.7f, 1.5f, 4.4f), [.. parked]));
        }
        if (road.Kind != RoadKind.Fast || region.Record.Ground.IsDesert) flags.Hang(pieces, road, pavement.From, pavement.To);
    }

    /// Of a bend.
    static bool IsInside(Curve curve, double s, int side)
    {
        const double look = 24, straight = 8; // metres, degrees
        return Curve.TurnBetween(curve.At(s - look).Heading, curve.At(s + look).Heading) * side > straight;
    }

    /// Drivers read them from afar.
    bool IsBeforePrices(Vector3 at)
    {
        const float sight = 30;
        return Array.Exists(prices, board => Vector2.Distance(board, at.Plan()) < sight);
    }

    /// One looks over low cars at the machines behind them.
    bool IsBeforeWork(Vector3 at)
    {
        const float sight = 170;
        return Array.Exists(region.Record.SetPieces, piece => piece.IsWorked && Vector2.Distance(new((float)piece.X, (float)piece.Z), new(at.X, at.Z)) < sight);
    }

    /// They hide its windows.
    bool IsBeforeShop(Vector3 at)
    {
        const float near = 26;
        return Array.Exists(shops, shop => Vector2.Distance(shop, at.Plan()) < near);
    }

    bool IsOpen(Road road, double s, int side) => IsOpen(region, mouths, road, s, side, 9);

    /// Whether a pavement runs on here: no side street, no level crossing, no post.
    public static bool IsOpen(Layout region, Mouth[] mouths, Road road, double s, int side, double margin) =>
        !Array.Exists(mouths, m => m.Opens(road, s, side, margin) || m.Side == road && Math.Abs(s - m.SideAt) < m.End + margin + 3) && !region.Has(road, SectionKind.Checkpost, s, 46)
        && !region.Record.Rails.Crossings.Any(c => c.Road == road.Id && Math.Abs(c.At - s) < 5 + margin);

    /// Far: what is left of it some way off.
    static Prop Make(string name, Action<MeshBuilder> build, Action<MeshBuilder>? far = null) =>
        far == null ? new(name, [Build(build)], [120], Shadow: true) : new(name, [Build(build), Build(far)], [22, 120], Shadow: true);

    static Mesh Build(Action<MeshBuilder> build)
    {
        var mesh = new MeshBuilder { Unevenness = .04f };
        build(mesh);
        return mesh.ToMesh();
    }
}
