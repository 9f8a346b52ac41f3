namespace Roadmirth.Game.Vehicle;

/// A hard hit throws the truck back a little and turns it, depending on where and from which side it came.
public sealed class VehicleImpactFeedback : Component
{
    const float tooShort = 1e-4f;

    public required VehicleEvent vehicleEvent { get; init; }
    public required Body targetRigidbody { get; init; }

    public bool enablePhysicalFeedback { get; set; } = true;
    /// m/s: below the first nothing happens, from the second on all of it.
    public float minImpactSpeed { get; init; } = 6;
    public float fullImpactSpeed { get; init; } = 25;
    /// Real seconds.
    public float impactCooldown { get; init; } = .25f;
    public IReadOnlyList<string> ignoreTags { get; init; } = ["Wheel"];
    /// From its place between the two speeds to the share that is felt.
    public Func<float, float> impactResponseCurve { get; init; } = Ease.Smooth;
    public float maxReboundVelocityChange { get; init; } = .35f;
    public float contactPointVerticalOffset { get; init; } = .25f;
    /// Radians a second.
    public float maxPitchAngularVelocityChange { get; init; } = .75f;
    public float maxYawAngularVelocityChange { get; init; } = .25f;
    public float maxRollAngularVelocityChange { get; init; } = .15f;
    public float yawArmReference { get; init; } = 2;
    public float frontRearImpactThreshold { get; init; } = .35f;
    public float sideImpactThreshold { get; init; } = .35f;
    public float maxAngularVelocityAfterImpact { get; init; } = 3;
    public bool logDebugImpacts { get; init; }

    double lastImpactTime = -999;

    protected override void OnEnabled() => vehicleEvent.onCollisionHappened.Listen(this, HandleCollision);

    void HandleCollision(Collision hit)
    {
        if (!enablePhysicalFeedback || targetRigidbody.IsKinematic || ignoreTags.Contains(hit.Tag.Name)) return;
        float speed = hit.Velocity.Length();
        if (Clock.RealNow < lastImpactTime + impactCooldown || speed < minImpactSpeed || hit.Points.Length == 0) return;
        Vector3 point = default, normal = default;
        foreach (var (at, way) in hit.Points) (point, normal) = (point + at / hit.Points.Length, normal + way);
        if (normal.LengthSquared() <= tooShort) normal = -hit.Velocity;
        if (normal.LengthSquared() <= tooShort) return;

        lastImpactTime = Clock.RealNow;
        float share = Math.Clamp((speed - minImpactSpeed) / (Math.Max(fullImpactSpeed, minImpactSpeed + .01f) - minImpactSpeed), 0, 1);
        float response = Math.Clamp(impactResponseCurve(share), 0, 1);
        Answer(point, Vector3.Normalize(normal), response);
        if (logDebugImpacts) Game.Log.Info(FormattableString.Invariant($"[VehicleImpactFeedback] Impact={speed:0.00} m/s Response={response:0.00} Point={point}"));
    }

    /// As a head-on hit in full would.
    public void DebugTestFrontImpact() => Answer(Thing.ToWorld(new(0, .75f, 3)), -Thing.Forward, 1);

    void Answer(Vector3 point, Vector3 normal, float response)
    {
        var body = targetRigidbody;
        if (maxReboundVelocityChange > 0) body.Push(normal * (body.Mass * maxReboundVelocityChange * response), point + new Vector3(0, contactPointVerticalOffset, 0));
        var kick = Kick(Vector3.Transform(normal, Quaternion.Conjugate(Thing.WorldRotation)), Thing.ToLocal(point).X) * response;
        if (kick.LengthSquared() > tooShort) body.AngularVelocity += Vector3.Transform(kick, Thing.WorldRotation);
        float spin = body.AngularVelocity.Length();
        if (maxAngularVelocityAfterImpact > 0 && spin > maxAngularVelocityAfterImpact) body.AngularVelocity *= maxAngularVelocityAfterImpact / spin;
    }

    /// As the truck sees it: what turns it about its own axes.
    public Vector3 Kick(Vector3 normal, float sideways) => new(
        Math.Abs(normal.Z) > frontRearImpactThreshold ? -Math.Sign(normal.Z) * maxPitchAngularVelocityChange : 0,
        Math.Clamp(sideways / Math.Max(yawArmReference, .1f), -1, 1) * maxYawAngularVelocityChange,
        Math.Abs(normal.X) > sideImpactThreshold ? -Math.Sign(normal.X) * maxRollAngularVelocityChange : 0);
}
