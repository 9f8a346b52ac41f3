using Roadmirth.Game.Companions;
using Roadmirth.Game.Monetization;
using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Garage;

/// What the garage's banners tell: what is worth having next, one thing at a time.
static class GarageBanners
{
    public static readonly Font Title = new(16, 20, 700);
    static readonly Font more = new(14, 19, 500, 0, true);

    public static MenuBannerCarousel New() => new(new SaleBannerUI(DailySaleInfo.Type.SPECIAL_ITEM), new SaleBannerUI(DailySaleInfo.Type.IN_APP_BONUS), new WishBanner(static () => Wish.Place() ?? (Wish.Truck == null ? Wish.Quest : null)), new WishBanner(static () => Wish.Truck), new SecondCopy(), new CompanionMenuBanner());

    public static Node Page(string icon, Text title, Node text, Node? below = null) => Page(new Sign(icon).In(Look.Road), title, text, below);

    public static Node Page(Node icon, Text title, Node text, Node? below) =>
        new Row(14, icon, new Column(4, title, text, below).Grow()).Pad(26, 14, 18, 14);

    internal static Text Why(Words text) => new Text(text, more).Dim().Lines(3);

    /// Until he has made or loaded one.
    sealed class SecondCopy : Layer, ICarouselPageVisibility
    {
        public SecondCopy()
        {
            Add(Page("cloud", new Text(Words.Of("banner.copy"), Title).Lines(2), Why(Words.Of("banner.copy.why"))));
            Clicked = () => Canvas!.Open(new CloudSaveUI());
            this.Looks(Look.Row);
        }

        public bool ShouldShowInCarousel => OnboardingManager.IsMenuPartOver && CloudSaveManager.Instance is { LacksCopy: true };
    }
}
