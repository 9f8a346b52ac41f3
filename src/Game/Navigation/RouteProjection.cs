namespace Roadmirth.Game.Navigation;

/// Where a truck is beside its route: the nearest point of one of the pieces between two nodes.
public readonly record struct RouteProjection(int segmentIndex, Vector3 projectedPoint, float sqrDistanceToRoute, float segmentT)
{
    public float distanceToRoute => MathF.Sqrt(sqrDistanceToRoute);

    /// Looks at some of the pieces of a path of at least two places. Of equally near ones the first counts.
    public static RouteProjection Of(Vector3 position, ReadOnlySpan<Vector3> path, int first, int last)
    {
        var best = new RouteProjection(first, path[first], float.MaxValue, 0);
        for (int i = first; i <= last; i++)
        {
            var way = path[i + 1] - path[i];
            float t = way.LengthSquared() < .001f ? 0 : Math.Clamp(Vector3.Dot(position - path[i], way) / way.LengthSquared(), 0, 1);
            var point = path[i] + way * t;
            if (Vector3.DistanceSquared(position, point) is var away && away < best.sqrDistanceToRoute) best = new(i, point, away, t);
        }
        return best;
    }

    /// From the truck onto the route, along it, and from its end to the target.
    public float Remaining(Vector3 position, ReadOnlySpan<Vector3> path, Vector3 target)
    {
        float metres = Vector3.Distance(position, projectedPoint) + Vector3.Distance(projectedPoint, path[segmentIndex + 1]) + Vector3.Distance(path[^1], target);
        for (int i = segmentIndex + 1; i + 1 < path.Length; i++) metres += Vector3.Distance(path[i], path[i + 1]);
        return metres;
    }
}
