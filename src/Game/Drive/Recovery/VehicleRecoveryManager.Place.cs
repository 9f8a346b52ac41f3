using Roadmirth.Game.Jobs;
using Roadmirth.Game.Vehicle;
using Roadmirth.Simulation;

namespace Roadmirth.Game.Drive;

/// How a body was before it was held.
public readonly record struct RigidbodyRecoveryState(Body Rigidbody, bool WasKinematic);

/// Puts truck and trailers elsewhere, always together: one of them alone would tear the coupling.
public sealed partial class VehicleRecoveryManager
{
    List<RigidbodyRecoveryState>? worldTransitionRecoveryBodies;

    bool IsHeld => worldTransitionRecoveryBodies != null;

    // ---- Who belongs to it ----

    /// What hangs on the truck, from front to back.
    IEnumerable<Kingpin> Coupled()
    {
        for (var next = truck?.Hitch?.Trailer; next != null; next = next.Vehicle.Hitch?.Trailer) yield return next;
    }

    /// The job's trailer, where it stands alone and is to come along, takes the place on the truck's saddle.
    List<Kingpin> Trailers(bool includeTrailer)
    {
        var all = Coupled().ToList();
        if (!includeTrailer || all.Count > 0 || trailer?.Get<Kingpin>() is not { } alone) return all;
        for (var next = alone; next != null; next = next.Vehicle.Hitch?.Trailer) all.Add(next);
        return all;
    }

    /// Where he has left it nobody could couple it.
    bool FetchesTrailer => trailer is { } alone && (Lies(alone) || !GroundProbe.Finds(alone.WorldPosition, out _));

    /// Once it has been coupled, a job's trailer goes where the truck goes.
    bool TakesTrailer => trailer != null && JobRuntimeHandler.Instance is { HasActiveJob: true, ActiveJobData.isFreshJob: false };

    /// Whether this trailer crosses a border with the truck.
    public bool IsOfTheRig(Thing other) => Trailers(TakesTrailer).Any(pin => pin.Thing == other);

    // ---- Holding it ----

    public List<RigidbodyRecoveryState> FreezeRecoveryBodies(bool includeTrailer)
    {
        var held = new List<RigidbodyRecoveryState>();
        if (truck is not { } vehicle) return held;
        Hold(vehicle.Body);
        foreach (var pin in Trailers(includeTrailer)) Hold(pin.Vehicle.Body);
        return held;

        void Hold(Body body)
        {
            held.Add(new(body, body.IsKinematic));
            (body.Velocity, body.AngularVelocity, body.IsKinematic) = (default, default, true);
        }
    }

    public static void RestoreRecoveryBodies(List<RigidbodyRecoveryState> held)
    {
        foreach (var (body, wasKinematic) in held)
        {
            if (body.Gone) continue;
            body.IsKinematic = wasKinematic;
            if (wasKinematic) continue;
            (body.Velocity, body.AngularVelocity) = (default, default);
            body.Wake();
        }
    }

    /// While the world is moved under it.
    public void BeginWorldTransitionRecoveryLock()
    {
        ResetRecoveryConditionTimers();
        VoidGuard.Reset();
        lastOnRoad = null; // the world moves away from it
        EndWorldTransitionRecoveryLock();
        worldTransitionRecoveryBodies = FreezeRecoveryBodies(TakesTrailer);
    }

    public void EndWorldTransitionRecoveryLock()
    {
        if (worldTransitionRecoveryBodies is not { } held) return;
        worldTransitionRecoveryBodies = null;
        RestoreRecoveryBodies(held);
    }

    // ---- Setting it down ----

    public Routine ResetPositionToPose(Vector3 position, Quaternion rotation) => ResetPositionToPoseRoutine(position, rotation);
    public Routine ResetPositionToZero() => ResetPositionToZeroRoutine();

    public Routine ResetPositionToPoseRoutine(Vector3 position, Quaternion rotation) => SetDown(position, rotation, TakesTrailer);
    public Routine ResetPositionToZeroRoutine() => SetDown(Vector3.Zero, null, TakesTrailer);

    /// With the heading that is given, level with the ground: nothing sways when the picture returns. Without a heading it
    /// stands as before.
    async Routine SetDown(Vector3 position, Quaternion? heading, bool includeTrailer)
    {
        if (truck is not { } vehicle) { Game.Log.Error("[VehicleRecoveryManager] Cannot reset vehicle position. There is no truck."); return; }
        var held = FreezeRecoveryBodies(includeTrailer);
        try
        {
            (vehicle.Thing.WorldPosition, vehicle.Thing.WorldRotation) = heading is { } turn
                ? Standing.At(position, Turns.Looking(Vector3.Transform(Vector3.UnitZ, turn) with { Y = 0 }), vehicle) : (position, vehicle.Body.Rotation);
            var front = vehicle;
            foreach (var pin in Trailers(includeTrailer))
            {
                if (front.Hitch is { } saddle) AlignTrailerToTruckHitch(saddle, pin);
                front = pin.Vehicle;
            }
            Game.Physics.Sync();
            VehicleManager.Instance?.ActiveVehicle?.ve?.cameraFollow?.Cut();
            long step = Clock.PhysicsSteps;
            await Until(() => Clock.PhysicsSteps > step || Clock.Scale <= 0); // a pause must not keep the screen black
        }
        finally { RestoreRecoveryBodies(held); }
    }

    /// Straight behind, its kingpin in the saddle.
    internal static void AlignTrailerToTruckHitch(Hitch saddle, Kingpin pin) =>
        (pin.Thing.WorldPosition, pin.Thing.WorldRotation) = Standing.Behind(saddle, pin);
}
