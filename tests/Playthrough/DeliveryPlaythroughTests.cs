using Roadmirth.Game.Drive;
using Roadmirth.Game.Foundation;
using Roadmirth.Game.Jobs;
using Roadmirth.Game.Shell;
using Roadmirth.Game.Vehicle;
using Roadmirth.Simulation;
using Roadmirth.World;
using SDL;

namespace Roadmirth.Tests;

/// A new player's first delivery in the real window, with real keys and mouse: offer, trailer, a bump, the road, the bay, the
/// reward, the menu. Pictures of each step are kept beside the tests.
[Collection("Window")]
public sealed class DeliveryPlaythroughTests : IDisposable
{
    const float pace = 19; // m/s

    readonly MemoryFolder folder = new();
    readonly GameWindow play;

    public DeliveryPlaythroughTests()
    {
        using (var earlier = new GameHost { Folder = folder })
        {
            FoundationObjects.AddTo(earlier);
            GameSettingsService.Save(GameSettingsService.GetDefault() with { graphicsQuality = 0, renderScale = .55f, shadowQuality = 1, postProcessing = 0, trafficIntensity = 0 });
            SaveSystem.SaveToDisk();
        }
        play = new(folder, "delivery");
    }

    public void Dispose() => play.Dispose();

    GameHost Game => play.Game;
    static JobRuntimeHandler Jobs => JobRuntimeHandler.Instance!;
    static VehicleController Truck => VehicleManager.Instance!.ActiveVehicle!.vc!;
    static int Money => PlayerEconomyManager.Instance!.PlayerCurrentMoney;
    Thing World => Game.Find<RoadNavigator>()!.WorldRoot!;
    bool IsInMenu => Game.Scenes.Active.Name == GameScenes.Menu;

    [Fact]
    public void The_first_delivery()
    {
        play.Until(() => IsInMenu, "the menu");
        int money = Money;
        JobsMenu.Instance!.Open();
        play.Run(2.5);
        var list = JobsMenu.Instance.Panel!;
        play.Click(list.quickJobsUI.Cards.Children[0]);
        play.Run(1.5);
        play.Picture("1 offer");
        play.Click(list.jobStartButton);
        play.Until(() => Game.Find<GameSceneInitializer>() is { IsReady.Now: true }, "the road");
        play.Run(1);
        play.Picture("2 lent truck");

        var hands = new KeyHands(() => Truck, (key, down) => play.Hold(Place(key), down), play.Frame);
        play.Tap(SDL_Scancode.SDL_SCANCODE_E);
        play.Run(2);
        play.Tap(SDL_Scancode.SDL_SCANCODE_SPACE);
        Bump(hands);
        Couple(hands);
        play.Picture("3 coupled");
        var bay = Drive(hands);
        play.Picture("4 arrived");
        play.Tap(SDL_Scancode.SDL_SCANCODE_RETURN);
        Park(hands, bay);

        var job = Jobs.ActiveJobData!;
        int penalty = (int)MathF.Round((job.maxTruckDamageDuringJob - job.startTruckDamage) * 2000), pay = job.payout + JobCompletionRewardData.ParkingBonus(job.payout) - penalty;
        Assert.True(penalty > 0, "nothing broke");
        play.Until(() => !Jobs.HasActiveJob, "the reward");
        Assert.Equal(money + pay, Money);
        play.Run(6.5);
        play.Picture("5 reward");
        play.Tap(SDL_Scancode.SDL_SCANCODE_RETURN);
        play.Until(() => IsInMenu, "the menu again");
        play.Picture("6 home");
        Assert.Equal(money + pay, Money);
        Assert.Empty(Game.Log.Errors);
    }

    void Say(string what) => Console.WriteLine($"== {System.Diagnostics.Stopwatch.GetTimestamp() / 1e9:0} {Game.Clock.Now:0} {what}");
    static SDL_Scancode Place(Scan key) => key switch
    {
        Scan.W => SDL_Scancode.SDL_SCANCODE_W, Scan.S => SDL_Scancode.SDL_SCANCODE_S, Scan.A => SDL_Scancode.SDL_SCANCODE_A, _ => SDL_Scancode.SDL_SCANCODE_D,
    };

    // ---- Ways ----

    static Thing Trailer => GameHost.Current.Find<TrailerSpawner>()!.CurrentTrailer!;

    /// Into whatever stands ahead in the yard.
    void Bump(KeyHands hands)
    {
        var nose = Truck.Thing.ToWorld(new(0, 0, 5));
        var way = Vector3.Transform(Truck.Thing.Forward, Turns.Of(0, -12));
        var line = Enumerable.Range(0, 70).Select(i => nose + way * i).ToList();
        hands.Forward(line, 7, () => Truck.Damage.Amount > 0);
        hands.Stop();
    }

    /// Backwards under the waiting trailer.
    void Couple(KeyHands hands)
    {
        var (hitch, pin) = (Truck.Hitch!, Trailer.Get<VehicleController>()!.Kingpin!);
        var line = Ways.Swing(Truck.Thing.ToWorld(hitch.At with { Y = 0 }), -Truck.Thing.Forward, Trailer.ToWorld(pin.At with { Y = 0 }) - Trailer.Forward * 4, -Trailer.Forward, 20);
        Say($"truck {Truck.Body.Position:0.0} damage {Truck.Damage.Amount:0.00} pin {Trailer.ToWorld(pin.At):0.0} line {line.Count} from {line[0]:0}");
        bool ok = hands.Back(line, () => hitch.IsAttached);
        var gap = Vector3.Transform(Trailer.ToWorld(pin.At) - Truck.Thing.ToWorld(hitch.At), Quaternion.Conjugate(Truck.Body.Rotation));
        Say($"gap {gap:0.00} ahead {Vector3.Dot(Trailer.Forward, Truck.Thing.Forward):0.000} pin {Trailer.ToWorld(pin.At):0.0}");
        play.Picture("coupling");
        Assert.True(ok, $"Not coupled, {hands.Off:0.0} m off");
        hands.Stop();
    }

    List<Vector3> InWorld(IEnumerable<Vector3> line) => [.. line.Select(World.ToWorld)];

    /// Along the lanes, past the bay; then its trailer's way in.
    List<Vector3> Drive(KeyHands hands)
    {
        var bay = JobSpawnPointDatabase.Instance!.GetHandlerForArea(Jobs.ActiveJobData!.destinationLocationID)!.currentDeliveryMarker!.Down<TrailerParkingZone>()!.Thing;
        var (roads, spot, ahead) = (RoadNetwork.Whole, World.ToLocal(bay.WorldPosition), bay.Forward);
        roads.Nearest((spot + ahead * 26).Plan(), default, out var lane);
        var at = roads.PointAt(lane.Link, lane.Along);
        var along = Vector3.Transform(Vector3.UnitZ, Turns.Of(0, roads[lane.Link].HeadingAt(lane.Along) * 180 / MathF.PI));
        var trailer = Trailer.Get<VehicleController>()!;
        float axles = -trailer.Wheels.ToArray().Where(wheel => !wheel.IsFoot).Average(wheel => wheel.Axle.Z), truck = Truck.Wheels.Wheelbase;
        var (front, wheels) = Ways.Out(spot + ahead * 6.2f, ahead, new(at.X, spot.Y, at.Y), along, truck, axles);
        Assert.True(hands.Forward(InWorld(Ways.Lanes(roads, World.ToLocal(Truck.Thing.WorldPosition), Truck.Thing.Forward, front[^1], along)), pace), $"Stuck at {World.ToLocal(Truck.Thing.WorldPosition):0}");
        hands.Stop();
        wheels.Reverse();
        return InWorld(wheels);
    }

    void Park(KeyHands hands, List<Vector3> way)
    {
        var bay = Game.Find<TrailerParkingZone>()!;
        Assert.True(hands.BackTrailer(way, () => bay.Stage.Now == ParkingStage.Aligned), $"Not parked, {hands.Off:0.0} m off");
        play.Picture("4 in the bay");
        hands.Stop();
    }
}
