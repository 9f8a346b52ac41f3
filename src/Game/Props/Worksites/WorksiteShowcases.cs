using Roadmirth.Game.Drive;
using Roadmirth.Game.Garage;
using Roadmirth.Game.Vehicle;
using Roadmirth.World;

namespace Roadmirth.Game.Props;

/// Machines at work: each site from above, and what a driver sees who stopped to watch.
public static class WorksiteShowcases
{
    /// "worksite-sea-wall" and the like.
    [Showcase("worksite")]
    static IEnumerable<KeyValuePair<string, Action<GameHost>>> FromAbove =>
        RegionRecord.All.SelectMany(region => WorksiteRecord.In(region).Select(one => new KeyValuePair<string, Action<GameHost>>(one.Piece.Id, game => Look(game, region, one.Piece))));

    static void Look(GameHost game, RegionRecord record, SetPiece piece)
    {
        var region = new Region(record);
        var thing = region.NewThing();
        Worksites.AddTo(thing, record);
        game.Add(thing);
        var middle = new Pose(piece.X, piece.Z, piece.Y, piece.Heading);
        var from = middle.Beside(0, -34).At + new Vector3(0, 30, 0);
        game.Add(new Thing("Eye", new Camera { FieldOfView = 50 }) { Position = from, Rotation = Turns.Looking(middle.At - from) });
    }

    /// As if the player had left his truck where one can watch a site. Gives the site's region.
    public static RegionRecord LeaveTruck(string site)
    {
        var (record, piece, plan) = RegionRecord.All.SelectMany(region => WorksiteRecord.In(region).Select(one => (region, one.Piece, one.Site))).First(one => one.Piece.Id == site);
        var place = new Pose(piece.X, piece.Z, piece.Y, piece.Heading).Beside(plan.Stand.X, plan.Stand.Y);
        var region = WorldDatabase.Instance!.Find(record.Id)!;
        var truck = GarageDatabase.Instance!.GetData().activeTruckId;
        using var together = SaveSystem.Batch();
        TruckLocationSave.SaveTruckRegion(truck, region.regionID, isFront: true);
        TruckLocationSave.SaveExistingVehicleStateAtPosition(truck, region.ParentPosition(isFront: true) + region.worldPosition + place.At, Turns.Of(0, (float)piece.Heading + plan.Stand.Z));
        return record;
    }

    /// He sits in his truck and watches.
    static void Watch(GameHost game, string site, float hour)
    {
        var region = RegionRecord.All.First(one => one.SetPieces.Any(piece => piece.Id == site));
        DriveShowcases.Begin(game, region.Id, null, null, hour, inCab: true, before: () => LeaveTruck(site));
        Until(game, () => game.Find<GameSceneInitializer>() is { IsReady.Now: true });
        VehicleManager.Instance?.ActiveVehicle?.vc?.Lights.LowBeam = hour is < 7 or > 18;
        game.Run(4);
    }

    /// Runs on to the moment that the picture is about.
    static void Until(GameHost game, Func<bool> holds)
    {
        const int most = 7200; // frames
        for (int i = 0; i < most && !holds(); i++) game.Frame(1 / 60d);
    }

    /// A log in mid-fall.
    [Showcase("logging")]
    static void Logging(GameHost game)
    {
        Watch(game, "R1_Forestry", 9.5f);
        var head = game.Find<ProcessorHeadCycle>()!;
        Until(game, () => head.cuts == 0);
        Until(game, () => head.cuts == 2);
        game.Run(.2);
    }

    /// A log in the tongs.
    [Showcase("log-feed")]
    static void LogFeed(GameHost game)
    {
        Watch(game, "R1_LogYard", 8);
        var head = game.Find<GrappleHeadCycle>()!;
        Until(game, () => head.state == GrappleHeadCycle.State.Carry);
        game.Run(3.6);
    }

    /// Stone pours into the tipper under the light tower.
    [Showcase("sea-wall")]
    static void SeaWall(GameHost game)
    {
        Watch(game, "R2_SeaWall", 19.6f);
        var digger = game.Find<ExcavatorWorkCycle>()!;
        Until(game, () => digger.load.gravelFall!.Rate > 0);
        game.Run(.7);
    }

    /// Half a field, the tractor in its loop, plough up.
    [Showcase("ploughing")]
    static void Ploughing(GameHost game)
    {
        Watch(game, "R3_Plough", 17.6f);
        var field = game.Find<FieldFarmingAnimator>()!;
        field.SkipHalf();
        Until(game, () => field.IsTurning);
        game.Run(3.5);
    }

    /// The roller in its dust.
    [Showcase("fair-ground")]
    static void FairGround(GameHost game)
    {
        Watch(game, "R3_Roller", 17);
        var roller = game.Find<RoadRollerShuttle>()!;
        Until(game, () => roller.leg == RoadRollerShuttle.Leg.Reverse && roller.s < 10);
    }

    /// Digger and loader, both with a full bucket.
    [Showcase("dam-site")]
    static void DamSite(GameHost game)
    {
        Watch(game, "R4_DamWorks", 13);
        var (digger, loader) = (game.Find<ExcavatorWorkCycle>()!, game.Find<WheelLoaderWorkCycle>()!);
        Until(game, () => digger.load.IsFull && loader.load.IsFull && loader.Doing == "up the ramp" && loader.travelled > 10);
    }

    /// At the red light.
    [Showcase("rockfall")] static void Rockfall(GameHost game) => Watch(game, "R4_Rockfall_Work", 15);
}
