using System.Diagnostics;
using Roadmirth.Game.Jobs;
using Roadmirth.Game.Shell;

namespace Roadmirth.Tests;

/// A game with a player and everything that jobs need, but no road.
public abstract class JobsTest : GameTest
{
    protected JobsTest() => Fill();

    void Fill()
    {
        FoundationObjects.AddTo(Game);
        Game.Add(JobTablesObject.New());
        foreach (string id in (ReadOnlySpan<string>)["juniper", "heron", "tern", "flatbed", "log-carrier", "tanker", "reefer", "dump", "lowbed", "car-carrier", "drop-deck", "box"])
            Game.Assets.Register(id, () => new Thing(id));
        Game.Add(new Thing("Jobs", new JobRuntimeHandler(), new JobSpawnPointDatabase(), new JobsManager()));
        Game.Add(new GameSessionManager());
        Game.Frame(.02);
    }

    protected PlayerData Player => PlayerDataManager.Instance!.PlayerData;
    protected JobRuntimeHandler Jobs => JobRuntimeHandler.Instance!;
    protected QuickJobsManager Offers => GameSessionManager.Instance!.QuickJobsManager!;
    protected int Money => Player.profile.currentMoney;

    protected void Level(int level)
    {
        Player.profile.currentLevel = level;
        foreach (var job in ScriptedQuickJobDatabase.Instance!.scriptedJobs.quickJobs) Offers.CooldownManager.AddCooldown(ScriptedQuickJob.GetCompletedCooldownKey(job.jobID), 100_000);
    }

    protected static QuickJobOffer Offer(string cargo = "planks", float tons = 12) => new()
    {
        quickJobID = "offer", cargoDetailID = cargo, cargoType = CargoDetailDatabase.Instance!.GetByID(cargo)!.cargoType, cargoDisplayName = "Planks", cargoWeightTons = tons,
        originLocationID = "Area_Northfield_Sawmill", destinationLocationID = "Area_Northfield_Market", totalDistanceKm = 32, payout = 2000, payoutCap = 15000, useManualXP = true, xpReward = 100,
    };

    /// Other tests share the machine and keep the compiler busy: only the best of many tries says what the work costs.
    protected static void TakesAtMost(double milliseconds, Action work)
    {
        double fastest = double.MaxValue;
        for (long began = Stopwatch.GetTimestamp(); fastest > milliseconds && Stopwatch.GetElapsedTime(began).TotalSeconds < 20;)
        {
            long start = Stopwatch.GetTimestamp();
            work();
            fastest = Math.Min(fastest, Stopwatch.GetElapsedTime(start).TotalMilliseconds);
        }
        Assert.InRange(fastest, 0, milliseconds);
    }

    /// A new game over what the last one wrote to the disk, as after a power cut.
    protected void PowerCut()
    {
        var folder = Game.Folder;
        Game = new() { Folder = folder };
        Fill();
    }
}
