namespace Roadmirth.Game.Jobs;

/// Turns what is offered into the record of the active job, and back after a restart.
static class JobRecordBuilder
{
    public static JobRuntimeData Of(JobInstance job) => new()
    {
        jobID = job.jobID, jobTitle = string.IsNullOrWhiteSpace(job.jobTitle) ? job.cargoDisplayName : job.jobTitle, jobType = ActiveJobType.WorldJob,
        originLocationID = job.originLocationID, originLocationName = job.originLocationName,
        destinationLocationID = job.destinationLocationID, destinationLocationName = job.destinationLocationName,
        totalDistanceKm = job.totalDistanceKm, estimatedMinutes = JobRewardCalculator.EstimateWorldJobMinutes(job.totalDistanceKm), payout = job.payout, payoutCap = job.payoutCap,
        cargoDetailID = job.cargoDetailID, cargoType = job.cargoType, cargoWeightTons = job.cargoWeightTons, cargoDisplayName = job.cargoDisplayName,
        activeTrailerID = job.trailerID, activeTrailerInstanceID = job.trailerInstanceID, trailerSkinId = job.trailerSkinId,
        jobDifficulty = job.jobDifficulty, isSpecialJob = job.isSpecialJob, xpMultiplier = job.xpMultiplier, specialCooldownMinutes = job.specialCooldownMinutes,
    };

    public static JobRuntimeData Of(QuickJobOffer offer) => new()
    {
        jobID = offer.quickJobID, isScriptedQuickJob = offer.isScriptedQuickJob, jobTitle = offer.cargoDisplayName, jobType = ActiveJobType.QuickJob,
        originLocationID = offer.originLocationID, originLocationName = offer.originLocationName,
        destinationLocationID = offer.destinationLocationID, destinationLocationName = offer.destinationLocationName,
        totalDistanceKm = offer.totalDistanceKm, estimatedMinutes = JobRewardCalculator.ResolveQuickJobMinutes(offer.totalDistanceKm, offer.useManualXP ? offer.estimatedMinutes : 0),
        payout = offer.payout, payoutCap = offer.payoutCap,
        cargoDetailID = offer.cargoDetailID, cargoType = offer.cargoType, cargoWeightTons = offer.cargoWeightTons, cargoDisplayName = offer.cargoDisplayName,
        activeTruckID = offer.truckID, activeTruckInstanceID = offer.truckInstanceID,
        activeTrailerID = offer.trailerID, activeTrailerInstanceID = offer.trailerInstanceID, trailerSkinId = offer.trailerSkinId,
        jobDifficulty = offer.jobDifficulty, useManualXP = offer.useManualXP, xpReward = offer.xpReward,
        useStartWeather = offer.useStartWeather, startWeather = offer.startWeather, useStartTime = offer.useStartTime, startHour = offer.startHour,
    };

    public static JobInstance WorldJobOf(JobRuntimeData job) => new()
    {
        jobID = job.jobID, jobTitle = job.jobTitle, originLocationID = job.originLocationID, originLocationName = job.originLocationName,
        destinationLocationID = job.destinationLocationID, destinationLocationName = job.destinationLocationName,
        cargoType = job.cargoType, cargoDetailID = job.cargoDetailID, cargoWeightTons = job.cargoWeightTons, cargoDisplayName = job.cargoDisplayName,
        totalDistanceKm = job.totalDistanceKm, payout = job.payout, payoutCap = job.payoutCap,
        trailerID = job.activeTrailerID, trailerInstanceID = job.activeTrailerInstanceID, trailerSkinId = job.trailerSkinId,
        jobDifficulty = job.jobDifficulty, isSpecialJob = job.isSpecialJob, xpMultiplier = job.xpMultiplier, specialCooldownMinutes = job.specialCooldownMinutes,
    };

    public static QuickJobOffer OfferOf(JobRuntimeData job) => new()
    {
        quickJobID = job.jobID, isScriptedQuickJob = job.isScriptedQuickJob, jobTitle = job.jobTitle,
        originLocationID = job.originLocationID, originLocationName = job.originLocationName,
        destinationLocationID = job.destinationLocationID, destinationLocationName = job.destinationLocationName,
        totalDistanceKm = job.totalDistanceKm, estimatedMinutes = job.estimatedMinutes, payout = job.payout, payoutCap = job.payoutCap,
        truckID = job.activeTruckID, truckInstanceID = job.activeTruckInstanceID,
        trailerID = job.activeTrailerID, trailerInstanceID = job.activeTrailerInstanceID, trailerSkinId = job.trailerSkinId,
        cargoType = job.cargoType, cargoDetailID = job.cargoDetailID, cargoWeightTons = job.cargoWeightTons, cargoDisplayName = job.cargoDisplayName,
        useManualXP = job.useManualXP, xpReward = job.xpReward,
        useStartWeather = job.useStartWeather, startWeather = job.startWeather, useStartTime = job.useStartTime, startHour = job.startHour, jobDifficulty = job.jobDifficulty,
    };
}
