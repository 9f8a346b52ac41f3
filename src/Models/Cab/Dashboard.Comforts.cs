namespace Roadmirth.Models;

/// What makes evenings in there pleasant: the navigator, a radio, something hot to drink.
sealed partial class Dashboard
{
    /// A deep frame with round corners. Its bright lip covers those of the picture.
    void Screen()
    {
        const float round = .017f, thick = .0155f;
        f.Fixed(Slot.Dark, 0x3A3634);
        f.Loft([Frame(thick - .012f, .038f), Frame(thick, .022f), Frame(thick, -.002f), Frame(thick - .003f, -.0075f), Frame(thick - .007f, -.0092f)], false);
        Rim(Frame(thick - .007f, -.0092f), Frame(.0035f, -.0085f));
        f.Fixed(Slot.Chrome, chrome);
        Rim(Frame(.0035f, -.0085f), Frame(-.0010f, -.0030f));
        f.Fixed(Slot.Dark, black);
        f.Tube([new(0, -.05f, .03f), new(0, -.06f, .09f), new(0, -.03f, .16f)], .018f, 6);

        Vector3[] Frame(float beyond, float z)
        {
            var half = screenSize / 2 + new Vector2(beyond);
            return [.. Flat.Rect(-half.X, -half.Y, half.X, half.Y).Round(round + beyond * .6f, 3).Select(p => new Vector3(p, z))];
        }
        void Rim(Vector3[] outer, Vector3[] inner) => f.Net(outer.Length, 1, (i, j) => (j == 0 ? outer : inner)[i % outer.Length], _ => -Vector3.UnitZ);
    }

    /// Two knobs, five keys, and a lit scale between them.
    void Radio() => f.At(Matrix4x4.CreateRotationX(.135f) * Matrix4x4.CreateTranslation(.405f * MathF.Min(1, half / 1.07f), 1.984f, .944f), () =>
    {
        f.Fixed(Slot.Chrome, chrome);
        f.Box(Vector3.Zero, new(.166f, .092f, .014f), .005f);
        f.Fixed(Slot.Dark, black);
        f.Box(new(0, 0, -.0035f), new(.157f, .083f, .010f));
        f.Fixed(Slot.Load, 0xF2E6CC);
        for (int i = -2; i <= 2; i++) f.Box(new(i * .021f, -.026f, -.011f), new(.018f, .013f, .008f), .003f);
        f.Fixed(Slot.Chrome, chrome);
        foreach (int s in new[] { -1, 1 }) f.Lathe(new(s * .064f, -.024f, -.008f), -Vector3.UnitZ, 14, (.0115f, 0), (.0115f, .004f), (.0095f, .013f), (0, .0145f));
        f.Socket("radio", new(0, .0125f, -.0095f), -Vector3.UnitZ, DialFaces.Radio.Z, DialFaces.Radio.W);
    });

    /// In a ring on the dashboard, where no arm comes by. It steams.
    void Mug()
    {
        const int sides = 20;
        Vector3 foot = new(-.190f, 2.030f, .858f);
        f.Near = true;
        f.Fixed(Slot.Chrome, chrome);
        f.Ring(foot + new Vector3(0, .036f, 0), Vector3.UnitY, .0385f, .0030f, 18, 4);
        f.Rod(foot + new Vector3(0, .036f, .038f), foot + new Vector3(0, .036f, .070f), .006f, 6);
        f.Fixed(Slot.Load, 0xF4EAD6);
        f.Lathe(foot, Vector3.UnitY, sides, (0, 0), (.030f, 0), (.034f, .006f), (.0355f, .052f));
        f.Lathe(foot, Vector3.UnitY, sides, (.0355f, .070f), (.0360f, .083f), (.0325f, .083f), (.0310f, .066f));
        f.Fixed(Slot.Load, style.Accent);
        f.Lathe(foot, Vector3.UnitY, sides, (.0355f, .052f), (.0355f, .070f));
        f.Fixed(Slot.Load, 0x4A2A18);
        f.Lathe(foot, Vector3.UnitY, sides, (.0315f, .070f), (0, .070f));
        f.Fixed(Slot.Load, 0xF4EAD6);
        f.Tube([.. Enumerable.Range(0, 8).Select(i => Hinge.Dir(90 - i * 180 / 7f) * .024f).Select(bow => foot + new Vector3(.7f, 0, -.7f) * (.033f + bow.X) + new Vector3(0, .044f + bow.Y, 0))], .0048f, 6);
        f.Near = false;
        f.Socket("steam", foot + new Vector3(0, .083f, 0), -Vector3.UnitZ);
    }
}
