namespace Roadmirth.Tests;

/// How far away one sees what stands around.
[Collection("Window")]
public sealed class ReachTests : DrawingTest
{
    /// Farther away it was there, too, and gone as one came near.
    [Theory]
    [InlineData(240, true)]
    [InlineData(280, false)]
    public void AStoneIsSeenFromItsOwnDistanceOn(float away, bool isSeen)
    {
        eye.ThingsUntil = 500;
        var scenery = new Scenery();
        scenery.Put(new("stone", [Box(Vector3.Zero, 1, Vector3.One)], [420], Shadow: false), new(0, 0, away), 0);
        Game.Add(scenery);
        Picture().Dispose();
        Assert.Equal(isSeen, Game.Stage.Costs.Triangles > 0);
    }
}
