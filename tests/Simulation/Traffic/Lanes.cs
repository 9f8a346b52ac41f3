using System.Collections.Concurrent;
using Roadmirth.World;

namespace Roadmirth.Tests;

/// The regions' lanes, built once for all tests. Nobody writes into them.
static class Lanes
{
    static readonly ConcurrentDictionary<string, Lazy<LaneGraph>> known = new();

    public static LaneGraph Of(string region) =>
        known.GetOrAdd(region, id => new(() => LaneGraphBuilder.Build(new(RegionRecord.Get(id)!), withYards: false))).Value;
}
