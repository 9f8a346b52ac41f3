using Roadmirth.Game.Garage;
using Roadmirth.World;

namespace Roadmirth.Game.Navigation;

/// A place for sale that the player has chosen in his garage or on the map: drives without a job lead there until he has come,
/// or wants to go elsewhere.
public static class NextGoal
{
    const string key = "next_goal";

    /// As its region names it. Empty: he drives where he likes.
    public static string PlaceId
    {
        get => SaveSystem.GetString(key);
        set
        {
            if (value == PlaceId) return;
            SaveSystem.SetString(key, value);
            SaveSystem.SaveToDisk();
        }
    }

    /// Below the price tag, as the world's root sees it. A garage that is his may have another one for sale in its yard.
    public static (string Name, Vector3 At)? Find()
    {
        foreach (var region in RegionRecord.All)
            foreach (var place in region.Sites.Concat(region.Stops))
                if (place.Id == PlaceId && place.Services?.FirstOrDefault(service => service.Kind == "PropertyBuy" || service.Kind == "GarageBuy" && GarageDatabase.Instance?.IsGarageOwned(place.Id) != true) is { } mark)
                    return (place.Name, region.Placement.WorldPosition.At + mark.At);
        return null;
    }
}
