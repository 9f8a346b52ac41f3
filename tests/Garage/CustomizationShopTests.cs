/*
 * Plays the customization shop in the built menu scene, from the first card to the payment and the
 * way out. Open prepares the foundation objects, a saved truck, the wallet and the scene, then
 * enters the shop; Choose opens a category and clicks a card. Three states are compared
 * throughout: the cart, the truck on show and the saved record. A part he does not own changes the
 * first two until Checkout writes it to the third, while one he owns is saved at once.
 */
using Roadmirth.Game.Garage;
using Roadmirth.Game.Shell;

namespace Roadmirth.Tests;

/// The customization shop as a player uses it.
public sealed class CustomizationShopTests : GameTest
{
    const string juniper = "vehicle_truck01";

    CustomizationManager Manager => Game.Find<CustomizationManager>()!;
    CartManager Cart => Game.Find<CartManager>()!;
    CustomizationUIHandler Shop => Game.Find<CustomizationUIHandler>()!;
    PlayerEconomyManager Wallet => PlayerEconomyManager.Instance!;
    /// <summary>
    /// Reads the saved record and not the truck on show, so it tells what was really kept. It
    /// throws if the record or the category is missing.
    /// </summary>
    static CustomizationEntry Saved(string category) => CustomizationRecords.Read(juniper)!.appliedItems.First(entry => entry.categoryId == category);

    /// <summary>
    /// The order matters: the truck must be saved and the garages present before the scene is
    /// built, and the shop can open only once the scene has run.
    /// </summary>
    void Open(int money = 20_000, bool hasTruck = true)
    {
        FoundationObjects.AddTo(Game);
        if (hasTruck) GivenTruck.Save();
        Game.Add(new Thing("Garages", new GarageDatabase()));
        Game.Frame(0);
        // Adds the difference, which is negative when the test wants less than the wallet holds.
        Wallet.AddMoney(money - Wallet.PlayerCurrentMoney, notify: false, playSound: false);
        MenuScene.Build(Game.Scenes.Active);
        Game.Run(.3);
        if (!hasTruck) return;
        GarageUIHandler.Instance!.OpenUI(CustomizationScreen.Key);
        Game.Run(.3);
    }

    /// <summary>
    /// The card is found by the item's place in its category, so the cards must stand in the order
    /// of the items.
    /// </summary>
    void Choose(string category, string item)
    {
        Manager.OpenCustomizationCategory(category, GarageCameraMode.FreeOrbit, null);
        int at = Manager.GetVehicleCategories().First(one => one.categoryId == category).items.ToList().FindIndex(one => one.itemId == item);
        Shop.Screen.itemContainer.Children[at].Clicked!();
        Game.Run(.05);
    }

    [Fact]
    public void What_is_tried_on_leaves_no_trace_and_what_is_paid_stays()
    {
        Open();
        Choose("Paint", "forest");
        Choose("Exhaust", "twin-stacks");
        Choose("Dashboard", "cactus"); // his already: saved at once, without the others
        // Saving the dashboard must not take along the paint that is still only tried on.
        Assert.Equal(0, Saved("Paint").selectedIndex);
        // The paint was chosen first and so is item 0; taking it out must give the truck its saved
        // red back.
        Cart.RemoveFromCart(Cart.GetItems()[0]);
        Assert.Equal(new Color(0xD0432C).AsVector(), Manager.activeVehicle!.exterior[Slot.Paint].Colour);
        int writes = SaveSystem.DiskWriteCount;
        Assert.True(Cart.Checkout());
        Assert.Equal(writes + 1, SaveSystem.DiskWriteCount); // money and parts reach the disk together
        // Only the exhaust is paid, 1750, since the paint has left the cart.
        Assert.Equal((20_000 - 1750, 2), (Wallet.PlayerCurrentMoney, Saved("Exhaust").selectedIndex));
        Assert.Contains("twin-stacks", CustomizationRecords.Read(juniper)!.ownedItemIds);
        Choose("Paint", "plum");
        // Leaving without paying empties the cart and puts the paid-for look back.
        Shop.Screen.Close();
        Game.Run(.3);
        Assert.Equal((0, 0), (Saved("Paint").selectedIndex, Cart.GetItems().Count));
        Assert.Equal(new Color(0xD0432C).AsVector(), Manager.activeVehicle!.exterior[Slot.Paint].Colour);
    }

    /// The tab of the outside was marked, and nothing led there.
    [Fact]
    public void Who_has_looked_inside_begins_there()
    {
        Open();
        Shop.Screen.Close();
        Game.Run(.3);
        // The view is turned inside while the shop is closed, so that the shop has to open with
        // the cab's categories.
        Manager.SetViewMode(GarageViewMode.Interior);
        GarageUIHandler.Instance!.OpenUI(CustomizationScreen.Key);
        Game.Run(.3);
        Press(Scan.E); // past the cab come engines
        Assert.Equal(GarageViewMode.Exterior, Manager.CurrentViewMode);
    }

    [Fact]
    public void With_a_damaged_record_nothing_that_was_only_tried_on_comes_for_free()
    {
        Open();
        Shop.Screen.Close();
        // The record is spoiled while the shop is closed, and the truck is set again so that the
        // manager has to read it.
        SaveSystem.SetString(VehicleCustomizer.PPSAVEKEY + juniper, "{ not a record");
        Manager.SetTargetTruck(TruckCatalogue.Get(juniper));
        GarageUIHandler.Instance!.OpenUI(CustomizationScreen.Key);
        Game.Run(.3);
        Choose("Exhaust", "twin-stacks");
        Cart.EmptyCart();
        Choose("Dashboard", "cactus"); // his already: saved at once
        // Saving the dashboard writes a whole new record. The exhaust in it must be the factory's
        // 0 and not the one that was just in the cart.
        Assert.Equal((0, 0), (Saved("Exhaust").selectedIndex, Manager.activeVehicle!.GetCurrentIndex("Exhaust")));
    }

    [Theory, InlineData(true), InlineData(false)]
    public void Whoever_presses_pay_five_times_pays_once(bool hasPad)
    {
        Open();
        Choose("Horn", "train-horn");
        // The first press pays and empties the cart, so the other four find nothing to buy; 3200
        // is taken once.
        for (int i = 0; i < 5; i++)
        {
            if (!hasPad) Press(Scan.C);
            else { Game.Input.Press(Pad.North); Game.Run(.05); Game.Input.Release(Pad.North); }
        }
        Game.Run(.3);
        Assert.Equal(20_000 - 3200, Wallet.PlayerCurrentMoney);
        // The extra presses must not leave another panel lying over the shop.
        Assert.Same(Shop.Screen, Shop.Screen.Canvas!.Top);
    }

    [Fact]
    public void A_full_cart_keeps_its_way_on_above_the_cards()
    {
        Open();
        // Five different categories, because a second choice in the same one would not make the
        // cart longer.
        foreach (var (category, item) in new[] { ("Exhaust", "twin-stacks"), ("Horn", "train-horn"), ("BullBar", "city-bar"), ("CabinLight", "light-amber"), ("Paint", "forest") }) Choose(category, item);
        var (cart, cards) = (Shop.Screen.Cart, Shop.Screen.itemRow.OnScreen);
        Assert.Equal(5, Cart.GetItems().Count);
        // Y grows downwards: the cart's lower edge may not lie above that of its button, nor below
        // the top of the cards.
        Assert.InRange(cart.OnScreen.Y + cart.OnScreen.Height, cart.checkoutButton.OnScreen.Y + cart.checkoutButton.OnScreen.Height, cards.Y);
    }

    [Fact]
    public void Too_little_money_changes_nothing_and_says_so()
    {
        Open(money: 900);
        Choose("Horn", "train-horn");
        Assert.False(Cart.Checkout());
        Assert.True(GarageUIHandler.Instance!.IsUIOpen("NotEnoughMoneyPanel"));
        // The horn costs 3200. The refusal leaves it in the cart, so he can come back with more
        // money.
        Assert.Equal((900, 1, 0), (Wallet.PlayerCurrentMoney, Cart.GetItems().Count, Saved("Horn").selectedIndex));
    }

    [Fact]
    public void A_colour_of_his_own_is_not_wiped_out_by_one_click()
    {
        Open();
        Choose("Paint", "custom");
        Shop.Screen.paintPicker.Color = new(0x204060);
        // The colour in the picker counts once it is applied; it is saved as text with the alpha
        // at the end, #204060FF.
        Shop.ApplyCustomPaintColor();
        Assert.True(Cart.Checkout());
        Assert.Equal((true, "#204060FF"), (Saved("Paint").hasCustomColor, Saved("Paint").colorHtml));
        // Signal red is his already and would be saved at once, which would lose the mixed colour.
        // So a question comes first, and Escape answers it with no.
        Choose("Paint", "signal-red");
        Assert.True(Saved("Paint").hasCustomColor);
        Press(Scan.Escape);
        Assert.True(Saved("Paint").hasCustomColor);
        Assert.Equal(new Color(0x204060).AsVector(), Manager.activeVehicle!.exterior[Slot.Paint].Colour);
        Choose("Paint", "signal-red");
        // After the yes the red is saved without a checkout.
        Shop.Question.ConfirmButton.Clicked!();
        Assert.False(Saved("Paint").hasCustomColor);
    }

    [Fact]
    public void Another_save_empties_the_cart_and_dresses_the_truck_anew()
    {
        Open();
        // Taken before the purchase, so this save knows neither the chimneys nor the money spent
        // on them.
        var bytes = SaveSystem.ExportSaveFileBytes();
        Choose("Exhaust", "chimneys");
        Assert.True(Cart.Checkout());
        Choose("Paint", "forest");
        Assert.True(SaveSystem.ImportSaveFileBytes(bytes, backupExisting: false));
        Game.Run(.3);
        Assert.Empty(Cart.GetItems());
        // The 7 handed in differs from the expected 0, so the answer has to come from the imported
        // record.
        Assert.Equal((0, 0), (Saved("Exhaust").selectedIndex, Manager.GetAppliedSelectionIndex("Exhaust", 7)));
        Assert.Equal(new Color(0xD0432C).AsVector(), Manager.activeVehicle!.exterior[Slot.Paint].Colour);
    }

    [Fact]
    public void Without_a_truck_of_his_own_there_is_no_way_in()
    {
        Open(hasTruck: false);
        // The button is hidden, so he cannot reach a shop that has no truck to show.
        Assert.False(GarageUIHandler.Instance!.Screen!.Customize.Visible);
    }

    /// With keys alone: a pin, a part, his change of mind, and the way out.
    [Fact]
    public void Keys_lead_through_the_shop()
    {
        Open();
        Press(Scan.E, Scan.E); // to the engines
        Assert.True(Shop.Screen.engineDetailsPanel.Visible);
        Press(Scan.E, Scan.Right, Scan.Right, Scan.Enter);
        Assert.Equal("forest", Cart.GetItems()[^1].itemId);
        // With something in the cart Escape asks first, and a second Escape closes the question
        // and not the shop.
        Press(Scan.Escape);
        Assert.True(Shop.ExitConfirm.PromptOpen);
        Press(Scan.Escape);
        Assert.True(Shop.Screen.IsOpen);
        // With an empty cart there is nothing to lose, so the next Escape leaves without asking.
        Cart.EmptyCart();
        Press(Scan.E, Scan.Escape); // out of the cab as well
        Assert.Equal((false, GarageViewMode.Exterior), (Shop.Screen.IsOpen, Manager.CurrentViewMode));
    }

    /// Enter took the engine that was fitted, and the cart was empty.
    [Fact]
    public void Enter_means_the_card_that_was_clicked()
    {
        Open();
        Press(Scan.E, Scan.E);
        new Hands(Shop.Screen.Canvas!).Click(Shop.Screen.itemContainer.Children[2]);
        Press(Scan.Enter);
        // The click and Enter both choose this card, and the cart still holds it once.
        Assert.Equal(2, Assert.Single(Cart.GetItems()).index);
    }

    [Fact]
    public void Lamps_on_the_bull_bar_are_offered_once_it_can_carry_them()
    {
        Open();
        var pin = Game.Find<CustomizationPinManager>()!.pinPoints.First(one => one.categoryId == "BarLamps");
        Assert.False(pin.Visible);
        // The pin follows the bar that is tried on; nothing has been paid yet.
        Choose("BullBar", "hoop");
        Assert.True(pin.Visible);
        Choose("BullBar", "city-bar");
        Assert.False(pin.Visible);
    }

    [Fact]
    public void Marker_lights_glow_while_he_colours_them_and_keep_the_colour()
    {
        Open();
        var lights = Game.Find<MarkerLightsGarage>()!;
        // The lights have a mode and pins of their own, so the ordinary pins must go while it
        // lasts.
        lights.OnLightsPin();
        Game.Run(.1);
        Assert.False(Game.Find<CustomizationPinManager>()!.pinPoints[0].Visible);
        lights.spotPins[0].Clicked!();
        Game.Run(.1);
        Assert.False(Shop.Screen.colorPanel.Visible); // the factory's keep their colour
        Shop.Screen.itemContainer.Children[1].Clicked!();
        Game.Run(.1);
        Assert.True(Shop.Screen.colorPanel.Visible);
        // The picker's event saves the colour at once, without cart or payment, under a key made
        // of the truck and the place of the lights.
        Shop.Screen.lightPicker.Changed.Send(new(0xFF8000));
        Assert.Equal("#FF8000", SaveSystem.GetString(Roadmirth.Game.Vehicle.MarkerLightColor.SaveKey(juniper, "RoofMarkers")));
        // Going inside must end the lights' mode, or the pins of the cab would stay hidden.
        Shop.OnInteriorButton();
        Game.Run(.5);
        Assert.False(lights.lightsMode);
        Assert.Contains(Game.Find<CustomizationPinManager>()!.pinPoints, static one => one is { categoryId: "Seats", Visible: true });
    }

    /// <summary>
    /// What he pays is rounded down: 999 less 10 percent is 899.1 and costs 899, and 1 costs 0.
    /// With int.MaxValue, total times percent would not fit an int, so it must be worked out in a
    /// wider type.
    /// </summary>
    [Theory, InlineData(1000, 10, 900), InlineData(999, 10, 899), InlineData(999, 25, 749), InlineData(1, 10, 0), InlineData(5, 30, 3), InlineData(int.MaxValue, 90, 214_748_364)]
    public void A_discount_is_rounded_in_his_favour(int total, int percent, int pays) => Assert.Equal(pays, CartDiscount.Payable(total, percent));

    /// <summary>
    /// Two adverts of 40 make 80, and a third would pass 90. 95 is cut to 90, so one is enough, and
    /// 25 with two adverts is limited by their number. 0 and less give no adverts instead of a
    /// division by zero.
    /// </summary>
    [Theory, InlineData(0, 5, 0), InlineData(-3, 5, 0), InlineData(40, 5, 2), InlineData(95, 5, 1), InlineData(25, 2, 2)]
    public void Adverts_take_off_ninety_percent_at_most(int percent, int ads, int most) => Assert.Equal(most, CartDiscount.MostAds(CartDiscount.Percent(percent), ads));
}
