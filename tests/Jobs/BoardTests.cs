using System.Threading;
using Roadmirth.Game.Garage;
using Roadmirth.Game.Jobs;
using Roadmirth.Game.Navigation;
using Roadmirth.Game.Shell;
using Roadmirth.World;

namespace Roadmirth.Tests;

/// What hangs on the boards of the world, from the game's own content.
public sealed class BoardTests : JobsTest
{
    WorldJobsManager Boards => GameSessionManager.Instance!.WorldJobsManager!;
    QuickJobCooldownManager Rests => Offers.CooldownManager;
    static IReadOnlyList<LocationDataSO> Places => LocationDatabase.Instance!.Locations;
    static IReadOnlyList<SpecialJobDefinitionSO> Specials => SpecialJobDatabase.Instance!.GetDefinitionList();

    List<JobInstance> Board(string id)
    {
        Boards.GenerateJobsForLocation(id, Rests, forceGenerateBoard: true, WorldJobsManager.TARGET_PROCEDURAL_JOBS_PER_LOCATION);
        return Boards.GetJobsForLocation(id);
    }

    void Later(double seconds) => Game.Clock.Source = () => Clock.FirstDay.AddSeconds(seconds);

    /// Who plays like that.
    void Play(JobGenerationSegmentType segment)
    {
        (Player.profile.currentLevel, Player.missionsCompleted, Player.frustrationIndex, Player.hoursSinceLastLogin, Player.avgPreferredMissionLengthSeconds) = segment switch
        {
            JobGenerationSegmentType.EarlyPlayer => (1, 0, 0f, 0d, 0f),
            JobGenerationSegmentType.Frustrated => (8, 5, 80, 0, 1500),
            JobGenerationSegmentType.ReturningPlayer => (8, 5, 0, 90, 1500),
            JobGenerationSegmentType.AdvancedHauler => (30, 90, 0, 0, 2900),
            JobGenerationSegmentType.ShortHaulFocused => (6, 5, 0, 0, 1400),
            JobGenerationSegmentType.LongHaulReady => (6, 5, 0, 0, 2900),
            _ => (6, 5, 0, 0, 2200),
        };
        Assert.Equal(segment, JobGenerationProfileDatabase.Instance!.EvaluateJobSegment(Player));
    }

    [Fact]
    public void Every_board_has_five_ordinary_jobs_and_hardly_any_leads_to_one_place_alone_whoever_reads_it()
    {
        const int most = 10; // of many thousands
        int alone = 0;
        var seen = new HashSet<string>();
        foreach (var segment in Enum.GetValues<JobGenerationSegmentType>())
        {
            Play(segment);
            foreach (var place in Places)
                for (int i = 0; i < 200; i++)
                {
                    var jobs = Board(place.locationID);
                    var ordinary = jobs.Where(job => !job.isSpecialJob).ToList();
                    Assert.True(ordinary.Count == 5, $"{segment} at {place.locationID}: {ordinary.Count}");
                    if (ordinary.DistinctBy(job => job.destinationLocationID).Count() == 1) alone++;
                    Assert.InRange(jobs.Count - 5, 0, WorldJobsManager.GetMaxSpecialJobsForProfile(JobGenerationProfileDatabase.GetProfileForPlayer(Player)));
                    Assert.All(jobs, job => Assert.True(job is { payout: > 1000, trailerID.Length: > 0, cargoWeightTons: > 0 } && Jobs.ObstacleOf(job) == JobObstacle.None));
                    seen.UnionWith(jobs.Where(job => job.isSpecialJob).Select(job => job.jobID));
                }
        }
        Assert.InRange(alone, 0, most);
        Assert.Equal(Specials.Where(def => def.minPlayerLevel <= 30).Select(def => def.jobID).Order(), seen.Order());
    }

    [Fact]
    public void Most_jobs_on_every_board_are_for_the_truck_that_he_has()
    {
        Play(JobGenerationSegmentType.EarlyPlayer);
        var weakest = TruckCatalogue.All.MinBy(static truck => truck.maxTowWeightTons)!;
        GameSessionManager.Instance!.SetActiveTruck(weakest);
        foreach (var place in Places)
        {
            var jobs = Enumerable.Range(0, 40).SelectMany(_ => Board(place.locationID)).Where(static job => !job.isSpecialJob).ToList();
            Assert.InRange(jobs.Count(job => job.cargoWeightTons <= weakest.maxTowWeightTons), jobs.Count * .7, jobs.Count);
        }
    }

    [Fact]
    public void Special_jobs_come_at_their_levels_two_or_three_for_each_site_and_rest_once_they_are_done()
    {
        Assert.All(Places.Where(static place => place.locationType != LocationType.Garage), place => Assert.InRange(Specials.Count(def => def.originLocationID == place.locationID), 2, 3));
        foreach (var def in Specials)
        {
            Player.profile.currentLevel = def.minPlayerLevel - 1;
            Assert.Null(SpecialJobFactory.Create(def, Rests, Player));
            Player.profile.currentLevel = def.minPlayerLevel;
            var job = SpecialJobFactory.Create(def, Rests, Player)!;
            Assert.Equal((def.jobID, def.jobTitle, true, def.cooldownMinutes), (job.jobID, job.jobTitle, job.isSpecialJob, job.specialCooldownMinutes));
            Assert.InRange(job.cargoWeightTons, def.minWeight, def.maxWeight);
        }
        var first = Specials.First(def => def.minPlayerLevel == 1);
        Player.profile.currentLevel = 1;
        Assert.True(Jobs.StartWorldJob(SpecialJobFactory.Create(first, Rests, Player)));
        Assert.DoesNotContain(Board(first.originLocationID), job => job.jobID == first.jobID); // he is driving it
        Jobs.AbandonJob();
        Assert.Null(SpecialJobFactory.Create(first, Rests, Player));
        Later(first.cooldownMinutes * 60 + 60);
        Assert.NotNull(SpecialJobFactory.Create(first, Rests, Player));
    }

    /// A star stood beside apples that paid less than the parcels next to them.
    [Fact]
    public void A_special_job_pays_more_for_its_way_than_any_other_that_the_same_truck_finds_there()
    {
        foreach (var def in Specials)
        {
            Player.profile.currentLevel = def.minPlayerLevel;
            var truck = TruckCatalogue.All.Where(one => one.maxTowWeightTons >= def.maxWeight).MinBy(static one => one.maxTowWeightTons)!;
            GameSessionManager.Instance!.SetActiveTruck(truck);
            float others = Enumerable.Range(0, 40).SelectMany(_ => Board(def.originLocationID)).Where(job => !job.isSpecialJob && job.cargoWeightTons <= truck.maxTowWeightTons).Max(PerKm);
            Assert.All(Enumerable.Range(0, 10), _ => Assert.True(PerKm(SpecialJobFactory.Create(def, Rests, Player)!) > others, def.jobID));
        }

        static float PerKm(JobInstance job) => job.payout / Math.Max(job.totalDistanceKm, JobPayoutCalculator.WorldJobMinBillableDistanceKm);
    }

    [Fact]
    public void A_board_lasts_for_an_hour_unless_it_is_empty_or_comes_from_the_future()
    {
        Level(8);
        const string id = "Area_Saltmere_Port";
        List<string> Read()
        {
            JobsManager.Instance!.SelectLocationAndOpenBoard(id);
            return [.. Boards.GetJobsForLocation(id).Select(job => job.jobID)];
        }
        Later(0);
        var first = Read();
        Boards.state.GetBoard(id)!.jobs.ForEach(job => job.expiryUnix = 0);
        Later(3600);
        Assert.Equal(first, Read());
        Later(3601);
        var second = Read();
        Assert.DoesNotContain(first.Intersect(second), job => Guid.TryParse(job, out _));
        Boards.state.GetBoard(id)!.jobs.ForEach(job => job.expiryUnix = QuickJobCooldownManager.GetUnixTime() + 10);
        Later(3611);
        Assert.NotEmpty(Read().Except(second));
        var third = Read();
        Later(-99_999);
        Assert.NotEqual(third, Read());
    }

    [Fact]
    public void What_was_posted_too_often_is_taken_down()
    {
        JobAvailabilityEntry Entry(string to, CargoType type, bool isSpecial = false) => new()
        {
            jobID = "x", originLocationID = "Area_Larkwood_Forest", destinationLocationID = to, cargoType = type, isSpecialJob = isSpecial, cargoDetailID = "planks", cargoDisplayName = "x", cargoWeightTons = 9,
        };
        string[] far = [.. Places.Where(place => place.regionID != "Larkwood").Select(place => place.locationID)];
        var board = new LocationJobBoard { jobs = [.. far.Take(5).Select(to => Entry(to, CargoType.Logs)), Entry(far[5], CargoType.Logs, true), Entry(far[0], CargoType.Logs, true), Entry(far[0], CargoType.Logs, true)] };
        Assert.True(WorldJobsManager.TrimBoardToLimits(board));
        Assert.Equal([far[0], far[1], far[2], far[3], far[5], far[0]], board.jobs.Select(job => job.destinationLocationID));
        Assert.False(WorldJobsManager.TrimBoardToLimits(board));
    }

    [Fact]
    public void A_town_shares_fifteen_jobs_and_its_boards_are_saved()
    {
        Play(JobGenerationSegmentType.AdvancedHauler);
        foreach (string town in Places.Select(place => place.regionID).Distinct())
        {
            JobsManager.Instance!.SelectRegionAndOpenBoard(town);
            Assert.InRange(Boards.GetJobsForRegion(town).Count, 8, WorldJobsManager.MAX_WORLD_JOBS_PER_REGION);
        }
        var all = Boards.state.boards.SelectMany(board => board.jobs).Select(job => (job.jobID, job.payout, job.expiryUnix)).ToList();
        Assert.InRange(SaveSystem.GetString("WORLD_JOBS").Length, 10_000, 80_000);
        PlayerDataManager.Instance!.SaveDataImmediate();
        SaveSystem.SaveToDisk();
        PowerCut();
        Assert.Equal(all, Boards.state.boards.SelectMany(board => board.jobs).Select(job => (job.jobID, job.payout, job.expiryUnix)));
        SaveSystem.SetString("WORLD_JOBS", "{\"boards\":[{]");
        Assert.Null(WorldJobSave.Load());
        Assert.NotEqual("", SaveSystem.GetString("WORLD_JOBS_unreadable"));
    }

    [Fact]
    public void Boards_are_filled_in_no_time()
    {
        Play(JobGenerationSegmentType.AdvancedHauler);
        foreach (var place in Places) TakesAtMost(1, () => Board(place.locationID));
        foreach (string town in Places.Select(static place => place.regionID).Distinct()) TakesAtMost(3, () => Boards.GenerateJobsForRegion(town, Rests, forceGenerateBoard: true));
    }

    [Fact]
    public void A_written_job_keeps_its_own_words_and_weight()
    {
        var def = new JobDefinitionSO("written", "", "Area_Larkwood_Forest", "The forest", "Area_Saltmere_Port", "The port", "planks", 7.25f, 7.25f);
        var job = WorldJobFactory.CreateJob(def, Rests, Player)!;
        Assert.Equal(("written", "Planks Delivery", "The forest", 7.2f), (job.jobID, job.jobTitle, job.originLocationName, job.cargoWeightTons));
        Assert.Null(WorldJobFactory.CreateJob(def with { cargoDetailID = "dreams" }, Rests, Player));
        Assert.Contains("dreams", TakeError());
    }

    [Fact]
    public void Who_drives_long_likes_to_drive_far()
    {
        float Liked(float minutes) { Player.avgPreferredMissionLengthSeconds = minutes * 60; return JobGenerationScorer.GetPlayerPreferredDistanceKm(Player, 60, 250); }
        Assert.Equal(43.3f, Liked(45), .1f);
        Assert.Equal(146.7f, Liked(47.5f), .1f);
        Assert.Equal([250, 250], [Liked(50), Liked(80)]);
    }

    [Fact]
    public void What_his_truck_can_pull_is_recommended_before_all_else()
    {
        var small = Roadmirth.Game.Garage.TruckCatalogue.All[0];
        GameSessionManager.Instance!.SetActiveTruck(small);
        var weights = Boards.GetRecommendedJobs([.. Places.SelectMany(place => Board(place.locationID))]).Select(static job => job.cargoWeightTons).ToList();
        int light = weights.Count(tons => tons <= small.maxTowWeightTons);
        Assert.InRange(light, 1, weights.Count - 1);
        Assert.All(weights.Take(light), tons => Assert.True(tons <= small.maxTowWeightTons));
    }

    /// Half of each first page was scrap.
    [Fact]
    public void Of_one_yard_a_mixture_is_recommended_and_first_what_he_has_not_had_of_late()
    {
        static JobInstance Job(string load, string to) => new() { jobID = $"{load} {to}", cargoDetailID = load, originLocationID = "Area_Northfield_Market", destinationLocationID = to };
        List<JobInstance> best = [Job("scrap-metal", "dam"), Job("scrap-metal", "dam"), Job("scrap-metal", "port"), Job("parcels", "farm"), Job("cheese", "mill")];
        Assert.Equal(["scrap-metal dam", "parcels farm", "cheese mill", "scrap-metal dam", "scrap-metal port"], new YardWays().NearFirst(best).Select(static job => job.jobID));
        GameSessionManager.Instance!.QuickJobsManager!.CooldownManager.AddCooldown(JobKeys.CoolDown("mill", "port", "scrap-metal", 12), 60);
        Assert.Equal("parcels farm", new YardWays().NearFirst(best)[0].jobID);
    }

    [Fact]
    public void A_star_marks_each_town_with_a_special_job_before_he_opens_its_board()
    {
        Play(JobGenerationSegmentType.AdvancedHauler);
        Game.Add(new GarageDatabase()).GetData().ownedTrucks.Add(new() { truckId = TruckCatalogue.All[0].truckId });
        var board = Game.Add(new CanvasView()).Canvas.Open(new PlayPanelController(new PopupBase(), new(0))).Boards;
        string[] towns = [.. Places.Select(static place => place.regionID).Distinct().Order()];
        board.OpenForRegion(towns[0]);
        string[] marked = [.. board.Special.Order()];
        Assert.True(marked.Length > 1);
        Assert.Equal(marked, towns.Where(town =>
        {
            board.OpenForRegion(town);
            return Boards.GetJobsForRegion(town).Exists(static job => job.isSpecialJob);
        }));
    }

    [Fact]
    public void The_job_map_shows_both_ends_of_every_way()
    {
        Assert.True(SpinWait.SpinUntil(static () => JobMapRoads.Whole.IsCompleted, 60_000)); // in real time
        var panel = Game.Add(new CanvasView()).Canvas.Open(new PlayPanelController(new PopupBase(), new(0)));
        Game.Run(.5);
        var tray = panel.jobStartButton.OnScreen;
        Vector2 At(string id) => RegionRecord.All.SelectMany(region => region.Yards.Select(site => (site.Id, At: region.Placement.WorldPosition.At.Plan() + new Vector2((float)site.X, (float)site.Z)))).First(one => one.Id == id).At;
        foreach (var from in Places)
            foreach (var to in Places.Where(to => to != from))
            {
                panel.quickJobsUI.OnJobSelected(new() { originLocationID = from.locationID, destinationLocationID = to.locationID });
                foreach (var end in new[] { panel.Map.OnMap(At(from.locationID)), panel.Map.OnMap(At(to.locationID)) })
                    Assert.True(end.X > 12 && end.X < panel.Map.OnScreen.Width - 12 && end.Y > 12 && end.Y + panel.Map.OnScreen.Y < tray.Y - 18, $"{from.locationID} -> {to.locationID}: {end}");
            }
    }
}
