namespace Roadmirth.Game.Foundation;

/// What the player's settings do to the truck that he drives.
public interface IVehicleSettings
{
    void SetVehicleCameraDrawDistance(int distance);
    void SetVehicleCameraAntiAliasing(int id);
    void SetCameraPostProcessing(int id);
    void SetGearType(int id);
    void SetSteeringDegreesPerSecondLimit(float limit);
    void SetDynamicHeadlights(int isOn);
    void SetCabinCameraInputSettings(float sensitivityMultiplier, bool invertInput);
    void SetCabinSteeringLook(bool enabled);
    void SetVehicleVolume(float volume);
}

/// The same for its cameras and the driver in it.
public interface IVehicleViews
{
    void ApplyCameraModeSettings(int topView, int hoodView, int tireView);
    void SetCabinHandsVisible(bool visible);
}
