namespace Roadmirth.Game.Jobs;

/// Why a job can't be started.
public enum JobObstacle { None, JobRunning, NoTrailer, NoTruck }

/// Looks at a job before it is taken, so that nothing has to be taken back.
static class JobStart
{
    /// The one that the job names, or else the one that fits. Null when there is none that can be loaded.
    public static TrailerDataSO? TrailerOf(string trailerID, string cargoDetailID, float cargoWeightTons) =>
        (TrailerDatabase.Instance?.GetByID(trailerID) ?? TrailerResolver.ResolveTrailer(cargoDetailID, cargoWeightTons)) is { } trailer && CanLoad(trailer.trailerID) ? trailer : null;

    public static bool CanLoad(string id) => GameHost.Current.Assets.Has(id);

    public static JobObstacle Obstacle(string trailerID, string cargoDetailID, float cargoWeightTons, string? truckID) =>
        JobRuntimeHandler.Instance is { HasActiveJob: true } ? JobObstacle.JobRunning
        : truckID != null && !CanLoad(truckID) ? JobObstacle.NoTruck
        : TrailerOf(trailerID, cargoDetailID, cargoWeightTons) == null ? JobObstacle.NoTrailer : JobObstacle.None;
}
