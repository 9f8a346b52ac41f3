/*
 * Dresses the seaward side of town streets in regions by the sea. Build steps along each pavement
 * and tries both sides; a side counts as seaward if the ground 30 m farther out is at least 20 m
 * nearer to the water. The first row takes its things in turn, the rows behind are left to Ashore,
 * and Sell opens stalls where shops are close. Sell also gathers a post for each stall, and Light
 * joins them with bulbs once the whole pavement has been walked.
 */
namespace Roadmirth.World;

/// Along streets by the sea, behind the pavement on its side: boats ashore, nets that dry, crates of the catch, signal flags, and across from
/// shops a market. Where no houses stand there, more of them lie down to the water.
static class Quayside
{
    const double apart = 13, behind = 5.1, deep = 8.5, sight = 135; // metres: from the street's edge; from row to row; to the water
    const int rows = 4;
    const float room = 1.6f, high = 3.6f; // high: of posts between stalls, with lines of bulbs
    static readonly uint[] signals = [0x3F78A0, 0xF4EEE0, 0xF4EEE0];

    /// <summary>
    /// Has to stand below the signals, since Mast reads them while the static fields are being set.
    /// </summary>
    static readonly Prop mast = new("signal mast", [Mast(8), Mast(4)], [60, 320], Shadow: true, Thin: true);
    static readonly Prop pots = new("lobster pots", [Pots()], [160], Shadow: true);

    public static void Build(Pieces pieces, Layout region, Mouth[] mouths, GroundShape ground, Clearings clearings)
    {
        if (!region.IsByTheSea) return;
        // Both names asked for below must exist among the region's wayside things, or this ends in
        // a null reference.
        Prop Found(string name) => Array.Find(WaysideThing.Of(region.Record.Id), thing => thing.Prop.Name == name)!.Prop;
        (Prop Prop, float Turn, float Mass)[] things = [(Found("boat on land"), 90, 900), (mast, 62, 60), (Found("net rack"), 0, 80), (pots, 0, 60)]; // z looks at the street
        Vector3[] shops = [.. ShopFronts.All(region).Keys.Select(ShopFronts.Middle)];
        var pines = Trees.Get("umbrella pine").Shapes;
        foreach (var pavement in region.Record.Towns.SelectMany(town => town.Pavements))
        {
            var (road, curve) = (region.RoadRecords[pavement.Road], region.Roads[pavement.Road]);
            // Both start anew for each pavement, so no line of bulbs runs from one pavement to the
            // next.
            var (number, posts) = (0, new List<Vector3>());
            for (double s = pavement.From + 8; s < pavement.To - 6; s += apart)
                foreach (int side in (ReadOnlySpan<int>)[-1, 1])
                {
                    // Stalls stand half a step on, between the things of the first row. Sell tests
                    // its own place, so it comes before the test for this one.
                    Sell(curve.At(s + apart / 2), side);
                    if (!Streets.IsOpen(region, mouths, road, s, side, 8)) continue;
                    for (int row = 0; row < rows; row++)
                    {
                        // Odd rows are shifted by 6.5 m, so that things don't stand straight
                        // behind each other.
                        var at = curve.At(s + row % 2 * apart / 2);
                        var foot = at.Beside(side * (region.WidthAt(road, s) / 2 + behind + row * deep));
                        var seaward = foot + at.Right * (side * 30);
                        float away = ground.FromWater(foot.X, foot.Z);
                        // A place 50 m from the water whose point farther out is 24 m from it
                        // gains 26 and passes; beside a street that runs straight down to the
                        // shore there is hardly any gain. The normal rules out slopes steeper than
                        // about 16 degrees. A row that fails doesn't stop the rows behind it.
                        if (away > sight || away - ground.FromWater(seaward.X, seaward.Z) < 20 || !clearings.IsFree(foot.X, foot.Z, row == 0 ? room : 2 * room) || ground.Normal(foot.X, foot.Z).Y < .96f) continue;
                        if (row > 0) Ashore(foot, at.Heading);
                        else
                        {
                            // The number grows only when something is put, so places left out
                            // don't break the turn of things.
                            var (prop, turn, mass) = things[number++ % things.Length];
                            pieces.PutLoose(prop, ground.On(foot.X, foot.Z, -.03), at.Heading - 90 * side + turn, mass: mass);
                        }
                    }
                }
            Light(posts);

            void Sell(Station at, int side)
            {
                const double behind = 5.9;
                const float across = 34, room = 2.4f;
                var foot = at.Beside(side * (region.WidthAt(road, at.S) / 2 + behind));
                var seaward = foot + at.Right * (side * 30);
                if (!Streets.IsOpen(region, mouths, road, at.S, side, 4) || !Array.Exists(shops, shop => Vector2.Distance(shop.Plan(), foot.Plan()) < across)
                    || !clearings.IsFree(foot.X, foot.Z, room) || ground.FromWater(foot.X, foot.Z) - ground.FromWater(seaward.X, seaward.Z) < 20) return;
                foot = ground.On(foot.X, foot.Z, -.03);
                // The count of posts is also the count of stalls so far: Fish, All[0], Fish,
                // All[1], and again. The post must therefore be added after the stall, and for
                // each one.
                Stalls.Open(pieces, posts.Count % 2 == 0 ? Stalls.Fish : Stalls.All[posts.Count / 2 % 2], foot, at.Heading - 90 * side);
                posts.Add(foot + at.Ahead * 2.1f + Vector3.UnitY * high);
            }
        }

        // weak computers show the posts and what shines at night
        void Light(List<Vector3> posts)
        {
            if (posts.Count == 0) return;
            MeshBuilder poles = pieces.Mesh(), bulbs = pieces.Mesh();
            for (int i = 0; i < posts.Count; i++)
            {
                poles.Tube(posts[i] - Vector3.UnitY * (high + .3f), posts[i], .04f, .03f, 4, Hex(0x2F4A44), false);
                pieces.Block(posts[i] - Vector3.UnitY * high, new(.08f, 2, .08f), 0);
                // Neighbours on a straight street are 13 m apart and get a line; where a stall was
                // left out the gap is about 26 m and stays dark.
                if (i > 0 && Vector3.Distance(posts[i - 1], posts[i]) < apart + 1) Bulbs.Hang(pieces, bulbs, posts[i - 1], posts[i]);
            }
            pieces.Add(Engine.Ground.Solid, poles, 160);
            if (!bulbs.IsEmpty && pieces.Add(Engine.Ground.Solid, [bulbs], [160]) is { } chunk) chunk.LushLevels = 1;
        }

        void Ashore(Vector3 at, double heading)
        {
            const float hauled = 40; // farther from the water a boat seems lost on a meadow
            // Below .56 a boat, then pots up to .68, a pine up to .84, and above that the place
            // stays empty.
            float chance = Noise.Dice((int)at.X, (int)at.Z, 106);
            // Up to 20 degrees to either side. Times 9, the rest after the point varies within
            // each kind of thing: .3 gives .7, which is 8 degrees.
            double turn = heading + 40 * (chance * 9 % 1) - 20;
            float away = ground.FromWater(at.X, at.Z);
            // Too far inland, boats and pots fall away, but the pines remain.
            if (ground.FromPavement(at.X, at.Z) < 4 || away < 6 || away > hauled && chance < .68f) return;
            at = ground.On(at.X, at.Z, -.03);
            if (chance < .56f) pieces.PutLoose(things[0].Prop, at, turn, mass: things[0].Mass);
            else if (chance < .68f) pieces.PutLoose(pots, at, turn, mass: 60);
            else if (chance < .84f) pieces.PutLoose(pines[(int)(chance * 50) % pines.Length], at, turn, .6f + .3f * chance, trunk: .3f);
        }
    }

    /// A white mast with a yard, and from each of its ends a line of small flags down to the ground.
    static Mesh Mast(int sides)
    {
        const float tall = 8.6f, yard = 1.3f, high = 7.2f, apart = .62f, wide = .66f, drop = .5f;
        var mesh = new MeshBuilder();
        mesh.Tube(new(0, -.4f, 0), new(0, tall, 0), .07f, .035f, sides, Hex(0xF4EEE0));
        mesh.Puff(new(0, tall, 0), new(.11f), Hex(0xE3B23C), Hex(0xB98A3A), 0, 1, faces: 8);
        mesh.Tube(new(-yard, high, 0), new(yard, high, 0), .03f, .03f, 4, Hex(0xF4EEE0), false);
        foreach (int side in (ReadOnlySpan<int>)[-1, 1])
        {
            mesh.Tube(new(side * yard, high, 0), new(side * .1f, 1, 0), .012f, .012f, 3, Hex(0x5A4A3C), false);
            for (int i = 0; i < 6; i++)
            {
                // Follows the line drawn above, from the yard's end to .1 beside the mast at 1 m.
                // The last flag hangs from y 3.98 at x .68; if the line's ends change, this must
                // too.
                float y = high - .12f - i * apart, x = side * float.Lerp(yard, .1f, (high - y) / (high - 1));
                // Shifted by two on one side, so flags at the same height differ across the mast.
                var colour = Hex(signals[(i + (side > 0 ? 2 : 0)) % signals.Length]);
                foreach (int face in (ReadOnlySpan<int>)[-1, 1]) // they blow one way
                    mesh.Face(Vector3.UnitZ * face, colour, new(x, y, 0), new(x + wide, y - .1f, .1f), new(x + wide, y - drop, .1f), new(x - side * .08f, y - drop, 0));
            }
        }
        return mesh.ToMesh();
    }

    static Mesh Pots()
    {
        var mesh = new MeshBuilder { Unevenness = .03f };
        for (int i = 0; i < 5; i++)
        {
            // Three crates below and two above, set over the gaps: x is -.9, 0, .9, then -.45,
            // .45.
            var at = new Vector3(-.9f + .9f * (i % 3) + (i > 2 ? .45f : 0), i > 2 ? .78f : .28f, 0);
            mesh.Box(at, new(.8f, .46f, .62f), Hex(i % 2 == 0 ? 0xA87B52u : 0x4A8C80u), true);
            mesh.Box(at + new Vector3(0, 0, .32f), new(.6f, .26f, .02f), Hex(0x3F3A34));
        }
        for (int i = 0; i < 3; i++) mesh.Puff(new(1.5f + .2f * i, .24f + .2f * (i % 2), .3f - .34f * i), new(.25f), Hex(i % 2 == 0 ? 0xE8703Au : 0xF4EEE0u), Hex(0xB0502A), 0, i, faces: 20);
        return mesh.ToMesh();
    }
}
