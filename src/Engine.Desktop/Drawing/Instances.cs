using System.Runtime.CompilerServices;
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
    /// Glow; dirt and wetness; how high on the model it hangs, 0 for what doesn't move on it; how much of it is missing, or a glass's density.
    public Vector4 Look;
}

/// Instances of one mesh and look that one view shows, painted with the same picture if with any.
sealed class Bucket<T>(Mesh mesh, Look look, Picture? picture) where T : unmanaged
{
    const int few = 8;
    T[] items = [];
    public Mesh Mesh => mesh;
    public Look Look => look;
    public Picture? Picture => picture;
    public int Count { get; private set; }
    /// Of things that leave no depth those with more are drawn later, and cover the rest.
    public float Covers { get; set; }
    /// Where its instances lie in the card's buffer.
    public int At { get; set; }
    public ReadOnlySpan<T> Items => items.AsSpan(0, Count);

    public Span<T> Take(int count)
    {
        if (Count + count > items.Length) Array.Resize(ref items, Math.Max(Math.Max(few, items.Length * 2), Count + count));
        Count += count;
        return items.AsSpan(Count - count, count);
    }

    /// Most are seen for a moment with few instances: their memory goes on to the next.
    public void Borrow(Stack<T[]> spare)
    {
        if (items.Length == 0 && spare.TryPop(out var free)) items = free;
    }

    public void Clear(Stack<T[]> spare)
    {
        Count = 0;
        if (items.Length is 0 or > few) return;
        spare.Push(items);
        items = [];
    }
}

/// Sorts instances by mesh and look, so that each pair is drawn once. Covering: they leave no depth, so each covers what is drawn before it.
sealed class Buckets<T>(bool isCovering = false) where T : unmanaged
{
    static readonly Comparison<Bucket<T>> byLook = static (a, b) => a.Look != b.Look ? a.Look - b.Look : a.Mesh.Max.Y.CompareTo(b.Mesh.Max.Y);
    /// The same order in each picture, whatever lamp passes and however finely each is seen: grass would come over flowers all at once. Finer levels grow nearer.
    /// Of one level the farthest give way to the next one, and the nearest have just come in place of a finer one.
    static readonly Comparison<Bucket<T>> byCover = static (a, b) => a.Covers != b.Covers ? a.Covers.CompareTo(b.Covers)
        : a.Mesh.Triangles != b.Mesh.Triangles ? a.Mesh.Triangles - b.Mesh.Triangles : Nearness(a.Look) != Nearness(b.Look) ? Nearness(a.Look) - Nearness(b.Look) : a.Look - b.Look;
    /// After so many pictures it forgets all, or meshes of regions that are gone would never be freed.
    const int Memory = 6000;
    readonly Dictionary<(Mesh, Look, Picture?), Bucket<T>> known = [];
    int pictures;
    readonly List<Bucket<T>> used = [];
    readonly Stack<T[]> spare = [];
    public List<Bucket<T>> Used => used;

    public Bucket<T> this[Mesh mesh, Look look, Picture? picture = null]
    {
        get
        {
            if (!known.TryGetValue((mesh, look, picture), out var bucket)) known[(mesh, look, picture)] = bucket = new(mesh, look, picture);
            if (bucket.Count > 0) return bucket;
            bucket.Borrow(spare);
            used.Add(bucket);
            return bucket;
        }
    }

    public void Clear()
    {
        foreach (var bucket in used) bucket.Clear(spare);
        used.Clear();
        if (++pictures % Memory == 0) known.Clear();
    }

    static int Nearness(Look look) => look.HasFlag(Look.Going) ? -1 : look.HasFlag(Look.Fading) ? 1 : 0;

    public void Sort() => used.Sort(isCovering ? byCover : byLook);
}

/// All instances of all views of one frame: one buffer, one upload.
sealed unsafe class Store(GL gl)
{
    readonly uint buffer = gl.GenBuffer(), texels = gl.GenTexture();
    byte[] bytes = new byte[1 << 20];
    /// Of the card's buffer: as long as it stays the same, drivers fill the memory that they have.
    int size;
    int used;
    /// Left free before the first instance: drivers read what lies near a buffer's beginning in another way, for which they
    /// would build each shader once more.
    const int Ahead = 4096;
    /// Newer cards begin anywhere in the buffer, and keep how it is read.
    readonly bool begins = gl.IsExtensionPresent("GL_ARB_base_instance");

    public void Clear() => used = Ahead;

    public void Add<T>(Buckets<T> buckets) where T : unmanaged
    {
        buckets.Sort();
        foreach (var bucket in buckets.Used) bucket.At = Add(bucket.Items);
    }

    public int Add<T>(ReadOnlySpan<T> items) where T : unmanaged
    {
        var from = MemoryMarshal.AsBytes(items);
        int needed = used + from.Length + 256 + TexelBuffers.Odd;
        if (needed > bytes.Length) Array.Resize(ref bytes, Math.Max(bytes.Length * 2, needed));
        int size = Unsafe.SizeOf<T>(), at = used;
        if (begins && size > 16) at = Ahead + (used - Ahead + size - 1) / size * size;
        from.CopyTo(bytes.AsSpan(at));
        used = at + from.Length + 15 & ~15;
        return at;
    }

    public void Upload()
    {
        if (used > size)
        {
            size = TexelBuffers.Size(used + used / 4);
            if (size > bytes.Length) Array.Resize(ref bytes, size);
        }
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, buffer);
        gl.BufferData<byte>(BufferTargetARB.ArrayBuffer, bytes.AsSpan(0, size), BufferUsageARB.StreamDraw);
        gl.BindTexture(TextureTarget.TextureBuffer, texels);
        gl.TexBuffer(TextureTarget.TextureBuffer, SizedInternalFormat.Rgba32f, buffer);
    }

    /// The same bytes, for shaders that look up single values: bones.
    public uint Texels => texels;

    /// Lets a mesh's array read its instances from there on. Returns the number of the first one.
    public uint Feed<T>(MeshCopy mesh, int at) where T : unmanaged
    {
        gl.BindVertexArray(mesh.Array);
        uint first = 3, last = 3, size = (uint)sizeof(T), number = 0;
        if (begins)
        {
            number = (uint)(at - Ahead) / size;
            if (mesh.Fed == typeof(T)) return number;
            at = Ahead;
        }
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, buffer);
        if (typeof(T) == typeof(Placed))
        {
            gl.VertexAttribPointer(3, 4, VertexAttribPointerType.Float, false, size, (void*)at);
            gl.VertexAttribPointer(4, 2, VertexAttribPointerType.Float, false, size, (void*)(at + 16));
            gl.VertexAttribPointer(5, 4, VertexAttribPointerType.UnsignedByte, true, size, (void*)(at + 24));
            gl.VertexAttribPointer(6, 1, VertexAttribPointerType.Float, false, size, (void*)(at + 28));
            last = 7;
        }
        else if (typeof(T) == typeof(int))
        {
            gl.VertexAttribIPointer(4, 1, VertexAttribIType.Int, size, (void*)at);
            (first, last) = (4, 5);
        }
        else for (; (last - 3) * 16 < size; last++)
            gl.VertexAttribPointer(last, 4, VertexAttribPointerType.Float, false, size, (void*)(at + 16 * (last - 3)));
        if (mesh.Fed == typeof(T)) return number;
        mesh.Fed = typeof(T);
        for (uint i = first; i < last; i++)
        {
            gl.EnableVertexAttribArray(i);
            gl.VertexAttribDivisor(i, 1);
        }
        return number;
    }
}
