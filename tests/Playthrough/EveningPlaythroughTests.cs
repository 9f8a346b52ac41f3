/*
 * Plays a whole evening by keys and then starts the game anew to see that it was all saved.
 * LeaveTruckAtPump prepares the folder with a host of its own; the window opens on that folder,
 * and a third host reads it at the end. In between, the test walks through the private steps in a
 * fixed order, each ending in the state that the next expects: money for the pet is counted after
 * the paint, coupling needs the load taken, sleeping needs the delivery done. GameWindow supplies
 * keys and time, Haulier the driving.
 */
using System.Globalization;
using Roadmirth.Game.Cab;
using Roadmirth.Game.Companions;
using Roadmirth.Game.Drive;
using Roadmirth.Game.Environment;
using Roadmirth.Game.Garage;
using Roadmirth.Game.Jobs;
using Roadmirth.Game.Shell;
using Roadmirth.Game.Vehicle;
using Roadmirth.Simulation;
using Roadmirth.World;
using SDL;

namespace Roadmirth.Tests;

/// One evening of somebody who has his own truck, with the keys of a real keyboard: a part for the truck and a pet before he leaves, fuel, a load from a
/// board, its delivery, a night in the bunk, and everything is still there in the morning.
[Collection("Window")]
public sealed class EveningPlaythroughTests : IDisposable
{
    const string from = "Area_Saltmere_Port", to = "Area_Gullhaven_Mill", pet = "dog_shepherd";
    /// <summary>
    /// The paint is the index expected after a single step to the right in Paint; the litres are
    /// what the tank holds before Refuel.
    /// </summary>
    const int money = 60_000, litres = 150, fewCars = 10, paint = 1;

    /// <summary>
    /// One folder for all three hosts, and thus the only thing that outlives each of them.
    /// </summary>
    readonly DataFolder folder = new MemoryFolder();
    readonly Layout bay = Layout.Whole.First(static layout => layout.Record.Id == "WorldRegion2");
    GameWindow play = null!;
    Haulier hands = null!;

    /// <summary>
    /// The window is made inside the test, so it's still null here when the preparation fails.
    /// </summary>
    public void Dispose() => play?.Dispose();

    static int Money => PlayerEconomyManager.Instance!.PlayerCurrentMoney;
    static TruckSleeper Bed => TruckSleeper.Own!;
    static GarageScreen Garage => GarageUIHandler.Instance!.Screen!;
    bool IsInMenu => play.Game.Scenes.Active.Name == GameScenes.Menu;

    /// More of them by hand: ROADMIRTH_EVENINGS=10 ./test --filter Evening
    public static TheoryData<ulong> Evenings =>
        [.. Enumerable.Range(1, int.Parse(System.Environment.GetEnvironmentVariable("ROADMIRTH_EVENINGS") ?? "1", CultureInfo.InvariantCulture)).Select(seed => (ulong)seed)];

    [Theory, MemberData(nameof(Evenings))]
    public void An_evening_with_his_own_truck(ulong seed)
    {
        // Must come before the window, whose game reads the folder. The seed goes to both hosts,
        // so an evening that fails can be played again with its number.
        LeaveTruckAtPump(seed);
        hands = new(play = new(folder, "evening", seed));
        play.Until(() => IsInMenu, "the menu");
        play.Run(2);
        Paint();
        WinPet();
        play.Click(Garage.Drive);
        play.Until(() => play.Game.Find<GameSceneInitializer>() is { IsReady.Now: true }, "the road");
        TrafficSimulation.Instance!.SetDensity(fewCars);
        play.Run(1);
        play.Picture("3 at the pump");

        Refuel();
        TakeLoad();
        hands.Couple();
        Deliver();
        Sleep();

        // Read after the night and just before leaving, so that whatever the evening earned or
        // cost is already in it.
        int left = Money;
        play.Tap(SDL_Scancode.SDL_SCANCODE_ESCAPE);
        play.Run(1);
        play.Click(GameUiManager.Instance!.PausePanel!.Menu);
        play.Until(() => IsInMenu, "home");
        // Closed by hand, because the next host shall find a finished save. Dispose of the window
        // closes the same game a second time, which it has to bear. The log is read afterwards, so
        // errors while closing count too.
        play.Game.Dispose();
        Assert.Empty(play.Game.Log.Errors);

        using var next = new GameHost { Folder = folder };
        FoundationObjects.AddTo(next);
        // The static properties now answer for the new host, so these values can only come from
        // the folder.
        Assert.Equal((left, true, "BO", paint), (Money, CompanionManager.IsEquipped(pet), CompanionManager.GetName(pet), Painted));
    }

    // ---- Before he leaves ----

    /// The cab may take a moment to be built. Then the picture fades, and whoever presses a key meanwhile presses it in vain.
    static bool IsSeen => ScreenFadeController.Instance!.Alpha == 0 && GarageManager.Instance is { cameraManager: { } eyes, customizationManager: { } shop }
        && eyes.CurrentContext == GarageCameraContext.Interior == (shop.CurrentViewMode == GarageViewMode.Interior);

    /// <summary>
    /// Looks into the saved record and not at the truck on the screen. Without a paint entry First
    /// throws.
    /// </summary>
    static int Painted => CustomizationRecords.Read(GivenTruck.Usual)!.appliedItems.First(static entry => entry.categoryId == "Paint").selectedIndex;

    void Paint()
    {
        int before = Money;
        play.Click(Garage.Customize);
        play.Run(1);
        for (int i = 0; i < 3; i++)
        {
            play.Tap(SDL_Scancode.SDL_SCANCODE_E);
            play.Until(static () => IsSeen, "the page");
        }
        play.Run(1);
        play.Tap(SDL_Scancode.SDL_SCANCODE_RIGHT);
        play.Tap(SDL_Scancode.SDL_SCANCODE_RETURN);
        play.Tap(SDL_Scancode.SDL_SCANCODE_C);
        play.Run(1);
        play.Picture("1 paint");
        play.Run(1);
        // Only that it costs something; the price isn't fixed here.
        Assert.True(Money < before, "paint costs money");
        Assert.Equal(paint, Painted);
        play.Tap(SDL_Scancode.SDL_SCANCODE_ESCAPE);
        play.Run(1);
    }

    void WinPet()
    {
        // Taken anew after the paint, as the pet's price is checked to the coin below.
        int before = Money;
        play.Click(Garage.Pets);
        play.Run(1);
        play.Tap(SDL_Scancode.SDL_SCANCODE_RETURN); // the first that isn't his
        play.Run(.5);
        play.Tap(SDL_Scancode.SDL_SCANCODE_DOWN);
        play.Tap(SDL_Scancode.SDL_SCANCODE_RETURN);
        play.Run(3);
        Assert.True(CompanionManager.IsUnlocked(pet));
        Assert.Equal(before - CompanionManager.MoneyCost, Money);
        play.Type("BO");
        play.Picture("2 pet");
        play.Tap(SDL_Scancode.SDL_SCANCODE_DOWN);
        play.Tap(SDL_Scancode.SDL_SCANCODE_RETURN); // and takes it along
        play.Run(.5);
        Assert.True(CompanionManager.IsEquipped(pet));
        play.Tap(SDL_Scancode.SDL_SCANCODE_ESCAPE);
        play.Run(1);
    }

    // ---- On the road ----

    void Refuel()
    {
        // F stays down for 4 seconds, 120 frames, since Hold itself lets no time pass. With 150
        // litres at the start, at least 180 must be in the tank afterwards.
        play.Hold(SDL_Scancode.SDL_SCANCODE_F, true);
        play.Run(4);
        play.Hold(SDL_Scancode.SDL_SCANCODE_F, false);
        play.Run(.5);
        Assert.InRange(Haulier.Truck.Tank!.Amount, litres + 30, 900);
        play.Tap(SDL_Scancode.SDL_SCANCODE_E);
        play.Run(2);
        play.Tap(SDL_Scancode.SDL_SCANCODE_SPACE);
    }

    /// Halts at the board, and takes what goes to the mill.
    void TakeLoad()
    {
        var (site, region) = Haulier.Site(from);
        var (halt, ahead) = (region + site.JobBoard!.At, Vector3.Transform(Vector3.UnitZ, Turns.Of(0, (float)site.JobBoard.Heading)));
        // The lanes lead only to 30 m before the board; the rest is a swing off the lane.
        var line = Haulier.Lanes(halt - ahead * 30, ahead);
        // The swing aims 4 m past the board and ends with 6 straight metres, so the truck stands
        // in line from 2 m before it. Its first direction comes from the last three points of the
        // lanes, which therefore have to exist.
        line.AddRange(Ways.Swing(line[^1], Vector3.Normalize(line[^1] - line[^3]), WorldFrame.root!.ToWorld(halt + ahead * 4), ahead, 6));
        hands.Follow(line);
        play.Picture("4 board");
        play.Tap(SDL_Scancode.SDL_SCANCODE_F);
        play.Run(1);
        var board = ((JobBoardScreen)GameUiManager.Instance!.JobPanelUI!).Board;
        // Steps down until the load for the mill is chosen, 30 times at most. Nothing chosen
        // counts as the wrong one, and the assertion below tells when the list didn't have it.
        for (int i = 0; i < 30 && board.currentSelectedJob?.destinationLocationID != to; i++) play.Tap(SDL_Scancode.SDL_SCANCODE_DOWN);
        Assert.Equal(to, board.currentSelectedJob!.destinationLocationID);
        play.Picture("5 load");
        play.Tap(SDL_Scancode.SDL_SCANCODE_RETURN);
        // An active job isn't enough: Couple asks for the trailer's kingpin at once, so the
        // trailer has to stand there as well.
        play.Until(static () => Haulier.Jobs.HasActiveJob && GameHost.Current.Find<TrailerSpawner>()!.CurrentTrailer != null, "the trailer");
        play.Run(3);
    }

    void Deliver()
    {
        hands.Arrive();
        play.Tap(SDL_Scancode.SDL_SCANCODE_F);
        // Taken before parking, because the reward may come as soon as the trailer is in.
        int before = Money;
        hands.Park();
        play.Until(static () => !Haulier.Jobs.HasActiveJob, "the reward");
        Assert.True(Money > before, "a delivery pays");
        // The load has to bring a new level, or this wait fails.
        play.Until(static () => GameHost.Current.Find<LevelUpPopup>() is { IsOpen: true }, "the next level");
        play.Run(1);
        play.Tap(SDL_Scancode.SDL_SCANCODE_RETURN);
        play.Run(2);
        play.Picture("6 reward");
        play.Tap(SDL_Scancode.SDL_SCANCODE_RETURN);
        play.Run(2);
    }

    void Sleep()
    {
        var clock = TimeManager.Instance!;
        play.Tap(SDL_Scancode.SDL_SCANCODE_SPACE);
        play.Tap(SDL_Scancode.SDL_SCANCODE_E);
        // Goes through the views until the one in the cab, with at most 9 taps.
        for (int i = 0; i < 9 && !DriverScreen.IsInCab; i++) play.Tap(SDL_Scancode.SDL_SCANCODE_C);
        play.Run(1);
        play.Picture("7 evening");
        // B must still be down when F is tapped, so it's let go only afterwards.
        play.Hold(SDL_Scancode.SDL_SCANCODE_B, true); // over his shoulder
        play.Run(2);
        play.Tap(SDL_Scancode.SDL_SCANCODE_F);
        play.Hold(SDL_Scancode.SDL_SCANCODE_B, false);
        play.Until(static () => Bed.Now == TruckSleeper.State.InBunk, "the bunk");
        play.Run(1);
        play.Tap(SDL_Scancode.SDL_SCANCODE_F);
        play.Until(static () => Bed.Now == TruckSleeper.State.Awake, "the morning");
        play.Picture("8 morning");
        // The evening began at 18, so an hour from 5 to 9 shows that the night really went by.
        Assert.InRange(clock.CurrentTime.Hour, 5, 9);
        play.Tap(SDL_Scancode.SDL_SCANCODE_F);
        // The pause menu is opened right after this, and by then he has to be out of the bunk.
        play.Until(static () => !Bed.IsBusy, "his seat");
    }

    // ---- What earlier evenings left ----

    /// A truck beside a pump, money for paint, a dog that knows him well, and on the board nearby a load for the mill.
    void LeaveTruckAtPump(ulong seed)
    {
        using var earlier = new GameHost(seed) { Folder = folder };
        DriveShowcases.AddManagers(earlier, static _ => { });
        earlier.Frame(0);
        PlayerEconomyManager.Instance!.AddMoney(money, notify: false, playSound: false);
        // Leaves exactly MoneyBond missing, so that the one payment in WinPet is enough to win the
        // dog.
        CompanionManager.AddBond(pet, CompanionManager.WholeBond - CompanionManager.MoneyBond, BondSource.Debug);
        var pump = bay.Record.Stops.First(static stop => stop.Id == "R2_PumpBay").Services![0];
        DriveShowcases.LeaveRig(bay, pump.At, Turns.Of(0, (float)pump.Heading), null);
        const string key = GivenTruck.Usual + TruckLocationSave.VehicleStateKeySuffix;
        // The rig has to be left before this, as the state is taken from its record, changed in
        // the fuel alone and put back.
        var truck = SaveSystem.GetRecord<VehicleStateData>(key)!;
        truck.fuel = litres;
        SaveSystem.SetRecord(key, truck);
        var boards = GameSessionManager.Instance!.WorldJobsManager!;
        string town = LocationDatabase.Instance!.GetByID(from)!.regionID;
        bool hasLoad = false;
        // Boards are filled by chance, so they are made again up to 200 times until one load goes
        // from the port to the mill and suits this truck.
        for (int i = 0; i < 200 && !hasLoad; i++)
        {
            boards.GenerateJobsForRegion(town, new(), forceGenerateBoard: true); // or the whole town's boards would be made anew
            boards.GenerateJobsForLocation(from, new(), forceGenerateBoard: true, WorldJobsManager.TARGET_PROCEDURAL_JOBS_PER_LOCATION);
            hasLoad = boards.GetJobsForRegion(town).Exists(static job => job.originLocationID == from && job.destinationLocationID == to && JobPanelUI.CanStartJobWithActiveTruck(job));
        }
        // Fails here, with a clear reason, rather than much later in front of the board.
        Assert.True(hasLoad, "no load for the mill");
        // Minutes of the day: 18 * 60 = 1080 is six in the evening.
        PlayerDataManager.Instance!.PlayerData.worldData.currentGameTime = 18 * 60;
        GameSettingsService.Save(GameSettingsService.GetDefault() with { graphicsQuality = 0, renderScale = .55f, shadowQuality = 1, postProcessing = 0 });
        PlayerDataManager.Instance!.SaveDataImmediate();
        // Last of all, after the truck's record, the player's data and the settings have been
        // handed over.
        SaveSystem.SaveToDisk();
        Assert.Empty(earlier.Log.Errors);
    }
}
