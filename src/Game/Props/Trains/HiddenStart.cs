using Roadmirth.Simulation;
using Roadmirth.World;

namespace Roadmirth.Game.Props;

/// Nobody sees a train appear: where the player would, it begins farther back along its route. Nor does one vanish before his
/// eyes: it waits at the end of its route until he looks elsewhere.
static class HiddenStart
{
    const float step = 25, farthest = 300, train = 130, near = 30; // metres

    /// Metres that its last wagon is behind a place where it has just passed.
    public const float Past = train + 10;

    /// The share of the route, not beyond the wished one nor before the earliest.
    public static float Of(GameHost game, int routeIndex, float wished, float earliest)
    {
        if (game.Stage.Eye is not { } eye || TrainRoutes.Instance is not { } routes || routeIndex < 0 || routeIndex >= routes.Routes.Count) return wished;
        var splines = routes.Routes[routeIndex].Splines;
        float length = splines.Sum(static spline => spline.Length), from = wished * length, last = MathF.Max(from - farthest, earliest * length);
        for (float at = from; at > last; at -= step)
            if (!IsSeen(game, eye, splines, at)) return at / length;
        return last / length;
    }

    public static bool IsEndSeen(GameHost game, Group<RailSpline> splines) => game.Stage.Eye is { } eye && IsSeen(game, eye, splines, splines.Sum(static spline => spline.Length));

    static bool IsSeen(GameHost game, Camera eye, Group<RailSpline> splines, float front)
    {
        foreach (float behind in (ReadOnlySpan<float>)[0, train / 2, train])
        {
            Vector3 place = At(splines, MathF.Max(0, front - behind)) + Vector3.UnitY * 3, from = eye.Thing.WorldPosition, way = place - from;
            float far = way.Length();
            if (far < near || IsInPicture(eye, place) && !game.Physics.Ray(from, way, far - 5, out _, Layers.Default.Mask)) return true;
        }
        return false;
    }

    /// Or so near its rim that it soon may be. Who let everything ahead of him count had others wait a quarter of a minute longer at shut bars.
    static bool IsInPicture(Camera eye, Vector3 place)
    {
        const float rim = .15f; // of its width
        float wide = eye.Game.Stage.Window.Width;
        return eye.ToWindow(place) is { Z: > 0, X: var x } && x > -rim * wide && x < (1 + rim) * wide;
    }

    internal static Vector3 At(Group<RailSpline> splines, float along)
    {
        foreach (var spline in splines)
        {
            if (along <= spline.Length) return spline.PointAt(along / spline.Length);
            along -= spline.Length;
        }
        return splines.Last().PointAt(1);
    }
}
