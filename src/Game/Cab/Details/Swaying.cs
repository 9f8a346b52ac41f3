using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Cab;

/// What sways with a vehicle for the sake of its looks: it moves after everything else, and only while somebody near sees it.
/// What hangs or stands lags behind the truck, and wind bends it back. Behind a covered screen all comes to rest.
[Order(100)]
public abstract class Swaying : Component
{
    const float far = 100;
    PointMotion? motion;
    Sighting sighting;

    /// Whose motion counts: without a word, that of the vehicle above. Without any, the object itself is watched.
    public Body? movementRigidbody { get => field.IfAlive; private set; }
    protected PointMotion Motion => motion ??= Watch(movementRigidbody ??= Thing.Up<Body>());

    /// How its motion is measured.
    protected abstract PointMotion Watch(Body? body);
    /// In the last picture, whoever drew it.
    protected abstract bool IsSeen { get; }
    protected abstract void Sway(float seconds);
    /// As it hangs on a truck that stands.
    protected abstract void Rest();

    public void SetMovementRigidbody(Body? body)
    {
        movementRigidbody = body;
        motion = null;
    }

    /// Its own way of answering, so that two of a kind never swing in step.
    protected float Vary(float variation) => variation > 0 ? Game.Random.Between(1 - variation, 1 + variation) : 1;

    protected override void OnEnabled() => Motion.Rest();

    protected override void OnLateUpdate()
    {
        if (Clock.Delta <= 0) return;
        bool isHidden = ScreenFadeController.HidesWorld(Game);
        if (!isHidden && (!sighting.Goes(IsSeen) || Game.Stage.Eye is { } eye && Vector3.DistanceSquared(eye.Thing.WorldPosition, Thing.WorldPosition) > far * far)) { Motion.Forget(); return; }
        if (!isHidden && Motion.Measure()) { Sway(Clock.Delta); return; }
        Motion.Rest();
        Rest();
    }
}

/// Those who answer to the pushes on the whole vehicle.
public abstract class PushedAround : Swaying
{
    public float maxTrackedAcceleration { get; init; } = 35;
    /// Per second.
    public float accelerationSmoothing { get; init; } = 12;
    /// Whoever is pushed harder was put elsewhere.
    public float accelerationSpikeThreshold { get; init; } = 180;

    protected override PointMotion Watch(Body? body) => new(Thing, body) { Most = maxTrackedAcceleration, Rate = accelerationSmoothing, Spike = accelerationSpikeThreshold };
}
