namespace Roadmirth.Game.Shell;

/// The driver's eyelids: they fall for a moment, or until he wakes. What the game itself hides is `ScreenFadeController`'s.
[Single(Second.RemovesItself)]
public sealed class EffectManager : Component
{
    readonly CanvasView view = new() { Order = Order.Eyelids };
    readonly Lids lids = new();
    Routine fade;

    public static EffectManager? Instance => GameHost.Single<EffectManager>();

    /// Seconds of each fade, and from then until the cover is put away.
    public float fadeDuration { get; init; } = 1;
    public bool IsShowing => lids.IsOpen && Alpha > .02f;
    public float Alpha => lids.Alpha;
    /// Until he sees the road again.
    public bool IsAsleep => lids is { IsOpen: true, DrivingGoesOn: false };

    protected override void OnCreated() => Thing.Add(view);

    /// They hold while the world stands still: whatever he is asked then lies over them, or he could never answer. He is wide awake
    /// for it: through a page that shows the world nobody sees them, either.
    protected override void OnUpdate()
    {
        bool isPaused = GameplayModalPauseManager.Instance.IsPaused;
        view.Order = isPaused ? Order.Menu - 1 : Order.Eyelids;
        lids.Visible = !isPaused || IsAsleep;
    }

    /// Dims the road, holds, and clears it.
    public void FadeScreenEffect(float holdDuration, float fadeAlpha, Words text)
    {
        Begin(text);
        fade = Blink(holdDuration, fadeAlpha);
    }

    /// Covers it wholly. Nobody drives with closed eyes.
    public void FadeScreenInstant(float duration, Words text)
    {
        Begin(text, isAsleep: true);
        fade = Blink(duration, 1);
    }

    public Routine FadeOut() => FadeOut(1, "");
    /// Stays until `FadeIn`.
    public Routine FadeOut(float fadeAlpha, Words text)
    {
        Begin(text);
        return fade = Step(fadeAlpha);
    }

    public Routine FadeIn() => FadeIn("");
    public Routine FadeIn(Words text)
    {
        Begin(text);
        return fade = Clear();
    }

    /// One that still runs ends where it is: the next goes on from there.
    void Begin(Words text, bool isAsleep = false)
    {
        fade.Stop();
        if (!lids.IsOpen) view.Canvas.Open(lids).Set(0);
        lids.Say(text.InOwnLanguage(), isAsleep);
    }

    async Routine Blink(float hold, float alpha)
    {
        await Step(alpha);
        await Seconds(hold);
        lids.Wake();
        await Step(0);
        await Seconds(fadeDuration);
        lids.Close();
    }

    async Routine Clear()
    {
        await Step(0);
        lids.Close();
    }

    async Routine Step(float target)
    {
        float start = Alpha;
        for (float time = 0; time < fadeDuration; time += Clock.Delta)
        {
            lids.Alpha = start + (target - start) * Math.Clamp(time / fadeDuration, 0, 1);
            await NextFrame;
        }
        lids.Set(target);
    }

    sealed class Lids : Screen
    {
        readonly Text caption = new("", Font.Title);
        readonly NightClock clock = new();

        public Lids()
        {
            (DrivingGoesOn, Alpha, Skin) = (true, 0, new(new Paint())); // what has a skin stops clicks
            Modal = TakesInput = false;
            Behind = new Shade(new(0x0B0A0C), new(0x0B0A0C));
            Content = new Layer(caption.Pin(), clock.Pin(start: 38, top: 24));
        }

        public override bool HidesWorld => Visible && Alpha >= 1;
        public override bool Press(Key key) => Modal;
        public override void Arrive() { }

        public void Say(Words text, bool isAsleep)
        {
            caption.Words = text;
            clock.Visible = isAsleep;
            DrivingGoesOn = !isAsleep;
            Modal = isAsleep;
            TakesInput |= isAsleep;
        }

        public void Wake() => (DrivingGoesOn, Modal) = (true, false);
        /// Clicks end here as soon as the lids have fallen; keys belong to the road until he sleeps.
        public void Set(float alpha) => TakesInput = (Alpha = alpha) > 0;
    }
}
