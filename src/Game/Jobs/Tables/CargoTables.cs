namespace Roadmirth.Game.Jobs;

public enum TrailerType { Flatbed, LogCarrier, VehicleCarrier, Tanker, Box, Dump, BoxRefigerated, DropDeck, Lowbed, LogCarrierDouble }

/// What cargo there is, who accepts it, and how heavy it usually is.
[Content("jobs/cargo.json", IsOne = true)]
public sealed record CargoTables(CargoDefinitionSO[] CargoDetails, CargoRouteRuleSO[] Rules, CargoWeightConfigSO[] Weights) : IChecked
{
    public IEnumerable<string> Faults()
    {
        foreach (var cargo in CargoDetails)
        {
            if (!Rules.Any(rule => rule.cargoType == cargo.cargoType) || !Weights.Any(weight => weight.cargoType == cargo.cargoType)) yield return $"nobody accepts {cargo.cargoID}, or it has no weight";
            var trailers = Content.Only<TrailerTables>().Trailers.Where(trailer => cargo.GetCompatibleTrailerTypes().Contains(trailer.trailerType)).ToList();
            if (trailers.Count == 0) yield return $"no trailer for {cargo.cargoID}";
            else if (Weights.FirstOrDefault(weight => weight.cargoType == cargo.cargoType) is { } weight && trailers.Max(trailer => trailer.maxWeightTons) < weight.MostTons(cargo))
                yield return $"{cargo.cargoID} can be heavier than its trailers carry";
            if (!Localisation.Languages[0].Texts.ContainsKey(cargo.displayName)) yield return $"{cargo.cargoID} has no words: there is no text '{cargo.displayName}'";
            foreach (var site in World.RegionRecord.All.SelectMany(static region => region.Yards))
                if (site.Produces?.Contains($"{cargo.cargoType}") == true && !CargoDetails.Any(one => one.cargoType == cargo.cargoType && one.ComesFrom(Enum.Parse<LocationType>(site.Type))))
                    yield return $"{site.Id} has nothing of the type {cargo.cargoType} to load";
            if (cargo.model is not ("" or "cars") && !Models.Fleet.Knows(cargo.model)) yield return $"no model for {cargo.cargoID}";
        }
    }
}

/// The kinds of places that accept a cargo.
public sealed record CargoRouteRuleSO(CargoType cargoType, LocationType[] validDestinationTypes);

/// A job's load is the base times a factor between the two.
public sealed record CargoWeightConfigSO(CargoType cargoType, float baseWeightTons = 10, float minMultiplier = .8f, float maxMultiplier = 1.3f)
{
    public float MostTons(CargoDefinitionSO cargo) => QuickJobFactory.RoundWeight(baseWeightTons * maxMultiplier * cargo.weightMultiplier);
}

/// A picture of a cargo on one trailer.
public sealed record TrailerCargoPreviewIcon(string trailerID, string previewIcon = "");

/// One kind of load. Its model lies on open trailers.
public sealed record CargoDefinitionSO(string cargoID, string displayName, CargoType cargoType, TrailerType requiredTrailerType = TrailerType.Flatbed,
    TrailerType[]? compatibleTrailerTypes = null, float weightMultiplier = 1, float payoutMultiplier = 1, string icon = "",
    TrailerCargoPreviewIcon[]? trailerPreviewIcons = null, string model = "", LocationType[]? originTypes = null, LocationType[]? destinationTypes = null)
{
    /// Without any of its own, it comes from and goes to wherever its type does.
    public bool ComesFrom(LocationType place) => originTypes?.Contains(place) ?? true;
    public bool GoesTo(LocationType place) => destinationTypes?.Contains(place) ?? true;

    /// Without any, the required one.
    public List<TrailerType> GetCompatibleTrailerTypes() => compatibleTrailerTypes is { Length: > 0 } types ? [.. types.Distinct()] : [requiredTrailerType];
    public TrailerType GetRandomCompatibleTrailerType() => GameHost.Current.Random.Pick(GetCompatibleTrailerTypes());

    public string? GetTrailerPreviewIcon(string? trailerID) => string.IsNullOrWhiteSpace(trailerID) ? null :
        trailerPreviewIcons?.FirstOrDefault(one => one.previewIcon != "" && string.Equals(one.trailerID, trailerID, StringComparison.OrdinalIgnoreCase))?.previewIcon;
}

/// What can be carried.
[Single(Second.Replaces, Stays = true)]
public sealed class CargoDetailDatabase : Component
{
    ILookup<CargoType, CargoDefinitionSO> lookup = null!;

    public static CargoDetailDatabase? Instance => GameHost.Single<CargoDetailDatabase>();
    public IReadOnlyList<CargoDefinitionSO> cargoDetails { get; init; } = Content.Only<CargoTables>().CargoDetails;

    protected override void OnCreated() => lookup = cargoDetails.ToLookup(cargo => cargo.cargoType);

    public CargoDefinitionSO? GetRandomDetail(CargoType type, LocationType origin) => lookup[type].Where(cargo => cargo.ComesFrom(origin)).ToArray() is { Length: > 0 } all ? Game.Random.Pick(all) : null;

    public CargoDefinitionSO? GetByID(string? id)
    {
        foreach (var cargo in cargoDetails) if (cargo.cargoID == id) return cargo;
        return null;
    }

    public string? GetIcon(string? cargoDetailID) => GetByID(cargoDetailID)?.icon is { Length: > 0 } icon ? icon : null;
    public string? GetTrailerPreviewIcon(string? cargoDetailID, string? trailerID) => GetByID(cargoDetailID)?.GetTrailerPreviewIcon(trailerID);
}

/// Who accepts what. The first rule of a cargo counts.
[Single(Second.RemovesItsObject, Stays = true)]
public sealed class CargoRouteRuleDatabase : Component
{
    readonly Dictionary<CargoType, CargoRouteRuleSO> lookup = [];

    public static CargoRouteRuleDatabase? Instance => GameHost.Single<CargoRouteRuleDatabase>();
    public IReadOnlyList<CargoRouteRuleSO> rules { get; init; } = Content.Only<CargoTables>().Rules;

    protected override void OnCreated() { foreach (var rule in rules) lookup.TryAdd(rule.cargoType, rule); }

    public IReadOnlyList<LocationType>? GetValidDestinations(CargoType cargo) => lookup.GetValueOrDefault(cargo)?.validDestinationTypes;
}

/// How heavy loads are. The first entry of a cargo counts.
[Single(Second.Replaces, Stays = true)]
public sealed class CargoWeightDatabase : Component
{
    readonly Dictionary<CargoType, CargoWeightConfigSO> lookup = [];

    public static CargoWeightDatabase? Instance => GameHost.Single<CargoWeightDatabase>();
    public IReadOnlyList<CargoWeightConfigSO> configs { get; init; } = Content.Only<CargoTables>().Weights;

    protected override void OnCreated() { foreach (var config in configs) lookup.TryAdd(config.cargoType, config); }

    public CargoWeightConfigSO? Get(CargoType cargoType) => lookup.GetValueOrDefault(cargoType);
}
