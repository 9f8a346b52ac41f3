using System.Runtime.InteropServices;
using Silk.NET.OpenGL;

namespace Roadmirth.Engine.Desktop;

/// One piece of a model as the card takes it: 80 bytes. Rows from the piece's space to the frame's.
[StructLayout(LayoutKind.Sequential)]
struct Part
{
    public Vector4 X, Y, Z;
    /// Colour and gloss.
    public Vector4 Tint;
    /// Glow; dirt and wetness; height of the ground below it; how much of it is missing, or a glass's density.
    public Vector4 Look;
}

/// Instances of one mesh and look that one view shows.
sealed class Bucket<T>(Mesh mesh, Look look) where T : unmanaged
{
    T[] items = new T[8];
    public Mesh Mesh => mesh;
    public Look Look => look;
    public int Count { get; private set; }
    /// Where its instances lie in the card's buffer.
    public int At { get; set; }
    public ReadOnlySpan<T> Items => items.AsSpan(0, Count);

    public Span<T> Take(int count)
    {
        if (Count + count > items.Length) Array.Resize(ref items, Math.Max(items.Length * 2, Count + count));
        Count += count;
        return items.AsSpan(Count - count, count);
    }

    public void Clear() => Count = 0;
}

/// Sorts instances by mesh and look, so that each pair is drawn once.
sealed class Buckets<T> where T : unmanaged
{
    static readonly Comparison<Bucket<T>> byLook = (a, b) => a.Look.CompareTo(b.Look);
    readonly Dictionary<(Mesh, Look), Bucket<T>> known = [];
    readonly List<Bucket<T>> used = [];
    public List<Bucket<T>> Used => used;

    public Bucket<T> this[Mesh mesh, Look look]
    {
        get
        {
            if (!known.TryGetValue((mesh, look), out var bucket)) known[(mesh, look)] = bucket = new(mesh, look);
            if (bucket.Count == 0) used.Add(bucket);
            return bucket;
        }
    }

    public void Clear()
    {
        foreach (var bucket in used) bucket.Clear();
        used.Clear();
        if (known.Count > 6000) known.Clear();      // left over from regions that are gone
    }

    public void Sort() => used.Sort(byLook);
}

/// All instances of all views of one frame: one buffer, one upload.
sealed unsafe class Store(GL gl)
{
    readonly uint buffer = gl.GenBuffer();
    byte[] bytes = new byte[1 << 20];
    int used;

    public void Clear() => used = 0;

    public void Add<T>(Buckets<T> buckets) where T : unmanaged
    {
        buckets.Sort();
        foreach (var bucket in buckets.Used) bucket.At = Add(bucket.Items);
    }

    public int Add<T>(ReadOnlySpan<T> items) where T : unmanaged
    {
        var from = MemoryMarshal.AsBytes(items);
        if (used + from.Length > bytes.Length) Array.Resize(ref bytes, Math.Max(bytes.Length * 2, used + from.Length));
        from.CopyTo(bytes.AsSpan(used));
        used += from.Length;
        return used - from.Length;
    }

    public void Upload()
    {
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, buffer);
        gl.BufferData<byte>(BufferTargetARB.ArrayBuffer, bytes.AsSpan(0, used), BufferUsageARB.StreamDraw);
    }

    /// Lets a mesh's array read its instances from there on.
    public void Feed<T>(MeshCopy mesh, int at) where T : unmanaged
    {
        gl.BindVertexArray(mesh.Array);
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, buffer);
        uint last;
        if (typeof(T) == typeof(Part))
        {
            for (uint i = 0; i < 5; i++) gl.VertexAttribPointer(3 + i, 4, VertexAttribPointerType.Float, false, 80, (void*)(at + 16 * i));
            last = 8;
        }
        else
        {
            gl.VertexAttribPointer(3, 4, VertexAttribPointerType.Float, false, 32, (void*)at);
            gl.VertexAttribPointer(4, 2, VertexAttribPointerType.Float, false, 32, (void*)(at + 16));
            gl.VertexAttribPointer(5, 4, VertexAttribPointerType.UnsignedByte, true, 32, (void*)(at + 24));
            gl.VertexAttribPointer(6, 1, VertexAttribPointerType.Float, false, 32, (void*)(at + 28));
            last = 7;
        }
        if (mesh.Fed == typeof(T)) return;
        mesh.Fed = typeof(T);
        for (uint i = 3; i < last; i++)
        {
            gl.EnableVertexAttribArray(i);
            gl.VertexAttribDivisor(i, 1);
        }
    }
}
