/*
 * Holds the small models that line country roads in four sets and hands one out by the last
 * character of a region's string. Each entry joins a Prop with the figures and flags that go with
 * its placing. Make runs a drawing lambda on a fresh MeshBuilder and wraps the result as a Prop,
 * while Bench, Mailbox and Billboard hold shapes that are reused or that take a text. A set is
 * built when Of first asks for it and is then kept, whereas DryWall is built with the type itself.
 */
namespace Roadmirth.World;

/// What stands beside country roads, by region. In their own space z looks at the road.
sealed record WaysideThing(Prop Prop, float Away, float Room, Vector3 Size, bool InWoods = false, bool IsForDrivers = false)
{
    /// <summary>
    /// These must stay above DryWall. Static fields are filled in the order they are written, and
    /// DryWall draws itself at once: placed first, it would read stone as (0, 0, 0) and lose its
    /// colour.
    /// </summary>
    static readonly Vector3 wood = Hex(0x8C6242), pale = Hex(0xD9B98A), white = Hex(0xF1ECE0), iron = Hex(0x4A5258), red = Hex(0xB5402E), tile = Hex(0xB4623F), hay = Hex(0xD2B766), stone = Hex(0xB3A896);

    /// <summary>
    /// The first drawing has fourteen stones and five caps, the second a single box. The box is 4.1
    /// long because the stones run from z -2.02 to 2.12; if the two outlines drift apart, the wall
    /// changes size where one drawing takes over from the other.
    /// </summary>
    public static readonly Prop DryWall = Make("dry wall", 240, b =>
    {
        // A fixed seed gives the same shades at every start. One number is drawn per stone in loop
        // order, so a stone added early changes the shade of those after it. Shades run from .86
        // to 1.12 of the base colour.
        var dice = new Random(6);
        // The upper course is .08 narrower and lies .1 further along, so its joints miss those
        // below: the first two stones centre on z -1.74 and -1.64.
        for (int i = 0; i < 7; i++)
            for (int level = 0; level < 2; level++)
                b.Box(new(0, .2f + level * .34f, -1.74f + i * .58f + .1f * level), new(.5f - .08f * level, .4f, .56f), stone * (.86f + .26f * dice.NextSingle()), level == 0);
        for (int i = 0; i < 5; i++) b.Blob(new(0, .78f, -1.6f + i * .8f), new(.24f, .13f, .38f), stone * 1.08f, stone * .8f, .2f, i);
    }, b => b.Box(new(0, .42f, 0), new(.48f, .86f, 4.1f), stone, true));

    /// <summary>
    /// Each lambda runs once, at the first read of Value, so a region that is not visited costs no
    /// meshes. If a lambda throws, Lazy keeps the exception and throws it again at later reads.
    /// </summary>
    static readonly Lazy<WaysideThing[]>
        valley = new(() =>
        [
            new(Make("log stack", 420, b =>
            {
                // Rows hold 7, 6, 5 and 4 logs. The 2f keeps the half steps: row 0 starts at z
                // -1.92 and row 1 at -1.6, so each upper log lies in the groove between two lower
                // ones. The rise of .55 fits a spacing of .64, as .64 × .866 = .554.
                for (int row = 0; row < 4; row++)
                    for (int i = 0; i < 7 - row; i++)
                        b.Tube(new(-2.6f, .34f + row * .55f, (i - (6 - row) / 2f) * .64f), new(2.6f, .34f + row * .55f, (i - (6 - row) / 2f) * .64f), .31f, .29f, 6, Hex(0x7C5A40), true, 0, Hex(0xDDBD88));
                // The outer logs end at z 1.92 + .31 = 2.23, just where stakes of radius .07 at
                // 2.3 begin. Another row length or log radius means moving the stakes too.
                foreach (int s in (ReadOnlySpan<int>)[-1, 1]) foreach (float x in (ReadOnlySpan<float>)[-1.8f, 1.8f]) b.Tube(new(x, -.2f, s * 2.3f), new(x, 1.9f, s * 2.3f), .07f, .06f, 4, wood);
            }), 5.5f, 4, new(5.4f, 2.2f, 4.6f), InWoods: true),
            new(Make("wayside cross", 260, b =>
            {
                // The post is 3.2 high around y 1.5, so its foot lies .1 under the ground and
                // slight slopes show no gap.
                b.Box(new(0, 1.5f, 0), new(.16f, 3.2f, .14f), wood, true);
                b.Box(new(0, 2.35f, .02f), new(1.0f, .13f, .12f), wood);
                // One pass draws each half of the little roof, from the ridge at y 3.5 down to the
                // eaves at 2.9.
                foreach (int s in (ReadOnlySpan<int>)[-1, 1]) b.Face(new(s, 1.4f, 0), Hex(0x5E5048), new(0, 3.5f, -.35f), new(0, 3.5f, .45f), new(s * .8f, 2.9f, .45f), new(s * .8f, 2.9f, -.35f));
                // The bench reaches from x .9 to 2.5, beyond the width of 1 that the entry gives
                // as its size.
                Bench(b, 1.7f);
                for (int i = 0; i < 5; i++) b.Blob(new(-.5f + i * .24f, .22f, .35f), new(.15f), Hex(i % 2 == 0 ? 0xD8473Au : 0xF2C53Cu), Hex(0x56733C), .2f, i);
            }), 4.5f, 3, new(1, 3, 1)),
            new(Make("milk stand", 220, b =>
            {
                b.Box(new(0, .85f, 0), new(2.4f, .12f, 1.2f), pale);
                foreach (int s in (ReadOnlySpan<int>)[-1, 1]) foreach (int t in (ReadOnlySpan<int>)[-1, 1]) b.Box(new(s * 1.05f, .4f, t * .45f), new(.14f, .85f, .14f), wood);
                for (int i = 0; i < 4; i++)
                {
                    // The cans start at y .9, a hair inside the deck, whose top is at .91. The
                    // second tube narrows from .19 to .1 as the shoulder.
                    b.Tube(new(-.8f + i * .5f, .9f, 0), new(-.8f + i * .5f, 1.42f, 0), .2f, .2f, 8, Hex(0xB9C4C6));
                    b.Tube(new(-.8f + i * .5f, 1.42f, 0), new(-.8f + i * .5f, 1.62f, 0), .19f, .1f, 8, Hex(0xD3DADA));
                }
            }), 3.6f, 3, new(2.4f, 1.6f, 1.2f)),
            new(Make("water trough", 220, b =>
            {
                b.Tube(new(-1.6f, .4f, 0), new(1.6f, .4f, 0), .42f, .40f, 8, Hex(0x7C5A40), true, 0, Hex(0xDDBD88));
                b.Box(new(0, .76f, 0), new(2.8f, .06f, .5f), Hex(0x8FC0CE));
                b.Box(new(-1.5f, .8f, -.5f), new(.22f, 1.7f, .22f), wood, true);
                b.Tube(new(-1.5f, 1.25f, -.5f), new(-1.35f, 1.2f, .05f), .05f, .05f, 5, iron);
                // The jet leaves at the spout's mouth and ends at y .78, just under the water's
                // top at .79. Move trough, spout and jet together.
                b.Tube(new(-1.33f, 1.18f, .07f), new(-1.3f, .78f, .1f), .025f, .03f, 4, Hex(0xD8EEF2), false);
                Bench(b, 3.1f);
            }), 4.6f, 4, new(3.4f, .9f, 1)),
            new(Make("trail signs", 200, b =>
            {
                b.Tube(new(0, -.3f, 0), new(0, 2.7f, 0), .07f, .06f, 5, Hex(0x6E7A80));
                for (int i = 0; i < 4; i++)
                {
                    // Boards point right and left in turn at y 2.45, 2.21, 1.97 and 1.73. Each is
                    // .18 high, which leaves .06 between neighbours.
                    float s = i % 2 == 0 ? 1 : -1, y = 2.45f - i * .24f;
                    // Front and back list their corners in the same order; only the direction
                    // given first and the offset of .02 tell them apart. The third corner, at x
                    // 1.0, is the arrow's tip.
                    foreach (int face in (ReadOnlySpan<int>)[-1, 1]) b.Face(new(0, 0, face), Hex(0xF0C33A), new(s * .08f, y + .09f, face * .02f), new(s * .85f, y + .09f, face * .02f), new(s * 1.0f, y, face * .02f), new(s * .85f, y - .09f, face * .02f), new(s * .08f, y - .09f, face * .02f));
                }
                Bench(b, 1.6f);
            }), 4, 3, new(.3f, 2.5f, .3f)),
        ]),
        bay = new(() =>
        [
            new(Make("shrine", 260, b =>
            {
                b.Box(new(0, .9f, 0), new(1.1f, 2.0f, .9f), white, true);
                // This panel's front is at z .465, .015 before the wall's at .45, so the two don't
                // flicker in one plane.
                b.Box(new(0, 1.35f, .44f), new(.6f, .8f, .05f), Hex(0x3E6F96));
                b.Blob(new(0, 1.2f, .48f), new(.13f, .26f, .08f), Hex(0xE9C063), Hex(0xB98F44), 0, 1);
                foreach (int s in (ReadOnlySpan<int>)[-1, 1]) b.Face(new(s, 1, 0), tile, new(0, 2.5f, -.65f), new(0, 2.5f, .7f), new(s * .8f, 1.85f, .7f), new(s * .8f, 1.85f, -.65f));
                // Fills the triangle between the top of the wall at y 1.9 and the roof. Its tip at
                // 2.42 stays under the ridge at 2.5.
                b.Face(Vector3.UnitZ, white, new(-.55f, 1.9f, .45f), new(.55f, 1.9f, .45f), new(0, 2.42f, .45f));
            }), 4.5f, 3, new(1.2f, 2, 1)),
            new(Make("fruit stand", 260, b =>
            {
                b.Box(new(0, .45f, 0), new(3.0f, .9f, 1.0f), pale, true);
                uint[] fruit = [0xE58B35, 0xE9C541, 0xC8402F, 0x8FA04A];
                // The column i picks the colour, so fruit needs as many entries as the loop has
                // columns.
                for (int i = 0; i < 4; i++) for (int k = 0; k < 3; k++) b.Blob(new(-1.1f + i * .74f, .98f, -.28f + k * .28f), new(.27f, .16f, .16f), Hex(fruit[i]), Hex(fruit[i]) * .7f, .1f, i + k);
                // Only the back has posts. At z -.4 the awning has come down from 2.5 to about
                // 2.41, where posts of 2.4 meet it.
                foreach (int s in (ReadOnlySpan<int>)[-1, 1]) b.Tube(new(s * 1.5f, 0, -.4f), new(s * 1.5f, 2.4f, -.4f), .05f, .05f, 4, white, false);
                // Six strips of .57 in two colours in turn, from x -1.7 to 1.72. They share their
                // edges exactly, so a new width must be changed in the step as well.
                for (int i = 0; i < 6; i++) b.Face(new(0, 1, .5f), i % 2 == 0 ? white : tile, new(-1.7f + i * .57f, 2.5f, -.7f), new(-1.13f + i * .57f, 2.5f, -.7f), new(-1.13f + i * .57f, 2.0f, 1.0f), new(-1.7f + i * .57f, 2.0f, 1.0f));
            }), 4.2f, 4, new(3, 1, 1)),
            new(Make("boat on land", 300, b =>
            {
                var coat = Hex(0x3E7F8C);
                // Each pass draws one half of the hull: a long side, then a bow piece that closes
                // at x 0. Both pieces share the edge at z 1.2 to 1.3, so its corners must be
                // changed in both.
                foreach (int s in (ReadOnlySpan<int>)[-1, 1])
                {
                    b.Face(new(s, .2f, 0), coat, new(s * .5f, .45f, -2.4f), new(s * .6f, .45f, 1.2f), new(s * 1.0f, 1.35f, 1.3f), new(s * .95f, 1.35f, -2.5f));
                    b.Face(new(s, .2f, .5f), coat * 1.06f, new(s * .6f, .45f, 1.2f), new(0, .6f, 2.9f), new(0, 1.6f, 3.3f), new(s * 1.0f, 1.35f, 1.3f));
                }
                b.Face(-Vector3.UnitZ, white, new(-.5f, .45f, -2.4f), new(.5f, .45f, -2.4f), new(.95f, 1.35f, -2.5f), new(-.95f, 1.35f, -2.5f));
                // The deck lies at y 1.1, below the rim at 1.35, so the sides stand up around it.
                b.Face(Vector3.UnitY, pale, new(-.9f, 1.1f, -2.4f), new(.9f, 1.1f, -2.4f), new(.95f, 1.1f, 1.2f), new(0, 1.2f, 2.9f), new(-.95f, 1.1f, 1.2f));
                // The blocks reach from y -.01 to .45, exactly the hull's lower edge, so the boat
                // rests on them.
                foreach (float z in (ReadOnlySpan<float>)[-1.6f, 1.0f]) b.Box(new(0, .22f, z), new(1.7f, .46f, .2f), wood, true);
            }), 5.5f, 4, new(2, 1.6f, 5.5f)),
        ]),
        plains = new(() =>
        [
            new(Mailbox(), 2.9f, 2, new(.3f, 1.2f, .3f)),
            new(Make("hay wagon", 420, b =>
            {
                b.Box(new(0, 1.05f, 0), new(5.4f, .16f, 2.2f), red, true);
                foreach (int s in (ReadOnlySpan<int>)[-1, 1])
                    foreach (int t in (ReadOnlySpan<int>)[-1, 1]) b.Tube(new(s * 1.9f, .52f, t * .95f), new(s * 1.9f, .52f, t * 1.15f), .5f, .5f, 9, iron, true, 0, white * .8f);
                b.Tube(new(2.7f, .8f, 0), new(4.6f, .35f, 0), .06f, .05f, 4, iron);
                // Four bales below and three above. The shift of .66 is half the spacing of 1.32,
                // so the upper ones lie across the joints: -2.0 and -.68 below, -1.34 above.
                for (int row = 0; row < 2; row++) for (int i = 0; i < 4 - row; i++) b.Box(new(-2.0f + i * 1.32f + row * .66f, 1.6f + row * .92f, 0), new(1.24f, .88f, 2.0f), hay * (.94f + .04f * i));
            }), 6.5f, 4, new(5.4f, 3, 2.2f)),
            new(Make("wind pump", 900, b =>
            {
                foreach (int s in (ReadOnlySpan<int>)[-1, 1])
                    foreach (int t in (ReadOnlySpan<int>)[-1, 1])
                    {
                        b.Tube(new(s * 1.5f, -.3f, t * 1.5f), new(s * .22f, 10, t * .22f), .07f, .05f, 4, iron, false);
                        // The braces end on the legs, which lean in to about 1.09 at y 3 and .67
                        // at y 6.4. Turning the sign of t crosses them in pairs; if the legs
                        // change, these figures must follow.
                        b.Tube(new(s * 1.1f, 3, t * 1.1f), new(s * .67f, 6.4f, -t * .67f), .035f, .035f, 3, iron, false);
                    }
                for (int i = 0; i < 12; i++)
                {
                    var (sin, cos) = MathF.SinCos(i * MathF.Tau / 12);
                    // Each blade covers .6 of its step of 30 degrees, so 18, and leaves a gap of
                    // 12 to the next.
                    var (sin2, cos2) = MathF.SinCos((i + .6f) * MathF.Tau / 12);
                    // The two outer corners lie at z .62 and .78, which gives the blade its twist.
                    // Every third blade is darker, so that the turning wheel doesn't look like an
                    // even disc.
                    foreach (int face in (ReadOnlySpan<int>)[-1, 1]) b.Face(new(0, 0, face), Hex(0xC9D0CF) * (i % 3 == 0 ? .8f : 1), new(cos * .4f, 10.2f + sin * .4f, .7f), new(cos * 1.9f, 10.2f + sin * 1.9f, .62f), new(cos2 * 1.9f, 10.2f + sin2 * 1.9f, .78f));
                }
                foreach (int face in (ReadOnlySpan<int>)[-1, 1]) b.Face(new(face, 0, 0), red, new(0, 10.2f, -.4f), new(0, 10.9f, -2.6f), new(0, 9.5f, -2.6f));
                b.Tube(new(2.6f, 0, 0), new(2.6f, 1.1f, 0), 1.1f, 1.1f, 10, Hex(0x8A9AA0), true, 0, Hex(0x5F8FA0));
            }), 26, 6, new(3, 10, 3)),
            new(Make("pumpkin cart", 260, b =>
            {
                b.Box(new(0, .8f, 0), new(2.2f, .1f, 1.2f), pale, true);
                foreach (int s in (ReadOnlySpan<int>)[-1, 1]) b.Tube(new(s * 1.14f, .5f, 0), new(s * 1.24f, .5f, 0), .5f, .5f, 10, wood, true, 0, pale);
                // Whole-number division sorts them: i 0 to 3 form the first row, 4 to 7 the
                // second, shifted by .1. The last, i = 8, gets i / 8 = 1 and lands at (-.6, 1.32,
                // .34), .3 higher than the others.
                for (int i = 0; i < 9; i++) b.Blob(new(-.8f + i % 4 * .54f + i / 4 * .1f, 1.02f + i / 8 * .3f, -.34f + i / 4 * .34f), new(.27f, .2f, .27f), Hex(0xE58B35), Hex(0xB9602A), .08f, i);
                b.Box(new(-1.5f, .7f, .5f), new(.08f, 1.4f, .08f), wood, true);
                b.Box(new(-1.5f, 1.25f, .56f), new(1.0f, .5f, .05f), white);
            }), 4, 3, new(2.2f, 1, 1.2f)),
        ]),
        canyon = new(() =>
        [
            new(Mailbox(), 2.9f, 2, new(.3f, 1.2f, .3f)),
            new(Billboard("Trading Post", 0x1F6F70, 0xF7E3A8), 15, 6, new(9, 3, .6f), IsForDrivers: true),
            new(Make("old wagon", 420, b =>
            {
                b.Box(new(0, 1.25f, 0), new(3.6f, .5f, 1.5f), Hex(0x9A7350), true);
                foreach (int s in (ReadOnlySpan<int>)[-1, 1])
                    foreach (int t in (ReadOnlySpan<int>)[-1, 1])
                    {
                        // The radius also serves as the height of the axle, so small and large
                        // wheels both touch the ground at y 0.
                        float r = s > 0 ? .55f : .8f;
                        b.Tube(new(s * 1.3f, r, t * .85f), new(s * 1.3f, r, t * .97f), r, r, 12, wood, true, 0, Hex(0xB58F64));
                    }
                for (int i = 0; i < 4; i++)
                    for (int k = 0; k < 5; k++)
                    {
                        // Five straight pieces of 36 degrees make a hoop from one side of the box
                        // over to the other. It starts at y 1.5, the box's top, and k + 1 ends
                        // each piece where the next begins.
                        var (sin, cos) = MathF.SinCos(k * MathF.PI / 5);
                        var (sin2, cos2) = MathF.SinCos((k + 1) * MathF.PI / 5);
                        b.Tube(new(-1.6f + i * 1.05f, 1.5f + sin * 1.3f, cos * .75f), new(-1.6f + i * 1.05f, 1.5f + sin2 * 1.3f, cos2 * .75f), .04f, .04f, 3, pale, false);
                    }
            }), 9, 4, new(3.6f, 1.6f, 1.8f)),
            new(Make("cairn", 200, b =>
            {
                // The stones shrink upwards, from .62 to .17. There is room for one more at most:
                // with i = 7 the size would be .62 - .63, below zero.
                for (int i = 0; i < 6; i++) b.Blob(new(.06f * (i % 2), .16f + i * .27f, .05f * (i % 3)), new(.62f - .09f * i, .19f, .55f - .08f * i), Hex(0xC98355), Hex(0x94502F), .14f, i);
                b.Box(new(.9f, .8f, 0), new(.1f, 1.9f, .1f), wood, true);
                b.Blob(new(.9f, 1.7f, .1f), new(.17f, .24f, .12f), white, white * .8f, .1f, 3);
                foreach (int s in (ReadOnlySpan<int>)[-1, 1]) b.Tube(new(.9f + s * .12f, 1.85f, .1f), new(.9f + s * .5f, 2.12f, .12f), .05f, .01f, 4, pale);
            }), 5, 3, new(1.2f, 1.5f, 1.2f)),
            new(Make("tyre gate", 300, b =>
            {
                foreach (int s in (ReadOnlySpan<int>)[-1, 1]) b.Tube(new(s * 2.6f, -.3f, 0), new(s * 2.6f, 4.2f, 0), .13f, .11f, 5, wood);
                b.Tube(new(-3.1f, 4.0f, 0), new(3.1f, 4.0f, 0), .12f, .12f, 5, wood);
                b.Box(new(0, 3.35f, 0), new(2.4f, .6f, .08f), pale);
                // The bars are 5.0 long and end just inside the posts at x 2.6, at y .5, .92 and
                // 1.34.
                for (int i = 0; i < 3; i++) b.Box(new(0, .5f + i * .42f, 0), new(5.0f, .1f, .08f), pale * .9f);
                b.Tube(new(2.6f, 1.6f, .16f), new(2.6f, 1.6f, .3f), .5f, .5f, 12, iron * .8f, true, 0, pale * .6f);
            }), 9, 4, new(5.4f, 1.6f, .4f)),
        ]);

    /// <summary>
    /// Only the last character counts, and anything but 2, 3 or 4 gets the valley's set. An empty
    /// string throws. Callers share one array per set, so they must not write to it.
    /// </summary>
    public static WaysideThing[] Of(string region) => region[^1] switch { '2' => bay.Value, '3' => plains.Value, '4' => canyon.Value, _ => valley.Value };

    /// <summary>
    /// Draws into the caller's mesh, centred on x. The back is at z -.2, so whoever sits there
    /// looks along +z to the road.
    /// </summary>
    static void Bench(MeshBuilder b, float x)
    {
        b.Box(new(x, .46f, 0), new(1.6f, .07f, .42f), pale);
        b.Box(new(x, .82f, -.2f), new(1.6f, .26f, .06f), pale);
        foreach (int s in (ReadOnlySpan<int>)[-1, 1]) b.Box(new(x + s * .62f, .22f, 0), new(.1f, .46f, .4f), wood);
    }

    /// <summary>
    /// A method and not a field, so the plains and the canyon each build a mailbox of their own.
    /// </summary>
    static Prop Mailbox() => Make("mailbox", 140, b =>
    {
        b.Box(new(0, .5f, 0), new(.1f, 1.1f, .1f), wood, true);
        b.Box(new(0, 1.16f, .05f), new(.22f, .22f, .5f), Hex(0xB9C4C6));
        b.Tube(new(0, 1.27f, -.2f), new(0, 1.27f, .3f), .11f, .11f, 7, Hex(0xC9D2D2));
        b.Box(new(.13f, 1.36f, .1f), new(.03f, .24f, .12f), red);
    });

    static Prop Billboard(string text, uint ground, uint letters) => Make($"billboard {text}", 700, b =>
    {
        foreach (float x in (ReadOnlySpan<float>)[-3.2f, 0, 3.2f])
        {
            b.Tube(new(x, -.5f, 0), new(x, 6.2f, 0), .13f, .12f, 5, wood);
            // Struts run from the ground 2.2 behind up to the posts at y 4.2.
            b.Tube(new(x, -.5f, -2.2f), new(x, 4.2f, 0), .08f, .08f, 4, wood, false);
        }
        b.Box(new(0, 4.4f, .18f), new(8.6f, 3.4f, .12f), Hex(ground));
        b.Box(new(0, 2.6f, .2f), new(8.8f, .14f, .2f), white);
        b.Box(new(0, 6.15f, .2f), new(8.8f, .14f, .2f), white);
        // The letters stand at z .27, .03 before the panel's front at .24; on the same plane they
        // would flicker.
        Letters.Write(b, text, new(0, 4.4f, .27f), Vector3.UnitZ, 1.3f, Hex(letters), 0, 7.8f);
    });

    /// <summary>
    /// Draws at once, not when the prop is first shown, so whatever the lambdas read must already
    /// be set.
    /// </summary>
    static Prop Make(string name, float until, Action<MeshBuilder> near, Action<MeshBuilder>? far = null)
    {
        Mesh Build(Action<MeshBuilder> make)
        {
            var mesh = new MeshBuilder { Unevenness = .05f };
            make(mesh);
            return mesh.ToMesh();
        }
        // Meshes and distances pair up by position: the full drawing with 42, the plain one with
        // until, which therefore has to be larger than 42.
        return far == null ? new(name, [Build(near)], [until], Shadow: true) : new(name, [Build(near), Build(far)], [42, until], Shadow: true);
    }
}
