using Roadmirth.Game.Vehicle;
using Roadmirth.Simulation;

namespace Roadmirth.Game.Cab;

/// The driver's head feels the road: a jolt at a kerb, a nod when he brakes hard, a small push with each gear. Calm again after
/// half a second. Blows are measured from one physics step to the next, so that they are the same at any frame rate.
[Order(90)]
public sealed class CabinCameraImpactMotion : Component
{
    public required VehicleController truckController { get; init; }
    public required VehicleEvent events { get; init; }
    /// Only while this is seen through.
    public required Thing activeOnlyWhenObjectActive { get; init; }

    // ---- What he feels: km/h, m/s² ----

    public float minimumSpeedKph { get; init; } = 5;
    public float verticalBumpThreshold { get; init; } = 8;
    public float brakeAccelerationThreshold { get; init; } = 3.5f;
    public float maxTrackedAcceleration { get; init; } = 20;
    /// More than that is no blow: somebody put the truck elsewhere.
    public float accelerationSpikeThreshold { get; init; } = 160;

    // ---- How it moves him, for each m/s² above: metres a second, degrees a second ----

    public float verticalPositionImpulse { get; init; } = .018f;
    public float bumpPitchImpulse { get; init; } = 1.7f;
    public float bumpRollImpulse { get; init; } = .5f;
    public float brakeForwardImpulse { get; init; } = .05f;
    public float brakeDownImpulse { get; init; } = .02f;
    public float brakePitchImpulse { get; init; } = 13;

    // ---- Gears: the same, for each change ----

    public float gearShiftMinSpeedKph { get; init; } = 8;
    public float gearShiftCooldown { get; init; } = .15f;
    public float upshiftForwardImpulse { get; init; } = .035f;
    public float upshiftPitchImpulse { get; init; } = 3;
    public float downshiftBackImpulse { get; init; } = .025f;
    public float downshiftPitchImpulse { get; init; } = 2.2f;

    // ---- His neck ----

    public Vector3 maxPositionOffset { get; init; } = new(.015f, .035f, .04f);
    public Vector3 maxRotationOffset { get; init; } = new(4, 1.5f, 2);
    public float springStrength { get; init; } = 160;
    public float damping { get; init; } = 25;

    Vector3 basePosition, position, positionVelocity, rotation, rotationVelocity, before;
    Quaternion baseRotation;
    /// What has been felt of a blow that still lasts.
    float bump, brake;
    /// Of a gear change, what is still to come: metres a second ahead, degrees a second down.
    Vector2 push;
    double nextGearShift;
    bool isMeasured;

    protected override void OnCreated() => (basePosition, baseRotation) = (Thing.Position, Thing.Rotation);
    protected override void OnStart() => events.OnGearUpShift.Listen(this, OnShift);
    protected override void OnDisabled() => ResetCabinImpactMotion();

    bool IsFelt => activeOnlyWhenObjectActive.ActiveInScene;

    public void ResetCabinImpactMotion()
    {
        position = positionVelocity = rotation = rotationVelocity = default;
        (bump, brake, isMeasured, push) = (0, 0, false, default);
        (Thing.Position, Thing.Rotation) = (basePosition, baseRotation);
    }

    protected override void OnPhysics()
    {
        if (!IsFelt) return;
        var now = truckController.Body.Velocity;
        var felt = isMeasured ? (now - before) / Clock.PhysicsDelta : default;
        (before, isMeasured) = (now, true);
        if (felt.Length() > accelerationSpikeThreshold) { ResetCabinImpactMotion(); return; }
        if (now.Length() * 3.6f < minimumSpeedKph) return;
        felt *= Math.Min(1, maxTrackedAcceleration / Math.Max(1, felt.Length()));
        felt = Vector3.Transform(felt, Quaternion.Conjugate(truckController.Body.Rotation));

        float up = More(ref bump, Math.Abs(felt.Y) - verticalBumpThreshold), way = felt.Y < 0 ? -1 : 1;
        positionVelocity.Y -= verticalPositionImpulse * up * way;
        rotationVelocity += new Vector3(bumpPitchImpulse * way, 0, felt.X < 0 ? -bumpRollImpulse : bumpRollImpulse) * up;
        float back = More(ref brake, -felt.Z - brakeAccelerationThreshold);
        positionVelocity += new Vector3(0, -brakeDownImpulse, brakeForwardImpulse) * back;
        rotationVelocity.X += brakePitchImpulse * back;
    }

    /// A blow grows over some steps: only what is new of it counts, and the next one begins when it is over.
    static float More(ref float felt, float now)
    {
        float more = Math.Max(0, now - felt);
        felt = now <= 0 ? 0 : felt + more;
        return more;
    }

    void OnShift(bool isUp)
    {
        if (!IsFelt || Clock.Now < nextGearShift || truckController.Speed * 3.6f < gearShiftMinSpeedKph) return;
        nextGearShift = Clock.Now + gearShiftCooldown;
        push += isUp ? new(upshiftForwardImpulse, upshiftPitchImpulse) : new(-downshiftBackImpulse, -downshiftPitchImpulse);
    }

    protected override void OnLateUpdate()
    {
        if (!IsFelt)
        {
            if (isMeasured) ResetCabinImpactMotion();
            return;
        }
        const float finest = 1 / 120f; // a stiff spring needs small steps
        for (float left = Clock.Delta; left > 0; left -= finest)
        {
            float seconds = Math.Min(left, finest);
            var now = push * Math.Min(1, seconds / InteriorCameraInertia.Heavy);
            (push, positionVelocity.Z, rotationVelocity.X) = (push - now, positionVelocity.Z + now.X, rotationVelocity.X + now.Y);
            Swing(ref position, ref positionVelocity, maxPositionOffset, seconds);
            Swing(ref rotation, ref rotationVelocity, maxRotationOffset, seconds);
        }
        (Thing.Position, Thing.Rotation) = (basePosition + position, baseRotation * Turns.Of(rotation));
    }

    void Swing(ref Vector3 offset, ref Vector3 velocity, Vector3 most, float seconds)
    {
        velocity += (-offset * springStrength - velocity * damping) * seconds;
        offset = Vector3.Clamp(offset + velocity * seconds, -most, most);
    }
}
