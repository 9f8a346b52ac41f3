using Roadmirth.World;

namespace Roadmirth.Game.Props;

/// What wind, motors and water move in a region.
static class RegionMovers
{
    const float wind = 62, wheel = 5; // degrees a second
    /// Turbines stand on ridges, and one steers by them.
    const float farthest = 3000;

    public static void AddTo(Thing region)
    {
        int number = 0;
        foreach (var view in region.All<ModelView>())
            switch (view.Model.Name)
            {
                case "wind turbine":
                    view.Reach = farthest;
                    view.Thing.Add(new windTurbine { rotationSpeed = wind + number++ % 3 * 5, part = "Rotor" });
                    view.Thing.Add(new BoundExpander { safetyMargin = 20 });
                    view.Thing.Add(new MaterialPulse { slot = Slot.Tail, colorA = new(0x5A1A14), colorB = new(0xFF4030), glow = 1, pulseSpeed = .5f });
                    break;
                case "fair wheel":
                    view.Reach = farthest;
                    view.Thing.Add(new windTurbine { rotationSpeed = wheel, part = "Wheel" });
                    view.Thing.Add(new LitAtNight { view = view });
                    break;
            }
    }

    /// Its lamps burn with those of the streets.
    sealed class LitAtNight : Component
    {
        public required ModelView view { get => field; init; }
        protected override void OnUpdate() => view[Slot.Marker].Glow = Game.Stage.Air.Lamps;
    }
}
