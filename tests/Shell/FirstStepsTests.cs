using Roadmirth.Game.Drive;
using Roadmirth.Game.Garage;
using Roadmirth.Game.Jobs;
using Roadmirth.Game.Shell;
using Roadmirth.Simulation;
using Roadmirth.World;

namespace Roadmirth.Tests;

/// From the first picture to the first trailer, as somebody plays who has never seen the game.
public sealed class FirstStepsTests : DriveTest
{
    static TutorialManager Tutorial => TutorialManager.Instance!;
    static FirstMissionManager Guide => FirstMissionManager.Instance!;
    static int Stored(string key) => SaveSystem.GetInt(key);

    protected override void Bring(GameHost game) => DriveAssets.Register(game, RegionUse.Driven);

    void Begin()
    {
        GameScenes.Begin(Game, Bring);
        RunUntil(() => Game.Scenes.Active.Name == GameScenes.Menu && !LoadingManager.Instance!.LoaderUI.IsShown);
    }

    [Fact]
    public void Keys_alone_lead_from_the_name_to_a_coupled_trailer()
    {
        Begin();
        Game.Run(1);
        Game.Input.Type("Mia");
        Press(Scan.Enter);
        Game.Run(.5);
        Assert.Equal(("Mia", (int)OnboardingState.Profile), (PlayerDataManager.Instance!.PlayerData.playerName, Stored(OnboardingManager.KEY)));
        Press(Scan.Enter);
        Game.Run(.5);
        Press(Scan.Escape); // looks elsewhere, and is led back
        Game.Run(.5);
        Assert.Same(GarageUIHandler.Instance!.Screen!.Jobs, Tutorial.Spotlight.Target);
        foreach (bool isElsewhere in (ReadOnlySpan<bool>)[true, false])
        {
            Press(isElsewhere ? Scan.Tab : Scan.Escape);
            if (isElsewhere) Press(Scan.Enter);
            Game.Run(.5);
            Assert.Equal(!isElsewhere, Tutorial.Spotlight.Visible);
        }
        Tutorial.Spotlight.Target!.Clicked!();
        Game.Run(.5);
        Assert.Same(JobsMenu.Instance!.Panel!.jobStartButton, Tutorial.Spotlight.Target);
        Press(Scan.Enter);
        Assert.Equal((true, 4, 1), (JobRuntimeHandler.Instance!.HasActiveJob, Stored(OnboardingManager.KEY), Stored(OnboardingManager.StartFirstMissionTutorialKey)));
        RunUntil(() => IsDriving && Guide.IsSpeaking);
        Assert.Equal((0, MissionActionType.StartEngine), (Stored(OnboardingManager.StartFirstMissionTutorialKey), Guide.steps[Guide.currentStepIndex].actionType));
        Press(Scan.Space); // too early, and it counts
        Press(Scan.E);
        Game.Run(2.5);
        Assert.Equal(MissionActionType.SelectGear, Guide.steps[Guide.currentStepIndex].actionType);
        Game.Input.Press(Scan.S);
        Assert.InRange(RunUntil(() => Truck.Hitch!.IsAttached), 1, 15);
        Game.Input.Release(Scan.S);
        Game.Run(1);
        Assert.Equal(MissionActionType.ReachDestination, Guide.steps[Guide.currentStepIndex].actionType);
        foreach (bool hangs in (ReadOnlySpan<bool>)[false, true]) // no line leads there without his trailer
        {
            Game.Run(2);
            Press(Scan.T);
            Game.Run(1);
            Assert.Equal((hangs, hangs), (Truck.Hitch!.IsAttached, Guide.IsSpeaking));
        }
        JobRuntimeHandler.Instance.AbandonJob();
        Game.Run(2);
        Assert.NotEqual(true, FirstMissionManager.Instance?.IsSpeaking);
    }

    /// His first click went to the question that opened a moment later.
    [Fact]
    public void Somebody_new_is_asked_for_his_name_before_he_can_click_anything_else()
    {
        Begin();
        Game.Run(.05);
        Assert.True(Tutorial.profileDisplay.editPopup.IsOpen);
    }

    [Fact]
    public void Who_clicks_beside_the_lit_button_and_closes_the_guide_goes_on_with_keys()
    {
        Begin();
        Game.Run(1);
        Press(Scan.Escape);
        Game.Run(.5);
        Game.Input.PointerDown(new(640, 300));
        Game.Input.PointerUp(new(640, 300));
        Press(Scan.Enter);
        Game.Run(.5);
        var jobs = JobsMenu.Instance!.Panel!;
        Assert.Same(jobs.jobStartButton, Tutorial.Spotlight.Target);
        Tutorial.instructorUI.Clicked!();
        Press(Scan.Down);
        Assert.Same(jobs.quickJobsUI.Cards.Children[1], jobs.Canvas!.Focus);
    }

    [Theory, InlineData("starter-logs", 1), InlineData("starter-furniture", 2)]
    public void Each_starter_job_puts_the_truck_before_its_trailer(string id, int level)
    {
        Begin();
        PlayerDataManager.Instance!.PlayerData.profile.currentLevel = level;
        GameSessionManager.Instance!.RefreshQuickJobs();
        JobRuntimeHandler.Instance!.StartQuickJob(GameSessionManager.Instance.QuickJobsManager!.GetJobs().First(job => job.quickJobID == id));
        RunUntil(() => IsDriving);
        Assert.InRange(Truck.Tank!.Amount, 150, Truck.Tank.Capacity);
        Game.Run(1);
        Press(Scan.E);
        Press(Scan.Space);
        Game.Run(2);
        Game.Input.Press(Scan.S);
        Assert.InRange(RunUntil(() => Truck.Hitch!.IsAttached), 1, 15);
    }

    /// Half a minute of his first miles he stood or crawled behind a dozen others.
    [Fact]
    public void On_his_first_delivery_fewer_others_are_on_the_road()
    {
        Begin();
        JobRuntimeHandler.Instance!.StartQuickJob(GameSessionManager.Instance!.QuickJobsManager!.GetJobs()[0]);
        RunUntil(() => IsDriving);
        Game.Run(2);
        float first = TrafficSimulation.Instance!.Intensity, usual = GameSettingsService.Load().trafficIntensity;
        Assert.InRange(first, usual / 2, usual * .7f);
        PlayerDataManager.Instance!.PlayerData.missionsCompleted = 1;
        Assert.Equal(usual, SettingsManager.GetTraffic(GameSettingsService.Load()));
    }

    [Fact]
    public void Who_has_crawled_under_a_load_hears_of_a_stronger_engine_once_he_can_pay_it()
    {
        Menu();
        var truck = TruckGarageManager.Instance!.ActiveTruck!;
        StrongerEngine.Note(truck.maxTowWeightTons * .9f);
        Game.Run(3);
        Assert.False(Tutorial.tutorialRunning);
        PlayerEconomyManager.Instance!.AddMoney(StrongerEngine.Price, notify: false, playSound: false);
        Game.Run(3);
        var customize = GarageUIHandler.Instance!.Screen!.Customize;
        Assert.Same(customize, Tutorial.Spotlight.Target);
        customize.Clicked!();
        Game.Run(1);
        Assert.True(Game.Find<CustomizationUIHandler>()!.Screen.engineDetailsPanel.Visible);
    }

    /// The jobs were framed, and the lesson led his key elsewhere.
    [Fact]
    public void A_lesson_that_comes_up_as_he_presses_a_key_leaves_it_to_what_he_meant()
    {
        FoundationObjects.AddTo(Game);
        Game.Add(new Thing("Garages", new GarageDatabase()));
        Game.Add(new Thing("Jobs", new JobRuntimeHandler(), new JobsManager()));
        PlayerDataManager.Instance!.PlayerData.missionsCompleted = 4;
        PlayerDataManager.Instance.PlayerData.profile.currentLevel = 3;
        MenuScene.Build(Game.Scenes.Active);
        PlayerEconomyManager.Instance!.AddMoney(20_000, notify: false, playSound: false);
        var garage = GarageUIHandler.Instance!.Screen!;
        RunUntil(() => Tutorial.IsShown);
        Assert.Equal((garage.Trucks, garage.Jobs), (Tutorial.Spotlight.Target, garage.Canvas!.Focus));
        Press(Scan.Enter);
        Game.Run(1);
        Assert.True(JobsMenu.Instance!.Panel is { IsOpen: true });
        Press(Scan.Escape);
        Game.Run(1);
        Press(Scan.Enter); // now he has read it
        Assert.IsType<DealerScreen>(garage.Canvas.Top);
    }

    [Fact]
    public void Who_has_delivered_before_is_told_nothing_and_who_can_pay_his_first_truck_at_level_three_hears_of_it_once()
    {
        FoundationObjects.AddTo(Game);
        Game.Add(new Thing("Garages", new GarageDatabase()));
        var player = PlayerDataManager.Instance!.PlayerData;
        (player.missionsCompleted, player.profile.currentLevel) = (1, 2);
        MenuScene.Build(Game.Scenes.Active);
        Game.Run(3);
        Assert.False(Tutorial.tutorialRunning);
        player.profile.currentLevel = 3;
        var wallet = PlayerEconomyManager.Instance!;
        int price = TruckCatalogue.All.Min(static truck => truck.price);
        wallet.AddMoney(price - 1 - wallet.PlayerCurrentMoney, notify: false, playSound: false);
        Game.Run(3);
        Assert.False(Tutorial.tutorialRunning); // it would lead him to what he can't pay
        wallet.AddMoney(1, notify: false, playSound: false);
        Game.Run(3);
        var garage = GarageUIHandler.Instance!.Screen!;
        Assert.Same(garage.Trucks, Tutorial.Spotlight.Target);
        Assert.True(TutorialManager.IsLevelTutorialShown(TutorialManager.GarageTutorialId)); // he has read it
        var elsewhere = garage.Quests.OnScreen.Center;
        Game.Input.PointerDown(elsewhere);
        Game.Run(.1);
        Game.Input.PointerUp(elsewhere);
        Game.Run(.5);
        Assert.NotSame(garage, garage.Canvas!.Top); // it keeps no click from what he wants
        Press(Scan.Escape);
        Game.Run(.5);
        Press(Scan.Escape);
        Assert.False(Tutorial.tutorialRunning);
        Assert.Equal(GarageUIHandler.Instance!.Screen, GarageUIHandler.Instance.Screen!.Canvas!.Top);
    }
}
