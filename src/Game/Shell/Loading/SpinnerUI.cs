namespace Roadmirth.Game.Shell;

/// A small wheel in the corner while something short is under way.
public sealed class SpinnerUI : Component
{
    readonly CanvasView view = new() { Order = Order.Spinner };
    readonly Page page = new();
    Routine fadeRoutine;

    public bool IsShown => page.IsOpen;
    public float Alpha => page.Alpha;

    protected override void OnCreated() => Thing.Add(view);

    public void Show()
    {
        view.Canvas.Open(page);
        Fade(0, 1);
    }

    public void Hide() => Fade(1, 0, HideImmediate);

    public void HideImmediate()
    {
        page.Alpha = 0;
        page.Close();
    }

    void Fade(float from, float to, Action? done = null)
    {
        fadeRoutine.Stop();
        fadeRoutine = Run(from, to, done);
    }

    async Routine Run(float from, float to, Action? done)
    {
        const float duration = .15f;
        for (float elapsed = 0; elapsed < duration;)
        {
            elapsed += Clock.RealDelta;
            page.Alpha = from + (to - from) * Math.Clamp(elapsed / duration, 0, 1);
            await NextFrame;
        }
        page.Alpha = to;
        done?.Invoke();
    }

    sealed class Page : Screen
    {
        public Page()
        {
            (Modal, TakesInput) = (false, false);
            var wheel = new Dial(40, 5) { Value = .3f, Ink = Look.Road };
            Content = new Layer(wheel.Arriving(Turn).Pin(end: 48, bottom: 48));
        }

        static void Turn(Dial wheel) => wheel.Animate(1, t => wheel.Rotation = t * MathF.Tau, ease: Ease.Linear, done: () => Turn(wheel));
        public override void Arrive() { }
    }
}
