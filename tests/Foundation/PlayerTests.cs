/*
 * Plays short stretches of a game on a memory disk and restarts it to see what of the player's
 * money, levels and sessions was kept. There are two ways to restart: Start closes the old game
 * properly, so that it may still save, while Kill undoes whatever closing wrote. A test that wants
 * proof that something was on disk already must use Kill. The managers are reached through their
 * current Instance, and each new game brings its own.
 */
using Roadmirth.Game.Environment;
using Roadmirth.Game.Shell;

namespace Roadmirth.Tests;

/// The player's record, money and levels, from the first start to the next one.
public sealed class PlayerTests : GameTest
{
    readonly MemoryFolder disk = new();

    public PlayerTests() => Start();

    /// <summary>
    /// The old game is disposed first and may write to the disk while it closes. The new one then
    /// reads the same disk, and one frame is run so that its parts have started.
    /// </summary>
    void Start()
    {
        Game.Dispose();
        Game = new() { Folder = disk };
        FoundationObjects.AddTo(Game);
        Game.Frame(1 / 60d);
    }

    /// As if the process had been killed: nobody saves.
    void Kill()
    {
        // The files are copied before Dispose and put back after it, because closing the game
        // saves. Without the copy a lost write would go unnoticed.
        var left = new MemoryFolder();
        foreach (var (name, bytes) in disk.Files) left.Files.Add(name, bytes);
        Game.Dispose();
        disk.Files.Clear();
        foreach (var (name, bytes) in left.Files) disk.Files.Add(name, bytes);
        Start();
    }

    /// <summary>
    /// Looked up at each use, since a restart replaces the managers and a kept reference would
    /// point into the closed game.
    /// </summary>
    static PlayerDataManager Player => PlayerDataManager.Instance!;
    static PlayerEconomyManager Wallet => PlayerEconomyManager.Instance!;
    static PlayerLevelManager Levels => PlayerLevelManager.Instance!;

    [Fact]
    public void A_new_player_begins_with_money_and_a_title()
    {
        var data = Player.PlayerData;
        Assert.Equal((2500, 1, 1, "Rookie Trucker"), (Wallet.PlayerCurrentMoney, Levels.GetPlayerLevel(), data.totalPlaySessions, data.profile.currentTitle));
        Assert.Equal(("WorldRegion1", "Null", 10f), (data.worldData.currentWorldRegionID, data.worldData.quickJobWorldRegionID, data.worldData.currentGameTime));
    }

    [Fact]
    public void Two_charges_within_a_second_are_both_paid_after_a_kill()
    {
        Game.Run(seconds: 2);
        Wallet.SpendMoney(100, notify: false);
        Game.Run(seconds: .5);
        // Half a second after the first charge the throttle is still closed, so this one has to be
        // written later by itself. After the kill 2500 - 100 - 30 = 2370 is left.
        Wallet.SpendMoney(30, notify: false);
        Game.Run(seconds: 3);
        int writes = SaveSystem.DiskWriteCount;
        Kill();
        Assert.Equal((2370, 2), (Wallet.PlayerCurrentMoney, writes));
    }

    [Fact]
    public void Money_and_what_it_paid_for_reach_the_disk_together()
    {
        Game.Run(seconds: 2);
        // This write closes the throttle, so the charge below cannot save by itself. The end of
        // the batch has to write truck and money together: 2500 + 10 - 2000 = 510.
        Wallet.AddMoney(10, notify: false, playSound: false);
        using (SaveSystem.Batch())
        {
            SaveSystem.SetString("truck", "mine");
            SaveSystem.SaveToDisk();
            Wallet.SpendMoney(2000, notify: true); // the throttle holds this one back
        }
        Kill();
        Assert.Equal((510, "mine"), (Wallet.PlayerCurrentMoney, SaveSystem.GetString("truck")));
    }

    [Fact]
    public void Nobody_pays_for_what_he_does_not_get()
    {
        Game.Run(seconds: 2);
        Wallet.SpendMoney(1, notify: false); // the throttle is closed now
        // He has 2499, one too little. The next purchase fails while it is handed over and must
        // cost nothing either, so after the last one 2499 - 2000 = 499 is left.
        Assert.False(Wallet.Buy(2500, () => SaveSystem.SetString("truck", "too dear")));
        Assert.False(Wallet.Buy(100, () => throw new InvalidOperationException("no room")));
        Assert.Contains("no room", TakeError());
        Assert.True(Wallet.Buy(2000, () => SaveSystem.SetString("truck", "mine")));
        Kill();
        Assert.Equal((499, "mine"), (Wallet.PlayerCurrentMoney, SaveSystem.GetString("truck")));
    }

    [Fact]
    public void Money_announces_itself_and_may_become_a_debt()
    {
        List<int> balances = [], notices = [];
        Wallet.OnMoneyChanged.Listen(Game, balances.Add);
        Wallet.OnMoneyChangedNotify.Listen(Game, notices.Add);
        Assert.True(Wallet.CanAfford(2500) && !Wallet.CanAfford(2501));
        // SpendMoney does not ask whether he can afford it: 2500 - 2600 = -100. The first event
        // carries the new balance, the second the change, and that only where notify is true.
        Wallet.SpendMoney(2600, notify: true);
        Wallet.AddMoney(0, notify: true, playSound: false);
        Wallet.AddMoney(-20, notify: false, playSound: false);
        Assert.Equal([-100, -100, -120], balances);
        Assert.Equal([-2600, 0], notices);
        // Balance and earnings stop at the largest int, where a plain sum would turn negative.
        Wallet.AddMoney(int.MaxValue, false, false);
        Wallet.AddMoney(int.MaxValue, false, false);
        Assert.Equal((int.MaxValue, int.MaxValue), (Wallet.PlayerCurrentMoney, Player.PlayerData.coinsEarned));
    }

    [Fact]
    public void Experience_becomes_levels_titles_and_money()
    {
        var ups = new List<LevelUpResult>();
        // Level 1 takes 218 and level 2 takes 329, so 600 - 218 - 329 = 53 remain at level 3. The
        // negative amount takes nothing away and adds no level to the list.
        Levels.AddXP(600, ups);
        Levels.AddXP(-5, ups);
        Assert.Equal((3, 53, 2500 + 1500 + 1900), (Levels.GetPlayerLevel(), Levels.GetPlayerXP(), Wallet.PlayerCurrentMoney));
        Assert.Equal([(2, 1500), (3, 1900)], ups.Select(up => (up.level, up.TotalMoneyReward)));
        Levels.AddXP(10_000);
        Assert.Equal("Road Veteran", Player.PlayerData.profile.currentTitle);
    }

    /// <summary>
    /// A money of 0 means that the reward is not checked in that row. Levels below 1 count as 1, so
    /// -4 gives the figures of level 1.
    /// </summary>
    [Theory]
    [InlineData(1, 218, 1100), InlineData(2, 329, 1500), InlineData(3, 449, 1900), InlineData(5, 706, 2800), InlineData(10, 1427, 5100)]
    [InlineData(25, 4036, 0), InlineData(50, 9353, 27_500), InlineData(100, 22_418, 60_000), InlineData(-4, 218, 1100)]
    public void The_curves_have_their_figures(int level, int experience, int money)
    {
        Assert.Equal(experience, PlayerLevelManager.GetXPToNextLevelForLevel(level));
        if (money > 0) Assert.Equal(money, Levels.levelInfo!.CalculateFormulaMoneyReward(level));
    }

    [Fact]
    public void A_level_announces_only_what_it_grants()
    {
        Game.Dispose();
        Game = new() { Folder = disk };
        // The garage in this table is not granted, so neither the result nor the preview may name
        // it. The titles overlap from 5 to 10, and at level 7 the first in the list wins.
        var promised = new PlayerLevelInfoSO([new(1, 10, "First"), new(5, 20, "Second")], [new(2, LevelRewardType.GarageUnlock, rewardId: "garage2")]);
        foreach (var part in (Component[])[new SaveSystemSetup(), new PlayerDataManager(), new PlayerLevelManager { levelInfo = promised }]) Game.Add(part);
        Game.Frame(1 / 60d);
        var ups = new List<LevelUpResult>();
        Levels.AddXP(218, ups);
        Assert.Equal(LevelRewardType.Money, Assert.Single(ups[0].rewards).rewardType);
        Assert.Equal(LevelRewardType.Money, Assert.Single(Levels.GetLevelUpRewardPreview(2).rewards).rewardType);
        // Read from the record, because this game has no PlayerEconomyManager. The level pays all
        // the same: 2500 + 1500 = 4000.
        Assert.Equal((4000, "First"), (Player.PlayerData.profile.currentMoney, Levels.GetTitleForLevel(7)));
    }

    [Fact]
    public void A_restored_save_replaces_what_everybody_knows()
    {
        Wallet.AddMoney(1000, false, false);
        Levels.AddXP(250);
        SaveSystem.SaveToDisk();
        var cloud = SaveSystem.ExportSaveFileBytesExcludingKeys([]);
        Wallet.SpendMoney(3000, false);
        Assert.True(SaveSystem.ImportSaveFileBytes(cloud, true));
        // Experience gained after the import must build on the restored record. Had the level
        // manager kept the old one, this would bring back the 3000 spent after the export.
        Levels.AddXP(10);
        SaveSystem.SaveToDisk();
        Kill();
        Assert.Equal((2500 + 1000 + 1500, 2, 250 - 218 + 10), (Wallet.PlayerCurrentMoney, Levels.GetPlayerLevel(), Levels.GetPlayerXP()));
    }

    [Fact]
    public void An_unreadable_player_begins_anew_and_the_old_text_is_kept()
    {
        SaveSystem.Closing.Listen(Game, () => SaveSystem.SetString("PlayerData", "{oops")); // the last word
        Start();
        Assert.Equal((2500, "{oops"), (Wallet.PlayerCurrentMoney, SaveSystem.GetString("PlayerData_unreadable")));
    }

    [Fact]
    public void A_session_ends_once_and_the_absence_is_measured()
    {
        // Session length is in minutes, so 90 seconds are 1.5. Minimising ends the session, and
        // neither the 30 seconds after it nor the closing may change its length.
        Game.Run(seconds: 90);
        Game.Minimised.Send(true);
        var data = Player.PlayerData;
        float length = data.lastSessionLength;
        Assert.Equal(1.5f, length, .01f);
        Game.Run(seconds: 30);
        Start(); // the window is closed while it is minimised
        Assert.Equal((length, 2), (Player.PlayerData.lastSessionLength, Player.PlayerData.totalPlaySessions));
        Player.SimulateLastLogin48h();
        Assert.Equal(48, Player.PlayerData.hoursSinceLastLogin, .001);
        Player.SimulateLastLoginHoursAgo(-5);
        Assert.Equal(0, Player.PlayerData.hoursSinceLastLogin);
    }

    [Fact]
    public void Who_is_asked_whether_he_wants_to_leave_and_stays_has_not_left()
    {
        var question = new PopupBase();
        Game.Add(new Thing("Quit", question));
        Game.Run(seconds: 60);
        // Asking already saves, as if he left now. Once he stays, the last login has to move on to
        // the moment the game really closes, two minutes later.
        question.AskToQuit();
        question.CancelButton.Clicked!();
        Game.Run(seconds: 120);
        long left = Game.Clock.Utc.Ticks;
        Start();
        Assert.Equal(left, Player.PlayerData.lastLoginUtcTicks);
    }

    [Fact]
    public void Behaviour_becomes_scores()
    {
        var data = Player.PlayerData;
        // A failure adds 30 and a delivery then leaves 85% of it, 25.5, so the order of these two
        // calls matters.
        Player.OnMissionFailed();
        Player.OnMissionCompleted(400);
        Assert.Equal(30 * .85f, data.frustrationIndex, .001f);
        Assert.Equal((80f, 1), (data.avgPreferredMissionLengthSeconds, data.longMissionsCompleted));
        (data.missionsCompleted, data.avgSessionLengthSeconds, data.rewardedAdsWatched, data.coinsEarned) = (10, 900, 9, 50);
        Player.OnFreeRewardClaimed();
        Player.OnCoinsSpent(50, save: false);
        Assert.Equal(100, data.engagementScore, .001f);
        Player.OnGameHourChange(605, 3, WeatherType.Foggy);
        Start();
        Assert.Equal((605f, 3, WeatherType.Foggy),
            (Player.PlayerData.worldData.currentGameTime, Player.PlayerData.worldData.currentDay, Player.PlayerData.worldData.currentWeather));
    }

    [Fact]
    public void A_player_belongs_to_the_first_segment_that_fits()
    {
        var data = Player.PlayerData;
        Assert.Equal(PlayerSegmentDefinition.SegmentType.Newbie, Player.EvaluatePlayerSegment(data));
        // Each step adds a mark and leaves the earlier ones in place, so a purchase counts before
        // 72 hours of absence, and those before being new.
        data.hoursSinceLastLogin = 72;
        Assert.Equal(PlayerSegmentDefinition.SegmentType.Lapsed, Player.EvaluatePlayerSegment(data));
        data.iapPurchases = 1;
        Assert.Equal(PlayerSegmentDefinition.SegmentType.Spender, Player.EvaluatePlayerSegment(data));
        Assert.Equal(Player.Options.DefaultIcon, Player.GetPlayerAvatarByIndex(-1));
    }
}
