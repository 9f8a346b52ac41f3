using System.Runtime.Intrinsics;

namespace Roadmirth.Engine;

/// The boxes of a tree in half the memory: their corners lie on a grid over the outermost one. Each is up to two steps larger than it was, never smaller.
readonly struct SmallBoxes
{
    /// Of its triangles or its two halves, and how many triangles: few enough for three bits.
    const int countBits = 3;
    /// Steps between the two ends of the grid, with room for rounding.
    const int steps = ushort.MaxValue - 8;
    /// Never finer than a place so far out is known.
    const float coarsest = 5e-7f;
    /// Each as its lower corner and half a number, and its upper corner and the other half.
    readonly Vector128<ushort>[] all;
    readonly Vector3 origin, step;

    public SmallBoxes(ReadOnlySpan<TriangleTree.Node> nodes)
    {
        var (min, max) = (nodes[0].Min, nodes[0].Max);
        var far = Vector3.Max(Vector3.Abs(min), Vector3.Abs(max));
        step = Vector3.Max((max - min) / steps, far * coarsest + new Vector3(1e-6f));
        origin = min - 2 * step;
        all = new Vector128<ushort>[nodes.Length];
        for (int i = 0; i < all.Length; i++)
        {
            ref readonly var node = ref nodes[i];
            Vector3 low = (node.Min - origin) / step - Vector3.One, high = (node.Max - origin) / step + new Vector3(2); // cut off, not rounded
            uint holds = (uint)node.First << countBits | (uint)node.Count;
            all[i] = Vector128.Create((ushort)low.X, (ushort)low.Y, (ushort)low.Z, (ushort)holds, (ushort)high.X, (ushort)high.Y, (ushort)high.Z, (ushort)(holds >> 16));
        }
    }

    SmallBoxes(Vector128<ushort>[] all, Vector3 origin, Vector3 step) => (this.all, this.origin, this.step) = (all, origin, step);

    public SmallBoxes Scaled(Vector3 by) => new(all, origin * by, step * by);

    public TriangleTree.Node this[int at]
    {
        get
        {
            var box = all[at];
            uint holds = box[3] | (uint)box[7] << 16;
            return new()
            {
                Min = origin + step * Vector128.ConvertToSingle(Vector128.WidenLower(box).AsInt32()).AsVector3(),
                Max = origin + step * Vector128.ConvertToSingle(Vector128.WidenUpper(box).AsInt32()).AsVector3(),
                First = (int)(holds >> countBits), Count = (int)(holds & (1 << countBits) - 1),
            };
        }
    }
}
