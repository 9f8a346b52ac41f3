/*
 * Builds four roadside notice boards that share one frame and differ in posts, panel, roof and
 * colours. A board method calls Begin first, which fills the colour slots and leaves Paint
 * selected for the posts that follow, then adds its own structure and finishes with Sheets and
 * Lamps. Sheets runs Papers and Title once per face. The Forge carries the selected slot from call
 * to call, so a shape takes its look from the last With or Fixed before it, and moving a line can
 * recolour what comes after.
 */
namespace Roadmirth.Models;

/// Notice boards of the yards, each region's in its own stuff. Their front looks along z; lamps above light the papers.
public static class JobBoards
{
    /// <summary>
    /// The panel is 2 * half = 3.1 wide and high - low = 1.9 tall, with its middle at y 2.1. Panels
    /// and beams follow these values, but roofs, papers, title and lamps stand at fixed heights and
    /// must be moved by hand if low or high changes.
    /// </summary>
    const float half = 1.55f, low = 1.15f, high = 3.05f;

    /// Logs with their bark on, and shingles.
    public static void Timber(Forge f)
    {
        Begin(f, 0x7B5739);
        f.Pair(() => f.Rod(new(half + .16f, 0, 0), new(half + .16f, 3.45f, 0), .15f, f.Sides(12), .03f));
        foreach (float y in new[] { low - .1f, high + .1f }) f.Rod(new(-half - .45f, y, 0), new(half + .45f, y, 0), .09f, f.Sides(10), .02f);
        Planks(f, 0xB98A56, 0xA97B4A, 0xC29561);
        Roof(f, 0x4E5B3A, 3.42f, .34f);
        Sheets(f, 0xF3E7D0, 0xF2E6CC);
        Lamps(f);
    }

    /// Painted steel with a wave at its foot.
    public static void Steel(Forge f)
    {
        Begin(f, 0x2F6E8E);
        f.Pair(() => f.Box(new(half + .12f, 1.75f, 0), new(.16f, 3.5f, .16f), .02f));
        f.Box(new(0, (low + high) / 2, -.03f), new(2 * half + .1f, high - low + .12f, .08f), .02f);
        f.Fixed(Slot.Load, 0x3D5A66);
        // Smaller than the painted box behind it by .18 both ways, so a painted rim .09 wide stays
        // visible around the dark panel.
        f.Box(new(0, (low + high) / 2, .02f), new(2 * half - .08f, high - low - .06f, .04f));
        f.With(Slot.Paint);
        f.Extrude([new(-.42f, 3.42f), new(.5f, 3.62f), new(.5f, 3.68f), new(-.42f, 3.5f)], -half - .45f, half + .45f, .01f);
        f.With(Slot.Paint2);
        f.Box(new(0, low - .22f, 0), new(2 * half + .2f, .16f, .10f), .02f);
        Sheets(f, 0xFFFFFF, 0xF3F0E6);
        Lamps(f);
    }

    /// Old planks of a barn between white beams.
    public static void Barn(Forge f)
    {
        Begin(f, 0xEFE7D6);
        f.Pair(() =>
        {
            f.Box(new(half + .14f, 1.7f, 0), new(.2f, 3.4f, .2f), .02f);
            // A diagonal brace from the top beam down to the post. Both end outlines list their
            // corners in the same order, so that the loft joins matching corners and does not
            // twist.
            f.Loft([[new(half - .5f, 3.3f, .07f), new(half - .5f, 3.3f, -.07f), new(half - .4f, 3.4f, -.07f), new(half - .4f, 3.4f, .07f)],
                [new(half + .1f, 2.7f, .07f), new(half + .1f, 2.7f, -.07f), new(half + .2f, 2.8f, -.07f), new(half + .2f, 2.8f, .07f)]]);
        });
        f.Box(new(0, high + .12f, 0), new(2 * half + .3f, .16f, .16f), .02f);
        f.Box(new(0, low - .1f, 0), new(2 * half + .3f, .16f, .16f), .02f);
        Planks(f, 0xA8452F, 0x98402C, 0xB24C34);
        Roof(f, 0x6F7680, 3.42f, .46f);
        Sheets(f, 0xF7ECD2, 0xF7ECD2);
        Lamps(f);
    }

    /// A plate of rust on two pipes, held by bolts.
    public static void Iron(Forge f)
    {
        Begin(f, 0x8A4A2E);
        f.Pair(() =>
        {
            f.Rod(new(half + .1f, 0, 0), new(half + .1f, 3.5f, 0), .085f, f.Sides(12));
            f.Rod(new(half + .1f, 3.5f, 0), new(half + .1f, 3.56f, 0), .13f, f.Sides(12));
        });
        f.Box(new(0, (low + high) / 2 + .03f, -.03f), new(2 * half + .12f, high - low + .2f, .05f), .015f);
        f.With(Slot.Steel);
        // Six bolts, .37 apart, run from y 1.2 to 3.05. They are small enough to be left out when
        // the model is not Fine.
        if (f.Fine) f.Pair(() => { for (int i = 0; i < 6; i++) f.Rod(new(half - .02f, low + .05f + i * .37f, 0), new(half - .02f, low + .05f + i * .37f, .03f), .035f, 6); });
        f.With(Slot.Paint);
        f.Extrude([new(-.4f, 3.6f), new(.5f, 3.44f), new(.5f, 3.49f), new(-.4f, 3.66f)], -half - .35f, half + .35f);
        Sheets(f, 0xEFE0C0, 0xF2D9A4);
        Lamps(f);
    }

    // ---- What all have ----

    static void Begin(Forge f, uint colour)
    {
        f.Look(Slot.Paint, colour, .25f);
        f.Look(Slot.Paint2, 0xFFBE2E, .4f);
        f.Look(Slot.Trim, 0xFFFFFF, .05f, .08f); // bright enough to be read at night
        f.Look(Slot.Load, 0xFFFFFF, .05f, .025f);
        f.Look(Slot.Work, 0xFFD9A0, .5f, 1.2f);
        f.With(Slot.Paint);
    }

    /// <summary>
    /// The boards are .02 lower than their share of the height (1.9 / 6 = .317), so the dark
    /// backing shows as joints. Odd boards shift .02 sideways for a ragged edge. Tones repeat in
    /// turn, and at least one is needed because the index is taken modulo their count.
    /// </summary>
    static void Planks(Forge f, params ReadOnlySpan<uint> tones)
    {
        const int count = 6;
        const float wide = (high - low) / count;
        f.Fixed(Slot.Load, 0x3A2A1E);
        f.Box(new(0, (low + high) / 2, -.05f), new(2 * half, high - low, .03f));
        for (int i = 0; i < count; i++)
        {
            f.Fixed(Slot.Load, tones[i % tones.Length]);
            f.Box(new(i % 2 * .02f, low + wide * (i + .5f), -.02f), new(2 * half, wide - .02f, .06f), .01f);
        }
    }

    /// <summary>
    /// Eave is the outer top edge plus .04, and the ridge stands at eave + rise: 3.42 and .34 give
    /// 3.76. The underside at the edge is eave - .12 = 3.30, the height at which the lamp arms
    /// bend.
    /// </summary>
    static void Roof(Forge f, uint colour, float eave, float rise)
    {
        f.Fixed(Slot.Load, colour);
        f.Extrude([new(-.62f, eave - .12f), new(0, eave + rise - .12f), new(.62f, eave - .12f), new(.62f, eave - .04f), new(0, eave + rise), new(-.62f, eave - .04f)], -half - .5f, half + .5f, .01f);
    }

    /// On both sides: one comes from anywhere.
    static void Sheets(Forge f, uint paper, uint ink)
    {
        // The back is the front moved out by thick and then turned half round. Its papers lie at z
        // -.085 instead of -.055, which clears the steel panel, whose back is at -.07.
        const float thick = .03f;
        foreach (int side in (ReadOnlySpan<int>)[0, 1])
            f.At(Matrix4x4.CreateTranslation(0, 0, side * thick) * Matrix4x4.CreateRotationY(side * MathF.PI), () =>
            {
                Papers(f, paper);
                Title(f, ink);
            });
    }

    /// Offers in rows, each a little askew, with its own stripe.
    static void Papers(Forge f, uint paper)
    {
        uint[] stripes = [0xC8402F, 0x2F6E8E, 0xD9902F, 0x4E8C4A, 0x6B5A8A];
        // The fixed seed gives the same layout on both faces and at each rebuild. The draws happen
        // before the Fine test below, so the papers do not jump when the level of detail changes.
        var chance = new Random(4);
        for (int i = 0; i < 10; i++)
        {
            float x = -1.18f + i % 5 * .59f + (chance.NextSingle() - .5f) * .08f, y = (i < 5 ? 2.16f : 1.5f) + (chance.NextSingle() - .5f) * .06f, turn = (chance.NextSingle() - .5f) * .16f;
            // Turning comes before moving, so a sheet tilts about its own middle, by at most .08
            // radians.
            f.At(Matrix4x4.CreateRotationZ(turn) * Matrix4x4.CreateTranslation(x, y, .055f), () =>
            {
                f.Fixed(Slot.Trim, paper);
                f.Box(Vector3.Zero, new(.44f, .54f, .012f));
                f.Fixed(Slot.Trim, stripes[i % 5]);
                f.Box(new(0, .2f, .008f), new(.36f, .07f, .008f));
                // Leaves this sheet's lambda, not the loop: the remaining sheets are still drawn,
                // without their lines of text.
                if (!f.Fine) return;
                f.Fixed(Slot.Trim, 0x6A655C);
                for (int line = 0; line < 3; line++) f.Box(new(line == 2 ? .06f : 0, .08f - line * .1f, .008f), new(line == 2 ? .24f : .34f, .025f, .006f));
            });
        }
    }

    static void Title(Forge f, uint ink)
    {
        f.Fixed(Slot.Trim, ink);
        f.Notice("JOBS", new(0, 2.76f, .06f), 0, .34f, .2f, .012f);
    }

    /// <summary>
    /// The lit disc faces down from y 3.03 and bulges to 3.01, just past the rim of the shade at
    /// 3.02, so it can be seen from below.
    /// </summary>
    static void Lamps(Forge f)
    {
        foreach (float x in new[] { -.8f, .8f })
        {
            f.With(Slot.Dark);
            f.Tube(f.Bend(.12f, new(x, 3.22f, 0), new(x, 3.3f, .62f), new(x, 3.16f, .66f)), .022f, 6);
            f.Lathe(new(x, 3.02f, .66f), Vector3.UnitY, f.Sides(14), (.15f, 0), (.05f, .13f), (0, .14f));
            f.With(Slot.Work);
            f.Lathe(new(x, 3.03f, .66f), -Vector3.UnitY, f.Sides(10), (.11f, 0), (0, .02f));
        }
    }
}
