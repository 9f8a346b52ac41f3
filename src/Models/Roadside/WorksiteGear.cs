namespace Roadmirth.Models;

/// What machines at a worksite load into: a crusher, the feed of a sawmill. They stand still.
public static class WorksiteGear
{
    /// Above the ground.
    const float CrusherEdge = 2.75f;
    /// Where stones lie down on the crusher's belt, and where they leave it.
    public static readonly Vector3 BeltFrom = new(0, 1.14f, -2.9f), BeltTo = new(0, 3.1f, -7.6f);

    /// Jaws under a hopper; a belt carries the gravel to its heap.
    public static void Crusher(Forge f)
    {
        f.Look(Slot.Paint, 0x3F7F8A, .5f);
        f.Look(Slot.Paint2, 0x3A3A3F, .42f);
        f.Look(Slot.Paint3, 0xF2E6C8, .5f);
        f.Part("Body", null, Vector3.Zero, () =>
        {
            f.With(Slot.Paint2);
            f.Pair(() => f.Crawler(1.1f, 1.9f, .40f, .5f));
            f.Box(new(0, .95f, 0), new(1.9f, .36f, 5.4f), .04f);
            f.With(Slot.Paint);
            f.Box(new(0, 1.75f, -.9f), new(1.9f, 1.3f, 1.7f), .08f);
            f.Box(new(0, 1.6f, -2.4f), new(1.8f, 1.0f, 1.2f), .08f);
            // four slanting walls
            foreach (var (turn, far, wide) in new[] { (0f, 1.35f, 1.75f), (90f, 1.6f, 1.5f), (180f, 1.35f, 1.75f), (270f, 1.6f, 1.5f) })
                f.At(Matrix4x4.CreateRotationY(turn * Deg) * Matrix4x4.CreateTranslation(0, 0, 1.3f), () =>
                    f.Hull([new(far - .75f, 1.5f), new(far - .66f, 1.46f), new(far + .09f, CrusherEdge), new(far, CrusherEdge)], (_, y) => wide - (CrusherEdge - y) * .45f, .01f));
            f.Stripes(new(0, 1.3f, 2.71f), Vector3.UnitX, Vector3.UnitY, 1.7f, .22f, 8, 0xE8B23A);
            // the belt rises behind
            f.With(Slot.Paint2);
            f.Hull([new(-7.6f, 2.75f), new(-2.7f, .72f), new(-2.62f, .88f), new(-7.52f, 2.95f)], (_, _) => .46f, .01f);
            foreach (int s in (ReadOnlySpan<int>)[-1, 1]) f.Rod(new(s * .4f, .9f, -2.9f), new(s * .4f, 2.1f, -5.8f), .05f, 8);
            f.With(Slot.Dark);
            f.Hull([new(-7.6f, 2.97f), new(-2.7f, .93f), new(-2.68f, .97f), new(-7.58f, 3.01f)], (_, _) => .36f);
            f.Rod(new(-.48f, 2.9f, -7.56f), new(.48f, 2.9f, -7.56f), .14f, 12);
            f.Fixed(Slot.Load, 0xA8947C);
            Excavator.Heap(f, new(0, 0, -7.9f), 2.3f, 2.1f, 1.7f, 22);
        });
    }

    /// Chains draw logs into the house of the saws. It runs along z.
    public static void Feed(Forge f)
    {
        f.Look(Slot.Paint, 0x9A7A58, .1f);
        f.Look(Slot.Paint2, 0x3A3A3F, .42f);
        f.Part("Body", null, Vector3.Zero, () =>
        {
            const float half = 3.6f, wide = 1.15f, high = .85f, end = half + 5.4f;
            foreach (int s in (ReadOnlySpan<int>)[-1, 1])
            {
                for (int i = 0; i < 2; i++)
                {
                    f.Fixed(Slot.Trim, i == 0 ? 0xA58561u : 0x9A7A57u);
                    f.Box(new(s * (wide + .02f * (i % 2)), .35f + i * .29f, 0), new(.07f, .27f, 2 * half), .01f);
                }
                f.With(Slot.Paint2);
                for (int i = 0; i < 5; i++) f.Box(new(s * (wide + .10f), high / 2, -half + .2f + i * (half - .2f) / 2), new(.12f, high + .1f, .14f), .01f);
            }
            f.Box(new(0, .52f, 0), new(2 * wide, .16f, 2 * half), .01f);
            f.With(Slot.Steel);
            foreach (float x in (ReadOnlySpan<float>)[-.55f, .55f]) f.Box(new(x, .64f, 0), new(.12f, .08f, 2 * half), .01f);
            f.Fixed(Slot.Trim, 0xB4583F);
            f.Hull([new(half, 0), new(end, 0), new(end, 2.0f), new(half, 2.3f)], (_, _) => 1.45f, .02f);
            f.Fixed(Slot.Trim, 0xF1ECE0);
            f.Pair(() => f.Box(new(1.18f, 1.16f, half - .03f), new(.16f, 1.62f, .08f)));
            f.Box(new(0, 1.94f, half - .03f), new(2.52f, .16f, .08f));
            f.With(Slot.Paint2);
            f.Hull([new(half - .4f, 2.32f), new(end + .2f, 1.97f), new(end + .2f, 2.07f), new(half - .4f, 2.42f)], (_, _) => 1.65f);
            f.Fixed(Slot.Trim, 0x1E1A18); // who looks in sees only dark
            f.Patch(new(0, 1.16f, half - .01f), new(1.1f, 0, 0), new(0, .75f, 0), -Vector3.UnitZ);
            f.With(Slot.Steel);
            foreach (float z in (ReadOnlySpan<float>)[-half, half]) f.Rod(new(-wide, .58f, z), new(wide, .58f, z), .16f, 12);
        });
    }
}
