namespace Roadmirth.Game.Props;

/// People who aren't out: whoever is sent home waits here for his next walk.
public sealed class PedestrianPool : Component
{
    readonly Group<Thing> pool = new();
    Thing poolRoot = null!;
    int next;

    /// How each of them is made: with a `PedestrianController` and an animator.
    public IReadOnlyList<Func<Thing>> pedestrianTemplates { get; init; } = [];

    protected override void OnCreated() => Thing.Add(poolRoot = new("PedestrianPoolRoot"));

    public Thing? Get()
    {
        if (pool.FirstOrDefault() is { } known)
        {
            pool.Remove(known);
            known.Active = true;
            return known;
        }
        if (pedestrianTemplates.Count > 0) return poolRoot.Add(pedestrianTemplates[next++ % pedestrianTemplates.Count]()); // in turn: twins don't meet
        Game.Log.Error($"{Path}: no pedestrian template is assigned to the pool");
        return null;
    }

    public void Return(Thing go)
    {
        go.Active = false;
        if (go.Parent != poolRoot) poolRoot.Add(go);
        pool.Add(go);
    }
}
