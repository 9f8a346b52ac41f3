namespace Roadmirth.World;

/// A vehicle that people on foot get out of the way of. The corners of its box, seen from its object.
public sealed class Feared(Body body, Vector3 low, Vector3 high) : Component
{
    const float besides = .45f, ahead = 1.5f, seconds = 1.5f, sight = 40; // metres around it, and how far it may come meanwhile

    protected override void OnEnabled() => Game.Of<AllFeared>().Add(this);
    protected override void OnDisabled() => Game.Of<AllFeared>().Remove(this);

    /// The shortest way out of its path for somebody so wide; none for who is out of it. Touched: there is no time to walk.
    internal Vector3? WayOut(Vector3 from, float girth, out bool isTouched)
    {
        isTouched = false;
        if (Vector3.DistanceSquared(from, body.Position) > sight * sight) return null;
        var at = Vector3.Transform(from - body.Position, Quaternion.Conjugate(body.Rotation));
        float comes = Vector3.Dot(body.Velocity, Vector3.Transform(Vector3.UnitZ, body.Rotation)) * seconds;
        float near = besides + girth, left = low.X - near - at.X, right = high.X + near - at.X;
        if (left >= 0 || right <= 0 || at.Y < low.Y - 3 || at.Y > high.Y) return null;
        if (at.Z < low.Z - ahead + Math.Min(0, comes) || at.Z > high.Z + ahead + Math.Max(0, comes)) return null;
        isTouched = at.Z > low.Z - near && at.Z < high.Z + near;
        return Vector3.Transform(new(-left < right ? left : right, 0, 0), body.Rotation) with { Y = 0 };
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
