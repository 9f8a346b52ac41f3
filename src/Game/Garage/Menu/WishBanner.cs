using Roadmirth.Game.Monetization;
using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Garage;

/// What he drives for, and what he still lacks, or where that waits for him. Of his first truck the button below the sheet says that
/// he can buy it.
sealed class WishBanner : Layer, ICarouselPageVisibility
{
    readonly Func<Wish?> next;
    Wish wish;

    public WishBanner(Func<Wish?> next)
    {
        this.next = next;
        var (sign, title, says, bar) = (new Sign("truck").In(Look.Road), new Text("", GarageBanners.Title).Lines(2), GarageBanners.Why(""), new Bar(Look.Road));
        Add(GarageBanners.Page(sign, title, says, new Layer(bar).Pad(0, 6, 0, 2)));
        this.Poll(() => next() is { } now ? (now, now.WaitsAtQuests) : ((Wish, bool)?)null, (_, found) =>
        {
            if (found is var (now, _)) (wish, sign.Icon, title.Words, says.Words, bar.Value) = (now, Icon.Named(now.Icon), now.Title, now.Says, now.Share());
        });
        Clicked = Open;
        this.Looks(Look.Row);
    }

    void Open()
    {
        GarageUIHandler.Instance?.OpenUI(wish.WaitsAtQuests ? QuestScreen.Key : wish.What switch { Wish.Kind.Truck => DealerScreen.Key, Wish.Kind.Garage => GarageListPanel.Key, Wish.Kind.Property => PropertyListPanel.Key, _ => QuestScreen.Key });
        if (wish is { WaitsAtQuests: false, What: Wish.Kind.Truck }) TruckGarageManager.Instance?.truckGarageUIHandler?.Choose(wish.Id);
    }

    public bool ShouldShowInCarousel => OnboardingManager.IsMenuPartOver && next() is { } now && (now.Needs > now.Has || TruckGarageManager.Instance?.HasAnyTruck() == true);
}
