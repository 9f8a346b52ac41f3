using Roadmirth.Game.Drive;
using Roadmirth.Game.Environment;
using Roadmirth.Game.Jobs;
using Roadmirth.Game.Navigation;
using Roadmirth.Game.Vehicle;
using Roadmirth.Simulation;

namespace Roadmirth.Game.Shell;

/// The road. Every subsystem brings its objects and screens in a file of its own; here stands only who does, and in which
/// order.
static class DriveScene
{
    public const string Interface = "Interface";

    static readonly Action<DriveParts>[] subsystems =
        [WorldObjects.AddTo, SurroundingsObjects.AddTo, RigObjects.AddTo, SpawnerObjects.AddTo, RewardObjects.AddTo, DriveScreens.AddTo, MusicObjects.AddTo, HelpScreens.AddTo];

    /// What is there before anything of the world: the interface.
    public static void Build(Scene scene)
    {
        SceneSounds.AddTo(scene);
        scene.Add(new Thing(Interface, new GameUiManager(), new DriveMenus(), new NavigatorMap(),
            new RouteDistanceTracker { distanceMultiplier = WorldScale.Factor }, new Dashboard()));
    }

    public static void Road(Scene scene)
    {
        var parts = new DriveParts(scene);
        foreach (var bring in subsystems) bring(parts);
    }

    [Showcase("pause")]
    static void Show(GameHost game)
    {
        Foundation.FoundationObjects.AddTo(game);
        MenuScene.Stage(game.Scenes.Active);
        Build(game.Scenes.Active);
        GameUiManager.Instance!.TogglePausePanel(true);
    }
}
