using System.Globalization;
using Roadmirth.Game.Drive;
using Roadmirth.Game.Foundation;
using Roadmirth.Game.Vehicle;

namespace Roadmirth.TestDrive;

/// Stands beside the road, looking anywhere, and calls the road service. Set back, he only holds W: his truck goes on along its lane,
/// and runs into nothing.
public static class Tows
{
    const double frame = .04;
    const int every = 100;                                  // metres
    const float waits = 1.5f, tow = 3, after = 12;          // seconds
    const float nearest = 7, farthest = 14, beside = 4;     // metres from the lane's middle, and where it has lost him

    public static (int All, List<string> Faults) Drive(RegionRecord record, string? trailer, DrivingHelp help, string where = "")
    {
        using var game = Rounds.Begin(record.Id, 1, trailer);
        game.Find<Roadmirth.Game.Drive.Driver>()!.Help = help;
        var truck = VehicleManager.Instance!.ActiveVehicle!.vc!;
        var (land, chance, faults, all) = (game.Find<RegionLanes>()!.Thing, new Chance(7), new List<string>(), 0);
        string? hit = null;
        PlayerEconomyManager.Instance!.AddMoney(10_000_000, notify: false, playSound: false);
        truck.Crashed.Listen(truck, its => hit ??= $"hits {its.Other.Thing.Name}");
        foreach (var way in Way.Roads(LaneGraphBuilder.Build(Layout.Whole.First(one => one.Record == record), withYards: false)).Where(way => way.Name.Contains(where)))
            for (int i = every / 2; i < way.Line.Length; i += every)
            {
                float aside = chance.Between(nearest, farthest), turned = chance.Between(-180, 180);
                var turn = Turns.Looking(WideTurn.Ahead(way.Line, i));
                var place = way.Line[i] + Vector3.Transform(Vector3.UnitX, turn) * aside;
                RoadNavigator.Instance!.Stop();
                if (chance.Between(0, 1) < .7f) RoadNavigator.Instance.SetTarget(land.ToWorld(record.Sites[chance.Index(record.Sites.Length)].Middle));
                all++;
                if (Tow(game, truck, land.ToWorld(place), turn * Turns.Of(0, turned), ref hit) is { } fault)
                    faults.Add(string.Create(CultureInfo.InvariantCulture, $"{way.Name}, {i} m, {aside:0} m beside it, {turned:0} degrees: {fault}, at {land.ToLocal(truck.Thing.WorldPosition):0}"));
            }
        return (all, faults);
    }

    static string? Tow(GameHost game, VehicleController truck, Vector3 at, Quaternion turn, ref string? hit)
    {
        var recovery = VehicleRecoveryManager.Instance!;
        (truck.Input.ReadsPlayer, truck.Brakes.Handbrake) = (true, 0);
        recovery.ResetPositionToPose(at, turn);
        Run(waits);
        recovery.ShowHideRecoveryToGaragePanel(isForced: true);
        game.Clock.Scale = 1;
        recovery.RecoverVehicle();
        Run(tow);
        truck.Damage.Repair();
        (hit, truck.Brakes.Handbrake) = (null, 0);
        game.Input.Press(Scan.W);
        string? lost = null;
        for (float seconds = 0; seconds < after && hit == null && lost == null; seconds++)
        {
            Run(1);
            if (RoadNavigator.Instance is { IsInYard: false, IsTurning: false } roads && !roads.LaneBeside(truck.Thing.WorldPosition, truck.Thing.Forward, 0, 2).Any(lane => Vector3.Distance(lane, truck.Thing.WorldPosition) < beside)) lost = "leaves his lane";
        }
        game.Input.Release(Scan.W);
        return hit ?? lost;

        void Run(double time) => game.Run(time, (int)(1 / frame));
    }
}
