using Roadmirth.Game.Cab;
using Roadmirth.Game.Environment;
using Roadmirth.Simulation;

namespace Roadmirth.Game.Vehicle;

/// Where the player's settings land on his truck, and where others find its coupling, wipers and windows.
public sealed class VehicleUtils : Component, IVehicleSettings
{
    public required VehicleInitialzer vi { get; init; }
    public required VehicleEffects ve { get; init; }
    public required TruckSound sound { get; init; }
    public required WindowController windows { get; init; }
    public required VehicleSound vehicleSound { get; init; }
    public CameraCabin? cameraCabin { get => field.IfAlive; init; }
    /// Holds all cameras of the truck.
    public required Thing vehicleCameras { get; init; }
    /// Lamps that shine on the road: they cost something, and by day nobody sees them.
    public required Thing DynamicHeadlights { get; init; }
    public required Thing trailerHitchPoint { get; init; }
    public required WiperController wiperController { get; init; }
    /// Where the driver steps out.
    public required Thing fppSpawnPos { get; init; }

    bool dynamicHeadlightsSettingEnabled = true;

    protected override void OnStart()
    {
        TimeManager.Instance?.OnSunrise.Listen(this, RefreshHeadlights);
        TimeManager.Instance?.OnSunset.Listen(this, RefreshHeadlights);
        RefreshHeadlights();
        windows.SetInteriorAudioActive(false);
        vi.vc.HasCameraInside.Watch(this, windows.SetInteriorAudioActive);
    }

    // ---- Settings ----

    void Each(Action<Camera> change)
    {
        foreach (var camera in vehicleCameras.All<Camera>()) change(camera);
    }

    /// For things on the land; land, skyline and sky are seen as far as ever.
    public void SetVehicleCameraDrawDistance(int distance) => Each(camera => camera.ThingsUntil = distance);

    // Smooth edges and the last touch belong to the whole picture here, not to one camera: the settings set them there.
    public void SetVehicleCameraAntiAliasing(int id) { }
    public void SetCameraPostProcessing(int id) { }

    /// 0 automatic, 1 by hand.
    public void SetGearType(int id)
    {
        if (id is not (0 or 1) || vi.vc.Powertrain is not { } drive) return;
        drive.Transmission.IsAutomatic = id == 0;
        vi.vc.Input.SwapsInReverse = false;
    }

    public void SetSteeringDegreesPerSecondLimit(float limit) => vi.vc.Steering.DegreesPerSecond = Math.Clamp(limit, 25, 90);
    public void SetCabinCameraInputSettings(float sensitivityMultiplier, bool invertInput) => cameraCabin?.ApplyInputSettings(sensitivityMultiplier, invertInput);
    public void SetCabinSteeringLook(bool enabled) => cameraCabin?.SetSteeringLookEnabled(enabled);
    public void SetVehicleVolume(float volume) => sound.Volume = volume;

    public void SetDynamicHeadlights(int isOn)
    {
        dynamicHeadlightsSettingEnabled = isOn == 1;
        RefreshHeadlights();
    }

    void RefreshHeadlights() =>
        DynamicHeadlights.Active = dynamicHeadlightsSettingEnabled && (TimeManager.Instance is not { } clock || clock.IsNight);

    // ---- For others ----

    public void SetTrailerAttachOnEnter(bool attachOnEnter)
    {
        if (vi.vc.Hitch is { } hitch) hitch.AttachOnEnter = attachOnEnter;
        else Game.Log.Warn("[VehicleUtils] Cannot set trailer AttachOnEnter. TrailerHitchModuleWrapper is missing.");
    }

    public void SpawnFppController(bool isSpawn)
    {
        ve.SpawnFppController(isSpawn);
        vehicleCameras.Active = !isSpawn;
        vehicleSound.PlayOneShot(VehicleSoundType.Door, is3DSpace: true);
    }

    public void SetVehicleCamerasActive(bool active) => vehicleCameras.Active = active;
    public Vector3 GetFppSpawnPos() => fppSpawnPos.WorldPosition;

    /// 0 off, 1 slow, 2 fast.
    public int WiperState => wiperController.CurrentState;
    public int ToggleWiperState()
    {
        wiperController.ToggleSpeed();
        return WiperState;
    }

    /// The same button again stops them where they are.
    public void SideWindowToggle(bool isUp)
    {
        if (windows.IsMoving && windows.isUp == isUp) { StopWindow(); return; }
        if (isUp) windows.MoveWindowUp();
        else windows.MoveWindowDown();
        windows.ToggleWindow();
    }

    public void StopWindow() => windows.StopWindow();
}
