/*
 * Brings the player's truck into contact with a car held still on its lane, and checks that the
 * car then makes room. Meet builds the scene and ends at the first reported touch; each test goes
 * on from there with Roll, which gives the truck its speed anew before each frame. truck, car and
 * isTouched are filled in by Meet, so nothing can read them before it has run.
 */
using Roadmirth.Game.Drive;
using Roadmirth.Game.Vehicle;
using Roadmirth.Simulation;
using Roadmirth.World;

namespace Roadmirth.Tests;

/// A driver has touched a car and waits. He doesn't have to back off: it does, or drives on.
public sealed class NudgeTests : GameTest
{
    VehicleController truck = null!;
    TrafficCar car = null!;
    bool isTouched;

    /// A car that waits, and the player's truck so many metres right of it and ahead, turned by some degrees.
    void Meet(float right, float ahead, float turned, float speed = 1)
    {
        DriveShowcases.Begin(Game, "WorldRegion1", 560, null, 10);
        while (Game.Find<GameSceneInitializer>() is not { IsReady.Now: true }) Game.Frame(1 / 60d);
        Game.Find<RoadPilot>()?.Thing.Destroy();
        truck = VehicleManager.Instance!.ActiveVehicle!.vc!;
        var traffic = TrafficSimulation.Instance!;
        Game.Run(1);
        var graph = traffic.Flow!.Graph;
        var here = truck.Body.Position - traffic.Origin;
        Assert.True(graph.Nearest(here.Plan(), truck.Thing.Forward.Plan(), out var lane, true, here.Y, 5));
        var link = graph.Links[lane.Link];
        // HeadingAt is in radians, and Turns.Of takes degrees.
        var way = Turns.Of(0, link.HeadingAt(lane.Along) * 180 / MathF.PI);
        var place = new Vector3(link.PointAt(lane.Along).X, link.HeightAt(lane.Along), link.PointAt(lane.Along).Y) + traffic.Origin;
        // The offset is turned by the lane's heading, so right and ahead count along the lane:
        // right 3.2 and ahead -2 is 3.2 m beside the car and 2 m behind its middle.
        VehicleRecoveryManager.Instance!.ResetPositionToPose(place + Vector3.Transform(new(right, 0, ahead), way), way * Turns.Of(0, turned));
        Game.Run(.5);

        // With several active saloons the last one is taken; the scene needs at least one.
        foreach (var (_, one) in traffic.Cars) if (one.Thing.Active && one.Vehicle.Template == "saloon") car = one;
        // Holds the car until the touch. It ends after the loop below, or the car could not react.
        traffic.StartBehaviour(car.Index, new HoldStill());
        car.Vehicle.PutOn(link, lane.Along);
        traffic.ReplacePath(car.Index, lane);
        car.Vehicle.Speed = 0;
        Game.Add(new Thing("Guard", new TrafficPlayerRigGuard()));
        traffic.Crashed.Listen(truck, _ => isTouched = true);
        // At most 600 frames, which is 10 s.
        for (int i = 0; i < 600 && !isTouched; i++) Roll(speed);
        Assert.True(isTouched);
        traffic.StopBehaviour<HoldStill>(car.Index);
    }

    void Roll(float speed)
    {
        truck.Launch(speed);
        Game.Frame(1 / 60d);
    }

    [Fact]
    public void Whose_nose_is_touched_makes_room_after_a_moment()
    {
        const float moment = 6.5f; // seconds
        Meet(right: 3.2f, ahead: -2, turned: -22);
        var before = car.Position;
        for (float t = 0; t < moment; t += 1 / 60f) Roll(0);
        // The way is measured along the car's own nose, so a negative value is backwards: at least
        // .8 m, not merely a push to the side.
        Assert.True(Vector3.Dot(car.Position - before, car.Forward) < -.8f, $"moved by {car.Position - before}");
    }

    /// m/s: when they meet, and from then on.
    [Theory, InlineData(1, 1), InlineData(3, 3), InlineData(14, 3)]
    public void Who_is_pushed_on_from_behind_gets_away(float hit, float push)
    {
        const float soon = 10, faster = 2; // seconds, m/s
        Meet(right: 0, ahead: -12, turned: 0, hit);
        for (float t = 0; t < soon; t += 1 / 60f) Roll(push);
        // Being shoved along gives the car no more than about the truck's speed. With a push of 3
        // it must do over 5 m/s, so it has to drive by itself.
        Assert.True(car.Speed > push + faster, $"it drives {car.Speed} m/s");
    }
}
