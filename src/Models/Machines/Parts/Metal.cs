namespace Roadmirth.Models;

/// What all machines are made of: links, pins, rams, tracks, cabins and the people in them.
public static class Metal
{
    /// Flat bar with an eye at each end, drawn in (z, y).
    public static void Link(this Forge f, Vector2 p, Vector2 q, float rp, float rq, float x0, float x1, float bevel = .012f)
    {
        float a = MathF.Atan2(q.Y - p.Y, q.X - p.X) / Deg;
        int n = f.Fine ? 8 : 3;
        f.Extrude(Flat.Arc(q, rq, a - 88, a + 88, n).Concat(Flat.Arc(p, rp, a + 92, a + 268, n)).ToArray(), x0, x1, bevel);
    }

    /// Hinge pin through everything at a point, with a bolted cap.
    public static void Pin(this Forge f, Vector2 at, float half, float r, float x = 0)
    {
        if (f.Level == 2) return;
        f.With(Slot.Steel);
        f.Rod(at.On(x - half), at.On(x + half), r, 12, .01f);
        if (!f.Fine) return;
        f.With(Slot.Dark);
        foreach (int s in new[] { -1, 1 }) f.Rod(at.On(x + s * half), at.On(x + s * (half + .012f)), r * .5f, 6);
    }

    /// A ram between two pins, drawn at rest. From its shortest and longest span follow the lengths of barrel and rod.
    public static void Ram(this Forge f, string barrel, string rod, string barrelOn, string rodOn, Vector3 a, Vector3 b,
        float least, float most, float r)
    {
        var d = Vector3.Normalize(b - a);
        float tube = least - r * 1.9f; // the rod's eye needs room, and its piston room at the foot
        float bar = MathF.Min(least - r * .9f, most - tube + MathF.Max(.12f, (most - least) * .25f));
        f.Part(barrel, barrelOn, a, () =>
        {
            if (f.Level == 2) return;
            f.With(Slot.Paint2);
            f.Lathe(a, d, 16, (0, r * .7f), (r * .86f, r * .8f), (r, r * 1.1f), (r, tube - r * 1.3f), (r * 1.16f, tube - r * 1.25f),
                (r * 1.16f, tube - .01f), (r * .8f, tube), (r * .5f, tube));
            f.Rod(a - Vector3.UnitX * r * .75f, a + Vector3.UnitX * r * .75f, r * .98f, 12, .008f);
            if (!f.Fine) return;
            // the oil pipe runs along the barrel
            Forge.Frame(d, out var u, out var v);
            var off = (v.Y > 0 ? v : -v) * (r + .02f);
            f.With(Slot.Dark);
            f.Tube(f.Bend(.03f, a + d * (r * 1.5f) + off * .7f, a + d * (r * 1.9f) + off * 1.05f, a + d * (tube - r * 1.6f) + off * 1.05f,
                a + d * (tube - r * .6f) + off * .8f), .012f, 5);
        });
        f.Loose(rod, rodOn, b, () =>
        {
            if (f.Level == 2) return;
            f.With(Slot.Chrome);
            f.Lathe(b, -d, 12, (r * .52f, r * .6f), (r * .52f, bar), (0, bar));
            f.With(Slot.Steel);
            f.Rod(b - Vector3.UnitX * r * .7f, b + Vector3.UnitX * r * .7f, r * .85f, 12, .008f);
            f.Lathe(b, -d, 12, (r * .62f, r * .3f), (r * .62f, r * 1.25f), (r * .5f, r * 1.35f));
        });
    }

    /// Chain of plates around two wheels.
    public static void Crawler(this Forge f, float x, float half, float r, float width, float low = 0)
    {
        float y = r + low;
        Vector2[] Belt(float by) => Flat.Arc(new(half, y), r - by, -90, 90, f.Fine ? 10 : f.Level == 1 ? 4 : 2)
            .Concat(Flat.Arc(new(-half, y), r - by, 90, 270, f.Fine ? 10 : f.Level == 1 ? 4 : 2)).ToArray();
        float x0 = x - width / 2, x1 = x + width / 2;
        f.With(Slot.Rubber);
        if (!f.Fine)
        {
            f.Extrude(Belt(0), x0, x1);
            f.With(Slot.Paint2);
            f.Extrude(Belt(.14f), x0 + .04f, x1 + .02f);
            return;
        }
        // plates with their ribs
        float round = 4 * half + MathF.Tau * (r - .03f);
        int n = (int)(round / .185f);
        for (int i = 0; i < n; i++)
        {
            float s = i * round / n;
            float arc = MathF.PI * (r - .03f);
            var (z, h, turn) = s < 2 * half ? (-half + s, low + .03f, 0f) : s < 2 * half + arc
                ? (half + (r - .03f) * MathF.Sin((s - 2 * half) / (r - .03f)), y - (r - .03f) * MathF.Cos((s - 2 * half) / (r - .03f)),
                (s - 2 * half) / (r - .03f)) : s < 4 * half + arc ? (half - (s - 2 * half - arc), low + 2 * r - .03f, MathF.PI)
                : (-half - (r - .03f) * MathF.Sin((s - 4 * half - arc) / (r - .03f)),
                y + (r - .03f) * MathF.Cos((s - 4 * half - arc) / (r - .03f)), MathF.PI + (s - 4 * half - arc) / (r - .03f));
            f.At(Matrix4x4.CreateRotationX(-turn) * Matrix4x4.CreateTranslation(x, h, z), () =>
            {
                f.With(Slot.Steel, 0x8C857C);
                f.Box(new(0, 0, 0), new(width, .030f, round / n * .90f));
                f.With(Slot.Steel, 0xB4ABA0);
                f.Box(new(0, -.026f, -.04f), new(width, .026f, .024f));
            });
        }
        f.With(Slot.Dark);
        f.Tubeless(Belt(.045f), Belt(.13f), x - width * .2f, x + width * .2f); // the chain itself
        // wheels: sprocket behind, idler ahead, rollers below and above
        foreach (float z in new[] { -half, half })
        {
            f.With(Slot.Paint2);
            f.Rod(new(x - .08f, y, z), new(x + width * .38f, y, z), r - .12f, 20, .03f);
            f.With(Slot.Steel);
            f.Lathe(new(x + width * .38f, y, z), Vector3.UnitX, 16, (r * .50f, 0), (r * .46f, .04f), (r * .2f, .05f), (0, .05f));
        }
        int rollers = (int)(half * 2 / .42f);
        for (int i = 0; i < rollers; i++)
        {
            float z = -half + (i + .9f) * 2 * half / (rollers + .8f);
            f.With(Slot.Steel);
            f.Rod(new(x - width * .3f, low + .19f, z), new(x + width * .34f, low + .19f, z), .095f, 12, .02f);
            f.With(Slot.Dark);
            f.Rod(new(x + width * .34f, low + .19f, z), new(x + width * .37f, low + .19f, z), .045f, 8);
        }
        f.With(Slot.Paint2);
        f.Extrude(Flat.Round([new(-half + .38f, low + .24f), new(half - .34f, low + .24f), new(half - .30f, y + .08f),
            new(half * .4f, y + .16f), new(-half * .5f, y + .16f), new(-half + .38f, y + .05f)], .05f, 2), x - width * .34f,
            x + width * .33f, .02f);
        foreach (float z in new[] { -half * .45f, half * .45f })
        {
            f.With(Slot.Steel);
            f.Rod(new(x - .08f, low + 2 * r - .19f, z), new(x + .16f, low + 2 * r - .19f, z), .07f, 10, .015f);
        }
    }

    /// A closed band between two outlines.
    public static void Tubeless(this Forge f, Vector2[] outer, Vector2[] inner, float x0, float x1)
    {
        foreach (int s in new[] { -1, 1 })
            f.Sheet((z, y) => new(s < 0 ? x0 : x1, y, z), new((x0 + x1) / 2, 0, 0), [outer, inner], [], []);
        f.Net(1, outer.Length, (i, j) => outer[j % outer.Length].On(i == 0 ? x0 : x1),
            Away);
        f.Net(1, inner.Length, (i, j) => inner[j % inner.Length].On(i == 0 ? x0 : x1), m => -Away(m));
        Vector3 Away(Vector3 m) => m - new Vector3(m.X, inner.Average(p => p.Y), Math.Clamp(m.Z, inner.Min(p => p.X) * .6f, inner.Max(p => p.X) * .6f));
    }

    /// Eyes, nose and a smile on a head. At: the neck. Way: +1 looks ahead.
    public static void Face(this Forge f, Vector3 at, int way)
    {
        if (!f.Fine) return;
        f.Fixed(Slot.Trim, 0x2A2320);
        foreach (int s in new[] { -1, 1 })
            f.Lathe(at + new Vector3(s * .042f, .148f, way * .098f), new(s * .25f, 0, way), 8, (.013f, 0), (.010f, .010f), (0, .013f));
        f.Fixed(Slot.Trim, 0xA8503C);
        f.Tube([.. new[] { -.034f, 0, .034f }.Select(x => at + new Vector3(x, .072f + 9 * x * x, way * (.103f - 5 * x * x)))], .006f, 4);
        f.Fixed(Slot.Trim, 0xD0966E);
        f.Box(at + new Vector3(0, .115f, way * .116f), new(.024f, .034f, .030f), .008f);
    }

    /// Somebody at the levers: safety vest, cap, both hands ahead. At: the seat.
    public static void Driver(this Forge f, Vector3 at, uint vest = 0xF07A28, uint cap = 0xF2E6C8)
    {
        if (f.Level > 0) return;
        f.At(at, () =>
        {
            f.Fixed(Slot.Trim, 0x2C2E34); // seat
            f.Box(new(0, -.04f, -.02f), new(.50f, .14f, .48f), .05f);
            f.Box(new(0, .34f, -.27f), new(.48f, .68f, .12f), .05f);
            f.Box(new(0, .78f, -.28f), new(.26f, .18f, .09f), .04f);
            foreach (int s in new[] { -1, 1 })
            {
                f.Fixed(Slot.Trim, 0x2C2E34);
                f.Box(new(s * .34f, .16f, .05f), new(.13f, .08f, .50f), .03f);
                f.Rod(new(s * .34f, .18f, .26f), new(s * .34f, .36f, .30f), .018f, 6);
                f.Rod(new(s * .34f, .34f, .30f), new(s * .34f, .42f, .31f), .032f, 8, .01f);
                f.Fixed(Slot.Trim, 0x3F5E86); // trousers, then sleeves and hands
                f.Tube(f.Bend(.10f, new(s * .10f, .08f, -.05f), new(s * .14f, .13f, .38f), new(s * .14f, -.26f, .50f)), .080f, 8);
                f.Fixed(Slot.Trim, 0x4A4038);
                f.Box(new(s * .14f, -.30f, .55f), new(.10f, .09f, .24f), .03f);
                f.Fixed(Slot.Trim, 0xB9452F);
                f.Tube(f.Bend(.08f, new(s * .20f, .54f, -.10f), new(s * .31f, .30f, -.02f), new(s * .33f, .36f, .22f)), .055f, 8);
                f.Fixed(Slot.Trim, 0xE0AC86);
                f.Lathe(new(s * .335f, .37f, .25f), Vector3.UnitZ, 8, (0, -.05f), (.046f, -.01f), (.040f, .04f), (0, .06f));
            }
            f.Fixed(Slot.Trim, vest);
            f.Lathe(new(0, .06f, -.08f), Vector3.UnitY, 14, (.19f, 0), (.205f, .20f), (.215f, .40f), (.15f, .53f), (.07f, .56f));
            f.Fixed(Slot.Trim, 0xF4F0D8);
            f.Lathe(new(0, .30f, -.08f), Vector3.UnitY, 14, (.213f, 0), (.219f, .05f));
            f.Fixed(Slot.Trim, 0xE0AC86);
            f.Lathe(new(0, .60f, -.06f), Vector3.UnitY, 14, (.05f, -.02f), (.085f, .03f), (.112f, .10f), (.112f, .17f),
                (.08f, .25f), (0, .28f));
            f.Face(new(0, .60f, -.06f), 1);
            f.Fixed(Slot.Trim, cap);
            f.Lathe(new(0, .77f, -.065f), Vector3.UnitY, 14, (.120f, 0), (.118f, .04f), (.085f, .11f), (0, .135f));
            f.Box(new(0, .78f, .075f), new(.17f, .018f, .13f), .008f);
        });
    }

    /// Cabin of glass in a painted frame. Floor at the origin, door on the left. Lengths ahead: floor, belt, roof.
    public static void Cabin(this Forge f, float half, float rear, float floor, float belt, float roof, float high, float beltHigh = .62f,
        bool guard = false, uint vest = 0xF07A28)
    {
        var all = new Vector2[] { new(rear, 0), new(floor, 0), new(belt, beltHigh), new(roof, high), new(rear + .03f, high) };
        if (f.Level == 2)
        {
            f.With(Slot.Paint);
            f.Hull([new(rear, 0), new(floor, 0), new(belt, beltHigh), new(rear, beltHigh)], (_, _) => half);
            f.Fixed(Slot.Trim, 0x46606C);
            f.Keep = true;
            f.Hull([new(rear, beltHigh), new(belt, beltHigh), new(roof, high), new(rear, high)], (_, _) => half * .97f);
            f.With(Slot.Paint);
            f.Box(new(0, high + .05f, (rear + roof) / 2), new(half * 2.05f, .12f, roof - rear + .2f));
            f.Keep = false;
            return;
        }
        f.With(Slot.Dark);
        f.Box(new(0, .03f, (rear + floor) / 2), new(half * 1.96f, .05f, floor - rear - .03f));
        f.Driver(new(0, .52f, (rear + floor) / 2 - .12f), vest);
        if (f.Fine)
        {
            f.Fixed(Slot.Trim, 0x2C2E34);
            f.Box(new(0, .25f, (rear + floor) / 2 - .12f), new(.40f, .40f, .40f), .04f);
            f.Box(new(half * .62f, .72f, belt - .16f), new(.20f, .26f, .06f), .02f);
        }
        // panes, a little inside the frame
        f.With(Slot.Glass);
        f.Hull(all.Inset(.035f), (_, _) => half - .035f);
        // side frames: panel below, windows above
        f.With(Slot.Paint);
        float post = float.Lerp(rear, belt, .40f);
        float Ahead(float y) => y < beltHigh ? float.Lerp(floor, belt, y / beltHigh)
            : float.Lerp(belt, roof, (y - beltHigh) / (high - beltHigh));
        var door = new Vector2[] { new(post + .05f, .16f), new(Ahead(.16f) - .09f, .16f), new(belt - .085f, beltHigh),
            new(Ahead(high - .11f) - .085f, high - .11f), new(post + .05f, high - .11f) };
        var back = new Vector2[] { new(rear + .09f, beltHigh + .06f), new(post - .045f, beltHigh + .06f), new(post - .045f, high - .11f),
            new(rear + .11f, high - .11f) };
        int steps = f.Steps(3);
        foreach (int s in new[] { -1, 1 })
            f.Sheet((z, y) => new(s * half, y, z), new(0, 1, 0),
                [all.Round(.06f, steps), door.Round(.07f, steps), back.Round(.06f, steps)], [], [], .05f);
        // posts at the corners and the belt across the nose
        foreach (int s in new[] { -1, 1 })
        {
            f.Tube(f.Bend(.05f, new(s * (half - .025f), .04f, floor - .03f), new(s * (half - .025f), beltHigh, belt - .03f),
                new(s * (half - .025f), high - .04f, roof - .03f)), .034f, 8);
            f.Box(new(s * (half - .03f), high / 2, rear + .03f), new(.07f, high - .04f, .07f), .02f);
        }
        f.Box(new(0, .05f, floor - .02f), new(half * 1.9f, .12f, .06f), .02f);
        f.Box(new(0, beltHigh, belt - .02f), new(half * 1.9f, .055f, .045f), .015f);
        f.Hull([new(rear, 0), new(rear + .05f, 0), new(rear + .05f, beltHigh + .08f), new(rear, beltHigh + .08f)], (_, _) => half - .02f);
        // roof with a visor
        f.Hull(Flat.Round([new(rear - .06f, high - .02f), new(roof + .14f, high - .02f), new(roof + .20f, high + .035f),
            new(roof + .02f, high + .12f), new(rear + .04f, high + .12f), new(rear - .06f, high + .07f)], .05f, steps),
            (_, _) => half + .035f, .05f, crown: .03f, steps: 3);
        if (!f.Fine) return;
        f.With(Slot.Dark);
        f.Tube(f.Bend(.04f, new(-half - .005f, .30f, post + .13f), new(-half - .055f, .34f, post + .13f),
            new(-half - .055f, .86f, post + .13f), new(-half - .005f, .90f, post + .13f)), .014f, 6);
        f.Box(new(-half - .012f, .52f, post + .03f), new(.03f, .05f, .12f), .01f);
        // wiper and mirrors
        f.Tube([new(.05f, beltHigh + .03f, belt + .015f), new(-.14f, high * .78f, float.Lerp(belt, roof, .62f) + .02f)], .010f, 5);
        foreach (int s in new[] { -1, 1 })
        {
            f.Tube(f.Bend(.05f, new(s * half, high * .72f, Ahead(high * .72f)),
                new(s * (half + .16f), high * .76f, Ahead(high * .72f) + .10f),
                new(s * (half + .16f), high * .60f, Ahead(high * .72f) + .10f)), .012f, 6);
            f.With(Slot.Dark);
            f.Box(new(s * (half + .16f), high * .62f, Ahead(high * .72f) + .11f), new(.16f, .28f, .035f), .015f);
            f.With(Slot.Chrome);
            f.Box(new(s * (half + .16f), high * .62f, Ahead(high * .72f) + .088f), new(.13f, .24f, .006f));
            f.With(Slot.Dark);
        }
        foreach (int s in new[] { -1, 1 })
        {
            f.With(Slot.Dark);
            f.Box(new(s * half * .68f, high + .17f, roof + .02f), new(.17f, .11f, .09f), .02f);
            f.With(Slot.Work);
            f.Box(new(s * half * .68f, high + .17f, roof + .068f), new(.14f, .08f, .012f), .004f);
        }
        if (guard) // bars against falling trees
        {
            f.With(Slot.Paint2);
            for (int i = -2; i <= 2; i++)
                f.Tube(f.Bend(.06f, new(i * half * .42f, beltHigh + .05f, belt + .06f), new(i * half * .42f, high + .15f, roof + .10f),
                    new(i * half * .42f, high + .20f, rear + .06f)), .020f, 6);
            foreach (float t in new[] { .0f, .98f })
                f.Tube([new(-half * .9f, float.Lerp(beltHigh + .05f, high + .12f, t), float.Lerp(belt, roof, t) + .07f),
                    new(half * .9f, float.Lerp(beltHigh + .05f, high + .12f, t), float.Lerp(belt, roof, t) + .07f)], .022f, 6);
        }
    }

    /// Handrail on posts through given points.
    public static void Rail(this Forge f, float r, params Vector3[] p)
    {
        if (f.Fine) f.Tube(f.Bend(.07f, p), r, 6);
    }

    /// Warning stripes on a wall that faces along n: slanting bands of dark paint.
    public static void Stripes(this Forge f, Vector3 middle, Vector3 across, Vector3 up, float width, float high, int count,
        uint colour = 0x26262A)
    {
        if (f.Level == 2) return;
        f.Fixed(Slot.Dark, colour);
        var n = Vector3.Cross(across, up);
        for (int i = 0; i < count; i++)
        {
            float w = width / count * .5f, at = -width / 2 + (i + .5f) * width / count;
            Vector3 P(float a, float h) => middle + across * (a + h * .6f) + up * h;
            foreach (int s in new[] { -1, 1 })
                f.Sheet((a, h) => P(a, h), middle - n * s, [Flat.Rect(at - w / 2, -high / 2, at + w / 2, high / 2)], [], [], 0, .004f);
        }
    }
}
