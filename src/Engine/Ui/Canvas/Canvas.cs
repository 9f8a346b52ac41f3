using System.Globalization;

namespace Roadmirth.Ui;

/// A tree of parts on one surface: a window, or a sign in the world. Screens lie on top of each other.
/// `design` is the size that its screens count in; the canvas fits it into whatever surface it gets.
public sealed partial class Canvas
{
    readonly Vector2 design;
    readonly Atlases atlases;
    readonly Layer root = new();
    bool stale = true;
    int edition;

    public Canvas(float designWidth = 1280, float designHeight = 720, Atlases? shared = null)
    {
        (design, atlases) = (new(designWidth, designHeight), shared ?? new(rows: 64));
        Pen = new(atlases);
        root.Attach(this);
        Resize((int)designWidth, (int)designHeight);
    }

    public Pen Pen { get; }
    public Vector2 Pixels { get; private set; }
    public float PixelsPerUnit { get; private set; }
    /// Size of the surface in canvas units.
    public Vector2 Size => Pixels / PixelsPerUnit;
    /// Grows with each new picture; while it stands still, the old quads are still right.
    public int Picture { get; private set; }

    public bool RightToLeft { get; set { field = value; Relayout(); } }
    /// Text of a key in the player's language. A new one lays out everything again.
    public Func<string, string> Translate { get; set { field = value; Relayout(); } } = key => key;
    /// How numbers inside texts are written.
    public CultureInfo Culture { get; set { field = value; Relayout(); } } = CultureInfo.CurrentCulture;
    /// Only fades remain.
    public bool ReducedMotion { get; set; }

    public void Resize(int width, int height, float zoom = 1)
    {
        Pixels = new(width, height);
        PixelsPerUnit = Math.Min(width / design.X, height / design.Y) * zoom;
        foreach (var screen in screens) screen.Fit(Size);
        Relayout();
    }

    void Relayout() { root.Refresh(); Redraw(); }

    // ---- A frame: values, motion, layout, picture ----

    /// Seconds since it began.
    internal double Now { get; private set; }
    internal List<IPolled> Polled { get; } = [];
    internal List<Node> Changing { get; } = [];
    readonly List<Motion> motions = [];

    /// Returns whether the picture changed. Seconds are real ones: menus move while the game stands still.
    public bool Frame(float seconds)
    {
        Now += seconds;
        for (int i = Polled.Count - 1; i >= 0; i--) Polled[i].Poll();
        // One that ends may stop others.
        for (int i = 0; i < motions.Count; i++) motions[i].Step(seconds);
        if (motions.Count > 0) motions.RemoveAll(motion => motion.Over);
        stale |= Changing.Count > 0;
        for (int i = Changing.Count - 1; i >= 0; i--) if (!Changing[i].Advance(seconds)) Changing.RemoveAt(i);
        // A full atlas began anew: letters of the last picture are gone.
        stale |= IsOutdated;
        if (!stale) return false;
        Layout();
        PointAgain();
        // When an atlas gets full in the middle, it begins anew, and so does the picture.
        for (int tries = 0; tries < 4; tries++)
        {
            edition = atlases.Edition;
            Pen.Begin(PixelsPerUnit, Pixels);
            root.PaintOn(Pen);
            DrawFocus();
            if (edition == atlases.Edition) break;
        }
        stale = false;
        Picture++;
        return true;
    }

    /// An atlas began anew since its last picture.
    internal bool IsOutdated => edition != atlases.Edition;

    /// Gives every part its place now, for code that reads sizes before the next frame.
    public void Layout() => root.PutAt(0, 0, Size.X, Size.Y, RightToLeft);

    internal void Redraw() => stale = true;

    internal void Forget(Node part)
    {
        motions.RemoveAll(m => m.Owner == part);
        Changing.Remove(part);
        ForgetPointers(part);
    }

    internal void Stop(Node part) => motions.RemoveAll(m => m.Owner == part);
    internal void Start(Motion motion) { motions.Add(motion); motion.Step(0); Redraw(); }

    // ---- Screens ----

    /// After a part or a screen was taken away: the game ends its routines.
    public Action? PartLeft { get; set; }
    /// Its view was destroyed: nothing on it hears anything any more.
    internal bool IsGone { get; set; }
    /// The player chose something, just before it answers.
    public Action? Acted { get; set; }

    /// What opens now is the player's own doing.
    public Func<bool> IsAsked { get; set; } = static () => true;

    readonly List<Screen> screens = [];
    public bool HidesWorld => screens.Exists(static screen => screen.HidesWorld);
    public Screen? Top => screens.Count > 0 ? screens[^1] : null;

    /// Over the whole canvas, or in a part of a screen that gives it room.
    public S Open<S>(S screen, Node? within = null) where S : Screen
    {
        if (screen.IsOpen) return screen;
        screen.Parent?.Remove(screen); // opened again while it was leaving
        (screen.Before, screen.TakesInput, screen.IsOpen, screen.Surprises) = (Focus, true, true, screen.IsAwaited || IsAsked() ? 0 : Now + Screen.Startles);
        screens.Add(screen);
        screen.Presence = 1; // it may have left before
        screen.Fit(Size);
        (within ?? root).Add(screen);
        Layout();
        Focus = screen.First is { Reachable: true } first ? first : null;
        screen.Arrive();
        return screen;
    }

    internal void Close(Screen screen)
    {
        if (!screens.Remove(screen)) return;
        screen.IsOpen = false;
        if (Focus == null || Focus.IsInside(screen)) Focus = screen.Before is { Reachable: true } before ? before : null;
        screen.Leave(() => screen.Parent?.Remove(screen));
        screen.TellClosed();
    }
}
