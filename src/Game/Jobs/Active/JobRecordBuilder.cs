namespace Roadmirth.Game.Jobs;

/// Turns what is offered into the record of the active job, and back after a restart.
static class JobRecordBuilder
{
    public static JobRuntimeData Of(JobInstance job)
    {
        var active = job.As(new JobRuntimeData
        {
            jobID = job.jobID, jobType = ActiveJobType.WorldJob, estimatedMinutes = JobRewardCalculator.EstimateWorldJobMinutes(job.totalDistanceKm),
            activeTrailerID = job.trailerID, activeTrailerInstanceID = job.trailerInstanceID,
        });
        if (string.IsNullOrWhiteSpace(active.jobTitle)) active.jobTitle = job.cargoDisplayName;
        return active;
    }

    public static JobRuntimeData Of(QuickJobOffer offer)
    {
        var active = offer.As(new JobRuntimeData
        {
            jobID = offer.quickJobID, jobType = ActiveJobType.QuickJob,
            estimatedMinutes = JobRewardCalculator.ResolveQuickJobMinutes(offer.totalDistanceKm, offer.useManualXP ? offer.estimatedMinutes : 0),
            activeTruckID = offer.truckID, activeTruckInstanceID = offer.truckInstanceID, activeTrailerID = offer.trailerID, activeTrailerInstanceID = offer.trailerInstanceID,
        });
        active.jobTitle = offer.cargoDisplayName;
        return active;
    }

    public static JobInstance WorldJobOf(JobRuntimeData job) =>
        job.As(new JobInstance { jobID = job.jobID, trailerID = job.activeTrailerID, trailerInstanceID = job.activeTrailerInstanceID });

    public static QuickJobOffer OfferOf(JobRuntimeData job) => job.As(new QuickJobOffer
    {
        quickJobID = job.jobID, estimatedMinutes = job.estimatedMinutes,
        truckID = job.activeTruckID, truckInstanceID = job.activeTruckInstanceID, trailerID = job.activeTrailerID, trailerInstanceID = job.activeTrailerInstanceID,
    });
}
