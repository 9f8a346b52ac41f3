namespace Roadmirth.Engine;

/// The log of a running game, and a place to type commands. The game goes on behind it.
[Single(Second.RemovesItsObject, Stays = true)]
public sealed class LogConsole : Component
{
    readonly CanvasView view = new() { Order = 9000 };
    LogPage? page;

    public static LogConsole? Instance => GameHost.Single<LogConsole>();

    public bool IsOpen => page is { IsOpen: true };
    public Signal Closed { get; } = new();

    protected override void OnCreated() => Thing.Add(view);

    public void ShowLogWindow() => view.Canvas.Open(Page);
    public void HideLogWindow() => page?.Close();

    /// Leaves so much free at the right edge, for what lies there.
    public void Reach(float end) => Page.Reach(end);

    /// As if a developer had typed it, for pictures.
    public void Type(string line, bool completes = false) => Page.Type(line, completes);

    LogPage Page
    {
        get
        {
            if (page != null) return page;
            page = new(Game.Log.Lines ??= new(), Run);
            page.Closed.Listen(this, Closed.Send);
            return page;
        }
    }

    void Run(string line)
    {
        Game.Log.Lines!.Add(LogKind.Typed, line);
        Commands.Of(Game).Run(line);
    }
}
