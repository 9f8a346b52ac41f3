using Roadmirth.World;

namespace Roadmirth.Game.Props;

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
