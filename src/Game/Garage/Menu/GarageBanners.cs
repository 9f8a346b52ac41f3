using Roadmirth.Game.Companions;
using Roadmirth.Game.Monetization;
using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Garage;

/// What the garage's banners tell: one thing that is worth having next.
static class GarageBanners
{
    public static readonly Font Title = new(16, 20, 700);
    static readonly Font more = new(14, 19, 500, 0, true);

    public static MenuBannerCarousel New() => new(new SaleBannerUI(DailySaleInfo.Type.SPECIAL_ITEM), new SaleBannerUI(DailySaleInfo.Type.IN_APP_BONUS), new NextGoal(), new SecondCopy(), new CompanionMenuBanner());

    public static Node Page(string icon, Text title, Node text, Node? below = null) => Page(new Sign(icon).In(Look.Road), title, text, below);

    static Node Page(Node icon, Text title, Node text, Node? below) =>
        new Row(14, icon, new Column(4, title, text, below).Grow()).Pad(26, 14, 18, 14);

    internal static Text Why(Words text) => new Text(text, more).Dim().Lines(3);

    static int Money => PlayerEconomyManager.Instance?.PlayerCurrentMoney ?? 0;

    /// What he drives for, and what he still lacks. Of his first truck the button below the sheet says that he can buy it.
    sealed class NextGoal : Layer, ICarouselPageVisibility
    {
        static TruckData? Truck => TruckGarageManager.Instance?.GetNextTruck();
        /// One that costs less than the truck earns him that, too.
        static PropertyDefinition? Property => TruckGarageManager.Instance?.HasAnyTruck() == true && PropertyManager.Instance.GetNext() is { } next && next.purchaseCost < (Truck?.price ?? int.MaxValue) ? next : null;
        static int Price => Property?.purchaseCost ?? Truck?.price ?? 0;

        public NextGoal()
        {
            Add(Page(new Layer(Icon("truck", static () => Property == null), Icon("property", static () => Property != null)),
                new Text("", Title).Lines(2).Poll(static () => Property is { } property ? Words.Fixed(property.displayName) : Truck?.ShownName ?? "", static (text, name) => text.Words = name),
                new Text("", more).Dim().Poll(static () => Price - Money, static (text, lacks) => text.Words = lacks > 0 ? Words.Of("banner.truck").With(MoneyFormatter.Format(lacks)) : G.CanAfford),
                new Layer(new Bar(Look.Road).Poll(static () => Money / Math.Max(1f, Price), static (bar, share) => bar.Value = share)).Pad(0, 6, 0, 2)));
            Clicked = static () => GarageUIHandler.Instance?.OpenUI(Property != null ? PropertyListPanel.Key : DealerScreen.Key);
            this.Looks(Look.Row);
        }

        static Node Icon(string name, Func<bool> isShown) => new Sign(name).In(Look.Road).Poll(isShown, static (sign, shown) => sign.Visible = shown);

        public bool ShouldShowInCarousel => OnboardingManager.IsMenuPartOver && TruckGarageManager.Instance is { } trucks && Price > 0 && (trucks.HasAnyTruck() || Money < Price);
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
