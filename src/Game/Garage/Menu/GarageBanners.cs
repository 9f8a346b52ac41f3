using Roadmirth.Game.Companions;
using Roadmirth.Game.Monetization;
using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Garage;

/// What the garage's banners tell: one thing that is worth having next.
static class GarageBanners
{
    public static readonly Font Title = new(16, 20, 700);
    static readonly Font more = new(14, 19, 500, 0, true);

    public static MenuBannerCarousel New() => new(new SaleBannerUI(DailySaleInfo.Type.SPECIAL_ITEM), new SaleBannerUI(DailySaleInfo.Type.IN_APP_BONUS), new FirstTruck(), new SecondCopy(), new CompanionMenuBanner());

    public static Node Page(string icon, Text title, Node text, Node? below = null) =>
        new Row(14, new Sign(icon).In(Look.Road), new Column(4, title, text, below).Grow()).Pad(26, 14, 18, 14);

    internal static Text Why(Words text) => new Text(text, more).Dim().Lines(3);

    static int Money => PlayerEconomyManager.Instance?.PlayerCurrentMoney ?? 0;

    /// What he still lacks. Once he lacks nothing, the button below the truck says so.
    sealed class FirstTruck : Layer, ICarouselPageVisibility
    {
        public FirstTruck()
        {
            var truck = CoveredTruck.Truck;
            Add(Page("truck", new Text(truck.ShownName, Title).Lines(2),
                new Text("", more).Dim().Poll(static () => Money, (text, money) => text.Words = Words.Of("banner.truck").With(MoneyFormatter.Format(Math.Max(0, truck.price - money)))),
                new Layer(new Bar(Look.Road).Poll(static () => Money, (bar, money) => bar.Value = money / (float)truck.price)).Pad(0, 6, 0, 2)));
            Clicked = static () => GarageUIHandler.Instance?.OpenUI(DealerScreen.Key);
            this.Looks(Look.Row);
        }

        public bool ShouldShowInCarousel => OnboardingManager.IsMenuPartOver && TruckGarageManager.Instance is { } trucks && !trucks.HasAnyTruck() && Money < CoveredTruck.Truck.price;
    }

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
