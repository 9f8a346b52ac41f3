using Roadmirth.Game.Companions;
using Roadmirth.Game.Drive;
using Roadmirth.Game.Jobs;
using Roadmirth.Game.Vehicle;
using Roadmirth.Simulation;

namespace Roadmirth.Game.Navigation;

/// The place that the player has chosen on the map: the navigator leads there until he has come, takes a job, or clears it. Then
/// it leads on with his job.
[Single(Second.Replaces)]
public sealed class MapGps : Component
{
    public static MapGps? Instance => GameHost.Single<MapGps>();

    const float there = 20, below = 7; // metres: the length of a stand; where he reads a price tag's offer
    const float passes = 5, stands = .5f; // m/s: who is faster hasn't come yet, and is led back

    /// Hangs on the world's root, and so moves with it.
    public Thing? Target { get => field.IfAlive; private set; }
    Words? title;
    /// Who stands in a queue near it hasn't met it yet: that ends the way there.
    bool isToPet;
    /// He halts at a pump, a bed or a workshop, and would be led on before he has been served.
    bool isToStop, isToBed, hasHalted;
    static GamePlayManager? Play => GamePlayManager.Instance;

    /// Who has a job is led to pumps, beds and workshops, and nowhere else.
    public static bool MayLead(MapMarker place) => Play is { IsJobActive: var isBusy } && (!isBusy || place.IsStop);
    /// Of the place where he is led now.
    public Words? Title => IsSet ? title : null;
    public bool IsSet => Target != null && Play?.DebugGpsDestination == Target;

    /// False: he is led where he was led before.
    public bool Lead(MapMarker place)
    {
        if (!MayLead(place)) return false;
        // at a stop that he can't buy yet he wants to fill up or sleep: its price tag lies past the pumps
        if (IsFree) NextGoal.PlaceId = PlaceForSale.At(place.MapId) is { } offer && (offer.IsInReach || !place.IsStop) ? offer.PlaceId : "";
        return IsFree && NextGoal.Find() is var (name, at) ? Lead(at, name, name) : LeadTo(place);
    }

    bool LeadTo(MapMarker place) => WorldFrame.root is { } root && Lead(root.ToLocal(place.Thing.WorldPosition), place.Thing.Name, place.Title, WorldPet.IsPaw(place), place.IsStop, MapPlaces.Beds.Contains(place.Thing));

    public static bool LeadsToBed => LeadsToOne(MapPlaces.Beds);
    public static bool LeadsToPump => LeadsToOne(MapPlaces.Pumps);
    static bool LeadsToOne(IEnumerable<Thing> places) => Instance is { IsSet: true } gps && places.Any(place => gps.LeadsTo(place.WorldPosition));

    /// Who yawns is led to the bed that costs him the least way, and then on to his goal.
    public void LeadToBed() => LeadToStop(RoadNavigator.Instance?.OnTheWay(MapPlaces.Beds));
    public void LeadToPump() => LeadToStop(FuelManager.NextPump);

    void LeadToStop(Thing? stop)
    {
        if (stop?.Get<MapMarker>() is not { } place) return;
        if (IsFree) NextGoal.PlaceId = ""; // he has no eye for a price tag there now
        LeadTo(place);
    }

    bool Lead(Vector3 at, string name, Words? title, bool isToPet = false, bool isToStop = false, bool isToBed = false)
    {
        if (Play is not { } play || WorldFrame.root is not { } root) return false;
        var target = Target ??= root.Add(new Thing("World Map GPS Target"));
        target.Position = at;
        target.Name = $"GPS: {name}";
        (this.title, this.isToPet, this.isToStop, this.isToBed, hasHalted) = (title, isToPet, isToStop, isToBed, false);
        bool leads = play.TrySetDebugGpsDestination(target, allowActiveJobOverride: true, out string message);
        Game.Log.Info(leads ? $"[MapGps] {message}" : $"[MapGps] GPS not set: {message}");
        return leads;
    }

    /// Nobody needs to go there any more.
    public void Forget(Vector3 place) { if (LeadsTo(place)) Clear(); }

    public bool LeadsTo(Vector3 place) => Target is { } target && Vector3.Distance(target.WorldPosition, place) < there;

    public void Clear()
    {
        if (!IsSet) return;
        if (IsFree) NextGoal.PlaceId = "";
        Play!.ClearDebugGpsDestination();
    }

    static bool IsFree => JobRuntimeHandler.Instance is { HasActiveJob: false };

    /// After a pause of days, too.
    void LeadToNextGoal()
    {
        if (IsSet || NextGoal.PlaceId == "" || !IsFree || RoadNavigator.Instance?.FindPlayer(out _, out _) != true) return;
        if (NextGoal.Find() is var (name, at)) Lead(at, name, name);
        else NextGoal.PlaceId = "";
    }

    protected override void OnUpdate()
    {
        LeadToNextGoal();
        if (IsSet && !isToPet && RoadNavigator.Instance is { } navigator && navigator.FindPlayer(out var here, out _)
            && HasCome(Vector2.Distance(here, navigator.ToPlan(Target!.WorldPosition)), VehicleManager.Instance?.ActiveVehicle?.vc)) Clear();
    }

    bool HasCome(float metres, VehicleController? truck)
    {
        float speed = truck?.Speed ?? 0;
        if (!isToStop) return speed <= passes && metres < (IsFree && NextGoal.PlaceId != "" ? below : there);
        hasHalted |= metres < there && speed < stands;
        bool wantsMore = isToBed ? PlayerStatusManager.Instance is { IsSoonTired: true } : truck is { Input.Throttle: > 0 }; // his foot is still down from the way there
        return hasHalted && (metres > there || !wantsMore);
    }
}
