using Roadmirth.Simulation;
using Roadmirth.TestDrive;

namespace Roadmirth.Tests;

/// How a rig holds together.
public sealed class CoupledRigTests : TrackTest
{
    [Fact]
    public void Uncouples_on_a_slope_without_rolling_away()
    {
        const float grade = .08f;
        using var hill = new Track((_, z) => z * grade);
        var rig = new Rig(hill, trailer: "box", tonnes: 30, turn: Quaternion.CreateFromAxisAngle(Vector3.UnitX, -MathF.Atan(grade)), parked: true);
        hill.Run(2);
        var (truck, trailer) = (rig.Position, rig.Trailer!.Body.Position);
        rig.Hitch.Detach();
        hill.Run(5);
        Assert.Equal(0, Vector3.Distance(truck, rig.Position), .06f);
        Assert.Equal(0, Vector3.Distance(trailer, rig.Trailer.Body.Position), .06f);
    }

    [Fact]
    public void A_second_trailer_hangs_on_the_first()
    {
        var rig = new Rig(track, at: new(0, 0, 4.26f));
        var flatbed = Content.Get<TrailerData>("flatbed")!;
        var front = VehicleFactory.BuildDouble(flatbed with { FifthWheel = new(0, 1.2f, -11.4f) }, flatbed);
        track.Game.Add(front);
        var both = front.All<VehicleController>();
        foreach (var trailer in both) trailer.Weight.Total = 18_000;
        track.Run(3);
        Assert.Equal(44_900, rig.Truck.RigMass);
        foreach (var vehicle in new[] { rig.Truck, both[0], both[1] }) vehicle.Launch(20);
        rig.Truck.Input.Steering = .5f;
        track.Run(3);
        rig.Truck.Input.Steering = 0;
        track.Run(3);
        Assert.All(both, trailer => Assert.True(trailer.Kingpin!.Hitch!.Joint!.Error < .005f));
        Assert.True(Math.Abs(both[0].Hitch!.Joint!.Yaw) < 3);
        rig.Hitch.Detach();
        Assert.True(both[0].Hitch!.IsAttached);
    }

    /// A box is wide, and cabs end close before its corners.
    [Theory, InlineData(45, .4f), InlineData(-45, 0)]
    public void A_trailer_that_is_coupled_askew_and_at_speed_swings_past_the_cab(float yaw, float aside)
    {
        const float away = 9, quick = 3, touches = .05f; // metres, m/s
        var rig = new Rig(track, "heron", turn: Turns.Of(0, yaw));
        var trailer = rig.Put("box", rig.Truck.Thing.ToWorld(rig.Hitch.At with { X = aside, Y = 0, Z = rig.Hitch.At.Z - away }), 20);
        var cab = Content.Get<TruckData>("heron")!.Chassis.Boxes[0];
        var nose = trailer.Bounds.Max;
        float deepest = 0;
        for (int i = 0; i < 400; i++)
        {
            rig.Truck.Powertrain!.Transmission.Direction = -1;
            rig.Truck.Input.State = rig.Truck.Input.State with { Throttle = rig.Truck.Speed > quick ? 0 : .8f };
            track.Step();
            foreach (float side in (ReadOnlySpan<float>)[-nose.X, nose.X])
                if (rig.Truck.Thing.ToLocal(trailer.Thing.ToWorld(nose with { X = side })) is var corner && Math.Abs(corner.X) < cab.Size.X / 2) deepest = Math.Max(deepest, corner.Z - (cab.At.Z - cab.Size.Z / 2));
        }
        Assert.True(rig.Hitch.IsAttached);
        Assert.InRange(deepest, 0, touches);
    }
}
