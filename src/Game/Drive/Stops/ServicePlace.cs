using Roadmirth.Game.Shell;
using Roadmirth.Game.Vehicle;
using Roadmirth.Simulation;

namespace Roadmirth.Game.Drive;

/// A place at the roadside that serves whoever halts there in his truck: pump, bed, wash. Who still rolls reads what there is.
public abstract class ServicePlace : Component
{
    const float stands = .5f, leaves = 1.2f; // m/s

    readonly Visitors visitors = new(static part => part.Tag == VehicleFactory.Player);

    /// Names the place for who rolls in; an `Offer` in `GameUiManager.Popups`.
    protected abstract string OfferKey { get; }
    /// It serves him now.
    protected bool IsOpen { get; private set; }
    /// He is on its ground, and reads how to be served.
    protected bool IsOffered { get; private set; }

    protected static VehicleHandler? Truck => VehicleManager.Instance?.ActiveVehicle;
    /// What is begun there goes on, however he stands.
    protected virtual bool IsBusy => false;
    protected virtual bool IsWanted => true;

    /// False: not yet. It is asked again.
    protected abstract bool Open();
    protected abstract void Close();
    protected virtual void Describe(Offer offer) { }

    protected override void OnEnter(Collider other) => visitors.CameFirst(other);
    protected override void OnExit(Collider other) => visitors.LeftLast(other);

    /// Its region goes, or its scene.
    protected override void OnDisabled()
    {
        visitors.Forget();
        Serve(false);
        Invite(false);
    }

    protected override void OnUpdate()
    {
        bool isHere = visitors.IsAnyone && IsWanted && Truck is { IsOnFoot: false };
        if (IsOpen || isHere) Serve(IsBusy || isHere && Truck!.GetVehicleSpeed() < (IsOpen ? leaves : stands));
        Invite(isHere && !IsOpen);
    }

    void Serve(bool serves)
    {
        if (serves == IsOpen) return;
        if (serves) IsOpen = Open();
        else
        {
            IsOpen = false;
            Close();
        }
    }

    void Invite(bool invites)
    {
        if (invites == IsOffered || GameUiManager.Instance is not { } ui) return;
        IsOffered = invites;
        if (!invites) { ui.ClosePopup(OfferKey); return; }
        if (ui.GetPopup(OfferKey) is Offer offer) Describe(offer);
        ui.ShowPopup(OfferKey);
    }
}
