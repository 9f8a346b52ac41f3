using Roadmirth.World;

namespace Roadmirth.Game.Garage;

public enum PropertyType { FuelStation, Warehouse }

/// A business of the world that can be bought.
public sealed record PropertyDefinition(string propertyId)
{
    public PropertyType propertyType { get; init; }
    public string displayName { get; init; } = "";
    public string location { get; init; } = "";
    /// Where it stands, as its region names it.
    public string placeId { get; init; } = "";
    public int purchaseCost { get; init; }
    public int requiredLevel { get; init; }
    /// Dollars a day, as it is advertised. Their middle is what it earns.
    public int expectedIncomeMin { get; init; }
    public int expectedIncomeMax { get; init; }

    public string ShownIncome(System.Globalization.CultureInfo culture) =>
        string.Create(culture, $"${Math.Min(expectedIncomeMin, expectedIncomeMax):N0} - ${Math.Max(expectedIncomeMin, expectedIncomeMax):N0}");

    static readonly Lazy<PropertyDefinition[]> all = new(() => [.. RegionRecord.All.SelectMany(static region => region.Properties.Select(one => new PropertyDefinition(one.Id)
    {
        propertyType = Enum.Parse<PropertyType>(one.Kind), displayName = one.Name, placeId = one.At, location = region.Sites.Concat(region.Stops).First(place => place.Id == one.At).Town,
        purchaseCost = one.Price, requiredLevel = one.RequiredLevel, expectedIncomeMin = one.IncomeMin, expectedIncomeMax = one.IncomeMax,
    }))]);

    /// Those that stand in the regions.
    public static IReadOnlyList<PropertyDefinition> All => all.Value;
}

/// All properties by their ids, in the order in which they were named.
public sealed class PropertyDatabase
{
    readonly OrderedDictionary<string, PropertyDefinition> definitions = [];

    public static PropertyDatabase Instance => GameHost.State<PropertyDatabase>();

    public void Initialize(IEnumerable<PropertyDefinition> all)
    {
        definitions.Clear();
        foreach (var definition in all)
            if (!definitions.TryAdd(definition.propertyId, definition)) GameHost.Current.Log.Error($"Duplicate Property ID: {definition.propertyId}");
    }

    public PropertyDefinition? Get(string? propertyId) => string.IsNullOrEmpty(propertyId) ? null : definitions.GetValueOrDefault(propertyId);
    public IReadOnlyCollection<PropertyDefinition> GetAll() => definitions.Values;
}
