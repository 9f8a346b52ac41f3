using Roadmirth.Game.Navigation;
using Roadmirth.Game.Vehicle;
using Roadmirth.Simulation;

namespace Roadmirth.Game.Garage;

/// Nobody gets below a price tag with his trailer. Whom the GPS leads there buys from the lane beside it; others only pass.
public sealed class BesideTag : Component
{
    readonly Visitors visitors = new(static part => part.Tag == VehicleFactory.Player);
    bool isOffered;

    public required PropertyInteractable mark { get => field.IfAlive!; init; }

    static bool HasTrailer => VehicleManager.Instance?.ActiveVehicle?.vc is { Hitch.IsAttached: true };

    protected override void OnEnter(Collider other)
    {
        if (visitors.CameFirst(other) && HasTrailer && MapGps.Instance?.LeadsTo(mark.Thing.WorldPosition) == true) Offer(true);
    }

    protected override void OnExit(Collider other) { if (visitors.LeftLast(other)) Offer(false); }

    protected override void OnDisabled()
    {
        Offer(false);
        visitors.Forget();
    }

    void Offer(bool isHere)
    {
        if (isHere == isOffered) return;
        isOffered = isHere;
        if (isHere) mark.Welcome();
        else PropertyInteractable.Leave();
    }
}
