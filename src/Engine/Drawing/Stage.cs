namespace Roadmirth.Engine;

/// Everything in one game that can be seen. Components enter and leave it by themselves; whoever draws reads it.
public sealed class Stage
{
    public List<Camera> Cameras { get; } = [];
    public List<ModelView> Models { get; } = [];
    public List<BodyView> Bodies { get; } = [];
    public List<Beam> Beams { get; } = [];
    public List<Pane> Panes { get; } = [];
    public List<WetGlass> WetGlasses { get; } = [];
    public List<Decal> Decals { get; } = [];
    public List<Particles> Particles { get; } = [];
    public List<Scenery> Sceneries { get; } = [];
    public List<CanvasView> Canvases { get; } = [];
    /// The hall around the player, if he is in one.
    public Hall? Hall { get => field.IfAlive; set; }
    public Atmosphere Air { get; } = new();
    /// What the lamp in the driver's own cab gives, linear.
    public Vector3 CabLight { get; set; }
    /// The reading lamp over the bed behind his seat: its place in the world, and how strongly it burns.
    public (Vector3 At, float Strength) ReadingLamp { get; set; }
    public PictureSettings Settings { get; set; } = PictureSettings.Medium;
    /// Several samples a pixel are within reach: not where the processor draws. Edges are softened in any case.
    public bool CanSample { get; set; } = true;
    /// The player tries them out: the picture keeps to them, also where it could be better by itself.
    public bool ShowsSettings { get; set; }

    /// Through which the player looks now.
    public Camera? Eye
    {
        get
        {
            Camera? highest = null;
            foreach (var camera in Cameras) if (camera.Into == null && (highest == null || camera.Rank > highest.Rank)) highest = camera;
            return highest;
        }
    }

    /// The player chose something on one of them: a button, a switch.
    public Signal Acted { get; } = new();

    /// Nothing without a window.
    public IShaders? Shaders { get; set; }

    /// Size of the window in pixels. Canvases follow it.
    public (int Width, int Height) Window { get; set; } = (1280, 720);

    /// The canvases in the order in which they are drawn; among equals the later one lies on top.
    public List<CanvasView> FromBack()
    {
        for (int i = 1; i < Canvases.Count; i++)
            for (int j = i; j > 0 && Canvases[j - 1].Order > Canvases[j].Order; j--)
                (Canvases[j - 1], Canvases[j]) = (Canvases[j], Canvases[j - 1]);
        return Canvases;
    }

    /// The game's seconds and the number of its frame, for whoever draws, and how long the frame was.
    public (double Now, long Frame, float Seconds) Time { get; set; }

    public PictureCosts Costs { get; set; }
    /// Where whoever draws reports what is broken.
    public Log? Log { get; set; }

    /// Another game's stage, whose world is seen instead of this one's while the film runs. Whoever draws gets ready for it
    /// before, a little in each frame.
    public Stage? Film { get; set; }
    /// While it runs: only canvases of this order and above lie over it.
    public int? FilmOrder { get; set; }
    /// The film can begin without a long picture. Written by whoever draws.
    public bool IsFilmReady { get; set; }

    // ---- While loading ----

    /// A loading screen is up: whoever draws may take longer over each picture and prepare what comes.
    public bool IsLoading { get; set; }
    /// Pictures are drawn and not shown; the last one stays in the window. For a view whose first picture takes long.
    public bool IsRehearsing { get; set; }
    /// Share of the preparations that are done: shaders, meshes on their way to the card.
    public float Prepared { get; set; } = 1;
    /// What this computer can draw fluently. Without a graphics card that is known at once, else after the first preparations.
    public PicturePreset? Suggested { get; set; }

    /// Much was left behind: whoever draws gives back before the next picture what he kept for it.
    public bool MustTidy { get; set; }

    /// Gives memory back after a load. The picture stands still meanwhile: only behind something that covers it.
    public void TidyUp()
    {
        if (Shaders == null) return;
        GC.Collect(2, GCCollectionMode.Aggressive);
        GC.WaitForPendingFinalizers(); // they tell whose copies on the card are no longer needed
        (kept, looked) = (0, Time.Frame); // whoever built a region lets go of the last of it a little later
        MustTidy = true;
    }

    /// A drive makes so little garbage by itself that the runtime would let it all lie: what each new car, house and sound was built from, up to 60 MB.
    const long Much = 12 << 20;
    const int Rarely = 120;
    /// The least that was taken since the last collection, and in which frame that was looked at.
    long kept = long.MaxValue, looked;

    void Sweep()
    {
        if (Shaders == null || IsLoading || Time.Frame - looked < Rarely) return;
        looked = Time.Frame;
        long taken = GC.GetTotalMemory(forceFullCollection: false);
        kept = Math.Min(kept, taken);
        if (taken - kept < Much) return;
        kept = taken;
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Forced, blocking: false);
    }

    static void Draw(CanvasView view, float seconds, Log log)
    {
        try { view.Canvas.Frame(seconds); }
        catch (Exception mistake) { log.Error(view, "a canvas", mistake); }
    }

    /// Values, motion and layout of all canvases.
    internal void Advance(Clock clock, Log log)
    {
        float realSeconds = clock.RealDelta;
        Log = log;
        Time = (clock.Now, clock.Frame, realSeconds);
        Sweep();
        for (int i = Canvases.Count - 1; i >= 0; i--)
        {
            var (view, canvas) = (Canvases[i], Canvases[i].Canvas);
            if (canvas.Pixels != new Vector2(Window.Width, Window.Height)) canvas.Resize(Window.Width, Window.Height);
            Draw(view, realSeconds, log);
        }
        for (int i = Canvases.Count - 1; i >= 0; i--)
            if (Canvases[i].Canvas.IsOutdated) Draw(Canvases[i], 0, log); // a later one filled the atlas that they share
    }
}
