/*
 * Stages the maps in set scenes for showcases. The region maps start a real job from the sawmill,
 * may move the truck along the main loop, and then open the pause map or look out of the cab. The
 * pause scene is built by hand from a few parts and has no job, and the last one draws a stored
 * route on a bare map view. Runs of the game between the steps let each take effect before the
 * next relies on it.
 */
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
            Drive(game, "Area_Saltmere_Port", 900);
            OpenMap(game);
        },
        ["world"] = game =>
        {
            Drive(game, "Area_Kettlerock_Refinery", 2400);
            OpenMap(game);
            // Only after the map is open, because opening the pause sets it back to the region.
            // The run that follows outlasts the glide of half a second.
            game.Find<PauseWorldMapView>()!.OnToggle();
            game.Run(1);
        },
        ["cab"] = game =>
        {
            // Null leaves the truck where the job's start has put it.
            Drive(game, "Area_Saltmere_Port", null);
            VehicleManager.Instance!.ActiveVehicle!.ve!.ShowCabinCamera();
            game.Run(1);
        },
    };

    /// The trailer waits at the sawmill; the truck is somewhere on the region's main loop, or there.
    static void Drive(GameHost game, string destination, double? metres)
    {
        // The callback overwrites both ends of the offer, ids and names alike, so the job's route
        // doesn't depend on which offer came up.
        DeliveryScenes.Drive(game, offer =>
        {
            var (from, to) = (SiteOf("Area_Northfield_Sawmill"), SiteOf(destination));
            (offer.originLocationID, offer.originLocationName, offer.destinationLocationID, offer.destinationLocationName) = (from.Id, from.Name, to.Id, to.Name);
        });
        MapSurroundings.Ground.Wait(); // a picture can't wait for it
        if (metres is { } along)
        {
            var layout = World.Layout.Whole.First(static one => one.Record.Id == "WorldRegion1");
            var (at, turn) = RoadPilot.Place(layout, along);
            // The pilot's place counts from the region, so the region's position is added first;
            // the root then turns the sum into where that lies in the world now.
            game.Find<VehicleRecoveryManager>()!.ResetPositionToPose(WorldFrame.root!.ToWorld(layout.Record.Placement.WorldPosition.At + at), turn);
        }
        // An hour of 7 is passed on as 8.
        if (Environment.TimeManager.StartsAt is { } hour) Environment.TimeManager.Instance!.SetDebugHour(hour + 1); // counts from midnight as 1
        game.Run(6); // until nobody speaks any more
    }

    /// <summary>
    /// Looks through sites only, not stops, and throws when no region has the id.
    /// </summary>
    static World.Place SiteOf(string site) => World.RegionRecord.All.SelectMany(region => region.Sites).First(one => one.Id == site);

    static void OpenMap(GameHost game)
    {
        // The key is held during a run, so that the game meets it pressed, and is let go
        // afterwards.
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
        // Before the place is shown, since switching the map closes the pop-up. The run lets the
        // glide end, as only places visible at the current zoom can be shown.
        map.OnToggle();
        game.Run(1);
        // Must be the MapId of a marker; for another id nothing opens.
        map.ShowPlace("Goldacre_Garage1");
    }

    /// One that was drawn by hand.
    [Showcase("map-drawn-route")]
    static void Drawn(GameHost game)
    {
        MapSurroundings.Ground.Wait();
        var map = new MapView { RoadWidth = 4, Pages = World.WorldMap.Pages, Focus = new(-2400, 0), Zoom = .2f }.Looks(new Skin(new Paint()));
        var drawer = new MiniMapRouteDrawer(map);
        game.Add(new CanvasView()).Canvas.Open(new Frame(new Layer(new MapSurroundings(map), map, new MapNames(map, drawer)).Clip().Looks(Ui.Look.Panel).Size(900, 560).Pin()));
        // The map reaches from the first page's corner to the far corner of the last, so the
        // pages' order matters. With corners (-3000, -1000) and (1000, 1000) and a last page of
        // 2000 metres, the size below is (6000, 4000).
        var low = map.Pages[0].Corner;
        var routes = game.Add(new RouteDatabase());
        game.Add(new MiniMapRouteUI { mapRect = map, routeDrawer = drawer, routeDatabase = routes, worldMapCorner = low, worldMapSize = map.Pages[^1].Corner + new Vector2(map.Pages[^1].Metres) - low })
            .ShowRoute(routes.allRoutes[1].originID, routes.allRoutes[1].destinationID);
    }

    sealed class Frame : Screen
    {
        public Frame(Node content) => Content = new Layer(content);
    }
}
