/*
 * Checks the cab from the driver's seat: windows, mirrors, hands, gear display and the adjustable
 * seat. Most tests begin with SitInside and then read the cab's state before and after an input.
 * The mirror test builds a bare cab without a drive, and two others start outside, because what
 * happens before he looks in is their subject.
 */
using Roadmirth.Game.Cab;
using Roadmirth.Game.Drive;
using Roadmirth.Game.Shell;
using Roadmirth.Game.Vehicle;
using Roadmirth.Models;

namespace Roadmirth.Tests;

/// What he sees and moves from his seat.
public sealed class CabTests : CabTest
{
    [Fact]
    public void His_cab_is_ready_before_he_first_looks_into_it()
    {
        Drive();
        Assert.False(View.IsPlayerInside);
        // Reached through the effects, as he has not been inside yet.
        Assert.NotNull(View.vehicleInterior.Get<CabinView>()!.Hands);
    }

    [Fact]
    public void His_windows_are_as_wet_as_the_weather_while_he_looked_elsewhere()
    {
        Drive();
        // Dry, wet and dry again, so that both the coming and the going of the drops happen while
        // he looks from outside.
        foreach (float rain in new[] { 0, 1, 0 })
        {
            View.ResetDrivingCamera();
            Handle.SetRainIntensity(rain, 80);
            Game.Run(5);
            View.ShowCabinCamera();
            // Far too short for drops to gather or dry: what is seen now must have come about
            // during the five seconds outside.
            Game.Run(.05);
            Assert.Equal(rain > 0, Game.Stage.WetGlasses.Exists(glass => glass.Drops.Length > 0));
        }
    }

    public static TheoryData<string> Cabs => [.. Cabins.Names];

    [Theory, MemberData(nameof(Cabs))]
    public void At_the_inner_edge_of_each_mirror_he_sees_his_trailer(string truck)
    {
        // A rear corner of the trailer, seen from the truck's origin: half its width, its height
        // above the ground, and twelve metres back.
        Vector3 tail = new(1.27f, 2, -12);
        var cab = new CabinView(truck);
        Game.Add(new Thing("Truck", cab));
        var mirrors = Game.Stage.Cameras.Where(camera => camera.Into != null).ToArray();
        Assert.Equal(2, mirrors.Length);
        foreach (var camera in mirrors)
        {
            // The round pane showing the same picture is left out.
            var glass = Game.Stage.Panes.Single(pane => pane.Picture == camera.Into && !pane.IsRound);
            int side = Math.Sign(camera.Thing.Position.X);
            // The conjugate undoes the camera's rotation, which gives the corner in the camera's
            // own axes.
            var seen = Vector3.Transform(tail with { X = side * tail.X } - camera.Thing.WorldPosition, Quaternion.Conjugate(camera.Thing.WorldRotation));
            // The corner's place in the picture, from 0 in the middle to 1 at the inner edge.
            // Dividing by the tangent of half the field of view counts in half heights; height
            // over width turns that into half widths.
            float aside = side * seen.X / seen.Z / MathF.Tan(camera.FieldOfView / 2 * MathF.PI / 180) * glass.Picture!.Height / glass.Picture.Width;
            // The share of the glass between inner edge and corner: .5 above gives .25, a quarter
            // of the width.
            Assert.InRange((1 - aside) / 2, .18f, .34f);
        }
    }

    [Fact]
    public void Who_is_towed_sits_as_before()
    {
        SitInside();
        CabinAdjustPanel.Open();
        Press(Scan.Right, 1);
        // The seat must really have moved, or finding it in its old place later would prove
        // nothing.
        Assert.NotEqual(Eyes.Seat, Eyes.SeatLocalPosition);
        VehicleRecoveryManager.Instance!.RecoverVehicle();
        RunUntil(() => !VehicleRecoveryManager.Instance.IsRecovering);
        Assert.False(GameUiManager.Instance!.Front.Top is CabinAdjustPanel);
        Assert.Equal(Eyes.Seat, Eyes.SeatLocalPosition);
        AssertDrivesOff();
    }

    [Fact]
    public void Without_hands_wheel_and_lever_move_by_themselves()
    {
        SitInside();
        View.SetCabinHandsVisible(false);
        var cab = Truck.Thing.Down<CabinView>()!;
        Matrix4x4 Pose(string joint) => cab.Room.Poses[cab.Room.Model.Joint(joint)];
        // Matrices are copied as values, so these two stay as they were while the joints move on.
        var (wheel, lever) = (Pose("steering"), Pose("gear lever"));
        Press(Scan.E, 2);
        // Sent directly, so the lever is tested without waiting for the truck to change gear.
        Truck.Thing.Get<VehicleEvent>()!.OnGearShift.Send(5);
        Game.Run(.3);
        Assert.False(cab.Hands.Enabled);
        Assert.NotEqual(lever, Pose("gear lever"));
        Press(Scan.D, 1.5);
        Assert.NotEqual(wheel, Pose("steering"));
    }

    [Fact]
    public void The_number_of_a_gear_comes_once_his_hand_is_on_the_lever()
    {
        SitInside();
        BeginAt(5);
        var (cab, hands) = (Truck.Thing.Down<CabinView>()!, Truck.Thing.Get<DriverHands>()!);
        Game.Input.Press(Scan.W);
        RunUntil(() => hands.IsReaching);
        string before = cab.Gear, whileReaching = before;
        RunUntil(() =>
        {
            // Keeps the last number shown while the hand is still on its way; once it has arrived,
            // the variable is left alone.
            if (hands.IsReaching) whileReaching = cab.Gear;
            return !hands.IsReaching;
        });
        Game.Run(.1);
        Assert.Equal(before, whileReaching);
        Assert.NotEqual(before, cab.Gear);
    }

    [Fact]
    public void What_he_sees_from_a_moved_seat_is_kept_only_when_he_saves_it()
    {
        SitInside();
        Vector3 Seat() => Eyes.SeatLocalPosition - Eyes.Seat;
        CabinAdjustPanel.OpenFromSettings();
        Game.Run(.1);
        // Held long enough to run into the limit, which the next line expects exactly.
        Press(Scan.Right, 5);
        Assert.Equal(CabinViewSetup.SeatHeightLimit, Seat().Y, .001f);
        Press(Scan.Escape);
        Game.Run(.2);
        Assert.Equal(Vector3.Zero, Seat());

        var panel = CabinAdjustPanel.Open()!;
        // Moves on from the height to the next setting, which shifts the seat forward and back.
        Press(Scan.Down);
        Press(Scan.Left, 1);
        panel.Confirm();
        Assert.InRange(Seat().Z, -.08f, -.04f);
        // Stored under the model's key, and read back here from the settings rather than from the
        // camera.
        Assert.Equal(Seat().Z, CabinViewSettings.Load(Eyes.ModelKey).seatForward, .001f);
    }
}
