using System.Numerics;
using Roadmirth.Simulation;
using Roadmirth.TestDrive;
using Roadmirth.World;
using Xunit.Abstractions;

namespace Roadmirth.Tests;

/// Real traffic on real ground around somebody who can't drive. Whatever he does, cars stay on the road.
public sealed class BadDriverTests : IDisposable
{
    readonly ITestOutputHelper output;
    readonly Track track = new(cells: 0);
    readonly TrafficSimulation traffic;
    readonly LaneGraph lanes;
    readonly Rig rig;
    readonly HashSet<int> wrecks = [];
    float farthest;

    public BadDriverTests(ITestOutputHelper output)
    {
        this.output = output;
        var clock = System.Diagnostics.Stopwatch.StartNew();
        var region = new Region(RegionRecord.Get("WorldRegion1")!, RegionUse.Driven);
        output.WriteLine($"region {clock.Elapsed.TotalSeconds:0.0} s");
        lanes = region.Lanes;
        track.Game.Add(region.NewLivingThing());
        rig = new(track, "heron", "flatbed", 16, at: new(0, 400, 0));
        traffic = track.Game.Add(new TrafficSimulation { PoolSize = 60, InitialActive = 50, Seed = 3, Layer = Layers.Traffic, Player = rig.Truck.Thing });
    }

    public void Dispose() => track.Dispose();

    Vector3[] Line(Link link, float aside = 0) => [.. Enumerable.Range(0, link.Points.Length).Select(i =>
    {
        var at = link.Points[i] + Bearing.Right(link.Headings[i]) * aside;
        return new Vector3(at.X, link.Heights[i], at.Y);
    })];

    void Run(RoadDriver? driver, float seconds)
    {
        for (float t = 0; t < seconds; t += .02f)
        {
            driver?.Step();
            track.Step();
            foreach (var (_, car) in traffic.Cars)
            {
                if (!car.Thing.Active) continue;
                var at = car.Position.Plan();
                float away = lanes.Nearest(at, car.Forward.Plan(), out var place, true, car.Position.Y, 60) ? Vector2.Distance(at, lanes.Links[place.Link].PointAt(place.Along)) : 60;
                farthest = MathF.Max(farthest, away);
                if (car.IsAdrift && wrecks.Add(car.Index)) output.WriteLine($"{track.Game.Clock.Now:0.0} s: {car.Vehicle.Template} hit at {at}, rig {rig.Kmh:0} km/h at {rig.Position.Plan()}");
            }
        }
        output.WriteLine($"{track.Game.Clock.Now:0} s: {wrecks.Count} wrecks, farthest from a lane {farthest:0.0} m, rig {rig.Kmh:0} km/h, damage {rig.Truck.Damage.Amount:0.00}");
    }

    [Fact]
    public void Pushes_into_a_queue()
    {
        var area = lanes.Areas.First(area => area.Lights.TakesTurns);
        var way = lanes.Links[lanes.Links[area.Links[0]].Previous[0]];
        foreach (var link in area.Links) track.Game.Add(new Thing("End", new RoadBlock { BothWays = true }) { Position = new(lanes.Links[link].Points[0].X, lanes.Links[link].Heights[0], lanes.Links[link].Points[0].Y) });
        traffic.Initialise();
        int Waiting() { int n = 0; foreach (var (_, car) in traffic.Cars) if (car.Thing.Active && car.Vehicle.Link == way.Id && car.Speed < .5f) n++; return n; }
        for (int i = 0; i < 300 && Waiting() < 4; i++) Run(null, 1);
        output.WriteLine($"{Waiting()} wait on {way.Road}, {way.Length} m");
        float rear = float.MaxValue;
        foreach (var (_, car) in traffic.Cars) if (car.Thing.Active && car.Vehicle.Link == way.Id) rear = MathF.Min(rear, car.Vehicle.Along - car.Vehicle.Kind.Back);
        var driver = new RoadDriver(rig, Line(way), 0) { Limit = 4.5f };
        driver.Begin((int)rear - 45);
        Run(driver, 25);
        foreach (var (_, car) in traffic.Cars) if (car.Thing.Active && car.Vehicle.Link == way.Id) output.WriteLine($"{car.Vehicle.Template} along {car.Vehicle.Along:0} side {car.Vehicle.Side:0.0} adrift {car.IsAdrift} ");
    }

    [Fact]
    public void Drives_on_the_wrong_side_across_junctions()
    {
        traffic.Initialise();
        foreach (var way in lanes.Links.Where(link => link.Kind == LinkKind.Lane && link.Twin >= 0 && link.Length > 300).OrderBy(link => link.Id).Take(4))
        {
            var driver = new RoadDriver(rig, Line(way, -3.4f), 0) { Limit = 9 };
            driver.Begin(5);
            Run(driver, 30);
        }
    }
}
