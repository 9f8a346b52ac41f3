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
    [
        WorldObjects.AddTo,
        SurroundingsObjects.AddTo,
        RigObjects.AddTo,
        WeatherObjects.AddTo,
        SpawnerObjects.AddTo,
        RewardObjects.AddTo,
        BoardObjects.AddTo,
        Garage.PossessionObjects.AddTo,
        DriveScreens.AddTo,
        MusicObjects.AddTo,
        HelpScreens.AddTo,
        Props.PropObjects.AddTo,
        FuelObjects.AddTo,
        RestObjects.AddTo,
        WashObjects.AddTo,
        Companions.CompanionPetHud.AddTo,
        Tools.DebugConsole.AddTo,
    ];

    /// What is there before anything of the world: the interface.
    public static void Build(Scene scene)
    {
        SceneSounds.AddTo(scene);
        var (distance, gps) = (new RouteDistanceTracker { distanceMultiplier = WorldScale.Factor }, new MapGps());
        scene.Add(new Thing(Interface, new GameUiManager(), new EffectManager(), new NavigatorMap(), distance, new Dashboard(),
            gps, new OnwardRoute(), new PauseWorldMapView(distance.distanceText) { Gps = gps }, new DriveMenus()));
    }

    public static void Road(Scene scene)
    {
        var parts = new DriveParts(scene);
        foreach (var bring in subsystems) bring(parts);
    }
}
