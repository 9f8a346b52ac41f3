using TruckLights = Roadmirth.Game.Vehicle.AccessoryLightEmission.TruckLights;

namespace Roadmirth.Game.Vehicle;

/// The lamps of bought parts: work lamps on roof and bull bar, and both rows of marker lights.
public static class FittedLamps
{
    /// A truck on show says itself when it is dark.
    public static void AddTo(Thing truck, ModelView exterior, Func<bool>? isLit = null)
    {
        truck.Add(new Thing("Work lamps", Lamp(Slot.Work, TruckLights.LowBeam | TruckLights.HighBeam)));
        truck.Add(new Thing("Roof markers", Lamp(Slot.Marker, TruckLights.TailLights), new MarkerLightColor { categoryId = "RoofMarkers" }));
        truck.Add(new Thing("Side markers", Lamp(Slot.SideMarker, TruckLights.TailLights), new MarkerLightColor { categoryId = "SideMarkers" }));

        AccessoryLightEmission Lamp(Slot lens, TruckLights follows) => new() { renderer = exterior, materialIndex = lens, followLights = follows, Otherwise = isLit };
    }
}
