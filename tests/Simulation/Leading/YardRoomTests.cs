using Roadmirth.Simulation;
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

    /// Before another trailer of the row, and beside his own, he read in turn that he has to back up and to drive on.
    [Theory, InlineData("Sawmill_Spot1", -380, -600, 90), InlineData("Market_Spot2", 63, 174, 282), InlineData("Market_Spot1", 81, 185, 102)]
    public void Whoever_presses_the_pedal_that_he_reads_gets_his_trailer(string spot, float x, float z, float turned) =>
        Assert.Null(Fetches.From(RegionRecord.All.First(), "Area_Northfield_" + spot, x, z, turned));

    /// He was led back for a moment, came off the way there, and rolled on for as long as he held S; or he had backed up, read to drive on, and at once to back up again;
    /// or he drove on so fast after a touch that he couldn't halt before the gate.
    [Theory, InlineData("R1_WestgateGarage_Spot1"), InlineData("Area_Northfield_Market_Spot1"), InlineData("Area_Northfield_Sawmill_Spot1")]
    public void Who_steers_himself_and_lets_go_of_the_wheel_gets_it_too(string spot) =>
        Assert.Empty(Fetches.Past(RegionRecord.All.First(), spot));

    /// In a short truck he read in turn that he has to drive on and to back up, and was led through the hall.
    [Theory, InlineData("dumpling"), InlineData("tern"), InlineData("juniper")]
    public void Out_of_his_garage_he_only_drives_past_it_and_backs_up_whichever_pedal_he_tries_first(string truck) =>
        Assert.Empty(Fetches.OutOfGarage(RegionRecord.All.First(), truck, DrivingHelp.Light));
}
