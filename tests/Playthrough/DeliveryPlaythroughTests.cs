using Roadmirth.Game.Drive;
using Roadmirth.Game.Foundation;
using Roadmirth.Game.Jobs;
using Roadmirth.Game.Shell;
using Roadmirth.Game.Vehicle;
using Roadmirth.Simulation;
using Roadmirth.World;

namespace Roadmirth.Tests;

/// A delivery as a player drives it: through the real region with its traffic, by keys.
public sealed class DeliveryPlaythroughTests : DriveTest
{
    protected override void Bring(GameHost game) => DriveAssets.Register(game, RegionUse.Driven);

    JobRuntimeHandler Jobs => JobRuntimeHandler.Instance!;
    Thing World => Game.Find<RoadNavigator>()!.WorldRoot!;
    Vector3 Local(Vector3 at) => World.ToLocal(at);
    List<Vector3> InWorld(IEnumerable<Vector3> line) => [.. line.Select(World.ToWorld)];

    [Fact]
    public void A_whole_delivery_by_keys()
    {
        GameScenes.Begin(Game, Bring);
        RunUntil(() => Game.Scenes.Active.Name == GameScenes.Menu && !LoadingManager.Instance!.LoaderUI.IsShown);
        JobsMenu.Instance!.Open();
        Game.Run(.3);
        Press(Scan.Enter);
        Press(Scan.Enter);
        RunUntil(() => IsDriving && !LoadingManager.Instance!.LoaderUI.IsShown);
        Game.Run(1);
        var hands = new KeyHands(() => Truck, (key, down) => { if (down) Game.Input.Press(key); else Game.Input.Release(key); }, () => Game.Frame(1 / 60d));
        double start = Game.Clock.Now;
        void Say(string what) => Console.WriteLine($"{Game.Clock.Now - start:0} s {what}: truck {Local(Truck.Thing.WorldPosition):0.0} {Truck.SignedSpeed:0.0} m/s, off {hands.Off:0.0}, damage {Truck.Damage.Amount:0.00}, {string.Join(" | ", Game.Log.Errors)}");

        Press(Scan.E);
        Game.Run(2);
        Press(Scan.Space);
        Game.Run(.5);
        Say("engine " + Handle.IsEngineRunning() + " brake " + Handle.IsHandbrakeApplied());

        // ---- Under the trailer ----
        var trailer = Game.Find<TrailerSpawner>()!.CurrentTrailer!;
        var pin = trailer.Get<VehicleController>()!.Kingpin!;
        var at = trailer.ToWorld(pin.At with { Y = 0 });
        var rear = Truck.Thing.ToWorld(Truck.Hitch!.At with { Y = 0 });
        var back = Ways.Swing(rear, -Truck.Thing.Forward, at - trailer.Forward * 4, -trailer.Forward, 18);
        Say($"backs {back.Count} m");
        bool coupled = hands.Back(back, () => Truck.Hitch.IsAttached);
        var gap = Vector3.Transform(trailer.ToWorld(pin.At) - Truck.Thing.ToWorld(Truck.Hitch.At), Quaternion.Conjugate(Truck.Body.Rotation));
        Say($"gap {gap:0.00} ahead {Vector3.Dot(trailer.Forward, Truck.Thing.Forward):0.000}");
        Assert.True(coupled, "couples");
        Say("coupled");
        hands.Stop();

        foreach (var v in new[] { Truck, trailer.Get<VehicleController>()! }) v.Crashed.Listen(Game, hit => Say($"CRASH {hit.Own.Thing.Path} {hit.Other.Thing.Path} {hit.Tag.Name} {hit.Impulse / 1000:0}"));
        // ---- The road ----
        var destination = JobSpawnPointDatabase.Instance!.GetHandlerForArea(Jobs.ActiveJobData!.destinationLocationID)!;
        var bay = destination.currentDeliveryMarker!.Down<TrailerParkingZone>()!.Thing;
        var roads = RoadNetwork.Whole;
        var (spot, ahead) = (Local(bay.WorldPosition), bay.Forward);
        roads.Nearest((spot + ahead * 26).Plan(), default, out var lane);
        var laneAt = roads.PointAt(lane.Link, lane.Along);
        float heading = roads[lane.Link].HeadingAt(lane.Along);
        Vector3 laneAhead = new(MathF.Sin(heading), 0, MathF.Cos(heading)), onLane = new(laneAt.X, spot.Y, laneAt.Y);
        float axles = -trailer.Get<VehicleController>()!.Wheels.ToArray().Where(wheel => !wheel.IsFoot).Average(wheel => wheel.Axle.Z);
        var (front, wheels) = Ways.Out(spot + ahead * 6.2f, ahead, onLane, laneAhead, 7.5f, axles);
        var line = InWorld(Ways.Lanes(roads, Local(Truck.Thing.WorldPosition), Truck.Thing.Forward, front[^1], laneAhead));
        Say($"drives {line.Count} m");
        Assert.True(hands.Forward(line, 17), "arrives");
        hands.Stop();
        Say("arrived");
        Press(Scan.Enter);

        // ---- The bay ----
        wheels.Reverse();
        Assert.True(hands.BackTrailer(InWorld(wheels), () => bay.Get<TrailerParkingZone>()!.Stage.Now == ParkingStage.Aligned), $"parks: {hands.Off:0.0}");
        hands.Stop();
        RunUntil(() => !Jobs.HasActiveJob);
        Say("parked");
        Assert.False(Jobs.HasActiveJob);
    }
}
