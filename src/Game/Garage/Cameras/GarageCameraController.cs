namespace Roadmirth.Game.Garage;

/// Walks around the truck as the player drags it, and flies to a part of it and back. This part is the free orbit.
[Order(100)]
public sealed partial class GarageCameraController : Component
{
    const float follows = 8;
    /// Metres of the picture's height, a metre away.
    const float pictureHeight = .69f;
    /// With the usual sensitivity of 180, 100 pixels are 12 degrees.
    const float degreesForPixel = .12f / 180;
    /// With the usual zoom speed of 0.3, a step of the wheel is half a metre.
    const float metresForPixel = .14f;

    public Thing? target { get => field.IfAlive; set; }
    public Vector3 defaultTargetOffset { get; init; } = new(0, 2, 0);
    public Vector3 defaultRotation { get; init; } = new(10, 0, 0);
    public bool applyDefaultRotationOnStart { get; init; } = true;
    public bool resetToDefaultWhenTargetChanges { get; init; } = true;

    public float distance { get; set; } = 8;
    public float minDistance { get; init; } = 4;
    public float maxDistance { get; init; } = 12;
    public float zoomSpeed { get; init; } = .3f;
    public float xSpeed { get; init; } = 180;
    public float ySpeed { get; init; } = 80;
    /// Lowest and highest pitch.
    public Vector2 yClamp { get; init; } = new(10, 80);
    public bool enableInertia { get; init; } = true;
    public float inertiaDamping { get; init; } = 5;
    public float touchDampening { get; init; } = 12;
    public float shakeDecay { get; init; } = 1.2f;

    /// Metres that the eye goes towards the side where lines begin, so that the truck is seen beside an open list.
    public float aside { get; set; }
    /// By what share of the picture's height the truck is seen higher, so that cards below hide nothing of it.
    public float lifted { get; set; }

    float x, y, lastPinchDist, shakeIntensity, defaultDistance;
    Vector2 rotationVelocity;
    bool canDrag = true;
    Vector3 targetOffset;
    Thing? orbitPivot { get => field.IfAlive ?? target; set; }

    /// Yaw and pitch, in degrees.
    public Vector2 Orbit => new(x, y);

    protected override void OnStart()
    {
        GarageLook.Begin(Game);
        (orbitPivot, targetOffset) = (target, defaultTargetOffset);
        defaultDistance = distance = Within(distance);
        if (applyDefaultRotationOnStart) ApplyDefaultRotation(reposition: true);
        else TakeAngles();
    }

    public void EnableDrag(bool enable) => canDrag = enable;
    public void TriggerShake(float intensity) => shakeIntensity = intensity;

    public void SetTarget(Thing? newTarget)
    {
        target = orbitPivot = newTarget;
        if (resetToDefaultWhenTargetChanges) ResetToDefaultPose();
    }

    public void ResetToDefaultPose()
    {
        (currentMode, canDrag, transitioning, targetOffset, orbitPivot) = (GarageCameraMode.FreeOrbit, true, false, defaultTargetOffset, target);
        ApplyDefaultRotation(reposition: true);
    }

    public void ApplyDefaultRotation(bool reposition)
    {
        (x, y, rotationVelocity) = (defaultRotation.Y, Math.Clamp(defaultRotation.X, yClamp.X, yClamp.Y), default);
        Thing.WorldRotation = Turns.Of(y, x, defaultRotation.Z);
        if (!reposition || orbitPivot is not { } pivot) return;
        distance = Within(distance);
        Thing.WorldPosition = From(pivot, targetOffset, Thing.WorldRotation, distance);
    }

    float Within(float metres) => Math.Clamp(metres, minDistance, maxDistance);

    Vector3 From(Thing pivot, Vector3 offset, Quaternion rotation, float distance) =>
        pivot.WorldPosition + offset - Vector3.Transform(new(0, lifted * pictureHeight, 1), rotation) * distance;

    /// A close-up may look a little upwards: that is −5 degrees, not 355.
    void TakeAngles()
    {
        var angles = Turns.Angles(Thing.WorldRotation);
        (x, y) = (angles.Y, angles.X);
    }

    protected override void OnLateUpdate()
    {
        if (target == null) return;
        float seconds = Clock.RealDelta;
        if (transitioning) { Fly(seconds); return; }
        Turn(seconds);
        Zoom();
        Follow(seconds);
        Shake(seconds);
    }

    /// The truck turns with the finger, and a little longer. The way is the same at any frame rate.
    void Turn(float seconds)
    {
        var drag = canDrag ? GarageLook.Drag(Game, pullsWorld: true) : null;
        var turned = (drag ?? default) * new Vector2(xSpeed, -ySpeed) * degreesForPixel;
        if (!enableInertia) (x, y) = (x + turned.X, y - turned.Y);
        else if (seconds > 0)
        {
            rotationVelocity += (turned / seconds - rotationVelocity) * Approach.Share(drag != null ? touchDampening : inertiaDamping, seconds);
            (x, y) = (x + rotationVelocity.X * seconds, y - rotationVelocity.Y * seconds);
        }
        y = Math.Clamp(y, yClamp.X, yClamp.Y);
    }

    void Zoom()
    {
        float apart = GarageLook.Pinch(Game);
        if (apart > 0 && lastPinchDist > 0) distance -= (apart - lastPinchDist) * zoomSpeed * metresForPixel;
        lastPinchDist = apart;
        distance = Within(distance - GarageLook.Zoom(Game));
    }

    void Follow(float seconds)
    {
        if (orbitPivot is not { } pivot) return;
        var rotation = Turns.Of(y, x);
        // the list hides the truck's tail on one side and nothing on the other: its face stays in the picture
        float share = Approach.Share(follows, seconds), room = Game.Texts.Culture.TextInfo.IsRightToLeft ? -aside * .62f : aside;
        Thing.WorldRotation = Quaternion.Normalize(Quaternion.Lerp(Thing.WorldRotation, rotation, share));
        Thing.WorldPosition = Vector3.Lerp(Thing.WorldPosition, From(pivot, targetOffset, rotation, distance) - Vector3.Transform(Vector3.UnitX, rotation) * room, share);
    }

    void Shake(float seconds)
    {
        if (shakeIntensity <= 0) return;
        Vector3 offset;
        do offset = new(Game.Random.Between(-1, 1), Game.Random.Between(-1, 1), Game.Random.Between(-1, 1));
        while (offset.LengthSquared() > 1);
        Thing.WorldPosition += offset * (shakeIntensity * .1f);
        shakeIntensity = Approach.Steadily(shakeIntensity, 0, seconds * shakeDecay);
    }
}
