using Roadmirth.Models;

namespace Roadmirth.Simulation;

/// A locomotive runs with its lamps lit, by day too: one sees it come. At night they light the rails.
sealed class TrainLamps(ModelView view) : Component
{
    const float dusk = .3f, byDay = .6f;
    readonly Beam beam = new() { Strength = .6f, Reach = 120, Angle = 15, HasShaft = false };

    /// The pair over its windscreen.
    public static void AddTo(Thing locomotive, ModelView view) =>
        locomotive.Add(new Thing("Lamps", new TrainLamps(view)) { Position = new(0, 3.56f, 5.9f), Angles = new(4, 0, 0) });

    protected override void OnCreated() => Thing.Add(beam);

    protected override void OnUpdate()
    {
        bool isDark = Math.Max(Game.Stage.Air.Lamps, Game.Stage.Air.Murk) > dusk;
        beam.Enabled = isDark;
        view[Slot.Head].Glow = isDark ? 1 : byDay;
    }
}
