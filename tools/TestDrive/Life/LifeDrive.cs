using System.Diagnostics;
using Roadmirth.Game.Drive;
using Roadmirth.Game.Props;
using Roadmirth.Game.Vehicle;
using Roadmirth.Recorder;

namespace Roadmirth.TestDrive;

/// Drives along a region's main loop, past its herds, and gets out in each of its towns to look around and to walk among its people.
static class LifeDrive
{
    const double step = 1 / 60d;
    const float hour = 11, turning = 12, strolls = 1; // degrees a second, m/s

    /// Prints a summary; gives what went wrong.
    public static List<string> Run(Layout layout, PicturePreset preset, double minutes)
    {
        using var outing = new Outing(layout, preset, hour, metres: 60, trailer: "box");
        var (watch, street) = (new LifeWatch(outing), new StreetWatch(outing));
        var game = outing.Game;
        var areas = outing.Region.All<PedestrianArea>().Select(static one => (Area: one, WasFull: one.active)).ToArray();
        var (fills, longest) = (new List<double>(), 0d); // milliseconds of a frame's own work
        int frames = 0;
        double onFoot = minutes * 20 / layout.Record.Towns.Length, nextHour = 0; // seconds in each town: a third of the time
        Go(minutes * 20);
        TurnRound();
        Go(minutes * 20);
        foreach (var town in layout.Record.Towns)
        {
            Stand(new((float)town.X, 0, (float)town.Z));
            Go(onFoot / 2);
            Go(onFoot / 2, new Stroll(game.Find<Walker>()!, outing.Region));
        }
        Console.WriteLine($"{layout.Record.Name}, {preset}: {watch.Seen} people and animals seen; {watch.Steps} steps, of which the worst slips {watch.WorstSlip * 100:0.0} cm; {fills.Count} places fill, in frames of {fills.DefaultIfEmpty().Max():0.0} ms at most (of all {longest:0.0})");
        return [.. watch.Faults, .. street.Faults];

        void Go(double seconds, Stroll? stroll = null)
        {
            for (double end = game.Clock.Now + seconds; game.Clock.Now < end;)
            {
                if (game.Clock.Now >= nextHour) // it stays noon
                {
                    nextHour = game.Clock.Now + 60;
                    Game.Environment.TimeManager.Instance!.SetDebugHour(hour + 1);
                }
                stroll?.Go(strolls, (float)step);
                long start = Stopwatch.GetTimestamp();
                outing.Frame();
                double took = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
                longest = Math.Max(longest, took);
                for (int i = 0; i < areas.Length; i++)
                {
                    if (areas[i].Area.active && !areas[i].WasFull) fills.Add(took);
                    areas[i].WasFull = areas[i].Area.active;
                }
                watch.Look(step);
                if (++frames % 10 == 0) street.Look();
                if (stroll == null && game.Find<Walker>() is { } walker) walker.LookAt(walker.Eyes.Thing.WorldPosition + Vector3.Transform(Vector3.UnitZ, Quaternion.CreateFromAxisAngle(Vector3.UnitY, (float)(game.Clock.Now * turning * Math.PI / 180))));
            }
        }

        /// The other way round the same loop others stand outside of each bend.
        void TurnRound()
        {
            const float lane = 1.9f, pace = 8, inside = 30; // metres from the road's middle; m/s; metres from where the loop ends
            game.Find<RoadPilot>()!.Destroy();
            Leg[] back = [.. layout.Record.MainLoop.Legs.Reverse().Select(static leg => new Leg(leg.Road, leg.To, leg.From))];
            int way = Math.Sign(back[0].To - back[0].From);
            var start = layout.Roads[back[0].Road].At(back[0].From + way * inside);
            VehicleRecoveryManager.Instance!.ResetPositionToPose(outing.Region.ToWorld(start.Beside(way * lane)), Turns.Looking(start.Ahead * way));
            Go(2);
            var truck = VehicleManager.Instance!.ActiveVehicle!.vc!;
            truck.Brakes.Handbrake = 0;
            truck.LaunchRig(pace);
            game.Add(new RoadPilot { truck = truck, layout = layout, region = outing.Region, Way = back });
        }

        void Stand(Vector3 at)
        {
            if (game.Find<RoadPilot>() is { } pilot)
            {
                var truck = VehicleManager.Instance!.ActiveVehicle!;
                pilot.Destroy();
                truck.vc!.LaunchRig(0);
                (truck.vc.Brakes.Handbrake, truck.vc.Input.State) = (1, new() { Brakes = 1 });
                Go(2);
                truck.SpawnFppPlayer();
            }
            var path = outing.Region.All<PedestrianRoute>().SelectMany(route => route.waypoints).MinBy(point => Vector2.Distance(new(point.X, point.Z), new(at.X, at.Z)));
            game.Find<Walker>()!.Thing.WorldPosition = outing.Region.ToWorld(path) + Vector3.UnitY * .1f;
        }
    }
}
