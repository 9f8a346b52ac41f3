namespace Roadmirth.Simulation;

/// A key knows only all or nothing, and nobody holds a bend with that. So whoever drives on a road and lets go is led along his
/// lane, as a hand that rests on the wheel would do it. Turning off, overtaking and yards are his own business.
public sealed class LaneKeeping(RoadNetwork roads)
{
    const float beside = 6, opposite = 3.5f; // metres from his lane's middle, and more on the other side of the road: from there it's no longer his
    const float along = .3f, across = .9f; // radians: who points farther elsewhere wants to go there
    const float waits = 2; // seconds for each radian: he may only pause
    const float looksAhead = 8, perSpeed = .8f; // m, s
    const float firmer = .7f, letsGo = 1.5f; // of that, with his hands on the wheel, and seconds after
    const float crawls = 2, drives = 5; // m/s
    const float near = 2.5f, turned = .5f; // metres, radians: so far he keeps his lane, whichever others leave or cross it
    const float drifts = 15; // m/s: slower, his rear wheels cut a bend, and faster they drift out of it
    const float outwards = .4f, toMiddle = .25f, fits = 1; // of what a trailer cuts he drives outside, as far as there is room; metres
    internal const float ToVerge = .9f; // metres
    const float carried = 80, mostIn = .5f; // metres for each 1/m of a bend: so far a fast one would take him towards parked cars
    float rests, firm;

    /// Metres from the place by which he is led to his rear wheels, and from his hitch to a trailer's: they cut every bend.
    public (float Truck, float Trailer) Behind { get; set; }

    /// Metres by which he runs wide for each 1/m of a bend.
    public float Wide { private get; set; }

    /// Beside parked cars he doesn't run wide, but makes good what a bend carries him outwards.
    public bool IsNarrow { private get; set; }

    /// He steers along: then it answers at once, and firmly.
    public bool IsHeld { private get; set; }

    /// He drives on the other lane, and means to: his own still counts, also beside a yard.
    public bool IsOut { private get; set; }

    /// It has a claim on him.
    public bool IsLeading { get; private set; }

    /// Where he is on his lane, or on the one nearest to him.
    public LanePlace? Lane { get; private set; }
    /// Metres that he is to the left of it.
    public float Left { get; private set; }

    /// How the lane bends for somebody at a place on the plan, in 1/m; right bends are positive, and 0 is also said where it has no
    /// claim on him. While he steers himself only the lane's own bend counts, not where he is on it. `aside` is where he wants to drive, in
    /// metres to the left of its middle.
    public float Bend(Vector2 place, Vector2 forward, float height, float speed, bool steers, float seconds, float aside = 0)
    {
        (rests, IsLeading) = (steers ? 0 : rests + seconds, false);
        firm = IsHeld ? 1 : MathF.Max(0, firm - seconds / letsGo);
        Lane = Find(place, forward, height);
        Left = Lane is { } found ? LeftOf(found, place) : 0;
        float share = Math.Clamp((speed - crawls) / (drives - crawls), 0, 1);
        if (share <= 0 || Lane is not { } lane) return 0;
        float heading = roads[lane.Link].HeadingAt(lane.Along), skew = roads.Skew(lane, Bearing.Of(forward));
        share *= Math.Clamp((across - skew) / (across - along), 0, 1);
        if (!steers) share *= Math.Clamp(rests / (waits * skew + .01f), 0, 1);
        float ahead = (looksAhead + perSpeed * speed) * float.Lerp(1, firmer, firm);
        if (share <= 0 || !roads.Onward(lane, ahead, out var goal, out float there)) return 0;

        IsLeading = true;
        var middle = roads.PointAt(lane.Link, lane.Along);
        float bend = Bearing.Turn(heading, there) / ahead, outside = IsNarrow ? Math.Clamp(-carried * bend, 0, mostIn) : Math.Clamp(outwards * Cut(bend) + Wide * bend, IsOut ? 0 : -ToVerge, toMiddle); // to the right of him are others
        if (outside < 0) outside = MathF.Min(0, MathF.Max(outside, -ToVerge - aside)); // on the verge stand posts
        var (from, moves) = steers ? (middle, heading) : (place + Bearing.Right(there) * (aside + outside), Bearing.Of(forward) + Behind.Truck * (1 - speed * speed / (drifts * drifts)) * bend);
        var way = goal - from;
        return share * 2 * Vector2.Dot(way, Bearing.Right(moves)) / way.LengthSquared();
    }

    /// So many metres on, as far beside his lane as he is now, and how much higher than here. None where he is on none.
    public Vector3? Ahead(float metres)
    {
        if (Lane is not { } lane || !roads.Onward(lane, metres, out var place, out float heading)) return null;
        var there = lane;
        roads.GoOn(ref there, metres);
        place -= Bearing.Right(heading) * Left;
        return new(place.X, roads[there.Link].HeightAt(there.Along) - roads[lane.Link].HeightAt(lane.Along), place.Y);
    }

    /// Metres by which a trailer's wheels pass inside.
    float Cut(float bend) => Behind.Trailer * Behind.Trailer * bend / 2;

    /// He stays on his lane until he is nearer to another, and no side street has him before he has turned there himself.
    LanePlace? Find(Vector2 place, Vector2 forward, float height)
    {
        LanePlace? before = Lane is { } known && roads.Follow(place, ref known) && Fits(known, across) ? known : null;
        if (before is { } his && MathF.Abs(LeftOf(his, place)) < (IsOut ? near + opposite : near) && Fits(his, along)) return his;
        if (!roads.Nearest(place, forward, out var lane, height, beside + opposite) || LeftOf(lane, place) < -beside) return null;
        if (before is { } old && roads[lane.Link] is { Turn: not TurnWay.Straight } arc
            && (MathF.Abs(Bearing.Turn(arc.Headings[0], Bearing.Of(forward))) < turned || roads.Before(lane.Link) != From(old.Link))) return before;
        return lane with { Along = lane.Along + Vector2.Dot(place - roads.PointAt(lane.Link, lane.Along), Bearing.Forward(roads[lane.Link].HeadingAt(lane.Along))) };

        bool Fits(LanePlace lane, float radians) => LeftOf(lane, place) is > -beside and < beside + opposite && roads.Skew(lane, Bearing.Of(forward)) < radians;
    }

    /// Nobody is pushed into a turn that begins on another road.
    int From(int link) => roads[link].Kind == LinkKind.Turn ? roads.Before(link) : link;
    float LeftOf(LanePlace lane, Vector2 place) => Vector2.Dot(roads.PointAt(lane.Link, lane.Along) - place, Bearing.Right(roads[lane.Link].HeadingAt(lane.Along)));

    /// Metres a second at which the next bends ask for no more than a push to the side, in m/s², if he brakes for them in time; less
    /// where his trailer needs more than his lane. `brakes` is how hard, in m/s².
    public float Pace(float speed, float sideways, float brakes = 1)
    {
        const float piece = 8, reserve = .7f; // m, of that
        if (!IsLeading || Lane is not { } lane || !roads.Onward(lane, 0, out _, out float heading)) return float.MaxValue;
        float pace = float.MaxValue;
        for (float at = 0; at < speed * speed / (2 * brakes); at += piece)
        {
            if (!roads.Onward(lane, at + piece, out _, out float next)) return Math.Min(pace, Braking.Pace(LeadingHand.Strolls, brakes, at)); // he has to turn off
            float bend = Math.Max(MathF.Abs(Bearing.Turn(heading, next)), .001f) / piece;
            pace = Math.Min(pace, MathF.Sqrt(reserve * sideways * Math.Min(1, fits / Cut(bend)) / bend + 2 * brakes * at));
            heading = next;
        }
        return pace;
    }
}
