/*
 * Extends Forge with pieces that several road stops can place, and holds the colours they draw
 * with. The pieces pick slots by With, so RoadLooks.Set or the caller must have given those slots
 * their looks; Load and Trim get their colours here through Fixed. A piece leaves its last slot
 * selected, and the caller has to choose again afterwards. Switched and BarrierArm create named
 * parts to be shown or turned later, while the others add to whatever is being built. Two Island
 * overloads only work out an outline and pass it to the private third, which builds it.
 */
namespace Roadmirth.Models;

/// Parts that road stops share: barrier arms, lamps that switch, booths, islands, flags.
public static class RoadParts
{
    /// A lamp that the game switches: a dark lens, and over it a lit one as a part of its own, hidden until it is shown. Several lamps may be on one switch.
    public static void Switched(this Forge f, string name, string parent, Vector3[] places, Vector3 ahead, float r, Slot lens, float hood = 1.9f)
    {
        foreach (var at in places)
        {
            f.With(Slot.Dark);
            f.Lathe(at, ahead, 18, (0, -.08f), (r * 1.22f, -.08f), (r * 1.22f, .01f), (r * 1.02f, .012f), (r, -.01f), (0, -.008f));
            // The unlit glass is a dark shade of the lit colour: red for Tail, amber for Marker,
            // green for any other lens.
            f.Fixed(Slot.Trim, lens == Slot.Tail ? 0x5A2420u : lens == Slot.Marker ? 0x6A4A20u : 0x24503Au);
            f.Lathe(at, ahead, 18, (r, -.004f), (r * .7f, .012f), (0, .018f));
            if (hood > 0 && f.Fine) Hood(f, at, ahead, r, hood);
        }
        // The lit lenses of one call go into a single part, so they switch together. Its origin is
        // places[0], so at least one place is needed.
        f.Loose(name, parent, places[0], () =>
        {
            f.Keep = true;
            f.With(lens);
            // The same dome as the dark lens but .012 to .016 further out, so it covers that lens
            // fully when shown.
            foreach (var at in places) f.Lathe(at, ahead, 18, (r, .008f), (r * .7f, .026f), (0, .034f));
            f.Keep = false;
        }, hidden: true);
    }

    /// <summary>
    /// The visor over a lens. Ahead must have length 1, since the facing is found by removing the
    /// part along it, and must not point straight up or down, since the visor needs an upward
    /// direction across it.
    /// </summary>
    static void Hood(Forge f, Vector3 at, Vector3 ahead, float r, float length)
    {
        Forge.Frame(ahead, out var u, out var v);
        // Takes the steeper of the two cross axes as v and then flips it upwards, so the visor
        // sits above the lens whichever way Frame turned them.
        if (MathF.Abs(v.Y) < MathF.Abs(u.Y)) (u, v) = (v, u);
        v *= MathF.Sign(v.Y);
        f.With(Slot.Dark);
        foreach (int s in new[] { 1, -1 })
            f.Net(1, 9, (i, j) =>
            {
                // The arc runs from -20 to 200 degrees, with 90 at the top. There the visor has
                // its full length, r * length, and at its lower ends .55 of that. Two skins, at
                // 1.16 r and 1.12 r, face out and in.
                float a = (j / 9f * 220 - 20) * Deg;
                return at + (u * MathF.Cos(a) + v * MathF.Sin(a)) * r * (1.14f + s * .02f)
                    + ahead * (i == 0 ? 0 : r * length * (.55f + .45f * MathF.Max(0, MathF.Sin(a))));
            }, m => (m - at - ahead * Vector3.Dot(m - at, ahead)) * s);
    }

    /// Barrier arm, drawn closed: level, from its hinge towards the road. Way: +1 to the right. It opens by 80 degrees.
    public static void BarrierArm(this Forge f, string name, string parent, Vector3 hinge, float way, float length) => f.Part(name, parent, hinge, () =>
    {
        f.Keep = true;
        // Stripes are at least .62 long before the first .35 is taken off: a length of 5 gives 8
        // stripes of .58. They thin towards the tip. The turning axis, given at the end, follows
        // way, so that the arm rises on either side.
        int n = (int)(length / .62f);
        for (int i = 0; i < n; i++)
        {
            float a = .35f + i * (length - .35f) / n, b = .35f + (i + 1) * (length - .35f) / n, h = .085f - .035f * i / n;
            f.Fixed(Slot.Load, i % 2 == 0 ? 0xF3EAD8u : 0xC23A2Au);
            f.Box(hinge + new Vector3(way * (a + b) / 2, 0, .10f), new(b - a, h * 2, .06f));
        }
        f.Keep = false;
        f.With(Slot.Steel);
        f.Rod(hinge - Vector3.UnitZ * .06f, hinge + Vector3.UnitZ * .18f, .09f, 14, .01f);
        f.With(Slot.Paint2);
        // This sleeve reaches from .40 on the road side to .70 behind the hinge, overlapping the
        // first stripe by .05 and carrying the counterweight.
        f.Box(hinge + new Vector3(-way * .15f, 0, .10f), new(1.1f, .12f, .07f), .015f);
        f.Box(hinge + new Vector3(-way * .75f, -.02f, .10f), new(.34f, .34f, .16f), .03f);
        foreach (float t in new[] { .36f, .68f, .985f })
        {
            f.With(Slot.Tail);
            f.Rod(hinge + new Vector3(way * length * t, .11f, .06f), hinge + new Vector3(way * length * t, .11f, .14f), .055f, 12, .01f);
        }
    }, Vector3.UnitZ * way, 80 * Deg);

    /// Cabinet under a barrier.
    public static void BarrierBox(this Forge f, Vector3 foot, float high, Slot skin = Slot.Paint)
    {
        f.With(skin);
        // Set back so that its front is at z .06. An arm hinged above the same foot starts at z
        // .07 and passes it freely.
        f.Box(foot + new Vector3(0, high / 2, -.12f), new(.46f, high, .36f), .04f);
        f.With(Slot.Dark);
        f.Box(foot + new Vector3(0, .05f, -.12f), new(.56f, .10f, .46f), .02f);
        f.Box(foot + new Vector3(0, high * .55f, -.305f), new(.30f, high * .6f, .012f), .01f);
    }

    /// Raised island with round ends and a painted kerb; length along z.
    public static void Island(this Forge f, Vector3 middle, float wide, float length, float high = .18f)
    {
        // The ends are half circles of radius w, so their centres lie w short of the tips: 2 wide
        // and 6 long gives centres at 2 and tips at 3. Length must not be less than wide, or the
        // arcs would cross.
        float w = wide / 2, l = length / 2 - w;
        f.Island(middle, [.. Flat.Arc(new(0, l), w, 0, 180, f.Fine ? 10 : 4), .. Flat.Arc(new(0, -l), w, 180, 360, f.Fine ? 10 : 4)], high);
    }

    /// The same between lanes.
    public static void Island(this Forge f, LaneIsland shape)
    {
        // The sides run straight up to Nose before the end and then taper to a small arc of radius
        // Tip, which ends exactly at half the length.
        float w = shape.Wide / 2, l = shape.Length / 2, tip = LaneIsland.Tip;
        int steps = f.Fine ? 6 : 2;
        f.Island(Vector3.Zero, [new(w, l - LaneIsland.Nose), .. Flat.Arc(new(0, l - tip), tip, 0, 180, steps), new(-w, l - LaneIsland.Nose),
            new(-w, LaneIsland.Nose - l), .. Flat.Arc(new(0, tip - l), tip, 180, 360, steps), new(w, LaneIsland.Nose - l)], .18f);
    }

    /// <summary>
    /// Builds the top and kerb from an outline around middle, in x and z. Keep is put back at the
    /// end, because an island may be drawn amid shapes that rely on the caller's setting.
    /// </summary>
    static void Island(this Forge f, Vector3 middle, Vector2[] outline, float high)
    {
        bool was = f.Keep;
        f.Keep = true;
        f.Fixed(Slot.Load, 0xB4AA9C);
        f.Sheet((x, z) => middle + new Vector3(x, high, z), middle, [outline.Inset(.14f)], [], []);
        // The kerb reaches .15 inwards, the top begins at .14, and the kerb ends .002 higher, so
        // they overlap without a gap. Inner points are paired with outline points by index, so
        // both need the same count and order.
        var inner = outline.Inset(.15f);
        for (int i = 0; i < outline.Length; i++)
        {
            int next = (i + 1) % outline.Length;
            var (a, b) = (outline[i], outline[next]);
            // At the finest level, long edges are cut into stones of .9 or more: 3.0 gives 3
            // stones. Short arc edges stay whole, and then the edge number, not k, alternates the
            // colours below.
            int parts = f.Level == 0 ? Math.Max(1, (int)((a - b).Length() / .9f)) : 1;
            for (int k = 0; k < parts; k++)
            {
                var (p, q) = (Vector2.Lerp(a, b, k / (float)parts), Vector2.Lerp(a, b, (k + 1f) / parts));
                var (pi, qi) = (Vector2.Lerp(inner[i], inner[next], k / (float)parts), Vector2.Lerp(inner[i], inner[next], (k + 1f) / parts));
                f.Fixed(Slot.Load, !f.Fine ? 0xE8C27Cu : (k + (parts > 1 ? 0 : i)) % 2 == 0 ? 0xF0E4C8u : 0xE0A030u); // from afar single stones would be there and gone
                // Three rows: the foot of the kerb, its upper edge, and the inner edge on top.
                f.Net(2, 1, (r, c) => middle + (r == 0 ? new Vector3(c == 0 ? p.X : q.X, 0, c == 0 ? p.Y : q.Y) : r == 1
                    ? new Vector3(c == 0 ? p.X : q.X, high, c == 0 ? p.Y : q.Y)
                    : new Vector3(c == 0 ? pi.X : qi.X, high + .002f, c == 0 ? pi.Y : qi.Y)),
                    m => new Vector3(m.X - middle.X, .5f, m.Z - middle.Z));
            }
        }
        f.Keep = was;
    }

    /// Booth with glass on all sides and somebody in it. Floor at the origin; x across, z along.
    public static void Booth(this Forge f, float half, float length, float high, bool manned = true, uint vest = 0x2F5E7E)
    {
        float l = length / 2;
        if (f.Level == 2)
        {
            // The far version has no openings, so the panes are laid .04 outside the plain box to
            // keep them from coinciding with its walls. They span 1.0 to high - .28, as the near
            // windows do, so the look holds when the level changes.
            const float proud = .04f;
            f.With(Slot.Paint);
            f.Box(new(0, high / 2, 0), new(half * 2, high, length));
            f.With(Slot.Glass);
            var up = new Vector3(0, (high - 1.28f) / 2, 0);
            foreach (int s in new[] { -1, 1 })
            {
                f.Patch(new(s * (half + proud), 1 + up.Y, 0), new(0, 0, l - .14f), up, new(s, 0, 0));
                f.Patch(new(0, 1 + up.Y, s * (l + proud)), new(half - .14f, 0, 0), up, new(0, 0, s));
            }
            f.With(Slot.Paint3);
            f.Box(new(0, high + .06f, 0), new(half * 2 + .34f, .16f, length + .40f));
            return;
        }
        f.With(Slot.Paint);
        var wall = Flat.Rect(-l, 0, l, high);
        // Two windows with a post of .10 between them. They need length above .38 and high above
        // 1.28, or the outlines turn inside out.
        var panes = new[] { Flat.Rect(-l + .14f, 1.0f, -.05f, high - .28f).Round(.05f, f.Steps(2)),
            Flat.Rect(.05f, 1.0f, l - .14f, high - .28f).Round(.05f, f.Steps(2)) };
        foreach (int s in new[] { -1, 1 })
            f.Sheet((z, y) => new(s * half, y, z), new(0, 1, 0), panes.Prepend(wall).ToArray(), [], [], .06f);
        foreach (int s in new[] { -1, 1 })
            f.Sheet((x, y) => new(x, y, s * l), new(0, 1, 0),
                [Flat.Rect(-half, 0, half, high), Flat.Rect(-half + .14f, 1.0f, half - .14f, high - .28f).Round(.05f, f.Steps(2))], [], [],
                .06f);
        f.With(Slot.Paint2);
        f.Box(new(0, .10f, 0), new(half * 2 + .05f, .20f, length + .05f), .01f);
        f.With(Slot.Dark);
        f.Box(new(0, .94f, 0), new(half * 2 - .10f, .05f, length - .10f));
        f.With(Slot.Paint3);
        foreach (int s in new[] { -1, 1 })
            f.Box(new(s * (half + .09f), 1.0f, 0), new(.22f, .04f, length * .7f), .012f);
        if (manned)
            f.At(Matrix4x4.CreateRotationY(-MathF.PI / 2) * Matrix4x4.CreateTranslation(.10f, .95f, .25f),
                () => f.Driver(default, vest, 0x22364C));
        f.Fixed(Slot.Trim, 0xFFE7B0); // lit ceiling
        f.Box(new(0, high - .10f, 0), new(half * 1.6f, .03f, length * .8f));
        f.With(Slot.Glass);
        // One glass box just inside the walls serves the windows on four sides. It runs from .875
        // to high - .125, past the openings at both ends.
        f.Box(new(0, (high + .75f) / 2, 0), new(half * 2 - .06f, high - 1.0f, length - .06f));
        f.With(Slot.Paint3);
        f.Box(new(0, high + .06f, 0), new(half * 2 + .34f, .16f, length + .40f), .04f);
    }

    /// Flag on a mast; three bands.
    public static void FlagMast(this Forge f, Vector3 foot, float high, uint a, uint b, uint c)
    {
        f.With(Slot.Chrome);
        f.Rod(foot, foot + new Vector3(0, high, 0), .045f, 8);
        f.Lathe(foot + new Vector3(0, high, 0), Vector3.UnitY, 10, (.04f, 0), (.08f, .05f), (0, .14f));
        // Band 0 is the lowest, so the order is reversed to put colour a on top.
        uint[] bands = { c, b, a };
        int n = f.Fine ? 9 : 3;
        f.Keep = true;
        for (int k = 0; k < 3; k++)
        foreach (int s in new[] { -1, 1 })
        {
            f.Fixed(Slot.Load, bands[k]);
            f.Net(1, n, (i, j) =>
            {
                float t = j / (float)n;
                // Bands share edges through k + i. The droop grows to .16 at the free end, and the
                // wave is multiplied by t, so the cloth stays fixed at the mast. The two faces lie
                // .006 apart.
                return foot + new Vector3(.05f + t * 2.1f, high - 1.55f + (k + i) * .46f - t * t * .16f,
                    .16f * MathF.Sin(t * 7) * t + s * .003f);
            }, _ => new(0, 0, s));
        }
        f.Keep = false;
    }

    /// Round post with a bright band.
    public static void Bollard(this Forge f, Vector3 foot, float high = .95f)
    {
        f.Fixed(Slot.Load, 0xE5A92E);
        f.Lathe(foot, Vector3.UnitY, 12, (.09f, 0), (.09f, high - .04f), (.06f, high), (0, high));
        f.Fixed(Slot.Load, 0x2A2A2E);
        // Two dark rings, .002 wider than the post so that they show on its surface.
        foreach (float t in new[] { .45f, .72f })
            f.Lathe(foot + new Vector3(0, high * t, 0), Vector3.UnitY, 12, (.092f, 0), (.092f, .10f));
    }

    /// Steel column on a foot.
    public static void Post(this Forge f, Vector3 foot, float high, float half = .11f, Slot skin = Slot.Paint3)
    {
        f.With(skin);
        f.Box(foot + new Vector3(0, high / 2, 0), new(half * 2, high, half * 2), .02f);
        f.With(Slot.Dark);
        f.Box(foot + new Vector3(0, .04f, 0), new(half * 3.4f, .08f, half * 3.4f), .01f);
    }
}

/// Colours that all road stops share.
public static class RoadLooks
{
    /// <summary>
    /// Callers choose the three paints; the lens colours are fixed, so signals match from stop to
    /// stop. Call it before drawing with these slots.
    /// </summary>
    public static void Set(Forge f, uint paint = 0x2F6E8E, uint second = 0x3A3C42, uint third = 0xF0E4CA)
    {
        f.Look(Slot.Paint, paint, .45f);
        f.Look(Slot.Paint2, second, .40f);
        f.Look(Slot.Paint3, third, .35f);
        f.Look(Slot.Tail, 0xFF3A24, .3f, 1.3f); // lit lenses
        f.Look(Slot.Marker, 0xFFB030, .3f, 1.2f);
        f.Look(Slot.Reverse, 0x48E888, .3f, 1.1f);
        f.Look(Slot.Head, 0xFFE9B8, .3f, 1.0f);
    }
}
