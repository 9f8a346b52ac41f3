/*
 * Drives rigs at the guard rails of one region, from the bank below and from the road itself, and
 * measures how far their noses get past them. Rails finds the places: it walks along the roads,
 * casts a ray sideways and yields a rail that faces the road. It does so lazily, between one rig
 * and the next, so each test destroys its rig before it asks for another place. Both tests also
 * count their tries, so that they can't pass without having met enough rails.
 */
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
        var region = Region(track);
        int climbed = 0;
        foreach (var (where, road, outwards, rail) in Rails(track, region, every: 60, reach))
        {
            var from = rail.Point + outwards * starts;
            from = region.Ground.On(from.X, from.Z, .3);
            // Less than 1 m is no bank to climb, and from more than 6 m below he isn't tried.
            if (road.Y - from.Y is < 1 or > highest) continue;
            var rig = new Rig(track, "juniper", "log-carrier", 36, from, Turns.Looking(-outwards));
            foreach (var vehicle in rig.All) vehicle.Launch(8);
            float nearest = starts;
            for (int step = 0; step < 400; step++)
            {
                rig.Truck.Input.Throttle = 1;
                track.Step();
                var nose = rig.Truck.Thing.ToWorld(new(0, 1, rig.Truck.Bounds.Max.Z));
                // Metres from the rail to his nose, positive while he is still outside. The least
                // of all 400 steps counts, so a nose that passes the rail only for a moment fails
                // too.
                if (nose.Y > road.Y - under) nearest = Math.Min(nearest, Vector3.Dot(nose - rail.Point, outwards));
            }
            Assert.True(nearest > 0, $"{where}: {-nearest:0.0} m beyond the rail");
            if (nearest < 2) climbed++;
            foreach (var vehicle in rig.All.ToArray()) vehicle.Thing.Destroy();
        }
        Assert.True(climbed > 2, $"{climbed} came up");
    }

    /// The smallest truck holds its short nose highest.
    [Fact]
    public void Who_stands_across_the_road_pushes_his_cab_through_no_rail()
    {
        const float reach = 6, pace = 4, most = .5f; // metres, m/s, metres
        using var track = new Track(cells: 0);
        int pushed = 0;
        foreach (var (where, road, outwards, rail) in Rails(track, Region(track), every: 150, reach))
        {
            var rig = new Rig(track, "dumpling", at: road - outwards * 2 + new Vector3(0, .2f, 0), turn: Turns.Looking(outwards));
            rig.Truck.Launch(pace);
            rig.Truck.Input.Throttle = 1;
            track.Run(3);
            // Measured once, after three seconds of pushing; here positive means through the rail.
            float beyond = Vector3.Dot(rig.Truck.Thing.ToWorld(new(0, 1, rig.Truck.Bounds.Max.Z)) - rail.Point, outwards);
            Assert.True(beyond < most, $"{where}: {beyond:0.0} m through the rail");
            pushed++;
            rig.Truck.Thing.Destroy();
        }
        Assert.True(pushed > 5, $"{pushed} rails");
    }

    static Region Region(Track track)
    {
        var region = new Region(RegionRecord.Get("WorldRegion1")!, RegionUse.Driven);
        track.Game.Add(region.NewThing());
        track.Step();
        return region;
    }

    /// Beside all roads, so many metres apart: where they are, the road there, and which way leads over them.
    static IEnumerable<(string Where, Vector3 Road, Vector3 Outwards, Hit Rail)> Rails(Track track, Region region, int every, float reach)
    {
        foreach (var way in Way.Roads(LaneGraphBuilder.Build(region.Layout, withYards: false)))
            for (int i = 100; i < way.Line.Length - 40; i += every)
            {
                var ahead = Vector3.Normalize(way.Line[i + 2] - way.Line[i - 2]);
                // A quarter turn on the plan: a road that leads along +Z has its outwards along
                // +X, so one side of each way is searched.
                Vector3 outwards = new(ahead.Z, 0, -ahead.X), road = way.Line[i];
                // A normal within about 26 degrees of straight back at the road marks a rail that
                // runs alongside; what the ray meets askew is left out.
                if (track.Game.Physics.Ray(road + new Vector3(0, .6f, 0), outwards, reach, out var rail, Layers.Default.Mask) && Vector3.Dot(rail.Normal, outwards) < -.9f) yield return ($"{way.Name}, {i} m", road, outwards, rail);
            }
    }
}
