/*
 * Dresses the water of one region, handing meshes, props, mist and lamp halos to Pieces. Build
 * lays the mist, puts up ships and tall ships from the record's set pieces, then calls Boats for
 * each water that has an outline; Boats goes on to sailing boats, sheds and log booms. Mist,
 * Boats, Sails and Boom each start their own Random from a fixed seed, so a further draw in one
 * leaves the others as they were. Within a method the order and number of draws decide where
 * things land.
 */
namespace Roadmirth.World;

/// What lies on the water: mist before the sun is high, ships, boats and log booms.
static class Waters
{
    /// <summary>
    /// Boats are put this far below the water level at a scale of 1.1. The floor, .2 high in the
    /// mesh, then lies .22 - .1 = .12 above the water; a draught beyond .22 would let water show
    /// inside.
    /// </summary>
    const float draught = .1f; // metres, of a rowing boat

    static readonly Vector3 hull = Hex(0x2F4A5A), belly = Hex(0x9A3A2E), white = Hex(0xF1ECE0), deck = Hex(0x8A5A4A), wood = Hex(0x9A6F48);

    public static void Build(Pieces pieces, Layout region, GroundShape ground)
    {
        Mist(pieces, region);
        foreach (var piece in region.Record.SetPieces.Where(piece => piece.Kind == "ship")) Ship(pieces, piece);
        foreach (var piece in region.Record.SetPieces.Where(piece => piece.Kind == "tall ship")) TallShip.Build(pieces, piece);
        foreach (var water in region.Record.Terrain.Water.Where(water => water.Area != null)) Boats(pieces, region, ground, water);
    }

    /// <summary>
    /// One Random serves the waters in turn, so a change to one water moves the mist on those after
    /// it.
    /// </summary>
    static void Mist(Pieces pieces, Layout region)
    {
        var dice = new Random(9);
        foreach (var water in region.Record.Terrain.Water)
        {
            if (water.Area == null)
            {
                var river = WaterMesh.River(region, water);
                // The draw gives -.5 to .5, so a patch lies up to 10 m to either side of the
                // river's line.
                for (double s = 0; s < river.Length; s += 26) Patch(river.At(s).Beside((dice.NextDouble() - .5) * 20, 0), 2, .6f);
                continue;
            }
            var area = new Area(water.Area);
            // The number of tries is fixed, so mist is thinner on a wide lake than on a small one.
            // Tries also fall outside the outline, by up to 40 m in x and 30 m in z, and Within
            // sorts them.
            for (int i = 0; i < 130; i++)
            {
                double x = area.MinX - 40 + dice.NextDouble() * (area.MaxX - area.MinX + 80), z = area.MinZ - 30 + dice.NextDouble() * (area.MaxZ - area.MinZ + 60);
                if (area.Within(x, z, 25)) Patch(new((float)x, (float)water.Y, (float)z), 1.5f + 2.5f * dice.NextSingle(), 1);
            }
        }

        // A small size narrows a patch more than it lowers it: .6 leaves .6 of the width but .8 of
        // the height. The middle is raised to at least .8 of the height, so a river patch 4.3 high
        // goes up 3.4 instead of 2.
        void Patch(Vector3 at, float up, float size)
        {
            const float thin = .8f; // so far below its middle water may cut it off unseen, in shares of its height
            float wide = (26 + 34 * dice.NextSingle()) * size, high = (2.2f + 3.2f * dice.NextSingle()) * (.5f + size / 2);
            pieces.Mist.Add(new(at + Vector3.UnitY * Math.Max(up, thin * high), wide, high, new(.98f, .94f, .90f), .30f, false));
        }
    }

    /// Bow ahead, house astern, containers or stone between them.
    static void Ship(Pieces pieces, SetPiece piece)
    {
        MeshBuilder near = pieces.Mesh(.02f), far = pieces.Mesh();
        float length = (float)piece.Length, half = (float)piece.Width / 2, side = half * .62f + 1;
        // It turns before it moves; the other way round the ship would swing about the world's
        // origin. Y stays 0, so heights in the mesh are heights in the world.
        near.Pose = far.Pose = Matrix4x4.CreateRotationY((float)(piece.Heading * Math.PI / 180)) * Matrix4x4.CreateTranslation((float)piece.X, 0, (float)piece.Z);
        bool isLarge = length > 100;
        foreach (var m in (ReadOnlySpan<MeshBuilder>)[near, far])
        {
            for (int k = 0; k < 12; k++) // the hull in slices, narrow at both ends
                foreach (int s in (ReadOnlySpan<int>)[-1, 1])
                {
                    float a = k / 12f, b = (k + 1) / 12f;
                    // t runs from 0 at the stern to 1 at the bow, and s picks the side. A flare
                    // below 1 draws the lower edges inwards, so the sides lean out towards the
                    // rim.
                    Vector3 P(float t, float y, float flare) => new(s * half * Fullness(t) * flare, y, (t - .5f) * length);
                    m.Face(new(s, .1f, 0), belly, P(a, -2, .8f), P(b, -2, .8f), P(b, side * .28f, .94f), P(a, side * .28f, .94f));
                    m.Face(new(s, 0, 0), hull, P(a, side * .28f, .94f), P(b, side * .28f, .94f), P(b, side, 1), P(a, side, 1));
                    // Each side's strip ends at the middle line, and the pair closes the deck. It
                    // lies .6 below the rim, which leaves a bulwark standing.
                    m.Face(Vector3.UnitY, deck, P(a, side - .6f, 1), P(b, side - .6f, 1), new(0, side - .6f, (b - .5f) * length), new(0, side - .6f, (a - .5f) * length));
                }
            float house = -length * .40f, high = isLarge ? 20 : 8;
            m.Box(new(0, side + high / 2, house), new(half * 1.7f, high, length * .09f), white);
            m.Box(new(0, side + high - 1.5f, house + .2f), new(half * 2.05f, 2.4f, length * .05f), white);
            m.Tube(new(0, side + high * .7f, house - length * .06f), new(0, side + high + 3, house - length * .06f), half * .22f, half * .2f, 8, belly);
        }
        near.Shine = .7f;
        // Lit windows, in the near mesh only. The band is a little wider than the white box behind
        // it and stands .15 m ahead of its front, or the box would hide it.
        near.Box(new(0, side + (isLarge ? 18.8f : 6.8f), -length * .40f + .3f), new(half * 2.06f, 1.0f, length * .05f + .1f), Hex(0xFFD08A) * .8f);
        // Shine holds for whatever is added next, so it must go back before the cargo.
        near.Shine = 0;
        if (isLarge) Boxes(near, far, length, half, side);
        else for (int i = 0; i < 4; i++) near.Blob(new(0, side, length * (.25f - i * .15f)), new(half * .7f, 1.8f, length * .08f), Hex(0xA89E90), Hex(0x8A8074), .2f, i, true);
        // The near mesh serves up to 260 m and the far one beyond, without an end.
        pieces.Add(Engine.Ground.Solid, [near, far], [260, float.MaxValue], shadow: true);
        // Halos are placed in the world, not in the mesh, hence the transform by the ship's pose.
        // Even numbers go to one side and odd ones to the other.
        for (int i = 0; i < (isLarge ? 14 : 5); i++)
            pieces.Halos.Add(new(Vector3.Transform(new(i % 2 == 0 ? half : -half, side + 2.5f, length * (.42f - i * .06f)), near.Pose), 1.1f, 1.1f, new(1, .82f, .52f), 1, true) { Lamp = LampGroup.Wall });
    }

    /// <summary>
    /// Share of the half width at t. The stern starts at .62 and is full from t = .095; the bow
    /// narrows from about t = .81, has .66 left at 11/12 and closes to 0 at 1. Max keeps the root
    /// from a negative number.
    /// </summary>
    static float Fullness(float t) => MathF.Min(1, MathF.Min(.62f + t * 4, MathF.Sqrt(Math.Max(0, (1 - t) * 5.2f))));

    static void Boxes(MeshBuilder near, MeshBuilder far, float length, float half, float side)
    {
        uint[] coats = [0xB5482F, 0x3E7F8C, 0xD9A441, 0x5A7A52, 0x4A5F8A, 0xD8D2C4];
        // A ship of 200 m has (int)(132 / 13) = 10 bays. They run aft from .38 of the length and
        // end before the house at -.40.
        for (int bay = 0; bay < (int)(length * .66f / 13); bay++)
            for (int row = 0; row < (int)(half * 1.8f / 2.6f); row++)
                for (int level = 0; level < 2 + (int)(Noise.Dice(bay, row, 3) * 2.9f); level++)
                {
                    var c = new Vector3((row + .5f) * 2.6f - half * .9f, side + 1 + level * 2.6f, length * .38f - bay * 13);
                    // With 5.99 instead of 6 even a draw of 1 stays on the last index, 5.
                    var coat = Hex(coats[(int)(Noise.Dice(bay * 5 + level, row * 3, 6) * 5.99f)]);
                    near.Box(c, new(2.44f, 2.56f, 12.2f), coat);
                    // Slightly larger than the near boxes, so that the thin gaps across and
                    // between levels close where they would only flicker.
                    far.Box(c, new(2.6f, 2.6f, 12.6f), coat);
                }
    }

    /// Small boats near the shore, and before a sawmill logs in a boom.
    static void Boats(Pieces pieces, Layout region, GroundShape ground, Water water)
    {
        var boat = new MeshBuilder { Share = 1, Unevenness = .04f };
        foreach (int s in (ReadOnlySpan<int>)[-1, 1])
        {
            boat.Face(new(s, .2f, 0), Vector3.One * .95f, new(s * .5f, -.1f, -2.0f), new(s * .55f, -.1f, 1.0f), new(s * .85f, .55f, 1.1f), new(s * .8f, .55f, -2.1f));
            boat.Face(new(s, .2f, .5f), Vector3.One * .9f, new(s * .55f, -.1f, 1.0f), new(0, 0, 2.4f), new(0, .75f, 2.8f), new(s * .85f, .55f, 1.1f));
        }
        boat.Face(-Vector3.UnitZ, Vector3.One * .85f, new(-.5f, -.1f, -2.0f), new(.5f, -.1f, -2.0f), new(.8f, .55f, -2.1f), new(-.8f, .55f, -2.1f));
        boat.Share = 0;
        boat.Face(Vector3.UnitY, wood, new(-.6f, .2f, -1.98f), new(.6f, .2f, -1.98f), new(.64f, .2f, 1), new(0, .25f, 2.1f), new(-.64f, .2f, 1));
        foreach (float z in (ReadOnlySpan<float>)[-1.2f, .1f]) boat.Box(new(0, .38f, z), new(1.36f, .06f, .3f), wood);
        // One mesh serves the boats scattered here and those at the jetties, which differ by their
        // tint alone.
        var rowing = new Prop("rowing boat", [boat.ToMesh()], [260], Shadow: false);
        var dice = new Random(17);
        uint[] coats = [0xC8503A, 0x3E7F8C, 0xF1ECE0, 0xE9C063, 0x5A7A52];
        var area = new Area(water.Area!);
        for (int i = 0; i < 60; i++)
        {
            // Edges are drawn with equal chance whatever their length, so finely drawn shores
            // gather more boats. The modulo joins the last corner to the first.
            int k = dice.Next(water.Area!.Length);
            Vector3 a = water.Area[k].At, b = water.Area[(k + 1) % water.Area.Length].At, p = Vector3.Lerp(a, b, dice.NextSingle());
            var out1 = Vector3.Normalize(new Vector3(b.Z - a.Z, 0, a.X - b.X)) * (5 + dice.NextSingle() * 16);
            // The outline may run either way round, so the side is found by trying: a point that
            // falls on land is mirrored across the edge. A narrow spit can fail both ways, hence
            // the second test below.
            if (!area.Contains(p.X + out1.X, p.Z + out1.Z)) out1 = -out1;
            p += out1;
            // Drawn before the test, so that each try uses up five draws. A boat that drops out
            // then leaves the later ones in place.
            int turn = dice.Next(360), coat = dice.Next(coats.Length);
            if (!area.Contains(p.X, p.Z) || ground.FromRoad(p.X, p.Z) > 130 || ground.FromRoad(p.X, p.Z) < 20 || Math.Max(Math.Abs(p.X), Math.Abs(p.Z)) > region.Half) continue;
            pieces.Put(rowing, p with { Y = (float)water.Y - draught }, turn, 1.1f, Hex(coats[coat]));
        }
        Sails(pieces, region, area, (float)water.Y, water.Kind == WaterKind.Sea ? 26 : 10);
        Sheds(pieces, region, ground, water, area, rowing);
        foreach (var mill in region.Record.Sites.Where(site => site.Type == "Sawmill")) Boom(pieces, area, mill, (float)water.Y);
    }

    /// Sailing boats out in the bay and on wide lakes, all before the same wind.
    static void Sails(Pieces pieces, Layout region, Area water, float level, int most)
    {
        // The faces below have the bow towards +z and height 0 at the water, with the hull's
        // bottom at -.4.
        var boat = new MeshBuilder { Unevenness = .03f };
        foreach (int s in (ReadOnlySpan<int>)[-1, 1])
        {
            boat.Face(new(s, .1f, 0), white, new(s * .9f, -.4f, -4), new(s * 1.1f, -.4f, 1.4f), new(s * 1.5f, 1, 1.5f), new(s * 1.3f, 1, -4.2f));
            boat.Face(new(s, .1f, .4f), white * .96f, new(s * 1.1f, -.4f, 1.4f), new(0, -.3f, 4.4f), new(0, 1.2f, 5.4f), new(s * 1.5f, 1, 1.5f));
            boat.Face(new(s, .1f, -.1f), Vector3.One, new(0, 1.9f, -3.8f), new(0, 1.9f, .6f), new(s * .25f, 6, -1.4f), new(0, 11.2f, .5f)); // filled a little
            boat.Face(new(s, .1f, .1f), Hex(0xD8603A), new(0, 1.6f, 1.0f), new(0, 1.3f, 5.1f), new(s * .2f, 4.6f, 2.2f), new(0, 9.6f, .9f));
        }
        boat.Face(-Vector3.UnitZ, white * .9f, new(-.9f, -.4f, -4), new(.9f, -.4f, -4), new(1.3f, 1, -4.2f), new(-1.3f, 1, -4.2f));
        boat.Face(Vector3.UnitY, wood, new(-1.3f, .9f, -4.2f), new(1.3f, .9f, -4.2f), new(1.5f, .9f, 1.5f), new(0, 1.1f, 5.2f), new(-1.5f, .9f, 1.5f));
        boat.Tube(new(0, .8f, .7f), new(0, 11.6f, .7f), .09f, .06f, 4, wood, false);
        var sailing = new Prop("sailing boat", [boat.ToMesh()], [1800], Shadow: false);
        // These five stand at fixed offsets from the landmark and do not count towards most. Their
        // headings spread with x: 45 gives 73.25 degrees, -48 gives 50.
        if (region.Record.Landmarks.FirstOrDefault(mark => mark.Id == "Pylon") is { } pylon) // seen from its bridge
            foreach (var (x, z) in (ReadOnlySpan<(float, float)>)[(45, -50), (80, -110), (-48, -88), (70, 80), (10, 130)])
                pieces.Put(sailing, new((float)pylon.X + x, level, (float)pylon.Z + z), 62 + x / 4, 1.2f);
        var dice = new Random(5);
        // Ends at the wanted number or after 900 tries, so a small lake may get fewer boats, or
        // none.
        for (int i = 0, set = 0; i < 900 && set < most; i++)
        {
            double x = (dice.NextDouble() * 2 - 1) * region.Half, z = (dice.NextDouble() * 2 - 1) * region.Half;
            // From -14 to 14 degrees, as the upper bound is left out. This and the size are drawn
            // before the test, to keep later tries independent of it.
            int turn = dice.Next(-14, 15);
            float size = 1 + .7f * dice.NextSingle();
            // The distance to a ship is the sum of both axes: 150 m east and 60 m north make 210,
            // which is too close.
            if (!water.Contains(x, z) || water.FromOutline(x, z) < 45 || region.Record.SetPieces.Any(piece => piece.Kind == "ship" && Math.Abs(piece.X - x) + Math.Abs(piece.Z - z) < 220)) continue;
            // Each third try sails the opposite course, so the boats do not move as one fleet.
            pieces.Put(sailing, new((float)x, level, (float)z), 62 + turn + (i % 3 == 0 ? 180 : 0), size);
            set++;
        }
    }

    /// Wooden sheds on piles with a jetty each, where a village comes down to the water.
    static void Sheds(Pieces pieces, Layout region, GroundShape ground, Water water, Area area, Prop boat)
    {
        uint[] coats = [0xB5482F, 0xE2C070, 0x4F7F8C, 0xE9E4D8, 0x6F8A5A];
        // One mesh holds the sheds of this water; the pose is set anew for each and the whole is
        // added once at the end.
        var mesh = pieces.Mesh(.06f);
        int number = 0;
        foreach (var town in region.Record.Towns.Where(town => town.Houses.Length < 40))
            for (int i = 0; i < water.Area!.Length; i++)
            {
                // out1 is level and at right angles to the edge. The line below flips it if
                // needed, since the shed's jetty must point to the water.
                Vector3 a = water.Area[i].At, b = water.Area[(i + 1) % water.Area.Length].At, along = Vector3.Normalize(b - a), out1 = new(along.Z, 0, -along.X);
                if (!area.Contains((a.X + b.X) / 2 + out1.X, (a.Z + b.Z) / 2 + out1.Z)) out1 = -out1;
                // Places are 12 m apart and keep off the corners: an edge of 30 m gets two, at 6
                // and 18, and one of 11 m or less gets none.
                for (float s = 6; s < Vector3.Distance(a, b) - 5; s += 12)
                {
                    var p = a + along * s;
                    float road = ground.FromRoad(p.X, p.Z), level = (float)water.Y;
                    // The shed needs a village near, a road 16 to 75 m away, and ground 7 m inland
                    // that rises no more than 5 m above the water.
                    if (Math.Abs(p.X - town.X) + Math.Abs(p.Z - town.Z) > town.Radius * 3.2 || road is < 16 or > 75 || ground.Height(p.X - out1.X * 7, p.Z - out1.Z * 7) > level + 5) continue;
                    // The rows are the shed's own axes: x along the shore, y up, z out over the
                    // water, then its place at water level.
                    mesh.Pose = new(along.X, 0, along.Z, 0, 0, 1, 0, 0, out1.X, 0, out1.Z, 0, p.X, level, p.Z, 1);
                    Shed(mesh, Hex(coats[number++ % coats.Length]));
                    // The jetty reaches 12 m out and .95 m to either side, so 9 out and 2.6 along
                    // lies beside it. number has already moved on, so the boat's coat is three
                    // after the shed's and differs from it.
                    pieces.Put(boat, (p + out1 * 9 + along * 2.6f) with { Y = level - draught }, Math.Atan2(out1.X, out1.Z) * 180 / Math.PI + 8, 1.1f, Hex(coats[(number + 2) % coats.Length]));
                }
            }
        pieces.Add(Engine.Ground.Solid, mesh, 900, shadow: true);
    }

    /// <summary>
    /// Height 0 is the water, and +z leads out to the jetty. The piles go down to -3 to reach below
    /// the surface.
    /// </summary>
    static void Shed(MeshBuilder m, Vector3 coat)
    {
        m.Box(new(0, 2.6f, 0), new(5.2f, 2.8f, 6.4f), coat, true);
        foreach (int s in (ReadOnlySpan<int>)[-1, 1])
        {
            m.Face(new(s, 1, 0), Hex(0x5E6872), new(0, 5.6f, -3.7f), new(0, 5.6f, 3.7f), new(s * 3.1f, 3.8f, 3.7f), new(s * 3.1f, 3.8f, -3.7f));
            m.Face(-new Vector3(s, 1, 0), wood * .6f, new(0, 5.5f, -3.7f), new(0, 5.5f, 3.7f), new(s * 3.1f, 3.7f, 3.7f), new(s * 3.1f, 3.7f, -3.7f));
            m.Face(new(0, 0, s), coat * .95f, new(-2.6f, 4.0f, s * 3.2f), new(2.6f, 4.0f, s * 3.2f), new(0, 5.5f, s * 3.2f));
            foreach (float z in (ReadOnlySpan<float>)[-2.8f, 2.8f]) m.Tube(new(s * 2.4f, -3, z), new(s * 2.4f, 1.3f, z), .16f, .16f, 5, wood * .7f, false);
            for (float z = 4; z < 12; z += 3.4f) m.Tube(new(s * .8f, -3, z), new(s * .8f, 1.5f, z), .11f, .11f, 5, wood * .7f, false);
        }
        m.Box(new(0, 2.2f, 3.22f), new(2.6f, 2.0f, .06f), white * .9f);
        // Runs from z = 3.2, the front wall, to 12, so that no gap opens at the door.
        m.Box(new(0, 1.05f, 7.6f), new(1.9f, .14f, 8.8f), wood, true);
    }

    static void Boom(Pieces pieces, Area water, Place mill, float level)
    {
        var (mesh, dice) = (pieces.Mesh(.08f), new Random(2));
        var from = new Vector3((float)mill.X, level, (float)mill.Z);
        for (int i = 0; i < 700; i++)
        {
            // The root spreads logs evenly over the disc of 190 m; without it they would crowd at
            // the mill. turn stays within .4 to .75 radians, so they lie nearly alike.
            float a = dice.NextSingle() * MathF.Tau, r = 190 * MathF.Sqrt(dice.NextSingle()), turn = .4f + dice.NextSingle() * .35f, size = .28f + .14f * dice.NextSingle();
            var p = from + new Vector3(MathF.Cos(a) * r, .02f, MathF.Sin(a) * r);
            // Keeps a band along the shore, 7 to 34 m out.
            if (!water.Contains(p.X, p.Z) || water.FromOutline(p.X, p.Z) is < 7 or > 34) continue;
            var along = new Vector3(MathF.Cos(turn), 0, MathF.Sin(turn)) * 2.7f;
            // The axis lies just above the water level, so about half of each log shows.
            mesh.Tube(p - along, p + along, size, size * .9f, 6, Hex(0x7C5A40), true, 0, Hex(0xDDBD88));
        }
        pieces.Add(Engine.Ground.Solid, mesh, 700);
    }
}
