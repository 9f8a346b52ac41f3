using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Garage;

/// The way from the menu onto the road.
public static class GarageManager
{
    public static void StartGame() => LoadingManager.Instance?.LoadSceneAsync(GameScenes.Game);
}
