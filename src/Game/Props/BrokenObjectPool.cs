namespace Roadmirth.Game.Props;

/// The debris of a drive. What has come to rest lies where it fell until nobody sees it, or it is needed again.
[Single(Second.Replaces)]
public sealed class BrokenObjectPool : Component
{
    /// Signs and heaps burst; posts and fences fall as they are.
    public const string Sign = "Sign", Roadside = "Roadside";
    const int signs = 40, posts = 100; // a truck along a fence breaks eight pieces a second

    /// By key, the one that has lain longest first.
    readonly Dictionary<string, Group<DisableRigidbody>> pools = [];

    public static BrokenObjectPool? Instance => GameHost.Single<BrokenObjectPool>();

    public Group<DisableRigidbody> objects { get; } = new();

    /// With enough debris for the wildest driver.
    public static Thing New()
    {
        var pool = new BrokenObjectPool();
        var all = new Thing("Debris", pool);
        for (int i = 0; i < posts; i++) Put(new() { PoolKey = Roadside });
        for (int i = 0; i < signs; i++) Put(new(pieces: 5) { PoolKey = Sign });
        return all;

        void Put(DisableRigidbody debris)
        {
            pool.objects.Add(debris);
            all.Add(new Thing("Debris", debris) { Active = false });
        }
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
