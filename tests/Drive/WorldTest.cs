using Roadmirth.Game.Drive;
using Roadmirth.Game.Vehicle;

namespace Roadmirth.Tests;

/// The whole game in all regions, with ground only where a truck is put down.
public abstract class WorldTest : DriveTest
{
    protected override void Bring(GameHost game) => BorderWorld.Register(game);

    protected static WorldStreamManager Streams => WorldStreamManager.Instance!;
    protected WorldSpawner Regions => Game.Find<WorldSpawner>()!;

    /// With the first trailer that waits without a job.
    protected void DriveWithTrailer()
    {
        Drive();
        TakeTrailer();
    }

    protected void TakeTrailer()
    {
        var all = new List<Trailer>();
        RunUntil(() => { all.Clear(); Game.All(all); return all.Count > 0; });
        Couple(all[0].Thing);
    }

    /// As if the rig had rolled up to the post.
    protected void StopAt(string border)
    {
        var post = Regions.instance!.Named(border)!;
        Game.Find<VehicleRecoveryManager>()!.ResetPositionToPose(post.WorldPosition, post.WorldRotation);
    }

    protected void Cross(string border)
    {
        StopAt(border);
        RunUntil(() => Streams.IsCrossing);
        Assert.True(Streams.IsCrossing, border);
        RunUntil(() => !Streams.IsCrossing);
    }
}
