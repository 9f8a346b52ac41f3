namespace Roadmirth.Game.Garage;

public enum GarageViewMode { Exterior, Interior }

/// The shop's memory of one truck: what it wears, what is only tried on, what its owner has. What costs money is tried on
/// first and bought together. This part is the shop's way through its screens.
public sealed partial class CustomizationManager : Component
{
    static GarageManager? Garage => GarageManager.Instance;

    public CustomizationUIHandler? customizationUIHandler { get => field.IfAlive; set; }
    public CustomizationPinManager? customizationPinManager { get => field.IfAlive; set; }
    public CustomizationPinVisibilityController? customizationPinVisibilityController { get => field.IfAlive; set; }
    /// Below it stand the trucks that can be changed.
    public Thing? stand { get => field.IfAlive; init; }

    public GarageViewMode CurrentViewMode { get; private set; }
    /// The truck with its pins is shown, and no category is open.
    public bool isCustomizing { get; private set; }
    /// The shop opened or closed.
    public Signal<bool> OnCustomizationCategoryOpened { get; } = new();
    /// A category has another choice applied: look it up again.
    public Signal<(string CategoryId, string ItemId)> OnCustomizationItemChanged { get; } = new();
    public Signal<GarageViewMode> OnViewModeChanged { get; } = new();

    protected override void OnStart()
    {
        if (activeVehicle != null) LoadCustomization();
        SaveSystem.Replaced.Listen(this, StartAnew);
    }

    /// Another save: nothing that was tried on belongs to it.
    void StartAnew()
    {
        dirtyCategories.Clear();
        customizationUIHandler?.CloseCustomization();
        foreach (var vehicle in Vehicles) vehicle.SetVehicleID(vehicle.vehicleID, true);
        if (activeVehicle != null) LoadCustomization();
    }

    public void SetViewMode(GarageViewMode mode)
    {
        CurrentViewMode = mode;
        OnViewModeChanged.Send(mode);
    }

    // ---- The truck ----

    IEnumerable<VehicleCustomizer> Vehicles => stand?.All<VehicleCustomizer>() ?? [];

    public string? currentTruckId { get; private set; }
    public VehicleCustomizer? activeVehicle { get => field.IfAlive; private set; }

    public void Initialize(VehicleCustomizer vehicle) => activeVehicle = vehicle;

    public void SetTargetTruck(TruckData? truck)
    {
        if (truck == null)
        {
            isCustomizing = false;
            RevertDirtyCategories();
            (activeVehicle, currentTruckId) = (null, null);
            return;
        }
        activeVehicle?.SetLightPreview(null);
        RevertDirtyCategories();
        currentTruckId = truck.truckId;
        activeVehicle = Vehicles.FirstOrDefault(vehicle => vehicle.vehicleID == truck.truckId);
        if (activeVehicle == null) Game.Log.Error($"No vehicle found for truckId: {truck.truckId} [CustomizationManager]");
        else LoadCustomization();
    }

    public IReadOnlyList<CustomizationCategoryData> GetVehicleCategories() => activeVehicle?.supportedCategories ?? [];

    // ---- The way through the shop ----

    public void OnCustomizationPanelToggle(bool isOpen)
    {
        isCustomizing = isOpen;
        if (isOpen) Garage?.ApplyCustomizationCameraDistance();
        else
        {
            Garage?.cameraController?.lifted = 0;
            Garage?.RestoreDefaultCameraDistance();
            ResetCustomizationSession();
        }
        OnCustomizationCategoryOpened.Send(isOpen);
    }

    public void ResetCustomizationSession()
    {
        activeVehicle?.SetLightPreview(null);
        RevertDirtyCategories();
        if (CurrentViewMode != GarageViewMode.Exterior) SetViewMode(GarageViewMode.Exterior);
        customizationUIHandler?.CloseCustomization();
        customizationPinManager?.ResetPins();
        customizationPinVisibilityController?.ResetPins();
    }

    public void OpenCustomizationCategory(string categoryID, GarageCameraMode mode, Thing? pin)
    {
        isCustomizing = false;
        LookAt(mode, pin);
        activeVehicle?.SetLightPreview(categoryID);
        customizationUIHandler?.ShowCategoryUI(categoryID);
    }

    public void CloseCustomizationCategory()
    {
        isCustomizing = true;
        Garage?.cameraController?.lifted = 0;
        Garage?.FocusFreeOrbit();
        Garage?.ApplyCustomizationCameraDistance();
        activeVehicle?.SetLightPreview(null);
    }

    /// Close to a part, or on the whole truck, above the cards that lie over the picture's lower third; in the cab the eye turns.
    void LookAt(GarageCameraMode mode, Thing? pin)
    {
        if (CurrentViewMode == GarageViewMode.Interior) { if (pin != null) Garage?.cameraManager?.LookAt(pin.WorldPosition); return; }
        const float cards = .15f, farEnough = 12;
        Garage?.cameraController?.lifted = cards;
        Garage?.SetCameraMode(mode, pin, true);
        if (mode == GarageCameraMode.FreeOrbit) Garage?.cameraController?.ApplyTemporaryDistance(farEnough);
    }


    public void ShowCheckoutSuccess() => customizationUIHandler?.ShowCheckoutSuccess();
}
