using Roadmirth.Game.Drive;
using Roadmirth.Game.Props;
using Roadmirth.Simulation;
using Roadmirth.World;

namespace Roadmirth.Tests;

/// Somebody on foot has a body: he walks through nothing, and nothing traps him.
public sealed class FootingTests : DriveTest
{
    Thing Feet => Game.Find<Walker>()!.Thing;

    /// What stands there, and its box as it sees that itself.
    (Thing, Vector3 Min, Vector3 Max) Find(string what)
    {
        var place = Truck.Thing.ToWorld(new(-9, 0, 4));
        switch (what)
        {
            case "truck": return (Truck.Thing, Truck.Bounds.Min, Truck.Bounds.Max);
            case "trailer":
                var trailer = Nearest<Roadmirth.Game.Vehicle.Trailer>()!.Thing;
                return (trailer, trailer.Get<VehicleController>()!.Bounds.Min, trailer.Get<VehicleController>()!.Bounds.Max);
            case "car":
                var car = CarAhead(6);
                return (car, new(-.9f, 0, -2.2f), new(.9f, 1.5f, 2.2f));
            case "board":
                var board = Game.Add(new Thing("Board") { Position = place });
                Game.Add(Topples.Board(board));
                return (board, new(-1.8f, 0, -.1f), new(1.8f, 3, .1f));
            default:
                var fence = Game.Add(new Thing("Fence", new Box(4, 1.1f, .1f) { Centre = new(0, .55f, 0), IsTrigger = true }) { Position = place, Layer = Layers.Triggers, Tag = Tags.Breaks });
                return (fence, new(-2, 0, -.05f), new(2, 1, .05f));
        }
    }

    T? Nearest<T>() where T : Component
    {
        var all = new List<T>();
        Game.All(all);
        return all.MinBy(one => Vector3.Distance(one.Thing.WorldPosition, Truck.Thing.WorldPosition));
    }

    [Theory, InlineData("truck"), InlineData("trailer"), InlineData("car"), InlineData("board"), InlineData("fence")]
    public void Nobody_walks_through(string what)
    {
        Drive();
        var (thing, min, max) = Find(what);
        Press(Scan.Enter);
        Game.Run(.2);
        var middle = (min + max) / 2;
        for (int turn = 0; turn < 360; turn += 40)
        {
            var away = Vector3.Transform(new((max.X - min.X) / 2 + 1.5f, 0, 0), Turns.Of(0, turn));
            var from = thing.ToWorld(new(middle.X + away.X, 0, Math.Clamp(middle.Z + away.Z * 5, min.Z - 1.5f, max.Z + 1.5f)));
            Feet.WorldPosition = from;
            Game.Run(1);
            Game.Find<Walker>()!.LookAt(thing.ToWorld(middle with { Y = 1.7f }));
            Game.Input.Press(Scan.W);
            for (int i = 0; i < 60 * 4; i++)
            {
                Game.Frame(1 / 60d);
                var at = thing.ToLocal(Feet.WorldPosition);
                Assert.False(at.X > min.X && at.X < max.X && at.Z > min.Z && at.Z < max.Z, $"from {turn} degrees he gets into it, to {at}");
            }
            Game.Input.Release(Scan.W);
        }
    }

    /// He sees over it, and not what keeps him.
    [Theory, InlineData(.6f, true), InlineData(.95f, true), InlineData(1.3f, false)]
    public void A_low_wall_is_stepped_over(float high, bool getsOver)
    {
        Drive();
        Press(Scan.Enter);
        var wall = Game.Add(new Thing("Wall", new Box(8, high, .3f) { Centre = new(0, high / 2, 0) }) { Position = Truck.Thing.ToWorld(new(-9, 0, 4)), Tag = Tags.Wall });
        Feet.WorldPosition = wall.ToWorld(new(0, 0, -2));
        Game.Run(.5);
        Game.Find<Walker>()!.LookAt(wall.ToWorld(new(0, 1.7f, 9)));
        Game.Input.Press(Scan.W);
        Game.Run(3);
        Game.Input.Release(Scan.W);
        Assert.Equal(getsOver, wall.ToLocal(Feet.WorldPosition).Z > 1);
    }

    [Fact]
    public void Who_stands_in_something_is_led_out()
    {
        Drive();
        Press(Scan.Enter);
        Game.Run(.2);
        Feet.WorldPosition = Truck.Thing.ToWorld(new(.2f, 0, 1));
        Game.Run(2);
        Assert.True(Math.Abs(Truck.Thing.ToLocal(Feet.WorldPosition).X) > 1.2f, $"{Truck.Thing.ToLocal(Feet.WorldPosition)}");
    }
}
