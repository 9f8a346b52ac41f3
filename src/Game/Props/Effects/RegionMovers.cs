/*
 * Finds what should move in a region by the names of its models, and adds the components that move
 * it. Turbines, windmills and the fair wheel get theirs on their own object. Boats are props in
 * the scenery's grid, so each gets an object that bobs in its stead and hands its position on to
 * the prop.
 */
namespace Roadmirth.Game.Props;

/// What wind, motors and water move in a region.
static class RegionMovers
{
    const float wind = 62, wheel = 5, sails = 24; // degrees a second
    /// Turbines stand on ridges, and one steers by them.
    const float farthest = 3000;

    const string rowing = "rowing boat", sailing = "sailing boat";

    public static void AddTo(Thing region)
    {
        if (region.Get<Scenery>() is { } scenery) Float(region, scenery);
        int number = 0;
        foreach (var view in region.All<ModelView>())
            switch (view.Model.Name)
            {
                case "wind turbine":
                    view.Reach = farthest;
                    // Speeds go round 62, 67 and 72 degrees a second, so turbines next to each
                    // other in the list don't turn in step.
                    view.Thing.Add(new windTurbine { rotationSpeed = wind + number++ % 3 * 5, part = "Rotor" });
                    // Adds (.05 + 20) / 2, about 10 m, on each side of the model's bounds, for the
                    // rotor as it turns.
                    view.Thing.Add(new BoundExpander { safetyMargin = 20 });
                    view.Thing.Add(new MaterialPulse { slot = Slot.Tail, colorA = new(0x5A1A14), colorB = new(0xFF4030), glow = 1, pulseSpeed = .5f });
                    break;
                case "windmill":
                    view.Reach = farthest;
                    view.Thing.Add(new windTurbine { rotationSpeed = sails, part = "Sails" });
                    view.Thing.Add(new BoundExpander { safetyMargin = 10 });
                    break;
                case "fair wheel":
                    view.Reach = farthest;
                    view.Thing.Add(new windTurbine { rotationSpeed = wheel, part = "Wheel" });
                    view.Thing.Add(new LitAtNight { view = view });
                    break;
            }
    }

    /// They are part of the scenery, and follow an object that bobs.
    static void Float(Thing region, Scenery scenery)
    {
        var afloat = region.Add(new Thing("Afloat"));
        int number = 0;
        // One number runs through both kinds of boat. Rowing boats bob at 1.5 to 2.04 radians a
        // second, sailing boats at .8 to 1.34, and the steps repeat after seven boats.
        foreach (var boats in scenery.Grid.Take(static prop => prop.Name is rowing or sailing))
            foreach (var boat in boats)
                afloat.Add(new Thing(boats.Key.Name, new HoverObject { startPosition = boat.At, hoverHeight = boats.Key.Name == rowing ? .06f : .16f, hoverSpeed = (boats.Key.Name == rowing ? 1.5f : .8f) + number++ % 7 * .09f }, new Afloat { boat = boat }) { Position = boat.At });
    }

    sealed class Afloat : Component
    {
        public required GridProp boat { get; init; }
        /// <summary>
        /// Late, so that HoverObject has already moved this object in the same frame.
        /// </summary>
        protected override void OnLateUpdate() => boat.Show(Thing.Position);
    }
}

/// Its lamps burn with those of the streets.
sealed class LitAtNight : Component
{
    public required ModelView view { get => field; init; }
    protected override void OnUpdate() => view[Slot.Marker].Glow = Game.Stage.Air.Lamps;
}
