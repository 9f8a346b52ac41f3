namespace Roadmirth.Simulation;

/// A locomotive runs with its lamps lit, by day too: one sees it come.
sealed class TrainLamps(ModelView view) : Component
{
    const float byDay = .6f;

    protected override void OnUpdate() => view[Slot.Head].Glow = float.Lerp(byDay, 1, Math.Min(1, Math.Max(Game.Stage.Air.Lamps, Game.Stage.Air.Murk)));
}
