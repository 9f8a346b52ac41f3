namespace Roadmirth.World;

/// How somebody on foot gets out of the way, and back when it is free again. Girth: metres by which he is wider than people.
public sealed class Dodge(GameHost game, float girth = 0)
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
            Aside += isTouched ? way : Shorter(way, Runs * seconds);
            return;
        }
        IsFleeing = false;
        if (Aside == Vector3.Zero) return;
        var nearer = Aside - Shorter(Aside, returns * seconds);
        if (feared.WayOut(wanted + nearer, girth, out _) == null) Aside = nearer;
    }

    static Vector3 Shorter(Vector3 way, float most) => way.Length() is var length && length > most ? way * (most / length) : way;
}
