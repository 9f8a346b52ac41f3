using System.Diagnostics;
using System.Globalization;
using System.Threading.Tasks;
using Roadmirth.Game.Drive;
using Roadmirth.Game.Garage;
using Roadmirth.Game.Vehicle;
using Roadmirth.Simulation;
using Roadmirth.World;

namespace Roadmirth.Tests;

/// A truck with its trailer drives along a real road in a process of its own, which is killed somewhere on the way. The next
/// game finds it near there, and drives on.
public sealed class KilledDriveTests
{
    const string region = "WorldRegion1";
    const float driven = 20, near = 4, longest = 6; // seconds, metres, seconds

    /// More of them by hand: ROADMIRTH_KILLS=20 ./test --filter KilledDrive
    static readonly int rounds = int.Parse(System.Environment.GetEnvironmentVariable("ROADMIRTH_KILLS") ?? "1", CultureInfo.InvariantCulture);

    readonly record struct Step(float Time, Vector3 At, bool HasTrailer);

    [Fact]
    public void Killed_on_the_road_the_truck_stands_where_it_was_a_moment_before()
    {
        var folder = Directory.CreateTempSubdirectory();
        try
        {
            var chance = new Chance((ulong)Stopwatch.GetTimestamp());
            Vector3? left = null;
            for (int round = 1; round <= rounds; round++)
            {
                var way = DriveUntilKilled(folder.FullName, chance.Between(.5f, longest));
                if (left is { } before) Assert.InRange(Vector3.Distance(before, way[0].At), 0, near);
                Assert.True(way[0].HasTrailer);
                left = Saved(folder.FullName);
                var last = way[^1];
                var passed = way.Where(step => step.Time > last.Time - driven).MinBy(step => Vector3.Distance(step.At, left.Value));
                float off = Vector3.Distance(passed.At, left.Value);
                Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"Kill {round}, {last.Time:0} s after the start: saved {last.Time - passed.Time:0.0} s before, {off:0.00} m beside the way"));
                Assert.InRange(off, 0, near);
            }
        }
        finally { folder.Delete(recursive: true); }
    }

    static Vector3 Saved(string path)
    {
        using var folder = new DiskFolder(path);
        using var game = new GameHost { Folder = folder };
        FoundationObjects.AddTo(game);
        game.Add(new GarageDatabase());
        string truck = GarageDatabase.Instance!.GetData().activeTruckId;
        Assert.True(TruckLocationSave.TryGetTruckRegion(truck, out var saved, out _));
        Assert.Equal(region, saved);
        return SaveSystem.GetRecord<VehicleStateData>(truck + TruckLocationSave.VehicleStateKeySuffix)!.position;
    }

    static List<Step> DriveUntilKilled(string folder, float seconds)
    {
        using var process = Program.Start("drive", folder);
        var way = new List<Step>();
        var reading = Task.Run(() => { while (process.StandardOutput.ReadLine() is { } line) lock (way) way.Add(Read(line)); });
        while (!process.HasExited) { lock (way) if (way.Count > 0) break; process.WaitForExit(20); }
        process.WaitForExit(TimeSpan.FromSeconds(seconds));
        process.Kill();
        reading.Wait();
        Assert.NotEmpty(way);
        return way;
    }

    static Step Read(string line)
    {
        float[] numbers = [.. line.Split(' ').Select(word => float.Parse(word, CultureInfo.InvariantCulture))];
        return new(numbers[0], new(numbers[1], numbers[2], numbers[3]), numbers[4] > 0);
    }

    /// What the process does: a tenth of a second of the drive in each line.
    internal static void Drive(string path)
    {
        using var folder = new DiskFolder(path);
        if (!folder.Claim()) throw new InvalidOperationException("A killed game still holds its folder");
        using var game = new GameHost { Folder = folder };
        game.Assets.Background = work => Task.Run(work);
        DriveShowcases.Begin(game, region, folder.Has("Profile.bin") ? null : 500, "box", 10, world: all => DriveAssets.Register(all, RegionUse.Driven));
        while (game.Find<GameSceneInitializer>() is not { IsReady.Now: true }) game.Frame(1 / 60d);
        var truck = VehicleManager.Instance!.ActiveVehicle!.vc!;
        for (int i = 0; i < 60; i++) game.Frame(1 / 60d); // whatever was left on the saddle couples again
        if (game.Find<RoadPilot>() == null)
            game.Add(new RoadPilot { truck = truck, layout = Layout.Whole.First(layout => layout.Record.Id == region), region = game.Find<RegionLanes>()!.Thing });
        double start = game.Clock.Now;
        while (true)
        {
            var at = WorldFrame.ToFixedFrame(truck.Body.Position);
            Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{game.Clock.Now - start:0.0} {at.X:0.00} {at.Y:0.00} {at.Z:0.00} {(truck.Hitch!.IsAttached ? 1 : 0)}"));
            if (!truck.Powertrain!.Engine.IsRunning) truck.Powertrain.Engine.Run();
            truck.Brakes.Handbrake = 0;
            for (int i = 0; i < 6; i++) game.Frame(1 / 60d);
        }
    }
}
