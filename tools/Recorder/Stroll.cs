using Roadmirth.Game.Drive;
using Roadmirth.Game.Props;

namespace Roadmirth.Recorder;

/// Somebody goes along the footpath beside him, to and fro, and looks at those whom he comes to.
sealed class Stroll
{
    const float sees = 5.5f, farthest = 8, chest = 1.25f, aside = .9f, turns = 1.6f; // metres; shares a second

    readonly Walker walker;
    readonly Thing region;
    readonly Vector3[] path;
    readonly Group<Thing> people;
    Vector3 gaze;
    int next, way = 1;

    public Stroll(Walker walker, Thing region)
    {
        (this.walker, this.region) = (walker, region);
        var at = region.ToLocal(walker.Thing.WorldPosition);
        var route = region.All<PedestrianRoute>().MinBy(route => route.waypoints.Min(point => Vector3.Distance(point, at)))!;
        var along = Vector3.Normalize(route.waypoints[^1] - route.waypoints[0]);
        var line = route.waypoints;
        path = [.. line.Select((point, i) => point + Vector3.Normalize(Vector3.Cross(Vector3.UnitY, line[Math.Min(i + 1, line.Length - 1)] - line[Math.Max(i - 1, 0)])) * (route.street * aside))];
        var ahead = region.ToLocal(walker.Thing.WorldPosition + walker.Eyes.Thing.Forward) - at;
        if (Vector3.Dot(ahead, along) < 0) way = -1;
        next = Array.IndexOf(path, path.Where(point => Vector3.Dot(point - at, along * way) > 1).DefaultIfEmpty(path[way < 0 ? 0 : ^1]).MinBy(point => Vector3.Distance(point, at)));
        people = [.. region.All<NPCBehaviorController>().Select(static one => one.Thing)];
        gaze = walker.Eyes.Thing.WorldPosition + walker.Eyes.Thing.Forward * sees;
    }

    public void Go(float speed, float seconds)
    {
        var (at, to) = (walker.Thing.WorldPosition, region.ToWorld(path[next]));
        var left = (to - at) with { Y = 0 };
        if (left.Length() < .3f)
        {
            if (next + way < 0 || next + way >= path.Length) way = -way;
            next += way;
            return;
        }
        var step = Vector3.Normalize(left);
        walker.Thing.WorldPosition = at + step * (speed * seconds);
        var focus = at + step * sees;
        var someone = people.Where(one => one.ActiveInScene && Vector3.Dot(one.WorldPosition - at, step) > 2.2f).MinBy(one => Vector3.Distance(one.WorldPosition, focus));
        var wanted = someone != null && Vector3.Distance(someone.WorldPosition, focus) < farthest ? someone.WorldPosition + Vector3.UnitY * chest : focus + step * sees + Vector3.UnitY * chest;
        gaze = Vector3.Lerp(gaze, wanted, 1 - MathF.Exp(-turns * seconds));
        walker.LookAt(gaze);
    }
}
