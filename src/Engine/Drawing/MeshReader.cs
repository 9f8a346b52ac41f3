using System.Runtime.InteropServices;

namespace Roadmirth.Engine;

/// Gives the triangles of meshes, wherever they are, one mesh after the other.
public sealed class MeshReader
{
    Vertex[] vertices = [];
    uint[] indices = [];
    ReadOnlyMemory<Vertex> foundVertices;
    ReadOnlyMemory<uint> foundIndices;

    /// Of the mesh that was read last.
    public ReadOnlySpan<Vertex> Vertices => foundVertices.Span;
    public ReadOnlySpan<uint> Indices => foundIndices.Span;

    public void Read(Mesh mesh)
    {
        (foundVertices, foundIndices) = (mesh.Vertices, mesh.Indices);
        if (mesh.Waiting is not { } place) return;
        if (vertices.Length < mesh.Corners) vertices = new Vertex[mesh.Corners * 3 / 2];
        if (indices.Length < mesh.Triangles * 3) indices = new uint[mesh.Triangles * 9 / 2];
        (foundVertices, foundIndices) = (vertices.AsMemory(0, mesh.Corners), indices.AsMemory(0, mesh.Triangles * 3));
        var first = MemoryMarshal.AsBytes(vertices.AsSpan(0, mesh.Corners));
        place.File.Read(place.At, first);
        place.File.Read(place.At + first.Length, MemoryMarshal.AsBytes(indices.AsSpan(0, mesh.Triangles * 3)));
    }
}
