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

    /// However softly it comes down, and only once.
    [Fact]
    public void A_fall_on_the_side_costs_something()
    {
        var rig = new Rig(track);
        track.Run(1);
        rig.Truck.Thing.WorldRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, 1.5f);
        rig.Truck.Thing.WorldPosition = new(0, 1.4f, 0);
        track.Run(10);
        Assert.True(rig.Truck.Flip.IsFlipped);
        Assert.InRange(rig.Truck.Damage.Amount, .05f, .1f);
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

    /// What each truck is sold to pull, on the steepest hill that there is.
    [Theory, InlineData("dumpling", "box", 14), InlineData("anvil", "lowbed", 50)]
    public void A_full_load_goes_up_every_hill_in_one_gear(string truck, string trailer, float load)
    {
        const float steepest = .071f, foot = 60;
        using var hill = new Track((_, z) => Math.Max(0, z - foot) * steepest, 40, 200);
        var rig = new Rig(hill, truck, trailer, load + (Content.Get<TruckData>(truck)!.Chassis.Mass + Content.Get<TrailerData>(trailer)!.Chassis.Mass) / 1000);
        rig.Launch(50);
        rig.Truck.Cruise!.IsActive = false;
        rig.Truck.Input.Throttle = 1;
        hill.Run(40);
        int changes = 0;
        rig.Truck.Powertrain!.Transmission.GearChanged.Listen(hill.Game, _ => changes++);
        hill.Run(30);
        Assert.InRange(changes, 0, 1);
        Assert.InRange(rig.Kmh, 25, 40);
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

    /// Miles an hour as the driver reads them, and what a wall then does: with a tractor as with forty tonnes behind it.
    [Theory]
    [InlineData(3, 0, .02f)]
    [InlineData(20, .04f, .1f)]
    [InlineData(35, .2f, .32f)]
    [InlineData(55, .9f, 1)]
    public void A_crash_costs_what_a_player_expects(float shown, float least, float most)
    {
        track.Game.Add(new Thing("Wall", new Box(40, 4, 2) { Centre = new(0, 2, 40) }));
        var alone = new Rig(track, at: new(-8, 0, 0));
        var loaded = new Rig(track, trailer: "box", tonnes: 40, at: new(8, 0, 0));
        foreach (var rig in (Rig[])[alone, loaded])
        {
            rig.Launch(shown * 1.609f / .75f);
            rig.Truck.Crashed.Listen(track.Game, _ => rig.Truck.Cruise!.IsActive = false);
        }
        track.Run(shown < 10 ? 25 : 8);
        Assert.InRange(alone.Truck.Damage.Amount, least, most);
        Assert.InRange(loaded.Truck.Damage.Amount, least, most);
        Assert.InRange(loaded.Trailer!.Damage.Amount, .3f * (least - .04f), most); // its load stops as hard
        float before = alone.Truck.Damage.Amount;
        alone.Truck.Input.Throttle = 1; // leaning on it costs nothing more
        track.Run(5);
        Assert.Equal(before, alone.Truck.Damage.Amount, .01f);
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

    /// However deep a truck is put into something, it is only scratched by standing there.
    [Theory, InlineData(-3.4f), InlineData(-4.4f), InlineData(.6f)]
    public void Only_what_moves_does_harm(float from)
    {
        track.Game.Add(new Thing("Planks", new Box(2.5f, 3, 6.1f) { Centre = new(.8f, 1.5f, from - 2) }));
        var rig = new Rig(track, parked: true);
        track.Run(20);
        Assert.InRange(rig.Truck.Damage.Amount, 0, .005f); // scratches
    }

    /// Degrees. Both the tractor alone and a full rig get up a meadow that looks gentle, from a standstill.
    [Theory, InlineData(7, false), InlineData(10, false), InlineData(13, false), InlineData(10, true)]
    public void Grass_can_be_climbed(float degrees, bool isWet)
    {
        float grade = MathF.Tan(degrees * MathF.PI / 180);
        using var meadow = new Track((_, z) => z * grade, surface: "Terrain");
        var turn = Quaternion.CreateFromAxisAngle(Vector3.UnitX, -MathF.Atan(grade));
        Rig[] rigs = [new(meadow, at: new(-8, 0, 0), turn: turn), new(meadow, "tern", "box", 25, new(8, 0, 0), turn)];
        foreach (var rig in rigs) (rig.Truck.Ground.Preset, rig.Truck.Input.Throttle) = (isWet ? SurfacePreset.Wet : SurfacePreset.Dry, 1);
        meadow.Run(12);
        Assert.All(rigs, rig => Assert.True(rig.Position.Z > 12, $"only {rig.Position.Z:0.0} m"));
    }

    /// In the rain, with no weight behind the cab, on the road and with one side or all of it on the verge.
    [Theory, MemberData(nameof(Trucks))]
    public void An_empty_truck_speeds_up_on_every_wet_hill(string truck)
    {
        const float steepest = .08f, verge = .01f;
        var turn = Quaternion.CreateFromAxisAngle(Vector3.UnitX, -MathF.Atan(steepest));
        foreach (float from in (float[])[-50, 0, 50])
        {
            using var hill = new Track((_, z) => z * steepest);
            Vector3 near = new(from, -400 * steepest + verge, -400), far = new(from, 400 * steepest + verge, 400), wide = new(100, 0, 0);
            hill.Game.Add(new Thing("Verge", new Triangles([near, near + wide, far, far + wide], [0, 2, 1, 1, 2, 3])) { Tag = new("Terrain") });
            var rig = new Rig(hill, truck, turn: turn);
            (rig.Truck.Ground.Preset, rig.Truck.Input.Throttle) = (SurfacePreset.Wet, 1);
            int lowest = 99;
            hill.Run(5);
            rig.Truck.Powertrain!.Transmission.GearChanged.Listen(hill.Game, gear => lowest = Math.Min(lowest, gear));
            hill.Run(15);
            Assert.True(rig.Kmh > 40 && lowest > 4, $"verge from {from} m: {rig.Kmh:0} km/h, down to gear {lowest}");
        }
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

    /// Seen from above: how the house is turned, and how far beside its middle the truck meets the corner.
    [Theory]
    [InlineData(45, 1.1f)]
    [InlineData(45, -1.1f)]
    public void A_corner_that_is_grazed_lets_a_truck_slide_by(float turned, float aside)
    {
        var turn = Turns.Of(0, turned);
        var corner = new[] { new Vector3(-5, 0, -4), new(5, 0, -4), new(-5, 0, 4), new(5, 0, 4) }.Select(one => Vector3.Transform(one, turn)).MinBy(one => one.Z);
        track.Game.Add(new Thing("House", new Box(10, 6, 8) { Centre = new(0, 3, 0), Friction = .1f }) { Position = new Vector3(aside, 0, 20) - corner, Rotation = turn });
        var rig = new Rig(track, trailer: "box", tonnes: 25);
        rig.Truck.Input.Throttle = .5f;
        track.Run(12);
        Assert.True(rig.Position.Z > 20 && rig.Truck.Speed > 2, $"caught at {rig.Position:0.0}");
    }

    /// Metres between their middles. Nobody drives through a car, and it costs something, however heavy he is.
    [Theory, InlineData(0), InlineData(.9f), InlineData(-1.4f)]
    public void A_car_is_solid_also_head_on(float aside)
    {
        var rig = new Rig(track, "tern", "log-carrier", 30);
        rig.Launch(60);
        var car = track.AddCar(new(aside, 0, 90));
        car.Thing.WorldRotation = Turns.Of(0, 180);
        car.Velocity = new(0, 0, -14);
        for (int step = 0; step < 400; step++)
        {
            track.Step();
            var (min, max) = rig.Truck.Bounds;
            var at = rig.Truck.Thing.ToLocal(car.Body.Position);
            Assert.False(at.X > min.X && at.X < max.X && at.Z > min.Z && at.Z < max.Z && at.Y < max.Y, $"inside the truck: {at}");
        }
        Assert.True(car.IsHit);
        Assert.InRange(rig.Truck.Damage.Amount, .02f, .12f);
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
