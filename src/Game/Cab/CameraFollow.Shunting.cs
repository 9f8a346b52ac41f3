using Roadmirth.Simulation;

namespace Roadmirth.Game.Cab;

/// Whoever couples, parks, turns or gets back onto the road goes to and fro: a view that swung round each time would make him lose his way. From high
/// behind he sees both ends at once, and left stays left whichever way he goes.
public sealed partial class CameraFollow
{
    const float above = 52, rigs = 7;              // degrees; metres farther off, to see all of truck and trailer
    const float remembers = 20, again = .5f;       // seconds; metres forward
    const float leavesAfter = 12, leavesAt = 5.5f, isOut = 4; // metres, m/s; metres along a road

    bool isShunting;
    /// Since he last went backwards: seconds, and metres that he has gone forward.
    float sinceBack = remembers, onward;

    void Shunt(float seconds)
    {
        float speed = engineController.SignedSpeed;
        if (CurrentMode == DrivingCameraMode.TopDown) isShunting = false;
        else if (speed < -rolls && engineController.Powertrain?.Transmission.Gear < 0) // who only rocks as he halts waits there
        {
            isShunting = isShunting || sinceBack < remembers && onward > again || WaitingTrailer(back: true) != null || RoadNavigator.Instance is { IsInYard: true } || engineController.Ground.Surface == World.Surfaces.Terrain || !isReversing && !HasRoomToTurn;
            (sinceBack, onward) = (0, 0);
        }
        else
        {
            (sinceBack, onward) = (sinceBack + seconds, onward + Math.Max(0, speed) * seconds);
            isShunting = isShunting && onward < leavesAfter && speed < leavesAt && !(onward > isOut && RoadNavigator.Instance is { IsOnLane: true, IsInYard: false });
        }
    }

    /// In a tunnel the way round to the truck's face would lead through the truck.
    bool HasRoomToTurn
    {
        get
        {
            const float least = 9; // metres: half a truck, and what a view of its flank takes
            return Free(Pivot, Vector3.Transform(-Vector3.UnitZ, target.WorldRotation * Turns.Of(0, opposite / 2)), least) >= least;
        }
    }
}
