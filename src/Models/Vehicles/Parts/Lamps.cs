namespace Roadmirth.Models;

/// Lamps of all kinds. Their lenses have slots of their own, so that the game switches them by slot.
public static class Lamps
{
    /// Round lamp: bright ring, domed lens.
    public static void RoundLamp(this Forge f, Vector3 at, Vector3 ahead, float r, Slot lens, Slot ring = Slot.Chrome)
    {
        f.With(ring);
        f.Lathe(at, ahead, 24, (0, -.09f), (r * 1.10f, -.09f), (r * 1.22f, -.015f), (r * 1.18f, .012f), (r * 1.04f, .018f), (r, .004f));
        if (!f.Fine || r < .07f)
        {
            f.With(lens);
            f.Lathe(at, ahead, 24, (r * 1.02f, .004f), (r * .82f, .022f), (r * .45f, .034f), (0, .038f));
            return;
        }
        // big lamps show their reflector: grey edge, bright bowl, a dark cap before the bulb
        f.With(lens, 0xA4AEB6);
        f.Lathe(at, ahead, 24, (r * 1.02f, .004f), (r * .84f, .021f));
        f.With(lens);
        f.Lathe(at, ahead, 24, (r * .84f, .021f), (r * .62f, .030f), (r * .34f, .036f));
        f.With(lens, 0x8E99A2);
        f.Lathe(at, ahead, 24, (r * .34f, .036f), (r * .27f, .040f));
        f.With(lens, 0xD4DCE2);
        f.Lathe(at, ahead, 24, (r * .27f, .040f), (0, .045f));
    }

    /// Lamp in a frame, from its outline seen from ahead (x, y).
    public static void FlatLamp(this Forge f, Vector2[] outline, float z, Slot lens, float thick = .05f, float rake = 0,
        Slot ring = Slot.Chrome, float rim = .022f)
    {
        Vector3 At(float x, float y) => new(x, y, z + (y - outline[0].Y) * rake);
        f.With(ring);
        f.Sheet(At, new(outline[0].X, outline[0].Y, z - 1), [outline.Inset(-rim), outline], [], [], thick);
        f.With(lens, f.Fine ? 0xA4AEB6u : 0xFFFFFF);
        f.Sheet(At, new(outline[0].X, outline[0].Y, z - 1), [outline.Inset(-.002f)], [], [], 0, -.008f);
        if (!f.Fine) return;
        // a round bowl in the middle
        var (low, high) = (outline.Aggregate(Vector2.Min), outline.Aggregate(Vector2.Max));
        var mid = (low + high) / 2;
        float r = MathF.Min(high.X - low.X, high.Y - low.Y) * .44f;
        if (r < .03f) return;
        var at = At(mid.X, mid.Y) - new Vector3(0, 0, .007f);
        f.With(lens);
        f.Lathe(at, Vector3.UnitZ, 18, (r, 0), (r * .38f, .008f));
        f.With(lens, 0x98A3AC);
        f.Lathe(at, Vector3.UnitZ, 18, (r * .38f, .008f), (0, .011f));
    }

    /// Small lamp on roofs and edges.
    public static void Marker(this Forge f, Vector3 at, Vector3 up, Slot lens = Slot.Marker, float size = 1)
    {
        f.With(Slot.Chrome);
        f.Lathe(at, up, 9, (.045f * size, 0), (.036f * size, .02f * size));
        f.With(lens);
        f.Lathe(at, up, 9, (.036f * size, .018f * size), (.030f * size, .050f * size), (0, .066f * size));
        f.Socket("marker", at, up);
    }

    /// Bar with stop, tail, turn and reverse lamps at the end of a frame.
    public static void RearLamps(this Forge f, float z, float y, float x = .78f, bool round = false)
    {
        f.Pair(() =>
        {
            f.With(Slot.Dark);
            f.Box(new(x, y, z), new(.58f, .20f, .05f));
            if (round)
            {
                f.RoundLamp(new(x + .16f, y, z - .03f), -Vector3.UnitZ, .055f, Slot.Right);
                f.RoundLamp(new(x, y, z - .03f), -Vector3.UnitZ, .055f, Slot.Tail);
                f.RoundLamp(new(x - .16f, y, z - .03f), -Vector3.UnitZ, .055f, Slot.Brake);
                return;
            }
            foreach (var (at, slot) in new[] { (.205f, Slot.Right), (.07f, Slot.Tail), (-.065f, Slot.Brake), (-.205f, Slot.Reverse) })
            {
                f.With(slot);
                f.Box(new(x + at, y, z - .03f), new(.125f, .15f, .03f));
            }
        });
    }

    /// Turning lamp for roofs.
    public static void Beacon(this Forge f, Vector3 at, float size = 1)
    {
        f.With(Slot.Dark);
        f.Lathe(at, Vector3.UnitY, 14, (.085f * size, 0), (.085f * size, .03f * size), (.07f * size, .04f * size));
        f.With(Slot.Beacon);
        f.Lathe(at, Vector3.UnitY, 14, (.068f * size, .038f * size), (.068f * size, .13f * size),
            (.052f * size, .165f * size), (0, .175f * size));
        f.Socket("beacon", at, Vector3.UnitY);
    }

    /// A pair of trumpets.
    public static void Horns(this Forge f, Vector3 at, float length = .62f)
    {
        f.With(Slot.Chrome);
        foreach (var (x, l) in new[] { (-.07f, length), (.07f, length * .8f) })
        {
            f.Lathe(at + new Vector3(x, .07f, -length * .5f), Vector3.UnitZ, 14, (0, 0), (.028f, .01f), (.018f, .06f), (.020f, l * .55f),
                (.034f, l * .86f), (.062f, l), (.056f, l + .004f), (.03f, l * .88f), (0, l * .85f));
            foreach (float z in new[] { -length * .3f, length * .1f })
                f.Box(at + new Vector3(x, .03f, z), new(.02f, .07f, .03f));
        }
    }
}
