using Roadmirth.Game.Drive;
using Roadmirth.Game.Shell;
using Roadmirth.World;

namespace Roadmirth.Game.Garage;

/// The garage and its screens as players meet them on their way.
static class GarageShowcases
{
    /// A game in the garage: with so much money, and these trucks. Without any, as a new player has it.
    internal static void Open(GameHost game, int money, params ReadOnlySpan<string> trucks)
    {
        FoundationObjects.AddTo(game);
        if (trucks.Length > 0) GivenTruck.Save(trucks[0]);
        var database = new GarageDatabase();
        game.Add(new Thing("Database", database, new PropertySystemBootstrap()));
        game.Frame(0);
        PlayerEconomyManager.Instance!.AddMoney(money - PlayerEconomyManager.Instance.PlayerCurrentMoney, notify: false, playSound: false);
        PlayerDataManager.Instance!.PlayerData.missionsCompleted = 4; // whoever has earned it needs no first steps
        MenuScene.Build(game.Scenes.Active);
        game.Run(.3);
    }

    internal static void Press(GameHost game, params ReadOnlySpan<Scan> keys)
    {
        foreach (var key in keys)
        {
            game.Input.Press(key);
            game.Run(.3);
            game.Input.Release(key);
        }
    }

    [Showcase("garage-first")]
    static void First(GameHost game) => Open(game, 13_450);

    /// One banner at a time, below the ways.
    [Showcase("garage-banner")]
    static Dictionary<string, Action<GameHost>> Banners => new()
    {
        ["first truck"] = game => WithBanners(game, 9_450),
        ["next truck"] = game => WithBanners(game, 148_250, GivenTruck.Usual),
        ["second copy"] = game => WithBanners(game, 48_250, "vehicle_truck04"),
    };

    static void WithBanners(GameHost game, int money, params ReadOnlySpan<string> trucks)
    {
        game.Add(new CloudSaveManager());
        Open(game, money, trucks);
    }

    [Showcase("dealer")]
    static Dictionary<string, Action<GameHost>> Dealer => new()
    {
        ["heron"] = game => Choose(game, 252_000, 3),
        ["garages"] = game => { Choose(game, 252_000, 3); Press(game, Scan.Enter); },
        ["bought"] = game => { Choose(game, 252_000, 3); Press(game, Scan.Enter, Scan.Enter); },
        ["first bought"] = game =>
        {
            Open(game, 13_450);
            GarageUIHandler.Instance!.OpenUI(DealerScreen.Key);
            Press(game, Scan.Enter, Scan.Enter);
        },
        ["too dear"] = game => { Choose(game, 9_000, 4); Press(game, Scan.Enter); },
    };

    static void Choose(GameHost game, int money, int down)
    {
        Open(game, money, "vehicle_truck02");
        GarageUIHandler.Instance!.OpenUI(DealerScreen.Key);
        game.Run(.3);
        for (int i = 0; i < down; i++) Press(game, Scan.Down);
    }

    /// In every state of upkeep, and what he could still buy.
    [Showcase("properties")]
    static void Properties(GameHost game)
    {
        float[] ages = [2, 9, 18, 30, 50]; // hours since the last repair
        Open(game, 48_250, GivenTruck.Usual);
        foreach (var (definition, age) in PropertyDefinition.All.Zip(ages)) Own(definition, age);
        GarageUIHandler.Instance!.OpenUI(PropertyListPanel.Key);
    }

    static void Own(PropertyDefinition definition, float hours)
    {
        var (property, now) = (PropertyBase.New(definition.propertyType, definition.propertyId), PropertyManager.GetRealSimulationTime());
        PropertyDiscoveryManager.Instance.Discover(definition.propertyId);
        PropertyDiscoveryManager.Instance.Purchase(definition.propertyId);
        PropertyManager.Instance.RegisterProperty(property, now - hours * 3600);
        property.Tick(now - hours * 1800);
        property.Tick(now);
    }

    [Showcase("garages")]
    static void Garages(GameHost game)
    {
        Open(game, 48_250, GivenTruck.Usual);
        GarageDatabase.Instance!.SetGarageOwnedDebug("R2_Garage", true);
        Navigation.NextGoal.PlaceId = "R3_Garage";
        GarageUIHandler.Instance!.OpenUI(GarageListPanel.Key);
    }

    // ---- In the world ----

    [Showcase("region-garage")]
    static Dictionary<string, Action<GameHost>> Halls => GarageCatalogue.All.SelectMany(garage => new[] { false, true }.Select(isOwned =>
        KeyValuePair.Create<string, Action<GameHost>>(garage.garageId + (isOwned ? " owned" : " for sale"), game => Before(game, garage, isOwned, 15)))).ToDictionary();

    /// Lighthouse Garage at dusk.
    [Showcase("world-garage")]
    static Dictionary<string, Action<GameHost>> Lighthouse => new()
    {
        ["for sale"] = game => Before(game, GarageCatalogue.All[1], isOwned: false, 19.2f),
        ["owned"] = game => Before(game, GarageCatalogue.All[1], isOwned: true, 19.2f),
    };

    /// He has just bought it.
    [Showcase("garage-bought")]
    static Dictionary<string, Action<GameHost>> Bought => GarageCatalogue.All.Skip(1).ToDictionary(garage => garage.garageId, garage => (Action<GameHost>)(game =>
    {
        Before(game, garage, isOwned: true, 17);
        game.Find<WorldGarage>()!.PurchaseCinematic!.Play(GaragePurchasePanel.ShowPurchaseSuccessDialog);
        game.Run(2.6);
    }));

    [Showcase("property-bought")]
    static Dictionary<string, Action<GameHost>> BoughtProperties => RegionRecord.All.SelectMany(static region => region.Properties.Select(property => (region, property))).ToDictionary(static one => one.property.Id, static one => (Action<GameHost>)(game =>
    {
        var (region, property) = one;
        var mark = region.Sites.Concat(region.Stops).First(place => place.Id == property.At).Services!.First(static service => service.Kind == "PropertyBuy");
        Begin(game, region.Id, mark.At + Vector3.UnitY * .2f, (float)mark.Heading, 17, () => Own(PropertyDefinition.All.First(one => one.propertyId == property.Id), 0));
        List<PropertyInteractable> marks = [];
        game.All(marks);
        marks.First(its => its.propertyId == property.Id).OnPurchaseSuccess();
        game.Run(3.2);
    }));

    /// His truck stands on the yard, looking at the gates.
    static void Before(GameHost game, GarageDefinitionSO garage, bool isOwned, float hour)
    {
        const float away = 30;
        var hall = GarageHalls.Of(RegionRecord.Get(garage.worldRegionId)!.Stops.First(stop => stop.Id == garage.garageId));
        Begin(game, garage.worldRegionId, hall.At + Vector3.Transform(new(6, .2f, hall.Deep / 2 + away), Turns.Of(0, hall.Heading)), hall.Heading + 180, hour,
            () => GarageDatabase.Instance!.SetGarageOwnedDebug(garage.garageId, isOwned));
        var (region, turn) = (game.Find<WorldGarage>()!.Thing.Parent!, Turns.Of(0, hall.Heading));
        Vector3 eye = region.ToWorld(hall.At + Vector3.Transform(new(17, 5.6f, hall.Deep / 2 + away + 14), turn)), middle = region.ToWorld(hall.At + Vector3.UnitY * 3.4f);
        game.Add(new Thing("Eye", new Camera { FieldOfView = 42, Rank = 100 }) { Position = eye, Rotation = Turns.Looking(middle - eye) });
    }
    /// His truck stands at a place of that region.
    static void Begin(GameHost game, string region, Vector3 at, float heading, float hour, Action? before = null)
    {
        DriveShowcases.Begin(game, region, null, null, hour, before: () =>
        {
            var (truck, its) = (GarageDatabase.Instance!.GetData().activeTruckId, WorldDatabase.Instance!.Find(region)!);
            before?.Invoke();
            TruckLocationSave.SaveTruckRegion(truck, region, isFront: true);
            TruckLocationSave.SaveExistingVehicleStateAtPosition(truck, its.ParentPosition(isFront: true) + its.worldPosition + at, Turns.Of(0, heading));
        });
        for (int i = 0; i < 3600 && game.Find<GameSceneInitializer>() is not { IsReady.Now: true }; i++) game.Frame(1 / 60d);
        game.Run(2);
    }
}
