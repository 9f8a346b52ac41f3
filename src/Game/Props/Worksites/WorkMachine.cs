using Roadmirth.Game.Vehicle;
using Roadmirth.World;

namespace Roadmirth.Game.Props;

/// What all machines at work have in common. Far from the player they rest; while he hardly sees them they move in larger
/// steps; and when a vehicle or he himself comes close they hold still.
public abstract class WorkMachine : Component
{
    const float watchesEvery = .2f; // seconds
    /// Metres from the middle of a rig that is about to come.
    protected const float rigRoom = 12;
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

    /// Regions are there before rigs: whoever was left where a machine begins finds it elsewhere.
    public static void MakeRoom(GameHost game, Vector3 rig)
    {
        var all = new List<WorkMachine>();
        game.All(all);
        foreach (var machine in all) if (Vector3.Distance(machine.Middle, rig) < rigRoom) machine.BeginElsewhere(rig);
    }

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
