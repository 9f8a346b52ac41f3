using Roadmirth.Game.Shell;

namespace Roadmirth.Lives;

/// How he chooses his jobs, and what happens on the way.
sealed partial class Life
{
    /// What he looks at before he takes one.
    const int page = 5, washPrice = 150;
    string at = home, vehicle = "";
    (string, string) last;
    double hour = 8, litres, damage, tank;

    /// What his own trucks have brought.
    public double OwnPay { get; private set; }

    static JobRuntimeHandler Jobs => JobRuntimeHandler.Instance!;
    static GameSessionManager Session => GameSessionManager.Instance!;
    static bool HasTruck => TruckGarageManager.Instance!.ActiveTruck != null;

    public (string From, string To) DeliverOnce()
    {
        Deliver();
        return last;
    }

    void Deliver()
    {
        if (Choose() is not { } terms) return;
        bool isOwn = terms is JobInstance;
        string drives = isOwn ? vehicle : ((QuickJobOffer)terms).truckID;
        Spend(player.Pause(Deliveries));
        if (terms.useStartTime) hour = terms.startHour;
        if (isOwn && terms.originLocationID != at) Drive(terms.originLocationID, drives, 0, isOwn);
        at = terms.originLocationID;
        last = (at, terms.destinationLocationID);
        if (!Take(terms)) throw new InvalidOperationException($"{terms} can't be started");
        Spend(Rates.YardMinutes(Ways.RegionOf(at)) * player.Slower);
        Drive(terms.destinationLocationID, drives, terms.cargoWeightTons, isOwn);
        Collide();
        if (game.Random.Share() < player.GivesUp) Book("given up", () => Jobs.AbandonJob());
        else Arrive(terms, drives, isOwn);
        if (isOwn) Maintain();
        CountDebt();
        Shop();
    }

    /// A lent truck is whole, and handed over with some fuel.
    bool Take(JobTerms terms)
    {
        bool isTaken = terms switch { JobInstance own => Jobs.StartWorldJob(own), QuickJobOffer offer => Jobs.StartQuickJob(offer), _ => false };
        (truck.Damage.Amount, trailer.Damage.Amount) = ((float)damage, 0);
        if (terms is JobInstance job) Session.WorldJobsManager!.RemoveJobFromBoard(job.originLocationID, job.jobID);
        if (terms is QuickJobOffer lent) (truck.Damage.Amount, litres, tank) = (0, Math.Max(game.Random.Between(50, 250), FuelManager.EnoughFor(lent)), TankOf(lent.truckID));
        Jobs.CaptureActiveJobDamageBaselineIfNeeded();
        return isTaken;
    }

    void Arrive(JobTerms terms, string drives, bool isOwn)
    {
        if (player.DoesQuests && !IsNight && DailyQuestManager.Instance!.dailyQuestActiveList.Exists(static quest => quest is { questType: QuestType.JobNightOnly, isCompleted: false })) SleepUntil(18);
        int before = Money;
        (notified, driven) = (0, drives);
        Jobs.CompleteJob(skipParking: game.Random.Share() >= player.Parks);
        int pay = Money - before - notified;
        Add(Earned, "deliveries", pay);
        Add(Earned, "levels", levelPay);
        Add(Earned, "quests", notified - levelPay);
        if (isOwn) OwnPay += pay;
        Deliveries++;
        if (player.WatchesFilms && RewardedFilms.UntilNext == default)
        {
            RewardedFilms.Take();
            Spend(.25);
            Book("adverts", () => Wallet.AddMoney(terms.payout / 2, notify: false, playSound: false));
        }
        Pay("looks", (int)(pay * player.Looks));
    }

    int notified, levelPay;
    string driven = "";

    /// Money that comes with a notice: for levels first, then for quests.
    void FollowJobs()
    {
        Wallet.OnMoneyChangedNotify.Listen(game, sum => notified += sum);
        Jobs.OnJobPaid.Listen(game, job =>
        {
            levelPay = notified;
            if (player.DoesQuests) GamePlayManager.JobCompletedResult.Send(new()
            {
                jobId = job.jobID, cargoDamagePercent = JobRuntimeHandler.CargoDamageOf(job), wasNight = IsNight, truckId = driven, success = true,
            });
        });
    }

    bool IsNight => hour is < 6 or >= 18;

    void SleepUntil(double then)
    {
        Spend(1.5);
        hour = then;
    }

    // ---- Which job ----

    JobTerms? Choose()
    {
        if (!HasTruck)
        {
            Session.RefreshQuickJobs();
            return Pick([.. Session.QuickJobsManager!.GetRecommendedJob().Take(page)], static offer => offer.truckID);
        }
        var boards = Session.WorldJobsManager!;
        boards.GenerateJobsForLocation(at, Session.QuickJobsManager!.CooldownManager, false, WorldJobsManager.TARGET_PROCEDURAL_JOBS_PER_LOCATION);
        if (Fitting(boards.GetJobsForLocation(at)) is { Count: > 0 } here) return Pick(here, _ => vehicle);
        // nothing for him here: the towns' boards, as the menu shows them
        List<JobInstance> all = [];
        foreach (string town in LocationDatabase.Instance!.Locations.Select(static place => place.regionID).Distinct())
        {
            boards.GenerateJobsForRegion(town, Session.QuickJobsManager.CooldownManager, false);
            all.AddRange(Fitting(boards.GetJobsForRegion(town)));
        }
        if (all.Count > 0) return Pick(all, _ => vehicle);
        Spend(5);
        return null;
    }

    static List<JobInstance> Fitting(List<JobInstance> jobs) => [.. jobs.Where(static job => JobPanelUI.CanStartJobWithActiveTruck(job))];

    T Pick<T>(List<T> jobs, Func<T, string> drives) where T : JobTerms
    {
        const double yards = 3;
        double Rate(T job) => job.payout / (yards + Minutes(job.originLocationID, job.destinationLocationID, drives(job), job.cargoWeightTons)
            + (job is JobInstance ? Minutes(at, job.originLocationID, drives(job), 0) : 0));
        return player.Choice switch
        {
            Choice.BestPaid => jobs.MaxBy(Rate)!,
            Choice.Shortest => jobs.MinBy(static job => job.totalDistanceKm)!,
            Choice.Longest => jobs.MaxBy(static job => job.totalDistanceKm)!,
            Choice.Recommended => jobs[0],
            _ => jobs.OrderByDescending(Rate).ElementAt(game.Random.Index(Math.Min(3, jobs.Count))),
        };
    }

    // ---- On the road ----

    double Minutes(string from, string to, string drives, float tonnes) => Ways.Of(from, to).Stretches.Sum(stretch => stretch.Km * Rates.Of(stretch.Region, drives, tonnes).Minutes) * player.Slower;

    void Drive(string to, string drives, float tonnes, bool isOwn)
    {
        var way = Ways.Of(at, to);
        foreach (var stretch in way.Stretches)
        {
            var (minutes, burnt) = Rates.Of(stretch.Region, drives, tonnes);
            Spend(stretch.Km * minutes * player.Slower);
            if (stretch.Toll > 0) Pay("tolls", stretch.Toll);
            litres -= stretch.Km * burnt;
            if (litres < (player.RunsDry && !isOwn ? 0 : FuelManager.LowFuel)) Fill(stretch.Region, isOwn);
        }
        at = to;
        if (isOwn) Find(at);
    }

    /// Whoever drives into a yard with his own truck finds what is for sale there.
    static void Find(string place)
    {
        foreach (var one in RegionRecord.All.SelectMany(static region => region.Properties).Where(one => one.At == place)) PropertyDiscoveryManager.Instance.Discover(one.Id);
    }

    /// Who drives for a company pays only for what is brought to where he stands.
    void Fill(string region, bool isOwn)
    {
        Spend(1);
        float price = WorldPriceManager.Instance!.GetFuelPrice(region), missing = (float)(tank - litres);
        litres = tank;
        if (!isOwn && !player.RunsDry) return;
        Pay("fuel", isOwn ? Pump.Bill(missing, price) : Pump.FullTank(missing, price));
        if (isOwn) Find(game.Random.Pick(RegionRecord.Get(region)!.Stops.Where(static stop => stop.Kind == "FuelStation").ToArray()).Id);
    }

    /// Bumps while he manoeuvres, crashes on the road: what they break is the vehicles' own rule.
    void Collide()
    {
        for (double bumps = player.Bumps; game.Random.Share() < bumps; bumps--) Hit(game.Random.Between(2, 6));
        if (game.Random.Share() < player.Crashes) Hit(game.Random.Between(9, 20));
        if (game.Random.Share() < player.Tows)
        {
            Spend(2);
            Pay("tows", WorldPriceManager.Instance!.GetRecoveryCost(1, null));
        }

        void Hit(float speed)
        {
            truck.Damage.Amount += Damage.Of(speed);
            if (game.Random.Index(3) == 0) trailer.Damage.Amount += Damage.Of(speed);
        }
    }

    void Maintain()
    {
        damage = truck.Damage.Amount;
        if (Deliveries % 10 == 9) Pay("washes", washPrice);
        if (damage < player.Minds) return;
        Spend(1.5);
        Book("repairs", () => VehicleDamageManager.Instance!.RepairVehicle(WorldPriceManager.Instance!.GetRepairCost((float)damage, Ways.RegionOf(at))));
        damage = 0;
    }
}
