using Roadmirth.Game.Drive;
using Roadmirth.Simulation;

namespace Roadmirth.Game.Vehicle;

/// The scene's handle on the trailer of the active job.
public sealed class TrailerHandler : Component
{
    public required VehicleHandler vehicleHandler { get; init; }
    public required SaveManager saveManager { get; init; }
    public required VehicleDamageManager damageManager { get; init; }
    public required VehicleRecoveryManager recoveryManager { get; init; }

    public Trailer? trailer { get => field.IfAlive; private set; }
    public VehicleController? vc { get => field.IfAlive; private set; }
    public Signal OnTrailerAttached { get; } = new();
    public Signal OnTrailerDeattached { get; } = new();

    public void Initialize(Thing spawned)
    {
        (trailer, vc) = (spawned.Get<Trailer>(), spawned.Get<VehicleController>());
        SetTrailerReferences();
    }

    public void SetTrailerReferences()
    {
        if (trailer is not { } taken) return;
        taken.SetTrailereHandlerReference(this);
        recoveryManager.SetTrailer(taken.Thing);
        saveManager.trailerState = taken.Thing.Get<TrailerState>();
        damageManager.InitializeTrailer(vc);
    }

    // told by the trailer alone
    public void SetOnTrailerAttach() => OnTrailerAttached.Send();
    public void SetOnTrailerDeattach() => OnTrailerDeattached.Send();

    public void OnTrailerDespawn()
    {
        if (trailer?.Thing.Get<Kingpin>() is { IsAttached: true }) vehicleHandler.DeattachTrailer();
        trailer?.SetTrailereHandlerReference(null);
        trailer = null;
        recoveryManager.SetTrailer(null);
        saveManager.trailerState = null;
    }

    public void ResetTrailerState() => trailer?.Thing.Get<TrailerState>()?.ResetTrailerState();
    public Thing? GetTrailerHitchPoint() => trailer?.trailerHitchPoint;
}
