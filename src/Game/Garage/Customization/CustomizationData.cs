namespace Roadmirth.Game.Garage;

public enum CustomizationItemType { SlotPart, PaintPreset, PaintCustomColor, PaintSkin, MaterialVariant, EngineUpgrade }

/// One kind of thing that a truck can have changed. An item's position is how records name it.
public sealed record CustomizationCategoryData(string categoryId, IReadOnlyList<CustomizationItemData> items)
{
    public Words displayName => Words.Of("fit.category." + categoryId);
}

/// One thing to choose.
public sealed record CustomizationItemData(string itemId)
{
    public Words displayName { get; init; }
    /// Whole dollars.
    public int price { get; init; }
    /// His already, with the truck.
    public bool isDefault { get; init; }
    /// Heard when a horn is tried.
    public SoundClip? previewAudioClip => Simulation.HornTone.Preview(itemId);
    public CustomizationItemType itemType { get; init; }
    /// What other categories' pins ask for.
    public string conditionTag { get; init; } = "";
    /// The paint or the cab's light; where the picker begins.
    public Color paintColor { get; init; } = new(0xFFFFFF);
    /// Which drawing the truck wears; 0: its own.
    public int skin { get; init; }
    /// Null: as the factory made it.
    public CustomizationMaterial? variantMaterial { get; init; }
    public EngineUpgradeData? engineUpgrade { get; init; }
}

/// Colours for one or two surfaces that belong together. Without a gloss they keep their own.
public sealed record CustomizationMaterial(IReadOnlyList<Color> Colours, float? Gloss);

// ---- Saved as they stand here: names and order of the fields are part of the save ----

public sealed class CustomizationEntry
{
    public string categoryId = "";
    public int selectedIndex;
    public bool hasCustomColor;
    public string colorHtml = "";
}

/// How one truck looks, and what its owner has bought for it.
public sealed class CustomizationSaveData
{
    public string vehicleId = "";
    public List<CustomizationEntry> appliedItems = [];
    public List<string> ownedItemIds = [];
}
