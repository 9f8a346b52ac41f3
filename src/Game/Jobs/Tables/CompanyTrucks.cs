using System.Globalization;
using Roadmirth.Game.Garage;

namespace Roadmirth.Game.Jobs;

/// A truck that the company lends, to whom, and for which loads.
public sealed record CompanyTruckDataSO(string truckID, int minPlayerLevel = 0, int maxPlayerLevel = 0, float minTowWeightTons = 0, float optimalTowWeightTons = 0,
    float maxTowWeightTons = 0, float selectionWeight = 1);

[Content("jobs/trucks.json", IsOne = true)]
public sealed record CompanyTruckList(CompanyTruckDataSO[] Trucks);

/// What the company has to lend.
[Single(Second.Replaces, Stays = true)]
public sealed class CompanyTruckDatabase : Component
{
    public static CompanyTruckDatabase? Instance => GameHost.Single<CompanyTruckDatabase>();
    public IReadOnlyList<CompanyTruckDataSO> trucks { get; init; } = Content.Only<CompanyTruckList>().Trucks;

    public List<CompanyTruckDataSO> GetAvailableTrucks(int playerLevel) => [.. trucks.Where(truck => truck.minPlayerLevel <= playerLevel && playerLevel <= truck.maxPlayerLevel)];
    public CompanyTruckDataSO? GetByID(string? truckID) =>
        string.IsNullOrWhiteSpace(truckID) ? null : trucks.FirstOrDefault(truck => string.Equals(truck.truckID, truckID, StringComparison.OrdinalIgnoreCase));
}

public sealed record ResolvedCompanyTruck(string truckID, string truckInstanceID);

/// Lends a truck that suits the load: by chance, but rarely one that is much too large or too small.
public static class CompanyTruckResolver
{
    public const string FallbackTruckID = "UNKNOWN_COMPANY_TRUCK";

    public static ResolvedCompanyTruck Resolve(int playerLevel, float cargoWeight)
    {
        var game = GameHost.Current;
        if (CompanyTruckDatabase.Instance is not { } table)
        {
            game.Log.Error("CompanyTruckResolver: CompanyTruckDatabase.Instance is null. Using fallback truck.");
            return Lend(FallbackTruckID);
        }
        var available = table.GetAvailableTrucks(playerLevel);
        if (available.Count == 0)
        {
            game.Log.Error($"CompanyTruckResolver: No company trucks available for playerLevel={playerLevel}. Using fallback truck.");
            return Lend(FallbackTruckID);
        }
        var candidates = available.Select(truck => (truck, score: GetSuitabilityScore(truck, cargoWeight))).Where(one => one.score > 0).ToArray();
        if (candidates.Length == 0) return Lend(available[0].truckID);
        float drawn = game.Random.Between(0, candidates.Sum(one => one.score)), sum = 0;
        foreach (var (truck, score) in candidates) if (drawn <= (sum += score)) return Lend(truck.truckID);
        return Lend(candidates[^1].truck.truckID); // rounding at the upper end
    }

    public static float GetSuitabilityScore(CompanyTruckDataSO? truck, float cargoWeight)
    {
        if (truck == null || cargoWeight < truck.minTowWeightTons || truck.maxTowWeightTons > 0 && cargoWeight > truck.maxTowWeightTons) return 0;
        return GameHost.Current.Random.Between(.9f, 1.1f) * Math.Max(truck.selectionWeight, .01f) / (Math.Abs(Math.Max(truck.optimalTowWeightTons, .1f) - cargoWeight) + 1);
    }

    static ResolvedCompanyTruck Lend(string truckID)
    {
        var id = string.IsNullOrWhiteSpace(truckID) ? FallbackTruckID : truckID;
        return new(id, GenerateInstanceID(id));
    }

    /// Under this name the lent truck keeps its state.
    public static string GenerateInstanceID(string? modelID)
    {
        var game = GameHost.Current;
        return string.Create(CultureInfo.InvariantCulture, $"CJ_{(string.IsNullOrWhiteSpace(modelID) ? FallbackTruckID : modelID)}_{new DateTimeOffset(game.Clock.Utc).ToUnixTimeMilliseconds()}_{game.Random.Index(1000):000}");
    }
}

public readonly record struct TruckTowCompatibilityResult(bool hasKnownLimit, bool isCompatible, float cargoWeightTons, float maxTowWeightTons, string warningText);

/// Whether a truck can tow a load, and what to tell the player if not.
public static class JobTruckCompatibilityUtility
{
    public static TruckTowCompatibilityResult CheckTowCapacity(float cargoWeightTons, float maxTowWeightTons)
    {
        var (cargo, most) = (Math.Max(cargoWeightTons, 0), Math.Max(maxTowWeightTons, 0));
        bool isCompatible = most <= 0 || cargo <= most;
        return new(most > 0, isCompatible, cargo, most, isCompatible ? "" : Warning(cargo, most));
    }

    static string Warning(float cargo, float most)
    {
        var texts = GameHost.Current.Texts;
        string Tons(float tons) => tons.ToString("0.#", texts.Culture);
        return string.Format(texts.Culture, texts.Get("tow.over"), Tons(cargo), Tons(most));
    }

    public static TruckTowCompatibilityResult CheckCompanyTruck(string truckID, float cargoWeightTons) =>
        CheckTowCapacity(cargoWeightTons, CompanyTruckDatabase.Instance?.GetByID(truckID)?.maxTowWeightTons ?? 0);

    public static TruckTowCompatibilityResult CheckPlayerTruck(TruckData? truck, float cargoWeightTons) => CheckTowCapacity(cargoWeightTons, truck?.maxTowWeightTons ?? 0);
    /// In the garage and on the road.
    public static TruckTowCompatibilityResult CheckActivePlayerTruck(float cargoWeightTons) => CheckPlayerTruck(Shell.GameSessionManager.Instance?.ActiveTruck, cargoWeightTons);
}
