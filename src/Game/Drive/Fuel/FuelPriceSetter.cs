using System.Globalization;
using Roadmirth.Models;
using Roadmirth.World;

namespace Roadmirth.Game.Drive;

/// Writes the prices onto a station's board and pumps.
public sealed class FuelPriceSetter : Component
{
    public bool useWorldPriceManager { get; init; } = true;
    public string areaID { get; init; } = "";
    public string fuelPriceFormat { get; init; } = "{0:0.00}";
    public string regularFuelPrice { get; init; } = "";
    public string premiumFuelPrice { get; init; } = "";
    public string deiselFuelPrice { get; init; } = "";

    public Group<WorldFigures> deiselFuelText { get; } = [];
    public Group<WorldFigures> premiumFuelText { get; } = [];
    public Group<WorldFigures> regularFuelText { get; } = [];

    protected override void OnStart()
    {
        var prices = useWorldPriceManager ? WorldPriceManager.Instance : null;
        if (useWorldPriceManager && prices == null) Game.Log.Warn("[FuelPriceSetter] WorldPriceManager.Instance is null. Falling back to inspector fuel price text.");
        Write(deiselFuelText, prices == null ? deiselFuelPrice : string.Format(CultureInfo.InvariantCulture, fuelPriceFormat, prices.GetFuelPrice(areaID)));
        Write(premiumFuelText, premiumFuelPrice);
        Write(regularFuelText, regularFuelPrice);
    }

    static void Write(Group<WorldFigures> texts, string figures) { foreach (var text in texts) text.Text = figures; }

    /// With all that it writes on. What cars burn costs a little more than diesel, and gas much less.
    public static Thing Of(Place station, string area)
    {
        const float super = 1.09f, gas = .61f;
        float diesel = Content.Only<WorldPriceConfig>().areaPrices.First(price => price.areaID == area).fuelPricePerLiter;
        var setter = new FuelPriceSetter { areaID = area, premiumFuelPrice = Figures(diesel * super), regularFuelPrice = Figures(diesel * gas), deiselFuelPrice = Figures(diesel) };
        var thing = new Thing("Prices", setter);
        foreach (var face in Forecourt.Faces(station))
        {
            foreach (int side in (ReadOnlySpan<int>)[0, 180])
            {
                var text = new WorldFigures { High = face.High };
                (face.Line switch { 0 => setter.deiselFuelText, 1 => setter.premiumFuelText, _ => setter.regularFuelText }).Add(text);
                var turn = Turns.Of(0, face.Heading + side);
                thing.Add(new Thing("Price", text) { Position = face.At + Vector3.Transform(Vector3.UnitZ * face.Aside, turn), Rotation = turn });
            }
        }
        return thing;
    }

    static string Figures(float price) => string.Create(CultureInfo.InvariantCulture, $"{price:0.00}");
}

/// Lit figures on a board. From afar they grow on its face: around its middle they would hide in it until the last moment.
public sealed class WorldFigures : Component
{
    static readonly Color lit = new(0xFFD27A), pale = new(0xFFEBB8);
    /// So many times as far away as they are high: beyond, they would be a few specks.
    const float legible = 250;

    public required float High { get; init; }

    public string Text
    {
        set
        {
            var model = Casting.Flat($"price {value} {High}", f => Services.Price(f, value, High));
            var view = Thing.Get<ModelView>() ?? Thing.Add(new ModelView(model) { CastsShadow = false, Reach = High * legible });
            (view.Model, view.Words) = (model, Forecourt.Written(value, High, pale.AsVector()));
            view[Slot.Marker] = new(lit.AsVector(), .1f, Glow: .4f);
        }
    }
}
