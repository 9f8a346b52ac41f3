using Silk.NET.OpenGL;

namespace Roadmirth.Engine.Desktop;

/// Makes programs for the graphics card.
static class Linking
{
    /// From the texts of its two shaders. The name tells which one is at fault.
    public static uint Link(this GL gl, string name, string vertex, string fragment)
    {
        uint program = gl.CreateProgram();
        uint[] shaders = [Compile(ShaderType.VertexShader, vertex), Compile(ShaderType.FragmentShader, fragment)];
        gl.LinkProgram(program);
        // attached ones would keep all that the driver made of their texts
        foreach (uint shader in shaders)
        {
            gl.DetachShader(program, shader);
            gl.DeleteShader(shader);
        }
        return gl.GetProgram(program, ProgramPropertyARB.LinkStatus) != 0 ? program : throw new InvalidOperationException($"{name}: {gl.GetProgramInfoLog(program)}");

        uint Compile(ShaderType type, string text)
        {
            uint shader = gl.CreateShader(type);
            gl.ShaderSource(shader, text);
            gl.CompileShader(shader);
            if (gl.GetShader(shader, ShaderParameterName.CompileStatus) == 0) throw new InvalidOperationException($"{name}, {type}: {gl.GetShaderInfoLog(shader)}");
            gl.AttachShader(program, shader);
            return shader;
        }
    }
}
