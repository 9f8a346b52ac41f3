using Roadmirth.Game.Shell;
using Roadmirth.Game.Vehicle;
using Roadmirth.Models;
using Roadmirth.Simulation;

namespace Roadmirth.Game.Cab;

/// What a truck with a bed needs, and what it says to the driver.
static class BedObjects
{
    static readonly Vector3 pastHeadrest = new(.34f, .04f, .16f);

    public static Vector3 PastHeadrest(string truck) => Cabins.Style(truck).Bed == null ? default : pastHeadrest;

    public static void AddTo(Thing truck, string id, VehicleController controller, VehicleEffects effects, CameraCabin eyes, Thing interior)
    {
        if (Cabins.Style(id).Bed == null) return;
        var cab = interior.Get<CabinView>()!;
        var cupboard = new DoorHandler(cab.Room, "cupboard left", "cupboard right") { openWidth = 105, closeWidth = 0 };
        interior.Add(cupboard);
        interior.Add(new ReadingLamp(cab));
        var way = Enumerable.Range(1, 4).Select(i => cab.Room.Model.Socket($"to bed {i}")!.Value).Select(place => (place.At, Turns.Looking(place.Forward))).ToArray();
        truck.Add(new TruckSleeper { vehicle = controller, ve = effects, cabCamera = eyes, cab = cab, cupboard = cupboard, pathToBunk = way });
    }

    /// Over his shoulder he sees his bed.
    public static Offer Sleep() => new("rest", B.Bed, default, new Button(B.Sleep, static () => TruckSleeper.Own?.OnSleepPressed()).Go()) { IsInReach = true };

    /// Awake in it: back to the wheel, or a look into the cupboard.
    public static Offer Awake()
    {
        var cupboard = new Button(B.Cupboard, static () => TruckSleeper.Own?.OnCupboardPressed()).Small();
        cupboard.Poll(static () => TruckSleeper.Own?.cupboard.IsReady != false, static (button, isReady) => button.Visible = isReady);
        return new("seat", B.Bed, default, new Button(B.ToSeat, static () => TruckSleeper.Own?.OnSeatPressed()).Go(), cupboard, new Row(0, new Spacer(), cupboard)) { IsInReach = true };
    }
}
