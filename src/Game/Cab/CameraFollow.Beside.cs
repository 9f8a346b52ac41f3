using Roadmirth.World;

namespace Roadmirth.Game.Cab;

/// Straight behind a load one sees neither cab nor road: the camera strolls out over the other lane. There one sees the truck's flank
/// and what comes. In a turn it goes to the side where the trailer doesn't hide the cab.
public sealed partial class CameraFollow
{
    const float shows = .5f, most = 16;           // of a trailer's fold; degrees
    const float shunts = 5, cruises = 14;         // m/s
    const float slow = 2, turned = 6, sharp = 40; // degrees higher at walking pace, and once the rig is folded so far
    const float sidles = 1.2f;                    // seconds
    const float strolls = 16, flatter = 4;        // degrees to the left past a load, and down to the horizon
    const float withinBridge = 8;                 // the same between a bridge's cables
    const float farther = 4;                      // where a truck keeps its lane by itself: nobody steers by this picture
    const float bends = 9;                        // degrees a second to the right: then the load would hide the bend

    /// Degrees to the left of the truck's tail.
    float beside, besideSpeed;

    /// Degrees; positive: he turns left.
    float Fold => engineController.Hitch?.Joint?.Yaw ?? 0;
    float OverTurn => slow * (1 - Cruises) + turned * Ease.Smooth(Math.Clamp(Math.Abs(Fold) / sharp, 0, 1));

    /// 0 to 1.
    float Cruises => Math.Clamp((engineController.Speed - shunts) / (cruises - shunts), 0, 1);
    /// Only past a load.
    float Strolls => isTrailerAttached ? Math.Clamp(1 - engineController.Steering.Turning(engineController.SignedSpeed) / bends, 0, 1) : 0;

    /// From beyond a bridge's edge one would see the truck through its cables, and they would sweep across the picture.
    bool HasLandBeside
    {
        get
        {
            const float deep = 14; // metres
            return Game.Physics.Ray(Pivot - orbit.Way(target.WorldRotation, strolls + farther) * orbit.Distance, -Vector3.UnitY, deep, out _, Layers.Ground);
        }
    }

    void GoBeside(bool back, float seconds)
    {
        bool isOnLand = IsUnderRoof || HasLandBeside;
        float wanted = back || isReversing || isShunting || !hasStarted ? 0 : (Math.Clamp((isOnLand ? strolls : withinBridge) * Strolls - shows * Fold, -most, most) + (IsLed && !IsUnderRoof && isOnLand ? farther * Cruises * Strolls : 0)) * orbit.Over;
        beside = Approach.Softly(beside, wanted, ref besideSpeed, sidles, seconds);
    }
}
