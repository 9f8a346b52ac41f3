namespace Roadmirth.Models;

/// What a cab is made from: its skin, and openings drawn on it.
public sealed record CabPlan
{
    public required CabShape Shape { get; init; }
    /// Right half of the windscreen, or all of the right pane where two are split by a post.
    public required Vector2[] Screen { get; init; }
    public bool Split { get; init; }
    /// Both halves in one outline.
    public Vector2[] WholeScreen => [.. Screen, .. Screen.Where(p => p.X > .001f).Reverse().Select(p => p with { X = -p.X })];
    /// In (z, y).
    public required Vector2[] Door { get; init; }
    public required Vector2[] DoorWindow { get; init; }
    /// Behind the door, in (z, y).
    public Vector2[][] MoreWindows { get; init; } = [];
    public Slot Seal { get; init; } = Slot.Dark;
    /// The driver's, on the left.
    public Vector3 Eye { get; init; }
    public float Floor { get; init; } = 1.22f;
    public uint Lining { get; init; } = 0xC9AE86;
    public uint Leather { get; init; } = 0x8A4B33;
    /// Painted areas, in (u, v) of the skin.
    public IReadOnlyList<(Slot slot, Vector2[] area)> Marks { get; init; } = [];
}

/// Cab shells from a shape and a few drawings.
public static class Cabs
{
    /// Drawing in (z, y) laid on the cab's side.
    public static Vector2[] OnSide(this Forge f, CabShape s, Vector2[] zy) => zy.Cut([s.Door], s.CutV(f))
        .Select(p => new Vector2(s.Side(p.X, p.Y), p.Y)).ToArray();

    /// Sheet on the cab's skin.
    public static void OnCab(this Forge f, CabShape s, Vector2[][] loops, float depth = 0, float lift = 0) =>
        f.Sheet(s.At, new(0, (s.Low + s.High) / 2, s.Mid), loops, s.CutU(f), s.CutV(f), depth, lift);

    public static void Cab(this Forge f, CabPlan c)
    {
        var s = c.Shape;
        float back = s.Side(s.Back, 2);
        var door = f.OnSide(s, c.Door);
        var pane = f.OnSide(s, c.DoorWindow);
        var more = c.MoreWindows.Select(w => f.OnSide(s, w)).ToArray();
        f.Marks = f.Livery.OnCab(f, s).Concat(c.Marks).ToList();
        f.Pair(() =>
        {
            // shell with openings
            var holes = new List<Vector2[]> { Flat.Rect(0, s.Low, back, s.High), c.Screen };
            holes.AddRange(more);
            if (f.Fine) holes.Add(door.Inset(-.007f));
            else holes.Add(pane);
            f.With(Slot.Paint);
            f.OnCab(s, holes.ToArray(), .035f);
            f.Lined(c, holes.ToArray());

            // door: the gap around it is real
            if (f.Fine)
            {
                float hinge = c.Door.Max(p => p.X);
                f.Moving("door", new(s.Row(1.8f).Half - .03f, 1.8f, hinge), Vector3.UnitY, 0, -1.15f, () =>
                {
                    f.With(Slot.Paint);
                    f.OnCab(s, [door, pane], .05f, .004f);
                    f.Lined(c, [door, pane]);
                    f.With(c.Seal);
                    f.OnCab(s, [pane.Inset(-.022f), pane.Inset(.012f)], .012f, .010f);
                    f.With(Slot.Glass);
                    f.OnCab(s, [pane], 0, -.012f);
                    var d = c.Door;
                    float rear = d.Min(p => p.X), low = c.DoorWindow.Min(p => p.Y);
                    var grip = s.At(s.Side(rear + .13f, low - .13f), low - .13f);
                    f.With(Slot.Chrome);
                    f.Tube(f.Bend(.03f, grip + new Vector3(-.01f, 0, -.06f), grip + new Vector3(.035f, 0, -.05f),
                        grip + new Vector3(.035f, 0, .08f), grip + new Vector3(-.01f, 0, .09f)), .011f, 6);
                    f.Rod(grip + new Vector3(-.02f, -.035f, -.03f), grip + new Vector3(.012f, -.035f, -.03f), .016f, 8);
                    f.Fixed(Slot.Trim, c.Lining);
                    float half = s.Row(1.7f).Half;
                    f.Box(new(half - .06f, (d.Min(p => p.Y) + low) / 2, (rear + hinge) / 2),
                        new(.03f, low - d.Min(p => p.Y) - .06f, hinge - rear - .08f), .01f);
                });
                foreach (var w in more)
                {
                    f.With(c.Seal);
                    f.OnCab(s, [w.Inset(-.022f), w.Inset(.012f)], .012f, .008f);
                }
            }
            f.With(Slot.Glass);
            foreach (var w in f.Fine ? more : more.Append(pane)) f.OnCab(s, [w], 0, -.012f);
            if (c.Split) f.OnCab(s, [c.Screen], 0, -.014f);
        });

        // windscreen
        var whole = c.Split ? null : c.WholeScreen;
        if (whole != null)
        {
            f.With(Slot.Glass);
            f.OnCab(s, [whole], 0, f.Level == 2 ? .1f : -.014f); // of so few corners it is flat: the dashboard of the finer cab that takes its place would stand out of it
        }
        f.With(c.Seal);
        if (f.Fine)
        {
            if (whole != null) f.OnCab(s, [whole.Inset(-.024f), whole.Inset(.016f)], .014f, .008f);
            else f.Pair(() => f.OnCab(s, [c.Screen.Inset(-.024f), c.Screen.Inset(.016f)], .014f, .008f));
        }

        // rear wall, in the colours that the sides end with
        var marks = f.Marks;
        f.Marks = new();
        var steps = Enumerable.Range(0, f.Fine && s.Round ? 7 : 2)
            .Select(i => float.Lerp(s.Low, s.High, i / (f.Fine && s.Round ? 6f : 1))).ToList();
        float end = back - .03f;
        foreach (var (_, area) in marks)
        for (int i = 0; i < area.Length; i++)
        {
            var (p, q) = (area[i], area[(i + 1) % area.Length]);
            if (p.X > end != q.X > end)
                steps.Add(Math.Clamp(p.Y + (q.Y - p.Y) * (end - p.X) / (q.X - p.X), s.Low, s.High));
        }
        steps.Sort();
        for (int i = 0; i + 1 < steps.Count; i++)
        {
            var (from, to) = (steps[i], steps[i + 1]);
            if (to - from < .002f) continue;
            f.With(marks.Where(m => Flat.Holds(m.area, new(end, (from + to) / 2))).Select(m => m.slot).DefaultIfEmpty(Slot.Paint).First());
            f.Net(1, 1, (k, j) => s.At(back, k == 0 ? from : to) * new Vector3(j == 0 ? -1 : 1, 1, 1), _ => -Vector3.UnitZ);
        }
        f.Roof(s);
        if (f.Level < 2) f.Moving("interior", Vector3.Zero, Vector3.UnitY, 0, 0, () => f.Inside(c));
    }

    /// The same sheet from inside, seen through the opposite window.
    static void Lined(this Forge f, CabPlan c, Vector2[][] loops)
    {
        if (f.Level == 2) return;
        f.Fixed(Slot.Trim, c.Lining);
        f.Inside = true;
        f.OnCab(c.Shape, loops, 0, -.035f);
        f.Inside = false;
    }

    /// Pressed roof: rounded edge, slight crown.
    static void Roof(this Forge f, CabShape s)
    {
        f.With(Slot.Paint);
        float end = s.Side(s.Back, 2);
        var us = (f.Fine ? new[] { 0, .33f, .66f, 1, 1.15f, 1.3f, 1.45f, 1.6f, 2 } : f.Level == 1 ? new[] { 0, 1, 1.3f, 1.6f }
            : new[] { 0, 1.3f }).ToList();
        for (int i = 1; i <= (f.Fine ? 4 : 1); i++) us.Add(float.Lerp(2, end, i / (f.Fine ? 4f : 1)));
        var around = us.AsEnumerable().Reverse().Select(u => -u).Concat(us.Skip(1)).ToArray();
        int edge = f.Fine ? 4 : 1;
        var row = s.Row(s.High);
        float zc = (row.Front + s.Back) / 2, long0 = (row.Front - s.Back) / 2;
        // the crown rises towards the middle and is gone where the rounded edge begins
        float halfX = row.Half - s.RoofEdge, halfZ = long0 - s.RoofEdge;
        float Crown(Vector3 p) => s.RoofRise * .2f * MathF.Max(0, 1 - MathF.Pow(p.X / halfX, 2)) * MathF.Max(0, 1 - MathF.Pow((p.Z - zc) / halfZ, 4));
        Vector3 P(int i, int k)
        {
            var p = s.At(around[i], s.High);
            float a = MathF.Min(k, edge) / (float)edge * MathF.PI / 2, inside = s.RoofEdge * (1 - MathF.Cos(a));
            var q = new Vector3(p.X * (1 - inside / row.Half), s.High + s.RoofRise * .8f * MathF.Sin(a), zc + (p.Z - zc) * (1 - inside / long0));
            if (k < edge) return q;
            q.X *= 1 - (k - edge) / (f.Fine ? 3f : 1);
            return q with { Y = q.Y + Crown(q) };
        }
        int rows = edge + (f.Fine ? 3 : 1);
        f.Net(around.Length - 1, rows, P, _ => Vector3.UnitY);
        // rear edge of the roof
        f.Net(1, rows, (i, k) => i == 0 ? P(0, k) : P(around.Length - 1, k), _ => -Vector3.UnitZ);
    }

    /// What the windows show from outside: floor, seats, dashboard, wheel. The driver sees a Cabin in its place.
    static void Inside(this Forge f, CabPlan c)
    {
        var s = c.Shape;
        float half = s.Row(c.Eye.Y - .8f).Half - .08f, front = s.Row(c.Eye.Y - .5f).Front - .12f, foot = front - s.Row(c.Floor).Corner;
        f.Fixed(Slot.Trim, 0x4A3A30);
        f.Box(new(0, c.Floor, (s.Back + foot) / 2), new(half * 2, .06f, foot - s.Back - .1f));
        f.Fixed(Slot.Trim, c.Lining);
        f.Box(new(0, (c.Floor + s.High) / 2, s.Back + .06f), new(MathF.Min(half, s.Row(s.High).Half - .06f) * 2, s.High - c.Floor, .04f));
        f.Box(new(0, c.Eye.Y - .62f, front - .16f), new(2 * (half - s.Row(c.Eye.Y - .6f).Corner * .7f), .40f, .34f), .08f);
        foreach (int side in new[] { -1, 1 })
        {
            float x = side * MathF.Abs(c.Eye.X);
            f.Fixed(Slot.Trim, c.Leather);
            f.Box(new(x, c.Eye.Y - .92f, c.Eye.Z + .05f), new(.52f, .16f, .52f));
            f.Box(new(x, c.Eye.Y - .50f, c.Eye.Z - .22f), new(.50f, .74f, .14f), .05f);
            f.Box(new(x, c.Eye.Y - .04f, c.Eye.Z - .26f), new(.28f, .19f, .11f), .04f);
        }
        if (!f.Fine) return;
        f.Moving("steering", new(c.Eye.X, c.Eye.Y - .46f, c.Eye.Z + .58f), Vector3.Normalize(new(0, .6f, -.8f)), -9, 9, () =>
        {
            f.Fixed(Slot.Trim, 0x3A2A22);
            var n = Vector3.Normalize(new Vector3(0, .6f, -.8f));
            Forge.Frame(n, out var u, out var v);
            var hub = new Vector3(c.Eye.X, c.Eye.Y - .46f, c.Eye.Z + .58f);
            f.Tube(Enumerable.Range(0, 21).Select(i => hub
                + (u * MathF.Cos(i * MathF.Tau / 20) + v * MathF.Sin(i * MathF.Tau / 20)) * .225f).ToArray(), .017f, 5, false);
            f.Tube([hub - u * .22f, hub - n * .03f, hub + u * .22f], .014f, 4);
        });
        f.Riding(c.Eye + new Vector3(0, -.13f, .16f), new(c.Eye.X, c.Eye.Y - .46f, c.Eye.Z + .58f), .225f); // who looks down at the windscreen sees a face
    }
}
