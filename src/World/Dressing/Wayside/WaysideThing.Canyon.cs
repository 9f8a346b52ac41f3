/*
 * Builds the roadside props for regions whose name ends in 4, at the first read of canyon.Value by
 * Of. Most recipes go through Make, which turns each into three meshes for growing distances. The
 * billboards go through Written instead, which adds letters and lists their words, and the first
 * board carries four more in Others to stand in its place in turn. Only that entry is marked
 * IsForDrivers, which gives it a Lamp.
 */
namespace Roadmirth.World;

/// In the canyon: what was left behind, and signs that promise more.
sealed partial record WaysideThing
{
    /// <summary>
    /// The first read pays for all of it: six props from Make with three meshes each and five
    /// boards from Written with six each, 48 meshes in all.
    /// </summary>
    static readonly Lazy<WaysideThing[]> canyon = new(() =>
    [
        new(Mailbox(), 2.9f, 2, new(.3f, 1.2f, .3f)),
        new(Billboard("Drink Water", 0x1F6F70, 0xF7E3A8), 10, 6, new(9, 3, .6f), IsForDrivers: true)
        {
            Others = [Billboard("Wave Back", 0xA8432F, 0xF7E3A8), Billboard("Nice Truck", 0x2F5D8C, 0xF7E3A8), Billboard("Almost There", 0xE0B04A, 0x5A2E1E), Billboard("Stay Cool", 0x6B4A7A, 0xF7E3A8)],
        },
        new(Make("old wagon", 420, b =>
        {
            b.Box(new(0, 1.25f, 0), new(3.6f, .5f, 1.5f), Hex(0x9A7350), true);
            foreach (int s in (ReadOnlySpan<int>)[-1, 1])
                foreach (int t in (ReadOnlySpan<int>)[-1, 1])
                {
                    // The radius is also the height of the axle, so small and large wheels both
                    // touch the ground at 0. The large ones reach up to 1.6, past the bed, and so
                    // stand outside it: they begin at .85, the bed ends at .75.
                    float r = s > 0 ? .55f : .8f;
                    b.Tube(new(s * 1.3f, r, t * .85f), new(s * 1.3f, r, t * .97f), r, r, 12, wood, true, 0, Hex(0xB58F64));
                }
            for (int i = 0; i < 4; i++)
                for (int k = 0; k < 5; k++)
                {
                    // Each hoop is half a ring in five pieces of 36 degrees. Step k ends where k +
                    // 1 begins, and the first and last ends meet the edge of the bed, 1.5 high and
                    // .75 out.
                    var (sin, cos) = MathF.SinCos(k * MathF.PI / 5);
                    var (sin2, cos2) = MathF.SinCos((k + 1) * MathF.PI / 5);
                    b.Tube(new(-1.6f + i * 1.05f, 1.5f + sin * 1.3f, cos * .75f), new(-1.6f + i * 1.05f, 1.5f + sin2 * 1.3f, cos2 * .75f), .04f, .04f, 3, pale, false);
                }
        }), 9, 4, new(3.6f, 1.6f, 1.8f)),
        new(Make("cairn", 200, b =>
        {
            // The offsets repeat after two stones in x and three in z, so no two of the six lie
            // alike. The sizes shrink with i and would fall below zero at i = 7.
            for (int i = 0; i < 6; i++) b.Blob(new(.06f * (i % 2), .16f + i * .27f, .05f * (i % 3)), new(.62f - .09f * i, .19f, .55f - .08f * i), Hex(0xC98355), Hex(0x94502F), .14f, i);
            b.Box(new(.9f, .8f, 0), new(.1f, 1.9f, .1f), wood, true);
            b.Blob(new(.9f, 1.7f, .1f), new(.17f, .24f, .12f), white, white * .8f, .1f, 3);
            foreach (int s in (ReadOnlySpan<int>)[-1, 1]) b.Tube(new(.9f + s * .12f, 1.85f, .1f), new(.9f + s * .5f, 2.12f, .12f), .05f, .01f, 4, pale);
        }), 5, 3, new(1.2f, 1.5f, 1.2f)),
        new(Make("tyre gate", 300, b =>
        {
            foreach (int s in (ReadOnlySpan<int>)[-1, 1]) b.Tube(new(s * 2.6f, -.3f, 0), new(s * 2.6f, 4.2f, 0), .13f, .11f, 5, wood);
            b.Tube(new(-3.1f, 4.0f, 0), new(3.1f, 4.0f, 0), .12f, .12f, 5, wood);
            b.Box(new(0, 3.35f, 0), new(2.4f, .6f, .08f), pale);
            // The rails are 5.0 long and the posts 5.2 apart, so each end sinks slightly into a
            // post.
            for (int i = 0; i < 3; i++) b.Box(new(0, .5f + i * .42f, 0), new(5.0f, .1f, .08f), pale * .9f);
            b.Tube(new(2.6f, 1.6f, .16f), new(2.6f, 1.6f, .3f), .5f, .5f, 12, iron * .8f, true, 0, pale * .6f);
        }), 9, 4, new(5.4f, 1.6f, .4f)),
        new(Make("water tank", 900, b =>
        {
            var planks = Hex(0x9A7350);
            foreach (int s in (ReadOnlySpan<int>)[-1, 1])
                foreach (int t in (ReadOnlySpan<int>)[-1, 1])
                {
                    b.Tube(new(s * 1.7f, -.5f, t * 1.7f), new(s * 1.25f, 5, t * 1.25f), .13f, .11f, 5, wood);
                    // The far end changes sides in z, so the two braces on each side in x cross.
                    // Their ends lie where the legs are at that height, about 1.61 out at .6 and
                    // 1.30 at 4.4.
                    b.Tube(new(s * 1.6f, .6f, t * 1.6f), new(s * 1.3f, 4.4f, -t * 1.3f), .05f, .05f, 3, wood, false);
                }
            b.Tube(new(0, 5, 0), new(0, 5.2f, 0), 2.2f, 2.2f, 12, wood);
            b.Tube(new(0, 5.2f, 0), new(0, 8.4f, 0), 1.95f, 1.85f, 12, planks, false);
            float band = Math.Max(.1f, 2 * b.Hair); // from afar as broad as a pixel, and fainter in turn
            // With a Hair of 0, .09 and .18 the bands are .1, .18 and .36 high, and the share of
            // iron is 1, .56 and .28: height times share stays .1. As band is never below .1, the
            // share never passes 1.
            foreach (float y in (ReadOnlySpan<float>)[5.7f, 6.8f, 7.9f]) b.Tube(new(0, y, 0), new(0, y + band, 0), 1.98f, 1.98f, 12, Vector3.Lerp(planks, iron, .1f / band), false);
            b.Tube(new(0, 8.4f, 0), new(0, 9.5f, 0), 2.15f, .1f, 12, Hex(0x8E5236));
        }), 22, 7, new(4, 8, 4)),
        new(Make("oil pump", 700, b =>
        {
            var coat = Hex(0x2F7F78);
            b.Box(new(0, .1f, 0), new(6.6f, .5f, 2.0f), stone, true);
            foreach (int s in (ReadOnlySpan<int>)[-1, 1]) { b.Tube(new(-.9f, .3f, s * .7f), new(0, 4.2f, s * .14f), .13f, .1f, 5, coat); b.Tube(new(.9f, .3f, s * .7f), new(0, 4.2f, s * .14f), .13f, .1f, 5, coat); }
            // At x = 0 the beam is 4.22 high, right where the four legs meet. A new slope needs
            // new legs.
            b.Tube(new(-2.6f, 3.7f, 0), new(2.9f, 4.8f, 0), .2f, .22f, 5, coat);
            b.Face(new(0, 0, 1), red, new(2.7f, 5.9f, .2f), new(3.35f, 5.3f, .2f), new(3.5f, 4.4f, .2f), new(3.2f, 3.6f, .2f), new(2.7f, 4.4f, .2f));
            b.Face(new(0, 0, -1), red, new(2.7f, 5.9f, -.2f), new(3.35f, 5.3f, -.2f), new(3.5f, 4.4f, -.2f), new(3.2f, 3.6f, -.2f), new(2.7f, 4.4f, -.2f));
            b.Face(new(1, .3f, 0), red * .85f, new(3.35f, 5.3f, -.2f), new(3.35f, 5.3f, .2f), new(3.5f, 4.4f, .2f), new(3.5f, 4.4f, -.2f));
            b.Tube(new(3.42f, 4.2f, 0), new(3.42f, .4f, 0), .03f, .03f, 4, iron, false);
            b.Box(new(-2.4f, 1.3f, 0), new(1.3f, 1.7f, 1.2f), Hex(0xD9A441));
            // Runs at z .5 to .75, so that it passes the weight, which ends at .6, on the outside.
            b.Tube(new(-2.5f, 3.7f, .5f), new(-2.2f, 1.4f, .75f), .07f, .07f, 4, iron, false);
        }), 20, 7, new(7, 4, 2)),
    ]);
}
