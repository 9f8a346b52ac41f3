/*
 * Checks purchases at the roadside in the running world: a garage with the show that follows, and
 * properties that are found, bought and emptied. StandAt writes place, money and level before Go
 * enters the world, so the truck begins on the mark. From there the tests press keys, let time
 * pass and read the screens through Ui. Where the approach matters, a local Stand moves the truck
 * to a distance before the mark, and BuyGarage makes the purchase for the tests about what comes
 * after it.
 */
using Roadmirth.Game.Drive;
using Roadmirth.Game.Garage;
using Roadmirth.Game.Navigation;
using Roadmirth.Game.Shell;
using Roadmirth.World;

namespace Roadmirth.Tests;

/// What is bought at the roadside, with keys alone.
public sealed class RoadPurchaseTests : WorldTest
{
    const string lighthouse = "R2_Garage", store = "R2_PropertyStore";

    static RegionRecord Bay => RegionRecord.Get("WorldRegion2")!;
    GameUiManager Ui => GameUiManager.Instance!;
    WorldGarage Hall => Game.Find<WorldGarage>()!;
    static PlayerEconomyManager Wallet => PlayerEconomyManager.Instance!;

    /// His truck stands on a mark of the bay.
    void StandAt(Place place, string mark, int money, int level = 12)
    {
        Menu();
        // Menu has to come before this, because the active truck is read from the database it sets
        // up.
        var (truck, its, at) = (GarageDatabase.Instance!.GetData().activeTruckId, WorldDatabase.Instance!.Find(Bay.Id)!, place.Services!.First(service => service.Kind == mark));
        TruckLocationSave.SaveTruckRegion(truck, Bay.Id, isFront: true);
        // The mark is given within its region, so the positions of the parent and of the region
        // are added. The truck is set down .3 above the ground.
        TruckLocationSave.SaveExistingVehicleStateAtPosition(truck, its.ParentPosition(isFront: true) + its.worldPosition + at.At + Vector3.UnitY * .3f, Turns.Of(0, (float)at.Heading));
        Wallet.AddMoney(money - Wallet.PlayerCurrentMoney, notify: false, playSound: false);
        PlayerDataManager.Instance!.PlayerData.profile.currentLevel = level;
        // This tutorial counts as already shown, so that it does not come up over the screens
        // under test.
        SaveSystem.SetBool(TutorialManager.GetLevelTutorialShownKey(TutorialManager.PropertiesTutorialId), true);
        Go();
        Game.Run(2);
    }

    void BuyGarage()
    {
        StandAt(Bay.Stops.First(stop => stop.Id == lighthouse), "GarageBuy", money: 41_000);
        Assert.Equal("Lighthouse Garage", Assert.IsType<Offer>(Ui.DriverScreen.Here.Top).Title.Words.Text);
        Press(Scan.F);
        Game.Run(.5);
        Assert.IsType<GaragePurchasePanel>(Ui.Front.Top);
        // He is held as soon as the panel is open, and is let go only when the show is over.
        Assert.True(Game.Find<Driver>()!.Holds);
        Press(Scan.Enter);
        // The garage costs 40,000, so 1,000 of the 41,000 are left.
        Assert.Equal((1_000, true), (Wallet.PlayerCurrentMoney, GarageDatabase.Instance!.IsGarageOwned(lighthouse)));
    }

    /// With the nose of his truck on the mark he has come.
    [Fact]
    public void The_GPS_ends_where_he_is_offered_what_it_led_to()
    {
        // At 35 the truck is still on its way and the route stays. At 11 its own position is still
        // short of the mark, but that has to count as arrived.
        const float away = 35, nose = 11; // metres
        // 100 is far below the price: the offer appears and the route ends even if he cannot pay.
        StandAt(Bay.Stops.First(stop => stop.Id == lighthouse), "GarageBuy", money: 100);
        var (mark, turn) = (Truck.Thing.WorldPosition, Truck.Thing.WorldRotation);
        Stand(away);
        NextGoal.PlaceId = lighthouse;
        Game.Run(1);
        Assert.True(MapGps.Instance!.IsSet);
        Stand(nose);
        Assert.IsType<Offer>(Ui.DriverScreen.Here.Top);
        Assert.Equal((false, ""), (MapGps.Instance.IsSet, NextGoal.PlaceId));

        void Stand(float before)
        {
            // The truck looks along its own Z axis, so subtracting the turned axis puts it back on
            // the way it came.
            VehicleRecoveryManager.Instance!.ResetPositionToPose(mark - Vector3.Transform(Vector3.UnitZ, turn) * before, turn);
            Game.Run(1);
        }
    }

    [Fact]
    public void A_garage_opens_its_gates_is_shown_off_and_gives_him_back_his_own_view()
    {
        BuyGarage();
        Game.Run(2);
        // The sale is over, so its trigger must be off; a trigger that is gone counts as off too.
        Assert.Equal((true, false), (Hall.PurchaseCinematic!.IsPlaying, Hall.purchaseTrigger?.Active ?? false));
        Assert.Equal("Garage Purchase Cinematic Camera", Game.Stage.Eye!.Thing.Name);
        Assert.All(Hall.showWhenNotOwned, thing => Assert.False(thing.Active));
        Assert.Null(Ui.DriverScreen.Here.Top);
        Game.Run(12);
        Assert.False(Hall.PurchaseCinematic.IsPlaying || Game.Find<Driver>()!.Holds || Ui.HasQuestion);
        Assert.NotEqual("Garage Purchase Cinematic Camera", Game.Stage.Eye!.Thing.Name);
        Assert.True(Ui.GameControllerCanvas.Visible);
    }

    [Fact]
    public void Whoever_leaves_in_the_middle_of_the_show_keeps_the_garage_and_sees_the_menu()
    {
        BuyGarage();
        // The show still plays after 2 seconds, so 1.5 seconds is in the middle of it.
        Game.Run(1.5);
        BackToMenu();
        Game.Run(1);
        Assert.Equal((0, true), (ScreenFadeController.Instance!.Alpha, GarageDatabase.Instance!.IsGarageOwned(lighthouse)));
        Go();
        // Neither the hold on the driver nor the camera of the show may come along into the next
        // drive.
        Assert.True(IsDriving);
    }

    [Fact]
    public void Whoever_drives_past_the_pumps_to_the_price_tag_may_buy_the_station()
    {
        StandAt(Bay.Stops.First(static stop => stop.Id == "R2_PumpBay"), "PropertyBuy", money: 60_000);
        Assert.Equal(("R2_PropertyPump", true), (Ui.PropertyHere?.propertyId, PropertyDiscoveryManager.Instance.isDiscovered("R2_PropertyPump")));
    }

    [Theory, InlineData(12, true), InlineData(2, false)]
    public void Only_whom_his_level_lets_in_reads_that_he_can_buy_the_place(int level, bool isLetIn)
    {
        // Place and money are the same in both cases, so only the level decides whether he is
        // asked.
        StandAt(Bay.Stops.First(static stop => stop.Id == "R2_PumpBay"), "PropertyBuy", money: 60_000, level);
        Assert.Equal(isLetIn, Ui.HasQuestion);
    }

    /// No rig gets below the tag, and whoever only passes wants to buy nothing.
    [Theory, InlineData(true), InlineData(false)]
    public void Whom_the_GPS_leads_there_with_a_trailer_buys_from_the_lane_beside_the_price_tag(bool isLed)
    {
        const float before = 40; // metres
        var place = Bay.Sites.First(site => site.Id == "Area_Saltmere_Warehouse");
        StandAt(place, "PropertyBuy", money: 100);
        Press(Scan.Enter); // the first one is explained
        var (tag, turn, mark) = (Truck.Thing.WorldPosition, Truck.Thing.WorldRotation, place.Services!.First(static service => service.Kind == "PropertyBuy"));
        var layout = Layout.Whole.First(static layout => layout.Record == Bay);
        var lane = layout.Roads[layout.LaneOf(place).Id];
        // The way from the mark to the nearest point of its lane. Both are given within the
        // region, so their difference can be added to the truck's position in the world without
        // regard to where the region lies.
        var aside = lane.At(lane.Nearest(mark.X, mark.Z).S).Position - mark.At;
        Pull("box");
        Stand(before);
        // The goal is set while he is still 40 metres away, so that he arrives by it. Without a
        // goal the same stop in the lane must open nothing.
        if (isLed) NextGoal.PlaceId = place.Id;
        Game.Run(1);
        Stand(0);
        Assert.Equal(isLed, Ui.GetPopup(PropertyInteractable.popupKey)!.IsOpen);

        void Stand(float before)
        {
            VehicleRecoveryManager.Instance!.ResetPositionToPose(tag + aside - Vector3.Transform(Vector3.UnitZ, turn) * before, turn);
            Game.Run(1);
        }
    }

    [Fact]
    public void A_property_is_found_bought_and_collected_from()
    {
        StandAt(Bay.Sites.First(site => site.Id == "Area_Saltmere_Warehouse"), "PropertyBuy", money: 160_000);
        Assert.True(PropertyDiscoveryManager.Instance.isDiscovered(store));
        Press(Scan.Enter); // the first one is explained
        Game.Run(1);
        Press(Scan.F);
        Game.Run(.5);
        Assert.IsType<PropertyPurchasePanel>(Ui.Front.Top);
        // The game stands still while he decides, and the clock runs again after the purchase.
        Assert.Equal(0, Game.Clock.Scale);
        Press(Scan.Enter);
        Game.Run(1);
        Assert.Equal((0, 1f), (Wallet.PlayerCurrentMoney, Game.Clock.Scale));
        Assert.Equal("Garage Purchase Cinematic Camera", Game.Stage.Eye!.Thing.Name);
        Game.Run(7);
        Assert.False(Game.Find<Driver>()!.Holds);
        Assert.Equal("You now own this property.", (Ui.DriverScreen.Sign.Top as AlertScreen)?.Message.Words.Text);

        // Set by hand, so that there is something to collect at once.
        PropertyManager.Instance.Find(store)!.storedIncome = 900;
        Press(Scan.F);
        Game.Run(.5);
        Assert.IsType<OwnedPropertyPanel>(Ui.DriverScreen.Panel.Top);
        Press(Scan.F);
        // The wallet was empty. The few coins above 900 are what the place may earn while the
        // panel opens.
        Assert.InRange(Wallet.PlayerCurrentMoney, 900, 910);
    }
}
