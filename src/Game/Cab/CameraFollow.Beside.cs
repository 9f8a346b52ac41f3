namespace Roadmirth.Game.Cab;

/// Who drives straight on sees from straight behind where his rig stands on the road. In a turn the camera goes to the side where
/// the trailer doesn't hide the cab.
public sealed partial class CameraFollow
{
    const float shows = .5f, most = 14;           // of a trailer's fold; degrees
    const float shunts = 5, cruises = 14;         // m/s
    const float slow = 2, turned = 6, sharp = 40; // degrees higher at walking pace, and once the rig is folded so far
    const float sidles = 1.2f;                    // seconds

    /// Degrees to the left of the truck's tail.
    float beside, besideSpeed;

    /// Degrees; positive: he turns left.
    float Fold => engineController.Hitch?.Joint?.Yaw ?? 0;
    float OverTurn => slow * (1 - Math.Clamp((engineController.Speed - shunts) / (cruises - shunts), 0, 1)) + turned * Ease.Smooth(Math.Clamp(Math.Abs(Fold) / sharp, 0, 1));

    void GoBeside(bool back, float seconds)
    {
        float wanted = back || isReversing || !hasStarted ? 0 : Math.Clamp(-shows * Fold, -most, most) * orbit.Over;
        beside = Approach.Softly(beside, wanted, ref besideSpeed, sidles, seconds);
    }
}
