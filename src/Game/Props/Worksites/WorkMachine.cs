using Roadmirth.Game.Vehicle;
using Roadmirth.World;

namespace Roadmirth.Game.Props;

/// What all machines at work have in common. Far from the player they rest; while he hardly sees them they move in larger
/// steps; and when a vehicle or he himself comes close they hold still.
public abstract class WorkMachine : Component, IMakesRoom
{
    const float watchesEvery = .2f; // seconds
    static readonly uint vehicles = Layers.Player.Mask | Layers.Trailer.Mask | Layers.Traffic.Mask | Layers.Cargo.Mask;

    readonly List<Hit> hits = new(32);
    float safetyTimer;

    public Attention attention { get; init; } = new();
    [Reading] public bool near => attention.near;
    [Reading] public bool asleep { get; private set; }
    [Reading] public bool blocked { get; private set; }

    /// Where it counts from, and the model by which it is seen.
    protected virtual Vector3 Middle => Thing.WorldPosition;
    protected abstract ModelView? Body { get; }

    protected abstract void Tick(float dt);
    protected abstract bool Blocked();
    protected virtual void Sleep(bool on) { }

    Vector3 IMakesRoom.Middle => Middle;
    void IMakesRoom.MakeRoom(Vector3 rig) => BeginElsewhere(rig);
    protected virtual void BeginElsewhere(Vector3 rig) { }

    protected static bool IsRaining => VehicleManager.Instance?.ActiveVehicle?.vc is { IsRainedOn: true };

    protected override void OnUpdate()
    {
        float step = attention.Take(Game, Middle, Body);
        if (asleep != attention.asleep) Sleep(asleep = attention.asleep);
        if (step <= 0) return;
        if ((safetyTimer -= step) <= 0)
        {
            safetyTimer = watchesEvery;
            blocked = Blocked();
        }
        Tick(step);
    }

    protected bool IsAnyoneIn(Vector3 centre, float radius)
    {
        Game.Physics.Overlaps(centre, radius, hits, vehicles);
        return IsVehicle() || OnFoot is { } walker && Vector3.Distance(walker, centre) < radius;
    }

    protected bool IsAnyoneIn(Vector3 centre, Vector3 size, Quaternion turn)
    {
        Game.Physics.Overlaps(centre, size, turn, hits, vehicles);
        if (IsVehicle()) return true;
        if (OnFoot is not { } walker) return false;
        var away = Vector3.Abs(Vector3.Transform(walker - centre, Quaternion.Conjugate(turn))) * 2;
        return away.X < size.X && away.Y < size.Y && away.Z < size.Z;
    }

    /// Whatever the physics move by themselves. Scenery and other machines never count.
    bool IsVehicle()
    {
        foreach (var hit in hits) if (hit.Body is { IsKinematic: false }) return true;
        return false;
    }

    /// The player when he has left his truck.
    static Vector3? OnFoot => VehicleManager.Instance?.ActiveVehicle?.firstPersonController is { ActiveInScene: true } walker ? walker.WorldPosition : null;
}
