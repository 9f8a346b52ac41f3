using Roadmirth.Game.Garage;
using Roadmirth.Game.Shell;
using Roadmirth.Game.Vehicle;

namespace Roadmirth.Game.Jobs;

/// A job to look at, for showcases.
static class JobSamples
{
    public static JobRuntimeData Active => new()
    {
        jobID = "sample", jobType = ActiveJobType.QuickJob, jobTitle = "Apples", cargoDisplayName = "Apples", cargoDetailID = "apples", cargoType = CargoType.Food, cargoWeightTons = 18.2f,
        originLocationID = "Area_Saltmere_Warehouse", originLocationName = "Saltmere Cold Store", destinationLocationID = "Area_Northfield_Market", destinationLocationName = "Northfield Market",
        totalDistanceKm = 108.3f, payout = 4860, activeTrailerID = "reefer", activeTruckID = "heron",
    };

    public static JobCompletionRewardData Reward => new()
    {
        baseMoney = 4860, parkingBonus = 729, penaltyAmount = 120, finalMoney = 5469, xp = 340, xpAlreadyGranted = true, previousLevel = 14, previousXP = 1200, previousXPToNextLevel = 2400,
    };

    // ---- The screens with it ----

    static void Prepare(GameHost game)
    {
        FoundationObjects.AddTo(game);
        GivenTruck.Save();
        game.Add(JobTablesObject.New());
        game.Add(new Thing("Jobs", new JobRuntimeHandler(), new JobsManager(), new Drive.WorldDatabase()));
        game.Add(new GameSessionManager());
        MenuScene.Stage(game.Scenes.Active);
        System.Threading.Tasks.Task.WaitAll(Navigation.JobMapRoads.Whole, Navigation.MapSurroundings.Ground); // a picture can't wait for them
        game.Frame(.02);
        PlayerDataManager.Instance!.PlayerData.profile.currentLevel = 14;
        PlayerDataManager.Instance.PlayerData.profile.currentXP = 1540;
    }

    [Showcase("jobs")]
    static void Jobs(GameHost game)
    {
        Prepare(game);
        GameSessionManager.Instance!.RefreshQuickJobs();
        var menu = game.Add(new JobsMenu());
        menu.Open();
        menu.Panel!.ShowQuickJobs();
        menu.Panel.quickJobsUI.OnJobSelected(menu.Panel.quickJobsUI.Cards.Children.OfType<QuickJobItemUI>().First().offer);
    }

    /// A town's board with a special job, a countdown, a load that is too heavy for the truck, and a second page.
    [Showcase("jobs-career")]
    static void Career(GameHost game) => Boards(game, hasTruck: true, hasJobs: true);

    [Showcase("jobs-career-empty")]
    static Dictionary<string, Action<GameHost>> NoCareer => new()
    {
        ["no-truck"] = game => Boards(game, hasTruck: false, hasJobs: false),
        ["no-jobs"] = game => Boards(game, hasTruck: true, hasJobs: false),
    };

    static void Boards(GameHost game, bool hasTruck, bool hasJobs)
    {
        Prepare(game);
        var garage = game.Add(new GarageDatabase()).GetData();
        if (!hasTruck) garage.ownedTrucks.Clear();
        GameSessionManager.Instance!.SetActiveTruck(TruckCatalogue.All.First(truck => truck.vehicle == "juniper"));
        PlayerDataManager.Instance!.PlayerData.profile.currentLevel = 30;
        var menu = game.Add(new JobsMenu());
        menu.Open();
        menu.Panel!.ShowCareer();
        if (!hasTruck) return;
        var (boards, panel) = (GameSessionManager.Instance!.WorldJobsManager!, menu.Panel.Boards);
        panel.OpenForRegion("Saltmere");
        if (!hasJobs) foreach (var board in boards.state.boards) board.jobs.Clear();
        panel.Read();
        panel.sortDropdown.Selected.Now = (int)JobSortMode.HighestPay;
        for (int i = 0; i < 3 && panel.currentSelectedJob is { showCountdown: false }; i++) panel.listUIPanel.Step(1);
    }

    [Showcase("jobs-active")]
    static void ActiveOne(GameHost game)
    {
        Prepare(game);
        ActiveJobPersistence.Save(Active);
        JobRuntimeHandler.Instance!.LoadActiveJob();
        game.Add(new JobsMenu()).Open();
    }

    /// With a detour, a toll, two quests that it completed, one of them the day's, and a part of the pay for an ad.
    [Showcase("reward-bonus")]
    static void RewardWithBonus(GameHost game)
    {
        Prepare(game);
        Monetization.FilmShowcases.AtHand(game);
        JobTrip.SetOut();
        PlayerDataManager.Instance!.PlayerData.profile.totalDistanceDriven += 140_000;
        JobTrip.PayToll(120);
        game.Add(new Monetization.DailyQuestManager());
        var quests = Content.Only<Monetization.QuestTables>();
        Monetization.QuestNews.Tell([quests.Standing[0].Begin(), quests.Daily.First(static quest => quest.questType == Monetization.QuestType.JobNoDamage).Begin()]);
        game.Add(new JobCompleteUI { levelUpPopup = game.Add(new LevelUpPopup()) }).Show(Reward, Active);
        game.Run(9);
    }

    [Showcase("reward")]
    static void RewardScreen(GameHost game)
    {
        Prepare(game);
        game.Add(new JobCompleteUI { levelUpPopup = game.Add(new LevelUpPopup()) }).Show(Reward, Active);
    }
}

/// A delivery as it is driven, in its real region.
static class DeliveryScenes
{
    [Showcase("region-job-pickup")]
    static void Pickup(GameHost game) => Drive(game);

    /// Where backing in begins: from outside, while it backs, and from the cab.
    [Showcase("region-job-bay")]
    static Dictionary<string, Action<GameHost>> Bay => new()
    {
        ["ahead"] = game => BeforeBay(game),
        ["backwards"] = game => { BeforeBay(game); Press(game, Scan.S, 4); },
        ["cab"] = game => { BeforeBay(game); VehicleManager.Instance!.ActiveVehicle!.ve!.ShowCabinCamera(); game.Run(1); },
    };

    [Showcase("region-job-delivered")]
    static void Delivered(GameHost game)
    {
        BeforeBay(game);
        JobRuntimeHandler.Instance!.CompleteJob(skipParking: true);
        game.Run(7);
    }

    static void BeforeBay(GameHost game)
    {
        Drive(game);
        var (truck, trailer, recovery) = (VehicleManager.Instance!.ActiveVehicle!.vc!, game.Find<Drive.TrailerSpawner>()!.CurrentTrailer!, game.Find<Drive.VehicleRecoveryManager>()!);
        recovery.ResetPositionToPose(trailer.WorldPosition - trailer.Forward * truck.Hitch!.At.Z, trailer.WorldRotation);
        Until(game, () => truck.Hitch.IsAttached);
        game.Run(6);
        var jobs = JobRuntimeHandler.Instance!;
        var spots = JobSpawnPointDatabase.Instance!.GetHandlerForArea(jobs.ActiveJobData!.destinationLocationID)!;
        var spot = spots.deliveryPoints.MinBy(one => Vector3.Distance(one.point.WorldPosition, spots.currentDeliveryMarker!.WorldPosition))!;
        var (first, next) = (spot.point.ToWorld(spot.wayIn![0]), spot.point.ToWorld(spot.wayIn[1]));
        var ahead = Vector3.Normalize(first - next);
        recovery.ResetPositionToPose(first + ahead * 12, Turns.Looking(ahead));
        game.Run(2);
        jobs.StartParkingPhase();
        Press(game, Scan.E, .1);
        game.Run(2);
        Press(game, Scan.Space, .1);
    }

    static void Press(GameHost game, Scan key, double seconds)
    {
        game.Input.Press(key);
        game.Run(seconds);
        game.Input.Release(key);
    }

    internal static void Drive(GameHost game, Action<QuickJobOffer>? change = null)
    {
        GameScenes.Begin(game);
        GivenTruck.Save();
        Until(game, () => game.Scenes.Active.Name == GameScenes.Menu && !LoadingManager.Instance!.LoaderUI.IsShown);
        var offer = GameSessionManager.Instance!.QuickJobsManager!.GetJobs()[0];
        change?.Invoke(offer);
        JobRuntimeHandler.Instance!.StartQuickJob(offer);
        Until(game, () => game.Find<Drive.GameSceneInitializer>() is { IsReady.Now: true } && !LoadingManager.Instance!.LoaderUI.IsShown);
        game.Run(1);
    }

    static void Until(GameHost game, Func<bool> holds)
    {
        for (int i = 0; i < 3600 && !holds(); i++) game.Frame(1 / 60d);
    }
}
