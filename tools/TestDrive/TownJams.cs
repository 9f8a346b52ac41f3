using Roadmirth.Game.Drive;
using Roadmirth.Game.Vehicle;

namespace Roadmirth.TestDrive;

/// Stands askew in town streets until others stand before and behind him, then tries to get away with W and S in turn.
public static class TownJams
{
    const double frame = .04;
    const float every = 90, stands = 25, most = 60, holds = 4, gives = 1.5f, away = 25; // metres, seconds, metres

    public static (int All, List<string> Faults) Drive(RegionRecord record, string trailer, string where = "")
    {
        using var game = Rounds.Begin(record.Id, 1, trailer);
        var truck = VehicleManager.Instance!.ActiveVehicle!.vc!;
        var (land, layout) = (game.Find<RegionLanes>()!.Thing, Layout.Whole.First(one => one.Record == record));
        var (faults, all) = (new List<string>(), 0);
        foreach (var pavement in record.Towns.SelectMany(static town => town.Pavements).Where(one => one.Road.Contains(where)))
            for (double s = pavement.From + 30; s < pavement.To - 30; s += every)
                foreach (float askew in (ReadOnlySpan<float>)[25, -25, 8])
                {
                    var at = layout.Roads[pavement.Road].At(s);
                    all++;
                    if (Leave(game, truck, land.ToWorld(at.Beside(1.9 + askew * .04)), Turns.Of(0, (float)at.Heading + askew)) is { } fault) faults.Add($"{pavement.Road} at {s:0} m, {askew:0} degrees: {fault}");
                }
        return (all, faults);
    }

    static string? Leave(GameHost game, VehicleController truck, Vector3 at, Quaternion turn)
    {
        VehicleRecoveryManager.Instance!.ResetPositionToPose(at, turn);
        (truck.Input.ReadsPlayer, truck.Brakes.Handbrake) = (true, 1);
        Run(stands);
        truck.Brakes.Handbrake = 0;
        var from = truck.Thing.WorldPosition;
        float seconds = 0;
        for (bool isBack = false; seconds < most; isBack = !isBack)
        {
            var key = isBack ? Scan.S : Scan.W;
            game.Input.Press(key);
            for (float held = 0, rests = 0; seconds < most && (held < holds || !isBack && rests < gives); held += 1, seconds += 1)
            {
                Run(1);
                rests = truck.Speed < .3f && truck.RollGuard.Waits == WaitFor.None ? rests + 1 : 0; // in a queue he waits
                if (Vector3.Distance(from, truck.Thing.WorldPosition) > away) { game.Input.Release(key); return seconds < most / 2 ? null : $"only after {seconds:0} s"; }
            }
            game.Input.Release(key);
        }
        var here = from - TrafficSimulation.Instance!.Origin;
        return $"stays at {here.X:0}, {here.Z:0} beside {string.Join(", ", Beside(game, truck).Distinct())}";

        void Run(double time) => game.Run(time, (int)(1 / frame));
    }

    /// What touches his rig.
    static IEnumerable<string> Beside(GameHost game, VehicleController truck)
    {
        const float reach = .3f, low = .5f; // metres
        var found = new List<Hit>();
        for (var part = truck; part != null; part = part.Hitch?.Trailer?.Vehicle)
        {
            var (min, max) = part.Bounds;
            min.Y = low;
            game.Physics.Overlaps(part.Thing.ToWorld((min + max) / 2), max - min + 2 * new Vector3(reach, 0, reach), part.Thing.WorldRotation, found, Layers.Seen);
            foreach (var hit in found) if (hit.Tag == Tags.Wall || hit.Tag == Tags.Traffic) yield return hit.Thing.Name;
        }
    }
}
