/*
 * Poses a hinged part from sines whose size follows one number, Intensity. OnLateUpdate asks
 * Wanted how strong the rattle should be, lets Intensity fade towards that, then shakes the part
 * or, close to 0, calls ResetVibration to lay it at rest. Disabling ends in the same rest.
 * SetManualIntensity only feeds Wanted, and counts while intensitySource is Manual.
 */
using Roadmirth.Game.Vehicle;

namespace Roadmirth.Game.Cab;

/// A part that rattles while the engine brake works, or as hard as somebody says.
[Order(100)]
public sealed class TransformVibrationFeedback : Component
{
    public enum IntensitySource { Manual, VehicleEngineJakeBrake }

    public required Hinged target { get; init; }
    public VehicleEngine? vehicleEngine { get => field.IfAlive; init; }
    /// While it is hidden, nothing shakes.
    public Thing? activeOnlyWhenObjectActive { get => field.IfAlive; init; }
    public IntensitySource intensitySource { get; init; } = IntensitySource.VehicleEngineJakeBrake;
    public float manualIntensity { get; private set; }
    public float intensityMultiplier { get; init; } = 1;
    public KeyCurve intensityCurve { get; init; } = KeyCurve.Straight((0, 0), (1, 1));
    /// Metres and degrees at full intensity, and radians a second.
    public Vector3 positionAmplitude { get; init; } = new(.003f, .0015f, .002f);
    public Vector3 rotationAmplitude { get; init; } = new(.25f, .05f, .18f);
    /// <summary>
    /// 24 radians are about 3.8 swings a second; the quickest sine in Shake runs 1.91 times as
    /// fast.
    /// </summary>
    public float frequency { get; init; } = 24;
    /// It goes on while the game's time stands still.
    public bool useUnscaledTime { get; init; }
    /// Per second; 0 is at once.
    public float fadeInSpeed { get; init; } = 8;
    public float fadeOutSpeed { get; init; } = 12;
    public float stopThreshold { get; init; } = .001f;

    Vector3 phase;
    Sighting sighting;

    public float Intensity { get; private set; }

    public void SetManualIntensity(float value) => manualIntensity = Math.Clamp(value, 0, 1);

    protected override void OnCreated() => phase = new Vector3(Game.Random.Share(), Game.Random.Share(), Game.Random.Share()) * MathF.Tau;
    protected override void OnDisabled() => ResetVibration();

    float Wanted()
    {
        if (activeOnlyWhenObjectActive is { ActiveInScene: false }) return 0;
        float now = intensitySource == IntensitySource.Manual ? manualIntensity : vehicleEngine?.JakeBrakeIntensity01 ?? 0;
        // Clamped again after the multiplier: a curve value of .6 times 2 gives 1, not 1.2, so the
        // amplitudes stay the farthest reach.
        return Math.Clamp(intensityCurve[Math.Clamp(now, 0, 1)] * intensityMultiplier, 0, 1);
    }

    protected override void OnLateUpdate()
    {
        float seconds = useUnscaledTime ? Clock.RealDelta : Clock.Delta, wanted = Wanted(), speed = wanted > Intensity ? fadeInSpeed : fadeOutSpeed;
        // When no time passes, the last pose stands; at 0 with nothing wanted, the part already
        // rests.
        if (seconds <= 0 || wanted == 0 && Intensity == 0) return;
        Intensity = speed > 0 ? Approach.Steadily(Intensity, wanted, seconds * speed) : wanted;
        // A remainder at or below the threshold drops to 0, so that the next frame can return
        // early.
        if (Intensity <= stopThreshold) ResetVibration();
        else if (sighting.Goes(target.IsSeen)) Shake((float)((useUnscaledTime ? Clock.RealNow : Clock.Now) % 1000) * frequency);
    }

    /// Six ways at once that never meet again.
    void Shake(float time)
    {
        // Moves and turns take the phases in different order and at different rates, so they don't
        // keep step. At Intensity .5, X strays at most .0015 m.
        var moves = new Vector3(MathF.Sin(time + phase.X), MathF.Sin(1.37f * time + phase.Y), MathF.Sin(1.71f * time + phase.Z)) * positionAmplitude;
        var turns = new Vector3(MathF.Sin(1.23f * time + phase.Y), MathF.Sin(1.57f * time + phase.Z), MathF.Sin(1.91f * time + phase.X)) * rotationAmplitude;
        target.Pose(Turns.Of(turns * Intensity), moves * Intensity);
    }

    public void ResetVibration()
    {
        Intensity = 0;
        target.Rest();
    }
}
