using Roadmirth.Game.Props;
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
    const float withinStreet = 10;                // and between a street's trees
    const float farther = 4;                      // where a truck keeps its lane by itself: nobody steers by this picture
    const float bends = 9;                        // degrees a second to the right: then the load would hide the bend

    /// Degrees to the left of the truck's tail.
    float beside, besideSpeed;

    /// Degrees; positive: he turns left.
    float Fold => engineController.Hitch?.Joint?.Yaw ?? 0;
    float OverTurn => slow * (1 - Cruises) * (1 - raised) + float.Lerp(turned, overTail, raised) * Folded;
    /// 0 to 1.
    float Folded => Ease.Smooth(Math.Clamp(Math.Abs(Fold) / sharp, 0, 1));

    /// 0 to 1.
    float Cruises => Math.Clamp((engineController.Speed - shunts) / (cruises - shunts), 0, 1);
    /// Only past a load.
    float Strolls => isTrailerAttached ? Math.Clamp(1 - engineController.Steering.Turning(engineController.SignedSpeed) / bends, 0, 1) : 0;

    /// Where the camera is when it has strolled out all the way.
    Vector3 FarBeside => Pivot - orbit.Way(target.WorldRotation, strolls + farther) * orbit.Distance;

    /// From beyond a bridge's edge one would see the truck through its cables, and they would sweep across the picture.
    bool HasLandBeside
    {
        get
        {
            const float deep = 14; // metres
            return Game.Physics.Ray(FarBeside, -Vector3.UnitY, deep, out _, Layers.Ground);
        }
    }

    /// Along a street stand trees and lamps: the camera would go right through their crowns.
    bool HasTreesBeside
    {
        get
        {
            const float around = 3.2f, ahead = 45, high = 1.5f; // metres
            return Game.Physics.Sweep(around, FarBeside with { Y = target.WorldPosition.Y + high }, target.Forward, ahead, out _, Layers.Triggers.Mask, isStreetTree, triggersToo: true);
        }
    }

    static readonly Func<Collider, bool> isStreetTree = static collider => collider.Tag == Tags.Breaks && collider.Thing.Get<Topples>() != null;

    /// Degrees to the left for which there is room. It looks for it as often as for a way round.
    float far = strolls;

    void GoBeside(bool back, float seconds)
    {
        if (sinceLook == 0) far = IsUnderRoof ? strolls : !HasLandBeside ? withinBridge : HasTreesBeside ? withinStreet : strolls;
        float wanted = back || isReversing || isShunting || !hasStarted || Steers && !IsUnderRoof ? 0 : (Math.Clamp(far * Strolls - shows * Fold, -most, most) + (IsLed && !IsUnderRoof && far == strolls ? farther * Cruises * Strolls : 0)) * orbit.Over;
        beside = Approach.Softly(beside, wanted, ref besideSpeed, sidles, seconds);
    }
}
