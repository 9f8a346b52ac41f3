namespace Roadmirth.Game.Shell;

/// One cover for the whole run, black or as bright as the day. Whoever changes the world behind it fades out, does so, and fades in again.
/// As long as anything of it is seen, no button behind it can be pressed.
[Single(Second.RemovesItsObject, Stays = true)]
public sealed class ScreenFadeController : Component
{
    readonly CanvasView view = new() { Order = Order.Fade };
    readonly Cover fadeGroup = new();
    Routine fadeRoutine;
    bool warnedInactiveHierarchy;

    public static ScreenFadeController? Instance => GameHost.Single<ScreenFadeController>();

    /// Nobody sees the world now: whatever moves there for its looks may start anew.
    public static bool HidesWorld(GameHost game) => game.Stage.IsLoading || Instance is { IsFadedOut: true };

    public float DefaultFadeDuration { get; init; } = .25f;
    public bool UseUnscaledTime { get; init; } = true;
    public bool FadeOnStart { get; init; }

    /// Stands on the cover until that is gone. Who travels there sees the sky behind it: nobody should wonder at a black screen.
    public Words Says { set => fadeGroup.Says.Words = value; }

    public float Alpha => fadeGroup.Alpha;
    public bool IsFadedOut => Alpha >= .99f;

    protected override void OnCreated()
    {
        Thing.Add(view);
        view.Canvas.Open(fadeGroup);
        fadeGroup.Set(FadeOnStart ? 1 : 0);
    }

    public Routine FadeOut(float duration = 0, Action? onComplete = null) => FadeTo(1, duration, onComplete);
    public Routine FadeIn(float duration = 0, Action? onComplete = null) => FadeTo(0, duration, onComplete);

    /// A fade that is replaced by another never tells that it is complete. The routine can be awaited.
    public Routine FadeTo(float targetAlpha, float duration = 0, Action? onComplete = null)
    {
        if (!CanRun(targetAlpha)) { onComplete?.Invoke(); return default; }
        fadeRoutine.Stop();
        return fadeRoutine = Run(targetAlpha, duration > 0 ? duration : DefaultFadeDuration, onComplete);
    }

    /// Out and in again.
    public Routine Fade(float duration = 0) => CanRun(Alpha) ? OutAndIn(duration) : default;

    public void SetFadeImmediate(float alpha)
    {
        fadeRoutine.Stop();
        fadeGroup.Set(alpha);
    }

    async Routine OutAndIn(float duration)
    {
        await FadeOut(duration);
        await FadeIn(duration);
    }

    async Routine Run(float target, float duration, Action? onComplete)
    {
        float start = Alpha;
        for (float t = 0; duration > 0 && t < 1;)
        {
            t += (UseUnscaledTime ? Clock.RealDelta : Clock.Delta) / duration;
            fadeGroup.Set(start + (target - start) * Math.Clamp(t, 0, 1));
            await NextFrame;
        }
        fadeGroup.Set(target);
        fadeRoutine = default;
        onComplete?.Invoke();
    }

    /// Whoever waits for a fade must never wait for ever: without a living object the cover jumps to its goal.
    bool CanRun(float targetAlpha)
    {
        Thing.Active = Enabled = true;
        if (Thing.ActiveInScene) return true;
        if (!warnedInactiveHierarchy)
            Game.Log.Warn("[ScreenFadeController] A fade was requested while the controller is inactive in the hierarchy: the parent of the fade panel must be active.");
        warnedInactiveHierarchy = true;
        fadeGroup.Set(targetAlpha);
        return false;
    }

    sealed class Cover : Screen
    {
        readonly Sky sky = new();
        public Text Says { get; } = new Text("", Font.Title).OnWorld().Whole();

        public Cover()
        {
            DrivingGoesOn = true;
            Behind = new Layer(new Shade(new(0x0B0A0C), new(0x0B0A0C)), sky.Poll(() => Says.Words.Text != "", static (sky, shown) => sky.Visible = shown));
            Content = new Layer(Says.Pin());
        }

        public void Set(float alpha)
        {
            Alpha = Math.Clamp(alpha, 0, 1);
            TakesInput = Modal = Alpha > .01f;
            if (Alpha == 0) Says.Words = "";
        }

        public override bool HidesWorld => Alpha >= 1;
        public override bool Press(Key key) => Modal;
        public override void Arrive() { }
    }

    /// Of this hour, a little darker than outside: letters stand on it.
    sealed class Sky : Drawn
    {
        protected override void Draw(Pen pen)
        {
            var air = GameHost.Current.Stage.Air;
            float dim = .6f - .4f * air.Dark;
            pen.Box(Place, new() { Top = Shown(air.Zenith * dim), Bottom = Shown(Vector3.Lerp(air.Middle, air.Horizon, .5f) * dim) });
        }

        static Color Shown(Vector3 light)
        {
            var seen = Vector3.SquareRoot(light / (Vector3.One + light));
            return Color.Of(seen.X, seen.Y, seen.Z);
        }
    }
}
