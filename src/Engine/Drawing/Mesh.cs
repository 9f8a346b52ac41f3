namespace Roadmirth.Engine;

/// Triangles in main memory. Whoever draws keeps a copy of its own and takes a new one when the edition grows.
/// A triangle's front is where (b−a)×(c−a) points.
public sealed class Mesh
{
    public Vertex[] Vertices { get; private set; }
    public uint[] Indices { get; private set; }
    public Vector3 Min { get; private set; }
    public Vector3 Max { get; private set; }
    public int Edition { get; private set; }
    public int Triangles { get; private set; }
    /// Where whoever draws keeps what it made of this mesh.
    public object? Copy { get; private set; }
    bool isForgotten;
    (MeshFile File, long At, int Corners, int Numbers)? waiting;

    public Mesh(Vertex[] vertices, uint[] indices)
    {
        (Vertices, Indices) = (vertices, indices);
        Measure();
    }

    /// For meshes that change while the game runs. The bounds may be given by hand when that is cheaper.
    public void Change(Vertex[] vertices, uint[] indices, (Vector3 Min, Vector3 Max)? bounds = null)
    {
        (Vertices, Indices) = (vertices, indices);
        if (bounds is { } known) (Min, Max, Triangles) = (known.Min, known.Max, indices.Length / 3);
        else Measure();
        Edition++;
    }

    /// The drawing's copy will do: frees this one as soon as there is one. Only for meshes that never change and nobody reads.
    public void Forget() => isForgotten = true;

    internal void Leave(MeshFile file)
    {
        waiting = (file, file.Write(Vertices, Indices), Vertices.Length, Indices.Length);
        (Vertices, Indices) = ([], []);
    }

    /// It can be read again from disk, so that no copy need be kept.
    public bool IsWaiting => waiting != null;

    /// For whoever draws, wherever the triangles are. Good until the next mesh is read.
    public void Read(out ReadOnlySpan<Vertex> vertices, out ReadOnlySpan<uint> indices)
    {
        vertices = Vertices;
        indices = Indices;
        if (waiting is { } place) place.File.Read(place.At, place.Corners, place.Numbers, out vertices, out indices);
    }

    /// Called by whoever draws. Null when he gave his copy up.
    public void Copied(object? copy)
    {
        Copy = copy;
        if (isForgotten) (Vertices, Indices) = ([], []);
    }

    void Measure()
    {
        Triangles = Indices.Length / 3;
        if (Vertices.Length == 0) return;
        (Min, Max) = (new(float.MaxValue), new(float.MinValue));
        foreach (ref readonly var corner in Vertices.AsSpan())
            (Min, Max) = (Vector3.Min(Min, corner.Position), Vector3.Max(Max, corner.Position));
    }
}
