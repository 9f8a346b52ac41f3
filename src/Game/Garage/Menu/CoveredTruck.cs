using System.Globalization;
using Roadmirth.Models;

namespace Roadmirth.Game.Garage;

/// What stands in the hall of who has no truck: the cheapest one, under a sheet, with its price.
static class CoveredTruck
{
    public static TruckData Truck => TruckCatalogue.All.MinBy(static truck => truck.price)!;

    static string Price => string.Create(CultureInfo.InvariantCulture, $"${Truck.price:N0}");

    /// On any thread, before it is needed.
    public static void Prepare() => (_, _) = (DustSheet.Over(Truck.vehicle), DustSheet.Tag(Price));

    /// Made when it is first seen.
    public static Thing New() => new("Covered truck", new Sheet()) { Active = false };

    sealed class Sheet : Component
    {
        protected override void OnCreated()
        {
            var sheet = DustSheet.Over(Truck.vehicle);
            Thing.Add(new ModelView(sheet));
            Thing.Add(new Thing("Price", new ModelView(DustSheet.Tag(Price))) { Position = new(0, 1.3f, sheet.Max.Z + .05f), Angles = new(-5, 0, 0), Scale = new(.95f) });
        }
    }
}
