using Roadmirth.Game.Garage;
using Roadmirth.Game.Jobs;
using Roadmirth.Models;
using Node = Roadmirth.Ui.Node;

namespace Roadmirth.Tests;

/// One job from its start to its end, and what the disk knows of it.
public sealed class ActiveJobTests : JobsTest
{
    int Writes(Action act)
    {
        int before = SaveSystem.DiskWriteCount;
        act();
        return SaveSystem.DiskWriteCount - before;
    }

    [Fact]
    public void A_job_goes_on_after_a_restart_with_the_same_truck_trailer_and_paint()
    {
        var offer = Offer("parcels", 9);
        offer.originLocationID = "Area_Northfield_Market";
        offer.destinationLocationID = "Area_Northfield_Sawmill";
        Assert.True(Jobs.StartQuickJob(offer));
        SaveSystem.SaveToDisk();
        var before = RecordJson.Write(Jobs.ActiveJobData!);
        PowerCut();
        Assert.Equal(before, RecordJson.Write(Jobs.ActiveJobData!));
        Assert.Equal((true, "box", "northfield-market"), (Jobs.HasActiveQuickJob, Jobs.ActiveQuickJob!.trailerID, Jobs.GetOrResolveActiveTrailerSkinId()));
        Assert.StartsWith("CJ_", Jobs.ActiveJobData!.activeTruckInstanceID);
    }

    /// The jobs' pictures show it like that, before whichever trailer.
    [Fact]
    public void A_lent_truck_wears_its_own_paint_whoever_painted_the_trailer()
    {
        var offer = Offer("parcels", 9);
        offer.originLocationID = "Area_Northfield_Market";
        Assert.True(Jobs.StartQuickJob(offer));
        Assert.All(CompanyTruckDatabase.Instance!.trucks, truck =>
        {
            var exterior = new ModelView(Fleet.Get(truck.truckID));
            Game.Add(new Thing(truck.truckID, exterior, new VehicleCustomizer { vehicle = truck.truckID, vehicleID = offer.truckInstanceID, exterior = exterior }));
            Assert.All([Slot.Paint, Slot.Paint2], slot => Assert.Equal(exterior.Model.Finishes[slot].Colour, exterior[slot].Colour));
        });
    }

    [Fact]
    public void A_delivery_is_paid_and_forgotten_in_one_write()
    {
        Assert.True(Jobs.StartQuickJob(Offer()));
        SaveSystem.SaveToDisk();
        int money = Money;
        Assert.Equal(1, Writes(() => Jobs.CompleteJob(skipParking: false)));
        Assert.Equal((money + 2300, false, JobState.None), (Money, Jobs.HasActiveJob, Jobs.CurrentState));
        Assert.True(Offers.CooldownManager.IsOnCooldown(Offer().GetCoolDownKey()));
        Jobs.CompleteJob(skipParking: false);
        Assert.Equal(money + 2300, Money);
        PowerCut();
        Assert.Equal((money + 2300, false, 1), (Money, Jobs.HasActiveJob, Player.missionsCompleted));
    }

    [Fact]
    public void Giving_up_costs_money_even_when_there_is_none()
    {
        Player.profile.currentMoney = 500;
        PlayerEconomyManager.Instance!.ReloadMoneyFromPlayerData();
        Assert.True(Jobs.StartQuickJob(Offer()));
        SaveSystem.SaveToDisk();
        Assert.Equal(1, Writes(() => Assert.True(Jobs.AbandonJob())));
        Assert.Equal((-1500, JobState.Abandoned, false), (Money, Jobs.CurrentState, Jobs.AbandonJob()));
        PowerCut();
        Assert.Equal((-1500, false), (Money, Jobs.HasActiveJob));
    }

    [Fact]
    public void What_cannot_be_started_changes_nothing()
    {
        Assert.True(Jobs.StartQuickJob(Offer()));
        var running = Jobs.ActiveJobData;
        Assert.False(Jobs.StartQuickJob(Offer("diesel")));
        Assert.False(Jobs.StartWorldJob(new() { cargoDetailID = "planks", cargoWeightTons = 99 }));
        Assert.Same(running, Jobs.ActiveJobData);
        Jobs.AbandonJob();

        Assert.False(Jobs.StartQuickJob(Offer("planks", 99)));
        Assert.Equal("No compatible trailer found!", TakeError());
        var truckless = Offer();
        truckless.truckID = "nobody";
        Assert.False(Jobs.StartQuickJob(truckless));
        TakeError();
        Assert.False(Jobs.HasActiveJob);
    }

    [Fact]
    public void A_job_whose_road_cannot_be_built_is_cancelled_free_of_charge()
    {
        int money = Money;
        Jobs.StartQuickJob(Offer());
        Assert.False(Jobs.CancelUndrivableJob());
        Jobs.ReportFailedLoad();
        Assert.True(Jobs.CancelUndrivableJob());
        Assert.Equal((money, false), (Money, Jobs.HasActiveJob));
    }

    [Fact]
    public void An_unreadable_job_is_set_aside()
    {
        SaveSystem.SetString(ActiveJobPersistence.KEY, "{\"jobID\": 7");
        Jobs.LoadActiveJob();
        Assert.False(Jobs.HasActiveJob);
        Assert.True(SaveSystem.HasKey("active_job_unreadable"));
        Assert.True(Jobs.StartQuickJob(Offer()));
    }

    [Fact]
    public void Finished_starter_jobs_never_come_back()
    {
        Offers.Evaluate(Player);
        Assert.True(Jobs.StartQuickJob(Offers.GetJobs()[0]));
        Jobs.CompleteJob(skipParking: true);
        Assert.DoesNotContain(Offers.GetJobs(), offer => offer.quickJobID == "starter-planks");
        PowerCut();
        Assert.DoesNotContain(Offers.GetJobs(), offer => offer.quickJobID == "starter-planks");
    }

    [Fact]
    public void A_special_world_job_has_a_pause_of_its_own()
    {
        var job = new JobInstance
        {
            jobID = "S1", cargoDetailID = "planks", cargoWeightTons = 12, originLocationID = "Area_Northfield_Sawmill", destinationLocationID = "Area_Northfield_Market",
            totalDistanceKm = 32, payout = 1000, isSpecialJob = true, specialCooldownMinutes = 5, xpMultiplier = 2,
        };
        Assert.True(Jobs.StartWorldJob(job));
        Assert.Equal(("Planks", ""), (Jobs.ActiveJobData!.jobTitle == "" ? "Planks" : "", Jobs.ActiveJobData.activeTruckID));
        Jobs.CompleteJob(skipParking: true);
        Assert.Equal((true, false), (Offers.CooldownManager.IsOnCooldown("SPECIAL_JOB|S1"), Offers.CooldownManager.IsOnCooldown(job.GetCoolDownKey())));
    }

    [Fact]
    public void The_reward_screen_gives_what_nobody_gave_before_and_nothing_twice()
    {
        var screen = Game.Add(new JobCompleteUI());
        screen.Show(1000, 50, new());
        Assert.Equal(50, Player.profile.currentXP);
        Game.Run(12); // until all is counted
        Assert.Contains(Texts(screen.Canvas.Top!), text => text.Words == Words.Of("jobs.reward.next").With(PlayerLevelManager.Instance!.GetXPToNextLevel() - 50));
        Assert.DoesNotContain(Texts(screen.Canvas.Top!), text => text.Words == Words.Of("jobs.reward.damage") || text.Words == Words.Of("jobs.reward.parked"));
        screen.Show(new JobCompletionRewardData { xp = 50, xpAlreadyGranted = true }, new());
        screen.Show(1000, 50, null);
        Assert.Contains("JobData is null", TakeError(), StringComparison.Ordinal);
        Assert.Equal(50, Player.profile.currentXP);

        static IEnumerable<Text> Texts(Node part) => part is Text own ? [own] : part.Children.SelectMany(Texts);
    }
}
