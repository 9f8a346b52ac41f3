using Roadmirth.World;

namespace Roadmirth.Simulation;

/// Parked cars stand with two wheels on the road. Whoever drives along the verge is led past them, and back when his trailer is past, too.
sealed class KerbKeeping(RoadNetwork roads)
{
    const float air = .15f, most = .4f, step = .25f; // metres: to either side, to the left of his lane's middle
    const float piece = 12, sees = 4, every = .1f, rarely = .2f; // metres, seconds
    const float moves = 1.2f, rises = .5f, wide = 3; // m/s; metres: kerbs are lower; nobody drives so far to the right
    readonly List<Hit> found = [];
    float since = every, needs = -wide, keeps = -wide, drives;
    float looked = rarely, room;

    /// Cars stand where he would be if he ran wide in a bend.
    public bool IsNarrow { get; private set; }

    /// Metres to the left of his lane's middle where he wants to drive, and where he can. `shift` leads from the plan into the world.
    public float Past(VehicleController truck, LanePlace? lane, float wanted, Vector3 shift, float seconds)
    {
        if (lane is not { } his || wanted > most) { (keeps, needs, IsNarrow) = (-wide, -wide, false); return drives = wanted; }
        if ((since += seconds) > every) (since, needs, IsNarrow) = (0, Needs(truck, his, wanted, shift), IsTaken(truck, his, -LaneKeeping.ToVerge, shift));
        keeps = needs > keeps ? MathF.Min(needs, MathF.Max(keeps, drives) + moves * seconds) : MathF.Max(-wide, keeps - moves * seconds);
        return drives = MathF.Max(wanted, keeps);
    }

    /// As far to the left as cars on the verge ask for, if any do.
    float Needs(VehicleController truck, LanePlace lane, float wanted, Vector3 shift)
    {
        for (float left = wanted; left <= most; left += step)
            if (!IsTaken(truck, lane, left, shift)) return left == wanted ? -wide : left;
        return -wide; // between walls he stays where he is
    }

    /// Metres before his nose until he would touch one that he could pass. `left` is where he drives, `turns` how far that changes with each metre.
    public float Room(VehicleController truck, LanePlace lane, float left, float turns, Vector3 shift, float within, float seconds)
    {
        room -= truck.Speed * seconds;
        if ((looked += seconds) > rarely) (looked, room) = (0, FindRoom(truck, lane, left, turns, shift, within + truck.Speed * rarely));
        return room;
    }

    /// He turns off: what stood before him then doesn't any more.
    public void Forget() => looked = rarely;

    float FindRoom(VehicleController truck, LanePlace lane, float left, float turns, Vector3 shift, float within)
    {
        const float close = 3, straightens = 1; // metres; seconds in which he points along the road again
        for (float metres = 0; metres < within; metres += close)
        {
            float at = truck.Bounds.Max.Z + metres + close / 2, there = left + turns * MathF.Min(metres, straightens * truck.Speed);
            if (IsTakenAt(truck, lane, at, close, there, 0, shift) && !IsTakenAt(truck, lane, at, close, most, 0, shift)) return metres;
        }
        return float.MaxValue;
    }

    bool IsTaken(VehicleController truck, LanePlace lane, float left, Vector3 shift)
    {
        float back = truck.Hitch?.Trailer is { } pin ? WideTurn.Length(pin) + piece / 2 : 0;
        for (float at = -back; at < truck.Bounds.Max.Z + sees * truck.Speed; at += piece) if (IsTakenAt(truck, lane, at, piece, left, air, shift)) return true;
        return false;
    }

    /// Where the road isn't known any more, nothing is.
    bool IsTakenAt(VehicleController truck, LanePlace lane, float at, float length, float left, float air, Vector3 shift)
    {
        if (!At(lane, at, out var middle, out float heading)) return false;
        var size = new Vector3(Width(truck) + 2 * air, 1, length);
        middle -= Bearing.Right(heading) * left;
        var centre = new Vector3(middle.X + shift.X, truck.Thing.WorldPosition.Y + rises + size.Y / 2, middle.Y + shift.Z);
        truck.Game.Physics.Overlaps(centre, size, Turns.Of(0, heading * 180 / MathF.PI), found, Layers.Ground, static one => one is Box && one.Tag == Tags.Wall);
        return found.Count > 0;
    }

    /// Behind a small truck its trailer is the wider one.
    static float Width(VehicleController part) => MathF.Max(part.Bounds.Max.X - part.Bounds.Min.X, part.Hitch?.Trailer is { } pin ? Width(pin.Vehicle) : 0);

    bool At(LanePlace lane, float ahead, out Vector2 middle, out float heading)
    {
        if (ahead >= 0) return roads.Onward(lane, ahead, out middle, out heading);
        float along = MathF.Max(0, lane.Along + ahead);
        (middle, heading) = (roads.PointAt(lane.Link, along), roads[lane.Link].HeadingAt(along));
        return true;
    }
}
