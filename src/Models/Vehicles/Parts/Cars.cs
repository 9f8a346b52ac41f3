namespace Roadmirth.Models;

/// A car in a few lines.
public sealed class CarPlan
{
    /// The lower body from the rear foot over boot, belt and bonnet to the front foot, (z, y).
    public required Vector2[] Side { get; init; }
    public float Half { get; init; } = .86f;
    public required HouseShape House { get; init; }
    /// Along the house's u.
    public (float from, float to)[] Windows { get; init; } = [(1.85f, 2.42f), (2.50f, 3.05f)];
    public float WindscreenTo { get; init; } = 1.25f;
    public float RearFrom { get; init; } = 3.9f;
    /// The axles. Without a rear one the body ends behind the cab.
    public required float Front { get; init; }
    public float? Rear { get; init; }
    public float Wheel { get; init; } = .325f;
    public float Arch { get; init; } = .40f;
    public string Kind { get; init; } = "car";
    public float Round { get; init; } = .09f;
    public float Crown { get; init; } = .03f;
    /// How much the ends narrow, and how far their middles stand out.
    public float Ends { get; init; } = .16f;
    public float Bow { get; init; } = .07f;
    /// Dark plastic below.
    public float Sill { get; init; } = .34f;
}

/// Where a car's nose and tail are, so that lamps and grilles follow them.
public sealed class CarBody(CarPlan plan, Vector2[] side, Func<float, float, float> half)
{
    /// A place on the nose: x across, y up.
    public Vector3 Nose(float x, float y) => End(x, y, 1);
    public Vector3 Tail(float x, float y) => End(x, y, -1);

    Vector3 End(float x, float y, int way)
    {
        // the outermost crossing of the outline with this height, and the way the metal looks there
        float z = float.NegativeInfinity;
        var normal = Vector2.UnitX;
        for (int i = 0; i < side.Length; i++)
        {
            var (a, b) = (side[i], side[(i + 1) % side.Length]);
            if (a.Y > y == b.Y > y) continue;
            float at = (a.X + (b.X - a.X) * (y - a.Y) / (b.Y - a.Y)) * way;
            if (at > z) (z, normal) = (at, Vector2.Normalize(new(MathF.Abs(b.Y - a.Y), (a.X - b.X) * way * MathF.Sign(b.Y - a.Y))));
        }
        float wide = MathF.Max(.1f, half(z * way, y) - plan.Round), t = x / wide;
        float beyond = Math.Clamp((MathF.Abs(x) - wide) / plan.Round, 0, 1); // round the corner
        float bulge = MathF.Max(0, 1 - t * t) * (plan.Bow * normal.X + plan.Crown * MathF.Max(0, normal.Y));
        return new(x, y, way * (z + bulge / MathF.Max(.3f, normal.X) - plan.Round * (1 - MathF.Sqrt(1 - beyond * beyond))));
    }
}

/// Cars: one body of sheet metal, and a glass house on it.
public static class Cars
{
    static void OnHouse(this Forge f, HouseShape s, Vector2[][] loops, float depth = 0, float lift = 0) =>
        f.Sheet(s.At, new(0, s.Belt, (s.Low.front + s.Low.rear) / 2), loops, s.CutU(f), s.CutV(f), depth, lift);

    /// A car from a few lines: body, windows, lamps' places, wheels.
    public static CarBody Car(this Forge f, CarPlan c)
    {
        // wheel arches bite into the lower edge
        List<Vector2> outline = [.. c.Side.Round(.10f, f.Steps(3))];
        float foot = c.Side[0].Y, front = c.Side[^1].X, rear = c.Side[0].X, mid = (front + rear) / 2, half = (front - rear) / 2;
        outline.RemoveAll(p => p.Y < foot + .001f && p.X > rear + .12f && p.X < front - .12f);
        int steps = f.Level == 0 ? 10 : f.Level == 1 ? 5 : 2;
        float[] axles = c.Rear is { } behind ? [c.Front, behind] : [c.Front];
        foreach (float z in axles)
        {
            float dip = MathF.Asin(Math.Clamp((foot - c.Wheel) / c.Arch, -1, 1)) * 180 / MathF.PI;
            outline.AddRange(Flat.Arc(new(z, c.Wheel), c.Arch, dip, 180 - dip, steps));
        }
        Vector2[] side = [.. outline];
        var (inFront, behindIt) = (c.House.Low.front - .16f, c.House.Low.rear + .16f);
        float[] cuts = [.. new[] { -.9f, -.7f, -.45f, .45f, .7f, .9f }.Select(t => mid + t * half), inFront, behindIt];
        float Half(float z, float y)
        {
            float t = MathF.Abs(z - mid) / half;
            return c.Half * (1 - c.Ends * MathF.Pow(t, 4)) - .10f * MathF.Max(0, .5f - y) - .06f * MathF.Max(0, y - .7f);
        }
        f.With(Slot.Paint);
        f.Marks = new();
        if (f.Level < 2)
        {
            foreach (float z in axles)
                f.Marks.Add((Slot.Dark, Flat.Arc(new(z, c.Wheel), c.Arch + (c.Round > .07f ? .006f : .05f), 0, 360 - 360f / 24, 23)));
            if (c.Sill > foot)
            {
                // between the arches' marks, so that areas never overlap
                float r = c.Arch + .06f;
                var edges = axles.Order().SelectMany(z => new[] { z - r, z + r }).Prepend(rear - 1).Append(front + 1).ToArray();
                for (int i = 0; i < edges.Length; i += 2)
                    f.Marks.Add((Slot.Dark, Flat.Rect(edges[i], foot - .2f, edges[i + 1], c.Sill)));
            }
        }
        if (f.Level < 2)
        {
            // what one sees through the windows: only the flat top, not its rounded shoulders
            Vector2[] top = [.. side.Cut(cuts, []).Where(p => p.Y > c.House.Belt - .06f && p.X >= behindIt - .001f && p.X <= inFront + .001f).OrderBy(p => p.X)];
            f.Marks.Add((Slot.Dark, [.. top.Select(p => p - new Vector2(0, .003f)), .. top.Reverse().Select(p => p + new Vector2(0, .3f))]));
        }
        // crisp wheel arches, soft everywhere else
        float Rounding(Vector2 at) => axles.Any(z => Vector2.Distance(at, new(z, c.Wheel)) < c.Arch + .012f) ? .018f : c.Round;
        f.Hull(side, Half, c.Round, f.Level == 2 ? null : cuts, f.Level == 2 ? null : [.5f, .7f], c.Crown, steps: 3, bow: c.Bow, rounding: Rounding);
        var body = new CarBody(c, side, Half);
        f.Marks = new();

        f.House(c.House, c.Windows, c.WindscreenTo, c.RearFrom);
        if (c.Rear != null) f.Extras(c.House, Half, cuts, rear + c.Round + .03f, c.Wheel + c.Arch + .02f);
        float track = c.Half - .10f;
        f.Axle(c.Front, c.Wheel, track, c.Kind, true);
        if (c.Rear is { } rearAxle) f.FreeWheels(rearAxle, c.Wheel, track, c.Kind);
        if (!f.Fine) return body;
        f.Trim(c, side, Half, cuts);
        // door gaps and handles
        f.Pair(() =>
        {
            float a = c.House.At(2.0f, 0).Z, b = c.House.At(2.46f, 0).Z;
            foreach (var (z, handle) in new[] { (a + .02f, false), (b, true) })
            {
                float top = c.House.Belt - .03f, x = Half(z, .6f);
                f.With(Slot.Dark);
                f.Sheet((q, y) => new(Half(q, y), y, q), new(0, .6f, z), [Flat.Rect(z - .007f, c.Sill + .04f, z + .007f, top)],
                    cuts, [.5f, .7f], 0, .003f);
                if (!handle) continue;
                f.With(Slot.Chrome);
                f.Box(new(Half(z + .16f, top - .10f) + .008f, top - .10f, z + .13f), new(.022f, .026f, .13f), .008f);
            }
            var m = c.House.At(1.9f, .05f);
            f.With(Slot.Paint);
            f.Box(m + new Vector3(.12f, .07f, -.06f), new(.17f, .11f, .08f), .035f);
        });
        return body;
    }

    /// A lens in a dark frame that follows the body; the outline is drawn in (x, y).
    public static void Lens(this Forge f, Skin on, Vector2[] outline, Slot lens, Slot frame = Slot.Dark, float rim = .014f)
    {
        outline = outline.Round(.02f, f.Steps(2));
        float[] cuts = [.. Enumerable.Range(1, 7).Select(i => i * .12f)];
        var inside = on(0, outline[0].Y) with { Z = 0 };
        if (f.Level < 2)
        {
            f.With(frame);
            f.Sheet(on, inside, [outline.Inset(-rim)], cuts, [], .03f, .006f);
        }
        f.With(lens);
        f.Sheet(on, inside, [outline], cuts, [], 0, .012f);
        if (!f.Fine || lens != Slot.Head) return;
        var (low, high) = (outline.Aggregate(Vector2.Min), outline.Aggregate(Vector2.Max));
        float r = (high.Y - low.Y) * .40f;
        foreach (float t in high.X - low.X > r * 4.4f ? new[] { .28f, .70f } : [.5f])
        {
            var at = on(float.Lerp(low.X, high.X, t), (low.Y + high.Y) / 2);
            f.With(Slot.Chrome);
            f.Lathe(at, new(0, 0, at.Z), 16, (r, .010f), (r * .92f, .022f), (r * .80f, .020f));
            f.With(lens);
            f.Lathe(at, new(0, 0, at.Z), 14, (r * .86f, .019f), (r * .4f, .026f), (0, .028f));
        }
    }

    /// Glass house with pillars, roof, and dark seats behind the glass.
    public static void House(this Forge f, HouseShape s, (float from, float to)[] windows, float screen, float back)
    {
        int round = f.Steps(2);
        f.With(Slot.Paint);
        f.Pair(() =>
        {
            var holes = new List<Vector2[]> { Flat.Rect(0, 0, 5, 1) };
            holes.Add(Flat.Round([new(0, .06f), new(screen, .06f), new(screen - .05f, .93f), new(0, .95f)], .06f, round, true));
            foreach (var (a, b) in windows) holes.Add(Flat.Rect(a, .06f, b, .90f).Round(.05f, round));
            if (back < 5) holes.Add([new(5, .12f), new(5, .92f), new(back + .05f, .90f), new(back, .14f)]);
            f.With(Slot.Paint);
            f.OnHouse(s, holes.ToArray(), .02f);
            if (f.Level < 2) // the pillars from inside, seen through the other windows
            {
                f.Fixed(Slot.Trim, 0x8C8276);
                f.Inside = true;
                f.OnHouse(s, holes.ToArray(), 0, -.02f);
                f.Inside = false;
            }
            f.With(Slot.Glass);
            foreach (var h in holes.Skip(1)) f.OnHouse(s, [h], 0, -.008f);
        });
        // roof
        f.With(Slot.Paint);
        var us = f.Level == 0 ? new[] { 0, .5f, 1, 1.33f, 1.66f, 2, 2.5f, 3, 3.33f, 3.66f, 4, 4.5f, 5 } : f.Level == 1
            ? new[] { 0, 1, 1.5f, 2, 3, 3.5f, 4, 5 } : new[] { 0, 1.5f, 3.5f, 5 };
        float zc = (s.High.front + s.High.rear) / 2;
        int rows = f.Level == 0 ? 5 : 2;
        void Roof(float lift) => f.Pair(() => f.Net(us.Length - 1, rows, (i, k) =>
        {
            var p = s.At(us[i], 1);
            float t = k / (float)rows, q = 1 - MathF.Pow(t, 1.6f);
            return new(p.X * q, s.Top + lift + s.Rise * (1 - (1 - t) * (1 - t) * (1 - t)), zc + (p.Z - zc) * float.Lerp(1, .55f, t));
        }, _ => Vector3.UnitY));
        Roof(0);
        f.Extra(CarExtras.Roof, () => { f.With(Slot.Paint2); Roof(.006f); });
        if (f.Level == 2) return;
        // inside
        int steps = f.Fine ? 8 : 3;
        f.Fixed(Slot.Trim, 0x40352F);
        f.Pair(() => f.Net(steps, 1, (i, k) => s.At(i * 5f / steps, .02f) * new Vector3(k == 0 ? .98f : 0, 1, .98f) + new Vector3(0, .035f + k * .06f, 0), _ => Vector3.UnitY)); // above the body's crown
        if (!f.Fine) return;
        f.Fixed(Slot.Trim, 0xB8764C);
        // they sit right behind the windscreen: who looks down at it sees faces, not collars
        float high = s.Top - s.Belt, chest = float.Lerp(s.Low.front - .3f, s.Low.rear + .2f, .42f) + .29f, forward = Math.Clamp(s.High.front - .16f, chest, Math.Max(chest, s.Low.front - .62f)) - chest;
        foreach (float t in new[] { .42f, .80f })
        foreach (int q in new[] { -1, 1 })
        {
            float z = float.Lerp(s.Low.front - .3f, s.Low.rear + .2f, t);
            if (z < s.High.rear - .1f) continue; // a coupé has no room for heads in the back
            if (t < .5f) z += forward;
            f.Box(new(q * s.Low.half * .46f, s.Belt + high * .30f, z), new(.44f, high * .58f, .13f), t < .5f ? .05f : 0);
            f.Box(new(q * s.Low.half * .46f, s.Belt + high * .70f, z), new(.22f, high * .22f, .10f));
        }
        f.Fixed(Slot.Trim, 0x1E1E20);
        var wheel = new Vector3(-s.Low.half * .46f, s.Belt + .08f, Math.Max(s.Low.front - .62f, chest + forward + .28f));
        f.Tube([.. Enumerable.Range(0, 13).Select(i => MathF.SinCos(i * MathF.Tau / 12)).Select(way => wheel + new Vector3(.17f * way.Cos, .14f * way.Sin, .05f * way.Sin))], .012f, 4, false);
        f.Riding(new(wheel.X, s.Top - .195f - .4f * Math.Max(0, high - .52f), chest + forward), wheel, .17f);
    }

    /// Number plate without a number.
    public static void Plate(this Forge f, Vector3 at)
    {
        f.Fixed(Slot.Load, 0xEDE6D6);
        f.Box(at, new(.42f, .10f, .012f), .006f);
    }
}
