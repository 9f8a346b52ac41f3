using System.Diagnostics;

namespace Roadmirth.Engine;

/// How long each type of component takes, for whoever wants to know which newcomer is dear.
public sealed class Timings
{
    readonly Dictionary<Type, long> ticks = [];

    internal void Run(Component component, Moment moment)
    {
        long start = Stopwatch.GetTimestamp();
        try { component.Run(moment); }
        finally { ticks[component.GetType()] = ticks.GetValueOrDefault(component.GetType()) + Stopwatch.GetTimestamp() - start; }
    }

    /// Milliseconds since it began, the dearest first.
    public IEnumerable<(string Name, double Milliseconds)> All =>
        ticks.OrderByDescending(static one => one.Value).Select(static one => (one.Key.Name, one.Value * 1000d / Stopwatch.Frequency));
}
