using Roadmirth.World;

namespace Roadmirth.Simulation;

/// Where somebody with a load halts past his bay. `Front` is between his front wheels, on the plan and its height; the overhang is from there to his nose.
public readonly record struct HaltLine(Vector3 Front, float Heading, float Overhang)
{
    public Vector3 Nose => Front + Overhang * new Vector3(MathF.Sin(Heading), 0, MathF.Cos(Heading));
}

/// Finds the first place past his bay from which a load can be backed into it: in thought and as soon as he comes into the yard, one metre of its lane in each
/// step. So he sees where to halt before he is there, and drives no farther than he has to.
sealed class HaltPast(RoadNetwork roads, BackKeeping backing)
{
    const int sure = 4, nearest = 20, farthest = 65; // metres: a little before it he can, too; from beside the bay on
    Vector2? known;
    Yard? yard;
    RigPose[] poses = [];
    int next, to, fits;

    public HaltLine? Place { get; private set; }
    /// Metres that are left to there.
    public float? Left { get; private set; }

    /// `bay` is where his load is wanted. `shift` leads from the world into the plan.
    public void Look(VehicleController truck, Vector3 shift, Vector2? bay, Yard? inside)
    {
        if (bay is not { } goal || truck.Hitch?.Trailer is not { } pin) { (known, Place, Left) = (null, null, null); return; }
        Left = Place is { } line ? Ahead((truck.Thing.ToWorld(new(0, 0, truck.Wheels[0].Axle.Z)) + shift).Plan(), Bearing.Of(truck.Thing.Forward.Plan()), line) : null;
        if (known != goal)
        {
            if (inside?.Contains(goal) != true) return;
            (known, Place, yard) = (goal, null, inside);
            Begin(truck, pin, goal, inside);
        }
        if (next >= to) return;
        fits = backing.Fits(truck, pin, goal, shift, poses[next]) ? fits + 1 : 0;
        if (fits <= sure) { next++; return; }
        var front = roads.PointAt(yard!.Lane, next);
        (Place, next) = (new(new(front.X, roads[yard.Lane].HeightAt(next), front.Y), poses[next].Heading, truck.Bounds.Max.Z - truck.Wheels[0].Axle.Z), to);
    }

    static float? Ahead(Vector2 front, float heading, in HaltLine line)
    {
        const float aside = 8, across = .8f; // metres, radians
        var way = line.Front.Plan() - front;
        bool isOnWay = MathF.Abs(Vector2.Dot(way, Bearing.Right(line.Heading))) < aside && MathF.Abs(Bearing.Turn(heading, line.Heading)) < across;
        return isOnWay ? Vector2.Dot(way, Bearing.Forward(line.Heading)) : null;
    }

    void Begin(VehicleController truck, Kingpin pin, Vector2 bay, Yard inside)
    {
        Vector2[] line = [.. roads.Line(inside.Lane, roads[inside.Lane].Length)];
        int beside = Enumerable.Range(0, line.Length).MinBy(i => Vector2.DistanceSquared(line[i], bay));
        (poses, next, to, fits) = (RigPose.Along(line, truck, pin), beside + nearest, Math.Min(line.Length, beside + farthest), 0);
    }
}
