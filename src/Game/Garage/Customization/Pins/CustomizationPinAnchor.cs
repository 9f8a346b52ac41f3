/*
 * Hangs marks on a truck at points worked out from its model's sockets, a wheel joint and the
 * driver's eye. CustomizationPinManager collects them by id, and a pin follows the one whose id
 * equals its own. They are children of the truck, so they move and turn with it.
 */
using Roadmirth.Models;

namespace Roadmirth.Game.Garage;

/// Marks a place in a truck that a pin follows.
public sealed class CustomizationPinAnchor : Component
{
    /// <summary>
    /// Has to equal a pin's AnchorId to the letter; that is the pin's category unless it names
    /// another. An empty one is passed over.
    /// </summary>
    public required string AnchorId { get; init; }
}

/// Where the parts of each truck are, so that their pins find them.
static class PinAnchors
{
    /// <summary>
    /// No category, but the id for the pin that switches the lights mode.
    /// </summary>
    public const string MarkerLights = "MarkerLights";

    public static void AddTo(Thing truck, string vehicle)
    {
        var (model, cabin) = (Fleet.Get(vehicle), Cabins.EyeOf(vehicle));
        // The first socket whose name begins so, else the given point, or the origin when none is
        // given.
        Vector3 At(string socket, Vector3 otherwise = default) => model.Sockets.Where(one => one.Name.StartsWith(socket, StringComparison.Ordinal)).Select(static one => one.At).DefaultIfEmpty(otherwise).First();
        var (bar, wheel, roof) = (At("bull bar"), model.Joints[model.Joint("steer 1 left")].Pivot, At("light bar"));
        // Without roof markers their pin goes to the light bar, and without a left exhaust any
        // other exhaust will do.
        var (marker, pipe) = (At("roof marker", roof), At("exhaust left", At("exhaust")));
        if (pipe.Y < 1) pipe = new(-.95f, roof.Y, roof.Z - 1.1f); // hidden so far: another would stand behind the cab
        foreach (var (id, at) in new (string, Vector3)[]
        {
            ("BullBar", bar + new Vector3(.15f, .15f, 0)), ("BarLamps", bar + new Vector3(-.75f, .35f, 0)), ("Rims", wheel + new Vector3(-.3f, 0, 0)), ("Exhaust", pipe - new Vector3(0, .5f, 0)),
            ("RoofLamps", roof + new Vector3(-.5f, .1f, 0)), ("Beacon", At("beacon")), ("Horn", At("horns") + new Vector3(.3f, .1f, .2f)), ("HoodFlag", At("flag left") + new Vector3(0, .5f, 0)),
            ("Stripes", new(-model.Max.X + .35f, 1.55f, cabin.Z + .1f)), ("Chrome", new(-model.Max.X + .35f, .75f, MathF.Min(wheel.Z - 2.6f, -.8f))),
            (MarkerLights, roof + new Vector3(.45f, .25f, .1f)), ("RoofMarkers", marker), ("SideMarkers", new(-model.Max.X + .35f, 1.1f, cabin.Z - 1.2f)),
            ("CabinLight", cabin + new Vector3(.42f, .28f, .75f)), ("Seats", cabin + new Vector3(1.0f, -.55f, .25f)), ("Dashboard", cabin + new Vector3(1.0f, -.30f, 1.05f)),
        })
            truck.Add(new Thing("Pin " + id, new CustomizationPinAnchor { AnchorId = id }) { Position = at });
    }
}
