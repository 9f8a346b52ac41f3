namespace Roadmirth.Models;

/// Aerials and sprung rods. They stand straight on the model; whoever lets one bend finds it by its name, and its foot, length
/// and thickness by the socket of the same name.
public static class Aerials
{
    public const string Prefix = "aerial";
    const uint rod = 0x1E1F22;

    /// A thin rod on a short spring.
    public static void Aerial(this Forge f, string name, Vector3 foot, Vector3 up, float length, float thick = .009f)
    {
        name = $"{Prefix} {name}";
        up = Vector3.Normalize(up);
        f.With(Slot.Chrome);
        f.Lathe(foot - up * .05f, up, 8, (0, 0), (thick * 2.4f, 0), (thick * 2.4f, .035f), (thick * 1.5f, .05f));
        f.Socket(name, foot, up, length, thick);
        f.Hanging(name, foot, () =>
        {
            f.Fixed(Slot.Trim, rod);
            f.Lathe(foot, up, 5, (thick, 0), (thick * .55f, length), (0, length));
        });
    }

    /// The same rod to be bent; lay it in rings points.
    public static LiveTubes Bending(in Socket aerial, int rings) => new(1, new LiveTubes.Tube(rings, 5, aerial.Span.Y, aerial.Span.Y * .55f, rod, IsClosed: true));

    /// Beside the bumper, with a ball that the driver sees from his seat: so he knows where his corners are.
    public static void CornerRod(this Forge f, Vector3 foot, float length) => f.Hanging("corner rod", foot, () =>
    {
        f.With(Slot.Chrome);
        f.Lathe(foot, Vector3.UnitY, 8, (0, 0), (.018f, 0), (.018f, .07f), (.011f, .08f));
        f.Fixed(Slot.Trim, rod);
        f.Lathe(foot, Vector3.UnitY, 6, (.009f, .07f), (.007f, length));
        f.Fixed(Slot.Trim, 0xE8A92C);
        f.Lathe(foot + new Vector3(0, length - .01f, 0), Vector3.UnitY, 10, (0, 0), (.026f, .014f), (.036f, .036f), (.026f, .058f), (0, .072f));
    });
}
