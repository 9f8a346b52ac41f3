using Roadmirth.World;

namespace Roadmirth.Game.Props;

/// Whoever looks at a region without a drive sees its machines, too, also after he changed its file.
public sealed class WorksiteWatch : Component
{
    const float every = .5f; // seconds
    float sinceLook = every;

    Thing? served { get => field.IfAlive; set; }

    protected override void OnUpdate()
    {
        if ((sinceLook += Clock.RealDelta) < every) return;
        sinceLook = 0;
        var all = new List<Scenery>();
        Game.All(all);
        foreach (var scenery in all)
        {
            if (RegionRecord.Get(scenery.Thing.Name) is not { } record || scenery.Thing == served) continue;
            served = scenery.Thing;
            if (Game.Find<WorkMachine>() == null) Worksites.AddTo(served, record);
        }
    }
}
