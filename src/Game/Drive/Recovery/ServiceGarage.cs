using Roadmirth.Game.Shell;
using Roadmirth.Simulation;

namespace Roadmirth.Game.Drive;

/// A workshop. Who drives onto its mark is offered a repair, and who is towed ends here.
public sealed class ServiceGarage : Component
{
    public const string PopupKey = "ServicePopup";

    readonly Visitors visitors = new(static part => part.Tag == VehicleFactory.Player);

    public string areaID { get; init; } = "";
    public string garageID { get; init; } = "";
    public Thing? truckSpawnPoint { get => field.IfAlive; init; }
    public Thing? trailerSpawnPoint { get => field.IfAlive; init; }
    /// Shows where to stop, as long as nobody does.
    public Thing? markers { get => field.IfAlive; init; }

    public Thing? TruckSpawn => truckSpawnPoint;
    public Thing? TrailerSpawn => trailerSpawnPoint;
    public bool isDialogOpened { get; private set; }

    protected override void OnStart()
    {
        if (VehicleRecoveryManager.Instance is { } recovery) recovery.RegisterGarage(this);
        else Game.Log.Error($"[ServiceGarage] Cannot register the garage to RecoveryManager GarageID{garageID}");
    }

    protected override void OnEnter(Collider other) { if (visitors.CameFirst(other)) Offer(true); }
    protected override void OnExit(Collider other) { if (visitors.LeftLast(other)) Offer(false); }

    /// Its region goes while somebody stands here.
    protected override void OnDisabled()
    {
        visitors.Forget();
        if (isDialogOpened) Offer(false);
    }

    protected override void OnDestroyed() => VehicleRecoveryManager.Instance?.Forget(this);

    void Offer(bool opens)
    {
        isDialogOpened = opens;
        markers?.Active = !opens;
        if (opens) GameUiManager.Instance?.ShowPopup(PopupKey);
        else
        {
            GameUiManager.Instance?.ClosePopup(PopupKey);
            GameUiManager.Instance?.CloseUI(VehicleDamageManager.RepairPanelUIKey); // nobody mends a truck that drives away
        }
    }
}
