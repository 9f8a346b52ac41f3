using Roadmirth.Game.Companions;
using Roadmirth.Game.Environment;
using Roadmirth.Game.Garage;
using Roadmirth.Game.Monetization;

namespace Roadmirth.Game.Shell;

/// Between two drives: the garage, with everything that a menu needs.
static class MenuScene
{
    /// Builds what is seen first in the background, and tells when it is there.
    public static Func<bool> Prepare(GameHost game) => GarageStage.Prepare(game);

    public static void Stage(Scene scene) => GarageStage.Build(scene);

    public static void Build(Scene scene)
    {
        SceneSounds.AddTo(scene);
        var stage = GarageStage.Build(scene);
        var customization = new CustomizationManager { stand = stage.Trucks.Thing };
        var dealer = new TruckGarageUIHandler { previewManager = stage.Trucks };
        var trucks = new TruckGarageManager { previewManager = stage.Trucks, customizationManager = customization, truckGarageUIHandler = dealer, noTruckPlaceholder = stage.EmptyStand };
        var garage = new GarageManager { garageManager = trucks, customizationManager = customization, cameraController = stage.Orbit, cameraManager = stage.Cameras };
        var garages = new GarageListPanel();
        var shop = CustomizationObjects.AddTo(scene, customization, stage);
        scene.Add(new Thing("Garage", customization, dealer, trucks, garage, dealer.Screen.Question, garages.Question));
        var menu = new MenuUIManager
        {
            Panels =
            [
                new(DealerScreen.Key, dealer.Screen), new(GarageListPanel.Key, garages), new(PropertyListPanel.Key, new PropertyListPanel()), new(CustomizationScreen.Key, shop),
                new(CompanionMenuUI.Key, new CompanionMenuUI()), new(QuestScreen.Key, new QuestScreen()), .. GarageNotice.All(),
            ],
        };
        scene.Add(new Thing("Rewards", new QuestManager(), new FreeRewardsManager()));
        scene.Add(new Thing("Menu", new GarageOpenings(), new GarageOffers(), menu, new Drive.NextDrive()));
        scene.Add(new Thing("Pets", new CompanionMenuPet { preview = stage.Trucks }));
        scene.Add(new Thing("Developer", new Tools.DebugConsole { settings = menu.Settings, garageManager = trucks }));
    }

    [Showcase("menu")]
    static void Show(GameHost game)
    {
        FoundationObjects.AddTo(game);
        GivenTruck.Save();
        game.Add(new Thing("Database", new GarageDatabase()));
        Build(game.Scenes.Active);
    }
}
