namespace Roadmirth.Simulation;

/// Regions with what moves in them by itself.
public static class LivingRegion
{
    extension(Region region)
    {
        /// The region as an object: scenery, ground, lanes for traffic with their lights, rails for trains.
        public Thing NewLivingThing()
        {
            var thing = region.NewThing();
            thing.Add(new RegionLanes(region.Lanes));
            foreach (var view in thing.All<ModelView>())
                if (view.Model.Name == "traffic light") view.Thing.Add(new SignalPole(view));
            thing.Add(Railway.Build(region.Layout));
            return thing;
        }
    }
}
