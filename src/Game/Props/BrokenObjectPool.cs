using Roadmirth.World;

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

/// A piece of debris. It stops a truck once, then it is only in nobody's way.
public sealed class DisableRigidbody : Component
{
    static readonly uint rig = Layers.Player.Mask | Layers.Trailer.Mask;

    readonly Body body = new() { Mass = 25 };
    readonly Box boxCollider = new(1, 1, 1);
    ModelView? view { get => field.IfAlive; set; }
    Routine returnRoutine;

    public required string PoolKey { get; init; }
    /// Seconds until it lies still for good.
    public float lifetime { get; init; } = 12;

    protected override void OnCreated()
    {
        Thing.Add(body);
        Thing.Add(boxCollider);
    }

    public void Show(Prop prop, float scale)
    {
        var model = Model.Of(prop);
        (Thing.Scale, boxCollider.Size, boxCollider.Centre) = (new(scale), model.Max - model.Min, (model.Min + model.Max) / 2);
        if (view == null) Thing.Add(view = new ModelView(model));
        else view.Model = model;
    }

    public void ResetPhysics()
    {
        (body.IsKinematic, body.Collides) = (false, true);
        (body.Velocity, body.AngularVelocity) = (default, default);
        boxCollider.Ignores = Layers.Traffic.Mask;
    }

    public void Activate()
    {
        returnRoutine.Stop();
        returnRoutine = Lie();
    }

    async Routine Lie()
    {
        await Seconds(lifetime);
        BrokenObjectPool.Instance?.Return(this);
    }

    public void FreezePhysics() => (body.IsKinematic, body.Collides) = (true, false);

    protected override void OnCollision(Collision hit)
    {
        if (hit.Tag == Simulation.VehicleFactory.Player || hit.Tag == Simulation.VehicleFactory.Trailer) boxCollider.Ignores |= rig;
    }
}
