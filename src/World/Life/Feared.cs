namespace Roadmirth.World;

/// A vehicle that people on foot get out of the way of. The corners of its box, seen from its object.
public sealed class Feared(Body body, Vector3 low, Vector3 high) : Component
{
    const float besides = .45f, ahead = 1.5f, seconds = 1.5f, sight = 40; // metres around it, and how far it may come meanwhile

    /// How far to the right its road has bent in so many metres. Nobody on a pavement fears who only drives round a bend: he would flee before it.
    public Func<float, float>? Bends { get; init; }
    /// It goes where another one pulls it.
    public bool IsTowed { get; init; }

    protected override void OnEnabled() => Game.Of<AllFeared>().Add(this);
    protected override void OnDisabled() => Game.Of<AllFeared>().Remove(this);

    /// The shortest way out of its path for somebody so wide; none for who is out of it. Touched: there is no time to walk.
    internal Vector3? WayOut(Vector3 from, float girth, out bool isTouched)
    {
        isTouched = false;
        if (Vector3.DistanceSquared(from, body.Position) > sight * sight) return null;
        var at = Vector3.Transform(from - body.Position, Quaternion.Conjugate(body.Rotation));
        float speed = Vector3.Dot(body.Velocity, Vector3.Transform(Vector3.UnitZ, body.Rotation)), comes = IsTowed ? Math.Min(0, speed) : speed;
        float near = besides + girth;
        if (at.Y < low.Y - 3 || at.Y > high.Y || at.Z < low.Z - ahead + Math.Min(0, comes * seconds) || at.Z > high.Z + ahead + Math.Max(0, comes * seconds)) return null;
        if (Out(0) is not { } way) return null;
        if (at.Z > high.Z && comes > 0)
        {
            if (Out(body.AngularVelocity.Y / comes * at.Z * at.Z / 2) == null || Out(Bends?.Invoke(at.Z) ?? 0) is not { } bent) return null;
            way = bent;
        }
        isTouched = at.Z > low.Z - near && at.Z < high.Z + near;
        return Vector3.Transform(new(way, 0, 0), body.Rotation) with { Y = 0 };

        // Where it goes lies so far to the right there.
        float? Out(float bend)
        {
            float left = low.X - near - at.X + bend, right = high.X + near - at.X + bend;
            return left >= 0 || right <= 0 ? null : -left < right ? left : right;
        }
    }
}

/// Those of one game.
sealed class AllFeared
{
    readonly Group<Feared> all = new();

    public void Add(Feared one) => all.Add(one);
    public void Remove(Feared one) => all.Remove(one);

    public Vector3? WayOut(Vector3 from, float girth, out bool isTouched)
    {
        isTouched = false;
        foreach (var one in all) if (one.WayOut(from, girth, out isTouched) is { } way) return way;
        return null;
    }
}
