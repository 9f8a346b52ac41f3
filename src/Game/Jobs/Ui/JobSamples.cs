using Roadmirth.Game.Shell;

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
        game.Add(JobTablesObject.New());
        game.Add(new Thing("Jobs", new JobRuntimeHandler()));
        game.Add(new GameSessionManager());
        MenuScene.Stage(game.Scenes.Active);
        Navigation.MapSurroundings.Ground.Wait(); // a picture can't wait for it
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
        menu.Panel!.quickJobsUI.OnJobSelected(menu.Panel.quickJobsUI.Cards.Children.OfType<QuickJobItemUI>().First().offer);
    }

    [Showcase("jobs-active")]
    static void ActiveOne(GameHost game)
    {
        Prepare(game);
        ActiveJobPersistence.Save(Active);
        JobRuntimeHandler.Instance!.LoadActiveJob();
        game.Add(new JobsMenu()).Open();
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

    [Showcase("region-job-bay")]
    static void Bay(GameHost game)
    {
        Drive(game);
        var jobs = JobRuntimeHandler.Instance!;
        var bay = JobSpawnPointDatabase.Instance!.GetHandlerForArea(jobs.ActiveJobData!.destinationLocationID)!.currentDeliveryMarker!;
        var truck = Vehicle.VehicleManager.Instance!.ActiveVehicle!.vehicle!;
        (truck.WorldPosition, truck.WorldRotation) = (bay.ToWorld(new(-2, .1f, 24)), bay.WorldRotation * Turns.Of(0, 160));
        game.Physics.Sync();
        game.Run(2);
        jobs.StartParkingPhase();
    }

    static void Drive(GameHost game)
    {
        GameScenes.Begin(game);
        Until(game, () => game.Scenes.Active.Name == GameScenes.Menu && !LoadingManager.Instance!.LoaderUI.IsShown);
        JobRuntimeHandler.Instance!.StartQuickJob(GameSessionManager.Instance!.QuickJobsManager!.GetJobs()[0]);
        Until(game, () => game.Find<Drive.GameSceneInitializer>() is { IsReady.Now: true } && !LoadingManager.Instance!.LoaderUI.IsShown);
        game.Run(1);
    }

    static void Until(GameHost game, Func<bool> holds)
    {
        for (int i = 0; i < 3600 && !holds(); i++) game.Frame(1 / 60d);
    }
}
