using Roadmirth.Game.Drive;

namespace Roadmirth.Game.Cab;

/// Who steers by this picture has to see his cab and the road right before it, and his truck has to point up it: then left is left, and only the
/// land turns. So the camera hangs above his load, straight behind the cab, and the horizon stays in sight.
public sealed partial class CameraFollow
{
    const float raises = 1.2f, soonHit = 6; // seconds; metres: farther ahead he sees it anyway
    const float steepens = 11;              // degrees that it looks down more
    static bool Steers => Driver.Instance is { KeepsLane: false };

    /// 0 to 1: how far it looks over his load.
    float raised, raisedSpeed;

    void LookOverLoad(bool back, float seconds) =>
        raised = Approach.Softly(raised, Steers && isTrailerAttached && !IsUnderRoof && !isReversing && !isShunting && !back && hasStarted ? orbit.Over : 0, ref raisedSpeed, raises, seconds);

    /// What it goes around then: so high that it sees the cab's roof over the load, however low that is.
    Vector3 AboveLoad(Vector3 hitch)
    {
        const float degrees = MathF.PI / 180, front = 1.9f, flattest = 28 * degrees, steepest = 38 * degrees; // metres from the nose back to where a roof begins
        float load = hitch.Z + loadFrom, slope = MathF.Atan2(tall - engineController.Bounds.Max.Y, engineController.Bounds.Max.Z - front - load);
        var (sin, cos) = MathF.SinCos((Orbit.Driving.Pitch + steepens) * degrees);
        return targetOffset with { Y = tall + (load - targetOffset.Z + orbit.Zoom * cos) * MathF.Tan(Math.Clamp(slope, flattest, steepest)) - orbit.Zoom * sin };
    }
}
