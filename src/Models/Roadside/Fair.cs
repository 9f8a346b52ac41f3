/*
 * Builds a fairground wheel from a still Body, a Wheel that turns about the hub, and sixteen
 * cabins as children of Wheel. Rim gives the points that hoops, spokes, lamps and cabins share, so
 * they stay together when a size changes. Coarser levels get fewer lamps and simpler rods, and
 * from level 2 on just one of the two hoops.
 */
namespace Roadmirth.Models;

/// The fair's large wheel, 30 m tall. It turns about x, and its cabins hang upright.
static class Fair
{
    /// <summary>
    /// The lowest rim point is at 15.5 - 13.5 = 2, and a cabin reaches 2 below its rim point, so it
    /// just touches y 0. A larger radius needs a higher hub.
    /// </summary>
    const float high = 15.5f, radius = 13.5f, half = 1.1f; // metres
    const int cabins = 16;
    static readonly uint[] coats = [0xD8473A, 0xE9C063, 0x3F8F8C, 0xF1ECE0];

    public static void Wheel(Forge f)
    {
        RoadLooks.Set(f, 0xF6F1E6, 0xB23A2A, 0xF1ECE0);
        f.Part("Body", null, Vector3.Zero, () =>
        {
            f.Keep = true;
            f.With(Slot.Paint);
            foreach (int side in (ReadOnlySpan<int>)[-1, 1])
                foreach (int ahead in (ReadOnlySpan<int>)[-1, 1]) Rod(f, new(side * 2.4f, -1, ahead * radius * .5f), new(side * 1.6f, high, 0), .34f);
            Rod(f, new(-1.9f, high, 0), new(1.9f, high, 0), .42f);
        });
        f.Part("Wheel", "Body", new(0, high, 0), () =>
        {
            f.Keep = true;
            for (int i = 0; i < cabins; i++)
                foreach (int side in f.Level < 2 ? (int[])[-1, 1] : [1])
                {
                    f.With(Slot.Paint2);
                    // For the last i, Rim(16, side) is the same point as Rim(0, side), which
                    // closes the hoop.
                    Rod(f, Rim(i, side), Rim(i + 1, side), .15f);
                    f.With(Slot.Paint);
                    Rod(f, new(side * half, high, 0), Rim(i, side), .07f);
                    f.With(Slot.Marker);
                    // Four lamps per spoke, or two from level 2 on (k = 2 and 4); k = 4 sits at
                    // the rim.
                    for (int k = f.Level < 2 ? 1 : 2; k <= 4; k += f.Level < 2 ? 1 : 2) Lamp(f, Vector3.Lerp(new(side * half, high, 0), Rim(i, side), k / 4f) + new Vector3(side * .12f, 0, 0));
                }
        });
        for (int i = 0; i < cabins; i++)
        {
            var at = (Rim(i, 1) + Rim(i, -1)) / 2;
            // The pivot is the rim point. Since the cabin turns with Wheel, it stays upright only
            // if it is turned back by the same angle.
            f.Part($"Cabin{i}", "Wheel", at, () =>
            {
                f.Keep = true;
                f.Fixed(Slot.Trim, coats[i % 4]);
                f.Box(at - Vector3.UnitY * 1.5f, new(1.8f, 1.0f, 1.5f), f.Level == 0 ? .12f : 0);
                f.Keep = f.Level < 2;
                f.Fixed(Slot.Trim, coats[(i + 1) % 4]);
                f.Lathe(at - Vector3.UnitY * .55f, Vector3.UnitY, 8, (1.15f, 0), (.1f, .75f), (0, .78f));
                f.With(Slot.Paint);
                foreach (int side in (ReadOnlySpan<int>)[-1, 1]) Rod(f, at + new Vector3(side * .8f, -1.1f, 0), at + new Vector3(side * .8f, -.4f, 0), .04f);
            });
        }
    }

    /// <summary>
    /// i = 0 points ahead at hub height, 4 is the top and 12 the bottom.
    /// </summary>
    static Vector3 Rim(int i, int side) => new(side * half, high + MathF.Sin(i * MathF.Tau / cabins) * radius, MathF.Cos(i * MathF.Tau / cabins) * radius);

    /// From afar it has no sides.
    static void Lamp(Forge f, Vector3 at)
    {
        const float wide = .34f;
        if (f.Level == 0) { f.Box(at, new(.16f, wide, wide)); return; }
        f.Thin = true;
        f.Net(1, 1, (i, j) => at + new Vector3(0, i - .5f, j - .5f) * wide, static _ => Vector3.UnitX);
        f.Thin = false;
    }

    static void Rod(Forge f, Vector3 from, Vector3 to, float thick) => f.Rod(from, to, thick, f.Level == 0 ? 6 : 3);
}
