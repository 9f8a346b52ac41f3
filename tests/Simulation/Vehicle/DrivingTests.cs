using Roadmirth.Simulation;
using Roadmirth.TestDrive;

namespace Roadmirth.Tests;

/// Vehicles on the road.
public sealed class DrivingTests : TrackTest
{
    [Fact]
    public void Forty_tonnes_speed_up_and_stop_like_a_truck()
    {
        var rig = new Rig(track, trailer: "box", tonnes: 40);
        rig.Truck.Input.Throttle = 1;
        track.Run(41);
        Assert.InRange(rig.Kmh, 74, 86);
        rig.Launch(80);
        rig.Truck.Cruise!.IsActive = false;
        (rig.Truck.Input.Throttle, rig.Truck.Input.Brakes) = (0, 1);
        float from = rig.Position.Z;
        track.Run(6);
        Assert.Equal(0, rig.Truck.Speed, .02f);
        Assert.InRange(rig.Position.Z - from, 38, 45);
    }

    /// Whoever tunes one thing finds out here what else it moved.
    [Fact]
    public void Every_figure_of_the_test_drive_holds() => Assert.DoesNotContain(Figures.Behaviour(), figure => !figure.Holds);

    public static TheoryData<string> Trucks => [.. Content.All<TruckData>().Keys];
    public static TheoryData<string> Trailers => [.. Content.All<TrailerData>().Keys];

    [Theory, MemberData(nameof(Trucks))]
    public void Every_truck_starts_drives_off_and_stays_on_the_road(string truck)
    {
        var rig = new Rig(track, truck, "flatbed", 30);
        rig.Truck.Powertrain!.Engine.Stop();
        track.Run(3);
        Assert.Equal(0, rig.Truck.Powertrain.Engine.Rpm, 1f);
        rig.Truck.Input.State = new() { Engine = true };
        track.Run(2);
        Assert.Equal(rig.Truck.Powertrain.Engine.IdleRpm, rig.Truck.Powertrain.Engine.Rpm, 40f);
        rig.Truck.Input.Throttle = 1;
        track.Run(12);
        Assert.InRange(rig.Kmh, 15, 60);
        rig.Truck.Input.Steering = 1;
        track.Run(3);
        Assert.True(rig.Position.X > 2); // positive turns right
        Assert.Equal("Asphalt", rig.Truck.Ground.Surface.Name);
        Assert.All(rig.All, vehicle => Assert.True(Vector3.Transform(Vector3.UnitY, vehicle.Body.Rotation).Y > .98f));
    }

    [Theory, MemberData(nameof(Trailers))]
    public void Every_trailer_stands_on_its_feet_full_or_empty(string trailer)
    {
        var data = Content.Get<TrailerData>(trailer)!;
        var rig = new Rig(track, at: new(0, 0, 30));
        var standing = rig.Put(trailer, default, data.Chassis.Mass / 1000);
        track.Run(3);
        float pin = Pin();
        standing.Weight.Total = data.Chassis.Mass + data.MostLoad;
        track.Run(3);
        Assert.Equal(1.2f, pin, .02f);
        Assert.Equal(1.2f, Pin(), .02f);
        Assert.True(standing.Body.IsAsleep);
        float Pin() => (standing.Body.Position + Vector3.Transform(data.Kingpin, standing.Body.Rotation)).Y;
    }

    [Fact]
    public void A_truck_that_is_carried_off_with_locked_differentials_drives_on()
    {
        var rig = new Rig(track);
        rig.Truck.Powertrain!.DifferentialLock = 1;
        rig.Truck.Body.IsKinematic = true;
        track.Run(1);
        rig.Truck.Body.IsKinematic = false;
        rig.Truck.Input.Throttle = 1;
        track.Run(3);
        Assert.InRange(rig.Truck.SignedSpeed, 1, 20);
    }

    [Fact]
    public void What_holds_a_truck_is_met_in_the_lowest_gear()
    {
        track.Game.Add(new Thing("Rock", new Box(4, 3, 1) { Centre = new(0, 1.5f, 6) }));
        var rig = new Rig(track);
        rig.Truck.Input.Throttle = 1;
        track.Run(10);
        Assert.Equal(1, rig.Truck.Powertrain!.Transmission.Gear);
    }

    /// Km/h. At a steady speed the gearbox has nothing to do.
    [Theory, InlineData(46), InlineData(52), InlineData(57), InlineData(64), InlineData(72)]
    public void Nobody_changes_gears_on_a_level_road(float speed)
    {
        var rig = new Rig(track, trailer: "box", tonnes: 17);
        rig.Launch(speed);
        (rig.Truck.Cruise!.IsActive, rig.Truck.Cruise.Target) = (true, speed / 3.6f);
        track.Run(8);
        int changes = 0;
        rig.Truck.Powertrain!.Transmission.GearChanged.Listen(track.Game, _ => changes++);
        track.Run(12);
        Assert.InRange(changes, 0, 1);
    }

    /// Else it would stand between the two, and hold him both ways.
    [Theory, MemberData(nameof(Trailers))]
    public void What_a_truck_gets_over_its_trailer_gets_over_too(string trailer)
    {
        track.Game.Add(new Thing("Rock", new Box(1.5f, .62f, 1.5f) { Centre = new(0, .31f, 8) }) { Tag = World.Tags.Wall });
        var rig = new Rig(track, trailer: trailer, tonnes: 30);
        rig.Truck.Input.Throttle = 1;
        track.Run(12);
        Assert.True(rig.Position.Z > 30, $"caught at {rig.Position:0.0}");
    }

    /// With a wheel in the air an open differential would give it all there is.
    [Fact]
    public void One_wheel_in_a_ditch_holds_nobody()
    {
        using var field = new Track((x, z) => x is > .2f and < 2 && z is > -6 and < -2 ? -.5f : 0, .5f, 200, "Terrain");
        var rig = new Rig(field);
        rig.Truck.Input.Throttle = 1;
        field.Run(8);
        Assert.True(rig.Position.Z > 10);
    }

    [Fact]
    public void Rough_ground_shakes_a_rig_but_touches_only_its_wheels()
    {
        using var field = new Track((x, z) => .06f * MathF.Sin(x * 1.3f + z * .9f) + .1f * MathF.Sin(z * .35f), 1, 160, "Terrain");
        var rig = new Rig(field, trailer: "box", tonnes: 40, at: new(0, .2f, -65));
        int touches = 0;
        foreach (var vehicle in rig.All) vehicle.Crashed.Listen(field.Game, _ => touches++);
        rig.Launch(30);
        field.Run(10);
        Assert.Equal(0, touches);
        Assert.InRange(rig.Kmh, 25, 32);
    }

    [Fact]
    public void Nobody_puts_a_truck_nowhere()
    {
        var rig = new Rig(track, trailer: "box", tonnes: 30);
        var at = rig.Position;
        rig.Truck.Thing.WorldPosition = new(float.NaN, 0, 0);
        track.Run(.1);
        rig.Truck.Thing.WorldRotation = new(0, float.PositiveInfinity, 0, 0);
        track.Run(.1);
        rig.Truck.Body.Velocity = new(float.NaN, 0, 0);
        rig.Truck.Launch(float.NaN);
        rig.Truck.Input.State = new() { Steering = float.NaN, Throttle = float.NegativeInfinity };
        track.Run(1);
        Assert.Equal(0, Vector3.Distance(at, rig.Position), .05f);
        Assert.Equal(2, track.Game.Log.Warnings.Count);
    }

    [Fact]
    public void Without_fuel_the_engine_dies_and_the_starter_turns_in_vain()
    {
        var rig = new Rig(track);
        rig.Truck.Tank!.Amount = 0;
        track.Run(1);
        Assert.False(rig.Truck.Powertrain!.Engine.IsRunning);
        rig.Truck.Powertrain.Engine.Start();
        track.Run(.5);
        Assert.True(rig.Truck.Powertrain.Engine is { IsCranking: true, Rpm: > 100 });
        track.Run(2);
        Assert.False(rig.Truck.Powertrain.Engine.IsRunning);
    }
}
