namespace Roadmirth.Engine;

/// Numbers from −1 on. A region's ground has millions of them, and none is so large that it needs more than half of its memory.
readonly struct SmallNumbers
{
    const ushort None = ushort.MaxValue;
    readonly ushort[]? small;
    readonly int[]? large;

    public SmallNumbers(int[] all)
    {
        if (all.AsSpan().ContainsAnyExceptInRange(-1, None - 1)) large = all;
        else small = Array.ConvertAll(all, static number => (ushort)number);
    }

    public int Length => small?.Length ?? large!.Length;

    public int this[int at] => small == null ? large![at] : small[at] is not None and var number ? number : -1;
}
