using Roadmirth.Game.Cab;

namespace Roadmirth.Tests;

/// Who steers by what he sees goes by the land that turns in the picture, not by his truck.
public sealed class BendViewTests : DriveTest
{
    [Theory, InlineData(4), InlineData(11)]
    public void The_view_turns_with_the_truck_and_stops_with_it(float speed)
    {
        const float apart = 3.5f, soon = .3f; // degrees, seconds
        Drive();
        Press(Scan.E);
        Game.Run(3);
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
        Assert.True(Turns.Way(straight, View) > 10);
        Game.Input.Release(Scan.D);
        Game.Run(soon);
        float now = View;
        Game.Run(1.5);
        Assert.Equal(now, View, apart);
    }

    float View => Turns.Angles(Truck.Thing.Down<CameraFollow>()!.Camera.Thing.WorldRotation).Y;
}
