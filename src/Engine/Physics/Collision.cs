using System.Runtime.InteropServices;

namespace Roadmirth.Engine;

/// Two that touch, as one of them sees it. Good for the duration of the call: it is used again.
public sealed class Collision
{
    readonly List<(Vector3 Point, Vector3 Normal)> points = [];
    (Collider? Collider, Tag Tag) own, other;
    Vector3 velocity;

    public Collider Own => own.Collider!;
    public Collider Other => other.Collider!;
    /// The other's tag; on triangles that of the surface.
    public Tag Tag => other.Tag;
    /// The other's, seen from here, before they met.
    public Vector3 Velocity => velocity;
    /// Newton seconds over the whole step, of everything between these two.
    public float Impulse { get; private set; }
    /// Normals point towards the one who is told.
    public ReadOnlySpan<(Vector3 Point, Vector3 Normal)> Points => CollectionsMarshal.AsSpan(points);

    // ---- For the reports ----

    internal Living First { get; private set; } = null!;
    internal Living Second { get; private set; } = null!;
    internal bool IsNew { get; set; }
    internal long Step { get; private set; }
    float strongest;

    internal void Begin(Living first, Living second) => (First, Second, IsNew, Step) = (first, second, true, -1);

    /// Whoever it was about may go: a whole region hangs on one collider.
    internal void End() => (First, Second, own, other) = (null!, null!, default, default);

    /// All that was found in earlier steps is over.
    internal void Open(long step)
    {
        if (Step == step) return;
        (Step, Impulse, strongest) = (step, 0, -1);
        points.Clear();
    }

    internal void Add(float impulse) => Impulse += impulse;

    /// The pair of colliders that presses hardest stands for both bodies.
    internal void Name((Collider? Collider, Tag Tag) first, (Collider? Collider, Tag Tag) second, float impulse, Vector3 velocity)
    {
        if (impulse <= strongest) return;
        (strongest, own, other, this.velocity) = (impulse, first, second, velocity);
    }

    internal void Touch(Vector3 point, Vector3 normal) => points.Add((point, normal));

    /// Now as the other one sees it.
    internal void Turn()
    {
        (own, other, velocity) = (other, own, -velocity);
        foreach (ref var one in CollectionsMarshal.AsSpan(points)) one.Normal = -one.Normal;
    }
}
