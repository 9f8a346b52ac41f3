/*
 * Builds what stands beside the roads of each region and checks that none of it is in the way of
 * trucks and trailers. Some tests ask the lane graph whether a lane runs within half a truck's
 * width of a point; others measure against mouths, bays, post sections or the ways into yards.
 * Those that gather faults in a list or set name them all in one failure, while the rest stop at
 * the first. The last test needs no region: it bends a guard rail and measures its seams.
 */
using Roadmirth.World;

namespace Roadmirth.Tests;

/// What stands beside a road leaves room for those who drive there.
public sealed class LaneRoomTests
{
    /// <summary>
    /// Pieces are skipped when their joint's name contains one of these, in this exact case. A new
    /// kind of bar needs such a name, or it counts as a post in the lane.
    /// </summary>
    static readonly string[] moving = ["Arm", "Gate", "LightOn"];

    /// Posts, masts and booths: also what is thin and stops nobody would go through his cab. Bars and gates belong there.
    [Theory, MemberData(nameof(RegionTests.Regions), MemberType = typeof(RegionTests))]
    public void No_post_stands_in_a_lane(string id)
    {
        const float half = 1.4f, low = .5f, high = 4.1f; // of a truck, metres
        var layout = new Layout(RegionRecord.Get(id)!);
        var faults = new SortedSet<string>();
        foreach (var fixture in Fixtures.All(layout, Mouth.All(layout)))
        {
            // A first, cheap look at the fixture's foot: without a lane within 40 m its meshes
            // needn't be loaded or searched.
            if (!Lanes.Of(id).Nearest(fixture.At.Plan(), default, out _, height: fixture.At.Y, reach: 40)) continue;
            var (model, turn) = (fixture.Model, Turns.Of(0, fixture.Heading));
            foreach (var piece in model.Levels[0].Pieces)
            {
                if (moving.Any(model.Joints[piece.Joint].Name.Contains)) continue;
                foreach (var corner in piece.Mesh.Load().Vertices)
                {
                    // A vertex is relative to its joint, so the pivot has to be added before its
                    // height above the fixture's foot can be compared with the truck's.
                    var at = corner.Position + model.Joints[piece.Joint].Pivot;
                    if (at.Y is < low or > high) continue;
                    var there = fixture.At + Vector3.Transform(at, turn);
                    if (Lanes.Of(id).Nearest(there.Plan(), default, out _, height: there.Y, reach: half)) faults.Add($"{fixture.Id}: {at:0.0}");
                }
            }
        }
        Assert.True(faults.Count == 0, string.Join("\n", faults));
    }

    [Theory, MemberData(nameof(RegionTests.Regions), MemberType = typeof(RegionTests))]
    public void Nothing_is_planted_in_the_lanes_of_a_post(string id)
    {
        const float half = 1.3f; // of a truck, metres
        var region = new Region(RegionRecord.Get(id)!, RegionUse.Driven);
        var (layout, pieces) = (region.Layout, new Pieces(new(region.Layout.Reach), new([])));
        new PostMarks(layout, Mouth.All(layout), new(layout, region.Ground)).Build(pieces);
        // Without props the loop below would check nothing and still pass.
        Assert.NotEmpty(pieces.Props);
        foreach (var (prop, placed) in pieces.Props)
            foreach (var at in placed.Select(static one => one.Position))
                Assert.False(Lanes.Of(id).Nearest(at.Plan(), default, out _, height: at.Y, reach: half), $"{prop.Name} at {at}");
    }

    [Theory, MemberData(nameof(RegionTests.Regions), MemberType = typeof(RegionTests))]
    public void Trailers_turn_corners_without_touching_flowers(string id)
    {
        const float inside = 3; // metres from a lane's middle to the side of a long trailer in a wide bend
        const double island = 3;
        var region = new Region(RegionRecord.Get(id)!, RegionUse.Driven);
        var (layout, mouths, pieces) = (region.Layout, Mouth.All(region.Layout), new Pieces(new(region.Layout.Reach), new([])));
        var (beds, lanes) = (new StreetBeds(layout, mouths), LaneGraphBuilder.Build(layout, withYards: true));
        Markings.Build(pieces, layout, mouths, Roadmirth.World.Edges.All(layout, mouths, beds), new(layout, region.Ground), beds);
        // Only props on the corners of a mouth count: past the main road's edge, before the
        // mouth's end, and between the island and the opening to either side. With an opening of
        // 10, an offset of -4 is checked, while 2 lies on the island and 12 outside.
        foreach (var (prop, placed) in pieces.Props)
            foreach (var at in placed.Select(static one => one.Position))
                if (Array.Exists(mouths, mouth => mouth.Place(at.X, at.Z) is var (t, offset) && t > mouth.MainHalf && t < mouth.End && Math.Abs(offset) is var aside && aside > island && aside < mouth.Opening))
                    Assert.False(lanes.Nearest(at.Plan(), default, out _, height: at.Y, reach: inside), $"{prop.Name} at {at}");
    }

    /// A station's board lay in pieces behind a trailer that had only kept to its lane.
    [Theory, MemberData(nameof(RegionTests.Regions), MemberType = typeof(RegionTests))]
    public void No_board_reaches_over_a_lane(string id)
    {
        const float half = 1.6f; // of a truck with its mirrors, metres
        var region = new Region(RegionRecord.Get(id)!, RegionUse.Driven);
        var pieces = new Pieces(new(region.Layout.Reach), new([]));
        new SignPosts(pieces, region.Layout, Mouth.All(region.Layout)).Build();
        var faults = new List<string>();
        // A board is tested at both ends of its width, not at its post. (Cos, 0, -Sin) is its own
        // X axis on the plan: with Cos 0 and Sin 1, an end at 2 m lies 2 m from the post towards
        // -Z.
        foreach (var (prop, placed) in pieces.Props)
            foreach (var one in placed)
                foreach (float end in (ReadOnlySpan<float>)[prop.Levels[0].Min.X, prop.Levels[0].Max.X])
                    if (one.Position + new Vector3(one.Cos, 0, -one.Sin) * end is var at && Lanes.Of(id).Nearest(at.Plan(), default, out _, height: at.Y, reach: half)) faults.Add($"{prop.Name} at {at:0}");
        Assert.True(faults.Count == 0, string.Join("\n", faults));
    }

    /// They cut over the grass there, still at full speed.
    [Theory, MemberData(nameof(RegionTests.Regions), MemberType = typeof(RegionTests))]
    public void Nothing_heavy_stands_where_drivers_turn_early_for_the_outer_lane_of_a_post(string id)
    {
        const float early = 40, outer = 9 + 1.3f, heavy = .8f, portal = 3; // metres: before it opens; a truck's right side in it; thinner ones are posts and rails
        var layout = new Layout(RegionRecord.Get(id)!);
        // The shorter side on the ground decides, so a fence 10 m long and .1 m thick isn't heavy.
        Box[] blocks = [.. new Region(layout.Record, RegionUse.Driven).NewThing().All<Box>().Where(static one => one.Thing.Tag == Tags.Wall && Math.Min(one.Size.X, one.Size.Z) > heavy)];
        Assert.NotEmpty(blocks);
        foreach (var road in layout.Record.Roads)
            foreach (var post in road.Sections.Where(RoadCuts.IsPost))
                foreach (var block in blocks)
                {
                    var (along, away) = layout.Roads[road.Id].Nearest(block.Thing.Position.X, block.Thing.Position.Z);
                    // Walls in a tunnel, or within 3 m of its portals, stand close to the road by
                    // nature.
                    if (layout.Has(road, SectionKind.Tunnel, along, portal)) continue;
                    // Metres from the block to where the taper starts, before or behind the post,
                    // since drivers come from both ends. With a post from 1000 to 1100 and a taper
                    // of 50, a block at 930 gets 70 - 50 = 20 and is checked; beside the post
                    // itself the result is negative.
                    double before = Math.Max(post.From - along, along - post.To) - post.Taper;
                    // Half the shorter side is taken off for the block's face: 2 m thick and 11 m
                    // away leaves 10, which is less than 10.3 and fails.
                    Assert.False(before is > 0 and < early && Math.Abs(away) - Math.Min(block.Size.X, block.Size.Z) / 2 < outer, $"{road.Id} at {along:0}: {block.Size} at {block.Thing.Position}");
                }
    }

    /// Long rigs swing wide where they leave a fuel station.
    [Theory, MemberData(nameof(RegionTests.Regions), MemberType = typeof(RegionTests))]
    public void Price_boards_stand_clear_of_ways_in_and_out(string id)
    {
        const float swings = 12; // metres
        var layout = new Layout(RegionRecord.Get(id)!);
        // Only links that turn or lead through a yard; lanes that run past a station may come
        // closer to its board.
        Vector2[] ways = [.. LaneGraphBuilder.Build(layout, withYards: true).Links.Where(static link => link.Kind is LinkKind.Turn or LinkKind.Yard).SelectMany(static link => link.Points)];
        foreach (var stop in layout.Record.Stops)
            foreach (var board in stop.Buildings.Where(static one => one.Id == "PriceBoard"))
            {
                // The mean of the area's corners stands for the board.
                Vector2 at = new((float)board.Area.Average(static p => p.X), (float)board.Area.Average(static p => p.Z));
                Assert.True(ways.Min(way => Vector2.Distance(way, at)) > swings, stop.Id);
            }
    }

    /// Who drives as he is led lost some of his truck's health to a fence that he never saw.
    [Theory, MemberData(nameof(RegionTests.Regions), MemberType = typeof(RegionTests))]
    public void Long_trailers_touch_nothing_at_gates_and_in_bays(string id)
    {
        const float half = 1.28f, tail = 8; // metres: of the longest trailer, behind a bay's middle
        var region = new Region(RegionRecord.Get(id)!, RegionUse.Driven);
        Mouth[] gates = [.. Mouth.All(region.Layout).Where(static mouth => mouth.IsGate)];
        TrailerSpot[] bays = [.. region.Layout.Places.SelectMany(static place => place.TrailerSpots ?? [])];
        var faults = new SortedSet<string>();
        foreach (var one in region.Breakables.Where(static one => one.Mass > 0))
            foreach (float end in one.Trunk > 0 ? (ReadOnlySpan<float>)[0] : [one.Prop.Levels[0].Min.Z, (one.Prop.Levels[0].Min.Z + one.Prop.Levels[0].Max.Z) / 2, one.Prop.Levels[0].Max.Z])
            {
                // A thing with a trunk is tested at its middle alone; a longer one, like a length
                // of fence, at both ends and halfway between.
                var at = one.At + Vector3.Transform(new(0, 0, end * one.Scale), Turns.Of(0, one.Heading));
                // A mouth's width changes along its way, so the offset is held against the half
                // width at that same t.
                foreach (var gate in gates)
                    if (gate.Place(at.X, at.Z) is var (t, offset) && t > gate.MainHalf && t < gate.End && Math.Abs(offset) < gate.HalfWidth(t)) faults.Add($"{one.Prop.Name} at {one.At:0}, gate of {gate.Side.Id}");
                // Turning by the negative heading brings the point into the bay's frame, where the
                // trailer is a plain rectangle of 16 by 2.56 m.
                foreach (var bay in bays)
                    if (Vector3.Transform(at - bay.Middle, Turns.Of(0, -(float)bay.Heading)) is { Z: > -tail and < tail, X: > -half and < half }) faults.Add($"{one.Prop.Name} at {one.At:0}, {bay.Id}");
            }
        Assert.True(faults.Count == 0, string.Join("\n", faults));
    }

    /// Else its seams catch a truck that scrapes along, and throw it across the road.
    [Theory, InlineData(1), InlineData(-1)]
    public void A_guard_rail_is_smooth_in_bends(int side)
    {
        const float radius = 45, thin = .08f, step = 5; // metres, degrees
        var pieces = new Pieces(new(600), new([]));
        // Twelve points 5 degrees apart make a bend of 55 degrees. The side turns the rail's face
        // to the outside or the inside of it.
        GuardRails.Rail(pieces, [.. Enumerable.Range(0, 12).Select(i => Turns.Unit(new(MathF.Sin(i * step * Angles.Deg), 0, MathF.Cos(i * step * Angles.Deg)))).Select(way => new EdgePoint(way * radius, way * side))]);
        Vector3 End(Obstacle part, int end) => part.Foot + Vector3.Transform(new(0, 0, end * part.Size.Z / 2), Turns.Of(0, part.Heading));
        // Neighbours are paired without the first and the last obstacle: of 13, these are 1 with 2
        // up to 10 with 11. Pieces may run either way along the rail, so the closer of the two
        // possible pairs of ends is their seam, and the widest seam counts.
        float gap = pieces.Obstacles[1..^1].Zip(pieces.Obstacles[2..^1], (one, next) => Math.Min(Vector3.Distance(End(one, 1), End(next, -1)), Vector3.Distance(End(one, -1), End(next, 1)))).Max();
        Assert.True(gap < thin, $"{gap:0.00} m");
    }
}
