using Silk.NET.OpenGL;

namespace Roadmirth.Engine.Desktop;

/// The whole picture of a game: the world, then its canvases from back to front.
public sealed class View : IDisposable
{
    readonly GL gl;
    readonly Card card;
    readonly Painter painter;
    bool hasScreens;

    public View(GL gl)
    {
        (this.gl, card) = (gl, new(gl));
        painter = new(gl, card);
    }

    /// Once loading is over, the world is drawn behind the cover too: its first picture is the slowest.
    static bool IsHidden(Stage stage)
    {
        if (!stage.IsLoading) return false;
        foreach (var view in stage.Canvases) if (view.Canvas.HidesWorld) return true;
        return false;
    }

    public void Draw(Stage stage, int width, int height, uint target = 0)
    {
        stage.Shaders ??= card;
        stage.Suggested ??= painter.Suggested;
        // The first screen comes at once; whatever takes long, after it.
        bool isFirst = !hasScreens && stage.Canvases.Count > 0;
        hasScreens |= isFirst;
        if (!isFirst) painter.Prepare(stage, width, height, target);
        bool hasWorld = !isFirst && !IsHidden(stage) && stage.Eye != null;
        if (hasWorld) painter.Draw(stage, width, height, target);

        gl.BindFramebuffer(FramebufferTarget.Framebuffer, target);
        gl.Viewport(0, 0, (uint)width, (uint)height);
        if (!hasWorld)
        {
            gl.ClearColor(.075f, .071f, .082f, 1);
            gl.Clear(ClearBufferMask.ColorBufferBit);
        }
        foreach (var view in stage.FromBack()) card.Draw(view.Canvas);
    }

    public void Dispose() => card.Dispose();
}
