namespace Roadmirth.Game.Environment;

/// Looks after all pools of light, a bounded number at a time.
public sealed class FakeLightDecalManager : Component
{
    float timer = float.MaxValue;
    int nextIndex;

    public float updateInterval { get; init; } = .2f;
    public int maxUpdatesPerTick { get; init; } = 128;

    protected override void OnUpdate()
    {
        if ((timer += Clock.Delta) < updateInterval) return;
        timer = 0;
        if (Game.Stage.Eye is not { } eye) return;
        var all = FakeLightDecal.ActiveDecals;
        int count = all.Count, at = 0, first = nextIndex < count ? nextIndex : 0, many = Math.Min(maxUpdatesPerTick, count);
        foreach (var decal in all) if (Cycle.Wrap(at++ - first, count) < many) decal.UpdateState(eye.Thing.WorldPosition);
        nextIndex = count > 0 ? (first + many) % count : 0;
    }
}
