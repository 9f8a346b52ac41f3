using System.Globalization;
using Roadmirth.Game.Drive;
using Roadmirth.Game.Vehicle;

namespace Roadmirth.TestDrive;

/// Stands on the other side of the road, or across it, until others stand before him. Then he only holds W, and has to be back in his own
/// lane soon, without touching anybody.
public static class WrongSides
{
    const double frame = .04;
    const int before = 60;                                                  // metres
    const float patience = 90, others = 6, most = 45, soon = 20, steers = 5, turned = .6f, strays = 2.5f; // seconds, radians, metres
    const float beside = 1.2f, askew = .15f;                                // metres, radians: he is in his lane
    /// Metres to the left of his lane, and degrees to the right. Without either he steers across with his key.
    static readonly (float Left, float Turned)[] stands = [(3.6f, 0), (2, -40), (1, 40), (0, 0)];

    public static (int All, List<float> Seconds, List<string> Faults) Drive(RegionRecord record, string trailer, int apart, string where = "", DrivingHelp help = DrivingHelp.Full)
    {
        using var game = Rounds.Begin(record.Id, 1, trailer);
        game.Find<Roadmirth.Game.Drive.Driver>()!.Help = help;
        var truck = VehicleManager.Instance!.ActiveVehicle!.vc!;
        var land = game.Find<RegionLanes>()!.Thing;
        var (seconds, faults, all) = (new List<float>(), new List<string>(), 0);
        string? hit = null;
        truck.Crashed.Listen(truck, its => hit ??= $"hits {its.Other.Thing.Name}");
        foreach (var way in Way.Roads(LaneGraphBuilder.Build(Layout.Whole.First(one => one.Record == record), withYards: false)).Where(way => way.Name.Contains(where)))
            for (int i = before; i < way.Line.Length - 2 * before; i += apart)
            {
                var (left, round) = stands[all++ % stands.Length];
                if (GetBack(game, truck, land, way.Line, i, left, round, ref hit) is var (time, fault) && fault == null) seconds.Add(time);
                else faults.Add(string.Create(CultureInfo.InvariantCulture, $"{way.Name}, {i} m, {left} m to the left, {round} degrees: {fault}, at {land.ToLocal(truck.Thing.WorldPosition):0}"));
            }
        return (all, seconds, faults);
    }

    static (float Seconds, string? Fault) GetBack(GameHost game, VehicleController truck, Thing land, Vector3[] line, int at, float left, float round, ref string? hit)
    {
        var turn = Turns.Looking(WideTurn.Ahead(line, at));
        truck.Damage.Repair();
        hit = null;
        var place = line[at] - Vector3.Transform(Vector3.UnitX, turn) * left;
        do // the ground there may have to be built first
        {
            VehicleRecoveryManager.Instance!.ResetPositionToPose(land.ToWorld(place), turn * Turns.Of(0, round));
            Run(1);
        }
        while (Vector3.Distance(land.ToLocal(truck.Thing.WorldPosition), place) > 2);
        if (hit != null) return default; // a post stands there
        (truck.Input.ReadsPlayer, truck.Brakes.Handbrake) = (true, 0);
        if (left == 0)
        {
            game.Input.Press(Scan.W);
            game.Input.Press(Scan.A);
            for (float time = 0; time < steers && Off(truck) is var (right, skew) && skew > -turned && right > -strays; time += .1f) Run(.1f);
            game.Input.Release(Scan.A);
            game.Input.Release(Scan.W);
        }
        truck.Brakes.Handbrake = 1;
        float waits = others;
        for (float time = 0; time < patience && waits > 0; time++)
        {
            Run(1);
            if (TrafficSimulation.Instance!.Flow!.Cars.Any(Faces)) waits--;
        }
        (hit, truck.Brakes.Handbrake) = (null, 0);
        game.Input.Press(Scan.W);
        float seconds = 0;
        while (seconds < most && hit == null && !IsBack())
        {
            Run(.5f);
            seconds += .5f;
        }
        game.Input.Release(Scan.W);
        return (seconds, hit != null ? $"{hit} after {seconds:0} s" : seconds > soon ? $"{(seconds < most ? "only after" : "not after")} {seconds:0} s" : null);

        void Run(float time) => game.Run(time, (int)(1 / frame));

        bool Faces(TrafficVehicle car)
        {
            const float near = 25, stands = 1; // metres, m/s
            return car.Active && car.Speed < stands && Vector3.Distance(land.ToWorld(car.Position), truck.Thing.WorldPosition) < near && Vector3.Dot(car.Forward, truck.Thing.Forward) < 0;
        }

        bool IsBack()
        {
            for (var part = truck; part != null; part = part.Hitch?.Trailer?.Vehicle)
                if (Off(part) is var (metres, radians) && (MathF.Abs(metres) > beside || MathF.Abs(radians) > askew)) return false;
            return true;
        }

        (float Right, float Askew) Off(VehicleController part)
        {
            var (here, forward) = (land.ToLocal(part.Thing.WorldPosition).Plan(), land.ToLocal(part.Thing.WorldPosition + part.Thing.Forward).Plan());
            int near = Enumerable.Range(0, line.Length).MinBy(i => Vector2.DistanceSquared(line[i].Plan(), here));
            float its = Bearing.Of(WideTurn.Ahead(line, near).Plan());
            return (Vector2.Dot(here - line[near].Plan(), Bearing.Right(its)), Bearing.Turn(its, Bearing.Of(forward - here)));
        }
    }
}
