using Roadmirth.TestDrive;
using Roadmirth.World;

namespace Roadmirth.Tests;

public sealed class GuardRailTests
{
    [Fact]
    public void Whoever_comes_up_a_bank_never_comes_to_rest_across_a_rail()
    {
        const float starts = 16, highest = 6, reach = 4, under = 2; // metres: that far below he drives through under a bridge
        using var track = new Track(cells: 0);
        var region = new Region(RegionRecord.Get("WorldRegion1")!, RegionUse.Driven);
        track.Game.Add(region.NewThing());
        track.Step();
        int climbed = 0;
        foreach (var way in Way.Roads(LaneGraphBuilder.Build(region.Layout, withYards: false)))
            for (int i = 100; i < way.Line.Length - 40; i += 60)
            {
                var ahead = Vector3.Normalize(way.Line[i + 2] - way.Line[i - 2]);
                Vector3 outwards = new(ahead.Z, 0, -ahead.X), road = way.Line[i], knee = road + new Vector3(0, .6f, 0);
                if (!track.Game.Physics.Ray(knee, outwards, reach, out var rail, Layers.Default.Mask) || Vector3.Dot(rail.Normal, outwards) > -.9f) continue;
                var from = rail.Point + outwards * starts;
                from = region.Ground.On(from.X, from.Z, .3);
                if (road.Y - from.Y is < 1 or > highest) continue;
                var rig = new Rig(track, "juniper", "log-carrier", 36, from, Turns.Looking(-outwards));
                foreach (var vehicle in rig.All) vehicle.Launch(8);
                float nearest = starts;
                for (int step = 0; step < 400; step++)
                {
                    rig.Truck.Input.Throttle = 1;
                    track.Step();
                    var nose = rig.Truck.Thing.ToWorld(new(0, 1, rig.Truck.Bounds.Max.Z));
                    if (nose.Y > road.Y - under) nearest = Math.Min(nearest, Vector3.Dot(nose - rail.Point, outwards));
                }
                Assert.True(nearest > 0, $"{way.Name}, {i} m: {-nearest:0.0} m beyond the rail");
                if (nearest < 2) climbed++;
                foreach (var vehicle in rig.All.ToArray()) vehicle.Thing.Destroy();
            }
        Assert.True(climbed > 2, $"{climbed} came up");
    }
}
