namespace Roadmirth.World;

/// Fine old trees that people left standing a little way from the road frame what one sees ahead, and in the morning and the
/// evening lay their shade across it; so do rows of slender ones on its sunny side.
sealed class RoadTrees
{
    /// Metres from group to group: on the side that the sun comes from, and on the other.
    const double sunny = 115, shady = 340;
    /// Metres from the road's edge: behind ditch and wires.
    const double near = 15, far = 21;
    /// The same for a row, before the wires or behind them.
    static readonly double[] rows = [10, 14];
    /// So many metres of road may lie in the sun before one more tree is wanted.
    const double sunlit = 75;
    /// Where the sun stands in the middle of the morning, and shortly before it sets.
    static readonly Vector3[] suns = [new(.911f, .325f, -.254f), new(-.967f, .21f, -.146f)];
    /// The same for one that stands in the corner of a crossing.
    const double corner = 7;
    /// Where the land falls away by more, there is a view.
    const float deep = 2;
    /// From there drivers look for a yard's buildings, and so near they lie in one line with a tree.
    const float before = 60, seen = 300, wide = 14;

    readonly record struct Tree(Prop Shape, Vector3 Foot, float Tall, int Turn, Vector3 Tint);
    readonly List<Tree> all = [];

    /// Takes its places from the clearings, and keeps them clear.
    public RoadTrees(Layout region, Mouth[] mouths, GroundShape ground, GroundCover cover, Clearings clearings, PowerLines lines)
    {
        var (broad, slim, high) = Trees.Planted(region.Record.Ground.SingleTree);
        var views = new FineViews(region);
        float heart = Trees.Get(broad).Crowns.Average(crown => crown.Clumps.Average(one => one.Y)) / 10;
        Road[] country = [.. region.Record.Roads.Where(static road => road.IsCountryRoad)];
        foreach (var road in country)
            foreach (int side in (ReadOnlySpan<int>)[-1, 1])
            {
                var (curve, dice) = (region.Roads[road.Id], new Random(road.Id.Length * 53 + side));
                for (double start = side * 30 + 60; start < curve.Length - 40;)
                {
                    bool isSunny = IsSunny(curve.At(start), side), isRow = isSunny && dice.Next(4) > 0 && !region.Record.Ground.IsDesert;
                    if (isRow) Row(road, side, start, dice);
                    else Group(road, side, start, dice);
                    start += (isSunny ? sunny : shady) * (.6 + .9 * dice.NextDouble());
                }
            }
        all.RemoveAll(tree => Trees.Get(broad).Shapes.Contains(tree.Shape) && views.AreBlockedBy(tree.Foot)); // slender ones lead along the road
        if (!region.Record.Ground.IsDesert)
            foreach (var road in country) Shade(road);
        foreach (var mouth in mouths.Where(mouth => !mouth.IsGate && mouth.Junction.Signals == null)) // its shade lies on the wide tar
        {
            var (shapes, dice) = (Trees.Get(broad).Shapes, new Random((int)mouth.MainAt));
            int first = dice.Next(2) * 2 - 1;
            var at = new[] { first, -first }.Select(side => mouth.Point(mouth.End + 2, side * (mouth.SideHalf + corner + 1))).FirstOrDefault(at => IsFree(at, corner));
            if (at != default) all.Add(new(shapes[dice.Next(shapes.Length)], ground.On(at.X, at.Z, -.15), 13 + 4 * dice.NextSingle(), dice.Next(360), Vector3.One));
        }
        foreach (var place in region.Places) BehindYard(place);
        foreach (var tree in all) clearings.Clear(tree.Foot, 1);

        // where none of those that stand there already does
        void Shade(Road road)
        {
            const double step = 6;
            var (curve, dice, lit) = (region.Roads[road.Id], new Random(road.Id.Length * 61), new double[suns.Length]);
            for (double s = 40; s < curve.Length - 40; s += step)
                for (int k = 0; k < suns.Length; k++)
                {
                    var (at, sun) = (curve.At(s), suns[k]);
                    lit[k] += step;
                    bool isShaded = all.Exists(tree => Shades(tree, heart, at.Position, sun));
                    if (isShaded || lit[k] > (views.IsInMiddle(at.Position) ? 0 : sunlit) && PlantBefore(sun, road, at, dice)) lit[k] = -sunlit * .6 * dice.NextDouble();
                }
        }

        // as far from the road as it takes to lay its crown on both lanes; where one drives towards the sun, on the near one
        bool PlantBefore(Vector3 sun, Road road, Station at, Random dice)
        {
            const double beside = 4.5, shore = 20; // metres
            const float low = .3f, ahead = .18f;
            float across = Vector3.Dot(sun, at.Right), tall = 14 + 4 * dice.NextSingle();
            if (sun.Y < low && Math.Abs(across) < ahead) return false; // there one drives into the sunset
            var (shapes, side) = (Trees.Get(broad).Shapes, Math.Sign(across));
            foreach (double lane in (ReadOnlySpan<double>)[0, 2.5, 4])
                foreach (float share in (ReadOnlySpan<float>)[heart, heart + .08f, heart - .08f, heart + .16f])
                {
                    Vector3 from = at.Beside(side * lane), foot = from + sun * (share * tall / sun.Y);
                    foot = from + sun * ((share * tall + ground.Height(foot.X, foot.Z) - from.Y) / sun.Y); // the land isn't level
                    if (!IsFree(foot with { Y = from.Y }, beside) || ground.FromWater(foot.X, foot.Z) < shore || views.AreSpoiltBy(foot, suns[1]) || all.Exists(tree => Vector3.Distance(tree.Foot, foot) < 8)) continue;
                    if (ground.FromPavement(foot.X, foot.Z) < rows[0] && !IsOpen(road, region.Roads[road.Id].Nearest(foot.X, foot.Z).S, side)) continue;
                    all.Add(new(shapes[dice.Next(shapes.Length)], ground.On(foot.X, foot.Z, -.15), tall, dice.Next(360), Green(dice)));
                    return true;
                }
            return false;
        }

        // never inside a bend, where one looks for what comes, nor beside a side road
        bool IsOpen(Road road, double s, int side)
        {
            const double bend = 10, fromMouth = 24; // degrees and metres
            var curve = region.Roads[road.Id];
            return side * Curve.TurnBetween(curve.At(s - 30).Heading, curve.At(s + 30).Heading) < bend && Streets.IsOpen(region, mouths, road, s, side, fromMouth);
        }

        void Group(Road road, int side, double start, Random dice)
        {
            const double apart = 13;
            var (curve, shapes) = (region.Roads[road.Id], Trees.Get(broad).Shapes);
            for (int left = dice.Next(2), k = 0; k <= left && start + k * apart < curve.Length - 40; k++)
                Plant(road, side, start + k * apart, [near + (far - near) * dice.NextDouble()], near - 3, shapes, 12 + 5 * dice.NextSingle(), dice);
        }

        void Row(Road road, int side, double start, Random dice)
        {
            const double apart = 7.5;
            var (curve, shapes) = (region.Roads[road.Id], Trees.Get(slim).Shapes);
            for (int left = dice.Next(2, 5), k = 0; k <= left && start + k * apart < curve.Length - 40; k++)
            {
                double s = start + apart * (k + .3 * dice.NextDouble());
                if (IsOpen(road, s, side)) Plant(road, side, s, rows, rows[0] - 1, shapes, high * (.74f + .58f * dice.NextSingle()), dice);
            }
        }

        void Plant(Road road, int side, double s, double[] away, double fromPavement, Prop[] shapes, float tall, Random dice)
        {
            var curve = region.Roads[road.Id];
            foreach (double metres in away)
            {
                var at = curve.At(s).Beside(side * (region.WidthAt(road, s) / 2 + metres));
                if (!IsFree(at, fromPavement) || HidesYard(region, curve.At(s - side * before).Position, at)) continue;
                all.Add(new(shapes[dice.Next(shapes.Length)], ground.On(at.X, at.Z, -.15), tall, dice.Next(360), Green(dice)));
                return;
            }
        }

        // groups of them stand behind a yard's fence, or from afar it were a grey gap in the land
        void BehindYard(Place place)
        {
            const float step = 9, behind = 8.5f;
            var (road, shapes, dice) = (region.Roads[place.Road], Trees.Get(broad).Shapes, new Random((int)place.Yard[0].X));
            for (int i = 0; i < 4; i++)
            {
                Vector3 a = place.Yard[i].At with { Y = (float)place.Y }, b = place.Yard[(i + 1) % 4].At with { Y = (float)place.Y }, way = Vector3.Normalize(b - a), away = new(way.Z, 0, -way.X);
                if (Vector3.Dot(away, a - place.Middle) < 0) away = -away;
                if (road.Nearest((a.X + b.X) / 2, (a.Z + b.Z) / 2).Distance < 17) continue;
                for (float s = 0, length = Vector3.Distance(a, b); s < length; s += step)
                {
                    var at = a + way * (s + 3 * dice.NextSingle()) + away * (behind + 4 * dice.NextSingle());
                    if (dice.Next(5) < 3 && IsFree(at, 6)) all.Add(new(shapes[dice.Next(shapes.Length)], ground.On(at.X, at.Z, -.15), 9 + 4 * dice.NextSingle(), dice.Next(360), Green(dice)));
                }
            }
        }

        bool IsFree(Vector3 at, double fromPavement) =>
            ground.FromPavement(at.X, at.Z) >= fromPavement && ground.FromWater(at.X, at.Z) >= 3 && clearings.IsFree(at.X, at.Z, 7) && ground.Normal(at.X, at.Z).Y >= .9f && cover.WoodAt(at.X, at.Z) == null
            && ground.Height(at.X, at.Z) >= at.Y - deep && !lines.IsNear(at.X, at.Z);
    }

    /// No two are of the same green: one is nearly blue, another yellow.
    static Vector3 Green(Random dice) => Vector3.Lerp(new(.78f, .84f, .96f), new(1.20f, 1.08f, .84f), dice.NextSingle());

    /// The sun comes from the south, and to roads that lead there from one side in the morning and from the other in the evening.
    static bool IsSunny(Station at, int side) => -side * at.Right.Z > -.3f;

    /// Heart: how high the middle of its crown is, as a share of its height.
    static bool Shades(in Tree tree, float heart, Vector3 at, Vector3 sun)
    {
        var way = tree.Foot - at;
        float along = (way.X * sun.X + way.Z * sun.Z) / (1 - sun.Y * sun.Y), aside = MathF.Abs(way.X * sun.Z - way.Z * sun.X), high = along * sun.Y - way.Y;
        return along > 0 && aside < .25f * tree.Tall && high > (heart - .25f) * tree.Tall && high < .95f * tree.Tall;
    }

    static bool HidesYard(Layout region, Vector3 eye, Vector3 tree)
    {
        var way = Vector3.Normalize((tree - eye) with { Y = 0 });
        return region.Places.SelectMany(place => place.Buildings).Any(building => building.Area[0].At - eye is var there && Vector3.Dot(there, way) is > before and < seen && Math.Abs(there.X * way.Z - there.Z * way.X) < wide);
    }

    public void Build(Pieces pieces)
    {
        foreach (var (shape, foot, tall, turn, tint) in all)
        {
            pieces.Put(shape, foot, turn, tall / 10, tint);
            pieces.Block(foot, new(.045f * tall, 4, .045f * tall), turn);
        }
    }
}
