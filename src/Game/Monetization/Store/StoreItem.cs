using System.Globalization;
using Roadmirth.Game.Garage;
using Roadmirth.Game.Jobs;
using Roadmirth.Game.Shell;

namespace Roadmirth.Game.Monetization;

/// Something in the store. Presents: a money pack can be taken once a day, a pack with trucks once. Pets are paid for with what he has earned.
public sealed record StoreItem(string productId)
{
    /// None for money: its card says how much it is.
    public string name { get; init; } = "";
    /// Whole dollars.
    public int rewardAmount { get; init; }
    /// A money pack's bonus is shown against this; without it there is none.
    public int baseReferenceAmount { get; init; }
    public string picture { get; init; } = "";
    public string[] trucks { get; init; } = [];
    /// Of the trucks he gets one.
    public bool givesOne { get; init; }
    public bool hasPets { get; init; }

    public Words ShownName => Words.Fixed(name);
    public bool IsMoneyPack => trucks.Length == 0 && !hasPets;

    /// The trucks that he would get now.
    public IReadOnlyList<TruckData> Given => [.. (givesOne ? [StarterOffer.TruckId] : trucks).Select(static id => TruckCatalogue.Get(id)!)];
    public int Money => IsMoneyPack && SaleManager.Instance is { } sales ? sales.GetSaleFinalAmount(rewardAmount) : rewardAmount;

    /// None for a present.
    public int Price => hasPets ? PetsOffer.Price : 0;
    public bool IsAffordable => Price == 0 || PlayerEconomyManager.Instance?.CanAfford(Price) == true;
    /// What its button says.
    public Words Offers => Price > 0 ? new Words("{0} · {1}").With(O.Buy, MoneyFormatter.Format(Price)) : O.Claim;

    string Key => "store_taken_" + productId;
    string Mark => IsMoneyPack ? GameHost.Current.Clock.Today.ToString("yyyyMMdd", CultureInfo.InvariantCulture) : "1";

    /// His, or for today.
    public bool IsTaken => hasPets ? PetsOffer.AllPetsUnlocked() : SaveSystem.GetString(Key) == Mark;

    /// All of it, in one write with what he pays and the record that he has it. False when there is nothing to take, or no money for it.
    public bool Take()
    {
        if (IsTaken || !IsAffordable || PlayerEconomyManager.Instance is not { } wallet || trucks.Length > 0 && TruckGarageManager.Instance == null) return false;
        var (presents, isFree) = (Given, JobRuntimeHandler.Instance is not { HasActiveJob: true });
        using var together = SaveSystem.Batch();
        if (Price > 0) wallet.SpendMoney(Price, notify: true);
        if (Money > 0) wallet.AddMoney(Money, notify: false, playSound: true);
        foreach (var truck in presents) TruckGarageManager.Instance!.GrantTruckReward(truck.truckId, makeActive: isFree && truck == presents[0], "iap_" + productId, assignToStartingGarage: true);
        if (hasPets) PetsOffer.Grant();
        SaveSystem.SetString(Key, Mark);
        SaleManager.Instance?.EndSpecialItemSaleForProduct(productId);
        SaverOffer.UpsellPending |= productId == StarterOffer.ProductId && FireRemoteConfig.SAVER_OFFER_ENABLED;
        SaveSystem.SaveToDisk();
        return true;
    }
}

/// Everything that the store has, in its order, as content/store.json lists it.
[Content("store.json", IsOne = true)]
public sealed record StoreItems(StoreItem[] items) : IChecked
{
    public static IReadOnlyList<StoreItem> All => Content.Only<StoreItems>().items;
    public static StoreItem? Get(string productId) => Array.Find(Content.Only<StoreItems>().items, item => string.Equals(item.productId, productId, StringComparison.OrdinalIgnoreCase));

    public IEnumerable<string> Faults()
    {
        foreach (var twice in items.GroupBy(static item => item.productId).Where(static group => group.Count() > 1)) yield return $"two items '{twice.Key}'";
        foreach (var id in new[] { StarterOffer.ProductId, SaverOffer.ProductId, PetsOffer.ProductId }.Except(items.Select(static item => item.productId))) yield return $"no item '{id}'";
        foreach (var item in items)
        {
            if (!item.IsMoneyPack && !Localisation.Languages[0].Texts.ContainsKey(item.name)) yield return $"no words for '{item.name}'";
            if (item.IsMoneyPack && !File.Exists(StorePictures.FileOf(item.picture))) yield return $"{item.productId}: no picture '{item.picture}'";
            foreach (var id in item.trucks.Where(static id => TruckCatalogue.Get(id) == null)) yield return $"{item.productId}: no truck '{id}'";
        }
    }
}
