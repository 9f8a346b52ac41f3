namespace Roadmirth.Game.Cab;

/// From straight behind one sees nothing of a rig but its doors. Over the middle of the road one sees its side, its cab, and
/// past them where the way leads.
public sealed partial class CameraFollow
{
    const float open = 6, shunting = 4;       // degrees to the left of the truck: on the road, and at walking pace
    const float past = .85f;                   // of that it looks past the rig: ahead is in the picture's middle
    const float clears = .6f, most = 10;       // of a trailer's fold to the left, up to so many degrees: it never stands before the cab
    const float crosses = 14, crossed = 28;    // folded further, the cab is seen from the right
    const float shunts = 5, cruises = 14;      // m/s
    const float slow = 3, turned = 6, sharp = 40; // degrees higher at walking pace, and once the rig is folded so far
    const float wide = 42, wider = 3, fast = 25;  // degrees of the picture's height, and what speed adds
    const float sidles = 1.2f;                 // seconds

    float beside, besideSpeed;

    float Cruising => Math.Clamp((engineController.Speed - shunts) / (cruises - shunts), 0, 1);
    /// Degrees; positive: he turns left.
    float Fold => engineController.Hitch?.Joint?.Yaw ?? 0;
    float OverTurn => slow * (1 - Cruising) + turned * Ease.Smooth(Math.Clamp(Math.Abs(Fold) / sharp, 0, 1));

    void GoBeside(bool back, float seconds)
    {
        float side = 1 - 2 * Ease.Smooth(Math.Clamp((Fold - crosses) / (crossed - crosses), 0, 1));
        float wanted = back || isReversing || !hasStarted ? 0 : (float.Lerp(shunting, open, Cruising) + clears * Math.Clamp(Fold, 0, most)) * side * orbit.Over;
        beside = Approach.Softly(beside, wanted, ref besideSpeed, sidles, seconds);
        Camera.FieldOfView = wide + wider * Math.Min(1, engineController.Speed / fast);
    }

    /// From looking at the rig to looking ahead; or back again.
    Quaternion PastRig(Quaternion looking, float way = 1) => Turns.Of(0, -past * beside * way) * looking;
}
