using Roadmirth.Simulation;
using Roadmirth.TestDrive;

namespace Roadmirth.Tests;

/// Vehicles where the road climbs.
public sealed class HillTests : TrackTest
{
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
        Assert.InRange(rig.Kmh, 25, 55);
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

    /// Metres a second. Who came down a wet bank gets up it again, with all that his truck may pull.
    [Theory, InlineData("dumpling", "box", 22), InlineData("tern", "box", 32), InlineData("juniper", "log-carrier", 45)]
    public void No_wet_bank_keeps_a_loaded_truck(string truck, string trailer, float tonnes)
    {
        using var bank = new Slope(18);
        var rig = bank.Put(truck, trailer, tonnes);
        rig.Truck.Input.Throttle = 1;
        bank.Track.Run(8);
        Assert.True(rig.Truck.SignedSpeed > 2.2f, $"{rig.Truck.SignedSpeed:0.0} m/s");
    }

    /// Whichever way it stands.
    [Theory, InlineData(22), InlineData(-22)]
    public void A_parked_rig_stays_on_a_wet_bank(float degrees)
    {
        using var bank = new Slope(degrees);
        var rig = bank.Put("dumpling", "box", 22);
        rig.Truck.Brakes.Handbrake = 1;
        rig.Truck.Powertrain!.Engine.Stop();
        bank.Track.Run(1);
        var from = rig.Position;
        bank.Track.Run(30);
        Assert.Equal(0, Vector3.Distance(from, rig.Position), .1f);
    }

    /// Wet grass that rises ahead.
    sealed class Slope(float degrees) : IDisposable
    {
        public Track Track { get; } = new((_, z) => z * MathF.Tan(degrees * MathF.PI / 180), surface: "Terrain");
        public void Dispose() => Track.Dispose();

        public Rig Put(string truck, string trailer, float tonnes)
        {
            var rig = new Rig(Track, truck, trailer, tonnes, turn: Turns.Of(-degrees, 0));
            rig.Truck.Ground.Preset = SurfacePreset.Wet;
            return rig;
        }
    }

    /// In the rain, with no weight behind the cab, on the road and with one side or all of it on the verge.
    [Theory, MemberData(nameof(DrivingTests.Trucks), MemberType = typeof(DrivingTests))]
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
}
