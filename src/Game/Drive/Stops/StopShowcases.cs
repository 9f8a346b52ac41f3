using Roadmirth.Game.Navigation;
using Roadmirth.Game.Shell;
using Roadmirth.Game.Vehicle;
using Roadmirth.Simulation;
using Roadmirth.World;

namespace Roadmirth.Game.Drive;

/// A rig that is cared for, at the places where drivers stop.
static class StopShowcases
{
    [Showcase("fuel-station")]
    static void Pumps(GameHost game) => Fill(game, 16);

    [Showcase("fuel-station-night")]
    static void PumpsAtNight(GameHost game) => Fill(game, 22);

    static void Fill(GameHost game, float hour)
    {
        if (Halt(game, "R1_PumpValley", hour) is not { } truck) return;
        truck.Tank!.Amount = 60;
        game.Run(1);
        game.Input.Press(Scan.F);
        game.Run(5);
    }

    [Showcase("rest-area")]
    static void Beds(GameHost game)
    {
        if (Halt(game, "R1_Rest", 19) == null) return;
        PlayerStatusManager.Instance!.SetFatigue(72);
        game.Run(1);
    }

    [Showcase("low-fuel")]
    static void Low(GameHost game)
    {
        DriveShowcases.Begin(game, "WorldRegion4", 4250, "box", 10);
        for (int i = 0; i < 3600 && game.Find<GameSceneInitializer>() is not { IsReady.Now: true }; i++) game.Frame(1 / 60d);
        game.Run(6);
        FuelManager.Instance!.SetDebugFuel(40);
        game.Run(1);
    }

    /// In a cab without a bed: his GPS leads him to one.
    [Showcase("tired")]
    static Dictionary<string, Action<GameHost>> Tired => new() { ["notice"] = static game => Yawn(game), ["led"] = static game => { Yawn(game); MapGps.Instance!.LeadToBed(); game.Run(10); } };

    static void Yawn(GameHost game)
    {
        DriveShowcases.Begin(game, "WorldRegion4", 4250, "box", 10, truck: "vehicle_truck02");
        for (int i = 0; i < 3600 && game.Find<GameSceneInitializer>() is not { IsReady.Now: true }; i++) game.Frame(1 / 60d);
        game.Run(6);
        PlayerStatusManager.Instance!.SetFatigue(70);
        game.Run(1.5);
    }

    [Showcase("truck-wash")]
    static void Wash(GameHost game)
    {
        if (Halt(game, "R2_Wash", 22) is not { } truck) return;
        truck.Thing.Get<VehicleGroundDetection>()!.SetDirt(1);
        game.Find<TruckWash>()!.TryStartWash(pay: false);
        game.Run(8);
    }

    /// From outside, from behind, and through the windscreen after the wipers ran.
    [Showcase("dirty-rig")]
    static Dictionary<string, Action<GameHost>> Dirty => new()
    {
        ["outside"] = game => Soil(game, .9f),
        ["a little"] = game => Soil(game, .35f),
        ["behind"] = game =>
        {
            Soil(game, .6f, "box");
            VehicleManager.Instance!.ActiveVehicle!.vc!.Powertrain!.Engine.Run();
            game.Run(2);
        },
        ["cab"] = game =>
        {
            Soil(game, .9f);
            var truck = VehicleManager.Instance!.ActiveVehicle!;
            truck.ve!.ShowCabinCamera();
            truck.ToggleWiper();
            game.Run(3);
            truck.ToggleWiper();
            truck.ToggleWiper();
            game.Run(1);
        },
    };

    static void Soil(GameHost game, float dirt, string trailer = "log-carrier")
    {
        var region = Layout.Whole[0];
        var (at, turn) = RoadPilot.Place(region, 560);
        if (Stand(game, region, at, turn, 10, trailer) is not { } truck) return;
        truck.Thing.Get<VehicleGroundDetection>()!.SetDirt(dirt);
        truck.Hitch?.Trailer?.Thing.Get<TrailerDirt>()?.SetLevel(dirt, 0);
        game.Run(.3);
    }

    [Showcase("hard-hit")]
    static void Hit(GameHost game)
    {
        DriveShowcases.Roll(game, 560, "box", 10);
        VehicleDamageManager.Instance!.AddDamage(.3f);
        game.Run(.5);
    }

    /// With the biggest engine, a moment after a load was pulled from rest: one sees the road through it, as long as the truck is cared for.
    [Showcase("exhaust")]
    static Dictionary<string, Action<GameHost>> Exhaust => new()
    {
        ["sound"] = game => PullAway(game, 0, 10),
        ["sound at night"] = game => PullAway(game, 0, 22),
        ["broken"] = game => PullAway(game, .9f, 10),
    };

    static void PullAway(GameHost game, float damage, float hour)
    {
        var region = Layout.Whole[0];
        var (at, turn) = RoadPilot.Place(region, 560);
        if (Stand(game, region, at, turn, hour, "flatbed") is not { } truck) return;
        truck.Thing.Get<TruckExhaustSmoke>()!.ApplyEngine(int.MaxValue);
        truck.Damage.Amount = damage;
        truck.Powertrain!.Engine.Run();
        truck.Brakes.Handbrake = 0;
        game.Run(1);
        game.Input.Press(Scan.W);
        game.Run(.7);
    }

    /// Before the way out of a region.
    [Showcase("border")]
    static void Border(GameHost game)
    {
        var region = Layout.Whole[0];
        var box = region.Record.Borders.First(static border => border.NextWorldID != null).StopBox.Beside(0, -42);
        var turn = Turns.Of(0, (float)box.Heading);
        if (Stand(game, region, box.At + new Vector3(0, .35f, 0), turn, 10, "box") is not { } truck) return;
        game.Add(new Thing("Eye", new Camera { FieldOfView = 55, Rank = 1000 }) { Position = truck.Thing.ToWorld(new(-2, 8, -12)), Rotation = truck.Thing.WorldRotation });
    }

    /// What he sees between two regions.
    [Showcase("border-between")]
    static Dictionary<string, Action<GameHost>> Between => new() { ["day"] = game => Cross(game, 10), ["dusk"] = game => Cross(game, 18.9f), ["night"] = game => Cross(game, 23) };

    static void Cross(GameHost game, float hour)
    {
        Halt(game, "R1_Rest", hour);
        var cover = ScreenFadeController.Instance ?? game.Add(new ScreenFadeController());
        cover.Says = Layout.Whole[1].Record.Name;
        cover.SetFadeImmediate(1);
    }

    /// A rig in the first lane of a stop, its engine off.
    public static VehicleController? Halt(GameHost game, string stop, float hour, string? trailer = "box", float ahead = 4)
    {
        var region = Layout.Whole.First(one => one.Record.Stops.Any(place => place.Id == stop));
        var lane = region.Record.Stops.First(place => place.Id == stop).Services![0].Beside(0, ahead);
        return Stand(game, region, lane.At + new Vector3(0, .35f, 0), Turns.Of(0, (float)lane.Heading), hour, trailer);
    }

    static VehicleController? Stand(GameHost game, Layout region, Vector3 at, Quaternion turn, float hour, string? trailer)
    {
        DriveShowcases.Begin(game, region.Record.Id, null, null, hour, before: () =>
        {
            Garage.PropertyDiscoveryManager.MarkPropertyGreetingShown();
            DriveShowcases.LeaveRig(region, at, turn, trailer);
        });
        for (int i = 0; i < 3600 && game.Find<GameSceneInitializer>() is not { IsReady.Now: true }; i++) game.Frame(1 / 60d);
        game.Run(1);
        return VehicleManager.Instance?.ActiveVehicle?.vc;
    }
}
