using System.Globalization;
using Roadmirth.Game.Drive;
using Roadmirth.Game.Shell;
using Roadmirth.Game.Vehicle;
using Roadmirth.Ui;

namespace Roadmirth.TestDrive;

/// Behind a tractor, a bus or a lorry that is slow, all along a region's roads. He holds W, and the key that takes him past: with more help as soon
/// as he reads of it, with less from the start. Nobody whom he passes may drive faster meanwhile, nobody may be touched, and if his key does nothing he reads why.
public sealed class Passes : IDisposable
{
    const int frames = 25, before = 60, ahead = 28, after = 250, near = 750, border = 950; // a second; metres: beyond the last ones the next region begins
    const float slow = 9, follows = 8, races = 1;                                          // m/s
    const float step = .1f, reads = .7f, decides = 2, puzzled = 3, most = 60;              // seconds
    const float beside = 1.2f, isOut = 2, strays = 9, street = 60;                         // metres
    static readonly string[] kinds = ["tractor", "country bus", "rigid"];

    readonly GameHost game;
    readonly VehicleController truck;
    readonly Thing land;
    readonly Layout layout;
    readonly HeldKeys keys;
    readonly DrivingHelp help;
    string? hit;

    /// From where he holds his key until he is back in his lane.
    public List<float> Seconds { get; } = [];
    public List<string> Faults { get; } = [];
    public int All { get; private set; }

    public Passes(RegionRecord record, string trailer, DrivingHelp help)
    {
        (game, layout, this.help) = (Rounds.Begin(record.Id, 1, trailer), Layout.Whole.First(one => one.Record == record), help);
        game.Find<Roadmirth.Game.Drive.Driver>()!.Help = help;
        (truck, land, keys) = (VehicleManager.Instance!.ActiveVehicle!.vc!, game.Find<RegionLanes>()!.Thing, new(game));
        foreach (var part in new Rig(truck).All) part.Crashed.Listen(truck, its => hit ??= $"{(part == truck ? "" : "its trailer ")}hits {its.Other.Thing.Path}");
    }

    public void Drive(int apart, string where)
    {
        foreach (var way in Way.Roads(LaneGraphBuilder.Build(layout, withYards: false)).Where(way => way.Name.Contains(where)))
            for (int i = before; i < way.Line.Length - after; i += apart)
            {
                if (MathF.Abs(way.Line[i].X) > near || Place(way.Line, i, kinds[All % kinds.Length]) is not { } car) continue;
                All++;
                if (Pass(way.Line, car) is { } fault) Faults.Add(string.Create(CultureInfo.InvariantCulture, $"{way.Name}, {i} m, behind a {car.Template}: {fault}, at {land.ToLocal(truck.Thing.WorldPosition):0}"));
                foreach (var key in (ReadOnlySpan<Scan>)[Scan.W, Scan.A, Scan.D]) keys.Hold(key, false);
            }
    }

    TrafficVehicle? Place(Vector3[] line, int at, string kind)
    {
        var turn = Turns.Looking(WideTurn.Ahead(line, at));
        truck.Damage.Repair();
        truck.Brakes.Handbrake = 1;
        do // the ground there may have to be built first
        {
            VehicleRecoveryManager.Instance!.ResetPositionToPose(land.ToWorld(line[at]), turn);
            game.Run(1, frames);
        }
        while (Vector3.Distance(land.ToLocal(truck.Thing.WorldPosition), line[at]) > 2);
        var (traffic, there) = (TrafficSimulation.Instance!, land.ToWorld(line[at + ahead]));
        traffic.RemoveWithin(there, 2 * ahead);
        if (traffic.ClosestWaypoint(there, WideTurn.Ahead(line, at + ahead)) is not { } place || !traffic.Send(kind, place)) return null;
        var car = traffic.Flow!.Cars.First(one => one.Active && one.Template == kind && Vector3.Distance(one.Position, line[at + ahead]) < ahead);
        (truck.Input.ReadsPlayer, truck.Brakes.Handbrake, car.Speed, hit) = (true, 0, follows, null);
        RoadNavigator.Instance!.LetGo(truck);
        RoadNavigator.Instance.SetTarget(land.ToWorld(line[^1]));
        truck.LaunchRig(follows);
        return car;
    }

    /// What went wrong. Whoever comes to a street, or to the end of his road, has stayed behind for a reason.
    string? Pass(Vector3[] line, TrafficVehicle car)
    {
        var roads = RoadNavigator.Instance!;
        float told = 0, holds = 0, idles = 0, slowest = float.MaxValue;
        bool wasOut = false, isPast = false;
        for (float time = 0; wasOut ? holds < most : time < most; time += step)
        {
            if (car.Template != kinds[0]) car.Fastest = slow;
            game.Run(step, frames);
            var (left, end) = Look(line);
            wasOut = left > isOut || wasOut && (isPast || left > beside);
            isPast |= wasOut && IsPast(car);
            if (hit != null || left > strays) return hit ?? "leaves the road";
            if (isPast && left < beside) { Seconds.Add(holds); return null; }
            if (!car.Active || end < before || MathF.Abs(land.ToLocal(truck.Thing.WorldPosition).X) > border || !wasOut && !roads.MayPass(street)) return null;
            slowest = roads.IsPassing && left > isOut && !isPast ? MathF.Min(slowest, car.Speed) : float.MaxValue;
            bool isThere = MathF.Abs(truck.Thing.ToLocal(land.ToWorld(car.Position)).X) < strays; // or he has turned off
            if (isThere && car.Speed > slowest + races) return $"it speeds up to {car.Speed:0.0} m/s beside him";
            var sign = Texts(GameUiManager.Instance!.DriverScreen.Sign.Top);
            idles = holds > 0 && isThere && left < beside && !roads.IsPassing && roads.Bend >= 0 && !sign.Any(static text => text is "hint.gap" or "hint.short" or "hint.behind") ? idles + step : 0;
            if (idles > puzzled) return "his key does nothing, and he doesn't read why";
            told = sign.Any(static text => text is "hint.pass" or "hint.overtake") ? told + step : 0;
            if (holds > 0 || (help == DrivingHelp.Light ? time > decides : told > reads)) holds += step;
            keys.Hold(Scan.W, true);
            keys.Hold(Scan.A, holds > 0 && !isPast);
            keys.Hold(Scan.D, help == DrivingHelp.Light && isPast);
        }
        return wasOut ? $"not past after {most} s" : null;
    }

    static IEnumerable<string> Texts(Node? part) => part switch { null => [], Text text => [text.Words.Text], _ => part.Children.SelectMany(Texts) };

    bool IsPast(TrafficVehicle car)
    {
        var last = truck;
        while (last.Hitch?.Trailer?.Vehicle is { } next) last = next;
        return last.Thing.ToLocal(land.ToWorld(car.Position)).Z + car.Kind.Nose < last.Bounds.Min.Z;
    }

    /// Metres to the left of his lane, and to its end.
    (float Left, int End) Look(Vector3[] line)
    {
        var here = land.ToLocal(truck.Thing.WorldPosition).Plan();
        int at = Enumerable.Range(0, line.Length).MinBy(i => Vector2.DistanceSquared(line[i].Plan(), here));
        return (Vector2.Dot(line[at].Plan() - here, Bearing.Right(Bearing.Of(WideTurn.Ahead(line, at).Plan()))), line.Length - at);
    }

    public void Dispose() => game.Dispose();
}
