using Roadmirth.Game.Garage;
using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Monetization;

/// A banner of the garage that is there as long as a sale of one type runs, and leads to what it speaks of.
public sealed class SaleBannerUI : Layer, ICarouselPageVisibility
{
    readonly DailySaleInfo.Type saleType;
    readonly Text titleText;
    (string, long, long) lastShownSaleKey;

    public SaleBannerUI(DailySaleInfo.Type saleType)
    {
        this.saleType = saleType;
        Add(GarageBanners.Page("gift", titleText = new Text("", GarageBanners.Title).Lines(3), new Row(ShopManager.TimeLeft(() => Current?.SecondsLeft ?? 0))));
        this.Poll(() => Current, static (banner, sale) => banner.Refresh(sale)).Looks(Look.Row);
        Clicked = OpenStore;
    }

    DailySaleInfo? Current => SaleManager.Instance is not { } sales ? null : saleType == DailySaleInfo.Type.SPECIAL_ITEM ? sales.GetActiveSpecialItemSale() : sales.GetActiveSale(saleType);

    public bool ShouldShowInCarousel => OnboardingManager.IsMenuPartOver && Current != null;

    void Refresh(DailySaleInfo? sale)
    {
        if (sale == null) return;
        titleText.Words = sale.saleType != DailySaleInfo.Type.SPECIAL_ITEM ? O.Bonus.With(sale.Percent) : O.ForAWhile.With(sale.saleName == "" ? O.LimitedOffer : Words.Fixed(sale.saleName));
        var key = (sale.saleId, sale.startUnix, sale.endUnix);
        if (key == lastShownSaleKey) return;
        lastShownSaleKey = key;
        FirebaseAnalyticsManager.LogEvent("sale_banner_shown", sale.Report("menu"));
    }

    void OpenStore()
    {
        if (Current is { } sale)
        {
            FirebaseAnalyticsManager.LogEvent("sale_banner_clicked", sale.Report("menu_banner"));
            if (saleType == DailySaleInfo.Type.SPECIAL_ITEM && OfferBanner.TryOpen(sale.targetProductId)) return;
        }
        ShopManager.OpenStore();
    }
}
