namespace Roadmirth.Game.Companions;

/// A place in the cab: one where a pet rides, or one that it only walks to, to lie there for a while.
public sealed class CompanionCatSpot : Component
{
    const float step = .02f, flat = .02f, onto = .015f; // metres

    public bool lieOnly { get; init; }
    /// Where a pet that rides here may go.
    public Group<CompanionCatSpot> trips { get; } = new();
    /// From where it rides to here, and another way for when something stands in the first.
    public Group<Thing> path { get; } = new();
    public Group<Thing> altPath { get; } = new();
    /// Nobody walks through these while they are shown.
    public Group<ModelView> keepClearOf { get; } = new();

    /// Fills in the way, seen from an object. False: something stands in it.
    public bool WayFrom(Thing from, List<Vector3> way, float halfWidth, float height)
    {
        Fill(from, way, path);
        if (IsClear(from, way, halfWidth, height)) return true;
        if (altPath.IsEmpty) return false;
        Fill(from, way, altPath);
        return true;
    }

    void Fill(Thing from, List<Vector3> way, Group<Thing> by)
    {
        way.Clear();
        way.Add(Vector3.Zero);
        foreach (var point in by) way.Add(from.ToLocal(point.WorldPosition));
        way.Add(from.ToLocal(Thing.WorldPosition));
    }

    bool IsClear(Thing from, List<Vector3> way, float halfWidth, float height)
    {
        foreach (var view in keepClearOf)
        {
            if (!view.IsRunning) continue;
            var (low, high) = Box(view, from);
            if (high.Y - low.Y < flat) continue; // one walks over it
            (low.X, low.Z, high.X, high.Z) = (low.X - halfWidth, low.Z - halfWidth, high.X + halfWidth, high.Z + halfWidth);
            for (int i = 1; i < way.Count; i++)
                for (int k = 0, steps = Math.Max(1, (int)MathF.Ceiling(Vector3.Distance(way[i - 1], way[i]) / step)); k <= steps; k++)
                {
                    var at = Vector3.Lerp(way[i - 1], way[i], k / (float)steps);
                    if (at.X > low.X && at.X < high.X && at.Z > low.Z && at.Z < high.Z && high.Y > at.Y + onto && low.Y < at.Y + height) return false;
                }
        }
        return true;
    }

    static (Vector3 Low, Vector3 High) Box(ModelView view, Thing from)
    {
        var (min, max) = (view.Model.Min, view.Model.Max);
        Vector3 low = new(float.MaxValue), high = new(float.MinValue);
        for (int i = 0; i < 8; i++)
        {
            var corner = from.ToLocal(view.Thing.ToWorld(new((i & 1) == 0 ? min.X : max.X, (i & 2) == 0 ? min.Y : max.Y, (i & 4) == 0 ? min.Z : max.Z)));
            (low, high) = (Vector3.Min(low, corner), Vector3.Max(high, corner));
        }
        return (low, high);
    }
}
