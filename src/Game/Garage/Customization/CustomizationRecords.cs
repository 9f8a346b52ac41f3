using Roadmirth.Models;

namespace Roadmirth.Game.Garage;

/// How trucks were changed, in the save. One that can't be read is kept beside, and its truck is as it left the factory.
public static class CustomizationRecords
{
    public static CustomizationSaveData? Read(string truckId) => SaveSystem.GetRecord<CustomizationSaveData>(VehicleCustomizer.PPSAVEKEY + truckId);
    public static void Write(CustomizationSaveData record) => SaveSystem.SetRecord(VehicleCustomizer.PPSAVEKEY + record.vehicleId, record, indent: true);

    /// The nearest one when the record knows more than there are.
    public static CustomizationItemData? Item(IReadOnlyList<CustomizationCategoryData> categories, string categoryId, int index)
    {
        foreach (var category in categories)
            if (category.categoryId == categoryId) return category.items.Count > 0 ? category.items[Math.Clamp(index, 0, category.items.Count - 1)] : null;
        return null;
    }

    /// The engine that it has now; its own for a truck that nobody changed.
    public static EngineUpgradeData? EngineOf(TruckData truck)
    {
        foreach (var entry in Read(truck.truckId)?.appliedItems ?? [])
            if (Item(CustomizationCatalogue.Of(truck.vehicle), entry.categoryId, entry.selectedIndex) is { engineUpgrade: { } engine }) return engine;
        return truck.engineData;
    }

    /// The colour in which its owner has painted it; none for one that is as it was sold, or wears a drawing.
    public static Color? PaintOf(TruckData truck) => Read(truck.truckId)?.appliedItems.Find(static entry => entry.categoryId == "Paint") is not { } paint ? null
        : paint.hasCustomColor ? Color.Read(paint.colorHtml)
        : Item(CustomizationCatalogue.Of(truck.vehicle), paint.categoryId, paint.selectedIndex) is { isDefault: false, itemType: CustomizationItemType.PaintPreset } item ? item.paintColor : null;

    /// The forms of a truck's parts, to cast its model before anybody looks at it.
    public static Outfit OutfitOf(string truckId)
    {
        var outfit = default(Outfit);
        if (TruckCatalogue.Get(truckId) is not { } truck || Read(truckId) is not { } record) return outfit;
        foreach (var entry in record.appliedItems)
            if (CustomizationSlot.PartOf(entry.categoryId) is { } part) outfit = outfit.With(part, Math.Clamp(entry.selectedIndex, 0, Outfit.Most(part)));
            else if (!entry.hasCustomColor && Item(CustomizationCatalogue.Of(truck.vehicle), entry.categoryId, entry.selectedIndex) is { itemType: CustomizationItemType.PaintSkin } item) outfit = outfit.With(Fit.Skin, item.skin);
        return outfit;
    }
}
