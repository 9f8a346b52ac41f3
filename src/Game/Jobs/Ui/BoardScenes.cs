using Roadmirth.Game.Drive;
using Roadmirth.Game.Garage;
using Roadmirth.Game.Shell;
using Roadmirth.Game.Vehicle;
using Roadmirth.World;

namespace Roadmirth.Game.Jobs;

/// The notice boards in their yards.
static class BoardScenes
{
    /// A yard from the driver's seat: his truck stands before the notice board. And from outside.
    [Showcase("region-job-board")]
    static Dictionary<string, Action<GameHost>> Board => RegionRecord.All.SelectMany(region => region.Sites).SelectMany(site => new[] { false, true }.Select(isInside =>
        KeyValuePair.Create<string, Action<GameHost>>(site.Id["Area_".Length..] + (isInside ? " cab" : ""), game => BeforeBoard(game, site, isInside)))).ToDictionary();

    static void BeforeBoard(GameHost game, Place site, bool isInside)
    {
        const float fromNose = 3;
        GameScenes.Begin(game);
        GivenTruck.Save();
        Until(game, () => game.Scenes.Active.Name == GameScenes.Menu && !LoadingManager.Instance!.LoaderUI.IsShown);
        FirstMinutes.Skip();
        string region = RegionRecord.All.First(one => one.Sites.Contains(site)).Id;
        var (truck, its, halt) = (GarageDatabase.Instance!.GetData().activeTruckId, WorldDatabase.Instance!.Find(region)!, site.JobBoard!.Beside(0, -fromNose));
        TruckLocationSave.SaveTruckRegion(truck, region, isFront: true);
        TruckLocationSave.SaveExistingVehicleStateAtPosition(truck, its.ParentPosition(isFront: true) + its.worldPosition + halt.At, Turns.Of(0, (float)halt.Heading));
        GarageManager.StartGame();
        Until(game, () => game.Find<GameSceneInitializer>() is { IsReady.Now: true } && !LoadingManager.Instance!.LoaderUI.IsShown);
        if (isInside) VehicleManager.Instance!.ActiveVehicle!.ve!.ShowCabinCamera();
        game.Run(2);
    }

    static void Until(GameHost game, Func<bool> holds)
    {
        for (int i = 0; i < 3600 && !holds(); i++) game.Frame(1 / 60d);
    }
}
