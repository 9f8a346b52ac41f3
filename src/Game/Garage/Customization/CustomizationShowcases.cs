/*
 * Stages scenes of the customization shop and of trucks that wear its parts. Shop scenes begin
 * with Shop, which opens the garage and the customization screen; Choose then clicks items as a
 * player would, and Rest lets the picture settle. Shop has to come first, since the other steps
 * look up the manager and the handler in the running game. Fitted needs no shop and sets up models
 * beside each other, while the road scenes go through Drive with the outfit that FittedTruck
 * saves.
 */
using Roadmirth.Game.Drive;
using Roadmirth.Game.Environment;
using Roadmirth.Models;

namespace Roadmirth.Game.Garage;

/// The customization shop, and what leaves it.
static class CustomizationShowcases
{
    /// He mixes a blue of his own, with two other things in his cart.
    [Showcase("customize")]
    static void Customize(GameHost game)
    {
        Shop(game);
        Choose(game, "Exhaust", "twin-stacks");
        Choose(game, "Horn", "train-horn");
        // Paint comes last, so that its category is the one still open when the scene rests.
        Choose(game, "Paint", "custom");
        Rest(game);
    }

    /// More in his cart than fits above the cards.
    [Showcase("customize-full")]
    static void Full(GameHost game)
    {
        Shop(game);
        // Five different categories, so that no choice replaces an earlier one; the last of them
        // stays open.
        foreach (var (category, item) in new[] { ("BullBar", "city-bar"), ("CabinLight", "light-amber"), ("Exhaust", "twin-stacks"), ("Horn", "train-horn"), ("Paint", "forest") }) Choose(game, category, item);
        Rest(game);
    }

    [Showcase("customize-engine")]
    static void Strongest(GameHost game)
    {
        Shop(game);
        Choose(game, "Engine", "engine-strongest");
        Rest(game);
    }

    /// Every category, as it opens.
    [Showcase("shop")]
    static Dictionary<string, Action<GameHost>> Categories => CustomizationCatalogue.Of("juniper").ToDictionary(category => category.categoryId, category => (Action<GameHost>)(game =>
    {
        Shop(game);
        // The parts of these three are inside the cab, so the view changes first and gets time to
        // arrive before the category opens.
        if (category.categoryId is "Seats" or "Dashboard" or "CabinLight")
        {
            game.Find<CustomizationUIHandler>()!.OnInteriorButton();
            game.Run(2);
        }
        // Paint and Engine have no pin, and the pins of the marker light rows are only in the
        // manager's All, not in pinPoints. Such categories open with a free orbit and nothing to
        // focus on.
        var pin = game.Find<CustomizationPinManager>()!.pinPoints.FirstOrDefault(one => one.categoryId == category.categoryId);
        game.Find<CustomizationManager>()!.OpenCustomizationCategory(category.categoryId, pin?.cameraMode ?? GarageCameraMode.FreeOrbit, pin?.FocusPoint);
        Rest(game);
    }));

    [Showcase("customize-home")]
    static Dictionary<string, Action<GameHost>> Home => new()
    {
        ["outside"] = game => { Shop(game); Rest(game); },
        ["inside"] = game =>
        {
            Shop(game);
            game.Find<CustomizationUIHandler>()!.OnInteriorButton();
            Rest(game);
        },
    };

    /// <summary>
    /// Customize has to run before the last steps: it opens the shop in which the cart manager and
    /// the handler are looked up, and puts the things into the cart that the checkout shows.
    /// </summary>
    [Showcase("checkout")]
    static void Checkout(GameHost game)
    {
        game.Folder.Replace("remote.json", """{"customization_discount_max_ads": 2}"""u8.ToArray());
        Monetization.FilmShowcases.AtHand(game);
        Customize(game);
        OutsideServices.Current.Activate();
        FireRemoteConfig.IS_FIRE_ENABLED = true;
        game.Find<CartManager>()!.AddDiscountAd();
        game.Find<CustomizationUIHandler>()!.Screen.Cart.OnCheckoutPressed();
        Rest(game);
    }

    /// <summary>
    /// Goes the player's whole way to a colour: into the lights mode, onto the first row's pin, to
    /// an item that has a colour, and then to the picker.
    /// </summary>
    [Showcase("marker-lights")]
    static void Markers(GameHost game)
    {
        TimeManager.StartsAt = 22;
        Shop(game);
        var lights = game.Find<MarkerLightsGarage>()!;
        // Does nothing before MarkerLightsGarage has found the truck's lights, which it does in a
        // late update while the screen is open. The frames that Shop runs take care of that.
        lights.OnLightsPin();
        game.Run(.2);
        lights.spotPins[0].Clicked!();
        game.Run(.2);
        // The second card and not the first, because the picker shows only for a selected index
        // above 0.
        game.Find<CustomizationUIHandler>()!.Screen.itemContainer.Children[1].Clicked!();
        game.Run(.5);
        lights.Screen.lightPicker.Color = new(0x3AA0FF);
        // MarkerLightsGarage saves a colour only when it hears Changed, and only while the picker
        // shows; hence the frames before this.
        lights.Screen.lightPicker.Changed.Send(new(0x3AA0FF));
        Rest(game);
    }

    static void Shop(GameHost game)
    {
        GarageShowcases.Open(game, 48_250, GivenTruck.Usual);
        PlayerDataManager.Instance!.PlayerData.playerName = "Rosalind";
        game.Find<CustomizationManager>()!.activeVehicle!.SetVehicleID(GivenTruck.Usual, true);
        GarageUIHandler.Instance!.OpenUI(CustomizationScreen.Key);
        // Frames have to pass with the screen open before anything is clicked, so that pins and
        // lights find the truck.
        game.Run(1.5);
    }

    /// <summary>
    /// Finds the item's place in its category and clicks the card of the same number, so the cards
    /// must stand in the category's order. An item that isn't there gives -1, which is no card, and
    /// the scene fails.
    /// </summary>
    static void Choose(GameHost game, string category, string item)
    {
        var (manager, shop) = (game.Find<CustomizationManager>()!, game.Find<CustomizationUIHandler>()!);
        manager.OpenCustomizationCategory(category, GarageCameraMode.FreeOrbit, null);
        game.Run(.1);
        int at = manager.GetVehicleCategories().First(one => one.categoryId == category).items.ToList().FindIndex(one => one.itemId == item);
        shop.Screen.itemContainer.Children[at].Clicked!();
        game.Run(.2);
    }

    static void Rest(GameHost game) => game.Run(2.5);

    // ---- Fitted out ----

    static readonly (string Vehicle, Outfit Outfit, Dictionary<Slot, uint> Colours, int Flag)[] looks =
    [
        ("dumpling", Wears((Fit.Skin, 5), (Fit.BullBar, 1), (Fit.RoofLamps, 1), (Fit.Pipes, 1), (Fit.RoofMarkers, 1)), [], 1),
        ("tern", Wears((Fit.Skin, 6), (Fit.RoofLamps, 2), (Fit.Pipes, 2), (Fit.SideMarkers, 2), (Fit.Horn, 1)), [], 5),
        ("juniper", Wears((Fit.Skin, 4), (Fit.BullBar, 2), (Fit.BarLamps, 1), (Fit.Pipes, 1), (Fit.RoofLamps, 3), (Fit.Beacon, 1), (Fit.Horn, 2), (Fit.SideMarkers, 1)), [], 0),
        ("heron", Wears((Fit.Skin, 3), (Fit.BullBar, 4), (Fit.Pipes, 3), (Fit.RoofLamps, 2), (Fit.Horn, 4), (Fit.RoofMarkers, 2)), [], 9),
        ("anvil", Wears((Fit.BullBar, 3), (Fit.BarLamps, 3), (Fit.Pipes, 2), (Fit.Beacon, 3), (Fit.RoofLamps, 1), (Fit.SideMarkers, 1)), new() { [Slot.Paint] = 0x3F7F5B, [Slot.Paint2] = 0xF0E4CA, [Slot.Chrome] = 0xD8B060 }, 3),
    ];

    /// <summary>
    /// Begins with the default outfit and carries the result of each With on to the next. Parts
    /// that aren't named stay as the default has them, and one that is named twice keeps its last
    /// form.
    /// </summary>
    static Outfit Wears(params ReadOnlySpan<(Fit, int)> parts)
    {
        var outfit = default(Outfit);
        foreach (var (part, form) in parts) outfit = outfit.With(part, form);
        return outfit;
    }

    [Showcase("fitted")]
    static void Fitted(GameHost game)
    {
        // Five looks, each 4.3 further on, stand evenly around the middle: 8.6, 4.3, 0, -4.3 and
        // -8.6.
        float x = 8.6f;
        foreach (var (vehicle, outfit, colours, flag) in looks)
        {
            var model = Fleet.Get(vehicle, outfit);
            var view = new ModelView(model);
            foreach (var (slot, colour) in colours) view[slot].Colour = Palette.Rgb(colour);
            // Long and short trucks reach equally far forward before they are turned: one whose
            // Max.Z is 4 stands at -2, one with 3 at -1, and both end at 2.
            var truck = game.Add(new Thing(vehicle, view) { Position = new(x, 0, 2 - model.Max.Z), Angles = new(0, -14, 0) });
            foreach (var side in new[] { "left", "right" })
            {
                var cloth = new Cloth(Flags.Get(flag));
                // A flag socket on the bar goes before the truck's own. A model must have one of
                // them for each side, or the scene fails here.
                truck.Add(new Thing("Flag", cloth) { Position = (model.Socket("bar flag " + side) ?? model.Socket("flag " + side))!.Value.At + new Vector3(0, Flags.Foot, 0) });
                game.Frame(0);
                // The truck's x goes into the pose, so both flags of a truck get the same value
                // and each truck another.
                cloth.Pose(.6f, x);
            }
            x -= 4.3f;
        }
        game.Add(new Thing("Floor", Floor.Round(70)));
        Vector3 from = new(1.2f, 2.5f, 17.5f), to = new(.25f, 1.6f, 0);
        game.Add(new Thing("Eye", new Camera { FieldOfView = 41 }) { Position = from, Rotation = Turns.Looking(to - from) });
    }

    /// His own truck on the road.
    [Showcase("cab-fitted")]
    static void FromTheSeat(GameHost game) => Drive(game, inCab: true);
    /// <summary>
    /// Each entry is a scene of its own. The day keeps Drive's usual hour of 15, both nights ask
    /// for 22.
    /// </summary>
    [Showcase("road-fitted")]
    static Dictionary<string, Action<GameHost>> OnTheRoad => new() { ["day"] = game => Drive(game, inCab: false), ["night"] = game => Drive(game, inCab: false, 22), ["cab at night"] = game => Drive(game, inCab: true, 22) };

    /// <summary>
    /// FittedTruck.Save is handed on as the step before the drive, because the outfit has to be in
    /// the save when the truck is built from it. A truck without a beacon just drives on without
    /// one.
    /// </summary>
    static void Drive(GameHost game, bool inCab, float hour = 15)
    {
        DriveShowcases.Roll(game, 560, "box", hour, inCab, before: FittedTruck.Save);
        if (game.Find<Vehicle.BeaconFlasher>() is { } beacon) beacon.switchedOn = true;
        game.Run(1);
    }

    /// As others see it.
    [Showcase("road-fitted-ahead")]
    static void Ahead(GameHost game)
    {
        Drive(game, inCab: false, 21.5f);
        // The beacon only serves to find the truck's Thing. It is there because FittedTruck wears
        // one; without it this scene would fail.
        var truck = game.Find<Vehicle.BeaconFlasher>()!.Thing;
        // Hangs on the truck and so moves along with it. From (-7, 3, 15) the direction leads to
        // (0, 1.6, 1), which is back at the truck's front.
        truck.Add(new Thing("Eye", new Camera { FieldOfView = 42, Rank = 100 }) { Position = new(-7, 3, 15), Rotation = Turns.Looking(new(7, -1.4f, -14)) });
        game.Run(.3);
    }
}
