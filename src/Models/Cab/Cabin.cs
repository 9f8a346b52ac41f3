namespace Roadmirth.Models;

/// The cab as its driver sees it. The room follows the truck's own skin and windows; the furniture is drawn around an eye
/// at Eye and moves with the truck's.
public static class Cabin
{
    /// Where the eye is in the drawings: x right, y up from the road, z ahead.
    public static readonly Vector3 Eye = new(-.55f, 2.56f, -.06f);
    public static readonly Vector3 Wheel = new(-.55f, 2.115f, .53f);
    /// Points at the driver.
    public static readonly Vector3 WheelAxis = Vector3.Normalize(new(0, .60f, -.80f));
    public static readonly Vector3 LeverFoot = new(-.13f, 1.30f, .50f), LeverKnob = new(-.145f, 1.985f, .455f);
    internal const float Thick = .05f, SealDepth = .055f; // of the walls, and of the rubber on them

    public static void Build(Forge f, CabPlan plan, CabinStyle style)
    {
        plan = Opened(plan);
        f.Look(Slot.Trim, 0xFFFFFF, .06f);
        f.Look(Slot.Dark, 0xFFFFFF, .22f);
        f.Look(Slot.Load, 0xFFFFFF, .55f);
        f.Look(Slot.Paint3, 0xFFFFFF, .5f); // the drawing knows by this gloss what has a grain
        f.Look(Slot.Paint, style.Leather, .10f); // the seats' covers, and their seams
        f.Look(Slot.Paint2, style.Seam, .06f);
        f.Look(Slot.Chrome, 0xFFFFFF, .95f);
        var move = plan.Eye - Eye;
        var shape = plan.Shape;
        float half = shape.Row(plan.Eye.Y - .45f).Half - Thick + .01f;
        f.Part("Room", null, Vector3.Zero, () => Room(f, plan, style));
        if (new PillarTrim(plan) is { Fits: true } trim) f.Part("Pillars", null, Vector3.Zero, () => f.Pair(() => trim.Build(f, style)));
        f.Loose("Seals", "body", Vector3.Zero, () => Seals(f, plan, style));
        f.At(move, () =>
        {
            var room = new Furniture(f, style, half, (x, y) => shape.Front(x, y + move.Y) - move.Z - Thick, plan.Floor - move.Y);
            room.Doors(plan, move);
            room.Ceiling(shape.High - move.Y, plan.Screen.Max(p => p.Y) - move.Y);
            room.Seats();
            var board = new Dashboard(f, style, half, -move.X, room.Front);
            board.Build();
            style.Clutter?.Invoke(f);
            f.Socket("trinket", style.TrinketAt, -Vector3.UnitZ);
            PetPlaces.AddTo(f, style.CatAt, room.Front);
        });
        if (style.SleeperTo is { } back) Sleeper.Build(f, style, shape.Back, back, plan.Floor);
        Sockets(f, plan);
    }

    /// Two eyes see past a pillar that would hide the road from one: from inside it is half as wide, least of all below, and the
    /// windscreen ends higher. A window that ends before the dashboard never reaches beside it: that would seem to stand out of the truck.
    static CabPlan Opened(CabPlan plan)
    {
        const float screen = 1.34f, round = .15f, door = .055f, slimmer = .035f;
        float side = plan.Screen.Max(p => p.X), middle = (plan.DoorWindow.Min(p => p.X) + plan.DoorWindow.Max(p => p.X)) / 2;
        float top = plan.Screen.Max(p => p.Y), half = (plan.Screen.Min(p => p.Y) + top) / 2, raised = MathF.Min(plan.Eye.Y + .38f, plan.Shape.High - .05f) - top;
        float board = plan.Eye.Z - Eye.Z + Dashboard.Near;
        if (raised < .03f) raised = 0;
        return plan with
        {
            Screen = [.. plan.Screen.Select(p => new Vector2(p.X > side * .6f ? p.X + Math.Max(round, screen - side) + Below(p) : p.X, p.Y > half ? p.Y + raised : p.Y))],
            DoorWindow = [.. plan.DoorWindow.Select(p => p.X > middle ? p with { X = MathF.Min(p.X + door + Below(p), p.X < board ? board : float.MaxValue) } : p)],
        };

        float Below(Vector2 p) => p.Y > half ? 0 : slimmer;
    }

    /// In the middle of the pillar between windscreen and door, as slim as the driver sees it: what is fixed there never hangs before his windows.
    public static Vector3 OnPillar(CabPlan plan, float y)
    {
        plan = Opened(plan);
        var (screen, door) = Pillar(plan, y);
        var at = plan.Shape.At((screen + door) / 2, y);
        return at + Vector3.Normalize(new(-at.X, 0, plan.Shape.Mid - at.Z)) * Thick; // on its inner side
    }

    /// Where the windscreen ends and the door's window begins on the skin, as wide as they are from inside.
    internal static (float Screen, float Door) Pillar(CabPlan opened, float y)
    {
        return (Edge(opened.Screen), opened.Shape.Side(Edge(opened.DoorWindow), y));

        // where a pane ends ahead, or at its side, at this height
        float Edge(Vector2[] pane)
        {
            float level = Math.Clamp(y, pane.Min(p => p.Y) + .02f, pane.Max(p => p.Y) - .02f), end = float.MinValue;
            for (int i = 0; i < pane.Length; i++)
            {
                var (a, b) = (pane[i], pane[(i + 1) % pane.Length]);
                if (a.Y > level != b.Y > level) end = MathF.Max(end, float.Lerp(a.X, b.X, (level - a.Y) / (b.Y - a.Y)));
            }
            return end;
        }
    }

    static void Sockets(Forge f, CabPlan plan)
    {
        f.Socket("eye", plan.Eye);
        f.Socket("driver", plan.Eye + Driver.FromEye);
        Panes(f, plan);
    }

    internal static void Panes(Forge f, CabPlan plan)
    {
        // panes that rain runs down on: the middle of each lower edge, which way the glass looks, its width and height
        var shape = plan.Shape;
        float low = plan.Screen.Min(p => p.Y), high = plan.Screen.Max(p => p.Y), side = plan.Screen.Max(p => p.X);
        Vector3 foot = shape.At(0, low), top = shape.At(0, high);
        f.Socket("windscreen", foot, Vector3.Normalize(Vector3.Cross(top - foot, Vector3.UnitX)), shape.At(side, low).X * 2, Vector3.Distance(foot, top));
        float rear = plan.DoorWindow.Min(p => p.X), ahead = plan.DoorWindow.Max(p => p.X), sill = plan.DoorWindow.Min(p => p.Y), head = plan.DoorWindow.Max(p => p.Y);
        foreach (int s in new[] { -1, 1 })
            f.Socket(s < 0 ? "pane left" : "pane right", new(s * shape.Row(sill).Half, sill, (rear + ahead) / 2), new(s, 0, 0), ahead - rear, head - sill);
    }

    /// Rubber around the panes, a little thicker than the walls: else one sees past the lining's edge from the side.
    static void Seals(Forge f, CabPlan plan, CabinStyle style)
    {
        var s = plan.Shape;
        f.Fixed(Slot.Trim, Palette.Darker(style.Lining, .72f)); // dark ones would make the pillars look twice as wide
        void Seal(Vector2[] pane) => f.OnCab(s, [pane.Inset(-.012f), pane.Inset(.004f)], SealDepth, -Thick - .005f);
        f.Pair(() =>
        {
            foreach (var pane in plan.MoreWindows.Prepend(plan.DoorWindow)) Seal(f.OnSide(s, pane));
            if (plan.Split) Seal(plan.Screen);
        });
        if (!plan.Split) Seal(plan.WholeScreen);
    }

    /// Lining with the truck's own windows in it, floor, and the wall behind the seats.
    static void Room(Forge f, CabPlan plan, CabinStyle style)
    {
        var s = plan.Shape;
        float back = s.Side(s.Back, 2), belt = MathF.Min(plan.Screen.Min(p => p.Y), plan.DoorWindow.Min(p => p.Y)) - .03f;
        f.Inside = true;
        f.Pair(() =>
        {
            f.Fixed(Slot.Trim, style.PadDark);
            f.OnCab(s, [Flat.Rect(0, MathF.Max(s.Low, plan.Floor), back, belt)], 0, -Thick);
            f.Fixed(Slot.Trim, style.Lining);
            Vector2[][] holes = [plan.Screen, f.OnSide(s, plan.DoorWindow), .. plan.MoreWindows.Select(w => f.OnSide(s, w))];
            f.OnCab(s, [Flat.Rect(0, belt, back, s.High), .. holes], 0, -Thick);
        });
        Level(plan.Floor, style.Carpet, Vector3.UnitY);
        Dome();
        f.Inside = false;
        if (style.SleeperTo != null) return;
        f.Fixed(Slot.Trim, style.Leather);
        float half = s.Row(plan.Eye.Y).Half;
        float top = s.High + s.RoofRise; // it ends unseen above the dome
        f.Net(4, 2, (i, j) => new((i / 2f - 1) * half, float.Lerp(plan.Floor, top, j / 2f), s.Back + Thick), _ => Vector3.UnitZ);

        void Dome()
        {
            float[] us = [0, .5f, 1, 1.15f, 1.3f, 1.45f, 1.6f, 2, (2 + back) / 2, back];
            var middle = new Vector3(0, 0, (s.Row(s.High).Front + s.Back) / 2);
            f.Fixed(Slot.Trim, style.Lining);
            f.Pair(() => f.Net(us.Length - 1, 4, (i, j) =>
            {
                float t = j / 4f;
                var p = Vector3.Lerp(s.At(us[i], s.High), middle with { Z = float.Lerp(s.At(us[i], s.High).Z, middle.Z, .6f) }, t);
                return p with { Y = s.High - .01f + s.RoofRise * .72f * MathF.Sin(t * MathF.PI / 2) };
            }, _ => Vector3.UnitY));
        }

        void Level(float y, uint colour, Vector3 seen)
        {
            float[] us = [0, .33f, .66f, 1, 1.15f, 1.3f, 1.45f, 1.6f, 2, (2 + back) / 2, back];
            f.Fixed(Slot.Trim, colour);
            f.Net(us.Length - 1, 2, (i, j) =>
            {
                var p = s.At(us[i], y);
                return p with { X = p.X * (j - 1) };
            }, _ => -seen); // Inside turns it round
        }
    }
}
