namespace Roadmirth.Models;

/// What gives a car its outline to a driver who looks down on it from a lorry: bright edges, rubber around its windows, wipers, a dashboard.
static class CarTrim
{
    const float bright = .016f, rubber = .010f, gap = .008f;

    /// Side: the body's outline, (z, y). Half: how wide it is at (z, y), and where along it that bends.
    public static void Trim(this Forge f, CarPlan c, Vector2[] side, Func<float, float, float> half, float[] cuts)
    {
        var s = c.House;
        float front = side.Max(p => p.X) - .30f, rear = side.Min(p => p.X) + .22f, shoulder = .29f * c.Round;
        f.Pair(() =>
        {
            // where sheets of metal meet, single pixels show what is behind them
            f.With(Slot.Paint);
            f.Sheet((z, y) => new(half(z, y), y, z), new(0, .6f, 0), [side.Inset(.6f * c.Round)], cuts, [.5f, .7f], 0, -.012f);
            f.With(Slot.Chrome);
            Run(bright, Places(rear, s.Low.front - .05f, 8, z => new(half(z, .75f) - shoulder, Top(z) - shoulder, z)));
            f.With(Slot.Dark);
            Run(rubber, Places(1.55f, 3.45f, 7, u => s.At(u, 1) + new Vector3(.004f, .006f, 0)));              // gutters along the roof
            Run(rubber, Places(0, c.WindscreenTo, 5, u => s.At(u, .07f) + new Vector3(0, .006f, .008f)));
            Run(rubber, Places(0, c.WindscreenTo, 5, u => s.At(u, .94f) + new Vector3(0, .008f, .006f)));
            Run(gap, Places(s.Low.front + .12f, front, 10, z => new(half(z, .75f) - c.Round - .05f, Top(z) + .005f, z)));        // beside the bonnet
        });
        foreach (float from in new[] { -.62f, .04f }) // two wipers, which lie the same way
            Run(.009f, Places(from, from + .52f, 3, u => s.At(u, .10f + .10f * (u - from)) + new Vector3(0, .016f, .02f)));
        f.Fixed(Slot.Trim, 0x2B2A2E);
        f.Box(new(0, s.Belt + .085f, s.Low.front - .36f), new(1.6f * s.Low.half, .09f, .26f), .03f);

        float Top(float z)
        {
            float top = 0;
            for (int i = 0; i < side.Length; i++)
            {
                var (a, b) = (side[i], side[(i + 1) % side.Length]);
                if (a.X > z != b.X > z) top = Math.Max(top, a.Y + (b.Y - a.Y) * (z - a.X) / (b.X - a.X));
            }
            return top;
        }

        void Run(float thick, Vector3[] places) => f.Tube(places, thick, 4, false);
        static Vector3[] Places(float from, float to, int steps, Func<float, Vector3> at) => [.. Enumerable.Range(0, steps + 1).Select(i => at(float.Lerp(from, to, i / (float)steps)))];
    }
}
