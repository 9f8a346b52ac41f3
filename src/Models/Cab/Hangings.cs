namespace Roadmirth.Models;

/// What hangs in a cab and swings: the radio's curly cord, a charm by the left pillar, the tassels of a short curtain. Each is a
/// joint of its name, still until somebody moves it, and hangs where no traffic light is behind it.
public static class Hangings
{
    public const string Cord = "cord", Charm = "charm", Tassels = "tassels";
    /// Warm, or before the sky it would be a scribble.
    public const uint CordColour = 0x6C4A3A;
    const uint black = 0x262427;
    /// Of the cord, from the radio to its microphone.
    public const float CordLength = .40f;

    /// Two-way radio. At: the middle of its upper side.
    internal static void Radio(this Forge f, Vector3 at) => f.At(at, () =>
    {
        f.Fixed(Slot.Dark, 0x6A5444); // a black one would be a hole in the ceiling
        f.Box(new(-.03f, -.033f, .02f), new(.21f, .062f, .15f), .01f);
        f.Fixed(Slot.Dark, black);
        f.Box(new(.135f, -.045f, -.03f), new(.05f, .085f, .032f), .01f);
        f.Fixed(Slot.Chrome, 0xB9BCC2);
        f.Box(new(-.03f, -.033f, -.057f), new(.19f, .046f, .006f), .003f);
        f.Fixed(Slot.Chrome, 0xE4E6EA);
        foreach (float x in new[] { -.105f, .045f }) f.Rod(new(x, -.033f, -.060f), new(x, -.033f, -.077f), .011f, 10);
        f.Fixed(Slot.Dark, black);
        f.Patch(new(-.030f, -.033f, -.0605f), new(.042f, 0, 0), new(0, .015f, 0), -Vector3.UnitZ);
        f.Fixed(Slot.Marker, 0xFF9A3C);
        f.Text("19", new(-.030f, -.033f, -.0612f), Vector3.UnitX, Vector3.UnitY, .019f, .17f, .0004f);
        Vector3 from = new(.052f, -.064f, -.04f), to = new(.135f, -.088f, -.03f);
        f.Socket(Cord + " from", from, -Vector3.UnitY);
        f.Socket(Cord + " to", to, -Vector3.UnitY);
        f.Loose(Cord, "body", Vector3.Zero, () =>
        {
            Vector3[] loop = [.. Enumerable.Range(0, 13).Select(i => i / 12f).Select(t => Vector3.Lerp(from, to, t) - new Vector3(0, CordLength * 1.86f * t * (1 - t), 0))];
            f.Fixed(Slot.Dark, CordColour);
            f.Tube(new Coil(loop.Length, .4f, 11.6f, 30, 5, .0075f).Wind(loop, Vector3.UnitX).ToArray(), .0027f, 3, false);
        });
    });

    /// On a string, turned to the driver.
    internal static void Hang(this Forge f, CabinStyle style, Vector3 at) => f.Loose(Charm, "body", at, () => f.At(at, () =>
    {
        const float cord = .11f;
        f.Fixed(Slot.Trim, 0x4A4038);
        f.Rod(Vector3.Zero, new(0, -cord, 0), .0014f, 4);
        f.At(new Vector3(0, -cord, 0), () => style.Charm?.Invoke(f));
    }));

    internal static void Cone(Forge f)
    {
        for (int i = 0; i < 6; i++)
        {
            f.Fixed(Slot.Trim, i % 2 == 0 ? 0x8A5C38u : 0x74492Bu);
            float wide = .012f + .012f * MathF.Sin((i + 1) / 7f * MathF.PI);
            f.Lathe(new(0, -.010f - i * .0095f, 0), Vector3.UnitY, 9, (wide * .55f, -.006f), (wide, -.002f), (wide * .6f, .006f));
        }
        f.Fixed(Slot.Trim, 0x4F7A48);
        f.Lathe(Vector3.Zero, -Vector3.UnitY, 7, (.003f, -.004f), (.011f, .002f), (.004f, .008f));
    }

    internal static void Feather(Forge f)
    {
        f.Fixed(Slot.Chrome, 0xD8B45C);
        f.Lathe(new(0, -.002f, 0), -Vector3.UnitY, 8, (0, 0), (.007f, .003f), (.007f, .010f), (0, .013f));
        foreach (var (colour, from, to, wide) in new[] { (0x2F7F8Eu, -.012f, -.058f, .013f), (0xF0EBDCu, -.058f, -.082f, .011f), (0x2A3440u, -.082f, -.100f, .006f) })
        {
            f.Fixed(Slot.Trim, colour);
            foreach (int side in new[] { -1, 1 }) f.Patch(new(0, (from + to) / 2, side * .0006f), new(wide, 0, 0), new(0, (from - to) / 2, 0), new(0, 0, side));
        }
    }

    internal static void Horseshoe(Forge f)
    {
        f.Fixed(Slot.Chrome, 0xC9A24C);
        f.Tube([.. Enumerable.Range(0, 13).Select(i => (i * 22.5f - 45) * Deg).Select(a => new Vector3(MathF.Cos(a) * .026f, -.030f + MathF.Sin(a) * .029f, 0))], .0048f, 6);
    }

    internal static void Fish(Forge f)
    {
        f.Fixed(Slot.Load, 0xE8823A);
        f.Lathe(new(0, -.002f, 0), -Vector3.UnitY, 8, (0, 0), (.009f, .010f), (.014f, .026f), (.010f, .044f), (.003f, .056f), (0, .058f));
        f.Fixed(Slot.Load, 0xF4F0E6);
        f.Extrude([new(0, -.052f), new(.013f, -.074f), new(0, -.068f), new(-.013f, -.074f)], -.0015f, .0015f);
        f.Fixed(Slot.Load, 0x1E1C1A);
        foreach (int s in new[] { -1, 1 }) f.Lathe(new(s * .0075f, -.014f, -.006f), new(s, 0, -.8f), 6, (.0024f, 0), (0, .002f));
    }

    internal static void Lantern(Forge f)
    {
        f.Fixed(Slot.Load, 0xC8402F);
        f.Lathe(new(0, -.006f, 0), -Vector3.UnitY, 10, (.009f, 0), (.021f, .010f), (.024f, .019f), (.021f, .028f), (.009f, .038f));
        f.Fixed(Slot.Load, 0xE3B23C);
        foreach (float y in new[] { -.001f, -.042f }) f.Rod(new(0, y, 0), new(0, y - .006f, 0), .0095f, 8);
        for (int i = 0; i < 5; i++) f.Rod(new((i - 2) * .003f, -.048f, 0), new((i - 2) * .0036f, -.076f, 0), .0011f, 3);
    }

    /// Pleats over the top of the windscreen, and a tassel below each. Place: across the cab, from −1 to 1, at a height.
    internal static void Curtain(this Forge f, uint cloth, uint tassel, float top, Func<float, float, Vector3> place)
    {
        const int tassels = 19, pleats = 76;
        const float high = .034f;
        f.Fixed(Slot.Trim, cloth);
        f.Thin = true;
        f.Net(pleats, 2, (i, j) => place(i * 2f / pleats - 1, top - j * high / 2) - new Vector3(0, 0, .005f * (i % 4 is 1 or 2 ? 1 : -1) * (j + 1) / 2), _ => -Vector3.UnitZ);
        f.Thin = false;
        f.Loose(Tassels, "body", Vector3.Zero, () =>
        {
            f.Fixed(Slot.Trim, tassel);
            for (int i = 0; i < tassels; i++)
                f.Lathe(place((i + .5f) * 2 / tassels - 1, top - high), -Vector3.UnitY, 6, (.0012f, -.003f), (.0045f, .003f), (.0020f, .007f), (.0058f, .011f), (.0066f, .027f), (0, .028f));
        });
    }
}
