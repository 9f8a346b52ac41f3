/*
 * Holds in memory, for each registered property, whether it was found and whether it is owned, and
 * decides from that whether it may be bought. Properties have to be registered before LoadSaveData
 * runs, because registering clears both flags and loading fills in only those already known. A
 * purchase goes from Discover through CanPurchaseWithReason to Purchase. No money moves here, and
 * the states reach a save only through whoever calls GetSaveData.
 */
namespace Roadmirth.Game.Garage;

/// What there is to know of a property before it is bought.
public sealed class PropertyMetaData
{
    public required string propertyId { get; init; }
    public PropertyType propertyType { get; init; }
    public int requiredLevel { get; init; }
    public int purchaseCost { get; init; }
    public bool isDiscovered { get; set; }
    public bool isOwned { get; set; }
}

public enum PropertyPurchaseBlockReason { None, PropertyNotFound, NotDiscovered, AlreadyOwned, LevelTooLow, NotEnoughMoney, RequiresFuelStation }

/// Which properties the player has found, which are his, and what keeps him from buying the others.
public sealed class PropertyDiscoveryManager
{
    public const string PropertyGreetingShownKey = "PROPERTY_OWNABLE_INFO_SHOWN";

    /// <summary>
    /// Keeps the order of registration, which GetSaveData follows. Registering an id again replaces
    /// its entry in the same position.
    /// </summary>
    readonly OrderedDictionary<string, PropertyMetaData> properties = [];

    public static PropertyDiscoveryManager Instance => GameHost.State<PropertyDiscoveryManager>();

    /// <summary>
    /// Forgets the properties themselves, so each id is unknown until it is registered again;
    /// ResetAllPropertyStates keeps them and clears only their flags.
    /// </summary>
    public void ClearAll() => properties.Clear();

    public void RegisterProperty(PropertyMetaData data)
    {
        // Flags set by the caller are lost here, and the object itself is kept, not a copy.
        // Registering a known id again therefore also drops what was found or owned.
        data.isDiscovered = data.isOwned = false;
        properties[data.propertyId] = data;
    }

    PropertyMetaData? Find(string? propertyId) => string.IsNullOrEmpty(propertyId) ? null : properties.GetValueOrDefault(propertyId);

    /// <summary>
    /// For callers that expect the property to exist: an unknown id is logged as an error, while
    /// the other lookups go through Find and stay silent.
    /// </summary>
    public PropertyMetaData? GetProperty(string? propertyId)
    {
        if (Find(propertyId) is { } known) return known;
        GameHost.Current.Log.Error($"Property not found: {propertyId}");
        return null;
    }

    public bool Discover(string? propertyId)
    {
        // Matches only a known property that isn't found yet, so a second call returns false and
        // logs nothing.
        if (Find(propertyId) is not { isDiscovered: false } found) return false;
        found.isDiscovered = true;
        GameHost.Current.Log.Info($"Property discovered: {propertyId}");
        return true;
    }

    public bool isDiscovered(string? propertyId) => Find(propertyId) is { isDiscovered: true };
    public bool IsPropertyOwned(string? propertyId) => Find(propertyId) is { isOwned: true };

    /// The price alone never opens one that he hasn't found.
    public PropertyPurchaseBlockReason CanPurchaseWithReason(string? propertyId, int playerLevel, int money) => Find(propertyId) switch
    {
        null => PropertyPurchaseBlockReason.PropertyNotFound,
        { isDiscovered: false } => PropertyPurchaseBlockReason.NotDiscovered,
        { isOwned: true } => PropertyPurchaseBlockReason.AlreadyOwned,
        { requiredLevel: var level } when level > playerLevel => PropertyPurchaseBlockReason.LevelTooLow,
        { purchaseCost: var cost } when cost > money => PropertyPurchaseBlockReason.NotEnoughMoney,
        _ => PropertyPurchaseBlockReason.None,
    };

    /// <summary>
    /// Words the one reason it is given. CanPurchaseWithReason stops at the first that applies, so
    /// at level 3 with $1,000, a property that needs level 5 and costs $8,000 reads "Required
    /// level: 5", and the money isn't mentioned. Level and price are looked up again by id, and
    /// show 0 for an unknown one.
    /// </summary>
    public Words GetPurchaseBlockMessage(PropertyPurchaseBlockReason reason, string? propertyId) => reason switch
    {
        PropertyPurchaseBlockReason.None => Words.Fixed("Requirements met"),
        PropertyPurchaseBlockReason.PropertyNotFound => Words.Fixed("Property data not found."),
        PropertyPurchaseBlockReason.NotDiscovered => Words.Fixed("Discover this property first."),
        PropertyPurchaseBlockReason.AlreadyOwned => Words.Fixed("You already own this property."),
        PropertyPurchaseBlockReason.LevelTooLow => Words.Fixed("Required level: {0}").With(Find(propertyId)?.requiredLevel ?? 0),
        PropertyPurchaseBlockReason.NotEnoughMoney => Words.Fixed("Not enough money!. Required money: ${0}").With(Find(propertyId)?.purchaseCost ?? 0),
        PropertyPurchaseBlockReason.RequiresFuelStation => Words.Fixed("Buy a Fuel Station first."),
        _ => Words.Fixed("Cannot purchase property."),
    };

    /// <summary>
    /// Only marks it as owned. Level, money and discovery aren't checked here, so
    /// CanPurchaseWithReason has to be asked first.
    /// </summary>
    public bool Purchase(string? propertyId)
    {
        if (Find(propertyId) is not { isOwned: false } bought) return false;
        return bought.isOwned = true;
    }

    public void ResetAllPropertyStates() { foreach (var one in properties.Values) one.isDiscovered = one.isOwned = false; }

    // ---- Saving ----

    public List<PropertyDiscoverySaveData> GetSaveData() =>
        [.. properties.Values.Select(static one => new PropertyDiscoverySaveData { propertyId = one.propertyId, isDiscovered = one.isDiscovered, isOwned = one.isOwned })];

    /// Returns those that this game doesn't know.
    public List<PropertyDiscoverySaveData> LoadSaveData(IEnumerable<PropertyDiscoverySaveData> records)
    {
        var unknown = new List<PropertyDiscoverySaveData>();
        // A record overwrites both flags, also from true to false, and the last of several with
        // the same id counts. Properties without a record keep the state they had.
        foreach (var record in records)
            if (Find(record.propertyId) is { } known) (known.isDiscovered, known.isOwned) = (record.isDiscovered, record.isOwned);
            else unknown.Add(record);
        return unknown;
    }

    // ---- The first one is explained ----

    public static bool ShouldShowPropertyGreeting() => !SaveSystem.GetBool(PropertyGreetingShownKey);

    /// <summary>
    /// Stored under its own key, apart from the property states, so resetting those doesn't bring
    /// the greeting back.
    /// </summary>
    public static void MarkPropertyGreetingShown()
    {
        SaveSystem.SetBool(PropertyGreetingShownKey, true);
        SaveSystem.SaveToDisk();
    }
}
