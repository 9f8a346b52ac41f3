using Roadmirth.TestDrive;
using Roadmirth.World;

namespace Roadmirth.Tests;

/// Who turned round in a town street by hand let go of the wheel before he was round, and his truck drove into a house.
public sealed class TurnaboutTests
{
    [Fact]
    public void Who_turns_round_in_a_street_and_only_holds_W_then_hits_no_house_and_comes_back_to_the_road()
    {
        var (all, faults) = Turnabouts.Drive(RegionRecord.All.First(static record => record.Id.EndsWith('2')), "dump", apart: 30, "MarketStreet");
        Assert.InRange(all, 10, 60);
        Assert.True(faults.Count == 0, string.Join('\n', faults));
    }
}
