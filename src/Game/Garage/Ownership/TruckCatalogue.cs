namespace Roadmirth.Game.Garage;

/// What the dealer has, in his order, as content/trucks.json lists it. What a truck can do stands in its vehicle's own file.
public static class TruckCatalogue
{
    public sealed record Entry(string TruckId, string Vehicle, string Engine, [Within(0, 200)] float MaxTowWeightTons, [Within(0, 10_000_000)] int Price);

    [Content("trucks.json", IsOne = true)]
    public sealed record Listing(Entry[] Trucks) : IChecked
    {
        public IEnumerable<string> Faults()
        {
            foreach (var twice in Trucks.GroupBy(truck => truck.TruckId).Where(group => group.Count() > 1)) yield return $"two trucks '{twice.Key}'";
            foreach (var truck in Trucks)
                if (Content.Get<Simulation.TruckData>(truck.Vehicle) == null) yield return $"no vehicle '{truck.Vehicle}'";
        }
    }

    static readonly Lazy<TruckData[]> all = new(() => [.. Content.Only<Listing>().Trucks.Select(Read)]);

    public static IReadOnlyList<TruckData> All => all.Value;

    public static TruckData? Get(string truckId) => Array.Find(all.Value, truck => truck.truckId == truckId);

    /// Trucks that are lent for a job go by their vehicle's name.
    public static string VehicleOf(string truckId) => Get(truckId)?.vehicle ?? truckId;

    static TruckData Read(Entry entry)
    {
        var vehicle = Content.Get<Simulation.TruckData>(entry.Vehicle)!;
        return new(entry.TruckId)
        {
            vehicle = entry.Vehicle, displayName = vehicle.Name, iosDisplayName = vehicle.Name, price = entry.Price, maxTowWeightTons = entry.MaxTowWeightTons,
            engineData = EngineUpgradeData.BuiltInto(entry.TruckId, entry.Engine, vehicle),
        };
    }
}
