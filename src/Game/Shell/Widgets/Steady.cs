namespace Roadmirth.Game.Shell;

/// Nobody can read what flickers: a new value counts once it has held for a moment.
sealed class Steady<V>
{
    const double moment = .5; // seconds

    V? shown, next;
    double since = double.NegativeInfinity;

    public V Of(V now)
    {
        double time = GameHost.Current.Clock.RealNow;
        bool isFirst = since == double.NegativeInfinity;
        if (isFirst || !EqualityComparer<V>.Default.Equals(now, next)) (next, since) = (now, time);
        if (isFirst || time - since > moment) shown = next;
        return shown!;
    }
}
