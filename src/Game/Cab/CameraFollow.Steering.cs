using Roadmirth.Game.Drive;

namespace Roadmirth.Game.Cab;

/// Who steers by this picture has to see the road right before his cab, and his truck has to point up it: then left is left, and only the land turns.
/// So the camera looks over his load from straight behind, and the horizon stays in sight.
public sealed partial class CameraFollow
{
    const float higher = 3, raises = 1.2f; // metres that it looks over a load; seconds
    const float soonHit = 6;               // metres: farther ahead he sees it anyway
    static bool Steers => Driver.Instance is { KeepsLane: false };

    /// 0 to 1: how far it looks over his load.
    float raised, raisedSpeed;

    void LookOverLoad(bool back, float seconds) =>
        raised = Approach.Softly(raised, Steers && isTrailerAttached && !IsUnderRoof && !isReversing && !isShunting && !back && hasStarted ? orbit.Over : 0, ref raisedSpeed, raises, seconds);
}
