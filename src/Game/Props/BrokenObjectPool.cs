namespace Roadmirth.Game.Props;

/// The debris of a drive. What has come to rest lies where it fell until it is needed again.
[Single(Second.Replaces)]
public sealed class BrokenObjectPool : Component
{
    public const string Roadside = "Roadside";
    const int enough = 100; // a truck along a fence breaks eight pieces a second

    /// By key, the one that has lain longest first.
    readonly Dictionary<string, Group<DisableRigidbody>> pools = [];

    public static BrokenObjectPool? Instance => GameHost.Single<BrokenObjectPool>();

    public Group<DisableRigidbody> objects { get; } = new();

    /// With enough debris for the wildest driver.
    public static Thing New()
    {
        var pool = new BrokenObjectPool();
        var all = new Thing("Debris", pool);
        for (int i = 0; i < enough; i++)
        {
            var piece = new DisableRigidbody { PoolKey = Roadside };
            pool.objects.Add(piece);
            all.Add(new Thing("Piece", piece) { Active = false });
        }
        return all;
    }

    protected override void OnCreated()
    {
        foreach (var one in objects) Keep(one);
    }

    void Keep(DisableRigidbody debris)
    {
        if (!pools.TryGetValue(debris.PoolKey, out var queue)) pools[debris.PoolKey] = queue = new();
        queue.Add(debris);
    }

    public DisableRigidbody? Get(string key, Vector3 position, Quaternion rotation)
    {
        if (!pools.TryGetValue(key, out var queue) || queue.FirstOrDefault() is not { } debris)
        {
            Game.Log.Error("Pool empty or missing for key: " + key);
            return null;
        }
        queue.Remove(debris);
        (debris.Thing.WorldPosition, debris.Thing.WorldRotation, debris.Thing.Active) = (position, rotation, true);
        return debris;
    }

    public void Return(DisableRigidbody debris)
    {
        debris.FreezePhysics();
        Keep(debris);
    }
}
