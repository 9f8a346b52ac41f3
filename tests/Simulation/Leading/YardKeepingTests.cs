using Roadmirth.TestDrive;
using Roadmirth.World;

namespace Roadmirth.Tests;

/// Somebody who turns in at a gate and steers no more.
public sealed class YardKeepingTests
{
    [Theory, InlineData("Market"), InlineData("PumpValley")]
    public void W_and_S_alone_lead_to_what_he_wants_there_and_out_again(string place)
    {
        var visits = YardVisits.Drive(RegionRecord.All.First(), "box", place).ToList();
        Assert.True(visits.Sum(static visit => visit.All) > 1);
        Assert.Empty(visits.SelectMany(static visit => visit.Faults));
    }
}
