using System.Runtime.CompilerServices;

namespace Roadmirth.Engine;

/// White noise, quick enough for every sample. The same seed gives the same sound.
public struct Hiss(uint seed)
{
    uint state = seed * 2654435761u | 1;

    /// −1 to 1.
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public float Next()
    {
        state ^= state << 13;
        state ^= state >> 17;
        state ^= state << 5;
        return (int)state * (1f / 2147483648f);
    }

    /// 0 to 1.
    public float Share() => Next() * .5f + .5f;
    public float Between(float low, float high) => low + (high - low) * Share();
    /// Mostly near 0, as nature scatters things.
    public float Scatter() => (Next() + Next() + Next() + Next()) * .87f;
    /// 0 to count − 1.
    public int Index(int count) => Math.Min(count - 1, (int)(Share() * count));
}

/// Noise that is equally strong in every octave.
public struct PinkHiss
{
    float a, b, c;

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public float Next(float white)
    {
        a = .99765f * a + white * .0990460f;
        b = .96300f * b + white * .2965164f;
        c = .57000f * c + white * 1.0526913f;
        return (a + b + c + white * .1848f) * .25f;
    }
}
