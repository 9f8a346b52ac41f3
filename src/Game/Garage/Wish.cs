using Roadmirth.Game.Monetization;
using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Garage;

/// Something ahead of the player, and how far he is: what it needs and what he has are dollars, or loads of a quest.
readonly record struct Wish(Wish.Kind What, string Id, Words Name, int Needs, int Has, int Pays = 0)
{
    public enum Kind { Truck, Garage, Property, Quest }

    static int Money => PlayerEconomyManager.Instance?.PlayerCurrentMoney ?? 0;
    static GarageDatabase? Halls => GarageDatabase.Instance;

    // ---- What there is to want ----

    public static Wish? Truck => Halls?.GetNextTruck() is { } truck ? new(Kind.Truck, truck.truckId, truck.ShownName, truck.price, Money) : null;

    /// What costs less than that truck and brings him nearer to it: a property earns him money, a garage has room for it.
    public static Wish? Place(int above = 0)
    {
        if (Halls is not { } halls || halls.GetData().ownedTrucks.Count == 0) return null;
        int truck = halls.GetNextTruck()?.price ?? int.MaxValue;
        var garage = truck == int.MaxValue || !halls.HasAnyGarageSpace() ? halls.GetNextGarage(above) : null;
        var property = PropertyManager.Instance.GetNext(above);
        if (Math.Min(garage?.purchaseCost ?? int.MaxValue, property?.purchaseCost ?? int.MaxValue) >= truck) return null;
        return property == null || garage?.purchaseCost < property.purchaseCost ? new(Kind.Garage, garage!.garageId, Words.Fixed(garage.displayName), garage.purchaseCost, Money)
            : new(Kind.Property, property.propertyId, Words.Fixed(property.displayName), property.purchaseCost, Money);
    }

    /// Of those without a time limit the one that takes the fewest loads.
    public static Wish? Quest => QuestManager.Instance?.GetNearest() is { } quest ? new(Kind.Quest, quest.questId, Q.TitleOf(quest), quest.targetValue, quest.currentValue, quest.rewardAmount) : null;

    /// Who has just earned so much reads what that was enough for, or the next thing that it wasn't. Who has everything drives for quests.
    public static Wish? After(int earned) => Place(Money - earned) ?? (Truck is { } truck && truck.Needs > Money - earned ? truck : Quest);

    // ---- What he reads of it ----

    /// What his quests of the day have earned him closes the gap.
    public bool WaitsAtQuests => What != Kind.Quest && Needs > Has && Needs <= Has + (DailyQuestManager.Instance?.MoneyToClaim ?? 0);

    public string Icon => WaitsAtQuests || What == Kind.Quest ? "trophy" : What switch { Kind.Truck => "truck", Kind.Garage => "garage", _ => "property" };
    public Words Title => WaitsAtQuests ? Q.Claim : Name;

    public Words Says => this switch
    {
        { What: Kind.Quest } => ((Words)"{0}/{1} · {2}").With(Has, Needs, MoneyFormatter.Format(Pays)),
        { WaitsAtQuests: true } => Words.Of("banner.reward").With(Name),
        _ when Needs > Has => Words.Of("banner.truck").With(MoneyFormatter.Format(Needs - Has)),
        { What: Kind.Truck } => Halls?.HasAnyGarageSpace() == false ? G.NoSpace : G.CanAfford,
        _ => G.DriveThere,
    };

    /// Also before he had so much of it.
    public float Share(int without = 0) => (Has - without) / Math.Max(1f, Needs);
}
