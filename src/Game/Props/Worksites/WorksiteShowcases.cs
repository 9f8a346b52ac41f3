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

    /// A rig stands where it can watch a site; nobody is in a hurry.
    public static void Watch(GameHost game, string site, float hour, string? trailer = null, bool inCab = true, float seconds = 4)
    {
        var (record, piece, plan) = RegionRecord.All.SelectMany(region => WorksiteRecord.In(region).Select(one => (region, one.Piece, one.Site))).First(one => one.Piece.Id == site);
        var place = new Pose(piece.X, piece.Z, piece.Y, piece.Heading).Beside(plan.Stand.X, plan.Stand.Y);
        DriveShowcases.Begin(game, record.Id, null, null, hour, inCab, before: () =>
        {
            var region = WorldDatabase.Instance!.Find(record.Id)!;
            var truck = GarageDatabase.Instance!.GetData().activeTruckId;
            using var together = SaveSystem.Batch();
            TruckLocationSave.SaveTruckRegion(truck, region.regionID, isFront: true);
            TruckLocationSave.SaveExistingVehicleStateAtPosition(truck, region.ParentPosition(isFront: true) + region.worldPosition + place.At, Turns.Of(0, (float)piece.Heading + plan.Stand.Z));
        });
        for (int i = 0; i < 3600 && game.Find<GameSceneInitializer>() is not { IsReady.Now: true }; i++) game.Frame(1 / 60d);
        VehicleManager.Instance?.ActiveVehicle?.vc?.Lights.LowBeam = hour is < 7 or > 18;
        game.Run(seconds);
    }

    /// Runs on to the moment that the picture is about.
    static void Until(GameHost game, Func<bool> holds)
    {
        const int most = 7200; // frames
        for (int i = 0; i < most && !holds(); i++) game.Frame(1 / 60d);
    }

    [Showcase("logging")] static void Logging(GameHost game) => Watch(game, "R1_Forestry", 9.5f);
    [Showcase("log-feed")] static void LogFeed(GameHost game) => Watch(game, "R1_LogYard", 8);
    [Showcase("sea-wall")] static void SeaWall(GameHost game) => Watch(game, "R2_SeaWall", 19.6f);
    [Showcase("ploughing")]
    static void Ploughing(GameHost game)
    {
        Watch(game, "R3_Plough", 18);
        var field = game.Find<FieldFarmingAnimator>()!;
        field.SkipHalf();
        Until(game, () => field.IsTurning);
        game.Run(5);
    }

    [Showcase("fair-ground")] static void FairGround(GameHost game) => Watch(game, "R3_Roller", 17);
    [Showcase("dam-site")] static void DamSite(GameHost game) => Watch(game, "R4_DamWorks", 10);
    [Showcase("rockfall")] static void Rockfall(GameHost game) => Watch(game, "R4_Rockfall_Work", 15);
}
