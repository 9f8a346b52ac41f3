using Roadmirth.Game.Jobs;
using Roadmirth.Models;
using Roadmirth.Simulation;
using Roadmirth.World;

namespace Roadmirth.Game.Vehicle;

/// Joins a trailer's physics, its looks and everything that the game adds to them.
public static class TrailerTemplate
{
    const float pivotAheadOfRear = 6.2f;

    /// "log-carrier" is a "log carrier".
    public static string ModelOf(string id) => id.Replace('-', ' ');

    public static string Prepare(string id)
    {
        _ = Fleet.Get(ModelOf(id));
        CargoVisuals.Prepare(id);
        return id;
    }

    public static Thing Build(string id)
    {
        var data = Content.Get<TrailerData>(id)!;
        var trailer = VehicleFactory.BuildTrailer(data, Layers.Trailer);
        var controller = trailer.Get<VehicleController>()!;
        var view = new ModelView(Fleet.Get(ModelOf(id)));
        var events = new TrailerEvents();
        var loads = CargoVisuals.On(trailer, id, view.Model);
        var state = new TrailerState { vehicle = controller, trailerEvents = events };
        var pivot = trailer.Add(new Thing("ParkingPivot") { Position = new(0, 0, view.Model.Min.Z + pivotAheadOfRear) });
        foreach (var part in (ReadOnlySpan<Component>)
        [
            view, new VehicleView { Vehicle = controller, View = view }, new TrafficPlayer(), new Feared(controller.Body, view.Model.Min, view.Model.Max) { IsTowed = true }, events,
            new Trailer { trailerEvents = events, trailerHitchPoint = trailer.Child("HitchPoint")!, trailerSize = SizeOf(view.Model), parkingPivot = pivot },
            state, new TrailerDirt { kingpin = controller.Kingpin!, trailerState = state, targets = Soiled(view) }, new TrailerSkinApplier { targetRenderers = { view } },
            new TrailerCargoLoader { canLoadCargo = loads.Count > 0, cargoVisuals = loads },
            new TrailerRamps { View = view, Pin = controller.Kingpin! }, new TailGlow { vehicle = controller, rear = view.Model.Min.Z }, TruckMudflapSway.On(view), TrailerCableFit.OnTrailer(data, view.Model), new TrailerHitchYawLimit { trailer = controller.Kingpin! }, new VehicleDamage(),
        ]) trailer.Add(part);
        var pin = CouplingMarks.OnTrailer(data.Kingpin);
        trailer.Add(pin);
        trailer.Add(new Thing("Coupling", new Box(3, 2, 9) { IsTrigger = true }, new TrailerHitch { Guide = pin, trailerEvents = events }) { Position = data.Kingpin + new Vector3(0, 0, 4), Layer = Layers.Triggers });
        return trailer;
    }

    static VehicleEffectMaterialTarget[] Soiled(ModelView view) =>
        [.. ((Slot[])[Slot.Paint, Slot.Paint2, Slot.Paint3, Slot.Chrome, Slot.Steel, Slot.Dark, Slot.Trim, Slot.Rubber, Slot.Rim]).Select(slot => new VehicleEffectMaterialTarget(view, slot) { maxDirt = .85f })];

    static TrailerSize SizeOf(Model model) => (model.Max.Z - model.Min.Z) switch { < 11.5f => TrailerSize.Short, < 14 => TrailerSize.Medium, _ => TrailerSize.Long };
}
