using Roadmirth.Simulation;
using Roadmirth.TestDrive;

namespace Roadmirth.Tests;

/// Vehicles on the road.
public sealed class DrivingTests : IDisposable
{
    readonly Track track = new();

    public void Dispose()
    {
        Assert.Empty(track.Game.Log.Errors);
        track.Dispose();
    }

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
    public void A_blow_is_damage_and_a_touch_is_none()
    {
        var rig = new Rig(track);
        track.Game.Add(new Thing("Wall", new Box(20, 4, 2) { Centre = new(0, 2, 30) }));
        var heard = new List<float>();
        rig.Truck.Damage.Changed.Listen(track.Game, heard.Add);
        rig.Launch(30);
        track.Run(6);
        Assert.InRange(rig.Truck.Damage.Amount, .2f, .6f);
        Assert.Equal(rig.Truck.Damage.Amount, heard[^1]);
        rig.Truck.Damage.Repair();
        Assert.Equal(0, heard[^1]);
        track.Run(2);
        Assert.Equal(0, rig.Truck.Damage.Amount);
    }

    [Fact]
    public void A_traffic_car_follows_its_driver_until_it_is_hit()
    {
        var car = track.AddCar(new(0, 0, 60));
        car.Velocity = default;
        var rig = new Rig(track);
        track.Run(1);
        Assert.False(car.IsHit);
        rig.Launch(40);
        car.Hit.Listen(track.Game, () => (rig.Truck.Cruise!.IsActive, rig.Truck.Input.Brakes) = (false, 1));
        track.Run(12);
        Assert.True(car.IsHit);
        Assert.InRange(car.Body.Position.Z, 64, 110);
        Assert.InRange(car.Body.Position.Y, -.05f, .05f);
        Assert.Equal(0, car.Body.Velocity.Length(), .1f);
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
    public void Stopped_on_a_hill_it_stays_there_and_starts_without_rolling_back()
    {
        const float grade = .1f;
        using var hill = new Track((_, z) => z * grade);
        var rig = new Rig(hill, trailer: "tanker", tonnes: 38, turn: Quaternion.CreateFromAxisAngle(Vector3.UnitX, -MathF.Atan(grade)));
        hill.Run(2);
        var from = rig.Position;
        hill.Run(10);
        Assert.Equal(0, Vector3.Distance(from, rig.Position), .05f);
        rig.Truck.Input.Throttle = .8f;
        float least = 0;
        for (int i = 0; i < 250; i++)
        {
            hill.Step();
            least = Math.Min(least, rig.Position.Z - from.Z);
        }
        Assert.InRange(least, -.1f, 0);
        Assert.True(rig.Kmh > 5);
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
