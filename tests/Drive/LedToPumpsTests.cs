using Roadmirth.Game.Drive;
using Roadmirth.Game.Navigation;
using Roadmirth.Simulation;
using Roadmirth.World;

namespace Roadmirth.Tests;

/// Rest areas lie on slow roads, fuel stations on those that everybody takes: there he fills up, and may sleep.
public sealed class LedToPumpsTests : FirstJobTest
{
    const float before = 30, wide = 90; // metres

    /// In the lane of its pumps, with a job elsewhere.
    void RollTowardsPumps()
    {
        GoToMenu();
        StartFirstJob();
        SetOut();
        Game.Find<Roadmirth.Game.Drive.Driver>()!.Help = DrivingHelp.Full;
        var region = RegionRecord.Get("WorldRegion1")!;
        var pump = region.Stops.First(static stop => stop.Id == "R1_PumpValley").Services![0];
        var (root, shift) = (RoadNavigator.Instance!.WorldRoot!, region.Placement.WorldPosition.At);
        root.Add(new Thing("Ground", new Box(wide, 2, wide)) { Position = shift + pump.At - Vector3.UnitY, Tag = Surfaces.Road });
        Game.Find<VehicleRecoveryManager>()!.ResetPositionToPose(root.ToWorld(shift + pump.Beside(0, -before).At), Turns.Of(0, (float)pump.Heading));
        Game.Run(1);
    }

    [Fact]
    public void Who_yawns_is_led_past_the_pumps_beside_his_way_and_sleeps_there()
    {
        RollTowardsPumps();
        var (driver, gps) = (PlayerStatusManager.Instance!, Game.Find<MapGps>()!);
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

    [Fact]
    public void Whose_fuel_is_low_is_led_to_a_pump_by_one_key_and_halts_there_with_his_foot_down()
    {
        RollTowardsPumps();
        var (fuel, gps) = (FuelManager.Instance!, Game.Find<MapGps>()!);
        Game.Run(5);
        fuel.SetFuelAmount(40, true);
        Assert.True(fuel.Alerts.Low.IsOpen);
        Press(Scan.R);
        Assert.Equal(("Valley Fuel", false), (gps.Title?.Text, fuel.Alerts.Low.IsOpen));
        fuel.SetFuelAmount(15, true);
        Assert.False(fuel.Alerts.Low.IsOpen); // he is on his way there
        Game.Input.Press(Scan.W);
        Game.Run(2);
        Assert.InRange(RunUntil(() => Truck.Speed < .1f && fuel.Panel.IsOpen), 0, 40);
        Game.Run(3);
        Assert.True(gps.IsSet && fuel.Panel.IsOpen);
        Game.Input.Release(Scan.W);
        Game.Run(.3);
        Assert.False(gps.IsSet); // on with his job
        Press(Scan.F, 2);
        Assert.InRange(fuel.GetFuel(), 30, 60);
    }
}
