/*
 * Keeps the list of things waiting to be paid and turns it into one purchase. The cart never
 * dresses the truck while things are tried on: CustomizationManager does that, and the cart calls
 * it only to fit what was bought or to put back what was dropped. Each change of the list ends in
 * OnCartUpdated, while totals and discount are worked out afresh whenever they are asked for.
 * Checkout goes from the wallet to Fit, then reloads the save, reports each item, and clears
 * discount and list last.
 */
namespace Roadmirth.Game.Garage;

/// One thing that waits to be paid.
public sealed record CartItem(string categoryId, string itemId, Words displayName, int price, int index, bool hasCustomColor = false, string colorHtml = "");

/// What the player tries on and hasn't paid: at most one thing of each category. It is paid, fitted and saved together.
public sealed class CartManager : Component
{
    const string NoMoneyUIPanelKey = "NotEnoughMoneyPanel";
    readonly List<CartItem> cartItems = [];
    int discountAdsWatched;
    /// <summary>
    /// The contents for which discountAdsWatched was counted; null when no advert counts. The
    /// number means nothing without this key, so set and clear both together.
    /// </summary>
    string? discountCartKey;

    /// <summary>
    /// Read through IfAlive, so it can be null at any time. Taking things out of the cart then
    /// changes only the list, and Checkout refuses.
    /// </summary>
    public CustomizationManager? customizationManager { get => field.IfAlive; init; }
    /// After each change.
    public Signal OnCartUpdated { get; } = new();

    static PlayerEconomyManager? Wallet => PlayerEconomyManager.Instance;

    // ---- What is in it ----

    public IReadOnlyList<CartItem> GetItems() => cartItems;
    /// <summary>
    /// A price below zero counts as 0, so that no item can make the others cheaper.
    /// </summary>
    public int GetTotalPrice() => cartItems.Sum(static item => Math.Max(0, item.price));

    public void AddToCart(string categoryId, CustomizationItemData itemData, int index) => AddToCart(categoryId, itemData, index, false, "");
    public void AddToCart(string categoryId, CustomizationItemData itemData, int index, Color customColor) => AddToCart(categoryId, itemData, index, true, customColor.ToText(withOpacity: true));

    /// <summary>
    /// The index is the item's position in its category, which Fit later hands to the truck, so it
    /// must come from the same truck's list.
    /// </summary>
    public void AddToCart(string categoryId, CustomizationItemData itemData, int index, bool hasCustomColor, string colorHtml)
    {
        cartItems.RemoveAll(item => item.categoryId == categoryId);
        // The factory's own item costs nothing, so choosing it only takes the category's earlier
        // item out. In a colour of his own even that item goes in, since the mixing is what he
        // pays for.
        if (!itemData.isDefault || hasCustomColor) cartItems.Add(new(categoryId, itemData.itemId, itemData.displayName, itemData.price, index, hasCustomColor, colorHtml));
        OnCartUpdated.Send();
    }

    public void RemoveFromCart(CartItem item)
    {
        // Taken out before the truck is put back, because the revert sends
        // OnCustomizationItemChanged and its listeners should find the cart already without the
        // item.
        cartItems.Remove(item);
        customizationManager?.RevertDirtyCategory(item.categoryId);
        OnCartUpdated.Send();
    }

    /// <summary>
    /// Unlike RemoveFromCart, this leaves the truck as it looks and its dirty mark in place; the
    /// caller must see to both.
    /// </summary>
    public void RemoveCategory(string categoryId)
    {
        cartItems.RemoveAll(item => item.categoryId == categoryId);
        OnCartUpdated.Send();
    }

    public void EmptyCart()
    {
        cartItems.Clear();
        customizationManager?.RevertDirtyCategories();
        OnCartUpdated.Send();
    }

    /// Among it is a paint, and the truck wears a colour that he once paid for.
    public bool ReplacesPaidColour => cartItems.Exists(item => customizationManager?.HasPaidColour(item.categoryId) == true);

    // ---- Adverts make exactly this cart cheaper ----

    public string GetCartKey() => CartDiscount.KeyOf(cartItems);
    public static int DiscountPercentPerAd => CartDiscount.Percent((int)FireRemoteConfig.CUSTOMIZATION_DISCOUNT_PERCENT);
    /// <summary>
    /// With 20 percent for an advert, 90 / 20 allows 4 adverts, so a remote limit of 6 becomes 4
    /// and the discount ends at 80. At 0 percent no advert is offered.
    /// </summary>
    public static int MaxDiscountAds => CartDiscount.MostAds(DiscountPercentPerAd, (int)FireRemoteConfig.CUSTOMIZATION_DISCOUNT_MAX_ADS);
    /// <summary>
    /// The key holds category, item, price and colour, so another shade of the same paint already
    /// gives 0. Going back to the same contents brings the count back, as long as no advert was
    /// added for another cart in between.
    /// </summary>
    public int DiscountAdsWatched => discountCartKey != null && discountCartKey == GetCartKey() ? discountAdsWatched : 0;
    public bool CanWatchDiscountAd => cartItems.Count > 0 && GetTotalPrice() > 0 && DiscountAdsWatched < MaxDiscountAds;
    public int GetDiscountPercent() => Math.Clamp(DiscountAdsWatched * DiscountPercentPerAd, 0, CartDiscount.MaxTotalDiscountPercent);
    /// <summary>
    /// For a total of 999 at 10 percent, (9990 + 99) / 100 takes off 100 and leaves 899 to pay.
    /// </summary>
    public int GetPayablePrice() => CartDiscount.Payable(GetTotalPrice(), GetDiscountPercent());

    /// <summary>
    /// Sends no signal, so whoever shows the price must refresh it afterwards.
    /// </summary>
    public void AddDiscountAd()
    {
        // An advert for other contents starts again at 1 and drops the earlier count. The key must
        // be compared here before the next line overwrites it.
        discountAdsWatched = Math.Min(discountCartKey == GetCartKey() ? discountAdsWatched + 1 : 1, MaxDiscountAds);
        discountCartKey = GetCartKey();
    }

    public void ClearDiscount() => (discountCartKey, discountAdsWatched) = (null, 0);

    // ---- Paying ----

    /// False when nothing was bought; then everything is as before.
    public bool Checkout()
    {
        if (cartItems.Count == 0) return false;
        if (customizationManager is not { } customization) { Game.Log.Error("[CartManager] Cannot checkout customization because CustomizationManager is missing."); return false; }
        // Figures and items are taken before anything is fitted: fitting sends signals, and the
        // reports further down need the numbers as they were when he paid.
        var (total, ads, percent, payable) = (GetTotalPrice(), DiscountAdsWatched, DiscountPercentPerAd, GetPayablePrice());
        CartItem[] purchased = [.. cartItems];
        if (payable > 0)
        {
            if (Wallet is not { } wallet) { Game.Log.Error("[CartManager] Cannot checkout customization because PlayerEconomyManager is missing."); return false; }
            if (!wallet.CanAfford(payable))
            {
                OpenGarageUIPanel(NoMoneyUIPanelKey);
                Game.Log.Warn($"[CartManager] Not enough money for customization checkout. Cost={payable}, PlayerMoney={wallet.PlayerCurrentMoney}");
                return false;
            }
            // Fitting is handed to the wallet together with the price. If it answers false, list
            // and discount stay, so he can try again. A payable price of 0 goes round the wallet
            // altogether.
            if (!wallet.Buy(payable, () => Fit(customization, purchased))) return false;
        }
        else Fit(customization, purchased);
        // Reads back what Fit has just saved, which marks the bought items in the menu and clears
        // the dirty marks. EmptyCart below then finds nothing to revert and leaves the new parts
        // on the truck.
        customization.LoadCustomization();
        foreach (var item in purchased) Report(item, total, payable, percent, ads);
        customization.ShowCheckoutSuccess();
        // Before EmptyCart, whose signal makes listeners look at the discount again.
        ClearDiscount();
        EmptyCart();
        return true;
    }

    /// A colour of one's own is mixed for this time only, and costs its price each time.
    static void Fit(CustomizationManager customization, CartItem[] purchased)
    {
        // Applying an item also takes away its category's dirty mark, and only then does
        // SaveCustomization write the new choice instead of the old one. So the save comes once,
        // after the whole loop.
        foreach (var item in purchased)
            if (item.hasCustomColor && Color.Read(item.colorHtml) is { } colour) customization.ApplyPaintColor(item.categoryId, item.index, colour, "");
            else
            {
                customization.ApplyCustomization(item.categoryId, item.index, "");
                if (!item.hasCustomColor) customization.MarkItemOwned(item.itemId);
            }
        customization.SaveCustomization();
    }

    /// <summary>
    /// One event for each item, but original_price, paid_price and the discount are those of the
    /// whole cart. Three items bought together send the same total three times, so those values
    /// mustn't be added up.
    /// </summary>
    static void Report(CartItem item, int total, int payable, int percent, int ads) => FirebaseAnalyticsManager.LogEvent("customization_purchase_success", new Dictionary<string, object?>
    {
        ["category_id"] = Known(item.categoryId), ["item_id"] = Known(item.itemId), ["item_price"] = Math.Max(0, item.price), ["original_price"] = total, ["paid_price"] = payable,
        ["discount_percent"] = percent, ["discount_ads_watched"] = ads,
    });

    static string Known(string id) => id == "" ? "unknown" : id;

    public void OpenGarageUIPanel(string panelKey)
    {
        if (GarageUIHandler.Instance is { } menu) menu.OpenUI(panelKey);
        else Game.Log.Warn($"[CartManager] GarageUIHandler is missing. Could not open panel '{panelKey}'.");
    }
}
