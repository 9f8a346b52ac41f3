using System.Collections.Concurrent;
using System.Runtime.InteropServices;

namespace Roadmirth.Models;

/// The corners and triangles of a mesh that is being built.
sealed class MeshParts
{
    /// They go round: thousands of meshes that each grow their own lists leave hundreds of megabytes behind.
    static readonly ConcurrentBag<MeshParts> spare = [];

    public readonly List<Vertex> Vertices = [];
    public readonly List<uint> Indices = [];
    /// Corners that neighbouring faces of the ground have in common.
    public readonly Dictionary<(Vector3 At, Vector3 Normal), uint> Shared = [];

    public static MeshParts Take() => spare.TryTake(out var used) ? used : new();

    public void GiveBack()
    {
        Clear();
        spare.Add(this);
    }

    public static void TidyUp() => spare.Clear();

    public Mesh ToMesh(MeshFile? file) => new(CollectionsMarshal.AsSpan(Vertices), CollectionsMarshal.AsSpan(Indices), file);

    public void Triangle(uint a, uint b, uint c)
    {
        Indices.Add(a);
        Indices.Add(b);
        Indices.Add(c);
    }

    /// Others get the faces that don't stay. A face stays if one of its triangles does.
    public void Divide(Func<Vector3, Vector3, Vector3, bool> stays, MeshParts? others)
    {
        var (corners, order, moved) = (Vertices.ToArray(), Indices.ToArray(), new Dictionary<(MeshParts, uint), uint>());
        Clear();
        for (int i = 0, end; i < order.Length; i = end)
        {
            bool isKept = false;
            for (end = i; end < order.Length && order[end] == order[i]; end += 3) isKept |= stays(corners[order[end]].Position, corners[order[end + 1]].Position, corners[order[end + 2]].Position);
            if ((isKept ? this : others) is { } to)
                for (int k = i; k < end; k++) to.Indices.Add(Corner(to, order[k]));
        }

        uint Corner(MeshParts to, uint old)
        {
            if (moved.TryGetValue((to, old), out uint number)) return number;
            moved[(to, old)] = number = (uint)to.Vertices.Count;
            to.Vertices.Add(corners[old]);
            return number;
        }
    }

    void Clear()
    {
        Vertices.Clear();
        Indices.Clear();
        Shared.Clear();
    }
}
