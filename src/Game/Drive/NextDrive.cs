using Roadmirth.Game.Garage;
using Roadmirth.Game.Jobs;
using Roadmirth.Game.Shell;
using Roadmirth.World;

namespace Roadmirth.Game.Drive;

/// While the player looks around in the menu, the region of his next drive is built already.
public sealed class NextDrive : Component
{
    protected override void OnStart()
    {
        if (GarageDatabase.Instance?.GetData().activeTruckId is { Length: > 0 } truck)
        {
            if (TruckLocationSave.TryGetTruckRegion(truck, out var region, out _)) DriveAssets.Prepare(Game, region, truck);
        }
        else PrepareFirstJob();
    }

    /// Who has no truck drives for others: with the first offer, or with the job that waits for him.
    async Routine PrepareFirstJob()
    {
        const float patience = 3; // seconds
        double end = Clock.RealNow + patience;
        while (Job() == null && Clock.RealNow < end) await NextFrame;
        if (Job() is var (origin, truck) && RegionRecord.All.FirstOrDefault(region => region.Yards.Any(site => site.Id == origin)) is { } its) DriveAssets.Prepare(Game, its.Id, truck);
    }

    static (string Origin, string Truck)? Job() =>
        JobRuntimeHandler.Instance is { HasActiveJob: true, ActiveJobData: { } job } ? (job.originLocationID, job.activeTruckID)
        : GameSessionManager.Instance?.QuickJobsManager?.GetJobs() is [var offer, ..] ? (offer.originLocationID, offer.truckID) : null;
}
