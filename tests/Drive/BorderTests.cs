using Roadmirth.Game.Drive;
using Roadmirth.Game.Shell;
using Roadmirth.Game.Vehicle;
using Roadmirth.Simulation;
using Roadmirth.World;

namespace Roadmirth.Tests;

/// From one region into the next, with a trailer on the hook.
public sealed class BorderTests : DriveTest
{
    protected override void Bring(GameHost game) => BorderWorld.Register(game);

    WorldStreamManager Streams => WorldStreamManager.Instance!;
    WorldSpawner Regions => Game.Find<WorldSpawner>()!;
    Thing Root => WorldFrame.root!;
    VehicleController Trailer => Truck.Hitch!.Trailer!.Vehicle;

    /// With the first trailer that waits without a job.
    void DriveWithTrailer()
    {
        Drive();
        var all = new List<Trailer>();
        RunUntil(() => { all.Clear(); Game.All(all); return all.Count > 0; });
        Couple(all[0].Thing);
    }

    /// As if the rig had rolled up to the post.
    void StopAt(string border)
    {
        var post = Regions.instance!.Named(border)!;
        Game.Find<VehicleRecoveryManager>()!.ResetPositionToPose(post.WorldPosition, post.WorldRotation);
    }

    void Cross(string border)
    {
        StopAt(border);
        RunUntil(() => Streams.IsCrossing);
        Assert.True(Streams.IsCrossing, border);
        RunUntil(() => !Streams.IsCrossing);
    }

    [Fact]
    public void A_rig_crosses_every_border_in_both_directions()
    {
        DriveWithTrailer();
        var arrived = new List<string>();
        Streams.WorldTransitionCompleted.Listen(Game, arrived.Add);
        foreach (var (border, next, point) in (ReadOnlySpan<(string, string, string)>)
        [
            ("R1_East", "WorldRegion2", "WorldRegion2_Front"), ("R2_East", "WorldRegion3", "WorldRegion3_Front"), ("R3_East", "WorldRegion4", "WorldRegion4_Front"),
            ("R4_West", "WorldRegion3", "WorldRegion3_Back"), ("R3_West", "WorldRegion2", "WorldRegion2_Back"), ("R2_West", "WorldRegion1", "WorldRegion1_Back"),
        ])
        {
            Cross(border);
            Assert.Equal(next, arrived[^1]);
            Assert.Equal([next], Regions.loadedRegions);
            Assert.True(Truck.Hitch!.IsAttached, border);
            // when the picture returns, nothing moves any more
            Assert.InRange(Truck.Body.Velocity.Length(), 0, .08f);
            Assert.InRange(Trailer.Body.Velocity.Length(), 0, .08f);
            Assert.InRange(Truck.Hitch.Joint!.Error, 0, .03f);
            Assert.Equal(0, Truck.Damage.Amount);
            var target = Regions.instance!.Named(point)!;
            Assert.Equal(0, Vector3.Distance(target.WorldPosition, Truck.Body.Position), .5f);
            Assert.True(Vector3.Dot(target.Forward, Truck.Thing.Forward) > .999f);
            // the map shows him where he is
            Assert.True(RoadNavigator.Instance!.FindPlayer(out var place, out _));
            Assert.Equal(0, Vector2.Distance(place, (target.WorldPosition - Root.WorldPosition).Plan()), .5f);
        }
        Assert.Equal(6, arrived.Count);
    }

    /// Whoever saves in the middle of it, and however the game ends then.
    [Fact]
    public void A_rig_that_is_killed_on_the_border_stands_on_a_road()
    {
        DriveWithTrailer();
        StopAt("R1_East");
        Game.Run(.1);
        var ends = new Dictionary<string, Dictionary<string, byte[]>>();
        var truck = GameSessionManager.Instance!.ActiveTruck!.Id;
        RunUntil(() =>
        {
            SaveSystem.SaveToDisk();
            var place = Truck.Thing.Get<VehicleState>()!.currentState!.position;
            ends[$"{SaveSystem.GetString(TruckLocationSave.RegionKeyPrefix + truck)} {place.X:0}"] = new(((MemoryFolder)Game.Folder).Files);
            return ends.Count > 1 && !Streams.IsCrossing;
        });
        Assert.Equal(2, ends.Count);
        foreach (var (where, files) in ends)
        {
            var folder = new MemoryFolder();
            foreach (var (name, bytes) in files) folder.Files[name] = bytes;
            Game.Dispose();
            Assert.Empty(Game.Log.Errors);
            Game = new() { Folder = folder };
            Drive();
            Game.Run(2);
            Assert.True(Truck.Hitch!.IsAttached, where);
            Assert.True(Truck.Wheels.All(wheel => wheel.IsGrounded), where);
            Assert.StartsWith(Regions.currentRegionID!, where, StringComparison.Ordinal);
        }
    }

    [Fact]
    public void A_region_that_does_not_come_leaves_everything_as_it_was()
    {
        Drive();
        var stood = Truck.Body.Position;
        Streams.StartWorldTransition("", "WorldRegion1", true);
        Assert.Contains("ID not found", TakeError(), StringComparison.Ordinal);
        Assert.False(Streams.IsCrossing);
        Streams.StartWorldTransition("Nowhere", "WorldRegion1", true);
        Streams.StartWorldTransition("WorldRegion2", "WorldRegion1", true);
        Assert.Single(Game.Log.Warnings, text => text.Contains("already", StringComparison.Ordinal));
        Game.Run(3);
        Assert.Contains(Game.Log.Errors, text => text.Contains("Abort transition", StringComparison.Ordinal));
        Game.Log.Errors.Clear();
        Assert.Equal(["WorldRegion1"], Regions.loadedRegions);
        Assert.Equal(0, Vector3.Distance(stood, Truck.Body.Position), .1f);
        Assert.Equal(0, ScreenFadeController.Instance!.Alpha);

        // and the next time it does come, without a place to arrive at
        Streams.StartWorldTransition("WorldRegion2", "WorldRegion1", true, "Elsewhere");
        Assert.True(Streams.IsCrossing);
    }

    [Fact]
    public void Only_who_stops_at_the_post_crosses()
    {
        Drive();
        var post = Regions.instance!.Named("R1_East")!;
        var turn = post.WorldRotation;
        Game.Find<VehicleRecoveryManager>()!.ResetPositionToPose(post.WorldPosition - post.Forward * 30, turn);
        Game.Run(.5);
        Truck.Brakes.Handbrake = 0;
        Truck.Launch(8);
        Game.Run(2.5);
        Assert.True(Game.Find<WorldLoaderCheckpoint>() != null && !Streams.IsCrossing);
        RunUntil(() => Truck.Speed < .5f); // the gate is shut
        Game.Run(.2);
        Assert.True(Streams.IsCrossing);
        Assert.InRange(Vector3.Dot(Truck.Body.Position - post.WorldPosition, post.Forward), -10, 6);
    }
}
