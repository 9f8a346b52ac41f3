using Roadmirth.Game.Jobs;
using Roadmirth.Simulation;

namespace Roadmirth.Game.Vehicle;

/// In a tight turn the truck's tyres come close to its trailer: they pass through instead of jamming. Load that comes later
/// belongs to the trailer, too.
public sealed class TrailerTyreCollisionFilter : Component
{
    public required Hitch hitch { get; init; }
    public bool IgnoreTyreCollisions { get; set { field = value; Refresh(); } } = true;

    Kingpin? trailer { get => field.IfAlive; set; }
    readonly Group<Collider> tyres = new(), trailerColliders = new();
    readonly Group<TrailerCargoLoader> heard = new();

    protected override void OnEnabled()
    {
        hitch.Attached.Listen(this, Take);
        hitch.Detached.Listen(this, _ => Release());
        if (hitch.Trailer is { } coupled) Take(coupled);
    }

    void Take(Kingpin coupled)
    {
        Release();
        trailer = coupled;
        if (coupled.Thing.Get<TrailerCargoLoader>() is { } cargo && !heard.Contains(cargo))
        {
            heard.Add(cargo);
            cargo.CargoLoaded.Listen(this, Refresh);
        }
        Refresh();
    }

    void Refresh()
    {
        Ignore(false);
        tyres.Clear();
        trailerColliders.Clear();
        if (!IgnoreTyreCollisions || trailer is not { } coupled) return;
        foreach (var hub in Thing.All<WheelHub>()) Collect(hub.Thing, tyres);
        Collect(coupled.Thing, trailerColliders);
        Ignore(true);
    }

    static void Collect(Thing from, Group<Collider> into)
    {
        foreach (var collider in from.All<Collider>(hiddenToo: false)) if (!collider.IsTrigger && collider.Enabled) into.Add(collider);
    }

    void Ignore(bool ignore)
    {
        foreach (var tyre in tyres)
            foreach (var other in trailerColliders) Game.Physics.Ignore(tyre, other, ignore);
    }

    void Release()
    {
        trailer = null;
        Refresh();
    }

    protected override void OnDisabled() => Release();
}
