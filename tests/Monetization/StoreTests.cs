/*
 * Tests the store's packs and the offers that come up by themselves in the garage. Begin starts
 * the game over a folder in memory, sets player, truck, sales and garages, and builds the menu
 * scene; a test then takes packs directly or presses keys, and reads money, trucks and the topmost
 * screen. A second Begin in the same test loads what the first one saved, which is how lasting
 * effects are checked. Time is moved through a field that the game's clock reads.
 */
using Roadmirth.Game.Companions;
using Roadmirth.Game.Garage;
using Roadmirth.Game.Monetization;
using Roadmirth.Game.Shell;

namespace Roadmirth.Tests;

/// What the store hands out, and what offers itself in the garage.
public sealed class StoreTests : GameTest
{
    /// <summary>
    /// xUnit makes a new instance for each test case, so saves outlast a Begin but not a test.
    /// </summary>
    readonly MemoryFolder folder = new();
    /// <summary>
    /// Added to the clock's first day. The clock's source reads it at each call, so a change counts
    /// at once, even without a new Begin.
    /// </summary>
    TimeSpan later;

    void Begin(int level)
    {
        Restart(folder);
        // Must follow Restart, since the source belongs to the game that runs now. Real seconds
        // are added on top, so checks near a limit need some room.
        Game.Clock.Source = () => Roadmirth.Engine.Clock.FirstDay + later + TimeSpan.FromSeconds(Game.Clock.RealNow);
        FoundationObjects.AddTo(Game);
        GivenTruck.Save("vehicle_truck02");
        Game.Add(new Thing("Sales", new SaleManager()));
        Game.Add(new Thing("Garages", new GarageDatabase()));
        Game.Frame(0);
        (PlayerDataManager.Instance!.PlayerData.missionsCompleted, PlayerDataManager.Instance.PlayerData.profile.currentLevel) = (9, level);
        // Marks both lessons as seen, so that the tests meet the garage without them.
        foreach (var lesson in (string[])[TutorialManager.GarageTutorialId, TutorialManager.PropertiesTutorialId]) SaveSystem.SetBool(TutorialManager.GetLevelTutorialShownKey(lesson), true);
        MenuScene.Build(Game.Scenes.Active);
        Game.Run(.2);
    }

    static int Money => PlayerEconomyManager.Instance!.PlayerCurrentMoney;
    static bool Owns(string truck) => TruckGarageManager.Instance!.IsOwned(truck);
    static Screen? Top => GarageUIHandler.Instance!.Screen!.Canvas!.Top;

    [Fact]
    public void Money_rests_until_the_day_changes()
    {
        Begin(level: 30);
        var pack = StoreItems.Get("money_pack1")!;
        int before = Money;
        // Ten takes add 200 in total: the first one pays, and the other nine change nothing.
        for (int i = 0; i < 10; i++) pack.Take();
        Assert.Equal(before + 200, Money);
        // Noon plus 11.9 hours is 23:54 of the same day, and 12.1 hours make it 00:06 of the next.
        // The change of date counts, not 24 hours since the taking.
        later = TimeSpan.FromHours(11.9); // the first day begins at noon
        Assert.True(pack.IsTaken);
        later = TimeSpan.FromHours(12.1);
        Assert.True(pack.Take());
    }

    [Fact]
    public void A_pack_is_taken_once_with_all_that_is_in_it_and_its_sale_ends()
    {
        Begin(level: 30);
        var pack = SaverOffer.Pack;
        // The sale has to run beforehand, or its end after the taking would prove nothing.
        SaleManager.Instance!.ActivateSale(Content.Only<SaleDatabase>().Get("Saver pack")!, "test");
        int before = Money, writes = SaveSystem.DiskWriteCount;
        for (int i = 0; i < 10; i++) pack.Take();
        // One write for ten takes: money, truck and the mark of being taken go to disk together,
        // and refused takes write nothing.
        Assert.Equal((before + 80_000, writes + 1), (Money, SaveSystem.DiskWriteCount));
        Assert.True(Owns("vehicle_truck03"));
        Assert.False(SaleManager.Instance.HasAnyActiveSale());
        // Loads from the same folder: the pack stays taken, and its money isn't paid a second
        // time.
        Begin(level: 30);
        Assert.True(pack.IsTaken && Owns("vehicle_truck03"));
        Assert.Equal(before + 80_000, Money);
    }

    [Fact]
    public void With_keys_alone_he_looks_in_takes_something_and_leaves()
    {
        Begin(level: 7);
        int before = Money;
        ShopManager.OpenStore();
        Game.Run(.5);
        var shop = Assert.IsType<ShopManager>(Top);
        Assert.Equal(1, PlayerDataManager.Instance!.PlayerData.storeVisits);
        // Enter works without a choice made first, so the store opens with something takeable in
        // focus. The second Enter hits the same pack, now taken, and pays nothing.
        Press(Scan.Enter);
        Assert.Equal(before + 200, Money);
        Press(Scan.Enter);
        Assert.Equal(before + 200, Money);
        Press(Scan.Escape);
        Assert.IsType<GarageScreen>(Top);
        Assert.False(shop.IsOpen);
    }

    /// Three payments for the dog that knows him already, five for each of the others.
    [Fact]
    public void All_pets_at_once_cost_as_much_as_one_after_the_other()
    {
        Begin(level: 3);
        CompanionManager.AddBond("dog_shepherd", 45, BondSource.Debug);
        // 18 payments are 3 for the dog with a bond of 45 and 3 times 5 for the others. The money
        // at the start must be less than this, or the first Take would succeed.
        int before = Money, price = 18 * CompanionManager.MoneyCost;
        // The tuple is evaluated from left to right, so the cat and the money are read after the
        // refused Take and show that it changed nothing.
        Assert.Equal((price, false, false, before), (PetsOffer.Pack.Price, PetsOffer.Pack.Take(), CompanionManager.IsUnlocked("cat_house"), Money));
        PlayerEconomyManager.Instance!.AddMoney(price, notify: false, playSound: false);
        Assert.Equal((true, true, before), (PetsOffer.Pack.Take(), PetsOffer.AllPetsUnlocked(), Money));
    }

    /// The one who owns the first truck of the pack gets the other.
    [Theory, InlineData("A", "vehicle_truck06"), InlineData("B", "vehicle_truck06")]
    public void The_starter_pack_has_a_truck_that_he_lacks(string drawn, string expected)
    {
        // Variant A holds vehicle_truck01 as long as he lacks it; once it is granted, resolving
        // must turn to vehicle_truck06. Variant B holds that one from the start and stays as it
        // is.
        Begin(level: 30);
        StarterOffer.SaveVariant(drawn);
        TruckGarageManager.Instance!.GrantTruckReward("vehicle_truck01", false, "test", true);
        StarterOffer.ResolveVariantForShow();
        Assert.Equal(expected, Assert.Single(StarterOffer.Pack.Given).truckId);
    }

    /// Its card goes on showing what he got, and its pop-up says that he has it.
    [Theory, InlineData("A", "vehicle_truck01"), InlineData("B", "vehicle_truck06")]
    public void A_pack_that_was_taken_still_shows_his_truck_and_gives_nothing_more(string drawn, string truck)
    {
        Begin(level: 7);
        StarterOffer.SaveVariant(drawn);
        StarterOffer.Pack.Take();
        // A pending upsell could put the saver panel on top, where the end of this test expects
        // the garage.
        SaverOffer.UpsellPending = false;
        Assert.Equal((truck, drawn), (Assert.Single(StarterOffer.Pack.Given).truckId, StarterOffer.SavedVariant));
        int before = Money;
        StarterOfferPanel.Show(OfferTrigger.Console);
        // The panel takes no key at first, so Enter would be lost without this wait. With the
        // claim button off, Enter only closes the panel.
        Game.Run(1);
        var panel = Assert.IsType<StarterOfferPanel>(Top);
        Assert.False(panel.claimButton.Enabled);
        Press(Scan.Enter);
        Assert.Equal(before, Money);
        Assert.IsType<GarageScreen>(Top);
    }

    [Theory, InlineData(false), InlineData(true)]
    public void Who_reads_the_statistics_learns_whether_the_saver_pack_followed_the_starter_pack(bool hasStarter)
    {
        Begin(level: 7);
        if (hasStarter) StarterOffer.Pack.Take();
        SaverOfferPanel.Show(OfferTrigger.MenuBanner);
        // The three values are matched as one piece of text, so their order and spacing count too.
        // The level is the one given to Begin.
        Assert.Contains(((LocalServices)OutsideServices.Current).Reports, report => report.StartsWith("offer_shown offer_id=saver") && report.Contains($" deal_timer=1 starter_owned={(hasStarter ? 1 : 0)} player_level=7"));
    }

    [Fact]
    public void Nothing_is_offered_before_level_25()
    {
        Begin(level: 24);
        // Eight seconds are ample: at level 30 an offer is up within three.
        Game.Run(8);
        Assert.IsType<GarageScreen>(Top);
    }

    [Fact]
    public void A_pack_that_was_closed_stays_away_for_three_days()
    {
        Begin(level: 30);
        Game.Run(2);
        Assert.IsAssignableFrom<OfferPanel>(Top);
        Press(Scan.Escape);
        Game.Run(3);
        Assert.IsType<GarageScreen>(Top);
        // One hour on each side of 72. The offset is set before Begin, so the game already starts
        // at the later time. Nothing was shown at 71 hours, so 73 still counts from the first
        // closing.
        foreach (var (hours, comes) in new[] { (71, false), (73, true) })
        {
            later = TimeSpan.FromHours(hours);
            Begin(level: 30);
            Game.Run(2);
            Assert.Equal(comes, Top is OfferPanel);
        }
    }

    [Fact]
    public void It_takes_no_key_at_first_and_after_the_starter_pack_comes_the_saver()
    {
        Begin(level: 30);
        StarterOffer.SaveVariant("B");
        // Either offer may come first; the variant saved above only matters if it is the starter
        // pack.
        Assert.True(RunUntil(static () => Top is OfferPanel) < 3);
        if (Top is SaverOfferPanel) return; // chance gave him the other
        // Pressed and released by hand, as soon as the panel is up: it must still be there
        // afterwards. A second later the same panel obeys Enter.
        Game.Input.Press(Scan.Escape);
        Game.Run(.1);
        Game.Input.Release(Scan.Escape);
        Assert.IsType<StarterOfferPanel>(Top);
        Game.Run(1);
        Press(Scan.Enter);
        Assert.True(Owns("vehicle_truck06"));
        Game.Run(3);
        Assert.IsType<SaverOfferPanel>(Top);
        Press(Scan.Escape);
        // Long enough for a further offer to show itself; none may follow the saver.
        Game.Run(5);
        Assert.IsType<GarageScreen>(Top);
    }
}
