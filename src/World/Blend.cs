namespace Roadmirth.World;

/// Colours as the palette writes them, and soft steps between two values.
static class Blend
{
    public static Vector3 Hex(uint rgb) => Palette.Rgb(rgb);

    /// `#E8A13C`, as content writes it.
    public static Vector3 Hex(string text) => Hex(Convert.ToUInt32(text[1..], 16));

    public static Vector3 Mix(Vector3 a, Vector3 b, double share) => Vector3.Lerp(a, b, (float)Math.Clamp(share, 0, 1));

    /// As bright as the eye finds it.
    public static float Grey(Vector3 colour) => Vector3.Dot(colour, new(.3f, .59f, .11f));

    /// 0 at the first value, 1 at the second, soft at both.
    public static float Smooth(double from, double to, double value)
    {
        double t = Math.Clamp((value - from) / (to - from), 0, 1);
        return (float)(t * t * (3 - 2 * t));
    }
}
