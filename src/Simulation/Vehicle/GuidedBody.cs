namespace Roadmirth.Simulation;

/// A traffic car's body. It goes exactly as its driver wants, at next to no cost. A knock is only reported: its driver keeps it
/// on the road. After a real crash it is a car on four wheels that slides and rolls as it must, and brakes.
[Order(-5)]
public sealed class GuidedBody : Component
{
    const float touch = .05f, crash = 9; // m/s: that the car's speed changes by; at which two meet

    public required Body Body { get; init; }
    public required VehicleController Wheels { get; init; }

    /// Metres a second, and radians a second around each axis of the world. Holds until it is changed.
    public Vector3 Velocity { get; set; }
    public Vector3 Turning { get; set; }

    public bool IsHit { get; private set; }
    public Signal Hit { get; } = new();
    /// It has just been pushed, and passes that on.
    public bool IsPushed { get; set; }
    /// By how much that would change its speed, in m/s.
    public Signal<Vector3> Pushed { get; } = new();

    protected override void OnEnabled() => Obey();

    /// Its lane keeps it off the ground and off walls; only forces need them.
    void Obey()
    {
        Wheels.Enabled = Body.HasGravity = IsHit;
        Body.IsGuided = !IsHit;
    }

    protected override void OnPhysics()
    {
        if (IsHit) return;
        Body.Velocity = Velocity;
        Body.AngularVelocity = Turning;
    }

    /// Guided ones touch each other in tight bends, and nobody minds.
    protected override void OnCollision(Collision collision)
    {
        float change = collision.Impulse / Body.Mass;
        if (IsHit || change < touch || collision.Other.Body?.Thing.Get<GuidedBody>() is { IsHit: false, IsPushed: false }) return;
        if (Blow(collision, change) > crash) { Release(); return; }
        var way = Vector3.Zero;
        foreach (var (_, normal) in collision.Points) way += normal with { Y = 0 };
        if (way.LengthSquared() > 1e-4f) Pushed.Send(Vector3.Normalize(way) * change);
    }

    /// How fast the two met, along the push: who is as heavy as his car loses it no less than one who throws it aside. Light
    /// things count by what they do to it, and so does a car that somebody pushes on into the next.
    float Blow(Collision collision, float change)
    {
        const float light = .5f; // of its own weight
        if (collision.Other.Body is not { IsKinematic: false } other || other.Mass < light * Body.Mass) return change;
        return Math.Min(change * (1 + Body.Mass / other.Mass), collision.Velocity.Length());
    }

    /// Its driver has lost it.
    public void Release()
    {
        if (IsHit) return;
        IsHit = true;
        Obey();
        Wheels.Input.Brakes = 1;
        Hit.Send();
    }

    /// Back in its driver's hands, as when it is used again.
    public void Recover()
    {
        IsHit = IsPushed = false;
        Obey();
        Wheels.Damage.Repair();
    }
}
