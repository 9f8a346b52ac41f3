namespace Roadmirth.Game.Shell;

/// A key for what a place offers. Who reaches for it just as that passes by doesn't mean what is offered next.
sealed class OfferedKey
{
    const float reacts = 1; // seconds

    Button? now, taken, passed;
    double since = double.NegativeInfinity;

    static double Clock => GameHost.Current.Clock.RealNow;

    public void Becomes(Button? next)
    {
        if (next == now) return;
        if (now != null && now != taken) (passed, since) = (now, Clock);
        now = next;
    }

    /// What the sign asks is no offer: that he means.
    public void Press(Button? asks, Button? sign)
    {
        if (asks == null || asks != passed && asks != sign && Clock - since < reacts) return;
        (taken, since) = (asks, double.NegativeInfinity);
        asks.Clicked?.Invoke();
    }
}
