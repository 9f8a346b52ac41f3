using Roadmirth.Simulation;
using Roadmirth.TestDrive;
using Roadmirth.World;

namespace Roadmirth.Tests;

/// A parked truck looks across its yard's lane, straight at the road and whatever lies beyond.
public sealed class SetOutTests
{
    [Fact]
    public void Out_of_every_garage_W_alone_leads_onto_the_road_also_after_a_touch_of_another_key() =>
        Assert.Empty(RegionRecord.All.SelectMany(static record => SetOuts.Drive(record, "juniper", "arage", static stand => stand.StartsWith("slot")).Faults));

    /// Who had braked at its price tag drove on into the fence.
    [Theory, InlineData(DrivingHelp.Full), InlineData(DrivingHelp.Light)]
    public void Out_of_a_fuel_station_W_alone_leads_from_either_pump_and_from_where_it_is_bought(DrivingHelp help) =>
        Assert.Empty(SetOuts.Drive(RegionRecord.All.First(), "juniper", "PumpValley", help: help).Faults);
}
