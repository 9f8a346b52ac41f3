namespace Roadmirth.Simulation;

/// Stops traffic while it is enabled: the boom of a toll, the barrier of a level crossing, the closed end of a one-lane
/// stretch. It shuts the way that lies under it.
public sealed class RoadBlock : Component
{
    /// For everybody, not only for those who drive where the object looks.
    public bool BothWays { get; init; }

    protected override void OnEnabled() => Game.Of<RoadBlocks>().Change(this);
    protected override void OnDisabled() => Game.Of<RoadBlocks>().Change(this);
}

/// All of them in one game.
sealed class RoadBlocks
{
    const float reach = 14;

    /// Known since they were first enabled; some are open now.
    readonly Group<RoadBlock> all = new();
    bool isChanged;

    public void Change(RoadBlock block)
    {
        if (!all.Contains(block)) all.Add(block);
        isChanged = true;
    }

    /// Tells a region's traffic. Everything anew when it has just begun.
    public void Apply(TrafficFlow traffic, Vector3 origin, bool isNew)
    {
        if (!isChanged && !isNew) return;
        isChanged = false;
        Span<ulong> shut = stackalloc ulong[traffic.Graph.Areas.Length];
        foreach (var block in all)
        {
            var forward = block.BothWays ? default : block.Thing.Forward.Plan();
            var at = block.Thing.WorldPosition - origin;
            if (!traffic.Graph.Nearest(at.Plan(), forward, out var place, true, at.Y, reach)) continue;
            var link = traffic.Graph.Links[place.Link];
            if (link.Boom >= 0) { traffic.Booms.Tell(link.Id, block.IsRunning); continue; }
            if (link.Area < 0 && link.Next.Length == 1) link = traffic.Graph.Links[link.Next[0]];
            if (link.Area < 0) continue;
            var area = traffic.Graph.Areas[link.Area];
            if (area.Lights.TakesTurns) traffic.Signals.TurnOff(area);
            if (block.IsRunning) shut[area.Id] |= block.BothWays ? ulong.MaxValue : 1ul << link.Slot;
        }
        for (int i = 0; i < shut.Length; i++) traffic.Rights.Shut(i, shut[i]);
    }
}
