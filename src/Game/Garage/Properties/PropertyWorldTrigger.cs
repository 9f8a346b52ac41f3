using Roadmirth.Game.Shell;
using Roadmirth.Simulation;

namespace Roadmirth.Game.Garage;

/// Around a property: who drives in has found it, and may buy it from then on.
public sealed class PropertyWorldTrigger : Component
{
    const float told = 4, stands = 1; // seconds; m/s

    readonly Visitors visitors = new(static part => part.Tag == VehicleFactory.Player);

    public required string propertyId { get; init; }
    /// Where it is bought; there once he has found it.
    public Thing? purchaseTrigger { get => field.IfAlive; init; }

    static PropertyDiscoveryManager Known => PropertyDiscoveryManager.Instance;

    protected override void OnStart() => RefreshPurchaseTrigger();
    public void RefreshPurchaseTrigger() => purchaseTrigger?.Active = Known.isDiscovered(propertyId);

    protected override void OnEnter(Collider other) { if (visitors.CameFirst(other)) Discover(); }
    protected override void OnExit(Collider other) => visitors.LeftLast(other);
    protected override void OnDisabled() => visitors.Forget();

    /// Whoever drives for others has no eye for business.
    void Discover()
    {
        if (Jobs.JobRuntimeHandler.Instance is { HasActiveQuickJob: true }) return;
        if (!Known.Discover(propertyId)) return;
        PropertyManager.Instance.SaveProperties();
        var obstacle = Obstacle;
        // no question lies over the road of somebody who drives or backs into a bay
        if (obstacle == null && PropertyDiscoveryManager.ShouldShowPropertyGreeting() && Vehicle.VehicleManager.Instance?.ActiveVehicle?.vc is not ({ Speed: > stands } or { Powertrain.Transmission.Gear: < 0 }))
        {
            GameUiManager.Instance?.ShowPropertyGreetingDialog();
            PropertyDiscoveryManager.MarkPropertyGreetingShown();
        }
        else GameUiManager.Instance?.ShowDialogPopup(Words.Fixed("New Property Discovered"), new Words("{0} · {1}").With(PropertyDatabase.Instance.Get(propertyId)?.displayName ?? "", obstacle ?? G.BoughtThere), autoCloseTime: told);
        RefreshPurchaseTrigger();
    }

    /// Who isn't let in yet needn't stop for it, and isn't told that he can buy it.
    Words? Obstacle => Known.CanPurchaseWithReason(propertyId, PlayerLevelManager.Instance?.GetPlayerLevel() ?? 0, int.MaxValue) is PropertyPurchaseBlockReason.LevelTooLow and var why
        ? Known.GetPurchaseBlockMessage(why, propertyId) : default(Words?);
}
