using Roadmirth.Game.Drive;
using Roadmirth.Game.Jobs;
using Roadmirth.Game.Shell;
using Roadmirth.Simulation;

namespace Roadmirth.Tests;

/// The whole game with one job. Somebody carries the trailer, so that the way takes no time.
public abstract class FirstJobTest : WorldTest
{
    protected JobRuntimeHandler Jobs => JobRuntimeHandler.Instance!;
    protected Thing Trailer => Game.Find<TrailerSpawner>()!.CurrentTrailer!;
    protected TrailerLoadAndDelivery Destination => JobSpawnPointDatabase.Instance!.GetHandlerForArea(Jobs.ActiveJobData!.destinationLocationID)!;
    protected TrailerParkingZone Bay => Destination.currentDeliveryMarker!.Down<TrailerParkingZone>()!;
    protected Asking? Here => Game.Find<GameUiManager>()?.DriverScreen.Here.Top as Asking;
    protected bool IsInMenu => Game.Scenes.Active.Name == GameScenes.Menu && !LoadingManager.Instance!.LoaderUI.IsShown;

    protected void GoToMenu()
    {
        GameScenes.Begin(Game, Bring);
        RunUntil(() => IsInMenu);
    }

    /// Starts the engine and lets the parking brake go.
    protected void SetOut()
    {
        Press(Scan.E);
        Game.Run(3);
        Press(Scan.Space);
    }

    /// Chooses the first job and starts it, with keys alone.
    protected void StartFirstJob()
    {
        JobsMenu.Instance!.Open();
        Game.Run(.3);
        Press(Scan.Enter);
        Assert.True(Jobs.HasActiveQuickJob);
        RunUntil(() => IsDriving && !LoadingManager.Instance!.LoaderUI.IsShown);
        Game.Run(1);
    }

    /// The truck stands before the trailer with its fifth wheel under the kingpin.
    protected void Couple()
    {
        var (pin, hitch) = (Trailer.Get<VehicleController>()!.Kingpin!, Truck.Hitch!);
        var turn = Trailer.WorldRotation;
        Truck.Thing.WorldRotation = turn;
        Truck.Thing.WorldPosition = Trailer.ToWorld(pin.At with { Y = 0 }) - Vector3.Transform(hitch.At with { Y = 0 }, turn);
        Game.Physics.Sync();
        if (RunUntil(() => hitch.IsAttached) > 2) Press(Scan.T);
        Assert.True(hitch.IsAttached);
    }

    protected static IEnumerable<string> Keys() => GameHost.State<SaveStore>().Data!.items.Select(item => item.Key);
}
