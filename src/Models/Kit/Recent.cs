namespace Roadmirth.Models;

/// The last few things that were asked for, each built once. Whoever tries on everything there is doesn't fill the memory.
sealed class Recent<K, V>(int most) where K : notnull
{
    readonly LinkedList<(K Key, Lazy<V> Value)> last = [];

    /// On whatever thread asks. A second one waits for the first.
    public V Get(K key, Func<K, V> build)
    {
        Lazy<V> value;
        lock (last)
        {
            var known = last.First;
            while (known != null && !known.Value.Key.Equals(key)) known = known.Next;
            if (known != null) last.Remove(known);
            else known = new((key, new(() => build(key))));
            last.AddFirst(known);
            if (last.Count > most) last.RemoveLast();
            value = known.Value.Value;
        }
        return value.Value;
    }

    /// It is there already: asking takes no time.
    public bool Has(K key)
    {
        lock (last) return last.Any(one => one.Key.Equals(key) && one.Value.IsValueCreated);
    }
}
