using Roadmirth.Models;

namespace Roadmirth.Simulation;

/// What differs from use to use of a vehicle besides its paint: who drives it, who comes along, and what makes a car its owner's.
static class Variety
{
    const float withSomebody = .45f, inTwoColours = .5f, striped = .4f, loaded = .35f, packed = .8f, taxis = .12f;
    const float light = .62f; // from there on a second colour is a bright one
    static readonly Vector3 cream = Palette.Rgb(0xF0E0BC), yellow = Palette.Rgb(0xF0B62E), black = Palette.Rgb(0x2A2A2E);
    static readonly Vector3[] bright = [Palette.Rgb(0x2F8C8A), Palette.Rgb(0xC8452F), Palette.Rgb(0x3A6EA8), Palette.Rgb(0xE39A2E)];

    public static void Choose(ModelView view, Chance chance, bool isPlain)
    {
        Only(view, Riders.Drivers, chance.Pick(Riders.Drivers));
        Only(view, Riders.Companions, chance.Share() < withSomebody ? chance.Pick(Riders.Companions) : null);
        view.Show(Riders.Passengers, !isPlain);
        if (view.Model.Name == "camper") Only(view, CarExtras.Loads, Has(packed) ? chance.Pick(CarExtras.Loads) : null);
        if (view.Model.Joint(CarExtras.Roof) < 0) return;
        bool isTaxi = view.Model.Name is "saloon" or "estate" && Has(taxis);
        if (isTaxi) view[Slot.Paint].Colour = yellow;
        var paint = view[Slot.Paint].Colour;
        bool isPacked = view.Model.Name == "off-roader"; // with a white roof and luggage of its own
        if (!isPacked) view[Slot.Paint2].Colour = isTaxi ? black : (paint.X + paint.Y + paint.Z) / 3 > light ? chance.Pick(bright) : cream;
        view.Show(CarExtras.Roof, !isTaxi && Has(inTwoColours));
        view.Show(CarExtras.Stripe, isTaxi || Has(striped));
        view.Show(CarExtras.Taxi, isTaxi);
        Only(view, CarExtras.Loads, !isTaxi && !isPacked && Has(view.Model.Name == "pickup" ? packed : loaded) ? chance.Pick(CarExtras.Loads) : null);

        bool Has(float share) => !isPlain && chance.Share() < share; // a weak computer has enough to draw
    }

    static void Only(ModelView view, string[] all, string? shown)
    {
        foreach (var one in all) view.Show(one, one == shown);
    }
}
