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

    /// What he drives for, and what he still lacks, or where that waits for him. Of his first truck the button below the sheet says that
    /// he can buy it.
    sealed class NextGoal : Layer, ICarouselPageVisibility
    {
        readonly record struct Goal(TruckData? Truck, PropertyDefinition? Property)
        {
            /// What his quests have earned him closes the gap.
            public bool WaitsAtQuests { get; init; }
            public int Price => Property?.purchaseCost ?? Truck?.price ?? 0;
            public Words Name => Property is { } property ? Words.Fixed(property.displayName) : Truck?.ShownName ?? "";
        }

        Goal goal = Next;

        /// A property that costs less than the truck earns him that, too.
        static Goal Next
        {
            get
            {
                var (trucks, truck) = (TruckGarageManager.Instance, TruckGarageManager.Instance?.GetNextTruck());
                var property = trucks?.HasAnyTruck() == true ? PropertyManager.Instance.GetNext() : null;
                var next = new Goal(truck, property?.purchaseCost < (truck?.price ?? int.MaxValue) ? property : null);
                return next with { WaitsAtQuests = next.Price > Money && next.Price <= Money + (DailyQuestManager.Instance?.MoneyToClaim ?? 0) };
            }
        }

        public NextGoal()
        {
            var (sign, name) = (new Sign("truck"), new Text("", Title).Lines(2));
            Add(Page(sign.In(Look.Road).Poll(static () => Next, (_, next) => (goal, sign.Icon, name.Words) = (next, Icon.Named(next.WaitsAtQuests ? "trophy" : next.Property != null ? "property" : "truck"), next.WaitsAtQuests ? Q.Claim : next.Name)),
                name, new Text("", more).Dim().Poll(() => (goal.WaitsAtQuests, goal.Name, Lacks: goal.Price - Money, IsElsewhere: goal.Property != null), static (text, now) =>
                    text.Words = now.WaitsAtQuests ? Words.Of("banner.reward").With(now.Name) : now.Lacks > 0 ? Words.Of("banner.truck").With(MoneyFormatter.Format(now.Lacks)) : now.IsElsewhere ? G.DriveThere : G.CanAfford),
                new Layer(new Bar(Look.Road).Poll(() => Money / Math.Max(1f, goal.Price), static (bar, share) => bar.Value = share)).Pad(0, 6, 0, 2)));
            Clicked = () =>
            {
                GarageUIHandler.Instance?.OpenUI(goal.WaitsAtQuests ? QuestScreen.Key : goal.Property != null ? PropertyListPanel.Key : DealerScreen.Key);
                if (goal is { WaitsAtQuests: false, Property: null, Truck: { } truck }) TruckGarageManager.Instance?.truckGarageUIHandler?.Choose(truck.truckId);
            };
            this.Looks(Look.Row);
        }

        public bool ShouldShowInCarousel => OnboardingManager.IsMenuPartOver && TruckGarageManager.Instance is { } trucks && Next.Price is > 0 and var price && (trucks.HasAnyTruck() || Money < price);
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
