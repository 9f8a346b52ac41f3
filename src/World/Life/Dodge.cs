namespace Roadmirth.World;

/// How somebody on foot gets out of the way, and back when it is free again. Girth: metres by which he is wider than people.
/// Person: he goes round others meanwhile.
public sealed class Dodge(GameHost game, float girth = 0, Thing? person = null)
{
    /// Metres a second.
    public const float Runs = 4.5f;
    const float returns = 1.2f;
    readonly AllFeared feared = game.Of<AllFeared>();

    /// Metres from where he wants to be, in the world.
    public Vector3 Aside { get; private set; }
    /// He has to; everything else waits.
    public bool IsFleeing { get; private set; }

    public void Update(Vector3 wanted, float seconds)
    {
        if (feared.WayOut(wanted + Aside, girth, out bool isTouched) is { } way)
        {
            IsFleeing = true;
            Aside += isTouched ? way : Approach.Steadily(default, way, Runs * seconds);
            if (!isTouched) Aside += FromOthers(wanted + Aside); // else there is no time for it
            return;
        }
        IsFleeing = false;
        if (Aside == Vector3.Zero) return;
        var nearer = Approach.Steadily(Aside, default, returns * seconds);
        nearer += FromOthers(wanted + nearer);
        if (feared.WayOut(wanted + nearer, girth, out _) == null) Aside = nearer;
    }

    /// So far he has to keep from a place to leave others theirs.
    Vector3 FromOthers(Vector3 place)
    {
        const float shoulders = .4f; // metres between two
        var way = Vector3.Zero;
        if (person == null) return way;
        foreach (var other in game.Stage.Bodies)
            if (!other.IsInside && other.Thing != person && (place + way - other.Thing.WorldPosition) with { Y = 0 } is var between && between.Length() is > 0 and < shoulders and var far)
                way += between * (shoulders / far - 1);
        return way;
    }
}
