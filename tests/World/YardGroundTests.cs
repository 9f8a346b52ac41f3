using Roadmirth.TestDrive;
using Roadmirth.World;

namespace Roadmirth.Tests;

public sealed class YardGroundTests
{
    /// Trucks swing wide there, and one with a load was thrown up.
    [Theory, MemberData(nameof(RegionTests.Regions), MemberType = typeof(RegionTests))]
    public void Wheels_meet_no_step_along_a_yards_lane(string id)
    {
        const float wide = 5, every = .2f, high = .1f; // metres
        var region = new Region(RegionRecord.Get(id)!, RegionUse.Driven);
        using var track = new Track(cells: 0);
        track.Game.Add(region.NewThing());
        var steps = new List<string>();
        foreach (var road in region.Record.Roads.Where(static road => road.IsYard))
            for (float aside = -wide; aside <= wide; aside++)
            {
                var (lane, last) = (region.Layout.Roads[road.Id], float.NaN);
                for (float along = 0; along < lane.Length; along += every)
                {
                    var at = lane.At(along).Beside(aside, 20);
                    bool isGround = track.Game.Physics.Ray(at, -Vector3.UnitY, 30, out var hit, Layers.Ground) && hit.Tag != Tags.Wall;
                    if (isGround && MathF.Abs(hit.Point.Y - last) > high) steps.Add($"{road.Id}: {hit.Point.Y - last:0.00} m at {hit.Point:0}");
                    last = isGround ? hit.Point.Y : float.NaN;
                }
            }
        Assert.True(steps.Count == 0, string.Join("\n", steps));
    }
}
