/*
 * Turns the shop's listing into the categories, items and prices of each truck, and checks the
 * listing for mistakes. On first use, all trucks are worked out together and kept; Of only looks
 * them up. For each truck, Read finds the factory's own item, sets prices by the truck's factor
 * and moves that item to position 0; engines then get their name, power and price from the truck
 * itself. Saves name an item by its position, so the order made here matters beyond the shop.
 */
using Roadmirth.Models;

namespace Roadmirth.Game.Garage;

/// What the shop has, as content/customization.json lists it. Each truck finds its factory's own things first, and pays by its size.
public static class CustomizationCatalogue
{
    /// <summary>
    /// An item without a Type takes its category's. Price is the figure before the truck's factor,
    /// and Name lets several items share one text.
    /// </summary>
    public sealed record Item(string Id, [Within(0, 100_000)] int Price = 0, string Name = "", CustomizationItemType? Type = null, Color[]? Colours = null, [Within(0, 1)] float? Gloss = null, string Tag = "");
    public sealed record Category(string CategoryId, CustomizationItemType Type, Item[] Items);
    /// Own: what it leaves the factory with, where that isn't the first of the list.
    public sealed record Truck(string Vehicle, [Within(.1, 10)] float Prices, Dictionary<string, string> Own, string[] Engines);
    /// Shares of the stock engine's power and of the truck's price.
    public sealed record Engine([Within(1, 2)] float Power, [Within(.01, 1)] float Price);

    [Content("customization.json", IsOne = true)]
    public sealed record Listing(Truck[] Trucks, Engine[] Engines, Category[] Categories) : IChecked
    {
        /// <summary>
        /// Yields one sentence for each mistake, so a single run can show them all. Several checks
        /// guard what Read and WithEngine take for granted.
        /// </summary>
        public IEnumerable<string> Faults()
        {
            // Only the first language is searched for names.
            var texts = Localisation.Languages[0].Texts;
            // Ids must differ across all categories, because ownership is kept by item id alone:
            // buying one would make its namesake his as well.
            foreach (var twice in Categories.SelectMany(category => category.Items).GroupBy(item => item.Id).Where(group => group.Count() > 1)) yield return $"two items '{twice.Key}'";
            foreach (var category in Categories)
            {
                if (!texts.ContainsKey("fit.category." + category.CategoryId)) yield return $"category '{category.CategoryId}' has no name";
                foreach (var item in category.Items)
                {
                    if (category.Type == CustomizationItemType.EngineUpgrade) continue; // named and priced by truck
                    if (!texts.ContainsKey(KeyOf(item))) yield return $"'{item.Id}' has no name";
                    // The first horn in the list may do without a sound of its own.
                    if (category.CategoryId == "Horn" && item != category.Items[0] && Content.Get<Simulation.HornTone>(item.Id) == null) yield return $"'{item.Id}' has no sound";
                    // Only the first item of a category may be free in the listing. One that is
                    // some truck's own still needs a price, for the trucks that don't come with
                    // it.
                    if (item.Price == 0 && item != category.Items[0]) yield return $"'{item.Id}' has no price";
                    if ((item.Type ?? category.Type) is CustomizationItemType.PaintPreset or CustomizationItemType.PaintCustomColor && item.Colours is not [_]) yield return $"'{item.Id}' needs one colour";
                }
                // One more than the forms is allowed.
                if (CustomizationSlot.PartOf(category.CategoryId) is { } part && category.Items.Length > Outfit.Most(part) + 1) yield return $"'{category.CategoryId}' has more items than the trucks have forms";
            }
            foreach (var truck in Trucks)
            {
                if (Content.Get<Simulation.TruckData>(truck.Vehicle) == null) yield return $"no vehicle '{truck.Vehicle}'";
                if (!File.Exists(ItemPhotos.FileOf(truck.Vehicle))) yield return $"the parts of '{truck.Vehicle}' have no pictures";
                // WithEngine takes a truck's engine name and the shared power and price from the
                // same position, so both lists must be equally long.
                if (truck.Engines.Length != Engines.Length) yield return $"'{truck.Vehicle}' names {truck.Engines.Length} engines, not {Engines.Length}";
                // An unknown category fails here just like an unknown item. Otherwise no item
                // would count as the truck's own, and position 0 would hold something that costs
                // money.
                foreach (var (category, own) in truck.Own)
                    if (Categories.FirstOrDefault(one => one.CategoryId == category)?.Items.Any(item => item.Id == own) != true) yield return $"'{truck.Vehicle}' has no '{own}' in {category}";
            }
        }
    }

    /// <summary>
    /// Worked out once, at the first question, so the content must be loaded by then and later
    /// changes to it don't show.
    /// </summary>
    static readonly Lazy<Dictionary<string, IReadOnlyList<CustomizationCategoryData>>> all = new(() =>
        Content.Only<Listing>().Trucks.ToDictionary(truck => truck.Vehicle, truck => (IReadOnlyList<CustomizationCategoryData>)[.. Content.Only<Listing>().Categories.Select(category => Read(category, truck))]));

    /// By the name of the truck's model, in the order of the shop.
    public static IReadOnlyList<CustomizationCategoryData> Of(string vehicle) => all.Value.GetValueOrDefault(vehicle) ?? [];

    static string KeyOf(Item item) => "fit." + (item.Name == "" ? item.Id : item.Name);

    /// <summary>
    /// If the listing has A, B, C and the truck's own is B, the result is B, A, C. Position 0 is
    /// thus what the factory fitted, and that is what a category goes back to when nothing is saved
    /// for it.
    /// </summary>
    static CustomizationCategoryData Read(Category category, Truck truck)
    {
        string own = truck.Own.GetValueOrDefault(category.CategoryId, category.Items[0].Id);
        // Skins are numbered in the order of the listing, before the own item moves to the front,
        // so a skin has the same number on each truck. Only items that name PaintSkin themselves
        // are counted.
        int skins = 0;
        // a stable order: whatever is new stands at the end
        var items = category.Items.Select(item => Read(item, category, truck, item.Id == own, item.Type == CustomizationItemType.PaintSkin ? ++skins : 0)).ToList();
        return new(category.CategoryId, [.. items.OrderBy(item => item.isDefault ? 0 : 1).Select((item, at) => category.Type == CustomizationItemType.EngineUpgrade ? WithEngine(item, at, truck) : item)]);
    }

    static CustomizationItemData Read(Item item, Category category, Truck truck, bool isOwn, int skin) => new(item.Id)
    {
        displayName = Words.Of(KeyOf(item)), price = isOwn ? 0 : Rounded(item.Price * truck.Prices), isDefault = isOwn, itemType = item.Type ?? category.Type, conditionTag = item.Tag, skin = skin,
        paintColor = item.Colours is [var first, ..] ? first : new(0xFFFFFF), variantMaterial = category.Type == CustomizationItemType.MaterialVariant && item.Colours is { } colours ? new(colours, item.Gloss) : null,
    };

    /// <summary>
    /// To the nearest 5 dollars, with halves going to the even step: 250 times 1.25 is 312.5, or
    /// 62.5 steps, which becomes 62 and so 310.
    /// </summary>
    static int Rounded(float price) => (int)MathF.Round(price / 5) * 5;

    /// The first is built in already.
    static CustomizationItemData WithEngine(CustomizationItemData item, int at, Truck truck)
    {
        // Throws if no truck on sale has this name, and as the trucks are worked out together,
        // that would stop the whole catalogue.
        var sold = TruckCatalogue.All.First(one => one.vehicle == truck.Vehicle);
        if (at == 0) return item with { displayName = sold.engineData!.fullEngineName, engineUpgrade = sold.engineData };
        // Position 0 is the stock engine, so position 1 takes the first listed one. The category
        // can therefore hold at most one item more than there are engines.
        var engine = Content.Only<Listing>().Engines[at - 1];
        // The number in the id and the sound counts from the stock engine as 1, so the first
        // upgrade ends in 2.
        var upgrade = EngineUpgradeData.BuiltInto(sold.truckId, truck.Engines[at - 1], Content.Get<Simulation.TruckData>(truck.Vehicle)!, engine.Power) with { upgradeId = $"{sold.truckId}_engine{at + 1}", engineSoundTemplate = $"{truck.Vehicle}-{at + 1}" };
        // Replaces the price from Read, and isn't rounded to 5: a share of .05 of an 80000 dollar
        // truck gives 4000.
        return item with { displayName = upgrade.fullEngineName, engineUpgrade = upgrade, price = (int)MathF.Round(sold.price * engine.Price) };
    }
}
