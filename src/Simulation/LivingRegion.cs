namespace Roadmirth.Simulation;

/// Regions with what moves in them by itself.
public static class LivingRegion
{
    static readonly string[] barriers = ["toll island", "checkpost", "gate post", "border post", "crossing barrier"];

    extension(Region region)
    {
        /// The region as an object: scenery, ground, lanes for traffic with their lights, rails for trains.
        public Thing NewLivingThing()
        {
            var thing = region.NewThing();
            thing.Add(new RegionLanes(region.Lanes));
            foreach (var view in thing.All<ModelView>())
            {
                if (view.Model.Name == "traffic light") view.Thing.Add(new SignalPole(view));
                if (!barriers.Contains(view.Model.Name)) continue;
                for (int i = 0; i < view.Model.Joints.Length; i++)
                    if (view.Model.Joints[i].Name.Contains("Arm", StringComparison.Ordinal)) view.Thing.Add(new BarrierArm(view, i));
            }
            thing.Add(Railway.Build(region.Layout, Barriers));
            return thing;

            Group<ModelView> Barriers(string crossing)
            {
                var all = new Group<ModelView>();
                foreach (var view in thing.All<ModelView>()) if (view.Thing.Name.StartsWith(crossing + "_", StringComparison.Ordinal)) all.Add(view);
                return all;
            }
        }
    }
}
