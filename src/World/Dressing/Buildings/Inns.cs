/*
 * Finds places for inns along country roads and later builds a house with a terrace at each. The
 * constructor makes all the choices: it walks along each road, tests both sides, and records the
 * places while reserving their ground and adding lamps. Build only reads that list, so it can run
 * once the constructor is done. House is drawn twice, in full and simplified, while Terrace goes
 * into the near mesh only; both work in a space whose z points from the inn to the road.
 */
using static Roadmirth.World.Landmarks;

namespace Roadmirth.World;

/// Small inns beside country roads, with lanterns over their tables: by night something warm shines between dark trunks.
sealed class Inns
{
    /// Metres along a road: to the first, between two of them, and from one try to the next.
    const double first = 380, apart = 290, step = 20;
    /// <summary>
    /// From the road's edge to the middle of the house; the radius kept free; the least upward part
    /// of the ground's normal, a slope of about 15 degrees; the most the ground may differ in
    /// height from the road; and the ridge above the eaves.
    /// </summary>
    const float away = 19, room = 8, flat = .965f, level = 2.2f, gable = 2.8f;
    static readonly Vector3 size = new(9, 3.8f, 6), warm = new(1, .62f, .26f);

    readonly bool isSouthern;
    /// <summary>
    /// Number is the inn's index in the list, counted over all roads.
    /// </summary>
    readonly List<(Vector3 Foot, float Heading, int Number)> all = [];

    /// Takes its places from the clearings, and keeps them clear.
    public Inns(Layout region, Mouth[] mouths, GroundShape ground, GroundCover cover, Clearings clearings, LampField lamps)
    {
        isSouthern = region.IsSouthern;
        // Elsewhere the list stays empty, and Build then does nothing.
        if (region.Record.Id is not ("WorldRegion1" or "WorldRegion2")) return; // plains have farms, the canyon has neon
        // A road of 460 metres or less gets no inn, as the walk starts at 380 and stops 80 before
        // the end. Which side is tried first changes with the number of inns so far, so they tend
        // to alternate.
        foreach (var road in region.Record.Roads.Where(road => road.IsCountryRoad))
            for (var (s, curve) = (first, region.Roads[road.Id]); s < curve.Length - 80; s += step)
                foreach (int side in all.Count % 2 == 0 ? (ReadOnlySpan<int>)[1, -1] : [-1, 1])
                {
                    var at = curve.At(s);
                    var foot = at.Beside(side * (region.WidthAt(road, s) / 2 + away));
                    // The height is compared with the road's, so that no inn stands on a bank or
                    // in a hollow beside it.
                    if (!IsOpen(road, s, side, foot) || Math.Abs(ground.Height(foot.X, foot.Z) - at.Position.Y) > level) continue;
                    foot = ground.On(foot.X, foot.Z);
                    // The count is read before the place is added, so the first inn is number 0.
                    all.Add((foot, (float)at.Heading - 90 * side, all.Count));
                    lamps.Add(Vector3.Lerp(foot, at.Position, .35f) + Vector3.UnitY * 3, 18, 1.1f);
                    // Reserved at once, because IsOpen asks the clearings: later tries, on other
                    // roads too, then keep off this inn. The second, smaller circle keeps the
                    // ground towards the road free.
                    clearings.Clear(foot, room);
                    clearings.Clear(Vector3.Lerp(foot, at.Position, .4f), room / 2);
                    // The loop still adds its own step, so the next try comes 310 metres on.
                    // Leaving the loop over the sides prevents a second inn across the road.
                    s += apart;
                    break;
                }

        // Every condition must hold: no pavement, no special section within 50 metres, distance
        // from the region's edge, from paved ground and from water, gentle ground, nothing
        // reserved, no rock, and no field but a meadow.
        bool IsOpen(Road road, double s, int side, Vector3 at) =>
            region.PavementAt(road, s) == null && !road.Sections.Any(one => one.Kind != SectionKind.Speed && s > one.From - 50 && s < one.To + 50) && Streets.IsOpen(region, mouths, road, s, side, 22)
            && Math.Max(Math.Abs(at.X), Math.Abs(at.Z)) < region.Half - 40 && ground.FromPavement(at.X, at.Z) > away - 4 && ground.FromWater(at.X, at.Z) > 14 && ground.Normal(at.X, at.Z, 6).Y > flat
            && clearings.IsFree(at.X, at.Z, room) && cover.FieldAt(at.X, at.Z) is null or { Crop: "meadow" } && !cover.IsNearRock(at.X, at.Z) && !region.IsKeptClear(at.X, at.Z, room);
    }

    public void Build(Pieces pieces)
    {
        foreach (var (foot, heading, number) in all)
        {
            MeshBuilder near = pieces.Mesh(.02f), far = pieces.Mesh();
            // Turn first, then move: the other way round the inn would swing about the world's
            // origin.
            near.Pose = far.Pose = Matrix4x4.CreateFromQuaternion(Actor.Facing(heading)) * Matrix4x4.CreateTranslation(foot);
            foreach (var mesh in (ReadOnlySpan<MeshBuilder>)[near, far]) House(mesh, mesh == near);
            Terrace(pieces, near, heading, number);
            // Near is listed with 130 and far without a limit; the two lists must keep the same
            // order.
            pieces.Add(Engine.Ground.Solid, [near, far], [130, float.MaxValue], shadow: true);
            pieces.Block(foot, size, heading);
            pieces.Halos.Add(new(Vector3.Transform(new(0, 2.4f, size.Z / 2 + 1.6f), near.Pose), 4, 4, warm, .9f, true) { Lamp = LampGroup.Window }); // at the awning's edge
        }
    }

    /// White below, with boards and shutters in the valley; its gables look along the road, so that drivers see their windows.
    void House(MeshBuilder mesh, bool isNear)
    {
        Vector3 half = size / 2, wall = Hex(isSouthern ? 0xF2DDB8u : 0xEFE6D4u), roof = Hex(isSouthern ? 0xB4573Cu : 0x8B4A38u), wood = Hex(isSouthern ? 0x3F7F86u : 0x6D4A33u);
        // Only the near house gets a thick roof; with 0, PlainHouse lays bare slopes without tiles
        // or edges.
        PlainHouse.Build(mesh, size, gable, wall, roof, isNear ? .22f : 0);
        Awning(mesh, wood, isNear ? 15 : 1);
        mesh.Box(new(2.6f, size.Y + gable - .2f, -1), new(.8f, 2, .8f), wall * .9f);
        foreach (int side in (ReadOnlySpan<int>)[-1, 1])
        {
            // The .04 metres lift boards and windows off the wall, or they would flicker in it. As
            // end has only an x part, it also serves as the outward direction.
            var (end, up) = (new Vector3(side * (half.X + .04f), 0, 0), Vector3.UnitY * size.Y);
            if (!isSouthern) mesh.Face(end, wood, end + up - Vector3.UnitZ * half.Z, end + up + Vector3.UnitZ * half.Z, end + up + Vector3.UnitY * gable);
            foreach (float z in (ReadOnlySpan<float>)[-1.5f, 1.5f]) Window(end, end + Vector3.UnitZ * z + Vector3.UnitY * 1.2f, .5f);
            Window(end, end + up + Vector3.UnitY * .5f, .35f);
        }
        var front = Vector3.UnitZ * (half.Z + .04f);
        // With shutters a window reaches 1.05 metres to either side, so those at -1.2 and 3.1
        // leave room for the door between .5 and 1.6.
        foreach (float x in (ReadOnlySpan<float>)[-3.1f, -1.2f, 3.1f]) Window(front, front + new Vector3(x, 1.2f, 0), .55f);
        mesh.Face(front, wood, front + new Vector3(.5f, 0, 0), front + new Vector3(1.6f, 0, 0), front + new Vector3(1.6f, 2.3f, 0), front + new Vector3(.5f, 2.3f, 0));

        // Way need not be of length one. Wide is half the pane's width: .5 gives a pane 1 metre
        // wide and 1.15 high.
        void Window(Vector3 way, Vector3 foot, float wide)
        {
            Vector3 aside = Vector3.Normalize(new(way.Z, 0, -way.X)) * wide, high = Vector3.UnitY * (wide * 2.3f);
            // One wooden sheet lies behind the pane, and what shows of it on both sides makes the
            // shutters.
            mesh.Face(way, wood, foot - aside * 1.9f, foot + aside * 1.9f, foot + aside * 1.9f + high, foot - aside * 1.9f + high);
            mesh.Shine = .8f;
            foot += Vector3.Normalize(way) * .03f;
            mesh.Face(way, Lit, foot - aside, foot + aside, foot + aside + high, foot - aside + high);
            mesh.Shine = 0;
        }
    }

    /// Striped cloth along the whole front, and a foot of stone below its windows. From afar it is of one colour; without any it would come before the lamp at once.
    static void Awning(MeshBuilder mesh, Vector3 cloth, int stripes)
    {
        const float top = 3.35f, low = 2.75f, deep = 1.5f, foot = .8f;
        float half = size.X / 2, wall = size.Z / 2;
        for (int i = 0; i < stripes; i++)
        {
            // Edges of the stripe: 15 stripes on 9 metres are .6 wide, the first from -4.5 to
            // -3.9. An odd number puts cloth at both ends.
            float a = half * (2f * i / stripes - 1), b = half * (2f * (i + 1) / stripes - 1);
            var coat = stripes == 1 ? Forge.Blurred(cloth, White) : i % 2 == 0 ? cloth : White;
            mesh.Face(new(0, 1, .4f), coat, new(a, top, wall), new(b, top, wall), new(b, low, wall + deep), new(a, low, wall + deep));
            mesh.Face(Vector3.UnitZ, coat * .9f, new(a, low, wall + deep), new(b, low, wall + deep), new(b, low - .28f, wall + deep), new(a, low - .28f, wall + deep));
        }
        mesh.Face(-Vector3.UnitY, cloth * .6f, new(-half, top - .02f, wall), new(half, top - .02f, wall), new(half, low - .02f, wall + deep), new(-half, low - .02f, wall + deep));
        mesh.Fabric = Fabric.Masonry;
        // Reaches from a metre below the ground to .8 above it, and .01 metres out of the walls so
        // that it covers them.
        mesh.Box(new(0, (foot - 1) / 2, 0), new(size.X + .02f, foot + 1, size.Z + .02f), Stone);
        mesh.Fabric = Fabric.None;
    }

    /// Tables under two strings of lanterns, from the eaves to posts at the road.
    static void Terrace(Pieces pieces, MeshBuilder mesh, float heading, int number)
    {
        const float deep = 5.5f, high = 3.3f, sag = .5f, bulb = .14f;
        const int lanterns = 4;
        foreach (int side in (ReadOnlySpan<int>)[-1, 1])
        {
            Vector3 eave = new(side * 4, high, size.Z / 2 + .6f), post = eave + Vector3.UnitZ * deep;
            mesh.Tube(post with { Y = -1 }, post, .08f, .07f, 5, Planks);
            // Wires take points in the world, while the mesh applies its pose itself.
            pieces.Wires.Add(new(Vector3.Transform(eave, mesh.Pose), Vector3.Transform(post, mesh.Pose), sag, Slate));
            for (int i = 0; i < lanterns; i++)
            {
                float t = (i + .5f) / lanterns;
                // Follows the hanging wire as a parabola that is sag deep in the middle, then goes
                // down by the lantern's radius. The first lantern, at t = .125, hangs .22 + .14
                // metres below the straight line. Wire and lanterns must use the same sag.
                var at = Vector3.Lerp(eave, post, t) - Vector3.UnitY * (4 * sag * t * (1 - t) + bulb);
                mesh.Shine = .85f;
                mesh.Blob(at, new(bulb), Hex(i % 2 == 0 ? 0xFFD08Au : 0xFF9A5Au), Hex(0xFFB060), 0, i);
                mesh.Shine = 0;
                pieces.Halos.Add(new(Vector3.Transform(at, mesh.Pose), .8f, .8f, warm, 1, true) { Lamp = LampGroup.Wall });
            }
            // The two tables get different numbers, one below and one above the inn's own, and are
            // turned 40 degrees opposite ways.
            Streets.PutTable(pieces, number + side, Vector3.Transform(new(side * 2.4f, 0, size.Z / 2 + 3), mesh.Pose), heading + 40 * side);
        }
    }
}
