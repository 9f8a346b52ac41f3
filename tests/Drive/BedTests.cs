/*
 * The way from the seat to the bunk, through sleep and back is played with keys, and broken off at
 * many points. LieDown and GetUp bring the driver to bed, or leave him on his way there; the tests
 * then wait on the sleeper's state rather than on fixed times. AssertAsBefore is the common end:
 * whatever happened, he must be able to see, steer and brake again. Two tests end the game during
 * the night and look at what was saved.
 */
using Roadmirth.Game.Cab;
using Roadmirth.Game.Drive;
using Roadmirth.Game.Environment;
using Roadmirth.Game.Shell;

namespace Roadmirth.Tests;

/// Behind his seat he sleeps.
public sealed class BedTests : CabTest
{
    TruckSleeper Bed => TruckSleeper.Own!;

    /// <summary>
    /// With isThere false it returns while he is still on his way, for what disturbs him before he
    /// lies down.
    /// </summary>
    void LieDown(bool isThere = true)
    {
        SitInside();
        PlayerStatusManager.Instance!.SetFatigue(85);
        GetUp(isThere);
    }

    void GetUp(bool isThere = true)
    {
        // The key for looking back is held until F has been taken, since the bunk is reached by
        // looking at it.
        Game.Input.Press(Scan.B);
        Game.Run(1.5);
        Press(Scan.F);
        Assert.Equal(TruckSleeper.State.ToBunk, Bed.Now);
        Game.Input.Release(Scan.B);
        if (!isThere) { Game.Run(2); return; }
        RunUntil(() => Bed.Now == TruckSleeper.State.InBunk);
        Game.Run(.2);
    }

    /// In the seat, with hands, eyes and pedals.
    void AssertAsBefore(bool isInside = true)
    {
        Assert.Equal(TruckSleeper.State.Idle, Bed.Now);
        Assert.True(Eyes.Enabled && Truck.Input.ReadsPlayer && !View.IsSeatEmpty);
        Assert.False(GameUiManager.Instance!.DriverScreen.IsInBed);
        Assert.False(GameUiManager.Instance.IsUIOpen(PlayerStatusManager.RestAreaPanelUIKey));
        Assert.Equal(0, Truck.Thing.Down<TruckSleeperUI>()!.eyes);
        // The eye is at the seat just in the view from inside, so whoever has changed the camera
        // or got out is not asked for it.
        if (isInside) Assert.True(Vector3.Distance(Eyes.Thing.Position, Eyes.SeatLocalPosition) < .05f);
    }

    [Fact]
    public void With_keys_alone_he_goes_to_bed_and_drives_on_in_the_morning()
    {
        LieDown();
        double evening = TimeManager.Instance!.service.GetTotalMinutes();
        Press(Scan.F);
        RunUntil(() => Bed.Now == TruckSleeper.State.Awake);
        // Five hours are 300 minutes; the rest leaves room for the time that passes while he falls
        // asleep and wakes.
        Assert.InRange(TimeManager.Instance.service.GetTotalMinutes() - evening, 300, 330);
        Assert.InRange(PlayerStatusManager.Instance!.CurrentFatigue, 0, 1);
        Press(Scan.R);
        Game.Run(1.2);
        Assert.True(Truck.Thing.Down<DoorHandler>()!.isOpened);
        Press(Scan.Space); // from here he reaches no brake
        CabinAdjustPanel.OpenFromSettings(); // nor his seat
        Game.Run(3);
        Assert.False(GameUiManager.Instance!.Front.Top is CabinAdjustPanel);
        Press(Scan.F);
        RunUntil(() => !Bed.IsBusy);
        AssertAsBefore();
        AssertDrivesOff();
    }

    [Fact]
    public void Who_gets_up_once_more_finds_the_hours_that_he_has_chosen()
    {
        LieDown();
        Press(Scan.Minus);
        int chosen = PlayerStatusManager.Instance!.CurrentRestHours;
        // Closing the panel without sleeping leaves him awake in the bunk, from where F takes him
        // back to the seat.
        GameUiManager.Instance!.CloseUI(PlayerStatusManager.RestAreaPanelUIKey);
        RunUntil(() => Bed.Now == TruckSleeper.State.Awake);
        Game.Run(1);
        Press(Scan.F);
        RunUntil(() => !Bed.IsBusy);
        Game.Run(1);
        GetUp();
        Assert.Equal(chosen, PlayerStatusManager.Instance.CurrentRestHours);
    }

    /// The keys that he reads, one after the other, from the road to his bed.
    [Fact]
    public void A_tired_driver_is_led_to_his_bed_once()
    {
        Drive();
        Press(Scan.E, 4);
        PlayerStatusManager.Instance!.SetFatigue(85);
        RunUntil(() => Reads() == "hint.bed");
        // The same key stops the engine again, and the guide goes on to its next line.
        Press(Scan.E, 1);
        Assert.Equal("bed.inside", Reads());
        // How many views lie before the one from inside isn't fixed here, but after five presses
        // the loop gives up and the next check fails.
        for (int i = 0; i < 5 && !View.IsPlayerInside; i++) Press(Scan.C, .6);
        Assert.Equal("bed.look", Reads());
        Game.Input.Press(Scan.B);
        Game.Run(1.5);
        Press(Scan.F, 1);
        Game.Input.Release(Scan.B);
        Press(Scan.C, 1);
        Assert.Null(Reads());

        // The last text of the guide's line, or null if something else is on top or the line
        // belongs to the first minutes.
        string? Reads() => GameUiManager.Instance!.DriverScreen.Sign.Top is GuideLine line and not FirstMinutes ? Texts(line).Last() : null;
        static IEnumerable<string> Texts(Ui.Node part) => part is Text own ? [own.Words.Text] : part.Children.SelectMany(Texts);
    }

    /// <summary>
    /// From 20:10, 22:10 and 1:10 the five hours are stretched to 11, 9 and 6, and each ends at
    /// 7:10. At 5:10 five hours already reach past that, and at 10:10 and 18:10 they stay as they
    /// are.
    /// </summary>
    [Theory, InlineData(10, 5), InlineData(18, 5), InlineData(20, 11), InlineData(22, 9), InlineData(1, 6), InlineData(5, 5)]
    public void At_night_he_sleeps_until_the_sun_is_up(int hour, int expected) => Assert.Equal(expected, TruckSleeper.Nap(5, new(2026, 1, 1, hour, 10, 0)));

    [Fact]
    public void An_engine_that_runs_keeps_him_awake()
    {
        SitInside();
        Press(Scan.E);
        Game.Run(2);
        Bed.OnSleepPressed();
        Assert.False(Bed.IsBusy);
    }

    /// <summary>
    /// The first word says what disturbs him, and the ending whether he is still on his way to the
    /// bunk. A new name has to begin with one of the words below, or it is treated as the panel.
    /// </summary>
    public static TheoryData<string> Disturbances => ["camera", "door", "lorry", "tow", "panel", "camera on the way", "door on the way", "lorry on the way", "tow on the way"];

    [Theory, MemberData(nameof(Disturbances))]
    public void Whatever_drives_him_out_of_bed_leaves_nothing_dark_or_locked(string what)
    {
        LieDown(isThere: !what.EndsWith("way", StringComparison.Ordinal));
        if (what.StartsWith("camera", StringComparison.Ordinal)) Press(Scan.C);
        else if (what.StartsWith("door", StringComparison.Ordinal)) Press(Scan.Enter);
        else if (what.StartsWith("lorry", StringComparison.Ordinal)) Truck.Thing.WorldRotation = Turns.Of(0, 0, 80);
        else if (what.StartsWith("tow", StringComparison.Ordinal))
        {
            VehicleRecoveryManager.Instance!.RecoverVehicle();
            RunUntil(() => !VehicleRecoveryManager.Instance.IsRecovering);
        }
        else
        {
            Press(Scan.F);
            Game.Run(1); // his eyes are closing
            Press(Scan.C);
        }
        Game.Run(.3);
        // Tipping over and being towed leave him in the seat; the others end outside or in another
        // view.
        AssertAsBefore(isInside: what[0] is 'l' or 't');
    }

    /// Engine, lights, horn, map and pedals are out of reach there; whatever opens can be closed.
    [Fact]
    public void Keys_pressed_in_bed_leave_him_there_and_the_truck_as_it_was()
    {
        LieDown();
        // This closes the panel, so that the keys below meet him awake and not a menu.
        Press(Scan.Escape);
        RunUntil(() => Bed.Now == TruckSleeper.State.Awake);
        var stood = Truck.Thing.WorldPosition;
        foreach (var key in (ReadOnlySpan<Scan>)[Scan.E, Scan.W, Scan.S, Scan.A, Scan.D, Scan.Space, Scan.L, Scan.H, Scan.G, Scan.T, Scan.B, Scan.V])
        {
            Press(key);
            Game.Run(.3);
            Assert.True(Bed.Now == TruckSleeper.State.Awake, $"{key}: {Bed.Now}");
        }
        Assert.False(Handle.IsEngineRunning());
        Assert.Equal(0, Vector3.Distance(stood, Truck.Thing.WorldPosition), .05f);
        Press(Scan.F);
        RunUntil(() => !Bed.IsBusy);
        AssertAsBefore();
    }

    /// The window is gone while he sleeps: he has slept.
    [Fact]
    public void Torn_out_of_his_sleep_he_wakes_rested_and_in_the_morning()
    {
        LieDown();
        double evening = TimeManager.Instance!.service.GetTotalMinutes();
        Press(Scan.F);
        // He has to be asleep before the game ends, or it would be an evening without rest that is
        // loaded.
        RunUntil(() => PlayerStatusManager.Instance!.IsResting);
        Game.Run(.1);
        NextDay();
        // The managers are asked for anew, as those from before belong to the game that has ended.
        Assert.InRange(TimeManager.Instance!.service.GetTotalMinutes() - evening, 299, 310);
        Assert.InRange(PlayerStatusManager.Instance!.CurrentFatigue, 0, 1);
    }

    /// Whatever his disk holds at any moment of a night: rested and in the morning, or neither.
    [Fact]
    public void Killed_in_his_sleep_he_is_rested_in_the_morning_or_tired_in_the_evening()
    {
        LieDown();
        double evening = TimeManager.Instance!.service.GetTotalMinutes();
        // Saved first, so that the earliest disk holds the tired evening.
        PlayerDataManager.Instance!.SaveDataImmediate();
        var folder = (MemoryFolder)Game.Folder;
        List<MemoryFolder> disks = [];
        Press(Scan.F);
        // Two thousand frames of .02 seconds are 40 seconds at most, so a night that doesn't end
        // can't hang the test.
        for (int i = 0; i < 2000 && Bed.Now != TruckSleeper.State.Awake; i++)
        {
            Game.Frame(.02);
            // A frame that has changed no file adds no disk, which leaves one for each step of
            // saving.
            if (disks.Count > 0 && folder.Files.All(file => disks[^1].Files.GetValueOrDefault(file.Key) == file.Value)) continue;
            disks.Add(Disk.With(folder.Files));
        }
        // With a single disk nothing would have been written during the night, and the check below
        // would prove nothing.
        Assert.True(disks.Count > 1);
        foreach (var disk in disks)
        {
            using var next = new GameHost { Folder = disk };
            FoundationObjects.AddTo(next);
            var world = PlayerDataManager.Instance!.PlayerData!.worldData;
            // Tiredness and clock must belong together. From an evening at 1200, tired at 1205 and
            // rested at 1500 pass; tired at 1500 or rested at 1200 means that one was saved
            // without the other.
            Assert.True(world.playerFatigue > 80 ? Math.Abs(world.currentGameTime - evening) < 10 : Math.Abs(world.currentGameTime - evening - 300) < 20, $"{world.playerFatigue} at {world.currentGameTime}, from {evening}");
        }
    }
}
