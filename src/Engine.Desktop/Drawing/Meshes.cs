using System.Collections.Concurrent;
using Silk.NET.OpenGL;

namespace Roadmirth.Engine.Desktop;

/// A mesh on the graphics card. When the mesh itself is gone, the card's memory follows.
sealed class MeshCopy(Meshes owner, uint vertices, uint indices)
{
    public Meshes Owner => owner;
    /// How its corners are read: 0 until it is drawn for the first time, which most of a region never is.
    public uint Array { get; set; }
    public uint Vertices => vertices;
    public uint Indices => indices;
    public DrawElementsType Width { get; set; }
    /// What else its corners know: which bones hold them, or where on a picture they lie.
    public uint More { get; set; }
    public int Corners { get; set; }
    public int Edition { get; set; } = -1;
    /// Which kind of instances its array has been prepared for.
    public Type? Fed { get; set; }
    /// In which picture it was last drawn.
    public long Seen { get; set; }

    public void Leave()
    {
        GC.SuppressFinalize(this);
        owner.Lost.Enqueue((Array, vertices, indices, More));
    }

    ~MeshCopy() => Leave();
}

/// Copies meshes to the card when they are first drawn, and again when they changed.
sealed unsafe class Meshes(GL gl)
{
    public ConcurrentQueue<(uint Array, uint Vertices, uint Indices, uint More)> Lost { get; } = [];
    /// So many pictures long a copy is kept that wasn't drawn.
    const int Patience = 400;
    readonly MeshReader reader = new();
    ushort[] narrow = [];
    long picture;

    /// Ready to be drawn; null when there is nothing to draw.
    public MeshCopy? Get(Mesh mesh)
    {
        var copy = Send(mesh);
        if (copy.Corners == 0) return null;
        if (copy.Array == 0)
        {
            Read(copy);
            if (mesh.Spots.Length > 0) Paint(copy, mesh.Spots);
        }
        copy.Seen = picture;
        return copy;
    }

    /// Nobody will draw it soon.
    public void Leave(Mesh mesh)
    {
        if (mesh.Waiting == null || mesh.Copy is not MeshCopy copy || copy.Owner != this || picture - copy.Seen < Patience) return;
        mesh.Copied(null);
        copy.Leave();
    }

    /// Nobody will ever draw it again.
    public void Free(Mesh mesh)
    {
        if (mesh.Copy is not MeshCopy copy || copy.Owner != this) return;
        mesh.Copied(null);
        copy.Leave();
    }

    /// Brings it to the card, if it isn't there.
    public MeshCopy Send(Mesh mesh) => mesh.Copy is MeshCopy copy && copy.Owner == this && copy.Edition == mesh.Edition ? copy : Copy(mesh);

    MeshCopy Copy(Mesh mesh)
    {
        if (mesh.Copy is not MeshCopy copy || copy.Owner != this) copy = new(this, gl.GenBuffer(), gl.GenBuffer());
        bool isSound = true;
        try { reader.Read(mesh); }
        catch (IOException) { isSound = false; } // a disk that fails costs a piece of the picture, not the game
        ReadOnlySpan<Vertex> vertices = reader.Vertices;
        ReadOnlySpan<uint> indices = reader.Indices;
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, copy.Vertices);
        gl.BufferData(BufferTargetARB.ArrayBuffer, vertices, BufferUsageARB.StaticDraw);
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, copy.Indices);
        // A broken mesh is not drawn at all: the card would read beyond its memory.
        isSound &= indices.Length % 3 == 0;
        foreach (uint index in indices) isSound &= index < vertices.Length;
        bool isSmall = vertices.Length <= ushort.MaxValue;
        if (isSmall)
        {
            if (narrow.Length < indices.Length) narrow = new ushort[indices.Length * 2];
            for (int i = 0; i < indices.Length; i++) narrow[i] = (ushort)indices[i];
            gl.BufferData<ushort>(BufferTargetARB.ArrayBuffer, narrow.AsSpan(0, indices.Length), BufferUsageARB.StaticDraw);
        }
        else gl.BufferData(BufferTargetARB.ArrayBuffer, indices, BufferUsageARB.StaticDraw);
        copy.Width = isSmall ? DrawElementsType.UnsignedShort : DrawElementsType.UnsignedInt;
        copy.Corners = isSound ? indices.Length : 0;
        (copy.Edition, copy.Seen) = (mesh.Edition, picture);
        mesh.Copied(copy);
        return copy;
    }

    /// Adds the bones that hold each corner.
    public void Bend(SoftMesh soft)
    {
        if (Get(soft.Mesh) is not { More: 0 } copy) return;
        gl.BindVertexArray(copy.Array);
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, copy.More = gl.GenBuffer());
        gl.BufferData<Hold>(BufferTargetARB.ArrayBuffer, soft.Holds, BufferUsageARB.StaticDraw);
        gl.VertexAttribPointer(3, 4, VertexAttribPointerType.UnsignedByte, false, (uint)sizeof(Hold), (void*)0);
        gl.EnableVertexAttribArray(3);
    }

    /// Adds where on a picture each corner lies.
    void Paint(MeshCopy copy, Vector2[] spots)
    {
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, copy.More = gl.GenBuffer());
        gl.BufferData<Vector2>(BufferTargetARB.ArrayBuffer, spots, BufferUsageARB.StaticDraw);
        gl.VertexAttribPointer(8, 2, VertexAttribPointerType.Float, false, (uint)sizeof(Vector2), (void*)0);
        gl.EnableVertexAttribArray(8);
    }

    void Read(MeshCopy copy)
    {
        gl.BindVertexArray(copy.Array = gl.GenVertexArray());
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, copy.Vertices);
        gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, copy.Indices);
        uint size = (uint)sizeof(Vertex);
        gl.VertexAttribPointer(0, 3, VertexAttribPointerType.Float, false, size, (void*)0);
        gl.VertexAttribPointer(1, 4, VertexAttribPointerType.Byte, true, size, (void*)12);
        gl.VertexAttribPointer(2, 4, VertexAttribPointerType.UnsignedByte, true, size, (void*)16);
        for (uint i = 0; i < 3; i++) gl.EnableVertexAttribArray(i);
    }

    /// Before each picture: frees what belonged to meshes that are gone.
    public void Tidy()
    {
        picture++;
        while (Lost.TryDequeue(out var lost))
        {
            if (lost.Array != 0) gl.DeleteVertexArray(lost.Array);
            gl.DeleteBuffer(lost.Vertices);
            gl.DeleteBuffer(lost.Indices);
            if (lost.More != 0) gl.DeleteBuffer(lost.More);
        }
    }
}
