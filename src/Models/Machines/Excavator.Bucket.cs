namespace Roadmirth.Models;

/// What it digs with: a bucket with its links, and the curves that they are drawn by.
public static partial class Excavator
{
    /// Bucket with its links: the ram pushes the pin where both links meet.
    static void Digging(Forge f)
    {
        var b = new Func<float, float, Vector2>(Arm.OnBucket);
        const float half = .62f;
        f.Part("Bucket", "Stick", Arm.Bucket.On(), () =>
        {
            var outside = new[] { b(.10f, .10f), b(.06f, .44f), b(.22f, .76f), b(.55f, .93f), b(.92f, .86f),
                b(1.22f, .52f), b(1.44f, .06f) };
            if (f.Level < 2) outside = Smooth(outside, f.Fine ? 4 : 2);
            var inside = outside.Select((p, i) => p + Inward(outside, i) * .035f).ToArray();
            f.With(Slot.Paint2);
            if (f.Level == 2) f.Extrude(outside, -half, half);
            else
            {
                // shell: outer and inner skin, side plates, thick lip
                void Skin(Vector2[] line, float way, float w) =>
                    f.Net(1, line.Length - 1, (i, j) => line[j].On(i == 0 ? -w : w), m => (m - b(.75f, .25f).On(m.X)) * way);
                Skin(outside, 1, half);
                f.With(Slot.Steel, 0x8F8A84);
                Skin(inside, -1, half - .03f);
                f.With(Slot.Paint2);
                foreach (int s in new[] { -1, 1 }) f.Extrude(outside, s * (half - .035f), s * (half + .005f), .008f);
                f.With(Slot.Steel);
                f.Extrude([b(1.24f, .42f), b(1.47f, .02f), b(1.42f, -.01f), b(1.17f, .40f)], -half - .03f, half + .03f, .008f);
                foreach (int s in new[] { -1, 1 })
                    f.Extrude([b(.92f, .06f), b(1.44f, -.02f), b(1.47f, .05f), b(1.30f, .34f)], s * (half + .005f),
                        s * (half + .035f), .006f);
                // teeth
                for (int i = -2; i <= 2; i++)
                {
                    float x = i * .285f;
                    f.Loft([Ring(b(1.38f, .10f), b(1.44f, -.04f), x, .070f), Ring(b(1.50f, .045f), b(1.54f, -.05f), x, .055f),
                        Ring(b(1.685f, -.095f), b(1.69f, -.115f), x, .030f)]);
                }
                // wear bars round the back
                if (f.Fine)
                    foreach (float x in new[] { -.40f, 0, .40f })
                        f.Net(1, outside.Length - 1, (i, j) => (outside[j] - Inward(outside, j) * .014f).On(x + (i == 0 ? -.05f : .05f)),
                            m => m - b(.75f, .25f).On(m.X));
            }
            // ears for both pins
            f.With(Slot.Paint2);
            if (f.Level < 2)
                foreach (int s in new[] { -1, 1 })
                    f.Extrude(Flat.Arc(Arm.Bucket, .10f, Arm.Mouth - 150, Arm.Mouth - 20, f.Fine ? 6 : 2)
                        .Concat([b(.34f, .10f), b(.16f, .66f)])
                        .Concat(Flat.Arc(Arm.Link, .085f, Arm.Mouth + 60, Arm.Mouth + 200, f.Fine ? 6 : 2)).ToArray(),
                        s * .20f, s * .26f, .01f);
            f.Pin(Arm.Link, .28f, .042f);
        });
        f.Loose("Load", "Bucket", Arm.Bucket.On(), () =>
        {
            f.Fixed(Slot.Load, 0xA8957C);
            Heap(f, b(.80f, .18f).On(), half - .05f, .60f, .46f, 3);
        }, hidden: true);
        Links(f);
    }

    public static void Links(Forge f)
    {
        f.Part("GuideLink", "Stick", Arm.Guide.On(), () =>
        {
            if (f.Level == 2) return;
            f.With(Slot.Paint2);
            foreach (int s in new[] { -1, 1 }) f.Link(Arm.Guide, Arm.Joint, .075f, .070f, s * .175f, s * .215f);
            f.Pin(Arm.Joint, .23f, .042f);
        });
        f.Part("HLink", "Bucket", Arm.Link.On(), () =>
        {
            if (f.Level == 2) return;
            f.With(Slot.Steel);
            foreach (int s in new[] { -1, 1 }) f.Link(Arm.Link, Arm.Joint, .072f, .068f, s * .115f, s * .165f);
            var (m, d) = ((Arm.Link + Arm.Joint) / 2, Vector2.Normalize(Arm.Joint - Arm.Link) * .12f);
            f.Link(m - d, m + d, .035f, .035f, -.12f, .12f);
        });
        var (least, most) = Arm.BucketSpan();
        f.Ram("BucketRamBarrel", "BucketRamRod", "Stick", "GuideLink", Arm.BucketRamHigh.On(), Arm.Joint.On(), least, most, .072f);
    }

    static Vector3[] Ring(Vector2 low, Vector2 high, float x, float half) =>
        new[] { low.On(x - half), low.On(x + half), high.On(x + half), high.On(x - half) };

    static Vector2 Inward(Vector2[] line, int i)
    {
        var d = Vector2.Normalize(line[Math.Min(i + 1, line.Length - 1)] - line[Math.Max(i - 1, 0)]);
        var n = new Vector2(-d.Y, d.X);
        return Vector2.Dot(n, (line[0] + line[^1]) / 2 - line[line.Length / 2]) > 0 ? n : -n;
    }

    /// A round line through points.
    public static Vector2[] Smooth(Vector2[] p, int steps)
    {
        var o = new List<Vector2>();
        for (int i = 0; i + 1 < p.Length; i++)
        for (int k = 0; k < steps; k++)
        {
            var (a, b, c, d) = (p[Math.Max(i - 1, 0)], p[i], p[i + 1], p[Math.Min(i + 2, p.Length - 1)]);
            float t = k / (float)steps;
            o.Add(.5f * (2 * b + (c - a) * t + (2 * a - 5 * b + 4 * c - d) * t * t + (3 * b - a - 3 * c + d) * t * t * t));
        }
        o.Add(p[^1]);
        return o.ToArray();
    }
}
