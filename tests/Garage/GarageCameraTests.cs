/*
 * Feeds pointer, wheel, keys and pad into the garage's orbit camera and the view from the cab,
 * steps the frames and checks angles and distances. Around hangs the orbit camera on the shared
 * eye and aims it at the shared stand, so it comes before anything that reads the camera. Drag
 * plays a slow pull with a rest before the release, while the flick test moves the pointer itself
 * because it needs a release without one.
 */
using Roadmirth.Game.Garage;

namespace Roadmirth.Tests;

/// The view around the truck on its stand, and out of its cab.
public sealed class GarageCameraTests : GameTest
{
    static readonly Vector2 middle = new(640, 300);

    /// <summary>
    /// Bullbar's pitch of -5 lies below the lowest that the orbit allows, which the test of the
    /// close-up from below needs.
    /// </summary>
    static readonly CameraPreset[] closeUps =
        [new(), new() { name = "Tire", distance = 5 }, new() { name = "Bullbar", rotation = new(-5, 30, 0) }, new() { name = "Hood", rotation = new(20, -40, 0) }];

    /// <summary>
    /// xUnit makes a new instance for each test, so no pose carries over from one to the next.
    /// </summary>
    readonly Thing stand = new("Stand"), eye = new("Camera");

    GarageCameraController Around()
    {
        var camera = new GarageCameraController { target = Game.Add(stand), presets = closeUps };
        Game.Add(eye).Add(camera);
        Game.Frame(1 / 60d);
        return camera;
    }

    /// As a mouse does: it moves 125 times a second, whatever the screen shows.
    void Drag(Vector2 way, double framesASecond)
    {
        const double takes = .8;
        Game.Input.PointerDown(middle);
        // The time up to which the mouse has reported so far.
        double told = 0;
        // Reports keep their own beat of 125 a second: at 30 frames about four fall between two
        // frames, at 240 about every second frame has one. A report at .4 s lies halfway along the
        // pull.
        for (double time = 0; time < takes; time += 1 / framesASecond)
        {
            while (told < time) Game.Input.PointerMoved(middle + way * (float)Math.Min(1, (told += 1 / 125d) / takes));
            Game.Frame(1 / framesASecond);
        }
        // The last frame of the loop starts before .8 s, so the pointer may still be short of its
        // goal. This puts it there exactly.
        Game.Input.PointerMoved(middle + way);
        // One second at any frame rate. The rest with the button down lets the view settle, so
        // that the release is no flick.
        for (int i = 0; i < framesASecond; i++) Game.Frame(1 / framesASecond);
        Game.Input.PointerUp(middle + way);
        for (int i = 0; i < framesASecond; i++) Game.Frame(1 / framesASecond);
    }

    [Theory, InlineData(30), InlineData(60), InlineData(240)]
    public void A_hundred_pixels_turn_either_view_by_twelve_degrees_at_any_frame_rate(double framesASecond)
    {
        var camera = Around();
        Drag(new(100, 0), framesASecond);
        // That is .12 degrees a pixel. The pull is level, so the pitch keeps its 10.
        Assert.Equal(12, camera.Orbit.X, .4f);
        Assert.Equal(10, camera.Orbit.Y, .01f);

        // The orbit camera is put to sleep, so that the next pull is for the driver's view alone.
        camera.Thing.Active = false;
        var driver = Game.Add(new Thing("Driver", new CameraCabinGarage()));
        Drag(new(100, 0), framesASecond);
        Assert.Equal(12, Turns.Angles(driver.Rotation).Y, .2f);
        // 3000 pixels would make 360 degrees, so both angles must stop at their limits: 25 down
        // and 60 to the side.
        Drag(new(3000, 3000), framesASecond);
        Assert.Equal((25f, 60f), (MathF.Round(Turns.Angles(driver.Rotation).X), MathF.Round(Turns.Angles(driver.Rotation).Y)));
    }

    [Fact]
    public void A_flick_goes_on_for_a_moment_unless_the_finger_rests_first()
    {
        var camera = Around();
        Game.Input.PointerDown(middle);
        // 200 pixels in a sixth of a second, let go while still moving.
        for (int i = 1; i <= 10; i++) { Game.Input.PointerMoved(middle + new Vector2(i * 20, 0)); Game.Frame(1 / 60d); }
        Game.Input.PointerUp(middle + new Vector2(200, 0));
        Game.Frame(1 / 60d);
        float released = camera.Orbit.X;
        Game.Run(2);
        // At least 3 degrees show that it glides on, at most 40 that it comes to a stop.
        Assert.InRange(camera.Orbit.X, released + 3, released + 40);
    }

    [Fact]
    public void The_keyboard_walks_round_the_truck_as_the_stick_does()
    {
        var camera = Around();
        // Measures the whole turn, with the glide after the key is let go.
        Vector2 Turned(Action press)
        {
            var before = camera.Orbit;
            press();
            Game.Run(.3);
            Game.Input.LetGo();
            Game.Run(2);
            return camera.Orbit - before;
        }
        foreach (var (key, pad) in new[] { (Scan.A, Pad.LookLeft), (Scan.D, Pad.LookRight), (Scan.W, Pad.LookUp) })
        {
            var turned = Turned(() => Game.Input.Press(key));
            Assert.InRange(turned.Length(), 5, 60);
            // Key and pad must start from the same pose, or their turns could not be compared
            // exactly.
            camera.ResetToDefaultPose();
            Assert.Equal(turned, Turned(() => Game.Input.Press(pad)));
            camera.ResetToDefaultPose();
        }
    }

    [Fact]
    public void The_pedal_that_he_still_holds_when_he_comes_in_turns_nothing()
    {
        Game.Run(.1);
        _ = Game.Input[GarageLook.Up]; // he has been here before
        // Pressed before the camera exists, so the camera finds the key already down. Only the
        // fresh press further on may turn it.
        Game.Input.Press(Scan.W);
        var camera = Around();
        var before = camera.Orbit;
        Game.Run(1);
        Assert.Equal(before, camera.Orbit);
        Game.Input.Release(Scan.W);
        Game.Input.Press(Scan.W);
        Game.Run(1);
        Assert.NotEqual(before, camera.Orbit);
    }

    [Fact]
    public void Wheel_two_fingers_and_triggers_come_closer_up_to_the_limits()
    {
        var camera = Around();
        void AssertCloser(Action act)
        {
            float before = camera.distance;
            act();
            // Closer by at least .2, but never nearer than 4.
            Assert.InRange(camera.distance, 4, before - .2f);
        }
        AssertCloser(() => { Game.Input.PointerMoved(middle); Game.Input.Wheel(1); Game.Run(.2); });
        AssertCloser(() =>
        {
            Game.Input.PointerDown(middle, 1);
            Game.Input.PointerDown(middle + new Vector2(100, 0), 2);
            Game.Run(.1);
            // Read after both fingers are down, so the difference comes from spreading them from
            // 100 to 130 pixels and not from touching.
            float still = camera.distance;
            Game.Input.PointerMoved(middle + new Vector2(130, 0), 2);
            Game.Run(.1);
            Assert.NotEqual(still, camera.distance);
            Game.Input.PointerUp(middle, 1);
            Game.Input.PointerUp(middle, 2);
            Game.Run(.1);
        });
        // As a pull with one finger, those 30 pixels would have turned the view by 3.6 degrees.
        Assert.Equal(0, camera.Orbit.X, .01f);
        AssertCloser(() => { Game.Input.Press(Pad.RightTrigger); Game.Run(.2); });
        // The right trigger is still held from the step before, so the view runs on to its nearest
        // point.
        Game.Run(5);
        Assert.Equal(4, camera.distance);
        Game.Input.Release(Pad.RightTrigger);
        Game.Input.Press(Pad.LeftTrigger);
        Game.Run(5);
        Assert.Equal(12, camera.distance);
    }

    [Fact]
    public void After_any_close_ups_the_player_is_back_where_he_was()
    {
        var camera = Around();
        // Away from the default pose, so that a return to the default would not pass for a return
        // to his own.
        Drag(new(250, 120), 60);
        var (at, turn, distance) = (eye.WorldPosition, eye.WorldRotation, camera.distance);

        camera.SetCameraMode(GarageCameraMode.None, null, true);
        Assert.False(camera.IsFlying);
        camera.SetCameraMode(GarageCameraMode.Tire, stand, false);
        Game.Run(1.2);
        camera.SetCameraMode(GarageCameraMode.Hood, stand, false);
        // Short waits cut into the moves, so the pose to return to must be the one before the
        // first close-up, not one met on the way.
        Game.Run(.4);
        camera.FocusFreeOrbit();
        Game.Run(.5);
        camera.SetCameraMode(GarageCameraMode.Tire, stand, false);      // he changes his mind on the way
        Game.Run(1.2);
        camera.FocusFreeOrbit();
        Game.Run(2);
        Assert.Equal(0, Vector3.Distance(at, eye.WorldPosition), .02f);
        // A quaternion and its negative are the same turn, hence the absolute value. 1 is a
        // perfect match, and .9999 is less than two degrees off.
        Assert.InRange(MathF.Abs(Quaternion.Dot(turn, eye.WorldRotation)), .9999f, 1.0001f);
        Assert.Equal(distance, camera.distance, .02f);
    }

    [Fact]
    public void A_close_up_from_below_settles_at_the_lowest_pitch_not_above_the_roof()
    {
        var camera = Around();
        camera.SetCameraMode(GarageCameraMode.Bullbar, stand, false);
        Game.Run(3);
        // The yaw of 30 comes from the preset, while its pitch of -5 is raised to 10.
        Assert.Equal((30f, 10f), (MathF.Round(camera.Orbit.X), camera.Orbit.Y));
    }

    [Fact]
    public void Another_distance_for_a_while_and_then_the_old_one()
    {
        var camera = Around();
        // Measured from the point the camera looks at, which lies above or beside the stand's
        // origin by the offset.
        float Away() => Vector3.Distance(eye.WorldPosition, stand.WorldPosition + camera.defaultTargetOffset);
        camera.ApplyCustomizationDistance();
        Game.Run(.5);
        // The second distance comes while the first is in force. Restoring must lead to the 8 from
        // before both, not to the first.
        camera.ApplyGaragePurchaseDistance();
        Game.Run(2);
        Assert.Equal(10, Away(), .01f);
        camera.RestoreTemporaryDistance();
        Game.Run(2);
        Assert.Equal(8, Away(), .01f);
    }
}
