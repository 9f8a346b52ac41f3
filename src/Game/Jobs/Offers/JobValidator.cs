/*
 * Checks an offer in a fixed order and returns at the first failure, so the error names one cause
 * even where several apply.
 */
namespace Roadmirth.Game.Jobs;

public readonly record struct JobValidationResult(bool isValid, string error);

/// Says what is wrong with an offer, for whoever writes jobs.
public static class JobValidator
{
    public static JobValidationResult ValidateQuickJob(QuickJobOffer? job)
    {
        if (job == null) return Fail("Job is null");
        if (string.IsNullOrEmpty(job.originLocationID)) return Fail("Missing origin");
        if (string.IsNullOrEmpty(job.destinationLocationID)) return Fail("Missing destination");
        if (job.totalDistanceKm <= 0) return Fail("Invalid distance");
        if (job.cargoWeightTons <= 0) return Fail("Invalid cargo weight");
        // The place itself is needed below, since the route rules go by its type and not by its
        // id.
        if (LocationDatabase.Instance?.GetByID(job.destinationLocationID) is not { } destination) return Fail("Destination not found");
        // Without a rule table, or with no list for this cargo, the comparison with true fails and
        // the job is refused as if the place were forbidden.
        return CargoRouteRuleDatabase.Instance?.GetValidDestinations(job.cargoType)?.Contains(destination.locationType) == true
            ? Success() : Fail($"Cargo {job.cargoType} cannot go to {destination.locationType}");
    }

    public static JobValidationResult Fail(string msg) => new(false, msg);
    public static JobValidationResult Success() => new(true, "");
}
