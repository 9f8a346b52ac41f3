namespace Roadmirth.Models;

/// Parts of wind turbines in their steel cradles. Origin in the middle of the deck.
public static class WindLoads
{
    const uint white = 0xEDEAE2, cradle = 0x2F6E8E, red = 0xC8402F;

    /// Nose ahead; three round mouths wait for their blades.
    public static void Hub(Forge f)
    {
        f.Look(Slot.Paint, white, .55f);
        f.Look(Slot.Paint2, cradle, .4f);
        var middle = new Vector3(0, 1.78f, -.1f);
        const float mouth = .60f, reach = 1.26f;
        f.With(Slot.Paint);
        f.Smooth = 40;
        f.Lathe(middle - Vector3.UnitZ * 1.25f, Vector3.UnitZ, f.Sides(36), (0, 0), (.86f, 0), (1.02f, .12f), (1.12f, .55f), (1.14f, 1.2f), (1.06f, 1.8f), (.84f, 2.35f), (.5f, 2.75f), (.2f, 2.92f), (0, 2.95f));
        for (int i = 0; i < 3; i++)
        {
            var way = new Vector3(MathF.Sin(i * MathF.Tau / 3), MathF.Cos(i * MathF.Tau / 3), 0);
            f.With(Slot.Paint);
            f.Lathe(middle + way * .6f, way, f.Sides(28), (mouth + .12f, 0), (mouth + .08f, reach - .68f), (mouth + .10f, reach - .6f), (mouth, reach - .6f));
            f.With(Slot.Steel);
            f.Lathe(middle + way * (reach - .06f), way, f.Sides(28), (mouth + .04f, 0), (mouth + .04f, .04f), (mouth - .10f, .04f), (mouth - .10f, 0));
            f.With(Slot.Dark);
            f.Lathe(middle + way * (reach - .09f), way, f.Sides(20), (mouth - .08f, 0), (0, .01f));
            if (f.Level > 0) continue;
            var (u, v) = (Vector3.UnitZ, Vector3.Cross(way, Vector3.UnitZ));
            for (int k = 0; k < 16; k++)
            {
                var at = middle + way * (reach - .02f) + (u * MathF.Cos(k * MathF.Tau / 16) + v * MathF.Sin(k * MathF.Tau / 16)) * (mouth - .03f);
                f.Rod(at, at + way * .03f, .025f, 6);
            }
        }
        f.Smooth = 30;
        // cradle
        f.With(Slot.Paint2);
        f.Pair(() =>
        {
            f.Box(new(.92f, .11f, -.1f), new(.22f, .22f, 3.4f), .03f);
            foreach (float z in new[] { -1.1f, .9f }) f.Extrude([new(z - .09f, .2f), new(z + .09f, .2f), new(z + .09f, .95f), new(z - .09f, .95f)], .86f, 1.02f, .02f);
        });
        foreach (float z in new[] { -1.1f, .9f })
        {
            f.Box(new(0, .12f, z), new(2.0f, .18f, .2f), .02f);
            f.Box(new(0, .62f, z), new(1.9f, .16f, .16f), .02f);
        }
    }

    /// Two on edge, roots ahead.
    public static void Blades(Forge f)
    {
        f.Look(Slot.Paint, white, .55f);
        f.Look(Slot.Paint2, cradle, .4f);
        f.Pair(() =>
        {
            f.With(Slot.Paint);
            f.Smooth = 50;
            f.Loft(Rings(f, .56f, 0, 1));
            f.Fixed(Slot.Load, red);
            f.Loft(Rings(f, .56f, .86f, .93f, .008f), false);
            f.With(Slot.Steel);
            f.Rod(new(.56f, .98f, 5.52f), new(.56f, .98f, 5.58f), .46f, f.Sides(24));
        });
        f.Smooth = 30;
        foreach (float z in new[] { 4.6f, .2f, -3.9f })
        {
            float high = z > 4 ? 1.6f : z > 0 ? 1.95f : 1.5f;
            f.With(Slot.Paint2);
            f.Box(new(0, .10f, z), new(2.36f, .18f, .2f), .02f);
            f.Box(new(0, high + .12f, z), new(2.36f, .12f, .16f), .02f);
            f.Box(new(0, high / 2 + .1f, z), new(.10f, high, .14f), .015f);
            f.Pair(() => f.Box(new(1.13f, high / 2 + .1f, z), new(.10f, high, .14f), .015f));
        }
    }

    /// From the round root over the widest place to the tip.
    static List<Vector3[]> Rings(Forge f, float x, float from, float to, float thicker = 0)
    {
        const float root = 5.55f, length = 11.1f;
        int around = f.Level == 0 ? 20 : f.Level == 1 ? 12 : 6, along = f.Level == 0 ? 22 : f.Level == 1 ? 10 : 5;
        var rings = new List<Vector3[]>();
        for (int i = 0; i <= along; i++)
        {
            float t = from + (to - from) * i / along;
            // half the height and half the thickness of the blade here
            float widens = Ease.Smooth(Math.Clamp(t / .28f, 0, 1)), narrows = Math.Clamp((t - .28f) / .72f, 0, 1);
            float high = (.42f + .46f * widens) * (1 - .78f * narrows) + thicker, thick = (.42f - .2f * widens) * (1 - .82f * narrows) + thicker;
            var ring = new Vector3[around];
            for (int k = 0; k < around; k++)
            {
                var (sin, cos) = MathF.SinCos(k * MathF.Tau / around);
                // one edge is sharp
                float slim = cos < 0 ? 1 + .75f * widens * cos : 1;
                ring[k] = new(x + sin * thick * slim, .98f + cos * high + .12f * widens * (1 - narrows), root - length * t);
            }
            rings.Add(ring);
        }
        return rings;
    }
}
