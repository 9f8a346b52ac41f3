/*
 * The camera that follows the truck is tested for what it lets a driver see. One test compares its
 * heading with the truck's through a bend; others send rays from the eye to the road, the cab or a
 * car, and fail with the name of whatever is in between. The last one covers what the view can't
 * show: a car right before the bumper, of which a hint has to tell.
 */
using Roadmirth.Game.Cab;
using Roadmirth.Game.Shell;
using Roadmirth.Simulation;
using Roadmirth.World;

namespace Roadmirth.Tests;

/// Who steers by what he sees goes by the land that turns in the picture, not by his truck, and by whom he sees before him.
public sealed class AheadViewTests : DriveTest
{
    [Theory, InlineData(5.5f, false), InlineData(11, false), InlineData(5.5f, true)]
    public void The_view_turns_with_the_truck_and_stops_with_it(float speed, bool pulls)
    {
        const float apart = 3.5f, soon = .3f; // degrees, seconds
        Drive();
        Press(Scan.E);
        if (pulls) Pull("box");
        Game.Run(3);
        // The handbrake goes off before the launch, and the cruise control then holds the speed,
        // so that steering is the one key that is needed.
        Truck.Brakes.Handbrake = 0;
        Truck.Launch(speed);
        (Truck.Cruise!.Target, Truck.Cruise.IsActive) = (speed, true);
        Game.Run(2);
        float straight = View;
        Game.Input.Press(Scan.D);
        for (int i = 0; i < 12; i++)
        {
            Game.Run(.1);
            Assert.Equal(Turns.Angles(Truck.Thing.WorldRotation).Y, View, apart);
        }
        // Without this a truck that doesn't turn at all would pass, since view and truck would
        // agree.
        Assert.True(Turns.Way(straight, View) > 10);
        Game.Input.Release(Scan.D);
        // The view has .3 seconds to settle; whatever it turns after that counts as swinging on.
        Game.Run(soon);
        float now = View;
        Game.Run(1.5);
        Assert.Equal(now, View, apart);
    }

    /// Over his load, from straight behind it: beside it he would steer for the other lane.
    [Theory, InlineData(3), InlineData(12), InlineData(22)]
    public void Who_steers_sees_his_cab_the_road_right_before_it_and_the_horizon(float speed)
    {
        const float near = 16, aside = 1.5f;  // metres
        const float highest = .2f, lowest = .45f; // of half the picture is his cab below its middle
        Drive();
        Press(Scan.E);
        Pull("box");
        Truck.Brakes.Handbrake = 0;
        Truck.Launch(speed);
        (Truck.Cruise!.Target, Truck.Cruise.IsActive) = (speed, true);
        Game.Run(5);
        var camera = Truck.Thing.Down<CameraFollow>()!.Camera;
        var (eye, road) = (camera.Thing.WorldPosition, Truck.Thing.ToWorld(new(0, .2f, Truck.Bounds.Max.Z + near)));
        // The ray ends .3 metres before its goal, so that the road itself isn't taken for
        // something that hides it.
        Assert.False(Game.Physics.Ray(eye, Vector3.Normalize(road - eye), Vector3.Distance(eye, road) - .3f, out var hit), $"{hit.Collider?.Thing.Name} hides it");
        var roof = Truck.Thing.ToWorld(new(0, Truck.Bounds.Max.Y + .05f, Truck.Bounds.Max.Z - 2));
        Assert.False(Game.Physics.Ray(eye, Vector3.Normalize(roof - eye), Vector3.Distance(eye, roof) - .1f, out hit), $"{hit.Collider?.Thing.Name} hides his cab");
        Assert.InRange(Truck.Thing.ToLocal(eye).X, -aside, aside);
        var seen = camera.Thing.ToLocal(roof);
        // How far the roof lies below the middle, as a share of half the picture. Two metres below
        // and ten ahead at 60 degrees: .2 / .577 = .35, which is between the bounds.
        Assert.InRange(-seen.Y / seen.Z / MathF.Tan(camera.FieldOfView * MathF.PI / 360), highest, lowest);
        // The horizon leaves the picture at its upper edge once the camera looks down by half its
        // angle of view. Two degrees are kept in hand: at 60 degrees it may look down by 28.
        Assert.InRange(Turns.Angles(camera.Thing.WorldRotation).X, 0, camera.FieldOfView / 2 - 2);
    }

    [Theory, InlineData(9), InlineData(2.5f)]
    public void A_car_that_waits_ahead_is_seen_over_the_load(float away)
    {
        Drive();
        Press(Scan.E);
        Pull("box");
        var car = CarAhead(away);
        Game.Run(4);
        var (eye, rear) = (Truck.Thing.Down<CameraFollow>()!.Camera.Thing.WorldPosition, car.ToWorld(new(0, 1.2f, -2.2f)));
        Assert.False(Game.Physics.Ray(eye, Vector3.Normalize(rear - eye), Vector3.Distance(eye, rear) - .3f, out var hit, Layers.Seen), $"{hit.Collider?.Thing.Name} hides it");
    }

    [Fact]
    public void Who_pushes_a_car_that_his_truck_hides_is_told()
    {
        Drive();
        Press(Scan.E, 3);
        Press(Scan.Space);
        CarAhead(.4f);
        Game.Input.Press(Scan.W);
        Game.Run(4);
        // If the sign shows something other than an alert, the cast gives null and the comparison
        // fails instead of throwing.
        Assert.Equal("hint.car", (GameUiManager.Instance!.DriverScreen.Sign.Top as AlertScreen)?.Title.Words.Text);
    }

    float View => Turns.Angles(Truck.Thing.Down<CameraFollow>()!.Camera.Thing.WorldRotation).Y;
}
