using Roadmirth.Game.Props;
using Roadmirth.Simulation;
using Roadmirth.TestDrive;
using Roadmirth.World;

namespace Roadmirth.Tests;

/// A region with its ground, traffic and a rig, built once: that takes longer than all that happens in it.
[CollectionDefinition(nameof(Valley))]
public sealed class Valley : IDisposable, ICollectionFixture<Valley>
{
    public Track Track { get; } = new(cells: 0);
    public Thing Land { get; }
    public LaneGraph Lanes { get; }
    public Rig Rig { get; }
    internal TrafficSimulation Traffic { get; }
    internal IEnumerable<TrafficCar> Driving
    {
        get { foreach (var (_, car) in Traffic.Cars) if (car.Thing.Active) yield return car; }
    }
    TrainManager? trains { get => field.IfAlive; set; }

    public Valley()
    {
        var region = new Region(RegionRecord.Get("WorldRegion1")!, RegionUse.Driven);
        Lanes = region.Lanes;
        Land = Track.Game.Add(region.NewLivingThing());
        var yard = Lanes.Links.First(link => link.Kind == LinkKind.Lane);
        Rig = new(Track, "heron", "flatbed", 16, new(yard.Points[30].X, yard.Heights[30] + .2f, yard.Points[30].Y), Turns.Of(0, yard.Headings[30] * 180 / MathF.PI));
        Traffic = Track.Game.Add(new TrafficSimulation { PoolSize = 60, InitialActive = 50, Seed = 3, Layer = Layers.Traffic, Player = Rig.Truck.Thing });
    }

    /// Nobody calls trains before a test asks for them. Each finds free rails.
    public TrainManager BringTrains()
    {
        if (trains == null) RegionTrains.AddTo(Land, RegionRecord.Get("WorldRegion1")!);
        trains?.Thing.Destroy();
        foreach (var one in RailVehicle.All(Track.Game)) one.Thing.Parent?.Destroy();
        Track.Game.Of<TrainManager.Quiet>().Until = 0;
        return trains = Track.Game.Add(new TrainManager());
    }

    /// The middle of a lane, or a line to the right of it.
    public static Vector3[] Line(Link lane, float aside = 0) => [.. Enumerable.Range(0, lane.Points.Length).Select(i =>
    {
        var at = lane.Points[i] + Bearing.Right(lane.Headings[i]) * aside;
        return new Vector3(at.X, lane.Heights[i], at.Y);
    })];

    public void Dispose()
    {
        Assert.Empty(Track.Game.Log.Errors);
        Track.Dispose();
    }
}
