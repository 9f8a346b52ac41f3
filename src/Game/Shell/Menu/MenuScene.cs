using Roadmirth.Game.Environment;
using Roadmirth.Game.Garage;

namespace Roadmirth.Game.Shell;

/// Between two drives: the garage, with everything that a menu needs.
static class MenuScene
{
    /// Builds what is seen first in the background, and tells when it is there.
    public static Func<bool> Prepare(GameHost game) => GarageStage.Prepare(game);

    public static void Stage(Scene scene) => GarageStage.Build(scene);

    public static void Interface(Scene scene)
    {
        SceneSounds.AddTo(scene);
        var game = GameHost.Current;
        var customization = new CustomizationManager();
        var trucks = new TruckGarageManager { previewManager = game.Find<TruckPreviewManager>(), customizationManager = customization, truckGarageUIHandler = new() };
        var garage = new GarageManager
        {
            garageManager = trucks, customizationManager = customization, cameraController = game.Find<GarageCameraController>(), cameraManager = game.Find<GarageCameraManager>(),
        };
        scene.Add(new Thing("Garage", customization, trucks, garage, new LandBehindDoor()));
        scene.Add(new Thing("Menu", new MenuUIManager(), new Drive.NextDrive()));
    }

    [Showcase("menu")]
    static void Show(GameHost game)
    {
        FoundationObjects.AddTo(game);
        game.Add(new Thing("Database", new GarageDatabase()));
        Stage(game.Scenes.Active);
        Interface(game.Scenes.Active);
    }
}
