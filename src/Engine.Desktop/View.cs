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

    /// Without a graphics card the driver draws while the game goes on. So it pays to show the last picture late: "before" is
    /// called when all is ready for the next one.
    public bool IsBesideGame => painter.IsSoftware;

    public void Draw(Stage stage, int width, int height, uint target = 0, Action? before = null)
    {
        stage.Shaders ??= card;
        stage.Suggested ??= painter.Suggested;
        // The first screen comes at once; whatever takes long, after it.
        bool isFirst = !hasScreens && stage.Canvases.Count > 0;
        hasScreens |= isFirst;
        var world = stage is { FilmOrder: not null, Film: { } film } ? film : stage;
        bool isCovered = stage.IsLoading || world.Eye == null;
        if (isCovered)
        {
            before?.Invoke(); // what is rehearsed now would paint over the last picture
            before = null;
            if (!isFirst) Prepare();
        }
        bool hasWorld = !isFirst && !IsHidden(stage) && world.Eye != null;
        if (hasWorld) painter.Draw(world, width, height, target, isCovered ? null : () =>
        {
            before?.Invoke();
            Prepare(); // earlier, whatever goes to the card would wait until the last picture is drawn
            foreach (var view in stage.Canvases) if (IsOver(view)) card.Send(view.Canvas);
        });
        else before?.Invoke();

        gl.BindFramebuffer(FramebufferTarget.Framebuffer, target);
        gl.Viewport(0, 0, (uint)width, (uint)height);
        if (!hasWorld)
        {
            gl.ClearColor(.075f, .071f, .082f, 1);
            gl.Clear(ClearBufferMask.ColorBufferBit);
        }
        foreach (var view in stage.FromBack()) if (IsOver(view)) card.Draw(view.Canvas);

        bool IsOver(CanvasView view) => world == stage || view.Order >= stage.FilmOrder;

        void Prepare()
        {
            painter.Prepare(world, width, height, target);
            painter.Expect(stage);
        }
    }

    public void Dispose() => card.Dispose();
}
