using System.Runtime.CompilerServices;

namespace Roadmirth.Engine;

/// Remembers the last samples, for pipes, walls and rooms.
public sealed class Echo(int longest)
{
    readonly float[] past = new float[(int)BitOperations.RoundUpToPowerOf2((uint)longest + 4)];
    int at;

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public void Write(float sample) => past[at = at + 1 & past.Length - 1] = sample;

    /// So many samples ago; between two of them as well.
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public float Read(float ago)
    {
        int whole = (int)ago, last = past.Length - 1;
        float rest = ago - whole;
        return past[at - whole & last] * (1 - rest) + past[at - whole - 1 & last] * rest;
    }
}
