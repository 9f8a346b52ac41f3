using System.Globalization;

namespace Roadmirth.Game.Garage;

/// What adverts take off a cart.
public static class CartDiscount
{
    public const int MaxTotalDiscountPercent = 90;

    /// For one advert.
    public static int Percent(int remote) => Math.Clamp(remote, 0, MaxTotalDiscountPercent);
    public static int MostAds(int percent, int remote) => percent == 0 ? 0 : Math.Clamp(remote, 0, MaxTotalDiscountPercent / percent);

    /// Whole dollars, rounded in the player's favour.
    public static int Payable(int total, int percent) => (int)Math.Max(0, total - ((long)total * percent + 99) / 100);

    /// The same for the same things in any order.
    public static string KeyOf(IEnumerable<CartItem> items) => string.Join('|', items
        .Select(static item => string.Create(CultureInfo.InvariantCulture, $"{item.categoryId}:{item.itemId}:{item.price}:{(item.hasCustomColor ? item.colorHtml : "")}")).Order(StringComparer.Ordinal));
}
