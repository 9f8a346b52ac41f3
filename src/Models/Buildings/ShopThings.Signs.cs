/*
 * Builds four wall decorations: a name plate, a string of bulbs, a group of road signs and a group
 * of framed pictures. Each builder receives a Forge and is reached by its name through All. The
 * signs and pictures lie in the XY plane and grow towards +z, with the front of each later layer a
 * little further out so that it is seen over the one behind. Fixed and With choose the material
 * for whatever is built next, so their place between the shapes matters.
 */
namespace Roadmirth.Models;

/// What shines on the walls and hangs there.
public static partial class ShopThings
{
    /// Turns an outline that is drawn from the side towards the reader.
    static readonly Matrix4x4 aside = Matrix4x4.CreateRotationY(-MathF.PI / 2);

    /// Over the door, where every tour begins and ends.
    static void NameSign(Forge f)
    {
        // Half sizes: the plate is 6.1 wide and 1.04 high. Its corners are rounded by .96 of the
        // half height, which makes the ends almost half circles.
        const float wide = 3.05f, high = .52f;
        f.Keep = true;
        f.Look(Slot.Work, 0xA8551C, .1f, 1);
        f.Fixed(Slot.Load, 0xC8492F);
        f.At(aside, () => f.Extrude(Flat.Rect(-wide, -high, wide, high).Round(high * .96f, 6), .02f, .14f));
        f.Fixed(Slot.Load, 0x1D3438);
        // Inset by .1 all round, so the first plate shows as a border. It starts at .13, inside
        // the first plate's .14, which leaves no gap between them, and ends at .17, where the
        // letters begin.
        f.At(aside, () => f.Extrude(Flat.Rect(-wide + .1f, -high + .1f, wide - .1f, high - .1f).Round(high * .8f, 6), .13f, .17f));
        f.With(Slot.Work);
        f.Text("ROADMIRTH", new(0, 0, .17f), 0, .64f, .18f, .03f);
    }

    /// Warm bulbs on a sagging cable.
    static void Bulbs(Forge f)
    {
        const float half = 2.125f, sag = .42f;
        const int count = 8;
        // A parabola that is 0 at both ends and −sag in the middle, so the origin lies level with
        // the cable's ends. For share 1/16, x is −1.86 and y is −.098.
        Vector3 At(float share) => new((share * 2 - 1) * half, -4 * sag * share * (1 - share), 0);
        f.Keep = true;
        f.Fixed(Slot.Load, dark);
        f.Tube([.. Enumerable.Range(0, count + 1).Select(i => At(i / (float)count))], .014f, 4, caps: false);
        f.With(Slot.Work);
        f.Look(Slot.Work, 0xFFD08A, .1f, 1);
        // The cable has a corner at every i / 8 and the bulbs use i + .5, so each hangs below the
        // middle of a straight piece. The .17 downwards leaves room for a bulb .16 high.
        for (int i = 0; i < count; i++) f.Lathe(At((i + .5f) / count) - new Vector3(0, .17f, 0), Vector3.UnitY, 8, (0, 0), (.062f, .045f), (.06f, .085f), (.022f, .16f));
    }

    /// Old road signs, each from another tour.
    static void OldSigns(Forge f)
    {
        f.Keep = true;
        // Eight corners turned by 22.5°, half of their 45° spacing, give a flat side at the top;
        // four corners without a turn stand on a point, and twenty pass for a circle.
        Plate(-1.3f, 1.0f, 8, red, "STOP", .62f, 22.5f);
        Plate(.15f, 1.25f, 4, yellow, "40", .68f, 0);
        Plate(1.45f, .85f, 20, cream, "66", .52f, 0);
        Plate(-.75f, -.45f, 20, 0x3F8785, "7", .5f, 0);
        Board(.85f, -.25f, 1.7f, .52f, 0x3C7A4E, "> 120", 2);
        Board(.55f, -1.05f, 1.3f, .42f, 0x2F5F86, "RM-88", -3);

        // Two polygons on one centre: the outer one is the rim, the inner one, at .88 of the
        // radius and .015 further out, is the face. A cream plate gets a red rim, since a cream
        // one would not show. Turn affects the outline only, and the words stay level.
        void Plate(float x, float y, int sides, uint colour, string words, float radius, float turn) => f.At(new Vector3(x, y, 0), () =>
        {
            foreach (var (r, lift, ink) in new[] { (radius, .05f, colour == cream ? red : cream), (radius * .88f, .065f, colour) })
            {
                f.Fixed(Slot.Load, ink);
                var outline = Enumerable.Range(0, sides).Select(i => (i * 360f / sides + turn) * Deg).Select(angle => new Vector2(MathF.Cos(angle), MathF.Sin(angle)) * r);
                f.At(aside, () => f.Extrude([.. outline], .02f, lift));
            }
            f.Fixed(Slot.Load, colour is cream or yellow ? dark : cream);
            // Longer words get smaller letters to stay within the face: "STOP" is .62 × .42 = .26
            // high, "40" is .68 × .7 = .48.
            f.Text(words, new(0, 0, .065f), 0, radius * (words.Length > 2 ? .42f : .7f), .18f, .012f);
        });

        // The tilt comes before the move, so a board turns about its own middle; the other way
        // round it would swing about the origin of the whole group.
        void Board(float x, float y, float wide, float high, uint colour, string words, float tilt) => f.At(Matrix4x4.CreateRotationZ(tilt * Deg) * Matrix4x4.CreateTranslation(x, y, 0), () =>
        {
            f.Fixed(Slot.Load, cream);
            f.Box(new(0, 0, .035f), new(wide, high, .03f));
            f.Fixed(Slot.Load, colour);
            f.Box(new(0, 0, .05f), new(wide - .07f, high - .07f, .03f));
            f.Fixed(Slot.Load, cream);
            f.Text(words, new(0, 0, .065f), 0, high * .52f, .17f, .012f);
        });
    }

    /// Framed: the map of the first tour between what friends have sent.
    static void Pictures(Forge f)
    {
        f.Keep = true;
        Frame(0, 0, 1.5f, .96f, 0xE9D6A6);
        f.Fixed(Slot.Load, 0x6FA08C);
        Lay(-.42f, .14f, .42f, .4f, .085f);
        Lay(.5f, -.2f, .3f, .3f, .085f);
        f.Fixed(Slot.Load, 0x5B93A8);
        Lay(.3f, .26f, .5f, .22f, .085f);
        f.Fixed(Slot.Load, red);
        // Lies at .09, just over the patches at .085. Its last point is also the middle of the
        // round marker below, so move both together.
        f.Tube([new(-.58f, -.3f, .09f), new(-.3f, -.12f, .09f), new(-.12f, .1f, .09f), new(.16f, .02f, .09f), new(.34f, .2f, .09f), new(.56f, .24f, .09f)], .016f, 4);
        f.Lathe(new(.56f, .24f, .08f), Vector3.UnitZ, 8, (0, 0), (.05f, 0), (.05f, .03f), (0, .03f));
        foreach (var (x, y, wide, high, sky, land) in new[]
        {
            (-1.18f, .2f, .56f, .44f, 0xF0A860u, 0x7A4A3Au), (-1.14f, -.3f, .44f, .4f, 0x8FC1D0u, 0x5E8A4Eu), (1.14f, .22f, .5f, .46f, 0x9CC7D4u, 0xC98A4Eu), (1.2f, -.3f, .6f, .4f, 0xF4D9A0u, 0x3F7F86u),
        })
        {
            Frame(x, y, wide, high, sky);
            f.Fixed(Slot.Load, land);
            Lay(x, y - high * .22f, wide - .12f, high * .34f, .085f);
        }

        void Frame(float x, float y, float wide, float high, uint colour)
        {
            f.Fixed(Slot.Load, 0x5B3A26);
            f.Box(new(x, y, .04f), new(wide, high, .05f));
            f.Fixed(Slot.Load, colour);
            Lay(x, y, wide - .12f, high - .12f, .075f);
        }

        // Here x and y are the middle, and wide and high are whole sizes, which is why Patch gets
        // half of each.
        void Lay(float x, float y, float wide, float high, float z) => f.Patch(new(x, y, z), new(wide / 2, 0, 0), new(0, high / 2, 0), Vector3.UnitZ);
    }
}
