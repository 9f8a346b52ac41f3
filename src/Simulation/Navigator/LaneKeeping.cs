namespace Roadmirth.Simulation;

/// A key knows only all or nothing, and nobody holds a bend with that. So whoever drives on a road and lets go is led along his
/// lane, as a hand that rests on the wheel would do it. Turning off, overtaking and yards are his own business.
public sealed class LaneKeeping(RoadNetwork roads)
{
    const float beside = 6; // metres from his lane's middle: from there it's no longer his road
    const float along = .3f, across = .9f; // radians: who points farther elsewhere wants to go there
    const float waits = 2; // seconds for each radian: he may only pause
    const float looksAhead = 8, perSpeed = .8f; // m, s
    const float crawls = 4, drives = 8; // m/s
    const float inside = .8f, overtakes = 2; // metres to the left: who keeps so far there means it
    float rests;
    /// Where he is led.
    LanePlace? led;

    /// How the lane bends for somebody at a place on the plan, in 1/m; right bends are positive, and 0 is also said where it has no
    /// claim on him. While he steers himself only the lane's own bend counts, not where he is on it.
    public float Bend(Vector2 place, Vector2 forward, float height, float speed, bool steers, float seconds)
    {
        (rests, led) = (steers ? 0 : rests + seconds, null);
        float share = Math.Clamp((speed - crawls) / (drives - crawls), 0, 1);
        if (share <= 0 || !roads.Nearest(place, forward, out var lane, height, beside)) return 0;
        var middle = roads.PointAt(lane.Link, lane.Along);
        float heading = roads[lane.Link].HeadingAt(lane.Along), skew = MathF.Abs(Bearing.Turn(heading, Bearing.Of(forward)));
        share *= Math.Clamp((across - skew) / (across - along), 0, 1);
        if (!steers) share *= Math.Clamp(rests / (waits * skew + .01f), 0, 1);
        if (share <= 0) return 0;

        lane = lane with { Along = lane.Along + Vector2.Dot(place - middle, Bearing.Forward(heading)) };
        if (!roads.Onward(lane, looksAhead + perSpeed * speed, out var goal, out float there)) return 0;
        led = lane;
        float left = Vector2.Dot(middle - place, Bearing.Right(heading)), keeps = left * Math.Clamp((left - inside) / (overtakes - inside), 0, 1);
        var (from, ahead) = steers ? (middle, heading) : (place + Bearing.Right(there) * keeps, Bearing.Of(forward));
        var way = goal - from;
        return share * 2 * Vector2.Dot(way, Bearing.Right(ahead)) / way.LengthSquared();
    }

    /// Metres a second at which the next bends ask for no more than a push to the side, in m/s², if he brakes for them in time.
    public float Pace(float speed, float sideways)
    {
        const float piece = 8, brakes = 1, reserve = .7f, corner = 4.5f; // m, m/s², of that, m/s
        if (led is not { } lane || !roads.Onward(lane, 0, out _, out float heading)) return float.MaxValue;
        float pace = float.MaxValue;
        for (float at = 0; at < speed * speed / (2 * brakes); at += piece)
        {
            if (!roads.Onward(lane, at + piece, out _, out float next)) return Math.Min(pace, MathF.Sqrt(corner * corner + 2 * brakes * at)); // he has to turn off
            pace = Math.Min(pace, MathF.Sqrt(reserve * sideways * piece / Math.Max(MathF.Abs(Bearing.Turn(heading, next)), .001f) + 2 * brakes * at));
            heading = next;
        }
        return pace;
    }
}
