namespace Roadmirth.Models;

/// An island between lanes, along z. Both ends are pointed: a trailer that touches one slides past.
public readonly record struct LaneIsland(float Wide, float Length)
{
    public const float Nose = 3, Tip = .25f;
}

/// Where trucks must halt: checkpost, toll lanes, weighbridge, border. Roads run along z, drivers come from behind.
public static partial class Stops
{
    public static readonly LaneIsland Lanes = new(2.1f, 17), Customs = new(2.4f, 16);

    /// House on an island with a boom on either side.
    public static void Checkpost(Forge f) => Checkpost(f, isGated: false);

    /// The same with a rail across the trucks' lane, on which a gate slides.
    public static void GatePost(Forge f) => Checkpost(f, isGated: true);

    static void Checkpost(Forge f, bool isGated)
    {
        RoadLooks.Set(f, 0x3F6E58);
        f.Part("Body", null, Vector3.Zero, () =>
        {
            f.Island(Lanes);
            f.At(new Vector3(0, .18f, 0), () => f.Booth(.85f, 3.2f, 2.55f, true, 0x3F5A3E));
            // roof on four posts over the house and the drivers' windows
            foreach (float z in new[] { -2.6f, 2.6f }) f.Post(new(0, .18f, z), 3.9f, .10f);
            f.Part("Roof", "Body", Vector3.Zero, () =>
            {
                f.With(Slot.Paint);
                f.Hull([new(-3.6f, 4.05f), new(3.6f, 4.05f), new(3.45f, 4.42f), new(-3.45f, 4.42f)], (_, _) => 3.4f, .05f);
                f.With(Slot.Paint3);
                f.Box(new(0, 4.12f, 0), new(6.95f, .10f, 7.35f), .02f);
                f.Fixed(Slot.Trim, 0xF2E6CC);
                f.Notice("CHECKPOST", new(0, 4.285f, -3.56f), 180, .20f, .18f, .03f);
                f.With(Slot.Head);
                foreach (int s in new[] { -1, 1 }) f.Box(new(s * 2.2f, 4.035f, 0), new(.9f, .03f, .25f), .01f);
            });
            foreach (int s in new[] { -1, 1 })
                if (s < 0 || !isGated) f.BarrierBox(new(s * .72f, .18f, 4.15f), 1.0f);
            Shield(f);
            if (!isGated) return;
            f.With(Slot.Steel);
            f.Box(new(6, .015f, GateAhead), new(9.9f, .03f, .10f));
            f.Post(new(1.05f, 0, GateAhead), 2.1f, .08f, Slot.Paint2);
            foreach (float z in new[] { -.2f, .2f }) f.Post(new(5.75f, 0, GateAhead + z), 2.1f, .07f, Slot.Paint2);
        });
        f.BarrierArm("BarrierArm_L", "Body", new(-.72f, 1.08f, 4.15f), -1, 4.3f);
        if (!isGated) f.BarrierArm("BarrierArm_R", "Body", new(.72f, 1.08f, 4.15f), 1, 5.2f);
        Signal(f, new(0, 3.0f, -3.0f));
    }

    /// By itself, so that it can make way. Its origin is the post's.
    public static void CheckpostFlag(Forge f) => f.Part("Body", null, Vector3.Zero, () => f.FlagMast(new(0, .18f, 5.6f), 6.6f, 0x2F6E8E, 0xF3E7D0, 0xD9762E));

    /// Red and green over each other.
    static void Signal(Forge f, Vector3 at)
    {
        f.Switched("RedLightOn", "Body", [at + new Vector3(0, .17f, -.06f)], -Vector3.UnitZ, .13f, Slot.Tail);
        f.Switched("GreenLightOn", "Body", [at + new Vector3(0, -.17f, -.06f)], -Vector3.UnitZ, .13f, Slot.Reverse);
        f.With(Slot.Paint2);
        f.Box(at, new(.40f, .74f, .10f), .03f);
    }

    /// From a post's middle to its gate, along the road and across, and how far that slides.
    public const float GateAhead = 4.4f, GateAside = 3.4f, GateSlides = 4.9f;

    /// Stands across a lane, its middle at the origin.
    public static void SlidingGate(Forge f)
    {
        RoadLooks.Set(f, 0x3F6E58);
        f.Part("Body", null, Vector3.Zero, () =>
        {
            f.With(Slot.Paint);
            f.Keep = true;
            foreach (float y in new[] { .14f, 1.76f }) f.Box(new(0, y, 0), new(4.6f, .10f, .08f), .015f);
            for (int i = 0; i <= 23; i++) f.Box(new(-2.28f + i * .198f, .95f, 0), new(i % 23 == 0 ? .08f : .03f, 1.6f, .04f));
            foreach (int s in new[] { -1, 1 })
            {
                f.With(Slot.Paint3);
                f.Box(new(0, 1.05f, s * .035f), new(1.5f, .5f, .02f), .01f);
                f.Fixed(Slot.Trim, 0xC23A2A);
                f.Notice("STOP", new(0, 1.05f, s * .05f), s < 0 ? 180 : 0, .32f, .2f, .008f);
            }
            f.Keep = false;
        });
    }

    /// Weighbridge: a steel deck level with the yard, a hut, and a big number whose figures are switched.
    public static void Weighbridge(Forge f)
    {
        const float half = 9.1f;
        RoadLooks.Set(f, 0xE0A030);
        f.Part("Body", null, Vector3.Zero, () =>
        {
            f.Keep = true;
            f.Fixed(Slot.Load, 0xA89E92);
            f.Box(new(0, .008f, 0), new(4.5f, .016f, half * 2 + .7f));
            f.With(Slot.Steel, 0x9C968E);
            f.Box(new(0, .014f, 0), new(3.8f, .02f, half * 2));
            foreach (int s in new[] { -1, 1 })
            {
                f.With(Slot.Paint);
                f.Box(new(s * 2.1f, .05f, 0), new(.16f, .10f, half * 2), .02f);
                f.Bollard(new(s * 2.35f, 0, -half - .3f));
                f.Bollard(new(s * 2.35f, 0, half + .3f));
            }
            f.Keep = false;
            if (f.Fine)
            {
                f.With(Slot.Dark);
                for (int i = 0; i < 5; i++) f.Box(new(0, .0245f, -6.1f + i * 3.04f), new(3.8f, .003f, .05f));
                f.With(Slot.Steel, 0x86807A);
                for (int i = 0; i < 44; i++)
                foreach (int s in new[] { -1, 1 })
                    f.Patch(new(s * .95f, .026f, -8.8f + i * .41f), new(.42f, 0, 0), new(0, 0, .03f), Vector3.UnitY);
            }
            // hut and display
            f.At(new Vector3(4.8f, 0, 1.4f), () =>
            {
                f.With(Slot.Paint2);
                f.Box(new(0, .15f, 0), new(2.5f, .30f, 3.8f), .03f);
                f.At(new Vector3(0, .28f, 0), () => f.Booth(1.0f, 3.3f, 2.5f, true, 0xE3892E));
            });
            f.Post(new(3.1f, 0, 8.3f), 3.3f, .09f, Slot.Steel);
            f.With(Slot.Paint2);
            f.Box(new(3.1f, 3.75f, 8.3f), new(2.5f, 1.15f, .22f), .05f);
            f.With(Slot.Marker);
            foreach (int s in new[] { -1, 1 })
            {
                f.Box(new(3.1f - s * -.22f, 3.565f, 8.3f + s * .12f), new(.12f, .12f, .02f)); // the point
                f.Text("T", new(3.1f - s * .86f, 3.75f, 8.3f + s * .12f), s < 0 ? 180 : 0, .42f, .15f, .02f);
            }
        });
        for (int place = 0; place < 3; place++) Figure(f, place);
        Signal(f, new(3.1f, 2.65f, 8.28f));
    }

    /// Seven strokes, each a part of its own: `Figure1_3` is the middle one of the second figure. Who comes from either side
    /// reads them from left to right.
    static void Figure(Forge f, int place)
    {
        const float wide = .13f, high = .21f, thick = .065f;
        (float X, float Y, bool IsLying)[] strokes = [(0, high, true), (-wide, high / 2, false), (wide, high / 2, false), (0, 0, true), (-wide, -high / 2, false), (wide, -high / 2, false), (0, -high, true)];
        for (int stroke = 0; stroke < strokes.Length; stroke++)
        {
            var (x, y, isLying) = strokes[stroke];
            f.Loose($"Figure{place}_{stroke}", "Body", new(3.1f, 3.75f, 8.3f), () =>
            {
                f.Keep = true;
                f.With(Slot.Marker);
                foreach (int s in new[] { -1, 1 }) // right as one sees it
                    f.Box(new(3.1f - s * (-.9f + place * .42f + (place == 2 ? .1f : 0) + x), 3.75f + y, 8.3f + s * .12f), isLying ? new(wide * 2 - .02f, thick, .02f) : new(thick, high - .02f, .02f));
                f.Keep = false;
            }, hidden: true);
        }
    }

    /// From a border post's middle to its bars, along the road.
    public const float BorderBars = 4.9f;

    /// Border: a wide roof over two lanes, a bar over each, flags.
    public static void Border(Forge f)
    {
        RoadLooks.Set(f, 0x2F5E7E);
        f.Part("Body", null, Vector3.Zero, () =>
        {
            f.Island(Customs);
            f.At(new Vector3(0, .18f, -.4f), () => f.Booth(.82f, 3.4f, 2.55f, true, 0x2A4468));
            // house of the customs officers beside the road
            f.At(new Vector3(10.2f, 0, 0), () =>
            {
                f.With(Slot.Paint3);
                f.Hull(Flat.Rect(-5.5f, 0, 5.5f, 3.5f), (_, _) => 2.9f, .05f);
                f.With(Slot.Paint2);
                f.Box(new(0, .18f, 0), new(5.95f, .36f, 11.15f), .02f);
                f.With(Slot.Paint);
                f.Hull([new(-6.1f, 3.45f), new(6.1f, 3.45f), new(5.9f, 3.95f), new(-5.9f, 3.95f)], (_, _) => 3.35f, .06f);
                foreach (float z in new[] { -4.0f, -1.9f, 3.2f })
                    f.At(Matrix4x4.CreateScale(-1, 1, 1),
                        () => f.Window(2.905f, Flat.Rect(z - .75f, 1.15f, z + .75f, 2.65f), .04f, Slot.Paint));
                f.At(Matrix4x4.CreateScale(-1, 1, 1), () => f.Window(2.905f, Flat.Rect(.2f, .36f, 1.3f, 2.65f), .04f, Slot.Paint));
                foreach (float z in new[] { -3.4f, 0, 3.4f }) f.Window(2.905f, Flat.Rect(z - .75f, 1.15f, z + .75f, 2.65f), .04f, Slot.Paint);
                foreach (int s in new[] { -1, 1 })
                    f.At(Matrix4x4.CreateRotationY(s * 90 * Deg), () =>
                    {
                        foreach (float x in new[] { -1.3f, 1.3f }) f.Window(5.505f, Flat.Rect(x - .75f, 1.15f, x + .75f, 2.65f), .04f, Slot.Paint);
                    });
                f.With(Slot.Paint3);
                f.Fixed(Slot.Trim, 0x2F5E7E);
                f.Notice("CUSTOMS", new(-2.9f, 3.08f, .2f), -90, .36f, .18f, .015f);
            });
            foreach (float x in new[] { -5.9f, 5.9f })
            foreach (float z in new[] { -4.4f, 4.4f }) f.Post(new(x, 0, z), 5.2f, .18f);
            f.Part("Roof", "Body", Vector3.Zero, () =>
            {
                f.With(Slot.Paint3);
                f.Hull(Flat.Round([new(-6.2f, 5.15f), new(6.2f, 5.15f), new(6.5f, 5.6f), new(5.9f, 5.95f), new(-5.9f, 5.95f), new(-6.5f, 5.6f)],
                    .08f, f.Steps(2)), (_, _) => 7.1f, .08f);
                f.With(Slot.Paint);
                f.Box(new(0, 5.56f, 0), new(14.3f, .22f, 13.06f), .03f);
                f.Box(new(0, 6.75f, -5.6f), new(7.4f, 1.3f, .20f), .06f);
                f.Fixed(Slot.Trim, 0xFAF0DC);
                f.Notice("BORDER", new(0, 6.75f, -5.71f), 180, .80f, .17f, .02f);
                f.With(Slot.Head);
                foreach (int s in new[] { -1, 1 })
                foreach (float z in new[] { -3, 0, 3f }) f.Box(new(s * 3.5f, 5.14f, z), new(2.0f, .03f, .26f), .01f);
            });
            foreach (int s in new[] { -1, 1 }) f.BarrierBox(new(s * .80f, .18f, BorderBars), 1.0f);
        });
        f.BarrierArm("BarrierArm_L", "Body", new(-.80f, 1.08f, BorderBars), -1, 4.6f);
        f.BarrierArm("BarrierArm_R", "Body", new(.80f, 1.08f, BorderBars), 1, 5.2f);
    }

    /// Before the customs house, whose other side all lanes are on. They make way by themselves; their origin is the post's.
    public static void BorderFlags(Forge f) => f.Part("Body", null, Vector3.Zero, () =>
    {
        for (int i = 0; i < 3; i++)
            f.FlagMast(new(8.3f + i * 2.4f, -.3f, -7.4f), 8.5f, new uint[] { 0xD9762E, 0x2F6E8E, 0x4E8C4A }[i], 0xF3E7D0, new uint[] { 0x7A2E3E, 0xC8402F, 0xE3A32E }[i]);
    });
}
