namespace Roadmirth.Game.Companions;

/// The small shapes around pets, drawn by rule: each is made when it is first seen, and takes any colour.
public static class CompanionArt
{
    public static readonly Stencil
        Paw = new(128, PawAlpha), Heart = new(96, HeartAlpha), Rays = new(256, RaysAlpha), Glow = new(128, GlowAlpha), Sparkle = new(64, SparkleAlpha);

    static float Share(float value) => Math.Clamp(value, 0, 1);
    static float Square(float value) => value * value;

    /// A pad and four toes.
    public static float PawAlpha(float x, float y, int n)
    {
        float u = x / (n / 128f), v = y / (n / 128f), most = Share(12 * (1 - (Square(u - 64) / 900 + Square(v - 44) / 625)));
        foreach (var (toeX, toeY) in (ReadOnlySpan<(float, float)>)[(30, 78), (52, 100), (76, 100), (98, 78)])
            most = Math.Max(most, Share(10 * (1 - (Square(u - toeX) / 169 + Square(v - toeY) / 256))));
        return most;
    }

    /// Two lobes and a point.
    public static float HeartAlpha(float x, float y, int n)
    {
        float across = (x / n - .5f) * 2.2f, up = (y / n - .5f) * 2.2f, wide = up <= .38f ? (up + .95f) / 1.33f : -1;
        float point = up < -.95f ? -1 : (wide - Math.Abs(across)) * .6f, lobe = .52f - new Vector2(Math.Abs(across) - .48f, up - .38f).Length();
        return Share(Math.Max(lobe, point) / (2.2f / n * 1.5f) + .5f);
    }

    /// Fourteen, fading towards the rim.
    public static float RaysAlpha(float x, float y, int n)
    {
        float c = n / 2f, r = new Vector2(x - c, y - c).Length() / c, spokes = .5f + .5f * MathF.Cos(14 * MathF.Atan2(y - c, x - c));
        return Share(6 * r) * Square(Share(1 - r)) * spokes * spokes * spokes;
    }

    public static float GlowAlpha(float x, float y, int n) => Square(1 - Share(new Vector2(x - n / 2f, y - n / 2f).Length() / (n / 2f)));

    /// Four points and a round core.
    public static float SparkleAlpha(float x, float y, int n)
    {
        float u = 2 * Math.Abs(x / n - .5f), v = 2 * Math.Abs(y / n - .5f);
        return Share(Math.Max(4 * (1 - (MathF.Sqrt(u) + MathF.Sqrt(v))), 1 - 3 * new Vector2(u, v).Length()));
    }
}

/// One of them, as large as its place.
public sealed class Art(Stencil shape, Color ink) : Drawn
{
    public Color Ink { get; set => Change(ref field, value, Spoils.Picture); } = ink;

    protected override void Draw(Pen pen)
    {
        float size = Math.Min(Place.Width, Place.Height);
        pen.Stencil(shape, new((Place.Width - size) / 2, (Place.Height - size) / 2, size, size), Ink);
    }
}
