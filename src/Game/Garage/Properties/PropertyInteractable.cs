using Roadmirth.Game.Shell;
using Roadmirth.Simulation;

namespace Roadmirth.Game.Garage;

/// The mark of a property: there it is bought, and later its owner looks after it.
public sealed class PropertyInteractable : Component
{
    public const string popupKey = "PropertyPopup";
    const float told = 6; // seconds

    readonly Visitors visitors = new(static part => part.Tag == VehicleFactory.Player);

    public required string propertyId { get; init; }
    /// Turns above the mark while it is for sale.
    public Thing? saleSign { get => field.IfAlive; init; }

    /// Shows him what he has bought.
    public CinematicCameraSequencePlayer? film { get => field.IfAlive; init; }

    public bool IsOwned => PropertyDiscoveryManager.Instance.IsPropertyOwned(propertyId);
    static GameUiManager? Ui => GameUiManager.Instance;

    protected override void OnEnabled() => RefreshSign();
    void RefreshSign() => saleSign?.Active = !IsOwned && !visitors.IsAnyone;

    protected override void OnEnter(Collider other)
    {
        if (!visitors.CameFirst(other)) return;
        Welcome();
        RefreshSign();
    }

    /// He has come, and the GPS has nothing more to do.
    internal void Welcome()
    {
        Navigation.MapGps.Instance?.Forget(Thing.WorldPosition);
        Ui?.OpenPropertyPopup(this);
    }

    protected override void OnExit(Collider other)
    {
        if (!visitors.LeftLast(other)) return;
        Leave();
        RefreshSign();
    }

    /// Its region goes.
    protected override void OnDisabled()
    {
        if (visitors.IsAnyone) Leave();
        visitors.Forget();
    }

    internal static void Leave()
    {
        Ui?.ClosePopup(popupKey);
        Ui?.CloseUI(OwnedPropertyPanel.Key);
    }

    public void OnInteract()
    {
        if (IsOwned) Ui?.OpenUI(OwnedPropertyPanel.Key);
        else Ui?.OpenPropertyPuchasePanel(propertyId, this);
    }

    public void OnPurchaseSuccess()
    {
        RefreshSign();
        Ui?.OpenPropertyPopup(this); // now it speaks to its owner
        Ui?.ShowDialogPopup(Words.Fixed("Purchase Successful"), Words.Fixed("You now own this property."), autoCloseTime: told, playAudio: false);
        film?.Play(null);
    }
}
