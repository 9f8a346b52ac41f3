namespace Roadmirth.Lives;

/// Something that was bought, and when.
sealed record Purchase(string What, double Hours, int Deliveries, int Level);

/// What he wants next, and how many deliveries it is away.
sealed record Moment(double Hours, int Level, int Money, string Wish, int Price, double Away);

/// What he dreams of, and how he gets it.
sealed partial class Life
{
    /// Rank: what comes first. MayBuy: whether nothing but its price keeps him from it.
    sealed record Wish(string Name, int Price, double Rank, Func<bool> MayBuy, Func<bool> Buy, TruckData? Truck = null, TruckData? EngineOf = null);

    /// A truck is wanted more than anything else; money for the next tank stays in his purse.
    const double truckFirst = .65;
    const int reserve = 1500;

    readonly List<Wish> wishes = [];

    public List<Purchase> Bought { get; } = [];
    public bool HasEverything => wishes.Count == 0;
    /// What he dreamt of after each delivery.
    public List<Moment> Moments { get; } = [];

    static TruckGarageManager Dealer => TruckGarageManager.Instance!;
    static GarageDatabase Halls => GarageDatabase.Instance!;

    void Dream()
    {
        foreach (var one in TruckCatalogue.All)
        {
            wishes.Add(new(one.displayName, one.price, one.price * truckFirst, Halls.HasAnyGarageSpace, () => Buy(one), Truck: one));
            foreach (var item in CustomizationCatalogue.Of(one.vehicle).SelectMany(static category => category.items).Where(static item => item.engineUpgrade != null && !item.isDefault))
                wishes.Add(new($"{one.displayName}: {item.engineUpgrade!.fullEngineName}", item.price, item.price, () => Dealer.ActiveTruckId == one.truckId, () => Wallet.Buy(item.price, static () => { }), EngineOf: one));
        }
        foreach (var hall in GarageCatalogue.All.Where(static hall => !Halls.IsGarageOwned(hall.garageId)))
            wishes.Add(new(hall.displayName, hall.purchaseCost, hall.purchaseCost, static () => HasTruck, () => GoTo(hall.garageId) && Dealer.BuyGarage(hall.garageId)));
        if (player.BuysProperties)
            foreach (var one in PropertyDefinition.All)
            {
                string place = RegionRecord.All.SelectMany(static region => region.Properties).First(its => its.Id == one.propertyId).At;
                wishes.Add(new(one.displayName, one.purchaseCost, one.purchaseCost, () => HasTruck && Level >= one.requiredLevel && PropertyDiscoveryManager.Instance.isDiscovered(one.propertyId),
                    () => GoTo(place) && PropertyPurchaseService.TryPurchase(one.propertyId)));
            }
        wishes.Sort(static (one, other) => one.Rank.CompareTo(other.Rank));
    }

    /// In the order of his wishes: he saves for the first that he may have.
    void Shop()
    {
        if (player.Only != null) return;
        wishes.RemoveAll(static wish => wish.EngineOf?.price < Dealer.ActiveTruck?.price); // nobody spends on the engine of a smaller one
        foreach (var present in wishes.FindAll(static wish => Dealer.IsOwned(wish.Truck?.truckId))) Have(present);
        while (wishes.Find(static wish => wish.MayBuy()) is { } next && Money >= next.Price + (HasTruck ? reserve : 0))
        {
            bool isBought = false;
            Book(next.EngineOf != null ? "engines" : "possessions", () => isBought = next.Buy());
            if (!isBought) return; // the way there has cost too much
            Have(next);
        }
        if (Deliveries == 0 || wishes.Find(static wish => wish.MayBuy()) is not { } dream) return;
        double each = Earned.Values.Sum() / Deliveries;
        Moments.Add(new(Hours, Level, Money, dream.Name, dream.Price, Math.Max(0, dream.Price - Money) / each));
    }

    void Have(Wish wish)
    {
        wishes.Remove(wish);
        Bought.Add(new(wish.Name, Hours, Deliveries, Level));
        if (wish.Truck != null) TakeBest();
    }

    static bool Buy(TruckData one) => Dealer.PurchaseTruckAndAssignToGarage(one, Halls.GetOwnedGarages().First(static hall => Halls.TryGetFirstFreeSlot(hall.garageId, out _)).garageId);

    /// Where it stands he goes on.
    void TakeBest()
    {
        var best = TruckCatalogue.All.Where(static one => Dealer.IsOwned(one.truckId)).MaxBy(static one => one.price)!;
        Dealer.SetActiveTruck(best.truckId);
        if (best.vehicle == vehicle) return;
        (vehicle, damage, litres, tank) = (best.vehicle, 0, TankOf(best.vehicle), TankOf(best.vehicle));
        string hall = Dealer.GetOwnedTruck(best.truckId)!.garageId;
        at = Ways.Sites.First(site => Ways.RegionOf(site) == GarageCatalogue.All.First(one => one.garageId == hall).regionId);
        Find(hall);
    }

    static double TankOf(string vehicle) => Content.Get<Simulation.TruckData>(vehicle)!.TankLitres;

    /// Drives to where something is for sale.
    bool GoTo(string place)
    {
        const double detour = 4; // minutes
        string region = RegionRecord.All.First(region => region.Sites.Concat(region.Stops).Any(its => its.Id == place)).Id;
        if (Ways.RegionOf(at) != region)
            Drive(Ways.Sites.Where(site => Ways.RegionOf(site) == region).MinBy(site => Ways.Of(at, site).Km)!, vehicle, 0, isOwn: true);
        Spend(detour);
        Find(place);
        return true;
    }

    /// At his level, with the truck that he is to drive.
    void Begin()
    {
        PlayerDataManager.Instance!.PlayerData.profile.currentLevel = player.Level;
        var (starters, rests) = (ScriptedQuickJobDatabase.Instance!.scriptedJobs.quickJobs, Session.QuickJobsManager!.CooldownManager);
        if (player.Level > 1)
            foreach (var job in starters) rests.AddCooldown(ScriptedQuickJob.GetCompletedCooldownKey(job.jobID), ScriptedQuickJob.CompletedCooldownMinutes);
        if (TruckCatalogue.All.FirstOrDefault(one => one.vehicle == player.Only) is not { } own) return;
        Wallet.AddMoney(own.price, notify: false, playSound: false);
        Buy(own);
        TakeBest();
    }
}
