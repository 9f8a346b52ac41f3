using Roadmirth.Game.Garage;
using Roadmirth.Simulation;

namespace Roadmirth.Game.Vehicle;

/// Gives a truck the sound of the engine that was built into it. Meanwhile its own one is silent; when the other goes, that
/// comes back.
public sealed class VehicleEngineSoundController : Component
{
    const float priorityCheckEvery = .5f;

    public required VehicleController vehicleController { get; init; }
    /// The truck's own sounds, its own engine among them.
    public required TruckSound ownSound { get; init; }
    public CameraSwitcher? cameraChanger { get => field.IfAlive; init; }
    public Thing? engineSoundParent { get => field.IfAlive; init; }

    public bool isApply { get; set; } = true;
    public int interiorCameraIndex { get; init; } = 1;
    /// Turns above the limiter.
    public float revLimiterAdd { get; init; }
    /// km/h, for an engine that names none.
    public float maxSpeed { get; init; } = 150;
    /// A floor under the turns that follows the road's speed. Ours are true: it would hide the gears.
    public bool useSpeedProgressForAudioRpm { get; init; }
    public float visualSpeedMultiplier { get; init; } = .75f;
    public bool releaseGasAtShifting { get; init; } = true;
    public bool playDuringStarter { get; init; } = true;
    public float starterMinimumRpm { get; init; }
    public bool soundLoadFollowsThrottle { get; init; }
    public float soundLoadSpeed { get; init; } = 6;
    public bool raiseEngineSoundPriority { get; init; }
    public bool raiseTruckSignalPriority { get; init; }
    public int engineSoundPriority { get; init; } = 32;

    Thing? currentSoundInstance { get => field.IfAlive; set; }
    string currentSoundTemplate = "";
    EngineUpgradeData? currentUpgrade;
    readonly Group<EngineSound> engineSounds = new();
    int activeSoundIndex, lastCameraIndex = -1;
    float soundLoad, masterVolume = 1;
    double nextPriorityCheck;
    bool? defaultEngineRunningWasActive;

    EngineSound? Active
    {
        get
        {
            int at = 0;
            foreach (var sound in engineSounds) if (at++ == activeSoundIndex) return sound;
            return null;
        }
    }

    /// Share of the turns at which its sound ends; −1 without one.
    public float SoundRpm01 => Active is { RpmLimit: > 0 } sound ? sound.Rpm / sound.RpmLimit : -1;

    // ---- Another engine ----

    /// With every engine that is built in; nothing means the truck's own.
    public void ApplyEngineSound(EngineUpgradeData? upgrade)
    {
        if (isApply && upgrade is { engineSoundTemplate: { Length: > 0 } template })
        {
            if (template == currentSoundTemplate && currentSoundInstance != null)
            {
                currentUpgrade = upgrade;
                Configure();
                return;
            }
            ClearCopy();
            if (Content.Get<EngineTone>(template) is { } tone)
            {
                (currentUpgrade, currentSoundTemplate) = (upgrade, template);
                Put(EngineSounds.Build(template, tone));
                return;
            }
            Game.Log.Warn($"[VehicleEngineSoundController] The sound '{template}' holds no engine.");
        }
        ClearEngineSound();
    }

    void Put(Thing copy)
    {
        currentSoundInstance = new Thing(currentSoundTemplate + "_Runtime", copy) { Active = false };
        foreach (var sound in copy.All<EngineSound>()) engineSounds.Add(sound);
        (engineSoundParent ?? Thing).Add(currentSoundInstance);
        Configure();
        ChooseByCamera(isForced: true);
        currentSoundInstance.Active = true;
    }

    void Configure()
    {
        foreach (var sound in engineSounds)
        {
            (sound.RpmLimit, sound.TopSpeed) = (Limit, TopSpeed);
            sound.PitchMultiplier = currentUpgrade is { } engine ? Math.Max(.1f, engine.engineSoundPitchMultiplier) : 1;
            sound.MasterVolume = masterVolume;
        }
    }

    float Limit => (vehicleController.Powertrain is { Engine.LimiterRpm: > 0 and var rpm } ? rpm : 7000) + revLimiterAdd;
    float TopSpeed => currentUpgrade is { topSpeedKmh: > 0 } engine ? engine.topSpeedKmh : maxSpeed;

    public void ClearEngineSound()
    {
        ClearCopy();
        if (defaultEngineRunningWasActive == true) ownSound.EngineRunning.Active = true;
        defaultEngineRunningWasActive = null;
    }

    void ClearCopy()
    {
        engineSounds.Clear();
        currentSoundInstance?.Destroy();
        (currentSoundInstance, currentSoundTemplate, currentUpgrade) = (null, "", null);
        (activeSoundIndex, lastCameraIndex) = (0, -1);
    }

    /// Nobody would tell them that the engine has stopped.
    protected override void OnDisabled() { foreach (var sound in engineSounds) sound.Rpm = 0; }
    protected override void OnDestroyed() => ClearEngineSound();

    /// On top of the player's volume for his truck, which all its sounds share.
    public void SetMasterVolume(float volume)
    {
        masterVolume = Math.Clamp(volume, 0, 1);
        foreach (var sound in engineSounds) sound.MasterVolume = masterVolume;
    }

    // ---- Every frame ----

    protected override void OnUpdate()
    {
        if (!isApply) { if (currentSoundInstance != null) ClearEngineSound(); return; }
        if (currentSoundInstance == null || vehicleController.Powertrain is not { } drive) return;
        defaultEngineRunningWasActive ??= ownSound.EngineRunning.Active;
        ownSound.EngineRunning.Active = false;
        ChooseByCamera(isForced: false);
        if (Active is { } sound) Feed(sound, drive);
        RaisePriorities();
    }

    /// Outside or inside.
    void ChooseByCamera(bool isForced)
    {
        int index = cameraChanger?.Index ?? -1;
        if (!isForced && index == lastCameraIndex) return;
        lastCameraIndex = index;
        activeSoundIndex = Math.Min(index == interiorCameraIndex ? 1 : 0, Math.Max(0, engineSounds.Count - 1));
        int at = 0;
        foreach (var sound in engineSounds) sound.Thing.Active = at++ == activeSoundIndex;
    }

    void Feed(EngineSound sound, Powertrain drive)
    {
        var (engine, gears) = (drive.Engine, drive.Transmission);
        bool cranks = playDuringStarter && engine.IsCranking;
        float share = engine.RpmFraction;
        if (useSpeedProgressForAudioRpm) share = Math.Max(share, Math.Clamp(vehicleController.Speed * 3.6f * Math.Max(visualSpeedMultiplier, .01f) / Math.Max(TopSpeed, 1), 0, 1));
        float rpm = sound.RpmLimit * share;
        if (cranks) rpm = Math.Max(rpm, starterMinimumRpm);
        sound.Rpm = cranks || engine.IsRunning ? rpm : 0;
        sound.Speed = vehicleController.SignedSpeed;
        sound.GasPressed = engine.IsRunning && IsGasPressed(gears.IsShifting);
        sound.Load = Load(engine, sound.GasPressed);
        sound.Reversing = gears.Gear < 0;
        sound.Shifting = gears.IsShifting;
        (sound.Burning, sound.Cranking, sound.Braking, sound.Openness) = (engine.IsRunning, cranks, engine.Braking, ownSound.Openness);
    }

    bool IsGasPressed(bool isShifting)
    {
        var input = vehicleController.Input.State;
        return !(isShifting && releaseGasAtShifting) && input.Vertical > 0 && !(vehicleController.Brakes.IsBraking && input.Handbrake == 0);
    }

    float Load(Simulation.Engine engine, bool isGasPressed)
    {
        if (!soundLoadFollowsThrottle) return engine.Load;
        float goal = isGasPressed ? Math.Max(engine.Load, vehicleController.Input.Throttle) : engine.Load;
        return soundLoad = Approach.Steadily(soundLoad, goal, soundLoadSpeed * Clock.Delta);
    }

    void RaisePriorities()
    {
        if (!raiseEngineSoundPriority && !raiseTruckSignalPriority || Clock.RealNow < nextPriorityCheck) return;
        nextPriorityCheck = Clock.RealNow + priorityCheckEvery;
        if (raiseEngineSoundPriority) foreach (var sound in engineSounds) sound.Priority = engineSoundPriority;
        if (raiseTruckSignalPriority) ownSound.Horn.Priority = ownSound.ReverseBeeper.Priority = ownSound.AirBrake.Priority = engineSoundPriority;
    }
}
