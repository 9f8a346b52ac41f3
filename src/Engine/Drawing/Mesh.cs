using System.Runtime.InteropServices;

namespace Roadmirth.Engine;

/// Triangles in main memory, or on disk. Whoever draws keeps a copy of its own and takes a new one when the edition grows.
/// A triangle's front is where (b−a)×(c−a) points.
public sealed class Mesh
{
    /// Empty when they are on disk: see Load and MeshReader.
    public Vertex[] Vertices { get; private set; } = [];
    public uint[] Indices { get; private set; } = [];
    public Vector3 Min { get; private set; }
    public Vector3 Max { get; private set; }
    public int Edition { get; private set; }
    public int Corners { get; private set; }
    public int Triangles { get; private set; }
    /// How far up its steepest corner looks, from 1 to −1.
    public float Steepest { get; private set; } = 1;
    /// So high up it begins to reach farther out than a stem; 0 if it never does.
    public float Clear { get; private set; }
    /// There is rock in it, if it is a piece of scenery.
    public bool HasRock { get; private set; }
    /// Some of it is neither plant nor plain, if it stands around.
    public bool IsHewn { get; private set; }
    /// Of a wide one.
    public Squares? Squares { get; }
    /// Where on its object's picture each corner lies; the first place for what is painted otherwise. Empty when all is.
    public Vector2[] Spots { get; init; } = [];
    /// Where whoever draws keeps what it made of this mesh.
    public object? Copy { get; private set; }
    bool isForgotten;

    public Mesh(Vertex[] vertices, uint[] indices)
    {
        (Vertices, Indices) = (vertices, indices);
        Measure(vertices, indices.Length);
    }

    /// One that never changes, on disk if there is room. What is given may be used again; its triangles may lie in another order then.
    /// Whole: it is never drawn in parts, as scenery is.
    public Mesh(ReadOnlySpan<Vertex> vertices, Span<uint> indices, MeshFile? file, bool isWhole = false)
    {
        Measure(vertices, indices.Length);
        if (!isWhole) Squares = Squares.Sort(vertices, indices, Min, Max);
        if (file?.Write(MemoryMarshal.AsBytes(vertices), MemoryMarshal.AsBytes((ReadOnlySpan<uint>)indices)) is { } at) Waiting = (file, at);
        else (Vertices, Indices) = (vertices.ToArray(), indices.ToArray());
    }

    /// Where it can be read again at any time, so that no copy need be kept.
    public (MeshFile File, long At)? Waiting { get; }

    /// All its triangles, from disk if they are there.
    public (Vertex[] Vertices, uint[] Indices) Load()
    {
        if (Waiting == null) return (Vertices, Indices);
        var reader = new MeshReader();
        reader.Read(this);
        return (reader.Vertices.ToArray(), reader.Indices.ToArray());
    }

    /// For meshes that change while the game runs. The bounds may be given by hand when that is cheaper.
    public void Change(Vertex[] vertices, uint[] indices, (Vector3 Min, Vector3 Max)? bounds = null)
    {
        (Vertices, Indices) = (vertices, indices);
        if (bounds is { } known) (Min, Max, Corners, Triangles) = (known.Min, known.Max, vertices.Length, indices.Length / 3);
        else Measure(vertices, indices.Length);
        Edition++;
    }

    /// The drawing's copy will do: frees this one as soon as there is one. Only for meshes that never change and nobody reads.
    public void Forget() => isForgotten = true;

    /// Called by whoever draws; with null when it gave its copy up.
    public void Copied(object? copy)
    {
        Copy = copy;
        if (isForgotten) (Vertices, Indices) = ([], []);
    }

    void Measure(ReadOnlySpan<Vertex> vertices, int indices)
    {
        (Corners, Triangles) = (vertices.Length, indices / 3);
        if (vertices.IsEmpty) return;
        const float stem = 1;
        (Min, Max, Clear, Steepest, HasRock, IsHewn) = (new(float.MaxValue), new(float.MinValue), float.MaxValue, 1, false, false);
        foreach (ref readonly var corner in vertices)
        {
            (Min, Max, Steepest) = (Vector3.Min(Min, corner.Position), Vector3.Max(Max, corner.Position), Math.Min(Steepest, corner.Up));
            if (corner.Position.Y < Clear && corner.Position.X * corner.Position.X + corner.Position.Z * corner.Position.Z > stem * stem) Clear = corner.Position.Y;
            HasRock |= corner.InScenery == Fabric.Rock;
            IsHewn |= corner.AsProp is >= Fabric.Rock and <= Fabric.Boards;
        }
        if (Clear == float.MaxValue) Clear = 0;
    }
}
