/*
 * Plays one person at several computers whose saves meet in a shared folder, and checks which copy
 * wins, what is refused and what is kept aside. The shared folder is a real temporary directory,
 * while a computer is a MemoryFolder that outlives the game started on it. At ends the running
 * game and starts another on a given computer; Save, Load and Do then send a request and run
 * frames until its message arrives. Tests judge mainly by that message and by the bytes in Slot.
 */
using System.Text;
using Roadmirth.Game.Garage;
using Roadmirth.Game.Shell;

namespace Roadmirth.Tests;

/// Copies of the save in a folder that two computers share.
public sealed class CloudTests : GameTest
{
    readonly string shared = Directory.CreateTempSubdirectory("roadmirth-cloud").FullName;
    /// <summary>
    /// The message of the latest request. Empty means that it is still under way, which is what Do
    /// waits on.
    /// </summary>
    string answer = "";

    string Slot => Path.Combine(shared, "Roadmirth_MainSave_v1.save");
    static PlayerData Player => PlayerDataManager.Instance!.PlayerData;
    static CloudSaveManager Cloud => CloudSaveManager.Instance!;
    static GooglePlayGamesManager Provider => GooglePlayGamesManager.EnsureInstance();

    public override void Dispose()
    {
        // The game goes first, so that it no longer works in the folder when that is deleted.
        base.Dispose();
        Directory.Delete(shared, recursive: true);
    }

    /// Sits down at a computer.
    void At(DataFolder computer)
    {
        // The managers are reached through static instances, so the old game ends before the next
        // one is built. Its log is read afterwards, which includes errors from shutting down.
        Game.Dispose();
        Assert.Empty(Game.Log.Errors);
        Game = new() { Folder = computer };
        // Each sitting begins ten minutes after the one before, and the clock runs on from there.
        // Copies from different computers thus get times in the order of play, whatever the real
        // clock says.
        var (clock, begins) = (Game.Clock, Clock.FirstDay.AddMinutes(minutes += 10));
        clock.Source = () => begins.AddSeconds(clock.RealNow);
        FoundationObjects.AddTo(Game);
        Game.Add(new Thing("Garages", new GarageDatabase()));
        // Without the reload, a restore leaves the objects that were put together here in place.
        Game.Add(new CloudSaveManager { reloadFirstSceneAfterCloudRestore = false });
        Provider.Folder = shared;
        Game.Run(.1);
    }

    int minutes;

    string Save() => Do(Cloud.SaveCloudSaveFromUserRequest);
    string Load() => Do(Cloud.LoadCloudSaveFromUserRequest);

    string Do(Action<Action<bool, string>> act)
    {
        answer = "";
        // The success flag is dropped on purpose: the message tells the outcomes apart more
        // finely, for instance a first copy from a later one.
        act((_, message) => answer = message);
        RunUntil(() => answer != "");
        return answer;
    }

    static void Deliver(int pay)
    {
        Player.missionsCompleted++;
        PlayerEconomyManager.Instance!.AddMoney(pay, notify: false, playSound: false);
    }

    [Fact]
    public void Two_computers_take_turns_and_nothing_is_lost_and_nobody_is_asked()
    {
        MemoryFolder laptop = new(), desktop = new();
        for (int i = 0; i < 10; i++)
        {
            At(i % 2 == 0 ? laptop : desktop);
            if (i > 0) Assert.Equal("cloud_restored", Load());
            Assert.Equal(i, Player.missionsCompleted);
            Deliver(1000);
            // In rounds 2, 5 and 8 the player earns 1000 and spends 2500, so he saves 1500 less
            // than the copy holds. It must still count as newer, because he loaded that copy
            // first.
            if (i % 3 == 2) PlayerEconomyManager.Instance!.SpendMoney(2500, notify: false); // money spent is no step back
            Assert.Equal(i == 0 ? "cloud_created" : "Success", Save());
        }
    }

    [Fact]
    public void Whoever_played_on_both_has_to_choose_and_his_own_game_is_still_there_after_two_wrong_loads()
    {
        MemoryFolder laptop = new(), desktop = new();
        At(laptop);
        Deliver(1000);
        Save();
        At(desktop);
        Player.playerName = "Desktop";
        Deliver(500);
        Assert.Equal("local_kept", Load());
        // One job on either side: the desktop never loaded the laptop's copy, so neither game
        // continues the other, and both are offered for the choice.
        Assert.Equal((1, 1), (Cloud.Conflict!.Value.Cloud.jobsCompleted, Cloud.Conflict.Value.Local.jobsCompleted));
        // The second load replaces a game that came from the cloud itself. If it also replaced the
        // backup, the desktop's own game would be lost.
        for (int i = 0; i < 2; i++)
        {
            Assert.Equal("cloud_restored", Do(Cloud.ForceLoadCloudSaveFromUserRequest));
            Assert.Equal("Player", Player.playerName);
        }
        var kept = desktop.Files["Profile_backup_before_cloud_restore.bin"];
        Assert.True(SaveSystem.ImportSaveFileBytes(kept, backupExisting: false));
        Assert.Equal("Desktop", Player.playerName);
    }

    [Fact]
    public void A_copy_that_another_computer_made_since_is_not_replaced_unasked()
    {
        MemoryFolder laptop = new(), desktop = new();
        At(laptop);
        Deliver(90_000);
        Save();
        At(desktop);
        Load();
        // The newer copy now holds far less money than the laptop's save. The laptop is refused
        // all the same, as it has not seen this copy.
        PlayerEconomyManager.Instance!.SpendMoney(50_000, notify: false);
        Save();
        At(laptop);
        Deliver(10);
        Assert.Equal("cloud_has_more_progress", Save());
    }

    [Theory]
    [InlineData(CloudTrouble.Gone, SavedGamesFolderStatus.Gone), InlineData(CloudTrouble.Full, SavedGamesFolderStatus.Full)]
    [InlineData(CloudTrouble.NoFolder, "not_signed_in"), InlineData(CloudTrouble.Silent, "cloud_check_failed_folder_silent"), InlineData(CloudTrouble.Damaged, "cloud_envelope_invalid")]
    public void What_goes_wrong_with_the_folder_is_told_and_changes_nothing(CloudTrouble trouble, string says)
    {
        At(new MemoryFolder());
        Save();
        // A good copy is there before the trouble starts, so that damage from the failed save
        // would show in its bytes.
        var before = File.ReadAllBytes(Slot);
        Provider.Trouble = trouble;
        Deliver(100);
        Assert.Equal(says, Save());
        Assert.Equal(before, File.ReadAllBytes(Slot));
        Provider.Trouble = CloudTrouble.None;
        Assert.Equal("Success", Save());
    }

    /// <summary>
    /// Attribute arguments have to be compile-time constants; these keep the rows above short.
    /// </summary>
    static class SavedGamesFolderStatus
    {
        public const string Gone = "cloud_check_failed_folder_gone", Full = "cloud_check_failed_folder_full";
    }

    [Fact]
    public void A_write_that_comes_too_late_never_lands_on_a_newer_copy()
    {
        At(new MemoryFolder());
        var sleeping = new List<Action>();
        var before = Game.Assets.Background;
        // Work is collected here and not run, so the upload gets no answer and gives up with
        // folder_silent.
        Game.Assets.Background = sleeping.Add;
        Assert.Equal("folder_silent", Do(done => Cloud.UploadNow("manual", done)));
        Game.Assets.Background = before;
        Deliver(100);
        Save();
        var newer = File.ReadAllBytes(Slot);
        // The abandoned upload runs only now, after a newer save. It has to notice that its turn
        // is over, and must not leave a second file behind either.
        foreach (var work in sleeping) work();
        Assert.Equal(newer, File.ReadAllBytes(Slot));
        Assert.Single(Directory.GetFiles(shared));
    }

    [Fact]
    public void A_strangers_file_is_left_alone_and_kept_aside_by_whoever_insists()
    {
        At(new MemoryFolder());
        File.WriteAllText(Slot, "my diary");
        Assert.Equal("cloud_envelope_invalid", Save());
        Assert.Equal("cloud_envelope_invalid", Load());
        Assert.Equal("my diary", File.ReadAllText(Slot));
        // UploadNow goes ahead where Save refused, but the foreign file has to survive under
        // another name in the same folder.
        Assert.Equal("Success", Do(done => Cloud.UploadNow("manual", done)));
        Assert.Contains(Directory.GetFiles(shared), file => File.ReadAllText(file) == "my diary");
    }

    [Fact]
    public void Of_two_versions_the_stronger_stays_and_the_other_can_never_win_again()
    {
        At(new MemoryFolder());
        Save();
        var weaker = File.ReadAllBytes(Slot);
        Deliver(100);
        Save();
        var stronger = File.ReadAllBytes(Slot);
        // The weaker version takes the proper name and the stronger one the name of a conflicted
        // copy, so choosing by file name would pick wrongly.
        File.WriteAllBytes(Slot, weaker);
        File.WriteAllBytes(Path.Combine(shared, "Roadmirth_MainSave_v1 (laptop's conflicted copy).save"), stronger);
        Load();
        Assert.Equal(stronger, File.ReadAllBytes(Slot));
        Assert.Equal(2, Directory.GetFiles(shared).Length);
        // The loser still exists, but its name no longer begins like a save, which keeps it out of
        // a search by that beginning.
        Assert.Single(Directory.GetFiles(shared, "Roadmirth*"));
    }

    /// <summary>
    /// In the first row 5 levels and 3 trucks make eight steps of 300,000, the garage adds 200,000,
    /// 20 jobs add 25,000 each, and 1000 of money adds 100. In the second, negative money and jobs
    /// take nothing away and 300,000 is left.
    /// </summary>
    [Theory]
    [InlineData(5, 1000, 20, 3, 1, 0, 300_000 * 8 + 200_000 + 25_000 * 20 + 100)]
    [InlineData(0, -50, -3, 0, 0, 0, 300_000)]
    public void Progress_is_one_number(int level, int money, int jobs, int trucks, int garages, int properties, long score) =>
        Assert.Equal(score, CloudSaveEnvelope.CalculateProgressScore(level, money, jobs, trucks, garages, properties));

    /// <summary>
    /// Answers each operation with the given saves, so that the choice between versions can be
    /// tested without a device.
    /// </summary>
    sealed class Phone(params string[] saves) : AppleGameKitSaveProvider
    {
        protected override Reply Run(string operation, string fileName, byte[]? data) => new(true, operation, saves);
    }

    [Fact]
    public void Of_the_versions_on_a_phone_the_strongest_is_taken()
    {
        string Version(long score) => Convert.ToBase64String(Encoding.UTF8.GetBytes(new CloudSaveEnvelope { progressScore = score, saveSystemBytesBase64 = "AAAA" }.ToJson(false)));
        (bool, long?, string) Read(params string[] saves)
        {
            (bool, long?, string) result = default;
            Game.Add(new Phone(saves)).LoadBytes("slot", (success, bytes, message) => result = (success, bytes is { Length: > 0 } ? CloudSaveEnvelope.FromJson(Encoding.UTF8.GetString(bytes))?.progressScore : null, message));
            return result;
        }
        Assert.Equal((true, null, "cloud_save_not_found"), Read());
        Assert.Equal((true, 5, "cloud_loaded"), Read(Version(5)));
        // The strongest stands in the middle, so neither the first nor the last would do. The
        // message "resolve" tells that there was more than one.
        Assert.Equal((true, 9, "resolve"), Read(Version(5), Version(9), Version(7)));
        // One unreadable version fails the whole load, even beside a good one.
        Assert.Equal((false, null, "cloud_envelope_invalid"), Read(Version(5), "AAAA"));
        string refusal = "";
        Game.Add(new AppleGameKitSaveProvider()).SignIn((_, message) => refusal = message);
        Assert.Equal("icloud_device_required", refusal);
    }

    [Fact]
    public void After_a_load_nothing_of_the_game_before_comes_back()
    {
        At(new MemoryFolder());
        Player.playerName = "Loaded";
        Player.missionsCompleted = 3;
        Save();

        Game.Dispose();
        Game = new() { Folder = new MemoryFolder() };
        GameScenes.Begin(Game, FlatWorld.Register);
        Player.missionsCompleted = 1;
        RunUntil(() => Game.Scenes.Active.Name == GameScenes.Menu && !LoadingManager.Instance!.LoaderUI.IsShown);
        // Traces of the game before: a cooldown too long to run out during the test, and settings
        // that differ from those expected at the end.
        GameSessionManager.Instance!.QuickJobsManager!.CooldownManager.AddCooldown("only here", 100_000);
        GameSettingsService.Save(GameSettingsService.Load() with { shadowQuality = 4, musicVolume = .1f });
        Provider.Folder = shared;
        Assert.Equal("cloud_restored", Do(Cloud.ForceLoadCloudSaveFromUserRequest));
        // Lets the reload begin; otherwise the wait below could be met by the menu that is still
        // open.
        Game.Run(.1);
        RunUntil(() => Game.Scenes.Active.Name == GameScenes.Menu && !LoadingManager.Instance!.LoaderUI.IsShown);
        // Saving once more would bring back whatever a manager still held from the old game. The
        // shadow quality stays that of this computer, while the volume must not stay at .1.
        SaveSystem.SaveToDisk();
        Assert.Equal(("Loaded", 3, 4, .25f), (Player.playerName, Player.missionsCompleted, GameSettingsService.Load().shadowQuality, GameSettingsService.Load().musicVolume));
        Assert.False(GameSessionManager.Instance!.QuickJobsManager!.CooldownManager.IsOnCooldown("only here"));
    }
}
