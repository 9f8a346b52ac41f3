/*
 * Stages pictures of a dog and a cat in the cab, from the driver's seat and from outside. Each
 * showcase first calls Ride, which starts a drive with both pets equipped and returns their seat,
 * or null, upon which the showcase gives up. Then Look, or a camera of the showcase's own, sets
 * the view.
 */
using Roadmirth.Game.Drive;
using Roadmirth.Game.Garage;

namespace Roadmirth.Game.Companions;

/// Pets in the cab, as their driver sees them.
static class PetCabShowcases
{
    /// The cat in the sun, the dog looking back.
    [Showcase("pet-cab")]
    static void Cab(GameHost game)
    {
        if (Ride(game, "vehicle_truck01", 17) is not { } seat) return;
        var home = seat.Cat!.Thing.Parent!.Get<CompanionCatSpot>()!;
        foreach (var spot in home.trips) if (spot.Thing.Name != "cat sun") home.trips.Remove(spot);
        // The cat may refuse at first, so it is asked every half second, for 60 × .5 = 30 seconds
        // at most. The run after it gives time for the way.
        for (int i = 0; i < 60 && !seat.Cat.GoOnTrip(); i++) game.Run(.5);
        game.Run(9);
        Look(game, seat, 54, 14);
    }

    /// <summary>
    /// Three pictures for each truck, told apart by suffix, hour and degrees to the right; at 0 the
    /// driver's own view stays. ToDictionary throws on a repeated key, so vehicle names must differ
    /// within the catalogue.
    /// </summary>
    [Showcase("pet-cab-in")]
    static Dictionary<string, Action<GameHost>> Cabs => (from truck in TruckCatalogue.All
        from view in new[] { ("", 10f, 0f), (" aside", 10f, 60f), (" night", 22f, 34f) }
        select KeyValuePair.Create<string, Action<GameHost>>(truck.vehicle + view.Item1, game =>
        {
            if (Ride(game, truck.truckId, view.Item2) is { } seat && view.Item3 > 0) Look(game, seat, view.Item3, 14);
        })).ToDictionary();

    /// Seen through the windows.
    [Showcase("pet-cab-outside")]
    static void Outside(GameHost game)
    {
        // Both points are in the truck's space, since the camera is hung beside the seat's thing.
        if (Ride(game, "vehicle_truck01", 10, isInside: false) is not { } seat) return;
        Vector3 from = new(2.9f, 2.7f, 5.2f), to = new(.25f, 2.35f, .8f);
        seat.Thing.Parent!.Add(new Thing("Eye", new Camera { FieldOfView = 30, Rank = 100 }) { Position = from, Rotation = Turns.Looking(to - from) });
        game.Frame(0);
    }

    /// <summary>
    /// Adds a camera at the driver's eye, turned by degrees to the right and down, with the same
    /// field of view.
    /// </summary>
    static void Look(GameHost game, CompanionSeat seat, float right, float down)
    {
        var eye = game.Stage.Eye!;
        seat.Thing.Parent!.Add(new Thing("Eye", new Camera { FieldOfView = eye.FieldOfView, Near = eye.Near, Rank = 100 }) { Position = seat.Thing.Parent!.ToLocal(eye.Thing.WorldPosition), Angles = new(down, right, 0) });
        seat.Dog?.Thing.Get<BodyView>()?.Shown = 0; // or he would only begin to turn in the picture
        game.Run(.5);
        seat.Dog?.LookBack(30); // whom he sees
        game.Run(2.6); // until he smiles
    }

    static CompanionSeat? Ride(GameHost game, string truck, float hour, bool isInside = true)
    {
        // The first owned truck is turned into the wanted one, so there must be one. Unlocking
        // comes before equipping, because Equip refuses a pet that isn't his; the debug source
        // passes level locks and stays out of the analytics.
        DriveShowcases.Begin(game, "WorldRegion1", 560, null, hour, isInside, before: () =>
        {
            var owned = GarageDatabase.Instance!.GetData();
            owned.activeTruckId = owned.ownedTrucks[0].truckId = truck;
            CompanionManager.UnlockAll(BondSource.Debug);
            CompanionManager.Equip("dog_shepherd");
            CompanionManager.Equip("cat_tuxedo");
        });
        // Waits for 3600 / 60 = 60 seconds of game time at most, then goes on even if the scene
        // isn't ready.
        for (int i = 0; i < 3600 && game.Find<GameSceneInitializer>() is not { IsReady.Now: true }; i++) game.Frame(1 / 60d);
        game.Run(3);
        return CompanionWorldSpawner.Truck?.Down<CompanionSeat>();
    }
}
