/*
 * Turns a truck's saved record into its look, engine and sound. ReadRecord starts from the factory
 * state and replays each entry through ApplyCustomization, which sorts by the item's type into
 * colours, skins, materials, engines and slots. Colours show at once, but slots and skins only
 * change the wanted outfit: WearNow builds that model on the spot, and otherwise OnUpdate sees
 * that it differs from the worn one and has it made in the background. The slots must be in
 * slotMap before any choice is applied.
 */
using Roadmirth.Game.Vehicle;
using Roadmirth.Models;

namespace Roadmirth.Game.Garage;

/// Makes a truck look, pull and sound as its owner wants it. This part reads his record and says what each choice does.
public sealed partial class VehicleCustomizer : Component
{
    /// <summary>
    /// Both are put before the vehicle's ID as keys in the save. With other names, the checks below
    /// would no longer find what players have saved.
    /// </summary>
    public const string PPSAVEKEY = "Vehicle_Customization_", InitKey = "VehicleCustomizationInit";
    public const string FlagCategory = "HoodFlag", TrinketCategory = "Dashboard";
    public const int INIT_FLAG_VALUE = 1;

    readonly Dictionary<string, CustomizationSlot> slotMap = [];

    /// Whose record it shows. Trucks that are lent have none, and come as the factory made them: so the jobs' pictures show them.
    public string vehicleID { get; set; } = "";
    /// The name of its model.
    public required string vehicle { get; init; }
    public IReadOnlyList<CustomizationCategoryData> supportedCategories => CustomizationCatalogue.Of(vehicle);
    public List<CustomizationSlot> slots { get; } = [.. CustomizationSlot.OnModels.Append(FlagCategory).Append(TrinketCategory).Select(static id => new CustomizationSlot(id))];
    public MountPointResolver? mountPointResolver { get => field.IfAlive; set; }
    public NamePlate? namePlateText { get => field.IfAlive; set; }
    /// Only trucks that drive have one, and a sound.
    public TruckPerformanceModifier? performanceModifier { get => field.IfAlive; set; }
    public VehicleEngineSoundController? engineSoundController { get => field.IfAlive; set; }

    /// The fitted one, and who must know when it is another.
    public int EngineIndex { get; private set; }
    public Signal<int> EngineChanged { get; } = new();

    public string GetTruckID() => vehicleID;
    /// <summary>
    /// -1 means that the category has no slot, or that OnCreated hasn't filled the map yet.
    /// </summary>
    public int GetCurrentIndex(string categoryId) => slotMap.TryGetValue(categoryId, out var slot) ? slot.currentIndex : -1;

    protected override void OnCreated()
    {
        // Looked up before the record is read, since an engine in it is passed on to both. One
        // that was set beforehand stays.
        performanceModifier ??= Thing.Get<TruckPerformanceModifier>();
        engineSoundController ??= Thing.Up<VehicleEngineSoundController>();
        foreach (var slot in slots)
        {
            // Entered before ApplySlot, which ignores a category that isn't in the map.
            slotMap.TryAdd(slot.categoryId, slot);
            ApplySlot(slot.categoryId, slot.currentIndex);
        }
        ReadRecord();
        // Built here and now, without waiting for OnUpdate to ask for it.
        WearNow();
    }

    // ---- The record ----

    public void SetVehicleID(string newVehicleID, bool reloadCustomization)
    {
        if (string.IsNullOrWhiteSpace(newVehicleID)) return;
        vehicleID = newVehicleID;
        // Without a reload only the ID changes, and the truck goes on looking as it did.
        if (!reloadCustomization) return;
        ReadRecord();
        // If this isn't so, the outfit stays merely wanted, and OnUpdate has it made in the
        // background.
        if (Fleet.Has(vehicle, outfit)) WearNow();
    }

    void ReadRecord()
    {
        bool isHis = TruckCatalogue.Get(vehicleID) != null;
        namePlateText?.Show(isHis ? PlayerDataManager.Instance?.PlayerData.playerName : null);
        // An ID the catalogue doesn't know has no record: nothing is read or written for it, and
        // its plate gets no name.
        if (!isHis) { ApplyFactory(); return; }
        if (!SaveSystem.HasKey(PPSAVEKEY + vehicleID)) WriteDefaults();
        var record = CustomizationRecords.Read(vehicleID);
        // First back to the factory state, so that categories the record doesn't mention keep
        // nothing from before. If there is no record, this is the result.
        ApplyFactory();
        if (record == null) return;
        // A saved colour counts only if it is marked as custom and can be read. Otherwise the
        // entry is applied by its index alone.
        foreach (var entry in record.appliedItems)
            if (entry.hasCustomColor && Color.Read(entry.colorHtml) is { } colour) ApplyCustomization(entry.categoryId, entry.selectedIndex, GetItemData(entry.categoryId, entry.selectedIndex), colour);
            else ApplyCustomization(entry.categoryId, entry.selectedIndex, GetItemData(entry.categoryId, entry.selectedIndex));
        Game.Log.Info($"Applied customization for Vehicle {vehicleID} ({record.appliedItems.Count} items)");
    }

    /// Once for each truck: what it left the factory with.
    void WriteDefaults()
    {
        // Marked trucks are skipped even when their record is gone; they then stay as ApplyFactory
        // left them.
        if (SaveSystem.GetInt(InitKey + vehicleID) == INIT_FLAG_VALUE) return;
        var record = new CustomizationSaveData { vehicleId = vehicleID };
        var covered = new HashSet<string>();
        foreach (var slot in slots)
        {
            record.appliedItems.Add(new() { categoryId = slot.categoryId });
            // The ID of a slot's first part is made from its category: "HoodFlag" gives
            // "HoodFlag0".
            record.ownedItemIds.Add(slot.categoryId + "0");
            covered.Add(slot.categoryId);
        }
        foreach (var category in supportedCategories)
        {
            // Add returns false for what the slots have covered already, so no category is entered
            // twice.
            if (!covered.Add(category.categoryId)) continue;
            record.appliedItems.Add(new() { categoryId = category.categoryId });
            // A category without items still gets its applied entry, but nothing to own.
            if (category.items is [var first, ..]) record.ownedItemIds.Add(first.itemId);
        }
        CustomizationRecords.Write(record);
        // Marked only after the record is written: if writing throws, the next reading tries
        // again.
        SaveSystem.SetInt(InitKey + vehicleID, INIT_FLAG_VALUE);
        SaveSystem.SaveToDisk();
    }

    // ---- What a choice does ----

    public CustomizationItemData? GetItemData(string categoryId, int index) => CustomizationRecords.Item(supportedCategories, categoryId, index);

    /// <summary>
    /// An item that is null, or of a type not named here, is treated as a slot part and goes by its
    /// index alone.
    /// </summary>
    public void ApplyCustomization(string categoryId, int index, CustomizationItemData? itemData)
    {
        switch (itemData?.itemType)
        {
            case CustomizationItemType.PaintPreset: Colour(categoryId, itemData.paintColor); break;
            case CustomizationItemType.PaintSkin: ApplyPaintSkin(categoryId, itemData); break;
            case CustomizationItemType.MaterialVariant: ApplyMaterialVariant(categoryId, itemData); break;
            case CustomizationItemType.EngineUpgrade:
                SetEngineIndex(index);
                ApplyEngineUpgrade(itemData);
                break;
            default: ApplySlot(categoryId, index); break;
        }
    }

    public void ApplyCustomization(string categoryId, int index, CustomizationItemData? itemData, Color customPaintColor)
    {
        // The colour is used only for the two paint types; for others it is dropped and the index
        // counts.
        if (itemData is { itemType: CustomizationItemType.PaintPreset or CustomizationItemType.PaintCustomColor }) Colour(categoryId, customPaintColor);
        else ApplySlot(categoryId, index);
    }

    void Colour(string categoryId, Color colour)
    {
        // The lamp is tried first and must not go on to ApplyPaintColor: that would colour no
        // surface, yet it would take the skin off the truck.
        if (!ApplyLightColor(categoryId, colour)) ApplyPaintColor(categoryId, colour);
    }

    public void ApplySlot(string categoryId, int index)
    {
        if (!slotMap.TryGetValue(categoryId, out var slot)) return;
        slot.Show(index);
        // If there is no such item, the trinket that stands there remains.
        if (categoryId == TrinketCategory) Trinket = GetItemData(categoryId, index)?.itemId ?? Trinket;
        // Held between 0 and the part's highest form: with a highest of 3, index 5 wears 3. Only
        // the wish changes here; the model follows later.
        if (slot.part is { } part) outfit = outfit.With(part, Math.Clamp(index, 0, Outfit.Most(part)));
        mountPointResolver?.RefreshMountCache();
        mountPointResolver?.ResolveMounts();
    }

    public void SetEngineIndex(int index)
    {
        // Choosing the same engine again tells nobody, so listeners hear only of real changes.
        if (index == EngineIndex) return;
        EngineIndex = index;
        EngineChanged.Send(index);
    }

    public void ApplyEngineUpgrade(CustomizationItemData? itemData)
    {
        // SetEngineIndex has run before this when a choice is applied, so a truck on show still
        // knows which engine it has.
        if (Thing.Up<Simulation.VehicleController>() == null) return; // on show: nothing drives it, and nobody hears it
        var upgrade = itemData?.engineUpgrade;
        if (performanceModifier is { } engine) engine.ApplyEngineUpgrade(upgrade);
        else Game.Log.Warn($"[VehicleCustomizer] TruckPerformanceModifier missing on {Thing.Name}.");
        // A missing sound controller is worth a warning only if the upgrade names a sound; a
        // missing modifier is always reported.
        if (engineSoundController is { } sound) sound.ApplyEngineSound(upgrade);
        else if (upgrade is { engineSoundTemplate.Length: > 0 }) Game.Log.Warn($"[VehicleCustomizer] VehicleEngineSoundController missing on {Thing.Name}.");
    }
}
