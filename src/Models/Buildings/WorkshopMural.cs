/*
 * Paints round pictures as stacks of flat layers, each one colour on a disc of radius 1. The table
 * holds one list of layers for each region, from the sky forwards, and Paint turns them into
 * triangles on a wall: scaled, placed, cut to the circle and lifted a step for each layer. Order
 * in a list is therefore what decides which shape covers which.
 */
namespace Roadmirth.Models;

/// Round pictures that somebody has painted on the workshop's walls: one of each region.
static class WorkshopMural
{
    /// <summary>
    /// The distance between layers, not scaled with the radius. The longest picture has 12 layers
    /// and two discs behind it, so its front lies 14 × .012 = .168 off the wall.
    /// </summary>
    const float lift = .012f;
    const uint cream = 0xF4EAD4, teal = 0x2F6F78, sun = 0xFFF0C0, red = 0xC8492F, orange = 0xF09A3E, gold = 0xF0C060;

    /// Areas of one colour on a disc with a radius of 1; each lies on those before it.
    readonly record struct Layer(uint Colour, params Vector2[][] Areas);

    /// <summary>
    /// The drawings may run past the circle, since Paint cuts them. Furrows, for example, start at
    /// the bottom from −1.5 to −1.16 and narrow to .01 at the horizon, the next one .72 further
    /// right below but only .02 above, which gives the depth.
    /// </summary>
    static readonly Layer[][] pictures =
    [
        [
            .. Sky(teal, 0x6FA08C, gold, orange), new(sun, Disc(-.12f, .16f, .30f)),
            new(0x4A6C8A, Shape(-1, -.2f, -.86f, .1f, -.62f, .38f, -.36f, .02f, -.2f, -.2f), Shape(0, -.2f, .22f, .16f, .5f, .56f, .78f, .2f, 1, -.2f)),
            new(cream, Shape(-.72f, .26f, -.62f, .38f, -.53f, .25f, -.61f, .28f), Shape(.36f, .36f, .5f, .56f, .63f, .39f, .55f, .42f, .48f, .36f)),
            new(0x3F7A55, Flat.Rect(-1, -1, 1, -.14f)), new(0x7FA04A, Shape(-1, -1, -1, -.34f, -.4f, -.24f, .3f, -.42f, 1, -.3f, 1, -1)), .. Road,
        ],
        [
            .. Sky(0x3E8FA0, 0x8CC4BC, cream, 0xF4B183), new(sun, Disc(-.42f, .12f, .26f)), new(teal, Flat.Rect(-1, -1, 1, -.08f)),
            new(0x5FA3A6, Flat.Rect(-.8f, -.26f, -.1f, -.21f), Flat.Rect(-.62f, -.46f, .1f, -.41f), Flat.Rect(-.5f, -.68f, .24f, -.63f)),
            new(0x3F7A55, Shape(0, -1, .06f, -.5f, .26f, -.22f, .6f, -.12f, 1, -.2f, 1, -1)),
            new(cream, Shape(.32f, -.18f, .39f, .5f, .59f, .5f, .66f, -.18f)), new(red, Shape(.335f, -.02f, .356f, .18f, .624f, .18f, .645f, -.02f), Flat.Rect(.375f, .36f, .605f, .5f)),
            new(gold, Flat.Rect(.42f, .5f, .56f, .62f)), new(red, Shape(.38f, .62f, .49f, .76f, .6f, .62f)),
        ],
        [
            .. Sky(0x4A9AA8, 0xA5CDBE, cream, gold), new(sun, Disc(.34f, .2f, .28f)), new(0xD99A32, Flat.Rect(-1, -1, 1, -.1f)),
            new(gold, [.. Enumerable.Range(0, 5).Select(i => Shape(-1.5f + i * .72f, -1, -.04f + i * .02f, -.1f, -.03f + i * .02f, -.1f, -1.16f + i * .72f, -1))]),
            new(0x5E8A4E, Flat.Rect(-1, -.14f, 1, -.04f)), new(red, Shape(-.74f, -.12f, -.74f, .2f, -.5f, .42f, -.26f, .2f, -.26f, -.12f)),
            new(cream, Flat.Rect(-.58f, -.12f, -.42f, .12f), Flat.Rect(-.18f, -.12f, -.02f, .46f)), new(0x8A9A9C, Shape(-.2f, .46f, -.1f, .58f, 0, .46f)),
        ],
        [
            .. Sky(0x3F8785, gold, orange, 0xE0703A), new(sun, Disc(.1f, .2f, .36f)),
            new(0xA5452E, Shape(-1, -.2f, -.9f, .3f, -.84f, .44f, -.42f, .44f, -.34f, .24f, -.2f, -.2f), Shape(.42f, -.2f, .5f, .1f, .54f, .24f, .84f, .24f, 1, -.2f)),
            new(0xD9804A, Shape(-.86f, .3f, -.84f, .36f, -.4f, .36f, -.38f, .3f), Shape(.53f, .13f, .54f, .18f, .86f, .18f, .88f, .13f)),
            new(0xC8653A, Flat.Rect(-1, -1, 1, -.14f)), new(0xE0A05A, Shape(-1, -1, -1, -.4f, -.3f, -.3f, .4f, -.46f, 1, -.34f, 1, -1)), .. Road,
        ],
    ];

    /// <summary>
    /// Workshop uses this to hang the pictures, so a further entry in the table also adds one to
    /// the back wall.
    /// </summary>
    public static int Count => pictures.Length;

    /// <summary>
    /// A property and not a field, because pictures is filled first: a static field declared down
    /// here would still be null at that moment.
    /// </summary>
    static Layer[] Road =>
    [
        new(0x4A4644, Shape(-.42f, -1, .02f, -.5f, -.16f, -.14f, -.10f, -.14f, .20f, -.5f, .34f, -1)), new(cream, Shape(-.06f, -1, .09f, -.56f, .12f, -.56f, .02f, -1)),
    ];

    /// <summary>
    /// Four bands from the top down to −.2. That is below the horizons of the pictures, which lie
    /// between −.14 and −.08, so no gap can open between sky and land.
    /// </summary>
    static Layer[] Sky(uint above, uint high, uint low, uint below) =>
        [new(above, Flat.Rect(-1, .52f, 1, 1)), new(high, Flat.Rect(-1, .30f, 1, .52f)), new(low, Flat.Rect(-1, .10f, 1, .30f)), new(below, Flat.Rect(-1, -.2f, 1, .10f))];

    /// At: its middle; right: the reader's right.
    public static void Paint(WorkshopPainter paint, int region, Vector3 at, Vector3 right, Vector3 towards, float radius)
    {
        // Counts layers from 1, so that even the first stands off the wall.
        int height = 1;
        var edge = Disc(0, 0, 1);
        paint.Towards = towards;
        // Two larger discs come first and remain visible as a cream and a red border. Region wraps
        // around, so 5 shows picture 1, but it must not be negative, as the remainder would be
        // too.
        foreach (var (colour, areas) in (ReadOnlySpan<Layer>)[new(cream, Disc(0, 0, 1.1f)), new(red, Disc(0, 0, 1.05f)), .. pictures[region % Count]])
        {
            Vector3 P(Vector2 p) => at + (right * p.X + Vector3.UnitY * p.Y) * radius + towards * (lift * height);
            // From the third layer on the shapes are cut to the unit circle; the two border discs
            // are larger than that and must stay whole.
            foreach (var (a, b, c) in Flat.Fill(areas, [], [], height > 2 ? [edge] : null)) paint.Mesh.Face(towards, Palette.Rgb(colour), P(a), P(b), P(c));
            height++;
        }
    }

    /// From x and y of each of its corners.
    static Vector2[] Shape(params float[] corners) => [.. corners.Chunk(2).Select(static corner => new Vector2(corner[0], corner[1]))];

    /// <summary>
    /// A polygon of 28 corners, starting at the right. The border, the cutting edge and the suns
    /// share it, so their corners lie at the same angles.
    /// </summary>
    static Vector2[] Disc(float x, float y, float radius) => [.. Enumerable.Range(0, 28).Select(i => i * MathF.Tau / 28).Select(angle => new Vector2(x + MathF.Cos(angle) * radius, y + MathF.Sin(angle) * radius))];
}
