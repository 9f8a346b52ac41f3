namespace Roadmirth.Game.Shell;

/// A small wheel in the corner while something short is under way.
public sealed class SpinnerUI : Fading
{
    const float seconds = .15f;
    readonly CanvasView view = new() { Order = Order.Spinner };
    readonly Page page = new();

    public bool IsShown => page.IsOpen;
    public float Alpha => page.Alpha;

    protected override void OnCreated() => Thing.Add(view);

    public void Show()
    {
        view.Canvas.Open(page);
        Fade(page, 0, 1, seconds);
    }

    public void Hide() => Fade(page, 1, 0, seconds, HideImmediate);

    public void HideImmediate()
    {
        page.Alpha = 0;
        page.Close();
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
