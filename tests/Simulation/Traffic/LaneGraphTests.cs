using Roadmirth.World;

namespace Roadmirth.Tests;

public sealed class LaneGraphTests
{
    static readonly RegionRecord region = RegionRecord.All.First();

    static IReadOnlyList<string> Remarks(RegionRecord record) => LaneGraphBuilder.Build(new(record), withYards: false).Remarks;

    [Fact]
    public void NamesWhatIsWrongWithTheRoads()
    {
        var lit = region.Junctions.First(junction => junction.Signals != null);
        var dark = lit with { Signals = lit.Signals! with { Groups = 1 } };
        var stub = region.Roads.First(road => !road.IsYard) with { Id = "Stub", Points = [new(0, 0)], Sections = [] };
        var nowhere = stub with { Id = "Nowhere", Points = [new(0, 0), new(0, 200)] };

        var remarks = Remarks(region with { Junctions = [.. region.Junctions.Select(j => j == lit ? dark : j)], Roads = [.. region.Roads, stub, nowhere] });

        Assert.Contains(remarks, remark => remark.StartsWith($"{lit.Id} has signals without a group"));
        Assert.Contains("Stub has no length", remarks);
        Assert.Contains(remarks, remark => remark.StartsWith("Nowhere: ") && remark.EndsWith("lead nowhere and stay without traffic"));
    }

    [Fact]
    public void AllRegionsAreInOrder() => Assert.Empty(RegionRecord.All.SelectMany(record => Lanes.Of(record.Id).Remarks));
}
