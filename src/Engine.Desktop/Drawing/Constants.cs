using Silk.NET.OpenGL;

namespace Roadmirth.Engine.Desktop;

/// Where all shaders read the frame's values.
sealed unsafe class Constants
{
    readonly GL gl;
    readonly uint buffer;

    public Constants(GL gl)
    {
        this.gl = gl;
        buffer = gl.GenBuffer();
        gl.BindBuffer(BufferTargetARB.UniformBuffer, buffer);
        gl.BufferData(BufferTargetARB.UniformBuffer, (nuint)sizeof(Frame), null, BufferUsageARB.DynamicDraw);
    }

    public void Send(in Frame frame)
    {
        gl.BindBuffer(BufferTargetARB.UniformBuffer, buffer);
        fixed (Frame* all = &frame) gl.BufferSubData(BufferTargetARB.UniformBuffer, 0, (nuint)sizeof(Frame), all);
        gl.BindBufferBase(BufferTargetARB.UniformBuffer, 0, buffer);
    }
}
