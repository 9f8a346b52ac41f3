namespace Roadmirth.Engine;

/// Noise that flows: the same place has always the same value, neighbours have similar ones.
public static class Perlin
{
    /// From 0 to 1, and .5 wherever both are whole numbers.
    public static float At(float x, float y)
    {
        int left = (int)MathF.Floor(x), low = (int)MathF.Floor(y);
        float u = x - left, v = y - low;
        float bottom = float.Lerp(Slope(left, low, u, v), Slope(left + 1, low, u - 1, v), Fade(u));
        float top = float.Lerp(Slope(left, low + 1, u, v - 1), Slope(left + 1, low + 1, u - 1, v - 1), Fade(u));
        return Math.Clamp(.5f + float.Lerp(bottom, top, Fade(v)) / MathF.Sqrt(2), 0, 1);
    }

    static float Fade(float t) => t * t * t * (t * (t * 6 - 15) + 10);

    /// Each corner of the grid slopes in a direction of its own.
    static float Slope(int x, int y, float u, float v)
    {
        uint hash = (uint)x * 0x9E3779B1 ^ (uint)y * 0x85EBCA77;
        hash = (hash ^ hash >> 15) * 0x2C1B3C6D;
        hash = (hash ^ hash >> 12) * 0x297A2D39;
        var (sine, cosine) = MathF.SinCos((hash ^ hash >> 15) * (MathF.Tau / uint.MaxValue));
        return u * cosine + v * sine;
    }
}
