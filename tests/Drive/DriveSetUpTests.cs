/*
 * Checks how a drive is set up from what was saved: truck, place, fuel, hour, job and trailer, and
 * what a job's end reports. The usual path is DriveWith, which goes to the menu, lets the test
 * arrange saves or a job and then starts the drive, since these are read on the way in. Afterwards
 * the tests look at the managers, at the truck's body and at the spots of the job's areas. Some
 * records are missing or damaged on purpose, to see the drive return to the menu or the record
 * refused, and one test reads copies of the save files in a second game host.
 */
using Roadmirth.Game.Drive;
using Roadmirth.Game.Environment;
using Roadmirth.Game.Jobs;
using Roadmirth.Game.Shell;
using Roadmirth.Game.Vehicle;
using Roadmirth.Simulation;

namespace Roadmirth.Tests;

/// What a drive begins with, and what happens when something of it is missing.
public sealed class DriveSetUpTests : DriveTest
{
    /// The truck of a new player, and another.
    const string own = "vehicle_truck01", other = "vehicle_truck06";
    const string sawmill = "Area_Northfield_Sawmill", market = "Area_Northfield_Market";

    /// <summary>
    /// A job from the sawmill to the market, to begin at 8. A quick job brings a lent truck and so
    /// names an instance of it; for a world job that field stays empty and he drives his own.
    /// </summary>
    static JobRuntimeData Job(ActiveJobType type) => new()
    {
        jobID = "J1", jobTitle = "Planks", jobType = type, originLocationID = sawmill, destinationLocationID = market,
        activeTrailerID = "flatbed", activeTrailerInstanceID = "flatbed_1", activeTruckID = "heron", activeTruckInstanceID = type == ActiveJobType.QuickJob ? "heron_7" : "",
        cargoDetailID = "planks", cargoWeightTons = 12, useStartTime = true, startHour = 8,
    };

    /// Into the menu, where something is arranged, and on to the road.
    void DriveWith(Action arrange)
    {
        // The order matters: the managers that arrange needs are there in the menu, and Go reads
        // what was arranged.
        Menu();
        arrange();
        Go();
    }

    void GiveJob(JobRuntimeData job)
    {
        // Saves first and loads at once, so the drive works with the job as it comes out of the
        // save.
        JobRuntimeHandler.Instance!.SaveActiveJob(job);
        JobRuntimeHandler.Instance.LoadActiveJob();
    }

    /// <summary>
    /// Looks up the handler of an area and lets the caller choose a point of it, so the expected
    /// places come from the land and not from numbers in the tests.
    /// </summary>
    static Thing Spot(string location, Func<TrailerLoadAndDelivery, Thing?> which) => which(JobSpawnPointDatabase.Instance!.GetHandlerForArea(location)!)!;

    [Fact]
    public void A_lent_truck_stands_at_the_pickup_with_some_fuel_and_its_trailer_waits()
    {
        DriveWith(() => GiveJob(Job(ActiveJobType.QuickJob)));
        Assert.True(IsDriving);
        Assert.Equal("heron_7", Handle.vehicleID);
        // Height is left out, because the body's position and the marker on the ground needn't be
        // equally high.
        Assert.Equal(0, Vector3.Distance(Truck.Body.Position with { Y = 0 }, Spot(sawmill, spots => spots.GetTruckSpawnPoint()).WorldPosition with { Y = 0 }), .5f);
        Assert.InRange(Truck.Tank!.Amount, 49, 250);
        Assert.Equal(8, TimeManager.Instance!.CurrentTime.Hour);
        Assert.Equal("WorldRegion1", SaveSystem.GetString("LastSaveQuickJobRegionID"));
        // The job isn't active at once when the drive begins; it gets a little time before it is
        // asked for.
        Game.Run(.6);
        Assert.True(GamePlayManager.Instance!.IsJobActive);
        Assert.True(GamePlayManager.Instance.TryGetWaitingTrailerPosition(out var waits));
        // Which of the area's spots the trailer gets is left open; it has to be within half a
        // metre of one.
        Assert.Contains(Spot(sawmill, spots => spots.Thing).Children, spot => Vector3.Distance(spot.WorldPosition with { Y = 0 }, waits with { Y = 0 }) < .5f);
    }

    /// Between two jobs the clock only goes on; an hour that has just begun doesn't keep him until tomorrow. Overnight he sleeps.
    [Theory]
    [InlineData(9, 0, 9)]
    [InlineData(14, 1, 8)]
    [InlineData(3, 0, 8)]
    public void A_jobs_hour_is_the_next_one(int now, int days, int hour)
    {
        DriveWith(() =>
        {
            // Time is kept in minutes from day 0: day 4 at 9 o'clock is 4 * 1440 + 540 = 6300.
            var world = PlayerDataManager.Instance!.PlayerData.worldData;
            (world.currentDay, world.currentGameTime, world.playerFatigue) = (4, 4 * 1440 + now * 60, 60);
            GiveJob(Job(ActiveJobType.QuickJob));
        });
        // The job starts at 8. At 9 that hour has just begun, so nothing moves; at 14 he waits
        // until day 5; at 3 the clock goes on to 8 of the same day.
        Assert.Equal((4 + days, hour), (TimeManager.Instance!.currentDay, TimeManager.Instance.CurrentTime.Hour));
        // Just the night's wait takes away his fatigue; from 3 to 8 he stays as tired as he was.
        Assert.Equal(days > 0 ? 0 : 60, PlayerStatusManager.Instance!.CurrentFatigue, .5f);
    }

    [Fact]
    public void A_world_job_leaves_the_truck_where_it_is_and_counts_as_begun_with_the_first_coupling()
    {
        DriveWith(() => GiveJob(Job(ActiveJobType.WorldJob)));
        Game.Run(.6);
        Assert.Equal(own, Handle.vehicleID);
        var trailer = Game.Find<TrailerHandler>()!.trailer!.Thing;
        // A job is fresh until its trailer is first coupled, so the flag is read on both sides of
        // Couple.
        Assert.True(JobRuntimeHandler.Instance!.ActiveJobData!.isFreshJob);
        Couple(trailer);
        Assert.False(JobRuntimeHandler.Instance.ActiveJobData.isFreshJob);
        Assert.True(GamePlayManager.Instance!.TryGetDestinationPosition(out var goal));
        Assert.Equal(Spot(market, spots => spots.Thing).WorldPosition, goal);

        JobResult? told = null;
        // Listening has to begin before the events are sent, or the result would be missed.
        GamePlayManager.JobCompletedResult.Listen(Game, result => told = result);
        JobRuntimeHandler.Instance.OnJobPaid.Send(JobRuntimeHandler.Instance.ActiveJobData);
        JobRuntimeHandler.Instance.OnJobCompleted.Send(JobRuntimeHandler.Instance.ActiveJobData);
        Assert.Equal(("J1", true), (told!.jobId, told.success));
        // The trailer isn't taken away in the same moment, and it goes even though it is still
        // coupled; the hitch must be free afterwards.
        Game.Run(1.5);
        Assert.True(trailer.Gone);
        Assert.False(Truck.Hitch!.IsAttached);
    }

    [Theory, InlineData(ActiveJobType.QuickJob), InlineData(ActiveJobType.WorldJob)]
    public void Who_has_his_load_hit_reads_it_at_once(ActiveJobType type)
    {
        DriveWith(() => GiveJob(Job(type)));
        Game.Run(4);
        // Hits the trailer alone. The load must count as freshly hit and the truck not, or the
        // sign would name the wrong one.
        Game.Find<TrailerHandler>()!.vc!.Damage.Amount += .04f;
        Assert.Equal((true, false), (VehicleDamageManager.Instance!.IsLoadFresh, VehicleDamageManager.Instance.IsFresh));
        Game.Run(1);
        var read = (AlertScreen)GameUiManager.Instance!.DriverScreen.Sign.Top!;
        Assert.Equal((Words.Of("hit.costs").With(MoneyFormatter.Format(60)).InOwnLanguage(), Words.Of("hit.load").InOwnLanguage()), (read.Title.Words, read.Message.Words));
        Game.Run(4);
        NextDay(); // what was saved is no accident
        Game.Run(1);
        // The damage has to outlast the night, without being taken for a new blow when it is
        // loaded.
        Assert.Equal((.04f, false), (VehicleDamageManager.Instance!.GetTrailerDamage(), VehicleDamageManager.Instance.IsLoadFresh));
    }

    [Theory, InlineData(ActiveJobType.QuickJob, 20, true), InlineData(ActiveJobType.WorldJob, 9, false)]
    public void What_others_hear_of_a_job_is_true(ActiveJobType type, int hour, bool isNight)
    {
        DriveWith(() => GiveJob(Job(type)));
        Game.Run(1);
        // Noted before the night, so that the result shows whether the tow is still known after
        // saving and loading.
        JobRuntimeHandler.Instance!.RecordTow();
        NextDay();
        Game.Run(1);
        Truck.Powertrain!.Engine.Run();
        // Takes 7 litres at once; the running engine may use up to one more until the job is paid.
        Truck.Tank!.Amount -= 7;
        Game.Run(1);
        Game.Find<TrailerHandler>()!.trailer!.Thing.Get<VehicleController>()!.Damage.Amount += .234f;
        TimeManager.Instance!.SetDebugHour(hour + 1); // counts from midnight as 1
        JobResult? told = null;
        GamePlayManager.JobCompletedResult.Listen(Game, result => told = result);
        JobRuntimeHandler.Instance!.OnJobPaid.Send(JobRuntimeHandler.Instance.ActiveJobData!);
        // Payment alone brings the result. Damage of .234 is told as 23 percent, and the truck by
        // its kind, heron, not by the instance heron_7.
        Assert.Equal((23, isNight, true, type == ActiveJobType.QuickJob ? "heron" : "juniper"), (told!.cargoDamagePercent, told.wasNight, told.usedRecovery, told.truckId));
        Assert.InRange(told.fuelUsedLiters, 7, 8);
    }

    [Theory]
    [InlineData("no region", "No regionID found! cannot load world.")]
    [InlineData("a region that nobody knows", "World Atlantis failed to load.")]
    [InlineData("a truck that nobody can build", "Truck rocket failed to spawn.")]
    [InlineData("a job from nowhere", "No region found for quick job origin Atlantis.")]
    [InlineData("a job of an unknown kind", "Unknown job type 9.")]
    public void What_is_missing_leads_back_to_the_menu_with_its_reason_and_sound(string missing, string reason)
    {
        // Each case spoils one thing and leaves the rest in order, so that the reason in the log
        // can come from that one alone. The truck that can't be built even gets a region, or the
        // drive would already end for want of one.
        DriveWith(() =>
        {
            if (missing == "no region") TruckLocationSave.ClearTruckLocation(own);
            if (missing == "a region that nobody knows") TruckLocationSave.SaveTruckRegion(own, "Atlantis", true);
            if (missing == "a truck that nobody can build") { GameSessionManager.Instance!.SetActiveTruck(new("rocket")); TruckLocationSave.SaveTruckRegion("rocket", "WorldRegion1", true); }
            if (missing == "a job from nowhere") { var job = Job(ActiveJobType.QuickJob); job.originLocationID = "Atlantis"; GiveJob(job); }
            if (missing == "a job of an unknown kind") GiveJob(Job((ActiveJobType)9));
        });
        Assert.Equal("Menu", Game.Scenes.Active.Name);
        Assert.Contains($"[GameSceneInitializer] {reason} Returning to menu.", Game.Log.Errors);
        // The return must leave the sound running, or the menu would be silent.
        Assert.False(Game.Of<Listener>().IsPaused);
        // These errors were expected and have been checked, so they are taken out of the log.
        Game.Log.Errors.Clear();
    }

    [Fact]
    public void Each_truck_stands_where_it_was_left()
    {
        Drive();
        var first = Truck.Body.Position;
        BackToMenu();
        GameSessionManager.Instance!.SetActiveTruck(new(other));
        TruckLocationSave.SaveTruckRegion(other, "WorldRegion1", true);
        // The second truck is put 40 metres beside the first, so that a mix-up of their records
        // would show at once.
        TruckLocationSave.SaveInitialVehicleState(other, first + new Vector3(40, 0, 0), Quaternion.Identity);
        Go();
        Assert.Equal(0, Vector3.Distance(first + new Vector3(40, 0, 0), Truck.Body.Position), .3f);
        BackToMenu();
        GameSessionManager.Instance.SetActiveTruck(new(own));
        Go();
        // The first truck is back at its own place, though another was driven in between and stood
        // elsewhere.
        Assert.Equal(0, Vector3.Distance(first, Truck.Body.Position), .1f);
    }

    /// Each row: whether his trailer stands in the yard, out of which it then vanishes.
    [Theory, InlineData(false), InlineData(true)]
    public void Nobody_measures_his_way_any_more_while_the_land_goes(bool isThere)
    {
        DriveWith(() => GiveJob(Job(ActiveJobType.WorldJob)));
        Game.Run(.6);
        Couple(Game.Find<TrailerHandler>()!.trailer!.Thing);
        var way = Game.Find<Game.Navigation.RouteDistanceTracker>()!;
        GamePlayManager.Instance!.SetAtDestination(isThere);
        // Within the yard there is no way left to measure, so the tracker is on just when the
        // trailer isn't there.
        Assert.Equal(!isThere, way.canCalculateDistance);
        GamePlayManager.Instance.LoadMenu();
        // A trailer that vanishes from the yard reports that it has left. Usually this switches
        // measuring on; once the menu is being loaded it mustn't, as the roads are going too.
        GamePlayManager.Instance.SetAtDestination(false);
        Assert.False(way.canCalculateDistance);
        // Waits for the change of scenes to finish, so that the test doesn't end in the middle of
        // it.
        RunUntil(() => Game.Scenes.Active.Name == GameScenes.Menu);
    }

    /// Rows: a saved record, and whether the truck takes its place from it.
    [Theory]
    [InlineData(0, 0, 0, 1, 5, true)]
    [InlineData(0, 0, 0, 0, 5, false)]
    [InlineData(0, 0, 0, 1, float.NaN, false)]
    [InlineData(0, 0, 0, 1, 1e9f, false)]
    public void A_damaged_place_is_no_place(float x, float y, float z, float w, float at, bool counts)
    {
        // A place counts with a real rotation and a position that is finite and not absurdly far.
        // All zeros are no rotation, and NaN or a billion metres no position.
        var state = new VehicleStateData { position = new(at, 0, 0), rotation = new(x, y, z, w) };
        Assert.Equal(counts, state.IsPose);
    }

    [Fact]
    public void Killed_at_any_moment_the_truck_stands_near_where_it_was()
    {
        Drive();
        Press(Scan.E);
        Game.Run(2);
        Press(Scan.Space);
        var chance = new Chance(5);
        // The saves lie in memory, so a kill is simply a copy of the files as they are at that
        // moment.
        var files = ((MemoryFolder)Game.Folder).Files;
        var kills = new List<(Dictionary<string, byte[]> Files, Vector3 At)>();
        Game.Input.Press(Scan.W);
        for (int i = 0; i < 20; i++)
        {
            Game.Run(chance.Between(.5f, 5));
            // The new dictionary keeps the entries of this moment, while the drive goes on and
            // saves again. The truck's place is noted with it for the comparison.
            kills.Add((new(files), Truck.Body.Position));
        }
        Game.Input.Release(Scan.W);
        foreach (var (left, at) in kills)
        {
            // Starts from what the kill left, in a host of its own, and opens the profile anew so
            // that nothing is read from the drive before.
            using var later = new GameHost { Folder = Disk.With(left) };
            SaveSystem.Initialize("Profile.bin");
            var saved = SaveSystem.GetRecord<VehicleStateData>(own + "_statedata")!;
            // The place alone isn't enough: without a region the next drive would go back to the
            // menu.
            Assert.True(TruckLocationSave.TryGetTruckRegion(own, out var region, out _));
            Assert.Equal("WorldRegion1", region);
            // Saves are made now and then, so the place may be an older one, but by no more than
            // 20 * 28 = 560 metres.
            Assert.InRange(Vector3.Distance(saved.position, at), 0, 20 * 28);
        }
    }

    [Fact]
    public void A_truck_that_was_saved_within_a_house_stands_beside_it()
    {
        Drive();
        var (at, turn) = (Truck.Thing.WorldPosition, Truck.Thing.WorldRotation);
        // The house is 6 high with its centre 3 above the truck, so it stands on the ground all
        // around it, 5 metres to either side and 4 along its other axis.
        Game.Add(new Thing("House", new Box(10, 6, 8)) { Position = at + Vector3.UnitY * 3, Tag = World.Tags.Wall });
        var state = Truck.Thing.Get<VehicleState>()!;
        // A saved position is in the fixed frame, so the world position has to be converted before
        // it goes into the record.
        state.ApplyState(new() { position = WorldFrame.ToFixedFrame(at), rotation = turn, fuel = 100 });
        Game.Run(2);
        Assert.InRange(Vector3.Distance(at, Truck.Body.Position), 5, 30);
        var beside = Truck.Body.Position;
        // Applies the state the truck now has. A place that is free must be kept, or the truck
        // would wander a little with each load.
        state.ApplyState(state.GetCurrentState());
        Game.Run(.5);
        Assert.Equal(0, Vector3.Distance(beside, Truck.Body.Position), .05f);
        Press(Scan.E);
        Game.Run(2);
        Press(Scan.Space);
        Press(Scan.W, 5);
        // Beside the house is not enough if he is stuck there: within five seconds of throttle he
        // must get more than 3 metres away.
        Assert.True(Vector3.Distance(beside, Truck.Body.Position) > 3);
    }
}
