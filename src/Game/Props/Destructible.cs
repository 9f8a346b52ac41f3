/*
 * Breaking takes debris from the pool at this object's place, lets a subclass dress it, then frees
 * and starts it; without debris the object just goes.
 */
namespace Roadmirth.Game.Props;

/// Something at the roadside that breaks: debris takes its place.
public class Destructible : Component
{
    public string debrisPoolKey { get; init; } = "";

    public virtual void Collide()
    {
        if (BrokenObjectPool.Instance?.Get(debrisPoolKey, Thing.WorldPosition, Thing.WorldRotation) is { } debris)
        {
            LookLike(debris);
            debris.ResetPhysics();
            debris.Activate();
        }
        Thing.Destroy();
    }

    protected virtual void LookLike(DisableRigidbody debris) { }
}
