namespace Roadmirth.Ui;

/// Ties a part to a value while the part is on a canvas.
interface IBond
{
    void Tie();
    void Untie();
}

sealed class Following<T, V>(T part, Live<V> value, Action<T, V> show) : IBond where T : Node
{
    readonly Action<V> watcher = now => show(part, now);
    public void Tie() => value.Watch(part, watcher);
    public void Untie() { }
}

sealed class Polling<T, V>(T part, Func<V> value, Action<T, V> show) : IBond, IPolled where T : Node
{
    V last = default!;
    bool shown;
    public void Tie() { shown = false; part.Canvas!.Polled.Add(this); Poll(); }
    public void Untie() => part.Canvas!.Polled.Remove(this);

    public void Poll()
    {
        var now = value();
        if (shown && EqualityComparer<V>.Default.Equals(now, last)) return;
        (last, shown) = (now, true);
        show(part, now);
    }
}

interface IPolled { void Poll(); }

/// Something to do each time a part comes onto a canvas.
sealed class Arriving<T>(T part, Action<T> act) : IBond where T : Node
{
    public void Tie() => act(part);
    public void Untie() { }
}
