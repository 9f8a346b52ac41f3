namespace Roadmirth.Game.Jobs;

/// Turns by itself, so that it is read from every side.
public sealed class SlowTurn : Component
{
    protected override void OnUpdate() => Thing.Angles = new(0, Cycle.Wrap((float)Clock.Now * 50, 360), 0);
}
