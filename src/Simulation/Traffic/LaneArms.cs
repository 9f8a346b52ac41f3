namespace Roadmirth.Simulation;

/// The arms that stand over the lanes of a region's traffic.
sealed class LaneArms
{
    const float beside = 2.5f; // metres
    readonly Roster<BarrierArm, int> all = new();

    public LaneArms(Thing region, TrafficFlow traffic)
    {
        foreach (var arm in region.All<BarrierArm>())
        {
            var (at, ahead) = ((IHalt)arm).Lane;
            at -= region.WorldPosition;
            if (!traffic.Graph.Nearest(at.Plan(), ahead.Plan(), out var place, true, at.Y, beside) || traffic.Graph.Links[place.Link].Boom < 0) continue;
            traffic.Booms.Move(place.Link, place.Along);
            all[arm] = place.Link;
        }
    }

    /// Far from everybody's eyes arms don't move: there traffic has its own clock.
    public void Tell(Booms booms)
    {
        foreach (var (arm, link) in all)
            if (arm.IsWatched) booms.Tell(link, ((IHalt)arm).IsShut);
            else
            {
                booms.Forget(link);
                arm.LetsThrough = booms.IsOpen(link);
            }
    }
}
