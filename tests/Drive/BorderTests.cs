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
}
