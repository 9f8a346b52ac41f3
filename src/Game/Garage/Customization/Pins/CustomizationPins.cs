/*
 * Holds the table of pins and makes pins from it: New for the parts of the truck, NewSpots for the
 * rows of marker lights. All begin hidden; CustomizationPinVisibilityController shows the first
 * kind and MarkerLightsGarage the second.
 */
namespace Roadmirth.Game.Garage;

/// Which pins there are, and from where their parts are looked at.
static class CustomizationPins
{
    /// <summary>
    /// A category here is also the id of the anchor that its pin follows, the end of its name's key
    /// and what a click opens, so PinAnchors needs a mark with the same id. BarLamps shows only
    /// while the bull bar has the tag "lamps".
    /// </summary>
    static readonly (string Category, string Icon, GarageCameraMode Mode, GarageViewMode View, PinActivationCondition? Condition)[] all =
    [
        ("BullBar", "bull-bar", GarageCameraMode.Bullbar, GarageViewMode.Exterior, null), ("BarLamps", "high-beam", GarageCameraMode.Bullbar, GarageViewMode.Exterior, new("BullBar", "lamps")),
        ("Rims", "rim", GarageCameraMode.Tire, GarageViewMode.Exterior, null), ("HoodFlag", "flag", GarageCameraMode.Hood, GarageViewMode.Exterior, null),
        ("RoofLamps", "low-beam", GarageCameraMode.Hood, GarageViewMode.Exterior, null), ("Horn", "horn", GarageCameraMode.Hood, GarageViewMode.Exterior, null), ("Beacon", "beacon", GarageCameraMode.Hood, GarageViewMode.Exterior, null),
        ("Exhaust", "exhaust", GarageCameraMode.Hood, GarageViewMode.Exterior, null), ("Stripes", "stripes", GarageCameraMode.FreeOrbit, GarageViewMode.Exterior, null), ("Chrome", "star", GarageCameraMode.FreeOrbit, GarageViewMode.Exterior, null),
        ("CabinLight", "sun", GarageCameraMode.FreeOrbit, GarageViewMode.Interior, null), ("Seats", "seat", GarageCameraMode.FreeOrbit, GarageViewMode.Interior, null), ("Dashboard", "heart", GarageCameraMode.FreeOrbit, GarageViewMode.Interior, null),
    ];

    /// <summary>
    /// Kept out of the table above, because these pins belong to the lights mode.
    /// </summary>
    static readonly string[] lamps = ["RoofMarkers", "SideMarkers"];

    /// <summary>
    /// For a category outside the table FirstOrDefault gives an empty entry whose icon is null, and
    /// the switch decides: Engine and Paint have icons though they have no pin, and the rest get
    /// the sun.
    /// </summary>
    public static string IconOf(string category) => all.FirstOrDefault(one => one.Category == category).Icon ?? category switch { "Engine" => "engine", "Paint" => "paint", _ => "sun" };

    public static List<CustomizationPin> New() => [.. all.Select(static one => new CustomizationPin(one.Icon, Words.Of("fit.category." + one.Category))
        { categoryId = one.Category, cameraMode = one.Mode, visibleInView = one.View, activationCondition = one.Condition, Visible = false })];

    /// One for each row of marker lights.
    public static List<CustomizationPin> NewSpots() => [.. lamps.Select(static one => new CustomizationPin("sun", Words.Of("fit.category." + one)) { categoryId = one, cameraMode = GarageCameraMode.FreeOrbit, Visible = false })];
}
