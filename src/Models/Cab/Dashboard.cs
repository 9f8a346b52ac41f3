namespace Roadmirth.Models;

/// The board from door to door with everything on it, drawn around Cabin.Eye. Front: how far ahead the wall is. Middle: the cab's, where drivers sit
/// farther to a side.
sealed partial class Dashboard(Forge f, CabinStyle style, float half, float middle, Func<float, float, float> front)
{
    /// Its edge towards the driver.
    internal const float Near = .9065f;
    const uint chrome = 0xE4E6EA, black = 0x262427;
    static readonly Vector3 dials = new(-.55f, 2.098f, .848f), dialsFace = Vector3.Normalize(new(0, .40f, -.92f));
    static readonly Vector3 screen = new(.015f, 2.109f, .815f), screenFace = Vector3.Normalize(new(-.42f, .34f, -.86f));
    /// So seams lean: seen from the side their stitches would come and go.
    static readonly Vector3 towardsHim = Vector3.Normalize(new(0, 1, -.8f));
    static readonly Vector2 screenSize = new(.25f, .156f);

    public void Build()
    {
        f.Part("Dashboard", null, new(0, 2, .95f), () =>
        {
            Board();
            foreach (var (x, y) in new[] { (middle - half + .09f, 2.015f), (middle + half - .075f, 2.015f) }) Vent(new(x, y, .944f));
            Valves();
            Switches();
            Glovebox();
            Radio();
            Console();
            Mug();
            f.At(Facing(screenFace, screen), Screen);
            f.At(Facing(dialsFace, dials), Panel);
            Brow();
        });
        f.Socket("screen", screen - screenFace * -.002f, screenFace, screenSize.X, screenSize.Y);
        f.At(Facing(dialsFace, dials), Needles);
        Wheel();
        Stalks();
        Lever();
    }

    /// Drawings on a surface: x to the viewer's right, y up, z away from the viewer.
    static Matrix4x4 Facing(Vector3 viewer, Vector3 at)
    {
        var right = Vector3.Normalize(Vector3.Cross(Vector3.UnitY, -viewer));
        var up = Vector3.Cross(-viewer, right);
        return new(right.X, right.Y, right.Z, 0, up.X, up.Y, up.Z, 0, -viewer.X, -viewer.Y, -viewer.Z, 0, at.X, at.Y, at.Z, 1);
    }

    /// A padded top that ends at the windscreen, a face under it, padding for the knees.
    void Board()
    {
        f.Fixed(Slot.Dark, style.Pad);
        int n = 14;
        var rings = new List<Vector3[]>();
        for (int i = 0; i <= n; i++)
        {
            float aside = (i * 2f / n - 1) * half, x = middle + aside, far = MathF.Max(.96f, front(aside, 2.13f) - .01f), crest = float.Lerp(.925f, far, .28f);
            rings.Add([new(x, 2.05f, far), new(x, 2.062f, .924f), new(x, 2.078f, .9085f), new(x, 2.095f, Near),
                new(x, 2.118f, .9175f), new(x, 2.140f, .935f), new(x, 2.155f, crest), new(x, 2.13f, far)]);
        }
        f.Loft(rings);
        f.Seam([.. rings.Select(ring => Vector3.Lerp(ring[5], ring[6], .12f))], towardsHim, style);
        Face();
        f.Fixed(Slot.Dark, style.PadDark);
        f.Extrude([new(1.05f, 1.87f), new(.95f, 1.87f), new(.955f, 1.835f), new(1.03f, 1.62f), new(1.05f, 1.60f)], middle - half, middle + half, .012f);
        // strips of one face, which mirrors the windscreen: edges in several tones flickered while the cab shook
        f.Fixed(Slot.Chrome, Palette.Darker(chrome, .6f));
        f.Patch(new(middle, 1.8715f, .950f), new(half - .01f, 0, 0), new(0, 0, .005f), Vector3.UnitY);
        f.Fixed(Slot.Chrome, chrome);
        f.Patch(new(.60f * half / 1.07f, 2.060f, .9285f), new(half * .43f, 0, 0), new(0, 0, .009f), Vector3.UnitY);
    }

    /// In many pieces, so that soft shade lies under whatever stands out. Wood has veins.
    void Face()
    {
        const int across = 22, rows = 9;
        const float top = 2.08f, high = .2205f, wave = .0032f;
        float[] veins = style.IsWooden ? [1, .90f, 1.05f, .84f, 1, 1.08f, .88f, 1.02f, .92f] : [1];
        for (int row = 0; row < rows; row++)
        {
            int at = row;
            f.Fixed(style.FaceSlot, Palette.Darker(style.Face, veins[row % veins.Length]));
            f.Net(across, 1, (i, j) => Place(i, at + j), _ => -Vector3.UnitZ);
        }

        Vector3 Place(int i, int edge)
        {
            float x = middle + (i * 2f / across - 1) * half, down = (float)edge / rows * high;
            if (style.IsWooden && edge is > 0 and < rows) down += wave * MathF.Sin(x * 7 + edge * 1.7f) + wave * MathF.Sin(x * 17 + edge * 2.9f);
            return new(x, top - down, .935f + down * .136f);
        }
    }

    void Glovebox()
    {
        f.At(Matrix4x4.CreateRotationX(.135f) * Matrix4x4.CreateTranslation(.775f * half / 1.07f, 1.962f, .948f), () =>
        {
            f.Fixed(Slot.Dark, Palette.Darker(style.Face, .4f)); // the gap around it
            f.Patch(new(0, 0, -.0035f), new(.1735f, 0, 0), new(0, .081f, 0), -Vector3.UnitZ);
            f.Fixed(style.FaceSlot, Palette.Darker(style.Face, 1.07f));
            f.Box(Vector3.Zero, new(.34f, .155f, .016f), .006f);
            f.Fixed(Slot.Chrome, chrome);
            f.Box(new(0, .052f, -.012f), new(.07f, .02f, .014f), .005f);
            f.Fixed(Slot.Load, style.Thread);
            f.Text(style.Badge, new(.055f, -.045f, -.008f), Vector3.UnitX, Vector3.UnitY, .026f, .18f, .0015f);
        });
        f.Fixed(Slot.Chrome, chrome); // a grab handle above it
        f.Tube([new(.42f, 2.11f, .93f), new(.43f, 2.125f, .88f), new(.49f, 2.13f, .862f), new(.83f, 2.13f, .862f), new(.89f, 2.125f, .88f),
            new(.90f, 2.11f, .93f)], .0095f, 8);
    }

    /// Seen from ahead, with its slot at some angle.
    void Screw(float x, float y, float z, float angle)
    {
        f.Fixed(Slot.Chrome, chrome);
        f.Lathe(new(x, y, z), -Vector3.UnitZ, 6, (.0062f, 0), (.0048f, .0022f), (0, .0026f));
        f.Fixed(Slot.Dark, black);
        f.Patch(new(x, y, z - .0030f), new Vector3(Hinge.Dir(angle), 0) * .0046f, new Vector3(Hinge.Dir(angle + 90), 0) * .0009f, -Vector3.UnitZ);
    }

    void Vent(Vector3 at)
    {
        f.Fixed(Slot.Chrome, chrome);
        f.Ring(at, Vector3.UnitZ, .046f, .007f, 22, 5);
        f.Fixed(Slot.Dark, black);
        f.Rod(at + new Vector3(0, 0, .004f), at + new Vector3(0, 0, .012f), .042f, 14);
        f.Fixed(Slot.Dark, style.PadDark);
        for (int i = -2; i <= 2; i++) f.Box(at + new Vector3(0, i * .015f, -.001f), new(MathF.Sqrt(.0016f - i * i * .000225f) * 1.95f, .004f, .012f));
    }

    /// Two square brake valves, yellow and red.
    void Valves()
    {
        foreach (var (x, colour) in new[] { (-.235f, 0xE8B02Eu), (-.175f, 0xC8352Au) })
        {
            f.Fixed(Slot.Dark, black);
            f.Rod(new(x, 1.90f, .96f), new(x, 1.904f, .925f), .008f, 8);
            f.Fixed(Slot.Dark, colour);
            f.At(Matrix4x4.CreateRotationZ(MathF.PI / 4) * Matrix4x4.CreateTranslation(x, 1.904f, .915f),
                () => f.Box(Vector3.Zero, new(.034f, .034f, .022f), .006f));
        }
    }

    void Switches()
    {
        f.Fixed(Slot.Chrome, chrome);
        for (int i = 0; i < 6; i++)
        {
            var at = new Vector3(-.026f + i * .052f, 1.905f, .955f);
            f.Cone(at, at - Vector3.UnitZ * .006f, .011f, .010f, 8);
            f.Cone(at, at + new Vector3(0, i % 3 == 1 ? .014f : -.014f, -.030f), .003f, .005f, 6);
        }
    }

    /// Between the seats.
    void Console()
    {
        f.Fixed(Slot.Dark, style.PadDark);
        f.Box(new(-.02f, 1.38f, .78f), new(.34f, .34f, .46f), .03f);
        f.Fixed(Slot.Load, style.Face);
        f.Box(new(-.02f, 1.553f, .76f), new(.27f, .012f, .36f), .004f);
    }

    /// A dark panel in a bright frame. The dials paint their own rims.
    void Panel()
    {
        f.Fixed(Slot.Dark, style.Panel);
        f.Box(new(0, -.004f, .036f), new(.60f, .205f, .066f), .006f);
        f.Fixed(Slot.Chrome, chrome);
        foreach (int s in new[] { -1, 1 })
        {
            f.Box(new(0, -.004f + s * .0975f, .0025f), new(.588f, .0026f, .004f));
            f.Box(new(s * .2927f, -.004f, .0025f), new(.0026f, .1976f, .004f));
        }
        foreach (var (x, y, angle) in new[] { (-.286f, .085f, 20f), (.286f, .085f, 75f), (-.286f, -.093f, 130f), (.286f, -.093f, 48f) }) Screw(x, y, .003f, angle);
        foreach (var dial in Dial.All)
        {
            var at = new Vector3(dial.X, dial.Y, .004f);
            f.Socket("dial " + dial.Name, at - Vector3.UnitZ * .004f, -Vector3.UnitZ, dial.Whole * 2, dial.Whole * 2);
        }
        f.Fixed(Slot.Chrome, chrome); // the gear's window
        foreach (int s in new[] { -1, 1 })
        {
            f.Box(new(0, -.062f + s * .0135f, .002f), new(.0375f, .0022f, .006f));
            f.Box(new(s * .0178f, -.062f, .002f), new(.0022f, .029f, .006f));
        }
        f.Socket("gear", new(0, -.062f, -.0008f), -Vector3.UnitZ, .033f, .025f);
        f.Fixed(Slot.Dark, black);
        foreach (var (x, y, _, _, _) in lamps) f.Lathe(new(x, y, .003f), -Vector3.UnitZ, 12, (.0085f, 0), (.0085f, .004f), (0, .004f));
    }

    static readonly Vector2[] arrow = [new(.0065f, 0), new(0, .0058f), new(0, .0022f), new(-.006f, .0022f), new(-.006f, -.0022f), new(0, -.0022f), new(0, -.0058f)];
    static readonly (float X, float Y, string Name, uint Colour, Vector2[] Shape)[] lamps =
    [
        (-.0105f, .082f, "left", 0x4FE36A, [.. arrow.Select(p => p with { X = -p.X })]), (.0105f, .082f, "right", 0x4FE36A, arrow),
        (0, .060f, "beam", 0x4A9BFF, [new(-.004f, -.005f), new(-.004f, .005f), new(.002f, .0045f), new(.005f, 0), new(.002f, -.0045f)]),
        (0, .036f, "brake", 0xFF4433, [.. Enumerable.Range(0, 10).Select(i => Hinge.Dir(i * 36) * .0052f)]),
    ];

    /// Needles turn clockwise as the driver sees them; telltales are hidden until they are lit.
    void Needles()
    {
        f.Look(Slot.Marker, 0xFFFFFF, .2f, .3f);
        foreach (var dial in Dial.All)
        {
            var at = new Vector3(dial.X, dial.Y, -.0025f);
            float l = dial.Radius * .84f, w = dial.IsLarge ? .0024f : .0017f;
            Vector3[] Bar(float y, float wide) =>
                [at + new Vector3(-wide, y, 0), at + new Vector3(0, y, -.0016f), at + new Vector3(wide, y, 0), at + new Vector3(0, y, .0004f)];
            f.Needle("needle " + dial.Name, at, -Vector3.UnitZ, dial.From * Deg, dial.To * Deg, () =>
            {
                f.Fixed(Slot.Marker, style.Needle);
                f.Loft([Bar(-l * .10f, w * 1.3f), Bar(0, w * 1.3f), Bar(l, w * .35f)]);
                f.Fixed(Slot.Dark, black);
                f.Lathe(at, -Vector3.UnitZ, 12, (dial.Radius * .13f, 0), (dial.Radius * .12f, .004f), (0, .005f));
            });
        }
        f.Look(Slot.Beacon, 0xFFFFFF, .2f, 1.6f);
        foreach (var (x, y, name, colour, shape) in lamps)
            f.Loose("telltale " + name, "body", new(x, y, 0), () =>
            {
                f.Fixed(Slot.Beacon, colour);
                f.Sheet((u, v) => new(x + u, y + v, -.0016f), new(x, y, 1), [shape], [], []);
            }, hidden: true);
    }

    /// An arch over the panel that grows out of the padding.
    void Brow()
    {
        f.Fixed(Slot.Dark, style.Pad);
        var rings = new List<Vector3[]>();
        for (int i = 0; i <= 20; i++)
        {
            float t = i / 10f - 1, x = dials.X + t * .335f, lift = MathF.Pow(MathF.Max(0, 1 - t * t * t * t), .8f);
            float y = 2.125f + .108f * lift, z = .925f - .115f * lift, far = MathF.Min(1.18f, front(x, 2.13f) - .02f), middle = MathF.Min(1.06f, far - .03f);
            rings.Add([new(x, y - .008f, z), new(x, y + .010f, z + .004f), new(x, y + .018f, z + .03f), new(x, y + .006f, middle), new(x, 2.10f, far),
                new(x, 2.06f, far - .02f), new(x, y - .022f, z + .05f)]);
        }
        f.Loft(rings);
        f.Seam([.. rings[1..^1].Select(ring => Vector3.Lerp(ring[1], ring[2], .55f))], towardsHim, style); // before its ridge, where he sees all of it
    }
}
