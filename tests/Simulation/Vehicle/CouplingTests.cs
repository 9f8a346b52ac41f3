using Roadmirth.Simulation;
using Roadmirth.TestDrive;
using Roadmirth.World;

namespace Roadmirth.Tests;

/// Truck and trailer finding and leaving each other.
public sealed class CouplingTests : TrackTest
{
    readonly List<string> heard = [];

    (Rig Rig, VehicleController Trailer) Apart(float distance = 0)
    {
        var rig = new Rig(track, at: new(0, 0, 4.26f + distance)); // fifth wheel above the origin
        var trailer = rig.Put("box", default, 20);
        rig.Hitch.Attached.Listen(track.Game, _ => heard.Add("truck has it"));
        rig.Hitch.Detached.Listen(track.Game, _ => heard.Add("truck lost it"));
        trailer.Kingpin!.Attached.Listen(track.Game, _ => heard.Add("trailer hangs"));
        trailer.Kingpin.Detached.Listen(track.Game, _ => heard.Add("trailer stands"));
        return (rig, trailer);
    }

    [Fact]
    public void Couples_as_the_kingpin_arrives_and_not_again_until_it_has_left()
    {
        var (rig, trailer) = Apart();
        track.Run(2);
        Assert.True(rig.Hitch.IsAttached && rig.Hitch.Joint!.Error < .005f && !trailer.Wheels.FeetDown);
        rig.Truck.Lights.LowBeam = true;
        track.Run(.1);
        Assert.True(trailer.Lights.LowBeam);
        rig.Hitch.Detach();
        Assert.Equal(["truck has it", "trailer hangs", "trailer stands", "truck lost it"], heard); // within the call
        track.Run(3);
        Assert.False(rig.Hitch.IsAttached);
        Assert.Null(rig.Hitch.Joint);
        Assert.Equal(0, trailer.Lights.State);
        Assert.True(trailer.Wheels.FeetDown);

        var parked = trailer.Body.Position;
        rig.Truck.Input.Throttle = .4f;
        track.Run(4);
        Assert.True(rig.Position.Z > 8);
        Assert.Equal(0, Vector3.Distance(parked, trailer.Body.Position), .02f);

        rig.Truck.Powertrain!.Transmission.Direction = -1;
        for (int i = 0; i < 2000 && !rig.Hitch.IsAttached; i++)
        {
            rig.Truck.Input.Throttle = rig.Truck.SignedSpeed > -1 ? .4f : 0;
            track.Step();
        }
        Assert.True(rig.Hitch.IsAttached);
    }

    /// A rig that was left on a slope is set down in two parts, a little apart.
    [Theory, InlineData(false), InlineData(true)]
    public void Who_was_coupled_when_he_was_left_is_so_again(bool wasCoupled)
    {
        var (rig, trailer) = Apart(distance: 1.1f);
        trailer.Kingpin!.IsExpected = wasCoupled;
        track.Run(3);
        Assert.Equal(wasCoupled, rig.Hitch.IsAttached);
        Assert.True(!wasCoupled || rig.Hitch.Joint!.Error < .01f);
    }

    [Fact]
    public void On_request_only_when_it_is_told_so()
    {
        var (rig, trailer) = Apart();
        rig.Hitch.AttachOnEnter = false;
        track.Run(1);
        Assert.False(rig.Hitch.IsAttached);
        rig.Truck.Input.State = new() { Couple = true };
        track.Run(.1);
        Assert.Same(trailer.Kingpin, rig.Hitch.Trailer);
        Assert.False(rig.Hitch.Attach(trailer.Kingpin!)); // twice
        rig.Truck.Input.State = new() { Couple = true }; // in the same moment he still means it
        track.Run(1);
        Assert.True(rig.Hitch.IsAttached);
        rig.Truck.Input.State = new() { Couple = true };
        track.Run(.1);
        Assert.False(rig.Hitch.IsAttached);
    }

    /// By a key pressed with his foot on the throttle.
    [Fact]
    public void Who_has_backed_on_under_a_trailer_that_he_let_go_can_couple_it_again()
    {
        var (rig, _) = Apart();
        track.Run(2);
        rig.Truck.Powertrain!.Transmission.Direction = -1;
        rig.Truck.Input.State = new() { Couple = true };
        for (float t = 0; t < 6; t += .1f)
        {
            rig.Truck.Input.Throttle = rig.Truck.SignedSpeed > -1 ? .6f : 0;
            track.Run(.1f);
        }
        Assert.False(rig.Hitch.IsAttached);
        rig.Truck.Input.State = new() { Couple = true };
        track.Run(3);
        Assert.True(rig.Hitch.IsAttached && rig.Hitch.Joint!.Error < .01f);
    }

    /// However quickly he changes pedals. He brakes before he backs up.
    [Fact]
    public void Whoever_has_his_trailer_is_held_until_he_drives_on_and_then_backs_up_as_he_likes()
    {
        const float step = .02f, rolls = .3f; // seconds, m/s
        var (rig, _) = Apart(distance: 4);
        var (hand, nowhere) = (new LeadingHand(RoadNetwork.Whole), new Vector3(1e5f, 0, 1e5f));
        Hold(-1, 12);
        Assert.True(rig.Hitch.IsAttached && hand.HasToDriveOn);
        Assert.InRange(rig.Truck.Speed, 0, .1f);
        Hold(1, 3);
        float halted = rig.Position.Z;
        Hold(-1, 8);
        Assert.True(rig.Position.Z < halted - 2);

        void Hold(int way, float seconds)
        {
            for (float t = 0; t < seconds; t += step)
            {
                bool brakes = rig.Truck.SignedSpeed * way < -rolls;
                if (!brakes) rig.Truck.Powertrain!.Transmission.Direction = way;
                rig.Truck.Input.State = new() { Throttle = brakes ? 0 : .5f, Brakes = brakes ? 1 : 0 };
                rig.Truck.Input.Steering = hand.Lead(rig.Truck, rig.Position + nowhere, 0, step, null);
                track.Step(step);
            }
        }
    }

    [Fact]
    public void On_the_road_the_key_does_nothing_and_a_lost_trailer_brakes_by_itself()
    {
        var (rig, trailer) = Apart();
        track.Run(2);
        foreach (var vehicle in new[] { rig.Truck, trailer }) vehicle.Launch(15);
        track.Run(.5);
        rig.Truck.Input.State = new() { Couple = true };
        track.Run(.2);
        Assert.True(rig.Hitch.IsAttached);
        rig.Hitch.Detach();
        track.Run(5);
        Assert.InRange(rig.Truck.Speed, 12, 16);
        Assert.Equal(0, trailer.Speed, .1f);
        Assert.True(Vector3.Transform(Vector3.UnitY, trailer.Body.Rotation).Y > .95f);
    }

    [Fact]
    public void Nobody_couples_what_is_out_of_reach()
    {
        var (rig, trailer) = Apart(distance: 1);
        track.Run(.5);
        Assert.False(rig.Hitch.Attach() || rig.Hitch.Attach(trailer.Kingpin!));
        Assert.Empty(heard);
    }

    [Fact]
    public void A_coupled_trailer_brakes_and_shines_with_its_truck()
    {
        var (rig, trailer) = Apart();
        track.Run(2);
        rig.Truck.Lights.LowBeam = rig.Truck.Lights.RightSwitch = true;
        rig.Truck.Input.Brakes = .5f;
        track.Run(1);
        Assert.Equal(.5f, trailer.Brakes.Pressure, .01f);
        Assert.True(trailer.Lights.IsLit(Lamps.Tail) && trailer.Lights.RightSwitch && trailer.Lights.IsLit(Lamps.Brake));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Either_may_vanish_while_coupled(bool truckGoes)
    {
        var (rig, trailer) = Apart();
        track.Run(2);
        (truckGoes ? rig.Truck : trailer).Thing.Destroy();
        track.Run(1);
        Assert.Contains("trailer stands", heard);
        if (truckGoes) Assert.False(trailer.Kingpin!.IsAttached);
        else Assert.False(rig.Hitch.IsAttached);
    }

    [Theory]
    [InlineData(true, 0)]    // frozen, lifted, set down as one
    [InlineData(true, .25f)] // not quite in line
    [InlineData(false, 0)]   // only the truck
    public void A_towed_rig_is_set_down_gently(bool both, float aside)
    {
        var (rig, trailer) = Apart();
        track.Run(2);
        VehicleController[] vehicles = [rig.Truck, trailer];
        foreach (var vehicle in vehicles) vehicle.Body.IsKinematic = true;
        track.Run(.1);
        var turn = Quaternion.CreateFromAxisAngle(Vector3.UnitY, 2);
        (rig.Truck.Thing.WorldPosition, rig.Truck.Thing.WorldRotation) = (new(80, .1f, 50), turn);
        if (both) (trailer.Thing.WorldPosition, trailer.Thing.WorldRotation) = (rig.Truck.Thing.ToWorld(rig.Hitch.At with { X = aside, Y = 0 }), turn);
        track.Run(.1);
        foreach (var vehicle in vehicles) (vehicle.Body.IsKinematic, vehicle.Body.Velocity, vehicle.Body.AngularVelocity) = (false, default, default);
        float fastest = 0;
        for (int i = 0; i < 150; i++)
        {
            track.Step();
            fastest = Math.Max(fastest, Math.Max(rig.Truck.Speed, trailer.Speed));
        }
        Assert.InRange(fastest, 0, 1.5f);
        Assert.Equal(both, rig.Hitch.IsAttached);
        if (both) Assert.InRange(rig.Hitch.Joint!.Error, 0, .005f);
    }

    [Fact]
    public void It_folds_as_far_as_it_may_also_when_that_changes()
    {
        var (rig, _) = Apart();
        track.Run(2);
        var joint = rig.Hitch.Joint!;
        foreach (var (limit, least, most) in new (float?, float, float)[] { (40, 36, 43), (null, 60, 65), (50, 46, 53) })
        {
            joint.YawLimit = limit;
            for (int i = 0; i < 300 && (limit != null || Math.Abs(joint.Yaw) < least); i++)
            {
                rig.Truck.Body.AngularVelocity = new(0, .6f, 0);
                track.Step();
            }
            Assert.InRange(Math.Abs(joint.Yaw), least, most);
        }
    }
}
