using Roadmirth.Game.Cab;
using Roadmirth.Models;
using Roadmirth.Simulation;

namespace Roadmirth.Game.Vehicle;

/// What the player sees change on and around his truck: which camera is on, and what is shown from inside and from outside.
public sealed partial class VehicleEffects : Component, IVehicleViews
{
    public required VehicleInitialzer vehicle { get; init; }
    public required VehicleEvent vehicleEvent { get; init; }
    public required CameraSwitcher cameraChanger { get; init; }
    public CameraFollow? cameraFollow { get => field.IfAlive; init; }
    public int orbitCameraIndex { get; init; }
    /// Below 0 the cab isn't among the views.
    public int cabinCameraIndex { get; init; } = 1;
    public IReadOnlyList<DrivingCameraMode> orbitCameraModeCycle { get; init; } =
        [DrivingCameraMode.FreeOrbit, DrivingCameraMode.TopDown, DrivingCameraMode.HoodView, DrivingCameraMode.TireView];

    /// The truck as others see it. From inside only the mirrors show it.
    public required ModelView exterior { get; init; }
    /// The detailed cab, shown from inside only.
    public required Thing vehicleInterior { get; init; }
    /// The driver as others see him.
    public required Thing playerCharacter { get; init; }
    /// What its pipes cough out when the engine starts.
    public required ExhaustStacks engineStartSmoke { get => field; init; }
    /// What its fan blows out from under the bonnet then.
    public required Thing engineBay { get; init; }
    /// Shown only while the engine runs.
    public Group<Thing> engineStateObjects { get; } = new();
    public TrailerCables? trailerCablesComponent { get => field.IfAlive; init; }
    /// Shakes the cab meanwhile.
    public required EngineVibration engineVibration { get; init; }

    bool enableTopViewCamera = true, enableHoodViewCamera = true, enableTireViewCamera = true, showCabinHands = true, isLeft;
    Routine engineStart;
    int drivingCameraCycleIndex, mirrorState = 1;

    public bool IsPlayerInside { get; private set; }
    /// Degrees at the wheels.
    public float GetSteerAngle() => vehicle.vc.Steering.Angle;

    protected override void OnStart()
    {
        vehicleEvent.OnEngineStart.Listen(this, VehicleEngine_OnEngineStarted);
        vehicleEvent.onCollisionHappened.Listen(this, Shake);
        vehicle.vc.Scraped.Listen(this, Tremble);
        cameraChanger.InsideChanged.Listen(this, onCameraChanged);
        Apply(drivingCameraCycleIndex);
        ShowEngine(vehicle.vc.Powertrain is { Engine.IsRunning: true });
    }

    // ---- The views, one after the other ----

    List<DrivingCameraMode> Modes()
    {
        var modes = orbitCameraModeCycle.Where(IsAllowed).ToList();
        if (!modes.Contains(DrivingCameraMode.FreeOrbit)) modes.Insert(0, DrivingCameraMode.FreeOrbit);
        return modes;
    }

    bool IsAllowed(DrivingCameraMode mode) => mode switch
    {
        DrivingCameraMode.TireView => enableTireViewCamera,
        DrivingCameraMode.HoodView => enableHoodViewCamera,
        DrivingCameraMode.TopDown => enableTopViewCamera,
        _ => true,
    };

    /// The views from outside in turn, then the cab. Who sits there already, as one view more was allowed, goes on to the first.
    public void CycleDrivingCamera()
    {
        int cab = Modes().Count, next = drivingCameraCycleIndex + 1;
        Apply(next > cab || next == cab && IsPlayerInside ? 0 : next);
    }

    public void ResetDrivingCamera() => Apply(0);

    public void ShowCabinCamera()
    {
        if (cabinCameraIndex >= 0) Apply(Modes().Count);
    }

    void Apply(int step)
    {
        var modes = Modes();
        drivingCameraCycleIndex = step;
        if (step >= modes.Count && cabinCameraIndex >= 0) { cameraChanger.Show(cabinCameraIndex); return; }
        cameraChanger.Show(orbitCameraIndex);
        cameraFollow?.SetCameraMode(modes[Math.Clamp(step, 0, modes.Count - 1)]);
    }

    /// A view that is switched off while it is shown gives way to the first one.
    public void ApplyCameraModeSettings(int topView, int hoodView, int tireView)
    {
        (enableTopViewCamera, enableHoodViewCamera, enableTireViewCamera) = (topView == 1, hoodView == 1, tireView == 1);
        if (drivingCameraCycleIndex > Modes().Count || cameraFollow is { } chase && !IsAllowed(chase.CurrentMode)) Apply(0);
    }

    // ---- Inside and outside ----

    void onCameraChanged(bool isInside)
    {
        isInside &= !isLeft;
        IsPlayerInside = vehicle.vc.HasCameraInside.Now = isInside;
        exterior.Views = isInside ? CabinView.InMirrors : 1;
        trailerCablesComponent?.SetCabView(isInside);
        vehicleInterior.Active = isInside;
        playerCharacter.Active = !isInside && !isLeft;
        ShowHands();
        ShowMirrors();
        UpdateRainSounds(atOnce: true);
    }

    public void SetCabinHandsVisible(bool visible)
    {
        showCabinHands = visible;
        ShowHands();
    }

    /// He lies in his bed, or is on his way there.
    public bool IsSeatEmpty { get; set { field = value; ShowHands(); ShowMirrors(); } }

    void ShowHands()
    {
        if (vehicleInterior.Get<CabinView>() is { Driver: not null, Hands: not null } cabin) cabin.Driver.Enabled = cabin.Hands.Enabled = showCabinHands && !IsSeatEmpty;
    }

    /// On foot the truck is seen and heard from outside, with an empty seat, whatever its own cameras do meanwhile.
    public void SpawnFppController(bool isSpawn)
    {
        isLeft = isSpawn;
        onCameraChanged(cameraChanger.IsInside);
    }

    // ---- The lines to the trailer ----

    /// Without them the truck's own hang stowed, whatever it pulls.
    [Setting]
    public bool TrailerCablesEnabled { get => trailerCablesComponent is { Enabled: true }; set => SetTrailerCablesEnabled(value); }

    [Command("truck.cables", "Lets the lines to the trailer plug themselves in, or leaves them stowed", Example = "false")]
    public void SetTrailerCablesEnabled(bool enabled) => trailerCablesComponent?.Enabled = enabled;

    // ---- Mirrors: the left one, both, none ----

    public void ToggleMirrors() => ToggleMirrorsAndGetState();

    public int ToggleMirrorsAndGetState()
    {
        if (!IsPlayerInside) return mirrorState;
        mirrorState = (mirrorState + 1) % 3;
        ShowMirrors();
        return mirrorState;
    }

    public int GetMirrorState() => mirrorState;

    void ShowMirrors()
    {
        if (vehicleInterior.Get<CabinView>() is not { } cabin) return;
        cabin.ShowMirror("left", mirrorState == 2 ? 0 : IsSeatEmpty ? CabinView.Rarely : CabinView.Live);
        cabin.ShowMirror("right", mirrorState != 1 ? 0 : IsSeatEmpty ? CabinView.Rarely : CabinView.Live);
    }

    // ---- What comes from the truck ----

    void VehicleEngine_OnEngineStarted(bool isStarted)
    {
        ShowEngine(isStarted);
        if (!isStarted) return;
        engineVibration.TriggerEngineStartShake();
        engineStart.Stop();
        engineStart = Cough();
    }

    void ShowEngine(bool isRunning)
    {
        foreach (var part in engineStateObjects) part.Active = isRunning;
    }

    async Routine Cough()
    {
        const int coughs = 5, puffs = 3;
        engineBay.Active = false;
        engineBay.Active = true;
        var dust = engineBay.All<Particles>();
        foreach (var fan in dust) fan.Play();
        float pause = vehicle.vehicleEngine.engineStartTime / coughs;
        for (int i = coughs; i > 0; i--)
        {
            foreach (var pipe in engineStartSmoke.Pipes) pipe.Burst(i + puffs);
            await Seconds(pause);
        }
        foreach (var fan in dust) fan.IfAlive?.Stop();
    }

    double trembled = double.NegativeInfinity;

    /// He feels it as long as he scrapes along something.
    void Tremble(float speed)
    {
        const float least = 5, grows = .2f, lasts = .4f; // m/s: as a soft blow would; seconds
        if (Clock.Now - trembled < lasts) return;
        trembled = Clock.Now;
        if (cameraFollow is { IsRunning: true } chase) chase.TriggerImpactShake(least + grows * speed, Thing.Right);
        Game.Input.Shake(.25f, lasts);
    }

    void Shake(Collision hit)
    {
        const float least = 5;
        float speed = hit.Velocity.Length();
        if (speed >= least && cameraFollow is { IsRunning: true } chase) chase.TriggerImpactShake(speed, hit.Velocity / speed);
    }
}
