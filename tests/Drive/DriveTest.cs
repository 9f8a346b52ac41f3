using Roadmirth.Game.Drive;
using Roadmirth.Game.Garage;
using Roadmirth.Game.Monetization;
using Roadmirth.Game.Shell;
using Roadmirth.Game.Vehicle;
using Roadmirth.Simulation;
using Roadmirth.World;

namespace Roadmirth.Tests;

/// The whole game on the road, with keys as a player presses them.
public abstract class DriveTest : GameTest
{
    protected VehicleHandler Handle => VehicleManager.Instance!.ActiveVehicle!;
    protected VehicleController Truck => Handle.vc!;
    protected bool IsDriving => Game.Find<GameSceneInitializer>() is { IsReady.Now: true };

    /// What there is to drive on: mostly a plain is enough.
    protected virtual void Bring(GameHost game) => FlatWorld.Register(game);

    /// A new game, whose every write can be looked at afterwards: he might have been killed there.
    private protected RememberingFolder Remember(ulong seed = 1)
    {
        var disk = new RememberingFolder();
        Game.Dispose();
        Game = new(seed) { Folder = disk };
        return disk;
    }

    /// From the first picture to the road. Nobody leads him: on a plain without yards and roads he goes where he looks.
    protected void Drive()
    {
        Menu();
        Go();
        Assert.True(IsDriving);
        Game.Find<Game.Drive.Driver>()!.Help = DrivingHelp.None;
    }

    protected void Menu()
    {
        GameScenes.Begin(Game, Bring);
        GivenTruck.Save();
        RunUntil(() => Game.Scenes.Active.Name == GameScenes.Menu && !IsLoading);
    }

    /// By the menu's one large button, until the loading screen is gone. He doesn't watch the film before an evening's second drive.
    protected void Go()
    {
        Press(Scan.Enter);
        if (AdMobManager.Instance is { IsFullScreenAdShowing: true })
        {
            Game.Run(.5); // it came by itself
            Press(Scan.Escape);
        }
        RunUntil(() => !IsLoading);
    }

    protected void BackToMenu()
    {
        GamePlayManager.Instance!.LoadMenu();
        RunUntil(() => Game.Scenes.Active.Name == GameScenes.Menu && !IsLoading);
    }

    static bool IsLoading => LoadingManager.Instance is { IsLoading: true } or { LoaderUI.IsShown: true };

    /// With its engine on, and already at a speed.
    protected void BeginAt(float speed)
    {
        Truck.Powertrain!.Engine.Run();
        Truck.Brakes.Handbrake = 0;
        Truck.Launch(speed);
    }

    /// Puts the truck before a trailer, its fifth wheel at the kingpin, as if it had backed there.
    protected void Couple(Thing trailer)
    {
        (Truck.Thing.WorldPosition, Truck.Thing.WorldRotation) = (trailer.WorldPosition - trailer.Forward * Truck.Hitch!.At.Z, trailer.WorldRotation);
        Game.Run(2);
        Assert.True(Truck.Hitch.IsAttached);
    }

    /// One that stands so many metres before his bumper.
    protected Thing CarAhead(float away)
    {
        const float length = 4.4f;
        var car = VehicleFactory.BuildCar("Car", new(1.8f, 1.5f, length), 1400, .32f, new("Traffic"), Layers.Traffic);
        (car.Position, car.Rotation) = (Truck.Thing.ToWorld(new(0, 0, Truck.Bounds.Max.Z + away + length / 2)), Truck.Thing.WorldRotation);
        Game.Add(car).Get<Body>()!.IsKinematic = true;
        return car;
    }

    /// With a trailer of this kind and its load.
    protected void Pull(string trailer)
    {
        var load = Game.Assets.Load(trailer, null, Truck.Thing.ToWorld(new(0, .1f, 60)), Truck.Thing.WorldRotation);
        RunUntil(() => load.IsDone);
        Game.Run(1);
        Couple(load.Object!);
    }

    /// Puts a trailer elsewhere, by the pivot that parking bays measure.
    protected void Carry(Thing trailer, Vector3 to, Quaternion turn)
    {
        Truck.Hitch!.AttachOnEnter = false;
        Truck.Hitch.Detach();
        Game.Run(1); // until it stands on its feet
        (trailer.WorldRotation, trailer.WorldPosition) = (turn, to - Vector3.Transform(trailer.Get<Trailer>()!.parkingPivot.Position, turn));
        Game.Physics.Sync();
    }

    protected void Press(Scan key, double seconds = .1)
    {
        Game.Input.Press(key);
        Game.Run(seconds);
        Game.Input.Release(key);
    }

    /// What standing quests have brought so far.
    protected static int QuestPay => Roadmirth.Game.Monetization.QuestManager.Instance!.activeQuests.Where(static quest => quest.isCompleted).Sum(static quest => quest.rewardAmount);

    /// Presses what offers one, and watches it to its end.
    protected void WatchAd(Scan key)
    {
        GlobalSettings.Instance.adsBelowMoney = int.MaxValue; // offered however rich he is
        Game.Run(3); // until one is loaded
        Press(key);
        Assert.True(Roadmirth.Game.Monetization.AdMobManager.Instance!.IsFullScreenAdShowing);
        Game.Run(16);
    }

    /// Ends the game as a closed window does, and begins it anew with what it saved.
    protected void NextDay()
    {
        var folder = Game.Folder;
        Game.Dispose();
        Assert.Empty(Game.Log.Errors);
        Game = new() { Folder = folder };
        Drive();
    }
}
