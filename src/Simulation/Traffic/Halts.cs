namespace Roadmirth.Simulation;

/// Something in a lane that says wait: a bar that is down, a light that isn't green.
public interface IHalt
{
    bool IsShut { get; }
    /// The middle of its lane in the world, and where those look who wait there.
    (Vector3 At, Vector3 Ahead) Lane { get; }
}

/// All of them in one game, for those who drive by themselves.
public sealed class Halts
{
    const float brakes = 3.5f, crawls = 4; // m/s² with a load, m/s
    const float before = 2.5f, aside = 3.5f; // metres
    const float alike = .3f; // cosine

    readonly List<Vector3> near = [];

    public List<IHalt> All { get; } = [];

    /// Who is nearer drives on, as one does at yellow.
    public static bool CanStop(float speed, float metres) => speed < crawls || speed * speed <= 2 * brakes * Math.Max(0, metres);

    /// Metres that a truck may still roll along its way, a point for each from its nose on: then it waits.
    public float Room(VehicleController truck, IReadOnlyList<Vector3> way)
    {
        float room = float.MaxValue;
        Find(truck.Body.Position, truck.Thing.Forward, way.Count + truck.Bounds.Max.Z, near);
        foreach (var halt in near)
        {
            var (at, least) = (0, float.MaxValue);
            for (int i = 0; i < way.Count; i++)
                if (Vector2.DistanceSquared(way[i].Plan(), halt.Plan()) is var away && away < least) (at, least) = (i, away);
            if (at > 0 && least < aside * aside && CanStop(truck.Speed, at)) room = Math.Min(room, Math.Max(0, at - before));
        }
        return room;
    }

    /// The one that keeps a truck, or whoever waits before it.
    public IHalt? Before(VehicleController truck)
    {
        const float queue = 40, bends = .35f; // metres; where a road bends before rails, they lie so much aside for each
        foreach (var halt in All)
        {
            var (at, way) = halt.Lane;
            if (halt.IsShut && Vector3.Dot(way, truck.Thing.Forward) > alike && truck.Thing.ToLocal(at) is { Z: > 0 and < queue } there && MathF.Abs(there.X) < aside + (halt is BarrierArm { GuardsRails: true } ? bends * there.Z : 0)) return halt;
        }
        return null;
    }

    /// Where somebody has to wait now who drives in this direction, or may have to, within some metres of a place.
    public void Find(Vector3 near, Vector3 ahead, float reach, List<Vector3> found, bool alsoOpen = false)
    {
        found.Clear();
        foreach (var halt in All)
            if ((halt.IsShut || alsoOpen) && halt.Lane is var (at, way) && Vector3.DistanceSquared(at, near) < reach * reach && Vector3.Dot(way, ahead) > alike) found.Add(at);
    }
}
