using Roadmirth.World;

namespace Roadmirth.Game.Navigation;

/// A place for sale that the player has chosen in his garage: his next drive without a job leads there.
public sealed class NextGoal
{
    public static NextGoal Instance => GameHost.State<NextGoal>();

    /// As its region names it. Empty: he drives where he likes.
    public string PlaceId { get; set; } = "";

    /// Below the price tag, as the world's root sees it.
    public (string Name, Vector3 At)? Find()
    {
        foreach (var region in RegionRecord.All)
            foreach (var place in region.Sites.Concat(region.Stops))
                if (place.Id == PlaceId && place.Services?.FirstOrDefault(static service => service.Kind is "PropertyBuy" or "GarageBuy") is { } mark)
                    return (place.Name, region.Placement.WorldPosition.At + mark.At);
        return null;
    }
}
