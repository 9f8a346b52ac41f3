using Roadmirth.Game.Drive;
using Roadmirth.Game.Shell;
using Roadmirth.Game.Vehicle;
using Roadmirth.Simulation;

namespace Roadmirth.Tests;

/// The whole game on the road, with keys as a player presses them.
public abstract class DriveTest : GameTest
{
    protected VehicleHandler Handle => VehicleManager.Instance!.ActiveVehicle!;
    protected VehicleController Truck => Handle.vc!;
    protected bool IsDriving => Game.Find<GameSceneInitializer>() is { IsReady.Now: true };

    /// What there is to drive on: mostly a plain is enough.
    protected virtual void Bring(GameHost game) => FlatWorld.Register(game);

    /// From the first picture to the road.
    protected void Drive()
    {
        GameScenes.Begin(Game, Bring);
        RunUntil(() => Game.Scenes.Active.Name == GameScenes.Menu && !LoadingManager.Instance!.LoaderUI.IsShown);
        Game.Input.Press(Scan.Enter);
        Game.Input.Release(Scan.Enter);
        RunUntil(() => IsDriving && !LoadingManager.Instance!.LoaderUI.IsShown);
        Assert.True(IsDriving);
    }

    protected void Press(Scan key, double seconds = .1)
    {
        Game.Input.Press(key);
        Game.Run(seconds);
        Game.Input.Release(key);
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
