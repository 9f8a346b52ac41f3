namespace Roadmirth.Engine;

/// Numbers from −1 on. A region's ground has millions of them, and none is so large that it needs more than half of its memory.
readonly struct SmallNumbers
{
    const ushort None = ushort.MaxValue;
    readonly ushort[]? small;
    readonly int[]? large;

    public SmallNumbers(ReadOnlySpan<int> all)
    {
        if (all.ContainsAnyExceptInRange(-1, None - 1))
        {
            large = all.ToArray();
            return;
        }
        small = new ushort[all.Length];
        for (int i = 0; i < all.Length; i++) small[i] = (ushort)all[i];
    }

    public int Length => small?.Length ?? large!.Length;

    public int this[int at] => small == null ? large![at] : small[at] is not None and var number ? number : -1;
}
