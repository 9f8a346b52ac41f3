using Roadmirth.Game.Props;
using Roadmirth.World;

namespace Roadmirth.Game.Drive;

/// How somebody gets along on his feet: he stops at whatever stands there and slides along it, steps over kerbs and low walls and climbs no cliff. Who
/// stands in something, because it came to him, is led out of it.
sealed class Footing(Thing who)
{
    public const float Tall = 1.8f, Girth = .3f;
    const float pace = 2.6f, falls = 9;                              // m/s
    const float steps = .5f, near = .1f, steep = .7f;                // metres; the ground's normal, upwards
    const float farthest = 9, apart = .3f, level = 1.5f, turns = 30; // metres; degrees
    static readonly uint apartFromVehicles = Layers.Seen & ~ObjectInteractor.Rolling;

    readonly List<Hit> found = [];
    readonly Func<Collider, bool> stands = collider => (!collider.IsTrigger || collider.Tag == Tags.Breaks) && collider.Thing != who;
    /// Where he gets out of what he stands in, and where he gets to over a wall.
    Vector3? exit, beyond;

    static Physics Physics => GameHost.Current.Physics;

    /// From a place as far as his legs carry him; `wish` is at most 1 long.
    public Vector3 Go(Vector3 at, Vector3 wish, float seconds)
    {
        beyond = beyond is { } other && Vector2.Distance(other.Plan(), at.Plan()) > near ? other : BehindLowWall(at, wish);
        exit = beyond ?? (IsFree(at) ? null : exit ?? FreePlace(at));
        at = exit is { } free ? Approach.Steadily(at, free with { Y = at.Y }, pace * seconds) : at + Along(at, wish * (pace * seconds));
        // down to the ground, or up a kerb
        if (Floor(at, steps + near, 200, out var ground)) at.Y = Math.Max(ground.Point.Y, at.Y - falls * seconds);
        return at;
    }

    bool Floor(Vector3 at, float above, float deep, out Hit ground) => Physics.Ray(at + new Vector3(0, above, 0), -Vector3.UnitY, deep, out ground, Layers.Ground);

    /// What is left of a way beside the walls that it meets.
    Vector3 Along(Vector3 at, Vector3 way)
    {
        for (int i = 0; i < 2 && Meets(at, way) is { } wall; i++)
        {
            if (wall == Vector3.Zero) return wall;
            way -= wall * Vector3.Dot(way, wall);
        }
        return Meets(at, way) == null ? way : Vector3.Zero;
    }

    /// Which way a wall or a cliff faces that is in his way. None: he can go.
    Vector3? Meets(Vector3 at, Vector3 way)
    {
        if (way == Vector3.Zero) return null;
        for (float up = steps + Girth; up <= Tall - Girth; up += Girth)
            if (Physics.Sweep(Girth, at + new Vector3(0, up, 0), way, way.Length() + near, out var hit, Layers.Seen, stands, triggersToo: true)) return Turns.Unit(hit.Normal with { Y = 0 });
        return Floor(at + way, steps + near, steps + near, out var ground) && ground.Normal.Y < steep && Vector3.Dot(ground.Normal, way) < 0 ? Turns.Unit(ground.Normal with { Y = 0 }) : null;
    }

    /// He looks over it, doesn't see it at his feet, and wouldn't know what keeps him.
    Vector3? BehindLowWall(Vector3 at, Vector3 wish)
    {
        const float low = 1, over = 1.3f, pushes = .5f; // metres; share of his pace
        if (wish.Length() < pushes) return null;
        var way = Vector3.Normalize(wish);
        if (!Physics.Sweep(Girth, at + new Vector3(0, steps + Girth, 0), way, near * 2, out var wall, Layers.Ground) || wall.Body != null || Vector3.Dot(wall.Normal, way) > -steep) return null;
        for (float up = low + Girth; up <= Tall - Girth; up += Girth)
            if (Physics.Sweep(Girth, at + new Vector3(0, up, 0), way, over, out _, Layers.Seen, stands, triggersToo: true)) return null;
        return Floor(at + way * over, steps, 2 * steps, out var ground) && IsFree(ground.Point) ? ground.Point : null;
    }

    bool IsFree(Vector3 at)
    {
        for (float up = steps + Girth; up <= Tall - Girth; up += Girth)
        {
            Physics.Overlaps(at + new Vector3(0, up, 0), Girth, found, Layers.Seen, stands, triggersToo: true);
            if (!found.TrueForAll(static hit => hit.Collider is Triangles)) return false;
        }
        return true;
    }

    /// The nearest one where he has room, on ground that is about as high, and behind no wall or fence.
    public Vector3? FreePlace(Vector3 around)
    {
        for (float away = 0; away < farthest; away += apart)
            for (float turn = 0; turn < 360; turn += away == 0 ? 360 : turns)
            {
                var at = around + Vector3.Transform(new(0, 0, away), Turns.Of(0, turn));
                if (Floor(at, level, 2 * level, out var ground) && IsFree(ground.Point) && IsOnThisSide(around, ground.Point)) return ground.Point;
            }
        return null;
    }

    bool IsOnThisSide(Vector3 from, Vector3 to)
    {
        const float thin = .05f, chest = 1;
        return !Physics.Sweep(thin, from + new Vector3(0, chest, 0), to - from, Vector3.Distance(from, to), out _, apartFromVehicles, stands, triggersToo: true);
    }
}
