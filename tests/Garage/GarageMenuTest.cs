/*
 * Builds the garage menu around a saved truck for the tests that derive from it. Open comes first,
 * because The and Eye look into the running game.
 */
using Roadmirth.Game.Drive;
using Roadmirth.Game.Environment;
using Roadmirth.Game.Garage;
using Roadmirth.Game.Shell;
using Roadmirth.Models;
using Roadmirth.World;

namespace Roadmirth.Tests;

/// Begins in the garage, with a truck in it.
public abstract class GarageMenuTest : GameTest
{
    protected const string Juniper = "vehicle_truck01";

    protected void Open(WeatherType weather = WeatherType.Sunny)
    {
        FoundationObjects.AddTo(Game);
        // Set before the scene is built, so that it starts in this weather.
        PlayerDataManager.Instance!.PlayerData.worldData.currentWeather = weather;
        GivenTruck.Save();
        Game.Add(new ScreenFadeController());
        Game.Add(new Thing("Garages", new GarageDatabase()));
        MenuScene.Build(Game.Scenes.Active);
        Game.Run(.5);
    }

    protected T The<T>() where T : Component => Game.Find<T>() ?? throw new InvalidOperationException($"No {typeof(T).Name}");
    protected Camera Eye => Game.Stage.Eye!;

    /// <summary>
    /// A frame passes between down and up, so the game sees them apart.
    /// </summary>
    protected void Click(Vector2 at)
    {
        Game.Input.PointerDown(at);
        Game.Frame(1 / 60d);
        Game.Input.PointerUp(at);
        Game.Frame(1 / 60d);
    }
}
