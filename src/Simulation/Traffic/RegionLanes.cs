namespace Roadmirth.Simulation;

/// The lanes of a region, on the region's object: wherever that is moved, its traffic goes along. Traffic starts in the one
/// that came last.
[Single(Second.Replaces)]
public sealed class RegionLanes(LaneGraph lanes) : Component
{
    public static RegionLanes? Instance => GameHost.Single<RegionLanes>();

    public LaneGraph Lanes => lanes;

    protected override void OnCreated()
    {
        foreach (var remark in lanes.Remarks) Game.Log.Warn($"{Thing.Name}: {remark}");
    }
}
