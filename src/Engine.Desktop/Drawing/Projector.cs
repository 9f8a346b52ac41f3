using Silk.NET.OpenGL;

namespace Roadmirth.Engine.Desktop;

/// Makes one picture from another, through a shader.
sealed unsafe class Projector(Gpu gpu, Programs programs)
{
    readonly GL gl = gpu.Gl;
    readonly uint empty = gpu.Gl.GenVertexArray();

    public void Begin()
    {
        gl.Disable(EnableCap.DepthTest);
        gl.Disable(EnableCap.CullFace);
        gl.Disable(EnableCap.Blend);
    }

    public void Put(string shader, Print onto, uint picture, Vector4 size = default, Look look = Look.None)
    {
        gpu.Into(onto.Target, onto.Width, onto.Height);
        var program = programs.Use("full", shader, look);
        gpu.Bind(Programs.Unit("Picture"), picture);
        gl.Uniform4(program["Size"], 1, (float*)&size);
        Full();
    }

    /// One triangle over the whole target, with the program in use.
    public void Full()
    {
        gl.BindVertexArray(empty);
        gpu.Driver.Begin();
        gl.DrawArrays(PrimitiveType.Triangles, 0, 3);
        gpu.Driver.End();
    }

    /// Squares that the program in use places.
    public void Squares(uint count)
    {
        gl.BindVertexArray(empty);
        gpu.Driver.Begin();
        gl.DrawArraysInstanced(PrimitiveType.TriangleStrip, 0, 4, count);
        gpu.Driver.End();
    }
}
