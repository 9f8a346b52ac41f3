/*
 * Builds four wagons, a covered one, a tank, a hopper and a flat one with logs, on shared running
 * gear. Each builder calls Start for the paints, opens the part "Body", calls Frame first inside
 * it, adds its own superstructure and calls Finish once the part is closed. The local half, half
 * the length over the end beams, goes to both Frame and Finish, so beams, couplers and bogies move
 * together. At level 2 the superstructure is simplified, while main beams and bogies are still
 * built.
 */
namespace Roadmirth.Models;

/// Four wagons. All ride on the same bogies; couplers meet when two origins stand half their lengths apart.
public static class Wagons
{
    /// <summary>
    /// Height of the load floor above the rails. Frame places its beams by it; the hopper's body
    /// has heights of its own and would not follow a change.
    /// </summary>
    const float Floor = 1.16f;

    static void Start(Forge f, uint paint)
    {
        f.Look(Slot.Paint, paint, .42f);
        f.Look(Slot.Paint2, 0x3E3A38, .35f);
        f.Look(Slot.Paint3, 0xEEE0C0, .5f);
    }

    /// <summary>
    /// The bogies' middles lie 1.9 from the ends and their frames reach 1.45 either way, so half
    /// must be more than 3.35 or the two would meet. At 7.0 they stand at -5.1 and 5.1.
    /// </summary>
    static void Finish(Forge f, float half)
    {
        f.Bogie("Bogie front", half - 1.9f, 2, .46f, 1.80f);
        f.Bogie("Bogie rear", -half + 1.9f, 2, .46f, 1.80f);
    }

    static void Frame(Forge f, float half, float wide = 1.38f)
    {
        f.With(Slot.Paint2);
        f.Box(new(0, Floor - .16f, 0), new(.52f, .34f, half * 2 - .1f), .02f);
        // s serves twice: as the side for the long beams, and as the end for the cross beam and
        // the coupler.
        foreach (int s in new[] { -1, 1 })
        {
            f.Box(new(s * (wide - .06f), Floor - .10f, 0), new(.12f, .26f, half * 2 - .1f), .015f);
            f.Box(new(0, Floor - .12f, s * (half - .08f)), new(wide * 2, .30f, .16f), .02f);
            f.Knuckle(s * (half - .05f), s);
        }
        if (!f.Fine) return;
        f.Pair(() =>
        {
            f.With(Slot.Paint2);
            foreach (float z in new[] { -half + .25f, half - .25f })
            for (int i = 0; i < 2; i++) f.Box(new(wide - .02f, .46f + i * .30f, z), new(.06f, .03f, .36f), .008f);
        });
        f.With(Slot.Dark); // brake cylinder and its tank
        f.Rod(new(.55f, .74f, -.9f), new(.55f, .74f, .1f), .17f, 14, .03f);
        f.Rod(new(-.55f, .76f, .2f), new(-.55f, .76f, .8f), .14f, 14, .03f);
    }

    /// Covered wagon with a sliding door.
    public static void Box(Forge f)
    {
        const float half = 7.0f;
        Start(f, 0x8A4632);
        int r = f.Steps(2);
        f.Part("Body", null, Vector3.Zero, () =>
        {
            Frame(f, half);
            f.With(Slot.Paint);
            f.Hull(Flat.Rect(-half + .12f, Floor, half - .12f, 3.86f), (_, _) => 1.40f, .03f);
            f.With(Slot.Steel, 0xB8B0A8);
            int n = f.Fine ? 8 : 2;
            Vector3 Roof(int j, float z)
            {
                float t = j / (float)n * 2 - 1;
                return new(t * 1.46f, 3.84f + .26f * (1 - t * t), z);
            }
            f.Net(1, n, (i, j) => Roof(j, i == 0 ? -half + .05f : half - .05f), _ => Vector3.UnitY);
            // The gable's lower row at 3.80 lies below the top of the box, 3.86, which closes the
            // gap under the curved roof.
            foreach (float z in new[] { -half + .05f, half - .05f })
                f.Net(1, n, (i, j) => i == 0 ? Roof(j, z) : Roof(j, z) with { Y = 3.80f }, _ => new(0, 0, z));
            f.Pair(() =>
            {
                if (f.Level == 2) return;
                f.With(Slot.Paint);
                // Ribs run from -6.5 in steps of 1.083. Numbers 5 to 7, at about -1.08, 0 and
                // 1.08, are left out because the door covers -1.35 to 1.35.
                for (int i = 0; i < 13; i++)
                    if (i is < 5 or > 7)
                        f.Box(new(1.415f, 2.52f, -half + .5f + i * 1.083f), new(.05f, 2.62f, .09f), .012f);
                f.With(Slot.Paint, 0xE8D8C8);
                f.Box(new(1.45f, 2.48f, 0), new(.05f, 2.50f, 2.7f), .015f);
                f.With(Slot.Steel);
                f.Box(new(1.47f, 3.78f, .9f), new(.06f, .07f, 5.0f), .01f);
                f.Box(new(1.47f, 1.20f, .9f), new(.06f, .07f, 5.0f), .01f);
                f.Rod(new(1.49f, 1.5f, 1.05f), new(1.49f, 3.4f, 1.05f), .022f, 6);
            });
            f.With(Slot.Paint3);
            f.Flanks("VALLEY LINE", 1.45f, 3.25f, 4.2f, .30f);
            f.Flanks("2816", 1.45f, 1.62f, -4.6f, .26f);
        });
        Finish(f, half);
    }

    /// Tank on saddles, with a walkway and a ladder.
    public static void Tank(Forge f)
    {
        const float half = 6.6f;
        Start(f, 0xD8D4CC);
        f.Part("Body", null, Vector3.Zero, () =>
        {
            Frame(f, half, 1.20f);
            f.With(Slot.Paint);
            // Offsets count from z -6.25. The far end repeats the near one backwards from 2 * half
            // - .70 = 12.5, so radius 1.10 at .22 comes again at 12.28; change both ends together.
            f.Lathe(new(0, 2.52f, -half + .35f), Vector3.UnitZ, 30, (0, 0), (.70f, .05f), (1.10f, .22f), (1.30f, .55f), (1.32f, .75f),
                (1.32f, half * 2 - 1.45f), (1.30f, half * 2 - 1.25f), (1.10f, half * 2 - .92f),
                (.70f, half * 2 - .75f), (0, half * 2 - .70f));
            f.With(Slot.Paint3, 0xFFFFFF);
            f.Fixed(Slot.Paint, 0xB8432E);
            f.Lathe(new(0, 2.52f, -.8f), Vector3.UnitZ, 30, (1.32f, 0), (1.328f, .004f), (1.328f, 1.6f), (1.32f, 1.604f));
            if (f.Level == 2) return;
            f.With(Slot.Paint2);
            // The saddle tops at 1.75 sink into the tank, whose underside is at 1.20 in the middle
            // and about 1.60 at x .95.
            foreach (float z in new[] { -4.6f, 4.6f })
                f.Hull([new(z - .25f, Floor - .02f), new(z + .25f, Floor - .02f), new(z + .25f, 1.75f), new(z - .25f, 1.75f)],
                    (_, _) => .95f, .02f);
            f.With(Slot.Steel);
            f.Lathe(new(0, 3.78f, 0), Vector3.UnitY, 20, (.34f, 0), (.34f, .22f), (.38f, .23f), (.38f, .29f), (0, .31f));
            f.Tread(new(0, 3.90f, -1.2f), new(.7f, .03f, 1.4f));
            f.Tread(new(0, 3.90f, 1.2f), new(.7f, .03f, 1.4f));
            f.With(Slot.Paint2);
            f.Pair(() =>
            {
                f.Rail(.018f, new(.70f, 3.3f, -1.9f), new(.62f, 4.6f, -1.9f), new(.62f, 4.6f, 1.9f), new(.70f, 3.3f, 1.9f));
                foreach (float z in new[] { -.22f, .22f })
                    f.Rail(.020f, new(1.22f, 1.0f, z), new(1.46f, 2.5f, z), new(1.1f, 3.6f, z), new(.5f, 3.95f, z));
                if (f.Fine)
                    for (int i = 0; i < 9; i++)
                    {
                        // The rungs bulge outwards with the ladder's sides, by half a sine wave
                        // between y 1.0 and 3.6: at i 4, y is 2.23 and x about 1.44, close to the
                        // widest.
                        float y = 1.15f + i * .27f, x = 1.24f + .20f * MathF.Sin(Math.Clamp((y - 1) / 2.6f, 0, 1) * MathF.PI);
                        f.Rod(new(x, y, -.22f), new(x, y, .22f), .014f, 6);
                    }
            });
            f.Fixed(Slot.Paint, 0x2F5E7E);
            foreach (float s in new[] { 90f, -90f })
                f.Text("MILK", new((s > 0 ? 1 : -1) * 1.318f, 2.52f, -3.2f), s, .56f, .18f, .03f);
        });
        Finish(f, half);
    }

    /// Hopper full of gravel; it empties through its floor.
    public static void Hopper(Forge f)
    {
        const float half = 6.2f;
        Start(f, 0x5C7480);
        f.Part("Body", null, Vector3.Zero, () =>
        {
            Frame(f, half);
            f.With(Slot.Paint);
            f.Thin = true;
            // The slanted edges run from y 2.35 at z 5.95 down to 1.24 at 3.3. The sloping floor
            // sheets below use the same corners, so change both together.
            var side = new Vector2[] { new(-half + .25f, 2.35f), new(-3.3f, 1.24f), new(3.3f, 1.24f), new(half - .25f, 2.35f),
                new(half - .25f, 3.40f), new(-half + .25f, 3.40f) };
            foreach (int s in new[] { -1, 1 }) f.Sheet((z, y) => new(s * 1.40f, y, z), default, [side], [], [], .05f);
            foreach (int s in new[] { -1, 1 })
            {
                f.Loft([Bar(-half + .22f, 3.42f, s * 1.40f), Bar(half - .22f, 3.42f, s * 1.40f)]);
                f.Patch(new(0, 2.88f, s * (half - .25f)), new(1.40f, 0, 0), new(0, .53f, 0), new(0, 0, s));
                f.Net(1, 1, (i, j) => new((j * 2 - 1) * 1.40f, i == 0 ? 2.35f : 1.24f, s * (i == 0 ? half - .25f : 3.3f)),
                    _ => new(0, -1, s));
                f.Box(new(0, 3.42f, s * (half - .25f)), new(2.9f, .09f, .10f), .015f);
            }
            f.Thin = false;
            f.Fixed(Slot.Load, 0xA8987E);
            Excavator.Heap(f, new(0, 3.10f, -2.9f), 1.36f, 3.0f, .75f, 2);
            Excavator.Heap(f, new(0, 3.10f, 2.9f), 1.36f, 3.0f, .85f, 8);
            f.Keep = true;
            // This flat layer fills in around the two heaps, .02 above the height they are placed
            // at and just inside the walls.
            f.Patch(new(0, 3.12f, 0), new(1.38f, 0, 0), new(0, 0, half - .28f), Vector3.UnitY);
            f.Keep = false;
            if (f.Level == 2) return;
            f.Pair(() =>
            {
                f.With(Slot.Paint);
                for (int i = 0; i < 9; i++)
                {
                    // The rib's foot follows the slanted edge, whose slope is 1.11 / 2.65, about
                    // .42. At z 5.2 low is 1.26 + 1.9 * .42 = 2.058, so the rib is 1.32 high.
                    float z = -5.2f + i * 1.3f, low = MathF.Abs(z) < 3.3f ? 1.26f : 1.26f + (MathF.Abs(z) - 3.3f) * .42f;
                    f.Box(new(1.43f, (low + 3.38f) / 2, z), new(.09f, 3.38f - low, .09f), .012f);
                }
                f.With(Slot.Paint2);
                f.Rail(.02f, new(1.2f, 1.2f, half - .15f), new(1.2f, 3.3f, half - .15f));
            });
            f.With(Slot.Paint3);
            f.Flanks("QUARRY", 1.43f, 2.75f, -1.95f, .34f);
            f.Flanks("77", 1.43f, 2.75f, 3.25f, .34f);
            f.With(Slot.Paint2);
            foreach (float z in new[] { -1.9f, 0, 1.9f })
                f.Hull([new(z - .75f, 1.25f), new(z + .75f, 1.25f), new(z + .25f, .62f), new(z - .25f, .62f)], (_, _) => .95f, .02f);
        });
        Finish(f, half);
    }

    /// <summary>
    /// Corners go round a .10 square in a fixed order, so the loft joins like to like. Mind the
    /// argument order: z, y, x.
    /// </summary>
    static Vector3[] Bar(float z, float y, float x) =>
        new Vector3[] { new(x - .05f, y - .05f, z), new(x + .05f, y - .05f, z), new(x + .05f, y + .05f, z), new(x - .05f, y + .05f, z) };

    /// Flat wagon with stakes, full of logs.
    public static void Logs(Forge f)
    {
        const float half = 7.0f;
        Start(f, 0x4E7248);
        // The fixed seed gives the same stacks on each call at a given level.
        var rn = new Random(9);
        f.Part("Body", null, Vector3.Zero, () =>
        {
            Frame(f, half);
            f.With(Slot.Paint);
            f.Box(new(0, Floor + .05f, 0), new(2.76f, .10f, half * 2 - .1f), .02f);
            for (int i = 0; i < 6; i++)
            foreach (int s in new[] { -1, 1 })
            {
                float z = -half + .7f + i * 2.52f;
                f.Box(new(s * 1.36f, 2.45f, z), new(.10f, 2.6f, .13f), .02f);
                f.Box(new(s * 1.20f, 1.29f, z), new(.36f, .12f, .16f), .02f);
            }
            foreach (int s in new[] { -1, 1 })
            {
                f.Box(new(0, 2.50f, s * (half - .18f)), new(2.7f, 2.7f, .08f), .02f);
                f.With(Slot.Paint);
            }
            foreach (float at in new[] { -3.35f, 3.35f })
            {
                float y = Floor + .12f;
                // At level 2 a block with two pale ends replaces the logs, and no random numbers
                // are drawn.
                if (f.Level == 2)
                {
                    f.Fixed(Slot.Load, 0x6C5C4E);
                    f.Box(new(0, y + 1.2f, at), new(2.4f, 2.4f, 6));
                    f.Fixed(Slot.Load, 0xDCC09A);
                    foreach (int s in new[] { -1, 1 }) f.Box(new(0, y + 1.2f, at + s * 3), new(2.3f, 2.3f, .06f));
                    continue;
                }
                for (int row = 0; row < 6; row++)
                {
                    // Rows of five and four alternate. Centring each shifts it by half of the .51
                    // spacing, so logs lie in the hollows of the row below. The outermost centre
                    // is 1.02; with the largest radius, .25, the logs stay inside the stakes,
                    // whose inner face is at 1.31.
                    int n = row % 2 == 0 ? 5 : 4;
                    for (int i = 0; i < n; i++)
                    {
                        // Logs are at most 6.1 long and move by less than .2, so the front stack
                        // starts at z .30 or beyond and the rear one ends before -.10; the two do
                        // not touch.
                        float q = .225f + rn.NextSingle() * .025f, l = 6.1f - rn.NextSingle() * .5f;
                        Forester.Log(f, new((i - (n - 1) / 2f) * .51f, y + .24f, at - l / 2 + rn.NextSingle() * .2f), l,
                            q, q * .92f, rn.Next(3));
                    }
                    y += .405f;
                }
            }
        });
        Finish(f, half);
    }
}
