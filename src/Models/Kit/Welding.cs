using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Roadmirth.Models;

/// Corners that look alike become one, so that the graphics card works on each only once.
static class Welding
{
    readonly record struct Bits(ulong A, ulong B, uint C);

    /// A town's worth of models is known at a time, and few of them are near.
    public static MeshFile? File { get; } = MeshFile.Open();

    public static Mesh Weld(List<Corner> corners)
    {
        var vertices = new List<Vertex>(corners.Count / 2);
        var known = new Dictionary<(Bits, Vector2), uint>(corners.Count / 2);
        var spots = new List<Vector2>();
        var indices = new uint[corners.Count];
        for (int i = 0; i < indices.Length; i++)
        {
            var c = corners[i];
            var vertex = new Vertex(c.At, c.Normal, c.Open, c.Tone, c.Share);
            var key = (Unsafe.BitCast<Vertex, Twenty>(vertex).Bits, c.Spot);
            if (!known.TryGetValue(key, out indices[i]))
            {
                known[key] = indices[i] = (uint)vertices.Count;
                vertices.Add(vertex);
                spots.Add(c.Spot);
            }
        }
        return new(CollectionsMarshal.AsSpan(vertices), indices, File, isWhole: true) { Spots = spots.Exists(static spot => spot != default) ? [.. spots] : [] };
    }

    [InlineArray(5)]
    struct Twenty
    {
        uint first;
        public readonly Bits Bits => new(this[0] | (ulong)this[1] << 32, this[2] | (ulong)this[3] << 32, this[4]);
    }
}
