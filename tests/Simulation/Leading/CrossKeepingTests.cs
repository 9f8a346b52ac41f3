using Roadmirth.Simulation;
using Roadmirth.TestDrive;
using Roadmirth.World;

namespace Roadmirth.Tests;

/// A long rig turns left beside somebody who stands at the corner.
[Collection(nameof(Valley))]
public sealed class CrossKeepingTests(Valley valley)
{
    const int before = 15, after = 30; // metres of his way before and after the bend
    const float radius = 11;

    /// Round a corner to the left, from a place and heading.
    static WayRound Round(Vector2 from, float heading)
    {
        var line = new List<Vector2> { from };
        int bend = (int)(radius * MathF.PI / 2);
        for (int i = 0; i < before + bend + after; i++)
        {
            if (i >= before && i < before + bend) heading -= 1 / radius;
            line.Add(line[^1] + Bearing.Forward(heading));
        }
        return new([.. line], 0, before, before + bend, 0);
    }

    /// His trailer touched who was still backing off.
    [Fact]
    public void He_waits_until_a_car_has_made_way_for_his_trailer()
    {
        const float inside = 3.5f, rolls = 1.5f; // metres from the middle of his way, where only his trailer comes; m/s
        valley.Traffic.Initialise();
        var car = valley.Traffic.Flow!.Cars.First(static one => one is { Active: true, HasTrailer: false });
        var truck = valley.Rig.Truck;
        var origin = valley.Traffic.Origin;
        float heading = car.Heading + MathF.PI / 4, axle = truck.Wheels[0].Axle.Z;
        var local = Round(default, heading);
        int corner = before + (int)(radius * MathF.PI / 4);
        var at = local.Line[corner] - Bearing.Right(heading - MathF.PI / 4) * inside;
        var start = car.Front - at; // of his front wheels
        var place = start - Bearing.Forward(heading) * axle;
        valley.Rig.Place(new Vector3(place.X, car.Position.Y, place.Y) + origin, Turns.Of(0, heading * 180 / MathF.PI));
        var way = Round(start, heading);

        Assert.True(Pace(makesWay: 1) < Pace(makesWay: 0) - 1);

        float Pace(float makesWay)
        {
            (car.Speed, car.MakesWay) = (rolls, makesWay);
            return new CrossKeeping().Pace(truck, way, origin, seconds: 1);
        }
    }
}
