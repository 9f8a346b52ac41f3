/*
 * Lays a flat picture of coloured stones on the ground before a shop. Lay works out how much room
 * there is, then draws either one star or two woven fields into a single mesh. Star and Weave
 * think in a square from -1 to 1; Stone sends each corner through At, which stretches that square
 * over four points taken from the yard, so the picture follows its slope.
 */
namespace Roadmirth.World;

/// Pictures of coloured stones in the flags before shops: a star in the valley, a compass by the sea, a sun or a woven pattern in the desert.
/// Only strong computers show them.
sealed class Inlay
{
    /// <summary>
    /// The lift keeps the picture from flickering against the flags below it.
    /// </summary>
    const float seen = 150, lift = .03f;

    static readonly Vector3 slate = Hex(0x5E6A78), cream = Hex(0xD6C6A8), rose = Hex(0xA95C4A), sea = Hex(0x3F6F96), pale = Hex(0xA9C3CC), clay = Hex(0xAB4F39), gold = Hex(0xD0994C), green = Hex(0x3E8C86);

    readonly MeshBuilder mesh;
    readonly Vector3[] corners;

    /// Around a place before a shop, which may slope a little.
    Inlay(MeshBuilder mesh, ShopYard yard, float aside, float away, float half, float deep)
    {
        this.mesh = mesh;
        // At relies on this order: left and right at the near edge, then left and right at the far
        // one.
        corners = [yard.On(aside - half, away - deep), yard.On(aside + half, away - deep), yard.On(aside - half, away + deep), yard.On(aside + half, away + deep)];
    }

    /// Stairs: so many metres from the wall.
    public static void Lay(Pieces pieces, ShopYard yard, float half, Trim trim, bool isWoven, float stairs = 0)
    {
        const float least = 3.4f, widest = 2.3f, smallest = 1.1f, rim = .2f;
        // The tightest of three limits wins. With 5 m free and no stairs that is 5 × .36 = 1.8;
        // with 2 m of stairs it is 3 / 2 - .2 = 1.3, which keeps .2 clear at both ends.
        float free = yard.Deep(0), wide = Math.Min(Math.Min(widest, free * .36f), (free - stairs) / 2 - rim);
        if (free < least || wide < smallest) return;
        var mesh = pieces.Mesh();
        if (isWoven)
            foreach (int side in (ReadOnlySpan<int>)[-1, 1]) new Inlay(mesh, yard, side * half * .48f, free * .5f, Math.Min(half * .36f, 2.1f), wide * .72f).Weave();
        else new Inlay(mesh, yard, 0, free - wide - rim, wide, wide).Star(trim);
        // Add may give back nothing, and then there is no chunk to mark.
        if (pieces.Add(Engine.Ground.Marks, [mesh], [seen]) is { } chunk) chunk.LushLevels = 1;
    }

    /// From -1 to 1 across and along.
    Vector3 At(float x, float z) =>
        Vector3.Lerp(Vector3.Lerp(corners[0], corners[1], (x + 1) / 2), Vector3.Lerp(corners[2], corners[3], (x + 1) / 2), (z + 1) / 2) + Vector3.UnitY * lift;

    void Stone(Vector3 colour, params ReadOnlySpan<Vector2> ring)
    {
        var slab = new Vector2(-.5f, -.67f); // within a single one
        Span<(Vector3, Vector2)> at = stackalloc (Vector3, Vector2)[ring.Length];
        // All corners share one texture point, so a stone of any shape gets an even surface
        // without joints.
        for (int i = 0; i < ring.Length; i++) at[i] = (At(ring[i].X, ring[i].Y), slab);
        mesh.Road(colour, RoadWear.Flags, at);
    }

    void Star(Trim trim)
    {
        const float rim = .84f, notch = .36f;
        var (rays, dark, light, ground, edge) = trim switch { Trim.Stone => (8, sea, pale, cream, sea), Trim.Paint => (12, clay, gold, cream, green), _ => (6, rose, cream, slate, cream) };
        for (int i = 0; i < rays; i++)
        {
            // With eight rays every second one is shorter, which makes the compass. This needs an
            // even number of rays, or two long ones would meet.
            float tip = trim == Trim.Stone && i % 2 == 1 ? .62f : rim;
            Vector2 peak = Round(i, tip), before = Round(i - .5f, notch), after = Round(i + .5f, notch);
            Stone(light, default, before, peak);
            Stone(dark, default, peak, after);
            foreach (int side in (ReadOnlySpan<int>)[-1, 1])
            {
                // Fills the ground beside the ray. When the ray reaches the rim, peak and Round(i,
                // rim) are the same point and this becomes a triangle.
                Stone(ground, side < 0 ? before : after, peak, Round(i, rim), Round(i + side * .25f, rim));
                Stone(ground, side < 0 ? before : after, Round(i + side * .25f, rim), Round(i + side * .5f, rim));
                for (int part = 0; part < 2; part++)
                {
                    // Quarter steps round off the ring: eight rays give 32 straight pieces.
                    float from = i + side * .25f * part, to = i + side * .25f * (part + 1);
                    Stone(edge, Round(from, rim), Round(to, rim), Round(to, .95f), Round(from, .95f));
                    Stone(ground, Round(from, .95f), Round(to, .95f), Round(to, 1), Round(from, 1));
                }
            }
        }

        // Ray 0 points along +z, away from the shop. Half and quarter rays are allowed, which the
        // notches and the ring need.
        Vector2 Round(float ray, float away) => new Vector2(MathF.Sin(ray * MathF.Tau / rays), MathF.Cos(ray * MathF.Tau / rays)) * away;
    }

    /// Bands with teeth between them, the same from both ends.
    void Weave()
    {
        const int teeth = 7;
        (float To, Vector3 Colour, Vector3 Tooth)[] bands = [(.10f, cream, cream), (.24f, clay, clay), (.44f, clay, cream), (.52f, green, green), (.74f, green, gold), (1, clay, clay)];
        foreach (int end in (ReadOnlySpan<int>)[-1, 1])
        {
            float from = 0;
            foreach (var (to, colour, tooth) in bands)
            {
                // For the band from .24 to .44 this gives .76 and .56 at one end, -.76 and -.56 at
                // the other.
                float near = end * (1 - from), far = end * (1 - to);
                if (tooth == colour) Stone(colour, new(near, -1), new(far, -1), new(far, 1), new(near, 1));
                else
                    for (int i = 0; i < teeth; i++)
                    {
                        float a = 2f * i / teeth - 1, b = 2f * (i + 1) / teeth - 1;
                        // A tooth stands on the near edge with its tip on the far one. The next
                        // two triangles fill what is left of its strip, so nothing overlaps; the
                        // first strip runs from -1 to about -.71.
                        Stone(tooth, new(near, a), new(near, b), new(far, (a + b) / 2));
                        Stone(colour, new(near, a), new(far, (a + b) / 2), new(far, a));
                        Stone(colour, new(near, b), new(far, b), new(far, (a + b) / 2));
                    }
                from = to;
            }
        }
    }
}
