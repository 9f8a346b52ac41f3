namespace Roadmirth.Models;

/// Doors, ceiling and seats, drawn around Cabin.Eye. Front: how far ahead the wall is at a place across and a height.
sealed class Furniture(Forge f, CabinStyle style, float half, Func<float, float, float> front, float floor)
{
    public Func<float, float, float> Front => front;

    public void Doors(CabPlan plan, Vector3 move)
    {
        float rear = plan.Door.Min(p => p.X) - move.Z + .04f, ahead = plan.Door.Max(p => p.X) - move.Z - .05f;
        float sill = plan.DoorWindow.Where(p => p.X > (plan.Door.Min(q => q.X) + plan.Door.Max(q => q.X)) / 2).Min(p => p.Y) - move.Y;
        float middle = (rear + ahead) / 2, length = ahead - rear;
        // flat panels stay inside a wall that curves in towards the floor
        float wall = MathF.Min(half, plan.Shape.Row(plan.Floor + .3f).Half - .055f);
        foreach (var (name, s) in new[] { ("Left door", -1), ("Right door", 1) })
            f.Part(name, null, new(s * wall, 1.9f, middle), () =>
            {
                float x = s * (wall - .005f);
                void Panel(float z, float y, float wide, float high, float deep, float bevel, float away = 0)
                    => f.Box(new(x - s * away, y, z), new(deep, high, wide), bevel);
                f.Fixed(Slot.Trim, style.Leather);
                Panel(middle, (floor + .08f + sill) / 2, length, sill - floor - .10f, .05f, .02f);
                f.Fixed(Slot.Dark, style.Pad);
                Panel(middle, sill - .010f, length + .02f, .05f, .085f, .02f);
                f.Fixed(Slot.Load, style.Face);
                Panel(middle, sill - .17f, length - .08f, .075f, .012f, .004f, .028f);
                float low = floor + .22f, from = s > 0 ? rear + .08f : ahead - .08f;
                f.Quilt(new(x - s * .026f, low, from), new(0, 0, s * (length - .16f)), new(0, sill - .30f - low, 0), 9, 3, .014f, style.Leather, style.LeatherDark);
                f.Fixed(Slot.Dark, style.LeatherDark);
                Panel(middle - .16f, sill - .30f, .62f, .055f, .09f, .022f, .06f); // arm rest
                f.Fixed(Slot.Chrome, 0xE4E6EA);
                float grip = ahead - .46f;
                f.Tube(SoftShapes.Bow(new(x - s * .03f, sill - .145f, grip), new(x - s * .085f, sill - .15f, grip + .07f),
                    new(x - s * .03f, sill - .155f, grip + .14f)), .008f, 6);
            });
        Cranks(wall - .035f, sill - .50f, ahead - .36f);
        // clear panes that go down into the doors
        foreach (var (name, s) in new[] { ("Left window", -1f), ("Right window", 1f) })
            f.Sliding(name, new(s * half, 1.9f, middle), -Vector3.UnitY, .60f, () =>
            {
                f.With(Slot.Glass, 0xE8F0F4);
                var pane = plan.DoorWindow.Inset(-.05f).Select(p => new Vector2(p.X - move.Z, p.Y - move.Y)).ToArray(); // its edge is behind the frame
                Vector3 At(float z, float y) => new(s * (plan.Shape.Row(y + move.Y).Half - .03f) - move.X, y, z);
                f.Sheet(At, new(s * 3, 2, 0), [pane], [], []);
                f.Fixed(Slot.Trim, 0xA8CFC2); // glass is green along its edge
                // its upper edge, from the lowest corner onwards in one piece
                float sinks = (pane.Min(p => p.Y) + pane.Max(p => p.Y)) / 2;
                int low = Enumerable.Range(0, pane.Length).First(i => pane[i].Y < sinks && pane[(i + 1) % pane.Length].Y >= sinks);
                f.Tube([.. Enumerable.Range(low + 1, pane.Length).Select(i => pane[i % pane.Length]).TakeWhile(p => p.Y >= sinks).Select(p => At(p.X, p.Y))], .0045f, 5);
            });
    }

    /// They turn as the panes go down.
    void Cranks(float x, float y, float z)
    {
        foreach (var (name, s) in new[] { ("Left crank", -1f), ("Right crank", 1f) })
            f.Needle(name, new(s * x, y, z), new(s, 0, 0), 0, 99, () =>
            {
                Vector3 hub = new(s * x, y, z), knob = hub + new Vector3(-s * .028f, .085f, .03f);
                f.Fixed(Slot.Chrome, 0xE4E6EA);
                f.Ring(hub, Vector3.UnitX, .016f, .008f, 12, 5);
                f.Cone(hub, knob, .007f, .006f, 6);
                f.Fixed(Slot.Dark, style.PadDark);
                f.Cone(knob, knob - new Vector3(s * .035f, 0, 0), .011f, .009f, 8);
            });
    }

    /// Screen: the windscreen's upper edge.
    public void Ceiling(float top, float screen) => f.Part("Ceiling", null, new(0, top, 0), () =>
    {
        float wide = half * .90f, rear = -.46f, glass = front(0, top) - .06f;
        f.Quilt(new(-wide, top - .025f, rear), new(2 * wide, 0, 0), new(0, 0, MathF.Min(.80f, glass - .34f - rear)), 10, 4, .018f, style.Lining,
            Palette.Darker(style.Lining, .86f));
        float z = glass;
        if (top - Cabin.Eye.Y < .42f) // no room for more over the driver's head
        {
            f.Radio(new(.02f, top - .05f, z - .12f));
            Hang(top - .05f);
            return;
        }
        // a shelf above the windscreen, with the sun visors folded up under it
        f.Fixed(Slot.Dark, style.LeatherDark);
        f.Extrude([new(z, top - .07f), new(z - .03f, top - .125f), new(z - .22f, top - .125f), new(z - .27f, top - .09f), new(z - .27f, top),
            new(z - .04f, top)], -wide, wide, .014f);
        f.Fixed(Slot.Trim, style.Leather);
        foreach (var (x, size) in new[] { (-.61f, .50f), (.52f, .66f) })
            f.At(Matrix4x4.CreateRotationX(.30f) * Matrix4x4.CreateTranslation(x * half / 1.07f, top - .148f, z - .13f),
                () => f.Box(Vector3.Zero, new(size, .020f, .19f), .008f));
        // under the shelf, or over the windscreen where that is much lower
        const float edge = .07f;
        var (y, radio) = screen + 2 * edge < top - .125f ? (screen + edge, front(0, screen + edge) - .09f) : (top - .125f, z - .14f);
        f.Radio(new(.05f, y, radio)); // beside what he sees of the sky
        Hang(y);
    });

    /// A charm beside the left pillar, and a curtain before the upper edge of the windscreen.
    void Hang(float y)
    {
        f.Hang(style, new(-half * .84f, y, front(-half * .84f, y) - .09f));
        if (style.Curtain is { } cloth) f.Curtain(cloth, style.Tassel, y, (across, high) => new(across * half * .74f, high, front(across * half * .74f, high) - .045f));
    }

    public void Seats()
    {
        foreach (var (name, x) in new[] { ("Driver's seat", Cabin.Eye.X), ("Passenger's seat", -Cabin.Eye.X) })
            f.Part(name, null, new(x, floor, 0), () => Seat(x, x < 0 ? -.05f : -.20f));
    }

    /// On its air spring.
    void Seat(float x, float z)
    {
        uint dark = Palette.Share(style.LeatherDark, style.Leather);
        f.At(new Vector3(x, 0, z), () =>
        {
            const float sunk = -.11f; // a raised seat still stands on the floor
            float lift = 1.56f - .09f - floor;
            f.Fixed(Slot.Trim, 0x262427);
            f.Lathe(new(0, floor, 0), Vector3.UnitY, 10, (.20f, sunk), (.20f, 0), (.19f, lift * .25f), (.22f, lift * .45f), (.19f, lift * .65f),
                (.22f, lift * .85f), (.20f, lift));
            f.With(Slot.Paint, dark);
            f.Box(new(0, 1.56f, .04f), new(.52f, .15f, .52f), .05f);
            f.Quilt(new(-.21f, 1.637f, .27f), new(.42f, 0, 0), new(0, .012f, -.46f), 4, 4, .022f, style.Leather, style.Seam, isCover: true);
            f.With(Slot.Paint);
            foreach (int s in new[] { -1, 1 }) f.Box(new(s * .245f, 1.63f, .04f), new(.07f, .09f, .50f), .03f);
        });
        f.At(Matrix4x4.CreateRotationX(-.16f) * Matrix4x4.CreateTranslation(x, 1.66f, z - .22f), () =>
        {
            f.With(Slot.Paint, dark);
            f.Box(new(0, .36f, 0), new(.50f, .74f, .13f), .05f);
            f.Quilt(new(-.19f, .06f, .066f), new(.38f, 0, 0), new(0, .60f, 0), 4, 6, .024f, style.Leather, style.Seam, isCover: true);
            f.With(Slot.Paint);
            foreach (int s in new[] { -1, 1 }) f.Box(new(s * .225f, .34f, .045f), new(.075f, .62f, .12f), .03f);
            f.Box(new(0, .83f, .02f), new(.28f, .19f, .11f), .045f);
            f.Fixed(Slot.Chrome, 0xE4E6EA);
            foreach (int s in new[] { -1, 1 }) f.Rod(new(s * .07f, .70f, .01f), new(s * .07f, .78f, .015f), .008f, 6);
        });
    }
}
