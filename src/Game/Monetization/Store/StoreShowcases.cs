/*
 * Sets up the scenes that show the store, its offers and the rating popup, each under a Showcase
 * name. All of them go through Open, which fills a garage, adds a SaleManager with the named sales
 * active and lets the game run for a moment. Only then does a scene call up its own panel, or the
 * store screen by way of Store.
 */
using Roadmirth.Game.Garage;

namespace Roadmirth.Game.Monetization;

/// Store and offers as players meet them.
static class StoreShowcases
{
    static void Open(GameHost game, string[] sales, params string[] trucks)
    {
        GarageShowcases.Open(game, 48_250, trucks is [] ? [GivenTruck.Usual] : trucks);
        var manager = game.Add(new SaleManager());
        // Each name has to be one that the sale database knows, as the result is taken to be
        // there.
        foreach (var name in sales) manager.ActivateSale(Content.Only<SaleDatabase>().Get(name)!, "showcase");
        // Lets a tenth of a second pass, so that a panel opens over a garage that is already
        // running.
        game.Run(.1);
    }

    [Showcase("store")]
    static Dictionary<string, Action<GameHost>> Stores => new()
    {
        ["sale"] = static game => Store(game, "Money bonus", "Saver pack"),
        ["quiet"] = static game => Store(game),
        ["bundles"] = static game => { Store(game); game.Input.Press(Scan.E); game.Run(.1); game.Input.Release(Scan.E); },
    };

    static void Store(GameHost game, params string[] sales)
    {
        Open(game, sales);
        ShopManager.OpenStore();
    }

    /// The STORE button glitters, and a banner says why.
    [Showcase("garage-sale")]
    static void Banner(GameHost game) => Open(game, ["Money bonus"]);

    [Showcase("starter-offer")]
    static void Starter(GameHost game)
    {
        Open(game, ["Starter pack"]);
        StarterOfferPanel.ForceShow(StarterOffer.VariantB);
    }

    [Showcase("saver-offer")]
    static void Saver(GameHost game)
    {
        // The garage holds the second truck of the very pack on offer, so that pack has to list at
        // least two.
        Open(game, [], SaverOffer.Pack.trucks[1]);
        SaverOfferPanel.Show(OfferTrigger.MenuBanner);
    }

    [Showcase("pets-offer")]
    static void Pets(GameHost game)
    {
        Open(game, ["Pets pack"]);
        Companions.CompanionManager.AddBond("dog_shepherd", Companions.CompanionManager.WholeBond, Companions.BondSource.Debug);
        PetsOfferPanel.Show(OfferTrigger.PetsScreen);
    }

    /// On its second slide.
    [Showcase("cross-promotion")]
    static void Sibling(GameHost game)
    {
        Open(game, []);
        CrossPromoPanel.Show(isForced: true);
        game.Run(4.5);
    }

    [Showcase("rating")]
    static void Rating(GameHost game)
    {
        Open(game, []);
        RatePopup.Show();
    }
}
