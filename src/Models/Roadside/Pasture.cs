/*
 * Builds a water trough as one part, "Body": feet, walls, floor and water surface, then a post
 * beyond the +x end whose spout pours into it.
 */
namespace Roadmirth.Models;

/// What animals find on their meadow.
static class Pasture
{
    /// Spring water runs through a hollow log.
    public static void Trough(Forge f)
    {
        // Half the outer length, so the trough is 3.4 long; post and spout are placed from the
        // same value.
        const float half = 1.7f;
        RoadLooks.Set(f, 0x8A6446, 0x9C958A);
        f.Part("Body", null, Vector3.Zero, () =>
        {
            f.With(Slot.Paint2);
            foreach (float x in (ReadOnlySpan<float>)[-1.2f, 1.2f]) f.Box(new(x, .1f, 0), new(.34f, .3f, .6f), .05f);
            f.With(Slot.Paint);
            foreach (int s in (ReadOnlySpan<int>)[-1, 1])
            {
                f.Box(new(0, .5f, s * .34f), new(2 * half, .44f, .1f), .03f);
                f.Box(new(s * (half - .05f), .5f, 0), new(.12f, .44f, .66f), .03f);
            }
            f.Box(new(0, .3f, 0), new(2 * half, .08f, .7f), .02f);
            f.Fixed(Slot.Trim, 0x7FB4C2);
            f.Box(new(0, .62f, 0), new(2 * half - .2f, .03f, .6f));
            f.With(Slot.Paint, 0xD8D0C4);
            f.Lathe(new(half + .3f, -.2f, 0), Vector3.UnitY, 8, (.14f, 0), (.12f, 1.5f), (0, 1.56f));
            f.With(Slot.Steel);
            f.Rod(new(half + .24f, 1.05f, 0), new(half - .35f, 1.0f, 0), .035f, 6);
            f.Fixed(Slot.Trim, 0xBFE3EA);
            // The pipe starts where the rod ends and comes down to y .62, the height of the water.
            f.Tube(f.Bend(.1f, new(half - .35f, 1.0f, 0), new(half - .48f, .92f, 0), new(half - .52f, .62f, 0)), .028f, 6);
        });
    }
}
