using SkiaSharp;

namespace Roadmirth.Game.Shell;

/// The loading screen: a road marking whose dashes turn into a solid line.
public sealed class LoaderUI : Fading
{
    static readonly Font name = new(64, 64, 800, -.035f);
    static readonly string file = Content.File("pictures/loading.webp");
    /// What belongs to the next scene is built in a moment; what it then loads takes the time, and its first pictures some more.
    const float sceneReported = .5f, sceneTakes = .15f, picturesTake = .12f;
    const float glides = .3f, ends = 1.5f; // seconds
    readonly CanvasView view = new() { Order = Order.Loading };
    readonly Page page = new();
    /// The first load is short, and as dark as the splash before it.
    bool hasPicture;
    volatile Picture? unpacked;
    Routine pictureRoutine;

    public float Alpha => page.Alpha;
    /// As last reported. The bar follows evenly and only grows: some of the work is done side by side, and each part counts for itself.
    public float Progress { get; private set; }
    float goal;
    internal float Shown => page.Line.Value;
    public bool IsShown => page.IsOpen;

    /// It would take a tenth of a second out of the moving bar.
    void Unpack() => Game.Assets.Background(() =>
    {
        using var packed = File.Exists(file) ? SKImage.FromEncodedData(file) : null;
        unpacked = packed == null ? null : new(packed.ToRasterImage(ensurePixelData: true));
    });

    async Routine ShowPicture()
    {
        if (unpacked == null) Unpack();
        await Until(() => unpacked != null);
        page.Show(unpacked!);
    }

    protected override void OnCreated() => Thing.Add(view);

    /// What covers the screen already stays.
    public void Show()
    {
        (page.Line.Value, Progress, goal) = (0, 0, 0);
        if (IsShown && Alpha >= 1) return;
        FadeRoutine.Stop();
        if (hasPicture) pictureRoutine = ShowPicture();
        hasPicture = true;
        view.Canvas.Open(page);
        page.Alpha = 0;
        Fade(page, 0, 1, .25f);
    }

    public void Hide()
    {
        FadeRoutine.Stop();
        goal = 1;
        if (page.IsOpen) Fade(page, 1, 0, .4f, HideImmediate);
    }

    public void HideImmediate()
    {
        page.Alpha = 0;
        page.Close();
        pictureRoutine.Stop();
        if (page.HasPicture)
        {
            page.Leave();
            unpacked!.Leave();
            unpacked = null;
        }
        // ready for the way out of the menu; on the road fifteen megabytes are better spent
        if (unpacked == null && Game.Scenes.Active.Name == GameScenes.Menu) Unpack();
    }

    public void SetStatus(string text) => page.Status.Words = Words.Fixed(text);

    public void UpdateProgress(float progress)
    {
        Progress = Math.Clamp(progress, 0, 1);
        goal = Math.Max(goal, Progress < sceneReported ? Progress / sceneReported * sceneTakes : float.Lerp(sceneTakes, 1 - picturesTake, (Progress - sceneReported) / (1 - sceneReported)));
    }

    protected override void OnUpdate()
    {
        if (!page.IsOpen) return;
        if (Progress > .99f) goal += (1 - goal) * Share(ends);
        page.Line.Value += (goal - page.Line.Value) * Share(glides);

        float Share(float seconds) => 1 - MathF.Exp(-Clock.RealDelta / seconds);
    }

    sealed class Page : Screen
    {
        readonly Layer behind = new(new Shade(new(0x2A2523), new(0x151416)));
        public bool HasPicture => behind.Children.Count > 1;
        public Text Status { get; } = new("", Font.Head);
        public LaneBar Line { get; } = new();

        public Page()
        {
            Behind = behind;
            Content = new Layer(
                new Text("Roadmirth", name).OnWorld().Pin(start: 64, top: 52),
                Status.OnWorld().Pin(start: 64, end: 64, bottom: 82),
                Line.Height(8).Pin(start: 64, end: 64, bottom: 56));
        }

        public void Show(Picture picture)
        {
            behind.Add(new Backdrop(picture));
            behind.Add(new Shade(new(0x121114, .62f), new(0x121114, 0)).Height(300).Pin(start: 0, top: 0, end: 0));
            behind.Add(new Shade(new(0x121114, 0), new(0x121114, .62f)).Height(260).Pin(start: 0, end: 0, bottom: 0));
        }

        public void Leave()
        {
            while (HasPicture) behind.Remove(behind.Children[^1]);
        }

        public override bool HidesWorld => Alpha >= 1;

        /// Nothing to press: it goes when the new scene is ready.
        public override bool Press(Key key) => true;
        public override void Arrive() { }
    }
}
