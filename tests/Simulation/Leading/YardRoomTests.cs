using Roadmirth.TestDrive;
using Roadmirth.World;

namespace Roadmirth.Tests;

/// Nobody stands well before his first trailer.
public sealed class YardRoomTests
{
    [Fact]
    public void From_anywhere_in_a_yard_W_and_S_alone_lead_under_the_trailer() =>
        Assert.Empty(PoorStarts.Drive(RegionRecord.All.First(), "box", "Larkwood_Forest_Spot1").First().Faults);

    /// His first own truck stands beside it.
    [Fact]
    public void From_anywhere_at_his_garage_too() =>
        Assert.Empty(PoorStarts.AtGarages(RegionRecord.All.First()).Single().Faults);
}
