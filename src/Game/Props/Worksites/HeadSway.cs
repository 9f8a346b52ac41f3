namespace Roadmirth.Game.Props;

/// How a work head hangs from its pin: it lags behind when the arm sets off, swings on when it stops, and comes to rest.
public sealed class HeadSway
{
    const float gravity = 9.81f, roughest = .1f; // m/s², seconds
    Vector3 lastPin, lastVel, sway, swayVel;

    /// Degrees.
    public float swayMax { get; init; } = 2.5f;
    /// For each degree by which the acceleration leans.
    public float swayGain { get; init; } = .12f;
    public float swayStiffness { get; init; } = 18;
    public float swayDamping { get; init; } = 4.5f;

    public void Begin(Vector3 pin) => (lastPin, lastVel) = (pin, Vector3.Zero);

    public Quaternion Follow(Vector3 pin, float dt)
    {
        var velocity = (pin - lastPin) / dt;
        var pull = (velocity - lastVel) / dt;
        (lastPin, lastVel) = (pin, velocity);
        if (dt > roughest) sway = swayVel = Vector3.Zero;
        else
        {
            var target = Within(new Vector3(-pull.X, 0, -pull.Z) / gravity / Deg * swayGain);
            swayVel += (swayStiffness * (target - sway) - swayDamping * swayVel) * dt;
            sway = Within(sway + swayVel * dt);
        }
        return sway.LengthSquared() > 1e-8f ? Turns.About(Vector3.Cross(sway, Vector3.UnitY), sway.Length()) : Quaternion.Identity;
    }

    Vector3 Within(Vector3 lean) => lean.Length() > swayMax ? lean * (swayMax / lean.Length()) : lean;
}
