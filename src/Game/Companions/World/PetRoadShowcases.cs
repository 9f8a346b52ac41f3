/*
 * Sets up scenes with pets for showcases. Those by the road go through Meet, which halts the
 * truck, adds a test spot so that chance has no say, and puts the walker face to face with the
 * pet; Places builds a bare region and a model for each spot instead, with no drive.
 */
using Roadmirth.Game.Drive;
using Roadmirth.Game.Shell;
using Roadmirth.World;

namespace Roadmirth.Game.Companions;

/// Pets as a driver meets them.
static class PetRoadShowcases
{
    /// Below Ridge View, his rig behind the dog.
    [Showcase("pet-roadside")]
    static void Roadside(GameHost game) => Meet(game, 17.5f);

    [Showcase("pet-petted")]
    static void Petted(GameHost game)
    {
        if (Meet(game, 17.5f) is not { } pet) return;
        pet.Pet();
        game.Run(1.7);
    }

    /// It has become his.
    [Showcase("pet-won")]
    static void Won(GameHost game)
    {
        if (Meet(game, 17.5f) is not { } pet) return;
        // Bond is added before the petting, so that the petting starts from the higher value.
        CompanionManager.AddBond(pet.PetId, 80, BondSource.Debug);
        pet.Pet();
        game.Run(5);
    }

    /// Where one waits is known from afar.
    [Showcase("pet-map")]
    static void OnMap(GameHost game)
    {
        // Set before the drive begins, because each world is asked only once in a visit.
        CompanionManager.SpawnChanceOverride = 1;
        DriveShowcases.Begin(game, "WorldRegion1", 2400, null, 10);
        // Waits at most 3600 frames, 60 seconds of game time, and goes on even if the scene isn't
        // ready by then.
        for (int i = 0; i < 3600 && game.Find<GameSceneInitializer>() is not { IsReady.Now: true }; i++) game.Frame(1 / 60d);
        game.Run(3);
        Navigation.MapSurroundings.Ground.Wait();
        GameUiManager.Instance!.TogglePausePanel(true);
        game.Run(1);
        game.Find<Navigation.PauseWorldMapView>()!.ShowPlace("CompanionPet_dog_shepherd");
    }

    /// As a driver sees them who has come to a halt.
    [Showcase("pet-place")]
    static IEnumerable<KeyValuePair<string, Action<GameHost>>> Places => RegionRecord.All.SelectMany(static region => region.PetSpots.Select(spot => KeyValuePair.Create<string, Action<GameHost>>(spot.Id[1..].Replace("_Pet", "-"), game =>
    {
        var built = new Region(region, RegionUse.Seen);
        game.Add(built.NewThing());
        var (at, turn) = (new Vector3((float)spot.X, (float)spot.Y, (float)spot.Z), Turns.Of(0, (float)spot.Heading));
        var pet = CompanionModel.New("Pet", CompanionManager.Get(spot.PetIds[0])!, isSeat: false);
        (pet.Position, pet.Rotation) = (at, turn);
        // No WorldPet is here to bring the lamps' light, so it is handed over directly, measured
        // one above the ground.
        pet.Get<BodyView>()!.LampLight = built.LampLight(at + Vector3.UnitY);
        game.Add(pet);
        var eye = at + Vector3.Transform(new(4, 2.6f, 11), turn);
        game.Add(new Thing("Eye", new Camera { FieldOfView = 44, Rank = 100 }) { Position = eye, Rotation = Turns.Looking(at + Vector3.UnitY * .8f - eye) });
    })));

    /// <summary>
    /// Null when the halt fails, or when no pet or walker has appeared in time; callers then stop.
    /// </summary>
    static WorldPet? Meet(GameHost game, float hour)
    {
        const float ahead = 32; // in its lane: past the cafe, which would hide it
        if (StopShowcases.Halt(game, "R1_Rest", hour, ahead: ahead) == null) return null;
        var spot = Layout.Whole[0].Record.PetSpots[0];
        // The record holds places relative to the region, so the region's thing is found through
        // its live spot and turns them into world places.
        var region = CompanionSpawnPoint.All.First(one => one.Thing.Name == spot.Id).Thing.Parent!;
        CompanionWorldSpawner.AddTestSpot(region.ToWorld(new((float)spot.X + 1.7f, (float)spot.Y, (float)spot.Z - 1)), 195);
        // Time for the half-second scan to find the new spot and for the pet to be built.
        game.Run(1);
        CompanionWorldSpawner.Player?.SpawnFppPlayer();
        game.Run(1);
        if (WorldPet.Active.FirstOrDefault() is not { } pet || game.Find<Walker>() is not { } walker) return null;
        // Flat direction from truck to pet. The walker goes 2.6 farther along it and the pet is
        // turned the same way, so he sees its face with the truck behind it.
        var way = Vector3.Normalize((pet.Thing.WorldPosition - CompanionWorldSpawner.Truck!.WorldPosition) with { Y = 0 });
        walker.Thing.WorldPosition = pet.Thing.WorldPosition + way * 2.6f;
        pet.Thing.WorldRotation = Turns.Looking(way);
        game.Run(1);
        walker.TurnTo(pet.HeadPosition + Vector3.UnitY * .45f);
        game.Run(5); // until nothing more is said at the top
        return pet;
    }
}
