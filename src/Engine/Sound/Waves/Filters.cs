using System.Runtime.CompilerServices;

namespace Roadmirth.Engine;

/// Lets through what is lower.
public struct LowPass
{
    float now, share;

    public LowPass(float hertz) : this() => Set(hertz);
    public void Set(float hertz) => share = 1 - MathF.Exp(-MathF.Tau * hertz / Wave.Rate);

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public float Next(float sample) => now += share * (sample - now);
}

/// Lets through what is higher.
public struct HighPass(float hertz)
{
    LowPass low = new(hertz);

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public float Next(float sample) => sample - low.Next(sample);
}

/// A filter with a will of its own: a band, a struck body, a steeper edge.
public struct Biquad
{
    float b0, b1, b2, a1, a2, z1, z2;

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public float Next(float sample)
    {
        float result = b0 * sample + z1;
        z1 = b1 * sample - a1 * result + z2;
        z2 = b2 * sample - a2 * result;
        return result;
    }

    /// Leaves what is around its middle, the narrower the greater the quality.
    public static Biquad Band(float hertz, float quality)
    {
        var filter = new Biquad();
        filter.SetBand(hertz, quality);
        return filter;
    }

    public void SetBand(float hertz, float quality)
    {
        var (cosine, width, whole) = Corner(hertz, quality);
        (b0, b1, b2) = (width * whole, 0, -width * whole);
        (a1, a2) = (-2 * cosine * whole, (1 - width) * whole);
    }

    static (float Cosine, float Width, float Whole) Corner(float hertz, float quality)
    {
        float angle = MathF.Tau * Math.Min(hertz, .45f * Wave.Rate) / Wave.Rate, width = MathF.Sin(angle) / (2 * quality);
        return (MathF.Cos(angle), width, 1 / (1 + width));
    }

    /// A blow of 1 makes it swing once with height 1, and then fall by 60 decibels in that time.
    public static Biquad Ring(float hertz, float seconds)
    {
        float stays = MathF.Exp(-6.91f / (seconds * Wave.Rate));
        return new() { b0 = .5f, b2 = -.5f, a1 = -2 * stays * MathF.Cos(MathF.Tau * hertz / Wave.Rate), a2 = stays * stays };
    }

    public static Biquad Low(float hertz, float quality = .707f) => Pass(hertz, quality, -1);
    public static Biquad High(float hertz, float quality = .707f) => Pass(hertz, quality, 1);

    static Biquad Pass(float hertz, float quality, int side)
    {
        var (cosine, width, whole) = Corner(hertz, quality);
        float middle = (1 + side * cosine) / 2;
        return new()
        {
            b0 = middle * whole, b1 = -side * 2 * middle * whole, b2 = middle * whole,
            a1 = -2 * cosine * whole, a2 = (1 - width) * whole,
        };
    }
}
