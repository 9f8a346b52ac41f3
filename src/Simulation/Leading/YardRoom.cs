using Roadmirth.World;

namespace Roadmirth.Simulation;

/// How somebody gets onto his way in a yard.
abstract record YardPlan
{
    /// What the front wheels draw, and the metre of it where they join his way.
    public sealed record DriveOn(Vector2[] Line, int Joins) : YardPlan;
    /// How far the front wheels point to the right, in radians, and for how many metres he backs up first.
    public sealed record BackUp(float Turn, float Metres) : YardPlan;
}

/// A truck without a trailer that stands anywhere in a yard gets onto the way out of a spot, round whatever stands there; where that is too narrow, it backs up first.
/// He passes closer only where he has to, and where he has just backed up for it: else he'd back up again and again.
sealed class YardRoom(VehicleController truck, Vector2 front, float heading, Yard yard, bool hasBacked)
{
    const float tight = 1.15f; // wheelbases
    const float wide = .9f, close = .6f, low = .6f, begins = 2, checks = 1.5f; // metres
    const int apart = 2; // metres
    const int mostLooks = 60; // a frame
    /// Metres before he drives on, and to which side.
    static readonly (float, int)[] backsUp = [(0, 0), (6, 0), (6, 1), (6, -1), (12, 0), (12, 1), (12, -1)];

    /// In radii. Who needn't back up also tries wider bends: the tightest of a short truck ends at a trailer beside it.
    static readonly float[] narrow = [1], any = [1, 1.5f, 2.2f];

    readonly float wheelbase = truck.Wheels.Wheelbase, radius = tight * truck.Wheels.Wheelbase;
    readonly Vector3 shift = truck.Thing.ToWorld(new(0, 0, truck.Wheels[0].Axle.Z)) - new Vector3(front.X, 0, front.Y);
    readonly List<Hit> found = [];
    /// Metres that he keeps on either side.
    float aside;
    int looked;
    Vector2 Rear => front - Bearing.Forward(heading) * wheelbase;

    /// How he gets onto a way before so many of its metres. He thinks about it for some frames: what he knows at the end of each, and nothing where there is no room.
    /// Who can't drive on at all backs up in any case, and looks again from there.
    public IEnumerable<YardPlan?> Onto(Vector2[] way, int to, bool mustBackUp)
    {
        foreach (float air in hasBacked ? [close] : (float[])[wide, close])
        {
            aside = air;
            foreach (var plan in Look(way, to))
            {
                yield return plan;
                if (plan != null) yield break;
            }
        }
        if (mustBackUp && BackOff(way[Math.Min(to, way.Length - 1)]) is { } back) yield return back;
    }

    /// To where nothing stands before him, best with a look to a place; or else straight back between others.
    YardPlan.BackUp? BackOff(Vector2 place)
    {
        const float ahead = 20; // metres: farther than he backs up
        var (best, least) = (default(YardPlan.BackUp), float.MaxValue);
        foreach (var (metres, side) in backsUp)
        {
            if (metres == 0 || !IsFree(back => Behind(side, back), metres)) continue;
            var (at, there) = Behind(side, metres);
            float askew = MathF.Abs(Bearing.Turn(there, Bearing.Of(place - at))) + (IsFree(on => (at + Bearing.Forward(there) * on, there), ahead) ? 0 : MathF.PI);
            if (askew < least) (best, least) = (new(side * MathF.Atan(wheelbase / radius), metres), askew);
        }
        return best ?? StraightBack();
    }

    YardPlan.BackUp? StraightBack()
    {
        const float least = 2, most = 10; // metres
        float room = MathF.Min(WallKeeping.RoomBehind(truck), most);
        while (room > least && !yard.Contains(Behind(0, room).At)) room--;
        return room > least ? new(0, room) : null;
    }

    IEnumerable<YardPlan?> Look(Vector2[] way, int to)
    {
        foreach (var (metres, side) in backsUp)
        {
            if (!IsFree(back => Behind(side, back), metres)) continue;
            var (at, there) = Behind(side, metres);
            foreach (var (_, bends, joins) in Tries(at, there, way, to, metres == 0 ? any : narrow))
            {
                if (IsFree(bends.After, bends.Length)) { yield return metres == 0 ? Along(bends, way, joins) : new YardPlan.BackUp(side * MathF.Atan(wheelbase / radius), metres); yield break; }
                if (looked < mostLooks) continue;
                looked = 0;
                yield return null;
            }
        }
    }

    YardPlan.DriveOn Along(Bends bends, Vector2[] way, int joins)
    {
        Vector2[] line = [.. Enumerable.Range(0, (int)bends.Length + 1).Select(metres => bends.After(metres)).Select(there => there.At + Bearing.Forward(there.Heading) * wheelbase)];
        return new([.. line, .. way.Skip(joins + 1)], line.Length - 1);
    }

    (Vector2 At, float Heading) Behind(int side, float metres)
    {
        if (side == 0) return (Rear - Bearing.Forward(heading) * metres, heading);
        float there = heading - side * metres / radius;
        return (Rear + (Bearing.Right(heading) - Bearing.Right(there)) * side * radius, there);
    }

    /// The shortest first.
    List<(float Cost, Bends Way, int Joins)> Tries(Vector2 rear, float heading, Vector2[] way, int to, float[] bend)
    {
        var tries = new List<(float Cost, Bends Way, int Joins)>();
        var drawn = way[0] - Vector2.Normalize(way[1] - way[0]) * wheelbase;
        for (int i = 0; i <= Math.Min(to, way.Length - 1); i++)
        {
            drawn = way[i] + Vector2.Normalize(drawn - way[i]) * wheelbase;
            if (i % apart != 0) continue;
            foreach (float much in bend)
                if (Bends.Between(rear, heading, drawn, Bearing.Of(way[i] - drawn), much * radius) is { } bends) tries.Add((bends.Length + i, bends, i));
        }
        tries.Sort(static (one, other) => one.Cost.CompareTo(other.Cost));
        return tries;
    }

    bool IsFree(Func<float, (Vector2 At, float Heading)> way, float length)
    {
        var (min, max) = truck.Bounds;
        var size = max - min + new Vector3(2 * aside, -low, 2 * aside);
        var middle = (min + max) / 2 + new Vector3(0, low / 2, -truck.Wheels[0].Axle.Z);
        for (float metres = begins; metres < length + checks; metres += checks)
        {
            var (at, ahead) = way(MathF.Min(metres, length));
            var axle = at + Bearing.Forward(ahead) * wheelbase;
            if (!yard.Contains(axle) || !yard.Contains(axle - Bearing.Forward(ahead) * truck.Wheels[0].Axle.Z)) return false; // out there nobody leads him back
            var turn = Turns.Of(0, ahead * 180 / MathF.PI);
            looked++;
            truck.Game.Physics.Overlaps(new Vector3(axle.X, 0, axle.Y) + shift + Vector3.Transform(middle, turn), size, turn, found, Layers.Ground | Layers.Trailer.Mask | Layers.Triggers.Mask, WallKeeping.Breaks, triggersToo: true);
            if (found.Count > 0) return false;
        }
        return true;
    }
}
