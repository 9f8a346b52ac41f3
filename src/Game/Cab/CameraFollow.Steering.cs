using Roadmirth.Game.Drive;

namespace Roadmirth.Game.Cab;

/// Who steers by this picture has to see his cab and the road right before it, and his truck has to point up it: then left is left, and only the
/// land turns. So the camera hangs above his load, straight behind the cab, which stays in the same place of the picture however fast he is.
public sealed partial class CameraFollow
{
    const float raises = 1.2f, ducks = .8f, soonHit = 6; // seconds; metres: farther ahead he sees it anyway
    const float below = .36f;                       // of half the picture's height is his cab below its middle
    const float flattest = 28, steepest = 38;       // degrees down to his cab: any steeper, and the horizon is lost
    const float roofFrom = 2.2f;                    // metres from the nose back to the middle of a roof
    const float overTail = 12, toTail = .33f;       // in a sharp turn: degrees higher, and how far from the cab to the tail it looks, which cuts the corner
    const float roomAhead = .4f, roomInTurn = 1.4f; // of the room for a trailer
    static bool Steers => Driver.Instance is { KeepsLane: false };

    /// 0 to 1: how far it looks over his load.
    float raised, raisedSpeed;

    void LookOverLoad(bool back, float seconds)
    {
        bool isAhead = isTrailerAttached && hasStarted && !isReversing && !isShunting && !back;
        if (isAhead && sinceLook == 0 && engineController.Speed < crawls) MeasureLoad();
        raised = Approach.Softly(raised, isAhead && Steers && !IsUnderRoof ? orbit.Over : 0, ref raisedSpeed, IsUnderRoof ? ducks : raises, seconds);
    }

    /// Metres from the ground; it changes only where he stands.
    float loadTop = tall;

    void MeasureLoad()
    {
        if (engineController.Hitch?.Trailer?.Vehicle.Thing is not { } trailer) return;
        loadTop = 0;
        foreach (var part in trailer.All<ModelView>(hiddenToo: false)) loadTop = Math.Max(loadTop, trailer.ToLocal(part.Thing.ToWorld(new(0, part.Model.Max.Y, 0))).Y);
    }

    /// Degrees down to his cab's roof: so many that he sees it over the load.
    float ToCab
    {
        get
        {
            var (cab, front) = (engineController.Bounds.Max, (engineController.Hitch?.At.Z ?? 0) + loadFrom);
            return Math.Clamp(MathF.Atan2(loadTop - cab.Y, cab.Z - roofFrom - front) * 180 / MathF.PI, flattest, steepest);
        }
    }

    /// Degrees that it looks down then.
    float OverLoadPitch => ToCab - MathF.Atan(below * MathF.Tan((wide + wider) * MathF.PI / 360)) * 180 / MathF.PI;

    /// So much more than usual.
    float DownToCab => (OverLoadPitch - Orbit.Driving.Pitch) * raised;

    /// What it goes around then.
    Vector3 AboveCab
    {
        get
        {
            const float degrees = MathF.PI / 180;
            float pitch = OverLoadPitch * degrees, up = orbit.Distance * closer * MathF.Cos(pitch) * (MathF.Tan(ToCab * degrees) - MathF.Tan(pitch));
            var cab = engineController.Bounds.Max with { X = 0 } - Vector3.UnitZ * roofFrom;
            var end = engineController.Hitch?.Trailer is { } trailer ? target.ToLocal(trailer.Vehicle.Thing.ToWorld(tail)) : cab;
            return Vector3.Lerp(cab, end with { Y = cab.Y }, toTail * Folded) + Vector3.UnitY * up;
        }
    }

    float TrailerShare => float.Lerp(1, float.Lerp(roomAhead, roomInTurn, Folded), raised);
}
