/*
 * Runs the remote values and the analytics against LocalServices, whose Mood decides whether it
 * answers, refuses, fails or says nothing. The constructor makes a game over an in-memory folder,
 * installs the service and writes remote.json; nothing is fetched until Start adds FirebaseManager
 * and lets a fifth of a second pass. Tests therefore set the mood or log early events before
 * Start, then read FireRemoteConfig, the update count or services.Reports.
 */
namespace Roadmirth.Tests;

/// Remote values and analytics, with services that answer, refuse, fail or stay silent.
public sealed class ServicesTests : GameTest
{
    readonly LocalServices services;
    int updates;

    public ServicesTests()
    {
        Restart(new MemoryFolder());
        OutsideServices.Current = services = new(Game);
        FirebaseManager.OnRemoteConfigUpdated.Listen(Game, () => updates++);
        // One value of each kind: 9 and 7 are usable, 0 and -2 are out of range and read as .01
        // and 0, and "None", "" and "many" are no numbers, so the built-in 10,000, 20 and 15 hold.
        Game.Folder.Write("remote.json", """
            {"companion_spawn_pity":9,"remote_base_rate_per_km":0,"remote_xp_multiplier":-2,"starter_offer_enabled":false,
             "companion_money_cost":"None","companion_money_bond":"","companion_ad_bond":"many","companion_min_level_dog_shepherd":7}
            """u8);
    }

    void Start()
    {
        Game.Add(new FirebaseManager());
        Game.Run(.2);
    }

    [Fact]
    public void Remote_values_hold_once_they_are_active()
    {
        // The file is already there, yet before Start the built-in 4 counts, and the 3 is the
        // fallback handed in by the caller.
        Assert.Equal((4, 3), (FireRemoteConfig.COMPANION_SPAWN_PITY, FireRemoteConfig.CompanionMinLevel("dog_shepherd", 3)));
        Start();
        Assert.Equal((9, 7, 1), (FireRemoteConfig.COMPANION_SPAWN_PITY, FireRemoteConfig.CompanionMinLevel("dog_shepherd", 3), updates));
        Assert.Equal((.01f, 0f, false), (FireRemoteConfig.REMOTE_BASE_RATE_PER_KM, FireRemoteConfig.REMOTE_XP_MULTIPLIER, FireRemoteConfig.STARTER_OFFER_ENABLED));
        Assert.Equal((10_000, 20, 15), (FireRemoteConfig.COMPANION_MONEY_COST, FireRemoteConfig.COMPANION_MONEY_BOND, FireRemoteConfig.COMPANION_AD_BOND));
    }

    /// <summary>
    /// Refusal and failure still raise the update once, so listeners learn that the built-in values
    /// are final; silence raises nothing.
    /// </summary>
    [Theory, InlineData(Mood.Refuses, 1), InlineData(Mood.Fails, 1), InlineData(Mood.StaysSilent, 0)]
    public void Without_an_answer_the_built_in_values_hold(Mood mood, int expected)
    {
        services.Mood = mood;
        Start();
        Assert.Equal((4, expected), (FireRemoteConfig.COMPANION_SPAWN_PITY, updates));
        Game.Log.Errors.Clear();
    }

    [Fact]
    public void A_service_that_breaks_down_later_is_given_up()
    {
        Start();
        services.Mood = Mood.Fails;
        // Reading is what meets the failure. Two values are read and a single warning is logged,
        // so the first failure must switch the service off for the second.
        Assert.Equal((4, 35f), (FireRemoteConfig.COMPANION_SPAWN_PITY, FireRemoteConfig.REMOTE_BASE_RATE_PER_KM));
        Assert.Single(Game.Log.Warnings, text => text.Contains("unavailable"));
        services.Mood = Mood.Answers;
        // The service answers again, but the value stays 4 and does not go back to 9.
        Assert.Equal(4, FireRemoteConfig.COMPANION_SPAWN_PITY);
    }

    [Fact]
    public void Early_events_wait_for_the_service_and_the_oldest_give_way()
    {
        // The queue holds 50: of events 0 to 59 the first ten are dropped, so report 0 is event_10
        // and report 49 is event_59.
        for (int i = 0; i < 60; i++) FirebaseAnalyticsManager.LogEvent($"event {i}");
        Start();
        Assert.Equal(["event_10", "event_59"], [services.Reports[0], services.Reports[49]]);
    }

    [Fact]
    public void Names_and_values_are_made_safe()
    {
        Start();
        // The name is trimmed and put in lower case, and the inner space and the "!" become
        // underscores. Null values and blank keys are left out, empty text becomes "none", and 150
        // characters are cut to 100.
        FirebaseAnalyticsManager.LogEvent(" Job Completed! ", new Dictionary<string, object?>
        {
            ["Pay"] = 1.5f, ["fresh"] = true, ["missing"] = null, [" "] = 1, ["text"] = "", ["long"] = new string('x', 150),
        });
        FirebaseAnalyticsManager.LogEvent(new string('a', 45));
        Assert.Equal([$"job_completed_ pay=1.5 fresh=1 text=none long={new string('x', 100)}", new string('a', 40)], services.Reports[^2..]);
    }

    [Fact]
    public void Properties_go_out_one_a_frame_and_only_when_they_changed()
    {
        Start();
        FirebaseAnalyticsManager.EnsureInstance();
        // What the start itself reports must be out before the list is cleared, or it would mix
        // with the properties below.
        Game.Run(.5);
        services.Reports.Clear();
        // Nothing is sent at once, so 5, 6, 5 shrinks to one waiting value and the 6 is not
        // reported.
        foreach (var value in (string[])["5", "6", "5"]) FirebaseAnalyticsManager.SetUserProperty("player_level", value);
        FirebaseAnalyticsManager.SetUserProperty("payer_type", "payer");
        Assert.Empty(services.Reports);
        // A single frame sends player_level; payer_type has to wait for the next.
        Game.Run(1 / 60d);
        Assert.Equal(["player_level: 5"], services.Reports);
        Game.Run(1);
        FirebaseAnalyticsManager.SetUserProperty("player_level", "5");
        Game.Run(1);
        Assert.Equal(["player_level: 5", "payer_type: payer"], services.Reports);
    }

    [Fact]
    public void A_snapshot_tells_how_far_the_player_is()
    {
        FoundationObjects.AddTo(Game);
        // Fixed possessions, set before the first frame, supply the truck, garage and property
        // counts and the active truck in the expected text.
        FirebaseAnalyticsManager.CountPossessions = () => new(2, 1, "vehicle_truck01", 3);
        Game.Run(.5);
        FirebaseAnalyticsManager.LogProgressionSnapshot("job_completed");
        Assert.Equal("progression_snapshot source=job_completed player_level=1 money=2500 owned_truck_count=2 owned_garage_count=1 "
            + "owned_property_count=3 completed_jobs=0 iap_purchases=0 player_segment=Newbie", services.Reports[^1]);
        Assert.Contains("active_truck_id: vehicle_truck01", services.Reports);
    }
}
