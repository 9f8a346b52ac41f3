/*
 * Builds what the line and its vehicles share: a twelve metre piece of track, bogies and couplers.
 * Track lofts the profiles from Section and Rail between z -6 and 6. A vehicle calls Knuckle while
 * its body part is open and Bogie after that, since a bogie names "Body" as its parent. Rails and
 * wheels fit because both are placed from Railway.Gauge, with y 0 at the top of the rails.
 */
namespace Roadmirth.Models;

/// Track and what runs on it. Origin: middle of the track, upper edge of the rails.
public static class Railway
{
    /// <summary>
    /// Gauge is taken between the inner faces of the rail heads. The land lies at y -Bed, and the
    /// ramps of the crossing deck run down to about that height.
    /// </summary>
    public const float Gauge = 1.435f, Bed = .52f; // rails above the land

    /// Twelve metres of track; pieces join end to end.
    public static void Track(Forge f)
    {
        // The fixed seed gives the same sleepers and stones on each call. One more draw in the
        // sleeper loop would change all the stones after it.
        var rn = new Random(4);
        f.Part("Track", null, Vector3.Zero, () =>
        {
            f.Keep = true;
            f.Fixed(Slot.Load, 0x8E8378);
            f.Loft([Section(-6), Section(6)], false);
            f.With(Slot.Steel, 0xA89A8C);
            f.Thin = true;
            foreach (int s in new[] { -1, 1 }) f.Loft([Rail(s, -6), Rail(s, 6)], false);
            f.Thin = false;
            f.Keep = false;
            // Keep and Thin are back to false before this return, so a coarse build does not leave
            // them set on the Forge.
            if (f.Level > 1) return;
            f.With(Slot.Chrome, 0xD8D4CE); // polished by the wheels
            foreach (int s in new[] { -1, 1 })
                f.Patch(new(s * (Gauge / 2 + .035f), .001f, 0), new(.026f, 0, 0), new(0, 0, 6), Vector3.UnitY);
            // Sleepers stand .6 apart from -5.7 to 5.7. That leaves .3 at each end, so the spacing
            // runs on across a joint.
            for (int i = 0; i < 20; i++)
            {
                f.Fixed(Slot.Load, new uint[] { 0x6E5A48, 0x65523F, 0x78644F }[rn.Next(3)]);
                f.Keep = f.Level == 1;
                f.Box(new(rn.NextSingle() * .05f, -.20f, -5.7f + i * .6f), new(2.5f, .12f, .25f), .015f);
                f.Keep = false;
                if (!f.Fine) continue;
                f.With(Slot.Dark);
                foreach (int s in new[] { -1, 1 })
                    f.Box(new(s * (Gauge / 2 + .035f), -.135f, -5.7f + i * .6f), new(.30f, .02f, .16f));
            }
            if (f.Fine) // loose stones
                for (int i = 0; i < 70; i++)
                {
                    f.Fixed(Slot.Load, new uint[] { 0x9C9084, 0x7E746A, 0xA89C90 }[rn.Next(3)]);
                    // Stones further out than 1.45 are set lower, to follow the shoulder of the
                    // bed: at x 1.75 the height is -.215 - .3 * .6 = -.395.
                    float x = (rn.NextSingle() * 2 - 1) * 1.75f, q = .04f + rn.NextSingle() * .05f;
                    f.At(Matrix4x4.CreateFromYawPitchRoll(rn.NextSingle() * 6, rn.NextSingle() * 2, 0) * Matrix4x4.CreateTranslation(x,
                        -.215f - MathF.Max(0, MathF.Abs(x) - 1.45f) * .6f, rn.NextSingle() * 12 - 6),
                        () => f.Box(default, new(q * 1.5f, q, q * 1.2f)));
                }
        });
    }

    static Vector3[] Section(float z) =>
        new Vector3[] { new(-2.3f, -Bed - .05f, z), new(2.3f, -Bed - .05f, z), new(1.50f, -.22f, z), new(-1.50f, -.22f, z) };

    static Vector3[] Rail(int s, float z)
    {
        // The head is .07 wide, so moving the centre out by .035 puts its inner face at Gauge / 2
        // = .7175. The profile is shifted, not mirrored, so both rails keep the same point order.
        float x = s * (Gauge / 2 + .035f);
        return new (float, float)[] { (-.07f, -.14f), (.07f, -.14f), (.07f, -.125f), (.012f, -.11f), (.012f, -.045f), (.035f, -.03f),
            (.035f, 0), (-.035f, 0), (-.035f, -.03f), (-.012f, -.045f), (-.012f, -.11f),
            (-.07f, -.125f) }.Select(p => new Vector3(x + p.Item1, p.Item2, z)).ToArray();
    }
}

public static class Bogies
{
    /// Rail wheels are plain discs: nobody sees them spin, so they need no parts of their own.
    public static void Bogie(this Forge f, string name, float z, int axles, float r, float apart, bool engine = false)
    {
        // Points inside already include z, like those of the body; do not measure them from this
        // pivot.
        f.Part(name, "Body", new(0, r + .3f, z), () =>
        {
            float half = apart * (axles - 1) / 2;
            for (int i = 0; i < axles; i++)
            {
                float at = z - half + i * apart;
                f.Pair(() =>
                {
                    f.With(Slot.Steel, 0x9A9088);
                    // The flange starts at x .6775, inside the rail, and the tread .04 further out
                    // at .7175, the rail's inner face. With the axle at height r the tread touches
                    // y 0.
                    f.Lathe(new(Railway.Gauge / 2 - .04f, r, at), Vector3.UnitX, 28, (0, 0), (r + .03f, 0), (r + .03f, .03f), (r, .04f),
                        (r - .01f, .13f), (r - .07f, .135f), (r - .09f, .11f), (.16f, .10f), (.13f, .16f), (0, .16f));
                    f.With(Slot.Paint2);
                    f.Box(new(1.00f, r, at), new(.16f, .26f, .32f), .03f); // axle box
                    // Leaves the Pair callback alone; the axle below is still drawn.
                    if (!f.Fine) return;
                    f.With(Slot.Steel);
                    f.Rod(new(1.08f, r, at), new(1.11f, r, at), .09f, 12, .012f);
                    foreach (float q in new[] { -.24f, .24f })
                    {
                        f.With(Slot.Dark);
                        f.Rod(new(1.00f, r - .06f, at + q), new(1.00f, r + .16f, at + q), .056f, 8);
                        for (int k = 0; k < 5; k++)
                            f.Lathe(new(1.00f, r - .06f + k * .05f, at + q), Vector3.UnitY, 10, (.055f, 0), (.075f, .012f), (.055f, .024f));
                    }
                });
                f.With(Slot.Dark);
                f.Rod(new(-.7f, r, at), new(.7f, r, at), .09f, 8);
            }
            f.Pair(() =>
            {
                f.With(Slot.Paint2);
                float end = half + .55f;
                var frame = new Vector2[] { new(z - end, r + .10f), new(z - end + .12f, r - .02f), new(z - half - .26f, r + .16f),
                    new(z - half + .26f, r + .16f), new(z, r - .10f), new(z + half - .26f, r + .16f), new(z + half + .26f, r + .16f),
                    new(z + end - .12f, r - .02f), new(z + end, r + .10f), new(z + end - .10f, r + .34f), new(z - end + .10f, r + .34f) };
                // The arched outline has two raised places, one over each axle, so it suits two
                // axles; other counts get a plain trapezoid.
                f.Extrude(axles == 2 ? frame.Round(.06f, f.Steps(2))
                    : new Vector2[] { new(z - end, r + .08f), new(z + end, r + .08f), new(z + end - .08f, r + .36f),
                    new(z - end + .08f, r + .36f) }, .96f, 1.06f, .015f);
                if (engine && f.Fine)
                {
                    f.With(Slot.Steel);
                    for (int i = 0; i < axles; i++)
                        f.Tube(f.Bend(.05f, new(1.10f, r + .28f, z - half + i * apart - .40f),
                            new(1.12f, r - .16f, z - half + i * apart - .34f), new(1.12f, r - .20f, z - half + i * apart - .16f)), .018f,
                            6);
                }
            });
            f.With(Slot.Paint2);
            f.Box(new(0, r + .18f, z), new(1.9f, .22f, .5f), .03f);
        });
    }

    /// Buffers' successor: a knuckle that couples by itself, with brake hose.
    public static void Knuckle(this Forge f, float z, float way)
    {
        // way must be 1 or -1: it turns the offsets and the socket towards the vehicle's end. The
        // coupling point lies .66 beyond z.
        f.With(Slot.Dark);
        f.Box(new(0, .92f, z + way * .28f), new(.20f, .20f, .60f), .03f);
        f.Box(new(0, .92f, z + way * .62f), new(.32f, .30f, .22f), .06f);
        if (f.Fine)
            f.Tube(f.Bend(.14f, new(.34f, 1.0f, z), new(.36f, .86f, z + way * .28f), new(.30f, .55f, z + way * .36f),
                new(.14f, .62f, z + way * .62f)), .022f, 6);
        f.Socket(way > 0 ? "coupler front" : "coupler rear", new(0, .92f, z + way * .66f), new(0, 0, way));
    }
}
