namespace Roadmirth.Simulation;

/// A traffic car's body. It goes exactly as its driver wants, at next to no cost, until something hits it. From then on it
/// is a car on four wheels that slides and rolls as it must, and brakes.
[Order(-5)]
public sealed class GuidedBody : Component
{
    const float shrugs = .4f; // m/s: less than that is a touch

    public required Body Body { get; init; }
    public required VehicleController Wheels { get; init; }

    /// Metres a second, and radians a second around each axis of the world. Holds until it is changed.
    public Vector3 Velocity { get; set; }
    public Vector3 Turning { get; set; }

    public bool IsHit { get; private set; }
    public Signal Hit { get; } = new();

    protected override void OnEnabled() => Obey();

    /// Its lane keeps it off the ground and off walls; only forces need them.
    void Obey()
    {
        Wheels.Enabled = Body.HasGravity = IsHit;
        Body.Ignores = IsHit ? 0 : Layers.Ground;
    }

    protected override void OnPhysics()
    {
        if (IsHit) return;
        Body.Velocity = Velocity;
        Body.AngularVelocity = Turning;
    }

    /// Guided ones touch each other in tight bends, and nobody loses control over it.
    protected override void OnCollision(Collision collision)
    {
        if (!IsHit && collision.Impulse > shrugs * Body.Mass && collision.Other.Body?.Thing.Get<GuidedBody>() is not { IsHit: false }) Release();
    }

    /// Its driver has lost it.
    public void Release()
    {
        if (IsHit) return;
        IsHit = true;
        Obey();
        Wheels.Input.Brakes = .7f;
        Hit.Send();
    }

    /// Back in its driver's hands, as when it is used again.
    public void Recover()
    {
        IsHit = false;
        Obey();
        Wheels.Damage.Repair();
    }
}
