/*
 * Drives a truck in a running game and checks its chase camera and its cabin camera: how they turn
 * under a dragged pointer, what stays in sight, and how one key leads through the views. The
 * driving tests start with Drive(), send keys or pointer moves through the game's input, let game
 * time pass and then read angles or positions. Where the view from behind is measured, the engine
 * key comes first, because that key swings the camera there from the truck's front. The size of a
 * trailer's arrow is checked as a bare calculation, without a drive.
 */
using Roadmirth.Game.Cab;
using Roadmirth.Game.Vehicle;
using Roadmirth.Models;

namespace Roadmirth.Tests;

/// What the player sees his truck through.
public sealed class CameraTests : DriveTest
{
    CameraFollow Chase => Truck.Thing.Down<CameraFollow>()!;
    VehicleEffects Views => Handle.ve!;

    /// <summary>
    /// Moves the pointer in one jump and runs the game for a tenth of a second after each of the
    /// three events, so at 20 frames a second the view has two frames to take up the movement and
    /// at 144 about fourteen.
    /// </summary>
    void Drag(float pixels, int framesPerSecond)
    {
        var from = new Vector2(640, 300);
        Game.Input.PointerDown(from);
        Game.Run(.1, framesPerSecond);
        Game.Input.PointerMoved(from + new Vector2(pixels, 0));
        Game.Run(.1, framesPerSecond);
        Game.Input.PointerUp(from + new Vector2(pixels, 0));
        Game.Run(.1, framesPerSecond);
    }

    [Theory, InlineData(20), InlineData(60), InlineData(144)]
    public void A_hand_turns_both_views_alike_at_any_frame_rate(int framesPerSecond)
    {
        Drive();
        Press(Scan.E);
        Game.Run(2);
        float before = Chase.OrbitAngles.X;
        Drag(100, framesPerSecond);
        // 100 pixels make 12 degrees, thus .12 a pixel, whatever the frame rate. The chase view is
        // measured against its angle before the drag, the cabin view from zero.
        Assert.Equal(12, Chase.OrbitAngles.X - before, .1f);
        Views.ShowCabinCamera();
        Game.Run(.2);
        var cab = Truck.Thing.Down<CameraCabin>()!;
        Drag(100, framesPerSecond);
        Assert.Equal(12, cab.Look.X, .1f);
        // At .12 a pixel this would be 600 degrees more; the head has to stop at its right limit.
        Drag(5000, framesPerSecond);
        Assert.Equal(cab.rightHorizontalAngle, cab.Look.X, .1f);
    }

    /// Somebody who comes to his truck looks at its face, and drives off from behind it.
    [Fact]
    public void With_the_engine_the_view_swings_behind_the_truck()
    {
        Drive();
        // Cosine between the truck's forward direction and the line from truck to camera: 1 is
        // right before it, -1 right behind. Above .5 the eye is within 60 degrees of the nose,
        // below -.8 within about 37 degrees of the tail.
        float Ahead() => Vector3.Dot(Vector3.Normalize(Chase.Camera.Thing.WorldPosition - Truck.Thing.WorldPosition), Truck.Thing.Forward);
        Assert.True(Ahead() > .5f);
        Press(Scan.E);
        // Looks twenty times a second for four seconds, because the swing itself must keep the
        // truck in view, not just its end.
        for (int i = 0; i < 80; i++)
        {
            Game.Run(.05);
            var eye = Chase.Camera.Thing;
            Assert.True(Vector3.Dot(Vector3.Normalize(Truck.Thing.WorldPosition - eye.WorldPosition), eye.Forward) > .9f, "It loses sight of the truck");
            // The camera's own right-hand axis has to stay level, or the horizon would tilt during
            // the swing.
            Assert.Equal(0, Vector3.Transform(Vector3.UnitX, eye.WorldRotation).Y, .01f);
        }
        Assert.True(Ahead() < -.8f);
        // A second press of the engine key must not bring the view round to the front again.
        Press(Scan.E);
        Game.Run(1);
        Assert.True(Ahead() < -.8f);
    }

    /// Metres of road ahead of the truck that its roof leaves in view, with and without a trailer.
    [Theory, InlineData(false), InlineData(true)]
    public void One_sees_the_road_over_the_rig(bool hasTrailer)
    {
        Drive();
        Press(Scan.E);
        Chase.SetTrailerAttached(hasTrailer);
        Game.Run(8);
        var eye = Truck.Thing.ToLocal(Chase.Camera.Thing.WorldPosition);
        var (_, roof) = Truck.Bounds;
        // Follows the line from the eye over the roof's front edge down to height zero. An eye at
        // height 6 and Z -10 behind a roof edge at height 4 and Z 4 sees the road from 4 + 14 * 4
        // / 2 = 32 on. The result counts from the truck's origin, so the upper limit adds roof.Z
        // to allow 30 metres before the nose.
        float sees = roof.Z + (roof.Z - eye.Z) * roof.Y / (eye.Y - roof.Y);
        Assert.InRange(sees, 5, 30 + roof.Z);
        Assert.InRange(eye.X, -7.5f, 0); // no farther than the other lane's edge
    }

    /// Behind a trailer and its load: the road from thirty metres on, and at walking pace a barrier before the bumper.
    [Theory, InlineData("box"), InlineData("log-carrier"), InlineData("lowbed")]
    public void No_load_hides_what_one_drives_into(string trailer)
    {
        Drive();
        Press(Scan.E);
        Pull(trailer);
        Game.Run(5);
        // Feels its way forward from the bumper in steps of a metre, a tenth above the road, to
        // the first point in view. If none is seen it ends at 100 and fails the limit of 30.
        float nose = Truck.Bounds.Max.Z, first = 0;
        while (first < 100 && !Sees(new(0, .1f, nose + first))) first++;
        Assert.True(first <= 30, $"the road is seen from {first} m on");
        Game.Add(new Thing("Barrier", new Box(3, 1, .4f)) { Position = Truck.Thing.ToWorld(new(0, .5f, nose + 5)), Rotation = Truck.Thing.WorldRotation });
        Game.Run(4);
        // The barrier is 1 high and its near face lies at nose + 4.8, so this point is just above
        // and before its upper edge, where the barrier can't cover it.
        Assert.True(Sees(new(0, 1.05f, nose + 4.7f)), "it hides a barrier");

        // Takes a point in the truck's coordinates. The ray ends .3 short of it, so that the
        // surface on which the point lies doesn't count as something in the way.
        bool Sees(Vector3 at)
        {
            var (eye, place) = (Chase.Camera.Thing.WorldPosition, Truck.Thing.ToWorld(at));
            return !Game.Physics.Ray(eye, Vector3.Normalize(place - eye), Vector3.Distance(eye, place) - .3f, out _);
        }
    }

    [Fact]
    public void A_key_sets_a_turned_view_straight()
    {
        Drive();
        Press(Scan.E);
        Game.Run(2);
        float straight = Chase.OrbitAngles.X;
        Drag(300, 60);
        Press(Scan.D2);
        Assert.Equal(straight, Chase.OrbitAngles.X, .1f);
    }

    [Theory, InlineData(0, false), InlineData(8, true)]
    public void Who_drives_on_soon_looks_ahead_again(float speed, bool returns)
    {
        Drive();
        Press(Scan.E);
        Game.Run(2);
        Truck.Brakes.Handbrake = 0;
        Drag(700, 60);
        // Four seconds in steps of a tenth. Launch gives the speed anew in each step, so the
        // moving truck doesn't slow down meanwhile.
        for (int i = 0; i < 40; i++)
        {
            if (speed > 0) Truck.Launch(speed);
            // The drag of 700 pixels turned the view by about 84 degrees. For the first two and a
            // half seconds it must stay above 80 even while driving; after that it may return.
            Assert.True(i > 25 || Chase.OrbitAngles.X > 80, "It takes the view out of his hand");
            Game.Run(.1);
        }
        Assert.Equal(returns, Math.Abs(Chase.OrbitAngles.X) < 1);
    }

    /// Metres from the eye to a trailer's arrow and to the truck, and how large the arrow is.
    [Theory, InlineData(40, 18, 1), InlineData(10, 18, 0), InlineData(19, 18, 0), InlineData(22, 18, .6f), InlineData(12, 2, 1)]
    public void An_arrow_never_stands_before_the_truck(float arrow, float truck, float size) => Assert.Equal(size, StepsAside.Size(arrow, truck), .01f);

    /// What the player allows, and the views that one key then leads through.
    [Theory]
    [InlineData(1, 1, 1, "FreeOrbit TopDown HoodView TireView cab FreeOrbit")]
    [InlineData(1, 0, 0, "FreeOrbit TopDown cab FreeOrbit")]
    [InlineData(0, 0, 0, "FreeOrbit cab FreeOrbit")]
    public void One_key_leads_through_the_views(int top, int hood, int tire, string expected)
    {
        Drive();
        Views.ApplyCameraModeSettings(top, hood, tire);
        var seen = new List<string>();
        // Allowed views + 3 entries: the orbit view, those that are allowed, the cabin, and the
        // orbit view again to show that the circle closes. Each is noted before the key is
        // pressed.
        for (int i = 0; i <= 1 + top + hood + tire + 1; i++)
        {
            seen.Add(Views.IsPlayerInside ? "cab" : Chase.CurrentMode.ToString());
            Press(Scan.C, .6);
        }
        Assert.Equal(expected, string.Join(' ', seen));
    }

    [Fact]
    public void A_view_that_is_switched_off_while_it_is_shown_gives_way()
    {
        Drive();
        Views.ApplyCameraModeSettings(1, 1, 1);
        Press(Scan.C);
        Assert.Equal(DrivingCameraMode.TopDown, Chase.CurrentMode);
        Views.ApplyCameraModeSettings(0, 1, 1);
        Assert.Equal(DrivingCameraMode.FreeOrbit, Chase.CurrentMode);

        Views.ApplyCameraModeSettings(0, 0, 0);
        Views.ShowCabinCamera();
        Views.ApplyCameraModeSettings(1, 0, 0);
        Views.CycleDrivingCamera(); // one view more must not make the key do nothing
        Assert.False(Views.IsPlayerInside);
    }

    [Fact]
    public void The_seat_is_kept_for_each_kind_of_truck()
    {
        Drive();
        var cab = Truck.Thing.Down<CameraCabin>()!;
        CabinViewSettings.Save(cab.ModelKey, new() { seatForward = .05f, headTilt = 40 });
        // The tilt of 40 comes back as 15, its limit. The second name is cleaned to the same key
        // before it is loaded.
        Assert.Equal((.05f, 15f), (CabinViewSettings.Load("Juniper").seatForward, CabinViewSettings.Load(" Juniper(Clone)".Replace("(Clone)", "").Trim()).headTilt));
        Assert.True(SaveSystem.HasKey("CAB_VIEW_Juniper"));
        CabinViewSettings.Save("", new());
        Assert.False(SaveSystem.HasKey("CAB_VIEW_"));

        // on the next drive he sits in it, with his hands on the wheel as before
        BackToMenu();
        Go();
        cab = Truck.Thing.Down<CameraCabin>()!;
        Views.ShowCabinCamera();
        Game.Run(.5);
        var body = Truck.Thing.Down<CabinView>()!.Driver.Thing;
        Assert.Equal(.05f, cab.SeatLocalPosition.Z - cab.Seat.Z, .001f);
        var sits = body.Position;
        cab.ApplyViewSetup(new() { seatHeight = .1f }, snap: false);
        Game.Run(.5);
        // The new setup replaces the saved one as a whole: the seat rises by .1, and the .05
        // forward, which it doesn't name, is taken back. The driver's body has to follow both.
        Assert.Equal(new(0, .1f, -.05f), body.Position - sits, (one, other) => Vector3.Distance(one, other) < .001f);
    }
}
