/*
 * Picks places for farms when it is constructed, and turns the list of them into meshes later, in
 * Build. Bends of roads are tried first, then a loose grid over the region; both go through
 * Settle, which refuses unfit land and clears the ground round each farm it takes. Clearings is
 * shared and changes with every farm, so the order of tries decides which of two rivals gets the
 * land.
 */
namespace Roadmirth.World;

/// Lonely farmhouses far from the road and at its bends, so that people seem to live in the whole land: by night their windows are lit.
sealed class Farmhouses
{
    const int apart = 190; // metres
    /// Metres that a road runs straight on before a bend with a farmhouse.
    const double straight = 90;
    /// Where to look for its place, best first: metres ahead of where the road turns away, and aside.
    static readonly int[] ahead = [100, 120, 140, 160, 190, 220, 60, 30, 0, -30, -60], aside = [0, 25, -25, 40, -40, 55, -55];
    /// <summary>
    /// The normal's upward part must exceed flat: .972 allows a slope of about 13 degrees.
    /// </summary>
    const float fromRoad = 90, nearRoad = 36, fromRails = 13, fromWater = 20, room = 11, barn = 15, flat = .972f;
    static readonly Vector3 size = new(11, 5.2f, 8), barnSize = new(14, 5, 9), lamp = new(1, .62f, .26f);
    static readonly uint[] roofs = [0xA4553C, 0x8B4A38, 0x6E5A50], walls = [0xEADFC9, 0xE2CFAE, 0xD9D2C4];

    /// <summary>
    /// Heading turns house and barn alike. Number picks the colours by remainder, so it must not be
    /// negative.
    /// </summary>
    readonly record struct Farm(Vector3 House, Vector3 Barn, float Heading, int Number);
    readonly List<Farm> all = [];

    public Farmhouses(Layout region, GroundShape ground, GroundCover cover, Clearings clearings)
    {
        if (region.Record.Ground.IsDesert) return;
        // A Half of 1000 gives 5, so 11 by 11 tries.
        int most = (int)(region.Half / apart);
        foreach (var road in region.Record.Roads.Where(road => road.Kind is "fast" or "winding")) AtBends(region.Roads[road.Id], road.Id.Length);
        for (int i = -most; i <= most; i++)
            for (int j = -most; j <= most; j++)
            {
                float x = (i + .6f * (Noise.Dice(i, j, 97) - .5f)) * apart, z = (j + .6f * (Noise.Dice(i, j, 98) - .5f)) * apart, heading = Noise.Dice(i, j, 99) * 180;
                // The 1000 keeps the number positive: where most is 5, the lowest is 1000 - 35 -
                // 15 = 950.
                Settle(x, z, heading, i * 7 + j * 3 + 1000, fromRoad);
            }

        // a lit window gives drivers something to look at where the road turns away
        void AtBends(Curve road, int number)
        {
            foreach (int way in (ReadOnlySpan<int>)[-1, 1])
                for (double s = straight; s < road.Length - straight; s += 20)
                {
                    Station here = road.At(s), before = road.At(s - way * straight), after = road.At(s + way * straight);
                    // Wants a road that turns by 5 at most over the 90 m before, and by 20 or more
                    // over the next 90 m.
                    if (Math.Abs(Curve.TurnBetween(before.Heading, here.Heading)) > 5 || Math.Abs(Curve.TurnBetween(here.Heading, after.Heading)) < 20) continue;
                    // Tries all distances ahead for one offset before it moves aside, and stops at
                    // the first place that is seen and settled. Seeing is tested first because
                    // Settle already takes the land.
                    foreach (var at in aside.SelectMany(x => ahead.Select(z => here.Position + here.Right * x + here.Ahead * (way * z))))
                        if (IsSeen(before.Position, at) && Settle(at.X, at.Z, (float)here.Heading + 70, number + (int)s, nearRoad)) break;
                    // With the loop's own 20 m this skips 200 m, whether a place was found or not,
                    // so that one bend is not tried again at each step.
                    s += 2 * straight;
                }
        }

        // Looks for woods at seven points from 30% to 90% of the way, in plan only; hills do not
        // count.
        bool IsSeen(Vector3 from, Vector3 at) => !Array.Exists((float[])[.3f, .4f, .5f, .6f, .7f, .8f, .9f], share => Vector3.Lerp(from, at, share) is var p && cover.WoodAt(p.X, p.Z) != null);

        bool Settle(float x, float z, float heading, int number, float away)
        {
            var way = Vector3.Transform(Vector3.UnitX, Actor.Facing(heading));
            Vector3 house = ground.On(x, z), other = ground.On(x + way.X * barn, z + way.Z * barn);
            // House and barn are both tested before either is cleared, so a farm is taken whole or
            // not at all, and its house does not get in its own barn's way.
            if (!IsOpen(house, away) || !IsOpen(other, away)) return false;
            all.Add(new(house, other, heading, number));
            foreach (var at in (ReadOnlySpan<Vector3>)[house, other]) clearings.Clear(at, room - 3);
            return true;
        }

        // The parameter hides the constant of the same name: it is 90 for the grid but 36 at
        // bends.
        bool IsOpen(Vector3 at, float fromRoad) => Math.Max(Math.Abs(at.X), Math.Abs(at.Z)) < region.Half - room && ground.FromRoad(at.X, at.Z) > fromRoad && ground.FromPavement(at.X, at.Z) > fromRails && ground.FromWater(at.X, at.Z) > fromWater && clearings.IsFree(at.X, at.Z, room)
            && cover.WoodAt(at.X, at.Z) == null && cover.FieldAt(at.X, at.Z) is null or { Crop: "meadow" } && !cover.IsNearRock(at.X, at.Z) && ground.Normal(at.X, at.Z, 6).Y > flat && !region.IsKeptClear(at.X, at.Z, room);
    }

    public void Build(Pieces pieces)
    {
        foreach (var (house, barn, heading, number) in all)
        {
            var mesh = pieces.Mesh(.02f);
            Vector3 wall = Hex(walls[number % walls.Length]), roof = Hex(roofs[number % roofs.Length]);
            Put(house, size, wall);
            foreach (var way in (ReadOnlySpan<Vector3>)[Vector3.UnitX, -Vector3.UnitX, Vector3.UnitZ, -Vector3.UnitZ])
            {
                // Half the house's size that way, and .04 m more so that the panes lie in front of
                // the wall: 5.54 m along X, 4.04 m along Z.
                Vector3 aside = new(way.Z, 0, way.X), middle = way * (Math.Abs(Vector3.Dot(way, size)) / 2 + .04f) + Vector3.UnitY * 2.7f;
                foreach (float off in (ReadOnlySpan<float>)[-2, 2]) Window(way, aside * .8f, middle + aside * off);
                pieces.Halos.Add(new(Vector3.Transform(middle + way, mesh.Pose), 3, 3, lamp, .9f, true) { Lamp = LampGroup.Window });
            }
            // Still in the house's pose, so it must come before the barn is put, which changes the
            // pose.
            mesh.Box(new(3, 8, 1), new(.9f, 2.6f, .9f), roof * .8f);
            Put(barn, barnSize, Hex(0x8E4A36));
            pieces.Add(Engine.Ground.Solid, mesh, float.MaxValue, shadow: true);

            void Window(Vector3 way, Vector3 half, Vector3 at)
            {
                var high = Vector3.UnitY * .85f;
                mesh.Shine = .8f;
                mesh.Face(way, Landmarks.Lit, at - half - high, at + half - high, at + half + high, at - half + high);
                // Set back, or the box and the barn that follow in the same mesh would shine, too.
                mesh.Shine = 0;
            }

            void Put(Vector3 foot, Vector3 size, Vector3 wall)
            {
                // Turn first, then move: the other way round would swing the building about the
                // world's origin.
                mesh.Pose = Matrix4x4.CreateFromQuaternion(Actor.Facing(heading)) * Matrix4x4.CreateTranslation(foot);
                PlainHouse.Build(mesh, size, 3.4f, wall, roof);
                pieces.Block(foot, size, heading);
            }
        }
    }
}
