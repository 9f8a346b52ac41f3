/*
 * Tests cruise control and what driving leaves behind: the distance in the profile, and dirt on
 * the truck. Most tests start with Drive(), bring the truck to speed with BeginAt or Launch, press
 * V and let game time pass before they look at the controller and at Truck.Speed. Launch,
 * Truck.Speed and the cruise target share one scale, while ShownSpeed is in the figures of the
 * dial. A small component stands in for a red light by stopping the truck in each physics step
 * until it is destroyed.
 */
using Roadmirth.Game.Drive;
using Roadmirth.Game.Shell;
using Roadmirth.Simulation;
using Roadmirth.World;

namespace Roadmirth.Tests;

/// Cruise control in the steps of the dial, and what a road leaves on a truck that rolls.
public sealed class CruiseTests : DriveTest
{
    TruckCruiseControlController Cruise => Game.Find<TruckCruiseControlController>()!;

    /// <summary>
    /// Rows: 43 goes up to the next ten, 40 stands on a step and stays, 12 is raised to the lowest
    /// speed of 25, and 160 comes down to 150.
    /// </summary>
    [Theory]
    [InlineData(43, 50), InlineData(40, 40), InlineData(12, 25), InlineData(160, 150)]
    public void It_begins_at_a_full_step(float speed, float held) => Assert.Equal(held, TruckCruiseControlController.ActivationSpeed(speed));

    [Fact]
    public void It_holds_a_speed_until_he_brakes()
    {
        Drive();
        Truck.Powertrain!.Engine.Run();
        Truck.Brakes.Handbrake = 0;
        GameUiManager.Instance!.ShowAlert("HintHorn", 10); // it doesn't hide why his key does nothing
        // The truck stands, so the key is refused, and the reason must lie on top of the alert
        // that was already open.
        Press(Scan.V);
        Assert.Equal((false, true), (Cruise.IsOn, Cruise.IsRefused));
        Assert.Equal("hint.cruise", (GameUiManager.Instance!.DriverScreen.Sign.Top as AlertScreen)?.Title.Words.Text);
        Truck.Launch(16); // 43 on the dial
        Game.Run(.1);
        Press(Scan.V);
        // 43 on the dial is 16 * 3.6 * .75, rounded; switching on lifts it to the next step, 50.
        Assert.Equal(50, Cruise.ShownSpeed);
        Press(Scan.Equals);
        Assert.Equal(60, Cruise.ShownSpeed);
        for (int i = 0; i < 9; i++) Press(Scan.Equals);
        // Nine more steps from 60 have to end at the truck's own limiter, brought to the dial's
        // scale by the same three quarters.
        Assert.Equal(MathF.Round(Truck.Powertrain.Limiter.Limit * .75f), Cruise.ShownSpeed); // as fast as the truck
        // More presses than there are steps: it stops at 25 and stays on instead of switching
        // itself off.
        for (int i = 0; i < 13; i++) Press(Scan.Minus);
        Assert.Equal(25, Cruise.ShownSpeed);
        Assert.True(Cruise.IsOn);
        Press(Scan.S, .3);
        Assert.False(Cruise.IsOn);
    }

    /// For most of an hour a player only held W.
    [Theory, InlineData(0, false), InlineData(1, true)]
    public void Who_holds_the_throttle_for_long_reads_its_key_once_he_knows_the_road(int deliveries, bool isTold)
    {
        Drive();
        PlayerDataManager.Instance!.PlayerData.missionsCompleted = deliveries;
        RoadNavigator.Instance!.Stop(); // beside the road he had other things to read
        BeginAt(16);
        Game.Input.Press(Scan.W);
        bool isRead = false;
        // Asks after each second and remembers a yes, since the alert may have closed again before
        // the 80 seconds are over.
        for (int second = 0; second < 80; second++)
        {
            Game.Run(1);
            isRead |= GameUiManager.Instance!.IsAlertShown("HintSteady");
        }
        Assert.Equal(isTold, isRead);
    }

    /// It braked against his foot.
    [Fact]
    public void Who_holds_the_throttle_drives_faster_than_it_and_comes_back_to_it()
    {
        Drive();
        BeginAt(12);
        Game.Run(.1);
        Press(Scan.V);
        float held = Truck.Cruise!.Target;
        Press(Scan.W, 8);
        Assert.True(Cruise.IsOn);
        // The throttle takes him at least 2 above the target without switching it off; let go, the
        // truck has 20 seconds to come back to within 1 of it.
        Assert.InRange(Truck.Speed, held + 2, 40);
        Game.Run(20);
        Assert.InRange(Truck.Speed, held - 1, held + 1);
    }

    /// It would take him on into the next river. Who cuts a corner is on the road.
    [Theory, InlineData(150, false), InlineData(5, true)]
    public void It_ends_in_a_meadow(float metres, bool staysOn)
    {
        Drive();
        // The near edge lies 25 metres ahead whatever the length: 150 metres reach from 25 to 175,
        // 5 metres from 25 to 30. The centre is at -.47 and the box 1 high, so its top lies .03
        // above the truck's origin and covers the road.
        var meadow = Truck.Thing.ToWorld(new(0, -.47f, 25 + metres / 2));
        Game.Add(new Thing("Meadow", new Box(150, 1, metres)) { Position = meadow, Rotation = Truck.Thing.WorldRotation, Tag = Surfaces.Terrain });
        BeginAt(16);
        Game.Run(.1);
        Press(Scan.V);
        Assert.True(Cruise.IsOn);
        // About 64 metres at this speed: still within the long meadow, well past the short one.
        Game.Run(4);
        Assert.Equal(staysOn, Cruise.IsOn);
    }

    /// Keeps the truck, as a red light would.
    sealed class Light(VehicleController truck) : Component
    {
        protected override void OnPhysics() => truck.RollGuard.Allow(0, WaitFor.Halt);
    }

    /// Brakes go on for a moment after their light has turned green.
    [Theory, InlineData(0), InlineData(1.9), InlineData(2.1), InlineData(2.3)]
    public void It_drives_on_by_itself_where_the_truck_has_waited_or_slowed_down(float until)
    {
        Drive();
        BeginAt(12);
        Game.Run(.1);
        Press(Scan.V);
        var light = Game.Add(new Thing("Light", new Light(Truck)));
        // Row 0 waits for a halt, the others let go while the truck still rolls. The .01 lets a
        // speed that only comes near zero count as one.
        RunUntil(() => Truck.Speed <= until + .01f);
        light.Destroy();
        Game.Run(8);
        Assert.True(Cruise.IsOn);
        Assert.InRange(Truck.Speed, 4, 17);
    }

    [Fact]
    public void His_way_from_the_gate_on_stands_in_his_profile_even_when_he_leaves_at_once()
    {
        Drive();
        Truck.Powertrain!.Engine.Run();
        Truck.Brakes.Handbrake = 0;
        Truck.Launch(16);
        // The distance counts from the gate on, so measuring starts where the yard ends.
        RunUntil(() => !Simulation.RoadNavigator.Instance!.IsInYard);
        var from = Truck.Thing.WorldPosition;
        Game.Run(3);
        float way = Vector3.Distance(from, Truck.Thing.WorldPosition);
        BackToMenu();
        // The profile counts more than was driven on the land: for a way of 50 it has to grow by
        // 1200 to 1400. The way is the straight line between both places.
        Assert.InRange(PlayerDataManager.Instance!.PlayerData.profile.totalDistanceDriven / way, 24, 28);
    }

    [Fact]
    public void A_track_soils_truck_and_trailer_and_rain_washes_them()
    {
        Drive();
        Truck.Powertrain!.Engine.Run();
        Truck.Brakes.Handbrake = 0;
        // Its centre lies 29 above the truck and it is 2 high, so its top is at 30 and the truck,
        // raised by 30.2, drops onto it. The track must be placed first, as it takes its place
        // from where the truck still stands.
        Game.Add(new Thing("Track", new Box(400, 2, 1000)) { Tag = new("DirtRoad") }).WorldPosition = Truck.Thing.WorldPosition + Vector3.UnitY * 29;
        Truck.Thing.WorldPosition += Vector3.UnitY * 30.2f;
        Game.Physics.Sync();
        var (soil, before) = (Handle.vgd!, 0f);
        foreach (var (puddles, least, most) in new[] { (0f, .005f, .02f), (1f, .05f, .1f) }) // dust, then mud
        {
            (Game.Stage.Air.Puddles, before) = (puddles, soil.currentBodyDirt);
            // Five seconds of driving on a dry track, then five on a wet one, each measured from
            // the dirt there was before.
            for (int i = 0; i < 10; i++) { Truck.Launch(10); Game.Run(.5); }
            Assert.InRange(soil.currentBodyDirt - before, least, most);
        }
        Handle.SetRain(true);
        Handle.SetRainIntensity(1, 1);
        before = soil.currentBodyDirt;
        Game.Run(24);
        // Rain washes slowly. At least .055 has gathered by now, more than 24 seconds may take
        // off, so the truck can't have run out of dirt.
        Assert.InRange(before - soil.currentBodyDirt, .015f, .025f);
        Assert.Equal(1, soil.currentWetness, .1);
    }
}
