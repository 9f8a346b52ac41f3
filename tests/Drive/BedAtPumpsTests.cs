/*
 * A tired driver must be offered a bed at a fuel station that lies on his way. The test puts the
 * truck 30 metres before a pump, checks that no bed is listed while he is awake, tires him, and
 * has him led there. He then holds the throttle, and the truck has to stop at the pump by itself.
 */
using Roadmirth.Game.Drive;
using Roadmirth.Game.Navigation;
using Roadmirth.Simulation;
using Roadmirth.World;

namespace Roadmirth.Tests;

/// Rest areas lie on slow roads, fuel stations on those that everybody takes.
public sealed class BedAtPumpsTests : FirstJobTest
{
    [Fact]
    public void Who_yawns_is_led_past_the_pumps_beside_his_way_and_sleeps_there()
    {
        const float before = 30, wide = 90; // metres
        GoToMenu();
        StartFirstJob();
        SetOut();
        Game.Find<Roadmirth.Game.Drive.Driver>()!.Help = DrivingHelp.Full;
        var (region, driver, gps) = (RegionRecord.Get("WorldRegion1")!, PlayerStatusManager.Instance!, Game.Find<MapGps>()!);
        var pump = region.Stops.First(static stop => stop.Id == "R1_PumpValley").Services![0];
        var (root, shift) = (RoadNavigator.Instance!.WorldRoot!, region.Placement.WorldPosition.At);
        // The box is two metres high and its middle lies one below the pump, so its top is level
        // with it. It reaches 45 metres each way, which covers the start.
        root.Add(new Thing("Ground", new Box(wide, 2, wide)) { Position = shift + pump.At - Vector3.UnitY, Tag = Surfaces.Road });
        Game.Find<VehicleRecoveryManager>()!.ResetPositionToPose(root.ToWorld(shift + pump.Beside(0, -before).At), Turns.Of(0, (float)pump.Heading));
        Game.Run(1);
        Assert.DoesNotContain(MapPlaces.Beds, static bed => bed.Name == "Bed"); // who is awake finds only pumps there
        driver.SetFatigue(70);
        Game.Run(.5);
        gps.LeadToBed();
        Assert.Equal("Valley Fuel", gps.Title?.Text);
        Game.Input.Press(Scan.W);
        Assert.InRange(RunUntil(() => Truck.Speed < .1f && driver.Panel.IsOpen), 0, 40);
        Game.Input.Release(Scan.W);
        Press(Scan.F);
        Assert.True(driver.IsResting);
    }
}
