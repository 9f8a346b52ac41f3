using Roadmirth.Game.Environment;
using Roadmirth.Game.Shell;
using Roadmirth.Game.Vehicle;
using Roadmirth.Models;

namespace Roadmirth.Game.Garage;

/// A truck that can be shown on the stand. Its model is made when it is first shown, its cab meanwhile in the background.
public sealed class TruckPreviewEntry : Component
{
    static readonly Slot[] lit = [Slot.Head, Slot.Tail];
    readonly Group<Beam> beams = new();
    VehicleCustomizer customizer = null!;
    CabinView? Cab { get => field.IfAlive; set; }
    ModelView exterior = null!;
    volatile bool isCabReady;

    /// One can look inside without waiting.
    public bool IsCabReady => isCabReady;

    public required string truckId { get; init; }
    string Vehicle => TruckCatalogue.VehicleOf(truckId);

    protected override void OnCreated()
    {
        var prepares = VehicleCustomizer.Preparing(truckId);
        LoadingManager.Later(Game, () =>
        {
            try
            {
                (_, _, _) = (Cabins.Get(Vehicle), OwnTruck.Get(Vehicle), Driver.Inside);
                prepares();
                ItemPhotos.Prepare(Vehicle);
            }
            finally { isCabReady = true; }
        });
        var model = Fleet.Get(Vehicle);
        Thing.Add(exterior = new(model));
        customizer = new() { vehicleID = truckId, vehicle = Vehicle, exterior = exterior };
        HoodFlags.AddTo(Thing, customizer);
        PinAnchors.AddTo(Thing, Vehicle);
        Thing.Add(customizer.namePlateText = new(Vehicle));
        Thing.Add(customizer);
        FittedLamps.AddTo(Thing, customizer, null, () => IsNight);
        Thing.Add(new Thing("Pet", new Companions.CompanionMenuSpot()) { Position = new(-2.3f, 0, .3f), Angles = new(0, -22, 0) });
        Thing.Add(new Thing("Anchor", new GarageInteriorCameraAnchor()) { Position = Cabins.EyeOf(Vehicle) });
        foreach (int side in (ReadOnlySpan<int>)[-1, 1])
        {
            var beam = new Beam { Reach = 26, Angle = 34 };
            beams.Add(beam);
            Thing.Add(new Thing("Lamp", beam) { Position = new(side * .85f, 1.05f, model.Max.Z), Angles = new(8, side * 4, 0) });
        }
    }

    /// Its lamps are on from dusk to dawn. In a lit hall they are no more than a pale patch on the wall.
    protected override void OnUpdate()
    {
        foreach (var slot in lit) exterior[slot].Glow = IsNight ? 1 : 0;
        foreach (var beam in beams) (beam.Enabled, beam.Strength) = (IsNight, .28f / Game.Stage.Air.Exposure);
        Cab?.Speed = Roadmirth.Game.Cab.CabinInstruments.SpeedDial;
    }

    bool IsNight => Game.Stage.Air.Dark > .05f || SkyController.Instance is { time: > 17.5f or < 6.5f };

    public void ShowInside(bool isInside)
    {
        exterior.Views = isInside ? CabinView.InMirrors : 1;
        if (isInside && Cab == null)
        {
            var room = Thing.Add(new Thing("Cab", Cab = new(Vehicle)));
            customizer.Dress(Cab);
            Roadmirth.Game.Cab.CabDetails.AddTo(room, Cab);
            Companions.CompanionSeat.AddTo(Thing, Vehicle, room, mayRide: static kind => Companions.CompanionMenuPet.Outside?.kind != kind);
        }
        Cab?.Thing.Active = isInside;
        if (isInside) Cab?.Sleeves = Models.Creatures.Sitters.Look(TruckTemplate.Face); // he may have chosen another face since
    }
}
