/*
 * Lets the automatic driver take a rig round the first corner of a region's main loop and measures
 * how far it strays from the nearest lane. The land is shifted by minus the starting place, so the
 * truck starts at the origin and adding start to its position gives layout coordinates again.
 */
using Roadmirth.Game.Drive;
using Roadmirth.Simulation;
using Roadmirth.TestDrive;
using Roadmirth.World;

namespace Roadmirth.Tests;

/// Who drives for films, pictures and measurements.
public sealed class RoadPilotTests : TrackTest
{
    /// He made straight for the next road, came out on its other side and met whoever waited there.
    [Theory, InlineData("WorldRegion2"), InlineData("WorldRegion3")]
    public void He_keeps_to_his_side_of_the_road_where_his_way_turns_off(string region)
    {
        const float before = 90, after = 40, near = 6, most = 3.5f; // metres
        var (layout, lanes) = (Layout.Whole.First(one => one.Record.Id == region), Lanes.Of(region));
        var first = layout.Record.MainLoop.Legs[0];
        double corner = Math.Abs(first.To - first.From);
        var (start, turn) = RoadPilot.Place(layout, corner - before);
        var land = track.Game.Add(new Thing("Region") { Position = -start });
        var rig = new Rig(track, trailer: "box", tonnes: 25, turn: turn);
        rig.Launch(50);
        rig.Truck.Cruise!.IsActive = false;
        track.Game.Add(new Thing("Pilot", new RoadPilot { truck = rig.Truck, layout = layout, region = land }));
        var goal = RoadPilot.Place(layout, corner + after).At;
        var here = start;
        float astray = 0;
        // Ends once the rig is within 6 m of a goal 40 m past the corner, or after 40 s. A rig
        // that never arrives fails the first check below, and the largest distance from its lane
        // is judged apart from that.
        for (float seconds = 0; seconds < 40 && Vector2.Distance(here.Plan(), goal.Plan()) > near; seconds += .1f)
        {
            track.Run(.1);
            here = rig.Position + start;
            if (lanes.Nearest(here.Plan(), rig.Truck.Thing.Forward.Plan(), out var lane)) astray = MathF.Max(astray, Vector2.Distance(lanes.Links[lane.Link].PointAt(lane.Along), here.Plan()));
        }
        Assert.InRange(Vector2.Distance(here.Plan(), goal.Plan()), 0, near);
        Assert.InRange(astray, 0, most);
    }
}
