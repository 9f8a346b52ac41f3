using Roadmirth.Game.Shell;
using Roadmirth.Simulation;

namespace Roadmirth.Game.Garage;

/// The place before a garage that is for sale. Who comes with his truck is offered it, until all of his rig has left.
public sealed class GaragePurchaseTrigger : Component
{
    public const string garageBuyPopupKey = "GarageBuyPopup";

    readonly Visitors visitors = new(static part => part.Tag == VehicleFactory.Player);

    public WorldGarage? worldGarage { get => field.IfAlive; set; }
    /// Shows that it is for sale, as long as nobody stands here.
    public Thing? markers { get => field.IfAlive; init; }
    public bool openOnEnter { get; init; } = true;
    public bool closeOnExit { get; init; } = true;

    protected override void OnCreated() => worldGarage ??= Thing.Up<WorldGarage>();
    protected override void OnEnabled() => RefreshTriggerState();

    public void RefreshTriggerState() { if (worldGarage is { } garage && GarageDatabase.Instance?.IsGarageOwned(garage.GarageId) == true) Thing.Active = false; }

    protected override void OnEnter(Collider other)
    {
        if (!visitors.CameFirst(other)) return;
        Navigation.MapGps.Instance?.Forget(Thing.WorldPosition);
        if (openOnEnter) OpenPurchaseDialog();
    }

    protected override void OnExit(Collider other) { if (visitors.LeftLast(other) && closeOnExit) Leave(); }

    /// It was bought, or its region goes.
    protected override void OnDisabled()
    {
        if (visitors.IsAnyone) Leave();
        visitors.Forget();
    }

    public void OpenPurchaseDialog()
    {
        if (worldGarage is not { } garage) Game.Log.Warn("[GaragePurchaseTrigger] Cannot open purchase panel because WorldGarage is missing.");
        else if (GameUiManager.Instance is not { } ui) Game.Log.Warn("[GaragePurchaseTrigger] Cannot open purchase panel because GameUiManager is missing.");
        else
        {
            ui.OpenGarageBuyPopup(garageBuyPopupKey, garage);
            markers?.Active = false;
        }
    }

    void Leave()
    {
        GameUiManager.Instance?.ClosePopup(garageBuyPopupKey);
        markers?.Active = true;
    }
}
