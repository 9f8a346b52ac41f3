/*
 * Draws the parts that machines have in common: flat links, pins, rams, crawler tracks, rails and
 * warning stripes. The helpers take points in the machine's side view as (z, y) and spread them
 * along x, and drop detail as the level gets coarser. Ram declares two named parts, barrel and
 * rod, while the others add their shapes to whatever is being drawn. Crawler uses Tubeless for the
 * chain inside its plates.
 */
namespace Roadmirth.Models;

/// What all machines are made of: links, pins, rams, tracks, cabins and the people in them.
public static partial class Metal
{
    /// Flat bar with an eye at each end, drawn in (z, y).
    public static void Link(this Forge f, Vector2 p, Vector2 q, float rp, float rq, float x0, float x1, float bevel = .012f)
    {
        // The bar's direction in degrees. The arc round q faces along it and the arc round p
        // against it, 176 degrees each, and the straight sides arise where one arc's end meets the
        // other's start.
        float a = MathF.Atan2(q.Y - p.Y, q.X - p.X) / Deg;
        int n = f.Fine ? 8 : 3;
        f.Extrude(Flat.Arc(q, rq, a - 88, a + 88, n).Concat(Flat.Arc(p, rp, a + 92, a + 268, n)).ToArray(), x0, x1, bevel);
    }

    /// Hinge pin through everything at a point, with a bolted cap.
    public static void Pin(this Forge f, Vector2 at, float half, float r, float x = 0)
    {
        // Pins vanish at the far level, and their bolted caps show only up close. half is half the
        // pin's length, measured from x to both sides.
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
        // The two pins must not coincide, or there is no direction to normalize.
        var d = Vector3.Normalize(b - a);
        float tube = least - r * 1.9f; // the rod's eye needs room, and its piston room at the foot
        // The first limit keeps the rod's inner end r * .9 short of the foot pin at the shortest
        // span. The second caps how much rod stays in the barrel at the longest. With least .355,
        // most .52 and r .048, tube is .264 and bar is .312, so .056 is still inside when fully
        // stretched.
        float bar = MathF.Min(least - r * .9f, most - tube + MathF.Max(.12f, (most - least) * .25f));
        f.Part(barrel, barrelOn, a, () =>
        {
            if (f.Level == 2) return;
            f.With(Slot.Paint2);
            // The steps along the barrel must rise, which needs least to be more than about 4.3 *
            // r.
            f.Lathe(a, d, 16, (0, r * .7f), (r * .86f, r * .8f), (r, r * 1.1f), (r, tube - r * 1.3f), (r * 1.16f, tube - r * 1.25f),
                (r * 1.16f, tube - .01f), (r * .8f, tube), (r * .5f, tube));
            f.Rod(a - Vector3.UnitX * r * .75f, a + Vector3.UnitX * r * .75f, r * .98f, 12, .008f);
            if (!f.Fine) return;
            // the oil pipe runs along the barrel
            Forge.Frame(d, out var u, out var v);
            // Takes whichever of v and -v points up, so the pipe lies on top of the barrel however
            // the ram leans.
            var off = (v.Y > 0 ? v : -v) * (r + .02f);
            f.With(Slot.Dark);
            f.Tube(f.Bend(.03f, a + d * (r * 1.5f) + off * .7f, a + d * (r * 1.9f) + off * 1.05f, a + d * (tube - r * 1.6f) + off * 1.05f,
                a + d * (tube - r * .6f) + off * .8f), .012f, 5);
        });
        f.Loose(rod, rodOn, b, () =>
        {
            if (f.Level == 2) return;
            f.With(Slot.Chrome);
            // Drawn from its own pin back towards the barrel, so that the rod can move with b and
            // slide in the barrel.
            f.Lathe(b, -d, 12, (r * .52f, r * .6f), (r * .52f, bar), (0, bar));
            f.With(Slot.Steel);
            f.Rod(b - Vector3.UnitX * r * .7f, b + Vector3.UnitX * r * .7f, r * .85f, 12, .008f);
            f.Lathe(b, -d, 12, (r * .62f, r * .3f), (r * .62f, r * 1.25f), (r * .5f, r * 1.35f));
        });
    }

    /// Chain of plates around two wheels.
    public static void Crawler(this Forge f, float x, float half, float r, float width, float low = 0)
    {
        // Height of the wheels' axles. The belt's underside is then at low and its top at low + 2
        // * r.
        float y = r + low;
        // The track's outline drawn in by the given depth: a half circle ahead, one behind, and
        // straight runs between them.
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
        // Rounded down, then spread over the whole length, so the plates close the loop without a
        // gap. For half 1.5 and r .45 the loop is 8.64 long: 46 plates, .188 apart.
        int n = (int)(round / .185f);
        for (int i = 0; i < n; i++)
        {
            float s = i * round / n;
            float arc = MathF.PI * (r - .03f);
            // Walks s round the loop: ahead along the ground, up the front arc, back along the
            // top, down the rear arc. With half 1.5 and r .45 the arc is 1.32 long, so the cases
            // end at 3, 4.32 and 7.32. Halfway up the front, turn is a quarter circle and the
            // plate sits at z = 1.92, level with the axle.
            var (z, h, turn) = s < 2 * half ? (-half + s, low + .03f, 0f) : s < 2 * half + arc
                ? (half + (r - .03f) * MathF.Sin((s - 2 * half) / (r - .03f)), y - (r - .03f) * MathF.Cos((s - 2 * half) / (r - .03f)),
                (s - 2 * half) / (r - .03f)) : s < 4 * half + arc ? (half - (s - 2 * half - arc), low + 2 * r - .03f, MathF.PI)
                : (-half - (r - .03f) * MathF.Sin((s - 4 * half - arc) / (r - .03f)),
                y + (r - .03f) * MathF.Cos((s - 4 * half - arc) / (r - .03f)), MathF.PI + (s - 4 * half - arc) / (r - .03f));
            // Turned about its own middle first, then moved into place. The minus sign keeps the
            // rib, drawn below the plate, on the outside of the loop.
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
            // Hub caps and roller ends are drawn only on the +x side of the track, which makes
            // that its outer face.
            f.Lathe(new(x + width * .38f, y, z), Vector3.UnitX, 16, (r * .50f, 0), (r * .46f, .04f), (r * .2f, .05f), (0, .05f));
        }
        int rollers = (int)(half * 2 / .42f);
        for (int i = 0; i < rollers; i++)
        {
            // Spaces the rollers evenly about the middle. For half 1.5 there are 7, from -1.154 to
            // 1.154.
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
        // The remainder joins the last point to the first and closes the band.
        f.Net(1, outer.Length, (i, j) => outer[j % outer.Length].On(i == 0 ? x0 : x1),
            Away);
        f.Net(1, inner.Length, (i, j) => inner[j % inner.Length].On(i == 0 ? x0 : x1), m => -Away(m));
        // Direction from the band's middle, used as it is outside and reversed in the hole.
        // Clamping z makes it point straight up or down along the flat runs and lean only near the
        // ends, which supposes a band centred on z = 0.
        Vector3 Away(Vector3 m) => m - new Vector3(m.X, inner.Average(p => p.Y), Math.Clamp(m.Z, inner.Min(p => p.X) * .6f, inner.Max(p => p.X) * .6f));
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
        f.Fixed(Slot.Dark, colour);
        // across and up should be unit vectors at right angles, since n sets the offset from the
        // wall. Both faces are drawn, so its sign doesn't matter.
        var n = Vector3.Cross(across, up);
        if (f.Level == 2) // a band half as high is as bright from afar
        {
            bool was = f.Keep;
            f.Keep = true;
            foreach (int s in new[] { -1, 1 }) f.Patch(middle + n * s * .02f, across * width / 2, up * high / 4, n * s);
            f.Keep = was;
            return;
        }
        for (int i = 0; i < count; i++)
        {
            // Each band takes half its share of the width. For width 2 and count 5 they are .2
            // wide and centred at -.8, -.4, 0, .4 and .8, which covers half the wall, like the
            // single band drawn from afar.
            float w = width / count * .5f, at = -width / 2 + (i + .5f) * width / count;
            Vector3 P(float a, float h) => middle + across * (a + h * .6f) + up * h;
            foreach (int s in new[] { -1, 1 })
                f.Sheet((a, h) => P(a, h), middle - n * s, [Flat.Rect(at - w / 2, -high / 2, at + w / 2, high / 2)], [], [], 0, .004f);
        }
    }
}
