namespace Roadmirth.Simulation;

/// A route as the map draws it, from the truck on.
sealed class RouteLine
{
    readonly List<Vector2> points = [], dense = [];
    /// Metres that are left to drive at each point.
    readonly List<float> left = [];
    /// The second point is the one where he comes back to his road.
    bool isLedBack;

    public IReadOnlyList<Vector2> Points => points;

    public void Clear()
    {
        points.Clear();
        left.Clear();
        isLedBack = false;
    }

    public void Draw(IEnumerable<Vector2> way, float metres)
    {
        dense.Clear();
        dense.AddRange(way);
        int before = 0;
        foreach (int i in Thinning.Of(dense, .8f))
        {
            for (; before < i; before++) metres -= Vector2.Distance(dense[before], dense[before + 1]);
            points.Add(dense[i]);
            left.Add(metres);
        }
    }

    /// The truck is here now.
    public void Begin(Vector2 truck)
    {
        if (points.Count > 0) points[0] = truck;
    }

    /// The same, with so many metres left: what lies behind it is no way any more. Back: where the arrow points that leads it to its road.
    public void Follow(Vector2 truck, float metres, Vector2? back)
    {
        int passed = isLedBack ? 1 : 0;
        while (passed + 2 < points.Count && left[passed + 1] >= metres) passed++;
        points.RemoveRange(1, passed);
        left.RemoveRange(1, passed);
        points[0] = truck;
        isLedBack = back != null;
        if (back is not { } there) return;
        points.Insert(1, there);
        left.Insert(1, metres);
    }
}
