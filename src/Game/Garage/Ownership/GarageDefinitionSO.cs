using Roadmirth.World;

namespace Roadmirth.Game.Garage;

/// A place for one truck. The index is its name: it stays when others come or go.
public sealed record GarageSlotDefinition(int slotIndex, Vector3 position, Vector3 rotationEuler);

/// A garage of the world that can be owned.
public sealed record GarageDefinitionSO(string garageId)
{
    public string displayName { get; init; } = "";
    public string regionId { get; init; } = "";
    /// Where trucks are that stand here.
    public string worldRegionId { get; init; } = "";
    public string regionName { get; init; } = "";
    public bool isFront { get; init; } = true;
    public int purchaseCost { get; init; }
    public IReadOnlyList<GarageSlotDefinition> slots { get; init; } = [];

    public int Capacity => slots.Count;
}

/// The garages that stand in the regions, with their prices from content/garages.json.
public static class GarageCatalogue
{
    [Content("garages.json", IsOne = true)]
    public sealed record Listing(string Starting, Dictionary<string, int> Prices, Dictionary<string, string> Landmarks) : IChecked
    {
        public IEnumerable<string> Faults()
        {
            var known = RegionRecord.All.SelectMany(Garages).Select(place => place.Id).ToHashSet();
            if (!known.Contains(Starting)) yield return $"no garage '{Starting}' in any region";
            foreach (var id in Prices.Keys.Where(id => !known.Contains(id))) yield return $"no garage '{id}' in any region";
            foreach (var id in known.Where(id => !Prices.ContainsKey(id))) yield return $"no price for {id}";
            foreach (var region in RegionRecord.All)
                foreach (var place in Garages(region))
                {
                    if (!Landmarks.TryGetValue(place.Id, out var seen) || region.Landmarks.All(one => one.Id != seen)) yield return $"{place.Id} is shown before no landmark of its region";
                    if (place.Buildings.All(building => building.Id != "Garage") || place.Services?.Any(service => service.Kind == "GarageBuy") != true) yield return $"{place.Id} has no hall, or no mark where it is bought";
                }
        }
    }

    static readonly Lazy<GarageDefinitionSO[]> all = new(() => [.. RegionRecord.All.SelectMany(region => Garages(region).Select(place => Read(region, place)))]);

    public static IReadOnlyList<GarageDefinitionSO> All => all.Value;
    public static string StartingGarageId => Content.Only<Listing>().Starting;

    /// What is seen behind its yard when it is shown off.
    public static string LandmarkOf(GarageDefinitionSO garage) => Content.Only<Listing>().Landmarks[garage.garageId];

    static IEnumerable<Place> Garages(RegionRecord region) => region.Stops.Where(stop => stop.Kind == "OwnedGarage");

    /// Its slots are told as a truck's place is saved: with the region entered from the front.
    static GarageDefinitionSO Read(RegionRecord region, Place place)
    {
        var parent = region.Placement.WorldPositionParentFront.At + region.Placement.WorldPosition.At;
        return new(place.Id)
        {
            displayName = place.Name, regionId = region.Id, worldRegionId = region.Id, regionName = region.Name, purchaseCost = Content.Only<Listing>().Prices[place.Id],
            slots = [.. place.Slots!.Select((slot, index) => new GarageSlotDefinition(index, parent + slot.At, new(0, (float)slot.Heading, 0)))],
        };
    }
}
