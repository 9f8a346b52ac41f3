using System.Runtime.CompilerServices;

namespace Roadmirth.Engine;

/// Finds out which triangles share a side: between those that lie in one plane there is no edge to bump into.
static class Seams
{
    /// For each side of each triangle the one beyond it, or −1. Three corners a triangle, its sides run from each to the next.
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public static void Find(ReadOnlySpan<int> corners, Span<int> beside)
    {
        beside.Fill(-1);
        using var table = Table(corners.Length);
        var known = table.All;
        for (int side = 0; side < corners.Length; side++)
        {
            int from = corners[side], to = corners[Next(side)];
            // the neighbour's runs the other way
            for (int at = Slot(to, from, known); known[at] != 0; at = at + 1 & known.Length - 1)
            {
                int other = known[at] - 1;
                if (beside[other] >= 0 || corners[other] != to || corners[Next(other)] != from) continue;
                (beside[side], beside[other]) = (other / 3, side / 3);
                break;
            }
            if (beside[side] < 0) known[Free(Slot(from, to, known), known)] = side + 1;
        }
    }

    static int Next(int side) => side % 3 == 2 ? side - 2 : side + 1;

    /// The places where there are corners, each once. Numbers: that of its place for each corner of the triangles in their order.
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public static Vector3[] Weld(ReadOnlySpan<Vector3> corners, int[] order, Span<int> numbers)
    {
        using var found = new Scratch<Vector3>(corners.Length);
        using var table = Table(corners.Length);
        Span<Vector3> places = found.All;
        Span<int> known = table.All;
        int count = 0;
        for (int i = 0; i < corners.Length; i++)
        {
            var corner = corners[3 * order[i / 3] + i % 3];
            int at = Slot(BitConverter.SingleToInt32Bits(corner.X) ^ BitConverter.SingleToInt32Bits(corner.Y) * 31, BitConverter.SingleToInt32Bits(corner.Z), known);
            while (known[at] != 0 && places[known[at] - 1] != corner) at = at + 1 & known.Length - 1;
            if (known[at] == 0)
            {
                places[count++] = corner;
                known[at] = count;
            }
            numbers[i] = known[at] - 1;
        }
        return places[..count].ToArray();
    }

    // Numbers in a table of twice their count, each near the slot that its key gives: far quicker than a dictionary.

    static Scratch<int> Table(int count) => new((int)System.Numerics.BitOperations.RoundUpToPowerOf2((uint)Math.Max(1, count * 2)));

    static int Slot(int one, int other, Span<int> table)
    {
        ulong mixed = ((ulong)(uint)one << 32 | (uint)other) * 0x9E3779B97F4A7C15;
        return (int)(mixed >> 33) & table.Length - 1;
    }

    static int Free(int at, Span<int> table)
    {
        while (table[at] != 0) at = at + 1 & table.Length - 1;
        return at;
    }
}
