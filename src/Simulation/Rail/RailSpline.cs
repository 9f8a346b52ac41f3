namespace Roadmirth.Simulation;

/// One curve of rails, on an object below its region's.
public sealed class RailSpline(string id, Curve curve) : Component
{
    const float spacing = 5;

    public string Id => id;
    public float Length { get; } = (float)curve.Length;
    /// Every five metres, as the region sees them. A train tells by them how far it has come.
    public Vector3[] SampledPoints { get; } = Sample(curve);

    /// In the world, from 0 at its start to 1 at its end. Throws when the rails have no length.
    public Vector3 PointAt(float share) => Thing.ToWorld(At(share * Length));

    public Vector3 DirectionAt(float share)
    {
        _ = At(share * Length);
        var ahead = curve.At(share * Length).Ahead;
        return Vector3.Transform(ahead, Thing.WorldRotation);
    }

    static Vector3[] Sample(Curve curve)
    {
        int steps = (int)Math.Round(curve.Length / spacing);
        return steps < 1 ? [] : [.. Enumerable.Range(0, steps + 1).Select(i => curve.At(curve.Length * i / steps).Position)];
    }

    /// Beyond its ends the rails run on straight.
    internal Vector3 At(float metres) => Length > 0 ? curve.At(metres).Position : throw new InvalidOperationException($"{id} needs two points at least");
}

/// Rails that a train may run on, from the first spline's start to the last one's end.
public sealed class TrainRoute(string name, params ReadOnlySpan<RailSpline> splines)
{
    public string Name => name;
    public Group<RailSpline> Splines { get; } = Fill(splines);
    public bool IsValid => !Splines.IsEmpty;

    static Group<RailSpline> Fill(ReadOnlySpan<RailSpline> splines)
    {
        var group = new Group<RailSpline>();
        foreach (var spline in splines) group.Add(spline);
        return group;
    }
}

/// The routes of the region that was loaded last.
[Single(Second.Replaces)]
public sealed class TrainRoutes : Component
{
    public static TrainRoutes? Instance => GameHost.Single<TrainRoutes>();
    public List<TrainRoute> Routes { get; init; } = [];
}
