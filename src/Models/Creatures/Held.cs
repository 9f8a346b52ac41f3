/*
 * Adds carried things to a rig and builds their shapes from boxes, rods, balls and plates. AddTo
 * hangs each thing by name at a hand or before the chest; Build then moves the builder's origin to
 * the same point and names the same thing as the bone, so names and points have to agree between
 * the two. Greeting reads pose channels with some of these names to learn whether somebody's hands
 * are taken. Hand and Lap are the one source of those points and grow with the Shape.
 */
namespace Roadmirth.Models.Creatures;

/// What people have in their hands while they are at something. At rest arms hang down, so that what is upright in a raised
/// hand points ahead here. Broad things belong to the chest, and both hands go where they are.
static class Held
{
    const uint Wood = 0xB98A5A, Steel = 0x9AA3AA, Paper = 0xF2EDE0, Ink = 0xDEDCD4, Red = 0xD8473A, Cream = 0xF4ECDC, Straw = 0xD9B25C, Green = 0x4E8C6A;

    /// Where water leaves the can, seen from the hand.
    public static readonly Vector3 Spout = new(0, -.10f, .36f);

    /// <summary>
    /// Side is 1 for handR and -1 for handL. At a height of 1.72 and Shoulders of 1 the right hand
    /// is at about (.200, .743, .024).
    /// </summary>
    static Vector3 Hand(Person.Shape shape, float side) => new Vector3(side * .116f * shape.Shoulders, .432f, .014f) * shape.Height;
    /// <summary>
    /// Only the height grows with the body; the .30 ahead is the same for everyone.
    /// </summary>
    static Vector3 Lap(Person.Shape shape) => new(0, .70f * shape.Height, .30f);

    public static void AddTo(BodyRig rig, Person.Shape shape)
    {
        // Every rig gets all the names, whatever the person carries. Build makes tray and guitar
        // only for those whose Carries asks for them.
        foreach (string thing in (ReadOnlySpan<string>)["phone", "cup", "flag", "hammer", "can", "broom", "ice", "balloon", "tray"]) rig.AddThing(thing, "handR", Hand(shape, 1));
        foreach (string thing in (ReadOnlySpan<string>)["clipboard", "bag", "leash"]) rig.AddThing(thing, "handL", Hand(shape, -1));
        foreach (string thing in (ReadOnlySpan<string>)["paper", "crate", "guitar"]) rig.AddThing(thing, "chest", Lap(shape));
    }

    /// In metres. What is small is left out from afar.
    public static void Build(BodyBuilder b, Person.Shape shape)
    {
        b.From(Hand(shape, 1));
        if (!b.Far)
        {
            Box(b, "phone", new(0, 0, .025f), new(.062f, .13f, .012f), 0x2B2B33);
            // The screen lies .001 before the phone's front, .032 against .025 + .012 / 2 = .031,
            // so that the two don't fight for the same depth. Sheets on clipboard and paper keep
            // .002 for the same reason.
            Plate(b, "phone", new(0, 0, .032f), new(.052f, .115f), 0xBFE4F2, light: .5f);
            Rod(b, "cup", new(0, 0, -.02f), new(0, 0, .075f), .036f, Cream, .042f);
            Rod(b, "hammer", new(0, 0, -.07f), new(0, 0, .22f), .013f, Wood);
            Box(b, "hammer", new(0, 0, .22f), new(.035f, .13f, .04f), Steel);
            Rod(b, "ice", new(0, 0, -.05f), new(0, 0, .07f), .008f, 0xD9A25C, .034f);
            Ball(b, "ice", new(-.006f, 0, .09f), .042f, 0xF7B6C2);
            Ball(b, "ice", new(.008f, .004f, .145f), .036f, 0xFFF0CE);
        }
        // Returns with the origin still at the right hand, while a full run ends at the lap:
        // whoever builds on afterwards has to call From himself.
        if (b.Level > 1) return;
        if (shape.Carries == "tray") Tray(b);
        // The guitar hangs from the chest, so the origin goes to the lap for it and back again for
        // the flag.
        if (shape.Carries == "tune") { b.From(Lap(shape)); Guitar(b); b.From(Hand(shape, 1)); }
        Rod(b, "flag", new(0, 0, -.12f), new(0, 0, .62f), .012f, Wood);
        Box(b, "flag", new(0, -.21f, .46f), new(.012f, .40f, .30f), 0xF07A28);
        Rod(b, "balloon", new(0, 0, -.02f), new(0, 0, .78f), .004f, Cream);
        // The lowest ring is at .98 - .96 * .17 * 1.22, about .781, just where the string ends at
        // .78. Change radius, tall or place, and the string has to follow.
        Ball(b, "balloon", new(0, 0, .98f), .17f, 0xFFFFFF, Person.Extra, tall: 1.22f);
        b.From(Hand(shape, 1), shape.Height / 1.72f); // it reaches the ground from a tall one's hand, too
        Rod(b, "broom", new(0, .42f, -.16f), new(0, -.73f, .28f), .014f, Wood);
        Box(b, "broom", new(0, -.74f, .285f), new(.30f, .035f, .05f), Wood);
        Box(b, "broom", new(0, -.805f, .305f), new(.28f, .11f, .04f), Straw);
        // Takes the broom's scale off again, so that the can has the same size in everybody's
        // hand.
        b.From(Hand(shape, 1));
        Box(b, "can", new(0, -.22f, .02f), new(.15f, .20f, .22f), Green);
        // The two stays lean together, from -.07 to -.042 and from .10 to .06, and so meet the
        // grip, which runs from -.05 to .07.
        foreach (float end in (ReadOnlySpan<float>)[-.07f, .10f]) Rod(b, "can", new(0, -.13f, end), new(0, .01f, end * .6f), .012f, Green);
        Rod(b, "can", new(0, 0, -.05f), new(0, 0, .07f), .014f, Green);
        // Ends at .34; Spout lies .02 beyond at the same height, so move them together.
        Rod(b, "can", new(0, -.24f, .12f), new(0, -.10f, .34f), .016f, Green, .03f);
        b.From(Hand(shape, -1));
        Box(b, "clipboard", new(.06f, -.05f, .035f), new(.22f, .31f, .012f), Wood);
        Plate(b, "clipboard", new(.06f, -.06f, .043f), new(.19f, .26f), Paper);
        Box(b, "bag", new(0, -.30f, 0), new(.13f, .30f, .30f), 0xFFFFFF, Person.Bag);
        if (!b.Far)
        {
            foreach (float end in (ReadOnlySpan<float>)[-.08f, .08f]) Rod(b, "bag", new(0, -.16f, end), new(0, .01f, end * .3f), .008f, Cream);
            // The far end is given in whole-body coordinates. Taking the hand away turns it into
            // the hand's, and keeps that end in one place however tall the person is.
            Rod(b, "leash", default, new Vector3(-.42f, .48f, .40f) - Hand(shape, -1), .007f, Red); // to the collar of a dog that sits there
        }
        b.From(Lap(shape));
        // For a height of 1.72 and Shoulders of 1, apart is about .200 and page .285: each sheet
        // then reaches from .01 to .285, which leaves a fold of .02 in the middle and puts the
        // hands on the sheets.
        float apart = Hand(shape, 1).X, page = apart + .085f; // as broad as his hands are apart
        foreach (int side in (ReadOnlySpan<int>)[-1, 1])
        {
            Box(b, "paper", new(side * (page / 2 + .005f), .04f, .02f), new(page - .01f, .38f, .006f), Paper);
            Plate(b, "paper", new(side * (page / 2 + .005f), .06f, .025f), new(page - .07f, .26f), Ink);
        }
        Box(b, "crate", new(0, -.12f, .04f), new(2 * apart, .26f, .32f), Wood);
        // The filling stands out of the crate, to .035 against its rim at .01, and keeps .03 away
        // from each side.
        Box(b, "crate", new(0, .015f, .04f), new(2 * apart - .06f, .04f, .26f), Red);
    }

    /// Lies on a hand that is raised to the shoulder.
    static void Tray(BodyBuilder b)
    {
        // In this hand the load goes towards -Y: bottle and glasses start at the tray's -.09 and
        // rise from there to -.30 and -.17.
        b.Loft("tray", Vector3.UnitZ, 10, .01f, (_, _) => new(0xC9CDD0), new Ring(-.075f, 0, .19f, .19f, .19f), new Ring(-.09f, 0, .20f, .20f, .20f));
        Rod(b, "tray", new(-.08f, -.09f, .05f), new(-.08f, -.30f, .05f), .032f, Green, .014f);
        foreach (var (x, z) in (ReadOnlySpan<(float, float)>)[(.07f, .08f), (.06f, -.07f)]) Rod(b, "tray", new(x, -.09f, z), new(x, -.17f, z), .024f, Cream, .036f);
    }

    /// Before the belly, its neck to the left hand.
    static void Guitar(BodyBuilder b)
    {
        const float near = -.085f;
        // The rings run slantwise across the body, from .225 to -.070 sideways; .120 between .170
        // and .135 makes the waist. Only faces that look ahead get the light wood.
        b.Loft("guitar", Vector3.UnitZ, 12, .01f, (_, n) => new(n.Z > .6f ? 0xE0A458u : 0x8A4E2Cu), new Ring(-.225f, near, .09f, .045f, .045f, .225f), new Ring(-.19f, near, .165f, .045f, .045f, .175f), new Ring(-.135f, near, .170f, .045f, .045f, .105f),
            new Ring(-.085f, near, .120f, .045f, .045f, .040f), new Ring(-.035f, near, .135f, .045f, .045f, -.025f), new Ring(0, near, .080f, .045f, .045f, -.070f));
        Rod(b, "guitar", new(-.02f, -.045f, near + .045f), new(-.46f, .255f, near + .03f), .024f, 0x4A3024);
        Rod(b, "guitar", new(-.45f, .25f, near + .03f), new(-.56f, .325f, near + .02f), .036f, 0x8A4E2C);
        Rod(b, "guitar", new(.06f, -.10f, near + .035f), new(.06f, -.10f, near + .048f), .050f, 0x3A2620);
    }

    /// Tall: along the way that is up in a raised hand.
    static void Ball(BodyBuilder b, string bone, Vector3 at, float radius, uint colour, int slot = 0, float tall = 1) =>
        b.Loft(bone, Vector3.UnitY, b.Far ? 6 : 8, .01f, (_, _) => new(colour, slot, Weave.Bare), [.. ((ReadOnlySpan<float>)[-.96f, -.7f, -.2f, .35f, .78f, .97f]).ToArray().Select(z =>
            new Ring(at.Y, at.Z + z * radius * tall, MathF.Sqrt(1 - z * z) * radius, MathF.Sqrt(1 - z * z) * radius, MathF.Sqrt(1 - z * z) * radius, at.X))]);

    /// A plate that is seen from ahead.
    static void Plate(BodyBuilder b, string bone, Vector3 at, Vector2 size, uint colour, float light = 0)
    {
        // Face is given a point on the inner side. One unit behind the plate makes it look ahead,
        // and it has no back.
        Vector3 x = new(size.X / 2, 0, 0), y = new(0, size.Y / 2, 0), behind = at - Vector3.UnitZ;
        b.Face(at - x - y, at + x - y, at + x + y, bone, behind, new(colour, 0, light));
        b.Face(at - x - y, at + x + y, at - x + y, bone, behind, new(colour, 0, light));
    }

    static void Box(BodyBuilder b, string bone, Vector3 at, Vector3 size, uint colour, int slot = 0)
    {
        // Three axes, two sides and two triangles make twelve faces. The corners come in the same
        // order on opposite sides, so it is the box's middle, passed as the inner point, that
        // tells out from in.
        foreach (var (out_, along, up) in (ReadOnlySpan<(Vector3, Vector3, Vector3)>)[(Vector3.UnitX, Vector3.UnitY, Vector3.UnitZ), (Vector3.UnitY, Vector3.UnitZ, Vector3.UnitX), (Vector3.UnitZ, Vector3.UnitX, Vector3.UnitY)])
            foreach (int side in (ReadOnlySpan<int>)[-1, 1])
            {
                Vector3 middle = at + out_ * size * side / 2, a = along * size / 2, c = up * size / 2;
                b.Face(middle - a - c, middle + a - c, middle + a + c, bone, at, new(colour, slot));
                b.Face(middle - a - c, middle + a + c, middle - a + c, bone, at, new(colour, slot));
            }
    }

    /// With four sides; it may widen towards its end, which is closed.
    static void Rod(BodyBuilder b, string bone, Vector3 from, Vector3 to, float thick, uint colour, float end = 0)
    {
        // From and to must differ: a way of no length can't be normalized, and the corners would
        // be NaN.
        var way = Vector3.Normalize(to - from);
        // A cross product with a nearly parallel axis is too short to give a steady direction, so
        // steep rods are measured against X instead of Y.
        Vector3 x = Vector3.Normalize(Vector3.Cross(way, Math.Abs(way.Y) > .9f ? Vector3.UnitX : Vector3.UnitY)), y = Vector3.Cross(way, x), middle = (from + to) / 2;
        // An end of 0 means as thick as the start, not a point; for a tip pass something small.
        float wide = end > 0 ? end : thick;
        Span<Vector3> round = [x, y, -x, -y];
        for (int i = 0; i < 4; i++)
        {
            Vector3 a = round[i], c = round[(i + 1) % 4];
            b.Face(from + a * thick, from + c * thick, to + c * wide, bone, middle, new(colour));
            b.Face(from + a * thick, to + c * wide, to + a * wide, bone, middle, new(colour));
            // The lid is a square made of two triangles from the corner x. At 0 and 3 one of the
            // other corners is x itself, and the triangle would have no area. The start of the rod
            // stays open.
            if (i is 1 or 2) b.Face(to + x * wide, to + a * wide, to + c * wide, bone, middle, new(colour));
        }
    }
}
