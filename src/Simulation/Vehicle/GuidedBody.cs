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

    protected override void OnEnabled()
    {
        Wheels.Enabled = IsHit;
        Body.HasGravity = IsHit;
    }

    protected override void OnPhysics()
    {
        if (IsHit) return;
        Body.Velocity = Velocity;
        Body.AngularVelocity = Turning;
    }

    protected override void OnCollision(Collision collision)
    {
        if (collision.Other.Body == null) return; // the road that it is led over
        if (!IsHit && collision.Impulse > shrugs * Body.Mass) Release();
    }

    /// Its driver has lost it.
    public void Release()
    {
        if (IsHit) return;
        IsHit = Wheels.Enabled = Body.HasGravity = true;
        Wheels.Input.Brakes = .7f;
        Hit.Send();
    }

    /// Back in its driver's hands, as when it is used again.
    public void Recover()
    {
        IsHit = Wheels.Enabled = Body.HasGravity = false;
        Wheels.Damage.Repair();
    }
}
