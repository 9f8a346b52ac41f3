using Roadmirth.Game.Shell;
using Roadmirth.Simulation;
using Roadmirth.World;

namespace Roadmirth.Game.Props;

/// A sign, a post or a piece of fence that the player's truck or trailer knocks over. It stands again when its region is
/// next loaded.
public sealed class RoadSigns(Breakable prop, Scenery scenery) : Destructible
{
    bool collided;

    /// All of a region, for its object.
    public static void AddTo(Thing region, IReadOnlyList<Breakable> breakables)
    {
        if (region.Get<Scenery>() is not { } scenery) return;
        var all = new Thing("Breakable", new SignUnits(scenery));
        foreach (var one in breakables)
        {
            if (one.Trunk > 0) { all.Add(Topples.Tree(one, scenery)); continue; }
            Vector3 low = one.Prop.Levels[0].Min * one.Scale, high = one.Prop.Levels[0].Max * one.Scale;
            all.Add(new Thing(one.Prop.Name, new Box(high.X - low.X, high.Y - low.Y, high.Z - low.Z) { Centre = (low + high) / 2, IsTrigger = true },
                new RoadSigns(one, scenery) { debrisPoolKey = one.Bursts ? BrokenObjectPool.Sign : BrokenObjectPool.Roadside }) { Position = one.At, Angles = new(0, one.Heading, 0), Layer = Layers.Triggers, Tag = Tags.Breaks });
        }
        region.Add(all);
    }

    protected override void OnEnter(Collider other)
    {
        if (collided || debrisPoolKey == "" || other.Tag != VehicleFactory.Player && other.Tag != VehicleFactory.Trailer) return;
        collided = true;
        if (prop.Mass > 0) other.Body?.Thing.Get<VehicleController>()?.PushOver(prop.Mass);
        Collide();
    }

    /// As it stands there now.
    Breakable Shown => prop with { Prop = LimitSigns.In(prop.Prop, UnitFormatter.UseMph) };

    public override void Collide()
    {
        scenery.Grid.Remove(Shown.Prop, prop.At);
        foreach (var one in scenery.Thing.All<Bystander>(hiddenToo: false)) one.Miss(prop.At);
        base.Collide();
    }

    protected override void LookLike(DisableRigidbody debris)
    {
        const float thuds = 50; // kg
        debris.Show(Shown.Fragments, prop.Scale, isHeavy: prop.Mass > thuds);
    }
}
