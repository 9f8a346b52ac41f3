using Silk.NET.OpenGL;

namespace Roadmirth.Engine.Desktop;

/// Draws single buckets and meshes with the program in use, and counts them.
sealed unsafe class Brush(Gpu gpu, Meshes meshes, Store store)
{
    /// Without a graphics card the driver finds corners on one thread, and colours pixels on others, which wait until it
    /// hands them something: so many triangles at a time. It takes but a few handovers ahead: with more in a picture our own
    /// thread waits for it, and the game's next picture begins late.
    const int Handful = 45_000;
    readonly GL gl = gpu.Gl;
    readonly DriverTime driver = gpu.Driver;
    readonly uint bare = gpu.Gl.GenVertexArray();
    readonly List<Matrix4x4> places = [];
    public int Triangles { get; private set; }
    public int Draws { get; private set; }
    public int Instances { get; private set; }

    /// Where each scenery lies, relative to the frame's origin.
    public List<Matrix4x4> Places => places;

    public void Begin() => (Triangles, Draws, Instances) = (0, 0, 0);

    /// What follows belongs to this scenery.
    public void Place(Program program, int scenery)
    {
        var m = places[scenery];
        var rows = stackalloc Vector4[] { new(m.M11, m.M21, m.M31, m.M41), new(m.M12, m.M22, m.M32, m.M42), new(m.M13, m.M23, m.M33, m.M43) };
        gl.Uniform4(program["Rows"], 3, (float*)rows);
    }

    public void Draw(in ChunkCall call)
    {
        if (meshes.Get(call.Mesh) is not { } copy) return;
        gl.BindVertexArray(copy.Array);
        driver.Begin();
        gl.DrawElements(PrimitiveType.Triangles, (uint)call.Corners, copy.Width, (void*)(call.First * (copy.Width == DrawElementsType.UnsignedShort ? sizeof(ushort) : sizeof(uint))));
        driver.End();
        Count(call.Corners / 3, 0);
    }

    public void Draw<T>(Bucket<T> bucket) where T : unmanaged
    {
        if (bucket.Count == 0 || meshes.Get(bucket.Mesh) is not { } copy) return;
        uint first = store.Feed<T>(copy, bucket.At);
        driver.Begin();
        if (first == 0) gl.DrawElementsInstanced(PrimitiveType.Triangles, (uint)copy.Corners, copy.Width, null, (uint)bucket.Count);
        else gl.DrawElementsInstancedBaseInstance(PrimitiveType.Triangles, (uint)copy.Corners, copy.Width, null, (uint)bucket.Count, first);
        driver.End();
        Count(copy.Corners / 3 * bucket.Count, bucket.Count);
    }

    /// Strips whose corners the shader makes by itself: see strip.glsl.
    public void Draw<T>(Layer<T> layer, Program program, int corners = 4) where T : unmanaged
    {
        if (layer.Count == 0) return;
        int triangles = (corners - 2) * layer.Count;
        gl.BindVertexArray(bare);
        gl.Uniform1(program["First"], layer.At / sizeof(Vector4));
        driver.Begin();
        gl.DrawArrays(PrimitiveType.Triangles, 0, (uint)triangles * 3);
        driver.End();
        Count(triangles, layer.Count);
    }

    void Count(int triangles, int instances)
    {
        Triangles += triangles;
        Instances += instances;
        Draws++;
        if (Triangles / Handful != (Triangles - triangles) / Handful) HandOver();
    }

    /// Tells the driver's threads to begin with what it was given.
    public void HandOver()
    {
        if (!gpu.IsSoftware) return;
        driver.Begin();
        gl.Flush();
        driver.End();
    }
}
