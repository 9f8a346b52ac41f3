using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Roadmirth.Models;

/// Corners that look alike become one, so that the graphics card works on each only once.
static class Welding
{
    readonly record struct Bits(ulong A, ulong B, uint C);

    /// A town's worth of models is known at a time, and few of them are near.
    static readonly MeshFile? file = MeshFile.Open();

    public static Mesh Weld(List<Corner> corners)
    {
        var vertices = new List<Vertex>(corners.Count / 2);
        var known = new Dictionary<Bits, uint>(corners.Count / 2);
        var indices = new uint[corners.Count];
        for (int i = 0; i < indices.Length; i++)
        {
            var c = corners[i];
            var vertex = new Vertex(c.At, c.Normal, c.Open, c.Tone, c.Share);
            var bits = Unsafe.BitCast<Vertex, Twenty>(vertex).Bits;
            if (!known.TryGetValue(bits, out indices[i]))
            {
                known[bits] = indices[i] = (uint)vertices.Count;
                vertices.Add(vertex);
            }
        }
        return new(CollectionsMarshal.AsSpan(vertices), indices, file);
    }

    [InlineArray(5)]
    struct Twenty
    {
        uint first;
        public readonly Bits Bits => new(this[0] | (ulong)this[1] << 32, this[2] | (ulong)this[3] << 32, this[4]);
    }
}
