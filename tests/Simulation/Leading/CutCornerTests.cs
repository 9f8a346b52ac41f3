using Roadmirth.TestDrive;
using Roadmirth.World;

namespace Roadmirth.Tests;

/// In the street that he turns into others wait on their own lane.
public sealed class CutCornerTests
{
    [Fact]
    public void A_long_trailer_stays_off_the_other_lane_where_he_is_led_round_to_the_left()
    {
        const float most = 1; // metres: some of them are narrow
        var turns = CutCorners.Drive(RegionRecord.All.First(static one => one.Id == "WorldRegion3"), "lowbed", TurnWay.Left);
        Assert.NotEmpty(turns);
        Assert.All(turns, static turn => Assert.True(turn.Over < most, $"{turn.Where}: {turn.Over:0.0} m"));
    }
}
