using Roadmirth.Game.Jobs;
using Roadmirth.Game.Vehicle;

namespace Roadmirth.Game.Drive;

/// What a border asks of the drive: who stays behind, who waits beyond it, and what is saved.
public sealed partial class GameSceneInitializer
{
    /// Region, side, truck and trailer reach the disk together.
    public void SavePlace()
    {
        using var together = SaveSystem.Batch();
        runtimeSpawner.worldLoader.SaveRegion();
        runtimeSpawner.playerloader.CurrentVehicle?.Get<VehicleState>()?.SaveState();
        trailerLoader.CurrentTrailer?.Get<TrailerState>()?.SaveState();
        SaveSystem.SaveToDisk();
    }

    /// Trailers that don't hang on the truck lose their ground with the region. They are saved, and there again when it is.
    public async Routine LeaveTrailers()
    {
        freeTrailers?.LeaveRegion();
        if (trailerLoader.CurrentTrailer is not { } trailer || recovery?.IsOfTheRig(trailer) != false) return;
        trailer.Get<TrailerState>()?.SaveState();
        runtimeSpawner.trailerHandler.OnTrailerDespawn();
        await trailerLoader.UnloadCurrentTrailerAsync(resetState: false);
        if (JobRuntimeHandler.Instance?.ActiveJobData is { } job && (PlaceOf(job) ?? EndsOf(job)?.Origin.GetTrailerSpawnPoint(job.jobDifficulty)) is { } place) GamePlayManager.Instance?.SetTrailer(place);
    }

    static VehicleRecoveryManager? recovery => VehicleRecoveryManager.Instance;

    /// Those that belong to the region where the truck is now.
    public async Routine BringTrailers(string region)
    {
        await EnterWithJob(region);
        if (freeTrailers is { } waiting && runtimeSpawner.playerloader.CurrentVehicle is { } truck) await waiting.Bring(region, truck.WorldPosition);
    }
}
