using Silk.NET.OpenGL;

namespace Roadmirth.Engine.Desktop;

/// The whole picture of a game: the world, then its canvases from back to front.
public sealed class View : IDisposable
{
    readonly GL gl;
    readonly Card card;
    readonly Action<Stage, int, int, uint>? world;

    public View(GL gl)
    {
        (this.gl, card, world) = (gl, new(gl), WorldPicture(gl));
    }

    /// The world's own drawing, as soon as there is one.
    static Action<Stage, int, int, uint>? WorldPicture(GL gl)
    {
        var type = typeof(View).Assembly.GetTypes().FirstOrDefault(type => type.Name == "Painter");
        return type == null ? null : type.GetMethod("Draw")!.CreateDelegate<Action<Stage, int, int, uint>>(Activator.CreateInstance(type, gl));
    }

    public void Draw(Stage stage, int width, int height, uint target = 0)
    {
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, target);
        gl.Viewport(0, 0, (uint)width, (uint)height);
        gl.ClearColor(.075f, .071f, .082f, 1);
        gl.Clear(ClearBufferMask.ColorBufferBit | ClearBufferMask.DepthBufferBit);
        if (stage.Eye != null) world?.Invoke(stage, width, height, target);

        gl.BindFramebuffer(FramebufferTarget.Framebuffer, target);
        gl.Viewport(0, 0, (uint)width, (uint)height);
        foreach (var view in stage.FromBack()) card.Draw(view.Canvas);
    }

    public void Dispose() => card.Dispose();
}
