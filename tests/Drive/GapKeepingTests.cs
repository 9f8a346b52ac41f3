using Roadmirth.Simulation;
using Roadmirth.World;

namespace Roadmirth.Tests;

/// From behind a truck hides who drives before it.
public sealed class GapKeepingTests : DriveTest
{
    /// With a foot on the throttle all the way.
    [Theory, InlineData(true, 5), InlineData(false, 9)]
    public void A_truck_slows_down_to_a_walk_behind_a_car_that_stands(bool keeps, float speed)
    {
        Drive();
        Press(Scan.E, 3);
        Press(Scan.Space);
        Game.Find<Roadmirth.Game.Drive.Driver>()!.KeepsLane = keeps;
        var car = VehicleFactory.BuildCar("Car", new(1.8f, 1.5f, 4.4f), 1400, .32f, new("Traffic"), Layers.Traffic);
        (car.Position, car.Rotation) = (Truck.Thing.ToWorld(new(0, 0, Truck.Bounds.Max.Z + 55)), Truck.Thing.WorldRotation);
        Game.Add(car).Get<Body>()!.IsKinematic = true;
        Truck.Launch(12);
        Game.Input.Press(Scan.W);
        float nearest = 55, met = 0;
        for (int i = 0; i < 200 && nearest > 1.5f; i++)
        {
            Game.Run(.05);
            nearest = Truck.Thing.ToLocal(car.WorldPosition).Z - Truck.Bounds.Max.Z - 2.2f;
            met = Truck.Speed;
        }
        Assert.True(keeps ? met < speed : met > speed, $"{met:0.0} m/s, {nearest:0.0} m before it");
    }
}
