using Roadmirth.Game.Drive;
using Roadmirth.Game.Garage;
using Roadmirth.Game.Vehicle;

namespace Roadmirth.Game.Companions;

/// Pets in the cab, as their driver sees them.
static class PetCabShowcases
{
    /// The cat in the sun, the dog looking back.
    [Showcase("pet-cab")]
    static void Cab(GameHost game) => Ride(game, "vehicle_truck01", 17);

    [Showcase("pet-cab-in")]
    static Dictionary<string, Action<GameHost>> Cabs => TruckCatalogue.All.SelectMany(truck => new[] { ("", 10f), (" night", 22f) }
        .Select(time => KeyValuePair.Create<string, Action<GameHost>>(truck.vehicle + time.Item1, game => Ride(game, truck.truckId, time.Item2)))).ToDictionary();

    /// Seen through the windows.
    [Showcase("pet-cab-outside")]
    static void Outside(GameHost game)
    {
        Ride(game, "vehicle_truck01", 10, isInside: false);
        if (CompanionWorldSpawner.Truck is not { } truck) return;
        var to = truck.ToWorld(new(.2f, 2.3f, 1));
        var from = truck.ToWorld(new(4.2f, 2.9f, 5.6f));
        game.Add(new Thing("Eye", new Camera { FieldOfView = 34, Rank = 100 }) { Position = from, Rotation = Turns.Looking(to - from) });
    }

    static void Ride(GameHost game, string truck, float hour, bool isInside = true)
    {
        DriveShowcases.Begin(game, "WorldRegion1", 560, null, hour, isInside, before: () =>
        {
            GivenTruck.Save(truck);
            CompanionManager.UnlockAll(BondSource.Debug);
            CompanionManager.Equip("dog_shepherd");
            CompanionManager.Equip("cat_tuxedo");
        });
        for (int i = 0; i < 3600 && game.Find<GameSceneInitializer>() is not { IsReady.Now: true }; i++) game.Frame(1 / 60d);
        game.Run(3);
        if (CompanionWorldSpawner.Truck?.Down<CompanionSeat>() is not { } seat) return;
        seat.Dog?.LookBack(30);
        game.Run(1.5);
    }
}
