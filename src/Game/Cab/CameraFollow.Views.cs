using Roadmirth.Simulation;
using Roadmirth.World;

namespace Roadmirth.Game.Cab;

/// The views themselves, and the way from one to the next.
public sealed partial class CameraFollow
{
    const float turns = 4, approaches = 6, settles = .12f, passes = .4f;

    /// The point it goes around, above the truck's origin.
    public Vector3 targetOffset { get; init; } = new(0, 2.3f, -1.2f);

    // From the truck, along the world's axes: what the truck's springs do doesn't shake the picture, and speed leaves nothing behind.
    Vector3 offset, look, lookSpeed;
    Quaternion turn = Quaternion.Identity;
    // From the truck, along its own axes.
    (Vector3 At, Quaternion Turn) fixedPose;
    float transition = 1;
    (Vector3 Offset, Quaternion Turn) leaving;
    Func<Collider, bool>? isWall;

    Vector3 Pivot => target.WorldPosition + Vector3.Transform(targetOffset, target.WorldRotation);

    // ---- Choosing one ----

    public void SetCameraMode(DrivingCameraMode mode)
    {
        if (mode == CurrentMode && transition >= 1) return;
        (previousMode, CurrentMode, transition) = (CurrentMode, mode, 0);
        leaving = (offset, turn);
        if (mode == DrivingCameraMode.FreeOrbit) (orbit.Yaw, orbit.Pitch) = Orbit.Driving;
    }

    public void TogglePreviousMode() => SetCameraMode(previousMode);
    public void NextCameraMode() => SetCameraMode((DrivingCameraMode)(((int)CurrentMode + 1) % 4));

    DrivingCameraModePreset? Preset => modePresets.FirstOrDefault(preset => preset.mode == CurrentMode);

    // ---- Around the truck ----

    void Follow(float seconds, bool mayTurn)
    {
        if (mayTurn) Turn();
        bool back = mayTurn && IsLookingBack;
        lift += (Lift(back) + overTrailer * orbit.TrailerRoom - lift) * Approach.Share(rises, seconds);
        var wanted = Level(orbit.Way(target.WorldRotation, back ? 180 : 0, lift));
        look = Turns.Unit(Approach.Softly(look, wanted, ref lookSpeed, settles, seconds));
        turn = Quaternion.Slerp(turn, Turns.Looking(look), Math.Clamp(seconds * (back ? 3 : 1) * turns, 0, 1));
        orbit.Advance(isTrailerAttached, isReversing ? 180 : Behind, seconds);

        var backward = Vector3.Transform(-Vector3.UnitZ, turn);
        var goal = Pivot - target.WorldPosition + backward * Free(backward, orbit.Distance);
        offset = Vector3.Lerp(offset, goal, Math.Clamp(seconds * approaches, 0, 1));
        KeepOut();
        Place(target.WorldPosition + offset, turn);
    }

    /// With a wall close behind one looks from above: else the cab would hide the road.
    float Lift(bool back) => steep * Math.Max(0, 1 - Free(-orbit.Way(target.WorldRotation, back ? 180 : 0), roomy) / Math.Min(roomy, orbit.Distance));

    const float roomy = 10, steep = 38, rises = 2.5f, overTrailer = .4f;
    float lift;

    /// A truck that rolls or lies on its side doesn't turn the horizon.
    static Vector3 Level(Vector3 way) => way.LengthSquared() > 1e-4f ? way : Vector3.UnitZ;

    /// How far round the camera is, from the truck's nose.
    float Behind
    {
        get
        {
            var (camera, nose) = (offset with { Y = 0 }, target.Forward with { Y = 0 });
            return camera.LengthSquared() < 1e-4f ? 0 : Math.Abs(Turns.Signed(nose, camera, Vector3.UnitY));
        }
    }

    /// How much of the way from the pivot is free of walls and hills.
    float Free(Vector3 way, float distance)
    {
        isWall ??= IsWall;
        float radius = Camera.Near * MathF.Tan(Camera.FieldOfView * MathF.PI / 360) + .25f;
        return Game.Physics.Sweep(radius, Pivot, way, distance, out var hit, Layers.Ground | Layers.Trailer.Mask, isWall) ? Math.Max(.5f, hit.Distance) : distance;
    }

    /// The rig itself isn't.
    bool IsWall(Collider collider) => collider.Body is not { } body || body != engineController.Body && body.Thing.Get<Kingpin>() is not { IsAttached: true };

    /// Easing to a place must not lead through a wall.
    void KeepOut()
    {
        var way = target.WorldPosition + offset - Pivot;
        float far = way.Length();
        if (far < .01f) return;
        float free = Free(way / far, far);
        if (free < far) offset = Pivot + way * (free / far) - target.WorldPosition;
    }

    // ---- On the truck ----

    void Stay(float seconds)
    {
        if (Preset is not { } preset) { CurrentMode = DrivingCameraMode.FreeOrbit; return; }
        var (at, turned) = preset.On(target);
        float share = Math.Clamp(preset.damping * seconds, 0, 1);
        if (preset.useTargetSpaceOffset)
        {
            var back = Quaternion.Conjugate(target.WorldRotation);
            fixedPose = (Vector3.Lerp(fixedPose.At, Vector3.Transform(at - target.WorldPosition, back), share), Quaternion.Slerp(fixedPose.Turn, back * turned, share));
            (offset, turn) = (Vector3.Transform(fixedPose.At, target.WorldRotation), target.WorldRotation * fixedPose.Turn);
        }
        else (offset, turn) = (Vector3.Lerp(offset, at - target.WorldPosition, share), Quaternion.Slerp(turn, turned, share));
        KeepOut();
        Place(target.WorldPosition + offset, turn);
    }

    // ---- From one to the other ----

    void Pass(float seconds)
    {
        transition = Math.Min(1, transition + seconds / passes);
        var (at, turned) = Goal();
        float share = Ease.Smooth(transition);
        (offset, turn) = (Vector3.Lerp(leaving.Offset, at - target.WorldPosition, share), Quaternion.Slerp(leaving.Turn, turned, share));
        KeepOut();
        Place(target.WorldPosition + offset, turn);
        (look, lookSpeed) = (Vector3.Transform(Vector3.UnitZ, turn), default);
    }

    (Vector3 At, Quaternion Turn) Goal()
    {
        if (Preset is { } preset) return preset.On(target);
        var turned = Turns.Looking(Level(orbit.Way(target.WorldRotation, 0, lift)));
        return (Pivot - Vector3.Transform(Vector3.UnitZ, turned) * orbit.Distance, turned);
    }

    /// The truck was put elsewhere: from there on, as if it had always been there.
    public void Cut() { if (IsRunning) Snap(); }

    void Snap()
    {
        transition = 1;
        lift = Lift(false);
        (var at, turn) = Goal();
        (offset, look, lookSpeed) = (at - target.WorldPosition, Vector3.Transform(Vector3.UnitZ, turn), default);
        KeepOut();
        Place(target.WorldPosition + offset, turn);
        Remember();
    }

    void Place(Vector3 at, Quaternion turned) => (Thing.WorldPosition, Thing.WorldRotation) = (at, turned);

    void Remember()
    {
        var back = Quaternion.Conjugate(target.WorldRotation);
        fixedPose = (Vector3.Transform(offset, back), back * turn);
    }
}
