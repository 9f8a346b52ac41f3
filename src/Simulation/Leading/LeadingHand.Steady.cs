namespace Roadmirth.Simulation;

/// For who really steers, and only wants a calm truck.
public sealed partial class LeadingHand
{
    SteadyHand steady => field ??= new(roads, keeping, side);

    /// Forwards his way is all his own: it only brakes where he has forgotten to.
    float Steady(Moment now, float wish, Func<int, bool>? route)
    {
        var truck = now.Truck;
        CanBackIn = MayBackUp(truck, roads.YardAt(now.Place.Plan())) && backing.CanLeadIn(truck, -now.Origin, Goal);
        backing.Forget(truck);
        own.LeaveTail(truck);
        wish = steady.Lead(truck, now.Place, wish, now.Seconds);
        if (keeping.Lane is not { } lane) return wish;
        if (!now.Insists)
        {
            truck.RollGuard.Pace = SignKeeping.Late(roads, lane, truck);
            truck.RollGuard.Allow(waiting.Pace(truck, lane, now.Origin, isLate: true), WaitFor.Halt);
        }
        Announce(truck, lane, IsForLoad(roads.YardAt(now.Place.Plan())) ? nowhere : route);
        return wish;
    }
}
