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

    /// His way turned right out of the gate, and at once left into the next one: he gathered speed, and was past it before he was led there.
    [Theory, InlineData(DrivingHelp.Full), InlineData(DrivingHelp.ButTurns)]
    public void Out_of_a_workshop_W_alone_leads_through_the_gate_next_door(DrivingHelp help) =>
        Assert.Empty(SetOuts.Drive(RegionRecord.All.ElementAt(1), "juniper", "R2_Service", help: help).Faults);

    /// Who had braked at its price tag drove on into the fence. Who had touched a key drove out over the grass.
    [Theory, InlineData("PumpValley", "juniper", DrivingHelp.Full), InlineData("PumpValley", "juniper", DrivingHelp.Light), InlineData("WestgateGarage", "dumpling", DrivingHelp.Light), InlineData("Northfield_Market", "dumpling", DrivingHelp.Light)]
    public void W_alone_leads_out_from_wherever_one_can_stand_at_a_stop(string stop, string truck, DrivingHelp help) =>
        Assert.Empty(SetOuts.Drive(RegionRecord.All.First(), truck, stop, help: help).Faults);
}
