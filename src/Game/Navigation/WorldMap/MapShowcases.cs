using Roadmirth.Game.Drive;
using Roadmirth.Game.Jobs;
using Roadmirth.Game.Shell;
using Roadmirth.Game.Vehicle;
using Roadmirth.Simulation;

namespace Roadmirth.Game.Navigation;

/// The navigator's maps during a drive with a job.
static class MapShowcases
{
    [Showcase("region-map")]
    static Dictionary<string, Action<GameHost>> Maps => new()
    {
        ["area"] = game =>
        {
            Drive(game, "Area_Saltmere_Port");
            OpenMap(game);
        },
        ["world"] = game =>
        {
            Drive(game, "Area_Kettlerock_Refinery");
            OpenMap(game);
            game.Find<PauseWorldMapView>()!.OnToggle();
            game.Run(1);
        },
        ["cab"] = game =>
        {
            Drive(game, "Area_Saltmere_Port");
            VehicleManager.Instance!.ActiveVehicle!.ve!.ShowCabinCamera();
            game.Run(1);
        },
    };

    /// From the sawmill, where the trailer waits.
    static void Drive(GameHost game, string destination)
    {
        DeliveryScenes.Drive(game, offer =>
        {
            var (from, to) = (RegionOf("Area_Northfield_Sawmill"), RegionOf(destination));
            (offer.originLocationID, offer.originLocationName, offer.destinationLocationID, offer.destinationLocationName) = (from.Id, from.Name, to.Id, to.Name);
        });
        MapSurroundings.Ground.Wait(); // a picture can't wait for it
    }

    static World.Place RegionOf(string site) => World.RegionRecord.All.SelectMany(region => region.Sites).First(one => one.Id == site);

    static void OpenMap(GameHost game)
    {
        game.Input.Press(Scan.M);
        game.Run(1);
        game.Input.Release(Scan.M);
    }

    [Showcase("pause")]
    static void Pause(GameHost game)
    {
        Foundation.FoundationObjects.AddTo(game);
        MenuScene.Stage(game.Scenes.Active);
        DriveScene.Build(game.Scenes.Active);
        game.Add(new RoadNavigator());
        game.Add(new Thing("Truck", new NavigatorPlayer()) { Position = new(-520, 0, -180), Angles = new(0, 80, 0) });
        foreach (var place in MapPlaces.All()) game.Scenes.Active.Add(place);
        MapSurroundings.Ground.Wait();
        game.Run(.1);
        GameUiManager.Instance!.TogglePausePanel(true);
        game.Run(.1);
        var map = game.Find<PauseWorldMapView>()!;
        map.OnToggle();
        game.Run(1);
        map.ShowPlace("Goldacre_Garage1");
    }
}
