using Roadmirth.World;

namespace Roadmirth.Simulation;

/// What awaits a truck that overtakes: how long it takes to get past whoever drives before it, or back behind him, and who comes
/// on the other side meanwhile.
sealed class Passing(RoadNetwork roads)
{
    const float across = 3.5f, wide = 2.4f, high = 10, piece = 20; // metres: the road may bend
    const float half = 6, spare = 4, room = 45; // metres: half of others' length; between him and them; what he needs between two of them
    const float turnsOut = 2, turnsIn = 3.5f, brakes = 2, slower = 4; // seconds, m/s², m/s
    const float fastest = 25, reserve = 25; // m/s, metres
    public const float Farthest = 600;
    readonly List<Hit> found = [];
    /// Whom he has to get past: the nearest and the farthest, in metres before him, and the slowest in m/s.
    float first, last, slowest;

    /// Somebody drives before him on his own side.
    public bool IsBehind => last > float.MinValue;
    /// Nobody passes a queue.
    public bool IsQueue => slowest < 2;
    /// Who has to slow down for a bend doesn't catch up with them.
    public bool CatchesUp { get; private set; }
    /// He is so near that there is no room for him.
    public bool IsBeside { get; private set; }
    /// Back behind the other he is sooner than past him.
    public bool FallsBack { get; private set; }
    /// He can't be back on his own side before somebody is there, or before his road ends.
    public bool IsMet { get; private set; }
    /// Whoever comes: he turns off before, or his road comes to rails, to a post, to lights or to its end.
    public bool IsShort { get; private set; }
    /// Metres of his road until he is past them, and back in his lane.
    public float Way { get; private set; }
    /// Metres a second at which he gets back in time, and doesn't run into whoever comes.
    public float Pace { get; private set; }
    /// The same that keeps him behind the next one until he is beside his lane.
    public float Behind { get; private set; }

    /// `shift` leads from the plan into the world, `left` is how far beside his lane he is, `near` how far ahead of him it has to be free,
    /// `turnsOff` how far it is until he leaves the road, and in how many seconds he begins.
    public void Look(VehicleController truck, LanePlace lane, Vector3 shift, float left, float near, float turnsOff, float begins = 0)
    {
        float nose = truck.Bounds.Max.Z, tail = Tail(truck);
        (first, last, slowest, IsBeside) = (float.MaxValue, float.MinValue, float.MaxValue, false);
        truck.Game.Physics.Overlaps(truck.Thing.ToWorld(new(left, 1, (nose - tail) / 2)), new(wide, 2, nose + tail + 2 * spare), truck.Thing.WorldRotation, found, Layers.Traffic.Mask);
        Note(truck, near, float.MaxValue);
        for (float at = nose; at < nose + room + 2 * truck.Speed && Find(truck, lane, shift, 0, at) != null; at += piece) Note(truck, near, IsBehind ? last + room : float.MaxValue);

        float faster = IsBehind ? truck.Speed - slowest : 0, gets = turnsOut * Math.Clamp(1 - left / across, 0, 1), past = turnsIn + gets, back = turnsIn, way = truck.Speed * past;
        if (IsBehind)
        {
            float gains = Gains(truck), ahead = MathF.Max(0, last + half + spare + tail);
            float top = MathF.Sqrt(faster * faster + 2 * gains * ahead);
            past += (top - faster) / gains;
            back += (MathF.Sqrt(faster * faster + 2 * brakes * MathF.Max(0, nose + spare + half - first)) + faster) / brakes;
            way = slowest * past + ahead + top * turnsIn; // he gains nothing on him before he is out
        }
        CatchesUp = faster > -.5f;
        Behind = IsBehind ? Braking.Pace(MathF.Max(0, slowest), brakes, first - half - nose) : float.MaxValue;
        (past, way) = (past + begins, way + begins * truck.Speed);
        (Way, FallsBack) = (way, IsBeside && back < past);
        Pace = FallsBack ? MathF.Max(0, MathF.Max(slowest / 2, slowest - slower)) : float.MaxValue; // at a walk his lane doesn't hold him
        Meet(truck, lane, shift, past, way);
        IsShort |= turnsOff < way || IsBehind && IsHeldInBend(truck, lane, way);
        IsMet |= IsShort || gets > turnsOut / 2 && IsPassed(truck, lane, shift, nose, tail);
    }

    /// Somebody comes from behind on the other lane, or is beside him there. Seen along the road: as he turns out, whoever follows him is behind his left side.
    bool IsPassed(VehicleController truck, LanePlace lane, Vector3 shift, float nose, float tail)
    {
        const float behind = 40; // metres
        if (!roads.Onward(lane, 0, out var here, out float heading)) return false;
        here += Bearing.Forward(heading) * (nose - tail - behind) / 2 - Bearing.Right(heading) * across;
        truck.Game.Physics.Overlaps(new(here.X + shift.X, truck.Thing.WorldPosition.Y + 1, here.Y + shift.Z), new(wide, high, nose + tail + behind), Turns.Of(0, heading * 180 / MathF.PI), found, Layers.Traffic.Mask);
        foreach (var hit in found) if (hit.Body is { } body && Vector3.Dot(body.Velocity, truck.Thing.Forward) > truck.Speed) return true;
        return false;
    }

    /// Somebody comes, or stands there, whom he reaches in so many seconds.
    public bool Meets(VehicleController truck, LanePlace lane, Vector3 shift, float seconds)
    {
        Meet(truck, lane, shift, seconds, truck.Speed * seconds);
        return IsMet;
    }

    void Note(VehicleController truck, float near, float farthest)
    {
        foreach (var hit in found)
        {
            if (hit.Body is not { } body || truck.Thing.ToLocal(body.Position).Z is var ahead && ahead > farthest) continue;
            if (ahead - half > truck.Bounds.Max.Z && Vector3.Dot(body.Thing.Forward, truck.Thing.Forward) < 0) continue; // that one drives round him
            IsBeside |= ahead - half < truck.Bounds.Max.Z + near;
            (first, last, slowest) = (MathF.Min(first, ahead), MathF.Max(last, ahead), MathF.Min(slowest, MathF.CopySign(body.Velocity.Length(), Vector3.Dot(body.Velocity, truck.Thing.Forward)))); // the road may bend between them
        }
    }

    /// Whoever comes, or stands there, while he needs so many seconds and metres.
    void Meet(VehicleController truck, LanePlace lane, Vector3 shift, float seconds, float metres)
    {
        const float alike = 1; // m/s: that one overtakes, too
        IsMet = IsShort = roads.OpenFor(lane, metres, toPass: true) < metres;
        float nose = truck.Bounds.Max.Z;
        for (float at = nose; at < MathF.Min(Farthest, metres + fastest * seconds + reserve); at += piece)
        {
            if (Find(truck, lane, shift, across, at) is not { } way) { IsMet |= IsShort |= at < metres; return; }
            foreach (var hit in found)
            {
                if (hit.Body is not { } body || Vector2.Dot(body.Velocity.Plan(), way) > alike) continue;
                float comes = body.Velocity.Length(), away = Vector3.Distance(body.Position, truck.Thing.WorldPosition) - nose - half;
                IsMet |= away < metres + comes * seconds + reserve;
                Pace = MathF.Min(Pace, Braking.Pace(0, brakes, away - comes * comes / (4 * brakes) - reserve / 2)); // he brakes, too, and harder
            }
        }
    }

    /// He would come to a bend beside somebody who drives round it as fast as he may.
    bool IsHeldInBend(VehicleController truck, LanePlace lane, float metres)
    {
        const float step = 20, faster = 3, calmly = .7f; // metres, m/s, of what his load may bear
        float most = step * calmly * truck.Steering.Sideways / MathF.Pow(MathF.Max(0, slowest) + faster, 2);
        if (!roads.Onward(lane, 0, out _, out float heading)) return false;
        for (float at = step; at < metres && roads.Onward(lane, at, out _, out float next); (at, heading) = (at + step, next))
            if (MathF.Abs(Bearing.Turn(heading, next)) > most) return true;
        return false;
    }

    /// Everybody on a piece of the road, and where that leads. None where he would have to turn off before.
    Vector2? Find(VehicleController truck, LanePlace lane, Vector3 shift, float aside, float at)
    {
        if (!roads.Onward(lane, at + piece / 2, out var middle, out float heading)) return null;
        middle -= Bearing.Right(heading) * aside;
        var there = lane;
        roads.GoOn(ref there, at + piece / 2);
        float climbs = roads[there.Link].HeightAt(there.Along) - roads[lane.Link].HeightAt(lane.Along);
        truck.Game.Physics.Overlaps(new(middle.X + shift.X, truck.Thing.WorldPosition.Y + climbs, middle.Y + shift.Z), new(wide, high, piece), Turns.Of(0, heading * 180 / MathF.PI), found, Layers.Traffic.Mask);
        return Bearing.Forward(heading);
    }

    /// Metres from his origin to the end of his last trailer.
    static float Tail(VehicleController truck)
    {
        float tail = -truck.Bounds.Min.Z;
        for (var pin = truck.Hitch?.Trailer; pin != null; pin = pin.Vehicle.Hitch?.Trailer) tail = -truck.Thing.ToLocal(pin.Vehicle.Thing.ToWorld(new(0, 0, pin.Vehicle.Bounds.Min.Z))).Z;
        return tail;
    }

    /// How fast he gains speed with his load on this slope, in m/s².
    static float Gains(VehicleController truck)
    {
        const float share = .85f, least = .15f, most = 1.2f, slowest = 8; // of its power, m/s², m/s
        float tonnes = truck.Weight.Total / 1000;
        for (var pin = truck.Hitch?.Trailer; pin != null; pin = pin.Vehicle.Hitch?.Trailer) tonnes += pin.Vehicle.Weight.Total / 1000;
        return Math.Clamp(share * (truck.Powertrain?.Engine.Kilowatts ?? 0) / (tonnes * MathF.Max(slowest, truck.Speed)) - 9.81f * truck.Thing.Forward.Y, least, most);
    }
}
