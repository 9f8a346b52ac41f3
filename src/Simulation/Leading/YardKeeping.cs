using Roadmirth.World;

namespace Roadmirth.Simulation;

/// In a yard nobody sees lanes. Who only keeps his foot on the throttle is led along the yard's own, and out of its spots. He halts where
/// he wants to go: beside a pump or a door, or so far past a trailer or a bay that he only has to back up.
public sealed class YardKeeping(RoadNetwork roads)
{
    const float beside = 9, across = 1.4f, waits = 1.5f; // metres, radians: from there on he wants to go elsewhere; seconds for each radian: he may only pause
    const float looksAhead = 3, aheadPerSpeed = .5f;     // m, s
    const float swings = .5f, brakes = 1;                // share of what the trailer cuts; m/s²
    const float atLane = 25;                             // metres: a goal belongs to it
    const float past = 5, pastLoaded = 20, runOut = 12, over = 3;                  // metres
    Vector2[] line = [];
    Vector2? goal;
    int near;
    int? halt;
    bool isSpot;
    float rests;

    public bool IsLeading => line.Length > 0;
    /// He has driven past a trailer or a bay, and only has to back up now.
    public bool IsPastSpot => isSpot && IsThere;
    bool IsThere => Left < 2;
    /// Metres to where he halts, if that is ahead of him.
    float? Left => IsLeading && halt is { } there && there >= near - over ? there - near : null;

    /// How far the front wheels have to point to the right, in radians, once it leads. `front` is between them.
    public float Steer(VehicleController truck, Vector2 front, float heading, Yard? yard, Vector2? goal, bool steers, float seconds)
    {
        rests = steers ? 0 : rests + seconds;
        if (yard == null || steers) { line = []; return 0; }
        if (!IsLeading) line = Find(truck, front, heading, yard);
        else if (goal == this.goal) Follow(front);
        if (!IsLeading) return 0;
        if (goal != this.goal || near == 0)
        {
            this.goal = goal;
            near = Nearest(line, front);
            halt = HaltFor(truck, yard);
        }
        if (IsThere && !isSpot && truck.Input.Throttle == 0) halt = null; // he has been there, and drives on
        if (near >= line.Length - 2 || Vector2.Distance(line[near], front) > beside) { line = []; return 0; }
        return Bearing.Turn(heading, Bearing.Of(line[Math.Min(line.Length - 1, near + (int)(looksAhead + aheadPerSpeed * truck.Speed))] - front));
    }

    public float Pace() => !IsLeading ? float.MaxValue : Left is { } left ? MathF.Min(LeadingHand.Strolls, Braking.Pace(0, brakes, left)) : LeadingHand.Strolls;

    void Follow(Vector2 front)
    {
        while (near < line.Length - 1 && Vector2.DistanceSquared(line[near + 1], front) <= Vector2.DistanceSquared(line[near], front)) near++;
    }

    /// The yard's lane, or the way out of the spot in which he stands.
    Vector2[] Find(VehicleController truck, Vector2 front, float heading, Yard yard)
    {
        Vector2[] lane = Lane(yard), best = [];
        float least = beside;
        Try(lane);
        foreach (var spot in yard.Spots)
        {
            Vector2[] way = [.. WayOut(spot, yard)];
            if (way.Length > 0) Try([.. way, .. lane.Skip(Nearest(lane, way[^1]) + 1)]);
        }
        near = 0;
        return best.Length == 0 ? [] : [.. WideTurn.Around([.. best.Select(static at => new Vector3(at.X, 0, at.Y))], truck, swings).Select(static at => at.Plan())];

        void Try(Vector2[] way)
        {
            int at = Nearest(way, front);
            float away = Vector2.Distance(way[at], front), skew = MathF.Abs(Bearing.Turn(heading, Bearing.Of(way[Math.Min(at + 1, way.Length - 1)] - way[Math.Min(at, way.Length - 2)])));
            if (away + skew >= least || skew > across || rests < waits * skew) return;
            (least, best) = (away + skew, way);
        }
    }

    Vector2[] Lane(Yard yard)
    {
        var lane = roads[yard.Lane];
        var end = roads.PointAt(yard.Lane, lane.Length);
        return [.. roads.Line(yard.Lane, lane.Length), .. Enumerable.Range(0, (int)runOut).Select(metres => end + Bearing.Forward(lane.Headings[^1]) * metres)];
    }

    /// A point for each metre.
    static IEnumerable<Vector2> WayOut(TrailerSpot spot, Yard yard)
    {
        if (spot.WayOut is not { Length: > 1 } points) yield break;
        var curve = new Curve(points, 0);
        for (float s = 0; s < curve.Length; s++) yield return curve.At(s).Position.Plan() + yard.Shift;
    }

    int? HaltFor(VehicleController truck, Yard yard)
    {
        isSpot = false;
        if (goal is not { } place || !yard.Contains(place)) return null;
        if (yard.SpotAt(place) is { WayOut.Length: > 1 } spot)
        {
            isSpot = true;
            return Math.Min(Nearest(line, WayOut(spot, yard).Last()) + (int)(truck.Hitch is { IsAttached: true } ? pastLoaded : past), line.Length - (int)runOut);
        }
        int at = Nearest(line, place);
        return Vector2.Distance(line[at], place) < atLane ? at + (int)truck.Wheels[0].Axle.Z : null;
    }

    static int Nearest(Vector2[] line, Vector2 place)
    {
        int best = 0;
        for (int i = 1; i < line.Length; i++) if (Vector2.DistanceSquared(line[i], place) < Vector2.DistanceSquared(line[best], place)) best = i;
        return best;
    }
}
