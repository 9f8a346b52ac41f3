using Roadmirth.Game.Drive;
using Roadmirth.Simulation;

namespace Roadmirth.Game.Cab;

/// Where a wall or a roof leaves no room straight behind the rig, the camera goes to a side or up, to where the road is seen past
/// the load: nearer it would sit on that.
public sealed partial class CameraFollow
{
    const float looks = .1f, dodges = .7f, returns = 1.6f; // seconds: between two looks; there and back
    const float enough = .95f, clear = 2.2f;                // of the way; seconds ahead
    /// Degrees to a side and up, the least change first.
    static readonly (float Aside, float Up)[] ways =
        [.. from aside in (float[])[0, 6, 12, 18, 24] from up in (float[])[0, 5, 10, 15, 20, 30, 40] orderby aside + up select (aside, up)];

    (float Aside, float Up) dodge, round;
    float dodgeSpeed, riseSpeed, sinceLook, side = 1;

    void GoRound(bool back, float seconds)
    {
        if (back || isReversing || isShunting || !hasStarted) round = default;
        else if ((sinceLook += seconds) >= looks) (sinceLook, round) = (0, WayRound());
        dodge = (Approach.Softly(dodge.Aside, round.Aside, ref dodgeSpeed, round.Aside == 0 ? returns : dodges, seconds),
            Approach.Softly(dodge.Up, round.Up, ref riseSpeed, round.Up < dodge.Up ? returns : dodges, seconds));
    }

    /// On the side where it already is, if it can; where all is blocked, where most room is.
    (float Aside, float Up) WayRound()
    {
        const float blind = .6f; // of its room is what a way counts on which the load hides the road
        float most = orbit.Distance, best = 0, highest = MostLift;
        (float, float) found = default;
        foreach (var (aside, up) in ways)
            for (int i = 0; i < (aside == 0 ? 1 : 2) && (up == 0 || up < highest); i++)
            {
                float to = i == 0 ? side : -side;
                var backward = -orbit.Way(target.WorldRotation, beside + aside * to, Math.Min(up, highest));
                float room = Free(Pivot, backward, most);
                if (room > best) room = Math.Min(room, FreeSoon(backward, most));
                if (room > best) room = Math.Min(room, FreeSoon(backward, most, clear));
                if (room > best && IsHidden(new(0, .5f, road), target.ToLocal(Pivot + backward * room))) room *= blind;
                if (room <= best + .5f) continue;
                (best, found) = (room, (aside * to, up));
                if (room < most * enough) continue;
                if (aside > 0) side = to;
                return found;
            }
        return found;
    }

    const float road = 34; // metres from the truck's origin: there one sees where it leads


    /// On the road, whoever is led along his lane waits by himself behind what his load hides.
    bool IsLed => Driver.Instance is { KeepsLane: true } && RoadNavigator.Instance is { IsOnLane: true, IsInYard: false };

    /// Whoever drives ahead sees the road there, however high the camera would go; at speed, and where he needn't look out, the horizon, too.
    float MostAhead
    {
        get
        {
            const float margin = 3, calm = 12; // degrees below the picture's upper edge
            if (isReversing || !hasStarted || Math.Abs(orbit.Yaw) > straight) return opposite;
            var eye = target.ToLocal(target.WorldPosition + offset);
            float toRoad = MathF.Atan2(eye.Y, road - eye.Z) * 180 / MathF.PI;
            return Math.Max(0, (IsLed ? -calm : toRoad * (1 - Cruises) - margin) + Camera.FieldOfView / 2 - orbit.Pitch);
        }
    }
}
