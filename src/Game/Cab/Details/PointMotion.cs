namespace Roadmirth.Game.Cab;

/// How a truck moves at one of its places, measured once per physics step, however many pictures there are. Without a body it
/// watches the object itself.
public sealed class PointMotion
{
    const float longest = .25f;
    readonly Thing thing;
    long steps = -1;
    Vector3 place, speed;
    Quaternion turned;

    public PointMotion(Thing thing, Body? body = null, Vector3 at = default) => (this.thing, this.body, At) = (thing, body, at);

    Body? body { get => field.IfAlive; }
    /// On the object.
    public Vector3 At { get; }
    /// m/s²: harder ones count as that.
    public float Most { get; init; } = 30;
    /// Per second: how quickly the smoothed values follow. 0: at once.
    public float Rate { get; init; } = 1 / .04f;
    /// Whoever gains more speed from one step to the next, or is pushed harder, was put elsewhere.
    public float Jump { get; init; } = float.MaxValue;
    public float Spike { get; init; } = float.MaxValue;

    /// In the world, smoothed.
    public Vector3 Acceleration { get; private set; }
    /// As the object itself sees them: x right, z ahead.
    public Vector3 Push { get; private set; }
    public Vector3 Velocity { get; private set; }
    public Vector3 Turning { get; private set; }

    /// The next measurement has nothing to compare with: for whatever wasn't looked at for a while.
    public void Forget() => steps = -1;

    public void Rest()
    {
        Forget();
        Acceleration = Push = Velocity = Turning = default;
    }

    /// Once a frame. False when the object was put elsewhere since.
    public bool Measure()
    {
        var clock = thing.Scene!.Game.Clock;
        if (clock.PhysicsSteps == steps) return true;
        float seconds = (clock.PhysicsSteps - steps) * clock.PhysicsDelta;
        bool isFresh = steps < 0 || seconds >= longest, isThrown = false;
        var (at, now) = (thing.ToWorld(At), Vector3.Zero);
        if (body is { } solid) now = At == default ? solid.Velocity : solid.VelocityAt(at);
        else if (!isFresh) now = (at - place) / seconds;
        if (!isFresh)
        {
            var gained = now - speed;
            isThrown = gained.LengthSquared() > Jump * Jump || gained.Length() > Spike * seconds;
            if (!isThrown) Follow(gained / seconds, now, body?.AngularVelocity ?? Spin(turned, thing.WorldRotation) / seconds, seconds);
        }
        (steps, place, speed, turned) = (clock.PhysicsSteps, at, now, thing.WorldRotation);
        return !isThrown;
    }

    /// Radians of a small turn, about the world's axes.
    static Vector3 Spin(Quaternion from, Quaternion to)
    {
        var way = to * Quaternion.Conjugate(from);
        return new Vector3(way.X, way.Y, way.Z) * (way.W < 0 ? -2 : 2);
    }

    void Follow(Vector3 pushed, Vector3 now, Vector3 spins, float seconds)
    {
        float hard = pushed.Length(), share = Rate > 0 ? Approach.Share(Rate, seconds) : 1;
        if (hard > Most) pushed *= Most / hard;
        var back = Quaternion.Conjugate(thing.WorldRotation);
        Acceleration += (pushed - Acceleration) * share;
        Push += (Vector3.Transform(pushed, back) - Push) * share;
        Velocity += (Vector3.Transform(now, back) - Velocity) * share;
        Turning += (Vector3.Transform(spins, back) - Turning) * share;
    }
}
