namespace Roadmirth.Game.Foundation;

/// A value that tells others, by themselves, when it changes. Components rather watch a Live value, which forgets them
/// when they go.
public sealed class Observable<T> : IDisposable
{
    T value;

    public Observable(T value, Action<T>? onChanged = null)
    {
        this.value = value;
        if (onChanged != null) AddListener(onChanged);
    }

    public event Action<T>? ValueChanged;

    public T Value { get => value; set => Set(value); }
    public static implicit operator T(Observable<T> observable) => observable.value;

    public void Set(T next)
    {
        if (EqualityComparer<T>.Default.Equals(value, next)) return;
        value = next;
        Invoke();
    }

    /// One listener's mistake never reaches the next.
    public void Invoke()
    {
        foreach (var listener in Delegate.EnumerateInvocationList(ValueChanged))
            try { listener(value); }
            catch (Exception mistake) { GameHost.Current.Log.Error(null, "a listener", mistake); }
    }

    public void AddListener(Action<T> handler) => ValueChanged += handler;
    public void RemoveListener(Action<T> handler) => ValueChanged -= handler;

    public void Dispose() => (ValueChanged, value) = (null, default!);
}
