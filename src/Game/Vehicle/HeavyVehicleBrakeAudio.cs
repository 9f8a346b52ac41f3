using Roadmirth.Simulation;

namespace Roadmirth.Game.Vehicle;

/// Heavy brakes sing when they work hard, for a while, and at the right speed.
public sealed class HeavyVehicleBrakeAudio : Component
{
    const float toKmh = 3.6f;

    public required VehicleController vehicleController { get; init; }
    public bool includeHandbrake { get; init; }
    /// Instead of the pedal.
    public bool useDebugBrakeInput { get; set; }
    public float debugBrakeInput { get; set; }
    public SoundClip? brakeSquealLoop { get; init; } = SoundClip.Get("sounds/brake-squeal");

    public float squealStartBrake { get; init; } = .25f;
    public float squealFullBrake { get; init; } = .9f;
    public float minimumSquealSpeedKmh { get; init; } = 4;
    public float fullSquealSpeedKmh { get; init; } = 18;
    /// Keys always brake in full: it has to stay in the background.
    public float squealMaxVolume { get; init; } = .16f;
    public float squealMinPitch { get; init; } = .85f;
    public float squealMaxPitch { get; init; } = 1.35f;
    public float minimumBrakeHoldTime { get; init; } = .25f;
    public float brakeBuildUpTime { get; init; } = .35f;
    public float brakeReleaseTime { get; init; } = .15f;
    public float squealFadeSpeed { get; init; } = 8;
    public float stopVolumeThreshold { get; init; } = .01f;

    public float brakeInput { get; private set; }
    public float brakeBuildFactor { get; private set; }
    float brakeHoldTime;
    public SoundSource brakeSquealSource { get; } = new() { Loops = true, Volume = 0, Spatial = 1, Near = 8, Far = 180, Group = SoundGroup.Vehicle };

    protected override void OnCreated()
    {
        brakeSquealSource.Clip = brakeSquealLoop;
        Thing.Add(new Thing("Brake squeal", brakeSquealSource));
    }

    public void SetBrakeInput(float value) => brakeInput = Math.Clamp(value, 0, 1);

    protected override void OnUpdate()
    {
        var input = vehicleController.Input.State;
        SetBrakeInput(useDebugBrakeInput ? debugBrakeInput : Math.Max(input.Brakes, includeHandbrake ? input.Handbrake : 0));
        float brakes = Share(brakeInput, squealStartBrake, squealFullBrake), speed = Share(vehicleController.Speed * toKmh, minimumSquealSpeedKmh, fullSquealSpeedKmh);
        Build(brakes > 0 && speed > 0);
        float goal = brakes * speed * brakeBuildFactor * squealMaxVolume;
        var source = brakeSquealSource;
        if (goal > stopVolumeThreshold && !source.IsPlaying) source.Play();
        source.Volume = Approach.Steadily(source.Volume, goal, squealFadeSpeed * Clock.Delta);
        source.Pitch = Wave.Between(squealMinPitch, squealMaxPitch, Math.Clamp(.7f * brakes + .3f * speed, 0, 1));
        if (goal <= 0 && source.IsPlaying && source.Volume <= stopVolumeThreshold) source.Stop();
    }

    void Build(bool isBraking)
    {
        brakeHoldTime = isBraking ? brakeHoldTime + Clock.Delta : 0;
        float goal = isBraking && brakeHoldTime >= minimumBrakeHoldTime ? 1 : 0, seconds = goal > brakeBuildFactor ? brakeBuildUpTime : brakeReleaseTime;
        brakeBuildFactor = seconds > .001f ? Approach.Steadily(brakeBuildFactor, goal, Clock.Delta / seconds) : goal;
    }

    static float Share(float value, float from, float to) => from == to ? 0 : Math.Clamp((value - from) / (to - from), 0, 1);
}
