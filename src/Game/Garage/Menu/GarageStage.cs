using System.Threading;
using Roadmirth.Game.Drive;
using Roadmirth.Game.Environment;
using Roadmirth.Models;

namespace Roadmirth.Game.Garage;

/// The place of the "Menu" scene: the workshop, the trucks that can be shown in it, and the cameras around them.
sealed record GarageStage(GarageHall Hall, TruckPreviewManager Trucks, Thing EmptyStand, GarageCameraController Orbit, GarageCameraManager Cameras)
{
    /// How a truck stands, seen towards the door.
    const float truckTurn = 206;

    static readonly CameraPreset[] closeUps =
    [
        new() { name = "Free orbit" },
        new() { name = "Tire", rotation = new(3, -46, 0), targetOffset = default, distance = 5.5f },
        new() { name = "Bullbar", rotation = new(5, -2, 0), targetOffset = new(0, .35f, 0), distance = 6.2f },
        new() { name = "Hood", rotation = new(9, -24, 0), targetOffset = default, distance = 6.4f },
    ];

    /// Which truck is seen first; empty for who has none.
    static string FirstTruck => GarageDatabase.Instance is not { } database ? GivenTruck.Usual : TruckCatalogue.Get(database.GetData().ShownTruckId)?.truckId ?? "";

    /// The one in whose region that truck stands.
    static GarageDefinitionSO Garage =>
        GarageCatalogue.All.FirstOrDefault(garage => TruckLocationSave.TryGetTruckRegion(FirstTruck, out var region, out _) && garage.worldRegionId == region)
        ?? GarageCatalogue.All.First(garage => garage.garageId == GarageCatalogue.StartingGarageId);

    /// Builds what is seen first, away from the main thread; says when it is there. The rest follows.
    public static Func<bool> Prepare(GameHost game)
    {
        int missing = 3;
        var (truck, garage) = (FirstTruck, Garage);
        var model = truck == "" ? CoveredTruck.Prepare : VehicleCustomizer.Preparing(truck, withCab: false);
        foreach (var work in new Action[] { model, () => _ = new WorkshopPlan(), () => GarageView.Prepare(garage) })
            game.Assets.Background(() =>
            {
                try { work(); }
                finally { Interlocked.Decrement(ref missing); }
            });
        return () => Volatile.Read(ref missing) == 0;
    }

    public static GarageStage Build(Scene scene, GarageDefinitionSO? garage = null)
    {
        scene.Add(SkyController.Standing(TimeManager.SavedHour, WeatherManager.SavedSky));
        var here = garage ?? Garage;
        var hall = new GarageHall(new(GarageCatalogue.All.TakeWhile(other => other != here).Count())) { Garage = here };
        scene.Add(new Thing("Workshop", hall));

        var preview = new TruckPreviewManager { previewSpawnYOffset = 0, FirstTruck = FirstTruck };
        var stand = scene.Add(new Thing("Stand", preview) { Angles = new(0, truckTurn, 0) });
        foreach (var truck in TruckCatalogue.All)
        {
            var entry = new TruckPreviewEntry { truckId = truck.truckId };
            stand.Add(new Thing(truck.truckId, entry) { Active = false });
            preview.Add(entry);
        }
        var empty = stand.Add(CoveredTruck.New());

        Camera outside = new() { FieldOfView = 38 }, inside = new() { FieldOfView = 58, Near = .25f };
        var orbit = new GarageCameraController
        {
            target = stand, defaultTargetOffset = new(0, 1.7f, 0), defaultRotation = new(4.5f, -7, 0), distance = 11.6f, minDistance = 5.5f, maxDistance = 12.2f,
            yClamp = new(1, 30), inertiaDamping = 8, customizationDistance = 9.5f, garagePurchaseDistance = 12, presets = closeUps,
        };
        var around = scene.Add(new Thing("Exterior camera", outside, orbit));
        var cab = scene.Add(new Thing("Interior camera", new Thing("Eye", inside, new CameraCabinGarage { rightHorizontalAngle = 75, verticalAngle = 42 })) { Active = false });
        var cameras = new GarageCameraManager { exteriorCamera = outside, interiorCamera = inside, exteriorCameraGO = around, interiorCameraGO = cab, truckPreviewManager = preview };
        scene.Add(new Thing("Cameras", cameras));
        return new(hall, preview, empty, orbit, cameras);
    }

    [Showcase("garage")]
    static IEnumerable<KeyValuePair<string, Action<GameHost>>> Garages => GarageCatalogue.All.Select((garage, index) =>
        KeyValuePair.Create<string, Action<GameHost>>($"{index + 1}", game => Build(game.Scenes.Active, garage)));

    [Showcase("garage-with")]
    static IEnumerable<KeyValuePair<string, Action<GameHost>>> OnTheStand => TruckCatalogue.All.Select(truck =>
        KeyValuePair.Create<string, Action<GameHost>>(truck.vehicle, game => Build(game.Scenes.Active).Trucks.PreviewTruck(truck.truckId)));
}
