/*
 * Keeps what the active truck wears apart from what is paid for, and moves between the two.
 * Applying changes the truck, notes the choice and clears the category's dirty mark; a preview
 * does the same and then sets the mark. Saving writes the noted choices, but for dirty categories
 * the last saved entry, and reverting puts those entries back on the truck. Loading only replaces
 * the memory, so the truck must already look right or be reverted first. Without an active truck
 * nothing is put on or noted.
 */
namespace Roadmirth.Game.Garage;

/// This part knows the truck's choices. What is tried on marks its category as dirty, and never reaches the save.
public sealed partial class CustomizationManager
{
    /// <summary>
    /// Position of the chosen item by category, with what is only tried on included.
    /// </summary>
    readonly Dictionary<string, int> appliedSelections = [];
    /// <summary>
    /// Holds an entry only while the category wears a mixed colour; its presence is what
    /// SaveCustomization writes as hasCustomColor.
    /// </summary>
    readonly Dictionary<string, string> appliedCustomPaintColors = [];
    readonly HashSet<string> ownedItems = [], dirtyCategories = [];
    /// <summary>
    /// The record last read or written, to which reverting goes back. Null until a truck has been
    /// loaded or saved.
    /// </summary>
    CustomizationSaveData? lastSavedData;

    public string GetSaveKey() => VehicleCustomizer.PPSAVEKEY + activeVehicle?.GetTruckID();

    /// <summary>
    /// If horn 1 is paid for and horn 3 is being tried, the record still says 1. A dirty category
    /// that was never saved is left out, and counts as position 0 later.
    /// </summary>
    public void SaveCustomization()
    {
        var record = new CustomizationSaveData { vehicleId = activeVehicle?.GetTruckID() ?? "", ownedItemIds = [.. ownedItems] };
        foreach (var (category, index) in appliedSelections)
            if (!dirtyCategories.Contains(category))
                record.appliedItems.Add(new() { categoryId = category, selectedIndex = index, hasCustomColor = appliedCustomPaintColors.ContainsKey(category), colorHtml = appliedCustomPaintColors.GetValueOrDefault(category, "") });
            else if (Saved(category) is { } paid) record.appliedItems.Add(paid);
        if (record.vehicleId == "") return; // nobody to save it for
        // Only now, since Saved in the loop above still has to look in the record before this one.
        lastSavedData = record;
        CustomizationRecords.Write(record);
        SaveSystem.SaveToDisk();
    }

    /// What the save says; the truck itself keeps its looks.
    public void LoadCustomization()
    {
        if (activeVehicle is not { } vehicle) { Game.Log.Warn("No Active Vehicle found [CustomizationManager]"); return; }
        // without a readable one it is as the factory made it, and what is tried on goes back to that
        var record = CustomizationRecords.Read(vehicle.GetTruckID()) ?? new() { vehicleId = vehicle.GetTruckID() };
        // The dirty marks go too, and nothing tried on can be reverted after that. Whoever wants
        // it off the truck must call RevertDirtyCategories before loading, as SetTargetTruck does.
        Forget();
        lastSavedData = record;
        foreach (var entry in record.appliedItems)
        {
            // Written straight into the memory and not through ApplyCustomization, so neither the
            // truck nor the listeners of OnCustomizationItemChanged hear of it.
            appliedSelections[entry.categoryId] = entry.selectedIndex;
            if (entry.hasCustomColor) appliedCustomPaintColors[entry.categoryId] = entry.colorHtml;
        }
        ownedItems.UnionWith(record.ownedItemIds);
        customizationUIHandler?.HighlightSavedSelections(record.appliedItems);
    }

    /// Else a truck would take over what the one before it wore.
    void Forget()
    {
        appliedSelections.Clear();
        appliedCustomPaintColors.Clear();
        ownedItems.Clear();
        dirtyCategories.Clear();
    }

    // ---- Put on, or only tried on ----

    public void ApplyCustomization(string categoryId, int index, string itemId)
    {
        if (activeVehicle is not { } vehicle) return;
        vehicle.ApplyCustomization(categoryId, index, vehicle.GetItemData(categoryId, index));
        // A plain item ends the mixed colour; if its text stayed, the next save would write the
        // old colour beside the new item.
        appliedCustomPaintColors.Remove(categoryId);
        Note(categoryId, index, itemId);
    }

    public void ApplyPaintColor(string categoryId, int index, Color colour, string itemId)
    {
        if (activeVehicle is not { } vehicle) return;
        vehicle.ApplyCustomization(categoryId, index, vehicle.GetItemData(categoryId, index), colour);
        // Kept as text with its opacity, the form in which the save holds it and from which
        // Restore reads it.
        appliedCustomPaintColors[categoryId] = colour.ToText(withOpacity: true);
        Note(categoryId, index, itemId);
    }

    /// <summary>
    /// The last step of both ways to put something on. Taking the mark away here is what lets a
    /// bought item reach the save.
    /// </summary>
    void Note(string categoryId, int index, string itemId)
    {
        appliedSelections[categoryId] = index;
        dirtyCategories.Remove(categoryId);
        OnCustomizationItemChanged.Send((categoryId, itemId));
    }

    public void PreviewCustomization(string categoryId, int index, string itemId)
    {
        ApplyCustomization(categoryId, index, itemId);
        // The mark has to come after applying, because Note has just removed it. Without a truck
        // nothing was tried on, so there is nothing to mark.
        if (activeVehicle != null) dirtyCategories.Add(categoryId);
    }

    public void PreviewPaintColor(string categoryId, int index, Color colour, string itemId)
    {
        ApplyPaintColor(categoryId, index, colour, itemId);
        if (activeVehicle != null) dirtyCategories.Add(categoryId);
    }

    /// <summary>
    /// Only remembered until SaveCustomization writes it, so marking must come before saving.
    /// </summary>
    public void MarkItemOwned(string itemId) => ownedItems.Add(itemId);
    public bool IsItemOwned(string itemId) => ownedItems.Contains(itemId);

    // ---- Back to what was paid ----

    CustomizationEntry? Saved(string categoryId) => lastSavedData?.appliedItems.Find(entry => entry.categoryId == categoryId);

    /// He paid for a colour of his own, and any other paint would wipe it out.
    public bool HasPaidColour(string categoryId) => Saved(categoryId) is { hasCustomColor: true };

    /// <summary>
    /// A category that isn't dirty is left alone, so taking an item out of the cart can't disturb a
    /// choice that is already paid for.
    /// </summary>
    public void RevertDirtyCategory(string categoryId)
    {
        if (!dirtyCategories.Contains(categoryId)) return;
        RevertCategoryToSaved(categoryId);
        // Restoring normally clears the mark through Note, but not without a truck or a saved
        // record, when it returns early.
        dirtyCategories.Remove(categoryId);
    }

    public void RevertDirtyCategories()
    {
        // Goes through a copy, since each restored category takes itself out of the set on the
        // way.
        foreach (var category in dirtyCategories.ToArray()) RevertCategoryToSaved(category);
        dirtyCategories.Clear();
    }

    public void RevertCategoryToSaved(string categoryId)
    {
        if (lastSavedData == null) return;
        if (Saved(categoryId) is not { } entry)
        {
            // Nothing saved means as the factory made it, which the catalogue puts at position 0.
            // The fresh entry below marks the same position in the menu.
            ApplyCustomization(categoryId, 0, "");
            customizationUIHandler?.HighlightSavedSelections(new CustomizationEntry { categoryId = categoryId });
            return;
        }
        Restore(entry);
        customizationUIHandler?.HighlightSavedSelections(entry);
    }

    /// <summary>
    /// Goes by the saved entries and not by the dirty marks: a category without an entry keeps what
    /// it wears.
    /// </summary>
    public void RevertAllCustomizationChanges()
    {
        if (lastSavedData is not { } record) return;
        foreach (var entry in record.appliedItems) Restore(entry);
        customizationUIHandler?.HighlightSavedSelections(record.appliedItems);
    }

    /// <summary>
    /// If the colour's text can't be read, the plain item goes on instead, and the noted colour is
    /// dropped with it.
    /// </summary>
    void Restore(CustomizationEntry entry)
    {
        if (entry.hasCustomColor && Color.Read(entry.colorHtml) is { } colour) ApplyPaintColor(entry.categoryId, entry.selectedIndex, colour, "");
        else ApplyCustomization(entry.categoryId, entry.selectedIndex, "");
    }

    // ---- Questions ----

    public int GetAppliedSelectionIndex(string? categoryId, int fallback) => string.IsNullOrEmpty(categoryId) ? fallback : appliedSelections.GetValueOrDefault(categoryId, fallback);
    /// <summary>
    /// Answers for what the truck wears now, tried on or paid. A category without a noted choice is
    /// looked up at position 0.
    /// </summary>
    public CustomizationItemData? GetAppliedItemData(string? categoryId) => string.IsNullOrEmpty(categoryId) ? null : activeVehicle?.GetItemData(categoryId, GetAppliedSelectionIndex(categoryId, 0));
    public string? GetAppliedItemId(string? categoryId) => GetAppliedItemData(categoryId)?.itemId;
    public string? GetAppliedConditionTag(string? categoryId) => GetAppliedItemData(categoryId)?.conditionTag;

    /// For testers: as if he had bought everything there is for this truck.
    [Command("custom.own", "Makes everything in the customization shop yours, for the truck in the hall")]
    public void OwnEverything()
    {
        // Adds ownership only: no item is put on, and the save keeps the paid choice for whatever
        // is being tried on.
        foreach (var category in GetVehicleCategories()) foreach (var item in category.items) MarkItemOwned(item.itemId);
        SaveCustomization();
    }
}
