using System.Diagnostics;

namespace Roadmirth.Engine;

/// How long each type of component takes and how much garbage it leaves, for whoever wants to know which newcomer is dear.
public sealed class Timings
{
    readonly Dictionary<Type, (long Ticks, long Bytes)> costs = [];

    internal void Run(Component component, Moment moment)
    {
        long bytes = GC.GetAllocatedBytesForCurrentThread(), start = Stopwatch.GetTimestamp();
        try { component.Run(moment); }
        finally
        {
            var before = costs.GetValueOrDefault(component.GetType());
            costs[component.GetType()] = (before.Ticks + Stopwatch.GetTimestamp() - start, before.Bytes + GC.GetAllocatedBytesForCurrentThread() - bytes);
        }
    }

    /// Since it began, the slowest first.
    public IEnumerable<(string Name, double Milliseconds, long Bytes)> All =>
        costs.OrderByDescending(static one => one.Value.Ticks).Select(static one => (one.Key.Name, one.Value.Ticks * 1000d / Stopwatch.Frequency, one.Value.Bytes));
}
