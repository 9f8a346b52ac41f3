using Roadmirth.World;

namespace Roadmirth.Simulation;

/// In a yard nobody sees lanes. Who only keeps his foot on the throttle is led along the yard's own, and out of its spots. He halts where
/// he wants to go: beside a pump or a door, or so far past a trailer or a bay that he only has to back up.
public sealed class YardKeeping(RoadNetwork roads)
{
    const float beside = 9, across = 1.7f, waits = .3f;  // metres, radians: from there on he wants to go elsewhere; seconds for each radian: he may only pause
    const float looksAhead = 3, aheadPerSpeed = .5f;     // m, s
    const float swings = .5f, brakes = 1;                // share of what the trailer cuts; m/s²
    const float past = 5, pastLoaded = 23;               // metres from where a spot's way out meets the lane: then he backs in
    const float atLane = 25, runOut = 12, over = 3;      // metres
    /// The yard's lane, and the ways out of its spots.
    Vector2[][] ways = [];
    Vector2[] line = [];
    Yard? yard;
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
        if (yard == null || steers || IsLeading && !Follows(front)) line = [];
        if (yard == null || steers) return 0;
        bool begins = !IsLeading && Begin(truck, front, heading, yard);
        if (!IsLeading) return 0;
        if (begins || goal != this.goal)
        {
            this.goal = goal;
            halt = HaltFor(truck, yard);
        }
        if (IsThere && !isSpot && truck.Input.Throttle == 0) halt = null; // he has been there, and drives on
        return Bearing.Turn(heading, Bearing.Of(line[Math.Min(line.Length - 1, near + (int)(looksAhead + aheadPerSpeed * truck.Speed))] - front));
    }

    public float Pace() => !IsLeading ? float.MaxValue : Left is { } left ? MathF.Min(LeadingHand.Strolls, Braking.Pace(0, brakes, left)) : LeadingHand.Strolls;

    bool Follows(Vector2 front)
    {
        while (near < line.Length - 1 && Vector2.DistanceSquared(line[near + 1], front) <= Vector2.DistanceSquared(line[near], front)) near++;
        return near < line.Length - 2 && Vector2.Distance(line[near], front) < beside;
    }

    /// Takes the way that is nearest and leads where he looks; a parked truck may stand square to it.
    bool Begin(VehicleController truck, Vector2 front, float heading, Yard yard)
    {
        if (yard != this.yard) (this.yard, ways) = (yard, Ways(yard));
        float least = beside;
        foreach (var way in ways)
        {
            int at = Math.Min(Nearest(way, front), way.Length - 2);
            float away = Vector2.Distance(way[at], front), skew = MathF.Abs(Bearing.Turn(heading, Bearing.Of(way[at + 1] - way[at])));
            if (away + skew < least && skew < across && rests >= waits * skew) (least, line) = (away + skew, way);
        }
        if (!IsLeading) return false;
        line = [.. WideTurn.Around([.. line.Select(static at => new Vector3(at.X, 0, at.Y))], truck, swings).Select(static at => at.Plan())];
        near = Nearest(line, front);
        return Follows(front);
    }

    Vector2[][] Ways(Yard yard)
    {
        var link = roads[yard.Lane];
        var (end, ahead) = (roads.PointAt(yard.Lane, link.Length), Bearing.Forward(link.Headings[^1]));
        Vector2[] lane = [.. roads.Line(yard.Lane, link.Length), .. Enumerable.Range(0, (int)runOut).Select(metres => end + ahead * metres)];
        return [lane, .. yard.Spots.Select(spot => WayOut(spot, yard)).Where(static way => way.Length > 0).Select(way => (Vector2[])[.. way, .. lane.Skip(Nearest(lane, way[^1]) + 1)])];
    }

    /// A point for each metre.
    static Vector2[] WayOut(TrailerSpot spot, Yard yard)
    {
        if (spot.WayOut is not { Length: > 1 } points) return [];
        var curve = new Curve(points, 0);
        return [.. Enumerable.Range(0, (int)curve.Length + 1).Select(metres => curve.At(metres).Position.Plan() + yard.Shift)];
    }

    int? HaltFor(VehicleController truck, Yard yard)
    {
        isSpot = false;
        if (goal is not { } place || !yard.Contains(place)) return null;
        if (yard.SpotAt(place) is { WayOut.Length: > 1 } spot)
        {
            isSpot = true;
            return Math.Min(Nearest(line, WayOut(spot, yard)[^1]) + (int)(truck.Hitch is { IsAttached: true } ? pastLoaded : past), line.Length - (int)runOut);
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
