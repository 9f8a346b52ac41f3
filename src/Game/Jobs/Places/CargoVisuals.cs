using Roadmirth.Models;

namespace Roadmirth.Game.Jobs;

/// A load that can be seen on one trailer. Hidden until it is the one that is carried.
public sealed record CargoEntry(string cargoID, Thing cargoObject);

/// Puts models of all loads that a trailer may carry onto its floor.
static class CargoVisuals
{
    /// Fills every place for a car.
    static readonly string[] cars = ["saloon", "mini", "estate", "coupe"];

    static IEnumerable<CargoDefinitionSO> For(string trailerID) => Content.Only<TrailerTables>().Trailers.FirstOrDefault(one => one.trailerID == trailerID) is { } trailer
        ? Content.Only<CargoTables>().CargoDetails.Where(cargo => cargo.model != "" && cargo.GetCompatibleTrailerTypes().Contains(trailer.trailerType)) : [];

    /// Builds the models ahead of time, on any thread.
    public static void Prepare(string trailerID)
    {
        foreach (var cargo in For(trailerID)) foreach (var model in cargo.model == "cars" ? cars : [cargo.model]) _ = Fleet.Get(model);
    }

    /// Empty for a trailer whose load can't be seen.
    public static List<CargoEntry> On(Thing trailer, string trailerID, Model model)
    {
        var loads = new List<CargoEntry>();
        foreach (var cargo in For(trailerID))
        {
            var load = new Thing($"Load {cargo.cargoID}") { Active = false };
            if (cargo.model == "cars") Fill(load, model, trailer);
            else if (model.Socket("load") is { } floor) load.Add(Cab.CarriedLoad.Build(cargo.model, cargo.model, floor.At, trailer));
            trailer.Add(load);
            loads.Add(new(cargo.cargoID, load));
        }
        return loads;
    }

    static void Fill(Thing load, Model model, Thing trailer)
    {
        for (int i = 1; model.Socket($"car {i}") is { } place; i++)
            load.Add(new Thing($"Car {i}", new ModelView(Fleet.Get(cars[i % cars.Length])) { IsCarried = true, Whole = trailer }) { Position = place.At, Rotation = Turns.Looking(place.Forward) });
    }
}
