/*
 * Builds three roadside things that a player can work, each as two parts: Body stands still, and
 * its child Moves is the piece that swings, shakes or is pumped. The vector given to Part is the
 * pivot of Moves. Its shapes are still placed in the coordinates of the whole thing, so a new
 * pivot changes how it turns and not where it stands.
 */
namespace Roadmirth.Models;

/// Small things that answer a hand. The part "Moves" does.
static class Handy
{
    /// A bell under a small roof, with a rope that hangs to the height of a hand.
    public static void Bell(Forge f)
    {
        RoadLooks.Set(f, 0x8C6242, 0x5B666F, 0xC9973A);
        f.Part("Body", null, Vector3.Zero, () =>
        {
            f.With(Slot.Paint);
            foreach (int side in (ReadOnlySpan<int>)[-1, 1]) f.Box(new(side * .55f, 1.35f, 0), new(.14f, 2.7f, .14f), .02f);
            f.Box(new(0, 2.62f, 0), new(1.3f, .12f, .14f), .02f);
            f.With(Slot.Paint2);
            // Each half is tilted about its own middle and only then moved out. The inner edges
            // reach about .04 past the centre line, so the two halves close the ridge.
            foreach (int side in (ReadOnlySpan<int>)[-1, 1]) f.At(Matrix4x4.CreateRotationX(side * .62f) * Matrix4x4.CreateTranslation(0, 2.92f, side * .24f), () => f.Box(Vector3.Zero, new(1.7f, .05f, .68f), .01f));
        });
        // Pivot just under the beam, whose lower side is at 2.56. Bell and rope share the part, so
        // they swing as one.
        f.Part("Moves", "Body", new(0, 2.55f, 0), () =>
        {
            f.With(Slot.Paint3);
            f.Lathe(new(0, 2.06f, 0), Vector3.UnitY, 16, (.27f, 0), (.235f, .07f), (.18f, .24f), (.15f, .36f), (.05f, .44f), (0, .45f));
            f.Fixed(Slot.Trim, 0xE6D8B8);
            f.Rod(new(0, 2.1f, 0), new(0, 1.05f, .06f), .014f, 6);
            f.Lathe(new(0, 1.0f, .06f), Vector3.UnitY, 8, (0, -.04f), (.035f, 0), (0, .05f));
        });
    }

    /// A radio on a crate, louder than it is large.
    public static void Radio(Forge f)
    {
        RoadLooks.Set(f, 0xB98A5A, 0xC8503A, 0xE8E0CC);
        f.Part("Body", null, Vector3.Zero, () =>
        {
            f.With(Slot.Paint);
            f.Box(new(0, .38f, 0), new(.62f, .76f, .46f), .015f);
            foreach (float y in (ReadOnlySpan<float>)[.2f, .5f]) f.Box(new(0, y, .235f), new(.58f, .03f, .01f));
        });
        // Pivot on top of the crate, .38 + .38 = .76.
        f.Part("Moves", "Body", new(0, .76f, 0), () =>
        {
            f.With(Slot.Paint2);
            f.Box(new(0, .93f, 0), new(.46f, .30f, .17f), .04f);
            f.With(Slot.Paint3);
            f.Lathe(new(-.11f, .92f, .08f), Vector3.UnitZ, 14, (.095f, 0), (.095f, .02f), (0, .025f));
            f.Box(new(.12f, .98f, .088f), new(.16f, .08f, .012f));
            f.Lathe(new(.12f, .86f, .085f), Vector3.UnitZ, 10, (.03f, 0), (.03f, .025f), (0, .027f));
            f.Fixed(Slot.Trim, 0x9AA3AA);
            f.Rod(new(.19f, 1.06f, -.04f), new(.34f, 1.55f, -.04f), .006f, 5);
        });
    }

    /// A hand pump over a stone trough.
    public static void Pump(Forge f)
    {
        RoadLooks.Set(f, 0x3F6F5A, 0xA89E90, 0x9AA3AA);
        f.Part("Body", null, Vector3.Zero, () =>
        {
            f.With(Slot.Paint);
            f.Lathe(Vector3.Zero, Vector3.UnitY, 14, (.17f, 0), (.17f, .06f), (.085f, .09f), (.085f, .95f), (.12f, .97f), (.12f, 1.12f), (.05f, 1.17f), (0, 1.18f));
            f.Rod(new(0, .78f, .06f), new(0, .74f, .30f), .035f, 8);
            f.Rod(new(0, .74f, .30f), new(0, .64f, .33f), .035f, 8);
            f.With(Slot.Paint2);
            f.Box(new(0, .14f, .48f), new(.72f, .28f, .06f), .02f);
            f.Box(new(0, .14f, .14f), new(.72f, .28f, .06f), .02f);
            foreach (int side in (ReadOnlySpan<int>)[-1, 1]) f.Box(new(side * .33f, .14f, .31f), new(.06f, .28f, .34f), .02f);
            f.Fixed(Slot.Trim, 0x6FA8B8);
            // The water's surface is at .21, below the trough's rim at .28, and the spout ends
            // above it at z .33.
            f.Box(new(0, .20f, .31f), new(.62f, .02f, .30f));
        });
        // The pivot lies inside the pump's head and close to the first rod, so the long end behind
        // goes down as the short end rises.
        f.Part("Moves", "Body", new(0, 1.08f, -.08f), () =>
        {
            f.With(Slot.Paint3);
            f.Rod(new(0, 1.08f, .04f), new(0, 1.12f, -.22f), .02f, 6);
            f.Rod(new(0, 1.12f, -.22f), new(0, .66f, -.42f), .02f, 6);
        });
    }
}
