using Roadmirth.Game.Drive;
using Roadmirth.Game.Navigation;
using Roadmirth.Game.Vehicle;
using Roadmirth.Simulation;

namespace Roadmirth.Game.Shell;

/// What the subsystems of a drive need of each other while each brings its own objects. A later one finds what an earlier
/// one has brought.
sealed class DriveParts(Scene scene)
{
    readonly Thing front = scene.Roots.First(static root => root.Name == DriveScene.Interface);

    public Scene Scene => scene;
    public GameUiManager Ui => front.Get<GameUiManager>()!;
    public Dashboard Dashboard => front.Get<Dashboard>()!;
    public NavigatorMap Map => front.Get<NavigatorMap>()!;
    public RouteDistanceTracker Distance => front.Get<RouteDistanceTracker>()!;
    public SettingsManager Settings => front.Get<DriveMenus>()!.Settings;

    /// The root of all that moves when a border is crossed.
    public Thing World { get; set; } = null!;
    public TrafficSimulation Traffic { get; set; } = null!;

    public VehicleHandler Truck { get; set; } = null!;
    public TrailerHandler Trailer { get; set; } = null!;
    public FuelManager Fuel { get; } = new();
    public VehicleDamageManager Damage { get; } = new();
    public VehicleRecoveryManager Recovery { get; } = new();
    public SaveManager Saves { get; } = new();
}
