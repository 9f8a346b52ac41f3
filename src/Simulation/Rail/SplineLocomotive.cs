namespace Roadmirth.Simulation;

public enum RailFollow { RunOn, StopAtEnd }

/// Draws its train along a chain of splines. Each vehicle stands on two bogies, which both stay on the rails.
public sealed class SplineLocomotive : Component
{
    readonly Group<RailVehicle> train;
    readonly TrainMotion motion;
    readonly float[] starts;
    readonly float length;

    internal SplineLocomotive(Group<RailSpline> splines, Group<RailVehicle> train, float position, float topSpeed)
    {
        (Splines, this.train) = (splines, train);
        SampledPoints = [.. splines.Select(spline => spline.SampledPoints)];
        starts = new float[SampledPoints.Length];
        int i = 0;
        foreach (var spline in splines) { starts[i++] = length; length += spline.Length; }
        foreach (var vehicle in train) vehicle.Engine = this;
        // It comes from out of sight and rolls already.
        motion = new(length, topSpeed) { Along = Math.Clamp(position, 0, 1) * length, Speed = topSpeed, IsEngineOn = true, Throttle = 1 };
        Find();
    }

    // ---- What the game says ----

    public RailFollow Follow { get; set { field = value; motion.StopsAtEnd = value == RailFollow.StopAtEnd; } }
    public bool EmergencyBrakes { get => motion.BrakesHard; set => motion.BrakesHard = value; }
    /// 0 to 1.
    public float Brake { get => motion.Brake; set => motion.Brake = value; }
    public bool IsEngineOn { get => motion.IsEngineOn; set => motion.IsEngineOn = value; }
    /// −1 to 1.
    public float Throttle { get => motion.Throttle; set => motion.Throttle = value; }

    // ---- What the game reads ----

    public Group<RailSpline> Splines { get; }
    public Vector3[][] SampledPoints { get; }
    public bool IsGoingForward { get; private set; } = true;
    public int SplineIndex { get; private set; }
    public int PointIndex { get; private set; }
    /// From the present point to the next, 0 to 1.
    public float SegmentProgress { get; private set; }
    /// m/s, negative backwards.
    public float Speed => motion.Speed;

    /// From its first bogie to a place of its route, negative behind it.
    public float? MetresTo(RailSpline rail, float along)
    {
        int i = 0;
        foreach (var spline in Splines)
        {
            if (spline == rail) return starts[i] + along - motion.Along;
            i++;
        }
        return null;
    }

    // ---- Steps ----

    internal void Place()
    {
        foreach (var vehicle in train) vehicle.Put(PoseOf(vehicle));
    }

    protected override void OnPhysics()
    {
        if (Splines.Count < starts.Length) return; // its rails are gone
        motion.Step(Clock.PhysicsDelta);
        if (motion.Speed != 0) IsGoingForward = motion.Speed > 0;
        Find();
        foreach (var vehicle in train) vehicle.Lead(PoseOf(vehicle), Clock.PhysicsDelta);
    }

    void Find()
    {
        SplineIndex = SplineAt(motion.Along);
        int segments = SampledPoints[SplineIndex].Length - 1;
        float end = SplineIndex + 1 < starts.Length ? starts[SplineIndex + 1] : length;
        float at = Math.Clamp((motion.Along - starts[SplineIndex]) / (end - starts[SplineIndex]), 0, 1) * segments;
        PointIndex = Math.Min((int)at, segments - 1);
        SegmentProgress = at - PointIndex;
    }

    int SplineAt(float along)
    {
        int index = starts.Length - 1;
        while (index > 0 && along < starts[index]) index--;
        return index;
    }

    (Vector3 Middle, Vector3 Forward) PoseOf(RailVehicle vehicle)
    {
        Vector3 first = PointAt(motion.Along - vehicle.Behind), second = PointAt(motion.Along - vehicle.Behind - vehicle.BogieSpan);
        return ((first + second) / 2, Vector3.Normalize(first - second));
    }

    Vector3 PointAt(float along)
    {
        int index = SplineAt(along), i = 0;
        foreach (var spline in Splines) if (i++ == index) return spline.Thing.ToWorld(spline.At(along - starts[index]));
        return default;
    }
}
