using Silk.NET.OpenGL;

namespace Roadmirth.Engine.Desktop;

/// The whole picture of a game: the world, then its canvases from back to front.
public sealed class View : IDisposable
{
    readonly GL gl;
    readonly Card card;
    readonly Painter painter;
    readonly Changeover changeover;
    readonly Action ready;
    /// So many pictures after each other nobody looks for what the road no longer needs.
    const int Round = 300;
    bool hasScreens, wasCovered;
    /// What is being drawn: a field, so that no picture leaves garbage.
    (Stage Stage, Stage World, int Width, int Height, uint Target, Action? Before) now;

    /// With `isCard` it draws what a graphics card would, whatever that takes here.
    public View(GL gl, bool isCard = false)
    {
        (this.gl, card) = (gl, new(gl));
        painter = new(gl, card, isCard);
        changeover = new(painter);
        ready = GetReady;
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
        if (wasCovered != isCovered) DriverMemory.KeepApart(wasCovered = isCovered);
        if (isCovered)
        {
            before?.Invoke(); // what is rehearsed now would paint over the last picture
            before = null;
            if (!isFirst) Prepare(stage, world, width, height, target);
        }
        bool hasWorld = !isFirst && !IsHidden(stage) && world.Eye != null;
        if (hasWorld && !isCovered && changeover.IsDue(world))
        {
            before?.Invoke();
            before = null;
        }
        now = (stage, world, width, height, target, before);
        if (hasWorld)
        {
            var wanted = world.Settings;
            world.Settings = changeover.GoOn(world, isCovered, target);
            painter.Draw(world, width, height, target, isCovered ? null : ready);
            world.Settings = wanted;
        }
        else before?.Invoke();

        gl.BindFramebuffer(FramebufferTarget.Framebuffer, target);
        gl.Viewport(0, 0, (uint)width, (uint)height);
        if (!hasWorld)
        {
            gl.ClearColor(.075f, .071f, .082f, 1);
            gl.Clear(ClearBufferMask.ColorBufferBit);
        }
        foreach (var view in stage.FromBack()) if (IsOver(view, stage, world)) card.Draw(view.Canvas);
        painter.HandOver();
        now = default;
    }

    /// The last picture is done. Earlier, whatever goes to the card would wait for that.
    void GetReady()
    {
        now.Before?.Invoke();
        Prepare(now.Stage, now.World, now.Width, now.Height, now.Target);
        foreach (var view in now.Stage.Canvases) if (IsOver(view, now.Stage, now.World)) card.Send(view.Canvas);
    }

    static bool IsOver(CanvasView view, Stage stage, Stage world) => world == stage || view.Order >= stage.FilmOrder;

    void Prepare(Stage stage, Stage world, int width, int height, uint target)
    {
        // in a hall the job lists ask for all maps again and again; on the road a player looks at them now and then
        if (world.MustTidy || world.Hall == null && world.Time.Frame % Round == 0) card.Tidy();
        painter.Prepare(world, width, height, target);
        painter.Expect(stage);
    }

    /// Metres ahead of the eye at which the last picture shows something, row by row from above; 0 where the cab is. For tools.
    public float[] Distances(Camera eye, int width, int height) => painter.Distances(eye, width, height);

    public void Dispose() => card.Dispose();
}
