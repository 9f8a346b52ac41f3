/*
 * Checks how properties earn, age, are bought and are saved. Open sets up the game with a level
 * and, if asked, an exact sum of money; Buy takes a property through discovery and purchase; Small
 * makes one with round numbers. Time goes into Tick and ApplyMaintenance as seconds, so most tests
 * jump over hours without running the game. Those about saving restart or reload and compare the
 * wallet with what PropertyManager and PropertyDiscoveryManager then know.
 */
using Roadmirth.Game.Garage;

namespace Roadmirth.Tests;

/// What properties earn while nobody looks, and that money and property always agree.
public sealed class PropertyTests : GameTest
{
    const string pump = "R1_PropertyPump", store = "R1_PropertyStore";

    /// <summary>
    /// These ask for the instance at each use, so after a restart they reach the managers of the
    /// new game.
    /// </summary>
    static PropertyManager Mine => PropertyManager.Instance;
    static PropertyDiscoveryManager Known => PropertyDiscoveryManager.Instance;
    static PlayerEconomyManager Wallet => PlayerEconomyManager.Instance!;

    void Open(int? money = null, int level = 40)
    {
        FoundationObjects.AddTo(Game);
        Game.Add(new GarageDatabase());
        Game.Add(new Thing("Properties", new PropertySystemBootstrap(), new PropertySimulationUpdater()));
        Game.Frame(1 / 60d);
        PlayerDataManager.Instance!.PlayerData.profile.currentLevel = level;
        // Adds the difference, which is negative when he has too much. Without a sum the wallet
        // stays as it was saved, which the tests that open a second time rely on.
        if (money is { } wanted) Wallet.AddMoney(wanted - Wallet.PlayerCurrentMoney, notify: false, playSound: false);
    }

    static PropertyBase Buy(string id)
    {
        // A place that is not discovered cannot be bought, so this has to come first.
        Known.Discover(id);
        Assert.True(PropertyPurchaseService.TryPurchase(id));
        return Mine.Find(id)!;
    }

    [Theory]
    [InlineData(4, null, null)]
    [InlineData(5, pump, null)]
    [InlineData(8, pump, "R2_PropertyPump")]
    public void The_next_to_save_for_is_the_cheapest_that_his_level_allows(int level, string? first, string? second)
    {
        Open(money: 500_000, level);
        Assert.Equal(first, Mine.GetNext()?.propertyId);
        // At level 5 the pump is the only one allowed, so nothing follows it. At level 8 its
        // purchase makes way for the next.
        if (first != null) Buy(first);
        Assert.Equal(second, Mine.GetNext()?.propertyId);
    }

    /// He had reached the level, and only then read that he lacked money.
    [Theory, InlineData(1, 0, "{0} · {1}"), InlineData(1, 50_000, "Required level: {0}"), InlineData(5, 0, "garage.noMoney"), InlineData(5, 50_000, null)]
    public void All_that_he_lacks_for_a_place_is_named_at_once(int level, int money, string? says)
    {
        Open(money, level);
        // The place costs 18,000 and needs level 5. If both are lacking, the two reasons are
        // joined in one text; if nothing is lacking, there is no text at all.
        Assert.Equal(says, SaleTerms.Lacks(price: 18_000, level: 5)?.Text);
    }

    static PropertyBase Small(bool isStore)
    {
        // 4000 to 8000 a day is 6000 in the middle, so an hour in good repair brings 250.
        PropertyDatabase.Instance.Initialize([new("small") { expectedIncomeMin = 4000, expectedIncomeMax = 8000 }, new("odd") { expectedIncomeMin = 1, expectedIncomeMax = 2 }]);
        var property = PropertyBase.New(isStore ? PropertyType.Warehouse : PropertyType.FuelStation, "small");
        property.Initialize(0);
        return property;
    }

    /// Hours since the last repair; what one hour brings then; how much there is after the whole time in one step.
    [Theory]
    [InlineData(false, 5.9f, MaintenanceState.Excellent, 250, 1475)]
    [InlineData(false, 6, MaintenanceState.Good, 200, 1200)]
    [InlineData(false, 12, MaintenanceState.Poor, 125, 1500)]
    [InlineData(false, 24, MaintenanceState.Critical, 62.5f, 1500)]
    [InlineData(true, 24, MaintenanceState.Critical, 100, 2400)]
    [InlineData(false, 40, MaintenanceState.Closed, 0, 0)]
    public void Income_falls_with_the_age_of_the_last_repair(bool isStore, float hours, MaintenanceState state, float hourly, float stored)
    {
        Open();
        var property = Small(isStore);
        // The whole time is paid at the rate that holds at its end. After 12 hours in one step the
        // rate is 125, so 1500 are stored, although the first hours alone would have brought 250
        // each. After 40 hours the place is closed and the step brings nothing.
        property.Tick(hours * 3600);
        Assert.Equal(state, property.maintenanceState);
        Assert.Equal((hourly, stored), (property.GetHourlyIncome(), property.storedIncome));
        // A repair brings the full 250 an hour back and leaves the stored income as it is.
        property.ApplyMaintenance(hours * 3600);
        Assert.Equal((250, stored), (property.GetHourlyIncome(), property.storedIncome));
        // 1000 hours at 250 would be 250,000, but the store is full at 24 times 250.
        property.GenerateIncome(1000);
        Assert.Equal(6000, property.storedIncome); // a day's worth at most
        // Collecting from afar costs a tenth: 600 of the 6000.
        Assert.Equal(5400, property.CollectIncome(remote: true));
    }

    [Fact]
    public void A_clock_that_was_once_wrong_stops_no_income()
    {
        Open();
        var property = Small(isStore: false);
        // The property begins far in the future of the times that follow. The first Tick must
        // accept the earlier clock, so that the hour after it pays its 250.
        property.Initialize(1e8f);
        property.Tick(1000);
        property.Tick(1000 + 3600);
        Assert.Equal(250, property.storedIncome, 1f);
    }

    /// Seconds since 2026 began; a machine whose battery is empty wakes up long before.
    [Theory, InlineData(3 * 3600), InlineData(-8e8f)]
    public void A_clock_that_is_set_back_for_a_while_pays_no_hour_twice_and_ages_no_repair(float wrong)
    {
        Open();
        const float now = 5 * 3600;
        var property = Small(isStore: false);
        property.Tick(now);
        property.ApplyMaintenance(now);
        property.Tick(wrong);
        // The five hours up to now have brought 1250. If the wrong time became the new beginning,
        // going from 3 back to 5 hours would pay 500 a second time. Only the hour that follows is
        // new and brings 250.
        property.Tick(now);
        Assert.Equal((1250, MaintenanceState.Excellent), (property.storedIncome, property.maintenanceState));
        property.Tick(now + 3600);
        Assert.Equal((1500, MaintenanceState.Excellent), (property.storedIncome, property.maintenanceState));
    }

    [Fact]
    public void What_keeps_him_from_buying_is_told_in_its_order()
    {
        // One coin below the price of 75,000 and one level below the 6 that is needed. Each step
        // below takes one obstacle away, and the next in the order is then named.
        Open(money: 74_999, level: 5);
        PropertyPurchaseBlockReason Why(string id) => Known.CanPurchaseWithReason(id, PlayerLevelManager.Instance!.GetPlayerLevel(), Wallet.PlayerCurrentMoney);
        Assert.Equal((PropertyPurchaseBlockReason.PropertyNotFound, PropertyPurchaseBlockReason.NotDiscovered), (Why("nowhere"), Why(store)));
        Known.Discover(store);
        Assert.Equal(PropertyPurchaseBlockReason.LevelTooLow, Why(store));
        PlayerDataManager.Instance!.PlayerData.profile.currentLevel = 6;
        Assert.Equal(PropertyPurchaseBlockReason.NotEnoughMoney, Why(store));
        Assert.False(PropertyPurchaseService.TryPurchase(store));
        Wallet.AddMoney(1, notify: false, playSound: false);
        Buy(store);
        Assert.Equal((0, PropertyPurchaseBlockReason.AlreadyOwned), (Wallet.PlayerCurrentMoney, Why(store)));
    }

    [Fact]
    public void After_a_power_cut_at_any_step_money_and_property_agree()
    {
        bool isRepaired = false;
        CutPowerAtEveryStep(
            () =>
            {
                // Exactly the price of the pump and of one repair, so each step of the deal leaves
                // a different sum.
                Open(money: 18_000 + 1_500);
                Known.Discover(pump);
                Mine.SaveProperties();
            },
            () =>
            {
                PropertyPurchaseService.TryPurchase(pump);
                isRepaired = Mine.Repair(Mine.Find(pump)!);
            },
            isWhole =>
            {
                Open();
                Assert.True(Known.isDiscovered(pump) && isRepaired);
                bool isOwned = Known.IsPropertyOwned(pump);
                // If he owns the pump, he has 1,500 before the repair and 0 after it. If not,
                // nothing may be missing from the 19,500.
                Assert.Contains(Wallet.PlayerCurrentMoney, isOwned ? new[] { 1_500, 0 } : [19_500]);
                Assert.Equal(isOwned, Mine.Find(pump) != null);
                // Only a run that was cut short may leave him without the pump.
                Assert.True(isOwned || !isWhole);
            });
    }

    [Fact]
    public void He_is_paid_for_the_night_and_a_save_without_properties_leaves_none()
    {
        Open(money: 1_000_000);
        Buy(pump);
        Mine.SaveProperties();
        SaveSystem.SaveToDisk();
        var morning = Game.Clock.Utc.AddHours(5);
        Restart(Game.Folder);
        // The clock is set after the restart and before Open, so the saved properties are loaded
        // five hours later.
        Game.Clock.Source = () => morning;
        SaveSystem.SetString(PropertyManager.SAVEKEY, SaveSystem.GetString(PropertyManager.SAVEKEY).Replace("\"R1_PropertyStore\"", "\"elsewhere\""));
        Open();
        // This pump brings 8000 a day, which makes about 1667 in five hours. The margin of 3
        // leaves room for the moments that the game itself runs.
        Assert.Equal(5 * 8000 / 24f, Mine.Find(pump)!.storedIncome, 3f);
        // The money is read before Collect pays, since the two are evaluated from left to right.
        int before = Wallet.PlayerCurrentMoney, paid = Mine.Collect(Mine.Find(pump)!);
        Assert.Equal((before + paid, 0), (Wallet.PlayerCurrentMoney, Mine.Find(pump)!.storedIncome));
        Assert.Contains("elsewhere", SaveSystem.GetString(PropertyManager.SAVEKEY)); // of another edition of the game

        SaveSystem.DeleteKey(PropertyManager.SAVEKEY);
        // Loading without a record has to empty what is in memory, both the owned and the
        // discovered, and not just add to it.
        Mine.LoadProperties();
        Assert.Empty(Mine.GetOwnedProperties());
        Assert.False(Known.IsPropertyOwned(pump) || Known.isDiscovered(pump));
    }
}
