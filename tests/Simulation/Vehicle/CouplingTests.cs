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

    /// Behind him is only the yard's fence. Who goes on holding the pedal means it, and who is still far away, behind somebody's house, wants to get out of there.
    [Theory, InlineData(20, true), InlineData(400, false)]
    public void Who_backs_up_before_he_has_passed_his_trailer_is_held_for_a_while(float before, bool isHeld)
    {
        const float step = .02f; // seconds
        var rig = new Rig(track);
        var region = RegionRecord.All.First();
        var trailer = region.Sites.First(static site => site.TrailerSpots != null).TrailerSpots![0].Middle.Plan() + region.Placement.WorldPosition.At.Plan();
        var hand = new LeadingHand(RoadNetwork.Whole) { Goal = trailer };
        var start = new Vector3(trailer.X, 0, trailer.Y - before); // he looks north
        BackUp(6);
        Assert.Equal((isHeld, isHeld), (hand.HasToDriveOn, rig.Position.Z > -.5f));
        BackUp(8);
        Assert.True(rig.Position.Z < -2 && !hand.HasToDriveOn);

        void BackUp(float seconds)
        {
            for (float t = 0; t < seconds; t += step)
            {
                rig.Truck.Powertrain!.Transmission.Direction = -1;
                rig.Truck.Input.State = new() { Throttle = .5f, Steering = hand.Lead(rig.Truck, rig.Position + start, 0, step, null) };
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
