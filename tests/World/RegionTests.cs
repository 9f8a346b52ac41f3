using Roadmirth.TestDrive;
using Roadmirth.World;

namespace Roadmirth.Tests;

/// What everybody builds on: the data hold together, and the ground carries a truck.
public class RegionTests : GameTest
{
    /// The tool drives all ways; here it is every so many.
    const int few = 25;

    public static TheoryData<string> Regions => [.. RegionRecord.All.Select(record => record.Id)];

    [Fact]
    public void Every_mistake_is_found_at_once()
    {
        var good = RegionRecord.Get("WorldRegion1")!;
        var bad = good with
        {
            Roads = [.. good.Roads.Select(road => road.Id == "R1_MillRoad" ? road with { Surface = "Ice" } : road)],
            Controls = [.. good.Controls.Select(control => control with { Road = "Nowhere" })],
            Rails = good.Rails with { Splines = [good.Rails.Splines[0] with { Points = good.Rails.Splines[0].Points[..1] }, .. good.Rails.Splines[1..]] },
        };
        Assert.Equal(2 + good.Controls.Length, bad.Faults().Count());
        Assert.Contains(bad.Faults(), fault => fault.Contains("'R1_MillRoad'") && fault.Contains("Ice"));
        var moved = good with { Junctions = [good.Junctions[0] with { X = good.Junctions[0].X + 5 }, .. good.Junctions[1..]] };
        Assert.Contains("passes it", Assert.Single(moved.Faults().Take(1)));
    }

    [Theory, MemberData(nameof(Regions))]
    public void Every_road_can_be_driven(string id)
    {
        using var track = new Track(cells: 0);
        var region = new Region(RegionRecord.Get(id)!, RegionUse.Driven);
        track.Game.Add(region.NewThing());
        foreach (var road in region.Record.Roads)
        {
            var curve = region.Layout.Roads[road.Id];
            for (double s = 1; s < curve.Length - 1; s += 5)
                foreach (double side in (double[])[-.7, .7])
                {
                    var at = curve.At(s).Beside(side * region.Layout.WidthAt(road, s) / 2);
                    Assert.True(track.Game.Physics.Ray(at + Vector3.UnitY * 1.5f, -Vector3.UnitY, 5, out var hit), $"{road.Id} at {s:0} m: a hole");
                    Assert.True(Math.Abs(hit.Point.Y - at.Y) < (road.IsYard ? .6 : .2), $"{road.Id} at {s:0} m: the ground lies {hit.Point.Y - at.Y:0.00} m off");
                    Assert.True(hit.Tag == Surfaces.Road || hit.Tag == Surfaces.DirtRoad, $"{road.Id} at {s:0} m lies under {hit.Tag}");
                }
        }
        foreach (var lane in LaneGraphBuilder.Build(region.Layout, withYards: true).Links)
            for (int i = 0; i + 2 < lane.Points.Length; i += 2)
                foreach (float up in (float[])[1, 4])
                {
                    Vector3 from = new(lane.Points[i].X, lane.Heights[i] + up, lane.Points[i].Y), to = new(lane.Points[i + 2].X, lane.Heights[i + 2] + up, lane.Points[i + 2].Y);
                    Assert.False(track.Game.Physics.Ray(from, to - from, Vector3.Distance(from, to), out var hit), $"something stands on {lane.Road} at {hit.Point}");
                }

        Assert.Empty(Starts.Blocked(track, region));
        int count = 0;
        Assert.Empty(Survey.Drive(track, region, "box", way => way.Line.Length < 400 && count++ % few == 0));
        Assert.Empty(Hairpins.Drive(track, region));
        Assert.Empty(Banks.Drive(track, region, "log-carrier", apart: 700));
        Assert.Empty(YardVisits.Drive(region.Record, "box", region.Record.Sites[0].Id).SelectMany(static one => one.Faults)); // all its spots, hard ones too, as a player takes them
    }

    /// Else it would neither splash nor slow him.
    [Theory, MemberData(nameof(Regions))]
    public void Who_stands_in_water_is_in_it_for_his_wheels(string id)
    {
        const float step = 7, knee = .3f; // metres
        using var track = new Track(cells: 0);
        var region = new Region(RegionRecord.Get(id)!, RegionUse.Driven);
        track.Game.Add(region.NewThing());
        float half = (float)region.Record.SizeMetres / 2;
        var (wet, dry) = (0, new List<Vector3>());
        for (float x = -half; x < half; x += step)
            for (float z = -half; z < half; z += step)
            {
                if (region.Ground.FromWater(x, z) >= -1 || !track.Game.Physics.Ray(new(x, region.Ground.WaterLevel(x, z), z), -Vector3.UnitY, 9, out var hit) || hit.Distance < knee) continue;
                wet++;
                if (hit.Tag != Surfaces.Water && hit.Tag != Surfaces.DeepWater) dry.Add(hit.Point);
            }
        Assert.True(dry.Count == 0, $"{dry.Count} of {wet}: {string.Join(' ', dry.Take(9))}");
    }

    /// Along all roads, each kind of post, mast, sign, fence, wall and tree: none lets him through without a trace. Green gives way.
    [Theory, MemberData(nameof(Regions))]
    public void A_truck_breaks_what_stands_beside_a_road_or_is_stopped(string id)
    {
        const float reach = 14, tall = .6f;
        using var track = new Track(cells: 0);
        var region = new Region(RegionRecord.Get(id)!, RegionUse.Driven);
        track.Game.Add(region.NewThing());
        var (found, open) = (new List<Hit>(), new SortedSet<string>());
        var breaks = region.Breakables.Select(one => (one.Prop, one.At)).ToHashSet();
        int kinds = 0;
        foreach (var (prop, placed) in region.NewScenery().Props)
        {
            if (prop.Small || prop.Levels[0].Max.Y < tall || soft.Contains(prop.Name.Split(' ')[0])) continue;
            kinds++;
            foreach (var at in placed.Select(one => one.Position))
            {
                if (breaks.Contains((prop, at)) || !Lanes.Of(id).Nearest(at.Plan(), default, out _, height: at.Y, reach: reach)) continue;
                track.Game.Physics.Overlaps(at + Vector3.UnitY * .9f, new(1.2f), Quaternion.Identity, found, Layers.Seen);
                if (!found.Exists(hit => hit.Tag == Tags.Wall)) open.Add($"{prop.Name} at {at:0}");
            }
        }
        Assert.True(kinds > 20);
        Assert.True(open.Count == 0, string.Join("\n", open));
    }

    static readonly HashSet<string> soft = ["bush", "low", "hedge", "briar", "broom", "agave", "boulder", "barley", "wheat", "maize", "rape", "sunflowers", "lavender", "vines"];

    [Fact]
    public void Nobody_reads_the_same_billboard_twice_on_one_trip()
    {
        const float trip = 700; // metres, as the crow flies
        var boards = new Region(RegionRecord.Get("WorldRegion4")!, RegionUse.Driven).NewScenery().Props.Where(static props => props.Key.Name.StartsWith("billboard ", StringComparison.Ordinal)).ToArray();
        Assert.True(boards.Length > 2);
        foreach (var (board, placed) in boards)
            foreach (var one in placed)
                Assert.All(placed.Where(other => other.Position != one.Position), other => Assert.True(Vector3.Distance(one.Position, other.Position) > trip, $"{board.Name}: {one.Position:0} {other.Position:0}"));
    }

    /// Tables before a café, planters, those who talk before a booth: trucks need the whole lane.
    [Theory, MemberData(nameof(Regions))]
    public void Nothing_stands_on_the_lane_through_a_yard(string id)
    {
        var region = new Region(RegionRecord.Get(id)!, RegionUse.Driven);
        var inWay = new SortedSet<string>();
        foreach (var place in region.Layout.Places)
        {
            var record = region.Layout.LaneOf(place);
            var lane = region.Layout.Roads[record.Id];
            foreach (var (what, at) in region.Breakables.Select(one => (one.Prop.Name, one.At)).Concat(region.People.Select(one => ("somebody", one.At))))
                if (lane.Nearest(at.X, at.Z).Distance < record.Width / 2) inWay.Add($"{what} at {place.Id}, {at:0}");
        }
        Assert.True(inWay.Count == 0, string.Join("\n", inWay));
    }

    /// Houses, yards' buildings and barns: their middles, and just inside their corners. Of landmarks, every wall that one sees.
    [Theory, MemberData(nameof(Regions))]
    public void No_truck_drives_through_a_building(string id)
    {
        using var track = new Track(cells: 0);
        var region = new Region(RegionRecord.Get(id)!, RegionUse.Driven);
        track.Game.Add(region.NewThing());
        var found = new List<Hit>();
        var open = new SortedSet<string>();
        foreach (var house in region.Record.Towns.SelectMany(town => town.Houses)) Holds("a house", house.Area, null);
        foreach (var place in region.Layout.Places)
            foreach (var building in place.Buildings)
                if (building.Id is not ("Canopy" or "Garage" or "Burner" or "Chimney")) // one drives under roofs and into halls; the others are round
                    Holds($"{place.Id}'s {building.Id}", building.Area, building.Area[0].Y != 0 ? building.Area[0].Y : place.Y);
        var barns = region.NewScenery().Props.Where(props => props.Key.Name is "hay barn" or "stone hut").SelectMany(props => props.Value).ToArray();
        Assert.Equal(region.Record.Ground.Farmed, barns.Length > 0);
        foreach (var barn in barns)
            foreach (var (x, z) in ((float, float)[])[(0, 0), (2.5f, 2), (-2.5f, 2), (2.5f, -2), (-2.5f, -2)])
                Stops("a barn", barn.Position + Vector3.Transform(new(x, 0, z), Quaternion.CreateFromAxisAngle(Vector3.UnitY, MathF.Atan2(barn.Sin, barn.Cos))));
        foreach (var mark in region.Record.Landmarks.Where(mark => mark.Id is not ("Waterfall" or "Pylon"))) // nobody gets to them
        {
            var pieces = new Pieces(new(region.Layout.Reach), new([]));
            Landmarks.Build(pieces, new(region.Record with { Landmarks = [mark] }), region.Ground);
            foreach (var mesh in pieces.Chunks.Select(chunk => chunk.Levels[0]!))
                for (int i = 0; i < mesh.Triangles * 3; i += 3)
                {
                    Vector3 a = At(mesh, i), b = At(mesh, i + 1), c = At(mesh, i + 2);
                    if (Vector3.Cross(b - a, c - a).Length() < .3f * Vector3.Distance(b, c)) continue; // a wire
                    for (float u = .05f; u < 1; u += .1f)
                        for (float v = .05f; u + v < 1; v += .1f)
                        {
                            var at = a + (b - a) * u + (c - a) * v;
                            if (at.Y - region.Ground.Height(at.X, at.Z) is > .5f and < 3) Stops(mark.Name, at - Vector3.UnitY * 1.2f, 1.5f);
                        }
                }
        }
        Assert.True(open.Count == 0, string.Join("\n", open));

        void Holds(string what, Point[] area, double? floor)
        {
            Vector3 middle = new((float)area.Average(p => p.X), 0, (float)area.Average(p => p.Z));
            foreach (var at in area.Select(corner => Vector3.Lerp(middle, corner.At with { Y = 0 }, .9f)).Append(middle))
                Stops(what, at with { Y = (float)(floor ?? region.Ground.Height(at.X, at.Z)) });
        }

        static Vector3 At(Mesh mesh, int corner) => mesh.Vertices[mesh.Indices[corner]].Position;

        void Stops(string what, Vector3 foot, float near = .2f)
        {
            track.Game.Physics.Overlaps(foot + Vector3.UnitY * 1.2f, new(near), Quaternion.Identity, found, Layers.Seen);
            if (!found.Exists(hit => hit.Tag == Tags.Wall)) open.Add($"{what} at {foot:0}");
        }
    }
}
