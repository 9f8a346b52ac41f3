using Roadmirth.Game.Garage;
using Roadmirth.Simulation;
using TruckLights = Roadmirth.Game.Vehicle.AccessoryLightEmission.TruckLights;

namespace Roadmirth.Game.Vehicle;

/// The lamps of bought parts: work lamps on roof and bull bar, and both rows of marker lights.
public static class FittedLamps
{
    /// On show nobody drives the truck: it says itself whether its lamps are on.
    public static void AddTo(Thing truck, VehicleCustomizer customizer, VehicleController? vehicle, Func<bool>? isLit = null)
    {
        var exterior = customizer.exterior;
        var lamps = truck.Add(new Thing("Work lamps", Lamp(Slot.Work, TruckLights.LowBeam | TruckLights.HighBeam)));
        truck.Add(new Thing("Roof markers", Lamp(Slot.Marker, TruckLights.TailLights), new MarkerLightColor { categoryId = "RoofMarkers" }));
        truck.Add(new Thing("Side markers", Lamp(Slot.SideMarker, TruckLights.TailLights), new MarkerLightColor { categoryId = "SideMarkers" }));
        if (vehicle != null) Shine(truck, exterior, vehicle, lamps);
        customizer.Refitted.Listen(customizer, Find);
        Find();

        void Find() => lamps.Active = customizer.GetCurrentIndex("RoofLamps") > 0 || customizer.GetCurrentIndex("BullBar") > 0 && customizer.GetCurrentIndex("BarLamps") > 0;

        AccessoryLightEmission Lamp(Slot lens, TruckLights follows) => new() { renderer = exterior, materialIndex = lens, followLights = follows, Otherwise = isLit };
    }

    /// Whoever buys lamps sees further.
    static void Shine(Thing truck, ModelView exterior, VehicleController vehicle, Thing lamps)
    {
        const float high = 2.6f;
        var beam = new Beam { Angle = 26, ShaftReach = 0 };
        var light = truck.Add(new Thing("Work light", beam, new HeadBeam { vehicle = vehicle, beam = beam }) { Position = new(0, high, exterior.Model.Max.Z) });
        truck.Add(new ShowWithActivePart { pairs = { new() { row = light, part = lamps } } });
    }
}
