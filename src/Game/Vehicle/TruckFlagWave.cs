using Roadmirth.Models;

namespace Roadmirth.Game.Vehicle;

/// Lets a flag on the bonnet flap as fast as the truck drives, and swing outwards in bends. It watches its own way through the
/// world, so it needs no truck.
[Order(40)]
public sealed class TruckFlagWave : Component
{
    const float settles = .12f, sways = .4f, calms = 2, calm = .002f, fastest = 60, leap = 3, gravity = 9.81f;

    Vector3 lastPos, velocity, lastVelocity;
    bool started;
    float wind, phase, sway, waveScale = 1;
    (int Design, float Wind, float Phase, float Scale)? applied;

    /// The one that is shown; another design is another piece of cloth.
    public Cloth? cloth { get => field.IfAlive; private set; }
    /// Turns with the sway.
    public Thing? swing { get => field.IfAlive; init; }
    public int design { get; set; }
    public float startSpeedKmh { get; init; } = 3;
    public float fullSpeedKmh { get; init; } = 80;
    /// Wind while it stands still.
    public float ambientBreeze { get; init; }
    public float ambientWaveScale { get; init; } = 1;
    /// Flaps a second then; 0: as the wind says.
    public float ambientFlapHz { get; init; }
    public float riseTime { get; init; } = .35f;
    public float fallTime { get; init; } = .9f;
    public float minFlapHz { get; init; } = .7f;
    public float maxFlapHz { get; init; } = 5.5f;
    /// Degrees.
    public float swayPerG { get; init; } = 25;
    public float maxSway { get; init; } = 15;

    public float Wind => wind;

    protected override void OnEnabled()
    {
        (started, applied, wind, waveScale) = (false, null, ambientBreeze, ambientWaveScale);
        Apply();
    }

    /// As tools want to see it.
    public void Preview(float wind, float phase)
    {
        (this.wind, this.phase) = (Math.Clamp(wind, 0, 1), phase);
        Apply();
    }

    protected override void OnLateUpdate()
    {
        float seconds = Clock.Delta;
        if (seconds <= 0 || cloth == null) return;
        var at = Thing.WorldPosition;
        if (!started || Vector3.Distance(at, lastPos) > seconds * fastest + leap) { Begin(at); return; }
        lastVelocity = velocity;
        velocity += ((at - lastPos) / seconds - velocity) * Share(settles, seconds);
        lastPos = at;
        if (!cloth.IsSeen) return;
        float speed = fullSpeedKmh == startSpeedKmh ? 0 : Math.Clamp((3.6f * Vector3.Dot(velocity, Thing.Forward) - startSpeedKmh) / (fullSpeedKmh - startSpeedKmh), 0, 1);
        bool isDriven = speed > ambientBreeze;
        float goal = Math.Max(ambientBreeze, speed);
        wind += (goal - wind) * Share(goal > wind ? riseTime : fallTime, seconds);
        if (wind < calm) wind = 0;
        waveScale = Approach.Steadily(waveScale, isDriven ? 1 : ambientWaveScale, calms * seconds);
        if (wind > 0) phase = (phase + seconds * MathF.Tau * (isDriven || ambientFlapHz <= 0 ? float.Lerp(minFlapHz, maxFlapHz, Math.Clamp(wind, 0, 1)) : ambientFlapHz)) % MathF.Tau;
        Sway(seconds);
        Apply();
    }

    /// Also after a leap from one region into the next.
    void Begin(Vector3 at)
    {
        (lastPos, started, sway, velocity, lastVelocity, wind, waveScale) = (at, true, 0, default, default, ambientBreeze, ambientWaveScale);
        swing?.Rotation = Quaternion.Identity;
        Apply();
    }

    void Sway(float seconds)
    {
        if (swing is not { } pivot) return;
        float aside = Vector3.Dot((velocity - lastVelocity) / seconds, Thing.Right);
        float goal = Math.Clamp(3 * wind, 0, 1) * Math.Clamp(swayPerG * aside / gravity, -maxSway, maxSway);
        sway += (goal - sway) * Share(sways, seconds);
        pivot.Rotation = Turns.Of(0, sway);
    }

    static float Share(float time, float seconds) => time <= 0 ? 1 : 1 - MathF.Exp(-seconds / time);

    /// Call it after another design was chosen.
    public void Apply()
    {
        var now = (design, wind, phase, waveScale);
        if (applied == now) return;
        if (cloth == null || applied?.Design != design)
        {
            cloth?.Thing.Destroy();
            cloth = new Cloth(Flags.Get(design));
            (swing ?? Thing).Add(new Thing("Cloth", cloth) { Position = new(0, Flags.Foot, 0) });
        }
        cloth!.Pose(wind, phase, waveScale);
        applied = now;
    }
}
